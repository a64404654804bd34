using System.Globalization;
using Data;
using Engine;

namespace Game;

public enum LanguageCode { EN, CN, TC, FR, ES, JP, KO, DE }

/// <summary>Every text of the game by its key, in the player's language.</summary>
public sealed class I18N
{
    /// <summary>What the player can choose, in the order in which the settings keep it.</summary>
    public static readonly (string Name, LanguageCode Code)[] Choices = [("简体中文", LanguageCode.CN), ("English", LanguageCode.EN), ("繁體中文", LanguageCode.TC)];

    const string Preference = "game_language";
    static I18N? current;

    readonly List<LanguageCode> languages = [];
    readonly Dictionary<string, string?[]> texts = []; // one place for each language of the file

    /// <summary>Raised after every change of the language.</summary>
    public static event Action<LanguageCode>? OnLanguageChanged;

    /// <summary>Read from the game's data on first use.</summary>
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

    /// <summary>The player reads Chinese, of either script: its marks are wide, its words have no blanks, its voices are others.</summary>
    public static bool IsChinese => instance.gameLang is LanguageCode.CN or LanguageCode.TC;

    public static I18N Load(string path)
    {
        try
        {
            if (Manifest.FirstBad(Path.GetDirectoryName(path)!, Path.GetFileName(path)) is not null) throw new IOException("It isn't as it was installed.");
            return new I18N(File.ReadAllText(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new InvalidDataException($"The game's text file {path} can't be read.\nPlease install the game again. Your saves are safe.\n\n{error.Message}", error);
        }
    }

    /// <param name="file">
    /// Lines of cells with tabs between: first a header that names the languages, then "^key" and one text per language.
    /// </param>
    public I18N(string file)
    {
        var lines = file.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length > 0)
            foreach (var cell in lines[0].Split('\t'))
                if (FindLanguage(cell) is { } language) languages.Add(language);

        foreach (var line in lines)
        {
            if (!line.StartsWith('^')) continue;
            var cells = line.Split('\t');
            var row = new string?[languages.Count];
            for (var i = 0; i < row.Length && i + 1 < cells.Length; i++) row[i] = cells[i + 1].Length > 0 ? cells[i + 1] : " ";
            if (!texts.TryAdd(cells[0], row)) Log.Write(line + "&&&&&&&&&&&the key exists already");
            else if (cells.Length <= languages.Count) Log.Write(line + "&&&&&&&&&&&a language is missing");
        }
        gameLang = FindLanguage(Preferences.Text(Preference)) ?? LanguageCode.EN;
    }

    /// <summary>The text of a key, with {0}, {1}, ... filled in. What is filled in shows as it is, even if it looks like markup.</summary>
    public string getValue(string key, params string[] parameters)
    {
        var column = languages.IndexOf(gameLang);
        var text = column < 0 ? null : texts.GetValueOrDefault(key)?[column];
        if (text is null) return key == "" ? "" : $"Translation missing for {key}";
        text = text.Replace("\\n", "\n");
        if (parameters.Length == 0) return text;
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, [.. parameters.Select(TextLayout.Literal)]);
        }
        catch (FormatException)
        {
            Log.Write($"The text of {key} has wrong placeholders: {text}");
            return text;
        }
    }

    /// <summary>The text of a key that begins with "^", with {0}, {1}, ... filled in; other words as they stand.</summary>
    public static string Say(string keyOrWords, params string[] values) => keyOrWords.StartsWith('^') ? instance.getValue(keyOrWords, values) : keyOrWords;

    /// <summary>Sentences, one after the other; some may be empty.</summary>
    public static string Join(params string[] sentences) => string.Join(IsChinese ? "" : " ", sentences.Where(sentence => sentence != ""));

    /// <summary>Words, one beside the other.</summary>
    public static string List(IEnumerable<string> words) => string.Join(IsChinese ? "、" : ", ", words);

    /// <summary>The text of a key in every language.</summary>
    public IEnumerable<string> InAllLanguages(string key) => texts.GetValueOrDefault(key)?.OfType<string>() ?? [];

    /// <summary>How long a text stays that goes by itself: it has to be noticed, then read. A Chinese character says as much as three letters.</summary>
    public static float ReadingTime(string text) => 1.5f + Say(text).Sum(letter => letter < '\u2E80' ? 1 : 3) / 15f;

    /// <summary>How long a line takes that somebody says without a voice; its letters come at that pace.</summary>
    public static float SpeakingTime(string line) => MathF.Max(2, Say(line).Length * (IsChinese ? 0.16f : 0.06f));

    /// <summary>Whether the player typed this text, in whatever language; blanks around it and capitals don't count.</summary>
    public bool IsText(string key, string typed) => texts.GetValueOrDefault(key)?.Any(text => text?.Trim().Equals(typed.Trim(), StringComparison.OrdinalIgnoreCase) == true) == true;

    /// <summary>What a player typed, made safe to be shown: it is neither looked up as a key nor read as markup.</summary>
    public static string Plain(string typed) => (typed.StartsWith('^') ? "\u2060" : "") + TextLayout.Literal(typed);

    /// <summary>Takes the name of a language, such as "CN".</summary>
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

    static LanguageCode? FindLanguage(string name) =>
        Array.IndexOf(Enum.GetNames<LanguageCode>(), name) is var i and >= 0 ? (LanguageCode)i : null;
}
