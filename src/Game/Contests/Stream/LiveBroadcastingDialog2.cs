using System.Globalization;
using Data;
using Engine;

namespace Game;

/// <summary>
/// The stage of the live show: ORZ in his room, whoever wishes for something beside him, and across the picture what thousands write.
/// Large it is all there is; small it goes on at the edge of the desk, behind the tools.
/// </summary>
sealed partial class LiveBroadcastingDialog2 : Component
{
    // ORZ's moods, by the states of his face
    internal const int Idle = 0, Speaking = 1, Flustered = 2, Caught = 3, Happy = 4, Peeking = 5, Asked = 7;

    const float MinTime = 0.2f, CommentEvery = 0.5f, SmallEvery = 3, Pace = 126, PeekFirst = 1, PeekEvery = 15, CountEvery = 3;
    const int Burst = 12, BurstRest = 6, Most = 2;
    static readonly int[] pgroup = [0, 7, 16, 12, 17, 15, 6, 1, 8, 11, 10, 9, 3, 13, 14, 5, 2, 4];      // lanes, in their order; a high picture has more

    bool iscanpeek;
    int awake = 4012;
    double lastComment;
    readonly Dictionary<string, int> written = [];
    float aside;

    internal Show Show { get; set; } = null!;

    /// <summary>The audience's mood: the list from which comments are taken.</summary>
    internal string Mood { get; set; } = "";

    /// <summary>It takes the whole screen.</summary>
    public bool ismax { get; private set; } = true;

    protected override void Created() => Object.Layer = Above.Stage;

    /// <summary>The evidence box pushes it aside.</summary>
    protected override void Frame()
    {
        if (aside > 0 && size == 0) PushWindows();
        if (gameManager.homeScene!.Evidence.Shown == aside) return;
        aside = gameManager.homeScene.Evidence.Shown;
        Place();
    }

    /// <summary>On a wide screen there is room for all, once the windows stand further to the left.</summary>
    void PushWindows()
    {
        var middle = Stage.Current.Root.Size.X / 2;
        foreach (var window in gameManager.homeScene!.dialogtool.Children.Select(o => o.Get<CustomDialog>()).OfType<CustomDialog>())
        {
            var x = content.X - Gap - window.width / 2 - middle;
            var left = x - window.width / 2 + middle - (ItemBox.Breadth - aside);       // when the box is wholly open
            if (x < window.Home.X && left >= HomeScene.Dock) window.GiveWay(x);
        }
    }

    protected override void Enabled() => Stage.Current.Resized += Place;
    protected override void Disabled() => Stage.Current.Resized -= Place;

    protected override void Started()
    {
        Place();
        Repeat(CommentEvery, CommentEvery, AddDanmu);
        Repeat(PeekFirst, PeekEvery, () => { if (iscanpeek) Run(PeekComputer()); });
        Repeat(CountEvery, CountEvery, () => ShowAwake(awake + Random.Shared.Next(-2, 8)));
    }

    // --- large and small ---------------------------------------------------------------------------------------

    internal Tween Grow() => Min(true);
    internal Tween Shrink() => Min(false);

    Tween Min(bool large)
    {
        if (ismax == large) return Tween.Value(Object, 0, 0, 0, _ => { });
        ismax = large;
        if (large) gameManager.homeScene!.Evidence.HideAll();
        Object.Layer = large ? Above.Stage : null;
        comments.Object.DestroyChildren();
        var from = size;
        return Tween.Value(Object, from, large ? 1 : 0, MinTime, to => { size = to; Place(); }).Then(() => fansScrollRect.ScrollTo(float.MaxValue, 0));
    }

    // --- ORZ ---------------------------------------------------------------------------------------------------

    internal void PlayOrzAnimation(int mood)
    {
        iscanpeek = mood == Idle || iscanpeek && mood == Peeking;
        img_man.SetState(mood == Idle && LiveStream.IsLast ? Asked : mood);
    }

    /// <summary>He looks at what the player writes to him.</summary>
    Routine PeekComputer()
    {
        PlayOrzAnimation(Peeking);
        yield return 1;
        if (iscanpeek) PlayOrzAnimation(Idle);
    }

    // --- what people write -------------------------------------------------------------------------------------

    void AddDanmu()
    {
        // In the small picture there is less room.
        if (!ismax && Clock.Now < lastComment + SmallEvery) return;
        lastComment = Clock.Now;
        if (!leftpanel.Active || !Show.Comments.TryGetValue(Mood, out var comments)) return;
        // Now and then nobody writes.
        if (Random.Shared.Next(comments.Length + 1) is var next && next == comments.Length) return;
        var comment = comments[next];
        if (!IsOfCrowd(comment))
        {
            // One person answers the other, and nobody says anything three times.
            comment = comments.Where(comment => !IsOfCrowd(comment)).MinBy(comment => written.GetValueOrDefault(comment.Text))!;
            if (written.GetValueOrDefault(comment.Text) == Most) return;
            written[comment.Text] = written.GetValueOrDefault(comment.Text) + 1;
        }
        if (comment.IsBurst) Run(ManyDanmus(comment.Text)); else Fly(comment.Text);

        bool IsOfCrowd(ShowComment comment) => comments.Count(other => other == comment) > 1;
    }

    /// <summary>Everybody writes the same.</summary>
    Routine ManyDanmus(string key)
    {
        for (var i = 0; i < Burst; i++)
        {
            Fly(key);
            yield return 0.2f;
        }
        yield return 1;
        for (var i = 0; i < BurstRest; i++)
        {
            Fly(key);
            yield return 0.1f;
        }
    }

    void Fly(string key) => comments.Fly(Comment(key), way => way / Pace);

    void ShowAwake(int count)
    {
        awake = count;
        txt_awake.Say(() => I18N.Say("^live_awake", count.ToString(I18N.IsChinese ? "0" : "N0", CultureInfo.InvariantCulture)));
    }

    // --- the fan who wishes ------------------------------------------------------------------------------------

    internal FansItem AddFansItem(string text, bool atOnce = false)
    {
        var row = FansItem.Make(Avatar);
        row.Words.Say(text);
        return Write(row, atOnce);
    }

    /// <summary>The wish itself.</summary>
    internal FansItem AddQuestion(Wish wish, bool atOnce)
    {
        var row = FansItem.Make(Avatar);
        row.Words.Say(() => Question(wish));
        return Write(row, atOnce);
    }

    internal static string Question(Wish wish) => I18N.Say("^live_question", I18N.Say(wish.Question));

    static string Avatar => gameManager.dataManager.dic31.GetValueOrDefault(LiveStream.OnAir!.Wish.Person)?.photo ?? "";

    FansItem Write(FansItem row, bool atOnce)
    {
        fanscontent.Add(row);
        row.Init(atOnce);
        Stage.Current.Arrange();
        fansScrollRect.ScrollTo(float.MaxValue, atOnce ? 0 : 1);
        return row;
    }

    /// <summary>What the fan has said slides out, the last row first.</summary>
    internal Routine ClearFans()
    {
        yield return 0.5f;
        foreach (var row in fanscontent.Children.Reverse().Select(o => o.Get<FansItem>()).OfType<FansItem>().ToArray())
        {
            row.MoveLeft();
            yield return 0.1f;
        }
        yield return 0.5f;
    }
}
