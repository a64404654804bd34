using Data;

namespace Game;

/// <summary>The disguise tool: a list of persons to whom the player can write under another name.</summary>
public sealed partial class Weizhuang : CustomDialog
{
    List<Camlist> rows = [];
    Camlist? chosen;

    /// <summary>The persons of this chapter whose conditions are met.</summary>
    static List<Camlist> AvailablePartners()
    {
        // The chapter's row has a list for each property; their entries with the same index belong to the same person.
        var chapter = Chapter.Current.Row;
        string[] names = chapter.name.Split(';'), photos = chapter.photo.Split(';'), words = chapter.camdes.Split(';');
        var partners = new List<Camlist>();
        foreach (var (i, disguiseId) in chapter.lyingchat.Ids().Index())
        {
            var disguise = Tables.Disguises[disguiseId];
            if (IsMet(Conditions[i])) partners.Add(new Camlist(i, names[i], photos[i], words[i], disguise));
        }
        return partners;
    }

    /// <summary>What makes each person of the chapter appear; see <see cref="IsMet"/>.</summary>
    static string[] Conditions => Chapter.Current.Row.camcondition.TrimStart('#').Split(';');

    /// <summary>Explains why the list is empty. If an unsolved board leads to a person, names its question.</summary>
    static string NoPartnerReason()
    {
        var questions = Conditions.Select(clue => gameManager.reasoningManager?.BoardLeadingTo(clue)?.Title);
        var question = questions.FirstOrDefault(title => title is not null);
        return question is null ? I18N.Say("^cam_label04") : I18N.Say("^cam_board", I18N.Say(question));
    }

    internal static int PartnerCount => AvailablePartners().Count;

    /// <summary>
    /// The hint in a chat's empty field: says that the player can only write in disguise, or why that isn't possible yet.
    /// </summary>
    internal static string PartnerToWrite() => PartnerCount == 0 ? NoPartnerReason() : I18N.Say("^cam_way");

    /// <summary>True if there is a person with whom the player hasn't chatted yet.</summary>
    internal static bool HasNewPartner => AvailablePartners().Exists(row => !row.HasTalked);

    /// <summary>True if the condition is met. It is the id of a clue to find or of a board to solve, or "0" for none.</summary>
    static bool IsMet(string condition) =>
        condition == "0" || playerdata.canweizhuangcondition.Contains(condition) || Clue.IsOwned(condition) || gameManager.IsTestMode;

    /// <summary>True if one of the chats with these friends contains a clue that the player can still take.</summary>
    internal static bool HasUntakenClue(IEnumerable<string> friends)
    {
        return friends.SelectMany(friend => playerdata.camChatInfo.GetValueOrDefault(friend) ?? []).Any(HasClueLeft);

        static bool HasClueLeft(string line) =>
            Tables.LiveMessages.GetValueOrDefault(line)?.collectID.Ids().Any(Clue.IsUntaken) == true;
    }

    /// <summary>True if the list has changed since the window was opened.</summary>
    public override bool IsOutdated => AvailablePartners().Count != rows.Count;

    void SelectRow(Camlist row)
    {
        chosen = row;
        RecordDisguise(row);
        foreach (var other in rows) other.Light(other == row);
        ShowSubmit(row.HasTalked);
    }

    /// <summary>
    /// Saves which disguise was used last, and for each person which
    /// disguises were used: 1 if the chat was finished, otherwise 0.
    /// </summary>
    static void RecordDisguise(Camlist row)
    {
        playerdata.weizhuangpos = row.index;
        playerdata.weizhuang.TryAdd(row.name, []);
        playerdata.weizhuang[row.name][row.disguise.ID.ToString()] = row.HasTalked ? 1 : 0;
    }

    /// <summary>Chooses the disguise that was used last, so that the player only has to confirm it.</summary>
    internal void ChooseLastDisguise()
    {
        if (rows.Find(row => row.index == playerdata.weizhuangpos) is { } last) SelectRow(last);
    }

    /// <summary>
    /// Logs in with the chosen disguise: the chat begins or, if it was finished before, is
    /// shown again. Other chats close, because the player can only be one person at a time.
    /// </summary>
    public void ChoicePerson()
    {
        if (chosen is null) return;
        Home.chatDialog?.Hide();
        Windows.Find<ChatLogin>()?.Hide();
        Windows.Open<ChatLogin>().DirectLogin(chosen.Account);
        Hide();
        var reachedGoals = chosen.disguise.missionID.Ids().Select(goal => new Data.Consequence(Data.ConsequenceKind.Goals, goal));
        Consequences.Do(reachedGoals);
    }
}
