namespace Engine;

/// <summary>
/// Ignores a press if its target has appeared only just before: the player was about to press something else.
/// The pointer, the space key and the return key have one guard each.
/// </summary>
/// <param name="takesPresses">False for an active object that no
/// longer takes presses, such as a window that is fading out.</param>
sealed class MisclickGuard(Func<SceneObject, bool> takesPresses)
{
    /// <summary>Seconds for which a new target ignores presses, and for how long at most if the player keeps pressing.</summary>
    const double IgnoreSeconds = 1, MaxIgnoreSeconds = 2;

    /// <summary>
    /// Presses with shorter pauses belong together: the player may be clicking through
    /// a call. Such a series has to end before an action that can't be undone.
    /// </summary>
    const double SeriesPause = 3;

    /// <summary>A target that appears within this time after another one has gone takes its place.</summary>
    const double ReplacementSeconds = 0.1;

    /// <summary>A time before everything that happens in the game.</summary>
    const double LongAgo = double.NegativeInfinity;

    static double lastPressOfAnyGuard = LongAgo;    // any key or button
    double lastPress = LongAgo;                     // of the key or button that this guard is for
    double seriesBegan = LongAgo;                   // the series that lastPress belongs to

    double allSeenAt = LongAgo;         // the player has seen everything that appeared before this time
    SceneObject? aim;                   // what the pointer came to, or what was pressed last
    SceneObject[] aimAncestors = [];    // kept for when the aim has gone
    SceneObject? openedByPlayer;        // accepts presses at once, although it is new

    /// <summary>Notes that the player has seen everything that is visible now. From now on, presses on it are accepted.</summary>
    /// <param name="aim">What the player aims at: the target at the pointer, or the one that was pressed.</param>
    public void AcceptAllVisible(SceneObject? aim)
    {
        allSeenAt = Clock.AppTime;
        openedByPlayer = null;      // was seen, too, and needs no exception any more
        this.aim = aim;
        aimAncestors = aim is null ? [] : [.. aim.Ancestors()];
    }

    /// <summary>Accepts presses on an object at once, because the player has just opened it and expects it.</summary>
    public void AcceptAtOnce(SceneObject opened) => openedByPlayer = opened;

    /// <summary>Ends the series: a player who also presses another key isn't only clicking through a call.</summary>
    public void EndSeries() => lastPress = LongAgo;

    /// <summary>True if the target lies in what the player aims at, such as a reply that has appeared in a call.</summary>
    public bool IsPartOfAim(SceneObject target) => aim is { ActiveInTree: true } && target.IsIn(aim);

    /// <summary>
    /// Notes a press. Returns false for a misclick: the target has appeared only just before. A press
    /// that is meant shows that the player has seen the screen, so everything visible can be pressed from then on.
    /// </summary>
    /// <param name="isIrreversible">True if the player can't undo what the press does.</param>
    public bool TryAccept(SceneObject target, bool isIrreversible)
    {
        var isMeant = Clock.AppTime >= AcceptsFrom(target, isIrreversible);
        NoteTimeOfPress();
        if (isMeant) AcceptAllVisible(aim: target);
        return isMeant;
    }

    /// <summary>Notes when the player has pressed, and also if this begins a new series of presses.</summary>
    void NoteTimeOfPress()
    {
        var beginsSeries = Clock.AppTime - lastPress > SeriesPause;
        if (beginsSeries) seriesBegan = Clock.AppTime;
        lastPress = Clock.AppTime;
        lastPressOfAnyGuard = Clock.AppTime;
    }

    /// <summary>
    /// The time from which a press on the target is accepted, if nothing is pressed
    /// until then. It is long ago if the player has seen or opened the target.
    /// </summary>
    public double AcceptsFrom(SceneObject target, bool isIrreversible)
    {
        var visibleSince = Math.Max(target.SwitchedAt, UncoveredAt(target));        // it has appeared, or was uncovered
        var wasSeen = visibleSince < allSeenAt;
        if (wasSeen || target == openedByPlayer) return LongAgo;
        if (isIrreversible) return AcceptsIrreversibleFrom(visibleSince);
        if (ReplacesAim(target)) return LongAgo;
        var afterPause = Math.Max(visibleSince, lastPress) + IgnoreSeconds;
        var atTheLatest = visibleSince + MaxIgnoreSeconds;      // for a player who keeps pressing
        return Math.Min(afterPause, atTheLatest);
    }

    /// <summary>
    /// Time from which presses on a target whose action can't be undone are accepted: after a second
    /// without any press; after three if the target appeared while the player was clicking through a call.
    /// </summary>
    double AcceptsIrreversibleFrom(double visibleSince)
    {
        var appearedInSeries = seriesBegan < visibleSince && visibleSince - lastPress < SeriesPause;
        var pause = appearedInSeries ? SeriesPause : IgnoreSeconds;
        return Math.Max(visibleSince, lastPressOfAnyGuard) + pause;
    }

    /// <summary>
    /// Returns since when the target can be seen, if the player aimed at an object that has covered it
    /// until then, and has closed or is fading out. Otherwise nothing has covered it: returns long ago.
    /// </summary>
    double UncoveredAt(SceneObject target)
    {
        var wasAimInTarget = aimAncestors.Contains(target);     // the aim was a part of the target, and hid nothing
        if (aim is null || wasAimInTarget) return LongAgo;
        var isClosed = !aim.ActiveInTree;
        if (isClosed) return aim.SwitchedAt;
        var isFadingOut = !takesPresses(aim);
        return isFadingOut ? allSeenAt : LongAgo;       // when the player aimed at it, it wasn't fading out yet
    }

    /// <summary>True if the target has replaced the aim, which looked the same, as when a page is built anew.</summary>
    bool ReplacesAim(SceneObject target)
    {
        if (aim is null || aim == target || aim.Name != target.Name) return false;
        // A target that replaces the aim appears when the aim is hidden.
        var secondsBetween = Math.Abs(target.SwitchedAt - aim.SwitchedAt);
        if (secondsBetween >= ReplacementSeconds) return false;
        var content = ContentOf(aim);
        return content != "" && content == ContentOf(target);
    }

    /// <summary>All words and pictures that the object shows.</summary>
    static string ContentOf(SceneObject o)
    {
        return string.Concat(o.GetBelow<Graphic>().Select(ContentOfPart));

        static string ContentOfPart(Graphic part) => part switch
        {
            Text text => text.Content,
            Image image => image.Source,
            _ => "",
        };
    }
}
