/*
 * Gives feedback on a press that came too early. Frame copies the input's ignored press into felt
 * while its end is still ahead, and Draw and Ink work from that copy. Around needs a value in
 * felt, so both check for null before they use it.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A ring around the pointer that shows an ignored press, see <see cref="Input.IgnoredPress"/>. When the ring is closed, the target can be pressed.</summary>
sealed class Echo : Graphic
{
    const float Radius = 22;

    (Vector2 Pixel, double Since, double Until)? felt;

    internal static SceneObject Make() => new Echo { TakesPointer = false }.Name("echo").Fill();

    protected override void Frame()
    {
        var wasThere = felt is not null;
        felt = Stage.Current.Input.IgnoredPress is { } press && Clock.Always < press.Until ? press : null;
        // One more repaint after the press has expired wipes the ring.
        if (wasThere || felt is not null) Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (felt is not { } press) return;
        void Line(float width, SKColor color) => (Brush.Style, Brush.StrokeWidth, Brush.Color) = (SKPaintStyle.Stroke, width, color.Fade(alpha));
        Line(9, SKColors.Black.WithAlpha(130));     // on light paper, too
        canvas.DrawOval(Around, Brush);
        Line(4, Theme.Lamp.WithAlpha(90));
        canvas.DrawOval(Around, Brush);
        Line(5, Theme.Lamp);
        // Starts at the top. With Since 10 and Until 10.4, the arc covers 90 degrees at 10.1.
        canvas.DrawArc(Around, -90, (float)(360 * Math.Min(1, (Clock.Always - press.Since) / (press.Until - press.Since))), false, Brush);
        Brush.Style = SKPaintStyle.Fill;
    }

    /// <summary>
    /// The widest line, 9, reaches 4.5 beyond the radius, so 5 covers it.
    /// </summary>
    public override SKRect Ink(SKRect rect) => felt is null ? default : SKRect.Inflate(Around, 5, 5);

    SKRect Around
    {
        get
        {
            var middle = Object.FromScreen(felt!.Value.Pixel);
            return new(middle.X - Radius, -middle.Y - Radius, middle.X + Radius, -middle.Y + Radius);
        }
    }
}
