using Engine;

namespace Game;

/// <summary>The base of every window: it grows open, shrinks away, and comes to the front when clicked.</summary>
public abstract partial class CustomDialog : Component
{
}
