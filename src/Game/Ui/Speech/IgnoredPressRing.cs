using System.Numerics;
using Engine;
using SkiaSharp;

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

    protected override void Frame()
    {
        var wasRingVisible = ignoredPress is not null;
        var lastPress = Stage.Current.Input.IgnoredPress;
        var isRingVisible = Clock.AppTime < lastPress?.Until;       // false if no press was ignored
        ignoredPress = isRingVisible ? lastPress : null;
        if (wasRingVisible || isRingVisible) Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (ignoredPress is not { } press) return;
        Brush.Style = SKPaintStyle.Stroke;
        SetPen(9, SKColors.Black.WithAlpha(130));     // dark outline, for light backgrounds
        canvas.DrawOval(Circle, Brush);
        SetPen(4, Theme.Lamp.WithAlpha(90));
        canvas.DrawOval(Circle, Brush);

        const float fromTop = -90;
        var progress = Math.Min(1, (Clock.AppTime - press.Since) / (press.Until - press.Since));
        SetPen(5, Theme.Lamp);
        canvas.DrawArc(Circle, fromTop, (float)(360 * progress), useCenter: false, Brush);
        Brush.Style = SKPaintStyle.Fill;

        void SetPen(float width, SKColor color)
        {
            Brush.StrokeWidth = width;
            Brush.Color = color.Fade(alpha);
        }
    }

    public override SKRect DrawBounds(SKRect rect)
    {
        const float halfLineWidth = 5;      // of the dark outline, rounded up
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
