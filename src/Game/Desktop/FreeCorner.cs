namespace Game;

/// <summary>
/// A place near a corner of the desktop for a remark, a call or a notice: the one that covers no clock and the least text.
/// </summary>
/// <param name="Side">The corner: 0 or 1 from the left and from below.</param>
/// <param name="Offset">Offset from the corner.</param>
/// <param name="Center">Center of the place, from the middle of the screen.</param>
/// <param name="HidesText">True if at least a cell of text is covered, or something that matters as much.</param>
/// <param name="IsFree">True if nothing is covered that can be read or
/// pressed. Remarks and notices that can wait are shown only then.</param>
readonly record struct FreeCorner(Vector2 Side, Vector2 Offset, Vector2 Center, bool HidesText, bool IsFree)
{
    /// <summary>Seconds between two searches for a better place. New text below a card isn't covered for longer.</summary>
    public const float SearchInterval = 0.5f;

    /// <summary>
    /// True when a card should look for a better place: in one step of
    /// each interval, unless the player holds something or the notes slide.
    /// </summary>
    public static bool IsTimeToSearch
    {
        get
        {
            var isIntervalStart = Clock.Now % SearchInterval < Clock.Delta;
            return isIntervalStart && gameManager.homeScene is { Input.Held: false, Evidence.IsSliding: false };
        }
    }

    /// <summary>The corners in the order in which they are tried.</summary>
    static readonly Vector2[] corners = [new(1, 0), new(0, 0), new(1, 1), new(0, 1)];

    /// <summary>Finds the place where a card of this size covers the least.</summary>
    /// <param name="takenAtBottom">Height at the lower edge that can't be used.</param>
    /// <param name="near">The current or wanted place. The result is as near to it as possible.</param>
    /// <param name="except">Objects that don't count as covered, such as the card itself.</param>
    public static FreeCorner Find(
        float width, float height, float takenAtBottom = 0, Vector2? near = null, params SceneObject?[] except)
    {
        var search = new CornerSearch(new Vector2(width, height), new ContentMap(except));
        foreach (var corner in corners) search.TryPlacesAt(corner, takenAtBottom, near);
        return search.Best;
    }
}

/// <summary>
/// Looks for the cheapest place for a card. A place costs more if the card
/// covers more there, and if it is farther from the wanted place or the corner.
/// </summary>
sealed class CornerSearch(Vector2 size, ContentMap contentMap)
{
    const float ScreenMargin = 24, Step = 24, Gap = 12;

    /// <summary>Amount of covered text that counts as nothing: less than a word, or the edge of a picture.</summary>
    const float Negligible = 5;

    // Costs are measured in covered cells of text, see ContentMap.

    /// <summary>Cost of each unit between a place and the wanted one.</summary>
    const float DistanceCost = 0.15f / Step;

    /// <summary>Cost of covering the front window or the open evidence box, and of covering a clock.</summary>
    const float InUseCost = 10, ClockCost = 1e6f;

    readonly Vector2 screen = Stage.Current.Root.Size;
    readonly SKRect frontWindow = Windows.Front?.ScreenArea ?? default;
    readonly SKRect evidenceBox = EvidenceArea();
    readonly SKRect[] clocks = ClockAreas();
    float lowestCost = float.PositiveInfinity;

    /// <summary>The cheapest place so far.</summary>
    public FreeCorner Best { get; private set; }

    /// <summary>Tries the wanted place, and then all places in steps from this corner to the middle of the screen.</summary>
    /// <param name="corner">x is 0 for the left edge and 1 for the right; y is 0 for the lower edge and 1 for the upper.</param>
    /// <param name="wantedCenter">Center of the wanted place; null for the place that is nearest to the corner.</param>
    public void TryPlacesAt(Vector2 corner, float takenAtBottom, Vector2? wantedCenter)
    {
        // All offsets count from the place where the card touches both edges of the screen at this corner.
        // The card's center is then half of the free width and height away from the middle of the screen.
        var centerInCorner = (corner - new Vector2(0.5f)) * (screen - size);
        var offsets = OffsetsFrom(corner, takenAtBottom).ToList();
        var target = wantedCenter ?? centerInCorner + offsets.FirstOrDefault();
        if (wantedCenter is { } wanted) offsets.Insert(0, wanted - centerInCorner);
        foreach (var offset in offsets) KeepIfCheapest(corner, offset, centerInCorner + offset, target);
    }

    /// <summary>Offsets from a corner in steps to the middle of the screen.</summary>
    /// <param name="corner">x is 0 for the left edge and 1 for the right; y is 0 for the lower edge and 1 for the upper.</param>
    /// <param name="takenAtBottom">Height at the lower edge that can't be used.</param>
    IEnumerable<Vector2> OffsetsFrom(Vector2 corner, float takenAtBottom)
    {
        var inwards = new Vector2(corner.X == 0 ? 1 : -1, corner.Y == 0 ? 1 : -1);
        var nearest = MarginsAt(corner, takenAtBottom);
        var farthest = (screen - size) / 2;
        for (var x = nearest.X; x <= farthest.X; x += Step)
            for (var y = nearest.Y; y <= farthest.Y; y += Step) yield return new Vector2(x, y) * inwards;
    }

    /// <summary>
    /// The smallest distances from the edges at this corner. They leave the dock
    /// at the left edge free, the bar at the upper edge, and what is taken at the lower one.
    /// </summary>
    static Vector2 MarginsAt(Vector2 corner, float takenAtBottom)
    {
        bool isAtLeft = corner.X == 0, isAtBottom = corner.Y == 0;
        var takenAtSide = isAtLeft ? HomeScene.DockWidth : 0;
        var takenAboveOrBelow = isAtBottom ? takenAtBottom : HomeScene.BarHeight;
        return new(ScreenMargin + takenAtSide, ScreenMargin + takenAboveOrBelow);
    }

    /// <summary>Remembers this place if it is the cheapest so far.</summary>
    void KeepIfCheapest(Vector2 corner, Vector2 offset, Vector2 center, Vector2 target)
    {
        var distanceCost = DistanceCost * Vector2.Distance(target, center);
        if (distanceCost >= lowestCost) return;      // what the card covers can only add to the cost
        var coveredContent = contentMap.AmountUnder(center, size + new Vector2(Gap));
        var coverCost = CoverCost(center, coveredContent);
        var cost = distanceCost + coverCost;
        if (cost >= lowestCost) return;
        lowestCost = cost;
        var hidesText = coverCost >= ContentMap.TextWeight;     // at least one cell of text
        Best = new(corner, offset, center, hidesText, IsFree: coveredContent < Negligible);
    }

    /// <summary>
    /// Cost of what a card would cover at this place: text and pictures, and
    /// more if it touches the front window, the evidence box or even a clock.
    /// </summary>
    float CoverCost(Vector2 center, float coveredContent)
    {
        var area = CardAreaAt(center);
        var cost = coveredContent;
        if (area.IntersectsWith(frontWindow)) cost += InUseCost;
        if (area.IntersectsWith(evidenceBox)) cost += InUseCost;
        if (Array.Exists(clocks, area.IntersectsWith)) cost += ClockCost;
        return cost;
    }

    /// <summary>The card's rectangle on the screen, in pixels.</summary>
    /// <param name="center">Counts from the middle of the screen, and upwards.</param>
    SKRect CardAreaAt(Vector2 center)
    {
        var left = screen.X / 2 + center.X - size.X / 2;
        var top = screen.Y / 2 - center.Y - size.Y / 2;
        return InPixels(left, top, size.X, size.Y);
    }

    /// <summary>The place of the evidence box on the screen; empty while it is closed.</summary>
    static SKRect EvidenceArea()
    {
        if (Home.Evidence.VisibleWidth == 0) return default;
        var screen = Stage.Current.Root.Size;
        return InPixels(screen.X - ItemBox.Breadth, 0, ItemBox.Breadth, screen.Y);
    }

    /// <summary>The places of all visible clocks, each with the frame around it.</summary>
    static SKRect[] ClockAreas()
    {
        var clocks = Home.Object.GetBelow<CountDown>().Where(clock => clock.Object.ActiveInTree);
        return [.. clocks.Select(clock => clock.Object.Parent!.ScreenRect)];
    }

    /// <summary>Converts a rectangle from units, measured from the upper left corner of the screen, to pixels.</summary>
    static SKRect InPixels(float left, float top, float width, float height)
    {
        var zoom = Stage.Current.Zoom;
        return SKRect.Create(left * zoom, top * zoom, width * zoom, height * zoom);
    }
}
