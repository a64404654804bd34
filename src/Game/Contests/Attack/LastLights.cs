namespace Game;

/// <summary>The city of the wallpaper at night. With every line of Van's explanation some of its windows go dark.</summary>
sealed class LastLights : Component
{
    const float Width = 2560, Height = 1080, AwakeAlpha = 0.62f, DarkAlpha = 0.2f, FaceSize = 440;

    /// <summary>Number of pictures with lit windows, and of the strips into which each is cut.</summary>
    const int Layers = 4, Strips = 6;

    readonly SceneObject view = Group("view");

    /// <summary>The strips, in the order in which they go dark.</summary>
    readonly SceneObject[] windows;

    public LastLights()
    {
        var place = "Desktop/" + Chapter.Current.Code;
        windows = MakeWindows(place);
        view.Alpha = 0;
        view.WithChildren([Picture(place, Framing.Stretch).Fill(), .. TowerClock.In(place), .. windows]);
        new Random(4).Shuffle(windows);

        // Van's call opens in front of the city, and his face is transparent. This dark disc hides the windows behind the face.
        var disc = Block(new(0xFF05080D), FaceSize / 2).At(0, 0, FaceSize, FaceSize);
        var placeOfFace = CallPicture.PlaceFace(Group("face", disc));
        Object.WithChildren(
            view,
            VideoDialog.PictureArea().WithChildren(placeOfFace));
    }

    static SceneObject[] MakeWindows(string place)
    {
        var windows = new List<SceneObject>();
        for (var strip = 0; strip < Strips; strip++)
            for (var layer = 1; layer <= Layers; layer++) windows.Add(MakeStrip($"{place}-lit{layer}", strip));
        return [.. windows];
    }

    /// <summary>Makes one of the vertical strips into which the picture of lit windows is cut.</summary>
    /// <param name="number">Number of the strip, from 0 at the left.</param>
    static SceneObject MakeStrip(string picture, int number)
    {
        const float middleNumber = (Strips - 1) / 2f;
        var x = Width * (number - middleNumber) / Strips;       // from the middle of the city to the middle of the strip
        // The picture is moved back by as much as the strip is moved, so that each strip shows its own part.
        var strip = Group("windows", Picture(picture, Framing.Stretch).At(-x, 0, Width, Height));
        strip.ClipChildren();
        return strip.At(x, 0, Width / Strips, Height);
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
        yield return Scenery.PreparePictures(view, view.Scale.X);
        view.FadeTo(AwakeAlpha, 3);
    }

    /// <summary>Switches off windows.</summary>
    /// <param name="share">Part of the windows that are dark, from 0 to 1. At 1 the city itself fades, too.</param>
    public void PutOut(float share)
    {
        var darkCount = (int)MathF.Ceiling(share * windows.Length);
        var newlyDark = windows.Take(darkCount).Where(strip => strip.Alpha == 1);
        foreach (var strip in newlyDark) strip.FadeTo(0, 0.8f);
        if (share >= 1) view.FadeTo(DarkAlpha, 2);
    }
}
