using Engine;
using static Game.Theme;

namespace Game;

/// <summary>The row of favourite sites on the browser's home page.</summary>
public sealed class Favourite : Component
{
    internal const float Spacing = 176;

    internal HomeBrowser home = null!;

    FavouriteButton[] buttons = null!;

    internal static Favourite Look()
    {
        var bar = new Favourite();
        bar.buttons =
        [
            FavouriteButton.Make("toothbook", "^toothbook", "^toothbook_slogan", bar.Toothbook),
            FavouriteButton.Make("imiss", "^browser_fav_meet", "^browser_fav_meet_tip", bar.Imiss),
            // These two shops are always closed.
            FavouriteButton.Make("shopping", "^browser_fav_shop", "^browser_fav_shop_tip"),
            FavouriteButton.Make("happy", "^browser_fav_happy", "^browser_fav_happy_tip"),
        ];
        var middle = (bar.buttons.Length - 1) / 2f;
        foreach (var (i, button) in bar.buttons.Index()) bar.Object.Add(button.At((i - middle) * Spacing, 0));
        return bar;
    }

    public void Toothbook() => Game.Toothbook.OpenLogin(home.browser);
    public void Imiss() => ImeetDialog.Open(home.browser);

    /// <summary>Hides all tips and undoes the hover effect.</summary>
    public void ResetPosition()
    {
        foreach (var button in buttons) button.PointerExit();
    }
}

/// <summary>The button of a favourite site. While hovered, it is larger and shows a tip below.</summary>
public sealed class FavouriteButton : Component, IEnter, IExit
{
    const float Size = 84, TipY = -93.8f, Spacing = Favourite.Spacing;

    SceneObject img_tip = null!, face = null!;

    internal static FavouriteButton Make(string sign, string name, string tip, Action? open = null)
    {
        var brand = Whereabouts.Brand;
        var words = OneLine(tip, Small, brand.Soft, TextAlign.Center);
        var button = new FavouriteButton
        {
            img_tip = Group("img_tip", words.At(0, 0, 340, 28)).Hide(),
            face = new SceneObject("face").With(new Panel { Color = brand.Sheet, Radius = 24, Border = brand.Line, Shadow = 10 }),
        };
        var picture = Picture("Browser/" + sign, radius: 14).At(0, 0, 52, 52);
        button.face.WithChildren(picture);
        var click = new Button();
        click.Clicked += open ?? (() => button.Object.Pulse());
        var label = Label(name, Small, brand.Ink, TextAlign.Center, wrap: false).At(0, -Size / 2 - 22, 140, 28);
        // A click on the label counts as well.
        var labelArea = new Area().At(0, label.Object.Y, Spacing - 8, label.Object.Height);
        button.Name(sign).Object.With(new Area()).With(click).WithChildren(button.img_tip, button.face.At(0, 0, Size, Size), labelArea, label);
        if (open is null) (picture.Object.Alpha, label.Color) = (0.45f, brand.Soft);
        button.Object.SizeDelta = new(Size, Size);
        return button;
    }

    public void PointerEnter()
    {
        face.ScaleTo(1.1f, 0.2f).With(Eases.InOutQuad);
        img_tip.KillTweens();
        img_tip.Active = true;
        img_tip.Alpha = 0;
        img_tip.Position = default;
        img_tip.MoveYTo(TipY, 0.3f);
        img_tip.FadeTo(1, 0.3f);
    }

    public void PointerExit()
    {
        face.ScaleTo(1, 0.2f).With(Eases.InOutQuad);
        img_tip.KillTweens();
        img_tip.Active = false;
        img_tip.Alpha = 0;
        img_tip.Position = default;
    }
}
