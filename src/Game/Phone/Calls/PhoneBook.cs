namespace Game;

/// <summary>The people whom the player can ring. They appear with certain clues, solved boards and calls.</summary>
static class PhoneBook
{
    /// <summary>True for the last talk of the last case, which another caller interrupts.</summary>
    public static bool IsFinalCall(this Contact contact) => Consequences.For(StoryEvent.Cut, contact.ID.ToString()).Length > 0;

    static DataManager data => gameManager.dataManager;

    public static bool IsSolved(string board) => playerdata.reasoninglist.Contains(board);

    /// <summary>Ids of the video calls of which the player has to hear one before the contact answers.</summary>
    static string[] RequiredCalls(Contact contact) =>
        contact.video.Trim().TrimStart('#').Split('*', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>True if the player has heard one of the video calls that the contact requires.</summary>
    static bool HasHeardRequiredCall(Contact contact) => RequiredCalls(contact).Any(playerdata.PlayedCalls.Contains);

    /// <summary>Key shared by contacts that form one long conversation; "" for one that is alone.</summary>
    public static string ChainKey(this Contact contact) => contact.secondcall.Trim().TrimStart('#');

    /// <summary>True if the talk continues the earlier ones of its chain. Those of chain "1" are separate talks.</summary>
    public static bool ContinuesChain(this Contact contact) => contact.ChainKey() is not ("" or "1");

    /// <summary>Contacts that the player can see now, in the table's order. Of a chain, only the next one is listed.</summary>
    public static List<Contact> Listed()
    {
        var listed = new List<Contact>();
        foreach (var contact in data.GetAll37Items(Chapter.Current.Code).Where(IsKnown))
        {
            AddToChain(contact);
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

    /// <summary>True if the player knows the contact, who then appears in the list.</summary>
    static bool IsKnown(Contact contact)
    {
        if (gameManager.IsTestMode) return true;
        if (contact.IsFinalCall()) return HasHeardRequiredCall(contact);        // its other conditions don't count
        var condition = contact.condition.Trim();       // a deduction board, such as "#4006", or clues
        if (condition == "") return false;
        var isBoard = condition.StartsWith("#4");
        if (isBoard) return IsSolved(condition[1..]);
        return condition.Ids().All(Clue.IsOwned) && !HasDisappeared(contact);
    }

    /// <summary>True if a solved board removes this contact. Those whom the player has rung before stay in the list.</summary>
    static bool HasDisappeared(Contact contact)
    {
        var board = contact.failcondition;      // such as "#4006"
        if (board == "" || WasRung(contact.ID.ToString())) return false;
        return IsSolved(board[1..]);
    }

    static bool WasRung(string id) => playerdata.phoneCall.Contains(id);

    /// <summary>Adds a contact to the saved list of its chain, in whose order the player can ring its contacts.</summary>
    static void AddToChain(Contact contact)
    {
        var id = contact.ID.ToString();
        var key = contact.ChainKey();
        if (key == "") return;
        playerdata.calledStep.TryAdd(key, []);      // the list is empty until the first contact is known
        var chain = playerdata.calledStep[key];
        if (!WasRung(id) && !chain.Contains(id)) chain.Add(id);
    }

    /// <summary>True if this contact is the one of its chain to show: the first who hasn't been rung, or the last.</summary>
    static bool IsNextInChain(Contact contact)
    {
        var key = contact.ChainKey();
        if (key == "") return true;
        var chain = playerdata.calledStep[key];     // filled by AddToChain
        var next = chain.Find(id => !WasRung(id)) ?? chain.LastOrDefault();
        return contact.ID.ToString() == next;
    }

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
        return lines.Exists(HasUntakenClue);

        static bool HasUntakenClue(string id) =>
            Tables.PhoneLines.TryGetValue(id, out var line) && line.collectID.Ids().Any(Clue.IsUntaken);
    }

    /// <summary>Key of the text that explains why the contact doesn't answer; "" for one who does.</summary>
    public static string NoAnswerReason(Contact contact)
    {
        var consequences = Consequences.For(StoryEvent.Dialled, contact.ID.ToString());
        var silence = Array.Find(consequences, consequence => consequence.Kind == ConsequenceKind.Silence);
        if (silence is not null) return silence.Value;
        var neverAnswers = contact.empty.Trim() == "1";
        if (neverAnswers) return "^no_phone01";
        var requirements = RequiredCalls(contact);
        if (requirements.Length == 0 || HasHeardRequiredCall(contact)) return "";
        var solvedBoards = playerdata.canweizhuangcondition;
        var hasSolvedBoard = requirements.Any(solvedBoards.Contains);       // the table can name a board instead of a call
        return hasSolvedBoard ? "" : "^no_phone02";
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
