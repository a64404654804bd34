using Data;
using Engine;
using static Game.ReaditBrowser;
using static Game.Theme;

namespace Game;

/// <summary>A grumble, as the comments on Grumbly are called.</summary>
static class ReadPinglunList
{
    const float InnerWidth = MainWidth - 48;

    public static SceneObject Make(GrumblyPage board, Grumble grumble)
    {
        var sheet = new Panel { Color = grumble.Hidden ? Brand.Ground : Brand.Sheet, Border = Brand.Line, TakesPointer = false }.Name("readPinglunList").Object
            .With(new LayoutGroup { Left = 24, Right = 24, Top = 16, Bottom = 18, Spacing = 8 }).At(0, 0, MainWidth, 0);
        if (grumble.Hidden)
            return sheet.WithChildren(Group("hidden",
                Icon("eye-off", 22, Brand.Soft).FromLeft(0),
                OneLine(grumble.Text, Small, Brand.Soft).Fill(left: 36)).At(0, 0, InnerWidth, 30));

        sheet.WithChildren(Byline(grumble));
        var hasQuote = grumble.Quotes >= 0;     // the index of another grumble, or -1
        if (hasQuote)
        {
            var quoted = board.Grumbles[grumble.Quotes];
            sheet.WithChildren(QuoteBox("replyBox", Yellow, quoted.User, FirstWords(quoted)));
        }
        if (grumble.Paint != "")
            sheet.WithChildren(new Image("Browser/brush") { Color = SkiaSharp.SKColor.Parse(grumble.Paint) }.Name("paint").At(0, 0, InnerWidth, 60));
        sheet.WithChildren(StoryPassages(grumble.Text, Brand, InnerWidth, 24));
        return grumble.Answer == "" ? sheet : sheet.WithChildren(QuoteBox("answer", new(0xFF2F7F92), "", grumble.Answer));
    }

    /// <summary>The first paragraph that isn't a picture; "" if there are only pictures.</summary>
    static string FirstWords(Grumble grumble)
    {
        var passages = Passage.Read(grumble.Text, cluesAndPages: "", phrases: "");      // a quote shows no clues
        return passages.FirstOrDefault(passage => passage.Kind == PassageKind.Words)?.Text ?? "";
    }

    static SceneObject Byline(Grumble grumble)
    {
        var stars = grumble.Stars == 0 ? "" : new string('★', grumble.Stars) + new string('☆', 5 - grumble.Stars);
        return Group("who",
            OneLine(grumble.User, Body, Brand.Ink, bold: true).Name("userName").Fill(right: 380),
            OneLine(stars, Body, new(0xFFB77900), TextAlign.Right).Fill(left: 300, right: 215),
            OneLine(grumble.Time, Small, Brand.Soft, TextAlign.Right).Name("time").Fill(left: InnerWidth - 205)).At(0, 0, InnerWidth, 32);
    }

    /// <summary>Creates a quote or an answer, with a coloured bar at its left.</summary>
    static SceneObject QuoteBox(string name, SkiaSharp.SKColor bar, string user, string text)
    {
        const float width = InnerWidth - 44;
        var box = Block(Brand.Ground).Name(name).Object.With(new LayoutGroup { Left = 24, Right = 20, Top = 10, Bottom = 12, Spacing = 2 }).At(0, 0, InnerWidth, 0)
            .WithChildren(Block(bar).AlongLeft(width: 6).Object.With(new LayoutIgnored()));
        if (user != "") box.WithChildren(OneLine(user, Small, Brand.Soft, bold: true).At(0, 0, width, 28));
        return box.WithChildren(Paragraph(text, Body, Brand.Ink).At(0, 0, width, 0));
    }
}
