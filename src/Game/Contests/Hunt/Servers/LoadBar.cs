using static Game.Intrusion;

namespace Game;

/// <summary>A progress bar of segments, shown while a lamp's server opens.</summary>
abstract class LoadBar : Component
{
    protected const int SegmentCount = 20;
    const float Breadth = 720, Gap = 6, BarY = -138, DimAlpha = 0.14f;

    protected ZhadanInvade Server { get; }
    protected Image[] Segments { get; } = new Image[SegmentCount];
    protected Text Percent { get; } = OneLine("", Theme.Head, Brand.Accent, TextAlign.Center, bold: true, font: "mono");
    protected Text Tip { get; } = Label("^servers_opening", Theme.Title, Brand.Ink, TextAlign.Center, bold: true);

    /// <summary>The segment that was lit last, where the next run continues.</summary>
    int lastLit;

    protected LoadBar(ZhadanInvade server)
    {
        Server = server;
        this.Fill().WithChildren(
            Block(Brand.Ground.WithAlpha(190), radius: 14).At(0, BarY, Breadth + 40, 96),
            Tip.At(0, -62, 860, 60),
            Percent.At(0, -216, 300, 60));
        AddSegments();
    }

    void AddSegments()
    {
        const float step = (Breadth + Gap) / SegmentCount, left = -(Breadth + Gap) / 2;
        for (var i = 0; i < SegmentCount; i++)
        {
            var segment = Picture("Tools/Servers/segment", Framing.Stretch);
            segment.Object.Alpha = DimAlpha;
            Segments[i] = segment;
            var middleX = left + (i + 0.5f) * step;
            Object.Add(segment.At(middleX, BarY, step - Gap, 60));
        }
    }

    protected override void Started() => Run(Load());

    protected abstract Routine Load();

    /// <summary>How many segments make up this share of the bar.</summary>
    protected static int CountOf(float share) => (int)MathF.Round(share * SegmentCount);

    /// <summary>Lights the segments one by one up to this share of the bar.</summary>
    /// <param name="step">Seconds for each step of a segment's flicker.</param>
    /// <param name="wait">Seconds between two segments.</param>
    /// <param name="showsPercent">True to show the progress as a number, too.</param>
    protected Routine LightUpTo(float share, float step, float wait, bool showsPercent = true)
    {
        // A second run begins with the segment that was lit last, which flickers once more.
        for (var i = lastLit; i < CountOf(share); i++)
        {
            lastLit = i;
            Run(Flicker(Segments[i].Object, step));
            if (showsPercent) Percent.Content = $"{100 * i / SegmentCount}%";        // 100% follows when the last segment is lit
            gameManager.soundManager.PlaySound($"typing/{i % 5}");      // five sounds in turn
            yield return wait;
        }
    }

    internal static Routine Flicker(SceneObject segment, float step)
    {
        for (var i = 0; i < 2; i++)
            foreach (var alpha in new[] { 1, 0.6f, 0.9f }) yield return segment.FadeTo(alpha, step);
    }

    protected Routine Shrink()
    {
        Object.ScaleTo(0, 0.3f);
        yield return Object.FadeTo(0, 0.3f);
    }
}

/// <summary>Runs to the end and puts out the lamp.</summary>
sealed class ZhadanSucceLoad(ZhadanInvade server) : LoadBar(server)
{
    protected override Routine Load()
    {
        yield return LightUpTo(1, step: 0.06f, wait: 0.1f);
        Percent.Content = "100%";
        yield return 0.5f;
        yield return Shrink();
        Server.ShowResult();
    }
}

/// <summary>Stops after the middle and calls the resident. The bar goes on when he agrees, or when the call is over.</summary>
sealed class ZhadanLoad1(ZhadanInvade server) : LoadBar(server), ICueListener
{
    bool hasAgreed;     // to open the door

    /// <summary>Fills the bar to the middle, and the rest when the resident has agreed in a call to open his door.</summary>
    protected override Routine Load()
    {
        Tip.SetText("^servers_door");
        yield return LightUpTo(0.55f, step: 0.06f, wait: 0.36f);
        Server.RingResident();      // the call is open from here on
        yield return Until(() => hasAgreed || !Home.IsCallOpen);
        yield return LightUpTo(1, step: 0.02f, wait: 0.12f);
        Percent.Content = "100%";
        yield return Shrink();
        Server.ShowResult();
    }

    public void EndCrack() => hasAgreed = true;

    void ICueListener.OnCue(Cue cue, int number)
    {
        if (cue == Cue.Open) EndCrack();
    }
}

/// <summary>Stops early, because the lamp is too hot, and offers a button that leads to its cooling pipes.</summary>
sealed class ZhadanLoad(ZhadanInvade server) : LoadBar(server)
{
    /// <summary>Share of the bar at which the loading fails.</summary>
    const float HotShare = 0.3f;

    protected override Routine Load()
    {
        yield return LightUpTo(HotShare, step: 0.08f, wait: 0.48f, showsPercent: false);
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        ShowHot();
        var button = MainButton("^zhadan_label29", Server.ShowPipes, brand: Brand).PressedByKeys();
        Object.Add(button.Name("btngoon").At(0, -226, 320, 58));
    }

    void ShowHot()
    {
        foreach (var segment in Segments[..CountOf(HotShare)])
        {
            segment.Object.KillTweens();
            segment.Object.Alpha = 1;
            segment.Source = "Tools/Servers/segment-hot";
        }
        Tip.SetText("^servers_hot");
        Tip.Color = Alarm;
    }
}
