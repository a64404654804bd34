namespace Game;

/// <summary>Finds calls: those with a file of their own, those in the table of calls, and comments on failures.</summary>
static class Talks
{
    /// <summary>The call in which Rir comments on a failure.</summary>
    public const string OnFailure = "videoDialogtaskfailed";

    /// <summary>The call in the file of this name, or null.</summary>
    public static Talk? FindByFile(string file) =>
        WindowFile.Exists<Talk>(Resources.Root, file) ? WindowFile.Read<Talk>(Resources.Root, file) : null;

    /// <summary>True for a call that was already heard, unless it can be repeated.</summary>
    public static bool IsHeard(Consequence consequence)
    {
        if (!consequence.IsCall || !playerdata.PlayedCalls.Contains(consequence.Value)) return false;
        var canBeRepeated = Find(consequence.Value) is { } call && IsRepeatable(call);
        return !canBeRepeated;
    }

    /// <summary>Finds a call by its number in the table, or by the name of its file.</summary>
    public static Talk? Find(string call) => FindByNumber(call) ?? FindByFile(call);

    /// <summary>The call that a consequence starts, or null. One about a failure counts it, and offers another try.</summary>
    public static Talk? For(Consequence call)
    {
        if (call.Kind != ConsequenceKind.Comment) return Find(call.Value);
        if (CountFailureAndComment(call.Value, playerdata) is not { } comment) return null;
        Consequence offerAnotherTry = new(ConsequenceKind.Failed, call.Value);
        return comment with { After = [offerAnotherTry] };
    }

    /// <summary>True for a call that can be heard again: one in a corner whose end doesn't mark it as heard.</summary>
    static bool IsRepeatable(Talk call)
    {
        var isMarkedAsHeard = call.End?.Contains(new(ConsequenceKind.Played)) == true;
        return call.IsInCorner && !isMarkedAsHeard;
    }

    /// <summary>True for a repeatable call without consequences, which only makes sense at the time.</summary>
    public static bool IsHint(Consequence consequence) =>
        consequence.IsCall && Find(consequence.Value) is { After: [] } call && IsRepeatable(call);

    /// <summary>Finds a call by its number in the table, or returns null.</summary>
    static Talk? FindByNumber(string id)
    {
        if (!Tables.Calls.TryGetValue(id, out var row)) return null;
        var hasOwnFile = row.type != 0;
        return hasOwnFile ? FindByFile(FileOf(id)) : FromRow(row, Chapter.Current.Code);
    }

    /// <summary>Name of a call's file, by its number. That of a chapter's opening call has the chapter's code instead.</summary>
    internal static string FileOf(string id) => "videoDialog" + id;

    /// <summary>
    /// Reads a call from its row in the table. Some calls also have a file, which has no lines,
    /// but settings for which the table has no column, such as the speaker.
    /// </summary>
    /// <param name="chapter">The chapter whose voices are used.</param>
    public static Talk FromRow(CallRow row, string chapter)
    {
        const float usualDelay = 1.5f;
        Consequence countAsHeard = new(ConsequenceKind.Played), saveInLog = new(ConsequenceKind.Log);
        var id = row.ID.ToString();
        var settings = FindByFile(FileOf(id)) ?? new Talk(chapter, []);
        var needsDarkDesktop = row.needbk != "";
        return settings with
        {
            Id = id,
            Bank = chapter,
            Lines = [.. LinesOf(row)],
            Summary = row.summary,
            IsInCorner = true,
            KeepsDeskLit = !needsDarkDesktop,
            FirstLineDelay = settings.FirstLineDelay ?? usualDelay,
            End = settings.End ?? [countAsHeard, saveInLog],
            After = [.. CluesAndLettersOf(row), .. settings.After ?? []],
        };
    }

    /// <summary>Reads the lines of a call. Texts, faces and voices are lists in three columns of its row.</summary>
    static IEnumerable<TalkLine> LinesOf(CallRow row)
    {
        var faces = row.look.TrimStart('#').Split(';');      // written as "#1;1;0"
        var voices = row.videoid.Length > 0 ? row.videoid.Split(';') : [];
        return row.content.Split(';').Select((key, i) => new TalkLine(key.Trim(), FaceOf(i), VoiceOf(i), []));

        int FaceOf(int line) => line < faces.Length && int.TryParse(faces[line], out var face) ? face : SpriteAnimation.Speak;

        // A voice is written as "0:12", of which only the clip 12 counts.
        int VoiceOf(int line)
        {
            const int silent = -1;
            if (line >= voices.Length) return silent;
            var clip = voices[line].Split(':')[1];
            return int.Parse(clip);
        }
    }

    /// <summary>The clues and letters that the player gets after a call.</summary>
    static IEnumerable<Consequence> CluesAndLettersOf(CallRow row)
    {
        var clues = row.itemid.Ids();
        if (clues.Length > 0) yield return new(ConsequenceKind.Clues, string.Join(';', clues));
        foreach (var mail in row.emailid.Ids()) yield return new(ConsequenceKind.Mail, mail);
    }

    /// <summary>Counts a failure, and returns the comment on it, which gets harsher with each failure of the same kind.</summary>
    public static Talk? CountFailureAndComment(string kind, PlayerData player)
    {
        if (FindByFile(OnFailure) is not { } talk) return null;
        var times = player.camFailedTime.GetValueOrDefault(kind) + 1;
        player.camFailedTime[kind] = times;
        var comments = talk.Lines.Chunk(size: 2).ToArray();     // two lines each
        var index = Math.Min(times, comments.Length) - 1;       // the last comment is repeated
        return talk with { Lines = comments[index] };
    }
}
