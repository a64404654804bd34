using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>Remembers from what the data was built, so that unchanged content costs next to nothing.</summary>
public sealed class Stamp
{
    readonly string file;
    readonly string current;

    public Stamp(string content, string data)
    {
        file = Path.Combine(data, ".built");
        var list = new StringBuilder();
        foreach (var source in new DirectoryInfo(content).EnumerateFiles("*", SearchOption.AllDirectories)
            .Concat(new DirectoryInfo(Path.Combine(AppContext.BaseDirectory, "Chinese")).EnumerateFiles())
            .Append(new(typeof(Stamp).Assembly.Location)).OrderBy(source => source.FullName, StringComparer.Ordinal))
            list.Append(source.FullName).Append(source.Length).Append(' ').Append(source.LastWriteTimeUtc.Ticks).Append('\n');
        current = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(list.ToString())));
    }

    public bool IsCurrent => File.Exists(file) && File.ReadAllText(file) == current;

    public void Save() => File.WriteAllText(file, current);
}
