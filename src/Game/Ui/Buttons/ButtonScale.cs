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

    /// <summary>-1 for a mirrored object, which stays mirrored; 1 for all others.</summary>
    int Direction => Object.Scale.X > 0 ? 1 : -1;

    void Grow(Vector2 scale)
    {
        running?.Kill();
        running = Object.ScaleTo(Direction * scale.X, scale.Y, hoverDuration).With(Eases.InOutQuad);
    }

    protected override void Disabled()
    {
        running?.Kill();
        Object.Scale = new(Direction, 1);
    }
}
