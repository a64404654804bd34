namespace Game;

/// <summary>The coiled cord between a telephone and its receiver. It swings like a spring when the receiver moves.</summary>
/// <param name="receiver">The object at the moving end.</param>
/// <param name="telephone">The fixed end, in the drawing.</param>
sealed class Cord(SceneObject receiver, Vector2 telephone) : Component
{
    const int Coils = 34, PointsPerCoil = 8;
    const float Sag = 330, Radius = 13, Stiffness = 40, Damping = 1.3f;

    readonly Polyline coil = new() { Color = new(0xFF16302F), Width = 13 };
    readonly Polyline shine = new() { Color = new(0xFF7FAA9C), Width = 5 };
    Vector2 controlPoint, velocity;     // the control point of the curve is the weight on the spring
    bool isPlaced;

    protected override void Started() => Object.WithChildren(coil, shine);

    protected override void Frame()
    {
        var from = PlaceOfReceiver();
        var to = new Vector2(telephone.X, -telephone.Y);        // in a drawing Y grows downwards
        var rest = RestPoint(from, to);
        var hangsStill = isPlaced && Vector2.Distance(controlPoint, rest) < 0.5f && velocity.Length() < 4;
        if (hangsStill) return;
        if (!isPlaced) controlPoint = rest;
        isPlaced = true;
        SwingTowards(rest);
        DrawCoil(from, to);
    }

    /// <summary>Moves the control point like a weight on a spring.</summary>
    void SwingTowards(Vector2 rest)
    {
        var acceleration = (rest - controlPoint) * Stiffness - velocity * Damping;
        velocity += acceleration * Clock.Delta;
        controlPoint += velocity * Clock.Delta;
    }

    void DrawCoil(Vector2 from, Vector2 to)
    {
        var points = new Vector2[Coils * PointsPerCoil + 1];
        for (var i = 0; i < points.Length; i++) points[i] = CoilPoint(from, to, i);
        coil.Points = points;
        shine.Points = points;
    }

    Vector2 PlaceOfReceiver()
    {
        var pixel = receiver.ScreenMatrix.MapPoint(receiver.Rect.MidX, receiver.Rect.MidY);
        return Object.FromScreen(new(pixel.X, pixel.Y));
    }

    /// <summary>Where the control point rests: below the middle of the cord's ends, lower the nearer they are.</summary>
    static Vector2 RestPoint(Vector2 from, Vector2 to)
    {
        var depth = Math.Max(170, Sag - Vector2.Distance(from, to) / 3);
        return (from + to) / 2 - new Vector2(90, depth);
    }

    /// <summary>A point of the coil, which winds around a quadratic Bézier curve.</summary>
    Vector2 CoilPoint(Vector2 from, Vector2 to, int i)
    {
        var t = (float)i / (Coils * PointsPerCoil);
        // The curve touches the line between these two points, so that is also its direction.
        var lineStart = Vector2.Lerp(from, controlPoint, t);
        var lineEnd = Vector2.Lerp(controlPoint, to, t);
        var onCurve = Vector2.Lerp(lineStart, lineEnd, t);
        var along = Vector2.Normalize(lineEnd - lineStart);
        var across = new Vector2(-along.Y, along.X);
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / PointsPerCoil);
        // Each coil is an ellipse around the curve, half as long as it is wide.
        return onCurve + Radius * (sin * across + 0.5f * cos * along);
    }
}
