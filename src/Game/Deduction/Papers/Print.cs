namespace Game;

/// <summary>
/// Draws a source of evidence as a paper. Each kind of paper is a subclass and a word in
/// <see cref="PaperKind"/>: it sets the colours, the header, and the lines that look different. All sizes
/// depend on the text size, because the same paper is drawn small on the table and large beside the question.
/// </summary>
abstract class Print
{
    /// <summary>
    /// The minimum text size of a paper, as a share of <see cref="TextLayout.MinSize"/>. All sizes on a paper
    /// follow it, so that on a small screen the whole paper grows; but less than the text, so that more of it fits.
    /// </summary>
    const float MinTextScale = 0.85f;

    readonly Queue<ProofLine> lines = new();

    protected float TextSize { get; private set; }
    protected float Breadth { get; private set; }
    protected float Margin => 1.3f * TextSize;
    protected float InnerWidth => Breadth - 2 * Margin;
    protected virtual float PictureWidth => InnerWidth;
    protected abstract Palette Colors { get; }
    protected virtual Panel Background => new() { Color = Colors.Ground, Radius = 3 };

    /// <summary>Builds the part above the lines, from the lines that it takes with <see cref="TakeNext"/>.</summary>
    protected virtual IEnumerable<SceneObject> Header() => [];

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
        foreach (var line in paper.Lines) print.lines.Enqueue(line);
        print.Breadth = breadth;
        print.TextSize = MathF.Max(size, MinTextScale * TextLayout.MinSize);
        var sheet = print.Background.Name("paper").Object.With(new LayoutGroup { Stretches = true });
        return sheet.At(0, 0, breadth, 0).WithChildren(print.Header()).WithChildren(print.Body());
    }

    protected virtual SceneObject Body() =>
        Padded("body", top: 0.8f * Margin, bottom: Margin, spacing: 0.75f * TextSize).WithChildren(MakeLines());

    /// <summary>Makes a column with a margin on both sides.</summary>
    /// <param name="sides">Width of the margins, if not <see cref="Margin"/>.</param>
    protected SceneObject Padded(string name, float top = 0, float bottom = 0, float spacing = 0, float? sides = null)
    {
        var margin = sides ?? Margin;
        var layout = new LayoutGroup
        {
            Stretches = true, Spacing = spacing,
            Left = margin, Right = margin, Top = top, Bottom = bottom,
        };
        return new SceneObject(name).With(layout);
    }

    /// <summary>The lines that the header hasn't taken.</summary>
    protected IEnumerable<ProofLine> LinesBelowHeader => lines;

    /// <summary>Removes and returns the next line if it is of this kind, otherwise null.</summary>
    protected ProofLine? TakeNext(ProofKind kind)
    {
        var isNext = lines.TryPeek(out var line) && line.Kind == kind;
        return isNext ? lines.Dequeue() : null;
    }

    protected SceneObject[] MakeLines() => [.. LinesBelowHeader.Select(Line)];

    // --- lines -------------------------------------------------------------------------------------------------

    protected virtual SceneObject Line(ProofLine line) => line.Kind switch
    {
        ProofKind.Title => Heading(line.Text).Object,
        ProofKind.Name => Byline(line),
        ProofKind.Notice => Paragraph(line.Text, 0.9f * TextSize, Colors.Soft, TextAlign.Top).Object,
        ProofKind.Picture => PressablePhoto(line.Text, PictureWidth),
        ProofKind.Searched => PhotoWithFindings(line.Text, PictureWidth),
        ProofKind.Text => MarkedText(line).Object,
    };

    protected Text Heading(string text, float size = 1.35f, SKColor? color = null, string font = "serif") =>
        Paragraph(text, size * TextSize, color ?? Colors.Ink, font: font, spacing: 1.05f);

    /// <summary>The line with author and date.</summary>
    protected virtual SceneObject Byline(ProofLine line)
    {
        var name = Paragraph("", 0.9f * TextSize, Colors.Accent);
        name.SetText(() => NameAndDate(line));
        return name.Object;
    }

    protected static string NameAndDate(ProofLine line)
    {
        var name = I18N.Say(line.Text);
        return line.Date == "" ? name : $"{name}  ·  {I18N.Say(line.Date)}";
    }

    /// <summary>A text in which the phrase of the clue is underlined.</summary>
    protected Text MarkedText(ProofLine line, SKColor? color = null, string font = "sans", float spacing = 1.25f)
    {
        var words = Paragraph(line.Text, TextSize, color ?? Colors.Ink, font: font, spacing: spacing);
        if (line.Mark != "") words.Object.With(new PencilLine { Words = words, Phrase = line.Mark });
        return words;
    }

    protected SceneObject RuledText(ProofLine line, SKColor rule, string font = "sans")
    {
        var words = MarkedText(line, font: font, spacing: 1.4f);
        return words.Object.With(new RuledLines { Words = words, Color = rule });
    }

    /// <summary>A picture with numbered details, and below it a list that says what they are.</summary>
    protected SceneObject PhotoWithFindings(string path, float breadth)
    {
        var details = gameManager.dataManager.GetCloseUps(Path.GetFileName(path));
        return Column(0.45f * TextSize, [PressablePhoto(path, breadth, details), .. details.Select(Finding)]);

        SceneObject Finding(CloseUp detail, int i)
        {
            var textLeft = 2 * TextSize;
            var height = MathF.Max(1.4f * TextSize, HeightOf(detail.Text, TextSize, breadth - textLeft, 1.1f));
            var found = Group("found",
                Photo.NumberBadge(i, 0.9f * TextSize).FromLeft(0, 1.4f * TextSize, 1.3f * TextSize),
                Label(detail.Text, TextSize, Colors.Ink).Fill(left: textLeft));
            return found.At(0, 0, 0, height);
        }
    }

    protected static SceneObject PressablePhoto(string path, float breadth, params CloseUp[] details)
    {
        var picture = Picture(path);
        picture.TakesPointer = true;
        Photo.AddNumbers(picture, details, breadth);
        var height = picture.Sprite is { } sprite ? breadth * sprite.Height / sprite.Width : 0;     // 0 without a file
        return picture.Object.With(new Photo { Path = path, CloseUps = details }).At(0, 0, breadth, height);
    }
}

/// <summary>Gives the object the height of its content, up to a maximum.</summary>
sealed class FitToContent : Component, IArranges
{
    public required SceneObject Content;
    public required float MaxHeight;
    public void Arrange() => Object.Height = Math.Min(MaxHeight, Content.Height);
}

/// <summary>Ruled lines below each line of a text.</summary>
sealed class RuledLines : Graphic
{
    public required Text Words;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        Brush.Color = Color.Fade(alpha);
        foreach (var line in Words.Layout.Lines)
            canvas.DrawRect(rect.Left, rect.Top + line.Y + line.Height, rect.Width, 1.2f, Brush);
    }
}

/// <summary>A red pencil line below a phrase of a text.</summary>
sealed class PencilLine : Graphic
{
    public required Text Words;
    public required string Phrase;

    int Start => Words.Layout.Plain.IndexOf(I18N.Say(Phrase), StringComparison.Ordinal);

    public bool IsInText => Start >= 0;

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        if (!IsInText) return;
        Brush.Style = SKPaintStyle.Stroke;
        Brush.StrokeCap = SKStrokeCap.Round;
        Brush.StrokeWidth = 2.4f;
        Brush.Color = Paper.Red.WithAlpha(210).Fade(alpha);
        foreach (var part in Words.Layout.RectsOf(Start, I18N.Say(Phrase).Length, rect))
            canvas.DrawLine(part.Left, part.Bottom - 1.5f, part.Right, part.Bottom + 0.5f, Brush);
        Brush.Style = SKPaintStyle.Fill;
        Brush.StrokeCap = SKStrokeCap.Butt;
    }
}
