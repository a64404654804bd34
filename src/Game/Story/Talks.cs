using Data;
using Engine;

namespace Game;

/// <summary>Finds calls. They come from a file of their own, a row of the table of calls, or the player's failures.</summary>
static class Talks
{
    /// <summary>The call in which Rir comments on a failure.</summary>
    public const string OnFailure = "videoDialogtaskfailed";

    /// <summary>The call in the file of this name, or null.</summary>
    public static Talk? FindByWindow(string window) =>
        WindowFile.Exists<Talk>(Resources.Root, window) ? WindowFile.Read<Talk>(Resources.Root, window) : null;

    /// <summary>True for a call that was already heard, unless it can be repeated.</summary>
    public static bool IsHeard(Consequence follows) => follows.IsCall && playerdata.videotiplist.Contains(follows.Value) && !(Find(follows.Value) is { } call && IsRepeatable(call));

    /// <summary>Finds a call by its number in the table, or by the name of its file.</summary>
    public static Talk? Find(string call) => FindByNumber(call) ?? FindByWindow(call);

    /// <summary>The call that a consequence starts, or null. A comment on a failure counts that failure, and leads to another try.</summary>
    public static Talk? For(Consequence call)
    {
        if (call.Kind != ConsequenceKind.Comment) return Find(call.Value);
        return CommentOnFailure(call.Value, playerdata) is { } talk ? talk with { After = [new(ConsequenceKind.Failed, call.Value)] } : null;
    }

    /// <summary>True if the call can be heard each time it is triggered.</summary>
    static bool IsRepeatable(Talk call) => call is { IsInCorner: true, End: { } end } && !end.Contains(new(ConsequenceKind.Played));

    /// <summary>True for a repeatable call without consequences. It made sense only at the time, so it is dropped when the player quits.</summary>
    public static bool IsHint(Consequence follows) => follows.IsCall && Find(follows.Value) is { After: [] } call && IsRepeatable(call);

    /// <summary>Finds a call by its number in the table, or returns null.</summary>
    static Talk? FindByNumber(string id)
    {
        if (!gameManager.dataManager.dic39.TryGetValue(id, out var row)) return null;
        return row.type == 0 ? For(row, Chapter.Current.Code) : FindByWindow("videoDialog" + id);
    }

    /// <summary>Reads a call from its row in the table. Properties that the row has no columns for are in a file without lines.</summary>
    public static Talk For(DATA39 row, string chapter)
    {
        var id = row.ID.ToString();
        var faces = row.look.TrimStart('#').Split(';');      // "#0" is one face, not an empty list
        var voices = row.videoid.Length > 0 ? row.videoid.Split(';') : [];
        var lines = row.content.Split(';').Select((key, i) => new TalkLine(key.Trim(), FaceOf(i), VoiceOf(i), []));

        var after = new List<Consequence>();
        if (row.itemid.Ids() is { Length: > 0 } clues) after.Add(new(ConsequenceKind.Clues, string.Join(';', clues)));
        after.AddRange(row.emailid.Ids().Select(mail => new Consequence(ConsequenceKind.Mail, mail)));
        var more = FindByWindow("videoDialog" + id) ?? new Talk(chapter, []);
        return more with
        {
            Bank = chapter, Lines = [.. lines], Id = id, Summary = row.summary, FirstLineDelay = more.FirstLineDelay ?? 1.5f, IsInCorner = true, KeepsDeskLit = row.needbk == "",
            End = more.End ?? ["played", "log"],
            After = [.. after, .. more.After ?? []],
        };

        int FaceOf(int line) => line < faces.Length && int.TryParse(faces[line], out var face) ? face : SpriteAnimation.Speak;
        int VoiceOf(int line) => line < voices.Length ? int.Parse(voices[line].Split(':')[1]) : -1;
    }

    /// <summary>Counts a failure, and returns the comment on it. The comments get harsher with each failure of the same kind.</summary>
    public static Talk? CommentOnFailure(string kind, PlayerData player)
    {
        if (FindByWindow(OnFailure) is not { } talk) return null;
        var times = player.camFailedTime.GetValueOrDefault(kind) + 1;
        player.camFailedTime[kind] = times;
        var first = 2 * Math.Min(times, 3) - 2;
        return talk with { Lines = talk.Lines[first..(first + 2)] };
    }
}
