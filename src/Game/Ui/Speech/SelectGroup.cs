using Engine;

namespace Game;

/// <summary>Offers replies and tells which one the player picks.</summary>
public sealed partial class SelectGroup : Component, IKey
{
    Action<int>? picked;
    bool iscanclick;
    double since;

    /// <summary>A key that comes sooner was meant for the line before.</summary>
    const float Still = 1.2f;

    /// <summary>Nobody reads several replies faster, and the same hand has led the talk on until now.</summary>
    const float Choosing = 1.8f;

    /// <summary>As long as they rise.</summary>
    const float Rising = 0.3f;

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
        since = Clock.Now;
        Open();
        if (rows.Count > 1) Echo.Ask(Object, Choosing);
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
        Shut();
        Delay(1, HideSelectGroup);
    }

    void HideSelectGroup() => Object.Active = false;

    /// <summary>Where there is nothing to choose, the keys that go on in a talk say the only reply.</summary>
    bool IKey.KeyDown(Key key)
    {
        if (key is not (Key.Space or Key.Enter) || !iscanclick || rows.Count != 1) return false;
        if (Clock.Now - since >= Still) Pick(0);
        return true;
    }

    void Pick(int row)
    {
        if (!iscanclick || Clock.Now - since < Rising) return;
        chosen = row;
        Close();
        picked?.Invoke(row);
        // Last: the next line of a call silences whatever sounds.
        gameManager.soundManager.PlaySound(Sounds.ReplyChosen);
    }
}
