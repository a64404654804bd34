namespace Game;

/// <summary>Finds a place for the card of a lesson: near the object that it is about, and where it covers little.</summary>
/// <param name="content">What is on the screen below the card.</param>
/// <param name="target">The middle of the object.</param>
/// <param name="halfRing">Half the size of the ring around the object.</param>
/// <param name="halfCard">Half the size of the card.</param>
/// <param name="limit">How far the card's middle may be from that of the screen.</param>
sealed class CardPlacement(ContentMap content, Vector2 target, Vector2 halfRing, Vector2 halfCard, Vector2 limit)
{
    /// <summary>The usual distance between card and ring.</summary>
    public const float Gap = 30;

    const float Step = 24, CoversTargetCost = 400, DiagonalCost = 4, MoveCost = 12, CrossingWeight = 2, Margin = 60;

    /// <summary>Returns the best offset from the target, or the current one unless another is clearly better.</summary>
    /// <param name="current">The current offset; 0 if the card has no place yet.</param>
    public Vector2 FindOffset(Vector2 current)
    {
        var best = current;
        var hasPlace = current != default;
        var lowestCost = hasPlace ? CostOf(target + current) - MoveCost : float.PositiveInfinity;
        // The first of equally good places is taken: rather on the right, and rather below.
        var distance = halfRing + halfCard + new Vector2(Gap);
        var right = target.X + distance.X;
        var left = target.X - distance.X;
        var below = target.Y - distance.Y;
        var above = target.Y + distance.Y;
        foreach (var x in Candidates([right, left, target.X], limit.X))
            foreach (var y in Candidates([below, above, target.Y], limit.Y))
            {
                var place = new Vector2(x, y);
                var cost = CostOf(place);
                if (cost >= lowestCost) continue;
                lowestCost = cost;
                best = place - target;
            }
        return best;
    }

    /// <summary>Positions along one axis: the preferred ones that are on the screen, then any from edge to edge.</summary>
    static IEnumerable<float> Candidates(float[] preferred, float limit)
    {
        foreach (var place in preferred) if (MathF.Abs(place) <= limit) yield return place;
        for (var place = -limit; place <= limit; place += Step) yield return place;
    }

    /// <summary>How bad a place for the card is: by what the card covers there, and by how far from the object it is.</summary>
    float CostOf(Vector2 cardCenter)
    {
        var space = SpaceToRing(cardCenter);
        var coversTarget = space == Vector2.Zero;
        var isDiagonal = space.X > 0 && space.Y > 0;
        var cost = CoveredContent(cardCenter) + DistanceCost(space);
        if (coversTarget) cost += CoversTargetCost;
        cost += ConnectorCost(cardCenter);
        if (isDiagonal) cost += DiagonalCost;
        return cost;
    }

    /// <summary>The space between the card and the ring around the object, along each axis; 0 where they overlap.</summary>
    Vector2 SpaceToRing(Vector2 cardCenter)
    {
        var distance = Vector2.Abs(cardCenter - target);
        return Vector2.Max(Vector2.Zero, distance - halfRing - halfCard);
    }

    float CoveredContent(Vector2 cardCenter) => content.AmountUnder(cardCenter, 2 * halfCard + new Vector2(Margin));

    static float DistanceCost(Vector2 space) => MathF.Abs(space.Length() - Gap) / 6;

    /// <summary>The cost of the text and pictures that the line between ring and card would cross.</summary>
    float ConnectorCost(Vector2 cardCenter)
    {
        var from = NearestPointOfBox(target, halfRing, cardCenter);
        var to = NearestPointOfBox(cardCenter, halfCard, from);
        var pointCount = (int)(Vector2.Distance(from, to) / Step);
        var crossed = 0f;
        for (var i = 1; i < pointCount; i++)
        {
            var point = Vector2.Lerp(from, to, (float)i / pointCount);
            crossed += content.AmountUnder(point, size: Vector2.Zero);
        }
        return CrossingWeight * crossed;
    }

    /// <summary>The point of a rectangle that is nearest to another point.</summary>
    public static Vector2 NearestPointOfBox(Vector2 center, Vector2 halfSize, Vector2 to) =>
        Vector2.Clamp(to, center - halfSize, center + halfSize);
}
