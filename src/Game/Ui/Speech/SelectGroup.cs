using Engine;

namespace Game;

/// <summary>Offers several replies and reports the one that the player picks.</summary>
public sealed partial class SelectGroup : Component
{
    Action<int>? picked;
    bool iscanclick;
    internal bool IsOffered => iscanclick && Object.Active;
    double offeredAt;

    /// <summary>Clicks within this time after the offer are ignored, because the replies are still moving.</summary>
    const float RiseSeconds = 0.3f;

    /// <summary>
    /// Offers one reply for each key. The callback gets the index of the picked one, after the group has begun to close.
    /// </summary>
    public void SetSelect(IReadOnlyList<string> selects, Action<int> callback)
    {
        picked = callback;
        StopTimers(HideSelectGroup);       // the previous replies may still be fading out
        Object.Active = true;
        Fill(selects);
        ShowSelect();
    }

    public void ShowSelect()
    {
        iscanclick = true;
        offeredAt = Clock.Now;
        ShowRows();
    }

    /// <summary>Closes the group; a second later it is inactive.</summary>
    public void HideSelect()
    {
        if (iscanclick) gameManager.soundManager.PlaySound(Sounds.ReplyChosen);
        Close();
    }

    void Close()
    {
        iscanclick = false;
        FadeRows();
        Delay(1, HideSelectGroup);
    }

    void HideSelectGroup() => Object.Active = false;

    /// <summary>Handles a click that continues the conversation: picks the reply if it is the only one.</summary>
    /// <returns>False if no replies are offered.</returns>
    internal bool TryHandleClick()
    {
        if (!IsOffered) return false;
        if (rows.Count > 1) Object.Pulse();
        else if (Clock.Now - offeredAt > Input.ReactionTime) Pick(0);     // only once the player has seen it
        return true;
    }

    void Pick(int row)
    {
        if (!iscanclick || Clock.Now - offeredAt < RiseSeconds) return;
        chosenRow = row;
        Close();
        picked?.Invoke(row);
        // Last, because the next line of a call stops all sounds.
        gameManager.soundManager.PlaySound(Sounds.ReplyChosen);
    }
}
