using static System.Environment;

namespace Engine;

/// <summary>
/// The folder of this player's files: in the system's usual place, named after
/// the program. LIGHT_HOME overrides it, so that tests never touch real progress.
/// </summary>
public static class UserFolder
{
    static readonly string defaultPath = FindDefaultPath();
    static string? createdPath;
    static FileStream? lockFile;

    static string FindDefaultPath()
    {
        var kind = OperatingSystem.IsLinux() ? SpecialFolder.LocalApplicationData : SpecialFolder.ApplicationData;
        var parent = GetFolderPath(kind, SpecialFolderOption.DoNotVerify);
        return System.IO.Path.Combine(parent, AppDomain.CurrentDomain.FriendlyName);
    }

    /// <summary>Locks the folder until this run of the program ends. Returns false if another run has locked it.</summary>
    public static bool TryLock()
    {
        const int linux = 11, mac = 35, windows = unchecked((int)0x80070020);     // the errors for a locked file
        try
        {
            var path = System.IO.Path.Combine(Path, "lock");
            lockFile = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException error) when (error.HResult is linux or mac or windows)
        {
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return true;        // no run can write to this folder, so none has to be kept out
        }
    }

    public static string Path
    {
        get
        {
            var path = GetEnvironmentVariable("LIGHT_HOME") is { Length: > 0 } own ? own : defaultPath;
            if (path == createdPath) return path;
            createdPath = path;
            Directory.CreateDirectory(path);
            return path;
        }
    }
}
