using Engine;

namespace Game;

/// <summary>The dock with the tools.</summary>
public sealed partial class ComputerButtonBox : Component
{
}
