using Engine;

namespace Game;

/// <summary>The evidence box with the notebook of clues.</summary>
public sealed partial class ItemBox : Component
{
}
