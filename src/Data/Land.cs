namespace Data;

/// <summary>Positions in a drawing of a country, in units of the drawing from its upper left corner.</summary>
/// <param name="Roads">Each road is x, y, x, y and so on, from city to city.</param>
public sealed record Land(Dictionary<string, LandCity> Cities, int[][] Roads);

/// <param name="Name">Text key.</param>
public sealed record LandCity(int X, int Y, string Name);
