using static System.Environment;

namespace Engine;

/// <summary>
/// Where this player's files lie: the system's usual place, in a folder named after the program.
/// LIGHT_HOME overrules it, so that tests never touch real progress.
/// </summary>
public static class UserFolder
{
    static readonly string usual = System.IO.Path.Combine(
        GetFolderPath(OperatingSystem.IsLinux() ? SpecialFolder.LocalApplicationData : SpecialFolder.ApplicationData, SpecialFolderOption.DoNotVerify),
        AppDomain.CurrentDomain.FriendlyName);
    static string? made;

    public static string Path
    {
        get
        {
            var path = GetEnvironmentVariable("LIGHT_HOME") is { Length: > 0 } own ? own : usual;
            if (path != made) Directory.CreateDirectory(made = path);
            return path;
        }
    }
}
