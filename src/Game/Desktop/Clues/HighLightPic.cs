using static Game.Theme;

namespace Game;

/// <summary>
/// A picture on a page, in a letter or a chat. If it is a clue, a click offers to take it. Otherwise,
/// or once it is owned, a click enlarges it, or opens it for a search if something can be found in it.
/// </summary>
public sealed class HighLightPic : Component, IClueMark, IClick, IEnter, IExit, IBeginDrag, IArranges
{
    readonly Image picture;

    /// <summary>Holds the marks. It is as large as the visible picture, which may be smaller than its place.</summary>
    readonly SceneObject marks;

    /// <summary>The frame of a highlighted picture, with a sign that says what a click does: take or search it.</summary>
    readonly Panel frame;
    readonly SceneObject takeSign = CornerSign("add", Lamp, Ground, size: 32, iconSize: 20);
    readonly SceneObject searchSign = CornerSign("search", Lamp, Ground, size: 48, iconSize: 28);

    /// <summary>Marks a picture that the player has taken as a clue.</summary>
    readonly SceneObject takenSign = CornerSign("check", Danger, SKColors.White, size: 32, iconSize: 20);

    bool isOffered, alwaysHighlighted;

    /// <summary>Id of the clue; "" or "0" for none.</summary>
    internal string ClueId { get; private set; } = "";
    public string itemid => ClueId;

    /// <summary>Ids of clues that are given together with this one, joined by "*". The story doesn't use this.</summary>
    public string otheritemid = "";
    string[] JointClues => otheritemid.Split('*', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>True on an enlarged page: the evidence box then comes out above the page when the clue is taken.</summary>
    public bool isneedhighlight;
    internal bool RaisesBox { get => isneedhighlight; set => isneedhighlight = value; }

    internal HighLightPic(Image picture)
    {
        this.picture = picture;
        picture.TakesPointer = true;
        frame = Block(Lamp.WithAlpha(40), picture.Radius);
        frame.Border = Lamp;
        frame.BorderWidth = 3;
        frame.Name("img_light").WithChildren(takeSign.Name("img_add"), searchSign.Name("img_look"));
        marks = Kit.Group("frame", frame.Fill().Hide(), takenSign.Name("img_sign").Hide());
        picture.Object.With(this).WithChildren(marks);
    }

    /// <summary>Makes a round sign for the upper right corner.</summary>
    static SceneObject CornerSign(string icon, SKColor ground, SKColor ink, float size, float iconSize) =>
        Block(ground, radius: size / 2).WithChildren(Kit.Icon(icon, iconSize, ink)).FromTopRight(10, 10, size, size);

    /// <summary>Fits the marks to the visible picture.</summary>
    public void Arrange()
    {
        var size = picture.Object.Size;
        if (picture is { Framing: Framing.Fit, Sprite: { } sprite })
        {
            var scale = Math.Min(size.X / sprite.Width, size.Y / sprite.Height);
            size = new Vector2(sprite.Width, sprite.Height) * scale;
        }
        marks.SizeDelta = size;
    }

    // --- state -------------------------------------------------------------------------------------------------

    bool HasClue => Clue.Row(ClueId) is not null;

    /// <summary>True if the picture is a clue that the player doesn't own yet.</summary>
    public bool IsUntaken => HasClue && !Clue.IsOwned(ClueId);
    public bool IsTaken => HasClue && Clue.IsOwned(ClueId);

    /// <summary>True if a search of the picture would find one of these clues.</summary>
    internal bool HasHidden(string[] clues)
    {
        if (IsUntaken) return false;        // a click first takes the picture itself
        var name = SearchedPicture.NameOf(picture.Source);
        var hasClue = gameManager.dataManager.GetCloseUps(name).Any(place => clues.Contains(place.Clue));
        // In some pictures only the tool for picture analysis finds the clues, not a search.
        return hasClue && !SearchedPicture.IsForDarkroom(name);
    }

    /// <summary>True if a search of the picture would find a clue that hints have highlighted.</summary>
    bool HidesHighlightedClue => HasHidden([.. playerdata.sought.Where(Clue.IsUntaken)]);

    /// <summary>True if the picture is highlighted as a clue. A setting highlights all clues.</summary>
    bool IsHighlighted => alwaysHighlighted || Clue.IsHighlighted(ClueId) || gameManager.UnderlinesClues;

    /// <summary>Sets the clue's id; "" or "0" for none.</summary>
    internal void SetClue(string id)
    {
        ClueId = id;
        Refresh();
    }
    public void SetContent(string id) => SetClue(id);

    /// <summary>Highlights the picture until the clue is taken.</summary>
    public void Highlight()
    {
        alwaysHighlighted = true;
        ShowIdle();
    }

    /// <summary>Refreshes the marks after the clue has been taken or lost.</summary>
    public void Refresh()
    {
        if (Object.ActiveInTree) playerdata.seen.Add(ClueId);       // the player has had the clue on the screen
        takenSign.Active = IsTaken;
        ShowIdle();
    }

    protected override void Enabled() => Refresh();

    /// <summary>
    /// Shows the marks that the picture has without the pointer. A sign in the frame says
    /// what a click does: it takes an untaken clue, and searches any other picture.
    /// </summary>
    void ShowIdle()
    {
        frame.Object.Active = IsUntaken ? IsHighlighted : HidesHighlightedClue;
        takeSign.Active = IsUntaken;
        searchSign.Active = !IsUntaken;
    }

    /// <summary>Shows a frame around the picture, in red or in the yellow of highlighted phrases.</summary>
    void ShowFrame(bool isRed)
    {
        frame.Border = isRed ? Danger : Lamp;
        frame.Object.Active = true;
    }

    /// <summary>Shows a frame around a clue, if the player has chosen that clues light up under the pointer.</summary>
    public void PointerEnter()
    {
        var lightsUp = IsUntaken && gameManager is { CanTakeClues: true, LightsUpClues: true };
        // If a setting gives all clues a yellow frame, the one under the pointer gets a red frame.
        if (lightsUp) ShowFrame(isRed: gameManager.UnderlinesClues);
    }

    public void PointerExit()
    {
        if (!isOffered) ShowIdle();
    }

    // --- taking and opening ------------------------------------------------------------------------------------

    /// <summary>Offers the clue, or takes it at once if its sign is clicked. Opens any other picture.</summary>
    void IClick.Click(PointerEvent e)
    {
        if (!gameManager.CanTakeClues) return;      // the offer of another clue is just appearing
        var isOnTakeSign = frame.Object.Active && takeSign.ScreenRect.Contains(e.Pixel.X, e.Pixel.Y);
        if (!IsUntaken) Open(SearchedPicture.NameOf(picture.Source));
        else if (isOnTakeSign) TakeAtOnce();
        else Offer();
    }

    /// <summary>Opens the picture for a search if something can be found in it; otherwise only enlarges it.</summary>
    void Open(string name)
    {
        var canBeSearched = gameManager.dataManager.GetCloseUps(name).Length > 0;
        if (!canBeSearched)
        {
            EnlargeImg.Show(picture.Sprite);
            return;
        }
        Object.GetAbove<ScalePanel>()?.HidePanel();       // an enlarged page would cover the picture
        PictureDialog.Open(name);
    }

    /// <summary>Offers the clue at the pointer.</summary>
    internal void Offer()
    {
        if (isOffered || !HasClue || !gameManager.CanTakeClues) return;
        isOffered = true;
        ShowFrame(isRed: false);
        CluePanel.Offer(this, ClueId,
            place: _ => Stage.Current.Input.World,
            take: () => Take(flies: true),
            closed: EndOffer);

        void EndOffer()
        {
            isOffered = false;
            ShowIdle();
        }
    }
    public void ShowButtons() => Offer();

    /// <summary>Takes the clue without asking, for a button that has already said so.</summary>
    internal void TakeAtOnce()
    {
        if (!IsUntaken || !gameManager.CanTakeClues) return;
        Take(flies: true);
        frame.Object.Active = false;
    }

    /// <summary>Gives the player the clue.</summary>
    /// <param name="flies">True if the clue flies to the evidence box; false if the player has carried it there.</param>
    void Take(bool flies)
    {
        if (flies) MovingClue.Fly(Thumbnail(), Object.WorldPosition);
        takenSign.Active = true;
        Clue.Give([ClueId, .. JointClues], RaisesBox);
    }

    public void BeginDrag(PointerEvent e)
    {
        if (IsUntaken && gameManager.CanTakeClues) MovingClue.Carry(Thumbnail(), () => Take(flies: false));
        else e.Bubbles = true;      // scrolls the page
    }

    /// <summary>Makes the small copy of the picture that moves to the evidence box.</summary>
    SceneObject Thumbnail()
    {
        var paper = new Panel { Color = Raised, Radius = 12, Border = Danger, Shadow = 18 };
        var small = new Image { Sprite = picture.Sprite, Framing = Framing.Cover, Radius = 8 };
        return paper.Name("thumbnail").At(0, 0, 136, 96).WithChildren(small.Fill(margin: 6));
    }
}

partial class Kit
{
    /// <summary>A picture that can be enlarged. <see cref="HighLightPic.SetClue"/> makes it a clue.</summary>
    public static PagePicture CluePicture(string path, Framing framing = Framing.Fit, float radius = 0) =>
        new(Picture(path, framing, radius));
}
