using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>A ring of lamplight around a real thing, and one sentence beside it. It follows the thing, and the pointer goes through it, but for the dark around what is only told, and the arrow to what lies out of sight.</summary>
public sealed class CoursePanel : Component, IPointerDown, IKey, IWheel
{
    const float Breadth = 400, Margin = 20, Gap = 30, Around = 8, Rest = 1.1f, Longest = 2, Fade = 0.2f, LooksEvery = 1;

    /// <summary>Shows on the dark desk and on light paper.</summary>
    static readonly SKColor amber = new(0xFFF0A020);

    SceneObject card = null!, arrow = null!;
    Panel ring = null!;
    Polyline thread = null!;
    Text title = null!, words = null!;
    Image picture = null!, goesOn = null!, way = null!;
    Shade shade = null!;
    SceneObject? at;
    double came, since, looks;
    Vector2 away, goal;     // of the card, seen from the thing
    Vector2 pointer;        // as it came

    /// <summary>True once the sentence was on screen long enough to be read in a hurry. Earlier presses don't put it away. If the pointer hasn't moved, they also extend the time, but not beyond <see cref="Longest"/>: the player is still clicking through a call.</summary>
    public bool IsRead => at is not null && Clock.Now - since > Rest;

    /// <summary>It has been read, and the player presses something.</summary>
    public bool IsPassed => IsRead && (Stage.Current.Input.AnyPress || typed == Clock.Frame);
    long typed;

    bool IKey.Takes(Engine.Key key) => IsTold && at is not null && key is Engine.Key.Space or Engine.Key.Enter or Engine.Key.Escape;
    void IKey.KeyDown(Engine.Key key) => typed = Clock.Frame;

    bool HasMoved => Vector2.Distance(Stage.Current.Input.Pixel, pointer) > Input.Near * Stage.Current.Zoom;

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
            thread = new Polyline { Color = amber, Width = 3 },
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
        panel.Name("lesson").Fill().Holds(panel.shade.Fill(), panel.ring, panel.thread, panel.arrow, panel.card);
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
        (goal, looks) = (default, 0);
        Place();
        away = goal;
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
            since = Math.Min(Clock.Now, came + Longest - Rest);
            if (IsTold) card.Nod();
        }
        // Whoever clicks it away means nothing that lies under it, nor anything in the dark. But a click that was under way when it came goes where it was meant to.
        if (!input.Held) shade.TakesPointer = card.TakesPointer = IsTold && (IsRead || !HasMoved);
        Place();
        MakeWay();
    }

    /// <summary>A click only puts the sentence away. But whoever has taken hold of something goes on with it, and a page is scrolled.</summary>
    void IPointerDown.PointerDown(PointerEvent e)
    {
        shade.TakesPointer = card.TakesPointer = false;
        Stage.Current.Input.DragBelow(Object);
    }

    void IWheel.Wheel(PointerEvent e) => Stage.Current.Input.Hit(e.Pixel, except: Object)?.GetAbove<IWheel>()?.Wheel(e);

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
        thread.Object.Active = card.Active;
        if (card.Active) PlaceCard(middle, size / 2);
    }

    void GoThere() => at?.GetAbove<ScrollView>()?.Reveal(at, 2 * Gap);

    SKRect EdgeTowards(SceneObject what)
    {
        var view = what.GetAbove<ScrollView>()?.Object.ScreenRect ?? what.ScreenRect;
        var isBelow = what.ScreenRect.MidY > view.MidY;
        way.Source = isBelow ? "Icon/chevron-down" : "Icon/chevron-up";
        var half = 28 * Stage.Current.Zoom;
        var y = isBelow ? view.Bottom - half : view.Top + half;
        return new(view.MidX - half, y - half, view.MidX + half, y + half);
    }

    /// <summary>The card keeps its place beside the thing wherever that goes, and a thread leads from one to the other.</summary>
    void PlaceCard(Vector2 middle, Vector2 half)
    {
        if (Clock.Now > looks)
        {
            FindPlace(middle, half);
            looks = Clock.Now + LooksEvery;
        }
        away = Vector2.Lerp(away, goal, 1 - MathF.Exp(-10 * Clock.Delta));
        var own = card.Size / 2;
        card.Position = Vector2.Clamp(middle + away, own - Edge, Edge - own);
        var corner = MathF.Abs(card.X - middle.X) > half.X ? new Vector2(0, ring.Radius) : new(ring.Radius, 0);
        var from = Vector2.Clamp(card.Position, middle - half + corner, middle + half - corner);
        thread.Points = [from, Vector2.Clamp(from, card.Position - own, card.Position + own)];
    }

    Vector2 Edge => Stage.Current.Root.Size / 2 - new Vector2(Margin);

    /// <summary>Near the thing, but above all where it hides little: other things can be read and clicked meanwhile. It stays where it lies if no place is much better.</summary>
    void FindPlace(Vector2 middle, Vector2 half)
    {
        const float step = 24, overIt = 400, askew = 4, stays = 12, room = 60;
        var (sights, own) = (new Sights(Object), card.Size / 2);
        var beside = half + own + new Vector2(Gap);
        var best = float.PositiveInfinity;
        var now = goal == default ? best : Cost(middle + goal) - stays;
        foreach (var x in Places(middle.X, beside.X, Edge.X - own.X))
            foreach (var y in Places(middle.Y, -beside.Y, Edge.Y - own.Y))
                if (Cost(new(x, y)) is var cost && cost < best && cost < now) (best, goal) = (cost, new Vector2(x, y) - middle);

        static IEnumerable<float> Places(float middle, float beside, float end)
        {
            foreach (var place in new[] { middle + beside, middle - beside, middle }) if (MathF.Abs(place) <= end) yield return place;
            for (var place = -end; place <= end; place += step) yield return place;
        }

        float Cost(Vector2 place)
        {
            var apart = Vector2.Max(default, Vector2.Abs(place - middle) - half - own);
            var cost = sights.Below(place, card.Size + new Vector2(room)) + MathF.Abs(apart.Length() - Gap) / 6;
            if (apart == default) cost += overIt;
            cost += Crossed(place);
            return apart.X > 0 && apart.Y > 0 ? cost + askew : cost;
        }

        // A thread through words hides them, too.
        float Crossed(Vector2 place)
        {
            var from = Vector2.Clamp(place, middle - half, middle + half);
            var to = Vector2.Clamp(from, place - own, place + own);
            var (points, crossed) = ((int)(Vector2.Distance(from, to) / step), 0f);
            for (var i = 1; i < points; i++) crossed += sights.Below(Vector2.Lerp(from, to, (float)i / points), default);
            return 2 * crossed;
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
