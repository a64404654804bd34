using System.Runtime.CompilerServices;
using Engine;

namespace Game.Tests;

/// <summary>Tests never touch the progress of somebody who plays on this machine, and leave nothing behind.</summary>
static class OwnFolder
{
    static readonly string all = Path.Combine(Environment.GetEnvironmentVariable("LIGHT_HOME") ?? Path.GetTempPath(), $"light-tests-{Environment.ProcessId}");
    static int count;

    [ModuleInitializer]
    internal static void Begin()
    {
        New();
        Preferences.Has(""); // lets it write its last before the folder goes
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(all, true);
    }

    /// <summary>The game has an empty folder from now on, as for somebody who plays for the first time.</summary>
    public static string New() => Use(Path.Combine(all, $"{++count}"));

    public static string Use(string folder)
    {
        Environment.SetEnvironmentVariable("LIGHT_HOME", Directory.CreateDirectory(folder).FullName);
        return folder;
    }
}
