namespace Engine;

/// <summary>Where this player's files lie. LIGHT_HOME overrules it, so that tests never touch a real player's progress.</summary>
public static class UserFolder
{
    const string Game = "A Light Left On";

    public static string Path
    {
        get
        {
            string path = Environment.GetEnvironmentVariable("LIGHT_HOME") is { Length: > 0 } own ? own : Usual;
            Directory.CreateDirectory(path);
            return path;
        }
    }

    static string Usual
    {
        get
        {
            if (OperatingSystem.IsMacOS())
                return System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "Library", "Application Support", Game);
            // %APPDATA% on Windows, $XDG_CONFIG_HOME elsewhere; saves are data, so prefer the data folder there.
            if (OperatingSystem.IsWindows())
                return System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData), Game);
            return System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "a-light-left-on");
        }
    }
}
