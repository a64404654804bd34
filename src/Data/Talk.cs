using System.Text.Json.Serialization;

namespace Data;

/// <summary>
/// A scripted call, from a file in content/talks: what is said, how it runs, and
/// what follows. Conversations on the telephone are rows of <see cref="DATA38"/>.
/// </summary>
/// <param name="Bank">Chapter whose voices are used, or <see cref="FailureBank"/>.</param>
public sealed record Talk(string Bank, TalkLine[] Lines)
{
    /// <summary>
    /// The voices of the call after a failure, which belong to no chapter.
    /// Two clips each are for the first, the second and the third failure.
    /// </summary>
    public const string FailureBank = "failed";

    /// <summary>Id under which the desktop remembers that the call was played.</summary>
    public string Id { get; set; } = "";

    /// <summary>Text key for the desktop log.</summary>
    public string Summary { get; set; } = "";

    /// <summary>The letter that the call announces.</summary>
    public string Mail { get; set; } = "";

    /// <summary>
    /// Whose face is shown: Rir, Van, Vididu, or the name of a portrait; ""
    /// for the usual caller, who shows her true face once the player knows it.
    /// </summary>
    public string Speaker { get; set; } = "";

    /// <summary>Text key of the caller's name; "" for the name that belongs to the face.</summary>
    public string Caller { get; set; } = "";

    /// <summary>Picture of the background behind the caller; "" for the usual one.</summary>
    public string Room { get; set; } = "";

    /// <summary>Seconds before the first line. With -1 the player's first click starts it.</summary>
    public float? FirstLineDelay { get; set; }

    /// <summary>
    /// True if the call is a small window in a corner of the desktop.
    /// Before its first line, only clicks on this window advance it.
    /// </summary>
    public bool IsInCorner { get; set; }

    /// <summary>True if the desktop behind the call isn't darkened.</summary>
    public bool KeepsDeskLit { get; set; }

    /// <summary>Duration of a line without a voice, in seconds.</summary>
    public float SilentLineSeconds { get; set; }

    /// <summary>True if lines advance when the button is pressed, not when it is released.</summary>
    public bool AdvancesOnPress { get; set; }

    /// <summary>True if the face keeps its expression after a line, without moving.</summary>
    public bool HoldsFace { get; set; }

    /// <summary>A remark is outdated and dropped once this has happened.</summary>
    public Fact? Until { get; set; }

    /// <summary>What follows when the call begins.</summary>
    public Consequence[]? Begin { get; set; }

    /// <summary>What follows after the last line.</summary>
    public Consequence[]? End { get; set; }

    /// <summary>What follows when the window of the call has closed.</summary>
    public Consequence[]? After { get; set; }

    /// <summary>
    /// All lines that can be said, including answers. Each list is visited once, because a call can lead back to an earlier part.
    /// </summary>
    public IEnumerable<TalkLine> AllLines()
    {
        var visited = new HashSet<TalkLine[]>();
        var next = new Queue<TalkLine[]>([Lines]);
        while (next.TryDequeue(out var lines))
        {
            if (!visited.Add(lines)) continue;
            foreach (var line in lines)
            {
                yield return line;
                foreach (var reply in line.Replies) next.Enqueue(reply.Answer);
            }
        }
    }
}

/// <param name="Text">Text key.</param>
/// <param name="Face">State of the portrait, 0 to 7.</param>
/// <param name="Clip">Clip in the voice bank, or -1.</param>
/// <param name="Replies">The player's choices after the line.</param>
/// <param name="Effect">What follows when the line begins.</param>
/// <param name="Speaker">Whose face is shown from this line on; "" for no change.</param>
/// <param name="After">Conditions for the line, like those of a <see cref="Rule"/>.</param>
/// <param name="UsesConsole">True if the player chooses the reply in Van's console.</param>
/// <param name="Shows">Picture that the caller holds up, or <see cref="Near"/> or <see cref="Lantern"/>; "" for none.</param>
public sealed record TalkLine(
    string Text, int Face, int Clip, TalkReply[] Replies, Consequence? Effect = null, string Speaker = "",
    Fact? After = null, Fact? Before = null, bool UsesConsole = false, string Shows = "")
{
    /// <summary>Not pictures: the caller comes nearer, or is seen behind her lantern.</summary>
    public const string Near = "near", Lantern = "lantern";

    /// <summary>The picture that the caller holds up, or "".</summary>
    [JsonIgnore]
    public string Picture => Shows is Near or Lantern ? "" : Shows;
}

/// <param name="Answer">Lines that are said before the next one.</param>
/// <param name="Effect">What follows when the player chooses this reply.</param>
public sealed record TalkReply(string Text, TalkLine[] Answer, Consequence? Effect = null);
