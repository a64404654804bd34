using Data;
using Engine;
using static Game.NewZhadanDialog;

namespace Game;

/// <summary>
/// The line below the map: what to do next, behind a lens. Every now and then she who can only type here says how she feels about the time. That comes
/// before it and before all windows: it can be read by somebody who stands behind a lamp, too.
/// </summary>
sealed class ZhadanZimu : Component
{
    const float MinCommentSeconds = 3, IconSize = 24, TextLeft = IconSize + 32, CommentHeight = 68, SecondHintHeight = 26;

    /// <summary>Seconds that are left, at least, when she says something: later nobody reads it.</summary>
    const int MinSecondsLeft = 15;

    /// <summary>How much of the time is left, at least, for each three of the comments.</summary>
    static readonly float[] bandLimits = [0.8f, 0.5f, 0.3f, 0.1f, 0];

    readonly Text hintText = Label("", Theme.Body, Brand.Ink), secondHintText = Label("", Theme.Small, Brand.Soft), callerName = Words(VideoTip.Caller, Theme.Small, Brand.Soft), commentText = Label("", Theme.Body, Brand.Ink);
    readonly Image icon = Icon("search", IconSize, Brand.Accent);
    readonly SceneObject comment;
    readonly Func<float> shareLeft;

    static HomeScene Home => gameManager.homeScene!;

    /// <param name="shareLeft">Of the time that is left; 1 while no clock runs.</param>
    public ZhadanZimu(Func<float> shareLeft)
    {
        this.shareLeft = shareLeft;
        this.Holds(icon.Pin(0, 0.5f).At(0, 0), hintText, secondHintText);
        comment = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 14, Shadow = 16 }.Name("comment")
            .Holds(Icon("comment", IconSize, Brand.Soft).Pin(0, 0.5f).At(16, 0), callerName.Top(24, TextLeft, 8, 8), commentText.Top(28, TextLeft, 32, 8));
        (comment.TakesPointer, comment.Alpha) = (false, 0);
    }

    protected override void Created() => Home.Object.Add(comment);

    protected override void Destroyed() => comment.Destroy();

    /// <summary>It makes room for open evidence.</summary>
    protected override void Frame()
    {
        var (right, low) = (Home.Evidence.isshow ? ItemBox.Breadth - 16 : 0, secondHintText.Content == "" ? 0 : SecondHintHeight + 6);
        hintText.Fill(IconSize + 16, 0, right, low);
        secondHintText.Bottom(SecondHintHeight, IconSize + 16, 8, right);
    }

    /// <summary>Another letter: what has helped before may help again.</summary>
    public static void AllowHelpAgain() => playerdata.seen.ExceptWith(HuntState.Plan.Comments.Where(comment => comment.Seeks).Select(comment => comment.Text));

    /// <summary>What there is to say from now on.</summary>
    /// <param name="secondHint">Below it, smaller.</param>
    public void Init(string hint, string secondHint = "")
    {
        secondHintText.Say(secondHint);
        icon.Object.Active = hint != "";
        if (hintText.Content != I18N.Say(hint))
        {
            hintText.Say(hint);
            hintText.Type(0.4f);
        }
        StopRoutines();
        comment.KillTweens();
        comment.FadeTo(0, 0.3f);
        Run(ShowComments());
    }

    Routine ShowComments()
    {
        while (true)
        {
            yield return 3 * (3 + 8 * Random.Shared.NextSingle());
            if (shareLeft() == 1 || playerdata.boomLastTime < MinSecondsLeft || TakeComment(isHelp: false) is not { Length: > 0 } next) continue;     // no clock runs, and there is nothing to be uneasy about
            ShowComment(next);
            yield return comment.FadeTo(1, 0.3f);
            yield return MathF.Max(MinCommentSeconds, I18N.ReadingTime(next));
            yield return comment.FadeTo(0, 0.3f);
        }
    }

    void ShowComment(string text)
    {
        comment.Layer = Conversation.IsUnderWay ? Above.Lesson : Above.Remark;
        commentText.Say(text);
        var width = MathF.Max(TextLayout.Advance(commentText.Content, commentText.Style), TextLayout.Advance(callerName.Content, callerName.Style)) + TextLeft + 24;
        var corner = FreeCorner.For(width, CommentHeight, HomeScene.Bar);        // whoever talks meanwhile has a black bar there
        comment.Pin(corner.Side.X, corner.Side.Y).At(corner.Place.X, corner.Place.Y, width, CommentHeight);
    }

    /// <summary>What helps somebody who gets no further; "" when all of it has been said.</summary>
    public string TakeHelp() => TakeComment(isHelp: true);

    /// <summary>What fits the time that is left, and hasn't been said yet.</summary>
    string TakeComment(bool isHelp)
    {
        var band = 3 * Array.FindIndex(bandLimits, least => shareLeft() >= least);
        HuntComment[] unused = [.. HuntState.Plan.Comments[band..(band + 3)].Where(comment => !playerdata.seen.Contains(comment.Text) && comment.Seeks == isHelp)];
        if (unused.Length == 0) return "";
        var next = unused[Random.Shared.Next(unused.Length)];
        playerdata.seen.Add(next.Text);
        return next.Text;
    }
}
