using System.Numerics;
using Engine;

namespace Game;

/// <summary>A two-sided card. A click turns it over; where the order of the cards matters, it can also be dragged.</summary>
sealed class FlipCard : DragPiece, IClick
{
    ReasoningStep page = null!;
    Action<FlipCard>? dropped;
    SceneObject card0 = null!;      // the back
    SceneObject card1 = null!;      // the front
    bool isred;     // while it flashes

    /// <summary>Index of the place where the card lies.</summary>
    public int pos { get; set; }

    /// <summary>Index of the place where the card belongs.</summary>
    public int correntpos { get; init; }

    /// <summary>True while the front is up.</summary>
    public bool isup { get; private set; } = true;

    /// <summary>True if the front has to be up, false for the back; null if the side doesn't matter.</summary>
    public bool? correctisup { get; init; }

    public bool IsRight => pos == correntpos && (correctisup is null || correctisup == isup);

    protected override bool AcceptsPointer => page.AcceptsInput && !isred;
    protected override bool CanMove => dropped is not null;

    /// <param name="number">Index of the place where the card lies first.</param>
    /// <param name="up">The front, which is shown first.</param>
    /// <param name="down">The back.</param>
    /// <param name="dropped">Called when the card is dropped; null if it can't be dragged.</param>
    internal SceneObject Build(ReasoningStep page, int number, Vector2 size, SceneObject up, SceneObject down, Action<FlipCard>? dropped = null)
    {
        this.page = page;
        this.dropped = dropped;
        pos = number;
        card1 = up;
        card0 = down;
        Surface = Paper.Sheet(Paper.Strip, shadow: 8, radius: 4);
        card0.Active = false;
        this.Name("card").Object.With(Surface);
        return this.At(0, 0, size.X, size.Y).WithChildren(card0, card1);
    }

    protected override void OnDropped() => dropped?.Invoke(this);

    public void Click(PointerEvent e)
    {
        if (!AcceptsPointer) return;
        isup = !isup;
        Paper.Play("paper");
        Object.ScaleTo(0, 1, 0.1f).Then(() =>
        {
            (card0.Active, card1.Active) = (!isup, isup);
            Object.ScaleTo(1, 1, 0.1f);
        });
    }

    /// <summary>Restarts the red flash if the player left the board during it.</summary>
    protected override void Enabled()
    {
        if (isred) Run(Flash());
    }

    /// <summary>Flashes the card red because its place or side is wrong. Ignored while it is already flashing.</summary>
    public void SetRed()
    {
        if (isred) return;
        isred = true;
        Run(Flash());
    }

    Routine Flash()
    {
        yield return Paper.Flash(Surface);
        isred = false;
    }
}
