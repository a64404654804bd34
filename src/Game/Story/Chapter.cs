using Data;
using Engine;

namespace Game;

/// <summary>
/// A chapter of the story, and all in which chapters differ: whoever would ask "is this chapter 3?" asks for a property of it.
/// The differences stand in Chapters.cs, a small class each.
/// </summary>
public partial class Chapter
{
    protected Chapter(string code) => Code = code;

    /// <summary>Such as "110001". "110000" is the tutorial.</summary>
    public string Code { get; }

    /// <summary>The bank of its spoken lines.</summary>
    public string Voices { get => field ?? "event0" + Code[^1]; private init; }

    /// <summary>What plays on the desktop, and in tense moments.</summary>
    public virtual int DeskMusic { get; private init; } = Tracks.Desktop;
    public int TenseMusic { get; private init; } = Tracks.Tense;

    /// <summary>What is seen behind whoever rings from the Night Desk: its window, in that month. A borrowed face and a recording know only September's.</summary>
    public virtual string CallRoom { get; private init; } = "Call/110003";

    /// <summary>What is shown before its title card; null for none.</summary>
    public Film? Film { get; private init; }

    /// <summary>Its caller asks first whether what matters shall be underlined.</summary>
    public bool OffersToUnderline { get; private init; }

    /// <summary>After a piece that plays once, the music before it comes back.</summary>
    public bool MusicReturns { get; private init; } = true;

    /// <summary>The case can be handed in again: its end sends the player back when something is missing.</summary>
    public bool HandsInAgain { get; private init; }

    /// <summary>It has an evidence box for what people wish for on air, and for the hunt.</summary>
    public bool HasLiveRoom { get; private init; }

    /// <summary>Key of the day and the place that stand over it, for whoever is in the middle of it.</summary>
    public virtual string Day => Row.event_date;

    /// <summary>What the player is asked before the case is handed in; "" when that has been decided.</summary>
    public virtual string HandInQuestion => "^tijiaotip01";

    /// <summary>What the button says that hands in the case. It may lead on afterwards.</summary>
    public virtual string HandInWords => "^submit_case";

    /// <summary>The letter without which the end of the case is false.</summary>
    public virtual string LastMail => "";

    /// <summary>Something in the tiny lamp at the edge of the desk reads along.</summary>
    public virtual bool IsListenedTo => false;

    /// <summary>Whoever rings from the Night Desk hears what the player does, and has something to say when a talk or a break-in goes wrong.</summary>
    public virtual bool HearsPlayer => true;

    /// <summary>Without that letter the case is closed too soon, and nobody has seen what is behind it.</summary>
    public bool EndIsFalse => LastMail != "" && playerdata.Mailbox(HomeScene.OwnMailbox)?.ContainsKey(LastMail) != true;

    /// <summary>News of the next morning, cut out of the paper and pinned beside the result.</summary>
    public virtual string Cutting => "";

    /// <summary>The scene of a last film, when the case is closed and a save kept.</summary>
    public string LastFilm { get; private init; } = "";

    /// <summary>Pages that were seen in an earlier case show what has been posted since.</summary>
    public bool PagesHaveGoneOn { get; private init; }

    /// <summary>Key of the hint to a password that stands on no note: it is typed on keys beside the login.</summary>
    public string PasswordHint { get; private init; } = "";

    /// <summary>Once it is closed, "Continue" opens the next one.</summary>
    public bool OpensNextAfterEnd { get; private init; }

    /// <summary>Whoever has reached it can choose all that follow.</summary>
    public bool OpensTheRest { get; private init; }

    /// <summary>The first steps at the desk: some habits come later.</summary>
    public bool IsTutorial => this is ThreeNights;

    /// <summary>The player knows enough to borrow somebody's face.</summary>
    public virtual bool KnowsAFace => true;

    /// <summary>Its row in the table of chapters.</summary>
    public DATA11 Row => gameManager.dataManager.dic11[Code];

    /// <summary>What the player earns with all its clues.</summary>
    public string Achievement => IsTutorial ? "" : "event0" + Code[^1];

    /// <summary>It can be played to its end; where the story isn't written yet, it will be continued.</summary>
    public bool HasStory => gameManager.dataManager.GetLastMissionItem(Code) != "";

    /// <summary>The case has been handed in; only the result remains.</summary>
    public bool IsClosed => !HandsInAgain && playerdata.missionlist.GetValueOrDefault(gameManager.dataManager.GetLastMissionItem(Code)) == "1";

    /// <summary>The player is in the middle of it.</summary>
    public bool IsUnderWay => this == Current && playerdata.isstarttask;

    /// <summary>When its clock starts.</summary>
    public long Date => long.Parse(Row.date);

    /// <summary>Its number in the player's progress, from 1.</summary>
    public int Number => int.Parse(gameManager.dataManager.dic0.First(row => row.Value.eventid.ToString() == Code).Key);

    /// <summary>The player hands in the case. Its rules may say what comes before the result, such as a last call.</summary>
    public virtual void HandIn(HomeScene home)
    {
        if (Consequences.Of(Occasion.HandIn) is { Length: > 0 } last) Consequences.Do(last);
        else home.notebook.StartCloseAllDialog();
    }

    /// <summary>Whether the result tells an answer or blacks it out.</summary>
    /// <param name="goal">The question, and which line of its answer.</param>
    /// <param name="clue">Behind the answer; "0" when everybody knows.</param>
    public virtual bool Knows(uint goal, int line, string clue) => clue == "0" || playerdata.itemlist.Contains(clue);

    /// <summary>The case is over: what the player has reached is kept, wherever it ends.</summary>
    public void KeepRecord()
    {
        var found = Clue.Found;
        gameManager.player.RefreshLevel(found.ToString(), (playerdata.endTime / 60000).ToString());
        if (found >= Row.number && Achievement != "") gameManager.UnlockAchievements(Achievement);
    }

    /// <summary>Closes the case for good, once: then a save can be kept, and the story goes on.</summary>
    public void End()
    {
        Close(gameManager.player);
        Stage.Current.Load("interval");
    }

    /// <summary>The case is closed: the player goes on to the next chapter, with nothing left of this one.</summary>
    public virtual void Close(Player player) => player.AddEventID(true);

    /// <summary>The player continues after the chapter's end.</summary>
    public void ContinueAfterEnd(Player player)
    {
        if (OpensNextAfterEnd) player.AddEventID(true);
    }

    /// <summary>The chapter being played.</summary>
    public static Chapter Current => Find(gameManager.player.GetEventId())!;

    /// <summary>The one before it; null at the beginning.</summary>
    public static Chapter? Previous => all.ElementAtOrDefault(Array.IndexOf(all, Current) - 1);

    /// <summary>All of them, in their order.</summary>
    public static IReadOnlyList<Chapter> All => all;

    public static Chapter? Find(string code) => Array.Find(all, chapter => chapter.Code == code);

    /// <summary>The last case is closed, and the night after it is still to come: the clock shows it.</summary>
    public static bool EndsLater => playerdata.islast4 && playerdata.startTime > Current.Date;

    /// <summary>The last case is closed, and the night after it has been seen: whoever goes on plays that case afresh.</summary>
    public static bool StoryIsTold => playerdata.islast4 && !EndsLater && !Current.OpensNextAfterEnd;

    /// <summary>The player goes on with the story. Whoever has just closed a chapter, even if that was the evening before, sees its last film first.</summary>
    public static void Continue()
    {
        var isBefore = !playerdata.getMask && playerdata.startTime < Current.Date;      // the clock still shows the other chapter
        if (EndsLater) Stage.Current.Load("caidan");
        else if (StoryIsTold)
        {
            if (!StartOver()) Stage.Current.Load("home");
        }
        else if (isBefore && Previous?.LastFilm is { Length: > 0 } film) Stage.Current.Load(film);
        else Open();
    }

    /// <summary>The player plays the current chapter again from its beginning. False, and nothing happens, when what was played can't be kept.</summary>
    public static bool StartOver()
    {
        if (!gameManager.saveManager.Replace(() => GoTo(Current.Code))) return false;
        Open();
        return true;
    }

    /// <summary>Opens the current chapter: its title card, and then its desktop.</summary>
    public static void Open()
    {
        gameManager.txt_studio.Object.Active = false;
        gameManager.saveManager.SavePlayerData();
        Stage.Current.Load(!Current.HasStory ? "tobecontinued" : playerdata.isCourseOver == 1 ? "homego" : "homecourse");
    }

    /// <summary>Starts the chapter afresh: nothing of another case is left, and only the tutorial teaches.</summary>
    public static Chapter GoTo(string code)
    {
        var chapter = Find(code) ?? throw new ArgumentException($"There is no chapter \"{code}\".");
        if (chapter.IsTutorial) playerdata.ClearCourse(); else playerdata.GoToEventID(chapter.Number, true);
        playerdata.startTime = chapter.Date;        // no other case has just ended: its last film doesn't come
        return chapter;
    }
}
