namespace Data;

/// <summary>The system behind Wellnigh's back door. Texts are keys.</summary>
/// <param name="Bank">Chapter whose voices are used.</param>
/// <param name="First">What the system says on the first visit.</param>
/// <param name="Staff">Portraits for the first rows of the Civil Register.</param>
/// <param name="Mails">Ids of the letters that can be read there.</param>
/// <param name="Entry">Id of the voice that opens the development rooms.</param>
public sealed record Backstage(
    string Bank, BackstageLine First, BackstagePerson[] Staff, string[] Mails,
    BackstageVoice[] Voices, string Entry, BackstageFolder[] Folders);

/// <param name="Door">What persuades this person to open their door.</param>
public sealed record BackstagePerson(string Face, string Door);

public sealed record BackstageLine(string Text, int Clip);

/// <summary>A recording that the player puts together from pieces.</summary>
public sealed record BackstageVoice(string Id, string Name, VoicePiece[] Pieces);

/// <param name="Position">Position in the recording, from 1; 0 for a piece that isn't part of it.</param>
public sealed record VoicePiece(string Text, int Position, int Clip);

/// <summary>A folder of reports. It is locked if it has a voice or a word, or asks for the player's nickname.</summary>
/// <param name="For">The readers for whom the folder is meant.</param>
/// <param name="Voice">Id of the voice that unlocks it, or "".</param>
/// <param name="Word">The password, or "".</param>
/// <param name="Says">What the system says when the folder is opened for the first time.</param>
public sealed record BackstageFolder(
    string Name, string For, BackstageLine Says, string Voice, string Word, bool WantsNickname, string Hint, Report[] Reports);

/// <param name="Pencil">A handwritten note in the margin, or "".</param>
/// <param name="PencilLine">Index of the line beside which the note stands.</param>
/// <param name="Steps">Captions below the drawings of the lessons.</param>
/// <param name="Crossed">A line that is crossed out, or "".</param>
/// <param name="Questions">Questions that calls have asked the player.</param>
public sealed record Report(
    int Number, string Title, string[] Lines, string Pencil, int PencilLine,
    string[] Steps, string Crossed, ReportQuestion[] Questions);

public sealed record ReportQuestion(string Text, string[] Answers);
