namespace Game;

/// <summary>What a bubble shows, from a recorded or a live chat.</summary>
/// <param name="Content">The text with its clue, or the name of a picture, sticker or card.</param>
/// <param name="WindowName">The window that a card opens.</param>
sealed record ChatMessage(
    ChatMessage.Kinds Kind, bool IsMine, Passage Content, string Person = "", string Avatar = "", string WindowName = "")
{
    public enum Kinds { Text, Picture, Sticker, Card, Notice }

    /// <summary>Creates a line without an author, such as a time, or that a friend has left the chat.</summary>
    public static ChatMessage Notice(string text) => new(Kinds.Notice, IsMine: false, new(text));

    /// <summary>Creates a message from a recorded chat.</summary>
    public static ChatMessage Of(RecordedMessageRow row)
    {
        if (row.IsNotice) return Notice(row.title);
        var kind = (Kinds)row.type;
        var isMine = row.chatType == 0;
        var content = ReadContent(kind, row.content, row.chatTask, row.highlight);
        return new(kind, isMine, content, row.person, row.personavatar);
    }

    /// <summary>Creates a message from a line of a live chat, by default from the friend or the account's owner.</summary>
    public static ChatMessage Of(LiveMessageRow row, FriendRow friend, Account owner)
    {
        var isMine = string.IsNullOrWhiteSpace(row.frdreply);      // the column for what the friend writes
        var (person, avatar) = isMine ? (owner.nickname, owner.avatar) : (friend.personnikename, friend.personavatar);
        var text = isMine ? row.content : row.frdreply;
        var kind = KindOf(row);
        var content = ReadContent(kind, text, row.collectID, row.highlight);
        return new(kind, isMine, content,
            Person: FirstNotBlank(row.personnikename, person),
            Avatar: FirstNotBlank(row.personavatar, avatar),
            WindowName: row.yuzhijianname);
    }

    /// <summary>The kind of a line in a live chat, which has no notices.</summary>
    static Kinds KindOf(LiveMessageRow row) => (row.infoType.ToEnum<LineKind>() ?? LineKind.Text) switch
    {
        LineKind.Text => Kinds.Text,
        LineKind.Picture => Kinds.Picture,
        LineKind.Sticker => Kinds.Sticker,
        LineKind.Card => Kinds.Card,
    };

    /// <summary>Reads a text with its marked phrase, or the name of a picture, which is a clue as a whole.</summary>
    static Passage ReadContent(Kinds kind, string content, string clues, string phrase)
    {
        if (kind == Kinds.Text) return Passage.Read(content, clues, phrase)[0];
        var clue = clues.Ids().FirstOrDefault("");
        return new Passage(content, clue);
    }

    static string FirstNotBlank(string first, string second) => string.IsNullOrWhiteSpace(first) ? second : first;

    /// <summary>Name of the file with the picture, sticker or card.</summary>
    public string PictureName => Content.Text;

    /// <summary>The message in one line, for the list of friends.</summary>
    public string Preview => Kind switch
    {
        Kinds.Text => I18N.Say(Content.Text),
        Kinds.Picture or Kinds.Card => $"[{I18N.Say("^chat_img")}]",
        Kinds.Sticker => $"[{I18N.Say("^chat_biaoqing")}]",
        Kinds.Notice => "",
    };
}
