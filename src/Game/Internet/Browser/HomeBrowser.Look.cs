using Engine;
using static Game.Theme;
using static Game.Whereabouts;

namespace Game;

partial class HomeBrowser
{
    internal static HomeBrowser Look()
    {
        var home = new HomeBrowser { inputpanel = SearchBox(large: true), fav = Favourite.Look() };
        home.fav.home = home;
        var search = MainButton("^browser_go", home.SearchContent, "search", Brand).Name("btn_search");
        home.inputpanel.Filled += _ =>
        {
            // The results take the button's place at once: a click that was meant for it must not open one.
            LateClickGuard.Cover(search);
            home.SearchContent();
        };
        search.Object.Get<Panel>()!.Radius = 32;
        var slogan = Label("^browser_slogan", Body, Brand.Soft, TextAlign.Center, wrap: false);
        return home.Name("home").WithChildren(
            new Panel { Color = Brand.Ground }.Fill(),
            Picture("Browser/cities", Framing.Cover).AlongBottom(height: 280),
            Logo("whereabouts").At(0, 244, 560, 112),
            slogan.At(0, 164, 800, 32),
            home.inputpanel.At(-100, 72, 640, 64),
            search.At(326, 72, 188, 64),
            home.fav.At(0, -70, 0, 0));
    }

    /// <summary>Creates the rounded search field of the home page and the results.</summary>
    internal static DragInputField SearchBox(bool large)
    {
        var box = DropField("^browser_field", brand: Brand);
        box.Object.Get<Panel>()!.Radius = large ? 32 : 26;
        return box.Name("inputpanel");
    }
}
