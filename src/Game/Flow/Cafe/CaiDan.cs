using Data;
using Engine;
using SkiaSharp;
using static Game.Scenery;

namespace Game;

/// <summary>For whoever has stayed: a café at night, somebody with a ring for a face, who reads the paper, finds a post and asks the empty room a question.</summary>
public sealed class CaiDan : Component
{
    /// <summary>The clip of the chapter's voices in which it asks.</summary>
    const int Question = 70;

    const float Fading = 2, Reading = 5, Waiting = 10;

    /// <summary>Of a page of the newspaper, which turns to the right.</summary>
    const float Breadth = 494;

    readonly SceneObject black = Cover(SKColors.Black);
    readonly SceneObject zimu = Words("^cafe_question"), lastZimu = Words("^cafe_answer");
    Scenery caiDan01 = null!, caiDan02 = null!, caiDan03 = null!, caiDan05 = null!;
    SceneObject eyes = null!, newsPage = null!, hand = null!, paper = null!, ring = null!, imgHandHuoji = null!, flame = null!, lamp = null!, cardspawn = null!;
    ClickPass pass = null!;
    LastCard? lastCard;
    bool leaves, waits;

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        gameManager.soundManager.PlaySoundsLoop(Sounds.NightCafe);
        Object.Add(pass = ClickPass.Over(() => Leave(() => gameManager.BehindCurtain(this, GoToTitle))));
        Run(Play());
    }

    Routine Play()
    {
        caiDan01.Prepare(1);
        black.FadeTo(0, Fading);
        yield return 3;
        yield return Blink(eyes);
        yield return 2;
        yield return Blink(eyes);
        yield return 2;
        yield return caiDan01.FadeTo(caiDan02, black, Fading);

        for (var turn = 0; turn < 2; turn++)
        {
            yield return Reading;
            yield return TurnPage();
        }
        yield return Reading;
        yield return caiDan02.FadeTo(caiDan03, black, Fading);

        yield return 2;
        yield return paper.MoveYTo(paper.Y - 900, 1.2f).With(Eases.InOutQuad);
        yield return 0.5f;
        yield return Ask();
        imgHandHuoji.MoveTo(imgHandHuoji.X - 420, imgHandHuoji.Y, 1).With(Eases.InOutQuad);
        yield return 1.2f;
        gameManager.soundManager.PlaySound(Sounds.Lighter);
        yield return flame.FadeTo(1, 0.2f);
        yield return 1;
        gameManager.soundManager.StopLoop();
        gameManager.musicManager.PlayMusicLoop(Tracks.NightPorter, false);
        yield return lamp.FadeTo(1, 1.2f);
        flame.FadeTo(0, 0.2f);
        yield return imgHandHuoji.MoveTo(imgHandHuoji.X + 420, imgHandHuoji.Y, 1).With(Eases.InOutQuad);
        yield return cardspawn.FadeTo(1, 0.6f);
        yield return 4;
        yield return caiDan03.FadeTo(caiDan05, black, Fading, LastCard.Near);

        yield return 2.5f;
        yield return lastZimu.FadeTo(1, 0.4f);
        pass.Object.Destroy();
        waits = true;
        yield return Waiting;
        ShowLastCard();
    }

    /// <summary>The page goes with the hand.</summary>
    Routine TurnPage()
    {
        var (x, y) = (hand.X, hand.Y);
        yield return hand.MoveTo(x - 560, y + 220, 0.7f).With(Eases.InOutQuad);
        gameManager.soundManager.PlaySound("film/page");
        newsPage.MoveXTo(newsPage.X + Breadth, 0.5f);
        yield return hand.MoveTo(x - 60, y + 180, 0.5f);
        yield return hand.MoveTo(x, y, 0.8f);
    }

    static Routine Blink(SceneObject eyes)
    {
        yield return eyes.ScaleTo(1, 0.1f, 0.1f);
        yield return eyes.ScaleTo(1, 0.12f);
    }

    /// <summary>The ring swells with the voice.</summary>
    Routine Ask()
    {
        var speaks = Math.Max(3, gameManager.soundManager.PlayEventFinished(Chapter.Current.Code, Question, true));
        zimu.Alpha = 1;
        var breath = Tween.Value(ring, 0.5f, 1, 0.22f, alpha => ring.Alpha = alpha).Loop(backAndForth: true);
        yield return speaks;
        breath.Kill();
        zimu.Alpha = 0;
        yield return ring.FadeTo(0, 0.2f);
        yield return 1;
    }

    protected override void Frame()
    {
        if (waits && Stage.Current.Input.AnyPress) ShowLastCard();
    }

    void ShowLastCard() => Leave(() =>
    {
        lastZimu.FadeTo(0, 0.4f);
        lastCard!.Bigger();
    });

    void Leave(Action how)
    {
        if (leaves) return;
        leaves = true;
        StopRoutines();
        playerdata.startTime = Chapter.Current.Date;        // it has been seen, see Chapter.EndsLater
        gameManager.saveManager.SavePlayerData();
        how();
    }

    void GoToTitle()
    {
        gameManager.soundManager.Stop();
        Stage.Current.Load("mainScene");
    }

    protected override void Destroyed() => gameManager.soundManager.StopLoop();

    [Sample("Scene/caidan:plain", Chapter = "110005", After = 60)]
    static void Plain()
    {
        playerdata.completeHideGame = false;
        Stage.Current.Load("caidan");
    }

    [Template("Scene/caidan"), Sample(Chapter = "110005", After = 60)]
    static SceneObject Look()
    {
        GameManager.Ready();
        var film = new CaiDan
        {
            eyes = Piece("Cafe/eyes"), hand = Piece("Cafe/hand"), paper = Piece("Cafe/paper"), ring = Piece("Cafe/ring"), imgHandHuoji = Piece("Cafe/lighter"),
            flame = Piece("Cafe/flame"), lamp = Piece("Cafe/lamp"), cardspawn = Piece("Cafe/card*"),
        };
        foreach (var later in new[] { film.ring, film.flame, film.lamp, film.cardspawn }) later.Alpha = 0;
        film.newsPage = Row(0, Article("post"), Article($"{Ending}2"), Article($"{Ending}1"));
        film.newsPage.Pin(0, 1).At(-2 * Breadth, 0, 3 * Breadth, 660);
        var sheet = new Panel { Color = new(0xFFEDE9DD), Shadow = 30, TakesPointer = false }.Holds(film.newsPage).Anchor(0, 1).At(1280, -540, Breadth, 660).Object;
        (sheet.Clip, sheet.Scale) = (0, new(1.25f));
        film.caiDan01 = new Scenery(Piece("Cafe/room"), film.eyes);
        film.caiDan02 = new Scenery(Piece("Cafe/table"), sheet, film.hand).Hide();
        film.caiDan03 = new Scenery(Piece("Cafe/face"), film.ring, film.lamp, film.cardspawn, film.paper, film.imgHandHuoji).Hide();
        film.caiDan05 = new Scenery(Piece("Cafe/street")) { Aim = 640 }.Hide();
        film.lastCard = new LastCard { page5 = film.caiDan05 };
        return film.Object.Fill().With(film.lastCard).Holds(film.caiDan01, film.caiDan02, film.caiDan03, film.caiDan05, new TvNoise().Fill(), film.black, film.zimu, film.lastZimu);
    }

    static string Ending => playerdata.completeHideGame ? "good" : "bad";

    static SceneObject Article(string name) => Print.Make(new(PaperKind.News, [new(ProofKind.Title, $"^cafe_{name}", "^cafe_date"), new(ProofKind.Text, $"^cafe_{name}_text")]), Breadth, 22);
}
