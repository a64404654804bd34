using static Game.NewZhadanDialog;

namespace Game;

/// <summary>
/// The line below the map that says what to do next. Now and then Vididu, who can only type here, comments
/// on the time left. Her comment appears above all windows, so that it can also be read in a lamp's server.
/// </summary>
sealed class ZhadanZimu : Component
{
    const float IconSize = 24, HintLeft = IconSize + 16, MinSecondHintHeight = 26;
    const float CommentHeight = 68, CommentLeft = IconSize + 32;
    const float MinCommentSeconds = 3, MinPause = 9, MaxPause = 33, FadeSeconds = 0.3f;

    /// <summary>Comments stop when fewer seconds are left, because the player has no time to read them.</summary>
    const int MinSecondsLeft = 15;

    const int CommentsPerBand = 3;

    /// <summary>Smallest share of time left for each group of comments.</summary>
    static readonly float[] bandLimits = [0.8f, 0.5f, 0.3f, 0.1f, 0];

    readonly Func<float> shareLeft;
    readonly Image icon = Icon("search", IconSize, Brand.Accent);
    readonly Text hintText = Label("", Theme.Body, Brand.Ink);
    readonly Text secondHintText = Label("", Theme.Small, Brand.Soft);
    readonly Text callerName = OneLine(VideoTip.Caller, Theme.Small, Brand.Soft);
    readonly Text commentText = Label("", Theme.Body, Brand.Ink);
    readonly SceneObject comment;

    /// <param name="shareLeft">Share of the time left; 1 while no clock runs.</param>
    public ZhadanZimu(Func<float> shareLeft)
    {
        this.shareLeft = shareLeft;
        comment = MakeComment();
        this.WithChildren(icon.FromLeft(0), hintText, secondHintText);
    }

    SceneObject MakeComment()
    {
        var card = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 14, Shadow = 16 }.Object;
        card.TakesPointer = false;
        card.Alpha = 0;
        return card.Name("comment").WithChildren(
            Icon("comment", IconSize, Brand.Soft).FromLeft(16),
            callerName.AlongTop(top: 8, height: 24, left: CommentLeft, right: 8),
            commentText.AlongTop(top: 32, height: 28, left: CommentLeft, right: 8));
    }

    protected override void Created() => Home.Object.Add(comment);
    protected override void Destroyed() => comment.Destroy();

    // --- hints -------------------------------------------------------------------------------------------------

    /// <summary>Height that the hints need. Beside an open evidence box they can take several lines.</summary>
    public float NeededHeight { get; private set; }

    /// <summary>Places the second hint at the bottom and the main hint above it, both beside an open evidence box.</summary>
    protected override void Frame()
    {
        const float gap = 6;
        var spaceForEvidence = Home.Evidence.IsOpenedByPlayer ? ItemBox.Breadth - 16 : 0;
        var secondHeight = MathF.Max(MinSecondHintHeight, secondHintText.Layout.Height);
        var hasSecondHint = secondHintText.Content != "";
        var spaceForSecond = hasSecondHint ? secondHeight + gap : 0;
        hintText.Fill(left: HintLeft, right: spaceForEvidence, bottom: spaceForSecond);
        secondHintText.AlongBottom(bottom: 8, height: secondHeight, left: HintLeft, right: spaceForEvidence);
        NeededHeight = hintText.Layout.Height + spaceForSecond + gap;
    }

    /// <summary>Shows a new hint, and restarts the pause before the next comment.</summary>
    /// <param name="secondHint">Smaller text below the hint.</param>
    public void ShowHint(string hint, string secondHint = "")
    {
        secondHintText.SetText(secondHint);
        icon.Object.Active = hint != "";
        if (hintText.Content != I18N.Say(hint))
        {
            hintText.SetText(hint);
            hintText.Type(0.4f);
        }
        StopRoutines();
        comment.KillTweens();
        comment.FadeTo(0, FadeSeconds);
        Run(ShowComments());
    }

    // --- comments ----------------------------------------------------------------------------------------------

    Routine ShowComments()
    {
        while (true)
        {
            yield return MinPause + (MaxPause - MinPause) * RandomSource.Shared.NextSingle();
            if (!MayComment) continue;
            var next = TakeComment(isHelp: false);
            if (next == "") continue;
            ShowComment(next);
            yield return comment.FadeTo(1, FadeSeconds);
            yield return WaitWhileSeen(MathF.Max(MinCommentSeconds, I18N.ReadingTime(next)));
            yield return comment.FadeTo(0, FadeSeconds);
        }
    }

    bool MayComment
    {
        get
        {
            var isClockRunning = shareLeft() != 1;      // 1 while no clock runs
            return isClockRunning && HuntState.SecondsLeft >= MinSecondsLeft && CanBeSeen;
        }
    }

    /// <summary>False while the clocks are paused: then a call darkens the screen, or the player is in another program.</summary>
    static bool CanBeSeen => !Home.ClocksArePaused;

    /// <summary>Waits until a comment could be seen for this time.</summary>
    static Routine WaitWhileSeen(float seconds)
    {
        while (seconds > 0)
        {
            yield return null;
            if (CanBeSeen) seconds -= Clock.Delta;
        }
    }

    /// <summary>Fills the comment's card, and places it where it covers the least.</summary>
    void ShowComment(string text)
    {
        // During a conversation the comment needs a higher layer, or the conversation would cover it.
        comment.Layer = Conversation.IsActive ? ZOrder.Lesson : ZOrder.Remark;
        commentText.SetText(text);
        var width = MathF.Max(WidthOf(commentText), WidthOf(callerName)) + CommentLeft + 24;
        // Keeps clear of the black bar that a call shows at the bottom, as high as the desktop's bar at the top.
        var corner = FreeCorner.Find(width, CommentHeight, takenAtBottom: HomeScene.BarHeight);
        comment.Pin(corner.Side.X, corner.Side.Y).At(corner.Offset.X, corner.Offset.Y, width, CommentHeight);

        static float WidthOf(Text text) => TextLayout.MeasureWidth(text.Content, text.Style);
    }

    /// <summary>The next help for a player who can't find a line; "" when all of it has been shown.</summary>
    public string TakeHelp() => TakeComment(isHelp: true);

    /// <summary>Lets help that has been shown appear again. Called whenever a lamp's clock starts.</summary>
    public static void AllowHelpAgain() =>
        playerdata.seen.ExceptWith(HuntState.Plan.Comments.Where(comment => comment.IsHelp).Select(comment => comment.Text));

    /// <summary>Picks a random comment that fits the time left, and marks it as shown; "" if there is none.</summary>
    string TakeComment(bool isHelp)
    {
        var band = Array.FindIndex(bandLimits, limit => shareLeft() >= limit);
        var bandStart = CommentsPerBand * band;     // the plan lists its comments band by band
        var fitting = HuntState.Plan.Comments[bandStart..(bandStart + CommentsPerBand)];
        var unused = Array.FindAll(fitting, comment => comment.IsHelp == isHelp && !playerdata.seen.Contains(comment.Text));
        if (unused.Length == 0) return "";
        var next = unused[RandomSource.Shared.Next(unused.Length)].Text;
        playerdata.seen.Add(next);
        return next;
    }

    public void Init(string hint, string secondHint = "") => ShowHint(hint, secondHint);      // old name
}
