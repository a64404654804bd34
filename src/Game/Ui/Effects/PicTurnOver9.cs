using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A blurred picture whose tiles turn over, one by one in random order, until it is sharp.</summary>
public sealed class PicTurnOver9 : Graphic
{
    const float Turn = 0.3f, Apart = 0.004f;
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly List<int> waiting = [];
    double[] turned = [];       // when each tile began to turn
    SKImage? blurred;
    Sprite? picture;

    /// <summary>Columns and rows.</summary>
    public int vol = 12, row = 12;

    public Sprite? Picture { get => picture; set { picture = value; blurred?.Dispose(); blurred = null; Cover(); } }

    /// <summary>Hides the picture behind its blurred tiles again.</summary>
    public void Cover()
    {
        StopTimers();
        waiting.Clear();
        waiting.AddRange(Enumerable.Range(0, vol * row));
        turned = Enumerable.Repeat(double.MaxValue, vol * row).ToArray();
        Repaint();
    }

    public void StartShowPic()
    {
        StopTimers();
        Repeat(0.02f, Apart, StartTurnOver3);
    }

    void StartTurnOver3()
    {
        if (waiting.Count == 0) { StopTimers(); Tween.Run(Object, Turn, _ => Repaint()); return; }
        var i = Random.Shared.Next(waiting.Count);
        turned[waiting[i]] = Clock.Now;
        waiting[i] = waiting[^1];
        waiting.RemoveAt(waiting.Count - 1);
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (picture is null) return;
        blurred ??= Blur(picture);
        float w = rect.Width / vol, h = rect.Height / row;
        for (var i = 0; i < turned.Length; i++)
        {
            var done = Math.Clamp((float)(Clock.Now - turned[i]) / Turn, 0, 1);
            var tile = SKRect.Create(rect.Left + i % vol * w, rect.Top + i / vol * h, w, h);
            canvas.Save();
            canvas.Scale(Math.Abs(1 - 2 * done), 1, tile.MidX, tile.MidY);
            canvas.ClipRect(tile);
            if (done > 0.5f) picture.Draw(canvas, rect, SKColors.White, alpha);
            else { Brush.Color = SKColors.White.Fade(alpha); canvas.DrawImage(blurred, rect, smooth, Brush); }
            canvas.Restore();
        }
    }

    static SKImage Blur(Sprite picture)
    {
        using var small = SKSurface.Create(new SKImageInfo(14, 14));
        small.Canvas.Clear(SKColors.Transparent);
        picture.Draw(small.Canvas, SKRect.Create(14, 14), SKColors.White, 1);
        return small.Snapshot();
    }
}
