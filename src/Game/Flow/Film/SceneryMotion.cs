namespace Game;

/// <summary>Small, slow movements in a still picture, such as steam or a pendulum.</summary>
public static class SceneryMotion
{
    /// <summary>Moves a value back and forth until the object is destroyed.</summary>
    /// <param name="time">Seconds for one way.</param>
    public static SceneObject Oscillate(this SceneObject o, float from, float to, float time, Action<SceneObject, float> set)
    {
        Tween.Value(o, from, to, time, value => set(o, value)).With(Eases.InOutQuad).Loop(backAndForth: true);
        return o;
    }

    /// <summary>Varies the brightness of a flame in steps too small to see: each redraws a large part of the screen.</summary>
    public static SceneObject FlickerFlame(this SceneObject light, float least, float time)
    {
        const int steps = 50;       // from dark to fully bright
        return light.Oscillate(1, least, time, (o, alpha) => o.Alpha = MathF.Round(alpha * steps) / steps);
    }

    /// <summary>Rotates a piece back and forth around its pivot, like a pendulum or an arm.</summary>
    public static SceneObject Swing(this SceneObject piece, float from, float to, float time) =>
        piece.Oscillate(from, to, time, (o, angle) => o.Rotation = angle);

    /// <summary>Stretches a piece upwards by a share of its height, and back: a fire, or the blanket of a sleeper.</summary>
    public static SceneObject Stretch(this SceneObject piece, float by, float time) =>
        piece.WithPivot(0.5f, 0).Oscillate(1, 1 + by, time, (o, tall) => o.Scale = new(1, tall));

    /// <summary>Sets the pivot without moving the piece. It is given in shares of the size, from the lower left.</summary>
    public static SceneObject WithPivot(this SceneObject piece, float x, float y)
    {
        piece.Position += (new Vector2(x, y) - piece.Pivot) * piece.Size;
        piece.Pivot = new(x, y);
        return piece;
    }

    /// <summary>Makes steam that rises from a point in the drawing.</summary>
    public static SceneObject Steam(float x, float y, float tall = 100)
    {
        var middleY = y - tall / 2;
        return new Steam().InDrawing(x, middleY, tall * 0.4f, tall);
    }

    /// <summary>Makes a person's breath in the cold: a small cloud that leaves the mouth and fades, again and again.</summary>
    /// <param name="distance">How far it drifts to the right.</param>
    public static SceneObject Breath(float x, float y, float distance)
    {
        var cloud = Scenery.Piece("Canvas/breath", x, y, 150);
        var mouth = cloud.Position;
        Tween.Run(cloud, 4.2f, share =>
        {
            var progress = Math.Min(1, share * 1.7f);        // the rest of the time is the pause before the next breath
            cloud.X = mouth.X + distance * Eases.OutQuad(progress);
            cloud.Y = mouth.Y + 14 * progress;      // rises a little
            cloud.Scale = new(0.25f + 0.75f * progress);
            cloud.Alpha = MathF.Sin(MathF.PI * progress);
        }).With(Eases.Linear).Loop();
        return cloud;
    }
}
