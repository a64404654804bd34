using System.Numerics;
using Engine;

namespace Game;

/// <summary>A card that is dragged about: it swings a little, and always comes to rest somewhere.</summary>
abstract class DragPiece : Component, IBeginDrag, IDrag, IEndDrag, IEnter, IExit
{
    /// <summary>Where it lies when nobody holds it.</summary>
    public Vector2 Home { get; set; }
    public float Tilt { get; init; }
    public bool IsHeld { get; private set; }

    Tween? gliding;

    /// <summary>False while it may not be touched.</summary>
    protected abstract bool IsFree { get; }
    protected abstract void Dropped();

    /// <summary>False: it stays where it lies, and only notices the pointer.</summary>
    protected virtual bool CanMove => true;

    /// <summary>What it is made of, with its shadow.</summary>
    protected Panel Ground { get; set; } = null!;

    public void BeginDrag(PointerEvent e)
    {
        if (!IsFree || !CanMove) return;
        IsHeld = true;
        gliding?.Kill();      // else it would glide on, out of the hand
        gameManager.soundManager.PlaySound("board/unpin");
        Lift();
    }

    /// <summary>It is in hand, or chosen.</summary>
    public void Lift()
    {
        Object.ToFront();
        Object.ScaleTo(1.05f, 0.1f);
        Ground.Shadow = 26;
    }

    public void Drag(PointerEvent e)
    {
        if (!IsHeld) return;
        Object.Position += e.Delta;
        Object.Rotation += (Math.Clamp(-e.Delta.X * 0.8f, -9, 9) - Object.Rotation) * 0.25f;
    }

    public void EndDrag(PointerEvent e)
    {
        if (!IsHeld) return;
        IsHeld = false;
        if (e.IsTaken) GoBack(); else Dropped();
    }

    /// <summary>It was taken out of the hand.</summary>
    protected virtual void GoBack() => Settle();

    /// <summary>Glides to where it belongs now.</summary>
    public void Settle(float time = 0.16f)
    {
        gliding?.Kill();
        gliding = Object.MoveTo(Home.X, Home.Y, time);
        Object.RotateTo(Tilt, time);
        Object.ScaleTo(1, time);
        Ground.Shadow = 8;
    }

    public void PointerEnter() { if (IsFree && !IsHeld) Ground.Shadow = 14; }
    public void PointerExit() { if (!IsHeld) Ground.Shadow = 8; }
}
