namespace Game;

/// <summary>Colours and parts of the deduction boards: sheets, texts and sounds.</summary>
static class Paper
{
    public static readonly SKColor White = new(0xFFF4ECDC), Strip = new(0xFFFCF8EF), Edge = new(0xFFDACDB4);
    public static readonly SKColor Ink = new(0xFF2B2622), Soft = new(0xFF5C5243), Red = new(0xFFC23A36), Blue = new(0xFF2C6179);

    /// <summary>Colours of buttons and fields on a sheet of paper.</summary>
    public static readonly Palette SheetPalette = new(White, Strip, Edge, Ink, Soft, Ink) { OnAccent = White };

    /// <summary>Colours of buttons and scroll bars on the table, under the lamp.</summary>
    public static readonly Palette TablePalette = SheetPalette with { Accent = Theme.Lamp, OnAccent = Ink };

    public static Panel Sheet(SKColor? color = null, float shadow = 18, float radius = 3) =>
        new() { Color = color ?? White, Border = Edge, Radius = radius, Shadow = shadow };

    /// <summary>The outline of a place where something will lie.</summary>
    public static Panel EmptyPlace() =>
        new() { Color = Edge.WithAlpha(110), Border = Soft.WithAlpha(90), Radius = 2, TakesPointer = false };

    /// <summary>A wrapped text on paper; its height follows the text.</summary>
    public static Text Paragraph(
        string text = "", float size = Theme.Body, SKColor? color = null, TextAlign align = TextAlign.TopLeft,
        bool head = false) =>
        Kit.Paragraph(text, size, color ?? Ink, align, font: head ? "serif" : "sans", spacing: head ? 1.15f : 1.3f);

    /// <summary>A text on paper in a box of fixed size: the caller sets width and height, whatever the text.</summary>
    public static Text Label(
        string text = "", float size = Theme.Body, SKColor? color = null, TextAlign align = TextAlign.Center,
        bool head = false, float? spacing = null)
    {
        var label = Paragraph(text, size, color, align, head);
        label.Fit = Fit.None;
        if (spacing is { } lineSpacing) label.Style = label.Style with { LineSpacing = lineSpacing };
        return label;
    }

    public static void Play(string sound) => gameManager.soundManager.PlaySound("board/" + sound);

    /// <summary>Marks something as wrong by switching it between red and normal a few times.</summary>
    public static Routine Flash(Action<bool> show, float interval = 0.3f, int turns = 4)
    {
        for (var i = 0; i < turns; i++)
        {
            var isRed = i % 2 == 0;
            show(isRed);
            yield return interval;
        }
    }

    public static Routine Flash(Panel sheet) => Flash(red => ShowRed(sheet, red));

    public static void ShowRed(Panel sheet, bool red)
    {
        sheet.Border = red ? Red : Edge;
        sheet.BorderWidth = red ? 3 : 1;
    }
}

/// <summary>Lays out a photograph above its name. If the name needs two lines, the photograph gets smaller.</summary>
sealed class PhotoWithName : Component, IArranges
{
    public required SceneObject Photo;
    public required Text Name;
    public float Padding { get; init; } = 12;
    public float MinNameHeight { get; init; } = 40;

    public void Arrange()
    {
        Name.AlongBottom(bottom: 2, height: MathF.Max(MinNameHeight, Name.Layout.Height + 6), sides: 2);
        Photo.Fill(left: Padding, top: Padding, right: Padding, bottom: Name.Object.Height + 2);
    }
}

/// <summary>A drawing pin: its head while <see cref="Stuck"/>, otherwise the hole it leaves.</summary>
sealed class Tack : Graphic
{
    const float Radius = 7;
    bool stuck;

    public Tack()
    {
        Object.SizeDelta = new(2 * Radius, 2 * Radius);
        Color = Paper.Red;
    }

    public bool Stuck { get => stuck; set => Set(ref stuck, value); }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (!stuck)
        {
            Brush.Color = Paper.Soft.WithAlpha(110).Fade(alpha);
            canvas.DrawCircle(rect.MidX, rect.MidY, 3, Brush);      // the hole
            return;
        }
        Brush.Color = SKColors.Black.WithAlpha(70).Fade(alpha);
        canvas.DrawCircle(rect.MidX + 2, rect.MidY + 4, Radius, Brush);     // the shadow
        Brush.Color = Color.Fade(alpha);
        canvas.DrawCircle(rect.MidX, rect.MidY, Radius, Brush);     // the head
        Brush.Color = SKColors.White.WithAlpha(120).Fade(alpha);
        canvas.DrawCircle(rect.MidX - 2, rect.MidY - 2.5f, 2.2f, Brush);        // the reflection on it
    }
}

/// <summary>A thread between two objects that follows their movements. It is drawn on an object that covers both.</summary>
sealed class Yarn : Graphic
{
    float drawnShare = 1;
    (SKPoint, SKPoint) lastEnds;

    public required SceneObject From { get; init; }

    /// <summary>The object at its end; if null, the thread ends at <see cref="LooseEnd"/>.</summary>
    public SceneObject? To { get; set; }

    /// <summary>End of a thread that is being dragged, in window pixels.</summary>
    public Vector2 LooseEnd { get; set; }

    /// <summary>Distance by which the curve's control point is moved sideways; 0 for a straight thread.</summary>
    public float Bend { get; init; }

    /// <summary>Part of the thread that is drawn, from 0 to 1.</summary>
    public float DrawnShare { get => drawnShare; set => Set(ref drawnShare, value); }

    public Yarn() => Color = Paper.Red;

    /// <summary>Animates the thread from its start to its end.</summary>
    public Tween Extend(float time = 0.18f) => Tween.Value(Object, 0, 1, time, share => DrawnShare = share);

    public void MoveLooseEnd(Vector2 pixel)
    {
        LooseEnd = pixel;
        Repaint();
    }

    /// <summary>Repaints when one of the tied objects has moved. For a loose end, <see cref="MoveLooseEnd"/> does it.</summary>
    protected override void Frame()
    {
        var tiedEnd = To is null ? default : CenterOf(To);
        var ends = (CenterOf(From), tiedEnd);
        if (ends == lastEnds) return;
        lastEnds = ends;
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var isEndDestroyed = !From.Alive || To is { Alive: false };
        if (drawnShare <= 0 || isEndDestroyed) return;
        using var path = DrawnPath(start: CenterOf(From), end: To is null ? ToLocal(LooseEnd) : CenterOf(To));
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeCap = SKStrokeCap.Round;
        Brush.StrokeWidth = 3;
        // The shadow.
        canvas.Save();
        canvas.Translate(2, 4);
        Brush.Color = SKColors.Black.WithAlpha(60).Fade(alpha);
        canvas.DrawPath(path, Brush);
        canvas.Restore();
        Brush.Color = Color.Fade(alpha);
        canvas.DrawPath(path, Brush);
        Brush.Style = SKPaintStyle.Fill;
        Brush.StrokeCap = SKStrokeCap.Butt;
    }

    /// <summary>Returns a quadratic Bézier curve, split at the drawn share.</summary>
    SKPath DrawnPath(SKPoint start, SKPoint end)
    {
        SKPoint way = new(end.X - start.X, end.Y - start.Y);
        var distance = MathF.Max(1, MathF.Sqrt(way.X * way.X + way.Y * way.Y));
        SKPoint sideways = new(-way.Y / distance * Bend, way.X / distance * Bend);      // at a right angle to the way
        SKPoint control = new(start.X + way.X / 2 + sideways.X, start.Y + way.Y / 2 + sideways.Y);
        var drawnControl = Between(start, control, drawnShare);
        var drawnEnd = Between(drawnControl, Between(control, end, drawnShare), drawnShare);
        using var builder = new SKPathBuilder();
        builder.MoveTo(start);
        builder.QuadTo(drawnControl, drawnEnd);
        return builder.Detach();
    }

    static SKPoint Between(SKPoint a, SKPoint b, float t) => new(a.X + (b.X - a.X) * t, a.Y + (b.Y - a.Y) * t);

    SKPoint CenterOf(SceneObject o)
    {
        var rect = o.ScreenRect;
        return ToLocal(new(rect.MidX, rect.MidY));
    }

    SKPoint ToLocal(Vector2 pixel)
    {
        var at = Object.FromScreen(pixel);
        return new(at.X, -at.Y);
    }
}
