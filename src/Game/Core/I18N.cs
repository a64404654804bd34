using System.Globalization;

namespace Game;

public enum LanguageCode { EN, CN, TC, FR, ES, JP, KO, DE }

/// <summary>All texts of the game by key, in the player's language.</summary>
public sealed class I18N
{
    /// <summary>The languages that the player can choose. The settings save the index.</summary>
    public static readonly (string Name, LanguageCode Code)[] Choices =
        [("简体中文", LanguageCode.CN), ("English", LanguageCode.EN), ("繁體中文", LanguageCode.TC)];

    const string Preference = "game_language";
    static readonly string[] languageNames = Enum.GetNames<LanguageCode>();
    static I18N? current;

    /// <summary>The texts by key, with a place for each <see cref="LanguageCode"/>; null where a text is missing.</summary>
    readonly Dictionary<string, string?[]> texts = [];

    /// <summary>Raised after every change of the language.</summary>
    public static event Action<LanguageCode>? OnLanguageChanged;

    /// <summary>The texts, read from the game's data on first use.</summary>
    public static I18N instance
    {
        get => current ??= Load(Path.Combine(Resources.Root, "texts.txt"));
        set => current = value;
    }

    public LanguageCode gameLang
    {
        get;
        private set
        {
            field = value;
            TextLayout.Traditional = value == LanguageCode.TC;
        }
    }

    /// <summary>
    /// True for simplified and traditional Chinese, which have full-width
    /// punctuation, no spaces between words, and Chinese voices.
    /// </summary>
    public static bool IsChinese => instance.gameLang is LanguageCode.CN or LanguageCode.TC;

    /// <summary>Reads the texts from a file. If it is missing or damaged, the error tells the player what to do.</summary>
    public static I18N Load(string path)
    {
        try
        {
            var damagedFile = Manifest.FindDamaged(Path.GetDirectoryName(path)!, ending: Path.GetFileName(path));
            if (damagedFile is not null) throw new IOException("It isn't as it was installed.");
            return new I18N(File.ReadAllText(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            const string advice = "Please install the game again. Your saves are safe.";
            throw new InvalidDataException($"The game's text file {path} can't be read.\n{advice}\n\n{error.Message}", error);
        }
    }

    /// <param name="file">Lines of cells separated by tabs: first a header with "key" and
    /// the names of the languages, then a key such as "^menu" and one text per language.</param>
    public I18N(string file)
    {
        var lines = file.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        var header = lines.FirstOrDefault("");
        LanguageCode[] languages = [.. header.Split('\t').Select(FindLanguage).OfType<LanguageCode>()];     // skips "key"
        foreach (var line in lines.Where(line => line.StartsWith('^'))) AddTexts(line, languages);
        gameLang = FindLanguage(Preferences.Text(Preference)) ?? LanguageCode.EN;
    }

    /// <summary>Adds the texts of a line with a key. The log says if the key exists already, or a language is missing.</summary>
    /// <param name="languages">The language of each cell after the key.</param>
    void AddTexts(string line, LanguageCode[] languages)
    {
        const string separator = "&&&&&&&&&&&";       // in the log, between the line and what is wrong with it
        var cells = line.Split('\t');
        var key = cells[0];
        var words = cells[1..];
        var row = new string?[languageNames.Length];
        for (var i = 0; i < Math.Min(languages.Length, words.Length); i++)
            row[(int)languages[i]] = words[i] == "" ? " " : words[i];       // in this file an empty cell stands for a space
        if (!texts.TryAdd(key, row)) Log.Write(line + separator + "the key exists already");
        else if (words.Length < languages.Length) Log.Write(line + separator + "a language is missing");
    }

    /// <summary>The text of a key, with the parameters instead of {0}, {1}, ... Their markup is shown literally.</summary>
    public string getValue(string key, params string[] parameters)
    {
        var text = texts.GetValueOrDefault(key)?[(int)gameLang];
        if (text is null) return key == "" ? "" : $"Translation missing for {key}";
        text = text.Replace("\\n", "\n");
        if (parameters.Length == 0) return text;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, [.. parameters.Select(TextLayout.EscapeMarkup)]);
        }
        catch (FormatException)
        {
            Log.Write($"The text of {key} has wrong placeholders: {text}");
            return text;
        }
    }

    /// <summary>
    /// The text of a key that begins with "^", with the values in the
    /// places of {0}, {1}, ... Anything else is returned unchanged.
    /// </summary>
    public static string Say(string keyOrWords, params string[] values) =>
        keyOrWords.StartsWith('^') ? instance.getValue(keyOrWords, values) : keyOrWords;

    /// <summary>Joins sentences into one text, with spaces where the language has them. Empty ones are left out.</summary>
    public static string JoinSentences(params string[] sentences) =>
        string.Join(IsChinese ? "" : " ", sentences.Where(sentence => sentence != ""));

    /// <summary>Joins words into a list, separated by the language's comma.</summary>
    public static string JoinWords(IEnumerable<string> words) => string.Join(IsChinese ? "、" : ", ", words);

    /// <summary>The texts of a key in all languages.</summary>
    public IEnumerable<string> InAllLanguages(string key) => texts.GetValueOrDefault(key)?.OfType<string>() ?? [];

    /// <summary>
    /// Seconds that a text stays on screen if it disappears by itself: time to notice
    /// it, and to read it. A Chinese character takes as long as three Latin ones.
    /// </summary>
    public static float ReadingTime(string text)
    {
        const float timeToNotice = 1.5f, lettersPerSecond = 15;
        const char firstChineseCharacter = '\u2E80';
        var letters = Say(text).Sum(character => character < firstChineseCharacter ? 1 : 3);
        return timeToNotice + letters / lettersPerSecond;
    }

    /// <summary>Seconds that a spoken line without a voice takes. Its characters appear at this pace.</summary>
    public static float SpeakingTime(string line)
    {
        const float minSeconds = 2;
        var secondsPerCharacter = IsChinese ? 0.16f : 0.06f;
        return MathF.Max(minSeconds, Say(line).Length * secondsPerCharacter);
    }

    /// <summary>True if the input is this text in any language, ignoring case and surrounding spaces.</summary>
    public bool Matches(string key, string typed) =>
        InAllLanguages(key).Any(text => text.Trim().Equals(typed.Trim(), StringComparison.OrdinalIgnoreCase));

    /// <summary>Escapes what a player typed, so that it is neither looked up as a key nor read as markup.</summary>
    public static string EscapeInput(string typed)
    {
        const string invisibleCharacter = "\u2060";
        var escaped = TextLayout.EscapeMarkup(typed);
        var looksLikeKey = typed.StartsWith('^');
        return looksLikeKey ? invisibleCharacter + escaped : escaped;
    }

    /// <summary>Sets the language by its name, such as "CN".</summary>
    public void setLanguage(string langCode) =>
        setLanguage(FindLanguage(langCode) ?? throw new ArgumentException($"There is no language {langCode}.", nameof(langCode)));

    public void setLanguage(LanguageCode langCode)
    {
        if (!Enum.IsDefined(langCode))
        {
            Log.Write($"Language {langCode} not recognized! Using default language.");
            langCode = LanguageCode.EN;
        }
        gameLang = langCode;
        Preferences.Set(Preference, langCode.ToString());
        OnLanguageChanged?.Invoke(langCode);
    }

    static LanguageCode? FindLanguage(string name)
    {
        var index = Array.IndexOf(languageNames, name);
        return index < 0 ? null : (LanguageCode)index;
    }
}
