using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A place near a corner of the desktop for a remark, a call or a notice: the one that covers no clock and the least text.</summary>
/// <param name="Side">The corner: 0 or 1 from the left and from below.</param>
/// <param name="Offset">Offset from the corner.</param>
/// <param name="Center">The same place, from the middle of the screen.</param>
/// <param name="Cost">Cost of what it covers, see <see cref="ContentMap"/>.</param>
/// <param name="IsFree">True if nothing is covered that can be read or pressed. What can wait is shown only then.</param>
readonly record struct FreeCorner(Vector2 Side, Vector2 Offset, Vector2 Center, float Cost, bool IsFree)
{
    /// <summary>Seconds between two searches for a better place: text that appears below a card isn't covered for longer.</summary>
    public const float SearchInterval = 0.5f;

    /// <summary>True in the steps in which a card looks for a better corner: never while the player holds something or the notes slide.</summary>
    public static bool MayMove => Engine.Clock.Now % SearchInterval < Engine.Clock.Delta && gameManager.homeScene is { eventsystem.Held: false, Evidence.IsSliding: false };

    const float ScreenMargin = 24, SearchStep = 24, Gap = 12;

    /// <summary>Amount of covered text that counts as nothing: less than a word, or the edge of a picture.</summary>
    const float Negligible = 5;

    /// <summary>Cost of a step away from the wanted place, of covering the front window or the open notes, and of covering a clock; in cells of text.</summary>
    const float DistanceCost = 0.15f, InUseCost = 10, ClockCost = 1e6f;

    static readonly Vector2[] corners = [new(1, 0), new(0, 0), new(1, 1), new(0, 1)];

    /// <param name="takenBelow">Height at the lower edge that can't be used.</param>
    /// <param name="current">The current or wanted place. The result is as near to it as possible.</param>
    /// <param name="except">Objects that don't count as covered, such as the card itself.</param>
    public static FreeCorner Find(float width, float height, float takenBelow = 0, Vector2? current = null, params SceneObject?[] except)
    {
        var (sights, size, screen, zoom) = (new ContentMap(except), new Vector2(width, height), Stage.Current.Root.Size, Stage.Current.Zoom);
        var front = Windows.Front?.ScreenArea ?? default;
        var box = gameManager.homeScene!.Evidence.VisibleWidth > 0 ? SKRect.Create((screen.X - ItemBox.Breadth) * zoom, 0, ItemBox.Breadth * zoom, screen.Y * zoom) : default;
        var clocks = gameManager.homeScene.Object.GetBelow<CountDown>().Where(clock => clock.Object.ActiveInTree).Select(clock => clock.Object.Parent!.ScreenRect).ToArray();
        var (best, least) = (default(FreeCorner), float.PositiveInfinity);
        foreach (var side in corners)
        {
            var (cornerCenter, room) = ((side - new Vector2(0.5f)) * (screen - size), (screen - size) / 2);
            var corner = new Vector2(side.X == 1 ? -ScreenMargin : HomeScene.Dock + ScreenMargin, side.Y == 1 ? -HomeScene.Bar - ScreenMargin : takenBelow + ScreenMargin);
            if (current is { } start) Try(start - cornerCenter);
            for (var x = MathF.Abs(corner.X); x <= room.X; x += SearchStep)
                for (var y = MathF.Abs(corner.Y); y <= room.Y; y += SearchStep) Try(new(x * MathF.Sign(corner.X), y * MathF.Sign(corner.Y)));

            void Try(Vector2 place)
            {
                var middle = cornerCenter + place;
                var cost = DistanceCost / SearchStep * Vector2.Distance(current ?? cornerCenter + corner, middle);
                if (cost >= least) return;
                var area = SKRect.Create((screen.X / 2 + middle.X - width / 2) * zoom, (screen.Y / 2 - middle.Y - height / 2) * zoom, width * zoom, height * zoom);
                var covered = sights.AmountUnder(middle, size + new Vector2(Gap));
                var hiddenCost = covered;
                if (area.IntersectsWith(front)) hiddenCost += InUseCost;
                if (area.IntersectsWith(box)) hiddenCost += InUseCost;
                if (Array.Exists(clocks, area.IntersectsWith)) hiddenCost += ClockCost;
                if (cost + hiddenCost < least) (best, least) = (new(side, place, middle, hiddenCost, covered < Negligible), cost + hiddenCost);
            }
        }
        return best;
    }
}
