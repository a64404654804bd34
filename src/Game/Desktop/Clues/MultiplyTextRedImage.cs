using System.Numerics;
using Engine;

namespace Game;

/// <summary>The mark behind a clue phrase, a piece for each line that it stands on.</summary>
public sealed partial class MultiplyTextRedImage : Component, IEnter, IExit, IPointerDown, IBeginDrag
{
    bool over, pressed, taken, shines;
    CluePanel? offer;

    public required MultiplyText multiplyText { get; init; }
    public required string itemid { get; init; }

    /// <summary>The phrase, and where it begins in its text.</summary>
    public required string content { get; init; }
    public required int Start { get; init; }

    /// <summary>What it gives.</summary>
    string[] Clues => multiplyText.otheritem.Length > 0 ? multiplyText.otheritem : [itemid];

    bool Owned => taken || Clues.All(Clue.Owned) || Clue.IsLoading(itemid);
    bool IsClue => Clue.Row(itemid) is not null && !Clue.IsPast(itemid);
    bool CanBeTaken => multiplyText.iscanaddtoitem && gameManager.iscancollect && IsClue;

    /// <summary>It is a clue, and not the player's yet.</summary>
    internal bool IsUntaken => !Owned && IsClue;
    internal bool IsTaken => Owned && IsClue;

    /// <summary>Lit until it is taken, whoever looks.</summary>
    internal void Shine() { shines = true; Look(); }
    bool Shines => shines || Clues.Any(Clue.IsSought);

    protected override void Enabled()
    {
        playerdata.seen.UnionWith(Clues);
        Look();
    }

    public void PointerEnter() { over = true; Look(); }
    public void PointerExit() { over = false; Look(); }

    public void PointerDown(PointerEvent e)
    {
        if (!CanBeTaken) return;
        pressed = true;
        Look();
        // Whoever clicks twice finds it where it was.
        var before = offer is { Alive: true } ? offer.Object.WorldPosition : (Vector2?)null;
        offer = CluePanel.Offer(this, Clues.FirstOrDefault(id => !Clue.Owned(id), itemid), size => before ?? PanelPlace(e.Pixel, size), () => Take(true), () => { pressed = false; Look(); });
    }

    public void BeginDrag(PointerEvent e)
    {
        if (offer is not { Alive: true } || Owned) { e.Passes = true; return; }
        offer.Close();
        MovingClue.Carry(MovingClue.Slip(content), () => Take(false));
    }

    void Take(bool flies)
    {
        if (flies && !Clue.Loads(itemid)) MovingClue.Fly(MovingClue.Slip(content), Middle);
        // It counts as taken until the evidence box has it.
        taken = true;
        Delay(1, () => { taken = false; Look(); });
        Look();
        Clue.Give(Clues, multiplyText.isneeditemboxhighlight);
    }
}
