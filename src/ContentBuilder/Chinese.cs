using System.Text;

namespace ContentBuilder;

/// <summary>
/// Converts Simplified into Traditional Chinese as written in Taiwan: first characters and words, then Taiwan's own words. The
/// dictionaries are those of the Open Chinese Convert project; our own corrections are applied last and win.
/// </summary>
public static class Chinese
{
    static readonly Lazy<Dictionary<string, string>[]> steps = new(() =>
    [
        LoadDictionary("STCharacters", "STPhrases", "STPhrases_GeneratedFromRegionalPhrases", "OwnPhrases"),
        LoadDictionary("TWVariants", "TWVariantsPhrases", "TWPhrases", "OwnWords"),
    ]);

    const int LongestWord = 16;

    public static string ToTraditional(string simplified)
    {
        var hasChinese = simplified.Any(character => character >= 0x2000);     // or Chinese punctuation
        if (!hasChinese) return simplified;
        var text = simplified;
        foreach (var words in steps.Value) text = ReplaceWords(text, words);
        return text.Replace('“', '「').Replace('”', '」');
    }

    /// <summary>Replaces the longest known word at each position.</summary>
    static string ReplaceWords(string text, Dictionary<string, string> words)
    {
        var knownWords = words.GetAlternateLookup<ReadOnlySpan<char>>();
        var result = new StringBuilder(text.Length);
        for (var position = 0; position < text.Length;)
        {
            var length = Math.Min(LongestWord, text.Length - position);
            string? replacement = null;
            while (length > 0 && !knownWords.TryGetValue(text.AsSpan(position, length), out replacement)) length--;
            if (replacement is null) result.Append(text[position]);
            else result.Append(replacement);
            position += Math.Max(length, 1);
        }
        return result.ToString();
    }

    static Dictionary<string, string> LoadDictionary(params string[] names)
    {
        var words = new Dictionary<string, string>();
        foreach (var name in names)
            foreach (var line in File.ReadLines(Path.Combine(AppContext.BaseDirectory, "Chinese", name + ".txt")))
            {
                // A word, a tab, and its replacements, of which the first is the usual one.
                var parts = line.Split('\t');
                var isWord = parts.Length == 2 && !line.StartsWith('#');
                if (isWord) words[parts[0]] = parts[1].Split(' ')[0];
            }
        return words;
    }
}
