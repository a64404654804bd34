namespace Game;

/// <summary>
/// Marks one entry of a menu. The arrow keys and the pointer move the mark, and Enter presses the marked entry.
/// </summary>
sealed class MenuKeys : Component, IKey
{
    Button? marked;
    Vector2 lastPointer;

    /// <summary>The entries that can be chosen now, from top to bottom.</summary>
    Button[] Entries => [.. Object.Children.Select(o => o.Get<Button>()).OfType<Button>().Where(IsOffered)];

    static bool IsOffered(Button entry) => entry is { Interactable: true, Object.Active: true };

    protected override void Enabled() => lastPointer = Stage.Current.Input.Pixel;

    /// <summary>Marks the first entry when the menu has opened, and when the marked one can no longer be chosen.</summary>
    protected override void Frame()
    {
        var isMarkMissing = marked is null || !IsOffered(marked);
        if (isMarkMissing && Entries is [var first, ..]) Mark(first);
    }

    bool IKey.Takes(Key key)
    {
        var isMenuKey = key is Key.Up or Key.Down or Key.Enter;
        return isMenuKey && Object.InteractableInTree;
    }

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Enter) marked?.Press();
        else MoveMark(key == Key.Up ? -1 : 1);
    }

    /// <summary>Moves the mark down, or up for a negative number. At the first and last entry it stays.</summary>
    void MoveMark(int steps)
    {
        var entries = Entries;
        var next = Array.IndexOf(entries, marked) + steps;
        Mark(entries[Math.Clamp(next, 0, entries.Length - 1)]);
    }

    void Mark(Button entry)
    {
        if (marked is not null) marked.IsHighlighted = false;
        marked = entry;
        marked.IsHighlighted = true;
    }

    /// <summary>
    /// Marks the entry under the pointer, but only if the pointer has moved: when an entry
    /// appears under a resting pointer, the mark stays on the entry that the player chose by keys.
    /// </summary>
    internal void FollowPointer(Button entry)
    {
        var pointer = Stage.Current.Input.Pixel;
        var hasMoved = pointer != lastPointer;
        if (!hasMoved || !IsOffered(entry)) return;
        lastPointer = pointer;
        Mark(entry);
    }
}

/// <summary>Tells the menu when the pointer comes to this entry.</summary>
sealed class MenuEntry : Component, IEnter
{
    void IEnter.PointerEnter() => Object.GetAbove<MenuKeys>()!.FollowPointer(Object.Get<Button>()!);
}
