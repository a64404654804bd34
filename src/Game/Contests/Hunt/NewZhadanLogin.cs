using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.NewZhadanDialog;

namespace Game;

/// <summary>Dials the line of a lamp. Where there is one, its server opens.</summary>
sealed class NewZhadanLogin : Component
{
    const int Segments = 24, Dots = 3;
    const float Time = 3, Seen = 0.6f, Blink = 0.2f, Flash = 0.06f, Grow = 0.3f, Breadth = 460, Height = 190;

    Text state = null!, percent = null!;
    SceneObject[] loadList = [], pointList = [];
    string zhadanID = "", why = "";

    /// <summary>Nobody answers. It says why until the player does something about it: the right name may stand below.</summary>
    public bool IsRefused { get; private set; }

    [Sample(Chapter = "110005", After = 2)]
    static void Sample() => Dialled("3300007");

    [Sample(":failed", Chapter = "110005", After = 2)]
    static void Failed() => Dialled("", HuntState.WhyNot("Thomas Conway"));

    [Sample(":safe", Chapter = "110005", After = 2)]
    static void Safe() => Dialled("", HuntState.Safe);

    static void Dialled(string server, string why = "")
    {
        NewZhadanDialog.Started(600);
        Dial(server, why);
    }

    /// <param name="server">What answers there; "" for nobody.</param>
    /// <param name="why">Key of the reason why nobody does.</param>
    public static void Dial(string server, string why = "")
    {
        if (Windows.Find<NewZhadanLogin>() is { } last)
        {
            if (!last.IsRefused) return;
            last.Object.Destroy();
        }
        Windows.Open<NewZhadanLogin>(login => (login.zhadanID, login.why) = (server, why));
    }

    [Template("zhadan/newzhadanlogin")]
    static SceneObject Look()
    {
        var login = new NewZhadanLogin
        {
            state = Label("^hunt_dialling", Theme.Body, Brand.Ink), percent = Words("0%", Theme.Title, Brand.Accent, TextAlign.Right, bold: true, font: "mono"),
            loadList = [.. Enumerable.Range(0, Segments).Select(_ => Block(Brand.Accent, 3).At(0, 0, (Breadth - 72) / Segments - 5, 30))],
            pointList = [.. Enumerable.Range(0, Dots).Select(_ => Block(Brand.Accent, 5).At(0, 0, 10, 10))],
        };
        foreach (var part in login.loadList.Concat(login.pointList)) part.Alpha = 0.14f;
        login.Object.Layer = Above.Download;        // whatever window comes forward meanwhile
        login.Object.With(new Panel { Color = Brand.Ground, Border = Brand.Line, Radius = 14, Shadow = 40 });
        var place = FreeCorner.For(Breadth, Height, Foot, now: OverTheField, except: Windows.Find<NewZhadanDialog>()?.Listing);     // the letter may be open
        return login.Holds(Icon("lamp", 28, Brand.Accent).Pin(0, 1).At(34, -32), login.state.Top(72, 76, 10, 20), login.percent.Pin(1, 0).At(-36, 16, 120, 40),
            Row(5, login.loadList).Pin(0, 0).At(36, 66, 0, 30), Row(8, login.pointList).Pin(0, 0).At(36, 30, 0, 10)).At(place.Middle.X, place.Middle.Y, Breadth, Height).Object;
    }

    static Vector2 OverTheField => new Vector2(HomeScene.Dock + Edge + Breadth / 2, Foot + Edge + Height / 2) - Stage.Current.Root.Size / 2;

    protected override void Started() => Run(Dialling());

    Routine Dialling()
    {
        (Object.Scale, Object.Alpha) = (new(0.6f), 0);
        Object.ScaleTo(1, Grow);
        yield return Object.FadeTo(1, Grow);
        var working = Run(Points());
        var answers = zhadanID != "";
        var reached = answers ? Segments : (int)(Segments * (0.16f + 0.2f * Random.Shared.NextSingle()));
        for (var i = 0; i < reached; i++)
        {
            Run(Light(loadList[i]));
            percent.Content = $"{100 * i / Segments}%";
            yield return Time / Segments;
        }
        working.Stop();
        if (answers)
        {
            percent.Content = "100%";
            Consequences.Do("enter " + zhadanID);
            yield return Grow;
        }
        else
        {
            Refuse(reached);
            yield return Seen;
            yield return Until(() => Stage.Current.Input.AnyPress);
            Object.ScaleTo(0, Grow);
            yield return Object.FadeTo(0, Grow);
        }
        Object.Destroy();
    }

    /// <summary>It flickers like a tube.</summary>
    static Routine Light(SceneObject segment)
    {
        for (var i = 0; i < 2; i++)
            foreach (var alpha in new[] { 1, 0.6f, 0.9f }) yield return segment.FadeTo(alpha, Flash);
    }

    Routine Points()
    {
        while (true)
            for (var lit = 0; lit <= Dots; lit++)
            {
                for (var i = 0; i < Dots; i++) pointList[i].Alpha = i < lit ? 1 : 0.14f;
                yield return Blink;
            }
    }

    void Refuse(int reached)
    {
        IsRefused = true;
        var isSafe = why == HuntState.Safe;
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        foreach (var segment in loadList[..reached]) (segment.Get<Panel>()!.Color, segment.Alpha) = (isSafe ? Theme.Lamp : Theme.Danger, 1);
        foreach (var point in pointList) point.Alpha = 0.14f;
        state.Say(why);
        state.Color = percent.Color = isSafe ? Theme.Lamp : new SKColor(0xFFFF8A80);
    }
}
