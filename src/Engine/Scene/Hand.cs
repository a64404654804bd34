namespace Engine;

/// <summary>
/// A hand that presses: on the pointer, or on a key that leads on. What it presses is meant for what was there when it decided: when it came there, or last pressed something.
/// What has come up or been laid bare since hears nothing until the hand has rested.
/// </summary>
sealed class Hand
{
    /// <summary>Seconds of rest, and for how long a hand that doesn't rest is held at most: whoever presses again and again wants it.</summary>
    const double Rest = 1, Longest = 2;

    SceneObject? sees, saw;         // now, and when it decided
    SceneObject[] around = [];      // what holds it
    double changed = double.NegativeInfinity, pressed = double.NegativeInfinity, refused = double.PositiveInfinity;      // the last ones, and the first of those that weren't meant

    /// <summary>It has come to another place, and decides there.</summary>
    public void Come(SceneObject? to)
    {
        Aim(to);
        Decide();
    }

    void Decide() => (changed, refused) = (double.NegativeInfinity, double.PositiveInfinity);

    /// <summary>It is still there, and this is what a press would reach now.</summary>
    /// <param name="trembles">It has moved a little: nothing has changed but its aim.</param>
    public void Look(SceneObject? now, bool trembles = false)
    {
        if (now == sees) return;
        if (!trembles && !WasThere(now))
        {
            if (double.IsNegativeInfinity(changed)) saw = sees;
            changed = Clock.Always;
        }
        Aim(now);
    }

    /// <summary>What it saw is still there, and has only got something new in it: replies in a call, a card in a chat. The press is for that.</summary>
    public bool SawWhatHolds(SceneObject what) => saw is { Alive: true, ActiveInTree: true } && what.IsIn(saw);

    /// <summary>What held the thing that has gone was there, too, and what says the same, in words or by its sign, is the same: "Back" on the page before.</summary>
    bool WasThere(SceneObject? now) => Array.IndexOf(around, now) >= 0
        || sees is not null && now is not null && sees.Name == now.Name && Says(sees) is not "" and var words && words == Says(now);

    static string Says(SceneObject o) => string.Concat(o.GetBelow<Graphic>().Select(part => part is Text text ? text.Content : part is Image image ? image.Source : ""));

    void Aim(SceneObject? at)
    {
        if (at != sees) (sees, around) = (at, [.. at?.Ancestors() ?? []]);
    }

    /// <summary>From when on a press is meant for what is there.</summary>
    /// <param name="costs">Only a rest will do.</param>
    public double Free(bool costs) => Math.Min(Math.Max(changed, pressed) + Rest, costs ? double.PositiveInfinity : Math.Min(changed, refused) + Longest);

    /// <summary>It presses.</summary>
    /// <returns>The press is meant for what is there.</returns>
    public bool Press(bool costs)
    {
        var isMeant = Clock.Always >= Free(costs);
        pressed = Clock.Always;
        if (isMeant) Decide(); else refused = Math.Min(refused, pressed);
        return isMeant;
    }
}
