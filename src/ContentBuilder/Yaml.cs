using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace ContentBuilder;

/// <summary>A value in a YAML file, and its location.</summary>
public sealed class Node
{
    readonly YamlNode yaml;
    readonly Dictionary<string, Node> entries = [];
    readonly List<Node> items = [];
    readonly HashSet<string> requestedKeys = [];       // keys that a reader has asked for
    string? valueError;                            // what the value must be, if a reader couldn't use it

    Node(string file, YamlNode yaml)
    {
        File = file;
        this.yaml = yaml;
        if (yaml is YamlMappingNode map)
            foreach (var (key, value) in map.Children) entries.Add(((YamlScalarNode)key).Value!, new(file, value));
        if (yaml is YamlSequenceNode list)
            foreach (var item in list.Children) items.Add(new(file, item));
    }

    /// <summary>Reads a file; null if it is empty or can't be read, which is reported.</summary>
    public static Node? Read(string root, string path, Problems problems)
    {
        var name = Path.GetRelativePath(root, path).Replace('\\', '/');
        try
        {
            using var reader = new StreamReader(path);
            var stream = new YamlStream();
            stream.Load(reader);
            return stream.Documents.Count == 0 ? null : new(name, stream.Documents[0].RootNode);
        }
        catch (YamlException error)
        {
            problems.Error($"{name}:{error.Start.Line}", error.Message);
            return null;
        }
    }

    public string File { get; }
    public string Location => $"{File}:{yaml.Start.Line}";
    public bool IsList => yaml is YamlSequenceNode;

    /// <summary>The written word or number; null for a map or a list.</summary>
    public string? Scalar => (yaml as YamlScalarNode)?.Value;

    /// <summary>True for a value such as "^c0_loaf_bag", which refers to a text in texts/.</summary>
    public bool IsTextKey => Scalar is ['^', ..];

    /// <summary>True for a word or number that isn't the key of a text.</summary>
    public bool IsPlainWord => Scalar is not null && !IsTextKey;

    public Node? this[string key]
    {
        get
        {
            requestedKeys.Add(key);
            return entries.GetValueOrDefault(key);
        }
    }

    /// <summary>All entries, for readers that accept any key.</summary>
    public IEnumerable<(string Key, Node Value)> Entries
    {
        get
        {
            requestedKeys.UnionWith(entries.Keys);
            return entries.Select(entry => (entry.Key, entry.Value));
        }
    }

    /// <summary>Elements of a list, or values of a map.</summary>
    public IEnumerable<Node> Children => items.Concat(entries.Values);

    /// <summary>The elements of a list; a single thing counts as a list of one.</summary>
    public IEnumerable<Node> Items => IsList ? items : [this];

    /// <summary>Returns the elements of an entry; none if it is left out.</summary>
    public IEnumerable<Node> List(string key) => this[key]?.Items ?? [];

    /// <summary>Returns the word or number that an entry holds; "" if it is left out.</summary>
    public string Word(string key) => this[key]?.Scalar ?? "";

    /// <summary>Returns the number of an entry, or the fallback. ReportUnread reports one outside the limits.</summary>
    public int Number(string key, int fallback, int min = 0, int max = int.MaxValue)
    {
        if (this[key] is not { } entry) return fallback;
        var isNumber = int.TryParse(entry.Scalar, out var number);
        if (isNumber && number >= min && number <= max) return number;
        var limits = "";
        if (max < int.MaxValue) limits = $" from {min} to {max}";
        else if (number < min) limits = $" of at least {min}";      // a word counts as 0 here
        entry.valueError = $"{key} must be a number{limits}";
        return fallback;
    }

    /// <summary>Returns true if an entry is 1; false if it is 0 or left out.</summary>
    public bool Flag(string key)
    {
        if (this[key] is not { } entry) return false;
        if (entry.Scalar is not ("0" or "1")) entry.valueError = $"{key} is 1 for yes or 0 for no";
        return entry.Scalar == "1";
    }

    /// <summary>Reports entries that no reader has asked for: they are misspelt or in the wrong place.</summary>
    public void ReportUnread(Problems problems)
    {
        if (valueError is not null) problems.Error(this, $"{valueError}, not \"{Scalar}\"");
        foreach (var item in items) item.ReportUnread(problems);
        // This node is a single value, or the reader that expected one has reported the error.
        var isReadAsMap = requestedKeys.Count > 0;
        if (!isReadAsMap) return;
        foreach (var (name, entry) in entries)
            if (requestedKeys.Contains(name))
                entry.ReportUnread(problems);
            else if (entry.Scalar == "")        // { en: Yes, sir } has an entry "sir" without a value
                problems.Error(entry, $"a comma cuts off \"{name}\": put the text in quotes");
            else
                problems.Error(entry, $"{name} means nothing here; there is {string.Join(", ", requestedKeys)}");
    }
}

/// <summary>Errors and warnings about the content. Only errors stop the build.</summary>
public sealed class Problems
{
    public List<string> Errors { get; } = [];
    public List<string> Warnings { get; } = [];

    public void Error(string place, string message) => Errors.Add($"{place}: {message}");
    public void Error(Node node, string message) => Error(node.Location, message);
    public void Warning(Node node, string message) => Warnings.Add($"{node.Location}: {message}");
}
