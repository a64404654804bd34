/*
 * Draws a playback as a row of bars and lets the pointer set its position. The heights don't come
 * from the sound: the constructor makes them up once from a fixed seed, low at the given pauses.
 * Playback holds the only position; Drag writes it, Draw reads it, and its Changed event asks for
 * a repaint.
 */
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A recording as bars, the heard ones in another colour. A press moves the recording there.</summary>
public sealed class Waveform : Graphic, IPointerDown, IBeginDrag, IDrag
{
    const float Step = 7, Bar = 4;

    readonly Playback playback;
    readonly SKColor heard;
    readonly int[] heights;

    /// <param name="pauses">Shares of the whole, from 0 to 1, at which nobody speaks.</param>
    public Waveform(Playback playback, SKColor color, SKColor heard, IEnumerable<float> pauses)
    {
        (this.playback, this.heard, Color, TakesPointer) = (playback, heard, color, true);
        var quiet = pauses.ToArray();
        var random = new Random(37);
        // A pause at 0.5 lowers only bar 100, as its neighbours are 0.005 away. Quiet bars draw no
        // random number, so another list of pauses also alters the bars after them.
        heights = [.. Enumerable.Range(0, 200).Select(i => quiet.Any(at => Math.Abs(at - i / 200f) < 0.004f) ? 6 : random.Next(18, 100))];
        playback.Changed += Repaint;
    }

    /// <summary>
    /// Otherwise the playback would keep this graphic alive and go on calling it.
    /// </summary>
    protected override void Destroyed() => playback.Changed -= Repaint;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        var share = playback.Position / playback.Length;
        for (var x = 0f; x < rect.Width - Bar; x += Step)
        {
            // The 200 heights are spread over the width, so a narrow graphic skips some of them.
            var height = rect.Height * heights[(int)(x / rect.Width * heights.Length)] / 100;
            Brush.Color = (x / rect.Width < share ? heard : Color).Fade(alpha);
            canvas.DrawRoundRect(SKRect.Create(rect.Left + x, rect.MidY - height / 2, Bar, height), 2, 2, Brush);
        }
    }

    public void PointerDown(PointerEvent e) => Drag(e);
    public void BeginDrag(PointerEvent e) { }

    public void Drag(PointerEvent e)
    {
        var rect = Object.ScreenRect;
        playback.Position = playback.Length * (e.Pixel.X - rect.Left) / rect.Width;
    }
}
