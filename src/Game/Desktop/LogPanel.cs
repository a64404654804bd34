using Engine;

namespace Game;

/// <summary>The log of the desk.</summary>
public sealed partial class LogPanel : Component
{
}
