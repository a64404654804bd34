/*
 * Builds a friend's row for the chat list and updates its look. Make creates the row with its
 * controls, and a click passes that row to the caller's choose. ShowLast later fills both labels
 * from the conversation. Highlight and Hover both color the border, and isFocused settles which
 * one prevails.
 */
using Data;
using Engine;
using static Game.Crickle;
using static Game.Theme;

namespace Game;

partial class ChatList
{
    const float Height = 84;

    /// <summary>
    /// Null until Make assigns it, as are the labels, so Highlight and ShowLast need a row from
    /// Make.
    /// </summary>
    Panel border = null!;
    Text chatLastLabel = null!, chatTime = null!;

    public static ChatList Make(FriendRow friend, List<string> messages, Action<ChatList> choose)
    {
        var row = new ChatList { ID = friend.ID.ToString(), chatListid = messages };
        row.border = new Panel { Radius = 12, Color = Night.Line.WithAlpha(0) };
        var userName = Label(friend.personnikename, Body, Night.Ink, bold: true, wrap: false);
        userName.Fit = Fit.Both;
        string[] sexes = ["male", "female"];
        var name = Row(6, userName);
        // The pattern also keeps the index within sexes; any other value adds no icon.
        if (friend.sexuality is 0 or 1) name.Add(Icon(sexes[friend.sexuality], 16, Night.Soft).Name("img_sex"));
        row.chatLastLabel = OneLine(size: Small, color: Night.Soft);
        row.chatTime = OneLine(size: Small, color: Night.Soft, align: TextAlign.Right);
        var button = new Button { ShowState = row.Hover };
        button.Clicked += () => choose(row);
        row.Name("chatList").Object.With(row.border).With(button);
        // The face ends at 12 + 56 = 68, so texts starting at 82 leave a gap of 14.
        row.At(0, 0, 0, Height).WithChildren(
            Face(friend.personavatar, friend.personnikename, 56).FromLeft(12),
            name.FromTopLeft(82, 13, 0, 30),
            row.chatTime.FromTopRight(12, 14, 104, 28),
            row.chatLastLabel.AlongBottom(bottom: 12, height: 28, left: 82, right: 12));
        return row;
    }

    /// <summary>Shows the last message in one line, and its date. There is no room for the year.</summary>
    public void ShowLast()
    {
        // Without a message, [^1] would throw, so both labels stay unchanged.
        if (chatListid.Count == 0) return;
        chatLastLabel.SetText(() => chatContent.Message(chatListid[^1]).Preview);
        // "2021-10-09" becomes "10-09"
        chatTime.SetText(chatContent.Date is [_, _, _, _, '-', .. var withoutYear] ? withoutYear : chatContent.Date);
    }

    bool isFocused;

    void Highlight(bool on)
    {
        isFocused = on;
        border.Color = Night.Line.WithAlpha((byte)(on ? 255 : 0));
        chatLastLabel.Color = chatTime.Color = on ? Night.Ink : Night.Soft;
    }

    void Hover(ButtonState state)
    {
        // A selected row keeps its opaque border; others get alpha 110 of 255 unless idle.
        if (!isFocused) border.Color = Night.Line.WithAlpha((byte)(state == ButtonState.Idle ? 0 : 110));
    }
}
