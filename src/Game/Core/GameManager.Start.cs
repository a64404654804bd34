using Engine;

namespace Game;

// From the start of the game to its first scene.
partial class GameManager
{
    List<string>? antilist;

    /// <summary>The prologue offers the note about the player's age.</summary>
    public bool isShowAgeTip { get; private set; }

    /// <summary>Makes the central object for this run; its tables come beside the game.</summary>
    public static void Begin()
    {
        if (!IsRunning) Create();
    }

    /// <summary>A table that can't be read ends the game: nobody shall play half a story.</summary>
    protected override void Started() => Run(ReportDamagedTables());

    Routine ReportDamagedTables()
    {
        yield return Until(() => dataManager.IsReady || dataManager.Problem is not null);
        if (dataManager.IsReady) yield break;
        var file = dataManager.ProblemFile;
        errorWindow.confirmCallback = Stage.Current.Quit;
        errorWindow.Show(I18N.Say(File.Exists(file) ? "^error_table_damaged" : "^error_table_missing", file));
    }

    /// <summary>Takes the language that the player chose, at first that of the system.</summary>
    /// <param name="system">The system's language, such as "zh-Hans".</param>
    public static void InitLanguage(string system)
    {
        const int english = 1;
        var choice = Preferences.Int("language", system switch { "zh-Hans" => 0, "zh-Hant" => 2, _ => english });
        if (choice < 0 || choice >= I18N.Choices.Length) choice = english;
        I18N.instance.setLanguage(I18N.Choices[choice].Code);
        Preferences.Set("language", choice);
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
        var end = Clock.Now + 2;
        Run(Wait());

        Routine Wait()
        {
            yield return Until(() => Clock.Now >= end || StartAniManager.IsKnownAndSkipped());
            Stage.Current.Load("start");
        }
    }

    /// <summary>Ends the game when the play time that is left to a young player is over.</summary>
    public void AntiAddictionExit(int userRemainTime)
    {
        StopTimers(AntiAddictionExit);
        Delay(userRemainTime, AntiAddictionExit);
    }

    void AntiAddictionExit()
    {
        errorWindow.confirmCallback = () =>
        {
            storeAccountManager.LogOut();
            Stage.Current.Quit();
        };
        errorWindow.Show(I18N.Say("^privacy_13"));
    }

    /// <summary>A name that equals or contains a forbidden word.</summary>
    public bool IsContainSensitiveWords(string text)
    {
        antilist ??= ReadForbiddenNames();
        return text != "" && antilist.Exists(word => text.Contains(word, StringComparison.Ordinal));
    }

    static List<string> ReadForbiddenNames()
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
