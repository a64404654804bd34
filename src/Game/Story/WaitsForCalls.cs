using Engine;

namespace Game;

/// <summary>Marks what the player would press again after a call, the way on in the case. Pressed just as somebody begins to speak it counts, and what it opens waits by itself until the call is over.</summary>
sealed class WaitsForCalls : Component
{
    /// <summary>Some lead on only at times.</summary>
    public Func<bool> LeadsOn { get; init; } = () => true;
}
