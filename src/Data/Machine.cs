namespace Data;

/// <summary>
/// A server or a telephone that can be broken into: its calls, the time until the player is noticed, and what can be read on it.
/// </summary>
/// <param name="Seconds">Time until the player is noticed.</param>
/// <param name="Start">Text key of what is said when the time begins.</param>
/// <param name="Warnings">What is said as the time runs out, the earliest first.</param>
/// <param name="Calls">The call for each moment of the break-in.</param>
/// <param name="Files">Contents of a server's files, by their names in the table.</param>
/// <param name="Lures">The web address of each picture that can lure a telephone's owner.</param>
/// <param name="Wallpaper">Picture on a telephone's screen.</param>
/// <param name="Apps">Applications of a telephone.</param>
/// <param name="Place">Picture of the place where the machine is, or "".</param>
/// <param name="Why">Text key of what the player is looking for, or "".</param>
public sealed record Machine(
    int Seconds, string Start, MachineWarning[] Warnings, Dictionary<BreakInMoment, string> Calls,
    Dictionary<string, MachinePage> Files, Dictionary<string, string> Lures, string Wallpaper,
    PhoneApp[] Apps, string Place = "", string Why = "");

/// <summary>
/// Moments of a break-in that bring a call: a lure is chosen, its address is
/// typed, a voice is required, two voices were wrong, the player is out again.
/// </summary>
public enum BreakInMoment { Lure, Address, Voice, Help, Done }

/// <param name="SecondsLeft">Seconds that are left on the clock.</param>
public sealed record MachineWarning(int SecondsLeft, string Text);

/// <summary>The look of a file on a server. A wave is a recording.</summary>
public enum FileLook { Wave, Accounts, Letters, Log }

public sealed record MachinePage(FileLook Look, MachineLine[] Lines);

/// <param name="Head">Text key of a heading, such as a date, or "".</param>
/// <param name="Text">Text key.</param>
/// <param name="Clue">The clue in the text, or "".</param>
/// <param name="IsByOwner">True if the owner of the machine wrote it.</param>
/// <param name="Recording">Clip of the chapter's voices that is played instead of a text, on telephones; -1 for a text.</param>
public sealed record MachineLine(string Head, string Text, string Clue, bool IsByOwner, int Recording = -1);

/// <summary>The applications of a telephone. The game's `PhonePage` defines their looks.</summary>
public enum PhoneAppKind { Messages, Diary, Calendar, Pictures, Music, Settings, Browser }

/// <summary>How an application is locked; with <see cref="Never"/> it can't be opened at all.</summary>
public enum PhoneLock { None, Never, Code, Password, Pattern, Questions }

/// <param name="Code">Digits, or the text key of a word, that unlock it;
/// for a pattern its dots in order, 1 to 9 from the upper left.</param>
/// <param name="Hint">Text key of the owner's reminder; for a code or a password it can be a picture.</param>
/// <param name="Track">Music that plays in it.</param>
/// <param name="NeedsNetwork">True for a calendar that shows only its first day until the telephone has joined a network.</param>
public sealed record PhoneApp(
    PhoneAppKind Kind, string Name, PhoneLock Lock, string Code, string Hint,
    PhoneQuestion[] Questions, int Track, PhoneEntry[] Entries, bool NeedsNetwork = false)
{
    /// <summary>Says what the lock needs but doesn't have; "" if nothing is missing.</summary>
    public string DescribeMissing() => Lock switch
    {
        PhoneLock.None or PhoneLock.Never => "",
        PhoneLock.Code or PhoneLock.Pattern => Code.Length is > 0 and <= 9 ? "" : "a `code` of 1 to 9 digits",
        PhoneLock.Password => Code != "" ? "" : "a `code`, the word that opens it",
        PhoneLock.Questions => Questions.Length > 0 ? "" : "its `questions`",
    };
}

/// <param name="Right">Index of the right answer.</param>
public sealed record PhoneQuestion(string Text, string[] Answers, int Right);

/// <param name="Name">Text key: the partner of a conversation, the
/// day of a diary page, a network, or the title of a picture.</param>
/// <param name="Day">Day of the month in a calendar.</param>
/// <param name="Password">Text key of a network's password; "" if it can't be joined.</param>
/// <param name="Picture">Path of a picture.</param>
public sealed record PhoneEntry(string Name, int Day, string Password, MachineLine[] Lines, string Picture = "");
