/*
 * Plays a scripted chat in one window. Choosing a friend empties the room, shows an opening bubble
 * and offers the lines; sending one starts a routine that writes it, pauses, writes the fixed
 * answer and offers the lines again. The chosen friend, the flag for replies and the running
 * routine are shared by these steps, so a change of friend has to stop the routine before it
 * touches the rest. Bubbles live only in the room, so a chat that is left starts afresh.
 */
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>An older chat with two friends: the player chooses among three lines, and always gets the same answer.</summary>
sealed class ChatDialog : CustomDialog
{
    const float SecondsPerCharacter = 0.1f, FriendsWidth = 300, RepliesHeight = 210;

    static readonly (string Name, string Avatar, string Last)[] friends =
    [
        ("Voz", "jon", "^oldchat_last1"),
        ("Dizez", "gil", "^oldchat_last2"),
    ];
    static readonly string[] replies = ["^oldchat_say1", "^oldchat_say2", "^oldchat_say3"];

    /// <summary>The rows of the friends.</summary>
    readonly Panel[] rows;
    readonly SceneObject room = new SceneObject("chatRoom").With(new LayoutGroup { Stretches = true, Right = 16, Bottom = 20 });
    readonly ScrollView chatView;
    readonly SceneObject replyList = Column(8);
    Coroutine? writing;

    /// <summary>Index of the friend whose chat is open; -1 at first.</summary>
    public int chatTarget { get; private set; } = -1;

    /// <summary>True while the player can choose a line.</summary>
    public bool haveReply { get; private set; }

    [Template("Chat/oldChatDialog"), Sample]
    ChatDialog()
    {
        width = 960;
        height = 700;
        rows = [.. Enumerable.Range(0, friends.Length).Select(MakeRow)];
        chatView = Scroll(room, brand: Page);
        var friendList = Column(0, rows.Select(row => row.Object));
        const float chatLeft = FriendsWidth + 24;
        // The list of lines ends at 16 + 186 = 202 from the bottom, just under the chat, which
        // stops at 210. Three buttons of 52 with two gaps of 8 need 172 of those 186.
        Window(this, "Crickle", icon: "tool-chat", color: Page.Ground, content:
        [
            Block(Night.Ground).AlongLeft(width: FriendsWidth).WithChildren(
                friendList.AlongTop(top: 16, height: 0)),
            chatView.Fill(left: chatLeft, right: 8, bottom: RepliesHeight),
            replyList.AlongBottom(bottom: 16, height: RepliesHeight - 24, left: chatLeft, right: 24),
        ]);
    }

    Panel MakeRow(int i)
    {
        var (name, avatar, last) = friends[i];
        var row = new Panel { Color = Clear };
        row.Object.OnClick(() => ChangeChat(i));
        return row.Name($"friend{i}").At(0, 0, 0, 92).WithChildren(
            Face(avatar, name, 56).FromLeft(18),
            OneLine(name, bold: true, brand: Night).AlongTop(top: 16, height: 30, left: 90, right: 16),
            OneLine(last, Small, Night.Soft).AlongTop(top: 48, height: 28, left: 90, right: 16));
    }

    protected override void AfterShowSize() => ChangeChat(0);

    /// <summary>
    /// A click on the open friend changes nothing, so a running talk goes on. At first the target
    /// is -1, which lets the call for friend 0 through.
    /// </summary>
    void ChangeChat(int friend)
    {
        if (friend == chatTarget) return;
        // Must come before the target changes: AddBubble looks up the friend at the moment it
        // runs, so a talk left running would put its answer into the other chat.
        writing?.Stop();
        chatTarget = friend;
        for (var i = 0; i < rows.Length; i++) rows[i].Color = i == friend ? Night.Line : Clear;
        room.DestroyChildren();
        AddBubble("^oldchat_before", isMine: false).Show();
        OfferLines();
    }

    void OfferLines()
    {
        // Also needed after a talk was stopped halfway, which leaves the flag false.
        haveReply = true;
        replyList.DestroyChildren();
        foreach (var reply in replies) replyList.Add(Button(reply, () => SendChat(reply), brand: Page).At(0, 0, 0, 52));
    }

    /// <summary>Sends a line. The friend answers after a pause; until then no other line can be sent.</summary>
    void SendChat(string words)
    {
        if (!haveReply) return;     // the friend hasn't answered yet
        haveReply = false;
        writing = Run(Talk());

        Routine Talk()
        {
            yield return WriteBubble(words, isMine: true);
            // The length is that of the translated text, not of its key. A line of 20 characters
            // takes 2 seconds to write and then 4 seconds of pause.
            var pause = 2 * SecondsPerCharacter * I18N.Say(words).Length;      // as if the friend read the line
            yield return pause;
            yield return WriteBubble("^oldchat_answer", isMine: false);
            OfferLines();
        }
    }

    /// <summary>
    /// Shows dots for as long as the writing takes, then the words. It scrolls twice because the
    /// bubble can change its height when the words replace the dots.
    /// </summary>
    Routine WriteBubble(string words, bool isMine)
    {
        var bubble = AddBubble(words, isMine);
        bubble.ShowDots();
        ScrollToEnd();
        yield return SecondsPerCharacter * I18N.Say(words).Length;
        bubble.Show();
        ScrollToEnd();
    }

    /// <summary>
    /// Needs a chosen friend, as -1 is no valid index. The player's own bubbles carry the nickname
    /// and no face.
    /// </summary>
    ChatLabelInfo AddBubble(string words, bool isMine)
    {
        var (friend, face, _) = friends[chatTarget];
        var (sender, senderFace) = isMine ? (playerdata.nickname, "") : (friend, face);
        var message = new ChatMessage(ChatMessage.Kinds.Text, isMine, new(words), sender, senderFace);
        var bubble = new ChatLabelInfo(message, follows: false, canCollect: false);
        room.Add(bubble);
        return bubble;
    }

    void ScrollToEnd()
    {
        // Brings the layout up to date first, so that the end includes the bubble just added or
        // changed.
        Stage.Current.Arrange();
        chatView.ScrollToEnd();
    }

    [Sample(":answered", After = 12)]
    static void Answered()
    {
        var chat = Windows.Open<ChatDialog>();
        Samples.Wait(1);
        // SendChat ignores the line until ChangeChat has offered the replies, so the window needs
        // the wait before it.
        chat.SendChat(replies[1]);
    }
}
