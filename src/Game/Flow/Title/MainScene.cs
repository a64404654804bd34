namespace Game;

/// <summary>The title to which the player returns from a chapter. Waits for a press.</summary>
public sealed class MainScene : Component
{
    [Template("Scene/mainScene"), Sample(After = 7)]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        var title = Templates.Create("Canvas/Canvas09", parent: null)!;
        return new MainScene().Fill().WithChildren(title);
    }

    protected override void Started()
    {
        gameManager.musicManager.Stop();
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, startsDucked: false);
    }
}
