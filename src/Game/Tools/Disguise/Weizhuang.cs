using Data;

namespace Game;

/// <summary>The disguise tool: to whom the player can write in whose name. What is said then is up to the player.</summary>
public sealed partial class Weizhuang : CustomDialog
{
    List<Camlist> rows = [];
    Camlist? chosen;

    /// <summary>Those of the chapter whom the player knows well enough.</summary>
    static List<Camlist> AvailablePartners()
    {
        var chapter = Chapter.Current.Row;
        string[] names = chapter.name.Split(';'), photos = chapter.photo.Split(';'), words = chapter.camdes.Split(';');
        return [.. chapter.lyingchat.Ids().Select((face, i) => (face, i)).Where(one => IsMet(Conditions[one.i]))
            .Select(one => new Camlist(one.i, names[one.i], photos[one.i], words[one.i], gameManager.dataManager.dic3[one.face]))];
    }

    static string[] Conditions => Chapter.Current.Row.camcondition.TrimStart('#').Split(';');

    /// <summary>Why there is nobody: often the player doubts the right one until a board is solved.</summary>
    static string NoPartnerReason() =>
        Conditions.Select(clue => gameManager.reasoningManager?.BoardBefore(clue)?.Title).FirstOrDefault(question => question is not null) is { } board ? I18N.Say("^cam_board", I18N.Say(board)) : I18N.Say("^cam_label04");

    internal static int Friends => AvailablePartners().Count;

    /// <summary>In the own name nobody writes to anybody.</summary>
    internal static string WhomToWrite() => Friends == 0 ? NoPartnerReason() : I18N.Say("^cam_way");

    /// <summary>There is somebody to talk to who hasn't been talked to yet.</summary>
    internal static bool IsSomebodyNew => AvailablePartners().Exists(row => !row.HasTalked);

    /// <summary>A condition is a clue or a solved board.</summary>
    static bool IsMet(string condition) =>
        condition == "0" || playerdata.canweizhuangcondition.Contains(condition) || Clue.Owned(condition) || gameManager.isbug;

    /// <summary>In a talk with one of these friends something was said that the player can still take.</summary>
    internal static bool IsWorthReading(IEnumerable<string> friends) => friends.SelectMany(friend => playerdata.camChatInfo.GetValueOrDefault(friend) ?? [])
        .Any(line => gameManager.dataManager.dic24.GetValueOrDefault(line)?.collectID.Ids().Any(Clue.IsLeft) == true);

    /// <summary>The player knows more by now than when the window was opened.</summary>
    public override bool IsOutdated => AvailablePartners().Count != rows.Count;

    void ChoiceUser(Camlist row)
    {
        chosen = row;
        playerdata.weizhuangpos = row.index;
        playerdata.weizhuang.TryAdd(row.name, []);
        playerdata.weizhuang[row.name][row.disguise.ID.ToString()] = row.HasTalked ? 1 : 0;
        foreach (var other in rows) other.Light(other == row);
        ShowSubmit(row.HasTalked);
    }

    /// <summary>The face that was borrowed last is to be borrowed again: one press is left.</summary>
    internal void ChooseAgain()
    {
        if (rows.Find(row => row.index == playerdata.weizhuangpos) is { } last) ChoiceUser(last);
    }

    /// <summary>Borrows the face: the talk begins, or shows again if it has been held. One is only one person at a time: the chats that are open close.</summary>
    public void ChoicePerson()
    {
        if (chosen is null) return;
        gameManager.homeScene!.chatDialog?.Hide();
        Windows.Find<ChatLogin>()?.Hide();
        Windows.Open<ChatLogin>().DirectLogin(chosen.Account);
        Hide();
        Consequences.Do(chosen.disguise.missionID.Ids().Select(goal => new Data.Consequence(Data.Outcome.Goals, goal)));
    }
}
