using System.Numerics;
using Engine;

namespace Game;

/// <summary>Enlarges its object a little while the pointer is over it.</summary>
public sealed class ButtonScale : Component, IEnter, IExit
{
    public Vector2 hover = new(1.1f);
    public float hoverDuration = 0.2f;

    Tween? running;

    public void PointerEnter()
    {
        if (Object.Get<Button>() is not { CanClick: false }) Grow(hover);
    }

    public void PointerExit() => Grow(Vector2.One);

    void Grow(Vector2 to)
    {
        running?.Kill();
        // keeps a mirrored object mirrored
        running = Object.ScaleTo(Object.Scale.X > 0 ? to.X : -to.X, to.Y, hoverDuration).With(Eases.InOutQuad);
    }

    protected override void Disabled()
    {
        running?.Kill();
        Object.Scale = new(Object.Scale.X > 0 ? 1 : -1, 1);
    }
}
