using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using SkiaSharp;
using Svg.Skia;
using YamlDotNet.Serialization;

/// <summary>
/// Draws every portrait of the game out of the shared parts in content/faces and packs them into one atlas.
///
/// The atlas, little-endian, strings as BinaryWriter writes them:
///   "FACES1", stamp of the sources, number of entries,
///   per entry: name, side of the square picture (float), offset of its SKPicture in the file (int), length (int);
///   then the pictures. Several names may share one picture.
/// </summary>
static partial class Avatars
{
    const int Side = 512;

    public static void Build(string contentDir, string outDir)
    {
        var source = Path.Combine(contentDir, "faces");
        var target = Path.Combine(outDir, "Resources", "_avatar.atlas");
        var stamp = Stamp(source);
        if (File.Exists(target) && ReadStamp(target) == stamp) return;

        var studio = new FaceStudio(source);
        var pictures = new ConcurrentDictionary<string, byte[]>();
        Parallel.ForEach(studio.Names, name => pictures[name] = Record(studio.Draw(name), Side));
        foreach (var (name, face) in FaceStudio.Read<Dictionary<string, CallFace>>(source, "calls.yaml"))
            face.Write(studio, Path.Combine(outDir, "Resources", "Portrait", name));
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        Pack(target, stamp, pictures);
    }

    /// <summary>Turns an SVG of 512 x 512 into the bytes of an SKPicture of the given side.</summary>
    public static byte[] Record(string svg, int side, Action<SKCanvas, SKPicture>? draw = null)
    {
        using var image = new SKSvg();
        var picture = image.FromSvg(svg) ?? throw new InvalidDataException("A portrait is no valid SVG:\n" + svg);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(side, side));
        canvas.Scale(side / 512f);
        canvas.ClipRect(SKRect.Create(512, 512));
        if (draw == null) canvas.DrawPicture(picture); else draw(canvas, picture);
        using var square = recorder.EndRecording();
        using var data = square.Serialize();
        return data.ToArray();
    }

    static void Pack(string target, string stamp, IDictionary<string, byte[]> pictures)
    {
        var entries = pictures.OrderBy(p => p.Key, StringComparer.Ordinal)
            .SelectMany(p => Variants(p.Key, pictures).Select(v => (Name: v, p.Value))).ToList();
        var temporary = target + ".new";
        using (var file = new BinaryWriter(File.Create(temporary)))
        {
            // Two passes: the first only finds out how long the list of entries is.
            var start = 0;
            for (var pass = 0; pass < 2; pass++)
            {
                file.BaseStream.Position = 0;
                file.Write("FACES1"); file.Write(stamp); file.Write(entries.Count);
                var places = new Dictionary<byte[], int>();
                var end = start;
                foreach (var (name, bytes) in entries)
                {
                    if (!places.TryGetValue(bytes, out var place)) { places[bytes] = place = end; end += bytes.Length; }
                    file.Write(name); file.Write((float)Side); file.Write(place); file.Write(bytes.Length);
                }
                start = (int)file.BaseStream.Position;
            }
            foreach (var bytes in pictures.OrderBy(p => p.Key, StringComparer.Ordinal).Select(p => p.Value)) file.Write(bytes);
        }
        File.Move(temporary, target, true);
    }

    /// <summary>The notebook asks for "ib", posts for "tb"; a picture drawn under such a name of its own comes first.</summary>
    static IEnumerable<string> Variants(string name, IDictionary<string, byte[]> drawn)
    {
        yield return name;
        if (name.EndsWith("dead")) yield break;
        foreach (var ending in new[] { "ib", "tb" })
            if (!drawn.ContainsKey(name + ending)) yield return name + ending;
    }

    /// <summary>Changes whenever a source or the builder itself does.</summary>
    static string Stamp(string folder)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(Avatars).Module.ModuleVersionId.ToByteArray());
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(folder, file)));
            hash.AppendData(File.ReadAllBytes(file));
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    static string? ReadStamp(string atlas)
    {
        try
        {
            using var file = new BinaryReader(File.OpenRead(atlas));
            return file.ReadString() == "FACES1" ? file.ReadString() : null;
        }
        catch (Exception e) when (e is IOException or FormatException) { return null; }
    }
}
