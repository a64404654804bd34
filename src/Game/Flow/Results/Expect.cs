using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Shown in place of a chapter that doesn't exist yet: the story will be continued.</summary>
public sealed class Expect : Component
{
    Text title = null!;
    SceneObject text = null!, leaveButton = null!;

    protected override void Started()
    {
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
        Run(Show());
    }

    Routine Show()
    {
        yield return 2;
        title.Object.FadeTo(1, 5);
        yield return 2;
        yield return text.FadeTo(1, 1);
        leaveButton.Active = true;
        yield return leaveButton.FadeTo(1, 0.4f);
    }

    void Leave()
    {
        leaveButton.Interactable = false;
        gameManager.BehindCurtain(this, () => Stage.Current.Load("home"));
    }

    [Template("Scene/tobecontinued"), Sample(Chapter = "110003", After = 8)]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        var expect = new Expect { title = ChapterTitle("^expect_title") };
        var chapter = Chapter.Current.Row;
        var words = Paragraph("", Body, Ink);
        words.SetText("^expect_text", I18N.Say(chapter.event_title));
        expect.text = Group("text",
            ChapterDate(chapter.event_date).FromTopLeft(0, 0, 800, 40),
            words.FromTopLeft(0, 60, 720, 0));
        var button = MainButton("^menu_main", expect.Leave);
        expect.leaveButton = button.Object.Hide();
        expect.title.Object.Alpha = expect.text.Alpha = expect.leaveButton.Alpha = 0;
        expect.Object.With(new MenuSounds()).With(new QuestionKeys(button));
        return expect.Fill().WithChildren(
            new NightCity { StartsWithLamp = true },
            LoginCanvas.MakeShade(),
            LoginCanvas.TextArea(
                expect.title.FromTopLeft(LoginCanvas.TextLeft, 320, 900, 84), expect.text.FromTopLeft(LoginCanvas.TextLeft, 430, 800, 200),
                expect.leaveButton.FromTopLeft(LoginCanvas.TextLeft, 640, 280, 60)));
    }
}
