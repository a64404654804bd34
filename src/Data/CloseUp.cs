using System.Text.Json;
using System.Text.Json.Serialization;

namespace Data;

/// <summary>Something that a close look at a picture finds: its place in shares of the picture, from the upper left, and what is said of it.</summary>
/// <param name="Text">Key of the words.</param>
/// <param name="Clue">The clue in them, or "".</param>
public sealed record CloseUp(float Left, float Top, float Width, float Height, string Text, string Clue)
{
    public static string PathOf(string dataFolder) => $"{dataFolder}/closeups.json";

    /// <summary>What can be found, by picture.</summary>
    public static Dictionary<string, CloseUp[]> Read(string dataFolder) => JsonFile.Read(PathOf(dataFolder), CloseUpJson.Default.DictionaryStringCloseUpArray);

    public static void Write(Dictionary<string, CloseUp[]> all, Stream stream) => JsonSerializer.Serialize(stream, all, CloseUpJson.Default.DictionaryStringCloseUpArray);
}

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(Dictionary<string, CloseUp[]>))]
partial class CloseUpJson : JsonSerializerContext;
