using Engine;
using SkiaSharp;

namespace Game;

/// <summary>Shows a picture enlarged over the darkened screen, until a click or Escape.</summary>
public sealed class EnlargeImg : Component, IKey
{
    SceneObject group = null!;

    public static void Show(Sprite? picture)
    {
        var layer = Home.otherdialogpanel;
        if (picture is null || Templates.Create("Dialog/pic", layer)?.Get<EnlargeImg>() is not { } view) return;
        view.Object.Layer = ZOrder.Enlarged;
        view.group.WithChildren(new Image { Sprite = picture, Framing = Framing.Fit }.Fill());
        layer.ToFront();
        view.Object.Alpha = 0;
        view.Object.FadeTo(1, 0.15f);
    }

    protected override void Started()
    {
        if (gameManager.homeScene is { } desktop) desktop.largeDialog = Object;
    }

    bool IKey.Takes(Key key) => key == Key.Escape;
    void IKey.KeyDown(Key key) => Object.Destroy();

    [Sample]
    static void Sample() => Show(Sprite.Load(StoryPicturePath(Samples.Clue(clue => clue.image != "").image)));

    [Template("Dialog/pic")]
    static SceneObject Look()
    {
        var view = new EnlargeImg { group = new SceneObject("group") };
        var dark = new SceneObject("cover").Fill().With(new Panel { Color = SKColors.Black.WithAlpha(190) }).OnClick(view.Object.Destroy);
        return view.Fill().WithChildren(
            dark,
            view.group.Fill(left: 120, top: 80, right: 120, bottom: 80),
            IconButton("close", view.Object.Destroy, 56, SKColors.White).FromTopRight(32, 32));
    }
}
