using static Game.Theme;

namespace Game;

/// <summary>The row of favourite sites on the browser's home page.</summary>
public sealed class Favourite : Component
{
    internal const float Spacing = 176;

    readonly NewBrowserDialog browser;
    readonly FavouriteButton[] buttons;

    internal Favourite(NewBrowserDialog browser)
    {
        this.browser = browser;
        buttons =
        [
            new("toothbook", "^toothbook", "^toothbook_slogan", Toothbook),
            new("imiss", "^browser_fav_meet", "^browser_fav_meet_tip", Imiss),
            // These two shops are always closed.
            new("shopping", "^browser_fav_shop", "^browser_fav_shop_tip"),
            new("happy", "^browser_fav_happy", "^browser_fav_happy_tip"),
        ];
        var middle = (buttons.Length - 1) / 2f;
        foreach (var (i, button) in buttons.Index()) Object.Add(button.At((i - middle) * Spacing, 0));
    }

    public void Toothbook() => Game.Toothbook.OpenLogin(browser);
    public void Imiss() => ImeetDialog.Open(browser);

    /// <summary>Hides all tips and undoes the hover effect.</summary>
    public void ResetPosition()
    {
        foreach (var button in buttons) button.PointerExit();
    }
}

/// <summary>The button of a favourite site. While hovered, it is larger and shows a tip below.</summary>
public sealed class FavouriteButton : Component, IEnter, IExit
{
    const float Size = 84, TipY = -93.8f;

    readonly SceneObject tipBelow;
    readonly SceneObject face = new("face");

    /// <param name="sign">Name of the picture, and also of the object.</param>
    /// <param name="open">Opens the site; null if it is always closed.</param>
    internal FavouriteButton(string sign, string name, string tip, Action? open = null)
    {
        var brand = Whereabouts.Brand;
        var tipText = OneLine(tip, Small, brand.Soft, TextAlign.Center);
        tipBelow = Group("img_tip", tipText.At(0, 0, 340, 28));
        var label = OneLine(name, Small, brand.Ink, TextAlign.Center);
        var picture = Picture("Browser/" + sign, radius: 14);
        if (open is null)
        {
            label.Color = brand.Soft;
            picture.Object.Alpha = 0.45f;
        }
        var plate = new Panel { Color = brand.Sheet, Radius = 24, Border = brand.Line, Shadow = 10 };
        face.With(plate).WithChildren(picture.At(0, 0, 52, 52));

        const float labelY = -Size / 2 - 22, labelHeight = 28;      // below the button
        var labelArea = new Area();     // a click on the label counts as well
        var button = new Button();
        if (open is not null) button.Clicked += open;
        else button.Clicked += () => Object.Pulse();        // shows that the click was noticed
        Object.With(new Area()).With(button);
        this.Name(sign).At(0, 0, Size, Size).WithChildren(
            tipBelow.Hide(),
            face.At(0, 0, Size, Size),
            labelArea.At(0, labelY, Favourite.Spacing - 8, labelHeight),
            label.At(0, labelY, 140, labelHeight));
    }

    public void PointerEnter()
    {
        face.ScaleTo(1.1f, 0.2f).With(Eases.InOutQuad);
        ResetTip(isActive: true);
        tipBelow.MoveYTo(TipY, 0.3f);
        tipBelow.FadeTo(1, 0.3f);
    }

    public void PointerExit()
    {
        face.ScaleTo(1, 0.2f).With(Eases.InOutQuad);
        ResetTip(isActive: false);
    }

    /// <summary>Puts the tip back behind the button, transparent.</summary>
    void ResetTip(bool isActive)
    {
        tipBelow.KillTweens();
        tipBelow.Active = isActive;
        tipBelow.Alpha = 0;
        tipBelow.Position = default;
    }
}
