using static Game.Crickle;
using static Game.Theme;

namespace Game;

/// <summary>A friend in the list at the left of the chat window. A click shows the conversation with this friend.</summary>
sealed class ChatList : Component
{
    const float Height = 84;

    public readonly string ID;

    /// <summary>Ids of all messages so far.</summary>
    public readonly List<string> Messages;

    /// <summary>The conversation with this friend.</summary>
    public readonly ChatRoom Room;

    // Old names.
    public List<string> chatListid => Messages;
    public ChatRoom chatContent => Room;

    readonly Panel border = new() { Radius = 12, Color = Night.Line.WithAlpha(0) };
    readonly Text chatLastLabel = OneLine(size: Small, color: Night.Soft);
    readonly Text chatTime = OneLine(size: Small, color: Night.Soft, align: TextAlign.Right);

    bool isRecordBuilt;
    bool isFocused;

    /// <param name="owner">The account with which the player writes to this friend.</param>
    internal ChatList(ChatBox box, FriendRow friend, Account owner, List<string> messages)
    {
        ID = friend.ID.ToString();
        Messages = messages;
        Room = new ChatRoom(box, row: this, friend, owner);
        var button = new Button { ShowState = Hover };
        button.Clicked += () => box.Choose(this);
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
        var sexIcon = friend.sexuality switch { 0 => "male", 1 => "female", _ => "" };
        if (sexIcon != "") name.Add(Icon(sexIcon, 16, Night.Soft).Name("img_sex"));
        return name;
    }

    /// <summary>Selects the friend and shows the conversation, whose messages are built the first time.</summary>
    public void Focus()
    {
        Highlight(true);
        Room.Object.Active = true;
        if (isRecordBuilt) return;
        isRecordBuilt = true;
        Room.ShowRecord();
    }

    public void Blur()
    {
        Highlight(false);
        Room.Object.Active = false;
    }

    /// <summary>Shows the last message in one line, and its date. There is no room for the year.</summary>
    public void ShowLast()
    {
        if (Messages.Count == 0) return;
        chatLastLabel.SetText(() => Room.Message(Messages[^1]).Preview);
        var date = Room.Date;        // such as "2021-10-09"
        var beginsWithYear = date.IndexOf('-') == 4;
        chatTime.SetText(beginsWithYear ? date["2021-".Length..] : date);
    }

    void Highlight(bool on)
    {
        isFocused = on;
        border.Color = on ? Night.Line : Night.Line.WithAlpha(0);
        var textColor = on ? Night.Ink : Night.Soft;
        chatTime.Color = textColor;
        chatLastLabel.Color = textColor;
    }

    void Hover(ButtonState state)
    {
        if (isFocused) return;
        var isHovered = state != ButtonState.Idle;
        byte alpha = isHovered ? (byte)110 : (byte)0;
        border.Color = Night.Line.WithAlpha(alpha);
    }
}
