namespace Engine;

/// <summary>
/// Ignores a press if its target has appeared only just before: the player was about to press something else.
/// The pointer, the space key and the return key have one guard each.
/// </summary>
/// <param name="isReachable">Whether a press could still reach this object, which is active.</param>
sealed class MisclickGuard(Func<SceneObject, bool> isReachable)
{
    /// <summary>Seconds for which a new target ignores presses, and for how long at most if the player keeps pressing.</summary>
    const double Wait = 1, LongestWait = 2;

    /// <summary>Presses with shorter pauses belong together: the player may be clicking through a call. Such a series has to end before an action that costs something.</summary>
    const double Pause = 3;

    const double AtOnce = 0.1;

    static double lastPress = double.NegativeInfinity;      // of any key or button

    SceneObject? aim;               // what the pointer came to, or what was pressed last
    SceneObject[] around = [];      // its ancestors, also when it has gone
    SceneObject? expected;
    double aimedAt = double.NegativeInfinity;
    double lastOwnPress = double.NegativeInfinity, seriesBegan = double.NegativeInfinity;

    /// <summary>The player aims at this, and has seen all that is visible now.</summary>
    public void Aim(SceneObject? at)
    {
        aim = at;
        around = [.. at?.Ancestors() ?? []];
        expected = null;
        aimedAt = Clock.Always;
    }

    /// <summary>The player has just opened this, so that it can be pressed at once.</summary>
    public void Expect(SceneObject opened) => expected = opened;

    /// <summary>The player has pressed something else, and isn't only clicking through a call.</summary>
    public void EndSeries() => lastOwnPress = double.NegativeInfinity;

    /// <summary>The object lies in the one that the player aims at, such as a reply that has appeared in a call.</summary>
    public bool IsInAim(SceneObject target) => aim is { Alive: true, ActiveInTree: true } && target.IsIn(aim);

    /// <summary>Notes a press.</summary>
    /// <param name="costs">What it would do can't be taken back.</param>
    /// <returns>True if the press is meant for the target.</returns>
    public bool TryAccept(SceneObject target, bool costs)
    {
        var isMeant = Clock.Always >= AcceptsFrom(target, costs);
        if (Clock.Always - lastOwnPress > Pause) seriesBegan = Clock.Always;
        lastOwnPress = lastPress = Clock.Always;
        if (isMeant) Aim(target);
        return isMeant;
    }

    /// <summary>The time from which on the target can be pressed, if nothing is pressed until then.</summary>
    public double AcceptsFrom(SceneObject target, bool costs)
    {
        var visibleSince = Math.Max(target.SwitchedAt, UncoveredAt(target));
        if (visibleSince < aimedAt || target == expected || !costs && ReplacesAim(target)) return double.NegativeInfinity;
        if (!costs) return Math.Min(Math.Max(visibleSince, lastOwnPress) + Wait, visibleSince + LongestWait);
        var isInSeries = seriesBegan < visibleSince && visibleSince - lastOwnPress < Pause;
        return Math.Max(visibleSince, lastPress) + (isInSeries ? Pause : Wait);
    }

    /// <summary>When the object that the player aimed at has gone, and no longer covers the target. The windows around it were visible before.</summary>
    double UncoveredAt(SceneObject target)
    {
        if (aim is null || around.Contains(target)) return double.NegativeInfinity;
        if (!aim.Alive || !aim.ActiveInTree) return aim.SwitchedAt;
        return isReachable(aim) ? double.NegativeInfinity : aimedAt;
    }

    /// <summary>True if the target has taken the place of one that looked the same, such as the way back on a page that is built anew.</summary>
    bool ReplacesAim(SceneObject target) => aim is not null && aim != target && Math.Abs(target.SwitchedAt - aim.SwitchedAt) < AtOnce
        && aim.Name == target.Name && Look(aim) is not "" and var look && look == Look(target);

    static string Look(SceneObject o) => string.Concat(o.GetBelow<Graphic>().Select(part => part is Text text ? text.Content : part is Image image ? image.Source : ""));
}
