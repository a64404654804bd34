using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>Tells whether sources have changed since the last build, by a hash that is kept in a file.</summary>
/// <param name="sources">The folder with the sources. The builder and its dictionaries count, too.</param>
public sealed class Stamp(string file, string sources)
{
    readonly string current = HashSources(sources);

    public bool IsCurrent => File.Exists(file) && File.ReadAllText(file) == current;

    public void Save() => File.WriteAllText(file, current);

    static string HashSources(string folder)
    {
        var sources = new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories);
        var dictionaries = new DirectoryInfo(Path.Combine(AppContext.BaseDirectory, "Chinese")).EnumerateFiles();
        var builder = new FileInfo(typeof(Stamp).Assembly.Location);
        var list = new StringBuilder();
        foreach (var file in sources.Concat(dictionaries).Append(builder).OrderBy(file => file.FullName, StringComparer.Ordinal))
            list.Append($"{file.FullName}{file.Length} {file.LastWriteTimeUtc.Ticks}\n");
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(list.ToString())));
    }
}
