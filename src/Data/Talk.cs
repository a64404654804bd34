using System.Text.Json.Serialization;

namespace Data;

/// <summary>A call: what is said, how it runs, and what it leads to.</summary>
/// <param name="Bank">Chapter whose voices speak, or "failed".</param>
public sealed record Talk(string Bank, TalkLine[] Lines)
{
    /// <summary>Under this number the desktop remembers that the call was played.</summary>
    public string Id { get; set; } = "";

    /// <summary>Text key of its line in the desktop log.</summary>
    public string Summary { get; set; } = "";

    /// <summary>Mail that the call announces.</summary>
    public string Mail { get; set; } = "";

    /// <summary>Whose face is shown: Rir, Van, Vididu, or the portrait of anybody else; "" for that of the night's caller.</summary>
    public string Speaker { get; set; } = "";

    /// <summary>Text key of the name beside it; "" for the one that goes with the face.</summary>
    public string Caller { get; set; } = "";

    /// <summary>Picture of the place behind the caller; "" for the usual one.</summary>
    public string Room { get; set; } = "";

    /// <summary>Seconds before the first line; -1: the player's first click begins.</summary>
    public float? First { get; set; }

    /// <summary>Small, in a corner, beside what it speaks of. A click meant for something else does not hurry it before its first line.</summary>
    public bool Aside { get; set; }

    /// <summary>The desktop is not darkened behind the call.</summary>
    public bool Bright { get; set; }

    /// <summary>Seconds that a line without a voice takes.</summary>
    public float Pace { get; set; }

    /// <summary>Lines go on when the button is pressed, not when it is released.</summary>
    public bool Press { get; set; }

    /// <summary>After a line the face stays in its mood, held still.</summary>
    public bool Still { get; set; }

    /// <summary>What happens as it begins, after the last line, and when the window has gone.</summary>
    public Consequence[]? Begin { get; set; }
    public Consequence[]? End { get; set; }
    public Consequence[]? After { get; set; }

    /// <summary>Everything that may be said in it, answers as well. A talk may come back to where it was.</summary>
    public IEnumerable<TalkLine> Spoken()
    {
        var (known, next) = (new HashSet<TalkLine[]>(), new Queue<TalkLine[]>([Lines]));
        while (next.TryDequeue(out var lines))
        {
            if (!known.Add(lines)) continue;
            foreach (var line in lines)
            {
                yield return line;
                foreach (var reply in line.Replies) next.Enqueue(reply.Answer);
            }
        }
    }
}

/// <param name="Text">Key of the text.</param>
/// <param name="Face">Portrait state 0 to 7.</param>
/// <param name="Clip">Number in the voice bank, or -1.</param>
/// <param name="Replies">What the player can say after the line.</param>
/// <param name="Effect">What happens with the line.</param>
/// <param name="Speaker">Whose face shows from this line on; "" for no change.</param>
/// <param name="After">Said only once this has happened, or only before it; see <see cref="Rule"/>.</param>
/// <param name="Console">Van's own console asks for the answer.</param>
/// <param name="Shows">A picture that the caller holds up with it, "near" or "lantern"; "" for her alone.</param>
public sealed record TalkLine(string Text, int Face, int Clip, TalkReply[] Replies, Consequence? Effect = null, string Speaker = "", Fact? After = null, Fact? Before = null, bool Console = false, string Shows = "")
{
    /// <summary>Instead of a picture: she comes nearer, or is seen behind her lantern.</summary>
    public const string Near = "near", Lantern = "lantern";

    /// <summary>The picture that is held up with it, or "".</summary>
    [JsonIgnore]
    public string Picture => Shows is Near or Lantern ? "" : Shows;
}

/// <param name="Answer">Spoken before the next line.</param>
/// <param name="Effect">What follows from choosing it.</param>
public sealed record TalkReply(string Text, TalkLine[] Answer, Consequence? Effect = null);
