using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>The whole text or picture that a clue came from, printed on paper, beside the question.</summary>
sealed class ProofSheet : Component
{
    const float Breadth = 520, Highest = 900, Margin = 36, Middle = 40;

    BoardClue clue = null!;
    float side;
    ScrollView scroll = null!;

    /// <summary>Lays a source on its side of the table. What lay there goes; the same one once more only goes.</summary>
    public static void Lay(BoardClue clue, float side, SceneObject table)
    {
        var same = false;
        foreach (var other in table.GetBelow<ProofSheet>().Where(sheet => sheet.Alive && sheet.side == side).ToArray())
        {
            same |= other.clue == clue;
            other.PutAway();
        }
        if (same) return;
        var sheet = Make(clue, side);
        table.Add(sheet);
        Paper.Play("paper");
        sheet.Object.FadeTo(1, 0.12f);
        sheet.Object.MoveTo(side * ReasoningPanel.Side, Middle, 0.22f);
    }

    static ProofSheet Make(BoardClue clue, float side)
    {
        var sheet = new ProofSheet { clue = clue, side = side };
        var text = Column(15, clue.Source.Select(Line));
        var scroll = sheet.scroll = Scroll(text, brand: Paper.Sheets);
        var close = IconButton("close", sheet.PutAway, 40, Paper.Soft);
        close.Object.With(new LayoutIgnored());
        sheet.Name("proof" + clue.Clue).Object.With(Paper.Sheet(shadow: 30)).With(new Fitted { Content = text })
            .Holds(scroll.Fill(Margin, Margin, 14, Margin), close.Pin(1, 1).At(-8, -8).Name("btn_close")).At(side * (ReasoningPanel.Side + 90), Middle - 30, Breadth, 0);
        sheet.Object.Alpha = 0;
        return sheet;

        SceneObject Line(ProofLine line) => line.Kind switch
        {
            ProofKind.Title => Padded(Paper.Print(line.Text, 26, head: true), right: 44),
            ProofKind.Name => Speaker(line),
            ProofKind.Notice => Padded(Paper.Print(line.Text, Small, Paper.Soft, TextAlign.Top), top: 8),
            ProofKind.Picture => Photo(line.Text),
            _ => Marked(Paper.Print(line.Text, 20), line.Mark),
        };
    }

    static SceneObject Speaker(ProofLine line)
    {
        var name = Paper.Print("", Small, Paper.Blue);
        name.Say(() => I18N.Say(line.Text) + (line.Date == "" ? "" : "  ·  " + I18N.Say(line.Date)));
        return Padded(name, top: 12);
    }

    static SceneObject Marked(Text text, string phrase)
    {
        if (phrase != "") text.Object.With(new PencilLine { Words = text, Phrase = phrase });
        return Padded(text);
    }

    static SceneObject Padded(Text text, float top = 0, float right = 22) =>
        Group("line", text).With(new LayoutGroup { Stretches = true, Top = top, Right = right });

    static SceneObject Photo(string path)
    {
        var picture = Picture(path, radius: 2);
        if (picture.Sprite is { } sprite) picture.Object.SizeDelta = new(0, (Breadth - 2 * Margin) * sprite.Height / sprite.Width);
        return Group("photo", picture).With(new LayoutGroup { Stretches = true, Top = 6, Right = 22, Bottom = 6 });
    }

    /// <summary>A long paper opens where the phrase stands.</summary>
    protected override void Started() => Run(Open());

    Routine Open()
    {
        yield return 0.05f;     // until it has found its height
        if (Object.GetBelow<PencilLine>().FirstOrDefault() is { } mark) scroll.Reveal(mark.Object.Parent!);
    }

    public void PutAway()
    {
        Object.TakesPointer = false;
        Object.FadeTo(0, 0.15f);
        Object.MoveXTo(side * (ReasoningPanel.Side + 90), 0.15f).Then(Object.Destroy);
    }

    /// <summary>As high as its text, up to what the table has room for.</summary>
    sealed class Fitted : Component, IArranges
    {
        public required SceneObject Content;
        public void Arrange() => Object.Height = Math.Min(Highest, Content.Height + 2 * Margin);
    }

    /// <summary>Somebody has underlined the phrase.</summary>
    sealed class PencilLine : Graphic
    {
        public required Text Words;
        public required string Phrase;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            var phrase = I18N.Say(Phrase);
            var at = Words.Layout.Plain.IndexOf(phrase, StringComparison.Ordinal);
            if (at < 0) return;
            (Brush.Style, Brush.StrokeCap, Brush.StrokeWidth, Brush.Color) = (SKPaintStyle.Stroke, SKStrokeCap.Round, 2.2f, Paper.Red.WithAlpha(190).Fade(alpha));
            foreach (var part in Words.Layout.RectsOf(at, phrase.Length, rect))
                canvas.DrawLine(part.Left, part.Bottom - 1.5f, part.Right, part.Bottom + 0.5f, Brush);
            (Brush.Style, Brush.StrokeCap) = (SKPaintStyle.Fill, SKStrokeCap.Butt);
        }
    }
}
