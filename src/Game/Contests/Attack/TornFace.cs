namespace Game;

/// <summary>Tears the drawn face off the call in paper strips, until only the ring of light behind it is left.</summary>
sealed class TornFace : Component
{
    const int Strips = 9;
    const float HoldSeconds = 0.5f, StripDelay = 0.32f, FallSeconds = 0.7f;

    readonly SceneObject page = VideoDialog.PictureArea();
    SKImage? picture;

    public bool IsOver { get; private set; }

    [Template("Dialog/Hacker/tornface"), Sample(Chapter = "110003", After = 2.2f)]
    TornFace()
    {
        var dark = new Panel { Color = new(0xFF05080D), TakesPointer = true };
        Object.Layer = ZOrder.Conversation;
        this.Fill().WithChildren(dark.Fill(), page);
    }

    /// <summary>Stays invisible until the strips are drawn, so that the call shows meanwhile.</summary>
    protected override void Created()
    {
        Object.Alpha = 0;
        Run(Tear());
    }

    protected override void Destroyed() => picture?.Dispose();

    /// <summary>Covers the call with a picture of it, whose strips fall one by one and uncover Van's face.</summary>
    Routine Tear()
    {
        var making = DrawCall();
        yield return making;
        picture = making.Result;
        var vanFace = CallPicture.PlaceFace(Portraits.For("Van"));      // a ring of light, behind the strips
        vanFace.Alpha = 0;
        page.Add(vanFace);
        AddStrips(picture);
        Object.Alpha = 1;
        gameManager.musicManager.LowerVol(0.15f);       // stays low until the next call
        gameManager.soundManager.PlayHackerSound(HackerSounds.LineBreaks);
        yield return HoldSeconds;
        vanFace.FadeTo(1, 3);
        yield return LetStripsFall();
        IsOver = true;
    }

    void AddStrips(SKImage callPicture)
    {
        for (var i = 0; i < Strips; i++)
        {
            var strip = new Strip(callPicture, page.Size, TearLine(i), TearLine(i + 1));
            page.Add(strip.At(strip.MiddleX, 0, strip.Breadth, page.Size.Y));
        }
    }

    Routine LetStripsFall()
    {
        var strips = page.GetBelow<Strip>().OrderBy(strip => Math.Abs(strip.MiddleX)).ToArray();
        foreach (var strip in strips)
        {
            gameManager.soundManager.PlaySound("hacker/tear");
            strip.Fall(FallSeconds);
            yield return StripDelay;
        }
        yield return FallSeconds;
    }

    /// <summary>Draws the picture that the call has shown until now, on another thread.</summary>
    Task<SKImage> DrawCall()
    {
        var size = page.Size;
        var zoom = Stage.Current.Zoom;
        var room = Sprite.Load(Chapter.Current.CallRoom);
        var portrait = Portraits.For("Rir");
        var faceSize = CallPicture.PlaceFace(portrait).Size;
        // In the middle of the lower edge, as in the call.
        var face = SKRect.Create((size.X - faceSize.X) / 2, size.Y - faceSize.Y, faceSize.X, faceSize.Y);
        var angry = portrait.Frames(SpriteAnimation.Angry, Lips.Closed)[0];
        return Task.Run(() =>
        {
            using var surface = SKSurface.Create(new SKImageInfo((int)(size.X * zoom), (int)(size.Y * zoom)));
            surface.Canvas.Scale(zoom);
            room?.DrawVector(surface.Canvas, SKRect.Create(size.X, size.Y));
            angry.DrawVector(surface.Canvas, face);
            return surface.Snapshot();
        });
    }

    /// <summary>Points of the line along which the paper tears, from top to bottom. The outer edges are straight.</summary>
    /// <param name="number">Number of the line, from 0 at the left edge to <see cref="Strips"/> at the right one.</param>
    Vector2[] TearLine(int number)
    {
        const int steps = 26;
        var random = new Random(number + 1);        // fixed, so that the face always tears in the same way
        var size = page.Size;
        var x = (number / (float)Strips - 0.5f) * size.X;
        if (number is 0 or Strips) return [new(x, size.Y / 2), new(x, -size.Y / 2)];
        var slant = 70 * (random.NextSingle() - 0.5f);
        var points = new Vector2[steps + 1];
        for (var i = 0; i <= steps; i++)
        {
            var offsetBySlant = slant * (i / (float)steps - 0.5f);      // 0 in the middle of the line
            var randomOffset = 18 * (random.NextSingle() - 0.5f);
            var y = size.Y / 2 - size.Y * i / steps;
            points[i] = new(x + offsetBySlant + randomOffset, y);
        }
        return points;
    }

    /// <summary>A strip of the picture between two lines along which the paper tears.</summary>
    sealed class Strip : Graphic
    {
        static readonly SKColor fibre = new(0xFFF1E9DA);

        readonly SKImage picture;
        readonly SKPath shape;
        readonly SKPath edge;

        /// <summary>The whole picture, as seen from the middle of the strip.</summary>
        readonly SKRect page;

        bool isTorn;

        public float MiddleX { get; }
        public float Breadth => shape.Bounds.Width + 20;

        /// <param name="size">Size of the whole picture.</param>
        public Strip(SKImage picture, Vector2 size, Vector2[] left, Vector2[] right)
        {
            this.picture = picture;
            MiddleX = (left[0].X + right[0].X) / 2;
            page = SKRect.Create(-size.X / 2 - MiddleX, -size.Y / 2, size.X, size.Y);
            shape = Outline(left, right, MiddleX);
            edge = Fibres(left, right, MiddleX);
        }

        static SKPath Outline(Vector2[] left, Vector2[] right, float middle)
        {
            using var outline = new SKPathBuilder();
            outline.MoveTo(left[0].X - middle, -left[0].Y);
            foreach (var point in left.Skip(1).Concat(right.Reverse())) outline.LineTo(point.X - middle, -point.Y);
            outline.Close();
            return outline.Detach();
        }

        /// <summary>The white edges of torn paper, of uneven width, along both sides of a strip.</summary>
        static SKPath Fibres(Vector2[] left, Vector2[] right, float middle)
        {
            var random = new Random((int)middle);
            using var fibres = new SKPathBuilder();
            foreach (var (tear, inwards) in new[] { (left, 1), (right, -1) })
            {
                fibres.MoveTo(tear[0].X - middle, -tear[0].Y);
                foreach (var point in tear.Skip(1)) fibres.LineTo(point.X - middle, -point.Y);
                foreach (var point in tear.Reverse())
                {
                    var fibreLength = 2 + 13 * random.NextSingle();
                    fibres.LineTo(point.X - middle + inwards * fibreLength, -point.Y);
                }
                fibres.Close();
            }
            return fibres.Detach();
        }

        protected override void Destroyed()
        {
            shape.Dispose();
            edge.Dispose();
        }

        public void Fall(float seconds)
        {
            isTorn = true;
            Object.ToFront();
            var side = Object.X < 0 ? -1 : 1;
            Object.RotateTo(-3 * side, 0.12f);
            Object.MoveTo(Object.X + 26 * side, 14, 0.12f).Then(() =>
            {
                Object.RotateTo(-34 * side, seconds).With(Eases.InCubic);
                Object.MoveTo(Object.X + 160 * side, -1200, seconds).With(Eases.InCubic).Then(Object.Destroy);
            });
        }

        public override SKRect DrawBounds(SKRect rect) => shape.Bounds;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            canvas.Save();
            canvas.ClipPath(shape, antialias: isTorn);
            Brush.Color = SKColors.White.Fade(alpha);
            canvas.DrawImage(picture, page, new SKSamplingOptions(SKFilterMode.Linear), Brush);
            if (isTorn)
            {
                Brush.Color = fibre.Fade(alpha);
                canvas.DrawPath(edge, Brush);
            }
            canvas.Restore();
        }
    }
}
