namespace Data;

/// <summary>A recorded conversation between two people, in a single clip.</summary>
/// <param name="Bank">Chapter whose voices contain the clip.</param>
/// <param name="Names">Text keys of the speakers, who take turns; the first one begins.</param>
public sealed record Recording(string Bank, int Clip, string[] Names, RecordedLine[] Lines);

/// <param name="Text">Text key.</param>
/// <param name="Clue">The clue in it, or "".</param>
public sealed record RecordedLine(string Text, string Clue);
