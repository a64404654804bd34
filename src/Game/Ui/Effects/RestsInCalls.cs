using Engine;

namespace Game;

/// <summary>A call explains this, and covers it: what can't be used while somebody speaks isn't lit.</summary>
sealed class RestsInCalls : Component
{
    bool isLit = true;

    protected override void Frame()
    {
        if (gameManager.homeScene is not { DockIsLocked: var rests } || rests != isLit) return;
        isLit = !rests;
        Object.FadeTo(isLit ? 1 : 0.3f, 0.3f);
    }
}
