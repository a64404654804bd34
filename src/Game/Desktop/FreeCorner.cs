using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Where on the desk somebody speaks, or a letter is announced: as near to a corner as they can be where they hide no clock, and least of what can be read.</summary>
/// <param name="Side">Which corner: 0 or 1 from the left, and from below.</param>
/// <param name="Place">How far they stand from it.</param>
/// <param name="Middle">The same place, from the middle of the screen.</param>
/// <param name="Hidden">How much they hide there, see <see cref="Sights"/>, and may hide soon.</param>
/// <param name="IsFree">True if nothing is covered that can be read or pressed. What can wait is shown only then.</param>
readonly record struct FreeCorner(Vector2 Side, Vector2 Place, Vector2 Middle, float Hidden, bool IsFree)
{
    /// <summary>Seconds between two looks for a better corner. Whatever is read meanwhile, another page, a list that grows, a map that moves, isn't covered for longer.</summary>
    public const float Often = 0.5f;

    /// <summary>True in the steps in which a card looks for a better corner: never while the player holds something or the notes slide.</summary>
    public static bool MayMove => Engine.Clock.Now % Often < Engine.Clock.Delta && gameManager.homeScene is { eventsystem.Held: false, Evidence.IsSliding: false };

    const float Edge = 24, Step = 24, Apart = 12;

    /// <summary>In squares: less than a word, or the edge of a picture.</summary>
    const float Hardly = 5;

    /// <summary>What a step away costs, and what it costs to lie on the window in front or the open notes, where more may soon be read, and on a clock: in squares of words.</summary>
    const float Away = 0.15f, InUse = 10, Clock = 1e6f;

    static readonly Vector2[] corners = [new(1, 0), new(0, 0), new(1, 1), new(0, 1)];

    /// <param name="below">So much of the lower edge is taken.</param>
    /// <param name="now">Where they stand, or would like to: they stay as near to it as they can.</param>
    /// <param name="except">What stands there already hides nothing from itself, and needn't make way for whoever makes way for it.</param>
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
