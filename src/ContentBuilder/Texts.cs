using System.Text;

namespace ContentBuilder;

/// <summary>A text in all languages. Traditional Chinese is converted from Simplified Chinese unless it is given.</summary>
public sealed class LocalizedText(Node node, string en, string cn, string? tc)
{
    public Node Node => node;
    public string En => en;
    public string Cn => cn;

    /// <summary>The phrase that is marked in this text. It is converted separately, so that it reads as in the clue.</summary>
    public LocalizedText? Phrase { get; set; }

    /// <summary>Traditional Chinese.</summary>
    public string Tc => field ??= tc ?? ConvertCn();

    public string[] InAllLanguages => [En, Cn, Tc];

    string ConvertCn()
    {
        if (Phrase is null or { Cn: "" }) return Chinese.ToTraditional(cn);
        var start = cn.IndexOf(Phrase.Cn, StringComparison.Ordinal);
        if (start < 0) return Chinese.ToTraditional(cn);
        var before = cn[..start];
        var after = cn[(start + Phrase.Cn.Length)..];
        return Chinese.ToTraditional(before) + Phrase.Tc + Chinese.ToTraditional(after);
    }
}

/// <summary>All texts by their key.</summary>
public sealed class Texts(Problems problems)
{
    readonly Dictionary<string, LocalizedText> texts = [];
    readonly List<(Node Node, string Key)> requiredKeys = [];

    public LocalizedText? this[string key] => texts.GetValueOrDefault(key);

    /// <summary>
    /// Defines a text that is written in place, or refers to one in texts/, and returns its key. It can be "^key", a plain word,
    /// { en, cn, tc }, or { text: "^key" } if the entry has more settings.
    /// </summary>
    public string Add(Node node, string key)
    {
        if (node["text"] is { } text)
            return Add(text, key);
        if (node.Scalar is ['^', ..] existing)
        {
            RequireKey(node, existing);
            return existing;
        }
        key = key.ToLowerInvariant();
        Define(key, node);
        return key;
    }

    /// <summary>Records that a text is used, so it must be in texts/.</summary>
    public void RequireKey(Node node, string key) => requiredKeys.Add((node, key));

    /// <summary>Defines a text: a plain word, which is the same in all languages, or { en, cn, tc }.</summary>
    public void Define(string key, Node node)
    {
        var english = node.Scalar ?? node["en"]?.Scalar;
        var chinese = node.Scalar ?? node["cn"]?.Scalar;
        if (english is null || chinese is null)
        {
            problems.Error(node, "a text needs both languages: { en: ..., cn: ... }");
            return;
        }
        var text = new LocalizedText(node, english, chinese, node["tc"]?.Scalar);
        if (!texts.TryAdd(key, text))
            problems.Error(node, $"{key} is already written at {texts[key].Node.Location}");
        CheckPlaceholders(node, english);
        CheckPlaceholders(node, chinese);
    }

    void CheckPlaceholders(Node node, string value)
    {
        try { CompositeFormat.Parse(value); }
        catch (FormatException) { problems.Error(node, $"braces are only for placeholders like {{0}}: {value}"); }
    }

    /// <summary>Reports texts that are used, but not defined.</summary>
    public void Check()
    {
        foreach (var (node, key) in requiredKeys)
            if (!texts.ContainsKey(key))
                problems.Error(node, $"there is no text {key} in texts/");
    }

    /// <summary>The file that the game reads: tab-separated, one column per language; a line break is written as \n.</summary>
    public string ToTable()
    {
        var file = new StringBuilder("key\tCN\tEN\tTC\n");
        foreach (var (key, text) in texts)
            file.Append($"{key}\t{EscapeCell(text.Cn)}\t{EscapeCell(text.En)}\t{EscapeCell(text.Tc)}\n");
        return file.ToString();
    }

    static string EscapeCell(string text) => text.Replace("\r", "").Replace("\n", "\\n").Replace('\t', ' ');
}
