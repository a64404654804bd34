using System.Numerics;
using Engine;

namespace Game;

/// <summary>A card with two faces. A click turns it over; where places matter, it can be dragged, too.</summary>
sealed class FlipCard : DragPiece, IClick
{
    ReasoningStep page = null!;
    Action<FlipCard>? dropped;
    SceneObject card0 = null!, card1 = null!;
    bool isred;

    /// <summary>Where it lies, and where it belongs.</summary>
    public int pos { get; set; }
    public int correntpos { get; init; }

    /// <summary>Which side is up, and which should be; null where it doesn't matter.</summary>
    public bool isup { get; private set; } = true;
    public bool? correctisup { get; init; }

    public bool IsRight => pos == correntpos && (correctisup ?? isup) == isup;

    protected override bool IsFree => page.AcceptsInput && !isred;
    protected override bool CanMove => dropped is not null;

    /// <param name="up">The side that one sees first.</param>
    /// <param name="dropped">What becomes of it when it is let go; null: it stays where it lies.</param>
    internal SceneObject Build(ReasoningStep page, int number, Vector2 size, SceneObject up, SceneObject down, Action<FlipCard>? dropped = null)
    {
        (this.page, pos, this.dropped, card1, card0, Ground) = (page, number, dropped, up, down, Paper.Sheet(Paper.Strip, shadow: 8, radius: 4));
        card0.Active = false;
        this.Name("card").Object.With(Ground);
        return this.At(0, 0, size.X, size.Y).Holds(card0, card1);
    }

    protected override void Dropped() => dropped?.Invoke(this);

    public void Click(PointerEvent e)
    {
        if (!IsFree) return;
        isup = !isup;
        Paper.Play("paper");
        Object.ScaleTo(0, 1, 0.1f).Then(() =>
        {
            (card0.Active, card1.Active) = (!isup, isup);
            Object.ScaleTo(1, 1, 0.1f);
        });
    }

    /// <summary>The player has left the table while it was red.</summary>
    protected override void Enabled()
    {
        if (isred) Run(Flash());
    }

    /// <summary>It lies in the wrong place, or on the wrong face. Another mistake meanwhile changes nothing.</summary>
    public void SetRed()
    {
        if (isred) return;
        isred = true;
        Run(Flash());
    }

    Routine Flash()
    {
        yield return Paper.Flash(Ground);
        isred = false;
    }
}
