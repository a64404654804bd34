namespace Game;

/// <summary>A call with pictures of the news, which fly in over the caller. The player can ask to hear them again.</summary>
sealed class NewsCall : Component, ICueListener
{
    const string EndPictures = "tell away";
    const float LargeScale = 1.2f, FlyTime = 0.5f;

    static readonly (float X, float Y)[] places = [(-433, 248), (534, 236), (-444, -150), (297, -144)];

    readonly SceneObject backdrop = Block(SKColors.Black.WithAlpha(215));
    readonly SceneObject[] newsPictures;

    /// <param name="mail">The letter with the task, which comes after the call.</param>
    public static VideoDialog Open(string mail = "")
    {
        var news = Tables.Articles.Values.Where(HasPicture).DistinctBy(news => news.picname).Take(places.Length).ToArray();
        var firstCall = Talks.FindByFile("videoDialog110000")!;
        Consequence[] after = mail == "" ? [] : ["task"];       // "task" sends the letter named in Mail
        // With its Id, Summary or End, this call would count as the first one again.
        var talk = firstCall with
        {
            Id = "",
            Summary = "",
            End = [],
            Lines = InsertHeadlines(firstCall.Lines, news),
            SilentLineSeconds = 3,
            After = after,
            Mail = mail,
        };
        var call = VideoDialog.Open(talk, "newsCall", Home.WindowLayer);
        var pictures = new NewsCall(news);
        call.Object.Add(pictures.Fill());
        pictures.Object.Index = 2;      // over the caller, below the subtitles
        return call;

        static bool HasPicture(ArticleRow news) => news.picname.Ids().Length > 0;
    }

    NewsCall(ArticleRow[] news)
    {
        newsPictures = [.. news.Select(MakePicture)];
        backdrop.Alpha = 0;
        this.WithChildren(backdrop.Fill().Hide());
        this.WithChildren(newsPictures);
    }

    static SceneObject MakePicture(ArticleRow news, int i)
    {
        var photo = Picture("News/" + news.picname.Ids()[0], Framing.Cover);
        var tilt = i % 2 == 0 ? -1.5f : 1.5f;
        var picture = Snapshot(photo, tilt, border: 10).Name("img_news" + i);
        picture.Scale = default;        // invisible until it flies in
        return picture.At(0, 40, 460, 300);
    }

    // --- the talk ----------------------------------------------------------------------------------------------

    /// <summary>The lines of the first call, with the headlines after the sixth, and one more reply to hear them again.</summary>
    static TalkLine[] InsertHeadlines(TalkLine[] first, ArticleRow[] news)
    {
        TalkLine[] headlines = [.. news.Select(ReadHeadline)];
        var (greeting, afterHeadlines, question) = (first[..6], first[6..^1], first[^1]);
        // Both lines that can follow the headlines take the pictures away. After a replay that is the question.
        afterHeadlines[0] = afterHeadlines[0] with { Effect = EndPictures };
        question = WithReplay(question with { Effect = EndPictures }, headlines);
        return [.. greeting, .. headlines, .. afterHeadlines, question];

        static TalkLine ReadHeadline(ArticleRow news, int i)
        {
            const int noClip = -1;
            return new(news.title, SpriteAnimation.Speak, noClip, Replies: [], Effect: $"tell picture {i}");
        }
    }

    /// <summary>Adds a reply with which the player hears the headlines again, and then the question.</summary>
    static TalkLine WithReplay(TalkLine question, TalkLine[] headlines)
    {
        var replay = new TalkLine[headlines.Length + 1];
        question = question with { Replies = [.. question.Replies, new("^newscall_again", replay)] };
        // Filled only now, because it ends with the question that contains it.
        headlines.CopyTo(replay, 0);
        replay[^1] = question;
        return question;
    }

    // --- the pictures ------------------------------------------------------------------------------------------

    void ICueListener.OnCue(Cue cue, int number)
    {
        if (cue == Cue.Picture) FlyIn(number);
        else Run(FlyAway());
    }

    /// <summary>Brings a picture to the middle, and moves the one before to its place.</summary>
    void FlyIn(int number)
    {
        if (number == 0)
        {
            StopRoutines();     // FlyAway may still run from an earlier round, and would hide the backdrop at its end
            backdrop.Active = true;
            backdrop.FadeTo(1, FlyTime);
        }
        newsPictures[number].ToFront();
        newsPictures[number].At(0, 40);
        newsPictures[number].ScaleTo(LargeScale, FlyTime);
        if (number > 0) MoveToPlace(number - 1);
    }

    void MoveToPlace(int number)
    {
        newsPictures[number].ScaleTo(1, FlyTime);
        newsPictures[number].MoveTo(places[number].X, places[number].Y, FlyTime);
    }

    Routine FlyAway()
    {
        foreach (var picture in newsPictures)
        {
            picture.ScaleTo(0, FlyTime);
            picture.MoveTo(0, 0, FlyTime);
        }
        yield return backdrop.FadeTo(0, FlyTime);
        backdrop.Active = false;
    }

    [Sample("Talk/newsCall", After = 1)]
    static void Sample()
    {
        var call = Open();
        var lastPicture = call.Object.Find("img_news3")!;
        // Clicks through the call until the last picture flies in, which lets it grow.
        for (var second = 0; second < 60 && lastPicture.Scale.X == 0; second++)
        {
            Samples.Wait(1);
            if (call.Object.Find("reply0") is { ActiveInTree: true } reply) reply.Get<Button>()!.Press();
            else call.ClickZimu();      // the next line
        }
    }
}
