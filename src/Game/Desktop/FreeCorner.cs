using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A place near a corner of the desktop for a remark, a call or a notice: the one that covers no clock and the least text.</summary>
/// <param name="Side">The corner: 0 or 1 from the left and from below.</param>
/// <param name="Place">Offset from the corner.</param>
/// <param name="Middle">The same place, from the middle of the screen.</param>
/// <param name="Hidden">Cost of what it covers, see <see cref="Sights"/>.</param>
/// <param name="IsFree">True if nothing is covered that can be read or pressed. What can wait is shown only then.</param>
readonly record struct FreeCorner(Vector2 Side, Vector2 Place, Vector2 Middle, float Hidden, bool IsFree)
{
    /// <summary>Seconds between two searches for a better place: text that appears below a card isn't covered for longer.</summary>
    public const float Often = 0.5f;

    /// <summary>True in the steps in which a card looks for a better corner: never while the player holds something or the notes slide.</summary>
    public static bool MayMove => Engine.Clock.Now % Often < Engine.Clock.Delta && gameManager.homeScene is { eventsystem.Held: false, Evidence.IsSliding: false };

    const float Edge = 24, Step = 24, Apart = 12;

    /// <summary>Amount of covered text that counts as nothing: less than a word, or the edge of a picture.</summary>
    const float Hardly = 5;

    /// <summary>Cost of a step away from the wanted place, of covering the front window or the open notes, and of covering a clock; in cells of text.</summary>
    const float Away = 0.15f, InUse = 10, Clock = 1e6f;

    static readonly Vector2[] corners = [new(1, 0), new(0, 0), new(1, 1), new(0, 1)];

    /// <param name="below">Height at the lower edge that can't be used.</param>
    /// <param name="now">The current or wanted place. The result is as near to it as possible.</param>
    /// <param name="except">Objects that don't count as covered, such as the card itself.</param>
    public static FreeCorner For(float width, float height, float below = 0, Vector2? now = null, params SceneObject?[] except)
    {
        var (sights, size, screen, zoom) = (new Sights(except), new Vector2(width, height), Stage.Current.Root.Size, Stage.Current.Zoom);
        var front = Windows.Front?.Area ?? default;
        var box = gameManager.homeScene!.Evidence.Shown > 0 ? SKRect.Create((screen.X - ItemBox.Breadth) * zoom, 0, ItemBox.Breadth * zoom, screen.Y * zoom) : default;
        var clocks = gameManager.homeScene.Object.GetBelow<CountDown>().Where(clock => clock.Object.ActiveInTree).Select(clock => clock.Object.Parent!.ScreenRect).ToArray();
        var (best, least) = (default(FreeCorner), float.PositiveInfinity);
        foreach (var side in corners)
        {
            var (at, room) = ((side - new Vector2(0.5f)) * (screen - size), (screen - size) / 2);
            var corner = new Vector2(side.X == 1 ? -Edge : HomeScene.Dock + Edge, side.Y == 1 ? -HomeScene.Bar - Edge : below + Edge);
            if (now is { } stands) Try(stands - at);
            for (var x = MathF.Abs(corner.X); x <= room.X; x += Step)
                for (var y = MathF.Abs(corner.Y); y <= room.Y; y += Step) Try(new(x * MathF.Sign(corner.X), y * MathF.Sign(corner.Y)));

            void Try(Vector2 place)
            {
                var middle = at + place;
                var cost = Away / Step * Vector2.Distance(now ?? at + corner, middle);
                if (cost >= least) return;
                var picture = SKRect.Create((screen.X / 2 + middle.X - width / 2) * zoom, (screen.Y / 2 - middle.Y - height / 2) * zoom, width * zoom, height * zoom);
                var read = sights.Below(middle, size + new Vector2(Apart));
                var hidden = read;
                if (picture.IntersectsWith(front)) hidden += InUse;
                if (picture.IntersectsWith(box)) hidden += InUse;
                if (Array.Exists(clocks, picture.IntersectsWith)) hidden += Clock;
                if (cost + hidden < least) (best, least) = (new(side, place, middle, hidden, read < Hardly), cost + hidden);
            }
        }
        return best;
    }
}
