using System.Numerics;
using Engine;
using SkiaSharp;
using static Game.Theme;
using static Game.ZhuizongDialog;

namespace Game;

/// <summary>A camera on the map, or a stop of the route once the person was seen there.</summary>
sealed class SurveillanceDot : Component
{
    const float Size = 34;

    SceneObject ani_dot = null!;
    Panel img_dot = null!;
    Text txt_pos = null!;
    SceneObject txt_item = null!;

    public int pos { get; private init; }
    public bool iscorrect { get; private init; }

    /// <summary>True if the player has picked this camera among the others.</summary>
    public bool IsSelected { get; private set; }

    /// <summary>True if the person was seen here.</summary>
    public bool IsConfirmed { get; private set; }

    /// <param name="click">Called when the player presses a camera that isn't confirmed yet.</param>
    public static SurveillanceDot Make(int number, bool iscorrect, string placeName, Vector2 position, Action<SurveillanceDot>? click = null)
    {
        var dot = new SurveillanceDot { pos = number, iscorrect = iscorrect };
        dot.img_dot = new Panel { Color = Brand.Sheet, Border = Brand.Accent, BorderWidth = 2, Radius = Size / 2, TakesPointer = false };
        dot.txt_pos = Label(number.ToString(), Small, Brand.Ink, TextAlign.Center, bold: true, wrap: false);
        dot.ani_dot = Group("dot" + number,
            dot.img_dot.Fill(),
            dot.txt_pos.Fill()).At(0, 0, Size, Size).OnClick(() => { if (!dot.IsConfirmed) click?.Invoke(dot); });
        dot.ani_dot.Get<Button>()!.ShowState = state =>
        {
            var isEnlarged = state == ButtonState.Hovered && !dot.IsSelected && !dot.IsConfirmed;
            dot.ani_dot.ScaleTo(isEnlarged ? 1.5f : 1, 0.2f);
        };
        dot.txt_item = Group("txt_item", Paragraph(placeName, 16, Brand.Ink, TextAlign.Top, bold: true, spacing: 1.1f))
            .With(new Panel { Color = Brand.Ground.WithAlpha(215), Radius = 6, TakesPointer = false }).With(new LayoutGroup { Stretches = true, Left = 8, Right = 8, Top = 4, Bottom = 4 });
        return dot.At(position.X, position.Y, 0, 0).WithChildren(dot.txt_item.FromTop(Size / 2 + 4, 156, 48).Hide(), dot.ani_dot);
    }

    public void Select(bool on)
    {
        IsSelected = on;
        (img_dot.Color, txt_pos.Color) = on ? (Brand.Accent, Brand.OnAccent) : (Brand.Sheet, Brand.Ink);
        if (on) Object.ToFront();
    }

    /// <summary>Fades out a camera that the person hasn't passed.</summary>
    public void RemoveDot() => Object.FadeTo(0, 1).Then(Object.Destroy);

    /// <summary>Marks the camera as a stop of the route. The last stop has a colour of its own.</summary>
    public void ChangeDot(bool isLast)
    {
        Select(false);
        IsConfirmed = true;
        img_dot.Color = isLast ? Brand.Accent : Trail;
        img_dot.Border = SKColors.White;
        txt_pos.Color = isLast ? Brand.OnAccent : SKColors.White;
    }

    /// <summary>Shows the name of the place above or below the camera.</summary>
    void ShowItemContent(bool above)
    {
        if (above) txt_item.FromBottom(Size / 2 + 4);
        txt_item.Active = true;
    }

    /// <summary>A whole route: a line through its stops, and their names.</summary>
    public static SceneObject Route(IReadOnlyList<Vector2> stops, string[] places)
    {
        var route = Group("route", Line(stops));
        for (var i = 0; i < stops.Count; i++)
        {
            var dot = Make(i + 1, iscorrect: true, places.ElementAtOrDefault(i) ?? "", stops[i]);
            dot.ChangeDot(isLast: i == stops.Count - 1);        // marks it as a stop
            if (i < places.Length) dot.ShowItemContent(above: i % 2 == 1);      // neighbours would overlap on the same side
            route.Add(dot);
        }
        return route.At(0, 0, 0, 0);
    }

    public static Polyline Line(IReadOnlyList<Vector2> points) =>
        new Polyline { Color = Trail, Width = 4, LineJoin = JoinType.Miter, Points = points }.At(0, 0, 0, 0);
}
