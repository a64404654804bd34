using Data;
using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>A friend in the list at the left of the chat window. A click shows the conversation with this friend.</summary>
sealed class ChatList : Component
{
    const float Height = 84;

    /// <summary>The friend's id.</summary>
    public readonly string ID;

    /// <summary>Ids of all messages so far.</summary>
    public readonly List<string> chatListid;

    public ChatRoom chatContent = null!;

    readonly Panel border = new() { Radius = 12, Color = Night.Line.WithAlpha(0) };
    readonly Text chatLastLabel = OneLine(size: Small, color: Night.Soft);
    readonly Text chatTime = OneLine(size: Small, color: Night.Soft, align: TextAlign.Right);

    bool haveVal;       // true once the recorded messages are built
    bool isFocused;

    internal ChatList(FriendRow friend, List<string> messages, Action<ChatList> choose)
    {
        ID = friend.ID.ToString();
        chatListid = messages;
        var button = new Button { ShowState = Hover };
        button.Clicked += () => choose(this);
        Object.With(border).With(button);
        this.Name("chatList").At(0, 0, 0, Height).WithChildren(
            Face(friend.personavatar, friend.personnikename, 56).FromLeft(12),
            MakeName(friend).FromTopLeft(82, 13, 0, 30),
            chatTime.FromTopRight(12, 14, 104, 28),
            chatLastLabel.AlongBottom(bottom: 12, height: 28, left: 82, right: 12));
    }

    /// <summary>Makes the friend's name, followed by the sign of the friend's sex if the friend gives it.</summary>
    static SceneObject MakeName(FriendRow friend)
    {
        var userName = OneLine(friend.personnikename, Body, Night.Ink, bold: true);
        userName.Fit = Fit.Both;
        var name = Row(6, userName);
        string[] sexes = ["male", "female"];
        if (friend.sexuality is 0 or 1) name.Add(Icon(sexes[friend.sexuality], 16, Night.Soft).Name("img_sex"));
        return name;
    }

    /// <summary>
    /// Selects the friend and shows the conversation. Its messages are built when it is shown for the first time.
    /// </summary>
    public void Focus()
    {
        Highlight(true);
        chatContent.Object.Active = true;
        var isRecordBuilt = haveVal;
        if (isRecordBuilt) return;
        haveVal = true;
        chatContent.ShowRecord();
    }

    public void Blur()
    {
        Highlight(false);
        chatContent.Object.Active = false;
    }

    /// <summary>Shows the last message in one line, and its date. There is no room for the year.</summary>
    public void ShowLast()
    {
        if (chatListid.Count == 0) return;
        chatLastLabel.SetText(() => chatContent.Message(chatListid[^1]).Preview);
        // "2021-10-09" becomes "10-09"
        chatTime.SetText(chatContent.Date is [_, _, _, _, '-', .. var withoutYear] ? withoutYear : chatContent.Date);
    }

    void Highlight(bool on)
    {
        isFocused = on;
        border.Color = Night.Line.WithAlpha((byte)(on ? 255 : 0));
        chatLastLabel.Color = chatTime.Color = on ? Night.Ink : Night.Soft;
    }

    void Hover(ButtonState state)
    {
        if (!isFocused) border.Color = Night.Line.WithAlpha((byte)(state == ButtonState.Idle ? 0 : 110));
    }
}
