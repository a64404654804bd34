namespace Data;

/// <summary>
/// The text that an old machine prints while the player shuts it down, and
/// the lines of the person who lives in it. Texts are keys, or plain words.
/// </summary>
/// <param name="Begins">Lines that it prints by itself; at the last one the person wakes up.</param>
/// <param name="Answers">Lines that it prints when the player has asked something.</param>
/// <param name="Replies">What the player says, in this order.</param>
/// <param name="Says">Spoken lines: the first when the person wakes up, the last four at the end.</param>
/// <param name="Clip">Voice clip of the first spoken line; the others follow.</param>
public sealed record Terminal(
    string Bank, int Clip, TerminalLine[] Begins, TerminalLine[] Answers, TerminalLine[] Ends, string[] Replies, string[] Says);

/// <param name="Picture">A picture that has to be clicked, instead of a text, or "".</param>
/// <param name="Seconds">Countdown behind the text, or 0.</param>
public sealed record TerminalLine(string Text, string Picture, int Seconds);
