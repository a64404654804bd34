using Engine;

namespace Game;

/// <summary>The panel with the questions of the case.</summary>
public sealed partial class LastGoalDialog : Component
{
}
