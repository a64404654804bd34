using Engine;

namespace Game;

/// <summary>
/// Sits on whatever takes the desk from the player for a while, and says how. The desk keeps all of them in their order: the topmost
/// that has a wish gets it, and when it has gone, the one below has the desk again. Nobody puts anything back by hand.
/// </summary>
public sealed class Takeover : Component
{
    /// <summary>One of <see cref="Tracks"/>; null: what played before goes on.</summary>
    public int? Music { get; set; }

    /// <summary>How fast its music plays.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>How dark the desk lies behind all windows, from 0 to 1.</summary>
    public float Darkness { get; set; }

    /// <summary>News, log and questions make room, and the dock opens the evidence box of the live room, if there is one.</summary>
    public bool HidesDesk { get; set; }

    /// <summary>Nobody rings; what it has to say itself comes all the same.</summary>
    public bool HoldsCalls { get; set; }

    /// <summary>Every <see cref="CountDown"/> stands.</summary>
    public bool StopsClocks { get; set; }

    public bool LocksDock { get; set; }

    internal double Began { get; } = Clock.Now;

    protected override void Created() => gameManager.homeScene!.Take(this);
}
