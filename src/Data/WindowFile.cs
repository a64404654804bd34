using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Data;

/// <summary>
/// Reads and writes the content of single windows, such as a board or a call: each has a file, in a folder for
/// its type. A new type needs a record, and a line in <see cref="Kinds"/> and in <see cref="WindowJson"/>.
/// </summary>
public static class WindowFile
{
    public static readonly Type[] Kinds =
    [
        typeof(Talk), typeof(Board), typeof(Recording), typeof(Machine), typeof(Route), typeof(Drive), typeof(Reunion),
        typeof(GrumblyPage), typeof(Forum), typeof(Land), typeof(Backstage), typeof(Show), typeof(Terminal), typeof(HuntPlan),
        typeof(Circuit), typeof(Waterpipe), typeof(Guide),
    ];

    /// <summary>The folder for a type of content, such as "Boards" for a <see cref="Board"/>.</summary>
    public static string FolderOf(Type kind) => kind.Name + "s";

    static string PathOf(string dataFolder, Type kind, string name) => $"{dataFolder}/{FolderOf(kind)}/{name}.json";

    public static bool Exists<T>(string dataFolder, string name) => File.Exists(PathOf(dataFolder, typeof(T), name));

    /// <summary>The names of all files with this type of content.</summary>
    public static IEnumerable<string> Names(string dataFolder, Type kind)
    {
        var files = Directory.GetFiles($"{dataFolder}/{FolderOf(kind)}", "*.json");
        return files.Select(file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal);
    }

    /// <summary>Creates the serialisers of all types in advance, because that takes longer than reading a file.</summary>
    public static void PrepareSerializers()
    {
        foreach (var kind in Kinds) WindowJson.Default.GetTypeInfo(kind);
    }

    public static T Read<T>(string dataFolder, string name) => ReadJson<T>(PathOf(dataFolder, typeof(T), name));

    /// <summary>Reads all files with this type of content.</summary>
    public static IEnumerable<(string Name, T Content)> ReadAll<T>(string dataFolder) =>
        Names(dataFolder, typeof(T)).Select(name => (name, Read<T>(dataFolder, name)));

    public static void Write(string dataFolder, string name, object content) =>
        WriteJson(PathOf(dataFolder, content.GetType(), name), content);

    internal static T ReadJson<T>(string path)
    {
        try
        {
            using var stream = File.OpenRead(path);
            var format = (JsonTypeInfo<T>)WindowJson.Default.GetTypeInfo(typeof(T))!;
            return JsonSerializer.Deserialize(stream, format) ?? throw new JsonException("empty");
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            throw TableFile.MakeFileError(path, error);
        }
    }

    internal static void WriteJson(string path, object content)
    {
        using var stream = File.Create(path);
        JsonSerializer.Serialize(stream, content, content.GetType(), WindowJson.Default);
    }
}

// Generated at compile time: reflection would delay the first window.
[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    UseStringEnumConverter = true)]
[JsonSerializable(typeof(Talk))]
[JsonSerializable(typeof(Board))]
[JsonSerializable(typeof(Recording))]
[JsonSerializable(typeof(Machine))]
[JsonSerializable(typeof(Route))]
[JsonSerializable(typeof(Drive))]
[JsonSerializable(typeof(Reunion))]
[JsonSerializable(typeof(GrumblyPage))]
[JsonSerializable(typeof(Forum))]
[JsonSerializable(typeof(Land))]
[JsonSerializable(typeof(Backstage))]
[JsonSerializable(typeof(Show))]
[JsonSerializable(typeof(Terminal))]
[JsonSerializable(typeof(HuntPlan))]
[JsonSerializable(typeof(Circuit))]
[JsonSerializable(typeof(Waterpipe))]
[JsonSerializable(typeof(Guide))]
[JsonSerializable(typeof(Dictionary<string, CloseUp[]>))]
[JsonSerializable(typeof(RuleBook))]
partial class WindowJson : JsonSerializerContext;
