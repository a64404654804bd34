using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>A picture on paper. A click enlarges it, so that small writing can be read.</summary>
sealed class Photo : Component, IClick
{
    public required string Path { get; init; }

    /// <summary>Details found in the picture by a closer look; empty if they aren't marked.</summary>
    public CloseUp[] CloseUps { get; init; } = [];

    public void Click(PointerEvent e)
    {
        if (gameManager.reasoningManager?.open is { } board) NearPhoto.Show(Path, CloseUps, board.showpanel);
    }

    /// <summary>Marks the found details with numbers in the picture.</summary>
    public static void AddNumbers(Image picture, CloseUp[] places, float breadth)
    {
        for (var i = 0; i < places.Length; i++)
        {
            var at = places[i];
            // The number fits into its detail, in a picture of about 3 to 2.
            var number = NumberBadge(i, 0.62f * MathF.Min(at.Width * breadth, at.Height * breadth * 2 / 3)).Object;
            (number.AnchorMin, number.AnchorMax) = (new(at.Left, 1 - at.Top - at.Height), new(at.Left + at.Width, 1 - at.Top));
            (number.Position, number.SizeDelta) = (default, default);
            picture.Object.Add(number);
        }
    }

    internal static Panel NumberBadge(int i, float size) =>
        Block(Lamp, 0.25f * size).WithChildren(Label($"{i + 1}", size, Paper.Ink, TextAlign.Center, bold: true, wrap: false).Fill());
}

/// <summary>A picture enlarged over the whole board, until the next click.</summary>
sealed class NearPhoto : Component, IClick
{
    const float MaxWidth = 1500, MaxHeight = 940, Edge = 16;

    public static void Show(string path, CloseUp[] places, SceneObject table)
    {
        var picture = Kit.Picture(path);
        if (picture.Sprite is not { } sprite) return;
        var zoom = MathF.Min(MaxWidth / sprite.Width, MaxHeight / sprite.Height);
        Photo.AddNumbers(picture, places, sprite.Width * zoom);
        var near = new NearPhoto().Name("nearPhoto").Fill();
        table.Add(near.Object.With(new Panel { Color = SKColors.Black.WithAlpha(170) })
            .WithChildren(Paper.Sheet(shadow: 40).WithChildren(picture.Fill(Edge, Edge, Edge, Edge)).At(0, 0, sprite.Width * zoom + 2 * Edge, sprite.Height * zoom + 2 * Edge)));
        Paper.Play("paper");
        near.Object.Alpha = 0;
        near.Object.FadeTo(1, 0.15f);
    }

    public void Click(PointerEvent e) => PutAway();

    public void PutAway()
    {
        Object.TakesPointer = false;
        Object.FadeTo(0, 0.12f).Then(Object.Destroy);
    }
}
