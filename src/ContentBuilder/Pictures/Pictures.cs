using System.Text;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>
/// Turns the SVG drawings of content/pictures into Skia pictures, which the game loads quickly.
/// One drawing can serve several languages: <c>variants=":cn _en:en"</c> on the root writes x.skp and x_en.skp
/// (a suffix "/Social/x" writes Social/x.skp), each with the elements whose <c>for</c> attribute names its language (and those without one).
/// The language "blur" blurs the picture until only its colours can be recognised.
/// <c>pixels="yes"</c> on the root stores a drawing as one image of its own size, which is faster to show if it has thousands of shapes.
/// </summary>
public static class Pictures
{
    static readonly XName Href = XName.Get("href", "http://www.w3.org/1999/xlink");
    const string Version = "8"; // raise it when drawings must be built again although they haven't changed

    /// <summary>Builds the drawings that have changed, and deletes the results of those that no longer exist.</summary>
    public static void Build(string contentDir, string outDir)
    {
        var source = Path.Combine(contentDir, "pictures");
        var target = Path.Combine(outDir, "Resources");
        var stampFile = Path.Combine(outDir, ".pictures");
        var old = ReadStamp(stampFile);
        // Sources of every drawing: the common parts, the portraits, and the dictionaries for its texts.
        var faces = Path.Combine(contentDir, "faces");
        var faceFiles = Directory.Exists(faces) ? Directory.GetFiles(faces, "*", SearchOption.AllDirectories) : [];
        var dictionaries = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Chinese"));
        var sharedTime = dictionaries.Append(Path.Combine(source, "_parts.svg")).Concat(faceFiles).Max(File.GetLastWriteTimeUtc).Ticks;

        var files = Directory.Exists(source) ? Directory.GetFiles(source, "*", SearchOption.AllDirectories) : [];
        var built = files
            .Where(file => Path.GetExtension(file) is ".svg" or ".png" or ".jpg" && Path.GetFileName(file) != "_parts.svg")
            .AsParallel()
            .Select(file =>
            {
                var name = Path.GetRelativePath(source, file).Replace('\\', '/');
                var time = $"{File.GetLastWriteTimeUtc(file).Ticks}-{sharedTime}";
                var isBuilt = old.TryGetValue(name, out var before) && before.Time == time && before.Outputs.All(output => File.Exists(Path.Combine(target, output)));
                return isBuilt ? before! : new BuiltPicture(name, time, WriteVariants(file, name, target));
            })
            .OrderBy(b => b.Name, StringComparer.Ordinal)
            .ToList();

        var alive = built.SelectMany(b => b.Outputs).ToHashSet();
        foreach (var gone in old.Values.SelectMany(b => b.Outputs).Where(o => !alive.Contains(o)))
            File.Delete(Path.Combine(target, gone));

        Directory.CreateDirectory(outDir);
        File.WriteAllLines(stampFile, [Version, .. built.Select(b => $"{b.Name}|{b.Time}|{string.Join('|', b.Outputs)}")]);
    }

    /// <summary>Draws an SVG file as a PNG, to check it: <c>--draw in.svg out.png [--size WxH] [--lang en] [--back #0B1018]</c>.</summary>
    public static void Draw(string[] args)
    {
        string? Option(string name) => args.SkipWhile(arg => arg != name).Skip(1).FirstOrDefault();
        var picture = Read(args[0], Option("--lang") ?? "en");
        var size = Option("--size")?.Split('x').Select(int.Parse).ToArray() ?? [(int)picture.CullRect.Width, (int)picture.CullRect.Height];

        using var surface = SKSurface.Create(new SKImageInfo(size[0], size[1]));
        surface.Canvas.Clear(SKColor.Parse(Option("--back") ?? "#00000000"));
        // Scaled like the game's backgrounds: it fills the surface and is centred.
        var bounds = picture.CullRect;
        var scale = Math.Max(size[0] / bounds.Width, size[1] / bounds.Height);
        surface.Canvas.Translate((size[0] - bounds.Width * scale) / 2, (size[1] - bounds.Height * scale) / 2);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-bounds.Left, -bounds.Top);
        surface.Canvas.DrawPicture(picture);
        // Drawn again to measure the time: the first drawing also loads what is needed.
        var clock = System.Diagnostics.Stopwatch.StartNew();
        surface.Canvas.DrawPicture(picture);
        Console.WriteLine($"{Path.GetFileName(args[0])}: {picture.ApproximateOperationCount} operations, {clock.Elapsed.TotalMilliseconds:0.0} ms");
        using var data = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(args[1]);
        data.SaveTo(file);
    }

    /// <summary>Writes a drawing once for each of its variants, and returns the paths below <paramref name="target"/>.</summary>
    static string[] WriteVariants(string file, string name, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(target, name))!);
        if (!name.EndsWith(".svg"))
        {
            File.Copy(file, Path.Combine(target, name), overwrite: true);
            return [name];
        }

        var variants = (WithFileInErrors(file, XDocument.Load).Root!.Attribute("variants")?.Value ?? ":en").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return [.. variants.Select(variant =>
        {
            var (suffix, language) = variant.Split(':') is [var s, var l] ? (s, l) : throw new InvalidDataException($"{file}: variants must look like \":cn _en:en\"");
            // "/Social/x:en" is written to Social/x, "_en:en" to the drawing's own name with "_en" behind it.
            var isWholePath = suffix.StartsWith('/');
            var output = (isWholePath ? suffix[1..] : name[..^".svg".Length] + suffix) + ".skp";
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(target, output))!);
            using var picture = Read(file, language);
            using var data = picture.Serialize();
            using var stream = File.Create(Path.Combine(target, output));
            data.SaveTo(stream);
            return output;
        })];
    }

    static SKPicture Read(string file, string variant) => WithFileInErrors(file, f => Convert(f, variant));

    /// <summary>Adds the file's name to errors in a drawing.</summary>
    static T WithFileInErrors<T>(string file, Func<string, T> read)
    {
        try { return read(file); }
        catch (Exception e) when (e is System.Xml.XmlException or FormatException or InvalidDataException) { throw new InvalidDataException($"{file}: {e.Message}", e); }
    }

    /// <summary>Draws an SVG file.</summary>
    /// <param name="variant">A language, or "blur" for a blurred picture. Elements with the attribute "for" are drawn only in the variants that it names.</param>
    static SKPicture Convert(string file, string variant)
    {
        var document = XDocument.Load(file);
        var root = document.Root!;
        root.Descendants().Where(e => e.Attribute("for") is { } f && !f.Value.Split(' ').Contains(variant)).ToList().ForEach(e => e.Remove());
        AddFigures(file, root);
        AddParts(file, root);
        AddFaces(file, root);
        root.SetAttributeValue("lang", variant);
        if (variant == "tc")
            foreach (var text in root.DescendantNodes().OfType<XText>())
                text.Value = Chinese.ToTraditional(text.Value);
        Outlines.ReplaceText(root);
        AddGradientEnds(root);

        var box = ReadViewBox(root);
        root.SetAttributeValue("width", box[2]);
        root.SetAttributeValue("height", box[3]);

        using var svg = new SKSvg();
        var drawing = svg.Load(new MemoryStream(Encoding.UTF8.GetBytes(document.ToString(SaveOptions.DisableFormatting))))
            ?? throw new InvalidDataException("nothing to draw");
        using var recorder = new SKPictureRecorder();
        // SKSvg moves the corner of the viewBox to 0, 0. It is moved back, so that a part of a larger scene keeps its place in the scene.
        var canvas = recorder.BeginRecording(SKRect.Create(box[0], box[1], box[2], box[3]));
        canvas.Translate(box[0], box[1]);
        var isBlurred = variant == "blur";
        // Thousands of shapes are shown faster as an image.
        var isStoredAsImage = isBlurred || root.Attribute("pixels") is not null;
        if (isStoredAsImage)
            DrawAsImage(canvas, drawing, (int)box[2], (int)box[3], blur: isBlurred ? box[2] / 30 : 0);
        else
            canvas.DrawPicture(drawing);
        return recorder.EndRecording();
    }

    /// <summary>The left, top, width and height of a drawing.</summary>
    static float[] ReadViewBox(XElement root)
    {
        var numbers = (root.Attribute("viewBox")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (numbers.Length != 4) throw new InvalidDataException("the drawing needs a viewBox of four numbers");
        return [.. numbers.Select(number => float.Parse(number, System.Globalization.CultureInfo.InvariantCulture))];
    }

    /// <summary>Adds stops at 0 and 1 to gradients: a saved picture would stretch one with only .5 and 1 over the whole range.</summary>
    static void AddGradientEnds(XElement root)
    {
        foreach (var gradient in root.Descendants().Where(e => e.Name.LocalName is "linearGradient" or "radialGradient"))
        {
            var stops = gradient.Elements().Where(stop => stop.Name.LocalName == "stop").ToList();
            if (stops.Count == 0) continue;
            if (stops[0].Attribute("offset") is { Value: not "0" }) stops[0].AddBeforeSelf(At(stops[0], 0));
            if (stops[^1].Attribute("offset") is { Value: not "1" }) stops[^1].AddAfterSelf(At(stops[^1], 1));
        }

        static XElement At(XElement stop, int place)
        {
            var end = new XElement(stop);
            end.SetAttributeValue("offset", place);
            return end;
        }
    }

    /// <summary>Copies the common parts from _parts.svg, at the top of the folder, into a drawing that links to them.</summary>
    static void AddParts(string file, XElement root)
    {
        const string parts = "_parts.svg";
        var links = root.Descendants().Attributes(Href).Where(a => a.Value.StartsWith(parts)).ToList();
        if (links.Count == 0) return;
        var shared = XDocument.Load(Path.Combine(PicturesFolder(file), parts)).Root!;
        var known = shared.Descendants().Attributes("id").Select(id => "#" + id.Value).ToHashSet();
        foreach (var link in links)
        {
            link.Value = link.Value[parts.Length..];
            if (!known.Contains(link.Value)) throw new InvalidDataException($"{parts} has no {link.Value}");
        }
        root.AddFirst(shared.Elements());
    }

    /// <summary>The top folder of the pictures, which holds _parts.svg.</summary>
    static string PicturesFolder(string file)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(file));
        while (folder is not null && !File.Exists(Path.Combine(folder, "_parts.svg"))) folder = Path.GetDirectoryName(folder);
        return folder ?? "";
    }

    /// <summary>Replaces links such as "face:mason" by the portrait of that person, 512 wide and high, without its background.</summary>
    static void AddFaces(string file, XElement root)
    {
        foreach (var use in root.Descendants().Where(e => e.Attribute(Href)?.Value.StartsWith("face:") == true).ToList())
        {
            var name = use.Attribute(Href)!.Value["face:".Length..];
            var studio = studioByFolder.GetOrAdd(Path.Combine(PicturesFolder(file), "../faces"), folder => new(folder));
            var portrait = studio.Draw(name, background: false);
            use.Attribute(Href)!.Remove();
            use.Name = use.Name.Namespace + "g";
            portrait = portrait.Replace("id=\"face\"", $"id=\"face-{name}\"").Replace("url(#face)", $"url(#face-{name})");
            use.Add(XDocument.Parse(portrait).Root!.Elements());
        }
    }

    /// <summary>Replaces links such as "figure:edwin" by the whole person, in millimetres, standing on 0 0. For the attributes see Figures; child elements are held in the hands.</summary>
    static void AddFigures(string file, XElement root)
    {
        foreach (var use in root.Descendants().Where(e => e.Attribute(Href)?.Value.StartsWith("figure:") == true).ToList())
        {
            var name = use.Attribute(Href)!.Value["figure:".Length..];
            var held = use.Elements().ToList();
            string[] groupAttributes = ["transform", "opacity", "for"];     // all others are options of the figure
            var options = use.Attributes().Where(a => a.Name != Href && !groupAttributes.Contains(a.Name.LocalName)).ToList();
            var figures = figuresByFolder.GetOrAdd(Path.Combine(PicturesFolder(file), "../faces"), folder => new(folder));
            var drawn = figures.Draw(name, options.ToDictionary(a => a.Name.LocalName, a => a.Value), held);
            foreach (var shape in drawn.DescendantsAndSelf().Where(e => e.Name.Namespace == XNamespace.None))
                shape.Name = use.Name.Namespace + shape.Name.LocalName;
            options.ForEach(a => a.Remove());
            use.Attribute(Href)!.Remove();
            use.Name = use.Name.Namespace + "g";
            use.ReplaceNodes(drawn);
        }
    }

    static readonly System.Collections.Concurrent.ConcurrentDictionary<string, FaceStudio> studioByFolder = [];
    static readonly System.Collections.Concurrent.ConcurrentDictionary<string, Figures> figuresByFolder = [];

    /// <summary>Draws a drawing as an image, in strips that the game unpacks in parallel.</summary>
    /// <param name="canvas">Records the picture that is saved, which then contains the image.</param>
    /// <param name="blur">Radius of the blur in pixels; 0 for none.</param>
    static void DrawAsImage(SKCanvas canvas, SKPicture drawing, int width, int height, float blur)
    {
        const int stripHeight = 128, margin = 2;      // the edges are smoothed with the pixels beyond them
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        using var paint = new SKPaint { ImageFilter = blur > 0 ? SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Clamp) : null };
        surface.Canvas.DrawPicture(drawing, paint);
        using var pixels = surface.PeekPixels();
        for (var top = 0; top < height; top += stripHeight)
        {
            var bottom = Math.Min(height, top + stripHeight);
            var imageTop = Math.Max(0, top - margin);
            using var image = Encode(pixels, new(0, imageTop, width, Math.Min(height, bottom + margin)));
            // The game draws each strip by itself. Without the clip, the margin would reach into the next strip, and the game would decode both images for it.
            canvas.Save();
            canvas.ClipRect(new(0, top, width, bottom));
            var strip = new SKRect(0, top, width, bottom);
            canvas.DrawImage(image, source: new SKRect(0, top - imageTop, width, bottom - imageTop), dest: strip, new SKSamplingOptions(SKFilterMode.Linear));
            canvas.Restore();
        }
    }

    /// <summary>A part of the pixels as an image, which keeps this encoding when the picture is saved.</summary>
    static SKImage Encode(SKPixmap pixels, SKRectI area)
    {
        using var part = pixels.ExtractSubset(area)!;
        return SKImage.FromEncodedData(part.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, 92)));
    }

    record BuiltPicture(string Name, string Time, string[] Outputs);

    static Dictionary<string, BuiltPicture> ReadStamp(string file) =>
        File.Exists(file) && File.ReadAllLines(file) is [Version, .. var lines]
            ? lines.Select(l => l.Split('|')).ToDictionary(p => p[0], p => new BuiltPicture(p[0], p[1], p[2..]))
            : [];
}
