using System.Runtime.CompilerServices;
using Engine;

namespace Game.Tests;

/// <summary>
/// Gives the game a folder of its own, so that tests never touch saves on this machine. It is deleted at the end.
/// </summary>
static class TestFolder
{
    static readonly string all = Path.Combine(Environment.GetEnvironmentVariable("LIGHT_HOME") ?? Path.GetTempPath(), $"light-tests-{Environment.ProcessId}");
    static int count;

    [ModuleInitializer]
    internal static void Begin()
    {
        New();
        Preferences.Has(""); // registers the handler that saves the preferences before the folder is deleted
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(all, true);
    }

    /// <summary>Gives the game a new, empty folder, as for a new player.</summary>
    public static string New() => Use(Path.Combine(all, $"{++count}"));

    public static string Use(string folder)
    {
        Environment.SetEnvironmentVariable("LIGHT_HOME", Directory.CreateDirectory(folder).FullName);
        return folder;
    }
}
