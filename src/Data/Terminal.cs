namespace Data;

/// <summary>What an old machine prints while it is put to bed, and what the one who lives in it says. Texts are keys, or plain words.</summary>
/// <param name="Begins">What it prints by itself; with the last of these lines somebody wakes.</param>
/// <param name="Answers">What it prints when it has been asked something.</param>
/// <param name="Replies">What the player says to it, one after the other.</param>
/// <param name="Says">What is said, line by line: the first when somebody wakes, the last four at the end.</param>
/// <param name="Clip">Number of the first of them in the voice bank; the others follow.</param>
public sealed record Terminal(string Bank, int Clip, TerminalLine[] Begins, TerminalLine[] Answers, TerminalLine[] Ends, string[] Replies, string[] Says);

/// <param name="Picture">A picture that waits to be clicked, in place of words; or "".</param>
/// <param name="Seconds">What runs down behind the words, or 0.</param>
public sealed record TerminalLine(string Text, string Picture, int Seconds);
