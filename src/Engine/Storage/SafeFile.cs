using System.Diagnostics;

namespace Engine;

public static class SafeFile
{
    /// <summary>Seconds for which a file is waited for that another program holds: virus scanners and backups do, for a moment.</summary>
    const double MaxWaitSeconds = 1;

    /// <summary>Throws IOException when it can't be read, and <see cref="IsHeld"/> tells whether another program was the reason.</summary>
    public static byte[] Read(string path)
    {
        byte[] bytes = [];
        RetryWhileLocked(() => bytes = File.ReadAllBytes(path));
        return bytes;
    }

    /// <summary>The file is as it should be, but another program has it.</summary>
    public static bool IsHeld(Exception error) => error switch
    {
        IOException => (error.HResult & 0xFFFF) is var code && (OperatingSystem.IsWindows() ? code is 32 or 33 or >= 1175 and <= 1177 : code is 11 or 35),
        UnauthorizedAccessException => OperatingSystem.IsWindows(),
        _ => false,
    };

    static void RetryWhileLocked(Action action)
    {
        for (var watch = Stopwatch.StartNew(); ; Thread.Sleep(50))
            try
            {
                action();
                return;
            }
            catch (Exception error) when (IsHeld(error) && watch.Elapsed.TotalSeconds < MaxWaitSeconds) { }
    }

    /// <summary>Throws IOException when it can't be deleted.</summary>
    public static void Delete(string path) => RetryWhileLocked(() => File.Delete(path));

    /// <summary>Where the new content of a file lies until it takes the old one's place; whole, if another program kept it from doing so.</summary>
    public static string Beside(string path) => path + ".new";

    /// <summary>
    /// Replaces a file so that after a crash at any moment either the old or the new content is there, whole.
    /// Throws IOException when it can't be written; the old file then stays.
    /// </summary>
    /// <param name="backup">Where the old content stays, in the same step.</param>
    public static void Write(string path, ReadOnlySpan<byte> bytes, string? backup = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var (part, beside) = (path + ".part", Beside(path));
        using (var file = new FileStream(part, FileMode.Create, FileAccess.Write))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        RetryWhileLocked(() => File.Move(part, beside, overwrite: true));      // another program may have kept what lies there from its place for an hour
        RetryWhileLocked(() =>
        {
            if (backup is not null && File.Exists(path)) File.Replace(beside, path, backup);
            else File.Move(beside, path, overwrite: true);
        });
    }

    /// <summary>Moves a file out of the way, never over another, and returns its new name, which says why.</summary>
    public static string SetAside(string path, string why = "damaged")
    {
        var free = Aside(path, why);
        File.Move(path, free);
        return free;
    }

    /// <summary>That name, which no file has yet.</summary>
    public static string Aside(string path, string why)
    {
        var aside = $"{path}.{why}-{DateTime.Now:yyyyMMdd-HHmmss}";
        var free = aside;
        for (var i = 2; File.Exists(free); i++) free = $"{aside}-{i}";
        return free;
    }
}
