using Engine;

namespace Game;

/// <summary>Offers replies and tells which one the player picks.</summary>
public sealed partial class SelectGroup : Component
{
    Action<int>? picked;
    bool iscanclick;
    internal bool IsOffered => iscanclick && Object.Active;
    double offeredAt;

    /// <summary>As long as they rise.</summary>
    const float RiseSeconds = 0.3f;

    /// <summary>Offers one reply for each key. The picked one's number, from 0, is told after the group has begun to close.</summary>
    public void SetSelect(IReadOnlyList<string> selects, Action<int> callback)
    {
        picked = callback;
        StopTimers(HideSelectGroup);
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

    /// <summary>The player goes on. Where there is nothing to choose, that says the only reply.</summary>
    /// <returns>False when nothing is offered.</returns>
    internal bool GoOn()
    {
        if (!IsOffered) return false;
        if (rows.Count > 1) Object.Nod(); else if (Clock.Now - offeredAt > Input.ReactionTime) Pick(0);     // the player has had time to see it
        return true;
    }

    void Pick(int row)
    {
        if (!iscanclick || Clock.Now - offeredAt < RiseSeconds) return;
        chosenRow = row;
        Close();
        picked?.Invoke(row);
        // Last: the next line of a call silences whatever sounds.
        gameManager.soundManager.PlaySound(Sounds.ReplyChosen);
    }
}
