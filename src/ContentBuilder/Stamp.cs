using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>Tells whether sources have changed since the last build, by a hash that is kept in a file.</summary>
public sealed class Stamp
{
    readonly string file;
    readonly string current;

    /// <param name="sources">The folder with the sources. The builder and its dictionaries count, too.</param>
    public Stamp(string file, string sources)
    {
        this.file = file;
        var list = new StringBuilder();
        foreach (var source in new DirectoryInfo(sources).EnumerateFiles("*", SearchOption.AllDirectories)
            .Concat(new DirectoryInfo(Path.Combine(AppContext.BaseDirectory, "Chinese")).EnumerateFiles())
            .Append(new(typeof(Stamp).Assembly.Location)).OrderBy(source => source.FullName, StringComparer.Ordinal))
            list.Append(source.FullName).Append(source.Length).Append(' ').Append(source.LastWriteTimeUtc.Ticks).Append('\n');
        current = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(list.ToString())));
    }

    public bool IsCurrent => File.Exists(file) && File.ReadAllText(file) == current;

    public void Save() => File.WriteAllText(file, current);
}
