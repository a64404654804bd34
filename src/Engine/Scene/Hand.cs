namespace Engine;

/// <summary>
/// A hand that presses: on the pointer, or on a key that leads on. What it presses is meant for what was there when it decided: when it came there, or last pressed something.
/// What has come up or been laid bare since hears nothing until the hand has rested.
/// </summary>
sealed class Hand
{
    /// <summary>Seconds of rest, and for how long a hand that doesn't rest is held at most: whoever presses again and again wants it.</summary>
    const double Rest = 1, Longest = 2;

    SceneObject? sees;
    SceneObject[] around = [];      // what holds it
    double changed = double.NegativeInfinity, pressed = double.NegativeInfinity;

    /// <summary>From when on presses count.</summary>
    public double Free { get; private set; }

    /// <summary>It has come to another place, and decides there.</summary>
    public void Come(SceneObject? to)
    {
        Aim(to);
        changed = double.NegativeInfinity;
    }

    /// <summary>It hasn't moved, and this is what a press would reach now. What held the thing that has gone was there, too, and what looks the same is the same: "Back" on the page before.</summary>
    public void Look(SceneObject? now)
    {
        if (now == sees) return;
        if (Array.IndexOf(around, now) < 0 && !IsAlike(sees, now)) changed = Clock.Always;
        Aim(now);
    }

    static bool IsAlike(SceneObject? one, SceneObject? other) => one is not null && other is not null && one.Name == other.Name && Words(one) is not "" and var words && words == Words(other);
    static string Words(SceneObject o) => string.Concat(o.GetBelow<Text>().Select(text => text.Content));

    /// <summary>Trembles from one thing to the next, and hasn't decided anew.</summary>
    public void Aim(SceneObject? at)
    {
        if (at == sees) return;
        (sees, around) = (at, [.. at?.Ancestors() ?? []]);
    }

    /// <summary>It presses.</summary>
    /// <param name="costs">Only a rest will do.</param>
    /// <returns>The press reaches what is there.</returns>
    public bool Press(bool costs = false)
    {
        var now = Clock.Always;
        var isMeant = now >= Math.Max(changed, pressed) + Rest || now >= changed + Longest && !costs;
        pressed = now;
        if (isMeant) changed = double.NegativeInfinity;
        Free = isMeant ? now : costs ? now + Rest : Math.Min(now + Rest, changed + Longest);
        return isMeant;
    }
}
