using System.Diagnostics;

namespace Engine;

public static class SafeFile
{
    /// <summary>Seconds to wait for a file that another program has locked, as virus scanners and backups do briefly.</summary>
    const double MaxWaitSeconds = 1;

    /// <summary>
    /// Throws IOException if the file can't be read; <see cref="IsLocked"/> tells whether another program had locked it.
    /// </summary>
    public static byte[] Read(string path)
    {
        byte[] bytes = [];
        RetryWhileLocked(() => bytes = File.ReadAllBytes(path));
        return bytes;
    }

    /// <summary>True if the file is fine, but locked by another program.</summary>
    public static bool IsLocked(Exception error)
    {
        // Windows also denies access to a file that another program has open.
        if (error is UnauthorizedAccessException) return OperatingSystem.IsWindows();
        if (error is not IOException) return false;
        var code = error.HResult & 0xFFFF;
        if (!OperatingSystem.IsWindows()) return code is 11 or 35;     // EAGAIN of Linux and of macOS
        var isLocked = code is 32 or 33;        // ERROR_SHARING_VIOLATION, ERROR_LOCK_VIOLATION
        // ERROR_UNABLE_TO_REMOVE_REPLACED and the like, from File.Replace.
        var isReplacementRefused = code is >= 1175 and <= 1177;
        return isLocked || isReplacementRefused;
    }

    static void RetryWhileLocked(Action action)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                action();
                return;
            }
            catch (Exception error) when (IsLocked(error) && watch.Elapsed.TotalSeconds < MaxWaitSeconds)
            {
                Thread.Sleep(50);
            }
        }
    }

    /// <summary>Throws IOException if the file can't be deleted.</summary>
    public static void Delete(string path) => RetryWhileLocked(() => File.Delete(path));

    /// <summary>
    /// Path of a file's new content until it replaces the old one. The
    /// content is complete, even if another program prevented that.
    /// </summary>
    public static string TemporaryPath(string path) => path + ".new";

    /// <summary>
    /// Replaces a file so that after a crash at any moment either the old or the new content
    /// is there, complete. Throws IOException if it can't be written; the old file then stays.
    /// </summary>
    /// <param name="backup">Path at which the old content is kept, in the same step.</param>
    public static void Write(string path, ReadOnlySpan<byte> bytes, string? backup = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var unfinished = path + ".part";        // may be half written after a crash
        var complete = TemporaryPath(path);     // never half written; stays if another program prevents the replacement
        using (var file = new FileStream(unfinished, FileMode.Create, FileAccess.Write))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        RetryWhileLocked(() => File.Move(unfinished, complete, overwrite: true));
        RetryWhileLocked(() =>
        {
            if (backup is not null && File.Exists(path)) File.Replace(complete, path, backup);
            else File.Move(complete, path, overwrite: true);
        });
    }

    /// <summary>Renames a file, never over another, and returns its new path, which contains the reason.</summary>
    public static string SetAside(string path, string why = "damaged")
    {
        var unusedPath = PathAside(path, why);
        File.Move(path, unusedPath);
        return unusedPath;
    }

    /// <summary>Returns an unused path for a file that is set aside.</summary>
    public static string PathAside(string path, string why)
    {
        var aside = $"{path}.{why}-{DateTime.Now:yyyyMMdd-HHmmss}";
        var unusedPath = aside;
        for (var i = 2; File.Exists(unusedPath); i++) unusedPath = $"{aside}-{i}";
        return unusedPath;
    }
}
