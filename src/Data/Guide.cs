namespace Data;

/// <summary>The hints of a case, for a player who asks about something missing.</summary>
public sealed record Guide(Hint[] Hints);

/// <summary>A hint that names a place, but not what is found there.</summary>
/// <param name="Gives">What the player has afterwards: mostly clues. The hint isn't given any more once all are there; in a hunt, which also lists servers, one is enough.</param>
/// <param name="After">Conditions for the hint.</param>
/// <param name="At">The place to which the hint leads, if the player has been there: "page 20151"; "" for none.</param>
public sealed record Hint(string Text, string[] Gives, Fact[] After, string At = "");

/// <summary>The kinds of places to which a hint leads. A mail can be in any mailbox.</summary>
public enum Place { Page, Mail, Tool, Board }
