namespace Data;

/// <summary>The hints of a case, for a player who asks about something missing.</summary>
public sealed record Guide(Hint[] Hints);

/// <summary>A hint that names a place, but not what is found there.</summary>
/// <param name="Gives">Clues to which the hint leads, in a hunt also servers. The hint
/// isn't shown any more once the player has all of them; in a hunt, one is enough.</param>
/// <param name="After">Conditions for the hint.</param>
/// <param name="At">The place to which the hint leads, such as "page 20151", or "".
/// The player can open it from the hint, a page only if it was open before.</param>
public sealed record Hint(string Text, string[] Gives, Fact[] After, string At = "");

/// <summary>The kinds of places to which a hint leads. A mail can be in any mailbox.</summary>
public enum Place { Page, Mail, Tool, Board }
