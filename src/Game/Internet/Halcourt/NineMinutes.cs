using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// A letter with what the lamp in room 306 said during the fire. Its lines fade in one after the other, each one greyer.
/// </summary>
static class NineMinutes
{
    const float Margin = 56, MinuteWidth = 174, PictureHeight = 342, LineInterval = 0.7f;

    const float TextWidth = MailInfo.TextWidth - 2 * Margin;

    static readonly string[] lines =
        ["^c3_lamp_1", "^c3_lamp_3", "^c3_lamp_4", "^c3_lamp_5", "^c3_lamp_6", "^c3_lamp_7", "^c3_lamp_8", "^c3_lamp_9"];
    static readonly Palette brand = new(Ground: new(0xFF14181A), Sheet: new(0xFF1C2224), Line: new(0xFF3A4140),
        Ink: new(0xFFFFE3B0), Soft: new(0xFF9B9A8C), Accent: Lamp);
    static readonly SKColor ash = new(0xFFB4B2A8);

    [Template(WindowName.NineMinutes)]
    static SceneObject Look()
    {
        var heading = Paragraph("^c3_lamp_head", Small, brand.Soft, font: "mono");
        var layout = new LayoutGroup { Left = Margin, Right = Margin, Top = 4, Bottom = Margin, Spacing = 26 };
        var talk = new SceneObject("talk").With(layout).At(0, 0, MailInfo.TextWidth, 0).WithChildren(
            heading.At(0, 0, TextWidth, 0));
        foreach (var (i, line) in lines.Index()) talk.Add(MakeLine(line, i));
        var letter = PageCard(Block(brand.Ground), MailInfo.TextWidth, new LayoutGroup { Spacing = 0 },
            Picture("Email/c3_nine", Framing.Cover).At(0, 0, MailInfo.TextWidth, PictureHeight),
            talk);
        letter.ClipChildren(cornerRadius: 8);
        return letter.Name("nineMinutes");
    }

    /// <summary>Makes a line: the minute, and beside it the words.</summary>
    static SceneObject MakeLine(string line, int index)
    {
        var greyness = index / (lines.Length - 1f);
        var words = ClueText(26, brand.Ink.Mix(ash, greyness), font: "serif");
        var clue = Clue.In(line);
        words.FillWith(() =>
        {
            var phrase = clue == "" ? "" : Clue.Text(Clue.Row(clue)!);
            words.SetContent3(Part(1), clue, phrase);       // shows the text, in which the phrase can be taken as the clue
        });
        var minute = OneLine("", Small, brand.Soft, font: "mono");
        minute.SetText(() => Part(0));
        var row = new SceneObject("said").With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true }).WithChildren(
            minute.At(0, 0, MinuteWidth, 38),
            words.At(0, 0, TextWidth - MinuteWidth, 0));
        row.Alpha = 0;
        row.FadeTo(1, 1).After(LineInterval * (index + 1));
        return row;

        // The line is such as "3rd minute | Proud of her."
        string Part(int i) => I18N.Say(line).Split(" | ")[i];
    }
}
