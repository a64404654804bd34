using ContentBuilder;

namespace Game.Tests;

/// <summary>A small content folder, written for one test.</summary>
public sealed class ContentFixture : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("content").FullName;

    public string Folder => folder;

    /// <summary>Adds a file; a name without a folder is a table of chapter 110001.</summary>
    public ContentFixture With(string name, string yaml)
    {
        var path = Path.Combine(folder, name.Contains('/') ? name : "chapters/110001/" + name) + ".yaml";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, yaml);
        return this;
    }

    public Story Read() => new(folder);

    /// <summary>The game's own story.</summary>
    public static Story Whole() => new(Source);

    /// <summary>The folder with the source of the game's story.</summary>
    public static string Source
    {
        get
        {
            var root = new DirectoryInfo(AppContext.BaseDirectory);
            while (!File.Exists(Path.Combine(root.FullName, "content", "README.md"))) root = root.Parent!;
            return Path.Combine(root.FullName, "content");
        }
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
