/*
 * Plays the news as one routine: Play runs ShowReport for each window, then Overload, then
 * BlackOut, which calls the end callback. The pieces are created with the panel, and each step
 * switches on what it needs. The reports and the flood share currentSubtitle: ShowSubtitle pushes
 * the old line away and stores the new one, and BlackOut destroys the last. The headlines run
 * beside the warnings, so their timings have to fit together.
 */
using static Game.Theme;

namespace Game;

/// <summary>The news of the opening: three reports, then a flood of headlines, then black while the system restarts.</summary>
public sealed class BeginingNewsPanel : Component
{
    const float SubtitleTime = 1.4f, BlackOutTime = 5, WeakGlitch = 0.3f, StrongGlitch = 0.9f;
    const int HeadlineCount = 34;

    static readonly string[] warnings = [.. Enumerable.Range(1, 5).Select(i => $"^opennews_last{i}")];

    /// <summary>
    /// BeginingPanel passes its End here. A click can call the same method earlier, and a second
    /// call returns at once.
    /// </summary>
    readonly Action end;
    readonly BeginingNewsWindow[] newsWindows = MakeWindows();
    readonly SceneObject subtitles = new("lines"), headlines = Group("manynews", MakeHeadlines());
    readonly SceneObject whiteLine = Block(SKColors.White);
    readonly SceneObject warning = Block(Danger);
    readonly Glitch glitch = new() { Strength = WeakGlitch };
    readonly SceneObject black = Scenery.FillScreen(SKColors.Black);
    readonly SceneObject restartText = OneLine("^systemrestart02", Head, Lamp, TextAlign.Center, font: "serif");
    readonly Meter restartBar = Meter(4, color: Lamp);
    SceneObject? currentSubtitle;

    /// <param name="end">Called when the system has restarted.</param>
    internal BeginingNewsPanel(Action end)
    {
        this.end = end;
        var warningText = OneLine("^opennews_warning", 72, SKColors.White, TextAlign.Center, bold: true);
        warning.WithChildren(warningText.Fill());
        foreach (var window in newsWindows)
            Object.Add(window.At(0, 20, BeginingNewsWindow.Width, BeginingNewsWindow.Height).Hide());
        // The order counts: black comes after the news, which it has to cover, and before the
        // restart text and bar, which stay visible on it.
        this.Fill().WithChildren(
            whiteLine.At(0, 20, 0, 5).Hide(),
            headlines.Fill().Hide(),
            warning.At(0, 20, 900, 150).Hide(),
            subtitles.Fill(),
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
            // A picture twice as wide as tall gets a height of 135 at width 270. Without a sprite
            // the place is a square.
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
            // Counts from 1 to 10 and begins again: i = 9 gives "^news_10", i = 10 gives
            // "^news_01".
            var number = i % differentHeadlines + 1;
            // Size, x and y are drawn in this order for each card. Another draw in between would
            // change the layout of the cards after it. The upper bounds are excluded, so sizes run
            // from 30 to 59.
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
        // Each report is waited for, so two voices don't overlap.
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
        // The previous report left the line at full width.
        whiteLine.Width = 0;
        // Runs while the line grows, and is waited for below. If the pictures take longer than the
        // 0.5 seconds of the line, the line stays until they are ready.
        var preparation = Run(Image.Prepare(window.Object));
        PlaySound("line");
        yield return whiteLine.SizeTo(BeginingNewsWindow.Width, 5, 0.5f).With(Eases.InCubic);
        yield return preparation;
        whiteLine.Active = false;
        window.Open();
        foreach (var subtitle in window.Subtitles)
        {
            ShowSubtitle(subtitle, 0.2f);
            yield return SubtitleTime;
        }
        // Three subtitles of 1.4 seconds make a report last at least 4.2 seconds. If the voice is
        // longer, the last subtitle stays up until it ends.
        yield return Until(() => !gameManager.soundManager.IsSpeaking);
        // Not waited for: the window folds up while the next line begins to grow.
        window.Close();
    }

    /// <summary>Shows a subtitle, which pushes the previous one away.</summary>
    void ShowSubtitle(string words, float time)
    {
        // The previous subtitle may be null, before the first one, or already destroyed.
        if (currentSubtitle is { Alive: true }) PushAway(currentSubtitle);
        SceneObject subtitle = OneLine(words, 40, SKColors.White, TextAlign.Center, font: "serif");
        subtitle.Scale = new(0.6f);
        subtitle.Alpha = 0;
        subtitles.Add(subtitle.At(0, -440, 1400, 56));
        subtitle.MoveYTo(-410, time).With(Eases.InOutCirc);
        subtitle.ScaleTo(1, time);
        subtitle.FadeTo(1, time);
        currentSubtitle = subtitle;
    }

    static void PushAway(SceneObject subtitle)
    {
        // Starts from the present height, so a subtitle that is still rising goes on from where it
        // is.
        subtitle.MoveYTo(subtitle.Y + 50, 0.3f).With(Eases.OutCirc);
        subtitle.ScaleTo(0.8f, 0.3f);
        // The fade is the shortest of the three, so the subtitle is destroyed after 0.12 seconds,
        // before the other two have run their 0.3.
        subtitle.FadeTo(0, 0.12f).Then(subtitle.Destroy);
    }

    // --- the flood ---------------------------------------------------------------------------------------------

    /// <summary>Floods the screen with headlines, while the same warnings flash twice.</summary>
    Routine Overload()
    {
        glitch.Object.Active = true;
        // Not waited for. The headlines need about 5.9 seconds, while the two rounds of warnings
        // with their pause take 8.5, so the screen is full before the blackout.
        Run(ShowHeadlines());
        PlaySound("flood");
        yield return FlashWarnings();
        yield return 1.5f;
        // Also runs on its own: the glitch reaches full strength in 3 seconds, within the 3.5 of
        // the second round.
        Tween.Value(Object, WeakGlitch, StrongGlitch, 3, strength => glitch.Strength = strength);
        PlaySound("flood");
        yield return FlashWarnings();
        // Stays on until the black covers it.
        warning.Active = true;
        PlaySound("dark");
    }

    Routine FlashWarnings()
    {
        foreach (var words in warnings)
        {
            ShowSubtitle(words, 0.1f);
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
            // The pause shrinks from 0.5 seconds by 0.03 per headline: 0.47, 0.44 and so on. From
            // i = 14 it stays at 0.08.
            var pause = Math.Max(0.08f, 0.5f - i * 0.03f);
            yield return pause;
        }
    }

    Routine BlackOut()
    {
        black.Active = true;
        // The glitch, the music and the last subtitle end only after this fade, so that nobody
        // sees them vanish.
        yield return black.FadeIn(BlackOutTime);
        glitch.Object.Active = false;
        gameManager.musicManager.Stop();
        gameManager.soundManager.PlayBackgroundLoop(Sounds.NightAir);       // loops until the desktop opens
        currentSubtitle?.Destroy();
        restartText.Active = true;
        restartBar.Object.Active = true;
        restartText.FadeIn(0.5f);
        // The callback waits until the bar is full, 3 seconds later.
        yield return restartBar.AnimateTo(1, 3).With(Eases.Linear);
        end();
    }
}
