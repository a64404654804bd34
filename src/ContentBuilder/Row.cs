using System.Globalization;
using System.Reflection;

namespace ContentBuilder;

/// <summary>One row of a table: its source in YAML, and the record that it becomes.</summary>
public sealed class Row(Story story, Table table, Node node, string chapter, string talkFile = "")
{
    public Story Story => story;
    public Table Table => table;
    public Node Node => node;

    /// <summary>The folder of the row's file: a chapter's code, or "common".</summary>
    public string Chapter => chapter;
    public object Record { get; } = Activator.CreateInstance(table.Record)!;

    /// <summary>Name of the file in talks/ if the row is a call with a file of its own; "" for a row in a table's file.</summary>
    public string TalkFile => talkFile;

    /// <summary>True for a call with its own file in talks/.</summary>
    public bool HasOwnFile => talkFile != "";

    /// <summary>The row's number, or the name of its file in talks/ if it has none.</summary>
    public string Id { get; } = (node["ID"] ?? node["id"])?.Scalar ?? talkFile;

    public string Get(string field) => Convert.ToString(Field(field).GetValue(Record), CultureInfo.InvariantCulture)!;

    public void Set(string field, string value, Node? at = null)
    {
        var target = Field(field);
        try
        {
            target.SetValue(Record, Convert.ChangeType(value, target.FieldType, CultureInfo.InvariantCulture));
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            story.Problems.Error(at ?? node, $"{field} must be a number, not \"{value}\"");
        }
    }

    /// <summary>The key for a text that is written in this row.</summary>
    public string TextKey(string field) => $"^{table.Name}_{Id}_{field}";

    FieldInfo Field(string name) => table.Record.GetField(name) ?? throw new MissingFieldException(table.Record.Name, name);
}
