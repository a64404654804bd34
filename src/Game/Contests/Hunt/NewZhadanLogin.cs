using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.NewZhadanDialog;

namespace Game;

/// <summary>Dials the line of a lamp. If it answers, the lamp's server opens.</summary>
sealed class NewZhadanLogin : Component
{
    const int SegmentCount = 24, DotCount = 3;
    const float DialSeconds = 3, MinRefusalSeconds = 0.6f, BlinkSeconds = 0.2f, FlickerSeconds = 0.06f, GrowSeconds = 0.3f, Breadth = 460, Height = 190;

    Text status = null!, percent = null!;
    SceneObject[] segments = [], dots = [];
    string server = "", refusalReason = "";

    /// <summary>
    /// True if the line didn't answer. The reason stays visible until the next press, because it may contain the right name.
    /// </summary>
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
        Windows.Open<NewZhadanLogin>(login => (login.server, login.refusalReason) = (server, refusalReason));
    }

    [Template("zhadan/newzhadanlogin")]
    static SceneObject Look()
    {
        const float segmentWidth = (Breadth - 72) / SegmentCount - 5;
        var login = new NewZhadanLogin
        {
            status = Label("^hunt_dialling", Theme.Body, Brand.Ink),
            percent = OneLine("0%", Theme.Title, Brand.Accent, TextAlign.Right, bold: true, font: "mono"),
            segments = [.. Enumerable.Range(0, SegmentCount).Select(_ => Block(Brand.Accent, 3).At(0, 0, segmentWidth, 30))],
            dots = [.. Enumerable.Range(0, DotCount).Select(_ => Block(Brand.Accent, 5).At(0, 0, 10, 10))],
        };
        foreach (var part in login.segments.Concat(login.dots)) part.Alpha = 0.14f;
        login.Object.Layer = ZOrder.Download;        // above all other windows
        login.Object.With(new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = 14, Shadow = 40 });
        var codeLog = Windows.Find<NewZhadanDialog>()?.CodeLog;
        // As near to the field as possible. It may cover the scrolling code, but no open letter.
        var place = FreeCorner.Find(Breadth, Height, takenAtBottom: FooterHeight, near: AboveField, except: codeLog);
        login.WithChildren(
            Icon("lamp", 28, Brand.Accent).FromTopLeft(34, 32),
            login.status.AlongTop(top: 10, height: 72, left: 76, right: 20),
            login.percent.FromBottomRight(36, 16, 120, 40),
            Row(5, login.segments).FromBottomLeft(36, 66, 0, 30),
            Row(8, login.dots).FromBottomLeft(36, 30, 0, 10));
        return login.At(place.Center.X, place.Center.Y, Breadth, Height).Object;
    }

    static Vector2 AboveField =>
        new Vector2(HomeScene.Dock + Margin + Breadth / 2, FooterHeight + Margin + Height / 2) - Stage.Current.Root.Size / 2;

    protected override void Started() => Run(Dialling());

    Routine Dialling()
    {
        (Object.Scale, Object.Alpha) = (new(0.6f), 0);
        Object.ScaleTo(1, GrowSeconds);
        yield return Object.FadeTo(1, GrowSeconds);
        var working = Run(BlinkDots());
        var answers = server != "";
        var refusalShare = 0.16f + 0.2f * RandomSource.Shared.NextSingle();
        var reached = answers ? SegmentCount : (int)(SegmentCount * refusalShare);
        for (var i = 0; i < reached; i++)
        {
            Run(Flicker(segments[i]));
            percent.Content = $"{100 * i / SegmentCount}%";
            yield return DialSeconds / SegmentCount;
        }
        working.Stop();
        if (answers)
        {
            percent.Content = "100%";
            Consequences.Do("enter " + server);
            yield return GrowSeconds;
        }
        else
        {
            ShowRefusal(reached);
            yield return MinRefusalSeconds;
            yield return Until(() => Stage.Current.Input.AnyPress);
            Object.ScaleTo(0, GrowSeconds);
            yield return Object.FadeTo(0, GrowSeconds);
        }
        Object.Destroy();
    }

    /// <summary>Flickers like a fluorescent tube.</summary>
    static Routine Flicker(SceneObject segment)
    {
        for (var i = 0; i < 2; i++)
            foreach (var alpha in new[] { 1, 0.6f, 0.9f }) yield return segment.FadeTo(alpha, FlickerSeconds);
    }

    Routine BlinkDots()
    {
        while (true)
            for (var lit = 0; lit <= DotCount; lit++)
            {
                for (var i = 0; i < DotCount; i++) dots[i].Alpha = i < lit ? 1 : 0.14f;
                yield return BlinkSeconds;
            }
    }

    void ShowRefusal(int reached)
    {
        IsRefused = true;
        var isSafe = refusalReason == HuntState.SafeText;       // good news: the lamp has been put out already
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        foreach (var segment in segments[..reached])
            (segment.Get<Panel>()!.Color, segment.Alpha) = (isSafe ? Theme.Lamp : Theme.Danger, 1);
        foreach (var point in dots) point.Alpha = 0.14f;
        status.SetText(refusalReason);
        status.Color = percent.Color = isSafe ? Theme.Lamp : new SKColor(0xFFFF8A80);
    }
}
