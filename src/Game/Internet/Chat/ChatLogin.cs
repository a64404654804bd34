namespace Game;

/// <summary>The login window of the chat. After the login, a ring turns around the cricket, then the chats open.</summary>
public sealed partial class ChatLogin : CustomDialog, IHasFields
{
    /// <summary>Name of the player's own account in the table. The player enters <see cref="OwnName"/> instead.</summary>
    const string OwnAccount = "palsRover";

    const string OwnPassword = OwnAccount;

    /// <summary>True from a successful login until the chats open.</summary>
    internal bool IsEntering { get; private set; }

    static string OwnName => "hack_" + gameManager.player.Handle;

    /// <summary>The accounts that can chat in this chapter.</summary>
    static IEnumerable<Account> Accounts =>
        gameManager.dataManager.GetData14ByEventid(Chapter.Current.Code).Where(row => row.Kind == AccountKind.Chat);

    internal static string NameOf(Account account) => account.user.Split('.')[0];

    /// <summary>True if a chat account or a person in the register has this name.</summary>
    internal static bool IsKnownName(string user)
    {
        var isAccount = user == OwnName || Accounts.Any(row => NameOf(row) == user);
        // The register's "none" is a text key here, which the player never types.
        return isAccount || Tables.Citizens.Values.Any(person => person.hitalkid == user);
    }

    protected override void Enabled() => fields.Fill(playerdata.lastChatName, playerdata.lastChatPwd);

    INoteTarget? IHasFields.FieldFor(ClueRow clue)
    {
        if (IsEntering) return null;
        return forgotten.Object.Active ? forgotten.Account : fields.FieldFor(clue);
    }

    void FillInOwnAccount()
    {
        fields.Fill(OwnName, OwnPassword);
        FoldChoice();
    }

    /// <summary>Opens the chats of the account, or says what is wrong.</summary>
    public void Submit()
    {
        if (IsEntering) return;
        var user = userName.Content.Trim();
        var key = password.Content.Trim();
        if (user == "")
        {
            userName.ExplainInput();
            return;
        }
        if (key == "")
        {
            password.ExplainInput();
            return;
        }
        if (user == OwnName && key == OwnPassword) user = OwnAccount;       // its name in the table
        var account = Accounts.FirstOrDefault(row => NameOf(row) == user && row.password == key);
        if (account is null)
        {
            ExplainWrongLogin(user);
            return;
        }
        var isOwn = user == OwnAccount;
        if (!isOwn)
        {
            playerdata.lastChatName = user;
            playerdata.lastChatPwd = key;
        }
        playerdata.chatLoginID = account.ID.ToString();
        ChatBoxLogin(playerdata.chatLoginID, isOwn ? ChatType.Own : ChatType.Story);
    }

    /// <summary>Says that the password is wrong, or that there is no account with this name.</summary>
    void ExplainWrongLogin(string user)
    {
        if (IsKnownName(user))
        {
            password.MarkWrong(wrongLabel, "^chat_wrong");
            return;
        }
        // Many people have the same number here as on Toothbook, so the player may have tried one that exists only there.
        var isToothbookNumber = Login.FindAccount(user) is not null;
        userName.MarkWrong(wrongLabel, isToothbookNumber ? "^chat_nopage" : "^chat_nobody");
    }

    /// <summary>Logs in without the form.</summary>
    /// <param name="friend">Friend with whom a live chat begins at the line <paramref name="firstLine"/>; empty for none.</param>
    public void ChatBoxLogin(string userID, ChatType speechType, string friend = "", string firstLine = "") =>
        Run(LogIn(userID, speechType, friend, firstLine));

    /// <summary>Logs in with the account of a disguise, and starts the live chat for which the disguise was made.</summary>
    public void DirectLogin(string userID)
    {
        var account = Tables.Accounts[userID];
        var disguiseId = account.user.Ids()[0];      // such an account has it in place of a name
        var disguise = Tables.Disguises[disguiseId];
        var friend = account.discussid.Ids()[0];        // the only one in the account's list of friends
        var firstLine = disguise.reply.Ids()[0];
        ChatBoxLogin(userID, ChatType.Disguise, friend, firstLine);
    }

    Routine LogIn(string userID, ChatType speechType, string friend, string firstLine)
    {
        IsEntering = true;
        HideForm(masked: speechType == ChatType.Disguise);
        yield return 0.3f;
        yield return GrowLogo(seconds: 0.3f);
        yield return TurnRing(seconds: 1);
        Windows.Open<ChatBox>(chat => chat.Init(userID, speechType, friend, firstLine));
        Hide();
    }
}
