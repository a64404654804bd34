using Data;
using Engine;

namespace Game;

/// <summary>The tab of a person in the evidence box, with name and face. A click shows the person's notes.</summary>
public sealed partial class NoteTab : Component, IClick, IEnter, IExit
{
    const float ChangeTime = 0.2f;

    ItemBox ownitembox = null!;
    PersonRow data_31 = null!;
    bool haveRealName, haveRealAvatar, haveWhiteAvatar;

    public NotePanel notePanel = null!;
    public bool isselected { get; private set; }
    public string playerid => data_31.ID.ToString();

    /// <summary>Shows this person's notes, unless another person's notes are still sliding in.</summary>
    public void Click()
    {
        if (ownitembox.iscanchangetab) Select();
    }

    /// <param name="atOnce">True if the box isn't visible, so that nothing has to be animated.</param>
    internal void Select(bool atOnce = false)
    {
        if (isselected) return;
        ownitembox.iscanchangetab = atOnce;     // if the notes slide in, no other tab can be chosen until they have arrived
        foreach (var tab in ownitembox.alltablist) if (tab != this) tab.Deselect(atOnce);
        isselected = true;
        RefreshState();
        notePanel.Show(atOnce);
        ownitembox.ScrollTo(this);
    }

    void Deselect(bool atOnce)
    {
        if (isselected) notePanel.Hide(atOnce);
        isselected = false;
        RefreshState();
    }

    void IClick.Click(PointerEvent e) => Click();
    public void PointerEnter() => SetHovered(true);
    public void PointerExit() => SetHovered(false);

    /// <summary>Shows the real name, when the player learns it.</summary>
    public void UpdateName(string changename)
    {
        if (haveRealName) return;
        haveRealName = true;
        ShowName(changename);
    }

    /// <summary>Shows the real face, when the player learns it.</summary>
    public void UpdateAvatar()
    {
        if (haveRealAvatar) return;
        haveRealAvatar = true;
        ShowAvatar(RealFace, 0.5f);
    }

    /// <summary>Shows the grey face of a person who has died.</summary>
    public void UpdateWhiteAvatar()
    {
        if (haveWhiteAvatar) return;
        haveWhiteAvatar = true;
        ShowAvatar(data_31.photo + "dead", 0.5f);
    }
}
