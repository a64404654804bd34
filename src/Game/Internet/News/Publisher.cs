/*
 * Decides the look of an article's page from its address. `WebNews` calls `ForAddress` once in
 * `Init`, keeps the publisher, and takes from it the masthead, the palette, the font of the
 * headline and whether an advertisement stands beside the text. The entries are static and shared
 * by all pages, while `Masthead` makes new scene objects at each call.
 */
using static Game.Theme;

namespace Game;

/// <summary>The publisher of an article, which decides how its page looks.</summary>
/// <param name="Name">Path of a logo, or a text key.</param>
/// <param name="Motto">Text key of the line below the name.</param>
sealed record Publisher(Palette Brand, string Name, string Font, string Motto, SKColor? Banner = null)
{
    /// <summary>True if there is an advertisement beside the article.</summary>
    public bool Advertises { get; init; } = true;

    /// <summary>
    /// Used for every address that matches no key below. It has no `Banner`, so its masthead takes
    /// the `Ground` colour.
    /// </summary>
    static readonly Publisher ninefold = new(new Palette(Ground: new(0xFFFBF9F4), Sheet: new(0xFFFFFFFF), Line: new(0xFFCFC9BC),
        Ink: new(0xFF1B1B1B), Soft: new(0xFF625D54), Accent: new(0xFF9C2B20)),
        "Logo/ninefold*", "serif", "^ninefold_motto");

    /// <summary>
    /// A key is the part of the address before ".nine". `Advertises = false` also changes the
    /// layout in `WebNews`: the column is 940 wide instead of 740, and the date follows the text.
    /// </summary>
    static readonly Dictionary<string, Publisher> others = new()
    {
        ["brightstep"] = new(new Palette(Ground: new(0xFFFFF8E8), Sheet: new(0xFFFFFFFF), Line: new(0xFFF0DDB0),
            Ink: new(0xFF3A2A1C), Soft: new(0xFF7B6448), Accent: new(0xFFB24A1E)),
            "Logo/brightstep*", "sans", "^brightstep_motto", Banner: new(0xFFFFE3A3)),
        ["oldmill"] = new(new Palette(Ground: new(0xFFF6EFE2), Sheet: new(0xFFFFFBF3), Line: new(0xFFDCCBAE),
            Ink: new(0xFF33271B), Soft: new(0xFF75624B), Accent: new(0xFF7A4B1E)),
            "^oldmill", "serif", "^oldmill_motto", Banner: new(0xFFE9DAC0)),
        ["trams.uyagh"] = new(new Palette(Ground: new(0xFFF4F1E8), Sheet: new(0xFFFFFFFF), Line: new(0xFFC8C3B0),
            Ink: new(0xFF1D2B2A), Soft: new(0xFF586662), Accent: new(0xFF1E5B50)),
            "^trams", "serif", "^trams_motto", Banner: new(0xFFD9E2D4)) { Advertises = false },
        ["driordferries"] = new(new Palette(Ground: new(0xFFF4F8F7), Sheet: new(0xFFFFFFFF), Line: new(0xFFBFD6D4),
            Ink: new(0xFF14302F), Soft: new(0xFF4C6A68), Accent: new(0xFF1F6F73)),
            "^ferries", "sans", "^ferries_motto", Banner: new(0xFFF3E6C6)),
        ["station.dreg"] = new(new Palette(Ground: new(0xFFF3F5F7), Sheet: new(0xFFFFFFFF), Line: new(0xFFC3CCD4),
            Ink: new(0xFF14202C), Soft: new(0xFF3D4A55), Accent: new(0xFF8A4B00)),
            "^station", "sans", "^station_motto", Banner: new(0xFFF6C945)) { Advertises = false },
        ["wrongnumbers"] = new(new Palette(Ground: new(0xFFFDF3F0), Sheet: new(0xFFFFFFFF), Line: new(0xFFE6C8C0),
            Ink: new(0xFF3B2320), Soft: new(0xFF80605A), Accent: new(0xFFA03A4A)),
            "^wrongnumbers", "serif", "^wrongnumbers_motto", Banner: new(0xFFF5D9D2)) { Advertises = false },
        ["phaxgeneral"] = new(new Palette(Ground: new(0xFFFFFFFF), Sheet: new(0xFFF1F6F9), Line: new(0xFFC9DAE4),
            Ink: new(0xFF15324A), Soft: new(0xFF4F6B7E), Accent: new(0xFF1B65A3)),
            "^hospital_name", "sans", "^nightbook_motto", Banner: new(0xFFE3EEF5)) { Advertises = false },
    };

    /// <summary>
    /// Looks for the key anywhere in the address, minding case: "trams.uyagh" needs
    /// "trams.uyagh.nine". Without a match, `FirstOrDefault` returns an empty pair whose `Value` is
    /// null, which leads to ninefold. Keys should not overlap, as the first match wins.
    /// </summary>
    public static Publisher ForAddress(string address) =>
        others.FirstOrDefault(press => address.Contains(press.Key + ".nine")).Value ?? ninefold;

    public SceneObject Masthead()
    {
        // A caret marks a text key; any other name is the path of a picture.
        var isText = Name.StartsWith('^');
        // `WebNews` makes its headline bold by the same test, so change both together.
        var isBold = Font == "sans";
        var nameWidth = isText ? 960 : 480;
        // `Font` affects only names written as text; a logo is drawn as it is.
        SceneObject name = isText ? OneLine(Name, 48, Brand.Ink, TextAlign.Center, isBold, Font) : Picture(Name);
        return Block(Banner ?? Brand.Ground).Name("masthead").At(0, 0, PageBreadth, 140).WithChildren(
            name.At(0, 18, nameWidth, 92),
            OneLine(Motto, Small, Brand.Soft, TextAlign.Center).At(0, -46, 900, 28),
            Rule(Brand.Line).AlongBottom(height: 1, sides: 90));
    }
}
