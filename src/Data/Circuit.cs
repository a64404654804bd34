namespace Data;

/// <summary>
/// The puzzle behind a lamp of the hunt: wires on a board of squares. Places
/// are x, y from the upper left corner; ways are x, y, x, y and so on.
/// </summary>
/// <param name="Explanation">One sentence that explains the puzzle.</param>
/// <param name="CodeText">Text that the code window repeats meanwhile, or "". With it, the clock of the hunt is paused.</param>
/// <param name="Call">Call when the door behind it is half open, or "".</param>
/// <param name="LeadsToLastMinute">True if the last minute follows.</param>
/// <param name="Title">Title of the window; "" for the usual one.</param>
/// <param name="Won">What is shown at the end; <paramref name="CloseLabel"/> is the label of the button that closes it.</param>
public sealed record Circuit(
    string Explanation, LampWire[] Wires, string CodeText, string Call,
    bool LeadsToLastMinute, string WonText, string CloseLabel, string Title)
{
    /// <summary>Size of the board in squares.</summary>
    public const int Across = 15, Down = 9;
}

/// <summary>A wire on which a spark runs to its lamp.</summary>
/// <param name="Open">Places of gates that are open at first; those in <paramref name="Shut"/> are closed.</param>
/// <param name="Bars">Places where the spark stops once.</param>
/// <param name="Pair">The sign of two wires whose sparks start together, or "".</param>
/// <param name="ShowsHand">True if a pointing hand suggests to begin here.</param>
public sealed record LampWire(int[] Way, int[] Open, int[] Shut, int[] Bars, string Pair, bool ShowsHand);
