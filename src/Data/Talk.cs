using System.Text.Json;
using System.Text.Json.Serialization;

namespace Data;

/// <summary>What is said in a call that has a window of its own.</summary>
/// <param name="Bank">Voice bank, without the language.</param>
public sealed record Talk(string Bank, TalkLine[] Lines)
{
    public static Talk Read(string dataFolder, string window)
    {
        var path = $"{dataFolder}/Talks/{window}.json";
        try
        {
            using var stream = File.OpenRead(path);
            return JsonSerializer.Deserialize(stream, TalkJson.Default.Talk) ?? throw new JsonException("empty");
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            throw new InvalidDataException($"The game's data file {path} is {(File.Exists(path) ? "damaged" : "missing")}. Please install the game again. ({error.Message})", error);
        }
    }

    public void Write(Stream stream) => JsonSerializer.Serialize(stream, this, TalkJson.Default.Talk);
}

/// <param name="Text">Key of the text.</param>
/// <param name="Face">Portrait state 0 to 7.</param>
/// <param name="Clip">Number in the voice bank.</param>
/// <param name="Replies">What the player can say after the line; empty: the call goes on by itself.</param>
/// <param name="Effect">Name of something that the window does here, or empty.</param>
public sealed record TalkLine(string Text, int Face, int Clip, TalkReply[] Replies, string Effect = "");

/// <param name="Answer">Spoken before the next line, if there is one.</param>
public sealed record TalkReply(string Text, TalkLine? Answer = null);

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault)]
[JsonSerializable(typeof(Talk))]
partial class TalkJson : JsonSerializerContext;
