using Engine;
using System.Runtime.CompilerServices;

/// <summary>Tests never touch the progress of somebody who plays on this machine.</summary>
static class OwnFolder
{
    static readonly string home = Path.Combine(Path.GetTempPath(), $"light-tests-{Environment.ProcessId}");

    [ModuleInitializer]
    internal static void Use()
    {
        Environment.SetEnvironmentVariable("LIGHT_HOME", home);
        Preferences.Has("language"); // lets it write its last before the folder goes
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            if (Directory.Exists(home)) Directory.Delete(home, true);
        };
    }

    /// <summary>An empty folder, as for somebody who plays for the first time.</summary>
    public static void Empty()
    {
        Environment.SetEnvironmentVariable("LIGHT_HOME", Directory.CreateDirectory(Path.Combine(home, Guid.NewGuid().ToString())).FullName);
    }
}
