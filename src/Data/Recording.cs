namespace Data;

/// <summary>A recorded conversation of two people: one clip, and what is said in it.</summary>
/// <param name="Bank">Chapter whose voices hold the clip.</param>
/// <param name="Names">Keys of the two names; the first begins, and they take turns.</param>
public sealed record Recording(string Bank, int Clip, string[] Names, RecordedLine[] Lines);

/// <param name="Text">Key of the line.</param>
/// <param name="Clue">The clue in it, or "".</param>
public sealed record RecordedLine(string Text, string Clue);
