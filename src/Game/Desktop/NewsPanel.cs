using Engine;

namespace Game;

/// <summary>The news ticker.</summary>
public sealed partial class NewsPanel : Component
{
}
