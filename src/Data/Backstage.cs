namespace Data;

// What Wellnigh keeps behind its back door. Texts are keys.

/// <param name="Bank">Chapter in whose voices the house speaks.</param>
/// <param name="First">What it says to whoever comes for the first time.</param>
/// <param name="Staff">Portraits of the first rows of the Civil Register.</param>
/// <param name="Entry">Whose voice opens the development rooms.</param>
public sealed record Backstage(string Bank, HouseLine First, HousePerson[] Staff, string[] Mails, HouseVoice[] Voices, string Entry, HouseFolder[] Folders);

/// <param name="Door">What they open their door for.</param>
public sealed record HousePerson(string Face, string Door);

public sealed record HouseLine(string Text, int Clip);

/// <summary>A recording that lies there in pieces.</summary>
public sealed record HouseVoice(string Id, string Name, VoicePiece[] Pieces);

/// <param name="At">Its place in the recording, from 1; 0 for a spare one.</param>
public sealed record VoicePiece(string Text, int At, int Clip);

/// <summary>A folder of reports; open, unless it wants a voice, a word or the player's nickname.</summary>
/// <param name="Says">What the house says when it is opened for the first time.</param>
public sealed record HouseFolder(string Name, string For, HouseLine Says, string Voice, string Word, bool WantsNickname, string Hint, Report[] Reports);

/// <param name="Pencil">What somebody has written in the margin, or "".</param>
/// <param name="Steps">Below the drawings of the lessons, one each.</param>
/// <param name="Crossed">A line that is crossed out, or "".</param>
/// <param name="Questions">What the player was asked in calls.</param>
public sealed record Report(int Number, string Title, string[] Lines, string Pencil, string[] Steps, string Crossed, ReportQuestion[] Questions);

public sealed record ReportQuestion(string Text, string[] Answers);
