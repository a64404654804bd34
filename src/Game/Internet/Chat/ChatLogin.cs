using Data;

namespace Game;

/// <summary>The login window of the chat. Whoever enters, the cricket turns four times, and the chats are there.</summary>
public sealed partial class ChatLogin : CustomDialog, IHasFields
{
    /// <summary>Account and password of the player's own chats, which the player enters as "hack_" and the nickname.</summary>
    const string Manager = "palsRover";

    DragInputField userName = null!, password = null!;
    LoginFields fields = null!;
    bool login;

    /// <summary>Somebody is entering; the chats are about to open.</summary>
    internal bool IsEntering => login;

    static string OwnName => "hack_" + gameManager.player.Handle;

    /// <summary>Whoever can chat in this chapter.</summary>
    static IEnumerable<DATA14> Accounts => gameManager.dataManager.GetData14ByEventid(Chapter.Current.Code).Where(row => row.type == 3);

    internal static string NameOf(DATA14 account) => account.user.Split('.')[0];

    /// <summary>Somebody enters by this name, or has it in the register. "None", in whatever language, is no name.</summary>
    internal static bool Knows(string user) => user == OwnName || Accounts.Any(row => NameOf(row) == user) || gameManager.dataManager.dic44.Values.Any(person => person.hitalkid == user);

    protected override void Enabled() => fields.Enter(playerdata.lastChatName, playerdata.lastChatPwd);

    ITakesNotes? IHasFields.FieldFor(ClueRow clue) => login ? null : forgotten.Object.Active ? forgotten.Account : fields.FieldFor(clue);

    /// <summary>Fills in the player's own account.</summary>
    void FullMailInfo()
    {
        fields.Enter(OwnName, Manager);
        FoldChoice();
    }

    /// <summary>Opens the chats of an account, or says that it doesn't fit.</summary>
    public void Submit()
    {
        if (login) return;
        var (user, key) = (userName.Content.Trim(), password.pw.Trim());
        if (user == "" || key == "") { (user == "" ? userName : password).Explain(); return; }
        if (user == OwnName && key == Manager) user = Manager;
        var isOwn = user == Manager;
        var account = Accounts.FirstOrDefault(row => NameOf(row) == user && row.password == key);
        if (account is null)
        {
            var knows = Knows(user);
            wrongLabel.Say(knows ? "^chat_wrong" : Login.PageOf(user) is not null ? "^chat_nopage" : "^chat_nobody");
            (knows ? password : userName).Refuse(wrongLabel);
            return;
        }
        if (!isOwn) (playerdata.lastChatName, playerdata.lastChatPwd) = (user, key);
        playerdata.chatLoginID = account.ID.ToString();
        ChatBoxLogin(playerdata.chatLoginID, isOwn ? ChatType.Own : ChatType.Story, "", "");
    }

    /// <summary>Enters without the form.</summary>
    /// <param name="frdID">Friend to talk to from the line <paramref name="chatID"/> on, or nobody.</param>
    public void ChatBoxLogin(string userID, ChatType speechType, string frdID, string chatID) => Run(StartLoad(userID, speechType, frdID, chatID));

    /// <summary>Enters behind a borrowed face, and talks to whom it was borrowed for.</summary>
    public void DirectLogin(string userID)
    {
        var account = gameManager.dataManager.dic14[userID];
        var face = gameManager.dataManager.dic3[account.user.Ids()[0]];
        ChatBoxLogin(userID, ChatType.Disguise, account.discussid.Ids()[0], face.reply.Ids()[0]);
    }

    Routine StartLoad(string userID, ChatType speechType, string frdID, string chatID)
    {
        login = true;
        HideForm(speechType == ChatType.Disguise);
        yield return 0.3f;
        yield return Gather(0.3f);
        yield return Turn(1);
        Windows.Open<ChatBox>(chat => chat.Init(userID, speechType, frdID, chatID));
        Hide();
    }
}
