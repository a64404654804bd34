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

    public static bool IsCall(Consequence follows) => follows.Kind is Outcome.Call or Outcome.Ring;

    /// <summary>What follows is a call that the player has heard already.</summary>
    public static bool IsHeard(Consequence follows) => IsCall(follows) && playerdata.videotiplist.Contains(follows.Value);

    /// <summary>A call by its number, or by the name of its file.</summary>
    public static Talk? Find(string call) => Numbered(call) ?? Named(call);

    /// <summary>Calls that come whenever their reason returns; all others are heard once.</summary>
    public static bool ComesAgain(string id) => Numbered(id.Split(':')[0]) is { } talk && talk.End?.Contains(new(Outcome.Played)) != true;

    /// <summary>The call of that number, or null.</summary>
    static Talk? Numbered(string id) =>
        !gameManager.dataManager.dic39.TryGetValue(id, out var row) ? null : row.type == 0 ? Of(row, Chapter.Current.Code) : Named("videoDialog" + id);

    /// <summary>A call from the table. What its row has no room for lies in a file without lines.</summary>
    public static Talk Of(DATA39 row, string chapter, string goals = "")
    {
        var id = row.ID.ToString();
        var faces = row.look.TrimStart('#').Split(';');      // "#0" is a face, not an empty list
        var voices = row.videoid.Length > 0 ? row.videoid.Split(';') : [];
        var lines = row.content.Split(';').Select((key, i) => new TalkLine(key.Trim(),
            i < faces.Length && int.TryParse(faces[i], out var face) ? face : SpriteAnimation.Speak,
            i < voices.Length ? int.Parse(voices[i].Split(':')[1]) : -1, []));

        var after = new List<Consequence>();
        if (goals != "") after.Add(new(Outcome.Goals, goals));
        if (row.itemid.Ids() is { Length: > 0 } clues) after.Add(new(Outcome.Clues, string.Join(';', clues)));
        after.AddRange(row.emailid.Ids().Select(mail => new Consequence(Outcome.Mail, mail)));
        var more = Named("videoDialog" + id) ?? new Talk(chapter, []);
        return more with
        {
            Bank = chapter, Lines = [.. lines], Id = id, Summary = row.summary, First = more.First ?? 1.5f, Aside = true, Hint = true, Bright = row.needbk == "",
            End = more.End ?? ["played", "log"],
            After = [.. after, .. more.After ?? []],
        };
    }

    /// <summary>The call that opens the chapter; its file is named after that.</summary>
    static Talk? Opening => Named("videoDialog" + Chapter.Current.Code);

    /// <summary>Letters and clues from calls that were heard or made, while the player was gone before they came. Those of the live room are found anew with each try.</summary>
    public static IEnumerable<Consequence> Owed()
    {
        var heard = playerdata.videotiplist.SelectMany(id => (Opening is { } opening && opening.Id == id ? opening : Numbered(id))?.After ?? []);
        var made = playerdata.phoneCall.SelectMany(contact => Consequences.Of(Occasion.Rung, contact));
        return heard.Concat(made).Where(follows => follows switch
        {
            (Outcome.Mail, _) => true,
            (Outcome.Clues, var clues) => clues.Split(';') is var ids && !playerdata.ContainItemList(ids) && !Clue.IsOfLiveRoom(Clue.Row(ids[0])!),
            _ => false,
        }).ToArray();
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
