using System.Globalization;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// Looks at screens alone. --shot NAME OUT.png draws one without a display, --see NAME plays it in a window; with --lang en|cn|tc and
/// --size 1920x1080, --after SECONDS, a desktop in --chapter 110001. --every 2 makes a sheet of small pictures, one every two seconds
/// until then: a film at a glance. --shot Browser/ draws all whose names begin so, --shot all every one: as a sheet, or into a folder.
/// </summary>
static class Shot
{
    const int Across = 5, Caption = 26;

    public static bool Wanted(string[] arguments) => arguments.Contains("--shot") || arguments.Contains("--see");

    /// <summary>What was asked for can't be done; the message says why in one line.</summary>
    sealed class Refusal(string why) : Exception(why);

    public static int Take(string[] arguments)
    {
        try
        {
            Obey(arguments);
            return 0;
        }
        catch (Refusal refusal)
        {
            Console.Error.WriteLine(refusal.Message);
            return 2;
        }
    }

    static void Obey(string[] arguments)
    {
        string? Option(string name) => Array.IndexOf(arguments, name) is var i and >= 0 ? arguments.ElementAtOrDefault(i + 1) ?? "" : null;

        float Seconds(string name) => Option(name) is not { } text ? -1
            : float.TryParse(text, CultureInfo.InvariantCulture, out var seconds) && seconds > 0 ? seconds : throw new Refusal($"{name} takes seconds, such as 2.5, not \"{text}\".");

        var (width, height) = Size(Option("--size") ?? "1920x1080");
        var (language, chapter) = (Option("--lang") ?? "en", Option("--chapter"));
        if (!I18N.Choices.Any(choice => choice.Code.ToString().Equals(language, StringComparison.OrdinalIgnoreCase))) throw new Refusal($"There is no language \"{language}\", but en, cn and tc.");
        if (chapter is not null && Chapter.Find(chapter) is null) throw new Refusal($"There is no chapter \"{chapter}\", but {string.Join(", ", Chapter.All.Select(one => one.Code))}.");

        UseOwnFolder();
        I18N.instance.setLanguage(language.ToUpperInvariant());
        Samples.OnlyChapter = chapter;

        if (Option("--see") is { } seen) { See(Find(seen), width, height); return; }
        Stage.Strict = true;

        var name = Option("--shot")!;
        var output = arguments.Where((word, i) => !word.StartsWith("--") && (i == 0 || !arguments[i - 1].StartsWith("--"))).FirstOrDefault()
            ?? throw new Refusal("Where shall the picture go? --shot NAME OUT.png");
        if (name == "all" || name.EndsWith('/')) { TakeAll(name == "all" ? "" : name, width, height, output); return; }
        if (!output.EndsWith(".png")) throw new Refusal($"A picture is a .png, not \"{output}\".");
        var sample = Find(name);
        using var host = new HeadlessHost(width, height);
        var stage = new Stage(host);
        sample.Open();
        var (after, every) = (Seconds("--after"), Seconds("--every"));
        var film = new List<SKImage>();
        for (var t = 0.0; t < (after < 0 ? sample.After : after); t += Clock.Step)
        {
            stage.Step();
            if (every > 0 && film.Count * every <= t) film.Add(Small(stage));
        }
        if (film.Count > 0) Keep(Sheet([.. film.Select(picture => (picture, ""))]), output); else Save(stage, output);
    }

    /// <summary>Whoever looks never touches the player's settings and saves.</summary>
    static void UseOwnFolder()
    {
        var home = Directory.CreateTempSubdirectory("light").FullName;
        Environment.SetEnvironmentVariable("LIGHT_HOME", home);
        Preferences.Has("");        // lets it write its last before the folder goes
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(home, true);
    }

    static (int Width, int Height) Size(string text) =>
        text.Split('x') is [var wide, var high] && int.TryParse(wide, out var width) && int.TryParse(high, out var height) && width is >= 100 and <= 8000 && height is >= 100 and <= 8000
            ? (width, height) : throw new Refusal($"A size is such as 1920x1080, from 100 to 8000, not \"{text}\".");

    static Sample Find(string name)
    {
        if (Samples.Named(name) is { } sample) return sample;
        var like = Samples.All.Select(one => one.Name).Where(other => name != "" && other.Contains(name, StringComparison.OrdinalIgnoreCase)).Take(8).ToArray();
        throw new Refusal($"There is no screen \"{name}\"{(like.Length > 0 ? ", but " + string.Join(", ", like) : "; \"--shot all OUT.png\" shows what there is")}.");
    }

    static void See(Sample sample, int width, int height)
    {
        using var host = new WindowHost(sample.Name, width, height);
        AudioDevice.Open();
        var stage = new Stage(host);
        sample.Open();
        Loop.Run(stage);
    }

    // --- many at once ------------------------------------------------------------------------------------------

    /// <summary>Each on a stage of its own, as if the game had just been started.</summary>
    static void TakeAll(string begin, int width, int height, string output)
    {
        var samples = Samples.All.Where(sample => sample.Name.StartsWith(begin, StringComparison.OrdinalIgnoreCase)).ToArray();
        if (samples.Length == 0) throw new Refusal($"No screen's name begins with \"{begin}\".");
        var isSheet = output.EndsWith(".png");
        if (!isSheet) Directory.CreateDirectory(output);
        var pictures = new List<(SKImage, string)>();
        var faults = 0;
        foreach (var sample in samples)
        {
            UseOwnFolder();
            using var host = new HeadlessHost(width, height);
            var stage = new Stage(host);
            try
            {
                sample.Open();
                Samples.Wait(sample.After);
            }
            catch (Exception fault)
            {
                faults++;
                Console.Error.WriteLine($"{sample.Name}: {fault}");
            }
            if (isSheet) pictures.Add((Small(stage), sample.Name)); else Save(stage, Path.Combine(output, sample.Name.Replace('/', '-').Replace(':', '-') + ".png"));
            stage.End();
        }
        if (isSheet) Keep(Sheet(pictures), output);
        if (faults > 0) throw new Refusal($"{faults} of {samples.Length} screens broke.");
    }

    static SKImage Small(Stage stage)
    {
        stage.Draw(always: true);
        using var small = SKSurface.Create(new SKImageInfo(stage.Host.Width / Across, stage.Host.Height / Across));
        using var picture = stage.Host.Surface.Snapshot();
        small.Canvas.DrawImage(picture, SKRect.Create(stage.Host.Width / Across, stage.Host.Height / Across), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small.Snapshot();
    }

    /// <summary>Lays pictures side by side, from the top left, each over its name.</summary>
    static SKImage Sheet(List<(SKImage Picture, string Name)> pictures)
    {
        var (wide, high) = (pictures[0].Picture.Width + 2, pictures[0].Picture.Height + (pictures[0].Name == "" ? 2 : Caption));
        using var sheet = SKSurface.Create(new SKImageInfo(Across * wide, (pictures.Count + Across - 1) / Across * high));
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "Fonts", "IBMPlexSans-Regular.ttf")), 15);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        sheet.Canvas.Clear(SKColors.DimGray);
        foreach (var (i, (picture, name)) in pictures.Index())
        {
            var (x, y) = (i % Across * wide, i / Across * high);
            sheet.Canvas.DrawImage(picture, x, y);
            sheet.Canvas.DrawText(name, x + 4, y + high - 8, font, ink);
        }
        return sheet.Snapshot();
    }

    public static void Save(Stage stage, string file)
    {
        stage.Draw(always: true);
        using var image = stage.Host.Surface.Snapshot();
        Keep(image, file);
    }

    static void Keep(SKImage image, string file)
    {
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        try
        {
            using var stream = File.Create(file);
            data.SaveTo(stream);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new Refusal($"The picture can't be written: {error.Message}");
        }
    }
}
