using static Game.ReaditBrowser;
using static Game.Theme;

namespace Game;

/// <summary>A grumble, as the comments on Grumbly are called.</summary>
static class ReadPinglunList
{
    const float Margin = 24, InnerWidth = MainWidth - 2 * Margin;

    /// <summary>Colour of the bar beside the site's answer.</summary>
    static readonly SKColor answerColor = new(0xFF2F7F92);

    public static SceneObject Make(GrumblyPage board, Grumble grumble)
    {
        var ground = new Panel { Color = grumble.Hidden ? Brand.Ground : Brand.Sheet, Border = Brand.Line, TakesPointer = false };
        var layout = new LayoutGroup { Left = Margin, Right = Margin, Top = 16, Bottom = 18, Spacing = 8 };
        var sheet = PageCard(ground, MainWidth, layout).Name("readPinglunList");
        if (grumble.Hidden) return sheet.WithChildren(MakeHiddenLine(grumble).At(0, 0, InnerWidth, 30));

        sheet.Add(MakeByline(grumble).At(0, 0, InnerWidth, 32));
        var hasQuote = grumble.Quotes >= 0;     // the index of another grumble, or -1
        if (hasQuote)
        {
            var quoted = board.Grumbles[grumble.Quotes];
            sheet.Add(MakeQuoteBox("replyBox", Yellow, quoted.User, FirstWords(quoted)));
        }
        if (grumble.Paint != "")
        {
            var paint = new Image("Browser/brush") { Color = SKColor.Parse(grumble.Paint) };
            sheet.Add(paint.Name("paint").At(0, 0, InnerWidth, 60));
        }
        sheet.WithChildren(StoryPassages(grumble.Text, Brand, InnerWidth, 24));
        if (grumble.Answer != "") sheet.Add(MakeQuoteBox("answer", answerColor, user: "", grumble.Answer));
        return sheet;
    }

    /// <summary>The first paragraph that isn't a picture; "" if there are only pictures.</summary>
    static string FirstWords(Grumble grumble)
    {
        var passages = Passage.Read(grumble.Text);      // a quote shows no clues
        return passages.FirstOrDefault(passage => passage.Kind == PassageKind.Words)?.Text ?? "";
    }

    static SceneObject MakeHiddenLine(Grumble grumble) => Group("hidden",
        Icon("eye-off", 22, Brand.Soft).FromLeft(0),
        OneLine(grumble.Text, Small, Brand.Soft).Fill(left: 36));

    static SceneObject MakeByline(Grumble grumble) => Group("who",
        OneLine(grumble.User, Body, Brand.Ink, bold: true).Name("userName").Fill(right: 380),
        OneLine(StarsOf(grumble), Body, new(0xFFB77900), TextAlign.Right).Fill(left: 300, right: 215),
        OneLine(grumble.Time, Small, Brand.Soft, TextAlign.Right).Name("time").Fill(left: InnerWidth - 205));

    /// <summary>Writes a rating such as "★★☆☆☆"; "" if the grumble has none.</summary>
    static string StarsOf(Grumble grumble)
    {
        const int mostStars = 5;
        if (grumble.Stars == 0) return "";
        return new string('★', grumble.Stars) + new string('☆', mostStars - grumble.Stars);
    }

    /// <summary>Makes a quote or an answer, with a coloured bar at its left.</summary>
    /// <param name="user">Empty to show only the text.</param>
    static SceneObject MakeQuoteBox(string name, SKColor barColor, string user, string text)
    {
        var layout = new LayoutGroup { Stretches = true, Left = 24, Right = 20, Top = 10, Bottom = 12, Spacing = 2 };
        var bar = Block(barColor).Object.With(new LayoutIgnored());
        var box = PageCard(Block(Brand.Ground), InnerWidth, layout, bar.AlongLeft(width: 6)).Name(name);
        if (user != "") box.Add(OneLine(user, Small, Brand.Soft, bold: true).At(0, 0, 0, 28));
        return box.WithChildren(Paragraph(text, Body, Brand.Ink));
    }
}
