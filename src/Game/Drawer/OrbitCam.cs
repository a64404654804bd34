using static Game.Theme;

namespace Game;

/// <summary>A camera that orbits a point in space, moved by the pointer.</summary>
sealed class OrbitCam : Component
{
    /// <summary>The point in the middle of the orbit, at which the camera looks.</summary>
    public Vector3? target;
    public float distance = 10, yMinLimit = -20, yMaxLimit = 80;

    /// <summary>How far a move of the pointer turns the camera, in thousandths of a degree for each pixel.</summary>
    public float xSpeed = 250, ySpeed = 120;

    Vector2 pointer = Stage.Current.Input.Pixel;
    float sidewaysAngle, upwardsAngle;      // in degrees

    public float x => sidewaysAngle;
    public float y => upwardsAngle;

    public Quaternion Rotation { get; private set; } = Quaternion.Identity;
    public Vector3 Position { get; private set; }

    /// <summary>Moves the camera around its target when the pointer moves.</summary>
    protected override void Frame()
    {
        var moved = Stage.Current.Input.Pixel - pointer;
        pointer = Stage.Current.Input.Pixel;
        if (target is not { } center) return;
        sidewaysAngle += moved.X * xSpeed / 1000;
        upwardsAngle = ClampAngle(upwardsAngle + moved.Y * ySpeed / 1000, yMinLimit, yMaxLimit);
        Rotation = Quaternion.CreateFromYawPitchRoll(
            float.DegreesToRadians(sidewaysAngle), float.DegreesToRadians(upwardsAngle), 0);
        Position = center + Vector3.Transform(new(0, 0, -distance), Rotation);
    }

    public static float ClampAngle(float angle, float min, float max)
    {
        if (angle < -360) angle += 360;
        else if (angle > 360) angle -= 360;
        return Math.Clamp(angle, min, max);
    }

    /// <summary>Where the camera sees a point in space, from the middle of the picture.</summary>
    public Vector2 Project(Vector3 point)
    {
        const float zoom = 900;
        var seen = Vector3.Transform(point - Position, Quaternion.Conjugate(Rotation));
        return new Vector2(seen.X, seen.Y) * zoom / MathF.Max(seen.Z, 0.1f);
    }
}

/// <summary>A wireframe lamp: rings around a globe, on a foot.</summary>
sealed class WireLamp : Component
{
    const int Segments = 24;

    readonly Polyline wire = new() { Color = Lamp, Width = 2, LineList = true };
    readonly OrbitCam camera = new() { target = default(Vector3) };
    static readonly Vector3[] lamp = [.. MakeRings()];

    protected override void Created()
    {
        Object.With(camera).Add(wire);
        Object.ClipChildren();
    }

    protected override void Frame() => wire.Points = [.. lamp.Select(camera.Project)];

    /// <summary>Circles of latitude and longitude, as pairs of points for each short line.</summary>
    static IEnumerable<Vector3> MakeRings()
    {
        const float step = MathF.Tau / Segments;
        for (var i = 0; i < Segments; i++)
        {
            float from = i * step, to = (i + 1) * step;
            for (var ring = -2; ring <= 2; ring++)
            {
                yield return PointOnGlobe(longitude: from, latitude: ring * 0.5f);
                yield return PointOnGlobe(longitude: to, latitude: ring * 0.5f);
            }
            // These circles pass through both poles, so their latitude makes a whole turn.
            for (var ring = 0; ring < 4; ring++)
            {
                yield return PointOnGlobe(longitude: ring * MathF.PI / 4, latitude: from);
                yield return PointOnGlobe(longitude: ring * MathF.PI / 4, latitude: to);
            }
            // The foot is a smaller ring below the globe.
            var footCenter = new Vector3(0, -1.25f, 0);
            yield return footCenter + 0.7f * PointOnGlobe(longitude: from, latitude: 0);
            yield return footCenter + 0.7f * PointOnGlobe(longitude: to, latitude: 0);
        }

        // The angles are in radians.
        static Vector3 PointOnGlobe(float longitude, float latitude) =>
            new(MathF.Cos(latitude) * MathF.Cos(longitude), MathF.Sin(latitude), MathF.Cos(latitude) * MathF.Sin(longitude));
    }
}
