namespace Data;

/// <summary>Something that the player can find in a picture. Its area is in fractions of the picture's size.</summary>
/// <param name="Text">Key of its description.</param>
/// <param name="Clue">The clue in the description, or "".</param>
public sealed record CloseUp(float Left, float Top, float Width, float Height, string Text, string Clue)
{
    internal const string FileName = "closeups.json";

    /// <summary>Reads the finds of all pictures, by the name of the picture.</summary>
    public static Dictionary<string, CloseUp[]> Read(string dataFolder) =>
        WindowFile.ReadJson<Dictionary<string, CloseUp[]>>($"{dataFolder}/{FileName}");

    public static void Write(string dataFolder, Dictionary<string, CloseUp[]> all) =>
        WindowFile.WriteJson($"{dataFolder}/{FileName}", all);
}
