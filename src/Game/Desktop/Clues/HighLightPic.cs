using Engine;

namespace Game;

/// <summary>
/// A picture on a page, in a letter or a chat. If it is a clue, a click offers to take it. Otherwise,
/// or once it is owned, a click enlarges it, or opens it for a search if something can be found in it.
/// </summary>
public sealed partial class HighLightPic : Component, IClick, IEnter, IExit, IBeginDrag, IArranges
{
    bool iscanclick = true;         // false while the clue is offered
    bool alwaysHighlighted;

    /// <summary>Id of the clue; "" or "0" for none.</summary>
    public string itemid { get; private set; } = "";

    /// <summary>Ids of clues that are given together with this one, joined by "*". The story doesn't use this.</summary>
    public string otheritemid = "";

    /// <summary>Shows the evidence box above an enlarged page when the clue is taken.</summary>
    public bool isneedhighlight;

    bool HasClue => Clue.Row(itemid) is not null;

    /// <summary>True if the picture is a clue that the player doesn't own yet.</summary>
    internal bool IsUntaken => HasClue && !Clue.IsOwned(itemid);
    internal bool IsTaken => HasClue && Clue.IsOwned(itemid);

    /// <summary>True if a search of the picture would find one of these clues.</summary>
    internal bool HasHidden(string[] clues)
    {
        if (IsUntaken) return false;
        var name = SearchedPicture.NameOf(picture.Source);
        return gameManager.dataManager.GetCloseUps(name).Any(place => clues.Contains(place.Clue)) && !SearchedPicture.IsForDarkroom(name);
    }

    /// <summary>True if a search of the picture would find a clue that hints have highlighted.</summary>
    bool HidesSoughtClue => HasHidden([.. playerdata.sought.Where(Clue.IsUntaken)]);

    /// <summary>Highlights the picture until the clue is taken.</summary>
    internal void Highlight()
    {
        alwaysHighlighted = true;
        ShowIdle();
    }

    /// <summary>Shows the marks that the picture has without the pointer. A setting highlights all clues.</summary>
    void ShowIdle()
    {
        var isHighlighted = alwaysHighlighted || Clue.IsHighlighted(itemid) || gameManager.UnderlinesClues;
        // A picture that is no clue, or is owned already, may still be searched for others.
        img_light.Active = IsUntaken ? isHighlighted : HidesSoughtClue;
        img_add.Active = IsUntaken;
        img_look.Active = !IsUntaken;
    }

    /// <summary>Sets the clue's id; "" or "0" for none.</summary>
    public void SetContent(string id)
    {
        itemid = id;
        Refresh();
    }

    /// <summary>Refreshes the marks after the clue has been taken or lost.</summary>
    public void Refresh()
    {
        if (Object.ActiveInTree) playerdata.seen.Add(itemid);
        img_sign.Active = IsTaken;
        ShowIdle();
    }

    protected override void Enabled() => Refresh();

    void IClick.Click(PointerEvent e)
    {
        if (!gameManager.CanTakeClues) return;      // the offer of another clue is just appearing
        var isOnAddMark = img_light.Active && img_add.ScreenRect.Contains(e.Pixel.X, e.Pixel.Y);
        if (!IsUntaken) Open(SearchedPicture.NameOf(picture.Source));
        else if (isOnAddMark) TakeAtOnce();     // without asking
        else ShowButtons();
    }

    /// <summary>Opens the picture for a search if something can be found in it; otherwise only enlarges it.</summary>
    void Open(string name)
    {
        if (gameManager.dataManager.GetCloseUps(name).Length == 0) { EnlargeImg.Show(picture.Sprite); return; }
        Object.GetAbove<ScalePanel>()?.HidePanel();       // an enlarged page would cover the picture
        PictureDialog.Open(name);
    }

    /// <summary>Offers the clue at the pointer.</summary>
    public void ShowButtons()
    {
        if (!iscanclick || !HasClue || !gameManager.CanTakeClues) return;
        iscanclick = false;
        ShowFrame(isRed: false);
        CluePanel.Offer(this, itemid, place: _ => Stage.Current.Input.World, take: () => Take(flies: true), closed: () =>
        {
            iscanclick = true;
            ShowIdle();
        });
    }

    /// <summary>Takes the clue without asking, for a button that has already said so.</summary>
    internal void TakeAtOnce()
    {
        if (!IsUntaken || !gameManager.CanTakeClues) return;
        Take(flies: true);
        img_light.Active = false;
    }

    /// <param name="flies">True if the clue flies to the evidence box; false if the player has carried it there.</param>
    void Take(bool flies)
    {
        if (flies) MovingClue.Fly(Thumbnail(), Object.WorldPosition);
        img_sign.Active = true;
        Clue.Give([itemid, .. otheritemid.Split('*', StringSplitOptions.RemoveEmptyEntries)], isneedhighlight);
    }

    public void BeginDrag(PointerEvent e)
    {
        if (IsUntaken && gameManager.CanTakeClues) MovingClue.Carry(Thumbnail(), () => Take(flies: false));
        else e.Bubbles = true;
    }

    public void PointerEnter()
    {
        if (IsUntaken && gameManager is { CanTakeClues: true, LightsUpClues: true })
            ShowFrame(isRed: gameManager.UnderlinesClues);
    }

    public void PointerExit()
    {
        if (iscanclick) ShowIdle();
    }
}
