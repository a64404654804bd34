using static Game.Theme;

namespace Game;

/// <summary>
/// A question in the result of a case: a print of where its answer was found, and the answers
/// below. What the player missed stays blacked out; the rest is uncovered while the player watches.
/// </summary>
public sealed class ListJieSuan : Component
{
    const float PictureHeight = 172, Border = 7;

    /// <summary>How much lower a bar is than its line, at the top and at the bottom.</summary>
    const float BarInset = 3;

    const int WordLabelCount = 4, FirstWordLabel = 3;      // "^game_label03" to "^game_label06" have the number as a word
    const char BlackCharacter = '█';

    static readonly SKColor markerColor = new(0xFFFEE9A8), missedColor = new(0xFF33465C);

    readonly List<(Text Line, string Phrase)> foundPhrases = [];

    /// <param name="index">Index of the question in the list of the case.</param>
    internal ListJieSuan(QuestionRow question, int index)
    {
        var isEven = index % 2 == 0;
        var tilt = isEven ? 1.2f : -0.8f;       // neighbours hang at different angles
        var print = Snapshot(Picture(question.content, Framing.Cover), tilt, Border);
        var hungPrint = MissionResult.HangPhotograph(print);
        hungPrint.Active = question.content != "";
        var title = Paragraph(question.title, 24, bold: true, spacing: 1.2f);
        Object.Alpha = 0;       // until the question's turn comes
        Object.With(new LayoutGroup { Stretches = true, Spacing = 8 });
        this.Name("list_jiesuan").WithChildren(
            hungPrint.At(0, 0, 0, PictureHeight),
            MakeNumber(index).At(0, 0, 0, 26),
            title,
            Column(8, MakeAnswer(question)));
    }

    /// <summary>Makes a label such as "First question". Later ones have digits.</summary>
    static Text MakeNumber(int index)
    {
        var label = OneLine("", Small, Accent);
        var hasWord = index < WordLabelCount;
        if (hasWord) label.SetText($"^game_label0{FirstWordLabel + index}");
        else label.SetText("^game_label", (index + 1).ToString());
        return label;
    }

    // --- the answer --------------------------------------------------------------------------------------------

    /// <summary>Makes the lines of the answer. Each has a phrase that is blacked out if the player lacks its clue.</summary>
    IEnumerable<SceneObject> MakeAnswer(QuestionRow question)
    {
        var lines = question.info.Split(';');
        var phrases = question.highlight.Split(';');
        var clues = question.clue.Split(';');
        for (var i = 0; i < lines.Length; i++)
        {
            var phrase = phrases[i] == "0" ? "" : I18N.Say(phrases[i]);     // "0" stands for none
            var isKnown = Chapter.Current.RevealsAnswer(question.ID, i, clues[i]);
            yield return MakeLine(I18N.Say(lines[i]), phrase, isKnown);
        }
    }

    /// <summary>Makes a line of the answer. Its phrase is blacked out unless the player knows it.</summary>
    Text MakeLine(string line, string phrase, bool isKnown)
    {
        var text = Paragraph("", 20, Ink.Mix(Soft, 0.25f));
        text.Style = text.Style with { EvenLines = true };
        text.Content = line;
        if (phrase == "") return text;
        var shownPhrase = isKnown ? $"<color=#fee9a8>{phrase}</color>" : MakePlaceForBar(phrase);
        text.Content = line.Replace(phrase, shownPhrase);
        if (isKnown) foundPhrases.Add((text, phrase));
        else text.WithChildren(new BlackBar { Words = text, Color = missedColor }.Fill());
        return text;
    }

    /// <summary>Replaces a phrase by invisible characters, about as wide, which <see cref="BlackBar"/> covers.</summary>
    static string MakePlaceForBar(string phrase)
    {
        var size = I18N.IsChinese ? 20 : 12;
        return $"<color=#00000000><size={size}>{new string(BlackCharacter, phrase.Length)}</size></color>";
    }

    /// <summary>Covers a missed phrase with one bar. Separate characters would show gaps.</summary>
    sealed class BlackBar : Graphic
    {
        public required Text Words;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            var plain = Words.Layout.Plain;
            var start = plain.IndexOf(BlackCharacter);
            var length = plain.Count(character => character == BlackCharacter);
            Brush.Color = Color.Fade(alpha);
            foreach (var part in Words.Layout.RectsOf(start, length, rect))
                canvas.DrawRect(part.Left, part.Top + BarInset, part.Width, part.Height - 2 * BarInset, Brush);
        }
    }

    // --- uncovering --------------------------------------------------------------------------------------------

    internal void UncoverFound(float delay)
    {
        foreach (var (line, phrase) in foundPhrases)
        {
            delay += 0.4f;
            Run(UncoverPhrase(line, phrase, delay));
        }
    }

    static Routine UncoverPhrase(Text line, string phrase, float delay)
    {
        var bars = MakeBars(line, phrase);
        line.WithChildren(bars);
        yield return delay;
        gameManager.soundManager.PlaySound(Sounds.NextLine);
        foreach (var bar in bars)
        {
            // The bar shrinks towards its right end.
            bar.Pivot = new(1, 1);
            bar.X += bar.Width;
            yield return bar.SizeTo(0, bar.Height, 0.3f);
            bar.Destroy();
        }
    }

    /// <summary>Makes a bar for each line over which the phrase wraps.</summary>
    static SceneObject[] MakeBars(Text line, string phrase)
    {
        var start = line.Layout.Plain.IndexOf(phrase, StringComparison.Ordinal);
        var places = line.Layout.RectsOf(start, phrase.Length, new(0, 0, line.Object.Width, line.Object.Height));
        return [.. places.Select(MakeBar)];

        static SceneObject MakeBar(SKRect place) =>
            Block(markerColor).FromTopLeft(place.Left, place.Top + BarInset, place.Width, place.Height - 2 * BarInset);
    }
}
