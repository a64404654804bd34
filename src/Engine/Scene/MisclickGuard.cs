namespace Engine;

/// <summary>
/// Ignores a press if its target has appeared only just before: the player was about to press something else.
/// The pointer, the space key and the return key have one guard each.
/// </summary>
/// <param name="isReachable">False for an active object that no
/// longer takes presses, such as a window that is fading out.</param>
sealed class MisclickGuard(Func<SceneObject, bool> isReachable)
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

    static double lastPressOfAnyGuard = double.NegativeInfinity;    // any key or button
    double lastPress = double.NegativeInfinity;                     // of the key or button that this guard is for
    double seriesBegan = double.NegativeInfinity;                   // the series that lastPress belongs to

    SceneObject? aim;                   // what the pointer came to, or what was pressed last
    SceneObject[] aimAncestors = [];    // kept for when the aim has gone
    double lastAimedAt = double.NegativeInfinity;
    SceneObject? acceptedAtOnce;

    /// <summary>Accepts presses on everything that is visible now, because the player has seen it.</summary>
    /// <param name="aim">What the player aims at: the target at the pointer, or the one that was pressed.</param>
    public void AcceptAllVisible(SceneObject? aim)
    {
        this.aim = aim;
        aimAncestors = [.. aim?.Ancestors() ?? []];
        acceptedAtOnce = null;      // needs no exception any more: it is visible like everything else
        lastAimedAt = Clock.AppTime;
    }

    /// <summary>The player has just opened this, so that it can be pressed at once.</summary>
    public void AcceptAtOnce(SceneObject opened) => acceptedAtOnce = opened;

    /// <summary>The player has pressed something else, and isn't only clicking through a call.</summary>
    public void EndSeries() => lastPress = double.NegativeInfinity;

    /// <summary>True if the target lies in what the player aims at, such as a reply that has appeared in a call.</summary>
    public bool IsPartOfAim(SceneObject target) => aim is { Alive: true, ActiveInTree: true } && target.IsIn(aim);

    /// <summary>Notes a press.</summary>
    /// <param name="isIrreversible">True if the player can't undo what the press does.</param>
    /// <returns>True if the press is meant for the target.</returns>
    public bool TryAccept(SceneObject target, bool isIrreversible)
    {
        var isMeant = Clock.AppTime >= AcceptsFrom(target, isIrreversible);
        var beginsSeries = Clock.AppTime - lastPress > SeriesPause;
        if (beginsSeries) seriesBegan = Clock.AppTime;
        lastPress = Clock.AppTime;
        lastPressOfAnyGuard = Clock.AppTime;
        if (isMeant) AcceptAllVisible(aim: target);
        return isMeant;
    }

    /// <summary>The time from which on the target can be pressed, if nothing is pressed until then.</summary>
    public double AcceptsFrom(SceneObject target, bool isIrreversible)
    {
        var visibleSince = Math.Max(target.SwitchedAt, UncoveredAt(target));
        const double always = double.NegativeInfinity;
        var wasSeen = visibleSince < lastAimedAt;       // the player has pressed or aimed at something since it appeared
        if (wasSeen || target == acceptedAtOnce) return always;
        if (isIrreversible) return AcceptsIrreversibleFrom(visibleSince);
        if (ReplacesAim(target)) return always;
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
        var hasInterruptedSeries = seriesBegan < visibleSince && visibleSince - lastPress < SeriesPause;
        var pause = hasInterruptedSeries ? SeriesPause : IgnoreSeconds;
        return Math.Max(visibleSince, lastPressOfAnyGuard) + pause;
    }

    /// <summary>
    /// When the object that the player aimed at has gone, and no longer
    /// covers the target. The windows around it were visible before.
    /// </summary>
    double UncoveredAt(SceneObject target)
    {
        const double never = double.NegativeInfinity;
        if (aim is null || aimAncestors.Contains(target)) return never;
        var hasGone = !aim.Alive || !aim.ActiveInTree;
        if (hasGone) return aim.SwitchedAt;
        return isReachable(aim) ? never : lastAimedAt;
    }

    /// <summary>
    /// True if the target has replaced one that looked the same and that the player aimed at, as when a page is built anew.
    /// </summary>
    bool ReplacesAim(SceneObject target)
    {
        if (aim is null || aim == target || aim.Name != target.Name) return false;
        // One was hidden when the other appeared.
        var secondsBetween = Math.Abs(target.SwitchedAt - aim.SwitchedAt);
        if (secondsBetween >= ReplacementSeconds) return false;
        var look = Look(aim);
        return look != "" && look == Look(target);
    }

    /// <summary>All words and pictures that the object shows.</summary>
    static string Look(SceneObject o)
    {
        return string.Concat(o.GetBelow<Graphic>().Select(LookOf));

        static string LookOf(Graphic part) => part switch
        {
            Text text => text.Content,
            Image image => image.Source,
            _ => "",
        };
    }
}
