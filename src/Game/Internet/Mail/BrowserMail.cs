using Engine;

namespace Game;

/// <summary>The mail client.</summary>
public sealed partial class BrowserMail : Component
{
}
