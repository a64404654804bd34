namespace Data;

/// <summary>
/// The way of a person's telephone through a city. Places are in units of
/// the drawing, from its upper left corner; ways are x, y, x, y and so on.
/// </summary>
/// <param name="Map">Name of the drawing.</param>
/// <param name="Call">Call that explains the tool once, or "".</param>
/// <param name="Finds">Clues that can be seen at the end, and their places.</param>
/// <param name="After">Condition for following the telephone, or null;
/// until then the text <paramref name="Early"/> is shown.</param>
/// <param name="Crowd">Ways of other people's telephones.</param>
public sealed record Route(
    string Map, string Call, RouteLeg[] Legs, Dictionary<string, int[]> Finds, Fact? After, string Early, int[][] Crowd);

/// <param name="EndsInCrowd">True if the person disappears in a crowd at the end, and the player has to find his face.</param>
/// <param name="IsWeak">True if the signal is weak on this part.</param>
public sealed record RouteLeg(int[] Way, bool EndsInCrowd, bool IsWeak);
