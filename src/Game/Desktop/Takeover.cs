namespace Game;

/// <summary>
/// Marks an object that takes over the desktop while it is enabled. The desktop follows the topmost takeover
/// for each setting and returns to the next one when it has gone, so nothing has to be restored by hand.
/// </summary>
public sealed class Takeover : Component
{
    /// <summary>One of <see cref="Tracks"/>; null keeps the music.</summary>
    public int? Music { get; set; }

    /// <summary>Playback speed of the music.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>Darkness of the desktop behind the windows, from 0 to 1.</summary>
    public float Darkness { get; set; }

    /// <summary>Hides news, log and questions. The dock opens the evidence box of the live show, if there is one.</summary>
    public bool HidesDesk { get; set; }

    /// <summary>Delays calls, except those that it starts itself.</summary>
    public bool DelaysCalls { get; set; }

    /// <summary>Pauses every <see cref="CountDown"/>.</summary>
    public bool PausesClocks { get; set; }

    public bool LocksDock { get; set; }

    internal double StartTime { get; } = Clock.Now;

    protected override void Created() => Home.AddTakeover(this);
}
