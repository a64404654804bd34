namespace Data;

/// <summary>Where somebody's telephone went, on the drawing of a city. Places are units of that drawing from its upper left corner; ways are x, y, x, y and so on.</summary>
/// <param name="Map">Name of the drawing.</param>
/// <param name="Call">Explains the tool, once; "" for none.</param>
/// <param name="Finds">What can be seen at the end: clues, and their places.</param>
/// <param name="After">His telephone can be followed only once this has happened; until then <paramref name="Early"/> is said. Null for always.</param>
/// <param name="Crowd">Ways of other people's telephones.</param>
public sealed record Route(string Map, string Call, RouteLeg[] Legs, Dictionary<string, int[]> Finds, Fact? After, string Early, int[][] Crowd);

/// <param name="Search">At its end he is lost among others, and his face has to be found.</param>
/// <param name="Weak">The signal is weak there.</param>
public sealed record RouteLeg(int[] Way, bool Search, bool Weak);
