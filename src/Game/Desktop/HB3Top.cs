using Engine;

namespace Game;

/// <summary>The top bar with the clock of the story.</summary>
public sealed partial class HB3Top : Component
{
}
