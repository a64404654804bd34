using Data;
using Engine;

namespace Game;

/// <summary>The chat window after the login: the friends of one account, and what they wrote.</summary>
public sealed partial class ChatBox : CustomDialog, IKey, IHasPages
{
    readonly List<ChatList> rows = [];

    Account account = null!;
    string liveFriend = "", liveLine = "";

    public ChatType chatType { get; private set; }

    /// <summary>True while no live chat is running: the window can be moved and closed, and clues can be taken.</summary>
    public bool chatOver { get; private set; } = true;


    /// <param name="friend">Friend with whom a live chat begins at
    /// <paramref name="line"/>; empty if there are only records to read.</param>
    public void Init(string user, ChatType type, string friend = "", string line = "")
    {
        account = Tables.Accounts[user];
        chatType = type;
        liveFriend = friend;
        liveLine = line;
    }

    protected override void Started()
    {
        ShowAccount(account);
        gameManager.saveManager.SavePlayerData();
    }

    protected override void AfterShowSize()
    {
        // In a disguise, the friend of a new live chat is added when it starts.
        SetFrdList(chatType == ChatType.Disguise ? FinishedChats.Keys : account.discussid.Ids().Union(FinishedChats.Keys));
        var isNewLiveChat = liveFriend != "" && liveLine != "" && !FinishedChats.ContainsKey(liveFriend);
        if (isNewLiveChat) StartChat(liveFriend, liveLine);
        else
        {
            if (rows.Count > 0) Choose(rows.Find(row => row.ID == liveFriend) ?? rows[0]);
            ChatOver();     // no live chat is running: the window can be closed, and clues can be taken
        }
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
        var known = messages.Where(message => Tables.RecordedMessages.ContainsKey(message) || Tables.LiveMessages.ContainsKey(message));
        var row = ChatList.Make(friend, [.. known], Choose);
        row.chatContent = ChatRoom.Make(this, row, friend, OwnerOf(id));
        frdListContent.Add(row);
        frdChatListContent.Add(row.chatContent);
        row.ShowLast();
        rows.Add(row);
        return row;
    }

    /// <summary>
    /// Finds the account with which the player wrote to a friend: the friends of all disguises are in one list.
    /// </summary>
    Account OwnerOf(string friend)
    {
        if (chatType != ChatType.Disguise || account.discussid.Ids().Contains(friend)) return account;
        return Tables.Accounts.Values.FirstOrDefault(other => other.Kind == AccountKind.Chat && other.discussid.Ids().Contains(friend)) ?? account;
    }

    void Choose(ChatList row)
    {
        if (!chatOver) return;
        Focus(row);
    }

    void IHasPages.ShowPageWith(string[] clues)
    {
        if (rows.Find(row => row.chatListid.Exists(line => CluesIn(line).Intersect(clues).Any())) is { } row) Choose(row);
    }

    /// <summary>The clues in a recorded message or in a line of a live chat.</summary>
    static IEnumerable<string> CluesIn(string line)
    {
        var recorded = Tables.RecordedMessages.GetValueOrDefault(line)?.chatTask;
        var live = Tables.LiveMessages.GetValueOrDefault(line)?.collectID;
        return (recorded ?? live ?? "").Ids();
    }

    void Focus(ChatList row)
    {
        foreach (var other in rows) if (other != row) other.Blur();
        row.Focus();
    }

    // --- a live chat -------------------------------------------------------------------------------------------

    /// <summary>
    /// Starts a live chat with a friend, who moves to the top of the list. Nothing else can be done until it is over.
    /// </summary>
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
            row.chatContent.StartChat(line);
        }
    }

    /// <summary>Continues the live chat after a click or a key press.</summary>
    internal void GoOn()
    {
        if (!chatOver) rows.Find(row => row.chatContent.Object.Active)?.chatContent.GoOn();
    }

    bool IKey.Takes(Key key) => !chatOver && key is Key.Space or Key.Enter;
    void IKey.KeyDown(Key key) => GoOn();

    /// <summary>Ends the live chat: the window can be moved and closed again, and clues can be taken.</summary>
    public void ChatOver()
    {
        chatOver = true;
        conversation.End();
        changeUser.Interactable = true;
        foreach (var text in Object.GetBelow<MultiplyText>()) text.SetIscanaddtoItem(true);      // its clues can be taken now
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
