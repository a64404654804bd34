using Engine;

namespace Game;

/// <summary>The notice of an incoming call.</summary>
public sealed partial class VideoTip : Component
{
}
