using System.Text.Json;
using System.Text.Json.Serialization;

namespace Data;

/// <summary>
/// Everything that can follow from an event. In content and saves it is
/// written in small letters, with its value behind a space: "mail 1500012".
/// </summary>
public enum ConsequenceKind
{
    Mail, News, Clues, Goals,
    // A call when the player has time; one as soon as the screen is free; a call without a number.
    Call, Ring, Talk,
    Comment, Failed,                    // a call about a failure; then the offer to try again
    Film, Contest, HandIn,              // these stay pending until they are over; the hand-in waits for all other calls
    Desktop, Started, Tool, Window, Achievement, Result, Silence,
    Clock, Later,                       // the clock is set; hours pass
    // A contact who was cut off can't be rung again; a server's line is dialled; a lamp of the hunt is visited.
    LastWord, Dial, Enter,
    Played, Task, Log, Tell, Music,
    Unknown,                            // from a save of a newer version
}

/// <summary>What follows from a clue, a call, a talk or a contest.</summary>
[JsonConverter(typeof(Format))]
public sealed record Consequence(ConsequenceKind Kind, string Value = "")
{
    /// <summary>
    /// The table to which the ids in the value belong; "" if the value isn't
    /// an id. Lists all kinds, so that the compiler reports a new one that is missing.
    /// </summary>
    public string Table => Kind switch
    {
        ConsequenceKind.Mail => "mails",
        ConsequenceKind.News => "news",
        ConsequenceKind.Clues => "clues",
        ConsequenceKind.Goals => "goals",
        ConsequenceKind.Call or ConsequenceKind.Ring => "calls",
        ConsequenceKind.Dial or ConsequenceKind.Enter => "targets",
        ConsequenceKind.Talk or ConsequenceKind.Comment or ConsequenceKind.Failed or ConsequenceKind.Film
            or ConsequenceKind.Contest or ConsequenceKind.HandIn or ConsequenceKind.Desktop or ConsequenceKind.Started
            or ConsequenceKind.Tool or ConsequenceKind.Window or ConsequenceKind.Achievement
            or ConsequenceKind.Result or ConsequenceKind.Silence or ConsequenceKind.Clock or ConsequenceKind.Later
            or ConsequenceKind.LastWord or ConsequenceKind.Played or ConsequenceKind.Task or ConsequenceKind.Log
            or ConsequenceKind.Tell or ConsequenceKind.Music or ConsequenceKind.Unknown => "",
    };

    /// <summary>True if the player gets what the value names, or is led there, so that it counts as reachable.</summary>
    public bool MakesReachable => Table != "" || Kind == ConsequenceKind.Talk;

    /// <summary>True if it is a call, for which the player must be free.</summary>
    public bool IsCall => Kind is ConsequenceKind.Call or ConsequenceKind.Ring or ConsequenceKind.Talk or ConsequenceKind.Comment;

    /// <summary>True if only a call can bring this consequence.</summary>
    public bool NeedsCall =>
        Kind is ConsequenceKind.Played or ConsequenceKind.Task or ConsequenceKind.Log
            or ConsequenceKind.Tell or ConsequenceKind.Music;

    /// <summary>Reads a consequence such as "mail 1500012". One of an unknown kind has the whole text as its value.</summary>
    public static implicit operator Consequence(string text)
    {
        if (EnumText.Parse<ConsequenceKind>(text) is not { } parsed) return new(ConsequenceKind.Unknown, text);
        return new(parsed.Kind, parsed.Value);
    }

    public override string ToString() => Kind == ConsequenceKind.Unknown ? Value : EnumText.Format(Kind, Value);

    public sealed class Format : JsonConverter<Consequence>
    {
        public override Consequence Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.GetString() ?? "";
        public override void Write(Utf8JsonWriter writer, Consequence follows, JsonSerializerOptions options) =>
            writer.WriteStringValue(follows.ToString());
    }
}

/// <summary>Everything that a condition can ask for.</summary>
public enum FactKind
{
    Clue,           // the player owns it
    Call,           // it was heard
    Rung,           // the player has talked to this contact
    Opened,         // a letter in the player's own mailbox was read
    Solved,         // a deduction board
    Answered,       // a question of the case
    Sealed,         // the player has found and sealed the hidden lamp, the lighthouse
}

/// <summary>A condition: something that has happened or not, such as "rung 3700012".</summary>
public sealed record Fact(FactKind Kind, string Id)
{
    /// <summary>The table to which the id of such a fact belongs; "" if it has none.</summary>
    public static string TableOf(FactKind kind) => kind switch
    {
        FactKind.Clue => "clues",
        FactKind.Call => "calls",
        FactKind.Rung => "phonebook",
        FactKind.Opened => "mails",
        FactKind.Solved => "boards",
        FactKind.Answered => "goals",
        FactKind.Sealed => "",
    };
}

/// <summary>Every event from which something can follow.</summary>
public enum StoryEvent
{
    Clue,                       // the player takes it
    Instead,                    // not an event: on social pages, the consequence replaces this clue
    Page,                       // a search result is opened
    Visit, Login, Reset,        // a social page is seen by a visitor, opened by its owner, gets a new password
    Opened, Code,               // a letter is read; the player tries to unlock one
    Dialled, Rung, Cut,         // a contact is rung; the conversation has ended well; another caller has interrupted it
    Won,                        // a contest
    Ready, HandIn,              // the case can be handed in; it is handed in
    AllRead,                    // the last report behind Wellnigh's back door has been read
    Lamp,                       // the tiny lamp on the desktop is clicked
}

/// <summary>Converts an enum value with an argument from and to text: "mail 1500012".</summary>
public static class EnumText
{
    public static string Format<T>(T kind, string value = "") where T : struct, Enum =>
        $"{kind.ToString().ToLowerInvariant()} {value}".TrimEnd();

    /// <summary>Reads the enum value, and the argument or "". Returns null if the enum doesn't have this value.</summary>
    public static (T Kind, string Value)? Parse<T>(string text) where T : struct, Enum
    {
        var words = text.Split(' ', 2);
        var name = words[0];
        var value = words.Length > 1 ? words[1] : "";
        // TryParse also accepts numbers and capitals.
        var isKnown = Enum.TryParse<T>(name, ignoreCase: true, out var kind) && Format(kind) == name;
        return isKnown ? (kind, value) : null;
    }

    /// <summary>Lists all values, for error messages.</summary>
    public static string ListNames<T>() where T : struct, Enum =>
        string.Join(", ", Enum.GetValues<T>().Select(kind => Format(kind)).Except(["unknown"]));
}
