using SkiaSharp;

namespace Engine;

/// <summary>
/// Many named pictures in one file, each read when it is first requested. The file, little-endian: "ATLAS2", the
/// number of names; per name: the name, position and length of its picture; then the pictures. Names may share one.
/// </summary>
public sealed class SpriteAtlas
{
    readonly string file;
    readonly long picturesStart;        // the places in the entries count from here
    readonly Dictionary<string, (long Place, int Length)> entries = new(StringComparer.Ordinal);
    readonly Dictionary<long, Sprite?> sprites = [];

    /// <summary>Reads the names of the pictures. The pictures follow them, and are read when they are requested.</summary>
    SpriteAtlas(string file)
    {
        this.file = file;
        using var reader = new BinaryReader(File.OpenRead(file));
        if (reader.ReadString() != "ATLAS2") throw new InvalidDataException("no atlas");
        var count = reader.ReadInt32();
        for (var i = 0; i < count; i++)
        {
            var name = reader.ReadString();
            entries[name] = (Place: reader.ReadInt32(), Length: reader.ReadInt32());
        }
        picturesStart = reader.BaseStream.Position;
    }

    /// <summary>Returns the atlas at a resource path, or null, and logs it, if it is missing or damaged.</summary>
    public static SpriteAtlas? Load(string path)
    {
        var file = Path.Combine(Resources.Root, "Resources", path + ".atlas");
        try { return new(file); }
        catch (Exception e) when (e is IOException or InvalidDataException or FormatException or UnauthorizedAccessException)
        {
            Log.Write($"Atlas can't be read: {file}: {e.Message}");
            return null;
        }
    }

    /// <summary>The picture with this name; null if there is none.</summary>
    public Sprite? this[string name]
    {
        get
        {
            if (!entries.TryGetValue(name, out var entry)) return null;
            if (sprites.TryGetValue(entry.Place, out var sprite)) return sprite;
            sprite = Sprite.From(() => Read(entry.Place, entry.Length));
            sprites[entry.Place] = sprite;
            return sprite;
        }
    }

    SKPicture? Read(long place, int length)
    {
        try
        {
            using var stream = File.OpenRead(file);
            stream.Position = picturesStart + place;
            var bytes = new byte[length];
            stream.ReadExactly(bytes);
            using var data = SKData.CreateCopy(bytes);
            if (SKPicture.Deserialize(data) is { } picture) return picture;
            Log.Write("Picture is damaged: " + file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Atlas can't be read: {file}: {e.Message}");
        }
        return null;
    }

    /// <summary>Returns the pictures PREFIX0, PREFIX1, ... up to the first missing number.</summary>
    public List<Sprite> Frames(string prefix)
    {
        var frames = new List<Sprite>();
        while (this[prefix + frames.Count] is { } frame) frames.Add(frame);
        return frames;
    }
}
