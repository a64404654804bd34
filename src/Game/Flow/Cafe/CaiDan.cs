using static Game.SceneryMotion;
using static Game.Scenery;

namespace Game;

/// <summary>The film after the last chapter, in a café at night: a figure with a ring for a face reads the paper.</summary>
public sealed class CaiDan : Component
{
    /// <summary>Number of the question among the chapter's voice clips.</summary>
    const int QuestionClip = 70;

    const float FadeTime = 2, AnswerTime = 10;

    const string JobOffer = "post";

    /// <summary>Y of the table's edge in the drawing.</summary>
    const float TableEdge = 878;

    /// <summary>Number of drawings of the arm, from behind the table to the lantern.</summary>
    const int ArmDrawings = 12;

    /// <summary>The newspaper's articles in reading order. The first two report the ending that the player has reached.</summary>
    static string[] Articles => HuntState.IsHiddenLampSealed ? ["good1", "good2", JobOffer] : ["bad1", "bad2", JobOffer];

    readonly SceneObject black = FillScreen(SKColors.Black);
    readonly SceneObject question = Subtitle("^cafe_question"), answer = Subtitle("^cafe_answer");

    // The room.
    readonly SceneObject eyes = Piece("Cafe/eyes");
    readonly Scenery room;

    // The newspaper on the table.
    readonly SceneObject hand = Piece("Cafe/hand");
    readonly Scenery table;

    /// <summary>Pages of the newspaper that aren't turned yet, each with its back, in the order in which they are read.</summary>
    readonly Queue<(SceneObject Front, SceneObject Back)> pages = [];

    // The figure from nearby, behind the newspaper.
    readonly SceneObject nearEyes = Piece("Cafe/eyes", 1280, 309, 142), ring = Piece("Cafe/ring"), paper = Piece("Cafe/paper");
    readonly SceneObject flame = Piece("Cafe/flame"), lamp = Piece("Cafe/lamp"), litCard = Piece("Cafe/card*");
    readonly SceneObject[] reachingArm = [.. Enumerable.Range(1, ArmDrawings).Select(step => Piece($"Cafe/arm{step}").Hide())];
    readonly Scenery face;

    // The street in front of the café.
    readonly Scenery street;
    readonly LastCard lastCard;

    readonly ClickPass skipButton;
    bool isLeaving, waitsForPress;

    [Sample("Scene/caidan:plain", Chapter = "110005", After = 18)]
    static void OtherEnding()
    {
        playerdata.completeHideGame = false;
        Stage.Current.Load("caidan");
    }

    [Template("Scene/caidan"), Sample(Chapter = "110005", After = 6)]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        return new CaiDan();
    }

    CaiDan()
    {
        room = new(Piece("Cafe/room"), Steam(1588, 762, 90), eyes);
        table = new(Piece("Cafe/table"), MakeNewspaper().Fill(), hand);
        face = MakeFace();
        street = new(Piece("Cafe/street"), Piece("Cafe/inside")) { ZoomCenter = 690, Foreground = [new Snow().Fill()] };
        lastCard = new LastCard { page5 = street };        // the scene that it zooms in on
        skipButton = new ClickPass(skip: () => LeaveOnce(OpenTitle));
        var noise = new TvNoise();
        noise.Object.Alpha = 0.4f;
        Object.Fill().With(lastCard).WithChildren(
            room,
            table.Hide(),
            face.Hide(),
            street.Hide(),
            noise.Fill(),
            black,
            question,
            answer);
    }

    Scenery MakeFace()
    {
        reachingArm[0].Active = true;
        foreach (var light in new[] { ring, flame, lamp, litCard }) light.Alpha = 0;
        return new(
            Piece("Cafe/face"),
            PutBehindTable(reachingArm),
            lamp,
            Piece("Cafe/head"),
            nearEyes,
            ring,
            PutBehindTable(paper),
            Piece("Cafe/card_dark"),
            litCard,
            flame);
    }

    /// <summary>Groups pieces that lie behind the table: they are clipped at its edge.</summary>
    static SceneObject PutBehindTable(params SceneObject[] pieces)
    {
        var spaceAboveEdge = Group("behind", pieces).AlongTop(height: TableEdge);
        spaceAboveEdge.ClipChildren();
        return spaceAboveEdge;
    }

    /// <summary>Makes the pages, on top of the newspaper that is drawn on the table.</summary>
    SceneObject MakeNewspaper()
    {
        foreach (var article in Articles)
        {
            var front = MakePage(article);
            var back = Piece("Cafe/back").WithPivot(1, 0.5f);
            back.Scale = new(0, 1);     // invisible until the page is turned
            pages.Enqueue((front, back));
        }
        // The last object is drawn on top. That has to be the page that is read first.
        var fronts = pages.Select(page => page.Front).Reverse();
        var backs = pages.Select(page => page.Back).Reverse();
        return Group("newspaper", [.. fronts, .. backs]);
    }

    static SceneObject MakePage(string article)
    {
        SceneObject page = new Panel { Color = new(0xFFEDE9DD), Shadow = 12, TakesPointer = false };
        page.ClipChildren();
        return page.WithChildren(MakeArticle(article)).InDrawing(1280, 540, 792, 820).WithPivot(0, 0.5f);
    }

    static SceneObject MakeArticle(string name)
    {
        var dateLine = name == JobOffer ? "^cafe_posts" : "^cafe_date";      // the date with "Situations vacant" or the reporter
        var title = new ProofLine(ProofKind.Title, "^cafe_" + name, dateLine);
        var text = new ProofLine(ProofKind.Text, $"^cafe_{name}_text");
        var article = new ProofPaper(PaperKind.News, [title, text]);
        var print = Print.Make(article, breadth: 494, size: 26).Pin(0.5f, 1);
        print.Scale = new(1.5f);        // enlarges the margins and rules, too
        return print;
    }

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        gameManager.soundManager.PlayBackgroundLoop(Sounds.NightCafe);
        Object.Add(skipButton);
        Run(Play());
    }

    void OpenTitle() => gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));

    protected override void Destroyed() => gameManager.soundManager.StopLoop();

    Routine Play()
    {
        yield return ShowRoom();
        yield return room.FadeToPlace(table, black, FadeTime);
        yield return ReadNewspaper();
        yield return table.FadeToPlace(face, black, FadeTime);
        yield return ShowFace();
        yield return face.FadeToPlace(street, black, FadeTime);
        yield return ShowAnswer();
        ShowLastCard();
    }

    Routine ShowRoom()
    {
        room.Prepare(zoom: 1);
        black.FadeTo(0, FadeTime);
        yield return 3.5f;
        yield return Blink(eyes);
        yield return 2.5f;
        yield return Blink(eyes);
        yield return 1;
    }

    Routine ReadNewspaper()
    {
        foreach (var article in Articles)
        {
            yield return I18N.ReadingTime($"^cafe_{article}_text");
            var isLastPage = article == JobOffer;
            if (!isLastPage) yield return TurnPage();
        }
    }

    /// <summary>The figure lowers the newspaper, asks its question and lights the lamp.</summary>
    Routine ShowFace()
    {
        yield return 1;
        yield return paper.MoveYTo(paper.Y - 900, 1.2f).With(Eases.InOutQuad);
        yield return 0.5f;
        yield return AskQuestion();
        yield return LightLamp();
        yield return 4.3f;
    }

    /// <summary>Shows the answer for some seconds. From now on a press anywhere leads on.</summary>
    Routine ShowAnswer()
    {
        yield return 2.5f;
        yield return answer.FadeTo(1, 0.4f);
        skipButton.Object.Destroy();
        waitsForPress = true;
        yield return AnswerTime;
    }

    static Routine Blink(SceneObject eyes)
    {
        yield return eyes.ScaleTo(x: 1, y: 0.1f, time: 0.1f);
        yield return eyes.ScaleTo(scale: 1, time: 0.12f);
    }

    /// <summary>Turns the top page of the newspaper. The hand follows its edge.</summary>
    Routine TurnPage()
    {
        var page = pages.Dequeue();
        var (x, y) = (hand.X, hand.Y);
        yield return hand.MoveTo(x - 80, y - 20, 0.5f).With(Eases.InOutQuad);
        gameManager.soundManager.PlaySound("film/page");
        hand.MoveTo(x - 760, y + 60, 0.7f).With(Eases.InOutQuad);
        yield return page.Front.ScaleTo(x: 0, y: 1, time: 0.45f).With(Eases.InCubic);
        yield return page.Back.ScaleTo(x: 1, y: 1, time: 0.35f).With(Eases.OutQuad);
        yield return hand.MoveTo(x, y, 0.8f).With(Eases.InOutQuad);
    }

    /// <summary>Plays the question while the ring pulses.</summary>
    Routine AskQuestion()
    {
        var clipLength = gameManager.soundManager.PlayVoice(Chapter.Current.Code, QuestionClip);
        question.Alpha = 1;
        var pulse = Tween.Value(ring, 0.4f, 1, 0.22f, alpha => ring.Alpha = alpha).Loop(backAndForth: true);
        yield return Math.Max(3, clipLength);
        pulse.Kill();
        ring.FadeTo(0, 0.2f);
        yield return Blink(nearEyes);
        question.Alpha = 0;
        yield return 1;
    }

    /// <summary>An arm reaches for the lantern, lights it and draws back.</summary>
    Routine LightLamp()
    {
        yield return PlayArm(reachingArm);
        yield return 0.3f;
        gameManager.soundManager.PlaySound(Sounds.Lighter);
        yield return 0.3f;
        yield return flame.FadeTo(1, 0.15f);
        yield return 0.8f;
        gameManager.soundManager.StopLoop();
        gameManager.musicManager.PlayMusicLoop(Tracks.NightPorter, startsDucked: false);
        litCard.FadeTo(1, 1.2f);
        yield return lamp.FadeTo(1, 1.2f);
        flame.FadeTo(0, 0.15f);
        yield return PlayArm(reachingArm.Reverse());
    }

    /// <summary>Shows the drawings of the arm one after the other.</summary>
    static Routine PlayArm(IEnumerable<SceneObject> arm)
    {
        foreach (var step in arm)
        {
            foreach (var other in arm) other.Active = other == step;
            yield return 0.04f;
        }
    }

    protected override void Frame()
    {
        if (waitsForPress && Stage.Current.Input.AnyPress) ShowLastCard();
    }

    void ShowLastCard() => LeaveOnce(() =>
    {
        answer.FadeTo(0, 0.4f);
        lastCard.Bigger();
    });

    /// <summary>Ends the film and saves that it was seen. Later calls are ignored.</summary>
    void LeaveOnce(Action next)
    {
        if (isLeaving) return;
        isLeaving = true;
        StopRoutines();
        Chapter.ResetClock();       // marks the film as seen
        gameManager.saveManager.SavePlayerData();
        next();
    }
}
