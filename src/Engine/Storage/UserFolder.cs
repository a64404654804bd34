using static System.Environment;

namespace Engine;

/// <summary>
/// Where this player's files lie: the system's usual place, in a folder named after the program.
/// LIGHT_HOME overrules it, so that tests never touch real progress.
/// </summary>
public static class UserFolder
{
    static readonly string defaultPath = System.IO.Path.Combine(
        GetFolderPath(OperatingSystem.IsLinux() ? SpecialFolder.LocalApplicationData : SpecialFolder.ApplicationData, SpecialFolderOption.DoNotVerify),
        AppDomain.CurrentDomain.FriendlyName);
    static string? createdPath;
    static FileStream? lockFile;

    /// <summary>Keeps other runs of the program out of this folder until this one ends; false when another is in it.</summary>
    public static bool Take()
    {
        const int linux = 11, mac = 35, windows = unchecked((int)0x80070020);     // "somebody else has it open"
        try
        {
            lockFile = new FileStream(System.IO.Path.Combine(Path, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (IOException error) when (error.HResult is linux or mac or windows)
        {
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return true;        // the folder can't be written by any run, so none has to be kept out
        }
    }

    public static string Path
    {
        get
        {
            var path = GetEnvironmentVariable("LIGHT_HOME") is { Length: > 0 } own ? own : defaultPath;
            if (path != createdPath) Directory.CreateDirectory(createdPath = path);
            return path;
        }
    }
}
