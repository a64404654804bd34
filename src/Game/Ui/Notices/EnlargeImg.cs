/*
 * Lays one picture over a dark cover on the desktop's alert layer. Show creates the view from its
 * template, puts the picture into the group that the constructor has placed, and fades everything
 * in together. Started hands the object to the home scene, if there is one. The cover, the close
 * button and Escape all destroy the object, so each picture gets a new view.
 */
namespace Game;

/// <summary>Shows a picture enlarged over the darkened screen, until a click or Escape.</summary>
public sealed class EnlargeImg : Component, IKey
{
    readonly SceneObject place = new("group");      // of the picture

    [Sample]
    static void Sample() => Show(Sprite.Load(StoryPicturePath(Samples.Clue(clue => clue.image != "").image)));

    [Template("Dialog/pic")]
    EnlargeImg()
    {
        var darkness = Block(SKColors.Black.WithAlpha(190)).Name("cover");
        var close = IconButton("close", Object.Destroy, 56, SKColors.White);
        Object.Layer = ZOrder.Enlarged;
        this.Fill().WithChildren(
            darkness.Fill().Object.OnClick(Object.Destroy),
            place.Fill(left: 120, top: 80, right: 120, bottom: 80),
            close.FromTopRight(32, 32));
    }

    /// <summary>Shows the picture in front of everything on the desktop.</summary>
    public static void Show(Sprite? picture)
    {
        // Without a picture nothing is created, so no empty dark screen appears.
        if (picture is null) return;
        var alertLayer = Home.AlertLayer;
        var view = Templates.Create<EnlargeImg>(alertLayer);
        view.place.WithChildren(new Image { Sprite = picture, Framing = Framing.Fit }.Fill());
        alertLayer.ToFront();
        view.Object.Alpha = 0;
        view.Object.FadeTo(1, 0.15f);
    }

    protected override void Started()
    {
        if (gameManager.homeScene is { } desktop) desktop.EnlargedPicture = Object;
    }

    bool IKey.Takes(Key key) => key == Key.Escape;
    void IKey.KeyDown(Key key) => Object.Destroy();
}
