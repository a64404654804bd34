namespace Game;

/// <summary>
/// Works out from the player's progress which letters, clues and calls are still owed. A
/// content update may have added them to something that the player has already done, and
/// the oldest saves have no queue of pending consequences (<see cref="PlayerData.due"/>).
/// </summary>
static class OlderSave
{
    /// <summary>The letters and clues that the player should have by now but lacks, and all calls, heard or not.</summary>
    public static IEnumerable<Consequence> Owed()
    {
        Consequence[] expected = [.. AfterClues(), .. AfterBoards(), .. AfterBreakIns(), .. AfterTalks()];
        return Array.FindAll(expected, IsMissing);
    }

    /// <summary>The letters and calls that follow from the player's clues.</summary>
    static IEnumerable<Consequence> AfterClues()
    {
        var clues = playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>();
        return clues.SelectMany(clue => Consequences.MailsFor(clue).Concat(Consequences.CallFor(clue)));
    }

    /// <summary>The calls that follow from the solved deduction boards.</summary>
    static IEnumerable<Consequence> AfterBoards()
    {
        // A save may name boards that the content no longer has.
        var names = playerdata.reasoninglist.Where(name => WindowFile.Exists<Board>(Resources.Root, name));
        var boards = names.Select(name => WindowFile.Read<Board>(Resources.Root, name));
        return boards.Select(board => new Consequence(ConsequenceKind.Call, ReasoningManager.ClosingCall(board)));
    }

    /// <summary>The clues on the servers and telephones that the player has searched, and the calls that follow.</summary>
    static IEnumerable<Consequence> AfterBreakIns()
    {
        foreach (var target in Chapter.Current.Targets.Where(Intrusion.IsDone))
        {
            foreach (var clue in target.collect.Ids()) yield return Intrusion.ClueToDeliver(clue);
            foreach (var call in Intrusion.CallsAfter(target)) yield return call;
        }
    }

    /// <summary>The letters and clues that follow from calls and phone talks.</summary>
    static IEnumerable<Consequence> AfterTalks()
    {
        // Talks.Find can't find the opening call by its id, because the file is named after the chapter.
        var openingCall = Talks.FindByFile(Talks.FileOf(Chapter.Current.Code));
        var calls = playerdata.PlayedCalls.Select(id => id == openingCall?.Id ? openingCall : Talks.Find(id));
        var afterCalls = calls.SelectMany(call => call?.After ?? []);
        var afterPhoneTalks = playerdata.phoneCall.SelectMany(contact => Consequences.For(StoryEvent.Rung, contact));
        var all = afterCalls.Concat(afterPhoneTalks);
        return all.Where(consequence => consequence.Kind is ConsequenceKind.Mail or ConsequenceKind.Clues);
    }

    /// <summary>True for a letter or clues that the player lacks, and for every call.</summary>
    static bool IsMissing(Consequence consequence) => consequence.Kind switch
    {
        ConsequenceKind.Mail => playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(consequence.Value) != true,
        ConsequenceKind.Clues => AreMissing(clues: consequence.Value.Split(';')),
        _ => true,
    };

    /// <summary>True if the player lacks one of the clues. The live show's aren't owed: each attempt gives them again.</summary>
    static bool AreMissing(string[] clues)
    {
        var firstClue = Clue.Row(clues[0])!;
        var areFromLiveShow = Clue.IsOfLiveRoom(firstClue);      // either all of them are, or none
        return !areFromLiveShow && !playerdata.ContainItemList(clues);
    }

    /// <summary>
    /// For saves without a queue: what follows from the last contest, so that the
    /// story can continue. Also removes notes that the live show has left behind.
    /// </summary>
    public static IEnumerable<Consequence> FromLastContest()
    {
        var hasQueue = playerdata.due is not null;
        if (hasQueue) return [];
        var isLiveShowOver = playerdata.iszhiboover;
        if (isLiveShowOver) LiveStream.RemoveShowNotes();        // old saves may still have the show's notes
        // From the latest event back to the earliest.
        if (playerdata.Isallreportopen()) return Consequences.For(StoryEvent.AllRead);
        if (playerdata.isYulunGameOver) return AfterContest(ContestKind.Opinion);
        if (playerdata.IsDuelWon) return AfterContest(ContestKind.Duel);
        var isHuntWon = playerdata.IsDuelAhead;     // the duel is the next contest after the hunt
        if (isHuntWon) return AfterContest(ContestKind.Hunt);
        var isHunting = playerdata.isZhadanStart;
        if (isHunting) return [new(ConsequenceKind.Contest, $"{ContestKind.Hunt}")];
        return AfterInterruptedTalk();      // the talk comes before the first of these contests
    }

    /// <summary>The call of the person who interrupts a certain phone talk, if the player has had that talk.</summary>
    static IEnumerable<Consequence> AfterInterruptedTalk() =>
        playerdata.phoneCall.SelectMany(contact => Consequences.For(StoryEvent.Cut, contact));      // empty for all other talks

    /// <summary>
    /// What follows from a contest that was won: usually a call. If the player has already heard that call, returns
    /// the film or the call that comes next. <see cref="Owed"/> returns the letters and clues that follow from a call.
    /// </summary>
    static IEnumerable<Consequence> AfterContest(ContestKind contest)
    {
        var afterContest = Consequences.For(StoryEvent.Won, $"{contest}");
        var heardCall = afterContest.Where(Talks.IsHeard).Select(call => Talks.Find(call.Value)).FirstOrDefault();
        if (heardCall is null) return afterContest;
        // A call lists separately what follows from its last line, and what follows once its window is closed.
        var afterCall = (heardCall.End ?? []).Concat(heardCall.After ?? []);
        return afterCall.Where(next => next.Kind is ConsequenceKind.Film or ConsequenceKind.Ring);
    }
}
