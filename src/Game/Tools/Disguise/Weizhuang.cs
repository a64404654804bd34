using static Game.Theme;

namespace Game;

/// <summary>The disguise tool: a list of persons to whom the player can write under another name.</summary>
public sealed class Weizhuang : CustomDialog
{
    const float ListTop = 56, FooterHeight = 108, RowGap = 12;
    const int VisibleRows = 4;

    readonly Camlist[] rows;
    readonly Button submitButton;
    Camlist? chosen;

    [Template("Dialog/weizhuang")]
    Weizhuang()
    {
        rows = [.. AvailablePartners().Select(partner => new Camlist(partner, SelectRow))];
        submitButton = MainButton("^cam_label03", LogIn, "tool-disguise").DisabledReason("^cam_choose");
        submitButton.Interactable = false;
        // The window is as high as its list, and small if the list is empty.
        var isEmpty = rows.Length == 0;
        var listHeight = rows.Take(VisibleRows).Sum(row => row.Height + RowGap);
        width = isEmpty ? 745 : 900;
        height = isEmpty ? 180 : TitleBarHeight + ListTop + listHeight + FooterHeight;
        Window(this, "^cam_title", icon: "tool-disguise", content: isEmpty ? MakeEmptyNotice() : MakeList());
        this.At(-240, 50);
    }

    static SceneObject[] MakeEmptyNotice()
    {
        var why = Label("", Title, Soft);
        why.SetText(NoPartnerReason);
        return [Icon("tool-disguise", 44, Soft).FromLeft(40), why.Fill(left: 112, right: 32).Name("noobject")];
    }

    SceneObject[] MakeList()
    {
        var layout = new LayoutGroup { Stretches = true, Spacing = RowGap, Right = 16 };
        var list = new SceneObject("personParent").With(layout).WithChildren(rows.Select(row => row.Object));
        return
        [
            OneLine("^cam_label01", Small, Soft).FromTopLeft(106, 18, 300, 28),
            OneLine("^cam_label02", Small, Soft).FromTopLeft(498, 18, 300, 28),
            Scroll(list).Fill(left: 32, top: ListTop, right: 16, bottom: FooterHeight - 12),
            submitButton.FromBottom(28, 340, 56).Name("submitBtn"),
        ];
    }

    /// <summary>The persons of this chapter whose conditions are met.</summary>
    static List<DisguisePartner> AvailablePartners()
    {
        // The chapter's row has a list for each property; their entries with the same index belong to the same person.
        var chapter = Chapter.Current.Row;
        string[] names = chapter.name.Split(';'), photos = chapter.photo.Split(';'), words = chapter.camdes.Split(';');
        var partners = new List<DisguisePartner>();
        foreach (var (i, disguise) in chapter.lyingchat.Ids().Index())
        {
            if (!IsMet(Conditions[i])) continue;
            partners.Add(new(i, names[i], photos[i], words[i], Tables.Disguises[disguise]));
        }
        return partners;
    }

    /// <summary>What makes each person of the chapter appear; see <see cref="IsMet"/>.</summary>
    static string[] Conditions => Chapter.Current.Row.camcondition.TrimStart('#').Split(';');

    /// <summary>True if the condition is met. It is the id of a clue to find or of a board to solve, or "0" for none.</summary>
    static bool IsMet(string condition)
    {
        if (condition == "0" || gameManager.IsTestMode) return true;
        return playerdata.canweizhuangcondition.Contains(condition) || Clue.IsOwned(condition);
    }

    /// <summary>Explains why the list is empty. If an unsolved board leads to a person, names its question.</summary>
    static string NoPartnerReason()
    {
        var questions = Conditions.Select(clue => gameManager.reasoningManager?.BoardLeadingTo(clue)?.Title);
        var question = questions.FirstOrDefault(title => title is not null);
        return question is null ? I18N.Say("^cam_label04") : I18N.Say("^cam_board", I18N.Say(question));
    }

    internal static int PartnerCount => AvailablePartners().Count;

    /// <summary>The hint in a chat's empty field: to write in disguise, or why that isn't possible yet.</summary>
    internal static string PartnerToWrite() => PartnerCount == 0 ? NoPartnerReason() : I18N.Say("^cam_way");

    /// <summary>True if there is a person with whom the player hasn't chatted yet.</summary>
    internal static bool HasNewPartner => AvailablePartners().Exists(partner => !partner.HasTalked);

    /// <summary>True if one of the chats with these friends contains a clue that the player can still take.</summary>
    internal static bool HasUntakenClue(IEnumerable<string> friends)
    {
        return friends.SelectMany(friend => playerdata.camChatInfo.GetValueOrDefault(friend) ?? []).Any(HasClueLeft);

        static bool HasClueLeft(string line) =>
            Tables.LiveMessages.GetValueOrDefault(line)?.collectID.Ids().Any(Clue.IsUntaken) == true;
    }

    /// <summary>True if the list has changed since the window was opened.</summary>
    public override bool IsOutdated => AvailablePartners().Count != rows.Length;

    void SelectRow(Camlist row)
    {
        chosen = row;
        row.Partner.RecordDisguise();
        foreach (var other in rows) other.Light(other == row);
        submitButton.Interactable = true;
        var canOnlyRead = row.Partner.HasTalked;
        submitButton.Caption().SetText(canOnlyRead ? "^search_chat" : "^cam_label03");
    }

    /// <summary>Chooses the disguise that was used last, so that the player only has to confirm it.</summary>
    internal void ChooseLastDisguise()
    {
        var last = Array.Find(rows, row => row.Partner.Index == playerdata.weizhuangpos);
        if (last is not null) SelectRow(last);
    }

    public void ChoicePerson() => LogIn();      // old name

    /// <summary>
    /// Logs in with the chosen disguise: the chat begins or, if it was finished before, is
    /// shown again. Other chats close, because the player can only be one person at a time.
    /// </summary>
    public void LogIn()
    {
        if (chosen is null) return;
        Home.chatDialog?.Hide();
        Windows.Find<ChatLogin>()?.Hide();
        Windows.Open<ChatLogin>().DirectLogin(chosen.Partner.Account);
        Hide();
        var reachedGoals = chosen.Partner.Disguise.missionID.Ids();
        Consequences.Do(reachedGoals.Select(goal => new Data.Consequence(Data.ConsequenceKind.Goals, goal)));
    }
}
