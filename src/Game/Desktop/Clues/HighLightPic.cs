using Engine;

namespace Game;

/// <summary>A picture on a page, in a letter or a chat: a click offers to take its clue. One without a clue, or whose clue is owned, opens large, and can be searched if there is something to find in it.</summary>
public sealed partial class HighLightPic : Component, IClick, IEnter, IExit, IBeginDrag, IArranges
{
    bool iscanclick = true, shines;

    public string itemid { get; private set; } = "";

    /// <summary>Clues that would come with it, joined by "*". No picture of the story brings any.</summary>
    public string otheritemid = "";

    /// <summary>Raises the evidence box over a page that is read large.</summary>
    public bool isneedhighlight;

    bool HasClue => Clue.Row(itemid) is not null;

    /// <summary>It is a clue, and not the player's yet.</summary>
    internal bool IsUntaken => HasClue && !Clue.Owned(itemid);
    internal bool IsTaken => HasClue && Clue.Owned(itemid);

    /// <summary>Whoever looks closer finds one of these in it.</summary>
    internal bool Hides(string[] clues) => !IsUntaken && SearchedPicture.NameOf(picture.Source) is var name
        && gameManager.dataManager.GetCloseUps(name).Any(place => clues.Contains(place.Clue)) && !SearchedPicture.IsAnalysed(name);

    /// <summary>Lit until it is taken, whoever looks.</summary>
    internal void Shine() { shines = true; Rest(); }

    /// <summary>No pointer is over it. Players may want to see at once what can be taken.</summary>
    void Rest()
    {
        img_light.Active = IsUntaken ? shines || Clue.IsSought(itemid) || gameManager.IsShowRedTip : Hides([.. playerdata.sought.Where(Clue.IsLeft)]);
        (img_add.Active, img_look.Active) = (IsUntaken, !IsUntaken);
    }

    /// <summary>Binds the picture to a clue; "" or "0" for none.</summary>
    public void SetContent(string id)
    {
        itemid = id;
        Refresh();
    }

    /// <summary>Shows again whether the clue is owned.</summary>
    public void Refresh()
    {
        if (Object.ActiveInTree) playerdata.seen.Add(itemid);
        img_sign.Active = IsTaken;
        Rest();
    }

    protected override void Enabled() => Refresh();

    void IClick.Click(PointerEvent e)
    {
        // Its mark says "add", and one press on that is enough.
        if (IsUntaken && img_light.Active && img_add.ScreenRect.Contains(e.Pixel.X, e.Pixel.Y)) Keep();
        else if (IsUntaken) ShowButtons();
        else if (gameManager.iscancollect) Open(SearchedPicture.NameOf(picture.Source));
    }

    void Open(string name)
    {
        if (gameManager.dataManager.GetCloseUps(name).Length == 0) { EnlargeImg.Show(picture.Sprite); return; }
        Object.GetAbove<ScalePanel>()?.HidePanel();
        PictureDialog.Open(name);
    }

    /// <summary>Offers the clue at the pointer.</summary>
    public void ShowButtons()
    {
        if (!iscanclick || !HasClue || !gameManager.iscancollect) return;
        iscanclick = false;
        Light(marked: false);
        CluePanel.Offer(this, itemid, _ => Stage.Current.Input.World, () => Take(true), () =>
        {
            iscanclick = true;
            Rest();
        });
    }

    /// <summary>Takes the clue at once: whatever was pressed has said so.</summary>
    internal void Keep()
    {
        if (!IsUntaken || !gameManager.iscancollect) return;
        Take(true);
        img_light.Active = false;
    }

    void Take(bool flies)
    {
        if (flies) MovingClue.Fly(Thumbnail(), Object.WorldPosition);
        img_sign.Active = true;
        Clue.Give([itemid, .. otheritemid.Split('*', StringSplitOptions.RemoveEmptyEntries)], isneedhighlight);
    }

    public void BeginDrag(PointerEvent e)
    {
        if (HasClue && !Clue.Owned(itemid) && gameManager.iscancollect) MovingClue.Carry(Thumbnail(), () => Take(false));
        else e.Passes = true;
    }

    public void PointerEnter()
    {
        if (IsUntaken && gameManager is { iscancollect: true, isshowredline: true }) Light(gameManager.IsShowRedTip);
    }

    public void PointerExit()
    {
        if (iscanclick) Rest();
    }
}
