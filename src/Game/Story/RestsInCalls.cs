using Engine;

namespace Game;

/// <summary>A call explains this, and covers it: what can't be used while somebody speaks isn't lit.</summary>
sealed class RestsInCalls : Component
{
    bool rests;

    protected override void Frame()
    {
        if (gameManager.homeScene is not { } home || home.DockIsLocked == rests) return;
        rests = home.DockIsLocked;
        Object.FadeTo(rests ? 0.3f : 1, 0.3f);
    }
}
