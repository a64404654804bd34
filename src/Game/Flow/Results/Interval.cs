/*
 * Opens the save panel over a night city and passes it ContinueStory as the callback, which stops
 * the music and, behind the curtain, either loads the title or continues with the next chapter.
 */
namespace Game;

/// <summary>Between two chapters: offers to save, then continues the story.</summary>
public sealed class Interval : Component
{
    protected override void Started() => gameManager.saveManager.ShowSavePanel(SavePanel.ChapterEnd, ContinueStory);

    void ContinueStory()
    {
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, () =>
        {
            if (Chapter.IsStoryFinished) Stage.Current.Load("mainScene");       // the title
            else Chapter.Continue();
        });
    }

    [Template("Scene/interval")]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        return new Interval().Fill().WithChildren(new NightCity { StartsWithLamp = true });
    }
}
