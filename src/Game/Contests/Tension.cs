using Engine;
using SkiaSharp;

namespace Game;

/// <summary>When a clock runs out, the music hurries, a heart beats and the edges of the screen go red.</summary>
sealed class Tension : Component
{
    const float Hurry = 30, Panic = 10;

    readonly Rim rim = new() { Color = Theme.Danger };
    Takeover desk = null!;

    /// <summary>It lasts as long as the clock.</summary>
    /// <param name="desk">Whose music hurries.</param>
    public static void Add(CountDown clock, Takeover desk)
    {
        var tension = new Tension { desk = desk };
        clock.Object.With(tension);
        clock.Ticked += () => tension.Feel(clock.count_down);
    }

    protected override void Created()
    {
        rim.Object.Alpha = 0;
        gameManager.homeScene!.Object.Add(rim.Fill());
    }

    protected override void Destroyed() => rim.Object.Destroy();

    void Feel(int left)
    {
        desk.Pitch = left > Hurry ? 1 : 1 + 0.25f * (Hurry - left) / Hurry;
        if (left > Panic) return;
        gameManager.soundManager.PlaySound("invade/heart");
        rim.Object.KillTweens();
        rim.Object.FadeTo(1, 0.12f).Then(() => rim.Object.FadeTo(0.25f, 0.7f));
    }

    /// <summary>A glow that comes in from the edges.</summary>
    sealed class Rim : Graphic
    {
        const float Small = 1 / 8f;      // it is soft: computed for every pixel of the screen, it would halt the game

        SKImage? glow;

        protected override void Destroyed() => glow?.Dispose();

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            glow ??= Make(rect);
            Brush.Color = SKColors.White.Fade(alpha);
            canvas.DrawImage(glow, rect, new SKSamplingOptions(SKFilterMode.Linear), Brush);
        }

        SKImage Make(SKRect rect)
        {
            using var surface = SKSurface.Create(new SKImageInfo((int)(rect.Width * Small), (int)(rect.Height * Small)));
            using var gradient = SKShader.CreateRadialGradient(new(surface.Canvas.LocalClipBounds.MidX, surface.Canvas.LocalClipBounds.MidY), rect.Width * Small * 0.62f,
                [Color.WithAlpha(0), Color.WithAlpha(0), Color.Fade(0.6f)], [0, 0.62f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = gradient };
            surface.Canvas.Clear(SKColors.Transparent);
            surface.Canvas.DrawPaint(paint);
            return surface.Snapshot();
        }
    }
}
