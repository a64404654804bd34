using System.Diagnostics;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Turns the SVG drawings of content/pictures into Skia pictures, which the game loads quickly. One drawing can serve several
/// languages: <c>variants=":cn _en:en"</c> on the root writes x.skp and x_en.skp (a suffix "/Social/x" writes Social/x.skp), see
/// <see cref="Drawing"/>.
/// </summary>
public static class Pictures
{
    const string Version = "8"; // raise it when drawings must be built again although they haven't changed

    /// <param name="Name">Path of the source below the folder of the pictures.</param>
    /// <param name="Time">When the source and what all drawings share were changed.</param>
    record BuiltPicture(string Name, string Time, string[] Outputs);

    /// <summary>Builds the drawings that have changed, and deletes the results of those that no longer exist.</summary>
    public static void Build(string contentDir, string outDir)
    {
        var source = Path.Combine(contentDir, "pictures");
        var target = Path.Combine(outDir, "Resources");
        var stampFile = Path.Combine(outDir, ".pictures");
        var oldPictures = ReadStamp(stampFile);
        var sharedTime = FindSharedTime(contentDir);
        var pictures = FindFiles(source).Where(IsPicture).AsParallel()
            .Select(file => BuildIfChanged(file, source, target, sharedTime, oldPictures))
            .OrderBy(picture => picture.Name, StringComparer.Ordinal)
            .ToArray();

        var oldOutputs = oldPictures.Values.SelectMany(picture => picture.Outputs);
        foreach (var output in oldOutputs.Except(pictures.SelectMany(picture => picture.Outputs)))
            File.Delete(Path.Combine(target, output));
        Directory.CreateDirectory(outDir);
        WriteStamp(stampFile, pictures);
    }

    static string[] FindFiles(string folder) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [];

    static bool IsPicture(string file) =>
        Path.GetFileName(file) != Drawing.PartsFile && Path.GetExtension(file) is ".svg" or ".png" or ".jpg";

    /// <summary>Returns when the common parts, the portraits or the dictionaries were changed: every drawing uses them.</summary>
    static long FindSharedTime(string contentDir)
    {
        var parts = Path.Combine(contentDir, "pictures", Drawing.PartsFile);
        var portraits = FindFiles(Path.Combine(contentDir, "faces"));
        var dictionaries = FindFiles(Path.Combine(AppContext.BaseDirectory, "Chinese"));
        return dictionaries.Concat(portraits).Append(parts).Max(File.GetLastWriteTimeUtc).Ticks;
    }

    static BuiltPicture BuildIfChanged(
        string file, string source, string target, long sharedTime, Dictionary<string, BuiltPicture> oldPictures)
    {
        var name = Path.GetRelativePath(source, file).Replace('\\', '/');
        var time = $"{File.GetLastWriteTimeUtc(file).Ticks}-{sharedTime}";
        var old = oldPictures.GetValueOrDefault(name);
        var isBuilt = old?.Time == time && old.Outputs.All(output => File.Exists(Path.Combine(target, output)));
        return isBuilt ? old! : new(name, time, WriteVariants(file, name, target));
    }

    /// <summary>Writes a picture once for each of its variants, and returns the paths below <paramref name="target"/>.</summary>
    static string[] WriteVariants(string file, string name, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(target, name))!);
        if (name.EndsWith(".svg"))
            return [.. Drawing.ReadVariants(file).Select(variant => WriteVariant(file, name, target, variant))];
        File.Copy(file, Path.Combine(target, name), overwrite: true);
        return [name];
    }

    /// <param name="variant">
    /// Where it is written, and its language: "_en:en" adds "_en" to the drawing's own name, "/Social/x:en" is a whole path.
    /// </param>
    static string WriteVariant(string file, string name, string target, string variant)
    {
        var words = variant.Split(':');
        if (words.Length != 2) throw new InvalidDataException($"{file}: variants must look like \":cn _en:en\"");
        var (suffix, language) = (words[0], words[1]);
        var isWholePath = suffix.StartsWith('/');
        var output = (isWholePath ? suffix[1..] : Path.ChangeExtension(name, null) + suffix) + ".skp";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(target, output))!);
        using var picture = Drawing.Read(file, language);
        using var data = picture.Serialize();
        using var stream = File.Create(Path.Combine(target, output));
        data.SaveTo(stream);
        return output;
    }

    static Dictionary<string, BuiltPicture> ReadStamp(string file)
    {
        if (!File.Exists(file)) return [];
        var lines = File.ReadAllLines(file);
        if (lines.FirstOrDefault() != Version) return [];
        var pictures = lines.Skip(1).Select(line => line.Split('|'));
        return pictures.ToDictionary(words => words[0], words => new BuiltPicture(words[0], words[1], words[2..]));
    }

    static void WriteStamp(string file, BuiltPicture[] pictures)
    {
        var lines = pictures.Select(picture => $"{picture.Name}|{picture.Time}|{string.Join('|', picture.Outputs)}");
        File.WriteAllLines(file, [Version, .. lines]);
    }

    /// <summary>
    /// Draws an SVG file as a PNG, to check it: <c>--draw in.svg out.png [--size WxH] [--lang en] [--back #0B1018]</c>.
    /// </summary>
    public static void Draw(string[] args)
    {
        var picture = Drawing.Read(args[0], Option("--lang") ?? "en");
        var bounds = picture.CullRect;
        var size = Option("--size")?.Split('x').Select(int.Parse).ToArray() ?? [(int)bounds.Width, (int)bounds.Height];
        using var surface = SKSurface.Create(new SKImageInfo(size[0], size[1]));
        var canvas = surface.Canvas;
        canvas.Clear(SKColor.Parse(Option("--back") ?? "#00000000"));
        // Scaled like the game's backgrounds: it fills the surface and is centred.
        var scale = Math.Max(size[0] / bounds.Width, size[1] / bounds.Height);
        canvas.Translate((size[0] - bounds.Width * scale) / 2, (size[1] - bounds.Height * scale) / 2);
        canvas.Scale(scale);
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPicture(picture);
        // Drawn again to measure the time: the first drawing also loads what is needed.
        var clock = Stopwatch.StartNew();
        canvas.DrawPicture(picture);
        var milliseconds = clock.Elapsed.TotalMilliseconds;
        Console.WriteLine($"{Path.GetFileName(args[0])}: {picture.ApproximateOperationCount} operations, {milliseconds:0.0} ms");
        using var data = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(args[1]);
        data.SaveTo(file);

        string? Option(string name) => args.SkipWhile(arg => arg != name).Skip(1).FirstOrDefault();
    }
}
