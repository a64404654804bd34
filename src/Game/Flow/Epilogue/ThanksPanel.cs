using static Game.LoginCanvas;
using static Game.Theme;

namespace Game;

/// <summary>Thanks the player after the last film, then offers to open the title or to quit.</summary>
public sealed class ThanksPanel : Component, IKey
{
    readonly SceneObject title = ChapterTitle("^thanks_title");
    readonly SceneObject gameName = OneLine("^thanks_game", Title, Lamp, font: "serif");
    readonly SceneObject chapterName = OneLine("^thanks_chapter", Body, Soft);
    readonly SceneObject buttons;
    readonly DeleteWindow confirm = Confirm("^menu_quit_ask", "^menu_quit", "^btn_cancel");

    SceneObject[] Texts => [title, gameName, chapterName];

    [Template("Dialog/thanksPanel"), Sample(Chapter = "110005", After = 6)]
    ThanksPanel()
    {
        confirm.confirmCallback = Stage.Current.Quit;
        var titleButton = MainButton("^menu_main", ReturnToTitle).PressedByKeys();
        buttons = Row(16,
            titleButton.Name("bakmain").At(0, 0, 280, 60),
            Button("^menu_quit", confirm.Show).Name("quitgame").At(0, 0, 220, 60));
        foreach (var text in Texts) text.Alpha = 0;
        Object.Layer = ZOrder.Result;
        Object.Fill().With(new MenuSounds()).WithChildren(
            new NightCity { StartsWithLamp = true },
            MakeShade(),
            TextArea(
                title.FromTopLeft(TextLeft, 320, 1000, 84),
                gameName.FromTopLeft(TextLeft, 430, 800, 40),
                chapterName.FromTopLeft(TextLeft, 480, 800, 34),
                buttons.FromTopLeft(TextLeft, 640, 0, 60).Hide()),
            confirm);
    }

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
        foreach (var text in Texts) text.FadeTo(1, 2);
        yield return 2.5f;
        buttons.Active = true;
    }

    void ReturnToTitle()
    {
        gameManager.txt_studio.Object.Active = false;       // the title shows the studio's name again when it begins
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }
}
