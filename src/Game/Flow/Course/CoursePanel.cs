using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>A ring of lamplight around a real thing, and one sentence beside it. It follows the thing, and the pointer goes through it, but for the dark around what is only told, and the arrow to what lies out of sight.</summary>
public sealed class CoursePanel : Component
{
    const float Breadth = 400, Margin = 20, Gap = 30, Around = 8, Rest = 0.9f, Seen = 0.5f, Fade = 0.2f;

    /// <summary>Shows on the dark desk and on light paper.</summary>
    static readonly SKColor amber = new(0xFFF0A020);

    SceneObject card = null!, arrow = null!;
    Panel ring = null!, tail = null!;
    Text title = null!, words = null!;
    Image picture = null!, goesOn = null!, way = null!;
    Shade shade = null!;
    SceneObject? at;
    double came, since;
    Vector2 pointer;        // as it came

    /// <summary>It has stood long enough to be read by somebody who is in a hurry, and who doesn't just go on clicking. Whoever has gone elsewhere since wants to go on.</summary>
    public bool IsRead => at is not null && Clock.Now - since > (HasMoved ? Seen : Rest);

    bool HasMoved => Vector2.Distance(Stage.Current.Input.Pixel, pointer) > Echo.Near * Stage.Current.Zoom;

    /// <summary>What it points at, and says.</summary>
    public SceneObject? Target => at;
    public string Said => words.Content;
    public bool IsTold => goesOn.Object.Active;
    public string Key => words.Object.Get<I18NText>()!.Key;

    [Sample(Chapter = "110000", After = 5)]
    static void Sample()
    {
        Stage.Current.Load("homecourse");
        Samples.Wait(1);
        gameManager.homeScene!.StopTimers();       // nobody rings first
        playerdata.isstarttask = true;
        gameManager.homeScene.GetTask("", "");
    }

    internal static CoursePanel Make()
    {
        var panel = new CoursePanel
        {
            shade = new Shade(),
            ring = new Panel { Color = Clear, Border = amber, BorderWidth = 4, Radius = 12, TakesPointer = false },
            tail = new Panel { Color = Raised, Border = Lamp, TakesPointer = false },
            picture = new Image { Framing = Framing.Cover, Radius = 8 },
            title = Label("", Title, Lamp, bold: true, wrap: false),
            goesOn = Icon("chevron-right", 18, Lamp),
            words = new Text { Fit = Fit.Both, MaxWidth = Breadth, Style = new() { Size = 24, Color = Ink, LineSpacing = 1.2f } },
            way = Icon("chevron-down", 44, amber),
        };
        panel.words.Object.With(new I18NText());
        panel.card = new SceneObject("card").With(new Panel { Color = Raised, Border = Lamp, Radius = 12, Shadow = 26 })
            .With(new LayoutGroup { Hugs = true, Spacing = 14, Left = 24, Right = 24, Top = 16, Bottom = 18 })
            .Holds(panel.picture.At(0, 0, Breadth, Breadth * 5 / 8), panel.title.At(0, 0, Breadth, 32), panel.words, panel.goesOn.Pin(1, 0).At(-5, 8));
        panel.goesOn.Object.With(new LayoutIgnored());
        panel.arrow = new Panel { Color = Raised, Border = Lamp, Radius = 28, Shadow = 20 }.At(0, 0, 56, 56).Holds(panel.way.At(0, 0));
        panel.arrow.OnClick(panel.GoThere);
        panel.tail.Object.Rotation = 45;
        panel.Name("lesson").Fill().Holds(panel.shade.Fill(), panel.ring, panel.arrow, panel.tail.At(0, 0, 18, 18), panel.card);
        (panel.Object.Layer, panel.Object.TakesPointer, panel.Object.Active) = (Above.Lesson, true, false);
        return panel;
    }

    /// <param name="isTold">The sentence only tells something: all else steps back for it.</param>
    internal void Show(Spot spot, bool isTold = false)
    {
        if (!spot.At.Alive) return;
        (at, pointer) = (spot.At, Stage.Current.Input.Pixel);
        came = since = Clock.Now;
        Say(spot);
        Object.Active = true;
        Object.KillTweens();
        Object.Alpha = 0;
        shade.Visible = goesOn.Object.Active = isTold;
        shade.TakesPointer = card.TakesPointer = false;
        // The button in the ring may say it all.
        card.Active = spot.Text != "" && spot.At.Name != "btn_add";
        Stage.Current.Arrange();
        Place();
        Object.FadeTo(1, Fade);
        ring.Object.KillTweens();
        ring.Object.Alpha = 1;
        ring.Object.FadeTo(0.65f, 0.8f).Loop(backAndForth: true);
    }

    void Say(Spot spot)
    {
        words.Say(spot.Text);
        picture.Object.Active = title.Object.Active = spot.Guide != "";
        if (spot.Guide == "") return;
        picture.Source = "Course/" + spot.Guide;
        title.Say(spot.Text + "_title");
    }

    internal void Hide()
    {
        if (at is null) return;
        at = null;
        shade.TakesPointer = card.TakesPointer = false;
        Object.KillTweens();
        Object.FadeTo(0, Fade / 2).Then(() => Object.Active = false);
    }

    protected override void Frame()
    {
        if (at is not { Alive: true }) return;
        var input = Stage.Current.Input;
        if (input.AnyPress && !IsRead && !HasMoved)
        {
            since = Math.Min(Clock.Now, came + Echo.Longest - Rest);
            if (IsTold) card.Nod();
        }
        // Whoever clicks it away means nothing that lies under it, nor anything in the dark. But a click that was under way when it came goes where it was meant to.
        if (!input.Held) shade.TakesPointer = card.TakesPointer = IsTold && (IsRead || !HasMoved);
        Place();
        MakeWay();
    }

    /// <summary>What lies under the sentence can be read, too: it fades under the pointer, but not under one that lay there when it came.</summary>
    void MakeWay()
    {
        var pixel = Stage.Current.Input.Pixel;
        var isInTheWay = !IsTold && IsRead && HasMoved && card.ScreenRect.Contains(pixel.X, pixel.Y);
        card.Alpha = Math.Clamp(card.Alpha + (isInTheWay ? -4 : 4) * Clock.Delta, 0.15f, 1);
    }

    void Place()
    {
        var rect = Spots.InView(at!);
        var isSeen = !rect.IsEmpty;
        // What has to be scrolled into view is shown by an arrow at that edge.
        if (!isSeen) rect = EdgeTowards(at!);
        var (min, max) = (Stage.Current.ToWorld(new(rect.Left, rect.Bottom)), Stage.Current.ToWorld(new(rect.Right, rect.Top)));
        var middle = (min + max) / 2;
        var size = max - min + new Vector2(2 * Around);
        (ring.Object.Active, arrow.Active) = (isSeen, !isSeen);
        ring.At(middle.X, middle.Y, size.X, size.Y);
        arrow.At(middle.X, middle.Y);
        shade.Hole = isSeen ? max - min : default;      // what lies around it stays dark, too
        shade.Middle = middle;
        if (card.Active) PlaceCard(middle, size / 2); else tail.Object.Active = false;
    }

    void GoThere() => at?.GetAbove<ScrollView>()?.Reveal(at);

    SKRect EdgeTowards(SceneObject what)
    {
        var view = what.GetAbove<ScrollView>()?.Object.ScreenRect ?? what.ScreenRect;
        var isBelow = what.ScreenRect.MidY > view.MidY;
        way.Source = isBelow ? "Icon/chevron-down" : "Icon/chevron-up";
        var half = 28 * Stage.Current.Zoom;
        var y = isBelow ? view.Bottom - half : view.Top + half;
        return new(view.MidX - half, y - half, view.MidX + half, y + half);
    }

    /// <summary>Beside the thing, where there is room; else where it hides least of it.</summary>
    void PlaceCard(Vector2 middle, Vector2 half)
    {
        var own = card.Size / 2;
        var edge = Stage.Current.Root.Size / 2 - new Vector2(Margin);
        // Whoever reads a text reads on, or looks for what is out of view: the card stands outside of its window.
        if ((arrow.Active || at!.GetAbove<MultiplyText>() is not null) && at!.GetAbove<CustomDialog>() is { } window
            && Stage.Current.ToWorld(new(window.Area.Right, 0)).X + Gap is var left && left + card.Width <= edge.X)
        {
            // The questions can be read meanwhile.
            var highest = gameManager.homeScene?.goalDialog.Foot is { } foot ? Stage.Current.ToWorld(new(0, foot)).Y - Margin : edge.Y;
            card.Position = new(left + own.X, Math.Clamp(middle.Y, own.Y - edge.Y, Math.Max(highest - own.Y, own.Y - edge.Y)));
            tail.Object.Active = true;
            tail.Object.Position = new(left, Math.Min(middle.Y, card.Y + own.Y - 20));
            return;
        }
        // Not over the rest of a line, nor over the button beside a field, nor over what a note says.
        var note = at!.GetAbove<NoteItem>()?.Object;
        var isInLine = ring.Object.Active && (at.GetAbove<MultiplyText>() is not null || at.GetAbove<DragInputField>() is not null || note is not null && note != at);
        if (isInLine && note is not null) (middle.Y, half.Y) = (note.WorldPosition.Y + (0.5f - note.Pivot.Y) * note.Height, note.Height / 2);
        ReadOnlySpan<Vector2> ways = isInLine ? [new(0, -1), new(0, 1), new(1, 0), new(-1, 0)] : [new(1, 0), new(-1, 0), new(0, -1), new(0, 1)];
        foreach (var way in ways)
        {
            var place = middle + way * (half + own + new Vector2(Gap));
            if (Math.Abs(place.X * way.X) + own.X > edge.X && way.X != 0 || Math.Abs(place.Y * way.Y) + own.Y > edge.Y && way.Y != 0) continue;
            card.Position = Vector2.Clamp(place, own - edge, edge - own);
            tail.Object.Active = true;
            tail.Object.Position = way.X != 0
                ? new(card.X - way.X * own.X, Math.Clamp(middle.Y, card.Y - own.Y + 20, card.Y + own.Y - 20))
                : new(Math.Clamp(middle.X, card.X - own.X + 20, card.X + own.X - 20), card.Y - way.Y * own.Y);
            return;
        }
        tail.Object.Active = false;
        card.Position = new[] { new Vector2(-1, 0), new(0, -1), new(1, 0), new(0, 1) }.Select(way => Vector2.Clamp(middle + way * (half + own), own - edge, edge - own)).MinBy(Hidden);

        float Hidden(Vector2 place)
        {
            var both = Vector2.Max(default, half + own - Vector2.Abs(place - middle));
            return both.X * both.Y;
        }
    }

    /// <summary>Dims everything but the thing itself, which can still be clicked.</summary>
    sealed class Shade : Graphic
    {
        Vector2 hole, middle;

        public Vector2 Hole { get => hole; set => Set(ref hole, value); }
        public Vector2 Middle { get => middle; set => Set(ref middle, value); }

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Color = SKColors.Black.WithAlpha((byte)(120 * alpha));
            canvas.Save();
            using var round = new SKRoundRect(SKRect.Create(middle.X - hole.X / 2, -middle.Y - hole.Y / 2, hole.X, hole.Y), 12);
            canvas.ClipRoundRect(round, SKClipOperation.Difference, antialias: true);
            canvas.DrawRect(rect, Brush);
            canvas.Restore();
        }

        public override bool Meets(SKPoint point, SKRect rect) => MathF.Abs(point.X - middle.X) > hole.X / 2 || MathF.Abs(point.Y + middle.Y) > hole.Y / 2;

        public override SKRect Ink(SKRect rect) => rect;
    }
}
