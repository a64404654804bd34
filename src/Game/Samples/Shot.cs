using System.Globalization;

namespace Game;

/// <summary>
/// Draws single screens (--shot NAME OUT.png) or opens one to play (--see NAME). --lang en|cn|tc, --size 1920x1080,
/// --after SECONDS, --chapter 110001 and --own 10097,10104 (only these clues are found) set how. --every 2 makes a
/// sheet with a small picture every two seconds: a film at a glance. --shot Browser/ draws all screens whose names
/// begin like that, --shot all every screen; as one sheet, or into a folder if OUT doesn't end with ".png".
/// </summary>
static class Shot
{
    const int Columns = 5, CaptionHeight = 26, Gap = 2;

    /// <summary>Seed of the random numbers while pictures are drawn.</summary>
    const int Seed = 1;

    static readonly DateTimeOffset timeOfPictures = new(2026, 12, 31, 23, 0, 0, TimeSpan.Zero);

    const double MaxSecondsPerScreen = 1000;

    public static bool IsRequested(string[] arguments) => arguments.Contains("--shot") || arguments.Contains("--see");

    /// <summary>The request can't be fulfilled; the message says why in one line.</summary>
    sealed class Refusal(string why) : Exception(why);

    public static int RunCommand(string[] arguments)
    {
        try
        {
            Run(arguments);
            return 0;
        }
        catch (Refusal refusal)
        {
            Console.Error.WriteLine(refusal.Message);
            return 2;
        }
    }

    static readonly string[] knownOptions = ["--shot", "--see", "--lang", "--size", "--after", "--every", "--chapter", "--own"];

    static void Run(string[] arguments)
    {
        var (options, output) = ReadOptions(arguments);
        var size = ParseSize(options.GetValueOrDefault("--size", "1920x1080"));
        var after = ParseSeconds(options, "--after");
        var every = ParseSeconds(options, "--every");
        language = ParseLanguage(options.GetValueOrDefault("--lang", "en"));
        if (options.TryGetValue("--chapter", out var chapter)) Samples.RequestedChapter = ParseChapter(chapter);
        if (options.TryGetValue("--own", out var clues)) Samples.RequestedClues = ParseClues(clues);

        UseTemporaryFolder();
        if (options.TryGetValue("--see", out var nameToSee)) OpenWindow(Find(nameToSee), size);
        else Draw(options["--shot"], output, size, after, every);      // one of the two was given; see IsRequested
    }

    // --- options -----------------------------------------------------------------------------------------------

    /// <summary>Reads the options, each with the value behind it, and the name of the picture, which stands alone.</summary>
    static (Dictionary<string, string> Options, string Output) ReadOptions(string[] arguments)
    {
        var options = new Dictionary<string, string>();
        var output = "";
        for (var i = 0; i < arguments.Length; i++)
        {
            if (!arguments[i].StartsWith("--")) output = arguments[i];
            else if (knownOptions.Contains(arguments[i]))
            {
                options[arguments[i]] = arguments.ElementAtOrDefault(i + 1) ?? "";
                i++;        // skips the value
            }
            else throw new Refusal($"{arguments[i]} is none of {string.Join(", ", knownOptions)}.");
        }
        return (options, output);
    }

    static float? ParseSeconds(Dictionary<string, string> options, string name)
    {
        if (options.GetValueOrDefault(name) is not { } text) return null;
        if (float.TryParse(text, CultureInfo.InvariantCulture, out var seconds) && seconds > 0) return seconds;
        throw new Refusal($"{name} takes seconds, such as 2.5, not \"{text}\".");
    }

    /// <summary>Returns the index of a language in <see cref="I18N.Choices"/>.</summary>
    static int ParseLanguage(string code)
    {
        var index = Array.FindIndex(I18N.Choices, choice => code.Equals($"{choice.Code}", StringComparison.OrdinalIgnoreCase));
        return index >= 0 ? index : throw new Refusal($"There is no language \"{code}\"; there are en, cn and tc.");
    }

    static string ParseChapter(string code)
    {
        if (Chapter.Find(code) is not null) return code;
        var known = string.Join(", ", Chapter.All.Select(chapter => chapter.Code));
        throw new Refusal($"There is no chapter \"{code}\"; there are {known}.");
    }

    static (int Width, int Height) ParseSize(string text)
    {
        var sides = text.Split('x');
        if (sides.Length == 2 && TryParseSide(sides[0], out var width) && TryParseSide(sides[1], out var height))
            return (width, height);
        throw new Refusal($"A size is such as 1920x1080, from 100 to 8000, not \"{text}\".");

        static bool TryParseSide(string number, out int side) => int.TryParse(number, out side) && side is >= 100 and <= 8000;
    }

    /// <summary>Reads ids of clues such as "10097,10104". Each of them must exist.</summary>
    static string[] ParseClues(string list)
    {
        var clues = list.Split(',');
        var known = Samples.ReadTable<DATA1_ARRAY>("data1").items;
        var unknown = clues.FirstOrDefault(clue => !known.Exists(row => row.ID.ToString() == clue));
        return unknown is null ? clues : throw new Refusal($"There is no clue \"{unknown}\".");
    }

    // --- one screen --------------------------------------------------------------------------------------------

    /// <summary>Draws one screen or several into the output, which is a picture or a folder.</summary>
    static void Draw(string name, string output, (int Width, int Height) size, float? after, float? every)
    {
        var samples = FindAll(name);
        var drawsSeveral = samples.Count > 1;
        var isOutputValid = output.EndsWith(".png") || (drawsSeveral && output != "");      // several can go into a folder
        if (!isOutputValid) throw new Refusal($"The picture needs a name that ends with .png: --shot {name} OUT.png");
        Stage.Strict = true;
        Clock.FixSystemTime(timeOfPictures);
        if (drawsSeveral) DrawAll(samples, size, output);
        else DrawOne(samples[0], size, after ?? samples[0].After, every, output);
    }

    /// <summary>Finds the samples for "all", the beginning of their names up to a "/", or one whole name.</summary>
    static IReadOnlyList<Sample> FindAll(string name)
    {
        if (name == "all") return Samples.All;
        if (!name.EndsWith('/')) return [Find(name)];
        var samples = Samples.All.Where(sample => sample.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase)).ToArray();
        return samples.Length > 0 ? samples : throw new Refusal($"No screen's name begins with \"{name}\".");
    }

    /// <summary>Draws a screen, or a sheet with one small picture of it every few seconds.</summary>
    static void DrawOne(Sample sample, (int Width, int Height) size, float after, float? every, string output)
    {
        MakeRepeatable(sample);
        using var host = new HeadlessHost(size.Width, size.Height);
        var stage = new Stage(host);
        sample.Open();
        if (every is { } interval)
        {
            WritePng(DrawFilm(stage, after, interval), output);
            return;
        }
        Samples.Wait(after);
        Save(stage, output);
    }

    /// <summary>Runs the game for some seconds, and returns a sheet with a small picture after each interval.</summary>
    static SKImage DrawFilm(Stage stage, float seconds, float interval)
    {
        var pictures = new List<(SKImage, string Caption)>();
        for (var time = 0f; time < seconds; time += interval)
        {
            pictures.Add((Thumbnail(stage), Caption: ""));
            Samples.Wait(interval);
        }
        return Sheet(pictures);
    }

    /// <summary>Index of the language in <see cref="I18N.Choices"/>.</summary>
    static int language;

    /// <summary>Sets random numbers and clock for a sample, so that its picture doesn't depend on those drawn before.</summary>
    static void MakeRepeatable(Sample sample)
    {
        RandomSource.Restart(Seed);
        var samplesBefore = Samples.All.TakeWhile(other => other != sample).Count();
        var startTime = samplesBefore * MaxSecondsPerScreen;        // the clock only runs forwards, so each has its own time
        Clock.Advance(startTime - Clock.Now);
    }

    /// <summary>
    /// Starts with default settings in a temporary folder, so that the player's own settings and saves aren't touched.
    /// </summary>
    static void UseTemporaryFolder()
    {
        var home = Directory.CreateTempSubdirectory("light").FullName;
        Environment.SetEnvironmentVariable("LIGHT_HOME", home);
        // Exit handlers run in the order in which they were added. The first use of Preferences
        // adds one that saves them, so it comes before the one that deletes their folder.
        Preferences.Save();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(home, true);
        Preferences.Set("language", language);
        GameManager.InitLanguage("");
    }

    /// <summary>Finds a sample. If there is none with this name, the error lists the most similar names.</summary>
    static Sample Find(string name)
    {
        if (Samples.Find(name) is { } sample) return sample;
        var mostAlike = Samples.All.OrderByDescending(known => Likeness(name, known)).Take(3);
        var nearest = string.Join(", ", mostAlike.Select(known => known.Name));
        throw new Refusal($"There is no screen \"{name}\". The nearest are {nearest}; \"--shot all OUT.png\" draws every one.");
    }

    /// <summary>
    /// How similar a name is to that of a sample, with or without its folder: from 0 to
    /// 1, the share of pairs of neighbouring characters that are the same in both.
    /// </summary>
    static float Likeness(string name, Sample known)
    {
        return MathF.Max(Common(name, known.Name), Common(name, known.ShortName));

        static float Common(string a, string b)
        {
            var (pairsOfA, pairsOfB) = (Pairs(a), Pairs(b));
            var pairsOfBoth = pairsOfA.Intersect(pairsOfB).Count();
            // + 1, because both names may be too short for pairs.
            return 2f * pairsOfBoth / (pairsOfA.Length + pairsOfB.Length + 1);
        }

        static (char, char)[] Pairs(string word) => [.. word.ToLowerInvariant().Zip(word.ToLowerInvariant().Skip(1)).Distinct()];
    }

    /// <summary>Opens a screen in a window, to play.</summary>
    static void OpenWindow(Sample sample, (int Width, int Height) size)
    {
        using var host = new WindowHost(sample.Name, size.Width, size.Height);
        AudioDevice.Open();
        var stage = new Stage(host);
        sample.Open();
        Loop.Run(stage);
    }

    // --- several screens ---------------------------------------------------------------------------------------

    /// <summary>Draws each screen into a folder, or all of them small on one sheet.</summary>
    static void DrawAll(IReadOnlyList<Sample> samples, (int Width, int Height) size, string output)
    {
        var isSheet = output.EndsWith(".png");
        if (!isSheet) Directory.CreateDirectory(output);
        var pictures = new List<(SKImage, string)>();
        var faults = 0;
        foreach (var sample in samples)
        {
            UseTemporaryFolder();
            MakeRepeatable(sample);
            using var host = new HeadlessHost(size.Width, size.Height);
            var stage = new Stage(host);
            if (!TryOpen(sample)) faults++;
            if (isSheet) pictures.Add((Thumbnail(stage), sample.Name));
            else Save(stage, Path.Combine(output, sample.FileName + ".png"));
            stage.End();
        }
        if (isSheet) WritePng(Sheet(pictures), output);
        if (faults > 0) throw new Refusal($"{faults} of {samples.Count} screens broke.");
    }

    /// <summary>Opens a sample as if the game had just been started, and waits until everything is visible.</summary>
    /// <returns>False if an error interrupted it, which is then reported.</returns>
    static bool TryOpen(Sample sample)
    {
        try
        {
            sample.Open();
            Samples.Wait(sample.After);
            return true;
        }
        catch (Exception fault)
        {
            Console.Error.WriteLine($"{sample.Name}: {fault}");
            return false;
        }
    }

    /// <summary>Draws the stage so small that <see cref="Columns"/> pictures fit beside each other on a sheet.</summary>
    static SKImage Thumbnail(Stage stage)
    {
        stage.Draw(always: true);
        using var picture = stage.Host.Surface.Snapshot();
        var size = new SKSizeI(stage.Host.Width / Columns, stage.Host.Height / Columns);
        using var small = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        small.Canvas.DrawImage(picture, SKRect.Create(size.Width, size.Height), smooth);
        return small.Snapshot();
    }

    /// <summary>Lays the pictures out in rows, with their captions below.</summary>
    static SKImage Sheet(List<(SKImage Picture, string Caption)> pictures)
    {
        var (firstPicture, firstCaption) = pictures[0];
        var hasCaptions = firstCaption != "";      // the pictures of a film have none
        var cellWidth = firstPicture.Width + Gap;
        var cellHeight = firstPicture.Height + (hasCaptions ? CaptionHeight : Gap);
        var rowCount = (pictures.Count + Columns - 1) / Columns;
        using var sheet = SKSurface.Create(new SKImageInfo(Columns * cellWidth, rowCount * cellHeight));
        var fontFile = Path.Combine(Resources.ShippedFolder("Fonts"), "IBMPlexSans-Regular.ttf");
        using var font = new SKFont(SKTypeface.FromFile(fontFile), size: 15);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        sheet.Canvas.Clear(SKColors.DimGray);
        foreach (var (i, (picture, caption)) in pictures.Index())
        {
            var column = i % Columns;
            var row = i / Columns;
            sheet.Canvas.DrawImage(picture, column * cellWidth, row * cellHeight, SKSamplingOptions.Default);
            var (textLeft, baseline) = (column * cellWidth + 4, (row + 1) * cellHeight - 8);
            sheet.Canvas.DrawText(caption, textLeft, baseline, SKTextAlign.Left, font, ink);
        }
        return sheet.Snapshot();
    }

    public static void Save(Stage stage, string file)
    {
        stage.Draw(always: true);
        using var image = stage.Host.Surface.Snapshot();
        WritePng(image, file);
    }

    static void WritePng(SKImage image, string file)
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
