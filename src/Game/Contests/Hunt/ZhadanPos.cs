using System.Numerics;
using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A van on the map: its marker, and the car itself, which drives there or is parked.</summary>
sealed class ZhadanPos : Component
{
    /// <summary>Speed of a van in map units per second.</summary>
    const float Speed = 4.5f;

    const float SafeSeconds = 5;

    /// <summary>
    /// Offsets that keep a van off the names of the cities: parked ones below their city, driving ones above the road.
    /// </summary>
    public const float ParkedOffset = 66;
    static readonly Vector2 drivingOffset = new(0, 24);

    readonly SceneObject marker = Group("marks");
    readonly Polyline route = new() { Width = 5 };
    readonly Image vanIcon = Icon("van", 30);
    readonly Panel car = new() { Color = NewZhadanDialog.Brand.Ground, BorderWidth = 2, Radius = 24, TakesPointer = false };
    readonly Vector2 cityPosition;

    public HuntPoint Point { get; }

    public ZhadanPos(HuntPoint point)
    {
        Point = point;
        var place = Country.Land.Cities[point.City];
        cityPosition = new(place.X, -place.Y);
        this.WithChildren(
            route,
            marker.At(cityPosition.X, cityPosition.Y, 0, 0),
            car.WithChildren(vanIcon.At(0, 0)).At(cityPosition.X, cityPosition.Y, 48, 48));
        this.Pin(0, 1);
        ShowMarker(NewZhadanDialog.Brand.Accent);
        car.Object.Y -= ParkedOffset;
    }

    protected override void Started()
    {
        if (Point.Road.Length > 1) Run(Drive([.. Country.Road(Point.Road)]));
    }

    /// <summary>Shows ripples, an arrow, and the text of the clue that revealed the van.</summary>
    void ShowMarker(SKColor color)
    {
        marker.DestroyChildren();
        route.Color = color.WithAlpha(170);
        vanIcon.Color = color;
        car.Border = color;
        var words = OneLine(Clue.Row(Point.Clue)!.message, Theme.Small, SKColors.White, TextAlign.Center, bold: true);
        var arrow = Icon("arrow-down", 34, color).At(0, 62);
        arrow.Object.MoveYTo(78, 0.5f).Loop(backAndForth: true);
        var caption = new Panel { Color = NewZhadanDialog.Brand.Ground.WithAlpha(235), Border = color, Radius = 17, TakesPointer = false }.WithChildren(words.Fill(left: 14, right: 14));
        var captionWidth = TextLayout.MeasureWidth(words.Content, words.Style) + 32;
        marker.Add(Ripples(76, color, rings: 2), arrow, caption.At(0, 112, captionWidth, 34));
    }

    /// <summary>Moves the car along the road, and shortens the line of the route ahead of it.</summary>
    Routine Drive(List<Vector2> road)
    {
        while (road.Count > 1)
        {
            var (from, to) = (road[0], road[1]);
            yield return Tween.Run(car, Vector2.Distance(from, to) / Speed, t =>
            {
                road[0] = Vector2.Lerp(from, to, t);
                car.Object.Position = road[0] + drivingOffset;
                route.Points = [.. road];
            }).With(Eases.Linear);
            road.RemoveAt(0);
        }
        route.Points = [];
    }

    /// <summary>Shows that the van's lamp is harmless, then hides the van.</summary>
    public void PojieSucc()
    {
        StopRoutines();
        car.Object.KillTweens();
        route.Points = [];
        ShowMarker(Theme.Lamp);
        Delay(SafeSeconds, Hide);
    }

    public void Hide() => Object.Active = false;
}
