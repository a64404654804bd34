using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>What the game's code knows by name. Read from its source beside the content; without that every name counts as known.</summary>
public sealed class GameCode
{
    /// <summary>The older windows that need nobody to fill them.</summary>
    static readonly string[] older = ["Dialog/browserBox", "Dialog/surveillanceDialog"];

    readonly HashSet<string> windows, sites, contests, names;

    public GameCode(string content)
    {
        var code = Path.Combine(content, "../src/Game");
        string[] files = Directory.Exists(code) ? Directory.GetFiles(code, "*.cs", SearchOption.AllDirectories) : [];
        HashSet<string> Names(string pattern, IEnumerable<string> where) => [.. where.SelectMany(file => Regex.Matches(File.ReadAllText(file), pattern)).Select(found => found.Groups[1].Value)];
        windows = [.. Names(@"""(\w+/[\w/]+)""", files.Where(file => Path.GetFileName(Path.GetDirectoryName(file)) != "Drawer")), .. older];
        sites = Names(@"""Browser/(\w+)""", files);
        contests = Names(@"class (\w+) : Contest\b", files);
        names = Names(@"\bNamed\(""([a-z ]+)""\)", files);
    }

    /// <summary>By the path of its template, `Dialog/mailLogin`.</summary>
    public bool HasWindow(string path) => windows.Count == older.Length || windows.Contains(path);
    public bool HasSite(string name) => sites.Count == 0 || sites.Contains(name);
    public bool HasContest(string name) => contests.Count == 0 || contests.Contains(name);

    /// <summary>What it calls rows of the story.</summary>
    public IEnumerable<string> RowNames => names;
    public bool HasName(string name) => names.Count == 0 || names.Contains(name);
}
