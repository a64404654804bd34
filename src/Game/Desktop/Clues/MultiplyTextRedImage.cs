using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The mark behind a clue phrase, in two pieces when the phrase breaks over a line.</summary>
public sealed partial class MultiplyTextRedImage : Component, IEnter, IExit, IPointerDown
{
    bool over, pressed;

    public required MultiplyText multiplyText { get; init; }
    public required string itemid { get; init; }

    /// <summary>The phrase, and where it begins in its text.</summary>
    public required string content { get; init; }
    public required int Start { get; init; }

    static GameManager gameManager => GameManager.Instance;
    bool CanBeTaken => multiplyText.iscanaddtoitem && gameManager.iscancollect;

    protected override void Enabled() => Look();

    public void PointerEnter() { over = true; Look(); }
    public void PointerExit() { over = false; Look(); }

    public void PointerDown(PointerEvent e)
    {
        if (!CanBeTaken) return;
        pressed = true;
        Look();
        CluePanel.Offer(this, itemid, PanelPlace, Take, () => { pressed = false; Look(); });
    }

    void Take()
    {
        var ids = multiplyText.otheritem.Length > 0 ? multiplyText.otheritem : [itemid];
        Clue.Give(ids, multiplyText.isneeditemboxhighlight);
    }
}
