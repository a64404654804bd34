using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Shows a picture large, before the darkened rest. Whoever opens it puts the picture into the group.</summary>
public sealed class EnlargeImg : Component, IKey
{
    public SceneObject group = null!;

    protected override void Started()
    {
        if (gameManager.homeScene is { } desktop) desktop.largeDialog = Object;
    }

    bool IKey.KeyDown(Key key)
    {
        if (key == Key.Escape) Object.Destroy();
        return key == Key.Escape;
    }

    [Template("Dialog/pic")]
    static SceneObject Look()
    {
        var view = new EnlargeImg { group = new SceneObject("group") };
        var dark = new SceneObject("cover").Fill().With(new Panel { Color = SKColors.Black.WithAlpha(190) }).OnClick(view.Object.Destroy);
        return view.Fill().Holds(dark, view.group.Fill(120, 80, 120, 80), IconButton("close", view.Object.Destroy, 56, SKColors.White).Pin(1, 1).At(-32, -32));
    }
}
