using System.Text.Json;
using System.Text.Json.Serialization;

namespace Data;

/// <summary>Everything that can follow from an event. In content and saves it is written in small letters, with its value behind a space: "mail 1500012".</summary>
public enum ConsequenceKind
{
    Mail, News, Clues, Goals,
    Call, Ring, Talk,                   // a call when the player has time; one as soon as the screen is free; a call without a number
    Comment, Failed,                    // a call about a failure; then the offer to try again
    Film, Contest, HandIn,              // these stay pending until they are over; the hand-in waits for all other calls
    Desktop, Started, Tool, Window, Achievement, Result, Silence,
    Clock, Later,                       // the clock is set; hours pass
    LastWord, Dial, Enter,              // a contact who was cut off can't be rung again; a server's line is dialled; a lamp of the hunt is visited
    Played, Task, Log, Tell, Music,
    Unknown,                            // from a save of a newer version
}

/// <summary>What follows from a clue, a call, a talk or a contest.</summary>
[JsonConverter(typeof(Format))]
public sealed record Consequence(ConsequenceKind Kind, string Value = "")
{
    /// <summary>The table of the rows in its value; "" if the value names none.</summary>
    public string Table => Kind switch
    {
        ConsequenceKind.Mail => "mails",
        ConsequenceKind.News => "news",
        ConsequenceKind.Clues => "clues",
        ConsequenceKind.Goals => "goals",
        ConsequenceKind.Call or ConsequenceKind.Ring => "calls",
        ConsequenceKind.Dial or ConsequenceKind.Enter => "targets",
        ConsequenceKind.Talk or ConsequenceKind.Comment or ConsequenceKind.Failed or ConsequenceKind.Film or ConsequenceKind.Contest or ConsequenceKind.HandIn or ConsequenceKind.Desktop or ConsequenceKind.Started or ConsequenceKind.Tool
            or ConsequenceKind.Window or ConsequenceKind.Achievement or ConsequenceKind.Result or ConsequenceKind.Silence or ConsequenceKind.Clock or ConsequenceKind.Later or ConsequenceKind.LastWord
            or ConsequenceKind.Played or ConsequenceKind.Task or ConsequenceKind.Log or ConsequenceKind.Tell or ConsequenceKind.Music or ConsequenceKind.Unknown => "",
    };

    /// <summary>True if it gives the player what it names, or leads there; others only name it.</summary>
    public bool GivesValue => Kind switch
    {
        ConsequenceKind.Mail or ConsequenceKind.News or ConsequenceKind.Clues or ConsequenceKind.Goals or ConsequenceKind.Call or ConsequenceKind.Ring or ConsequenceKind.Talk or ConsequenceKind.Dial or ConsequenceKind.Enter => true,
        ConsequenceKind.Comment or ConsequenceKind.Failed or ConsequenceKind.Film or ConsequenceKind.Contest or ConsequenceKind.HandIn or ConsequenceKind.Desktop or ConsequenceKind.Started or ConsequenceKind.Tool or ConsequenceKind.Window
            or ConsequenceKind.Achievement or ConsequenceKind.Result or ConsequenceKind.Silence or ConsequenceKind.Clock or ConsequenceKind.Later or ConsequenceKind.LastWord or ConsequenceKind.Played
            or ConsequenceKind.Task or ConsequenceKind.Log or ConsequenceKind.Tell or ConsequenceKind.Music or ConsequenceKind.Unknown => false,
    };

    /// <summary>True if it is a call, for which the player must be free.</summary>
    public bool IsCall => Kind is ConsequenceKind.Call or ConsequenceKind.Ring or ConsequenceKind.Talk or ConsequenceKind.Comment;

    /// <summary>True if it has a meaning only during a call.</summary>
    public bool NeedsCall => Kind is ConsequenceKind.Played or ConsequenceKind.Task or ConsequenceKind.Log or ConsequenceKind.Tell or ConsequenceKind.Music;

    public static implicit operator Consequence(string words) =>
        EnumText.Parse<ConsequenceKind>(words) is var (kind, value) ? new(kind, value) : new(ConsequenceKind.Unknown, words);

    public override string ToString() => Kind == ConsequenceKind.Unknown ? Value : EnumText.Format(Kind, Value);

    public sealed class Format : JsonConverter<Consequence>
    {
        public override Consequence Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString() ?? "";
        public override void Write(Utf8JsonWriter writer, Consequence follows, JsonSerializerOptions options) => writer.WriteStringValue(follows.ToString());
    }
}

/// <summary>Everything that a condition can ask for.</summary>
public enum FactKind { Clue, Call, Rung, Opened, Solved, Answered, Sealed }

/// <summary>A condition: something that has happened or not, such as "rung 3700012".</summary>
public sealed record Fact(FactKind Kind, string Id)
{
    public static string TableOf(FactKind kind) => kind switch
    {
        FactKind.Clue => "clues",
        FactKind.Call => "calls",
        FactKind.Rung => "phonebook",
        FactKind.Opened => "mails",
        FactKind.Solved => "boards",
        FactKind.Answered => "goals",
        FactKind.Sealed => "",         // the lighthouse: finding it is optional
    };
}

/// <summary>Every event from which something can follow.</summary>
public enum StoryEvent { Clue, Instead, Page, Visit, Login, Reset, Opened, Code, Dialled, Rung, Cut, Won, Ready, HandIn, AllRead, Lamp }

/// <summary>Converts an enum value with an argument from and to text: "mail 1500012".</summary>
public static class EnumText
{
    public static string Format<T>(T kind, string value) where T : struct, Enum => $"{kind.ToString().ToLowerInvariant()} {value}".TrimEnd();

    public static (T Kind, string Value)? Parse<T>(string words) where T : struct, Enum
    {
        var (name, value) = words.Split(' ', 2) is [var first, var rest] ? (first, rest) : (words, "");
        return Enum.TryParse<T>(name, ignoreCase: true, out var kind) && Format(kind, "") == name ? (kind, value) : null;
    }

    /// <summary>Lists all values, for error messages.</summary>
    public static string ListNames<T>() where T : struct, Enum => string.Join(", ", Enum.GetValues<T>().Select(kind => Format(kind, "")).Except(["unknown"]));
}
