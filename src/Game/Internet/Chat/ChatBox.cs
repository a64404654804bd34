using static Game.Crickle;

namespace Game;

/// <summary>The chat window after the login: the friends of one account, and what they wrote.</summary>
public sealed class ChatBox : CustomDialog, IKey, IHasPages
{
    const float SideWidth = 356, HeadHeight = 84;

    readonly SceneObject userAvatar = new("userAvatar");
    readonly Text userName = OneLine(color: Night.Ink, bold: true);
    readonly Button changeUser;
    readonly SceneObject friendList = new("frdListContent");
    readonly SceneObject rooms = new("frdChatListContent");
    readonly Conversation conversation;
    readonly List<ChatList> rows = [];

    string accountId = "", liveFriend = "", liveLine = "";

    Account account => Tables.Accounts[accountId];

    [Sample]
    static void Sample() => Windows.Open<ChatBox>(chat => chat.Init(Account(isDisguise: false), ChatType.Story));

    [Sample(":own", After = 4)]
    static void Own()
    {
        playerdata.itemlist = [];
        playerdata.reasoninglist = [];
        var ownAccount = Tables.Accounts.Values.First(account => account is { Kind: AccountKind.Chat, eventid: 0 });
        Windows.Open<ChatLogin>().ChatBoxLogin(ownAccount.ID.ToString(), ChatType.Own);
    }

    /// <summary>Opens the chat in a disguise.</summary>
    [Sample(":disguise", After = 9)]
    static void Disguised() => Windows.Open<ChatLogin>().DirectLogin(Account(isDisguise: true));

    /// <summary>Returns the id of a chat account of this chapter. In a disguise's account, the name is a face's id.</summary>
    static string Account(bool isDisguise)
    {
        var chatAccounts = Tables.Accounts.Values.Where(account => account.Kind == AccountKind.Chat);
        var ofThisChapter = chatAccounts.Where(account => account.eventid.ToString() == Chapter.Current.Code);
        return ofThisChapter.First(account => account.user.StartsWith('#') == isDisguise).ID.ToString();
    }

    [Template("Chat/chatDialog")]
    ChatBox()
    {
        width = 1200;
        height = 880;
        changeUser = IconButton("leave", ChangeUser, brand: Night);
        friendList.With(new LayoutGroup { Stretches = true, Spacing = 4 });
        Window(this, "^chat_name", icon: "tool-chat", color: Page.Ground, content:
        [
            MakeSidebar().AlongLeft(width: SideWidth),
            rooms.Fill(left: SideWidth),
        ]);
        conversation = Conversation.AddTo(this, GoOn);
        this.At(-240, 0);
    }

    SceneObject MakeSidebar()
    {
        const float grassHeight = SideWidth * 240 / 356;        // the picture's size is 356 by 240
        var head = Block(Night.Sheet).WithChildren(
            userAvatar.FromLeft(24, 44, 44),
            userName.Fill(left: 84, right: 72),
            changeUser.Name("changeUser").FromRight(14));
        return Block(Night.Ground).Name("side").WithChildren(
            Picture("Chat/grass").FromBottom(0, SideWidth, grassHeight),
            head.AlongTop(height: HeadHeight),
            Scroll(friendList, brand: Night).Fill(left: 12, top: HeadHeight + 12, right: 12, bottom: 12));
    }

    public ChatType chatType { get; private set; }

    /// <summary>True while no live chat is running: the window can be moved and closed, and clues can be taken.</summary>
    public bool chatOver { get; private set; } = true;

    /// <param name="friend">Friend with whom a live chat begins at <paramref name="line"/>; empty for records only.</param>
    public void Init(string user, ChatType type, string friend = "", string line = "")
    {
        accountId = user;
        chatType = type;
        liveFriend = friend;
        liveLine = line;
    }

    protected override void Started()
    {
        ShowAccount();
        gameManager.saveManager.SavePlayerData();
    }

    void ShowAccount()
    {
        var isOwn = chatType == ChatType.Own;
        var name = isOwn ? I18N.EscapeInput(playerdata.nickname) : account.nickname;
        var avatar = isOwn ? "" : account.avatar;       // the player has no picture
        userAvatar.Add(Face(avatar, name, 44));
        userName.SetText(name);
    }

    protected override void AfterShowSize()
    {
        // In a disguise, the friend of a new live chat is added when it starts.
        IEnumerable<string> others = chatType == ChatType.Disguise ? [] : account.discussid.Ids();
        SetFrdList(others.Union(FinishedChats.Keys));
        var isNewLiveChat = liveFriend != "" && liveLine != "" && !FinishedChats.ContainsKey(liveFriend);
        if (isNewLiveChat)
        {
            StartChat(liveFriend, liveLine);
            return;
        }
        var firstShown = rows.Find(row => row.ID == liveFriend) ?? rows.FirstOrDefault();
        if (firstShown is not null) Choose(firstShown);
        ChatOver();     // no live chat is running: the window can be closed, and clues can be taken
    }

    // --- friends -----------------------------------------------------------------------------------------------

    /// <summary>The lines of the live chats that the player has finished here, by friend.</summary>
    OrderedDictionary<string, List<string>> FinishedChats => chatType switch
    {
        ChatType.Disguise => playerdata.camChatInfo,
        ChatType.Own => playerdata.mainChatInfo,
        ChatType.Story => [],
    };

    /// <summary>Adds these friends to the list.</summary>
    public void SetFrdList(IEnumerable<string> ids)
    {
        foreach (var id in ids.Where(Tables.Friends.ContainsKey).ToArray()) AddRow(id);
    }

    ChatList AddRow(string id)
    {
        var friend = Tables.Friends[id];
        var recorded = friend.person.Ids();     // despite its name, the column lists messages
        var messages = FinishedChats.GetValueOrDefault(id) ?? [.. recorded];
        // A save may contain messages that a later version of the game no longer has.
        var row = new ChatList(this, friend, OwnerOf(id), [.. messages.Where(IsKnown)]);
        friendList.Add(row);
        rooms.Add(row.Room);
        row.ShowLast();
        rows.Add(row);
        return row;

        static bool IsKnown(string message) =>
            Tables.RecordedMessages.ContainsKey(message) || Tables.LiveMessages.ContainsKey(message);
    }

    /// <summary>Finds the account with which the player wrote to a friend: all disguises share one list.</summary>
    Account OwnerOf(string friend)
    {
        if (chatType != ChatType.Disguise || account.discussid.Ids().Contains(friend)) return account;
        var chatAccounts = Tables.Accounts.Values.Where(other => other.Kind == AccountKind.Chat);
        return chatAccounts.FirstOrDefault(other => other.discussid.Ids().Contains(friend)) ?? account;
    }

    /// <summary>Shows the conversation with another friend, unless a live chat is running.</summary>
    internal void Choose(ChatList row)
    {
        if (chatOver) Focus(row);
    }

    void IHasPages.ShowPageWith(string[] clues)
    {
        var rowWithClue = rows.Find(row => row.Messages.SelectMany(CluesIn).Intersect(clues).Any());
        if (rowWithClue is not null) Choose(rowWithClue);
    }

    /// <summary>The clues in a recorded message or in a line of a live chat.</summary>
    static IEnumerable<string> CluesIn(string line)
    {
        var recorded = Tables.RecordedMessages.GetValueOrDefault(line)?.chatTask;
        var live = Tables.LiveMessages.GetValueOrDefault(line)?.collectID;
        return (recorded ?? live ?? "").Ids();
    }

    /// <summary>Shows the conversation with this friend, and hides all others.</summary>
    void Focus(ChatList row)
    {
        foreach (var other in rows.Where(other => other != row)) other.Blur();
        row.Focus();
    }

    // --- a live chat -------------------------------------------------------------------------------------------

    /// <summary>Starts a live chat with a friend, who moves to the top. Nothing else can be done until it is over.</summary>
    public void StartChat(string friend, string line)
    {
        chatOver = false;
        var row = rows.Find(row => row.ID == friend) ?? AddRow(friend);
        row.Object.Index = 0;       // the top of the list
        Focus(row);
        changeUser.Interactable = false;
        Run(Begin());

        Routine Begin()
        {
            yield return Until(() => !Home.IsCallOpen);      // a call may have started while the window opened
            conversation.Begin();
            row.Room.StartChat(line);
        }
    }

    /// <summary>Continues the live chat after a click or a key press.</summary>
    internal void GoOn()
    {
        if (chatOver) return;
        var shownRow = rows.Find(row => row.Room.Object.Active);
        shownRow?.Room.GoOn();
    }

    bool IKey.Takes(Key key) => !chatOver && key is (Key.Space or Key.Enter);
    void IKey.KeyDown(Key key) => GoOn();

    /// <summary>Ends the live chat: the window can be moved and closed again, and clues can be taken.</summary>
    public void ChatOver()
    {
        chatOver = true;
        conversation.End();
        changeUser.Interactable = true;
        foreach (var text in Object.GetBelow<MultiplyText>()) text.AllowTaking(true);      // its clues can be taken now
        DelaysCalls = false;
    }

    /// <summary>True if the note contains this account's name or password.</summary>
    internal bool IsLoginNote(ClueRow clue)
    {
        var text = Clue.Text(clue);
        return text == ChatLogin.NameOf(account) || text == account.password;
    }

    /// <summary>Opens the login window in place of this one.</summary>
    internal void ChangeUser()
    {
        if (!chatOver) return;
        Windows.Open<ChatLogin>();
        Hide();
    }
}
