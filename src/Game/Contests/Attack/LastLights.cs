using Engine;

namespace Game;

/// <summary>The city of the wallpaper at night. With every line of Van's explanation some of its windows go dark.</summary>
sealed class LastLights : Component
{
    const float Width = 2560, Height = 1080, AwakeAlpha = 0.62f, DarkAlpha = 0.2f, FaceSize = 440;
    const int Layers = 4, Strips = 6;

    readonly SceneObject view = Group("view");
    readonly SceneObject[] windows;

    public LastLights()
    {
        var place = "Desktop/" + Chapter.Current.Code;
        windows = [.. from strip in Enumerable.Range(0, Strips) from layer in Enumerable.Range(1, Layers) select Strip($"{place}-lit{layer}", strip)];
        view.WithChildren([Picture(place, Framing.Stretch).Fill(), .. TowerClock.In(place), .. windows]);
        new Random(4).Shuffle(windows);     // they go dark in this order
        view.Alpha = 0;
        // An opaque disc at the place where the call in front of the city will show Van's face, which is transparent.
        var disc = Block(new(0xFF05080D), FaceSize / 2).At(0, 0, FaceSize, FaceSize);
        Object.WithChildren(view, VideoDialog.PictureArea().WithChildren(VideoDialog.PlaceFace(Group("face", disc))));
    }

    /// <summary>One of the vertical strips into which the picture of lit windows is cut.</summary>
    static SceneObject Strip(string picture, int number)
    {
        // The picture is moved back by as much as the strip is moved, so that each strip shows its own part.
        var x = Width * (number - (Strips - 1) / 2f) / Strips;
        var strip = Group("windows", Picture(picture, Framing.Stretch).At(-x, 0, Width, Height)).At(x, 0, Width / Strips, Height);
        strip.ClipRadius = 0;
        return strip;
    }

    protected override void Started()
    {
        var screen = Object.Size;
        view.At(0, 0, Width, Height);
        view.Scale = new(Math.Max(screen.X / Width, screen.Y / Height));
        Run(Appear());
    }

    Routine Appear()
    {
        yield return Scenery.PrepareMoving(view, view.Scale.X);
        view.FadeTo(AwakeAlpha, 3);
    }

    /// <summary>Switches off windows.</summary>
    /// <param name="share">Part of the windows that are dark, from 0 to 1. At 1 the city itself fades, too.</param>
    public void PutOut(float share)
    {
        var darkCount = (int)MathF.Ceiling(share * windows.Length);
        foreach (var strip in windows.Take(darkCount).Where(strip => strip.Alpha == 1)) strip.FadeTo(0, 0.8f);
        if (share >= 1) view.FadeTo(DarkAlpha, 2);
    }
}
