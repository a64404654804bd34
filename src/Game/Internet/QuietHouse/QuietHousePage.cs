using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The site of the Quiet House, with photographs of the last three nights. The newest one is a clue.</summary>
sealed class QuietHousePage : Component, IHasPages
{
    const float Breadth = 1008, ColumnWidth = 468, PhotoBorder = 18;

    static readonly Palette brand = new(Ground: new(0xFFF4F6F4), Sheet: new(0xFFFDFEFD), Line: new(0xFFCBD6D6), Ink: new(0xFF33464D), Soft: new(0xFF586B71), Accent: new(0xFF4A6D75));

    /// <summary>The newest first. It lies on top of the others.</summary>
    readonly SceneObject[] photographs = [.. new[] { "c5_house", "c5_house_23", "c5_house_22" }.Select(Photograph)];
    Button earlier = null!, later = null!;
    int topPhotograph;

    void IHasPages.ShowPageWith(string[] clues) => ShowFrom(0);

    /// <summary>Puts a photograph on top of the pile, by hiding those above it. The newest one has the index 0.</summary>
    void ShowFrom(int index)
    {
        topPhotograph = index;
        foreach (var (i, photograph) in photographs.Index()) photograph.Active = i >= topPhotograph;
        earlier.Interactable = topPhotograph < photographs.Length - 1;
        later.Interactable = topPhotograph > 0;
    }

    [Template("Browser/" + SiteName.QuietHouse)]
    static SceneObject Look()
    {
        static Text Said(string text, float size, float width, SKColor? color = null, TextAlign align = TextAlign.TopLeft) =>
            Paragraph(text, size, color ?? brand.Ink, align, font: "serif", spacing: 1.3f).At(0, 0, width, 0);

        var front = new SceneObject("front") { ClipRadius = 0 }.At(0, 0, PageBreadth, 520).WithChildren(Picture("Browser/quiethouse", Framing.Cover).Fill(),
            OneLine("^c5_house_name", 50, brand.Ink, font: "serif").FromTopLeft(116, 52, 700, 76),
            OneLine("^c5_house_rule", 26, brand.Soft, font: "serif").FromTopLeft(118, 124, 700, 42));
        var rules = Beside(Breadth - 2 * ColumnWidth, Said("^c5_house_air", 24, ColumnWidth).Object, Said("^c5_house_windows", 24, ColumnWidth).Object);
        var page = new QuietHousePage();
        // The newest photograph has the index 0, and earlier ones follow.
        page.earlier = IconButton("chevron-left", () => page.ShowFrom(page.topPhotograph + 1), 64, brand: brand);
        page.later = IconButton("chevron-right", () => page.ShowFrom(page.topPhotograph - 1), 64, brand: brand);
        page.ShowFrom(0);
        var pictureHeight = (Breadth - 2 * PhotoBorder) * 2 / 3;
        var newestOnTop = page.photographs.Reverse();       // what is added last lies on top
        var nights = Group("nights", newestOnTop).At(0, 0, Breadth, pictureHeight + 2 * PhotoBorder);
        var arrows = Row(24,
            page.earlier.Name("btn_earlier"),
            page.later.Name("btn_later"));
        var families = Said("^c5_house_families", 24, 760, align: TextAlign.Top).Object;
        return WebPage(brand, head: null, spacing: 56, [front, rules, Block(brand.Line).At(0, 0, 120, 1).Object, families, nights, arrows], top: 0, bottom: 90).With(page);
    }

    static SceneObject Photograph(string pictureName, int index)
    {
        float[] tilts = [0, 1.1f, -1.6f];
        var picture = CluePicture("Image/" + pictureName);
        picture.SetContent(Clue.In(pictureName));        // a clue names the picture that shows it
        return Snapshot(picture.Object, tilts[index], PhotoBorder).Fill();
    }
}
