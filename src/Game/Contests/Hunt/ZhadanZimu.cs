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
    const float Comment = 3, Sign = 24, Left = Sign + 32, Tall = 68, Low = 26;

    /// <summary>Seconds that are left, at least, when she says something: later nobody reads it.</summary>
    const int Last = 15;

    /// <summary>How much of the time is left, at least, for each three of the comments.</summary>
    static readonly float[] bands = [0.8f, 0.5f, 0.3f, 0.1f, 0];

    readonly Text advice = Label("", Theme.Body, Brand.Ink), beside = Label("", Theme.Small, Brand.Soft), name = Words(VideoTip.Caller, Theme.Small, Brand.Soft), words = Label("", Theme.Body, Brand.Ink);
    readonly Image sign = Icon("search", Sign, Brand.Accent);
    readonly SceneObject comment;
    readonly Func<float> share;

    static HomeScene Home => gameManager.homeScene!;

    /// <param name="share">Of the time that is left; 1 while no clock runs.</param>
    public ZhadanZimu(Func<float> share)
    {
        this.share = share;
        this.Holds(sign.Pin(0, 0.5f).At(0, 0), advice, beside);
        comment = new Panel { Color = Brand.Sheet, Border = Brand.Line, Radius = 14, Shadow = 16 }.Name("comment")
            .Holds(Icon("comment", Sign, Brand.Soft).Pin(0, 0.5f).At(16, 0), name.Top(24, Left, 8, 8), words.Top(28, Left, 32, 8));
        (comment.TakesPointer, comment.Alpha) = (false, 0);
    }

    protected override void Created() => Home.Object.Add(comment);

    protected override void Destroyed() => comment.Destroy();

    /// <summary>It makes room for open evidence.</summary>
    protected override void Frame()
    {
        var (right, low) = (Home.Evidence.isshow ? ItemBox.Breadth - 16 : 0, beside.Content == "" ? 0 : Low + 6);
        advice.Fill(Sign + 16, 0, right, low);
        beside.Bottom(Low, Sign + 16, 8, right);
    }

    /// <summary>Another letter: what has helped before may help again.</summary>
    public static void Forget() => playerdata.seen.ExceptWith(HuntState.Plan.Comments.Where(comment => comment.Seeks).Select(comment => comment.Text));

    /// <summary>What there is to say from now on.</summary>
    /// <param name="also">Below it, smaller.</param>
    public void Init(string hint, string also = "")
    {
        beside.Say(also);
        sign.Object.Active = hint != "";
        if (advice.Content != I18N.Say(hint))
        {
            advice.Say(hint);
            advice.Type(0.4f);
        }
        StopRoutines();
        comment.KillTweens();
        comment.FadeTo(0, 0.3f);
        Run(Talk());
    }

    Routine Talk()
    {
        while (true)
        {
            yield return 3 * (3 + 8 * Random.Shared.NextSingle());
            if (share() == 1 || playerdata.boomLastTime < Last || Pick(seeks: false) is not { Length: > 0 } next) continue;     // no clock runs, and there is nothing to be uneasy about
            Show(next);
            yield return comment.FadeTo(1, 0.3f);
            yield return MathF.Max(Comment, I18N.ReadingTime(next));
            yield return comment.FadeTo(0, 0.3f);
        }
    }

    void Show(string text)
    {
        comment.Layer = Conversation.IsUnderWay ? Above.Lesson : Above.Remark;
        words.Say(text);
        var width = MathF.Max(TextLayout.Advance(words.Content, words.Style), TextLayout.Advance(name.Content, name.Style)) + Left + 24;
        var corner = FreeCorner.For(width, Tall, HomeScene.Bar);        // whoever talks meanwhile has a black bar there
        comment.Pin(corner.Side.X, corner.Side.Y).At(corner.Place.X, corner.Place.Y, width, Tall);
    }

    /// <summary>What helps somebody who gets no further; "" when all of it has been said.</summary>
    public string Help() => Pick(seeks: true);

    /// <summary>What fits the time that is left, and hasn't been said yet.</summary>
    string Pick(bool seeks)
    {
        var band = 3 * Array.FindIndex(bands, least => share() >= least);
        HuntComment[] left = [.. HuntState.Plan.Comments[band..(band + 3)].Where(comment => !playerdata.seen.Contains(comment.Text) && comment.Seeks == seeks)];
        if (left.Length == 0) return "";
        var next = left[Random.Shared.Next(left.Length)];
        playerdata.seen.Add(next.Text);
        return next.Text;
    }
}
