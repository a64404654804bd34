namespace Data;

/// <summary>Something that a close look at a picture finds: its place in shares of the picture, from the upper left, and what is said of it.</summary>
/// <param name="Text">Key of the words.</param>
/// <param name="Clue">The clue in them, or "".</param>
public sealed record CloseUp(float Left, float Top, float Width, float Height, string Text, string Clue)
{
    internal const string FileName = "closeups.json";

    /// <summary>What can be found, by picture.</summary>
    public static Dictionary<string, CloseUp[]> Read(string dataFolder) => WindowFile.ReadJson<Dictionary<string, CloseUp[]>>($"{dataFolder}/{FileName}");

    public static void Write(string dataFolder, Dictionary<string, CloseUp[]> all) => WindowFile.WriteJson($"{dataFolder}/{FileName}", all);
}
