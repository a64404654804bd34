/*
 * Shows the map in windows of several shapes and checks, from the rectangles of its laid-out
 * texts, that each city's name lies in the room the panels leave free and that the land reaches
 * the right edge.
 */
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>The map of the Nine Cities, on which contests are played.</summary>
public sealed class CountryTests
{
    [Theory, InlineData(1440, 1080), InlineData(1920, 1080), InlineData(2560, 1080), InlineData(960, 1050)]
    public void Every_city_can_be_seen_beside_the_panels_on_every_screen(int width, int height)
    {
        using var robot = new Robot(width: width, height: height);
        var country = new Country { PanelMargins = new(300, 40, 400, 0) };
        robot.Stage.Root.Add(country.Object);
        robot.Stage.Step();
        robot.Stage.Step();

        var zoom = robot.Stage.Zoom;
        // The margins are in stage units, the rectangles in pixels. With a zoom of 0.5 and a width
        // of 960, the free room runs from 150 to 760.
        var free = new SKRect(300 * zoom, 40 * zoom, width - 400 * zoom, height);
        var names = country.Object.GetBelow<Text>().ToArray();
        Assert.Equal(Country.Land.Cities.Count, names.Length);
        Assert.All(names, name => Assert.True(free.Contains(name.Object.ScreenRect), $"{name.Content} lies at {name.Object.ScreenRect}"));
        Assert.True(country.View.ScreenRect.Right >= width - 1, "the land ends before the screen");
    }
}
