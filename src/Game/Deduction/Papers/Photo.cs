using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A picture on paper: a press brings it near, so that its smallest writing can be read.</summary>
sealed class Photo : Component, IClick
{
    public required string Path { get; init; }

    public void Click(PointerEvent e)
    {
        if (gameManager.reasoningManager?.open is { } board) NearPhoto.Show(Path, board.showpanel);
    }
}

/// <summary>A picture over the whole table, until the next press.</summary>
sealed class NearPhoto : Component, IClick
{
    const float Widest = 1500, Highest = 940, Edge = 16;

    public static void Show(string path, SceneObject table)
    {
        var picture = Kit.Picture(path);
        if (picture.Sprite is not { } sprite) return;
        var zoom = MathF.Min(Widest / sprite.Width, Highest / sprite.Height);
        var near = new NearPhoto().Name("nearPhoto").Fill();
        table.Add(near.Object.With(new Panel { Color = SKColors.Black.WithAlpha(170) })
            .Holds(Paper.Sheet(shadow: 40).Holds(picture.Fill(Edge, Edge, Edge, Edge)).At(0, 0, sprite.Width * zoom + 2 * Edge, sprite.Height * zoom + 2 * Edge)));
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
