using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// The map of the Nine Cities at night. It scales so that all cities are visible, and land and
/// sea fill the rest of its place. Markers are added to <see cref="View"/>, at coordinates
/// from <see cref="Land"/>: from the upper left corner of the drawing, y downwards.
/// </summary>
public sealed class Country : Component
{
    const float DrawingWidth = 1900, DrawingHeight = 900, SouthHeight = 300, SeaMargin = 4000;

    /// <summary>
    /// The part of the drawing that must stay visible: the cities with their names and what is shown above and below them.
    /// </summary>
    static readonly SKRect inhabited = new(115, 50, 1440, 858);

    static readonly SKColor roadColor = new(0x8CC9A45C), seaColor = new(0xFF081720);

    public static Land Land { get; } = WindowFile.Read<Land>(Resources.Root, "ninecities");

    /// <summary>Returns the key of a city's name.</summary>
    public static string NameOf(string city) => Land.Cities[city].Name;

    /// <summary>Returns the points of the road through these cities, as positions in <see cref="View"/>.</summary>
    public static IEnumerable<Vector2> Road(string[] cities)
    {
        var legs = cities.Zip(cities.Skip(1));      // from each city to the next
        return legs.SelectMany(leg => Road(Land.Cities[leg.First], Land.Cities[leg.Second]));
    }

    /// <summary>Returns the road between two neighbouring cities, which the map may have in the other direction.</summary>
    static IEnumerable<Vector2> Road(LandCity from, LandCity to)
    {
        foreach (var road in Land.Roads)        // each is a list of numbers: x, y, x, y ...
        {
            int[] start = road[..2], end = road[^2..];
            if (IsAt(from, start) && IsAt(to, end)) return ToPoints(road);
            if (IsAt(to, start) && IsAt(from, end)) return ToPoints(road).Reverse();
        }
        throw new ArgumentException($"no road leads from {from.Name} to {to.Name}");

        static bool IsAt(LandCity city, int[] point) => city.X == point[0] && city.Y == point[1];
    }

    static Vector2[] ToPoints(int[] way) => [.. way.Chunk(2).Select(point => new Vector2(point[0], -point[1]))];

    readonly SceneObject shade = Group("shade");

    /// <summary>The scaled drawing; one unit is one unit of the drawing.</summary>
    public SceneObject View { get; }

    /// <summary>How far panels cover the map at each side.</summary>
    public SKRect PanelMargins { get; init; }

    /// <summary>A colour that darkens land and sea, but not the lights of the cities.</summary>
    public SKColor ShadeColor { init => shade.WithChildren(Block(value).Fill()); }

    /// <summary>The lights of a city, without its name.</summary>
    public SceneObject LightsOf(string name) => View.Find(name)!;
    public IEnumerable<SceneObject> AllLights => Land.Cities.Keys.Select(LightsOf);

    public Country()
    {
        var roads = Land.Roads.Select(road => new Polyline { Points = ToPoints(road), Color = roadColor }.Pin(0, 1));
        View = Group("view",
            Picture("Country/land").Fill(),
            Picture("Country/south").FromTopLeft(0, DrawingHeight, DrawingWidth, SouthHeight));
        View.WithChildren(roads.Select(road => road.Object));
        View.Add(shade.Fill(margin: -SeaMargin));
        foreach (var name in Land.Cities.Keys) AddLights(name);
        foreach (var city in Land.Cities.Values) AddLabel(city);
        Object.ClipChildren();
        this.Fill().WithChildren(
            Block(seaColor).Fill(),
            View.FromTopLeft(0, 0, DrawingWidth, DrawingHeight));
    }

    /// <summary>Adds the lights of a city, if there is a picture of them.</summary>
    void AddLights(string city)
    {
        var lights = Picture("Country/" + city);
        if (lights.Sprite is { } sprite)
            View.Add(lights.Name(city).FromTopLeft(sprite.Offset.X, sprite.Offset.Y, sprite.Width, sprite.Height));
    }

    /// <summary>Adds the name of a city, on a background because the lights behind it have many colours.</summary>
    void AddLabel(LandCity city)
    {
        const float belowCity = 24;
        var name = OneLine(city.Name, 26, Ink, TextAlign.Center, font: "serif");
        name.Fit = Fit.Both;
        var label = Block(Ground.WithAlpha(150), radius: 17).WithChildren(name);
        label.Object.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Left = 12, Right = 12 });
        View.Add(label.Anchor(0, 1).At(city.X, -city.Y - belowCity));
    }

    /// <summary>Returns the position of a city from the centre of the map.</summary>
    public Vector2 PlaceOf(string name)
    {
        var city = Land.Cities[name];
        // On the screen, y counts upwards; in the drawing, downwards.
        var fromDrawingCorner = new Vector2(city.X, -city.Y) * View.Scale;
        var fromMapCorner = View.Position + fromDrawingCorner;
        var mapCorner = new Vector2(-Object.Width, Object.Height) / 2;      // the upper left one, from the centre
        return fromMapCorner + mapCorner;
    }

    protected override void Started() => Frame();

    protected override void Frame()
    {
        var freeWidth = Object.Width - PanelMargins.Left - PanelMargins.Right;
        var freeHeight = Object.Height - PanelMargins.Top - PanelMargins.Bottom;
        var scale = MathF.Min(freeWidth / inhabited.Width, freeHeight / inhabited.Height);
        View.Scale = new(scale);
        // The position is that of the drawing's upper left corner, from the map's:
        // a larger x moves the drawing to the right, a larger y moves it up.
        var centredX = PanelMargins.Left + freeWidth / 2 - inhabited.MidX * scale;
        var centredY = inhabited.MidY * scale - PanelMargins.Top - freeHeight / 2;
        // The drawing ends at the land's northern and eastern border, so
        // it may not leave a gap there. South and west of it is only sea.
        float xAtEasternEdge = Object.Width - DrawingWidth * scale, yAtNorthernEdge = 0;
        View.Position = new(MathF.Max(xAtEasternEdge, centredX), MathF.Max(yAtNorthernEdge, centredY));
    }
}
