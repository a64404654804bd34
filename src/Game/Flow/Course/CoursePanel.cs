using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// Points at an object with a ring, and explains it or says what to do in a sentence beside it. An instruction lets all clicks through. An
/// explanation darkens everything else and goes with the next click. If the object is out of view, an arrow scrolls to it.
/// </summary>
public sealed class CoursePanel : Component, IPointerDown, IKey, IWheel
{
    const float CardWidth = 400, ScreenMargin = 20, Gap = 30, RingPadding = 8, ReadTime = 1.1f, MaxReadTime = 2, FadeTime = 0.2f, PlacingInterval = 1;

    /// <summary>Visible on the dark desk and on light paper.</summary>
    static readonly SKColor amber = new(0xFFF0A020);

    SceneObject card = null!, arrow = null!;
    Panel ring = null!;
    Polyline connector = null!;
    Text title = null!, sentence = null!;
    Image picture = null!, nextIcon = null!, arrowIcon = null!;
    Shade shade = null!;
    SceneObject? target;
    double shownAt, readingSince;
    double nextSearchTime;     // time of the next search for a better place
    Vector2 offset, wantedOffset;     // of the card from the target
    Vector2 pointerAtStart;

    /// <summary>
    /// True once the sentence was on screen long enough to be read in a hurry. Earlier presses don't dismiss it. If the pointer hasn't moved, the
    /// player is still clicking through a call, so each press also restarts the time, but not beyond <see cref="MaxReadTime"/>.
    /// </summary>
    public bool IsRead => target is not null && Clock.Now - readingSince > ReadTime;

    /// <summary>True in the frame in which a click or a key dismisses the sentence.</summary>
    public bool IsDismissed => IsRead && (Stage.Current.Input.AnyPress || lastKeyFrame == Clock.Frame);
    long lastKeyFrame;

    bool IKey.Takes(Engine.Key key) => IsExplanation && target is not null && key is Engine.Key.Space or Engine.Key.Enter or Engine.Key.Escape;
    void IKey.KeyDown(Engine.Key key) => lastKeyFrame = Clock.Frame;

    bool HasPointerMoved => Vector2.Distance(Stage.Current.Input.Pixel, pointerAtStart) > Input.Near * Stage.Current.Zoom;

    public SceneObject? Target => target;
    public string Sentence => sentence.Content;
    public bool IsExplanation => nextIcon.Object.Active;
    public string Key => sentence.Object.Get<I18NText>()!.Key;

    [Sample(Chapter = "110000", After = 5)]
    static void Sample()
    {
        Stage.Current.Load("homecourse");
        Samples.Wait(1);
        gameManager.homeScene!.StopTimers();       // no call comes first
        playerdata.isstarttask = true;
        gameManager.homeScene.GetTask(mailid: "", othermailid: "");     // begins the case without a letter
    }

    internal static CoursePanel Make()
    {
        var panel = new CoursePanel
        {
            shade = new Shade(),
            ring = new Panel { Color = Clear, Border = amber, BorderWidth = 4, Radius = 12, TakesPointer = false },
            connector = new Polyline { Color = amber, Width = 3 },
            picture = new Image { Framing = Framing.Cover, Radius = 8 },
            title = Label("", Title, Lamp, bold: true, wrap: false),
            nextIcon = Icon("chevron-right", 18, Lamp),
            sentence = new Text { Fit = Fit.Both, MaxWidth = CardWidth, Style = new() { Size = 24, Color = Ink, LineSpacing = 1.2f } },
            arrowIcon = Icon("chevron-down", 44, amber),
        };
        panel.sentence.Object.With(new I18NText());
        panel.card = new SceneObject("card").With(new Panel { Color = Raised, Border = Lamp, Radius = 12, Shadow = 26 })
            .With(new LayoutGroup { FitsAcross = true, Spacing = 14, Left = 24, Right = 24, Top = 16, Bottom = 18 })
            .WithChildren(panel.picture.At(0, 0, CardWidth, CardWidth * 5 / 8), panel.title.At(0, 0, CardWidth, 32), panel.sentence, panel.nextIcon.Pin(1, 0).At(-5, 8));
        panel.nextIcon.Object.With(new LayoutIgnored());
        panel.arrow = new Panel { Color = Raised, Border = Lamp, Radius = 28, Shadow = 20 }.At(0, 0, 56, 56).WithChildren(panel.arrowIcon.At(0, 0));
        panel.arrow.OnClick(panel.ScrollToTarget);
        panel.Name("lesson").Fill().WithChildren(panel.shade.Fill(), panel.ring, panel.connector, panel.arrow, panel.card);
        panel.Object.Layer = ZOrder.Lesson;
        panel.Object.TakesPointer = true;
        panel.Object.Active = false;
        return panel;
    }

    /// <param name="isExplanation">True for an explanation, which darkens everything else.</param>
    internal void Show(Spot spot, bool isExplanation = false)
    {
        if (!spot.Target.Alive) return;
        (target, pointerAtStart) = (spot.Target, Stage.Current.Input.Pixel);
        shownAt = readingSince = Clock.Now;
        SetContent(spot);
        Object.Active = true;
        Object.KillTweens();
        Object.Alpha = 0;
        shade.Visible = nextIcon.Object.Active = isExplanation;
        shade.TakesPointer = card.TakesPointer = false;
        // The button that takes a clue needs no explanation.
        card.Active = spot.Text != "" && spot.Target.Name != "btn_add";
        Stage.Current.Arrange();
        wantedOffset = default;
        nextSearchTime = 0;
        PlaceAll();         // finds a place for the card, and begins to move it there
        offset = wantedOffset;
        PlaceAll();         // puts it there at once
        Object.FadeTo(1, FadeTime);
        ring.Object.KillTweens();
        ring.Object.Alpha = 1;
        ring.Object.FadeTo(0.65f, 0.8f).Loop(backAndForth: true);
    }

    void SetContent(Spot spot)
    {
        sentence.SetText(spot.Text);
        picture.Object.Active = title.Object.Active = spot.Picture != "";
        if (spot.Picture == "") return;
        picture.Source = "Course/" + spot.Picture;
        title.SetText(spot.Text + "_title");
    }

    internal void Hide()
    {
        if (target is null) return;
        target = null;
        shade.TakesPointer = card.TakesPointer = false;
        Object.KillTweens();
        Object.FadeTo(0, FadeTime / 2).Then(() => Object.Active = false);
    }

    protected override void Frame()
    {
        if (target is not { Alive: true }) return;
        var input = Stage.Current.Input;
        if (input.AnyPress && !IsRead && !HasPointerMoved)
        {
            // Restarts the reading time, which ends MaxReadTime after the sentence appeared at the latest.
            var latestStart = shownAt + MaxReadTime - ReadTime;
            readingSince = Math.Min(Clock.Now, latestStart);
            if (IsExplanation) card.Pulse();
        }
        // An explanation catches the press that dismisses it, and those that come too early, so that nothing below is pressed. A press that began before still reaches its target.
        var catchesPress = IsExplanation && (IsRead || !HasPointerMoved);
        if (!input.Held) shade.TakesPointer = card.TakesPointer = catchesPress;
        PlaceAll();
        FadeUnderPointer();
    }

    /// <summary>The click only dismisses the sentence, but a drag reaches the object below.</summary>
    void IPointerDown.PointerDown(PointerEvent e)
    {
        shade.TakesPointer = card.TakesPointer = false;
        Stage.Current.Input.DragBelow(Object);
    }

    void IWheel.Wheel(PointerEvent e) => Stage.Current.Input.Hit(e.Pixel, except: Object)?.GetAbove<IWheel>()?.Wheel(e);

    /// <summary>Fades the card while the pointer is over it. If the pointer was already there when the card appeared, it fades only once the pointer has moved.</summary>
    void FadeUnderPointer()
    {
        var pixel = Stage.Current.Input.Pixel;
        var isInTheWay = !IsExplanation && IsRead && HasPointerMoved && card.ScreenRect.Contains(pixel.X, pixel.Y);
        card.Alpha = Math.Clamp(card.Alpha + (isInTheWay ? -4 : 4) * Clock.Delta, 0.15f, 1);
    }

    void PlaceAll()
    {
        var rect = Spots.VisibleRect(target!);
        var isSeen = !rect.IsEmpty;
        if (!isSeen) rect = PointArrow(target!);
        var min = Stage.Current.ToWorld(new(rect.Left, rect.Bottom));
        var max = Stage.Current.ToWorld(new(rect.Right, rect.Top));
        var middle = (min + max) / 2;
        var size = max - min + new Vector2(2 * RingPadding);
        (ring.Object.Active, arrow.Active) = (isSeen, !isSeen);
        ring.At(middle.X, middle.Y, size.X, size.Y);
        arrow.At(middle.X, middle.Y);
        shade.HoleSize = isSeen ? max - min : default;      // without the padding of the ring
        shade.HoleCenter = middle;
        connector.Object.Active = card.Active;
        if (card.Active) PlaceCard(middle, size / 2);
    }

    void ScrollToTarget() => target?.GetAbove<ScrollView>()?.BringIntoView(target, 2 * Gap);

    /// <summary>Points the arrow up or down to an object that is scrolled out of view. Returns the arrow's place at that edge of the list, in pixels.</summary>
    SKRect PointArrow(SceneObject what)
    {
        var view = what.GetAbove<ScrollView>()?.Object.ScreenRect ?? what.ScreenRect;
        var isBelow = what.ScreenRect.MidY > view.MidY;
        arrowIcon.Source = isBelow ? "Icon/chevron-down" : "Icon/chevron-up";
        var halfArrow = 28 * Stage.Current.Zoom;
        var y = isBelow ? view.Bottom - halfArrow : view.Top + halfArrow;
        return new(view.MidX - halfArrow, y - halfArrow, view.MidX + halfArrow, y + halfArrow);
    }

    /// <summary>Moves the card to its place beside the target, and draws the connector between them.</summary>
    void PlaceCard(Vector2 middle, Vector2 halfRing)
    {
        if (Clock.Now > nextSearchTime)
        {
            FindOffset(middle, halfRing);
            nextSearchTime = Clock.Now + PlacingInterval;
        }
        offset = Vector2.Lerp(offset, wantedOffset, 1 - MathF.Exp(-10 * Clock.Delta));
        var halfCard = card.Size / 2;
        card.Position = Vector2.Clamp(middle + offset, halfCard - ScreenLimit, ScreenLimit - halfCard);
        // The connector starts at a straight part of the ring, not at a rounded corner.
        var isBeside = MathF.Abs(card.X - middle.X) > halfRing.X;
        var cornerMargin = isBeside ? new Vector2(0, ring.Radius) : new(ring.Radius, 0);
        var onRing = NearestPoint(middle, halfRing - cornerMargin, card.Position);
        connector.Points = [onRing, NearestPoint(card.Position, halfCard, onRing)];
    }

    /// <summary>The point of a rectangle that is nearest to another point.</summary>
    static Vector2 NearestPoint(Vector2 middle, Vector2 halfSize, Vector2 to) => Vector2.Clamp(to, middle - halfSize, middle + halfSize);

    Vector2 ScreenLimit => Stage.Current.Root.Size / 2 - new Vector2(ScreenMargin);

    /// <summary>Finds a place near the target where the card covers little. Keeps the current one unless another is clearly better.</summary>
    void FindOffset(Vector2 middle, Vector2 halfRing)
    {
        const float step = 24, coversTargetCost = 400, diagonalCost = 4, moveCost = 12, margin = 60;
        var (contentMap, halfCard) = (new ContentMap(Object), card.Size / 2);
        var beside = halfRing + halfCard + new Vector2(Gap);
        var hasPlace = wantedOffset != default;
        var lowestCost = hasPlace ? Cost(middle + wantedOffset) - moveCost : float.PositiveInfinity;
        // Of equally good places the first one is taken, so the card is rather on the right (+) than on the left, and rather below (-) than above.
        foreach (var x in Candidates(middle.X, +beside.X, ScreenLimit.X - halfCard.X))
            foreach (var y in Candidates(middle.Y, -beside.Y, ScreenLimit.Y - halfCard.Y))
            {
                var cost = Cost(new(x, y));
                if (cost < lowestCost) (lowestCost, wantedOffset) = (cost, new Vector2(x, y) - middle);
            }

        // Along one axis: on one side of the target, on the other, in line with it, then anywhere on the screen.
        static IEnumerable<float> Candidates(float middle, float beside, float end)
        {
            foreach (var place in new[] { middle + beside, middle - beside, middle }) if (MathF.Abs(place) <= end) yield return place;
            for (var place = -end; place <= end; place += step) yield return place;
        }

        float Cost(Vector2 place)
        {
            var apart = Vector2.Max(default, Vector2.Abs(place - middle) - halfRing - halfCard);       // free space between card and ring, along both axes
            var covered = contentMap.AmountUnder(place, card.Size + new Vector2(margin));
            var distanceCost = MathF.Abs(apart.Length() - Gap) / 6;
            var cost = covered + distanceCost;
            if (apart == default) cost += coversTargetCost;
            cost += ConnectorCost(place);
            var isDiagonal = apart.X > 0 && apart.Y > 0;
            return isDiagonal ? cost + diagonalCost : cost;
        }

        // The connector shouldn't cover text, either.
        float ConnectorCost(Vector2 place)
        {
            var from = NearestPoint(middle, halfRing, place);
            var to = NearestPoint(place, halfCard, from);
            var points = (int)(Vector2.Distance(from, to) / step);
            var crossed = 0f;
            for (var i = 1; i < points; i++) crossed += contentMap.AmountUnder(Vector2.Lerp(from, to, (float)i / points), default);
            return 2 * crossed;
        }
    }

    /// <summary>Darkens everything but the target, which can still be clicked.</summary>
    sealed class Shade : Graphic
    {
        Vector2 holeSize, holeCenter;

        public Vector2 HoleSize { get => holeSize; set => Set(ref holeSize, value); }
        public Vector2 HoleCenter { get => holeCenter; set => Set(ref holeCenter, value); }

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Color = SKColors.Black.WithAlpha((byte)(120 * alpha));
            canvas.Save();
            using var round = new SKRoundRect(SKRect.Create(holeCenter.X - holeSize.X / 2, -holeCenter.Y - holeSize.Y / 2, holeSize.X, holeSize.Y), 12);
            canvas.ClipRoundRect(round, SKClipOperation.Difference, antialias: true);
            canvas.DrawRect(rect, Brush);
            canvas.Restore();
        }

        public override bool IsHit(SKPoint point, SKRect rect) => MathF.Abs(point.X - holeCenter.X) > holeSize.X / 2 || MathF.Abs(point.Y + holeCenter.Y) > holeSize.Y / 2;

        public override SKRect DrawBounds(SKRect rect) => rect;
    }
}
