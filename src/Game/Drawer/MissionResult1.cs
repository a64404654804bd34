using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A news report on the case, with comments of readers and rising numbers.</summary>
sealed class MissionResult1 : Broadcast, IKey
{
    const int MaxComments = 6;

    readonly SceneObject comments = Group("news_comment");
    readonly Text txt_send = MakeCounter(), txt_good = MakeCounter(), txt_hot = MakeCounter(), txt_anykey = Label("^news_key", Body, Lamp, TextAlign.Center, wrap: false);
    readonly HoldJump holdjump;
    ReportRow news = null!;

    /// <summary>True while the finished report waits for a key, which then shows what the case has revealed.</summary>
    public bool isend { get; private set; }

    MissionResult1() => holdjump = new(() => StopToResult(byPlayer: true));

    [Sample(Chapter = "110003", After = 14)]
    static void Sample() => Windows.Open<MissionResult1>(screen => screen.NewsComment(SampleNews()));

    [Sample(":over", Chapter = "110003", After = 2)]
    static void Over()
    {
        Sample();
        Samples.Wait(2);
        Windows.Find<MissionResult1>()!.StopToResult(byPlayer: true);
    }

    /// <summary>An article of this chapter, with comments from Toothbook.</summary>
    internal static ReportRow SampleNews()
    {
        var article = Tables.Articles.Values.First(article => article.eventid.ToString() == Chapter.Current.Code && article.picname is not ("#0" or ""));
        var comments = Tables.Comments.Values.Where(comment => comment.eventid.ToString() == Chapter.Current.Code).Take(8).Select(comment => comment.content);
        return new() { title = article.title, content = article.FirstParagraph, imgTitle = article.title, newsImg = article.picname.TrimStart('#'), commentInfo = string.Join(';', comments) };
    }

    [Template("Dialog/missionResult1")]
    static SceneObject Look()
    {
        var screen = new MissionResult1();
        screen.comments.ClipChildren();
        return screen.Build(
            Row(40,
                MakeFigure("^news_reads", screen.txt_hot),
                MakeFigure("^news_likes", screen.txt_good),
                MakeFigure("^news_shares", screen.txt_send)).FromTopRight(40, 14, 0, 76),
            new Exp().FromBottomLeft(40, Scenery.BarHeight + 24, 300, 92),
            screen.comments.FromBottomRight(40, Scenery.BarHeight + 20, 620, 250),
            screen.txt_anykey.AlongBottom(bottom: Scenery.BarHeight + 30, height: 40).Hide(),
            screen.holdjump.FromTopLeft(40, 46, 300, 10));
    }

    static Text MakeCounter()
    {
        var number = Label("0", Title, Ink, TextAlign.Right, bold: true, wrap: false);
        number.Object.With(new JumpNumber());
        return number;
    }

    static SceneObject MakeFigure(string name, Text number) => Group("figure",
        number.AlongTop(height: 40),
        Label(name, Small, Soft, TextAlign.Right, wrap: false).AlongBottom(height: 30)).At(0, 0, 130, 76);

    public void NewsComment(ReportRow news)
    {
        this.news = news;
        SetNews(news.imgTitle, news.content, "News/" + news.newsImg);
    }

    protected override void ReadingBegan(float time)
    {
        Run(ShowComment(news.commentInfo.Split(';')));
        var foundPercent = FoundPercent();
        var shares = SharesFor(foundPercent, int.Parse(Chapter.Current.Code));
        var likes = shares * RandomFactor() * 5;
        var reads = likes * RandomFactor() * 6;
        CountUp(txt_send, shares);
        CountUp(txt_good, likes);
        CountUp(txt_hot, reads);

        // Ends a second before the report.
        void CountUp(Text counter, float figure) => counter.Object.Get<JumpNumber>()!.StartJump((int)figure, time - 1);
    }

    static float RandomFactor() => RandomSource.Shared.Next(95, 106) / 100f;

    /// <summary>The share of the chapter's clues that the player has found, in percent.</summary>
    static float FoundPercent() =>
        100f * playerdata.itemlist.Count / gameManager.dataManager.GetAllItems(Chapter.Current.Code).Count;

    /// <summary>How often the report is shared: more often in later chapters, and if the player has found more.</summary>
    /// <param name="found">Share of the clues that were found, in percent.</param>
    internal static float SharesFor(float found, int chapter)
    {
        var chapterNumber = chapter - 110000;       // 3 for 110003
        return found * 0.4f * (chapterNumber * 2 + RandomSource.Shared.Next(95, 106));
    }

    /// <summary>Adds a comment every few seconds. It pushes the others up, and the oldest disappears.</summary>
    Routine ShowComment(string[] texts)
    {
        for (var i = 0; ; i = (i + 1) % texts.Length)
        {
            yield return 2;
            var words = Paragraph(texts[i], Small, Ink);
            var isPlain = RandomSource.Shared.Next(10) <= 5;
            var box = new Panel { Color = isPlain ? Ground.WithAlpha(215) : Accent.Mix(Ground, 0.75f), Radius = 10, TakesPointer = false }.Name("comment_box")
                .Object.With(new LayoutGroup { Stretches = true, Left = 16, Right = 16, Top = 8, Bottom = 10 }).WithChildren(words).FromBottomLeft(0, 0, 620, 0);
            comments.Add(box);
            Stage.Current.Arrange();        // measures the new comment
            foreach (var older in comments.Children) if (older != box) older.MoveYTo(older.Y + box.Height + 10, 0.3f);
            box.Alpha = 0;
            box.FadeTo(1, 0.3f);
            yield return 0.8f;
            if (comments.Children.Count > MaxComments) comments.Children[0].Destroy();
        }
    }

    /// <param name="byPlayer">True if the player has held a key to skip the report: what follows then shows at once.</param>
    void StopToResult(bool byPlayer)
    {
        StopVideo();
        holdjump.Object.Active = false;
        if (byPlayer) SwitchToFindings();
        else
        {
            isend = true;       // the next key shows the findings
            txt_anykey.Object.Active = true;
        }
    }

    protected override void NewsEnd() => StopToResult(byPlayer: false);

    /// <summary>Shows what the case has revealed in place of the comments.</summary>
    void SwitchToFindings()
    {
        isend = false;      // no longer waits for a key
        txt_anykey.Object.Active = false;
        comments.Active = false;
        ShowFindings();
    }

    protected override void Replay()
    {
        holdjump.Object.Active = true;
        base.Replay();
    }

    bool IKey.Takes(Key key) => key != Key.Escape;

    void IKey.KeyDown(Key key)
    {
        if (isend) SwitchToFindings();
    }
}

/// <summary>A bar that fills while any key or button is held.</summary>
sealed class HoldJump : Component
{
    const float FillPerSecond = 1, Full = 0.98f;

    readonly Meter img_loadline = Meter(10, color: Lamp);
    readonly Action onFull;

    public HoldJump(Action onFull)
    {
        this.onFull = onFull;
        Object.Alpha = 0;
        this.WithChildren(img_loadline.Fill());
    }

    protected override void Frame()
    {
        var holds = Stage.Current.Input.AnyHeld;
        Object.Alpha = holds ? 1 : 0;
        img_loadline.Level = holds ? img_loadline.Level + FillPerSecond * Clock.Delta : 0;
        if (img_loadline.Level >= Full) onFull();
    }
}
