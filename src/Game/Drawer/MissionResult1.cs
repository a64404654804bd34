using static Game.Theme;

namespace Game;

/// <summary>A news report on the case, with comments of readers and rising numbers.</summary>
sealed class MissionResult1 : Broadcast, IKey
{
    const int MaxComments = 6;

    readonly ReportRow news;
    readonly SceneObject comments = Group("news_comment");
    readonly Text shareCounter = MakeCounter(), likeCounter = MakeCounter(), readCounter = MakeCounter();
    readonly Text keyHint = OneLine("^news_key", Body, Lamp, TextAlign.Center);
    readonly HoldJump skipBar;

    /// <summary>True while the finished report waits for a key, which then shows what the case has revealed.</summary>
    public bool isend { get; private set; }

    [Template("Dialog/missionResult1"), Sample(Chapter = "110003", After = 14)]
    static SceneObject Look() => new MissionResult1(SampleNews());

    MissionResult1(ReportRow news)
    {
        this.news = news;
        skipBar = new(() => StopToResult(byPlayer: true));
        comments.ClipChildren();
        var figures = Row(40,
            MakeFigure("^news_reads", readCounter),
            MakeFigure("^news_likes", likeCounter),
            MakeFigure("^news_shares", shareCounter));
        Build(
            figures.FromTopRight(40, 14, 0, 76),
            new Exp().FromBottomLeft(40, Scenery.BarHeight + 24, 300, 92),
            comments.FromBottomRight(40, Scenery.BarHeight + 20, 620, 250),
            keyHint.AlongBottom(bottom: Scenery.BarHeight + 30, height: 40).Hide(),
            skipBar.FromTopLeft(40, 46, 300, 10));
        SetNews(news.imgTitle, news.content, "News/" + news.newsImg);
    }

    static Text MakeCounter()
    {
        var number = OneLine("0", Title, Ink, TextAlign.Right, bold: true);
        number.Object.With(new JumpNumber());
        return number;
    }

    static SceneObject MakeFigure(string name, Text number) => Group("figure",
        number.AlongTop(height: 40),
        OneLine(name, Small, Soft, TextAlign.Right).AlongBottom(height: 30)).At(0, 0, 130, 76);

    /// <summary>Lets comments appear, and the numbers of shares, likes and reads rise while the report runs.</summary>
    protected override void ReadingBegan(float time)
    {
        Run(ShowComment(news.commentInfo.Split(';')));
        var foundPercent = FoundPercent();
        var shares = SharesFor(foundPercent, int.Parse(Chapter.Current.Code));
        var likes = shares * RandomFactor() * 5;
        var reads = likes * RandomFactor() * 6;
        CountUp(shareCounter, shares);
        CountUp(likeCounter, likes);
        CountUp(readCounter, reads);

        // Ends a second before the report.
        void CountUp(Text counter, float figure) => counter.Object.Get<JumpNumber>()!.StartJump((int)figure, time - 1);
    }

    static float RandomFactor() => RandomSource.Shared.Next(95, 106) / 100f;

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
            var box = MakeComment(texts[i]);
            comments.Add(box.FromBottomLeft(0, 0, 620, 0));
            Stage.Current.Arrange();        // measures the new comment
            foreach (var older in comments.Children.Where(other => other != box))
                older.MoveYTo(older.Y + box.Height + 10, 0.3f);
            box.FadeIn(0.3f);
            yield return 0.8f;
            if (comments.Children.Count > MaxComments) comments.Children[0].Destroy();
        }
    }

    static SceneObject MakeComment(string text)
    {
        var isPlain = RandomSource.Shared.Next(10) <= 5;
        var color = isPlain ? Ground.WithAlpha(215) : Accent.Mix(Ground, 0.75f);
        return Group("comment_box", Paragraph(text, Small, Ink))
            .With(new Panel { Color = color, Radius = 10, TakesPointer = false })
            .With(new LayoutGroup { Stretches = true, Left = 16, Right = 16, Top = 8, Bottom = 10 });
    }

    /// <param name="byPlayer">True if the player has held a key to skip the report: what follows then shows at once.</param>
    void StopToResult(bool byPlayer)
    {
        StopVideo();
        skipBar.Object.Active = false;
        if (byPlayer)
        {
            SwitchToFindings();
            return;
        }
        isend = true;       // the next key shows the findings
        keyHint.Object.Active = true;
    }

    protected override void NewsEnd() => StopToResult(byPlayer: false);

    /// <summary>Shows what the case has revealed in place of the comments.</summary>
    void SwitchToFindings()
    {
        isend = false;      // no longer waits for a key
        keyHint.Object.Active = false;
        comments.Active = false;
        ShowFindings();
    }

    protected override void Replay()
    {
        skipBar.Object.Active = true;
        base.Replay();
    }

    bool IKey.Takes(Key key) => key != Key.Escape;

    void IKey.KeyDown(Key key)
    {
        if (isend) SwitchToFindings();
    }

    // --- samples -----------------------------------------------------------------------------------------------

    /// <summary>An article of this chapter, with comments from Toothbook.</summary>
    static ReportRow SampleNews()
    {
        var chapter = Chapter.Current.Code;
        var article = Tables.Articles.Values.First(article => article.eventid.ToString() == chapter && HasPicture(article));
        var comments = Tables.Comments.Values.Where(comment => comment.eventid.ToString() == chapter).Take(8);
        return new()
        {
            title = article.title,
            content = article.FirstParagraph,
            imgTitle = article.title,
            newsImg = article.picname.TrimStart('#'),
            commentInfo = string.Join(';', comments.Select(comment => comment.content)),
        };

        static bool HasPicture(ArticleRow article) => article.picname is not ("#0" or "");
    }

    [Sample(":over", Chapter = "110003", After = 2)]
    static void Over()
    {
        var report = Windows.Open<MissionResult1>();
        Samples.Wait(2);
        report.StopToResult(byPlayer: true);
    }
}

/// <summary>A bar that fills while any key or button is held.</summary>
sealed class HoldJump : Component
{
    const float FillPerSecond = 1, Full = 0.98f;

    readonly Meter bar = Meter(10, color: Lamp);
    readonly Action onFull;

    public HoldJump(Action onFull)
    {
        this.onFull = onFull;
        Object.Alpha = 0;
        this.WithChildren(bar.Fill());
    }

    protected override void Frame()
    {
        var holds = Stage.Current.Input.AnyHeld;
        Object.Alpha = holds ? 1 : 0;
        bar.Level = holds ? bar.Level + FillPerSecond * Clock.Delta : 0;
        if (bar.Level >= Full) onFull();
    }
}
