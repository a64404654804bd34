using Data;

namespace Game;

/// <summary>Whom the player can ring: it depends on clues, solved boards and calls that were held.</summary>
static class PhoneBook
{
    /// <summary>Somebody cuts in on this talk: it is the last step of the last case. It can be taken as soon as one of the calls in the row was held, whatever else that asks for.</summary>
    public static bool IsLast(this Contact contact) => Consequences.Of(Occasion.Cut, contact.ID.ToString()).Length > 0;

    static DataManager data => gameManager.dataManager;

    public static bool IsSolved(string board) => playerdata.reasoninglist.Contains(board);
    static bool IsHeld(string[] calls) => calls.Any(playerdata.videotiplist.Contains);
    static string[] Calls(Contact contact) => contact.video.Trim().TrimStart('#').Split('*', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Contacts that make up one long conversation share a key; "" for one that stands alone.</summary>
    public static string Chain(this Contact contact) => contact.secondcall.Trim().TrimStart('#');

    /// <summary>He or she knows what was said before. Those of the chain "1" are people who don't know of each other.</summary>
    public static bool GoesOn(this Contact contact) => contact.Chain() is not ("" or "1");

    /// <summary>In the order of the table.</summary>
    public static List<Contact> Listed() => [.. data.GetAll37Items(Chapter.Current.Code).Where(IsKnown).Where(IsNext)];

    /// <summary>Who would answer, and was never rung.</summary>
    public static IEnumerable<Contact> ToRing() =>
        Listed().Where(contact => Silence(contact) == "" && !playerdata.phoneCall.Contains(contact.ID.ToString()));

    /// <summary>What leads to somebody whom one can ring. A contest says itself what it wants.</summary>
    public static Advice? Before => Contest.Find<Contest>() is not null ? null :
        Advice.For(data.GetAll37Items(Chapter.Current.Code).SelectMany(contact => contact.condition.Ids()).Where(needed => !Clue.Owned(needed) && !IsSolved(needed)));

    static bool IsKnown(Contact contact)
    {
        if (gameManager.isbug) return true;
        var (id, condition) = (contact.ID.ToString(), contact.condition.Trim());
        if (condition == "") return false;
        if (contact.IsLast()) return IsHeld(Calls(contact));
        if (condition.StartsWith("#4")) return IsSolved(condition[1..]);
        return condition.Ids().All(Clue.Owned) && (contact.failcondition == "" || playerdata.phoneCall.Contains(id) || !IsSolved(contact.failcondition[1..]));
    }

    /// <summary>Of several who belong together, only the one whose turn it is; when all have spoken, the last.</summary>
    static bool IsNext(Contact contact)
    {
        if (contact.Chain() is not { Length: > 0 } key) return true;
        var id = contact.ID.ToString();
        if (!playerdata.calledStep.TryGetValue(key, out var steps)) playerdata.calledStep[key] = steps = [];
        if (!steps.Contains(id) && !playerdata.phoneCall.Contains(id)) steps.Add(id);
        return id == (steps.Find(step => !playerdata.phoneCall.Contains(step)) ?? steps.LastOrDefault());
    }

    /// <summary>What was said in a call that is over; null when it can be made. A call without its record can be made again.</summary>
    public static List<string>? Record(Contact contact)
    {
        var id = contact.ID.ToString();
        if (!playerdata.phoneCall.Contains(id)) return null;
        var record = playerdata.phoneRecord.GetValueOrDefault(contact.GoesOn() ? contact.Chain() : id);
        if (record is null) playerdata.phoneCall.Remove(id);
        return record;
    }

    /// <summary>In a call that is over something was said that the player can still take.</summary>
    public static bool IsWorthReading(Contact contact) =>
        Record(contact)?.Select(data.dic38.GetValueOrDefault).Any(line => line is not null && line.collectID.Ids().Any(Clue.IsLeft)) == true;

    /// <summary>Why nobody answers, as the key of what the player reads; "" when somebody does.</summary>
    public static string Silence(Contact contact) =>
        Consequences.Of(Occasion.Dialled, contact.ID.ToString()).FirstOrDefault(follows => follows.Kind == Outcome.Silence) is { Value: { } why } ? why
        : contact.empty.Trim() == "1" ? "^no_phone01"
        : Calls(contact) is { Length: > 0 } calls && !IsHeld(calls) && !calls.Any(playerdata.canweizhuangcondition.Contains) ? "^no_phone02" : "";

    /// <summary>A talk has come to a good end: it can be read again.</summary>
    public static void Keep(Contact contact, List<string> said)
    {
        var (id, key) = (contact.ID.ToString(), contact.Chain());
        if (!playerdata.phoneCall.Contains(id)) playerdata.phoneCall.Add(id);
        playerdata.phoneRecord[id] = said;
        if (key != "") playerdata.phoneRecord[key] = [.. playerdata.phoneRecord.GetValueOrDefault(key) ?? [], .. said];
    }
}
