using ProtoBuf;
using ProtoBuf.Meta;

namespace Data;

/// <summary>
/// What a table file holds: one message with a list of records. Texts of a record come in a few forms:
/// "^name" a text in the player's language, "#a;b" ids ("#0" none), "a;b" a plain list, "a*b" one element made of several ids.
/// Fields of a tag that a record doesn't know are kept in its extension store.
/// </summary>
public interface ITable<T>
{
    List<T> items { get; }
}

/// <summary>The table files of the game.</summary>
public static class TableFile
{
    // Every table is read once: compiling a reader for it would take longer than reading.
    static TableFile() => RuntimeTypeModel.Default.AutoCompile = false;

    public static string Path(string dataFolder, string name) => $"{dataFolder}/DataConfig/qoz_deploy_{name}.data";

    public static void Write<T>(Stream stream, T table) => Serializer.Serialize(stream, table);

    /// <summary>Reads a whole table. A file that is missing or damaged is an error that names it.</summary>
    public static T Read<T>(string path)
    {
        try
        {
            using var stream = File.OpenRead(path);
            return Serializer.Deserialize<T>(stream);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ProtoException or OverflowException or ArgumentException or InvalidOperationException)
        {
            throw new InvalidDataException($"The game's data file {path} is {(File.Exists(path) ? "damaged" : "missing")}. Please install the game again. ({error.Message})", error) { Data = { ["file"] = path } };
        }
    }
}
