using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// A source as it looks on paper. Each kind is a small class here, and a word in <see cref="PaperKind"/>: it says its colours,
/// what stands on top, and which of its lines look different. All measures go by the size of its words, because the same
/// paper lies small on the table and large beside the question.
/// </summary>
abstract class Print
{
    /// <summary>No text is smaller than TextLayout.Smallest. On a small screen a paper is enlarged towards that as a whole, but not quite, so that more of it fits.</summary>
    const float Tightest = 0.85f;

    Queue<ProofLine> lines = null!;

    protected float Size { get; private set; }
    protected float Breadth { get; private set; }
    protected float Margin => 1.3f * Size;
    protected float Inner => Breadth - 2 * Margin;

    protected abstract Palette Look { get; }
    protected virtual Panel Ground => new() { Color = Look.Ground, Radius = 3 };

    /// <summary>What stands above the lines. It takes those that it shows.</summary>
    protected virtual IEnumerable<SceneObject> Head() => [];

    public static SceneObject Make(ProofPaper paper, float breadth, float size)
    {
        Print print = paper.Kind switch
        {
            PaperKind.Statement => new StatementPrint(),
            PaperKind.Chat => new ChatPrint(),
            PaperKind.Page => new PagePrint(),
            PaperKind.News => new NewsPrint(),
            PaperKind.Photograph => new PhotographPrint(),
            PaperKind.Forum => new ForumPrint(),
            PaperKind.Card => new CardPrint(),
            PaperKind.Messages => new MessagesPrint(),
            PaperKind.Diary => new DiaryPrint(),
            PaperKind.Recording => new RecordingPrint(),
            PaperKind.Log => new LogPrint(),
            PaperKind.Grumbly => new GrumblyPrint(),
            PaperKind.Call => new CallPrint(),
            PaperKind.Letter => new LetterPrint(),
        };
        (print.lines, print.Breadth, print.Size) = (new(paper.Lines), breadth, MathF.Max(size, Tightest * TextLayout.Smallest));
        var sheet = print.Ground.Name("paper").Object.With(new LayoutGroup { Stretches = true }).At(0, 0, breadth, 0);
        return sheet.Holds(print.Head()).Holds(print.Body());
    }

    protected virtual SceneObject Body() =>
        new SceneObject("body").With(new LayoutGroup { Stretches = true, Left = Margin, Right = Margin, Top = 0.8f * Margin, Bottom = Margin, Spacing = 0.75f * Size }).Holds([.. Rest.Select(Line)]);

    /// <summary>What the head has left.</summary>
    protected IEnumerable<ProofLine> Rest => lines;

    /// <summary>The next line, if it is of that kind.</summary>
    protected ProofLine? Take(ProofKind kind) => lines.TryPeek(out var line) && line.Kind == kind ? lines.Dequeue() : null;

    // --- lines -------------------------------------------------------------------------------------------------

    protected virtual SceneObject Line(ProofLine line) => line.Kind switch
    {
        ProofKind.Title => Heading(line.Text).Object,
        ProofKind.Name => By(line),
        ProofKind.Notice => Paragraph(line.Text, 0.9f * Size, Look.Soft, TextAlign.Top).Object,
        ProofKind.Picture => Photo(line.Text, Inner),
        ProofKind.Searched => Searched(line.Text, Inner),
        ProofKind.Text => Said(line).Object,
    };

    protected Text Heading(string text, float size = 1.35f, SKColor? color = null, string font = "serif") =>
        Paragraph(text, size * Size, color ?? Look.Ink, font: font, spacing: 1.05f);

    /// <summary>Who, and when.</summary>
    protected virtual SceneObject By(ProofLine line)
    {
        var name = Paragraph("", 0.9f * Size, Look.Accent);
        name.Say(() => NameAndDate(line));
        return name.Object;
    }

    protected static string NameAndDate(ProofLine line) => I18N.Say(line.Text) + (line.Date == "" ? "" : "  ·  " + I18N.Say(line.Date));

    /// <summary>Words, and under those that are the clue somebody has drawn a line.</summary>
    protected Text Said(ProofLine line, SKColor? color = null, string font = "sans", float spacing = 1.25f)
    {
        var words = Paragraph(line.Text, Size, color ?? Look.Ink, font: font, spacing: spacing);
        if (line.Mark != "") words.Object.With(new PencilLine { Words = words, Phrase = line.Mark });
        return words;
    }

    protected SceneObject Ruled(ProofLine line, SKColor rule, string font = "sans")
    {
        var words = Said(line, font: font, spacing: 1.4f);
        return words.Object.With(new RuledLines { Words = words, Color = rule });
    }

    /// <summary>A picture with numbers where a closer look has found something, and what that is.</summary>
    protected SceneObject Searched(string path, float breadth)
    {
        var places = gameManager.dataManager.GetCloseUps(Path.GetFileName(path));
        return Column(0.45f * Size, [Photo(path, breadth, places), .. places.Select((place, i) => Group("found",
            Game.Photo.Number(i, 0.9f * Size).Pin(0, 0.5f).At(0, 0, 1.4f * Size, 1.3f * Size),
            Label(place.Text, Size, Look.Ink).Fill(2 * Size)).At(0, 0, 0, MathF.Max(1.4f * Size, HeightOf(place.Text, Size, breadth - 2 * Size, 1.1f))))]);
    }

    protected static SceneObject Photo(string path, float breadth, params CloseUp[] places)
    {
        var picture = Picture(path);
        picture.TakesPointer = true;
        Game.Photo.Number(picture, places, breadth);
        return picture.Object.With(new Photo { Path = path, Places = places }).At(0, 0, breadth, picture.Sprite is { } sprite ? breadth * sprite.Height / sprite.Width : 0);
    }
}

/// <summary>As high as the papers in it, up to what there is room for.</summary>
sealed class Fitted : Component, IArranges
{
    public required SceneObject Content;
    public required float Highest;
    public void Arrange() => Object.Height = Math.Min(Highest, Content.Height);
}

/// <summary>The lines of writing paper, under those of a text.</summary>
sealed class RuledLines : Graphic
{
    public required Text Words;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Color = Color.Fade(alpha);
        foreach (var line in Words.Layout.Lines) canvas.DrawRect(rect.Left, rect.Top + line.Y + line.Height, rect.Width, 1.2f, Brush);
    }
}

/// <summary>Somebody has underlined a phrase.</summary>
sealed class PencilLine : Graphic
{
    public required Text Words;
    public required string Phrase;

    int Start => Words.Layout.Plain.IndexOf(I18N.Say(Phrase), StringComparison.Ordinal);

    /// <summary>The phrase stands in this text, not in one beside it.</summary>
    public bool IsThere => Start >= 0;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (!IsThere) return;
        (Brush.Style, Brush.StrokeCap, Brush.StrokeWidth, Brush.Color) = (SKPaintStyle.Stroke, SKStrokeCap.Round, 2.4f, Paper.Red.WithAlpha(210).Fade(alpha));
        foreach (var part in Words.Layout.RectsOf(Start, I18N.Say(Phrase).Length, rect))
            canvas.DrawLine(part.Left, part.Bottom - 1.5f, part.Right, part.Bottom + 0.5f, Brush);
        (Brush.Style, Brush.StrokeCap) = (SKPaintStyle.Fill, SKStrokeCap.Butt);
    }
}
