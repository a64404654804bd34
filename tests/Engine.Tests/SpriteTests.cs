using SkiaSharp;

namespace Engine.Tests;

public class SpriteTests
{
    static Sprite Make()
    {
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(SKRect.Create(200, 100)).DrawRect(10, 10, 50, 50, new SKPaint { Color = SKColors.Red });
        return new(recorder.EndRecording());
    }

    /// <summary>On a large screen there may be more of them than are kept otherwise.</summary>
    [Fact]
    public void What_is_on_screen_is_not_drawn_anew_however_large()
    {
        using var surface = SKSurface.Create(new SKImageInfo(64, 64));
        var backdrops = Enumerable.Range(0, 8).Select(_ => Make()).ToArray();
        void Frame()
        {
            Clock.Advance(Clock.Step);
            foreach (var backdrop in backdrops) backdrop.Draw(surface.Canvas, SKRect.Create(7680, 3840), SKColors.White, 1);
        }
        Frame();
        var first = backdrops.Select(backdrop => backdrop.Pixels!).ToArray();
        Frame();
        Frame();
        Assert.Equal(first, backdrops.Select(backdrop => backdrop.Pixels!));
        Assert.All(first, pixels => Assert.InRange(pixels.Width * pixels.Height, 1, 5_000_000));

        // Out of sight they make room.
        Clock.Advance(1);
        Clock.Advance(1);
        for (var i = 0; i < 3; i++) Make().Draw(surface.Canvas, SKRect.Create(7680, 3840), SKColors.White, 1);
        Assert.All(backdrops, backdrop => Assert.Null(backdrop.Pixels));
    }
}
