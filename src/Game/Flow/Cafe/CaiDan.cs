using Data;
using Engine;
using SkiaSharp;
using static Game.SceneryMotion;
using static Game.Scenery;

namespace Game;

/// <summary>The film after the last chapter, in a café at night: a figure with a ring for a face reads the paper, finds a post and asks a question. The last picture follows.</summary>
public sealed class CaiDan : Component
{
    /// <summary>Number of the question among the chapter's voice clips.</summary>
    const int QuestionClip = 70;

    const float FadeTime = 2, AnswerTime = 10;

    const string PostArticle = "post";

    /// <summary>Y of the table's edge in the drawing.</summary>
    const float TableEdge = 878;

    /// <summary>Number of drawings of the arm, from behind the table to the lantern.</summary>
    const int ArmDrawings = 12;

    /// <summary>Which ending the newspaper reports: the one that the player has reached.</summary>
    static string Ending => playerdata.completeHideGame ? "good" : "bad";

    readonly SceneObject black = FillScreen(SKColors.Black), question = Subtitle("^cafe_question"), answer = Subtitle("^cafe_answer");
    readonly SceneObject eyes = Piece("Cafe/eyes"), nearEyes = Piece("Cafe/eyes", 1280, 309, 142), ring = Piece("Cafe/ring");
    readonly SceneObject hand = Piece("Cafe/hand"), paper = Piece("Cafe/paper"), flame = Piece("Cafe/flame"), lamp = Piece("Cafe/lamp"), cardspawn = Piece("Cafe/card*");
    readonly SceneObject[] reachingArm = [.. Enumerable.Range(1, ArmDrawings).Select(step => Piece($"Cafe/arm{step}").Hide())];

    /// <summary>Pages of the newspaper, each with its back. The top page comes last.</summary>
    readonly Stack<(SceneObject Front, SceneObject Back)> pages = [];
    Scenery caiDan01 = null!, caiDan02 = null!, caiDan03 = null!, caiDan05 = null!;
    LastCard lastCard = null!;
    ClickPass skipButton = null!;
    bool isLeaving, waitsForPress;

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        gameManager.soundManager.PlaySoundsLoop(Sounds.NightCafe);
        skipButton = ClickPass.Over(() => LeaveOnce(OpenTitle));
        Object.Add(skipButton);
        Run(Play());

        void OpenTitle() => gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }

    protected override void Destroyed() => gameManager.soundManager.StopLoop();

    Routine Play()
    {
        caiDan01.Prepare(1);
        black.FadeTo(0, FadeTime);
        yield return 3.5f;
        yield return Blink(eyes);
        yield return 2.5f;
        yield return Blink(eyes);
        yield return 1;
        yield return caiDan01.FadeTo(caiDan02, black, FadeTime);

        yield return ReadingTimeOf(Ending + 1);
        yield return TurnPage();
        yield return ReadingTimeOf(Ending + 2);
        yield return TurnPage();
        yield return ReadingTimeOf(PostArticle);
        yield return caiDan02.FadeTo(caiDan03, black, FadeTime);

        yield return 1;
        yield return paper.MoveYTo(paper.Y - 900, 1.2f).With(Eases.InOutQuad);
        yield return 0.5f;
        yield return AskQuestion();
        yield return LightLamp();
        yield return 4.3f;
        yield return caiDan03.FadeTo(caiDan05, black, FadeTime);

        yield return 2.5f;
        yield return answer.FadeTo(1, 0.4f);
        skipButton.Object.Destroy();
        waitsForPress = true;
        yield return AnswerTime;
        ShowLastCard();
    }

    static Routine Blink(SceneObject eyes)
    {
        yield return eyes.ScaleTo(1, 0.1f, 0.1f);
        yield return eyes.ScaleTo(1, 0.12f);
    }

    /// <summary>Turns the top page of the newspaper. The hand follows its edge.</summary>
    Routine TurnPage()
    {
        var page = pages.Pop();
        var (x, y) = (hand.X, hand.Y);
        yield return hand.MoveTo(x - 80, y - 20, 0.5f).With(Eases.InOutQuad);
        gameManager.soundManager.PlaySound("film/page");
        hand.MoveTo(x - 760, y + 60, 0.7f).With(Eases.InOutQuad);
        yield return page.Front.ScaleTo(0, 1, 0.45f).With(Eases.InCubic);
        yield return page.Back.ScaleTo(1, 1, 0.35f).With(Eases.OutQuad);
        yield return hand.MoveTo(x, y, 0.8f).With(Eases.InOutQuad);
    }

    /// <summary>Plays the question while the ring pulses.</summary>
    Routine AskQuestion()
    {
        var clipLength = gameManager.soundManager.PlayEventFinished(Chapter.Current.Code, QuestionClip, playAudio: true);
        question.Alpha = 1;
        var pulse = Tween.Value(ring, 0.4f, 1, 0.22f, alpha => ring.Alpha = alpha).Loop(backAndForth: true);
        yield return Math.Max(3, clipLength);
        pulse.Kill();
        ring.FadeTo(0, 0.2f);
        yield return Blink(nearEyes);
        question.Alpha = 0;
        yield return 1;
    }

    Routine LightLamp()
    {
        yield return PlayArm(reachingArm);
        yield return 0.3f;
        gameManager.soundManager.PlaySound(Sounds.Lighter);
        yield return 0.3f;
        yield return flame.FadeTo(1, 0.15f);
        yield return 0.8f;
        gameManager.soundManager.StopLoop();
        gameManager.musicManager.PlayMusicLoop(Tracks.NightPorter, isneedlow: false);
        cardspawn.FadeTo(1, 1.2f);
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
        playerdata.startTime = Chapter.Current.Date;        // marks the film as seen
        gameManager.saveManager.SavePlayerData();
        next();
    }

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
        var film = new CaiDan();
        film.reachingArm[0].Active = true;
        film.ring.Alpha = film.flame.Alpha = film.lamp.Alpha = film.cardspawn.Alpha = 0;
        film.caiDan01 = new Scenery(Piece("Cafe/room"), Steam(1588, 762, 90), film.eyes);
        film.caiDan02 = new Scenery(Piece("Cafe/table"), film.MakeNewspaper(), film.hand).Hide();
        film.caiDan03 = new Scenery(Piece("Cafe/face"), BehindTable(film.reachingArm), film.lamp, Piece("Cafe/head"), film.nearEyes, film.ring,
            BehindTable(film.paper), Piece("Cafe/card_dark"), film.cardspawn, film.flame).Hide();
        film.caiDan05 = new Scenery(Piece("Cafe/street"), Piece("Cafe/inside")) { ZoomCenter = 690, Foreground = [new Snow().Fill().Object] }.Hide();
        film.lastCard = new LastCard { page5 = film.caiDan05 };
        SceneObject noise = new TvNoise().Fill();
        noise.Alpha = 0.4f;
        return film.Object.Fill().With(film.lastCard).WithChildren(film.caiDan01, film.caiDan02, film.caiDan03, film.caiDan05, noise, film.black, film.question, film.answer);
    }

    /// <summary>Groups pieces that lie behind the table: they are clipped at its edge.</summary>
    static SceneObject BehindTable(params SceneObject[] pieces)
    {
        var place = Group("behind", pieces).Anchor(0, 1).At(Width / 2, -TableEdge / 2, Width, TableEdge);
        place.Clip = 0;
        return place;
    }

    /// <summary>Makes the pages, on top of the newspaper that is drawn on the table.</summary>
    SceneObject MakeNewspaper()
    {
        foreach (var article in new[] { MakeArticle(PostArticle, "^cafe_posts"), MakeArticle(Ending + 2), MakeArticle(Ending + 1) })
        {
            var front = new Panel { Color = new(0xFFEDE9DD), Shadow = 12, TakesPointer = false }.WithChildren(article).Anchor(0, 1).At(1280, -540, 792, 820).Object.WithPivot(0, 0.5f);
            front.Clip = 0;
            var back = Piece("Cafe/back").WithPivot(1, 0.5f);
            back.Scale = new(0, 1);
            pages.Push((front, back));
        }
        return Group("newspaper", [.. pages.Reverse().Select(page => page.Front), .. pages.Reverse().Select(page => page.Back)]).Fill();
    }

    static float ReadingTimeOf(string article) => I18N.ReadingTime($"^cafe_{article}_text");

    static SceneObject MakeArticle(string name, string dateLine = "^cafe_date")
    {
        var print = Print.Make(new(PaperKind.News, [new(ProofKind.Title, "^cafe_" + name, dateLine), new(ProofKind.Text, $"^cafe_{name}_text")]), 494, 26).Pin(0.5f, 1);
        print.Scale = new(1.5f);
        return print;
    }
}
