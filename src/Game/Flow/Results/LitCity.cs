using System.Numerics;
using Engine;

namespace Game;

/// <summary>A chapter's wallpaper under a wide night sky. Its windows go on, some at a time.</summary>
sealed class LitCity : Component
{
    const float Width = 2560, Height = 1080, Sky = 0.39f, Between = 1.4f;
    const int Some = 4;

    readonly SceneObject view, sky = Picture("Result/sky", Framing.Stretch);
    readonly SceneObject[] windows;

    public LitCity(string chapter)
    {
        var place = "Desktop/" + chapter;
        windows = [.. Enumerable.Range(1, Some).Select(i => $"{place}-lit{i}").Where(Resources.Has).Select(lit => (SceneObject)Picture(lit, Framing.Stretch).Fill())];
        view = Group("view", [Picture(place, Framing.Stretch).Fill(), .. windows]);
        foreach (var some in windows) some.Alpha = 0;
        Object.Fill().With(new Panel { Color = Theme.Ground }).Holds(view.Pin(0.5f, 1), sky.Pin(0.5f, 1));
    }

    protected override void Started() => Run(GoOn());

    Routine GoOn()
    {
        foreach (var some in windows)
        {
            yield return Between;
            some.FadeTo(1, 1);
        }
    }

    /// <summary>The town fills the lower part of the screen, whatever its shape; above it there is only night.</summary>
    protected override void Frame()
    {
        var screen = Object.Size;
        var size = new Vector2(screen.X, screen.X * Height / Width);
        var top = MathF.Max(screen.Y * Sky, screen.Y - size.Y);
        view.At(0, -top, size.X, size.Y);
        sky.At(0, 0, size.X, top + size.Y * 0.45f);
    }
}
