using static Game.SceneryMotion;
using static Game.Scenery;

namespace Game;

/// <summary>
/// The epilogue: nine pictures of what became of the people in the story. If the player hasn't sealed
/// the archive, each page shows a small lie that one person tells to spare another. The credits follow.
/// </summary>
public sealed class Jiewei : Component, IKey
{
    const float PageTime = 5.7f, PageZoom = 1.09f, ZoomTime = 12;

    /// <summary>What each page shows, in order. The last one is the player's.</summary>
    static readonly PageContent[] contents =
    [
        new("oven", new(1280, 470, 1100),
            () => [Piece("Epilogue/oven_fire_back").Stretch(0.12f, 1.1f), Piece("Epilogue/oven_fire_front").Stretch(0.2f, 0.8f)],
            new("Thomas Conway", 775), new("Nora", 1840, Speaks: true)),
        new("chess", new(1280, 210, 1200),
            () => [Piece("Epilogue/chess_pendulum").WithPivot(0.5f, 1).Swing(-6, 6, 1), Steam(820, 725), Steam(1690, 715)],
            new("Edwin Snyder", 760, Speaks: true), new("Kapil Modi", 1800)),
        new("towels", new(2030, 460, 1300),
            () => [Piece("Epilogue/towels_hem").WithPivot(0.5f, 1).Swing(-1, 1, 1.6f)],
            new("Elsie Marrow", 960), new("Mirela Aust", 1610, Speaks: true)),
        new("frontpage*", new(1280, 360, 1300),
            () => [Steam(1706, 646, 130)],
            new("Helen Hanilton", 1010, Speaks: true), new("John Hanilton", 1440)),
        new("glue", new(775, 540, 1000),
            () => [Piece("Epilogue/glue_arm").WithPivot(0.8f, 0.93f).Swing(-1.8f, 1.8f, 1.7f)],
            new Person("Cody Wren", 1755, Speaks: true)),
        new("doorframe", new(1845, 420, 1300),
            () => [Steam(1000, 570), Steam(1098, 570)],
            new("Tom Blanco", 1290), new("Sean Blanco", 1765, Speaks: true)),
        new("stall", new(1280, 640, 1500),
            () => [Breath(1295, 410, -70)],
            new Person("Daniel Orme", 1360, Speaks: true)) { HasSnow = true },
        new("asleep", new(1581, 450, 900),
            () => [Piece("Epilogue/asleep_blanket").Stretch(0.04f, 2.1f), Steam(1690, 580)],
            new("Vididu Rovuvuv", 1060), new("^epilogue_driver", 1755, Speaks: true)),
        new("window", new(1010, 520, 900), MakePlayer) { HasSnow = true },
    ];

    /// <summary>Makes the player at the window, who can sleep if the archive is sealed.</summary>
    static SceneObject[] MakePlayer() => IsSealed
        ? [Piece("Epilogue/window_asleep"), Piece("Epilogue/window_asleep_quilt").Stretch(0.04f, 2.2f)]
        : [Piece("Epilogue/window_awake"), Steam(860, 575, 60)];

    const int CenterX = 1280;

    /// <summary>Height of the strip with the names, if the bar below is taken by the lie.</summary>
    const float NamesHeight = 60;

    /// <param name="Picture">Its drawing below "Epilogue/". All positions on the page are in this drawing.</param>
    sealed record PageContent(string Picture, Light Light, Func<SceneObject[]> MakeMovingParts, params Person[] People)
    {
        public bool HasSnow { get; init; }
    }

    /// <summary>The glow of a fire or a lamp, which flickers.</summary>
    readonly record struct Light(int X, int Y, int Width);

    /// <param name="Speaks">True if this person tells the lie on the page.</param>
    readonly record struct Person(string Name, int X, bool Speaks = false);

    /// <summary>Every second page lies to the right of the screen. The strip slides there and back.</summary>
    readonly SceneObject strip = Group("strip");
    readonly SceneObject black = FillScreen(SKColors.Black);
    readonly Glitch glitch = new() { Strength = 0, MaxOffset = 0.012f, IsTinted = false };
    readonly TvNoise noise = new();
    readonly Scenery[] pages;
    bool isLeaving;

    /// <summary>True in the ending in which the player has sealed the archive of all calls.</summary>
    static bool IsSealed => HuntState.IsHiddenLampSealed;

    [Sample(Chapter = "110005", After = 60)]
    static void Sealed() => Show(isSealed: true);

    [Sample(":plain", Chapter = "110005", After = 60)]
    static void NotSealed() => Show(isSealed: false);

    static void Show(bool isSealed)
    {
        playerdata.completeHideGame = isSealed;
        Consequences.Do(new Consequence(ConsequenceKind.Film, WindowName.Epilogue));
    }

    [Template(WindowName.Epilogue)]
    Jiewei()
    {
        pages = [.. contents.Select((content, number) => MakePage(number, content))];
        strip.WithChildren(pages.Select(page => page.Hide().Object));
        black.Alpha = 0;
        // Drawing the noise for the first time takes long. That happens while the screen is dark, with hardly visible noise.
        noise.Object.Alpha = 0.02f;
        Object.Layer = ZOrder.Result;
        Object.Fill().With(new Area()).WithChildren(        // the area blocks clicks on the desktop
            strip.Fill(),
            glitch.Fill(),
            black,
            noise.Fill());
    }

    /// <summary>Makes a page. Pages lie alternately on the screen and beside it, so that the strip can slide.</summary>
    static Scenery MakePage(int number, PageContent content)
    {
        var picture = Piece("Epilogue/" + content.Picture);
        var light = Piece("Canvas/halo", content.Light.X, content.Light.Y, content.Light.Width);
        light.Oscillate(from: 0.9f, to: 0.3f, time: 1.3f, (o, alpha) => o.Alpha = alpha);
        SceneObject[] snow = content.HasSnow ? [new Snow().Fill()] : [];
        var page = new Scenery([picture, .. content.MakeMovingParts(), light]) { Foreground = snow };
        // If the archive wasn't sealed, each page shows a lie that one person tells to spare another.
        var hasLie = !IsSealed;
        if (hasLie) AddLie(page, $"^epilogue_lie{number + 1}");
        AddNames(page, content.People, hasLie);
        page.Object.ClipChildren();      // the picture is wider than the screen and would cover the next page
        if (IsOnTheRight(number)) MoveByScreens(page, 1);
        return page;
    }

    /// <summary>Adds the lie in the bar below the picture, and a strip for the names above it.</summary>
    static void AddLie(Scenery page, string key)
    {
        var lie = OneLine(key, 36, Theme.Lamp, TextAlign.Center, font: "serif");
        page.WithChildren(
            Block(SKColors.Black.WithAlpha(150)).AlongBottom(bottom: BarHeight, height: NamesHeight),
            PutOnLowerBar(lie, width: 1400));
    }

    /// <summary>Adds the names below the people. The name of the liar has the same colour as the lie.</summary>
    /// <param name="people">Empty on the player's own page, which shows the nickname instead.</param>
    static void AddNames(Scenery page, Person[] people, bool hasLie)
    {
        var nameY = hasLie ? BarHeight + NamesHeight / 2 : BarHeight / 2;
        if (people.Length == 0) people = [new(I18N.EscapeInput(playerdata.nickname), CenterX, Speaks: true)];
        foreach (var person in people)
        {
            var isLying = person.Speaks && hasLie;
            var name = new JieweiPerson(person.Name, isLying ? Theme.Lamp : Theme.Ink);
            var fromMiddle = (person.X - CenterX) * Scale;      // from the drawing to the screen
            page.Object.Add(name.Anchor(0.5f, 0).At(fromMiddle, nameY));
        }
    }

    // --- playing -----------------------------------------------------------------------------------------------

    protected override void Created() =>
        gameManager.UnlockAchievements(IsSealed ? AchievementName.ArchiveIsOut : AchievementName.LeavesTheLamps);

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.GoodNight, DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Object.Add(new ClickPass(skip: End));
        Run(ShowPages());
    }

    /// <summary>Blocks keys from everything behind the film.</summary>
    bool IKey.Takes(Key key) => true;

    Routine ShowPages()
    {
        yield return black.FadeTo(1, GameManager.CurtainTime);
        ShowAndZoom(0);
        yield return 1;
        noise.Object.Alpha = 0;     // it has been drawn once
        black.FadeTo(0, 1);
        for (var i = 0; i < pages.Length; i++)
        {
            if (i > 0) yield return TurnTo(i);
            var isLast = i == pages.Length - 1;
            if (!isLast) pages[i + 1].StartPreparing(PageZoom, startsStill: false);
            yield return PageTime;
        }
        End();
    }

    /// <summary>Slides to the next page while the picture is distorted.</summary>
    Routine TurnTo(int page)
    {
        Distort(glitchStrength: 0.9f, noiseAlpha: 0.3f);
        ShowAndZoom(page);
        yield return 0.2f;
        SlideTo(page);
        yield return 0.25f;
        Distort(glitchStrength: 0, noiseAlpha: 0);
        Delay(0.15f, () => pages[page - 1].Object.Active = false);       // when it has left the screen
    }

    /// <summary>Shows a page, and zooms in slowly from the start.</summary>
    void ShowAndZoom(int page)
    {
        pages[page].Prepare(PageZoom, startsStill: false);
        pages[page].Object.Active = true;
        pages[page].ZoomTo(PageZoom, ZoomTime).With(Eases.Linear);
    }

    void Distort(float glitchStrength, float noiseAlpha)
    {
        Tween.Value(glitch.Object, glitch.Strength, glitchStrength, 0.5f, strength => glitch.Strength = strength);
        noise.Object.FadeTo(noiseAlpha, 0.5f);
    }

    /// <summary>True for every second page, which lies one screen to the right of the others.</summary>
    static bool IsOnTheRight(int page) => page % 2 == 1;

    void SlideTo(int page)
    {
        var screensToRight = IsOnTheRight(page) ? -1 : 0;       // -1 moves the strip to the left
        Tween.Value(strip, strip.AnchorMin.X, screensToRight, 0.35f, x => MoveByScreens(strip, x)).With(Eases.InOutQuad);
    }

    /// <summary>Moves an object that fills the screen to the right, by a number of screens.</summary>
    static void MoveByScreens(SceneObject o, float count)
    {
        o.AnchorMin = new(count, 0);
        o.AnchorMax = new(count + 1, 1);
    }

    void End()
    {
        if (isLeaving) return;
        isLeaving = true;
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, () =>
        {
            Windows.Open("Dialog/endPanel");        // the credits
            Object.Destroy();
        });
    }
}
