using static Game.Theme;
using static Game.ZhuizongDialog;

namespace Game;

/// <summary>A camera on the map, or a stop of the route once the person was seen there.</summary>
sealed class SurveillanceDot : Component
{
    const float Size = 34;

    readonly SceneObject button;
    readonly Panel circle = new()
    {
        Color = Brand.Sheet,
        Border = Brand.Accent,
        BorderWidth = 2,
        Radius = Size / 2,
        TakesPointer = false,
    };
    readonly Text numberLabel;

    /// <summary>The name of the place.</summary>
    readonly SceneObject namePlate;

    public int pos { get; }
    public bool iscorrect { get; }
    public bool IsSelected { get; private set; }

    /// <summary>True if the person was seen here.</summary>
    public bool IsConfirmed { get; private set; }

    /// <param name="pos">Its number on the map.</param>
    /// <param name="iscorrect">True if the person passed it.</param>
    /// <param name="click">Called when the player presses a camera that isn't confirmed yet.</param>
    public SurveillanceDot(int pos, bool iscorrect, string placeName, Action<SurveillanceDot>? click = null)
    {
        this.pos = pos;
        this.iscorrect = iscorrect;
        numberLabel = OneLine(pos.ToString(), Small, Brand.Ink, TextAlign.Center, bold: true);
        namePlate = MakeNamePlate(placeName);
        button = Group("dot" + pos,
            circle.Fill(),
            numberLabel.Fill());
        button.OnClick(() =>
        {
            if (!IsConfirmed) click?.Invoke(this);
        });
        button.Get<Button>()!.ShowState = Enlarge;
        this.WithChildren(
            namePlate.FromTop(Size / 2 + 4, 156, 48).Hide(),
            button.At(0, 0, Size, Size));
    }

    static SceneObject MakeNamePlate(string placeName)
    {
        var name = Paragraph(placeName, 16, Brand.Ink, TextAlign.Top, bold: true, spacing: 1.1f);
        return Group("txt_item", name)
            .With(new Panel { Color = Brand.Ground.WithAlpha(215), Radius = 6, TakesPointer = false })
            .With(new LayoutGroup { Stretches = true, Left = 8, Right = 8, Top = 4, Bottom = 4 });
    }

    /// <summary>Enlarges the camera under the pointer, if it can be selected.</summary>
    void Enlarge(ButtonState state)
    {
        var isEnlarged = state == ButtonState.Hovered && !IsSelected && !IsConfirmed;
        button.ScaleTo(isEnlarged ? 1.5f : 1, 0.2f);
    }

    public void Select(bool on)
    {
        IsSelected = on;
        circle.Color = on ? Brand.Accent : Brand.Sheet;
        numberLabel.Color = on ? Brand.OnAccent : Brand.Ink;
        if (on) Object.ToFront();
    }

    /// <summary>Fades out a camera that the person hasn't passed.</summary>
    public void RemoveDot() => Object.FadeTo(0, 1).Then(Object.Destroy);

    /// <summary>Marks the camera as a stop of the route. The last stop has a colour of its own.</summary>
    public void ChangeDot(bool isLast)
    {
        Select(false);
        IsConfirmed = true;
        circle.Color = isLast ? Brand.Accent : Trail;
        circle.Border = SKColors.White;
        numberLabel.Color = isLast ? Brand.OnAccent : SKColors.White;
    }

    /// <summary>Shows the name of the place above or below the camera.</summary>
    void ShowItemContent(bool above)
    {
        if (above) namePlate.FromBottom(Size / 2 + 4);
        namePlate.Active = true;
    }

    /// <summary>A whole route: a line through its stops, and their names.</summary>
    public static SceneObject Route(IReadOnlyList<Vector2> stops, string[] places)
    {
        var route = Group("route", Line(stops));
        for (var i = 0; i < stops.Count; i++)
        {
            var dot = new SurveillanceDot(i + 1, iscorrect: true, places.ElementAtOrDefault(i) ?? "");
            dot.ChangeDot(isLast: i == stops.Count - 1);        // marks it as a stop
            if (i < places.Length) dot.ShowItemContent(above: i % 2 == 1);      // neighbours would overlap on the same side
            route.Add(dot.At(stops[i].X, stops[i].Y));
        }
        return route;
    }

    public static Polyline Line(IReadOnlyList<Vector2> points) =>
        new() { Color = Trail, Width = 4, LineJoin = JoinType.Miter, Points = points };
}
