namespace Game;

// From the start of the game to its first scene.
partial class GameManager
{
    const string ForbiddenNamesFile = "flier.txt";      // one name a line
    List<string>? forbiddenNames;

    /// <summary>True once the player has agreed to play: the prologue then offers the note about age limits.</summary>
    public bool isShowAgeTip { get; private set; }

    /// <summary>Creates the central object at the start of the game. The tables load in the background.</summary>
    public static void Begin()
    {
        if (!IsRunning) Create();
    }

    protected override void Started() => Run(ReportDamagedTables());

    /// <summary>Waits until the tables are loaded. If one can't be loaded, shows an error and ends the game.</summary>
    Routine ReportDamagedTables()
    {
        yield return Until(() => dataManager.IsReady || dataManager.Problem is not null);
        if (dataManager.IsReady) yield break;
        var file = dataManager.ProblemFile;
        var message = File.Exists(file) ? "^error_table_damaged" : "^error_table_missing";
        errorWindow.confirmCallback = Stage.Current.Quit;
        errorWindow.Show(I18N.Say(message, file));
    }

    /// <summary>Sets the language that the player chose, or at the first start that of the system.</summary>
    /// <param name="system">The system's language, such as "zh-Hans".</param>
    public static void InitLanguage(string system)
    {
        const int simplifiedChinese = 0, english = 1, traditionalChinese = 2;       // indexes in I18N.Choices
        var systemChoice = system switch
        {
            "zh-Hans" => simplifiedChinese,
            "zh-Hant" => traditionalChinese,
            _ => english,
        };
        var choice = Preferences.Int("language", systemChoice);
        var isValid = choice >= 0 && choice < I18N.Choices.Length;
        if (!isValid) choice = english;
        I18N.instance.setLanguage(I18N.Choices[choice].Code);
        Preferences.Set("language", choice);
    }

    /// <summary>Called when the player agrees to play. The store's age-limit service decides next.</summary>
    public void BeginGame()
    {
        isShowAgeTip = true;
        Delay(1, storeAccountManager.InitSDK);
    }

    /// <summary>Shows the start screen's text for two seconds, unless the player skips it, and opens the first scene.</summary>
    void LoadFirstScene(StoreAccountManager.SuccessType type)
    {
        var mayPlay = type == StoreAccountManager.MayPlay;      // the answer of the store's age-limit service
        if (!mayPlay) return;
        const double readingTime = 2;
        var words = Stage.Current.Scene.Find("VoiceTextCanvasGroup");
        words?.FadeTo(1, 0.2f).With(Eases.Linear);
        var end = Clock.Now + readingTime;
        Run(WaitAndLoad());

        Routine WaitAndLoad()
        {
            yield return Until(() => Clock.Now >= end || StartAniManager.TrySkip());
            Stage.Current.Load("start");
        }
    }

    /// <summary>Ends the game when a minor's play time of today is over.</summary>
    /// <param name="userRemainTime">Seconds until then. They replace those of an earlier call.</param>
    public void AntiAddictionExit(int userRemainTime)
    {
        StopTimers(EndPlayTime);
        Delay(userRemainTime, EndPlayTime);
    }

    /// <summary>Tells a minor that today's play time is over. The game ends when the player confirms this.</summary>
    void EndPlayTime()
    {
        errorWindow.confirmCallback = LogOutAndQuit;
        errorWindow.Show(I18N.Say("^privacy_13"));
    }

    void LogOutAndQuit()
    {
        storeAccountManager.LogOut();
        Stage.Current.Quit();
    }

    /// <summary>True if the text contains a forbidden word.</summary>
    public bool IsContainSensitiveWords(string text)
    {
        forbiddenNames ??= ReadForbiddenNames();
        return text != "" && forbiddenNames.Exists(name => text.Contains(name, StringComparison.Ordinal));
    }

    static List<string> ReadForbiddenNames()
    {
        var path = Path.Combine(Resources.Root, ForbiddenNamesFile);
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
