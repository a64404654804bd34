using Engine;

namespace Game;

/// <summary>The notice of a new mail; the one way to deliver mails.</summary>
public sealed partial class MailTip : Component
{
}
