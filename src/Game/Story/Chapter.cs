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

    /// <summary>True if the case can be handed in again, because its end sends the player back if something is missing.</summary>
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

    /// <summary>The servers and telephones that the player can break into.</summary>
    public IReadOnlyList<TargetRow> Targets => gameManager.dataManager.GetAll33Items(Code);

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

    /// <summary>Number of clues in the chapter.</summary>
    public int ClueCount => Row.number;

    /// <summary>The achievement for finding all clues; "" for none.</summary>
    public string Achievement => IsTutorial ? "" : "event0" + Code[^1];

    /// <summary>True if the chapter can be played to its end. Otherwise "to be continued" is shown.</summary>
    public bool IsPlayable => LastQuestion != "";

    /// <summary>True once the case has been handed in for good and only the result remains.</summary>
    public bool IsClosed => !CanHandInAgain && playerdata.IsMissionComplete(LastQuestion);

    /// <summary>Id of the question that is completed by closing the case; "" if the chapter has no end yet.</summary>
    string LastQuestion => gameManager.dataManager.GetLastMissionItem(Code);

    /// <summary>True while the player is working on the case.</summary>
    public bool IsUnderWay => this == Current && HasTask;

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
        else home.CaseEvidence.EndChapter();       // shows the result when all windows are closed
    }

    /// <summary>True if the result shows this answer; otherwise it is blacked out.</summary>
    /// <param name="goal">Id of the question, whose answer can have several lines.</param>
    /// <param name="clue">Id of the clue on which the line is based; "0" if it is always known.</param>
    public virtual bool RevealsAnswer(uint goal, int line, string clue) => clue == "0" || playerdata.itemlist.Contains(clue);

    /// <summary>Updates the chapter's records, and unlocks its achievement if all clues were found.</summary>
    public void SaveRecord()
    {
        var found = Clue.OwnedCount;
        var storyMinutes = playerdata.endTime / 60_000;     // endTime is a duration: the story's time since the chapter began
        gameManager.player.RefreshLevel(found.ToString(), storyMinutes.ToString());
        if (found >= ClueCount && Achievement != "") gameManager.UnlockAchievements(Achievement);
    }

    /// <summary>Closes the case and opens the scene between chapters, where the player can save.</summary>
    public void End()
    {
        Close(gameManager.player);
        Stage.Current.Load("interval");
    }

    /// <summary>Closes the case: resets what belongs to this chapter, and goes on to the next.</summary>
    public virtual void Close(Player player) => player.AddEventID(isadd: true);

    // --- all chapters ------------------------------------------------------------------------------------------

    /// <summary>The chapter being played.</summary>
    public static Chapter Current => Of(playerdata);

    /// <summary>The chapter that a player has reached.</summary>
    static Chapter Of(PlayerData player) => Find(gameManager.player.GetEventId(player))!;

    /// <summary>The chapter before this one, or null.</summary>
    Chapter? Previous => all.ElementAtOrDefault(Array.IndexOf(all, this) - 1);

    /// <summary>All chapters in order.</summary>
    public static IReadOnlyList<Chapter> All => all;

    public static Chapter? Find(string code) => Array.Find(all, chapter => chapter.Code == code);
}
