using Engine;

namespace Game;

/// <summary>Shows the canvases of the prologue, one after the other, each swapped behind the curtain.</summary>
public sealed class StartAniManager : Component
{
    SceneObject? crtCanvas;

    /// <summary>The control that skips the prologue; the title takes it away.</summary>
    public SceneObject clickPass = null!;

    protected override void Created() => GameManager.Ready().startAniManager = this;

    /// <summary>Goes on to a canvas, such as "Canvas09", the title.</summary>
    /// <param name="isjump">The player skipped what was before it.</param>
    public void ChangeScene(string sceneName, bool isjump)
    {
        gameManager.ShowFloatBox("black");
        Run(Swap());

        Routine Swap()
        {
            yield return 0.5f;
            crtCanvas?.Destroy();
            crtCanvas = Templates.Create("Canvas/" + sceneName, Object);
            if (crtCanvas?.Get<BeginCanvas>() is { } title) title.isjump = isjump;
        }
    }

    [Template("Scene/start")]
    static SceneObject Look()
    {
        var manager = new StartAniManager();
        var warning = Templates.Create("Canvas/warning", null)!;
        manager.clickPass = ClickPass.Over(() =>
        {
            gameManager.soundManager.Stop();
            warning.Destroy();
            manager.ChangeScene("Canvas09", true);
        });
        return Group("start", manager.Object.Fill(), warning, manager.clickPass).Fill();
    }
}
