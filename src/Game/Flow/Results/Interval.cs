using Engine;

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
            // The last chapter starts over only if the player asks for it.
            if (Chapter.IsStoryFinished) Stage.Current.Load("mainScene");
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
