using Engine;

namespace Game;

/// <summary>Where the player comes out of a chapter: the title, waiting for a press.</summary>
public sealed class MainScene : Component
{
    protected override void Started()
    {
        gameManager.musicManager.Stop();
        gameManager.musicManager.PlayMusicLoop(Tracks.Title, false);
    }

    [Template("Scene/mainScene"), Sample(After = 7)]
    static SceneObject Look()
    {
        GameManager.Ready();
        return new MainScene().Fill().Holds(Templates.Create("Canvas/Canvas09", null)!);
    }
}
