using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>What the game's code knows by name. Read from its source beside the content; without that every name counts as known.</summary>
public sealed class GameCode
{
    /// <summary>The older windows that need nobody to fill them.</summary>
    static readonly string[] older = ["Dialog/browserBox", "Dialog/surveillanceDialog"];

    readonly Dictionary<string, HashSet<string>> names = [];

    public GameCode(string content)
    {
        var code = Path.Combine(content, "../src/Game");
        if (!Directory.Exists(code)) return;
        var files = Directory.GetFiles(code, "*.cs", SearchOption.AllDirectories).Select(file => (IsOld: Path.GetFileName(Path.GetDirectoryName(file)) == "Drawer", Text: File.ReadAllText(file))).ToArray();
        var current = files.Where(file => !file.IsOld).ToArray();
        HashSet<string> Names(string pattern, (bool, string Text)[] where) => [.. where.SelectMany(file => Regex.Matches(file.Text, pattern)).SelectMany(found => found.Groups[1].Captures).Select(name => name.Value)];
        names["window"] = [.. Names(@"""(\w+/[\w/]+)""", current), .. older];
        names["site"] = Names(@"""Browser/(\w+)""", files);
        names["contest"] = Names(@"class (\w+) : Contest\b", files);
        names["contest to win"] = Names(@"(?:\bWin\(|Occasion\.Won, )""(\w+)""", current);
        names["listener for"] = Names(@"IListens\.Hear\(string word\)\r?\n    \{(?:(?:(?!\n    \})[^""])*""([^""]*)"")+", current);
        names["row called"] = Names(@"\bNamed\(""([a-z ]+)""\)", files);
    }

    public bool Has(string kind, string name) => names.Count == 0 || names[kind].Contains(name);

    /// <summary>All names of a kind, unless they are too many to be read.</summary>
    public string All(string kind) => names[kind].Count > 30 ? "" : ": " + string.Join(", ", names[kind].Order());
}
