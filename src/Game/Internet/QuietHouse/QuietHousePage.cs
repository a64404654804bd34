using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The Quiet House: snow, wide margins, and nothing that could be pressed.</summary>
static class QuietHousePage
{
    const float Breadth = 1008, Side = 468, Edge = 18;

    static readonly Palette brand = new(Ground: new(0xFFF4F6F4), Sheet: new(0xFFFDFEFD), Line: new(0xFFCBD6D6), Ink: new(0xFF33464D), Soft: new(0xFF586B71), Accent: new(0xFF4A6D75));

    [Template("Browser/" + SiteName.QuietHouse)]
    static SceneObject Look()
    {
        static Text Said(string text, float size, float width, SKColor? color = null, TextAlign align = TextAlign.TopLeft) =>
            Paragraph(text, size, color ?? brand.Ink, align, font: "serif", spacing: 1.3f).At(0, 0, width, 0);

        var front = new SceneObject("front") { Clip = 0 }.At(0, 0, PageBreadth, 520).Holds(Picture("Browser/quiethouse", Framing.Cover).Fill(),
            Words("^c5_house_name", 50, brand.Ink, font: "serif").Pin(0, 1).At(116, -52, 700, 76),
            Words("^c5_house_rule", 26, brand.Soft, font: "serif").Pin(0, 1).At(118, -124, 700, 42));
        var rules = Beside(Breadth - 2 * Side, Said("^c5_house_air", 24, Side).Object, Said("^c5_house_windows", 24, Side).Object);
        return WebPage(brand, null, 56, [front, rules, Block(brand.Line).At(0, 0, 120, 1).Object, Said("^c5_house_families", 24, 760, align: TextAlign.Top).Object, Nights()], top: 0, bottom: 90);
    }

    /// <summary>Last night's photograph, on those of the nights before.</summary>
    static SceneObject Nights()
    {
        var picture = CluePicture("Image/c5_house");
        picture.SetContent(Clue.In("c5_house"));
        static SceneObject Earlier(float tilt) => Snapshot(Block(new(0xFF2A3B50)).Object, tilt, Edge).Fill();
        return Group("nights", Earlier(-1.6f), Earlier(1.1f), Snapshot(picture.Object, 0, Edge).Fill()).At(0, 0, Breadth, 2 * Edge + (Breadth - 2 * Edge) * 2 / 3);
    }
}
