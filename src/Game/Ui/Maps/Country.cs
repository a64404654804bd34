using System.Numerics;
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// The land of the Nine Cities at night, seen from above: it covers its place, whatever its shape. What happens in it is added to
/// <see cref="View"/> and lies where <see cref="Land"/> says, counted from the upper left corner of the drawing.
/// </summary>
public sealed class Country : Component
{
    const float Width = 1600, Height = 900, South = 300;

    static readonly SKColor road = new(0x8CC9A45C);

    public static Land Land { get; } = WindowFile.Read<Land>(Resources.Root, "ninecities");

    /// <summary>The key of a city's name.</summary>
    public static string NameOf(string city) => Land.Cities[city].Name;

    /// <summary>The road through these cities, as places in <see cref="View"/>.</summary>
    public static IEnumerable<Vector2> Road(string[] cities) => cities.Zip(cities.Skip(1)).SelectMany(leg => Road(Land.Cities[leg.First], Land.Cities[leg.Second]));

    static IEnumerable<Vector2> Road(LandCity from, LandCity to)
    {
        static bool Is(LandCity city, int[] at) => city.X == at[0] && city.Y == at[1];
        foreach (var way in Land.Roads)
        {
            if (Is(from, way[..2]) && Is(to, way[^2..])) return Places(way);
            if (Is(to, way[..2]) && Is(from, way[^2..])) return Places(way).Reverse();
        }
        throw new ArgumentException($"no road leads from {from.Name} to {to.Name}");
    }

    static Vector2[] Places(int[] way) => [.. way.Chunk(2).Select(point => new Vector2(point[0], -point[1]))];

    readonly bool isWhole;

    /// <summary>The drawing, in its own measure.</summary>
    public SceneObject View { get; }

    /// <summary>The lights of a city, which can go out; its name stays.</summary>
    public SceneObject City(string name) => View.Find(name)!;
    public IEnumerable<SceneObject> Cities => Land.Cities.Keys.Select(City);

    /// <param name="isWhole">A tall screen shows the southern sea, too, in place of less of the land.</param>
    public Country(bool isWhole = false)
    {
        this.isWhole = isWhole;
        View = Group("view", Picture("Country/land").Fill()).At(0, 0, Width, Height);
        if (isWhole) View.Add(Picture("Country/south").Pin(0, 1).At(0, -Height, Width, South));
        foreach (var way in Land.Roads)
            View.Add(new Polyline { Points = Places(way), Color = road }.Pin(0, 1));
        foreach (var name in Land.Cities.Keys)
            if (Picture("Country/" + name) is { Sprite: { } lights } city) View.Add(city.Name(name).Pin(0, 1).At(lights.Place.X, -lights.Place.Y, lights.Width, lights.Height));
        foreach (var city in Land.Cities.Values)
        {
            var name = Label(city.Name, 26, Ink, TextAlign.Center, wrap: false).Serif();
            name.Style = name.Style with { Shadow = Ground };
            View.Add(name.Anchor(0, 1).At(city.X, -city.Y - 24, 200, 36));
        }
        Object.Clip = 0;
        this.Fill().Holds(View);
    }

    protected override void Started() => Frame();

    protected override void Frame()
    {
        var scale = MathF.Max(Object.Width / Width, Object.Height / (isWhole ? Height + South : Height));
        View.Scale = new(scale);
        if (isWhole) View.Y = MathF.Max(0, (Object.Height - Height * scale) / 2);
    }
}
