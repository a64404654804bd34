/*
 * Gives a news page its look by matching the page's address against a small table of presses. `Of`
 * picks the entry, or ninefold if no key fits, and `Masthead` then builds the page's head from
 * that entry's colours, logo and motto. The instances are static and shared, while each call of
 * `Masthead` makes new scene objects.
 */
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>Who prints an article: a newsroom, or a company that praises itself.</summary>
/// <param name="Font">Of the headlines.</param>
/// <param name="Motto">Below the masthead.</param>
sealed record Press(Palette Brand, string Logo, string Font, string Motto, SKColor? Banner = null)
{
    static readonly Press ninefold = new(new(Ground: new(0xFFFBF9F4), Sheet: new(0xFFFFFFFF), Line: new(0xFFCFC9BC), Ink: new(0xFF1B1B1B), Soft: new(0xFF625D54), Accent: new(0xFF9C2B20)),
        "Logo/ninefold*", "serif", "^ninefold_motto");

    /// <summary>
    /// Each key is matched together with ".nine", so "oldmill" is found in an address that contains
    /// "oldmill.nine".
    /// </summary>
    static readonly Dictionary<string, Press> others = new()
    {
        ["brightstep"] = new(new(Ground: new(0xFFFFF8E8), Sheet: new(0xFFFFFFFF), Line: new(0xFFF0DDB0), Ink: new(0xFF3A2A1C), Soft: new(0xFF7B6448), Accent: new(0xFFB24A1E)),
            "Logo/brightstep*", "sans", "^brightstep_motto", new(0xFFFFE3A3)),
        ["oldmill"] = new(new(Ground: new(0xFFF6EFE2), Sheet: new(0xFFFFFBF3), Line: new(0xFFDCCBAE), Ink: new(0xFF33271B), Soft: new(0xFF75624B), Accent: new(0xFF7A4B1E)),
            "", "serif", "^oldmill_motto", new(0xFFE9DAC0)),
    };

    /// <summary>By the address of the page.</summary>
    public static Press Of(string address) => others.FirstOrDefault(press => address.Contains(press.Key + ".nine")).Value ?? ninefold;

    /// <summary>The head of the page.</summary>
    public SceneObject Masthead()
    {
        // Only oldmill has an empty `Logo`, so the text key here is its own. `At` below moves
        // whichever was made up by 18.
        SceneObject name = Logo != "" ? Picture(Logo).At(0, 0, 480, 92) : Label("^oldmill", 52, Brand.Ink, TextAlign.Center, wrap: false).Serif().At(0, 0, 640, 92);
        return Block(Banner ?? Brand.Ground).Name("masthead").At(0, 0, PageBreadth, 140).Holds(
            name.At(0, 18), Label(Motto, Small, Brand.Soft, TextAlign.Center, wrap: false).At(0, -46, 900, 28), Rule(Brand.Line).Bottom(1, 90, 0, 90));
    }
}
