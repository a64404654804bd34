using System.Collections.Concurrent;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>
/// Draws every portrait of the game out of the shared parts in content/faces:
/// all avatars in one atlas, the moving faces of the calls in one atlas each, and the cast once more for the telephone.
/// </summary>
public static class Avatars
{
    const int Side = 512;

    /// <summary>Draws all portraits, unless their sources are unchanged.</summary>
    public static void Build(string contentDir, string outDir)
    {
        var source = Path.Combine(contentDir, "faces");
        var stamp = new Stamp(Path.Combine(outDir, ".faces"), source);
        if (stamp.IsCurrent) return;
        var resources = Path.Combine(outDir, "Resources");
        var callFolder = Directory.CreateDirectory(Path.Combine(resources, "Portrait")).FullName;
        var phoneFolder = Directory.CreateDirectory(Path.Combine(resources, "phone")).FullName;

        var studio = new FaceStudio(source);
        foreach (var (name, face) in FaceStudio.Read<Dictionary<string, CallFace>>(source, "calls.yaml"))
            WriteAtlas(Path.Combine(callFolder, name + ".atlas"), face.Draw(studio));

        var pictures = new ConcurrentDictionary<string, byte[]>();
        Parallel.ForEach(studio.Names, name => pictures[name] = RecordPicture(studio.Draw(name), Side));
        foreach (var name in studio.Cast)
        {
            File.WriteAllBytes(Path.Combine(phoneFolder, name + ".skp"), pictures[name]);
            pictures[name + "cut"] = RecordPicture(studio.Draw(name, background: false), Side);
            pictures[name + "dead"] = RecordPicture(studio.Draw(name), Side, DrawDead);
        }
        var namedPictures = pictures.SelectMany(picture => AtlasNames(picture.Key).Select(name => (name, picture.Value)));
        WriteAtlas(Path.Combine(resources, "_avatar.atlas"), namedPictures);
        stamp.Save();
    }

    /// <summary>Turns an SVG of 512 x 512 into the bytes of an SKPicture with the given side.</summary>
    /// <param name="draw">Draws the picture in another way than as it is.</param>
    public static byte[] RecordPicture(string svg, int side, Action<SKCanvas, SKPicture>? draw = null)
    {
        using var image = new SKSvg();
        var picture = image.FromSvg(svg) ?? throw new InvalidDataException("A portrait is no valid SVG:\n" + svg);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(side, side));
        canvas.Scale(side / 512f);
        canvas.ClipRect(SKRect.Create(512, 512));
        if (draw is null) canvas.DrawPicture(picture);
        else draw(canvas, picture);
        using var square = recorder.EndRecording();
        using var data = square.Serialize();
        return data.ToArray();
    }

    /// <summary>Draws the portrait of a dead person, almost without colour, for the notebook.</summary>
    static void DrawDead(SKCanvas canvas, SKPicture picture)
    {
        // Brightness of each colour for the eye, darkened; the last column tints the grey blue.
        const float r = .21f * .62f, g = .72f * .62f, b = .07f * .62f;
        using var filter = SKColorFilter.CreateColorMatrix(
        [
            r, g, b, 0, .34f,
            r, g, b, 0, .37f,
            r, g, b, 0, .41f,
            0, 0, 0, 1, 0,
        ]);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.DrawPicture(picture, paint);
    }

    /// <summary>Writes an atlas for the game's SpriteAtlas. An array that is passed under several names is stored once.</summary>
    static void WriteAtlas(string target, IEnumerable<(string Name, byte[] Picture)> pictures)
    {
        var entries = pictures.OrderBy(entry => entry.Name, StringComparer.Ordinal).ToArray();
        var storedPictures = entries.Select(entry => entry.Picture).Distinct().ToArray();
        var offsets = new Dictionary<byte[], int>();
        var end = 0;
        foreach (var picture in storedPictures)
        {
            offsets.Add(picture, end);
            end += picture.Length;
        }

        var temporary = target + ".new";
        using (var file = new BinaryWriter(File.Create(temporary)))
        {
            file.Write("ATLAS2");
            file.Write(entries.Length);
            foreach (var (name, picture) in entries)
            {
                file.Write(name);
                file.Write(offsets[picture]);
                file.Write(picture.Length);
            }
            foreach (var picture in storedPictures) file.Write(picture);
        }
        File.Move(temporary, target, overwrite: true);
    }

    /// <summary>The names under which the game asks for a portrait: the notebook adds "ib", posts add "tb".</summary>
    static IEnumerable<string> AtlasNames(string name)
    {
        yield return name;
        var isVariant = name.EndsWith("dead") || name.EndsWith("cut");
        if (isVariant) yield break;     // these are asked for by their own names only
        yield return name + "ib";
        yield return name + "tb";
    }
}
