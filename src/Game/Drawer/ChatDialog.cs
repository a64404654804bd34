using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>An older chat with two friends: the player chooses among three lines, and always gets the same answer.</summary>
sealed class ChatDialog : CustomDialog
{
    const float SecondsPerCharacter = 0.1f, FriendsWidth = 300, RepliesHeight = 210;

    static readonly (string Name, string Avatar, string Last)[] friends = [("Voz", "jon", "^oldchat_last1"), ("Dizez", "gil", "^oldchat_last2")];
    static readonly string[] replies = ["^oldchat_say1", "^oldchat_say2", "^oldchat_say3"];

    readonly SceneObject replyParent = Column(8), room = new SceneObject("chatRoom").With(new LayoutGroup { Stretches = true, Right = 16, Bottom = 20 });
    readonly List<Panel> rows = [];
    ScrollView scrollRect = null!;
    Coroutine? writing;

    /// <summary>Index of the friend whose chat is open; -1 at first.</summary>
    public int chatTarget { get; private set; } = -1;

    /// <summary>True while the player can choose a line.</summary>
    public bool haveReply { get; private set; }

    [Sample]
    static void Sample() => Windows.Open<ChatDialog>();

    [Sample(":answered", After = 12)]
    static void Answered()
    {
        Sample();
        Samples.Wait(1);
        Windows.Find<ChatDialog>()!.SendChat(replies[1]);
    }

    [Template("Chat/oldChatDialog")]
    static SceneObject Look()
    {
        var chat = new ChatDialog { width = 960, height = 700 };
        for (var i = 0; i < friends.Length; i++) chat.rows.Add(chat.Friend(i));
        chat.scrollRect = Scroll(chat.room, brand: Page);
        return Window(chat, "Crickle", icon: "tool-chat", color: Page.Ground, content: [
            Block(Night.Ground).AlongLeft(width: FriendsWidth).WithChildren(Column(0, chat.rows.Select(row => row.Object)).AlongTop(top: 16, height: 0)),
            chat.scrollRect.Fill(left: FriendsWidth + 24, right: 8, bottom: RepliesHeight),
            chat.replyParent.AlongBottom(bottom: 16, height: RepliesHeight - 24, left: FriendsWidth + 24, right: 24)]);
    }

    Panel Friend(int i)
    {
        var (name, avatar, last) = friends[i];
        var row = new Panel { Color = Clear };
        row.Name($"friend{i}").Object.OnClick(() => ChangeChat(i)).At(0, 0, 0, 92).WithChildren(
            Face(avatar, name, 56).FromLeft(18),
            OneLine(name, bold: true, brand: Night).AlongTop(top: 16, height: 30, left: 90, right: 16),
            OneLine(last, Small, Night.Soft).AlongTop(top: 48, height: 28, left: 90, right: 16));
        return row;
    }

    protected override void AfterShowSize() => ChangeChat(0);

    void ChangeChat(int friend)
    {
        if (friend == chatTarget) return;
        writing?.Stop();
        chatTarget = friend;
        for (var i = 0; i < rows.Count; i++) rows[i].Color = i == friend ? Night.Line : Clear;
        room.DestroyChildren();
        AddBubble("^oldchat_before", isMine: false).Show();
        OfferLines();
    }

    /// <summary>Offers the lines that the player can send.</summary>
    void OfferLines()
    {
        haveReply = true;
        replyParent.DestroyChildren();
        foreach (var reply in replies) replyParent.Add(Button(reply, () => SendChat(reply), brand: Page).At(0, 0, 0, 52));
    }

    /// <summary>Sends a line. The friend answers after a pause; until then no other line can be sent.</summary>
    void SendChat(string words)
    {
        if (!haveReply) return;
        haveReply = false;      // until OfferLines, after the answer
        writing = Run(Talk());

        Routine Talk()
        {
            yield return WriteBubble(words, isMine: true);
            var pause = 2 * SecondsPerCharacter * I18N.Say(words).Length;      // as if the friend read the line
            yield return pause;
            yield return WriteBubble("^oldchat_answer", isMine: false);
            OfferLines();
        }
    }

    Routine WriteBubble(string words, bool isMine)
    {
        var bubble = AddBubble(words, isMine);
        bubble.ShowDots();
        ScrollToEnd();
        yield return SecondsPerCharacter * I18N.Say(words).Length;
        bubble.Show();
        ScrollToEnd();
    }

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
        Stage.Current.Arrange();
        scrollRect.ScrollToEnd();
    }
}
