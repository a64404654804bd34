using Engine;

namespace Game;

// From the start of the game to its first scene.
partial class GameManager
{
    List<string>? antilist;

    /// <summary>The prologue offers the note about the player's age.</summary>
    public bool isShowAgeTip { get; private set; }

    /// <summary>Takes the language that the player chose, at first that of the system.</summary>
    public static void InitLanguage()
    {
        var (language, stored) = Preferences.Int("language", -1) switch
        {
            0 => (LanguageCode.CN, 0),
            2 => (LanguageCode.TC, 2),
            -1 when Stage.Current.Host.Language == "zh-Hans" => (LanguageCode.CN, 0),
            -1 when Stage.Current.Host.Language == "zh-Hant" => (LanguageCode.TC, 2),
            _ => (LanguageCode.EN, 1),
        };
        I18N.instance.setLanguage(language);
        Preferences.Set("language", stored);
    }

    /// <summary>The player agrees to play; the shop's service has to agree as well.</summary>
    public void BeginGame()
    {
        isShowAgeTip = true;
        Delay(1, storeAccountManager.InitSDK);
    }

    void LoadFirstScene(StoreAccountManager.SuccessType type)
    {
        if (type != StoreAccountManager.SuccessType.ADDITION) return;
        Stage.Current.Scene.Find("VoiceTextCanvasGroup")?.FadeTo(1, 0.2f).With(Eases.Linear);
        Delay(2, () => Stage.Current.Load("start"));
    }

    /// <summary>Ends the game when the play time that is left to a young player is over.</summary>
    public void AntiAddictionExit(int userRemainTime) => Delay(userRemainTime, () =>
    {
        errorAgeWindow.confirmCallback = () =>
        {
            storeAccountManager.LogOut();
            Stage.Current.Quit();
        };
        errorAgeWindow.Show(I18N.instance.getValue("^privacy_13"));
    });

    /// <summary>A name that equals or contains a forbidden word.</summary>
    public bool IsContainSensitiveWords(string text)
    {
        antilist ??= ReadWords();
        return text != "" && antilist.Exists(word => text.Contains(word, StringComparison.Ordinal));
    }

    static List<string> ReadWords()
    {
        var path = Path.Combine(Resources.Root, "flier.txt");
        try
        {
            return [.. File.ReadLines(path).Where(line => line != "")];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Write($"The list of forbidden names can't be read: {path} ({error.Message})");
            return [];
        }
    }
}
