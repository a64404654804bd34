/*
 * Checks where polylines leave paint by drawing them on a headless screen and reading back single
 * pixels. Each test adds a line to the scene of its own stage and asks IsDrawn about chosen
 * places. IsDrawn steps and draws before it looks, so a change made just before the question is
 * already on the screen.
 */
using SkiaSharp;

namespace Engine.Tests;

public class PolylineTests
{
    readonly HeadlessHost host = new(1920, 1080);
    readonly Stage stage;

    public PolylineTests()
    {
        Stage.Strict = true;
        stage = new Stage(host);
    }

    /// <summary>True if the lines are drawn at this place, measured from the middle of the screen.</summary>
    bool IsDrawn(float x, float y)
    {
        stage.Step();
        stage.Draw(always: true);
        using var image = host.Surface.Snapshot();
        using var pixels = image.PeekPixels();
        // Pixels count down from the top left corner, the scene counts up from the middle: (12,
        // 12) is pixel (972, 528).
        return pixels.GetPixelColor((int)(960 + x), (int)(540 - y)).Red > 128;
    }

    [Theory]
    [InlineData(JoinType.Miter, true, true)]
    [InlineData(JoinType.Round, true, false)]
    [InlineData(JoinType.Bevel, false, false)]
    public void Corners_are_pointed_round_or_cut(JoinType join, bool reachesRound, bool reachesPoint)
    {
        // The outer point of this corner is at (20, 20). (12, 12) is 17 from the bend, inside a
        // round join of radius 20 but beyond the cut, and (17, 17) is 24 away, so only a pointed
        // join covers it.
        stage.Scene.Add(new Polyline { Width = 40, LineJoin = join, Points = [new(-100, 0), new(0, 0), new(0, -100)] });
        Assert.Equal((reachesRound, reachesPoint), (IsDrawn(12, 12), IsDrawn(17, 17)));
    }

    [Fact]
    public void Pieces_stand_apart_and_an_odd_point_is_left_out()
    {
        stage.Scene.Add(new Polyline { Width = 10, LineList = true, LineJoin = JoinType.Bevel, Points = [new(0, 0), new(50, 0), new(100, 0), new(150, 0), new(200, 0)] });
        Assert.Equal([true, false, true, false], new[] { 25, 75, 125, 175 }.Select(x => IsDrawn(x, 0)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_cap_reaches_half_the_width_beyond_the_end(bool caps)
    {
        stage.Scene.Add(new Polyline { Width = 20, LineCaps = caps, LineJoin = JoinType.Miter, Points = [new(0, 0), new(100, 0)] });
        Assert.Equal((caps, false), (IsDrawn(107, 7), IsDrawn(113, 0)));
    }

    [Fact]
    public void A_line_follows_objects_until_they_are_gone()
    {
        SceneObject first = new SceneObject().At(-100, 0), second = new SceneObject().At(0, 0), third = new SceneObject().At(100, 0);
        var line = new Polyline { Width = 10 };
        // The line's own object stands aside at (30, 20), which must not shift the line away from
        // the objects it follows.
        stage.Scene.Add(first, second, third, line.At(30, 20).Object.With(new LineThrough(first, second, third)));
        Assert.True(IsDrawn(50, 0));
        second.Position = new(0, 200);
        // With the second object at (0, 200), the middle of the way to the third is (50, 100).
        Assert.Equal((false, true), (IsDrawn(50, 0), IsDrawn(50, 100)));
        second.Destroy();
        stage.Step();
        Assert.Equal((true, false), (IsDrawn(50, 0), IsDrawn(50, 100)));
        third.Destroy();
        stage.Step();
        Assert.False(IsDrawn(-50, 0));      // one point is no line
    }
}
