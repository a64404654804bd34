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
        var start = new Vector2(from.X, -from.Y);
        var end = new Vector2(to.X, -to.Y);
        foreach (var road in Land.Roads.Select(ToPoints))
        {
            if (road[0] == start && road[^1] == end) return road;
            if (road[0] == end && road[^1] == start) return road.Reverse();
        }
        throw new ArgumentException($"no road leads from {from.Name} to {to.Name}");
    }

    /// <summary>Converts a road from the map's file, a list of numbers: x, y, x, y ... In the file, y counts downwards.</summary>
    static Vector2[] ToPoints(int[] road) => [.. road.Chunk(2).Select(point => new Vector2(point[0], -point[1]))];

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
        View = Group("view",
            Picture("Country/land").Fill(),
            Picture("Country/south").FromTopLeft(0, DrawingHeight, DrawingWidth, SouthHeight));
        foreach (var road in Land.Roads)
            View.Add(new Polyline { Points = ToPoints(road), Color = roadColor }.FromTopLeft(0, 0));
        View.Add(shade.Fill(margin: -SeaMargin));       // also over the sea around the drawing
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
        if (lights.Sprite is not { } sprite) return;
        var place = sprite.Offset;      // where the picture was cut out of the drawing
        View.Add(lights.Name(city).FromTopLeft(place.X, place.Y, sprite.Width, sprite.Height));
    }

    /// <summary>Adds the name of a city, on a dark background because the lights behind the name have many colours.</summary>
    void AddLabel(LandCity city)
    {
        const float belowCity = 24;
        var name = OneLine(city.Name, 26, Ink, TextAlign.Center, font: "serif");
        name.Fit = Fit.Both;
        var label = Block(Ground.WithAlpha(150), radius: 17).WithChildren(name);
        label.Object.With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Left = 12, Right = 12 });
        View.Add(label.Anchor(0, 1).At(city.X, -city.Y - belowCity));
    }

    /// <summary>Returns the position of a city from the centre of the map, y upwards.</summary>
    public Vector2 PlaceOf(string name)
    {
        var city = Land.Cities[name];
        var inDrawing = new Vector2(city.X, -city.Y);       // from its upper left corner
        var inMap = View.Position + inDrawing * View.Scale;     // from the map's upper left corner
        return inMap + new Vector2(-Object.Width, Object.Height) / 2;
    }

    protected override void Started() => Frame();

    /// <summary>
    /// Scales the drawing so that all cities fit into the part of the map that no panel covers, and centres them there.
    /// </summary>
    protected override void Frame()
    {
        var freeWidth = Object.Width - PanelMargins.Left - PanelMargins.Right;
        var freeHeight = Object.Height - PanelMargins.Top - PanelMargins.Bottom;
        var scale = MathF.Min(freeWidth / inhabited.Width, freeHeight / inhabited.Height);
        View.Scale = new(scale);
        var left = PanelMargins.Left + freeWidth / 2 - inhabited.MidX * scale;
        var top = PanelMargins.Top + freeHeight / 2 - inhabited.MidY * scale;
        // The drawing ends in the east and north, where it may leave no gap. In the south and west, the sea goes on.
        var minLeft = Object.Width - DrawingWidth * scale;
        const float maxTop = 0;
        View.FromTopLeft(MathF.Max(left, minLeft), MathF.Min(top, maxTop));
    }
}
