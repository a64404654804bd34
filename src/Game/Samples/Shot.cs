using System.Globalization;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// Looks at screens alone. --shot NAME OUT.png draws one without a display, --see NAME plays it in a window; with --lang en|cn|tc and
/// --size 1920x1080, --after SECONDS, the desktop in --chapter 110001. --every 2 makes a sheet of small pictures, one every two seconds
/// until then: a film at a glance. --shot Browser/ draws all whose names begin so, --shot all every one, as a sheet or, without ".png", into a folder.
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

    static readonly string[] options = ["--shot", "--see", "--lang", "--size", "--after", "--every", "--chapter"];

    static void Obey(string[] arguments)
    {
        var asked = new Dictionary<string, string>();
        var output = "";
        for (var i = 0; i < arguments.Length; i++)
        {
            if (!arguments[i].StartsWith("--")) output = arguments[i];
            else if (options.Contains(arguments[i])) asked[arguments[i]] = arguments.ElementAtOrDefault(++i) ?? "";
            else throw new Refusal($"{arguments[i]} is none of {string.Join(", ", options)}.");
        }
        float? Seconds(string name) => asked.GetValueOrDefault(name) is not { } text ? null
            : float.TryParse(text, CultureInfo.InvariantCulture, out var seconds) && seconds > 0 ? seconds : throw new Refusal($"{name} takes seconds, such as 2.5, not \"{text}\".");

        var (size, after, every) = (Size(asked.GetValueOrDefault("--size", "1920x1080")), Seconds("--after"), Seconds("--every"));
        var spoken = asked.GetValueOrDefault("--lang", "en");
        language = Array.FindIndex(I18N.Choices, choice => choice.Code.ToString().Equals(spoken, StringComparison.OrdinalIgnoreCase));
        if (language < 0) throw new Refusal($"There is no language \"{spoken}\"; there are en, cn and tc.");
        if (asked.TryGetValue("--chapter", out var chapter) && Chapter.Find(chapter) is null)
            throw new Refusal($"There is no chapter \"{chapter}\"; there are {string.Join(", ", Chapter.All.Select(one => one.Code))}.");

        Begin();
        Samples.OnlyChapter = chapter;
        if (asked.TryGetValue("--see", out var seen)) { See(Find(seen), size); return; }

        var name = asked["--shot"];
        var samples = name == "all" ? Samples.All : name.EndsWith('/') ? [.. Samples.All.Where(sample => sample.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase))] : [Find(name)];
        if (samples.Count == 0) throw Unknown(name);
        if (output == "" || samples.Count == 1 && !output.EndsWith(".png")) throw new Refusal($"The picture needs a name that ends with .png: --shot {name} OUT.png");
        Stage.Strict = true;
        if (samples.Count > 1) TakeAll(samples, size, output); else TakeOne(samples[0], size, after ?? samples[0].After, every, output);
    }

    static void TakeOne(Sample sample, (int Width, int Height) size, float after, float? every, string output)
    {
        using var host = new HeadlessHost(size.Width, size.Height);
        var stage = new Stage(host);
        sample.Open();
        if (every is null)
        {
            Samples.Wait(after);
            Save(stage, output);
            return;
        }
        var film = new List<(SKImage, string)>();
        for (var t = 0f; t < after; t += every.Value)
        {
            film.Add((Small(stage), ""));
            Samples.Wait(every.Value);
        }
        Keep(Sheet(film), output);
    }

    /// <summary>Its place among those that the player can choose.</summary>
    static int language;

    /// <summary>As for somebody who plays for the first time: whoever looks never touches the player's settings and saves.</summary>
    static void Begin()
    {
        var home = Directory.CreateTempSubdirectory("light").FullName;
        Environment.SetEnvironmentVariable("LIGHT_HOME", home);
        Preferences.Has("");        // lets it write its last before the folder goes
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(home, true);
        Preferences.Set("language", language);
        GameManager.InitLanguage("");
    }

    static (int Width, int Height) Size(string text) =>
        text.Split('x') is [var wide, var high] && int.TryParse(wide, out var width) && int.TryParse(high, out var height) && width is >= 100 and <= 8000 && height is >= 100 and <= 8000
            ? (width, height) : throw new Refusal($"A size is such as 1920x1080, from 100 to 8000, not \"{text}\".");

    static Sample Find(string name) => Samples.Named(name) ?? throw Unknown(name);

    static Refusal Unknown(string name)
    {
        var nearest = Samples.All.Select(sample => sample.Name).OrderByDescending(known => Likeness(name, known)).Take(3);
        return new($"There is no screen \"{name}\". The nearest are {string.Join(", ", nearest)}; \"--shot all OUT.png\" draws every one.");
    }

    /// <summary>Share of the neighbouring letters in one name that are neighbours in the other, too. What stands before the last "/" may be left out.</summary>
    static float Likeness(string name, string known)
    {
        var tail = known[(known.LastIndexOf('/') + 1)..];
        return MathF.Max(Common(name, known), Common(name, tail));

        static float Common(string a, string b)
        {
            var (pairs, others) = (Pairs(a), Pairs(b));
            return 2f * pairs.Intersect(others).Count() / (pairs.Length + others.Length + 1);
        }

        static (char, char)[] Pairs(string word) => [.. word.ToLowerInvariant().Zip(word.ToLowerInvariant().Skip(1)).Distinct()];
    }

    static void See(Sample sample, (int Width, int Height) size)
    {
        using var host = new WindowHost(sample.Name, size.Width, size.Height);
        AudioDevice.Open();
        var stage = new Stage(host);
        sample.Open();
        Loop.Run(stage);
    }

    // --- many at once ------------------------------------------------------------------------------------------

    /// <summary>Each on a stage of its own, as if the game had just been started.</summary>
    static void TakeAll(IReadOnlyList<Sample> samples, (int Width, int Height) size, string output)
    {
        var isSheet = output.EndsWith(".png");
        if (!isSheet) Directory.CreateDirectory(output);
        var pictures = new List<(SKImage, string)>();
        var faults = 0;
        foreach (var sample in samples)
        {
            Begin();
            using var host = new HeadlessHost(size.Width, size.Height);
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
            if (isSheet) pictures.Add((Small(stage), sample.Name)); else Save(stage, Path.Combine(output, sample.FileName + ".png"));
            stage.End();
        }
        if (isSheet) Keep(Sheet(pictures), output);
        if (faults > 0) throw new Refusal($"{faults} of {samples.Count} screens broke.");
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
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(Resources.Beside("Fonts"), "IBMPlexSans-Regular.ttf")), 15);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        sheet.Canvas.Clear(SKColors.DimGray);
        foreach (var (i, (picture, name)) in pictures.Index())
        {
            var (x, y) = (i % Across * wide, i / Across * high);
            sheet.Canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
            sheet.Canvas.DrawText(name, x + 4, y + high - 8, SKTextAlign.Left, font, ink);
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
