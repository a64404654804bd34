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
        return singleFiles.Where(file => File.Exists(Path.Combine(data, file)))
            .Concat(folders.SelectMany(folder => FilesIn(data, folder, SearchOption.TopDirectoryOnly)))
            // A damaged sound is only silent.
            .Concat(FilesIn(data, "Resources", SearchOption.AllDirectories).Where(file => !IsSound(file)))
            .Order(StringComparer.Ordinal);
    }

    static bool IsSound(string file) => file.EndsWith(".ogg", StringComparison.Ordinal);

    static IEnumerable<string> FilesIn(string data, string folder, SearchOption depth)
    {
        var path = Path.Combine(data, folder);
        if (!Directory.Exists(path)) return [];
        return Directory.EnumerateFiles(path, "*", depth).Select(file => Path.GetRelativePath(data, file).Replace('\\', '/'));
    }

    static string Checksum(string path) => Convert.ToHexString(XxHash128.Hash(File.ReadAllBytes(path)));

    public static void Write(string data) =>
        File.WriteAllLines(Path.Combine(data, Name), Files(data).Select(file => $"{Checksum(Path.Combine(data, file))} {file}"));

    /// <summary>Returns the path of the first file that is missing or differs from its checksum, or null.</summary>
    /// <param name="among">End of the paths of the files to check.</param>
    public static string? FindDamaged(string data, string among = "")
    {
        const int checksumLength = 32;      // a line is the checksum, a space and the path
        var list = Path.Combine(data, Name);
        if (!File.Exists(list)) return null;        // other checks report files that are missing then
        foreach (var line in File.ReadLines(list).Where(line => line.EndsWith(among, StringComparison.Ordinal)))
        {
            if (line.Length <= checksumLength + 1) return list;     // the list itself is damaged
            var path = Path.Combine(data, line[(checksumLength + 1)..]);
            if (!File.Exists(path) || Checksum(path) != line[..checksumLength]) return path;
        }
        return null;
    }
}
