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
    public static Dictionary<string, CloseUp[]> Read(string dataFolder)
    {
        var path = PathOf(dataFolder);
        try
        {
            using var stream = File.OpenRead(path);
            return JsonSerializer.Deserialize(stream, CloseUpJson.Default.DictionaryStringCloseUpArray) ?? throw new JsonException("empty");
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            throw new InvalidDataException($"The game's data file {path} is {(File.Exists(path) ? "damaged" : "missing")}. Please install the game again. ({error.Message})", error);
        }
    }

    public static void Write(Dictionary<string, CloseUp[]> all, Stream stream) => JsonSerializer.Serialize(stream, all, CloseUpJson.Default.DictionaryStringCloseUpArray);
}

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(Dictionary<string, CloseUp[]>))]
partial class CloseUpJson : JsonSerializerContext;
