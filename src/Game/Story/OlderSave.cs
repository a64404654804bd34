using Data;
using Engine;

namespace Game;

/// <summary>
/// Works out from the player's progress which letters, clues and calls are still owed. A
/// content update may have added them to something that the player has already done, and
/// the oldest saves have no queue of pending consequences (<see cref="PlayerData.due"/>).
/// </summary>
static class OlderSave
{
    public static IEnumerable<Consequence> Owed() => [.. OwedByClues(), .. OwedByBoards(), .. OwedByBreakIns(), .. OwedByCalls()];

    static IEnumerable<Consequence> OwedByClues()
    {
        var clues = playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>();
        return clues.SelectMany(OwedBy);

        static IEnumerable<Consequence> OwedBy(ClueRow clue)
        {
            var missingLetters = Consequences.MailsFor(clue).Where(IsMissingLetter);
            return missingLetters.Concat(Consequences.CallFor(clue));
        }
    }

    static IEnumerable<Consequence> OwedByBoards()
    {
        // A save may name boards that the content no longer has.
        var boards = playerdata.reasoninglist.Where(board => WindowFile.Exists<Board>(Resources.Root, board));
        return boards.Select(CallAfter);

        static Consequence CallAfter(string id)
        {
            var board = WindowFile.Read<Board>(Resources.Root, id);
            return new(ConsequenceKind.Call, ReasoningManager.ClosingCall(board));
        }
    }

    static IEnumerable<Consequence> OwedByBreakIns()
    {
        var targets = gameManager.dataManager.GetAll33Items(Chapter.Current.Code);       // servers and telephones
        var enteredTargets = targets.Where(Intrusion.IsDone);
        return enteredTargets.SelectMany(OwedBy);

        static IEnumerable<Consequence> OwedBy(TargetRow target)
        {
            var missingClues = target.collect.Ids().Where(clue => !Clue.IsOwned(clue));
            var deliveries = missingClues.Select(Intrusion.ClueToDeliver);
            return deliveries.Concat(Intrusion.CallsAfter(target));
        }
    }

    /// <summary>
    /// Letters and clues from calls and phone talks that are over. Those of
    /// the live show are left out, because each attempt gives them again.
    /// </summary>
    static IEnumerable<Consequence> OwedByCalls()
    {
        // Talks.Find needs a file that is named after the call's id. That of the opening call is named after the chapter.
        var openingCall = Talks.FindByFile("videoDialog" + Chapter.Current.Code);
        var fromCalls = playerdata.videotiplist.SelectMany(id => FindCall(id)?.After ?? []);
        var fromPhoneTalks = playerdata.phoneCall.SelectMany(contact => Consequences.For(StoryEvent.Rung, contact));
        var fromBoth = fromCalls.Concat(fromPhoneTalks);
        return fromBoth.Where(consequence => IsMissingLetter(consequence) || AreOwedClues(consequence));

        Talk? FindCall(string id) => openingCall?.Id == id ? openingCall : Talks.Find(id);

        // Clues are owed if the player lacks one of them, and they aren't from the live show.
        static bool AreOwedClues(Consequence consequence)
        {
            if (consequence.Kind != ConsequenceKind.Clues) return false;
            var clues = consequence.Value.Split(';');
            var ownsAll = playerdata.ContainItemList(clues);
            if (ownsAll) return false;
            var firstClue = Clue.Row(clues[0])!;
            var areFromLiveShow = Clue.IsOfLiveRoom(firstClue);      // either all of them are, or none
            return !areFromLiveShow;
        }
    }

    /// <summary>True for a letter that the player hasn't received.</summary>
    static bool IsMissingLetter(Consequence consequence)
    {
        if (consequence.Kind != ConsequenceKind.Mail) return false;
        var isReceived = playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(consequence.Value) == true;
        return !isReceived;
    }

    /// <summary>
    /// For saves without a queue: what follows from the last contest, so that the
    /// story can continue. Also removes notes that the live show has left behind.
    /// </summary>
    public static IEnumerable<Consequence> FromLastContest()
    {
        var isLiveShowOver = playerdata.iszhiboover;
        if (isLiveShowOver) LiveStream.RemoveShowNotes();        // old saves may still have the show's notes
        // From the latest event back to the earliest.
        if (playerdata.Isallreportopen()) return Consequences.For(StoryEvent.AllRead);
        if (playerdata.isYulunGameOver) return AfterContest(ContestKind.Opinion);
        if (playerdata.IsDuelWon) return AfterContest(ContestKind.Duel);
        if (playerdata.IsDuelAhead) return AfterContest(ContestKind.Hunt);
        var isHunting = playerdata.isZhadanStart;
        if (isHunting) return [new(ConsequenceKind.Contest, $"{ContestKind.Hunt}")];
        // Before the first contest, another caller interrupts the player's phone talk with the
        // contact `LastWord`. A player who has had that talk still gets the call of that other caller.
        var interruptedContacts = FindIds(RowName.LastWord).Where(playerdata.phoneCall.Contains);
        return interruptedContacts.SelectMany(contact => Consequences.For(StoryEvent.Cut, contact));
    }

    /// <summary>
    /// What follows from a contest that was won. If the player has already heard
    /// the call after it, returns the film or the call that comes after that one.
    /// </summary>
    static IEnumerable<Consequence> AfterContest(ContestKind contest)
    {
        var consequences = Consequences.For(StoryEvent.Won, $"{contest}");
        if (consequences.FirstOrDefault(Talks.IsHeard) is not { } heard) return consequences;
        if (Talks.Find(heard.Value) is not { } call) return consequences;
        var afterCall = (call.End ?? []).Concat(call.After ?? []);
        return afterCall.Where(next => next.Kind is ConsequenceKind.Film or ConsequenceKind.Ring);
    }
}
