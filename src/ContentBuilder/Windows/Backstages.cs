using Data;

namespace ContentBuilder;

/// <summary>Reads the system behind Wellnigh's back door: content/backstage/wellnigh.yaml. Must run after the calls are read, because a report repeats questions from them.</summary>
public sealed class Backstages(Story story)
{
    /// <summary>The number of reports for which a save has fields.</summary>
    const int MaxReports = 14;

    public Backstage Read(Node node)
    {
        var mails = node.List("mails").Select(mail => mail.Scalar ?? "").ToArray();
        foreach (var mail in node.List("mails")) story.AddLink(mail, "mails", mail.Scalar ?? "");
        var recordings = (node["voices"]?.Entries ?? []).Select(recording => CutRecording(recording.Value, recording.Key)).ToArray();
        return new(Bank: story.VoiceChapter(node), First: SpokenLine(node, "first"), Staff: [.. node.List("staff").Select(Person)], mails, Voices: recordings,
            Entry: RecordingId(node, "entry"), Folders: [.. node.List("folders").Select(Folder)]);

        BackstagePerson Person(Node person, int i) =>
            person.Scalar is { } face ? new(face, "") : new(Scalar(person, "face"), Text(person, "door", $"door{i}"));

        BackstageFolder Folder(Node folder, int i)
        {
            var key = $"folder{i}";
            return new(Text(folder, "name", key), Text(folder, "for", key), Says: SpokenLine(folder, "says"), Voice: RecordingId(folder, "voice"), Word: Scalar(folder, "word"),
                WantsNickname: folder.Flag("nickname"), Text(folder, "hint", key), [.. folder.List("reports").Select(ReadReport)]);
        }

        // The recording that the player has to put together to get in.
        string RecordingId(Node owner, string name)
        {
            var id = Scalar(owner, name);
            var isValid = id == "" || recordings.Any(recording => recording.Id == id);
            return isValid ? id : story.ReportAndReplace(owner, $"there is no voice {id}");
        }
    }

    BackstageVoice CutRecording(Node node, string id)
    {
        var pieces = node.List("pieces").Select((piece, i) => new VoicePiece(story.Texts.Add(piece, $"^houtai_{id}_piece{i}"), piece.Number("at", 0), piece.Number("voice", -1))).ToArray();
        var positions = pieces.Select(piece => piece.Position).Where(position => position > 0).Order().ToArray();
        if (!positions.SequenceEqual(Enumerable.Range(1, positions.Length)))
            story.ReportError(node, "the pieces of a recording have the places 1, 2, 3 ...; spare ones have none");
        // Only the script that records the voices reads the speaker's name.
        if (node["speaker"] is null) story.ReportError(node, "who speaks here? speaker: van");
        return new(id, Text(node, "name", id), pieces);
    }

    /// <summary>Reads a report: its lines, a note in pencil, captions of drawings (`steps`), a line that is crossed out, and questions to the player.</summary>
    Report ReadReport(Node node)
    {
        var number = node.Number("number", fallback: 0, min: 1, max: MaxReports);
        var key = $"report{number}";
        return new(number, Text(node, "title", key), Texts("lines"), Pencil: Text(node, "pencil", key), Steps: Texts("steps"), Crossed: Text(node, "crossed", key),
            Questions: [.. node.List("questions").Select(Question)]);

        string[] Texts(string name) =>
            [.. node.List(name).Select((line, i) => story.Texts.Add(line, $"^houtai_{key}_{name}{i}"))];
    }

    /// <summary>A question from a call, with the answers that were offered there.</summary>
    ReportQuestion Question(Node node)
    {
        var asked = story.All<Talk>().SelectMany(talk => talk.Content.AllLines()).FirstOrDefault(line => line.Text == node.Scalar && line.Replies.Length > 0);
        if (asked is null) story.ReportError(node, $"no call asks {node.Scalar}");
        return new(node.Scalar ?? "", [.. asked?.Replies.Select(reply => reply.Text) ?? []]);
    }

    BackstageLine SpokenLine(Node node, string name) =>
        node[name] is { } line ? new(story.Texts.Add(line, ""), line.Number("voice", -1))
        : new(story.ReportAndReplace(node, $"what does the house say? {name}: {{ text: ^houtai_says1, voice: 201 }}"), -1);

    /// <summary>The key of a text; one that is written in place gets a key such as "^houtai_folder0_name".</summary>
    string Text(Node node, string name, string key) => story.Text(node, name, "houtai_" + key);

    static string Scalar(Node node, string name) => node[name]?.Scalar ?? "";
}
