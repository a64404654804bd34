namespace Game;

/// <summary>The site of the Quiet House, with photographs of the last three nights. The newest one is a clue.</summary>
sealed class QuietHousePage : Component, IHasPages
{
    const float Breadth = 1008, ColumnWidth = 468, PhotoBorder = 18;

    static readonly Palette brand = new(Ground: new(0xFFF4F6F4), Sheet: new(0xFFFDFEFD), Line: new(0xFFCBD6D6),
        Ink: new(0xFF33464D), Soft: new(0xFF586B71), Accent: new(0xFF4A6D75));

    /// <summary>The newest first. It lies on top of the others.</summary>
    readonly SceneObject[] photographs =
    [
        MakePhotograph("c5_house", tilt: 0),
        MakePhotograph("c5_house_23", tilt: 1.1f),
        MakePhotograph("c5_house_22", tilt: -1.6f),
    ];
    readonly Button earlier;
    readonly Button later;
    const int Newest = 0;
    int topPhotograph = Newest;

    [Template("Browser/" + SiteName.QuietHouse)]
    QuietHousePage()
    {
        // Earlier photographs have higher indexes.
        earlier = IconButton("chevron-left", () => ShowFrom(topPhotograph + 1), 64, brand: brand);
        later = IconButton("chevron-right", () => ShowFrom(topPhotograph - 1), 64, brand: brand);
        ShowFrom(Newest);
        var newestOnTop = photographs.Reverse();       // what is added last lies on top
        var pictureHeight = (Breadth - 2 * PhotoBorder) * 2 / 3;       // photographs are three by two
        var rules = Beside(Breadth - 2 * ColumnWidth,
            MakeText("^c5_house_air").At(0, 0, ColumnWidth, 0),
            MakeText("^c5_house_windows").At(0, 0, ColumnWidth, 0));
        SceneObject[] sections =
        [
            MakeFront().At(0, 0, PageBreadth, 520),
            rules,
            Block(brand.Line).At(0, 0, 120, 1),
            MakeText("^c5_house_families", TextAlign.Top).At(0, 0, 760, 0),
            Group("nights", newestOnTop).At(0, 0, Breadth, pictureHeight + 2 * PhotoBorder),
            Row(24, earlier.Name("btn_earlier"), later.Name("btn_later")),
        ];
        this.BuildWebPage(brand, head: null, spacing: 56, sections, top: 0, bottom: 90);
    }

    static SceneObject MakeFront()
    {
        var name = OneLine("^c5_house_name", 50, brand.Ink, font: "serif");
        return PictureBehind(Picture("Browser/quiethouse", Framing.Cover),
            name.FromTopLeft(116, 52, 700, 76),
            OneLine("^c5_house_rule", 26, brand.Soft, font: "serif").FromTopLeft(118, 124, 700, 42));
    }

    static Text MakeText(string text, TextAlign align = TextAlign.TopLeft) =>
        Paragraph(text, 24, brand.Ink, align, font: "serif", spacing: 1.3f);

    static SceneObject MakePhotograph(string pictureName, float tilt)
    {
        var picture = CluePicture("Image/" + pictureName);
        picture.SetClue(Clue.In(pictureName));        // a clue names the picture that shows it
        return Snapshot(picture.Object, tilt, PhotoBorder).Fill();
    }

    void IHasPages.ShowPageWith(string[] clues) => ShowFrom(Newest);

    /// <summary>Puts a photograph on top of the pile, by hiding the newer ones.</summary>
    void ShowFrom(int index)
    {
        topPhotograph = index;
        foreach (var (i, photograph) in photographs.Index()) photograph.Active = i >= topPhotograph;
        earlier.Interactable = topPhotograph < photographs.Length - 1;
        later.Interactable = topPhotograph > 0;
    }
}
