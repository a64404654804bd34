using Engine;

namespace Game;

/// <summary>Between two chapters: the player may keep a save, and then the story goes on.</summary>
public sealed class Interval : Component
{
    protected override void Started() => gameManager.saveManager.ShowSavePanel(SavePanel.ChapterEnd, ContinueStory);

    void ContinueStory()
    {
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, () => { if (Chapter.StoryIsTold) Stage.Current.Load("mainScene"); else Chapter.Continue(); });       // the last case begins again only for whoever asks
    }

    [Template("Scene/interval")]
    static SceneObject Look()
    {
        GameManager.Ready();
        return new Interval().Fill().Holds(new NightCity { StartsWithLamp = true });
    }
}
