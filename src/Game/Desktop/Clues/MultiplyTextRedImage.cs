using System.Numerics;
using Engine;

namespace Game;

/// <summary>The mark behind a clue phrase: a stroke for each line of the phrase. A press offers the clue.</summary>
public sealed partial class MultiplyTextRedImage : Component, IEnter, IExit, IPointerDown, IBeginDrag
{
    bool isHovered, isOffered, isBeingFiled, alwaysHighlighted;
    CluePanel? offer;

    public required MultiplyText multiplyText { get; init; }
    public required string itemid { get; init; }

    /// <summary>The phrase.</summary>
    public required string content { get; init; }

    /// <summary>The text that contains the phrase.</summary>
    internal SceneObject Paragraph => multiplyText.Object;

    /// <summary>Index of the phrase in its text.</summary>
    public required int Start { get; init; }

    /// <summary>Ids of the clues that the phrase gives.</summary>
    string[] Clues => multiplyText.otheritem.Length > 0 ? multiplyText.otheritem : [itemid];

    bool IsOwned => isBeingFiled || Clues.All(Clue.IsOwned) || Clue.IsDownloading(itemid);
    bool IsClue => Clue.Row(itemid) is not null && !Clue.IsObsolete(itemid);
    bool CanBeTaken => multiplyText.iscanaddtoitem && gameManager.CanTakeClues && IsClue;

    internal bool IsUntaken => !IsOwned && IsClue;
    internal bool IsTaken => IsOwned && IsClue;

    /// <summary>Highlights the phrase until it is taken.</summary>
    internal void Highlight()
    {
        alwaysHighlighted = true;
        RefreshColours();
    }

    bool IsHighlighted => alwaysHighlighted || Clues.Any(Clue.IsHighlighted);

    protected override void Enabled()
    {
        playerdata.seen.UnionWith(Clues);
        RefreshColours();
    }

    public void PointerEnter() { isHovered = true; RefreshColours(); }
    public void PointerExit() { isHovered = false; RefreshColours(); }

    public void PointerDown(PointerEvent e)
    {
        if (!CanBeTaken) return;
        isOffered = true;
        RefreshColours();
        var offeredClue = Clues.FirstOrDefault(id => !Clue.IsOwned(id), itemid);
        offer = CluePanel.Offer(this, offeredClue, place: size => OfferPlace(e, size), take: () => Take(flies: true), closed: () =>
        {
            isOffered = false;
            RefreshColours();
        });
    }

    /// <summary>
    /// Lower left corner of the offer: directly above the pressed line, where it covers
    /// only what has just been read; or directly below it if there is no room above.
    /// </summary>
    static Vector2 OfferPlace(PointerEvent press, Vector2 size)
    {
        const float leftOfPointer = 44, gap = 6;
        var line = press.PressTarget!.ScreenRect;
        var above = Stage.Current.ToWorld(new Vector2(line.Left, line.Top)).Y + gap;
        var below = Stage.Current.ToWorld(new Vector2(line.Left, line.Bottom)).Y - gap - size.Y;
        var fitsAbove = above + size.Y <= Stage.Current.Root.Height / 2 - CluePanel.ScreenMargin;
        return new(press.World.X - leftOfPointer, fitsAbove ? above : below);
    }

    public void BeginDrag(PointerEvent e)
    {
        if (offer is not { Alive: true } || IsOwned) { e.Bubbles = true; return; }
        offer.Close();
        MovingClue.Carry(MovingClue.MakeSlip(content), () => Take(flies: false));
    }

    /// <param name="flies">True if the clue flies to the evidence box; false if the player has carried it there.</param>
    void Take(bool flies)
    {
        if (flies && !Clue.NeedsDownload(itemid)) MovingClue.Fly(MovingClue.MakeSlip(content), Middle);
        // Shown as taken until its note arrives in the evidence box.
        isBeingFiled = true;
        Delay(1, () =>
        {
            isBeingFiled = false;
            RefreshColours();
        });
        RefreshColours();
        Clue.Give(Clues, multiplyText.isneeditemboxhighlight);
    }
}
