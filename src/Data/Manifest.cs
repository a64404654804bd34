using System.IO.Hashing;

namespace Data;

/// <summary>Checksums of all texts, tables and pictures of the built game, to detect damaged files before the game starts.</summary>
public static class Manifest
{
    const string Name = "files.txt";

    static IEnumerable<string> Files(string data) =>
        new[] { "texts.txt", "flier.txt", "linux.txt", "copying.txt", CloseUp.FileName, RuleBook.FileName }.Concat(
            WindowFile.Kinds.Select(WindowFile.FolderOf).Prepend("DataConfig").Where(folder => Directory.Exists(Path.Combine(data, folder)))
                .SelectMany(folder => Directory.GetFiles(Path.Combine(data, folder)).Select(file => $"{folder}/{Path.GetFileName(file)}")))
            .Where(file => File.Exists(Path.Combine(data, file))).Concat(Pictures(data)).Order(StringComparer.Ordinal);

    static IEnumerable<string> Pictures(string data) => !Directory.Exists(Path.Combine(data, "Resources")) ? [] :
        Directory.EnumerateFiles(Path.Combine(data, "Resources"), "*", SearchOption.AllDirectories).Where(file => !file.EndsWith(".ogg", StringComparison.Ordinal))
            .Select(file => Path.GetRelativePath(data, file).Replace('\\', '/'));

    static string Checksum(string path) => Convert.ToHexString(XxHash128.Hash(File.ReadAllBytes(path)));

    public static void Write(string data) =>
        File.WriteAllLines(Path.Combine(data, Name), Files(data).Select(file => $"{Checksum(Path.Combine(data, file))} {file}"));

    /// <summary>The first file that differs from its checksum, or null.</summary>
    /// <param name="among">Checks only files whose paths end like this.</param>
    public static string? FindDamaged(string data, string among = "")
    {
        var list = Path.Combine(data, Name);
        if (!File.Exists(list)) return null;        // a missing file is reported when it is read
        return File.ReadLines(list).Where(line => line.EndsWith(among, StringComparison.Ordinal))
            .Select(line => line.Length > 33 ? (Checksum: line[..32], Path: Path.Combine(data, line[33..])) : (Checksum: "", Path: list))
            .FirstOrDefault(file => !File.Exists(file.Path) || Checksum(file.Path) != file.Checksum).Path;
    }
}
