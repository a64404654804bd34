/*
 * Turns the YAML node of the backstage into one `Backstage`: its staff, mails, recordings, and
 * folders with their reports. `Read` drives the rest and reads the recordings first, because the
 * entry and each folder name one of them by id and are checked against that list. Mistakes in the
 * content are reported to the story, and reading goes on with substitute values, so that one run
 * can show several of them. `Voices` later takes the texts and clip numbers from the result to
 * find their recordings.
 */
using Data;

namespace ContentBuilder;

/// <summary>
/// Reads the system behind Wellnigh's back door: content/backstage/wellnigh.yaml. Must run after the calls are read, because a
/// report repeats questions from them.
/// </summary>
public sealed class Backstages(Story story)
{
    /// <summary>The number of reports for which a save has fields.</summary>
    const int MaxReports = 14;

    public Backstage Read(Node node)
    {
        var mails = story.IdList(node, "mails", "mails");
        // The key of each entry under `voices` becomes the id of its recording, which `entry` and
        // the folders' `voice` must repeat exactly.
        var recordings = (node["voices"]?.Entries ?? []).Select(voice => ReadRecording(voice.Value, voice.Key)).ToArray();
        // The first line, the folders' lines and the pieces share this bank, so a `voice` number
        // used for two different texts is an error in `Voices`.
        var bank = story.VoiceChapter(node);
        var firstLine = ReadSpokenLine(node, "first");
        var staff = node.List("staff").Select(ReadPerson).ToArray();
        var entry = ReadRecordingId(node, "entry", recordings);
        var folders = node.List("folders").Select((folder, i) => ReadFolder(folder, $"houtai_folder{i}", recordings)).ToArray();
        return new(bank, firstLine, staff, mails, recordings, entry, folders);
    }

    /// <summary>
    /// The index counts all staff, also those without a door: if only the second person has one,
    /// its key is houtai_door1.
    /// </summary>
    BackstagePerson ReadPerson(Node node, int index)
    {
        if (node.Scalar is { } face) return new(face, "");
        return new(node.Word("face"), story.Text(node, "door", $"houtai_door{index}"));
    }

    BackstageVoice ReadRecording(Node node, string id)
    {
        var pieces = node.List("pieces").Select((piece, i) => ReadPiece(piece, $"^houtai_{id}_piece{i}")).ToArray();
        // Pieces without `at` have position 0 and are left out as spare. The rest may be written
        // in any order: 2, 1, 3 passes, but 1, 3 and 1, 1 fail, because two pieces must have the
        // places 1, 2.
        var positions = pieces.Select(piece => piece.Position).Where(position => position > 0).Order().ToArray();
        if (!positions.SequenceEqual(Enumerable.Range(1, positions.Length)))
            story.ReportError(node, "the pieces of a recording have the places 1, 2, 3 ...; spare ones have none");
        // Only the script that records the voices reads the speaker's name.
        if (node["speaker"] is null) story.ReportError(node, "who speaks here? speaker: van");
        return new(id, story.Text(node, "name", "houtai_" + id), pieces);
    }

    VoicePiece ReadPiece(Node node, string key)
    {
        var text = story.Texts.Add(node, key);
        return new(text, Position: node.Number("at", 0), Clip: node.Number("voice", -1));
    }

    /// <summary>Returns the recording that the player has to put together to get in.</summary>
    string ReadRecordingId(Node node, string name, BackstageVoice[] recordings)
    {
        var id = node.Word(name);
        // An empty id is valid, so a folder can do without a recording.
        var isValid = id == "" || recordings.Any(recording => recording.Id == id);
        return isValid ? id : story.ReportAndReplace(node, $"there is no voice {id}");
    }

    BackstageFolder ReadFolder(Node node, string key, BackstageVoice[] recordings)
    {
        var name = story.Text(node, "name", key);
        var readers = story.Text(node, "for", key);
        var spokenLine = ReadSpokenLine(node, "says");
        var recording = ReadRecordingId(node, "voice", recordings);
        var hint = story.Text(node, "hint", key);
        var reports = node.List("reports").Select(ReadReport).ToArray();
        return new(name, readers, spokenLine, recording, node.Word("word"), WantsNickname: node.Flag("nickname"), hint, reports);
    }

    BackstageLine ReadSpokenLine(Node node, string name)
    {
        if (node[name] is { } line) return new(story.Texts.Add(line, ""), line.Number("voice", -1));
        story.ReportError(node, $"what does the house say? {name}: {{ text: ^houtai_says1, voice: 201 }}");
        // `Voices` skips negative numbers, so this substitute isn't looked up as a spoken line.
        return new("", -1);
    }

    /// <summary>Reads a report with notes in pencil, captions of drawings (`steps`) and questions to the player.</summary>
    Report ReadReport(Node node)
    {
        var number = node.Number("number", fallback: 0, min: 1, max: MaxReports);
        // Keys follow the report's own number and not its place in the list, so reports can be
        // reordered without changing them.
        var key = $"houtai_report{number}";
        var title = story.Text(node, "title", key);
        var lines = story.TextList(node, "lines", key);
        var pencil = story.Text(node, "pencil", key);
        // Authors count lines from 1, the result from 0: `beside: 3` gives 2, and without `beside`
        // the note is at the first line. The lines must be read before, as their count is the
        // limit.
        var pencilLine = node.Number("beside", fallback: 1, min: 1, max: lines.Length) - 1;
        var steps = story.TextList(node, "steps", key);
        var crossed = story.Text(node, "crossed", key);
        var questions = node.List("questions").Select(ReadQuestion).ToArray();
        return new(number, title, lines, pencil, pencilLine, steps, crossed, questions);
    }

    /// <summary>Reads a question from a call, with the answers that were offered there.</summary>
    ReportQuestion ReadQuestion(Node node)
    {
        var linesOfCalls = story.All<Talk>().SelectMany(talk => talk.Content.AllLines());
        // Compares text keys, not words. A line without replies doesn't count, and if several
        // calls ask the same, the first one gives the answers.
        var question = linesOfCalls.FirstOrDefault(line => line.Text == node.Scalar && line.Replies.Length > 0);
        if (question is null) story.ReportError(node, $"no call asks {node.Scalar}");
        var answers = question?.Replies.Select(reply => reply.Text) ?? [];
        return new(node.Scalar ?? "", [.. answers]);
    }
}
