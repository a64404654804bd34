namespace Engine;

public static class SafeFile
{
    /// <summary>
    /// Replaces a file so that after a crash at any moment either the old or the new content is there, whole.
    /// With a backup the old content stays beside it as ".bak". Throws IOException when it can't be written; the old file then stays.
    /// </summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool keepBackup = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = path + ".new";
        using (var file = new FileStream(beside, FileMode.Create, FileAccess.Write))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        if (keepBackup && File.Exists(path)) File.Replace(beside, path, path + ".bak");
        else File.Move(beside, path, overwrite: true);
    }

    /// <summary>Moves a file out of the way, never over another, and returns its new name, which says why.</summary>
    public static string SetAside(string path, string why = "damaged")
    {
        var aside = $"{path}.{why}-{DateTime.Now:yyyyMMdd-HHmmss}";
        var free = aside;
        for (var i = 2; File.Exists(free); i++) free = $"{aside}-{i}";
        File.Move(path, free);
        return free;
    }
}
