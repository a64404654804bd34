namespace Game;

/// <summary>Cracks in the screen, as if it were a pane of glass that is hit from behind.</summary>
sealed class Cracks : Component
{
    const int Rays = 11;
    static readonly SKColor glassColor = new(0xFFDDF3FA);
    static readonly Vector2[] blowPositions = [new(-40, 70), new(430, -180), new(-520, 260)];

    /// <summary>Adds the cracks of a blow: rays with forks, and lines between them.</summary>
    /// <param name="blow">Number of the blow, from 0 to 2. Each one reaches further.</param>
    public void Hit(int blow)
    {
        var random = new Random(blow + 5);      // fixed, so that a blow always leaves the same cracks
        var reach = (blow + 1.6f) * 380;
        var rays = new List<Vector2>[Rays];
        for (var i = 0; i < Rays; i++)
        {
            var angle = (i + 0.7f * random.NextSingle()) * MathF.Tau / Rays;
            var length = reach * (0.5f + random.NextSingle());
            rays[i] = MakeRay(blowPositions[blow], angle, length, random);
            AddLine(rays[i], width: 2.5f);
            AddFork(rays[i], angle, length: reach * 0.35f, random);
        }
        AddSplinters(rays, random);
    }

    /// <summary>Adds a thinner crack that leaves the ray at a random point, to the left or to the right.</summary>
    void AddFork(List<Vector2> ray, float angle, float length, Random random)
    {
        var start = ray[random.Next(1, ray.Count - 1)];
        var turn = random.NextSingle() < 0.5f ? 0.5f : -0.5f;
        AddLine(MakeRay(start, angle + turn, length, random), width: 1.5f);
    }

    /// <summary>Connects neighbouring rays by lines, which look like splinters. There are fewer of them further out.</summary>
    void AddSplinters(List<Vector2>[] rays, Random random)
    {
        for (var ring = 1; ring <= 3; ring++)
            for (var i = 0; i < Rays; i++)
            {
                var hasLine = random.Next(4) >= ring;
                var next = (i + 1) % Rays;
                if (hasLine) AddLine([rays[i][ring], rays[next][ring]], width: 1.5f);
            }
    }

    static List<Vector2> MakeRay(Vector2 from, float angle, float length, Random random)
    {
        var points = new List<Vector2> { from };
        var distance = 0f;
        while (distance < length)
        {
            var usualStep = Math.Min(35 + distance * 0.3f, 90);     // longer further out
            var step = usualStep * (0.6f + random.NextSingle());
            distance += step;
            angle += 0.42f * (random.NextSingle() - 0.5f);
            points.Add(points[^1] + step * new Vector2(MathF.Cos(angle), MathF.Sin(angle)));
        }
        return points;
    }

    /// <summary>Adds a line. A thin one is more transparent.</summary>
    void AddLine(List<Vector2> points, float width)
    {
        var color = glassColor.WithAlpha((byte)(90 + 30 * width));
        Object.Add(new Polyline { Points = points, Width = width, Color = color }.At(0, 0, 0, 0));
    }
}
