namespace Game;

/// <summary>A card that the player drags. It swings while it is moved, and glides to its place when it is released.</summary>
abstract class DragPiece : Component, IBeginDrag, IDrag, IEndDrag, IEnter, IExit
{
    // The higher the card seems to lie, the larger its shadow is.
    const float LyingShadow = 8, HoveredShadow = 14, LiftedShadow = 26;

    /// <summary>The position to which the card returns.</summary>
    public Vector2 Home { get; set; }
    public float Tilt { get; init; }
    public bool IsHeld { get; private set; }

    Tween? gliding;

    /// <summary>True while the card reacts to the pointer.</summary>
    protected abstract bool AcceptsPointer { get; }
    protected abstract void OnDropped();

    /// <summary>False if the card can't be dragged and is only highlighted on hover.</summary>
    protected virtual bool CanMove => true;

    /// <summary>The card's surface, whose shadow shows how high the card is lifted.</summary>
    protected Panel Surface { get; set; } = null!;

    /// <summary>Lifts the card, if the player can move it.</summary>
    public void BeginDrag(PointerEvent e)
    {
        if (!AcceptsPointer || !CanMove) return;
        IsHeld = true;
        gliding?.Kill();      // the card may still be returning to its place
        gameManager.soundManager.PlaySound("board/unpin");
        ShowLifted();
    }

    /// <summary>Shows the card as lifted, because it is dragged or chosen.</summary>
    public void ShowLifted()
    {
        Object.ToFront();
        Object.ScaleTo(1.05f, 0.1f);
        Surface.Shadow = LiftedShadow;
    }

    /// <summary>Moves the card with the pointer. The card leans back, the more the faster it is moved.</summary>
    public void Drag(PointerEvent e)
    {
        if (!IsHeld) return;
        Object.Position += e.Delta;
        const float maxAngle = 9, degreesPerUnit = 0.8f, easing = 0.25f;
        var wantedAngle = Math.Clamp(-e.Delta.X * degreesPerUnit, -maxAngle, maxAngle);
        Object.Rotation += (wantedAngle - Object.Rotation) * easing;        // a part of the way, so that the card doesn't jerk
    }

    public void EndDrag(PointerEvent e)
    {
        if (!IsHeld) return;
        IsHeld = false;
        if (e.IsCancelled) OnDragCancelled();
        else OnDropped();
    }

    /// <summary>Called when the drag was interrupted, by a call or a menu for example.</summary>
    protected virtual void OnDragCancelled() => GlideHome();

    /// <summary>Lets the card glide to <see cref="Home"/> and lowers it.</summary>
    public void GlideHome(float time = 0.16f)
    {
        gliding?.Kill();
        gliding = Object.MoveTo(Home.X, Home.Y, time);
        Object.RotateTo(Tilt, time);
        Object.ScaleTo(1, time);
        Surface.Shadow = LyingShadow;
    }

    public void PointerEnter()
    {
        if (AcceptsPointer && !IsHeld) Surface.Shadow = HoveredShadow;
    }

    public void PointerExit()
    {
        if (!IsHeld) Surface.Shadow = LyingShadow;
    }
}
