using System.IO.Hashing;

namespace Data;

/// <summary>
/// Checksums of all texts, tables and pictures of the built game, to detect damaged files before the game starts.
/// </summary>
public static class Manifest
{
    const string Name = "files.txt";

    /// <summary>The paths of all files to check, relative to the data folder.</summary>
    static IEnumerable<string> Files(string dataFolder)
    {
        string[] singleFiles = ["texts.txt", "flier.txt", "linux.txt", "copying.txt", CloseUp.FileName, RuleBook.FileName];
        string[] folders = ["DataConfig", .. WindowFile.Kinds.Select(WindowFile.FolderOf)];
        var existingFiles = singleFiles.Where(file => File.Exists(Path.Combine(dataFolder, file)));
        var tables = folders.SelectMany(folder => FilesIn(dataFolder, folder, SearchOption.TopDirectoryOnly));
        var resources = FilesIn(dataFolder, "Resources", SearchOption.AllDirectories);
        // Sounds aren't checked: a damaged one is only silent.
        var pictures = resources.Where(file => !file.EndsWith(".ogg", StringComparison.Ordinal));
        return existingFiles.Concat(tables).Concat(pictures).Order(StringComparer.Ordinal);
    }

    /// <summary>The paths of the files in a folder, relative to the data folder, and the same on every system.</summary>
    static IEnumerable<string> FilesIn(string dataFolder, string folder, SearchOption depth)
    {
        var path = Path.Combine(dataFolder, folder);
        if (!Directory.Exists(path)) return [];
        var files = Directory.EnumerateFiles(path, "*", depth);
        return files.Select(file => Path.GetRelativePath(dataFolder, file).Replace('\\', '/'));
    }

    static string Checksum(string path) => Convert.ToHexString(XxHash128.Hash(File.ReadAllBytes(path)));

    /// <summary>Writes the list: in each line a checksum, a space and the path of the file.</summary>
    public static void Write(string dataFolder)
    {
        var lines = Files(dataFolder).Select(file => $"{Checksum(Path.Combine(dataFolder, file))} {file}");
        File.WriteAllLines(Path.Combine(dataFolder, Name), lines);
    }

    /// <summary>Returns the path of the first file that is missing or differs from its checksum, or null.</summary>
    /// <param name="ending">Checks only files whose paths end like this.</param>
    public static string? FindDamaged(string dataFolder, string ending = "")
    {
        var list = Path.Combine(dataFolder, Name);
        if (!File.Exists(list)) return null;        // other checks report files that are missing then
        foreach (var line in File.ReadLines(list).Where(line => line.EndsWith(ending, StringComparison.Ordinal)))
        {
            if (line.Split(' ', 2) is not [var checksum, var file]) return list;     // the list itself is damaged
            var path = Path.Combine(dataFolder, file);
            if (!File.Exists(path) || Checksum(path) != checksum) return path;
        }
        return null;
    }
}
