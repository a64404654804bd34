using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace ContentBuilder;

/// <summary>Something a writer wrote, and where.</summary>
public sealed class Node(string file, YamlNode yaml)
{
    readonly Dictionary<string, Node> entries = yaml is YamlMappingNode map ? map.Children.ToDictionary(entry => ((YamlScalarNode)entry.Key).Value!, entry => new Node(file, entry.Value)) : [];
    readonly Node[] items = yaml is YamlSequenceNode list ? [.. list.Children.Select(child => new Node(file, child))] : [];
    readonly HashSet<string> requestedKeys = [];       // the names that somebody has asked for
    string? valueError;                            // what somebody has looked for here, and there is none

    public string File => file;
    public string Location => $"{file}:{yaml.Start.Line}";
    public bool IsList => yaml is YamlSequenceNode;

    /// <summary>The written word or number; null for a map or a list.</summary>
    public string? Scalar => (yaml as YamlScalarNode)?.Value;

    public Node? this[string key]
    {
        get
        {
            requestedKeys.Add(key);
            return entries.GetValueOrDefault(key);
        }
    }

    /// <summary>All entries, for whoever knows what to do with any name.</summary>
    public IEnumerable<(string Key, Node Value)> Entries
    {
        get
        {
            requestedKeys.UnionWith(entries.Keys);
            return entries.Select(entry => (entry.Key, entry.Value));
        }
    }

    /// <summary>Everything that stands in it.</summary>
    public IEnumerable<Node> Children => items.Concat(entries.Values);

    /// <summary>The elements of a list; a single thing counts as a list of one.</summary>
    public IEnumerable<Node> Items => IsList ? items : [this];

    /// <summary>Once all is read: whatever nobody has asked for is misspelt, or stands in the wrong place.</summary>
    public void ReportUnread(Problems problems)
    {
        if (valueError is not null) problems.Error(this, $"{valueError}, not \"{Scalar}\"");
        foreach (var item in items)
            item.ReportUnread(problems);
        if (requestedKeys.Count == 0) return;          // what holds it was a mistake already
        foreach (var (name, entry) in entries)
            if (requestedKeys.Contains(name)) entry.ReportUnread(problems);
            else if (entry.Scalar == "") problems.Error(entry, $"a comma cuts off \"{name}\": put the text in quotes");
            else problems.Error(entry, $"{name} means nothing here; there is {string.Join(", ", requestedKeys)}");
    }

    /// <summary>The elements of an entry; none when it is left out.</summary>
    public IEnumerable<Node> List(string key) => this[key]?.Items ?? [];

    /// <summary>The whole number of an entry, or another when there is none. One that the game could do nothing with is a mistake.</summary>
    public int Number(string key, int fallback, int min = 0, int max = int.MaxValue)
    {
        if (this[key] is not { } entry) return fallback;
        if (int.TryParse(entry.Scalar, out var number) && number >= min && number <= max) return number;
        entry.valueError = $"{key} must be a number" + (max < int.MaxValue ? $" from {min} to {max}" : number < min ? $" of at least {min}" : "");
        return fallback;
    }

    /// <summary>Is it so? 1 says yes; 0 says no, and so does leaving it out.</summary>
    public bool Flag(string key)
    {
        if (this[key] is { Scalar: not ("0" or "1") } given) given.valueError = $"{key} is 1 for yes or 0 for no";
        return this[key]?.Scalar == "1";
    }

    /// <summary>Reads a file; null when it is empty or can't be read, which is reported.</summary>
    public static Node? Read(string root, string path, Problems problems)
    {
        var name = System.IO.Path.GetRelativePath(root, path).Replace('\\', '/');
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
}

/// <summary>What is wrong with the content. Errors stop the build, warnings don't.</summary>
public sealed class Problems
{
    public List<string> Errors { get; } = [];
    public List<string> Warnings { get; } = [];

    public void Error(string place, string message) => Errors.Add($"{place}: {message}");
    public void Error(Node node, string message) => Error(node.Location, message);
    public void Warning(Node node, string message) => Warnings.Add($"{node.Location}: {message}");
}
