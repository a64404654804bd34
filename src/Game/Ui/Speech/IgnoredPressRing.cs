namespace Game;

/// <summary>
/// A ring around the pointer that shows an ignored press, see
/// <see cref="Input.IgnoredPress"/>. When the ring is closed, the target can be pressed.
/// </summary>
sealed class IgnoredPressRing : Graphic
{
    const float Radius = 22;

    (Vector2 Pixel, double Since, double Until)? ignoredPress;

    internal IgnoredPressRing()
    {
        TakesPointer = false;
        this.Name("echo").Fill();
    }

    /// <summary>Shows the ring for the last ignored press until the target can be pressed.</summary>
    protected override void Frame()
    {
        var wasVisible = ignoredPress is not null;
        var lastIgnored = Stage.Current.Input.IgnoredPress;
        var isVisible = lastIgnored is not null && Clock.AppTime < lastIgnored.Value.Until;
        ignoredPress = isVisible ? lastIgnored : null;
        if (wasVisible || isVisible) Repaint();
    }

    /// <summary>Draws the whole ring faintly, and over it a bright arc that grows until the target can be pressed.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (ignoredPress is not { } press) return;
        Brush.Style = SKPaintStyle.Stroke;
        SetPen(9, SKColors.Black.WithAlpha(130));     // dark outline, for light backgrounds
        canvas.DrawOval(Circle, Brush);
        SetPen(4, Theme.Lamp.WithAlpha(90));
        canvas.DrawOval(Circle, Brush);

        const float topAngle = -90;
        var progress = Math.Min(1, (Clock.AppTime - press.Since) / (press.Until - press.Since));
        SetPen(5, Theme.Lamp);
        canvas.DrawArc(Circle, topAngle, (float)(360 * progress), useCenter: false, Brush);
        Brush.Style = SKPaintStyle.Fill;

        void SetPen(float width, SKColor color)
        {
            Brush.StrokeWidth = width;
            Brush.Color = color.Fade(alpha);
        }
    }

    /// <summary>The area to paint again: that of the ring with its outline, or nothing while there is no ring.</summary>
    public override SKRect DrawBounds(SKRect rect)
    {
        const float halfLineWidth = 5;
        return ignoredPress is null ? default : SKRect.Inflate(Circle, halfLineWidth, halfLineWidth);
    }

    SKRect Circle
    {
        get
        {
            var middle = Object.FromScreen(ignoredPress!.Value.Pixel);
            var middleY = -middle.Y;        // drawings count y downwards
            return new(middle.X - Radius, middleY - Radius, middle.X + Radius, middleY + Radius);
        }
    }
}
