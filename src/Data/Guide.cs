namespace Data;

/// <summary>What a case tells whoever asks for something that is missing.</summary>
public sealed record Guide(Hint[] Hints);

/// <summary>One thing that can be done. It names the place, never what is found there.</summary>
/// <param name="Until">What the player has then: clues above all, or whatever else one asks for. In a hunt also servers, and one of them is enough.</param>
/// <param name="After">Only then it can be done.</param>
/// <param name="At">Where it leads whoever has been there, such as "page 20151"; "" for nowhere.</param>
public sealed record Hint(string Text, string[] Until, Fact[] After, string At = "");

/// <summary>What a hint can lead to: a page, a letter in whatever mailbox, a tool, a board.</summary>
public enum Place { Page, Mail, Tool, Board }
