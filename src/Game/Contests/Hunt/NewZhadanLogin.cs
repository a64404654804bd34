using static Game.NewZhadanDialog;

namespace Game;

/// <summary>Dials the line of a lamp. If it answers, the lamp's server opens.</summary>
sealed class NewZhadanLogin : Component
{
    const int SegmentCount = 24, DotCount = 3;
    const float Breadth = 460, Height = 190, Edge = 36, DimAlpha = 0.14f;
    const float SegmentGap = 5, SegmentWidth = (Breadth - 2 * Edge) / SegmentCount - SegmentGap;
    const float DialSeconds = 3, MinRefusalSeconds = 0.6f, BlinkSeconds = 0.2f, FlickerSeconds = 0.06f, GrowSeconds = 0.3f;

    static readonly SKColor refusedColor = new(0xFFFF8A80);

    readonly string server;     // "" if the line doesn't answer
    readonly string refusalReason;
    readonly Text status = Label("^hunt_dialling", Theme.Body, Brand.Ink);
    readonly Text percent = OneLine("0%", Theme.Title, Brand.Accent, TextAlign.Right, bold: true, font: "mono");
    readonly SceneObject[] segments = MakeLights(SegmentCount, SegmentWidth, height: 30, radius: 3);
    readonly SceneObject[] dots = MakeLights(DotCount, width: 10, height: 10, radius: 5);

    /// <summary>True if the line didn't answer. The reason stays until the next press: it may contain the right name.</summary>
    public bool IsRefused { get; private set; }

    [Sample(Chapter = "110005", After = 2)]
    static void Sample()
    {
        NewZhadanDialog.StartSample(600);
        Dial("3300007");
    }

    [Sample(":failed", Chapter = "110005", After = 2)]
    static void Failed() => RefuseSample(HuntState.RefusalReason("Thomas Conway"));
    [Sample(":safe", Chapter = "110005", After = 2)]
    static void Safe() => RefuseSample(HuntState.SafeText);

    static void RefuseSample(string reason)
    {
        NewZhadanDialog.StartSample(600);
        Refuse(reason);
    }

    /// <summary>Dials the line of this server, which answers.</summary>
    public static void Dial(string server) => Open(server, refusalReason: "");

    /// <summary>Dials a line that doesn't answer, and then shows why.</summary>
    /// <param name="reason">Key of the reason.</param>
    public static void Refuse(string reason) => Open(server: "", reason);

    static void Open(string server, string refusalReason)
    {
        if (Windows.Find<NewZhadanLogin>() is { } previous)
        {
            if (!previous.IsRefused) return;        // still dialling
            previous.Object.Destroy();
        }
        Windows.Open(new NewZhadanLogin(server, refusalReason));
    }

    [Template("zhadan/newzhadanlogin")]
    static SceneObject Look() => new NewZhadanLogin(server: "", HuntState.NoSuchLineText);

    NewZhadanLogin(string server, string refusalReason)
    {
        this.server = server;
        this.refusalReason = refusalReason;
        Object.Layer = ZOrder.Download;        // above all other windows
        Object.With(new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = 14, Shadow = 40 });
        var place = FindPlace();
        this.At(place.X, place.Y, Breadth, Height).WithChildren(
            Icon("lamp", 28, Brand.Accent).FromTopLeft(34, 32),
            status.AlongTop(top: 10, height: 72, left: 76, right: 20),
            percent.FromBottomRight(Edge, 16, 120, 40),
            Row(SegmentGap, segments).FromBottomLeft(Edge, 66, 0, 30),
            Row(8, dots).FromBottomLeft(Edge, 30, 0, 10));
    }

    static SceneObject[] MakeLights(int count, float width, float height, float radius)
    {
        var lights = new SceneObject[count];
        for (var i = 0; i < count; i++)
        {
            lights[i] = Block(Brand.Accent, radius).At(0, 0, width, height);
            lights[i].Alpha = DimAlpha;
        }
        return lights;
    }

    /// <summary>Finds a place near the field. The panel may cover the scrolling code, but no open letter.</summary>
    static Vector2 FindPlace()
    {
        // Above the field, counted from the lower left corner of the screen.
        var aboveField = new Vector2(HomeScene.DockWidth + Margin + Breadth / 2, FooterHeight + Margin + Height / 2);
        var lowerLeftCorner = -Stage.Current.Root.Size / 2;     // counted from the middle, as FreeCorner does
        var wantedCenter = lowerLeftCorner + aboveField;
        var codeLog = Windows.Find<NewZhadanDialog>()?.CodeLog;
        return FreeCorner.Find(Breadth, Height, takenAtBottom: FooterHeight, near: wantedCenter, except: codeLog).Center;
    }

    protected override void Started() => Run(Dialling());

    Routine Dialling()
    {
        Object.Scale = new(0.6f);
        Object.Alpha = 0;
        Object.ScaleTo(1, GrowSeconds);
        yield return Object.FadeTo(1, GrowSeconds);

        var blinking = Run(BlinkDots());
        var answers = server != "";
        var refusalShare = 0.16f + 0.2f * RandomSource.Shared.NextSingle();     // where the bar stops if the line doesn't answer
        var reachedCount = answers ? SegmentCount : (int)(SegmentCount * refusalShare);
        yield return LightSegments(reachedCount);
        blinking.Stop();

        yield return answers ? EnterServer() : ShowRefusal(segments[..reachedCount]);
        Object.Destroy();
    }

    Routine LightSegments(int count)
    {
        for (var i = 0; i < count; i++)
        {
            Run(LoadBar.Flicker(segments[i], FlickerSeconds));
            percent.Content = $"{100 * i / SegmentCount}%";
            yield return DialSeconds / SegmentCount;
        }
    }

    Routine BlinkDots()
    {
        while (true)
            for (var litCount = 0; litCount <= DotCount; litCount++)
            {
                for (var i = 0; i < DotCount; i++) dots[i].Alpha = i < litCount ? 1 : DimAlpha;
                yield return BlinkSeconds;
            }
    }

    Routine EnterServer()
    {
        percent.Content = "100%";
        Consequences.Do("enter " + server);
        yield return GrowSeconds;
    }

    /// <summary>Shows why the line doesn't answer, until the player's next press.</summary>
    Routine ShowRefusal(SceneObject[] litSegments)
    {
        IsRefused = true;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        var isSafe = refusalReason == HuntState.SafeText;       // good news: the lamp has been put out already
        foreach (var segment in litSegments)
        {
            segment.Get<Panel>()!.Color = isSafe ? Theme.Lamp : Theme.Danger;
            segment.Alpha = 1;
        }
        foreach (var dot in dots) dot.Alpha = DimAlpha;
        status.SetText(refusalReason);
        status.Color = isSafe ? Theme.Lamp : refusedColor;
        percent.Color = status.Color;

        yield return MinRefusalSeconds;
        yield return Until(() => Stage.Current.Input.AnyPress);
        Object.ScaleTo(0, GrowSeconds);
        yield return Object.FadeTo(0, GrowSeconds);
    }
}
