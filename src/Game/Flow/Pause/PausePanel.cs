using Engine;

namespace Game;

/// <summary>The menu over a desktop, where everything waits meanwhile.</summary>
public sealed partial class PausePanel : Component, IKey
{
    static SaveManager saveManager => gameManager.saveManager;

    /// <summary>The menu lies over something that has taken the desk, such as a contest: closing it leads back to that.</summary>
    static bool DeskIsTaken => gameManager.homeScene is { } home && (home.DockIsLocked || home.iszhibojian);

    // It belongs to the desk that it was opened over.
    protected override void Created() => Stage.Current.Leaving += Object.Destroy;
    protected override void Destroyed() => Stage.Current.Leaving -= Object.Destroy;

    protected override void Started() => Object.FadeTo(1, 0.15f);

    void Close()
    {
        Object.Interactable = false;
        Object.FadeTo(0, 0.12f).Then(Object.Destroy);
    }

    bool IKey.Takes(Key key) => true;       // what lies behind waits

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape && Object.Interactable) btn_back.Press();
    }
}
