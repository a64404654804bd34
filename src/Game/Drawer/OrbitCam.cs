using System.Numerics;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A camera that circles round a place in space, led by the pointer.</summary>
sealed class OrbitCam : Component
{
    /// <summary>How far the pointer moves for one step, in pixels.</summary>
    const float PerStep = 20;

    public Vector3? target;
    public float distance = 10, xSpeed = 250, ySpeed = 120, yMinLimit = -20, yMaxLimit = 80;

    Vector2 pointer = Stage.Current.Input.Pixel;

    /// <summary>Turned to the side and up, in degrees.</summary>
    public float x { get; private set; }
    public float y { get; private set; }

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;
    public Vector3 Position { get; private set; }

    protected override void Frame()
    {
        var moved = Stage.Current.Input.Pixel - pointer;
        pointer += moved;
        if (target is not { } middle) return;
        x += moved.X / PerStep * xSpeed * 0.02f;
        y = ClampAngle(y + moved.Y / PerStep * ySpeed * 0.02f, yMinLimit, yMaxLimit);
        Rotation = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(x), float.DegreesToRadians(y), 0);
        Position = middle + Vector3.Transform(new(0, 0, -distance), Rotation);
    }

    public static float ClampAngle(float angle, float min, float max) => Math.Clamp(angle < -360 ? angle + 360 : angle > 360 ? angle - 360 : angle, min, max);

    /// <summary>Where a point in space is seen.</summary>
    public Vector2 See(Vector3 point)
    {
        const float zoom = 900;
        var seen = Vector3.Transform(point - Position, Quaternion.Conjugate(Rotation));
        return new Vector2(seen.X, seen.Y) * zoom / MathF.Max(seen.Z, 0.1f);
    }
}

/// <summary>A lamp of wire: rings round a globe, on a foot.</summary>
sealed class WireLamp : Component
{
    const int Corners = 24;

    readonly Polyline wire = new() { Color = Lamp, Width = 2, LineList = true };
    readonly OrbitCam eye = new() { target = default(Vector3) };
    static readonly Vector3[] lamp = [.. Rings()];

    protected override void Created()
    {
        Object.With(eye).Add(wire.At(0, 0, 0, 0));
        Object.Clip = 0;
    }

    protected override void Frame() => wire.Points = [.. lamp.Select(eye.See)];

    /// <summary>Circles of latitude and longitude, two points for each piece.</summary>
    static IEnumerable<Vector3> Rings()
    {
        static Vector3 At(float side, float up) => new(MathF.Cos(up) * MathF.Cos(side), MathF.Sin(up), MathF.Cos(up) * MathF.Sin(side));
        const float step = MathF.Tau / Corners;
        for (var i = 0; i < Corners; i++)
        {
            for (var k = -2; k <= 2; k++) { yield return At(i * step, k * 0.5f); yield return At((i + 1) * step, k * 0.5f); }
            for (var k = 0; k < 4; k++) { yield return At(k * MathF.PI / 4, i * step); yield return At(k * MathF.PI / 4, (i + 1) * step); }
            yield return new Vector3(0, -1.25f, 0) + 0.7f * At(i * step, 0);
            yield return new Vector3(0, -1.25f, 0) + 0.7f * At((i + 1) * step, 0);
        }
    }
}
