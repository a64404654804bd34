using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>A piece of evidence on a board: the paper itself, with a slip that names it. A press lays it large beside the question.</summary>
public sealed class ReasoningItem : Component, IClick, IEnter, IExit
{
    const float Breadth = 352, Height = 262, Slip = 62, Row = 290, Near = 476, Middle = 44;

    /// <summary>Nothing on the table lies lower: there is the way back to the desk.</summary>
    internal const float Lowest = -440;

    ReasoningPanel reasoningPanel = null!;
    Text txt_content = null!;
    Pin pin = null!;
    Yarn? thread;
    SceneObject? mark;      // stands for what isn't found yet
    AdviceNote? advice;
    float tilt, delay, row;
    bool isAside, isAsked;

    internal BoardClue Clue { get; private init; } = null!;

    /// <summary>-1: left of the question; 1: right.</summary>
    internal float Side { get; private init; }

    /// <summary>False while the player has not found it.</summary>
    public bool iscanclick { get; private set; }

    internal static ReasoningItem Make(BoardClue clue, ReasoningPanel panel, int number, int count)
    {
        var item = new ReasoningItem { Clue = clue, Side = number % 2 == 0 ? -1 : 1, reasoningPanel = panel, iscanclick = gameManager.isbug || Game.Clue.Owned(clue.Clue) };
        item.delay = number * 0.12f;
        item.tilt = new[] { -2.2f, 1.6f, 1.2f, -1.4f, -1.1f, 2 }[number % 6];
        item.txt_content = Paper.Label(spacing: 0.83f);
        item.pin = new Pin { Stuck = item.iscanclick };
        var slip = Group("name", item.txt_content.Fill(10, 0, 10)).Pin(0.5f, 0).At(0, -4, Breadth + 8, Slip);
        item.Name("clue" + clue.Clue);
        if (item.iscanclick) item.Holds(Pile(clue)).Holds(slip.With(Paper.Sheet(Paper.Strip, shadow: 5, radius: 1)));
        else
        {
            item.mark = Label("?", 96, Lamp.WithAlpha(90), TextAlign.Center, wrap: false).Serif().Fill(bottom: Slip).Object;
            item.advice = AdviceNote.Make(panel.Leave, TextAlign.Top);
            item.Object.With(new Panel { Color = Ground.WithAlpha(130), Border = Lamp.WithAlpha(70), Radius = 3 })
                .Holds(item.mark, item.advice.Pin(0.5f, 1).At(0, -24, Breadth - 44, 0), slip);
        }
        item.Holds(item.pin.Pin(0.5f, 1).At(0, 8));

        // Rows of the two columns; the left one begins.
        var rows = item.Side < 0 ? (count + 1) / 2 : count / 2;
        item.row = Middle + ((rows - 1) / 2f - number / 2) * Row;
        item.At(item.Side * Near, item.row, Breadth, Height);
        (item.Object.Alpha, item.Object.Rotation) = (0, item.tilt);
        item.Show();
        return item;
    }

    /// <summary>The first paper, and the edges of those that lie under it.</summary>
    static IEnumerable<SceneObject> Pile(BoardClue clue)
    {
        for (var i = Math.Min(clue.Source.Length, 3) - 1; i > 0; i--)
        {
            var under = Paper.Sheet(Paper.White.Mix(SKColors.Black, 0.08f * i), shadow: 0).Fill();
            under.Object.Rotation = i % 2 == 0 ? -2.4f : 2.2f;
            yield return under.Object;
        }
        var paper = clue.Source[0];
        var print = Print.Make(paper with { Lines = [.. paper.Lines.Take(8)] }, Breadth, Small);
        print.Pivot = new(0.5f, 1);
        print.Anchor(0.5f, 1).At(0, 0);
        var top = Group("print", print).Fill();
        (top.Clip, top.TakesPointer) = (0, false);
        var color = print.Get<Panel>()!.Color;
        yield return new Panel { Color = color, Shadow = 18 }.Fill().Object;
        if (paper.Kind != PaperKind.Photograph) top.Holds(new Fading { Color = color }.Bottom(44, 0, Slip - 8));     // it goes on, but not here: no line is cut through
        yield return top;
    }

    /// <summary>The thread that leads to the question.</summary>
    internal Yarn Tie(SceneObject knot) => thread = new Yarn { From = pin, To = knot, Bend = Side * 14, Length = 0 };

    /// <summary>Where it can be found shows under the pointer. Whoever has asked for it may go on reading.</summary>
    void Show(bool hint = false)
    {
        txt_content.Color = iscanclick ? Paper.Ink : Lamp.WithAlpha(150);
        txt_content.Say(iscanclick ? Clue.Label : string.Join(' ', Enumerable.Repeat('?', 5 + Clue.Clue[^1] % 5)));
        if (!isAsked) Advise(hint);
    }

    void Advise(bool shows)
    {
        if (advice is null || mark is null) return;
        advice.Object.Active = shows && advice.Show(Advice.For([Clue.Clue]), isAsked);
        mark.Active = !advice.Object.Active;
    }

    // --- on the table ------------------------------------------------------------------------------------------

    /// <summary>It is dealt onto the table.</summary>
    public void Arrive()
    {
        var (x, y) = (Object.X, Object.Y);
        (Object.Position, Object.Rotation) = (new(x * 0.8f, y - 260), tilt * 5);
        Delay(delay, () =>
        {
            Paper.Play("paper");
            Object.FadeTo(1, 0.15f);
            Object.MoveTo(x, y, 0.35f);
            Object.RotateTo(tilt, 0.35f);
            thread?.Pull(0.3f).After(0.35f);
        });
    }

    /// <summary>Makes room for the question. It slides straight, because a turned picture costs several times as much to draw.</summary>
    public void StepAside()
    {
        isAside = true;
        Object.Rotation = 0;
        Object.MoveXTo(Side * ReasoningPanel.Side, 0.8f).With(Eases.InOutQuad).Then(() => Object.RotateTo(tilt, 0.2f));
    }

    /// <summary>How much of it shows when it lies under another.</summary>
    internal const float Shown = Slip - 3;

    /// <summary>It is no higher then than its name: nothing of the paper looks out above.</summary>
    const float Folded = Slip - 4;

    /// <summary>Nothing on its side is being read any more.</summary>
    internal void LieFree()
    {
        Object.TakesPointer = true;
        Move(isAside ? ReasoningPanel.Side : Near, row, tilt, Height);
    }

    /// <summary>Another paper is being read: only its name looks out, so many places from below.</summary>
    internal void LieUnder(int place)
    {
        LieFree();
        Move(ReasoningPanel.Side, Lowest + place * Shown + Folded / 2, 0, Folded);
    }

    /// <summary>It lies large on the table now.</summary>
    internal void Lift()
    {
        Object.TakesPointer = false;
        Move(ReasoningPanel.Side, 330, 0, Height, alpha: 0);
    }

    /// <summary>Wherever it was on its way to.</summary>
    void Move(float x, float y, float turn, float height, float alpha = 1)
    {
        Object.KillTweens();
        Object.FadeTo(alpha, 0.12f);
        Object.ScaleTo(1, 0.15f);
        Object.SizeTo(Breadth, height, 0.22f);
        if (advice is not null) advice.Object.TakesPointer = height != Folded;
        foreach (var part in new[] { pin.Object, thread?.Object, mark, advice?.Object }) part?.FadeTo(height == Folded ? 0 : 1, 0.15f);
        Object.MoveTo(Side * x, y, 0.22f);
        Object.RotateTo(turn, 0.22f);
    }

    public void GetOut()
    {
        Object.FadeTo(0, 0.5f).After(delay);
        thread?.Object.FadeTo(0, 0.5f);
    }

    // --- the pointer -------------------------------------------------------------------------------------------

    public void PointerEnter()
    {
        Show(hint: true);
        if (iscanclick) Object.ScaleTo(1.04f, 0.12f);
    }

    public void PointerExit()
    {
        Show();
        Object.ScaleTo(1, 0.15f);
    }

    public void Click(PointerEvent e)
    {
        if (iscanclick)
        {
            reasoningPanel.Read(this);
            return;
        }
        isAsked = true;
        Advise(true);
    }
}
