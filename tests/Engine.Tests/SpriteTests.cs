/*
 * Checks how a Sprite gets its pixels: when the screen comes to rest, what shows while pixels are
 * being made, what happens when they can't be, and how long they are kept. Some tests run a Stage
 * on a headless host, where each frame is a Step followed by a Draw. The others draw sprites
 * straight to a surface and move Clock and Sprite.BeginScan by hand. Both of these are static, as
 * is Stage.Strict, so their state outlasts a single test.
 */
using SkiaSharp;

namespace Engine.Tests;

public class SpriteTests
{
    static Sprite Make() => Make(SKColors.Red);

    static Sprite Make(SKColor color)
    {
        // Serialized once, so that each call of the loader can build a new SKPicture from the same
        // data.
        var drawing = Draw(color).Serialize();
        return Sprite.From(() => SKPicture.Deserialize(drawing))!;
    }

    static SKPicture Draw(SKColor color)
    {
        using var recorder = new SKPictureRecorder();
        // Only the square from 10 to 60 is painted; the rest of the 200 x 100 picture stays
        // transparent, which the hit test relies on.
        recorder.BeginRecording(SKRect.Create(200, 100)).DrawRect(10, 10, 50, 50, new SKPaint { Color = color });
        return recorder.EndRecording();
    }

    /// <summary>
    /// While a sprite grows, pixels of another size may be used; then all become sharp, and the screen isn't drawn again.
    /// </summary>
    [Fact]
    public void One_picture_in_several_sizes_comes_to_rest_sharp()
    {
        var stage = new Stage(new HeadlessHost(640, 360));
        var picture = Make();
        // Six images share one sprite at 300 x 150, 280 x 140 and so on down to 200 x 100.
        var images = Enumerable.Range(0, 6).Select(i => new Image { Sprite = picture }.At(0, 0, 300 - 20 * i, 150 - 10 * i)).ToArray();
        foreach (var image in images) stage.Scene.Add(image);
        stage.Step();
        for (var i = 0; i < 4; i++) { stage.Step(); stage.Draw(); }
        Assert.False(stage.Draw());
        // The first image becomes 270 x 135, a size that none of the others has.
        images[0].Object.Scale = new(0.9f);
        for (var i = 0; i < 4; i++) { stage.Step(); stage.Draw(); }
        Assert.False(stage.Draw());
    }

    sealed class PlayersScreen() : HeadlessHost(640, 320)
    {
        public override bool RunsInRealTime => true;
    }

    /// <summary>The pixels are made in the background; until then the picture before stays on screen.</summary>
    [Fact]
    public void A_large_picture_comes_when_it_is_made()
    {
        using var host = new PlayersScreen();
        var stage = new Stage(host) { Background = SKColors.Black };
        var image = new Image();
        stage.Scene.Add(image.Fill());
        // The second round expects red before blue, so an old picture has to stay while the new
        // one is made.
        foreach (var (color, before) in new[] { (SKColors.Red, SKColors.Black), (SKColors.Blue, SKColors.Red) })
        {
            image.Sprite = Make(color);
            Assert.Equal(before, Drawn());
            // Each poll runs a whole frame, because finished pixels can only show up in a later
            // draw.
            Assert.True(SpinWait.SpinUntil(() => Drawn() == color, 10_000));
        }

        SKColor Drawn()
        {
            stage.Step();
            stage.Draw();
            using var pixels = host.Surface.PeekPixels();
            // The picture fills 640 x 320 at a scale of 3.2, so its square covers 32 to 192 and
            // contains this point.
            return pixels.GetPixelColor(100, 100);
        }
    }

    /// <summary>Only the sprite is removed; the game goes on.</summary>
    [Fact]
    public void A_picture_whose_pixels_cannot_be_made_goes()
    {
        Stage.Strict = false;
        using var host = new PlayersScreen();
        var stage = new Stage(host);
        var reads = 0;
        // The first read gives a picture and later ones throw, so the sprite can be created and
        // fails only afterwards.
        var image = new Image { Sprite = Sprite.From(() => reads++ == 0 ? Draw(SKColors.Red) : throw new InvalidOperationException()) };
        stage.Scene.Add(image.Fill());
        Assert.True(SpinWait.SpinUntil(() =>
        {
            stage.Step();
            stage.Draw();
            Thread.Sleep(10);
            return !image.Visible;
        }, 10_000));
        Stage.Strict = true;
    }

    [Fact]
    public void A_picture_can_be_hit_in_its_own_shape()
    {
        var stage = new Stage(new HeadlessHost(1920, 1080));
        var city = new Image { Sprite = Make(), TakesPointer = true, HitsOpaque = true }.At(0, 0, 400, 200).Object;
        stage.Scene.Add(city);
        stage.Step();
        // The image's corner is at (760, 440) and its scale is 2, so the square covers 20 to 120
        // from there; 60 is inside.
        Assert.Equal(city, stage.Input.Hit(new(960 - 200 + 60, 540 - 100 + 60)));
        // This point is still within the image's rectangle, 300 from its left edge, but where
        // nothing is painted.
        Assert.Null(stage.Input.Hit(new(960 + 100, 540)));
    }

    /// <summary>A large screen may need more pixels than are cached otherwise.</summary>
    [Fact]
    public void What_is_on_screen_is_not_drawn_anew_however_large()
    {
        using var surface = SKSurface.Create(new SKImageInfo(64, 64));
        var backdrops = Enumerable.Range(0, 8).Select(_ => Make()).ToArray();
        void Frame()
        {
            Clock.Advance(Clock.Step);
            Sprite.BeginScan();
            foreach (var backdrop in backdrops) backdrop.Draw(surface.Canvas, SKRect.Create(7680, 3840), SKColors.White, 1);
        }
        Frame();
        var first = backdrops.Select(backdrop => backdrop.Pixels!).ToArray();
        Frame();
        Frame();
        Assert.Equal(first, backdrops.Select(backdrop => backdrop.Pixels!));
        // The area drawn has about 29 million pixels, so each picture is held at a reduced size.
        Assert.All(first, pixels => Assert.InRange(pixels.Width * pixels.Height, 1, 5_000_000));

        // No frame has been drawn since, so the pixels are kept.
        Clock.Advance(1);
        Clock.Advance(1);
        // Drawn without a new BeginScan, so the eight backdrops still belong to the latest scan.
        Make().Draw(surface.Canvas, SKRect.Create(7680, 3840), SKColors.White, 1);
        Assert.Equal(first, backdrops.Select(backdrop => backdrop.Pixels!));

        // Once the pictures are out of sight, their pixels make room for others.
        Sprite.BeginScan();
        for (var i = 0; i < 3; i++) Make().Draw(surface.Canvas, SKRect.Create(7680, 3840), SKColors.White, 1);
        Assert.All(backdrops, backdrop => Assert.Null(backdrop.Pixels));
    }

    /// <summary>The pixels are kept until they are first drawn, even while many others are on screen.</summary>
    [Fact]
    public async Task What_was_made_on_another_thread_is_there_when_it_is_drawn()
    {
        using var surface = SKSurface.Create(new SKImageInfo(64, 64));
        for (var i = 0; i < 4; i++) Make().Draw(surface.Canvas, SKRect.Create(7680, 3840), SKColors.White, 1);
        Clock.Advance(1);
        var next = Make();
        (await next.StartRendering(10)!)();
        var made = next.Pixels;
        // Nothing is left to start once the pixels are there.
        Assert.Null(next.StartRendering(10));
        next.Draw(surface.Canvas, SKRect.Create(2000, 1000), SKColors.White, 1);
        Assert.Same(made, next.Pixels);
        // Without this, the check above would also pass if both were null.
        Assert.NotNull(made);
    }
}
