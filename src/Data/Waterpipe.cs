namespace Data;

/// <summary>A puzzle with pipes that cool a lamp. The water enters the first pipe in row <paramref name="Tap"/>.</summary>
/// <param name="Pipes">The solved puzzle, row by row: ╵ ╷ ╴ ╶ │ ─ └ ┌ ┐ ┘ ├ ┤ ┬ ┴ ┼.</param>
/// <param name="Turned">By how many quarter turns clockwise each pipe is turned at first.</param>
public sealed record Waterpipe(string Explanation, string[] Pipes, string[] Turned, int Tap)
{
    /// <summary>The characters for pipes. The index is the sum of the open sides: up 1, right 2, down 4, left 8.</summary>
    public const string Symbols = " ╵╶└╷│┌├╴┘─┴┐┤┬┼";
}
