using Data;
using Engine;

namespace Game;

/// <summary>Where calls come from: a file of their own, a row of the table of calls, or the player's failures.</summary>
static class Talks
{
    /// <summary>Rir's word on whatever the player has failed at.</summary>
    public const string OnFailure = "videoDialogtaskfailed";

    /// <summary>The call that belongs to the window of that name, if there is one.</summary>
    public static Talk? Named(string window) =>
        WindowFile.Exists<Talk>(Resources.Root, window) ? WindowFile.Read<Talk>(Resources.Root, window) : null;

    /// <summary>What follows is a call that the player has heard already, and that is heard once.</summary>
    public static bool IsHeard(Consequence follows) => follows.IsCall && playerdata.videotiplist.Contains(follows.Value) && !(Find(follows.Value) is { } call && IsRepeatable(call));

    /// <summary>A call by its number, or by the name of its file.</summary>
    public static Talk? Find(string call) => FindByNumber(call) ?? Named(call);

    /// <summary>Who speaks then, and what. After a comment on a failure comes another try.</summary>
    public static Talk? Of(Consequence call) =>
        call.Kind != Outcome.Comment ? Find(call.Value) : Failed(call.Value, playerdata) is { } talk ? talk with { After = [new(Outcome.Failed, call.Value)] } : null;

    /// <summary>It is heard whenever its reason returns.</summary>
    static bool IsRepeatable(Talk call) => call is { Aside: true, End: { } end } && !end.Contains(new(Outcome.Played));

    /// <summary>Such a call from which nothing follows: it belonged to its moment.</summary>
    public static bool IsHint(Consequence follows) => follows.IsCall && Find(follows.Value) is { After: [] } call && IsRepeatable(call);

    /// <summary>The call of that number, or null.</summary>
    static Talk? FindByNumber(string id) =>
        !gameManager.dataManager.dic39.TryGetValue(id, out var row) ? null : row.type == 0 ? Of(row, Chapter.Current.Code) : Named("videoDialog" + id);

    /// <summary>A call from the table. What its row has no room for lies in a file without lines.</summary>
    public static Talk Of(DATA39 row, string chapter)
    {
        var id = row.ID.ToString();
        var faces = row.look.TrimStart('#').Split(';');      // "#0" is a face, not an empty list
        var voices = row.videoid.Length > 0 ? row.videoid.Split(';') : [];
        var lines = row.content.Split(';').Select((key, i) => new TalkLine(key.Trim(),
            i < faces.Length && int.TryParse(faces[i], out var face) ? face : SpriteAnimation.Speak,
            i < voices.Length ? int.Parse(voices[i].Split(':')[1]) : -1, []));

        var after = new List<Consequence>();
        if (row.itemid.Ids() is { Length: > 0 } clues) after.Add(new(Outcome.Clues, string.Join(';', clues)));
        after.AddRange(row.emailid.Ids().Select(mail => new Consequence(Outcome.Mail, mail)));
        var more = Named("videoDialog" + id) ?? new Talk(chapter, []);
        return more with
        {
            Bank = chapter, Lines = [.. lines], Id = id, Summary = row.summary, First = more.First ?? 1.5f, Aside = true, Bright = row.needbk == "",
            End = more.End ?? ["played", "log"],
            After = [.. after, .. more.After ?? []],
        };
    }

    /// <summary>She comments on a failure, more harshly each time the player fails at the same kind of thing.</summary>
    public static Talk? Failed(string kind, PlayerData player)
    {
        if (Named(OnFailure) is not { } talk) return null;
        var times = player.camFailedTime[kind] = player.camFailedTime.GetValueOrDefault(kind) + 1;
        var first = 2 * Math.Min(times, 3) - 2;
        return talk with { Lines = talk.Lines[first..(first + 2)] };
    }
}
