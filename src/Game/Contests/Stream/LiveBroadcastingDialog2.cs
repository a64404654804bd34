using System.Globalization;
using Data;
using Engine;

namespace Game;

/// <summary>
/// The stage of the live show: ORZ in his room, the messages of a fan beside him, and the viewers' comments running
/// across the picture. While it is large it covers the desktop; while it is small it lies at the edge, behind the tools.
/// </summary>
sealed partial class LiveBroadcastingDialog2 : Component
{
    // states of ORZ's portrait
    internal const int Idle = 0, Speaking = 1, Flustered = 2, Caught = 3, Happy = 4, Peeking = 5, Asked = 7;

    const float ZoomSeconds = 0.2f, CommentSeconds = 0.5f, SmallCommentSeconds = 3, CommentSpeed = 126, PeekDelay = 1, PeekSeconds = 15, ViewerSeconds = 3;
    const int BurstCount = 12, FastBurstCount = 6, MaxRepeats = 2;
    // Lanes in the order in which they are used; a high picture has more.
    static readonly int[] laneOrder = [0, 7, 16, 12, 17, 15, 6, 1, 8, 11, 10, 9, 3, 13, 14, 5, 2, 4];

    /// <summary>True while ORZ is idle, so that he may look at his computer.</summary>
    bool canPeek;
    int viewerCount = 4012;
    double lastCommentTime;
    readonly Dictionary<string, int> timesWritten = [];
    float evidenceWidth;

    internal Show Show { get; set; } = null!;

    /// <summary>The audience's mood: names the list from which comments are taken.</summary>
    internal string Mood { get; set; } = "";

    /// <summary>True while the stage covers the whole screen.</summary>
    public bool ismax { get; private set; } = true;

    protected override void Created() => Object.Layer = ZOrder.Stage;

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
        var rightEdge = content.X - Gap;        // just left of the stage
        // Of the evidence box, which pushes the stage and the windows on while it opens.
        var widthStillToOpen = ItemBox.Breadth - evidenceWidth;
        var finalRightEdge = rightEdge - widthStillToOpen;
        var middle = Stage.Current.Root.Size.X / 2;
        foreach (var window in Home.dialogtool.Children.Select(o => o.Get<CustomDialog>()).OfType<CustomDialog>())
        {
            var newX = rightEdge - window.width / 2 - middle;        // windows' positions count from the middle of the screen
            var hasRoom = finalRightEdge - window.width >= HomeScene.Dock;
            if (hasRoom && newX < window.DefaultPosition.X) window.MoveAside(newX);
        }
    }

    protected override void Enabled() => Stage.Current.Resized += PlaceParts;
    protected override void Disabled() => Stage.Current.Resized -= PlaceParts;

    protected override void Started()
    {
        PlaceParts();
        Repeat(CommentSeconds, CommentSeconds, AddDanmu);
        Repeat(PeekDelay, PeekSeconds, () => { if (canPeek) Run(PeekComputer()); });
        Repeat(ViewerSeconds, ViewerSeconds, () => ShowViewers(viewerCount + RandomSource.Shared.Next(-2, 8)));
    }

    // --- large and small ---------------------------------------------------------------------------------------

    internal Tween ShowLarge() => SetLarge(true);
    internal Tween ShowSmall() => SetLarge(false);

    Tween SetLarge(bool large)
    {
        if (ismax == large) return Tween.Value(Object, 0, 0, 0, _ => { });      // ends at once
        ismax = large;
        if (large) Home.Evidence.HideAll();
        Object.Layer = large ? ZOrder.Stage : null;
        comments.Object.DestroyChildren();      // their lanes don't fit the new size
        var from = zoom;
        return Tween.Value(Object, from, large ? 1 : 0, ZoomSeconds, SetZoom).Then(() => fanScroll.ScrollTo(float.MaxValue, 0));

        void SetZoom(float value)
        {
            zoom = value;
            PlaceParts();
        }
    }

    // --- ORZ ---------------------------------------------------------------------------------------------------

    internal void PlayOrzAnimation(int mood)
    {
        if (mood != Peeking) canPeek = mood == Idle;
        var isAsked = mood == Idle && LiveStream.IsLastWish;
        orz.SetState(isAsked ? Asked : mood);
    }

    /// <summary>Lets ORZ look at his computer for a second, where he reads the chat.</summary>
    Routine PeekComputer()
    {
        PlayOrzAnimation(Peeking);
        yield return 1;
        if (canPeek) PlayOrzAnimation(Idle);
    }

    // --- comments ----------------------------------------------------------------------------------------------

    /// <summary>
    /// Lets a viewer write a comment that fits the mood. Those that are listed
    /// several times belong to the crowd, the others to single viewers.
    /// </summary>
    void AddDanmu()
    {
        // The small picture has room for fewer comments.
        if (!ismax && Clock.Now < lastCommentTime + SmallCommentSeconds) return;
        lastCommentTime = Clock.Now;
        if (!studio.Active || !Show.Comments.TryGetValue(Mood, out var choices)) return;
        // Sometimes there is a pause: the index after the last comment stands for it.
        var index = RandomSource.Shared.Next(choices.Length + 1);
        if (index == choices.Length) return;
        var comment = choices[index];
        // Maybe another one, which has been written less often.
        if (!IsOfCrowd(comment)) comment = TakeFromSingleViewer(choices.Where(choice => !IsOfCrowd(choice)));
        if (comment is null) return;
        if (comment.IsBurst) Run(ManyDanmus(comment.Text)); else SendComment(comment.Text);

        bool IsOfCrowd(ViewerComment comment) => choices.Count(other => other == comment) > 1;
    }

    /// <summary>Takes the comments of single viewers in turn, each at most twice; null when all are used up.</summary>
    ViewerComment? TakeFromSingleViewer(IEnumerable<ViewerComment> choices)
    {
        var next = choices.MinBy(comment => timesWritten.GetValueOrDefault(comment.Text))!;
        var times = timesWritten.GetValueOrDefault(next.Text);
        if (times == MaxRepeats) return null;
        timesWritten[next.Text] = times + 1;
        return next;
    }

    /// <summary>Sends the same comment many times.</summary>
    Routine ManyDanmus(string key)
    {
        for (var i = 0; i < BurstCount; i++)
        {
            SendComment(key);
            yield return 0.2f;
        }
        yield return 1;
        for (var i = 0; i < FastBurstCount; i++)
        {
            SendComment(key);
            yield return 0.1f;
        }
    }

    void SendComment(string key) => comments.Launch(MakeComment(key), distance => distance / CommentSpeed);

    void ShowViewers(int count)
    {
        viewerCount = count;
        viewerText.SetText(() => I18N.Say("^live_awake", count.ToString(I18N.IsChinese ? "0" : "N0", CultureInfo.InvariantCulture)));
    }

    // --- the fan's messages ------------------------------------------------------------------------------------

    /// <summary>Adds a message from the fan who has this wish.</summary>
    internal FansItem AddFansItem(Wish wish, string text, bool atOnce = false)
    {
        var row = FansItem.Make(AvatarOf(wish));
        row.Message.SetText(text);
        return AddRow(row, atOnce);
    }

    /// <summary>Adds the message with the wish itself.</summary>
    internal FansItem AddQuestion(Wish wish, bool atOnce)
    {
        var row = FansItem.Make(AvatarOf(wish));
        row.Message.SetText(() => Question(wish));
        return AddRow(row, atOnce);
    }

    internal static string Question(Wish wish) => I18N.Say("^live_question", I18N.Say(wish.Question));

    static string AvatarOf(Wish wish) => Tables.People.GetValueOrDefault(wish.Person)?.photo ?? "";

    FansItem AddRow(FansItem row, bool atOnce)
    {
        fanMessages.Add(row);
        row.Init(atOnce);
        Stage.Current.Arrange();
        fanScroll.ScrollTo(float.MaxValue, atOnce ? 0 : 1);
        return row;
    }

    /// <summary>Removes the fan's messages one by one, the last one first.</summary>
    internal Routine ClearFans()
    {
        yield return 0.5f;
        foreach (var row in fanMessages.Children.Reverse().Select(o => o.Get<FansItem>()).OfType<FansItem>().ToArray())
        {
            row.MoveLeft();
            yield return 0.1f;
        }
        yield return 0.5f;
    }
}
