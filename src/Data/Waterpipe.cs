namespace Data;

/// <summary>Pipes that cool a lamp. The water wells up in the first one of the row <paramref name="Tap"/>.</summary>
/// <param name="Pipes">Row by row as they would lie right: ╵ ╷ ╴ ╶ │ ─ └ ┌ ┐ ┘ ├ ┤ ┬ ┴ ┼.</param>
/// <param name="Turned">How many quarter turns clockwise each has been turned away from that.</param>
public sealed record Waterpipe(string Say, string[] Pipes, string[] Turned, int Tap)
{
    /// <summary>Each at the sum of its open sides: up is 1, right 2, down 4, left 8.</summary>
    public const string Drawn = " ╵╶└╷│┌├╴┘─┴┐┤┬┼";
}
