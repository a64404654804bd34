using Engine;

namespace Game;

/// <summary>The menu over the desktop, which is paused meanwhile.</summary>
public sealed partial class PausePanel : Component, IKey
{
    static SaveManager saveManager => gameManager.saveManager;

    /// <summary>
    /// True if the menu was opened during something that has taken over
    /// the desk, such as a contest. Closing the menu returns to that.
    /// </summary>
    static bool DeskIsTaken => gameManager.homeScene is { } home && (home.DockIsLocked || home.ArePanelsHidden);

    // The menu closes together with its desktop.
    protected override void Created() => Stage.Current.SceneUnloading += Object.Destroy;
    protected override void Destroyed() => Stage.Current.SceneUnloading -= Object.Destroy;

    protected override void Started() => Object.FadeTo(1, 0.15f);

    void Close()
    {
        Object.Interactable = false;
        Object.FadeTo(0, 0.12f).Then(Object.Destroy);
    }

    bool IKey.Takes(Key key) => true;       // blocks keys from everything behind

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape && Object.Interactable) backButton.Press();
    }
}
