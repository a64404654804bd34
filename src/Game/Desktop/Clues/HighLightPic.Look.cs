/*
 * Builds the marks that lie over a picture and fits them to its visible part. Make attaches the
 * component to the picture's object with its marks hidden, ShowFrame lights the frame, Arrange
 * sizes the group that holds the marks, and Thumbnail makes a separate small copy.
 */
using Engine;
using static Game.Theme;

namespace Game;

partial class HighLightPic
{
    SceneObject frame = null!, img_light = null!, img_add = null!, img_look = null!, img_sign = null!;
    Image picture = null!;

    internal static HighLightPic Make(Image picture)
    {
        var clue = new HighLightPic { picture = picture };
        // Takes no pointer, so that this layer doesn't keep presses from the picture below it.
        clue.img_light = new Panel { Color = Lamp.WithAlpha(40), Border = Lamp, BorderWidth = 3, Radius = picture.Radius, TakesPointer = false }.Name("img_light").Fill();
        clue.img_add = Block(Lamp, 16).Name("img_add").FromTopRight(10, 10, 32, 32).WithChildren(Kit.Icon("add", 20, Ground));
        clue.img_look = Block(Lamp, 24).Name("img_look").FromTopRight(10, 10, 48, 48).WithChildren(Kit.Icon("search", 28, Ground));
        // As children of the frame, both signs appear and vanish with it; the check sign stays
        // outside and can show alone.
        clue.img_light.WithChildren(clue.img_add, clue.img_look);
        clue.img_sign = Block(Danger, 16).Name("img_sign").FromTopRight(10, 10, 32, 32).WithChildren(Kit.Icon("check", 20, SkiaSharp.SKColors.White));
        clue.img_light.Active = clue.img_sign.Active = false;
        picture.TakesPointer = true;
        clue.frame = Kit.Group("frame", clue.img_light, clue.img_sign);
        picture.Object.With(clue).WithChildren(clue.frame);
        return clue;
    }

    /// <summary>Shows a frame around the picture, in red or in the yellow of highlighted phrases.</summary>
    void ShowFrame(bool isRed)
    {
        // The colour stays until the next call, so each call sets it anew.
        img_light.Get<Panel>()!.Border = isRed ? Danger : Lamp;
        img_light.Active = true;
    }

    /// <summary>Fits the marks to the visible picture, which may be smaller than its place.</summary>
    public void Arrange()
    {
        var size = picture.Object.Size;
        // The smaller ratio decides: a sprite of 400 by 200 in a place of 200 by 200 gets the
        // scale 0.5, so the marks measure 200 by 100. Without a sprite, or with other framing,
        // they cover the whole place.
        if (picture is { Framing: Framing.Fit, Sprite: { } sprite })
            size = new System.Numerics.Vector2(sprite.Width, sprite.Height) * Math.Min(size.X / sprite.Width, size.Y / sprite.Height);
        frame.SizeDelta = size;
    }

    SceneObject Thumbnail()
    {
        var small = new Image { Sprite = picture.Sprite, Framing = Framing.Cover, Radius = 8 };
        return new SceneObject("thumbnail").With(new Panel { Color = Raised, Radius = 12, Border = Danger, Shadow = 18 }).At(0, 0, 136, 96).WithChildren(small.Fill(margin: 6));
    }
}

partial class Kit
{
    /// <summary>A picture that can be enlarged. <see cref="HighLightPic.SetContent"/> makes it a clue.</summary>
    public static HighLightPic CluePicture(string path, Framing framing = Framing.Fit, float radius = 0) =>
        HighLightPic.Make(Picture(path, framing, radius));
}
