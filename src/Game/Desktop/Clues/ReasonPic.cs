/*
 * Shows a clue's picture enlarged over the desktop. Open looks among the children of home.middle
 * for a live window with the picture's name and brings it forward; otherwise Make builds one at
 * zero scale and opacity, which Show then grows. Hide plays this backwards and destroys the
 * window.
 */
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A clue's picture, large, over the desktop.</summary>
public sealed class ReasonPic : Component
{
    const float Time = 0.3f;

    public SceneObject content = null!;

    /// <summary>Opens the picture; one that is open comes to the front.</summary>
    public static void Open(string name)
    {
        if (gameManager.homeScene is not { } home) return;
        if (home.middle.Children.FirstOrDefault(o => o.Name == name && o.Alive) is { } open)
        {
            open.MoveTo(0, 0, Time);
            open.ToFront();
            return;
        }
        // Null only if neither the version for the player's language nor the plain one exists.
        if (Variant("Image/" + name) is not { } path) { Log.Write($"picture {name} does not exist"); return; }
        var window = Make(path);
        // The search above relies on this name, which has no folder or language ending.
        window.Name(name);
        home.middle.Add(window);
        home.middle.ToFront();
        window.Show();
    }

    /// <summary>The picture with words in the player's language, else the common one.</summary>
    static string? Variant(string path)
    {
        var ending = I18N.instance.gameLang switch { LanguageCode.EN => "_en", LanguageCode.TC => "_TC", _ => "" };
        return new[] { path + ending, path }.FirstOrDefault(Resources.Has);
    }

    static ReasonPic Make(string path)
    {
        var window = new ReasonPic();
        var picture = Picture(path, radius: Corner);
        var size = new System.Numerics.Vector2(picture.Sprite!.Width, picture.Sprite.Height);
        // One factor for both axes keeps the proportions; small pictures are enlarged. For 1920 x
        // 1080 it is min(0.667, 0.778), giving 1280 x 720.
        size *= Math.Min(1280 / size.X, 840 / size.Y);
        window.content = Group("content").With(new Panel { Color = Theme.Panel, Radius = Corner + 8, Border = Line, Shadow = 36 })
            .Holds(picture.Fill(12, 12, 12, 12), IconButton("close", window.Hide, 44, SkiaSharp.SKColors.White).Pin(1, 1).At(-16, -16).Name("btn_close"));
        window.content.With(new DragDialog { m_rt = window });
        (window.content.Scale, window.content.Alpha) = (default, 0);
        // The extra 24 makes up for the margins of 12 on each side.
        return window.Holds(window.content.At(0, 0, size.X + 24, size.Y + 24));
    }

    void Show()
    {
        content.FadeTo(1, Time);
        content.ScaleTo(1, Time);
    }

    void Hide()
    {
        content.FadeTo(0, Time);
        // Destroyed only after shrinking, or the animation would not be seen.
        content.ScaleTo(0, Time).Then(Object.Destroy);
    }
}
