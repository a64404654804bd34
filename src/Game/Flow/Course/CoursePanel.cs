using static Game.Theme;

namespace Game;

/// <summary>
/// Points at an object with a ring, and explains it or says what to do in a sentence beside
/// it. An instruction lets all clicks through. An explanation darkens everything else and
/// goes with the next click. If the object is out of view, an arrow scrolls to it.
/// </summary>
public sealed class CoursePanel : Component, IPointerDown, IKey, IWheel
{
    const float CardWidth = 400, ScreenMargin = 20, RingPadding = 8, ArrowSize = 56;
    const float ReadTime = 1.1f, MaxReadTime = 2, FadeTime = 0.2f, PlacingInterval = 1;

    /// <summary>Visible on the dark desk and on light paper.</summary>
    static readonly SKColor amber = new(0xFFF0A020);

    readonly Shade shade = new();
    readonly Panel ring = new() { Color = Clear, Border = amber, BorderWidth = 4, Radius = 12, TakesPointer = false };
    readonly Polyline connector = new() { Color = amber, Width = 3 };

    readonly Image picture = new() { Framing = Framing.Cover, Radius = 8 };
    readonly Text title = OneLine("", Title, Lamp, bold: true);
    readonly Text sentence = new()
    {
        Fit = Fit.Both,
        MaxWidth = CardWidth,
        Style = new() { Size = 24, Color = Ink, LineSpacing = 1.2f },
    };
    readonly SceneObject nextIcon = Icon("chevron-right", 18, Lamp);
    readonly SceneObject card;

    readonly Image arrowIcon = Icon("chevron-down", 44, amber);
    readonly SceneObject arrow;

    SceneObject? target;
    double shownAt, readingSince;
    double nextSearchTime;     // time of the next search for a better place
    long lastKeyFrame;         // in which a key was pressed
    Vector2 offset, wantedOffset;     // of the card from the target
    Vector2 pointerAtStart;

    public SceneObject? Target => target;
    public string Sentence => sentence.Content;
    public string Key => sentence.Object.Get<I18NText>()!.Key;
    public bool IsExplanation => nextIcon.Active;

    [Sample(Chapter = "110000", After = 5)]
    static void Sample()
    {
        Stage.Current.Load("homecourse");
        Samples.Wait(1);
        Home.StopTimers();       // no call comes first
        playerdata.HasTask = true;
        Home.StartTask(letter: "");     // begins the case without a letter
    }

    internal CoursePanel()
    {
        card = MakeCard();
        arrow = MakeArrow();
        Object.Layer = ZOrder.Lesson;
        Object.TakesPointer = true;
        Object.Active = false;
        this.Name("lesson").Fill().WithChildren(
            shade.Fill(),
            ring,
            connector,
            arrow.At(0, 0, ArrowSize, ArrowSize),
            card);
    }

    SceneObject MakeCard()
    {
        sentence.Object.With(new I18NText());
        nextIcon.With(new LayoutIgnored());
        var paper = new Panel { Color = Raised, Border = Lamp, Radius = 12, Shadow = 26 };
        var layout = new LayoutGroup { FitsAcross = true, Spacing = 14, Left = 24, Right = 24, Top = 16, Bottom = 18 };
        return new SceneObject("card").With(paper).With(layout).WithChildren(
            picture.At(0, 0, CardWidth, CardWidth * 5 / 8),
            title.At(0, 0, CardWidth, 32),
            sentence,
            nextIcon.FromBottomRight(5, 8));
    }

    /// <summary>Makes the arrow that scrolls to a target out of view.</summary>
    SceneObject MakeArrow()
    {
        var face = new Panel { Color = Raised, Border = Lamp, Radius = ArrowSize / 2, Shadow = 20 };
        return face.WithChildren(arrowIcon).Object.OnClick(ScrollToTarget);
    }

    // --- reading -----------------------------------------------------------------------------------------------

    /// <summary>
    /// True once the sentence was on screen long enough to be read in a hurry. Earlier presses
    /// don't dismiss it. If the pointer hasn't moved, the player is still clicking through a
    /// call, so each press also restarts the time, but not beyond <see cref="MaxReadTime"/>.
    /// </summary>
    public bool IsRead => target is not null && Clock.Now - readingSince > ReadTime;

    /// <summary>True in the frame in which a click or a key dismisses the sentence.</summary>
    public bool IsDismissed => IsRead && (Stage.Current.Input.AnyPress || lastKeyFrame == Clock.Frame);

    /// <summary>Takes the keys that dismiss an explanation.</summary>
    bool IKey.Takes(Engine.Key key)
    {
        var isExplaining = IsExplanation && target is not null;
        return isExplaining && key is Engine.Key.Space or Engine.Key.Enter or Engine.Key.Escape;
    }

    void IKey.KeyDown(Engine.Key key) => lastKeyFrame = Clock.Frame;

    /// <summary>True while the player still clicks through the call before, and hasn't moved the pointer since.</summary>
    bool IsStillClickingOn => !IsRead && !HasPointerMoved;

    bool HasPointerMoved => Vector2.Distance(Stage.Current.Input.Pixel, pointerAtStart) > Input.Near * Stage.Current.Zoom;

    /// <summary>Restarts the reading time, but not beyond <see cref="MaxReadTime"/> after the sentence appeared.</summary>
    void RestartReadingTime()
    {
        var latestStart = shownAt + MaxReadTime - ReadTime;
        readingSince = Math.Min(Clock.Now, latestStart);
        if (IsExplanation) card.Pulse();
    }

    // --- showing and hiding ------------------------------------------------------------------------------------

    /// <param name="isExplanation">True for an explanation, which darkens everything else.</param>
    internal void Show(Spot spot, bool isExplanation = false)
    {
        if (!spot.Target.Alive) return;
        target = spot.Target;
        pointerAtStart = Stage.Current.Input.Pixel;
        shownAt = Clock.Now;
        readingSince = Clock.Now;
        SetContent(spot);
        Object.Active = true;
        shade.Visible = isExplanation;
        nextIcon.Active = isExplanation;
        CatchPresses(false);        // a press that has begun already still reaches what is below
        var isTakeButton = spot.Target.Name == "btn_add";       // takes a clue, and needs no explanation
        card.Active = spot.Text != "" && !isTakeButton;
        Stage.Current.Arrange();        // gives the card its size, which its place depends on
        wantedOffset = default;
        nextSearchTime = 0;
        PlaceAll(isNew: true);
        FadeIn();
    }

    void FadeIn()
    {
        Object.KillTweens();
        Object.FadeIn(FadeTime);
        ring.Object.KillTweens();
        ring.Object.Alpha = 1;
        ring.Object.FadeTo(0.65f, 0.8f).Loop(backAndForth: true);
    }

    void SetContent(Spot spot)
    {
        sentence.SetText(spot.Text);
        var hasPicture = spot.Picture != "";
        picture.Object.Active = hasPicture;
        title.Object.Active = hasPicture;
        if (!hasPicture) return;
        picture.Source = "Course/" + spot.Picture;
        title.SetText(spot.Text + "_title");
    }

    internal void Hide()
    {
        if (target is null) return;
        target = null;
        CatchPresses(false);
        Object.KillTweens();
        Object.FadeTo(0, FadeTime / 2).Then(() => Object.Active = false);
    }

    // --- presses -----------------------------------------------------------------------------------------------

    /// <param name="on">True if presses on the card and on the dark screen don't reach what is below.</param>
    void CatchPresses(bool on)
    {
        shade.TakesPointer = on;
        card.TakesPointer = on;
    }

    /// <summary>Follows the target, and decides whether the next press reaches what is below the sentence.</summary>
    protected override void Frame()
    {
        if (target is not { Alive: true }) return;
        var input = Stage.Current.Input;
        if (input.AnyPress && IsStillClickingOn) RestartReadingTime();
        // An explanation catches the press that dismisses it, and those that come too early, so
        // that nothing below is pressed. A press that began before still reaches its target.
        var mustCatchNext = IsExplanation && (IsRead || IsStillClickingOn);
        if (!input.Held) CatchPresses(mustCatchNext);
        PlaceAll();
        FadeUnderPointer();
    }

    /// <summary>The click only dismisses the sentence, but a drag reaches the object below.</summary>
    void IPointerDown.PointerDown(PointerEvent e)
    {
        CatchPresses(false);
        Stage.Current.Input.DragBelow(Object);
    }

    void IWheel.Wheel(PointerEvent e) => Stage.Current.Input.Hit(e.Pixel, except: Object)?.GetAbove<IWheel>()?.Wheel(e);

    /// <summary>Fades the card while the pointer is over it, but only once the pointer has moved.</summary>
    void FadeUnderPointer()
    {
        var pixel = Stage.Current.Input.Pixel;
        var isPointerOverCard = card.ScreenRect.Contains(pixel.X, pixel.Y);
        var isInTheWay = isPointerOverCard && HasPointerMoved && IsRead && !IsExplanation;
        var changePerSecond = isInTheWay ? -4 : 4;
        card.Alpha = Math.Clamp(card.Alpha + changePerSecond * Clock.Delta, 0.15f, 1);
    }

    // --- placing -----------------------------------------------------------------------------------------------

    /// <summary>Places ring, card and connector at the target, or the arrow if the target is out of view.</summary>
    /// <param name="isNew">True to put the card into its place at once. Otherwise it moves there.</param>
    void PlaceAll(bool isNew = false)
    {
        var visibleRect = Spots.VisibleRect(target!);
        var isInView = !visibleRect.IsEmpty;
        ring.Object.Active = isInView;
        arrow.Active = !isInView;
        if (!isInView) arrowIcon.Source = IsTargetBelow ? "Icon/chevron-down" : "Icon/chevron-up";
        var markedRect = isInView ? visibleRect : PlaceOfArrow();
        var (middle, size) = ToWorld(markedRect);
        var ringSize = size + new Vector2(2 * RingPadding);
        ring.At(middle.X, middle.Y, ringSize.X, ringSize.Y);
        arrow.At(middle.X, middle.Y);
        shade.HoleCenter = middle;
        shade.HoleSize = isInView ? size : Vector2.Zero;
        connector.Object.Active = card.Active;
        if (card.Active) PlaceCard(middle, ringSize / 2, isNew);
    }

    /// <summary>Converts a rectangle from pixels, which count downwards, to the stage's units, which count upwards.</summary>
    static (Vector2 Middle, Vector2 Size) ToWorld(SKRect pixels)
    {
        var lowerLeft = Stage.Current.ToWorld(new(pixels.Left, pixels.Bottom));
        var upperRight = Stage.Current.ToWorld(new(pixels.Right, pixels.Top));
        return ((lowerLeft + upperRight) / 2, upperRight - lowerLeft);
    }

    void ScrollToTarget() => target?.GetAbove<ScrollView>()?.BringIntoView(target, 2 * CardPlacement.Gap);

    /// <summary>The list in which the target is scrolled out of view, in pixels.</summary>
    SKRect ListRect => target!.GetAbove<ScrollView>()?.Object.ScreenRect ?? target.ScreenRect;
    bool IsTargetBelow => target!.ScreenRect.MidY > ListRect.MidY;

    /// <summary>The arrow's place at the edge of the list behind which the target is, in pixels.</summary>
    SKRect PlaceOfArrow()
    {
        var list = ListRect;
        var halfArrow = ArrowSize / 2 * Stage.Current.Zoom;
        var y = IsTargetBelow ? list.Bottom - halfArrow : list.Top + halfArrow;
        return new(list.MidX - halfArrow, y - halfArrow, list.MidX + halfArrow, y + halfArrow);
    }

    /// <summary>Moves the card beside the target, at once if it is new, and draws the connector between them.</summary>
    void PlaceCard(Vector2 middle, Vector2 halfRing, bool isNew)
    {
        var halfCard = card.Size / 2;
        var limit = ScreenLimit - halfCard;
        if (Clock.Now > nextSearchTime)
        {
            var content = new ContentMap(except: Object);
            wantedOffset = new CardPlacement(content, middle, halfRing, halfCard, limit).FindOffset(wantedOffset);
            nextSearchTime = Clock.Now + PlacingInterval;
        }
        var approach = 1 - MathF.Exp(-10 * Clock.Delta);        // the same speed at any frame rate
        offset = isNew ? wantedOffset : Vector2.Lerp(offset, wantedOffset, approach);
        card.Position = Vector2.Clamp(middle + offset, -limit, limit);
        Connect();
    }

    /// <summary>Draws the connector between ring and card. It starts at a straight side of the ring, not at a corner.</summary>
    void Connect()
    {
        var (ringMiddle, halfRing) = (ring.Object.Position, ring.Object.Size / 2);
        var startsAtLeftOrRight = MathF.Abs(card.X - ringMiddle.X) > halfRing.X;
        // Both ends of that side are round, and left out.
        var roundEnds = startsAtLeftOrRight ? new Vector2(0, ring.Radius) : new(ring.Radius, 0);
        var onRing = CardPlacement.NearestPointOfBox(ringMiddle, halfRing - roundEnds, to: card.Position);
        var onCard = CardPlacement.NearestPointOfBox(card.Position, card.Size / 2, to: onRing);
        connector.Points = [onRing, onCard];
    }

    /// <summary>How far from the middle of the screen the card may reach.</summary>
    Vector2 ScreenLimit => Stage.Current.Root.Size / 2 - new Vector2(ScreenMargin);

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
            var left = holeCenter.X - holeSize.X / 2;
            var top = -holeCenter.Y - holeSize.Y / 2;       // the canvas counts Y downwards, the stage upwards
            using var hole = new SKRoundRect(SKRect.Create(left, top, holeSize.X, holeSize.Y), 12);
            canvas.ClipRoundRect(hole, SKClipOperation.Difference, antialias: true);
            canvas.DrawRect(rect, Brush);
            canvas.Restore();
        }

        /// <summary>True outside of the hole.</summary>
        public override bool IsHit(SKPoint point, SKRect rect)
        {
            var isBeside = MathF.Abs(point.X - holeCenter.X) > holeSize.X / 2;
            var isAboveOrBelow = MathF.Abs(point.Y + holeCenter.Y) > holeSize.Y / 2;        // the point counts Y downwards
            return isBeside || isAboveOrBelow;
        }

        public override SKRect DrawBounds(SKRect rect) => rect;
    }
}
