using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Thanks the player after the last film, then offers to open the title or to quit.</summary>
public sealed class ThanksPanel : Component, IKey
{
    readonly Text title = ChapterTitle("^thanks_title"), stadioname = Label("^thanks_game", Title, Lamp, wrap: false).Serif(), time = Label("^thanks_chapter", Body, Soft, wrap: false);
    readonly DeleteWindow confirm = Confirm("^menu_quit_ask", "^menu_quit", "^btn_cancel");
    SceneObject buttons = null!;

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Title, DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Run(ShowThanks());
    }

    /// <summary>Blocks keys from everything behind the panel.</summary>
    bool IKey.Takes(Key key) => true;

    Routine ShowThanks()
    {
        yield return 2;
        foreach (var text in new[] { title, stadioname, time }) text.Object.FadeTo(1, 2);
        yield return 2.5f;
        buttons.Active = true;
    }

    void ReturnToTitle()
    {
        gameManager.txt_studio.Object.Active = false;
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }

    [Template("Dialog/thanksPanel"), Sample(Chapter = "110005", After = 6)]
    static SceneObject Look()
    {
        var card = new ThanksPanel();
        Button bakmain = MainButton("^menu_main", card.ReturnToTitle).PressedByKeys(), quitgame = Button("^menu_quit", () => card.confirm.Show());
        card.confirm.confirmCallback = Stage.Current.Quit;
        card.buttons = Row(16,
            bakmain.Name("bakmain").At(0, 0, 280, 60),
            quitgame.Name("quitgame").At(0, 0, 220, 60)).Hide();
        foreach (var text in new[] { card.title, card.stadioname, card.time }) text.Object.Alpha = 0;
        card.Object.Layer = ZOrder.Result;
        return card.Object.Fill().With(new MenuSounds()).WithChildren(
            new NightCity { StartsWithLamp = true },
            LoginCanvas.MakeShade(),
            LoginCanvas.TextArea(
                card.title.FromTopLeft(LoginCanvas.TextLeft, 320, 1000, 84), card.stadioname.FromTopLeft(LoginCanvas.TextLeft, 430, 800, 40), card.time.FromTopLeft(LoginCanvas.TextLeft, 480, 800, 34),
                card.buttons.FromTopLeft(LoginCanvas.TextLeft, 640, 0, 60)),
            card.confirm);
    }
}
