/*
 * Deserializes a JSON file with the caller's type metadata and turns read or parse failures into
 * one InvalidDataException that names the path.
 */
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Data;

/// <summary>Content that belongs to one window, in a file of its own.</summary>
static class JsonFile
{
    public static T Read<T>(string path, JsonTypeInfo<T> type)
    {
        try
        {
            using var stream = File.OpenRead(path);
            // A file holding just the JSON literal null yields null; throwing here lets the catch
            // below report it as damaged.
            return JsonSerializer.Deserialize(stream, type) ?? throw new JsonException("empty");
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            throw new InvalidDataException($"The game's data file {path} is {(File.Exists(path) ? "damaged" : "missing")}. Please install the game again. ({error.Message})", error);
        }
    }
}
