namespace Game;

/// <summary>Shows the scenes of the prologue one after the other, and changes them behind the curtain.</summary>
public sealed class StartAniManager : Component
{
    const string TitleCanvas = "Canvas09", SeenPreference = "seen_prologue";

    SceneObject? currentCanvas = Templates.Create("Canvas/warning", parent: null);
    readonly CameraFilters filters = new();
    Coroutine? sceneChange;
    bool isOver;

    /// <summary>Skips the prologue. The title removes it.</summary>
    public readonly ClickPass clickPass;

    /// <summary>True if the player has reached the title before. Then any press skips the prologue.</summary>
    public static bool WasSeen => Preferences.Int(SeenPreference) == 1;

    /// <summary>True if a player who knows the prologue has pressed something before it. Then only the title shows.</summary>
    public static bool IsSkipped { get; private set; }

    [Template("Scene/start"), Sample(After = 7)]
    static SceneObject Look()
    {
        var manager = new StartAniManager();
        return Group("start", manager, manager.filters, manager.clickPass).Fill();
    }

    StartAniManager()
    {
        clickPass = new ClickPass(Skip, anyPressSkips: WasSeen);
        this.Fill().WithChildren(currentCanvas!);
    }

    void Skip() => ChangeScene(TitleCanvas, isjump: true);

    /// <summary>Notices a press by a player who knows the prologue. Returns true if the screen can be left at once.</summary>
    public static bool TrySkip()
    {
        if (WasSeen && Stage.Current.Input.AnyPress) IsSkipped = true;
        return IsSkipped;
    }

    protected override void Created() => GameManager.EnsureLoaded().startAniManager = this;

    protected override void Started()
    {
        if (IsSkipped) Skip();
        IsSkipped = false;
    }

    /// <summary>Changes to another canvas. The last one is "Canvas09", the title.</summary>
    /// <param name="isjump">True if the player skipped the scenes before it.</param>
    public void ChangeScene(string sceneName, bool isjump)
    {
        if (isOver) return;
        isOver = sceneName == TitleCanvas;
        gameManager.CloseCurtain(isDuringFilm: !isOver);      // it opens by itself after the change
        sceneChange?.Stop();
        sceneChange = Run(Swap());

        Routine Swap()
        {
            yield return GameManager.CurtainTime;
            gameManager.soundManager.Stop();        // a canvas may loop a sound
            currentCanvas?.Destroy();
            currentCanvas = Templates.Create("Canvas/" + sceneName, Object);
            filters.StartScene(isTitle: isOver);
            if (currentCanvas?.Get<BeginCanvas>() is not { } title) yield break;
            title.isjump = isjump;
            Preferences.Set(SeenPreference, 1);
        }
    }
}
