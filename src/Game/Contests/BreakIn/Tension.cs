using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// The mood of a break-in: the desk goes dark around it, the music is tense. When the clock runs out the music hurries,
/// a heart beats and the edges of the screen go red.
/// </summary>
sealed class Tension : Component
{
    const float Hurry = 30, Panic = 10;

    readonly Rim rim = new() { Color = Intrusion.Alarm };
    readonly SceneObject night = Block(new(0xFF02060A)).Fill();

    static AudioChannel Music => gameManager.musicManager.audiosource;

    protected override void Created()
    {
        gameManager.musicManager.PlayMusicLoop(Tracks.BreakIn, false);
        rim.Object.Alpha = 0;
        var home = gameManager.homeScene!;
        if (home.mailTip.IsShown) home.mailTip.HideMail();
        home.Object.Add(rim.Fill(), night);
        night.Index = home.middle.Parent!.Index;        // behind all windows
        night.Alpha = 0;
        night.FadeTo(0.66f, 1.5f);
    }

    protected override void Destroyed()
    {
        rim.Object.Destroy();
        if (night.Alive) night.FadeTo(0, 0.8f).Then(night.Destroy);
        if (Windows.All.Any(window => window.Get<Tension>() is not null)) return;      // one window leads to the next
        Music.Pitch = 1;
        if (gameManager.homeScene is not null) gameManager.musicManager.PlayMusicLoop(Tracks.Desktop, false);
    }

    /// <summary>To be told every second.</summary>
    /// <param name="left">Seconds.</param>
    public void Tick(float left)
    {
        Music.Pitch = left > Hurry ? 1 : 1 + 0.25f * (Hurry - left) / Hurry;
        if (left > Panic) return;
        Intrusion.Sound("heart");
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
