/*
 * Builds one page that sets samples of the kit's parts side by side, in two columns of three
 * cells. Look calls a builder for each cell and alone decides its place and size, so a builder's
 * content must fit the size given there. The builders pass their parts to Cell for the card and
 * heading, except List, which fills a card of its own with a scrolling column. They share no
 * state.
 */
using static Game.Theme;

namespace Game;

/// <summary>Shows all parts of the kit on one page, to compare them.</summary>
static class KitPage
{
    // Positions of the cells from the middle of the screen.
    const float Left = -472, Right = 472, FirstRow = 396, SecondRow = 136, ThirdRow = -256;
    /// <summary>
    /// The columns are 944 apart, so a width of 920 leaves a gap of 24 between them.
    /// </summary>
    const float CellWidth = 920;

    [Template("kit")]
    static SceneObject Look() => new SceneObject("kit").Fill().WithChildren(
        Buttons().At(Left, FirstRow, CellWidth, 208),
        Choices().At(Right, FirstRow, CellWidth, 208),
        Fields().At(Left, SecondRow, CellWidth, 280),
        Texts().At(Right, SecondRow, CellWidth, 280),
        List().At(Left, ThirdRow, CellWidth, 472),
        Colours().At(Right, ThirdRow, CellWidth, 472));

    static SceneObject Cell(string title, params SceneObject[] content)
    {
        // Heading, gaps and margins count towards the height: for Buttons, 20 + 24 + 20 + 56 + 20
        // + 48 + 20 is exactly the 208 that Look gives.
        var column = Column(20, [Label(title, Small, Soft).At(0, 0, 0, 24), .. content]);
        return Card().WithChildren(column.Fill(left: 24, top: 20, right: 24, bottom: 20)).Object;
    }

    static SceneObject Buttons()
    {
        var withText = Row(16,
            MainButton("Answer"),
            Button("Open", icon: "folder"),
            DangerButton("Delete"),
            QuietButton("Later"));
        var withIcon = Row(8,
            IconButton("close"),
            IconButton("search"),
            IconButton("settings"),
            IconButton("mail"),
            IconButton("copy"),
            Badge("3"),
            Badge("7", Accent));
        return Cell("Buttons", withText.At(0, 0, 0, 56), withIcon.At(0, 0, 0, 48));
    }

    static SceneObject Choices()
    {
        var group = new ToggleGroup();
        var languages = Row(16,
            Choice("简体中文", group, on: true),
            Choice("English", group),
            Choice("繁體中文", group));
        var disabled = Button("Disabled");
        disabled.Interactable = false;
        var others = Row(32,
            Switch(on: true),
            Switch(),
            Slider(0.6f),
            disabled);
        return Cell("Choosing", languages.At(0, 0, 0, 48), others.At(0, 0, 0, 56));
    }

    static SceneObject Fields()
    {
        var typed = TextField();
        typed.Text = "夜间服务台 Night Desk";
        return Cell("Typing", TextField("Type a name").InFrame(), typed.InFrame());
    }

    static SceneObject Texts()
    {
        // The colour in the tag repeats Theme.Accent by hand, so the two must be changed together.
        const string words = "Looking is power: before telling what you found, ask <color=#5BD1E6>who gets hurt</color> " +
            "if we are wrong. 看见就是力量。";
        return Cell("Words",
            Label("A light left on 留灯", Head).At(0, 0, 0, 52),
            Paragraph(words),
            Paragraph("Small print in the soft colour, never below eighteen.", Small, Soft));
    }

    static SceneObject List()
    {
        // Fourteen rows of 44 with gaps of 4 need 668, more than the 448 inside the card, so there
        // is something to scroll.
        var rows = Column(4, Enumerable.Range(1, 14).Select(MakeRow));
        return Card().WithChildren(Scroll(rows).Fill(margin: 12));

        static SceneObject MakeRow(int number)
        {
            var isMarked = number == 2;
            var row = Card(isMarked ? Accent.WithAlpha(36) : Raised, radius: 6, line: false);
            return row.WithChildren(Label($"Row {number}  第{number}行").Fill(left: 16)).At(0, 0, 0, 44);
        }
    }

    static SceneObject Colours()
    {
        // Ten cards of 72 with gaps of 12 take 828 of the 872 inside the cell; an eleventh would
        // need 912.
        SkiaSharp.SKColor[] colours = [Ground, Theme.Panel, Raised, Line, Ink, Soft, Accent, Warning, Danger, Lamp];
        var cards = Row(12, colours.Select(colour => Card(colour).At(0, 0, 72, 72).Object));
        var meter = Meter();
        meter.Level = 0.35f;
        return Cell("Colours", cards.At(0, 0, 0, 72), meter.At(0, 0, 300, 6));
    }
}
