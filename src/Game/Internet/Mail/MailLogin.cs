using Engine;

namespace Game;

/// <summary>The login window of the mail service.</summary>
public sealed partial class MailLogin : Component
{
}
