namespace Data;

/// <summary>The wiring behind a lamp of the hunt. Places are squares of a board, from its upper left corner; ways are x, y, x, y and so on.</summary>
/// <param name="Say">The one sentence that explains it.</param>
/// <param name="Loop">What goes round and round in there meanwhile; "" for nothing. Nobody is hurried then.</param>
/// <param name="Call">Who speaks when the door behind it is half open; "" for nobody.</param>
/// <param name="Last">Behind it waits the last minute.</param>
/// <param name="Title">Of its window, if there is more behind it than a lamp.</param>
/// <param name="Won">What is said in the end, and on the button that closes it.</param>
public sealed record Circuit(string Say, LampWire[] Wires, string Loop, string Call, bool Last, string Won, string Leave, string Title)
{
    /// <summary>Squares of the board.</summary>
    public const int Across = 15, Down = 9;
}

/// <summary>A spark runs along it to its lamp.</summary>
/// <param name="Open">Places of gates that stand open at first.</param>
/// <param name="Bars">Where the spark stops, once.</param>
/// <param name="Pair">The sign that it shares with the one that starts with it; "" for none.</param>
/// <param name="Hand">One may begin here: a hand shows it.</param>
public sealed record LampWire(int[] Way, int[] Open, int[] Shut, int[] Bars, string Pair, bool Hand);
