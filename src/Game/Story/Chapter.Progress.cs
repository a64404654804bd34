namespace Game;

/// <summary>The points of the story at which a player can go on, in their order within a chapter.</summary>
public enum StoryPoint
{
    Opening,            // a new player sees how the game's world begins
    PreviousFilm,       // the previous chapter has ended, but its last film hasn't been seen
    Start,              // the chapter begins, with its film and its title card
    FirstCall,          // the player has seen the desktop, but the first call isn't over: it rings again
    Case,               // the player has the task
    LastNight,          // the last case is closed, and the night after it comes next
    ChapterEnd,         // the case is closed, and the next chapter follows
    StoryEnd,           // the story is over, and the last case can be played again
}

// How far the player is in the story, and where "Continue" leads. Only this file interprets the saved fields that say so:
// lookupnews, isCourseOver, getMask, isstarttask, islast4 and startTime.
partial class Chapter
{
    /// <summary>The point that the player has reached.</summary>
    public static StoryPoint Reached => ReachedBy(playerdata);

    /// <summary>The point that the player of a save has reached. The first call rings as soon as the desktop opens.</summary>
    public static StoryPoint ReachedBy(PlayerData player)
    {
        var hasHeardFirstCall = player.isstarttask;
        var hasSeenDesktop = player.getMask;
        var isCaseClosed = player.islast4;
        if (hasHeardFirstCall) return StoryPoint.Case;
        if (hasSeenDesktop) return StoryPoint.FirstCall;
        return isCaseClosed ? PointAfterCase(player) : PointBeforeDesktop(player);
    }

    /// <summary>The point of a player who has closed the case.</summary>
    static StoryPoint PointAfterCase(PlayerData player)
    {
        var chapter = Of(player);
        // After the last case, the story's clock is a day ahead until the player has played the night that follows.
        var isNightAhead = player.startTime > chapter.Date;
        if (isNightAhead) return StoryPoint.LastNight;
        return chapter.OpensNextAfterEnd ? StoryPoint.ChapterEnd : StoryPoint.StoryEnd;
    }

    /// <summary>The point of a player who hasn't seen the desktop of the chapter yet.</summary>
    static StoryPoint PointBeforeDesktop(PlayerData player)
    {
        var chapter = Of(player);
        if (chapter.Previous is { } previous)
        {
            // Until the film after the previous chapter was seen, the story's clock shows a day of that chapter.
            var isFilmAhead = previous.LastFilm != "" && player.startTime < chapter.Date;
            return isFilmAhead ? StoryPoint.PreviousFilm : StoryPoint.Start;
        }
        var hasPlayedTutorial = player.isCourseOver == 1;
        var hasSeenOpening = player.lookupnews || hasPlayedTutorial;
        return hasSeenOpening ? StoryPoint.Start : StoryPoint.Opening;
    }

    /// <summary>True while the player has a task: from the end of the chapter's first call until the case is closed.</summary>
    public static bool HasTask => Reached == StoryPoint.Case;

    /// <summary>True if nothing new follows. "Continue" then starts the last case again.</summary>
    public static bool IsStoryFinished => Reached == StoryPoint.StoryEnd;

    /// <summary>Continues the story where the player left it.</summary>
    public static void Continue()
    {
        switch (Reached)
        {
            case StoryPoint.Opening:
                Stage.Current.Load("opening");
                break;
            case StoryPoint.PreviousFilm:
                Stage.Current.Load(Current.Previous!.LastFilm);
                break;
            case StoryPoint.LastNight:
                Stage.Current.Load("caidan");       // the café, where that night begins
                break;
            case StoryPoint.ChapterEnd:
                Current.Close(gameManager.player);
                Continue();     // with the next chapter, which is now the current one
                break;
            case StoryPoint.StoryEnd:
                var hasStarted = StartOver();
                if (!hasStarted) Stage.Current.Load("home");        // the title: no save could be written
                break;
            default:
                Open();
                break;
        }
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

    /// <summary>Loads the desktop of the current chapter. A new chapter begins there with its film and title card.</summary>
    public static void Open()
    {
        gameManager.txt_studio.Object.Active = false;       // only the title shows the studio's name
        gameManager.saveManager.SavePlayerData();
        var isTutorialOver = playerdata.isCourseOver == 1;
        var desktop = isTutorialOver ? "homego" : "homecourse";     // the second is the desktop of the tutorial
        Stage.Current.Load(Current.IsPlayable ? desktop : "tobecontinued");
    }

    /// <summary>Resets the player to the start of a chapter.</summary>
    public static Chapter GoTo(string code)
    {
        var chapter = Find(code) ?? throw new ArgumentException($"There is no chapter \"{code}\".");
        if (chapter.IsTutorial) playerdata.ClearCourse();
        else playerdata.GoToEventID(chapter.Number, isclear: true);     // without clues, letters or answers
        ResetClock();
        return chapter;
    }

    /// <summary>Saves that the player has seen the desktop of this chapter, whose film then doesn't come again.</summary>
    public static void EnterDesktop()
    {
        if (playerdata.getMask) return;
        playerdata.getMask = true;
        ResetClock();
    }

    /// <summary>
    /// Sets the story's clock to the first day of the chapter. The film
    /// or the night after the previous chapter then counts as seen.
    /// </summary>
    public static void ResetClock() => playerdata.startTime = Current.Date;
}
