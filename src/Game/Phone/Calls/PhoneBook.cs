using Data;

namespace Game;

/// <summary>The people whom the player can ring. They appear with certain clues, solved boards and calls.</summary>
static class PhoneBook
{
    /// <summary>
    /// True for the last talk of the last case, which another caller interrupts. Its contact
    /// appears after any of the video calls in its table row, whatever its other conditions are.
    /// </summary>
    public static bool IsFinalCall(this Contact contact) => Consequences.For(StoryEvent.Cut, contact.ID.ToString()).Length > 0;

    static DataManager data => gameManager.dataManager;

    public static bool IsSolved(string board) => playerdata.reasoninglist.Contains(board);
    static bool AnyHeard(string[] calls) => calls.Any(playerdata.videotiplist.Contains);

    /// <summary>Ids of the video calls of which one has to be heard before the contact answers.</summary>
    static string[] CallsToHearFirst(Contact contact) =>
        contact.video.Trim().TrimStart('#').Split('*', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Key shared by contacts that form one long conversation; "" for one that is alone.</summary>
    public static string ChainKey(this Contact contact) => contact.secondcall.Trim().TrimStart('#');

    /// <summary>
    /// True if the talk continues the earlier ones of its chain. Those of chain "1" are separate talks with different people.
    /// </summary>
    public static bool ContinuesChain(this Contact contact) => contact.ChainKey() is not ("" or "1");

    /// <summary>
    /// Contacts that the player can see now, in the order of the table. Some form a chain, of which only the next one is listed.
    /// </summary>
    public static List<Contact> Listed()
    {
        var listed = new List<Contact>();
        foreach (var contact in data.GetAll37Items(Chapter.Current.Code).Where(IsKnown))
        {
            NoteInChain(contact);       // a chain is rung in the order in which its contacts became known
            if (IsNextInChain(contact)) listed.Add(contact);
        }
        return listed;
    }

    /// <summary>Contacts who would answer and were never rung.</summary>
    public static IEnumerable<Contact> NotYetRung() =>
        Listed().Where(contact => NoAnswerReason(contact) == "" && !WasRung(contact.ID.ToString()));

    /// <summary>Hint to what makes the first contact appear. Null during a contest, which has hints of its own.</summary>
    public static Advice? FirstHint
    {
        get
        {
            if (Contest.Find<Contest>() is not null) return null;
            var conditions = data.GetAll37Items(Chapter.Current.Code).SelectMany(contact => contact.condition.Ids());
            return Advice.For(conditions.Where(id => !Clue.IsOwned(id) && !IsSolved(id)));
        }
    }

    /// <summary>
    /// True if the player has what makes the contact appear: clues, or a solved board; for the
    /// final call, a video call. Some disappear with another board, unless they were rung before.
    /// </summary>
    static bool IsKnown(Contact contact)
    {
        if (gameManager.IsTestMode) return true;
        if (contact.IsFinalCall()) return AnyHeard(CallsToHearFirst(contact));
        var condition = contact.condition.Trim();
        if (condition == "") return false;
        var isBoard = condition.StartsWith("#4");       // such as "#4006"
        if (isBoard) return IsSolved(condition[1..]);
        return condition.Ids().All(Clue.IsOwned) && !IsTooLate(contact);
    }

    static bool IsTooLate(Contact contact) =>
        contact.failcondition != "" && !WasRung(contact.ID.ToString()) && IsSolved(contact.failcondition[1..]);

    static bool WasRung(string id) => playerdata.phoneCall.Contains(id);

    /// <summary>
    /// Saves that a contact belongs to its chain from now on: they are rung in the order in which they became known.
    /// </summary>
    static void NoteInChain(Contact contact)
    {
        var id = contact.ID.ToString();
        var key = contact.ChainKey();
        if (key == "") return;
        playerdata.calledStep.TryAdd(key, []);
        var knownInChain = KnownInChain(contact);
        if (!WasRung(id) && !knownInChain.Contains(id)) knownInChain.Add(id);
    }

    /// <summary>
    /// True if this contact is the one to show of its chain: the first who hasn't been rung, or the last of all.
    /// </summary>
    static bool IsNextInChain(Contact contact)
    {
        if (contact.ChainKey() == "") return true;
        var knownInChain = KnownInChain(contact);
        var next = knownInChain.Find(id => !WasRung(id)) ?? knownInChain.LastOrDefault();
        return contact.ID.ToString() == next;
    }

    /// <summary>
    /// Ids of the contacts in this one's chain that the player knows, whether
    /// they were rung or not, in the order in which they became known.
    /// </summary>
    static List<string> KnownInChain(Contact contact) => playerdata.calledStep[contact.ChainKey()];

    /// <summary>
    /// Returns the ids of the lines of a finished talk; null if the contact can be rung. If the
    /// record is missing from the save, forgets the talk, so that the contact can be rung again.
    /// </summary>
    public static List<string>? FindRecord(Contact contact)
    {
        var id = contact.ID.ToString();
        if (!WasRung(id)) return null;
        var recordKey = contact.ContinuesChain() ? contact.ChainKey() : id;     // talks that continue each other are read as one
        var record = playerdata.phoneRecord.GetValueOrDefault(recordKey);
        if (record is null) playerdata.phoneCall.Remove(id);
        return record;
    }

    /// <summary>True if the finished talk contains a clue that the player can still take.</summary>
    public static bool IsWorthReading(Contact contact)
    {
        var lines = FindRecord(contact) ?? [];
        return lines.Exists(id => Tables.PhoneLines.TryGetValue(id, out var line) && line.collectID.Ids().Any(Clue.IsUntaken));
    }

    /// <summary>Key of the text that explains why the contact doesn't answer; "" for one who does.</summary>
    public static string NoAnswerReason(Contact contact)
    {
        var consequences = Consequences.For(StoryEvent.Dialled, contact.ID.ToString());
        var silence = Array.Find(consequences, follows => follows.Kind == ConsequenceKind.Silence);
        if (silence is not null) return silence.Value;
        var neverAnswers = contact.empty.Trim() == "1";
        if (neverAnswers) return "^no_phone01";
        var calls = CallsToHearFirst(contact);
        var solvedBoards = playerdata.canweizhuangcondition;
        var hasSolvedBoard = calls.Any(solvedBoards.Contains);      // the table can name a board instead of a call
        var waitsForCall = calls.Length > 0 && !AnyHeard(calls) && !hasSolvedBoard;
        return waitsForCall ? "^no_phone02" : "";
    }

    /// <summary>Saves a finished talk, so that it can be read again.</summary>
    public static void SaveRecord(Contact contact, List<string> said)
    {
        var id = contact.ID.ToString();
        if (!WasRung(id)) playerdata.phoneCall.Add(id);
        playerdata.phoneRecord[id] = said;
        // The talks of a chain are also kept one after the other, as one long conversation.
        var key = contact.ChainKey();
        if (key == "") return;
        var before = playerdata.phoneRecord.GetValueOrDefault(key) ?? [];
        playerdata.phoneRecord[key] = [.. before, .. said];
    }
}
