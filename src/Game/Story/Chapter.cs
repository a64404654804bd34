using Data;
using Engine;

namespace Game;

/// <summary>
/// A chapter of the story. Everything in which chapters differ is a property here, so that no other
/// code asks which chapter is played. Chapters.cs has the values, with a small class for each chapter.
/// </summary>
public partial class Chapter
{
    protected Chapter(string code) => Code = code;

    /// <summary>Such as "110001"; "110000" is the tutorial.</summary>
    public string Code { get; }

    /// <summary>Folder of its voices.</summary>
    public string VoiceBank { get => field ?? "event0" + Code[^1]; private init; }

    /// <summary>Music on the desktop, and in tense moments.</summary>
    public virtual int DeskMusic { get; private init; } = Tracks.Desktop;
    public int TenseMusic { get; private init; } = Tracks.Tense;

    /// <summary>
    /// Picture behind callers at the Night Desk: its window in the chapter's month. The
    /// default is September's, which a borrowed face and recordings also show later.
    /// </summary>
    public virtual string CallRoom { get; private init; } = "Call/110003";

    /// <summary>The film before the title card, or null.</summary>
    public Film? Film { get; private init; }

    /// <summary>True if the player is asked before the chapter whether to underline clues.</summary>
    public bool OffersToUnderline { get; private init; }

    /// <summary>True if the previous music resumes after a track that plays once.</summary>
    public bool ResumesMusic { get; private init; } = true;

    /// <summary>
    /// True if the case can be handed in again, because its end sends the player back when something is missing.
    /// </summary>
    public bool CanHandInAgain { get; private init; }

    /// <summary>True if the desktop has an evidence box for the live show and the hunt.</summary>
    public bool HasLiveRoom { get; private init; }

    /// <summary>Key of the text with the day and place, shown on the pause menu and the result.</summary>
    public virtual string DayKey => Row.event_date;

    /// <summary>Key of the question before the case is handed in; "" if it needn't be asked.</summary>
    public virtual string HandInQuestion => "^tijiaotip01";

    /// <summary>Key of the label on the button that hands in the case.</summary>
    public virtual string HandInLabel => "^submit_case";

    /// <summary>Id of the letter that the player has to receive before the case can really end; "" if there is none.</summary>
    public virtual string MailBeforeEnd => "";

    /// <summary>True while the tiny lamp at the edge of the desktop spies on the player.</summary>
    public virtual bool IsWiretapped => false;

    /// <summary>
    /// True if callers from the Night Desk know what the player does. They then comment on a failed phone talk or break-in.
    /// </summary>
    public virtual bool CallerHearsPlayer => true;

    /// <summary>True while it is too early to hand in the case, because <see cref="MailBeforeEnd"/> hasn't arrived.</summary>
    public bool EndsTooSoon
    {
        get
        {
            if (MailBeforeEnd == "") return false;
            var hasArrived = playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(MailBeforeEnd) == true;
            return !hasArrived;
        }
    }

    /// <summary>Id of the newspaper cutting beside the result, with the news of the next morning; "" for none.</summary>
    public virtual string NewsCutting => "";

    /// <summary>Scene of the film after the case is closed and saved; "" for none.</summary>
    public string LastFilm { get; private init; } = "";

    /// <summary>True if pages known from an earlier chapter show newer posts.</summary>
    public bool HasNewerPosts { get; private init; }

    /// <summary>The accounts on Toothbook into which the player can log in.</summary>
    public IEnumerable<Account> ToothbookAccounts => Row.tbnum.Ids().Select(id => Tables.Accounts[id]);

    /// <summary>
    /// Key of the hint to a password that no note contains. The player
    /// types it on a keypad beside the login. "" if there is none.
    /// </summary>
    public string PasswordHint { get; private init; } = "";

    /// <summary>True if "Continue" opens the next chapter after this one has ended.</summary>
    public bool OpensNextAfterEnd { get; private init; }

    /// <summary>True if reaching this chapter unlocks all that follow.</summary>
    public bool UnlocksFollowing { get; private init; }

    /// <summary>True for the tutorial, where some functions of the desktop aren't available yet.</summary>
    public bool IsTutorial => this is ThreeNights;

    /// <summary>True once the player can use the disguise.</summary>
    public virtual bool AllowsDisguise => true;

    /// <summary>Its row in the table of chapters.</summary>
    public ChapterRow Row => Tables.Chapters[Code];

    /// <summary>The achievement for finding all clues; "" for none.</summary>
    public string Achievement => IsTutorial ? "" : "event0" + Code[^1];

    /// <summary>True if the chapter can be played to its end. Otherwise "to be continued" is shown.</summary>
    public bool IsPlayable => LastQuestion != "";

    /// <summary>True once the case has been handed in and only the result remains.</summary>
    public bool IsClosed => !CanHandInAgain && playerdata.IsMissionComplete(LastQuestion);

    /// <summary>Id of the question that is completed by closing the case; "" if the chapter has no end yet.</summary>
    string LastQuestion => gameManager.dataManager.GetLastMissionItem(Code);

    /// <summary>True while the player is working on the case.</summary>
    public bool IsUnderWay => this == Current && playerdata.isstarttask;

    /// <summary>Date in the story when the chapter starts, Unix milliseconds.</summary>
    public long Date => long.Parse(Row.date);

    /// <summary>Its number in the player's progress, from 1.</summary>
    public int Number => int.Parse(Tables.ChaptersByNumber.First(row => row.Value.eventid.ToString() == Code).Key);

    // --- the end of the case -----------------------------------------------------------------------------------

    /// <summary>Hands in the case. The chapter's rules can put something before the result, such as a last call.</summary>
    public virtual void HandIn(HomeScene home)
    {
        var beforeResult = Consequences.For(StoryEvent.HandIn);
        if (beforeResult.Length > 0) Consequences.Do(beforeResult);
        else home.notebook.StartCloseAllDialog();       // shows the result when all windows are closed
    }

    /// <summary>True if the result shows this answer; otherwise it is blacked out.</summary>
    /// <param name="goal">Id of the question, whose answer can have several lines.</param>
    /// <param name="clue">Id of the clue on which the line is based; "0" if it is always known.</param>
    public virtual bool RevealsAnswer(uint goal, int line, string clue) => clue == "0" || playerdata.itemlist.Contains(clue);

    /// <summary>Updates the chapter's records, and unlocks its achievement if all clues were found.</summary>
    public void SaveRecord()
    {
        var found = Clue.OwnedCount;
        var storyMilliseconds = playerdata.endTime;     // despite its name, the time in the story since the chapter began
        var storyMinutes = storyMilliseconds / 60_000;
        gameManager.player.RefreshLevel(found.ToString(), storyMinutes.ToString());
        if (found >= Row.number && Achievement != "") gameManager.UnlockAchievements(Achievement);
    }

    /// <summary>Closes the case and opens the scene between chapters, where the player can save.</summary>
    public void End()
    {
        Close(gameManager.player);
        Stage.Current.Load("interval");
    }

    /// <summary>Closes the case: resets what belongs to this chapter, and goes on to the next.</summary>
    public virtual void Close(Player player) => player.AddEventID(isadd: true);

    /// <summary>Goes on to the next chapter if "Continue" opens that one after this.</summary>
    public void ContinueAfterEnd(Player player)
    {
        if (OpensNextAfterEnd) player.AddEventID(isadd: true);
    }

    // --- all chapters ------------------------------------------------------------------------------------------

    /// <summary>The chapter being played.</summary>
    public static Chapter Current => Find(gameManager.player.GetEventId())!;

    /// <summary>The chapter before the current one, or null.</summary>
    public static Chapter? Previous => all.ElementAtOrDefault(Array.IndexOf(all, Current) - 1);

    /// <summary>All chapters in order.</summary>
    public static IReadOnlyList<Chapter> All => all;

    public static Chapter? Find(string code) => Array.Find(all, chapter => chapter.Code == code);

    /// <summary>
    /// True if the last case is closed, but the night after it hasn't been played. The clock in the story tells which.
    /// </summary>
    public static bool IsLastNightAhead => playerdata.islast4 && playerdata.startTime > Current.Date;

    /// <summary>
    /// True if the last case is closed and the night after it was played. "Continue" then starts that case again.
    /// </summary>
    public static bool IsStoryFinished => playerdata.islast4 && !IsLastNightAhead && !Current.OpensNextAfterEnd;

    // --- going on with the story -------------------------------------------------------------------------------

    /// <summary>
    /// Continues the story where the player left it. If a chapter has just ended,
    /// its last film comes first. If the story is over, the last case starts again.
    /// </summary>
    public static void Continue()
    {
        if (IsLastNightAhead)
        {
            Stage.Current.Load("caidan");       // the café, where that night begins
            return;
        }
        if (IsStoryFinished)
        {
            var hasStarted = StartOver();
            if (!hasStarted) Stage.Current.Load("home");        // the title, because the finished story couldn't be saved first
            return;
        }
        var wasOnDesktop = playerdata.getMask;
        // After the end of a chapter, the story's clock shows that chapter's date until the next one begins.
        var isClockBehind = playerdata.startTime < Current.Date;
        var hasPreviousJustEnded = isClockBehind && !wasOnDesktop;
        var lastFilm = Previous?.LastFilm ?? "";
        if (hasPreviousJustEnded && lastFilm != "") Stage.Current.Load(lastFilm);
        else Open();
    }

    /// <summary>
    /// Keeps the current state as a save under "Load", and starts the current
    /// chapter again. Returns false, without a change, if it can't be saved.
    /// </summary>
    public static bool StartOver()
    {
        if (!gameManager.saveManager.ReplacePlayer(() => GoTo(Current.Code))) return false;
        Open();
        return true;
    }

    /// <summary>Opens the desktop of the current chapter, which begins with the chapter's title card.</summary>
    public static void Open()
    {
        gameManager.txt_studio.Object.Active = false;       // only the title shows the studio's name
        gameManager.saveManager.SavePlayerData();
        var isTutorialOver = playerdata.isCourseOver == 1;
        var desktop = isTutorialOver ? "homego" : "homecourse";
        Stage.Current.Load(Current.IsPlayable ? desktop : "tobecontinued");
    }

    /// <summary>Resets the player to the start of a chapter.</summary>
    public static Chapter GoTo(string code)
    {
        var chapter = Find(code) ?? throw new ArgumentException($"There is no chapter \"{code}\".");
        if (chapter.IsTutorial) playerdata.ClearCourse();
        else playerdata.GoToEventID(chapter.Number, isclear: true);     // resets what belongs to a single chapter
        // Sets the story's clock to the first day of the chapter. If it showed an earlier day, Continue
        // would assume that the previous chapter has just ended, and show the last film of that chapter.
        playerdata.startTime = chapter.Date;
        return chapter;
    }
}
