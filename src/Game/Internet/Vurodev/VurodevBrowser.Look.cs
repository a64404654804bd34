/*
 * Builds the forum's page and the head that its pages share. Look creates the component first and
 * then fills its fields, because the handlers of the search field and its button refer to the
 * page. Both lists of entries are made at once, the protected one hidden, so that a search handled
 * by Submit only has to switch between them. The finished site goes under a NoiseCurtain, whose
 * static is drawn by Noise from a seed.
 */
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class VurodevBrowser
{
    /// <summary>
    /// The rows of AnwangList rely on this width: their last column ends at 960 + 140 = 1100.
    /// </summary>
    internal const float Breadth = 1120;

    internal static readonly Palette Brand = new(Ground: new(0xFF07100C), Sheet: new(0xFF0D1A14), Line: new(0xFF24523A), Ink: new(0xFFBFEBD0), Soft: new(0xFF6FA886), Accent: new(0xFF7BE0A0));

    /// <summary>
    /// These fields are null until Look has set them, so nothing may use them before that.
    /// </summary>
    SceneObject openEntries = null!, protectedEntries = null!;
    Text wrongWarning = null!;
    DragInputField searchField = null!;
    Button btn_clear = null!;

    [Template("Browser/" + SiteName.Vurodev), Sample(After = 10)]
    static SceneObject Look()
    {
        var page = new VurodevBrowser
        {
            searchField = DropField("^forum_ask", brand: Brand).Name("inputsearch2"),
            wrongWarning = OneLine("^c1_forum_wrong", Small, Theme.Warning, TextAlign.Right, font: "mono").Name("wrongWarning").Hide(),
        };
        page.searchField.Object.Get<Panel>()!.Radius = 0;
        // The handler captures the page and not the field, so Submit sees the lists that are
        // assigned further down.
        page.searchField.Filled += _ => page.Submit();
        // An empty search shows the first list again.
        page.btn_clear = IconButton("close", () => page.searchField.SetContent("", isEntered: true), 36, brand: Brand);
        page.searchField.WithChildren(page.btn_clear.Name("btn_clear").FromRight(6).Hide());
        page.openEntries = AnwangList.Table(page.forum.Open).Name("listbox");
        page.protectedEntries = AnwangList.Table(page.forum.Protected).Name("listboxsearch01").Hide();

        // The field takes the rightmost 380 units and the warning begins at 400, which leaves a
        // gap of 20. The warning is aligned right, so a longer translation grows away from the
        // field.
        var head = Head(Group("search",
            page.searchField.FromRight(0, 380, 48),
            page.wrongWarning.FromRight(400, 520, 28)));
        var site = WebPage(Brand, head, spacing: 28,
        [
            OneLine("^forum_place", Small, Brand.Soft, font: "mono").At(0, 0, Breadth, 28).Object,
            page.openEntries, page.protectedEntries,
            Paragraph("^forum_here", Small, Brand.Soft, font: "mono").At(0, 0, Breadth, 0),
            Paragraph("^forum_rules", Small, Brand.Soft, font: "mono").At(0, 0, Breadth, 0),
        ]);
        // The page's own object is returned, with the site as the curtain's hidden content.
        return NoiseCurtain.Cover(page.Name("vurodev"), site);
    }

    /// <summary>The head of every page of the forum, with its tools at the right.</summary>
    internal static SceneObject Head(SceneObject tools) => new Panel { Color = Brand.Sheet }.At(0, 0, 0, 108).WithChildren(
        new Noise().AlongTop(height: 22),
        Rule(Brand.Line).AlongBottom(height: 2),
        Logo("vurodev").FromBottomLeft(52, 8, 245, 70),
        tools.FromBottom(18, Breadth, 50));
}

/// <summary>Draws static, as on a screen without a signal.</summary>
sealed class Noise : Graphic
{
    const float Cell = 5;
    const double FlickerInterval = 0.07;

    static readonly SKColor[] colors = [.. new byte[] { 14, 30, 52, 84 }.Select(alpha => VurodevBrowser.Brand.Accent.WithAlpha(alpha))];

    double next;
    int seed;

    public bool Flickers { get; init; }

    protected override void Frame()
    {
        // Starting from 0, next lets the first frame through; after that the seed changes at most
        // once per interval.
        if (!Flickers || Clock.Now < next) return;
        next = Clock.Now + FlickerInterval;
        seed++;
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        // Seeding anew in each call ties the pattern to the seed alone, so it changes only when
        // Frame raises the seed or the size changes.
        var random = new Random(seed);
        // One dash for every 220 square units keeps the density equal at all sizes: 1100 by 200
        // gives 1000 dashes.
        var count = (int)(rect.Width * rect.Height / 220);
        for (var i = 0; i < count; i++)
        {
            Brush.Color = colors[random.Next(colors.Length)].Fade(alpha);
            // Rounding down to whole cells puts the dashes on a grid, so that they form rows like
            // the lines of a screen.
            int column = (int)(random.NextSingle() * rect.Width / Cell), row = (int)(random.NextSingle() * rect.Height / Cell);
            float x = rect.Left + column * Cell, y = rect.Top + row * Cell;
            var width = Math.Min(Cell * random.Next(1, 6), rect.Right - x);
            // The height is 3 of the cell's 5 units, which leaves a dark gap of 2 between rows.
            canvas.DrawRect(SKRect.Create(x, y, width, Cell - 2), Brush);
        }
    }
}
