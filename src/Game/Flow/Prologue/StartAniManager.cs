using Engine;

namespace Game;

/// <summary>Shows the canvases of the prologue, one after the other, each swapped behind the curtain.</summary>
public sealed class StartAniManager : Component
{
    const string TitleCanvas = "Canvas09", SeenPreference = "seen_prologue";

    SceneObject? crtCanvas;
    readonly CameraFilters filters = new();
    Running? sceneChange;
    bool isOver;

    /// <summary>The control that skips the prologue; the title takes it away.</summary>
    public ClickPass clickPass = null!;

    /// <summary>The player has once come as far as the title: from then on any press leads there.</summary>
    public static bool WasSeen => Preferences.Int(SeenPreference) == 1;

    /// <summary>Somebody who knows the start has pressed something on the way here: only the title is wanted.</summary>
    public static bool IsSkipped { get; private set; }

    /// <summary>Whether a screen before the prologue can be left at once: the player knows it, and has pressed something.</summary>
    public static bool IsKnownAndSkipped() => IsSkipped |= WasSeen && Stage.Current.Input.AnyPress;

    protected override void Created() => GameManager.Ready().startAniManager = this;

    protected override void Started()
    {
        if (IsSkipped) ChangeScene(TitleCanvas, true);
        IsSkipped = false;
    }

    /// <summary>Goes on to a canvas, such as "Canvas09", the title. Nothing comes after that one.</summary>
    /// <param name="isjump">The player skipped what was before it.</param>
    public void ChangeScene(string sceneName, bool isjump)
    {
        if (isOver) return;
        isOver = sceneName == TitleCanvas;
        gameManager.ShowFloatBox("black", takesPointer: isOver);
        sceneChange?.Stop();
        sceneChange = Run(Swap());

        Routine Swap()
        {
            yield return GameManager.CurtainTime;
            gameManager.soundManager.Stop();        // a canvas may loop one
            crtCanvas?.Destroy();
            crtCanvas = Templates.Create("Canvas/" + sceneName, Object);
            filters.StartScene(isTitle: isOver);
            if (crtCanvas?.Get<BeginCanvas>() is not { } title) yield break;
            title.isjump = isjump;
            Preferences.Set(SeenPreference, 1);
        }
    }

    [Template("Scene/start"), Sample(After = 7)]
    static SceneObject Look()
    {
        var manager = new StartAniManager { crtCanvas = Templates.Create("Canvas/warning", null)! };
        manager.clickPass = ClickPass.Over(() => manager.ChangeScene(TitleCanvas, true), WasSeen);
        return Group("start", manager.Object.Fill().Holds(manager.crtCanvas), manager.filters, manager.clickPass).Fill();
    }
}
