/*
 * Builds the chat window's controls and opens it with sample accounts. Look creates the window and
 * its two containers, then Sidebar fills in the account controls and places the friend list in a
 * scroll area. ShowAccount needs those controls, so it can run only after Look.
 */
using Data;
using Engine;
using static Game.Crickle;

namespace Game;

partial class ChatBox
{
    const float SideWidth = 356;

    /// <summary>
    /// These stay null until Look and Sidebar assign them, despite the non-null types.
    /// </summary>
    SceneObject frdListContent = null!, frdChatListContent = null!, userAvatar = null!;
    Text userName = null!;
    Button changeUser = null!;
    Conversation conversation = null!;

    [Sample]
    static void Sample() => Windows.Open<ChatBox>(chat => chat.Init(Account(isDisguise: false), ChatType.Story));

    /// <summary>
    /// Empties the player's items and reasonings before the login, so it changes the current
    /// playerdata.
    /// </summary>
    [Sample(":own", After = 4)]
    static void Own()
    {
        (playerdata.itemlist, playerdata.reasoninglist) = ([], []);
        var ownAccount = Tables.Accounts.Values.First(account => account is { Kind: AccountKind.Chat, eventid: 0 });
        Windows.Open<ChatLogin>().ChatBoxLogin(ownAccount.ID.ToString(), ChatType.Own);
    }

    /// <summary>Opens the chat in a disguise.</summary>
    [Sample(":disguise", After = 9)]
    static void Disguised() => Windows.Open<ChatLogin>().DirectLogin(Account(isDisguise: true));

    /// <summary>
    /// Returns the id of a chat account of this chapter. In the account of a disguise, the name is the id of a face.
    /// </summary>
    static string Account(bool isDisguise)
    {
        // The number is compared as text, so an eventid of 2 matches the code "2" but not "02".
        var accounts = Tables.Accounts.Values.Where(account => account.Kind == AccountKind.Chat && account.eventid.ToString() == Chapter.Current.Code);
        return accounts.First(account => account.user.StartsWith('#') == isDisguise).ID.ToString();
    }

    [Template("Chat/chatDialog")]
    static SceneObject Look()
    {
        var chat = new ChatBox { width = 1200, height = 880 };
        // Must be set before Sidebar runs, because Sidebar hands this object to Scroll.
        chat.frdListContent = new SceneObject("frdListContent").With(new LayoutGroup { Stretches = true, Spacing = 4 });
        chat.frdChatListContent = new SceneObject("frdChatListContent").Fill(left: SideWidth);
        Window(chat, "^chat_name", icon: "tool-chat", color: Page.Ground, content: [chat.Sidebar(), chat.frdChatListContent]);
        chat.conversation = Conversation.AddTo(chat, chat.GoOn);
        return chat.At(-240, 0);
    }

    SceneObject Sidebar()
    {
        userAvatar = new SceneObject("userAvatar");
        userName = OneLine(color: Night.Ink, bold: true);
        changeUser = IconButton("leave", ChangeUser, brand: Night).Name("changeUser");
        // The grass keeps its ratio of 356 to 240 if SideWidth changes: a width of 178 would give
        // a height of 120. The list starts at 96, which is 12 below the head of 84.
        return Block(Night.Ground).Name("side").AlongLeft(width: SideWidth).WithChildren(
            Picture("Chat/grass").FromBottom(0, SideWidth, SideWidth * 240 / 356),
            Block(Night.Sheet).AlongTop(height: 84).WithChildren(
                userAvatar.FromLeft(24, 44, 44),
                userName.Fill(left: 84, right: 72),
                changeUser.FromRight(14)),
            Scroll(frdListContent, brand: Night).Fill(left: 12, top: 96, right: 12, bottom: 12)).Object;
    }

    void ShowAccount(Account account)
    {
        // For the player's own chat the account is ignored: the avatar is empty, and the nickname
        // is escaped because the player typed it.
        var (face, name) = chatType == ChatType.Own ? ("", I18N.EscapeInput(playerdata.nickname)) : (account.avatar, account.nickname);
        userAvatar.Add(Face(face, name, 44));
        userName.SetText(name);
    }
}
