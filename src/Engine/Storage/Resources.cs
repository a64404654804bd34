using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>The built game data: tables, pictures and sounds, found by path without an extension.</summary>
public static class Resources
{
    static readonly string[] pictureEndings = [".skp", ".png", ".jpg"];
    static readonly Dictionary<string, AudioClip?> sounds = [];

    /// <summary>The data folder: LIGHT_DATA, or data/ beside the program, or build/data/ of the source tree around it.</summary>
    public static string Root { get; } = FindRoot();

    /// <summary>Path of a folder that is shipped with the program; applications on a Mac keep it apart from their code.</summary>
    public static string ShippedFolder(string folder)
    {
        var apart = Path.Combine(AppContext.BaseDirectory, "..", "Resources", folder);
        var isApart = OperatingSystem.IsMacOS() && Directory.Exists(apart);
        return isApart ? Path.GetFullPath(apart) : Path.Combine(AppContext.BaseDirectory, folder);
    }

    static string FindRoot()
    {
        if (Environment.GetEnvironmentVariable("LIGHT_DATA") is { Length: > 0 } given) return Path.GetFullPath(given);
        var beside = ShippedFolder("data");
        if (Directory.Exists(beside)) return beside;
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var built = Path.Combine(folder.FullName, "build", "data");
            if (Directory.Exists(built)) return built;
        }
        return beside;
    }

    public static bool Has(string path) => Find(path, [.. pictureEndings, ".ogg"]) is not null;

    /// <summary>Returns null, and logs it, if there is no such picture.</summary>
    public static SKPicture? Picture(string path) => Read(path, "Picture", pictureEndings, ReadPicture);

    /// <summary>Bounds of a picture, without reading all of it. Returns null, and logs it, if there is no such picture.</summary>
    public static SKRect? PictureBounds(string path) => Read(path, "Picture", pictureEndings, ReadBounds);

    /// <summary>Reads a sound once and keeps it. Returns null, and logs it once, if there is no such sound.</summary>
    public static AudioClip? Sound(string path)
    {
        if (!sounds.TryGetValue(path, out var sound)) sounds[path] = sound = Read(path, "Sound", [".ogg"], AudioClip.Load);
        return sound;
    }

    static T? Read<T>(string path, string kind, string[] endings, Func<string, T?> read)
    {
        if (Find(path, endings) is { } file) return read(file);
        Log.Write($"{kind} is missing: {path}");
        return default;
    }

    static string? Find(string path, string[] endings) =>
        endings.Select(ending => Path.Combine(Root, "Resources", path + ending)).FirstOrDefault(File.Exists);

    /// <summary>Reads the bounds from the header of a drawing: eight letters, the version, then the four edges.</summary>
    static SKRect? ReadBounds(string file)
    {
        const int edgesOffset = 12, edgesEnd = 28;
        using var data = file.EndsWith(".skp") ? SKData.Create(file) : null;
        if (data is { Size: >= edgesEnd } && data.AsSpan().StartsWith("skiapict"u8))
            return MemoryMarshal.Read<SKRect>(data.AsSpan()[edgesOffset..]);
        using var picture = ReadPicture(file);
        return picture?.CullRect;
    }

    static SKPicture? ReadPicture(string file)
    {
        SKPicture? picture = null;
        if (file.EndsWith(".skp"))
        {
            using var data = SKData.Create(file);
            picture = data is { IsEmpty: false } ? SKPicture.Deserialize(data) : null;
        }
        else if (SKImage.FromEncodedData(file) is { } image)
        {
            using var recorder = new SKPictureRecorder();
            recorder.BeginRecording(SKRect.Create(image.Width, image.Height))
                .DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            picture = recorder.EndRecording();
        }
        if (picture is null) Log.Write("Picture is damaged: " + file);
        return picture;
    }
}
