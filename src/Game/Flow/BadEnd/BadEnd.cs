using static Game.LoginCanvas;
using static Game.Theme;

namespace Game;

/// <summary>The ending in which the player stays on the line with Van. Offers a return to the case or to the title.</summary>
public sealed class BadEnd : Component
{
    /// <summary>Distance of the title from the upper edge at first, and after it has made room for the text.</summary>
    const float FirstTop = 320, RaisedTop = 130;
    const float TextTop = 242;

    readonly SceneObject title = ChapterTitle("^badend_title");
    readonly SceneObject info, toCase, toTitle;
    readonly DeleteWindow titleQuestion = Confirm("^menu_main_ask", "^menu_main", "^btn_cancel");

    [Template("Scene/badend"), Sample(Chapter = "110005", After = 10)]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        return new BadEnd();
    }

    BadEnd()
    {
        info = Column(10,
            Paragraph("^badend_info0", 24, Ink),
            Paragraph("^badend_info1", 24, Ink),
            Paragraph("^badend_info2", 24, Ink));
        toCase = MainButton("^badend_game", ReturnToCase).PressedByKeys();
        toTitle = Button("^menu_main", titleQuestion.Show);
        title.Alpha = 0;
        info.Alpha = 0;
        Object.With(new MenuSounds());
        this.Fill().WithChildren(
            new NightCity(showsTelephones: true),
            MakeShade(),
            TextArea(
                title.FromTopLeft(TextLeft, FirstTop, 1000, 84),
                info.FromTopLeft(TextLeft, TextTop, 960, 0),
                toCase.FromTopLeft(TextLeft, 440, 320, 60).Hide(),
                toTitle.FromTopLeft(TextLeft + 340, 440, 260, 60).Hide()),
            titleQuestion);
    }

    protected override void Started()
    {
        gameManager.UnlockAchievements(AchievementName.StaysOnTheLine);
        gameManager.musicManager.PlayMusicLoop(Tracks.VanTalks, startsDucked: false);
        titleQuestion.confirmCallback = ReturnToTitle;
        Run(Appear());
    }

    Routine Appear()
    {
        yield return 2;
        yield return title.FadeTo(1, 2);
        yield return title.MoveYTo(-RaisedTop, 1).With(Eases.InOutQuad);
        yield return info.FadeTo(1, 0.5f);
        foreach (var button in new[] { toCase, toTitle })
        {
            button.Active = true;
            button.FadeIn(0.5f);
        }
    }

    /// <summary>Reloads the desktop as it was before the call, so that Van rings and asks again.</summary>
    void ReturnToCase() => gameManager.BehindCurtain(this, () => Stage.Current.Load("homego"));

    void ReturnToTitle()
    {
        titleQuestion.Hide();
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }
}
