using static Game.Theme;

namespace Game;

/// <summary>
/// A letter with what the lamp in room 306 said during the fire. Each line is greyer, and the first time, they fade in.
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
        talk.WithChildren(lines.Select(MakeLine));
        var letter = PageCard(Block(brand.Ground), MailInfo.TextWidth, new LayoutGroup { Spacing = 0 },
            Picture("Email/c3_nine", Framing.Cover).At(0, 0, MailInfo.TextWidth, PictureHeight),
            talk);
        letter.ClipChildren(cornerRadius: 8);
        return letter.Name("nineMinutes");
    }

    static SceneObject MakeLine(string line, int index)
    {
        var greyness = index / (lines.Length - 1f);
        var minute = OneLine("", Small, brand.Soft, font: "mono");
        minute.SetText(() => SplitLine(line).Minute);
        var row = Beside(0,
            minute.At(0, 0, MinuteWidth, 38),
            MakeWords(line, brand.Ink.Mix(ash, greyness)).At(0, 0, TextWidth - MinuteWidth, 0));
        if (!WasRead) row.FadeIn(1).After(LineInterval * (index + 1));
        return row;
    }

    /// <summary>True if the player has already seen the clue in the letter.</summary>
    static bool WasRead => lines.Any(line => playerdata.seen.Contains(Clue.In(line)));

    /// <summary>Makes the words of a line. If there is a clue in them, its text can be taken.</summary>
    static MultiplyText MakeWords(string line, SKColor color)
    {
        var clue = Clue.Row(Clue.In(line));
        var text = ClueText(26, color, font: "serif");
        text.FillWith(ShowWords);       // also after a change of language
        return text;

        void ShowWords()
        {
            text.Show(SplitLine(line).Words);
            if (clue is not null) text.MarkClue(clue.ID.ToString(), phrase: Clue.Text(clue));
        }
    }

    /// <summary>Splits a line such as "3rd minute | Proud of her."</summary>
    static (string Minute, string Words) SplitLine(string line)
    {
        var parts = I18N.Say(line).Split(" | ");
        return (parts[0], parts[1]);
    }
}
