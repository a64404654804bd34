namespace ContentBuilder;

/// <summary>A value in YAML that is going to be written into a table.</summary>
/// <param name="Row">The row to which the value belongs.</param>
/// <param name="TextKey">The key that the value gets if it is a text that is written in place.</param>
public readonly record struct Cell(Row Row, Node Node, string TextKey = "")
{
    public Story Story => Row.Story;
}

/// <summary>Returns the string that a table holds for a value.</summary>
public delegate string Converter(Cell cell);

/// <summary>An entry of a row in YAML that is more than a plain word.</summary>
/// <param name="Fill">Sets one or several fields of the record. The node is null if the entry is left out.</param>
public sealed record Field(string Name, Action<Row, Node?> Fill);

/// <summary>Converters to the string formats of tables ("^key", "#a;b", "a*b"), and the fields that use them.</summary>
public static class Converters
{
    /// <summary>Stands for a missing value in a list, such as a clue, page or phrase.</summary>
    public const string None = "0";

    // Converters for one value

    /// <summary>Returns the key of a text.</summary>
    public static string Text(Cell cell) => cell.Story.Texts.Add(cell.Node, cell.TextKey);

    /// <summary>Returns a plain word as it is, otherwise the key of a text.</summary>
    public static string TextOrLiteral(Cell cell) => cell.Node.IsPlainWord ? cell.Node.Scalar! : Text(cell);

    public static string Scalar(Cell cell) =>
        cell.Node.Scalar ?? cell.Story.ReportAndReplace(cell.Node, "expected a single word or number");

    /// <summary>Converts the id of a row in another table, to which the player can get from here.</summary>
    public static Converter Id(string table) => cell => ReadId(cell, table);

    /// <summary>Returns the id of a row in another table, and records that the player can get to that row from here.</summary>
    public static string ReadId(Cell cell, string table)
    {
        var id = Scalar(cell);
        cell.Story.AddLink(cell.Node, table, id);
        return id;
    }

    /// <summary>Returns the clues that the player can take in one place, joined by "*".</summary>
    public static string Clue(Cell cell) => JoinItems(cell, '*', ReadClue);

    static string ReadClue(Cell cell)
    {
        var id = ReadId(cell, "clues");
        var isOnlyRepeated = cell.Row.Table.Name == "goals";        // on the results screen
        if (!isOnlyRepeated) cell.Story.AddClueSource(cell.Node, id);
        return id;
    }

    /// <summary>Returns the only clue that a picture gives.</summary>
    public static string PictureClue(Cell cell)
    {
        var isOneClue = cell.Node.Items.Count() == 1;
        return isOneClue ? Clue(cell) : cell.Story.ReportAndReplace(cell.Node, "a picture gives one clue");
    }

    /// <param name="what">What the words are called in an error message.</param>
    public static Converter OneOf(string what, params string[] words) => cell =>
    {
        var word = Scalar(cell);
        if (words.Contains(word)) return word;
        return cell.Story.ReportAndReplace(cell.Node, $"{word} is no {what}: {string.Join(", ", words)}");
    };

    // Fields. The fallback is written if the entry is left out.

    public static Field One(string name, Converter convert, string fallback = "") => new(name, (row, node) =>
    {
        var value = node is null ? fallback : convert(new(row, node, row.TextKey(name)));
        row.Set(name, value, node);
    });

    /// <summary>A field whose value begins with "#".</summary>
    public static Field Prefixed(string name, Converter convert, string fallback = "#0") =>
        One(name, cell => "#" + convert(cell), fallback);

    public static Field List(string name, Converter convertItem, string fallback = "") =>
        One(name, list => JoinItems(list, ';', convertItem), fallback);

    /// <summary>A list that begins with "#".</summary>
    public static Field PrefixedList(string name, Converter convertItem, string fallback = "#0") =>
        Prefixed(name, list => JoinItems(list, ';', convertItem), fallback);

    /// <summary>A list of maps that fills several parallel lists of the record.</summary>
    public static Field ParallelLists(string name, params Column[] columns) => new(name, (row, maps) =>
    {
        foreach (var column in columns)
            row.Set(column.Field, column.Join(row, maps), maps);
    });

    /// <summary>Converts each item of a list. A text that is written in place gets the key of the list and its index.</summary>
    public static string JoinItems(Cell list, char separator, Converter convertItem)
    {
        var values = list.Node.Items.Select((item, i) => convertItem(new(list.Row, item, list.TextKey + i)));
        return string.Join(separator, values);
    }
}

/// <summary>One of several parallel lists, which are written in YAML as a list of maps.</summary>
/// <param name="Field">The record's field that holds the list.</param>
/// <param name="Entry">The entry of each map that goes into the list; "" for the whole map.</param>
public sealed record Column(string Field, string Entry, Converter Convert, string Prefix = "")
{
    /// <summary>Returns the list as the table holds it, such as "#10001;0;10002".</summary>
    public string Join(Row row, Node? maps)
    {
        if (maps is null) return Prefix == "" ? "" : "#0";
        return Prefix + Converters.JoinItems(new(row, maps, row.TextKey(Field)), ';', ReadEntry);
    }

    string ReadEntry(Cell map)
    {
        var value = Entry == "" ? map.Node : map.Node[Entry];
        return value is null ? Converters.None : Convert(map with { Node = value });
    }
}
