using System.Text.Json;
using System.Text.Json.Serialization;

namespace Data;

/// <summary>All that can follow from something. Content and saves write it in small letters, with its value behind a blank: "mail 1500012".</summary>
public enum Outcome
{
    Mail, News, Clues, Goals,
    Call, Ring, Talk,                   // when the player has time; as soon as the screen is free; a call without a number
    Comment, Failed,                    // on a failure; and another try
    Film, Contest, HandIn,              // they are due until they are over; the last one until all have been heard
    Desktop, Started, Tool, Window, Achievement, Result, Silence,
    Clock, Later,                       // one sees that time has passed
    LastWord, Dial, Enter,              // whoever was cut off can't be rung again; the line of a lamp; a lamp of the hunt
    Played, Task, Log, Tell, Music,
    Unknown,                            // a save of a newer version says it
}

/// <summary>What follows from a clue, a call, a talk or a contest.</summary>
[JsonConverter(typeof(Format))]
public sealed record Consequence(Outcome Kind, string Value = "")
{
    /// <summary>The table of the rows that it names; "" when it names none.</summary>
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

    /// <summary>It gives the player what it names, or leads there; others only name it.</summary>
    public bool Brings => Kind switch
    {
        Outcome.Mail or Outcome.News or Outcome.Clues or Outcome.Goals or Outcome.Call or Outcome.Ring or Outcome.Talk or Outcome.Dial or Outcome.Enter => true,
        Outcome.Comment or Outcome.Failed or Outcome.Film or Outcome.Contest or Outcome.HandIn or Outcome.Desktop or Outcome.Started or Outcome.Tool or Outcome.Window
            or Outcome.Achievement or Outcome.Result or Outcome.Silence or Outcome.Clock or Outcome.Later or Outcome.LastWord or Outcome.Played
            or Outcome.Task or Outcome.Log or Outcome.Tell or Outcome.Music or Outcome.Unknown => false,
    };

    /// <summary>Somebody speaks, when the player can see and hear it.</summary>
    public bool IsCall => Kind is Outcome.Call or Outcome.Ring or Outcome.Talk or Outcome.Comment;

    /// <summary>It belongs to a call on screen; nowhere else anything would come of it.</summary>
    public bool IsOfCall => Kind is Outcome.Played or Outcome.Task or Outcome.Log or Outcome.Tell or Outcome.Music;

    public static implicit operator Consequence(string words) =>
        Words.Read<Outcome>(words) is var (kind, value) ? new(kind, value) : new(Outcome.Unknown, words);

    public override string ToString() => Kind == Outcome.Unknown ? Value : Words.Say(Kind, Value);

    public sealed class Format : JsonConverter<Consequence>
    {
        public override Consequence Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString() ?? "";
        public override void Write(Utf8JsonWriter writer, Consequence follows, JsonSerializerOptions options) => writer.WriteStringValue(follows.ToString());
    }
}

/// <summary>All that can be asked later: has it happened?</summary>
public enum Happening { Clue, Call, Rung, Opened, Solved, Answered, Sealed }

/// <summary>Something that has happened or not, such as "rung 3700012".</summary>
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
        Happening.Sealed => "",         // the lighthouse, which nobody has to find
    };
}

/// <summary>All from which something can follow.</summary>
public enum Occasion { Clue, Instead, Page, Visit, Login, Reset, Opened, Code, Dialled, Rung, Cut, Won, Ready, HandIn, AllRead, Lamp }

/// <summary>A kind and its value, as they are written.</summary>
public static class Words
{
    public static string Say<T>(T kind, string value) where T : struct, Enum => $"{kind.ToString().ToLowerInvariant()} {value}".TrimEnd();

    public static (T Kind, string Value)? Read<T>(string words) where T : struct, Enum
    {
        var (name, value) = words.Split(' ', 2) is [var first, var rest] ? (first, rest) : (words, "");
        return Enum.TryParse<T>(name, ignoreCase: true, out var kind) && Say(kind, "") == name ? (kind, value) : null;
    }

    /// <summary>All that there is, for whoever has written something else.</summary>
    public static string All<T>() where T : struct, Enum => string.Join(", ", Enum.GetValues<T>().Select(kind => Say(kind, "")).Except(["unknown"]));
}
