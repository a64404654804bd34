using ProtoBuf;
using ProtoBuf.Meta;

namespace Data;

/// <summary>
/// The content of a table file: one message with a list of records. Strings in a record have several formats:
/// "^name" is a text key, "#a;b" a list of ids ("#0" if empty), "a;b" a plain list, and "a*b" one element of
/// a list with several ids. Fields with tags that a record doesn't know are kept in its extension store.
/// </summary>
public interface ITable<T>
{
    List<T> items { get; }
}

/// <summary>Reads and writes the game's table files.</summary>
public static class TableFile
{
    // Each table is read only once: compiling a serialiser would take longer than reading without one.
    static TableFile() => RuntimeTypeModel.Default.AutoCompile = false;

    public static string Path(string dataFolder, string name) => $"{dataFolder}/DataConfig/qoz_deploy_{name}.data";

    public static void Write<T>(Stream stream, T table) => Serializer.Serialize(stream, table);

    /// <summary>Reads a whole table. If the file is missing or damaged, the error names it.</summary>
    public static T Read<T>(string path)
    {
        try
        {
            using var stream = File.OpenRead(path);
            return Serializer.Deserialize<T>(stream);
        }
        catch (Exception error) when (IsCausedByFile(error))
        {
            throw MakeFileError(path, error);
        }
    }

    /// <summary>True if a missing, locked or damaged file can be the cause.</summary>
    static bool IsCausedByFile(Exception error) =>
        error is IOException or UnauthorizedAccessException or ProtoException
            or OverflowException or ArgumentException or InvalidOperationException;

    /// <summary>Makes an error that tells the player which file of the game is at fault, and what to do.</summary>
    internal static InvalidDataException MakeFileError(string path, Exception cause)
    {
        var state = File.Exists(path) ? "damaged" : "missing";
        var message = $"The game's data file {path} is {state}. Please install the game again. ({cause.Message})";
        return new(message, cause) { Data = { ["file"] = path } };
    }
}
