using static Game.NewZhadanDialog;

namespace Game;

/// <summary>A van on the map: its marker, and the car itself, which drives there or is parked.</summary>
sealed class ZhadanPos : Component
{
    /// <summary>Speed of a van in map units per second.</summary>
    const float Speed = 4.5f;

    const float SafeSeconds = 5;

    /// <summary>Offsets that keep vans off the names of cities: below the city if parked, above the road if driving.</summary>
    public const float ParkedOffset = 66;
    static readonly Vector2 drivingOffset = new(0, 24);

    readonly SceneObject marker = Group("marks");
    readonly Polyline route = new() { Width = 5 };
    readonly Image vanIcon = Icon("van", 30);
    readonly Panel car = new() { Color = Brand.Ground, BorderWidth = 2, Radius = 24, TakesPointer = false };

    public HuntPoint Point { get; }

    public ZhadanPos(HuntPoint point)
    {
        Point = point;
        var city = Country.Land.Cities[point.City];
        car.WithChildren(vanIcon.At(0, 0));
        // The places of cities are measured from the upper left corner of the map, downwards.
        this.Pin(0, 1).WithChildren(
            route,
            marker.At(city.X, -city.Y, 0, 0),
            car.At(city.X, -city.Y - ParkedOffset, 48, 48));
        ShowMarker(Brand.Accent);
    }

    protected override void Started()
    {
        if (Point.Road.Length > 1) Run(Drive([.. Country.Road(Point.Road)]));
    }

    /// <summary>Shows ripples, an arrow, and the text of the clue that revealed the van.</summary>
    void ShowMarker(SKColor color)
    {
        route.Color = color.WithAlpha(170);
        vanIcon.Color = color;
        car.Border = color;
        var arrow = Icon("arrow-down", 34, color).At(0, 62);
        arrow.Object.MoveYTo(78, 0.5f).Loop(backAndForth: true);
        marker.DestroyChildren();
        marker.Add(Ripples(76, color, rings: 2), arrow, MakeCaption(color));
    }

    /// <summary>Makes a plate with the clue's text, as wide as the text.</summary>
    SceneObject MakeCaption(SKColor color)
    {
        var words = OneLine(Clue.Row(Point.Clue)!.message, Theme.Small, SKColors.White, TextAlign.Center, bold: true);
        var width = TextLayout.MeasureWidth(words.Content, words.Style) + 32;
        var plate = new Panel { Color = Brand.Ground.WithAlpha(235), Border = color, Radius = 17, TakesPointer = false };
        return plate.At(0, 112, width, 34).WithChildren(words.Fill(left: 14, right: 14));
    }

    /// <summary>Moves the car along the road, and shortens the line of the route ahead of it.</summary>
    Routine Drive(List<Vector2> road)
    {
        while (road.Count > 1)
        {
            var (from, to) = (road[0], road[1]);
            var duration = Vector2.Distance(from, to) / Speed;
            yield return Tween.Run(car, duration, share => MoveTo(Vector2.Lerp(from, to, share))).With(Eases.Linear);
            road.RemoveAt(0);
        }
        route.Points = [];

        void MoveTo(Vector2 place)
        {
            road[0] = place;
            car.Object.Position = place + drivingOffset;
            route.Points = [.. road];
        }
    }

    /// <summary>Shows that the van's lamp is harmless, then hides the van.</summary>
    public void ShowSafe()
    {
        StopRoutines();
        car.Object.KillTweens();
        route.Points = [];
        ShowMarker(Theme.Lamp);
        Delay(SafeSeconds, Hide);
    }

    public void Hide() => Object.Active = false;

    public void PojieSucc() => ShowSafe();      // old name
}
