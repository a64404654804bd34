/*
 * Builds a night city with a title, a text about the current chapter and a button, all three out
 * of sight at first. Started loops the title music and runs Show, which brings them in one after
 * another. The button calls Leave, which loads the home scene behind the curtain.
 */
using static Game.LoginCanvas;
using static Game.Theme;

namespace Game;

/// <summary>Shown in place of a chapter that doesn't exist yet: the story will be continued.</summary>
public sealed class Expect : Component
{
    readonly SceneObject title = ChapterTitle("^expect_title");
    readonly SceneObject text;
    readonly Button leaveButton;

    [Template("Scene/tobecontinued"), Sample(Chapter = "110003", After = 8)]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        return new Expect();
    }

    Expect()
    {
        text = MakeText();
        leaveButton = MainButton("^menu_main", Leave);
        title.Alpha = 0;
        text.Alpha = 0;
        Object.With(new MenuSounds()).With(new QuestionKeys(leaveButton));
        this.Fill().WithChildren(
            new NightCity { StartsWithLamp = true },
            MakeShade(),
            TextArea(
                title.FromTopLeft(TextLeft, 320, 900, 84),
                text.FromTopLeft(TextLeft, 430, 800, 200),
                leaveButton.FromTopLeft(TextLeft, 640, 280, 60).Hide()));
    }

    static SceneObject MakeText()
    {
        var chapter = Chapter.Current.Row;
        var words = Paragraph("", Body, Ink);
        words.SetText("^expect_text", I18N.Say(chapter.event_title));
        return Group("text",
            ChapterDate(chapter.event_date).FromTopLeft(0, 0, 800, 40),
            words.FromTopLeft(0, 60, 720, 0));
    }

    protected override void Started()
    {
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
        Run(Show());
    }

    Routine Show()
    {
        yield return 2;
        title.FadeTo(1, 5);
        // The title's fade of five seconds isn't awaited, so the text begins after two, while the
        // title is still appearing.
        yield return 2;
        yield return text.FadeTo(1, 1);
        // Inactive until the text has faded in, so the player can't leave before it can be read.
        leaveButton.Object.Active = true;
        yield return leaveButton.Object.FadeIn(0.4f);
    }

    void Leave()
    {
        // Keeps a second press from starting another change of scene while the curtain closes.
        leaveButton.Object.Interactable = false;
        gameManager.BehindCurtain(this, () => Stage.Current.Load("home"));
    }
}
