using System.Text.Json;
using System.Text.Json.Serialization;

namespace Data;

/// <summary>Everything that can follow from an event. In content and saves it is written in small letters, with its value behind a space: "mail 1500012".</summary>
public enum Outcome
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
public sealed record Consequence(Outcome Kind, string Value = "")
{
    /// <summary>The table of the rows in its value; "" if the value names none.</summary>
    public string Table => Kind switch
    {
        Outcome.Mail => "mails",
        Outcome.News => "news",
        Outcome.Clues => "clues",
        Outcome.Goals => "goals",
        Outcome.Call or Outcome.Ring => "calls",
        Outcome.Dial or Outcome.Enter => "targets",
        Outcome.Talk or Outcome.Comment or Outcome.Failed or Outcome.Film or Outcome.Contest or Outcome.HandIn or Outcome.Desktop or Outcome.Started or Outcome.Tool
            or Outcome.Window or Outcome.Achievement or Outcome.Result or Outcome.Silence or Outcome.Clock or Outcome.Later or Outcome.LastWord
            or Outcome.Played or Outcome.Task or Outcome.Log or Outcome.Tell or Outcome.Music or Outcome.Unknown => "",
    };

    /// <summary>True if it gives the player what it names, or leads there; others only name it.</summary>
    public bool GivesValue => Kind switch
    {
        Outcome.Mail or Outcome.News or Outcome.Clues or Outcome.Goals or Outcome.Call or Outcome.Ring or Outcome.Talk or Outcome.Dial or Outcome.Enter => true,
        Outcome.Comment or Outcome.Failed or Outcome.Film or Outcome.Contest or Outcome.HandIn or Outcome.Desktop or Outcome.Started or Outcome.Tool or Outcome.Window
            or Outcome.Achievement or Outcome.Result or Outcome.Silence or Outcome.Clock or Outcome.Later or Outcome.LastWord or Outcome.Played
            or Outcome.Task or Outcome.Log or Outcome.Tell or Outcome.Music or Outcome.Unknown => false,
    };

    /// <summary>True if it is a call, for which the player must be free.</summary>
    public bool IsCall => Kind is Outcome.Call or Outcome.Ring or Outcome.Talk or Outcome.Comment;

    /// <summary>True if it has a meaning only during a call.</summary>
    public bool NeedsCall => Kind is Outcome.Played or Outcome.Task or Outcome.Log or Outcome.Tell or Outcome.Music;

    public static implicit operator Consequence(string words) =>
        Words.Read<Outcome>(words) is var (kind, value) ? new(kind, value) : new(Outcome.Unknown, words);

    public override string ToString() => Kind == Outcome.Unknown ? Value : Words.Say(Kind, Value);

    public sealed class Format : JsonConverter<Consequence>
    {
        public override Consequence Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString() ?? "";
        public override void Write(Utf8JsonWriter writer, Consequence follows, JsonSerializerOptions options) => writer.WriteStringValue(follows.ToString());
    }
}

/// <summary>Everything that a condition can ask for.</summary>
public enum Happening { Clue, Call, Rung, Opened, Solved, Answered, Sealed }

/// <summary>A condition: something that has happened or not, such as "rung 3700012".</summary>
public sealed record Fact(Happening Kind, string Id)
{
    public static string TableOf(Happening kind) => kind switch
    {
        Happening.Clue => "clues",
        Happening.Call => "calls",
        Happening.Rung => "phonebook",
        Happening.Opened => "mails",
        Happening.Solved => "boards",
        Happening.Answered => "goals",
        Happening.Sealed => "",         // the lighthouse: finding it is optional
    };
}

/// <summary>Every event from which something can follow.</summary>
public enum Occasion { Clue, Instead, Page, Visit, Login, Reset, Opened, Code, Dialled, Rung, Cut, Won, Ready, HandIn, AllRead, Lamp }

/// <summary>Converts an enum value with an argument from and to text: "mail 1500012".</summary>
public static class Words
{
    public static string Say<T>(T kind, string value) where T : struct, Enum => $"{kind.ToString().ToLowerInvariant()} {value}".TrimEnd();

    public static (T Kind, string Value)? Read<T>(string words) where T : struct, Enum
    {
        var (name, value) = words.Split(' ', 2) is [var first, var rest] ? (first, rest) : (words, "");
        return Enum.TryParse<T>(name, ignoreCase: true, out var kind) && Say(kind, "") == name ? (kind, value) : null;
    }

    /// <summary>Lists all values, for error messages.</summary>
    public static string ListNames<T>() where T : struct, Enum => string.Join(", ", Enum.GetValues<T>().Select(kind => Say(kind, "")).Except(["unknown"]));
}
