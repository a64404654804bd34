using Data;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The ending in which the player stays on the line with Van. Offers a return to the case or to the title.</summary>
public sealed class BadEnd : Component
{
    const float TextLeft = LoginCanvas.TextLeft, TextWidth = 960;

    /// <summary>Distance of the title from the upper edge at first, and after it has made room for the text.</summary>
    const float FirstTop = 320, RaisedTop = 130;

    Text title = null!;
    SceneObject info = null!, toCase = null!, toTitle = null!;
    DeleteWindow titleQuestion = null!;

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
        yield return title.Object.FadeTo(1, 2);
        yield return title.Object.MoveYTo(-RaisedTop, 1).With(Eases.InOutQuad);
        yield return info.FadeTo(1, 0.5f);
        toCase.Active = toTitle.Active = true;
        toCase.FadeTo(1, 0.5f);
        toTitle.FadeTo(1, 0.5f);
    }

    /// <summary>Reloads the desktop as it was before the call, so that Van rings and asks again.</summary>
    void ReturnToCase() => gameManager.BehindCurtain(this, () => Stage.Current.Load("homego"));

    void ReturnToTitle()
    {
        titleQuestion.Hide();
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
        gameManager.BehindCurtain(this, () => Stage.Current.Load("mainScene"));
    }

    [Template("Scene/badend"), Sample(Chapter = "110005", After = 10)]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        var end = new BadEnd { title = ChapterTitle("^badend_title"), titleQuestion = Confirm("^menu_main_ask", "^menu_main", "^btn_cancel") };
        end.info = Column(10, Enumerable.Range(0, 3).Select(i => Paragraph($"^badend_info{i}", 24, Ink).Object));
        end.toCase = MainButton("^badend_game", end.ReturnToCase).PressedByKeys().Object.Hide();
        end.toTitle = Button("^menu_main", end.titleQuestion.Show).Object.Hide();
        end.title.Object.Alpha = end.info.Alpha = end.toCase.Alpha = end.toTitle.Alpha = 0;
        end.Object.With(new MenuSounds());
        const float textTop = RaisedTop + 112;      // the title rises to RaisedTop before the text appears
        return end.Fill().WithChildren(
            new NightCity(showsTelephones: true),
            LoginCanvas.MakeShade(),
            LoginCanvas.TextArea(
                end.title.FromTopLeft(TextLeft, FirstTop, 1000, 84), end.info.FromTopLeft(TextLeft, textTop, TextWidth, 0),
                end.toCase.FromTopLeft(TextLeft, 440, 320, 60), end.toTitle.FromTopLeft(TextLeft + 340, 440, 260, 60)),
            end.titleQuestion);
    }
}
