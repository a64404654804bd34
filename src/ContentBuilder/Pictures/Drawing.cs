using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>
/// An SVG file in one of its variants: a language, or "blur", which blurs the picture until only its colours can be recognised.
/// Elements with the attribute <c>for</c> are drawn only in the variants that it names. <c>pixels="yes"</c> on the root stores a
/// drawing as one image of its own size, which is faster to show if it has thousands of shapes.
/// </summary>
sealed class Drawing
{
    /// <summary>The file with parts for all drawings, at the top of their folder.</summary>
    public const string PartsFile = "_parts.svg";

    static readonly XName href = XName.Get("href", "http://www.w3.org/1999/xlink");
    static readonly ConcurrentDictionary<string, FaceStudio> studioByFolder = [];
    static readonly ConcurrentDictionary<string, Figures> figuresByFolder = [];

    readonly string variant;
    readonly string picturesFolder;
    readonly string facesFolder;
    readonly XElement root;

    Drawing(string file, string variant)
    {
        this.variant = variant;
        picturesFolder = FindPicturesFolder(file);
        facesFolder = Path.Combine(picturesFolder, "../faces");
        root = XDocument.Load(file).Root!;
    }

    /// <summary>Returns the variants in which a drawing is written, such as ":cn" and "_en:en".</summary>
    public static string[] ReadVariants(string file)
    {
        var root = WithFileInErrors(file, () => XDocument.Load(file).Root!);
        var variants = root.Attribute("variants")?.Value ?? ":en";
        return variants.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }

    public static SKPicture Read(string file, string variant) =>
        WithFileInErrors(file, () => new Drawing(file, variant).Convert());

    /// <summary>Adds the file's name to errors in a drawing.</summary>
    static T WithFileInErrors<T>(string file, Func<T> read)
    {
        try { return read(); }
        catch (Exception error) when (error is XmlException or FormatException or InvalidDataException)
        {
            throw new InvalidDataException($"{file}: {error.Message}", error);
        }
    }

    /// <summary>Returns the top folder of the pictures, which holds the common parts.</summary>
    static string FindPicturesFolder(string file)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(file));
        while (folder is not null && !File.Exists(Path.Combine(folder, PartsFile))) folder = Path.GetDirectoryName(folder);
        return folder ?? "";
    }

    SKPicture Convert()
    {
        RemoveOtherVariants();
        AddFigures();
        AddParts();
        AddFaces();
        ConvertTexts();
        AddGradientEnds();

        var box = ReadViewBox();
        root.SetAttributeValue("width", box.Width);
        root.SetAttributeValue("height", box.Height);
        using var svg = new SKSvg();
        var text = root.Document!.ToString(SaveOptions.DisableFormatting);
        using var stream = new MemoryStream(Encoding.UTF8.GetBytes(text));
        var drawing = svg.Load(stream) ?? throw new InvalidDataException("nothing to draw");

        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(box);
        // SKSvg moves the corner of the viewBox to 0, 0. It is moved back, so that a part of a larger scene keeps its place in
        // the scene.
        canvas.Translate(box.Left, box.Top);
        var isBlurred = variant == "blur";
        var isStoredAsImage = isBlurred || root.Attribute("pixels") is not null;
        if (isStoredAsImage) DrawAsImage(canvas, drawing, (int)box.Width, (int)box.Height, blur: isBlurred ? box.Width / 30 : 0);
        else canvas.DrawPicture(drawing);
        return recorder.EndRecording();
    }

    SKRect ReadViewBox()
    {
        var words = (root.Attribute("viewBox")?.Value ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length != 4) throw new InvalidDataException("the drawing needs a viewBox of four numbers");
        var numbers = words.Select(word => float.Parse(word, CultureInfo.InvariantCulture)).ToArray();
        return SKRect.Create(numbers[0], numbers[1], numbers[2], numbers[3]);
    }

    void RemoveOtherVariants()
    {
        root.Descendants().Where(IsForOthers).Remove();

        bool IsForOthers(XElement element)
        {
            var variants = element.Attribute("for")?.Value.Split(' ');
            return variants is not null && !variants.Contains(variant);
        }
    }

    void ConvertTexts()
    {
        root.SetAttributeValue("lang", variant);
        if (variant == "tc")
            foreach (var text in root.DescendantNodes().OfType<XText>()) text.Value = Chinese.ToTraditional(text.Value);
        Outlines.ReplaceText(root);
    }

    /// <summary>Adds stops at 0 and 1 to gradients: a saved picture would stretch shorter ones over the whole range.</summary>
    void AddGradientEnds()
    {
        var gradients = root.Descendants().Where(element => element.Name.LocalName is "linearGradient" or "radialGradient");
        foreach (var gradient in gradients)
        {
            var stops = gradient.Elements().Where(element => element.Name.LocalName == "stop").ToArray();
            if (stops is []) continue;
            var (first, last) = (stops[0], stops[^1]);
            if (first.Attribute("offset") is { Value: not "0" }) first.AddBeforeSelf(CopyStop(first, "0"));
            if (last.Attribute("offset") is { Value: not "1" }) last.AddAfterSelf(CopyStop(last, "1"));
        }

        static XElement CopyStop(XElement stop, string offset)
        {
            var copy = new XElement(stop);
            copy.SetAttributeValue("offset", offset);
            return copy;
        }
    }

    // Links to what is drawn elsewhere

    /// <summary>Copies the common parts into a drawing that links to them, such as "_parts.svg#lamp".</summary>
    void AddParts()
    {
        var links = root.Descendants().Attributes(href).Where(link => link.Value.StartsWith(PartsFile)).ToArray();
        if (links is []) return;
        var parts = XDocument.Load(Path.Combine(picturesFolder, PartsFile)).Root!;
        var knownIds = parts.Descendants().Attributes("id").Select(id => "#" + id.Value).ToHashSet();
        foreach (var link in links)
        {
            link.Value = link.Value[PartsFile.Length..];
            if (!knownIds.Contains(link.Value)) throw new InvalidDataException($"{PartsFile} has no {link.Value}");
        }
        root.AddFirst(parts.Elements());
    }

    /// <summary>Replaces links such as "face:mason" by a portrait, 512 wide and high, without its background.</summary>
    void AddFaces()
    {
        foreach (var (group, name) in TakeLinks("face:"))
        {
            var studio = studioByFolder.GetOrAdd(facesFolder, folder => new(folder));
            var portrait = studio.Draw(name, background: false);
            // A drawing can have several faces, so each clip path gets an id of its own.
            portrait = portrait.Replace("id=\"face\"", $"id=\"face-{name}\"").Replace("url(#face)", $"url(#face-{name})");
            group.Add(XDocument.Parse(portrait).Root!.Elements());
        }
    }

    /// <summary>
    /// Replaces links such as "figure:edwin" by the whole person, in millimetres, standing on 0 0. For the attributes see
    /// <see cref="Figures"/>; child elements are held in the hands.
    /// </summary>
    void AddFigures()
    {
        string[] groupAttributes = ["transform", "opacity", "for"];     // all others are options of the figure
        foreach (var (group, name) in TakeLinks("figure:"))
        {
            var options = group.Attributes().Where(attribute => !groupAttributes.Contains(attribute.Name.LocalName)).ToArray();
            var optionValues = options.ToDictionary(option => option.Name.LocalName, option => option.Value);
            var figures = figuresByFolder.GetOrAdd(facesFolder, folder => new(folder));
            var person = figures.Draw(name, optionValues, held: [.. group.Elements()]);
            foreach (var shape in person.DescendantsAndSelf().Where(element => element.Name.Namespace == XNamespace.None))
                shape.Name = group.Name.Namespace + shape.Name.LocalName;
            options.Remove();
            group.ReplaceNodes(person);
        }
    }

    /// <summary>Turns all links of a kind into groups, and returns these with the names behind the kind.</summary>
    List<(XElement Group, string Name)> TakeLinks(string kind)
    {
        var groups = new List<(XElement, string)>();
        foreach (var element in root.Descendants())
        {
            var link = element.Attribute(href);
            if (link is null || !link.Value.StartsWith(kind)) continue;
            link.Remove();
            element.Name = element.Name.Namespace + "g";
            groups.Add((element, link.Value[kind.Length..]));
        }
        return groups;
    }

    // Images

    /// <summary>Draws a drawing as an image, in strips that the game unpacks in parallel.</summary>
    /// <param name="canvas">Records the picture that is saved, which then contains the image.</param>
    /// <param name="blur">Radius of the blur in pixels; 0 for none.</param>
    static void DrawAsImage(SKCanvas canvas, SKPicture drawing, int width, int height, float blur)
    {
        const int stripHeight = 128, margin = 2;      // the edges are smoothed with the pixels beyond them
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        using var filter = blur > 0 ? SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Clamp) : null;
        using var paint = new SKPaint { ImageFilter = filter };
        surface.Canvas.DrawPicture(drawing, paint);
        using var pixels = surface.PeekPixels();
        for (var top = 0; top < height; top += stripHeight)
        {
            var bottom = Math.Min(height, top + stripHeight);
            var imageTop = Math.Max(0, top - margin);
            var imageBottom = Math.Min(height, bottom + margin);
            using var image = Encode(pixels, new(0, imageTop, width, imageBottom));
            var strip = new SKRect(0, top, width, bottom);
            var stripInImage = new SKRect(0, top - imageTop, width, bottom - imageTop);
            // The game draws each strip by itself. Without the clip, the margin would reach into the next strip, and the game
            // would decode
            // both images for it.
            canvas.Save();
            canvas.ClipRect(strip);
            canvas.DrawImage(image, stripInImage, strip, new SKSamplingOptions(SKFilterMode.Linear));
            canvas.Restore();
        }
    }

    /// <summary>Returns a part of the pixels as an image, which keeps this encoding when the picture is saved.</summary>
    static SKImage Encode(SKPixmap pixels, SKRectI area)
    {
        using var part = pixels.ExtractSubset(area)!;
        return SKImage.FromEncodedData(part.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, 92)));
    }
}
