namespace Game;

/// <summary>Reveals a picture: blurred tiles flip one by one in random order and show the sharp picture.</summary>
public sealed class PicTurnOver9 : Graphic
{
    const float TurnSeconds = 0.3f, TurnInterval = 0.004f;
    const double NotTurned = double.MaxValue;
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    List<int> unturned = [];        // numbers of the tiles that still have to turn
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
        unturned = [.. Enumerable.Range(0, Columns * Rows)];
        turnStarts = [.. Enumerable.Repeat(NotTurned, Columns * Rows)];
        Repaint();
    }

    /// <summary>Reveals the picture tile by tile.</summary>
    public void StartShowPic()
    {
        StopTimers();
        Repeat(first: 0.02f, every: TurnInterval, TurnNextTile);
    }

    /// <summary>Lets a random tile begin to turn. When all have begun, repaints them until the last one has turned.</summary>
    void TurnNextTile()
    {
        if (unturned.Count > 0)
        {
            turnStarts[TakeRandom(unturned)] = Clock.Now;
            Repaint();
            return;
        }
        StopTimers();
        Tween.Run(Object, TurnSeconds, _ => Repaint());
    }

    /// <summary>Removes a random number from the list and returns it. The last number of the list takes its place.</summary>
    static int TakeRandom(List<int> numbers)
    {
        var i = RandomSource.Shared.Next(numbers.Count);
        var taken = numbers[i];
        numbers[i] = numbers[^1];
        numbers.RemoveAt(numbers.Count - 1);
        return taken;
    }

    /// <summary>Draws the picture tile by tile. Each tile turns within a short time after its start.</summary>
    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (picture is null) return;
        for (var i = 0; i < turnStarts.Length; i++)
        {
            var secondsSinceStart = (float)(Clock.Now - turnStarts[i]);     // negative before the tile turns
            var progress = Math.Clamp(secondsSinceStart / TurnSeconds, 0, 1);
            canvas.Save();
            DrawTile(canvas, rect, TileArea(i, rect), progress, alpha);
            canvas.Restore();
        }
    }

    /// <summary>
    /// Draws one tile of the picture. In the first half of its turn, the tile
    /// is blurred and narrows to a line. In the second half, it is sharp and widens again.
    /// </summary>
    /// <param name="progress">Of the turn, from 0 to 1.</param>
    void DrawTile(SKCanvas canvas, SKRect rect, SKRect tile, float progress, float alpha)
    {
        var relativeWidth = Math.Abs(1 - 2 * progress);
        canvas.Scale(relativeWidth, 1, tile.MidX, tile.MidY);
        canvas.ClipRect(tile);
        if (progress > 0.5f)
        {
            picture!.Draw(canvas, rect, SKColors.White, alpha);
            return;
        }
        blurred ??= Blur(picture!);
        Brush.Color = SKColors.White.Fade(alpha);
        canvas.DrawImage(blurred, rect, smooth, Brush);
    }

    /// <summary>Returns the area of a tile. Tiles are counted row by row.</summary>
    SKRect TileArea(int number, SKRect rect)
    {
        float width = rect.Width / Columns, height = rect.Height / Rows;
        int tileRow = number / Columns, column = number % Columns;
        return SKRect.Create(rect.Left + column * width, rect.Top + tileRow * height, width, height);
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
