namespace Game;

/// <summary>The background of the result: the chapter's wallpaper under the night sky. Its windows light up in groups.</summary>
sealed class LitCity : Component
{
    const float Width = 2560, Height = 1080, SkyShare = 0.39f, LightInterval = 1.4f;
    const int WindowGroups = 4;

    /// <summary>How far the wide sky reaches down over the city's own, as a share of the city's height.</summary>
    const float SkyOverlap = 0.45f;

    readonly SceneObject view, sky = Picture("Result/sky", Framing.Stretch);
    readonly SceneObject[] windows;

    /// <summary>Puts the city together from the wallpaper, groups of lit windows, and what the story has changed.</summary>
    public LitCity(string chapter)
    {
        var place = "Desktop/" + chapter;
        var windowEndings = Enumerable.Range(1, WindowGroups).Select(number => $"lit{number}");
        windows = [.. FindPictures(place, windowEndings).Select(MakeLayer)];
        foreach (var group in windows) group.Alpha = 0;
        var changes = FindPictures(place, ["asleep", "lamp"]).Select(MakeChange);
        view = Group("view", [MakeLayer(place), .. TowerClock.In(place), .. windows, .. changes]);
        Object.Fill().With(new Panel { Color = Theme.Ground }).WithChildren(
            view.Pin(0.5f, 1),
            sky.Pin(0.5f, 1));
    }

    /// <summary>Returns the paths of the pictures that belong to a place. Not every place has all of them.</summary>
    static IEnumerable<string> FindPictures(string place, IEnumerable<string> endings) =>
        endings.Select(ending => $"{place}-{ending}").Where(Resources.Has);

    static SceneObject MakeLayer(string picture) => Picture(picture, Framing.Stretch).Fill();

    /// <summary>Makes something that the story has changed in the city. Its picture knows where it belongs.</summary>
    static SceneObject MakeChange(string picture)
    {
        var image = Picture(picture, Framing.Stretch);
        SceneObject piece = image.Fill();
        if (image.Sprite is not { } sprite) return piece;
        var right = sprite.Offset.X + sprite.Width;
        var bottom = sprite.Offset.Y + sprite.Height;
        // Anchors are shares of the wallpaper, and count from its lower left corner.
        piece.AnchorMin = new(sprite.Offset.X / Width, 1 - bottom / Height);
        piece.AnchorMax = new(right / Width, 1 - sprite.Offset.Y / Height);
        return piece;
    }

    protected override void Started()
    {
        var scale = Object.Width / Width;       // the city is as wide as the screen
        Run(Scenery.PreparePictures(view, scale));
        Run(LightWindows());
    }

    Routine LightWindows()
    {
        foreach (var group in windows)
        {
            yield return LightInterval;
            group.FadeTo(1, 1);
        }
    }

    /// <summary>Keeps the city in the lower part of the screen in any aspect ratio. The sky fills the rest.</summary>
    protected override void Frame()
    {
        var screen = Object.Size;
        var size = new Vector2(screen.X, screen.X * Height / Width);
        // On a wide screen the city is cut off at its lower edge, on a narrow one it stands on the edge.
        var top = MathF.Max(screen.Y * SkyShare, screen.Y - size.Y);
        view.At(0, -top, size.X, size.Y);
        sky.At(0, 0, size.X, top + size.Y * SkyOverlap);
    }
}
