using static Game.Theme;

namespace Game;

/// <summary>The news of the opening: three reports, then a flood of headlines, then black while the system restarts.</summary>
public sealed class BeginingNewsPanel : Component
{
    const float LineTime = 1.4f, BlackOutTime = 5, WeakGlitch = 0.3f, StrongGlitch = 0.9f;
    const int HeadlineCount = 34;

    static readonly string[] warnings = [.. Enumerable.Range(1, 5).Select(i => $"^opennews_last{i}")];

    readonly Action end;
    readonly BeginingNewsWindow[] newsWindows = MakeWindows();
    readonly SceneObject lines = new("lines"), headlines = Group("manynews", MakeHeadlines());
    readonly SceneObject whiteLine = Block(SKColors.White);
    readonly SceneObject warning = Block(Danger);
    readonly Glitch glitch = new() { Strength = WeakGlitch };
    readonly SceneObject black = Scenery.FillScreen(SKColors.Black);
    readonly SceneObject restartText = OneLine("^systemrestart02", Head, Lamp, TextAlign.Center, font: "serif");
    readonly Meter restartBar = Meter(4, color: Lamp);
    SceneObject? currentLine;

    /// <param name="end">Called when the system has restarted.</param>
    internal BeginingNewsPanel(Action end)
    {
        this.end = end;
        var warningText = OneLine("^opennews_warning", 72, SKColors.White, TextAlign.Center, bold: true);
        warning.WithChildren(warningText.Fill());
        foreach (var window in newsWindows)
            Object.Add(window.At(0, 20, BeginingNewsWindow.Width, BeginingNewsWindow.Height).Hide());
        this.Fill().WithChildren(
            whiteLine.At(0, 20, 0, 5).Hide(),
            headlines.Fill().Hide(),
            warning.At(0, 20, 900, 150).Hide(),
            lines.Fill(),
            glitch.Fill().Hide(),
            black.Hide(),
            restartText.At(0, 40, 1200, 60).Hide(),
            restartBar.At(0, -30, 420, 4).Hide());
    }

    static BeginingNewsWindow[] MakeWindows()
    {
        return
        [
            new(0, "^opennews_title1", "^opening_child",
                Place("Canvas/street"),
                Place("Canvas/person2", 40, -60, 270),
                Place("Canvas/child", -80, -120, 130)),
            new(1, "^opennews_title2", "^opening_police",
                Place("Canvas/busy", 0, 0, BeginingNewsWindow.Width)),
            new(2, "^opennews_title3", "^opening_lamp",
                Place("Canvas/windows", 0, 60),
                Place("Canvas/sill", 0, 60),
                Place("Canvas/deng2_on", 0, 10, 460)),
        ];

        // The height follows from the picture.
        static SceneObject Place(string picture, float x = 0, float y = 0, float width = 1440)
        {
            var image = Picture(picture);
            var height = image.Sprite is { } sprite ? width * sprite.Height / sprite.Width : width;
            return image.At(x, y, width, height);
        }
    }

    /// <summary>The headlines of the prologue, repeated.</summary>
    static IEnumerable<SceneObject> MakeHeadlines()
    {
        const int differentHeadlines = 10;
        var random = new Random(5);      // a fixed seed, so that the headlines always lie the same way
        for (var i = 0; i < HeadlineCount; i++)
        {
            var number = i % differentHeadlines + 1;
            var card = Headline.Card($"^news_{number:00}", size: 30 + random.Next(30));
            var x = random.Next(-560, 560);
            var y = random.Next(-320, 330);
            yield return card.At(x, y).Hide();
        }
    }

    protected override void Started() => Run(Play());

    Routine Play()
    {
        yield return 2;
        foreach (var window in newsWindows) yield return ShowReport(window);
        yield return Overload();
        yield return BlackOut();
    }

    static void PlaySound(string sound) => gameManager.soundManager.PlayAudioClip(Resources.Sound("Sound/film/" + sound));

    // --- reports -----------------------------------------------------------------------------------------------

    /// <summary>Draws a line that opens to a report, and shows its subtitles until the voice has finished.</summary>
    Routine ShowReport(BeginingNewsWindow window)
    {
        whiteLine.Active = true;
        whiteLine.Width = 0;
        var preparation = Run(Image.Prepare(window.Object));
        PlaySound("line");
        yield return whiteLine.SizeTo(BeginingNewsWindow.Width, 5, 0.5f).With(Eases.InCubic);
        yield return preparation;
        whiteLine.Active = false;
        window.Open();
        foreach (var subtitle in window.Subtitles)
        {
            ShowLine(subtitle, 0.2f);
            yield return LineTime;
        }
        yield return Until(() => !gameManager.soundManager.IsSpeaking);
        window.Close();
    }

    /// <summary>Shows a subtitle, which pushes the previous one away.</summary>
    void ShowLine(string words, float time)
    {
        if (currentLine is { Alive: true }) PushAway(currentLine);
        SceneObject line = OneLine(words, 40, SKColors.White, TextAlign.Center, font: "serif");
        line.Scale = new(0.6f);
        line.Alpha = 0;
        lines.Add(line.At(0, -440, 1400, 56));
        line.MoveYTo(-410, time).With(Eases.InOutCirc);
        line.ScaleTo(1, time);
        line.FadeTo(1, time);
        currentLine = line;
    }

    static void PushAway(SceneObject line)
    {
        line.MoveYTo(line.Y + 50, 0.3f).With(Eases.OutCirc);
        line.ScaleTo(0.8f, 0.3f);
        line.FadeTo(0, 0.12f).Then(line.Destroy);
    }

    // --- the flood ---------------------------------------------------------------------------------------------

    /// <summary>Floods the screen with headlines, while the same warnings flash twice.</summary>
    Routine Overload()
    {
        glitch.Object.Active = true;
        Run(ShowHeadlines());
        PlaySound("flood");
        yield return FlashWarnings();
        yield return 1.5f;
        Tween.Value(Object, WeakGlitch, StrongGlitch, 3, strength => glitch.Strength = strength);
        PlaySound("flood");
        yield return FlashWarnings();
        warning.Active = true;
        PlaySound("dark");
    }

    Routine FlashWarnings()
    {
        foreach (var words in warnings)
        {
            ShowLine(words, 0.1f);
            yield return 0.7f;
        }
    }

    /// <summary>Covers the screen with headlines, faster and faster.</summary>
    Routine ShowHeadlines()
    {
        headlines.Active = true;
        for (var i = 0; i < headlines.Children.Count; i++)
        {
            var piece = headlines.Children[i];
            piece.Active = true;
            piece.Scale = new(0.2f);
            piece.ScaleTo(1, 0.15f);
            var pause = Math.Max(0.08f, 0.5f - i * 0.03f);
            yield return pause;
        }
    }

    Routine BlackOut()
    {
        black.Active = true;
        yield return black.FadeIn(BlackOutTime);
        glitch.Object.Active = false;
        gameManager.musicManager.Stop();
        gameManager.soundManager.PlayBackgroundLoop(Sounds.NightAir);       // loops until the desktop opens
        currentLine?.Destroy();
        restartText.Active = true;
        restartBar.Object.Active = true;
        restartText.FadeIn(0.5f);
        yield return restartBar.AnimateTo(1, 3).With(Eases.Linear);
        end();
    }
}
