namespace Game;

/// <summary>
/// The stage of the live show: ORZ in his room, the messages of a fan beside him, and the viewers' comments running
/// across the picture. While it is large it covers the desktop; while it is small it lies at the edge, behind the tools.
/// </summary>
sealed partial class LiveBroadcastingDialog2 : Component
{
    // States of ORZ's portrait.
    internal const int Idle = 0, Speaking = 1, Flustered = 2, Caught = 3, Happy = 4, Peeking = 5, Asked = 7;

    const float ZoomSeconds = 0.2f, PeekDelay = 1, PeekSeconds = 15;

    readonly Show show = LiveStream.OnAir!.Show;

    /// <summary>True while ORZ is idle, so that he may look at his computer.</summary>
    bool canPeek;

    /// <summary>Width of the visible part of the evidence box, beside which the small stage lies.</summary>
    float evidenceWidth;

    /// <summary>True while the stage covers the whole screen.</summary>
    public bool IsLarge { get; private set; } = true;

    protected override void Created() => Object.Layer = ZOrder.Stage;
    protected override void Enabled() => Stage.Current.Resized += PlaceParts;
    protected override void Disabled() => Stage.Current.Resized -= PlaceParts;

    protected override void Started()
    {
        PlaceParts();
        Repeat(first: CommentSeconds, every: CommentSeconds, AddComment);
        Repeat(first: PeekDelay, every: PeekSeconds, PeekIfIdle);
        Repeat(first: ViewerSeconds, every: ViewerSeconds, () => ShowViewers(viewerCount + RandomSource.Shared.Next(-2, 8)));
    }

    // --- large and small ---------------------------------------------------------------------------------------

    internal Tween ShowLarge() => SetLarge(true);
    internal Tween ShowSmall() => SetLarge(false);

    Tween SetLarge(bool large)
    {
        if (IsLarge == large) return Tween.Run(Object, duration: 0, _ => { });      // nothing to animate: ends at once
        IsLarge = large;
        if (large) Home.Evidence.HideAll();
        Object.Layer = large ? ZOrder.Stage : null;
        comments.Object.DestroyChildren();      // their lanes don't fit the new size
        var newZoom = large ? 1 : 0;
        return Tween.Value(Object, zoom, newZoom, ZoomSeconds, SetZoom).Then(() => ScrollToLastMessage(seconds: 0));

        void SetZoom(float value)
        {
            zoom = value;
            PlaceParts();
        }
    }

    /// <summary>
    /// Follows the width of the evidence box. While the box is open,
    /// the small stage lies beside it, where windows would cover it.
    /// </summary>
    protected override void Frame()
    {
        var isSmall = zoom == 0;
        if (isSmall && evidenceWidth > 0) MoveWindowsAside();       // in each frame, because a window can open at any time
        if (Home.Evidence.VisibleWidth == evidenceWidth) return;
        evidenceWidth = Home.Evidence.VisibleWidth;
        PlaceParts();
    }

    /// <summary>Moves windows to the left of the small stage, if the screen is wide enough for that.</summary>
    void MoveWindowsAside()
    {
        var rightEdge = picture.X - Gap;        // for windows: just left of the stage
        // While the evidence box opens, it still pushes the stage and the windows on.
        var widthStillToOpen = ItemBox.Breadth - evidenceWidth;
        var finalRightEdge = rightEdge - widthStillToOpen;
        var screenMiddle = Stage.Current.Root.Size.X / 2;        // from where the positions of windows count
        foreach (var window in Home.ToolLayer.Children.Select(o => o.Get<CustomDialog>()).OfType<CustomDialog>())
        {
            var newX = rightEdge - window.width / 2 - screenMiddle;
            var isFurtherLeft = newX < window.DefaultPosition.X;
            var hasRoom = finalRightEdge - window.width >= HomeScene.DockWidth;
            if (isFurtherLeft && hasRoom) window.MoveAside(newX);
        }
    }

    // --- ORZ ---------------------------------------------------------------------------------------------------

    /// <summary>Shows ORZ in a state. During the last wish, <see cref="Idle"/> is replaced by <see cref="Asked"/>.</summary>
    internal void ShowOrz(int state)
    {
        var isIdle = state == Idle;
        if (state != Peeking) canPeek = isIdle;
        var isAsked = isIdle && LiveStream.IsLastWish;
        orz.SetState(isAsked ? Asked : state);
    }

    void PeekIfIdle()
    {
        if (canPeek) Run(PeekComputer());
    }

    /// <summary>Lets ORZ look at his computer for a second, where he reads the chat.</summary>
    Routine PeekComputer()
    {
        ShowOrz(Peeking);
        yield return 1;
        if (canPeek) ShowOrz(Idle);
    }

    // --- the fan's messages ------------------------------------------------------------------------------------

    /// <summary>Adds a message from the fan who has this wish.</summary>
    internal void AddFansItem(Wish wish, string text, bool atOnce = false) => AddMessage(wish, Label(text), atOnce);

    /// <summary>Adds the message with the wish itself.</summary>
    internal void AddQuestion(Wish wish, bool atOnce)
    {
        var question = Label();
        question.SetText(() => Question(wish));
        AddMessage(wish, question, atOnce);
    }

    internal static string Question(Wish wish) => I18N.Say("^live_question", I18N.Say(wish.Question));

    void AddMessage(Wish wish, Text words, bool atOnce)
    {
        var avatar = Tables.People.GetValueOrDefault(wish.Person)?.photo ?? "";
        var message = new FansItem(avatar, words);
        fanMessages.Add(message);
        message.Init(atOnce);
        Stage.Current.Arrange();
        ScrollToLastMessage(seconds: atOnce ? 0 : 1);
    }

    void ScrollToLastMessage(float seconds) => fanScroll.ScrollTo(float.MaxValue, seconds);

    /// <summary>Removes the fan's messages one by one, the last one first.</summary>
    internal Routine ClearMessages()
    {
        yield return 0.5f;
        foreach (var message in fanMessages.GetBelow<FansItem>().Reverse().ToArray())
        {
            message.MoveLeft();
            yield return 0.1f;
        }
        yield return 0.5f;
    }

    // Old names.
    internal LiveBroadTimePanel liveBroadTimePanel => TimePanel;
    public bool ismax => IsLarge;
    internal void PlayOrzAnimation(int state) => ShowOrz(state);
    internal Routine OrzReadQuestion(Wish wish, SentAnswer answer) => ReadAnswer(wish, answer);
    internal Routine StartVan() => PlayOpening();
    internal Routine ClearFans() => ClearMessages();
}
