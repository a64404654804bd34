using System.IO.Hashing;

namespace Data;

/// <summary>
/// Checksums of all texts, tables and pictures of the built game, to detect damaged files before the game starts.
/// </summary>
public static class Manifest
{
    const string Name = "files.txt";

    /// <summary>The paths of all files to check, relative to the data folder.</summary>
    static IEnumerable<string> Files(string data)
    {
        string[] singleFiles = ["texts.txt", "flier.txt", "linux.txt", "copying.txt", CloseUp.FileName, RuleBook.FileName];
        string[] folders = ["DataConfig", .. WindowFile.Kinds.Select(WindowFile.FolderOf)];
        var existingFiles = singleFiles.Where(file => File.Exists(Path.Combine(data, file)));
        var tables = folders.SelectMany(folder => FilesIn(data, folder, SearchOption.TopDirectoryOnly));
        var resources = FilesIn(data, "Resources", SearchOption.AllDirectories);
        // Sounds aren't checked: a damaged one is only silent.
        var pictures = resources.Where(file => !file.EndsWith(".ogg", StringComparison.Ordinal));
        return existingFiles.Concat(tables).Concat(pictures).Order(StringComparer.Ordinal);
    }

    /// <summary>The paths of the files in a folder, relative to the data folder, and the same on every system.</summary>
    static IEnumerable<string> FilesIn(string data, string folder, SearchOption depth)
    {
        var path = Path.Combine(data, folder);
        if (!Directory.Exists(path)) return [];
        return Directory.EnumerateFiles(path, "*", depth).Select(file => Path.GetRelativePath(data, file).Replace('\\', '/'));
    }

    static string Checksum(string path) => Convert.ToHexString(XxHash128.Hash(File.ReadAllBytes(path)));

    /// <summary>Writes the list: in each line a checksum, a space and the path of the file.</summary>
    public static void Write(string data)
    {
        var lines = Files(data).Select(file => $"{Checksum(Path.Combine(data, file))} {file}");
        File.WriteAllLines(Path.Combine(data, Name), lines);
    }

    /// <summary>Returns the path of the first file that is missing or differs from its checksum, or null.</summary>
    /// <param name="among">End of the paths of the files to check.</param>
    public static string? FindDamaged(string data, string among = "")
    {
        var list = Path.Combine(data, Name);
        if (!File.Exists(list)) return null;        // other checks report files that are missing then
        foreach (var line in File.ReadLines(list).Where(line => line.EndsWith(among, StringComparison.Ordinal)))
        {
            if (line.Split(' ', 2) is not [var checksum, var file]) return list;     // the list itself is damaged
            var path = Path.Combine(data, file);
            if (!File.Exists(path) || Checksum(path) != checksum) return path;
        }
        return null;
    }
}
