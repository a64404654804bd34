using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Reveals a picture: blurred tiles flip one by one in random order and show the sharp picture.</summary>
public sealed class PicTurnOver9 : Graphic
{
    const float TurnSeconds = 0.3f, TurnInterval = 0.004f;
    const double NotTurned = double.MaxValue;
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly List<int> unturned = [];
    double[] turnStarts = [];       // time at which each tile began to flip; NotTurned before that
    SKImage? blurred;
    Sprite? picture;

    /// <summary>Columns and rows of tiles.</summary>
    public int vol = 12, row = 12;
    int Columns => vol;
    int Rows => row;

    public Sprite? Picture
    {
        get => picture;
        set
        {
            picture = value;
            blurred?.Dispose();
            blurred = null;
            Cover();
        }
    }

    /// <summary>Covers the picture with its blurred tiles again.</summary>
    public void Cover()
    {
        StopTimers();
        unturned.Clear();
        unturned.AddRange(Enumerable.Range(0, Columns * Rows));
        turnStarts = Enumerable.Repeat(NotTurned, Columns * Rows).ToArray();
        Repaint();
    }

    public void StartShowPic()
    {
        StopTimers();
        Repeat(first: 0.02f, every: TurnInterval, TurnNextTile);
    }

    void TurnNextTile()
    {
        if (unturned.Count == 0)
        {
            StopTimers();
            Tween.Run(Object, TurnSeconds, _ => Repaint());     // until the last tiles have turned
            return;
        }
        var i = RandomSource.Shared.Next(unturned.Count);
        turnStarts[unturned[i]] = Clock.Now;        // from then on, Draw shows it turning
        // Removes the tile from the list: the last one takes its place.
        unturned[i] = unturned[^1];
        unturned.RemoveAt(unturned.Count - 1);
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (picture is null) return;
        blurred ??= Blur(picture);
        for (var i = 0; i < turnStarts.Length; i++)
        {
            var tile = TileArea(i, rect);
            // 0 before the tile turns, 1 after it has turned.
            var progress = Math.Clamp((float)(Clock.Now - turnStarts[i]) / TurnSeconds, 0, 1);
            canvas.Save();
            var relativeWidth = Math.Abs(1 - 2 * progress);     // narrows to a line, then widens with the sharp picture
            canvas.Scale(relativeWidth, 1, tile.MidX, tile.MidY);
            canvas.ClipRect(tile);
            if (progress > 0.5f) picture.Draw(canvas, rect, SKColors.White, alpha);
            else DrawBlurred(canvas, rect, alpha);
            canvas.Restore();
        }
    }

    /// <summary>Returns the area of a tile; they are counted row by row.</summary>
    SKRect TileArea(int number, SKRect rect)
    {
        float width = rect.Width / Columns, height = rect.Height / Rows;
        int tileRow = number / Columns, column = number % Columns;
        return SKRect.Create(rect.Left + column * width, rect.Top + tileRow * height, width, height);
    }

    void DrawBlurred(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.DrawImage(blurred, rect, smooth, Brush);
    }

    /// <summary>Makes a tiny copy of the picture, which is blurred when it is drawn in full size.</summary>
    static SKImage Blur(Sprite picture)
    {
        const int size = 14;
        using var small = SKSurface.Create(new SKImageInfo(size, size));
        small.Canvas.Clear(SKColors.Transparent);
        picture.Draw(small.Canvas, SKRect.Create(size, size), SKColors.White, alpha: 1);
        return small.Snapshot();
    }
}
