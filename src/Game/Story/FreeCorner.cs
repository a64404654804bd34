using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>From where on the desk somebody speaks: the corner in which they hide no clock, and least of what is in use: the window in front, the questions or, over them, the open evidence box and its notes, the newest above all, and all of the screen of a contest.</summary>
/// <param name="Side">Which corner: 0 or 1 from the left, and from below.</param>
/// <param name="Place">How far they stand from it.</param>
/// <param name="Hidden">What they hide there, in quarters of their picture. What is read counts more than all notes beside it.</param>
readonly record struct FreeCorner(Vector2 Side, Vector2 Place, float Hidden)
{
    const float Edge = 24;
    static readonly Vector2[] corners = [new(1, 0), new(0, 0), new(1, 1), new(0, 1)];

    /// <param name="below">So much of the lower edge is taken.</param>
    /// <param name="now">Whoever stands in a corner that is as good as any stays there.</param>
    public static FreeCorner For(float width, float height, float below = 0, Vector2? now = null)
    {
        var (screen, zoom) = (Stage.Current.Root.Size, Stage.Current.Zoom);
        var (used, box) = (new List<(SKRect Area, int Weight)>(), gameManager.homeScene!.Evidence);
        if (box.Shown == 0) used.Add((gameManager.homeScene.goalDialog.Area, 2));
        else used.Add((SKRect.Create((screen.X - ItemBox.Breadth) * zoom, 0, ItemBox.Breadth * zoom, screen.Y * zoom), 1));
        foreach (var note in box.noteitemlist.Values)
            if (note.Object.ActiveInTree) used.Add((note.Object.ScreenRect, note == box.Newest ? 5 : 1));
        if (Windows.All.Select(window => window.Get<CustomDialog>()).LastOrDefault(window => window is { Object.ActiveInTree: true }) is { } front) used.Add((front.Area, 5));
        if (Contest.Find<Contest>() is not null) used.Add((SKRect.Create(screen.X * zoom, screen.Y * zoom), 1));
        var clocks = gameManager.homeScene.Object.GetBelow<CountDown>().Where(clock => clock.Object.ActiveInTree).ToArray();

        // Loops: queries over numbers are compiled only when they first run, and somebody begins to speak just then.
        FreeCorner? best = null;
        foreach (var side in corners)
        {
            var inBox = side.X == 1 && box.Shown > 0;
            var place = new Vector2(side.X == 1 ? -Edge : HomeScene.Dock + Edge, side.Y == 1 ? -HomeScene.Bar - Edge - (inBox ? box.Head : 0) : Edge + (inBox ? Math.Max(below, box.Foot) : below));
            var picture = SKRect.Create((place.X + side.X * (screen.X - width)) * zoom, ((1 - side.Y) * (screen.Y - height) - place.Y) * zoom, width * zoom, height * zoom);
            var hidden = 0f;
            foreach (var (area, weight) in used)
            {
                var both = SKRect.Intersect(area, picture);
                hidden += weight * MathF.Round(4 * both.Width * both.Height / (picture.Width * picture.Height));
            }
            if (clocks.Any(clock => picture.IntersectsWith(clock.Object.Parent!.ScreenRect))) hidden = float.MaxValue;
            if (best is not { } other || hidden < other.Hidden || hidden == other.Hidden && side == now) best = new(side, place, hidden);
        }
        return best!.Value;
    }
}
