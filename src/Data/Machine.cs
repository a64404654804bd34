namespace Data;

/// <summary>What is special about a server or telephone that can be broken into: its calls, how long it takes to be noticed, and what can be read on it.</summary>
/// <param name="Seconds">Time inside.</param>
/// <param name="Start">Key of what is said when the time begins.</param>
/// <param name="Warnings">What is heard on the way there, the earliest first.</param>
/// <param name="Calls">Ids of calls by the moment that brings them.</param>
/// <param name="Files">Of a server: what its files show, by the name in the table.</param>
/// <param name="Lures">Of a telephone: the address under which each picture waits.</param>
/// <param name="Wallpaper">Of a telephone: a picture that its owner likes to see.</param>
/// <param name="Apps">Of a telephone.</param>
/// <param name="Place">A picture of where it stands, or "".</param>
/// <param name="Why">Key of what the player wants there, or "".</param>
public sealed record Machine(int Seconds, string Start, MachineWarning[] Warnings, Dictionary<BreakInMoment, string> Calls, Dictionary<string, MachinePage> Files, Dictionary<string, string> Lures, string Wallpaper, PhoneApp[] Apps, string Place = "", string Why = "");

/// <summary>When somebody calls about a break-in: a lure is chosen, its address typed, a voice asked for, two voices were wrong, or the player is out again.</summary>
public enum BreakInMoment { Lure, Address, Voice, Help, Done }

/// <param name="Left">Seconds that are left.</param>
public sealed record MachineWarning(int Left, string Text);

/// <summary>How a file on a server looks. A wave is a recording.</summary>
public enum FileLook { Wave, Accounts, Letters, Log }

public sealed record MachinePage(FileLook Look, MachineLine[] Lines);

/// <param name="Head">Key of what stands above, such as a date, or "".</param>
/// <param name="Text">Key of the words.</param>
/// <param name="Clue">The clue in them, or "".</param>
/// <param name="Mine">The owner of the machine wrote it.</param>
/// <param name="Recording">On telephones: it is heard instead, as this clip of the chapter's voices; -1 for words.</param>
public sealed record MachineLine(string Head, string Text, string Clue, bool Mine, int Recording = -1);

/// <summary>What an application on a telephone is. How each looks, closed and open, stands in the game's `PhonePage`.</summary>
public enum PhoneAppKind { Messages, Diary, Calendar, Pictures, Music, Settings, Browser }

/// <summary>What keeps an application shut.</summary>
public enum PhoneLock { None, Never, Code, Password, Pattern, Questions }

/// <param name="Code">Digits that open it; key of a word; of a pattern the dots in their order, 1 to 9 from the upper left.</param>
/// <param name="Hint">Key of what the owner reminds himself with; beside a code or a password it may be a picture.</param>
/// <param name="Track">The music in it.</param>
/// <param name="IsOnNet">Of a calendar: all but its first day comes in once the telephone has joined a network.</param>
public sealed record PhoneApp(PhoneAppKind Kind, string Name, PhoneLock Lock, string Code, string Hint, PhoneQuestion[] Questions, int Track, PhoneEntry[] Entries, bool IsOnNet = false)
{
    /// <summary>What its lock needs and doesn't have, so that nobody could open it; "" when all is there.</summary>
    public string Lacks() => Lock switch
    {
        PhoneLock.None or PhoneLock.Never => "",
        PhoneLock.Code or PhoneLock.Pattern => Code.Length is > 0 and <= 9 ? "" : "a `code` of 1 to 9 digits",
        PhoneLock.Password => Code != "" ? "" : "a `code`, the word that opens it",
        PhoneLock.Questions => Questions.Length > 0 ? "" : "its `questions`",
    };
}

/// <param name="Right">Number of the true answer, from 0.</param>
public sealed record PhoneQuestion(string Text, string[] Answers, int Right);

/// <param name="Name">Whom a conversation is with, the day of a page, a network, or what a picture shows.</param>
/// <param name="Day">Of a calendar: the day of the month.</param>
/// <param name="Password">Of a network: key of the word that joins it; "" for one that can't be joined.</param>
/// <param name="Picture">Among pictures: its folder and name.</param>
public sealed record PhoneEntry(string Name, int Day, string Password, MachineLine[] Lines, string Picture = "");
