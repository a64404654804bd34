using Data;
using Engine;

namespace Game;

/// <summary>
/// Works out from the player's progress which letters, clues and calls are still owed. A content update may have added them to something that the
/// player has already done, and the oldest saves have no queue of pending consequences (<see cref="PlayerData.due"/>).
/// </summary>
static class OlderSave
{
    static DataManager Tables => gameManager.dataManager;

    public static IEnumerable<Consequence> Owed() => [.. OwedByClues(), .. OwedByBoards(), .. OwedByBreakIns(), .. OwedByCalls()];

    static IEnumerable<Consequence> OwedByClues() => playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>()
        .SelectMany(clue => Consequences.Mails(clue).Where(IsMissing).Concat(Consequences.CallFor(clue)));

    static IEnumerable<Consequence> OwedByBoards() => playerdata.reasoninglist.Where(board => WindowFile.Exists<Board>(Resources.Root, board))
        .Select(board => new Consequence(Outcome.Call, ReasoningManager.Closing(WindowFile.Read<Board>(Resources.Root, board))));

    static IEnumerable<Consequence> OwedByBreakIns() => Tables.GetAll33Items(Chapter.Current.Code).Where(Intrusion.IsDone)
        .SelectMany(target => target.collect.Ids().Where(clue => !Clue.Owned(clue)).Select(Intrusion.Download).Concat(Intrusion.Spoils(target)));

    /// <summary>Letters and clues from calls and phone talks that are over. Those of the live show are left out, because each attempt gives them again.</summary>
    static IEnumerable<Consequence> OwedByCalls()
    {
        var opening = Talks.Named("videoDialog" + Chapter.Current.Code);
        var heard = playerdata.videotiplist.SelectMany(id => FindCall(id)?.After ?? []);
        var made = playerdata.phoneCall.SelectMany(contact => Consequences.Of(Occasion.Rung, contact));
        return heard.Concat(made).Where(follows => IsMissing(follows) || follows.Kind == Outcome.Clues && AreMissing(follows.Value.Split(';')));

        Talk? FindCall(string id) => opening?.Id == id ? opening : Talks.Find(id);
        static bool AreMissing(string[] clues) => !playerdata.ContainItemList(clues) && !Clue.IsOfLiveRoom(Clue.Row(clues[0])!);
    }

    static bool IsMissing(Consequence follows) => follows.Kind == Outcome.Mail && playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(follows.Value) != true;

    /// <summary>For saves without a queue: what follows from the last contest, so that the story can continue.</summary>
    public static IEnumerable<Consequence> FromLastContest()
    {
        if (playerdata.iszhiboover) LiveStream.ForgetNotes();        // old saves may still have them
        if (playerdata.Isallreportopen()) return Consequences.Of(Occasion.AllRead);
        if (playerdata.isYulunGameOver) return AfterContest(ContestKind.Opinion);
        if (playerdata.isDeledVan) return AfterContest(ContestKind.Duel);
        if (playerdata.isDelVan) return AfterContest(ContestKind.Hunt);
        if (playerdata.isZhadanStart) return [new(Outcome.Contest, $"{ContestKind.Hunt}")];
        return Named(RowName.LastWord).Where(playerdata.phoneCall.Contains).SelectMany(contact => Consequences.Of(Occasion.Cut, contact));
    }

    static IEnumerable<Consequence> AfterContest(ContestKind contest)
    {
        var follows = Consequences.Of(Occasion.Won, $"{contest}");
        if (follows.FirstOrDefault(Talks.IsHeard) is not { } heard) return follows;
        if (Talks.Find(heard.Value) is not { } call) return follows;
        return [.. (call.End ?? []).Where(end => end.Kind == Outcome.Film), .. (call.After ?? []).Where(after => after.Kind is Outcome.Film or Outcome.Ring)];
    }
}
