using Data;

namespace Game;

/// <summary>What a bubble shows, from a recorded chat or from one that the player takes part in.</summary>
/// <param name="Said">The words with their clue, or the name of a picture, sticker or card.</param>
/// <param name="Opens">Window that a card opens.</param>
sealed record ChatMessage(ChatMessage.Kinds Kind, bool IsMine, Passage Said, string Person = "", string Avatar = "", string Opens = "")
{
    public enum Kinds { Text, Picture, Sticker, Card, Notice }

    /// <summary>A line that nobody says: a time, or that somebody has left.</summary>
    public static ChatMessage Notice(string text) => new(Kinds.Notice, false, new(text));

    /// <summary>A message of a recorded chat.</summary>
    public static ChatMessage Of(DATA22 row) => row.type == 3
        ? Notice(row.title)
        : new((Kinds)row.type, row.chatType == 0, What((Kinds)row.type, row.content, row.chatTask, row.highlight), row.person, row.personavatar);

    /// <summary>A line of a running chat. Who speaks need not stand in every line: it is the friend, or the account's owner.</summary>
    public static ChatMessage Of(DATA24 row, DATA23 friend, Account owner)
    {
        var isMine = string.IsNullOrWhiteSpace(row.frdreply);
        var (person, avatar) = isMine ? (owner.nickname, owner.avatar) : (friend.personnikename, friend.personavatar);
        var kind = (row.infoType.Kind<LineKind>() ?? LineKind.Text) switch
        {
            LineKind.Text => Kinds.Text,
            LineKind.Picture => Kinds.Picture,
            LineKind.Sticker => Kinds.Sticker,
            LineKind.Card => Kinds.Card,
        };
        return new(kind, isMine, What(kind, isMine ? row.content : row.frdreply, row.collectID, row.highlight),
            Or(row.personnikename, person), Or(row.personavatar, avatar), row.yuzhijianname);
    }

    static Passage What(Kinds kind, string said, string gives, string phrase) =>
        kind == Kinds.Text ? Passage.Read(said, gives, phrase)[0] : new(said, gives.Ids().FirstOrDefault(""));

    static string Or(string given, string otherwise) => string.IsNullOrWhiteSpace(given) ? otherwise : given;

    /// <summary>The message in one line, for the list of friends.</summary>
    public string Preview => Kind switch
    {
        Kinds.Text => I18N.Say(Said.Text),
        Kinds.Picture or Kinds.Card => $"[{I18N.Say("^chat_img")}]",
        Kinds.Sticker => $"[{I18N.Say("^chat_biaoqing")}]",
        Kinds.Notice => "",
    };
}
