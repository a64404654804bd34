namespace Data;

/// <summary>What lies where in a drawing of a country. Places are units of that drawing, from its upper left corner.</summary>
/// <param name="Roads">Each x, y, x, y and so on, from city to city.</param>
public sealed record Land(Dictionary<string, LandCity> Cities, int[][] Roads);

/// <param name="Name">Key of its name.</param>
public sealed record LandCity(int X, int Y, string Name);
