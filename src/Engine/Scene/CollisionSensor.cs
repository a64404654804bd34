namespace Engine;

/// <summary>Reports when its rectangle starts and stops touching that of another sensor, whichever of them moves.</summary>
public sealed class CollisionSensor : Component
{
    static readonly List<CollisionSensor> all = [];
    readonly List<CollisionSensor> touching = [];

    public event Action<SceneObject>? Entered;

    /// <summary>Also raised when the other object is hidden or destroyed.</summary>
    public event Action<SceneObject>? Left;

    protected override void Enabled() => all.Add(this);
    protected override void Disabled() { all.Remove(this); touching.Clear(); }

    protected override void Frame()
    {
        if (Entered is null && Left is null) return;
        var here = Object.ScreenRect;
        foreach (var other in touching.ToArray())
        {
            if (Touches(other)) continue;
            touching.Remove(other);
            Left?.Invoke(other.Object);
        }
        foreach (var other in all.ToArray())
        {
            var isKnown = other == this || touching.Contains(other);
            if (isKnown || !Touches(other)) continue;
            touching.Add(other);
            Entered?.Invoke(other.Object);
        }

        bool Touches(CollisionSensor other) => other.IsEnabled && here.IntersectsWith(other.Object.ScreenRect);
    }
}
