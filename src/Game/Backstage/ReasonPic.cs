using static Game.Wellnigh;

namespace Game;

/// <summary>A report on fine paper, with notes in pencil. Closing it marks it as read. A call follows the last one.</summary>
sealed class ReasonPic : Component
{
    const float Breadth = 1320, Margin = 96, ColumnWidth = 720;
    const float FadeTime = 0.3f, SmallScale = 0.9f;

    static readonly SKColor pencilColor = new(0xFF54565E), paperColor = new(0xFFFBF7EC);

    readonly Report report;
    readonly HoutaiPanel system;
    readonly Action closed;
    readonly SceneObject paper;

    /// <param name="closed">Called when the report has been marked as read.</param>
    internal ReasonPic(Report report, HoutaiPanel system, Action closed)
    {
        this.report = report;
        this.system = system;
        this.closed = closed;
        var shade = new Panel { Color = Brand.Ink.WithAlpha(150) }.Object.OnClick(Hide);
        var height = IsForm ? 1032 : 820;       // a form needs so much room that it covers the room's name
        paper = new Panel { Color = paperColor, Radius = 3, Shadow = 44 }.Name("report");
        PrintReport();

        Object.With(new MenuSounds());
        this.Name("reasonpic").Fill().WithChildren(
            shade.Fill(),
            paper.At(0, 0, Breadth, height));
        Object.Alpha = 0;
        paper.Scale = new(SmallScale);
    }

    /// <summary>True if the report contains drawings or questions, and not only text.</summary>
    bool IsForm => report.Steps.Length + report.Questions.Length > 0;

    protected override void Started()
    {
        Object.FadeTo(1, FadeTime);
        paper.ScaleTo(1, FadeTime);
    }

    void Hide()
    {
        var isClosing = !Object.Interactable;
        if (isClosing) return;
        Object.Interactable = false;
        playerdata.OpenReport(report.Number);       // marks it as read
        Home.QuestionPanel.AddNewReports();
        gameManager.saveManager.SavePlayerData();
        closed();     // shows the tick of a read report, so it comes after the mark
        paper.ScaleTo(SmallScale, FadeTime);
        Object.FadeTo(0, FadeTime).Then(Object.Destroy);
        if (playerdata.Isallreportopen()) system.FinishReports();
    }

    // --- print -------------------------------------------------------------------------------------------------

    void PrintReport()
    {
        var headRight = IsForm ? Margin : Margin + 60;
        var textWidth = IsForm ? Breadth - 2 * Margin : ColumnWidth;
        var closeButton = IconButton("close", Hide, 52, brand: Brand).OnEscape();
        paper.WithChildren(
            MakeHole().Anchor(0, 0.28f).At(40, 0, 26, 26),
            MakeHole().Anchor(0, 0.72f).At(40, 0, 26, 26),
            MakeHead().AlongTop(top: 56, height: 70, left: Margin, right: headRight),
            MakeText().FromTopLeft(Margin, 152, textWidth, 0),
            MakeFoot().AlongBottom(bottom: 28, height: 32, sides: Margin),
            closeButton.Name("btn_closereport").FromTopRight(20, 20));
    }

    /// <summary>Makes a punched hole.</summary>
    static Panel MakeHole() => Block(Brand.Ink.Mix(paperColor, 0.45f), radius: 13);

    SceneObject MakeHead()
    {
        var number = OneLine("", 22, Brand.Soft).Saying(() => $"{I18N.Say("^houtai120")} {report.Number}");
        return Group("head",
            Logo("wellnigh").FromTopLeft(0, 0, 176, 48),
            number.FromTopLeft(200, 12, 300, 32),
            Rule(Brand.Soft).AlongBottom(height: 2));
    }

    /// <summary>Makes the line that says for whom the report is meant.</summary>
    Text MakeFoot()
    {
        var folder = system.Content.Folders.First(folder => folder.Reports.Contains(report));
        return OneLine("", 20, Brand.Soft).Saying(() => I18N.Say("^houtai114") + I18N.Say(folder.For));
    }

    SceneObject MakeText()
    {
        var title = Paragraph(report.Title, IsForm ? 48 : 60, Brand.Ink, font: "serif", spacing: 1.1f);
        var layout = new LayoutGroup { Stretches = true, Spacing = IsForm ? 16 : 24 };
        var column = new SceneObject("print").With(layout).WithChildren(title);
        SceneObject[] lines = [.. report.Lines.Select(MakeLine)];
        column.Add(lines);
        if (report.Pencil != "")
            lines[report.PencilLine].Add(MakePencilNote(report.Pencil).FromTopLeft(ColumnWidth + 58, -8, 390, 0));
        if (report.Steps.Length > 0) column.Add(MakeSteps(), MakeStruckOut(report.Crossed));
        if (report.Questions.Length > 0) column.Add(new AnwserReport(report.Questions, paper));
        return column;
    }

    Text MakeLine(string text)
    {
        var line = Paragraph("", IsForm ? 24 : 32, Brand.Ink, spacing: 1.2f);
        return line.Saying(() =>
        {
            var words = I18N.Say(text, playerdata.nickname);
            return IsForm ? words : HighlightValue(words);
        });
    }

    /// <summary>Makes bold what follows a colon, as in "Wake-up call at 06:30: no answer".</summary>
    static string HighlightValue(string words)
    {
        // Nothing follows a colon at the very end. Of the others the last one counts, because a time may come before it.
        var colon = words.TrimEnd(':', '：').LastIndexOfAny([':', '：']);
        if (colon < 0) return words;
        var isTime = words[colon] == ':' && words[colon + 1] != ' ';
        if (isTime) return words;
        var valueStart = colon + 1;
        return $"<color=#4E727B>{words[..valueStart]}</color><b>{words[valueStart..]}</b>";
    }

    static SceneObject MakeStruckOut(string text)
    {
        var words = OneLine(text, 26, Brand.Soft);
        return words.At(0, 0, 0, 38).Object.With(new Strike { Words = words });
    }

    /// <summary>Strikes the words out.</summary>
    sealed class Strike : Graphic
    {
        public required Text Words;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Color = Brand.Ink.Fade(alpha);
            canvas.DrawRect(SKRect.Create(rect.Left, rect.MidY + 1, Words.Layout.Width, 3), Brush);
        }
    }

    // --- steps of the first lesson -----------------------------------------------------------------------------

    const float StepWidth = 267, DrawingHeight = 170, CaptionSize = 20;

    /// <summary>Shows the seven steps of the first lesson as small drawings, in two rows.</summary>
    SceneObject MakeSteps()
    {
        var captionHeight = HighestCaption();
        var layout = new LayoutGroup { Flow = Flow.Right, WrapAfter = 4, Spacing = 20 };
        var grid = new SceneObject("steps").With(layout).At(0, 0, 0, 2 * (DrawingHeight + captionHeight + 26));
        for (var i = 0; i < report.Steps.Length; i++)
        {
            var step = MakeStep(i, captionHeight);
            grid.Add(step.At(0, 0, StepWidth, DrawingHeight + captionHeight + 16));
        }
        return grid;
    }

    SceneObject MakeStep(int index, float captionHeight)
    {
        var drawing = new Panel { Color = Brand.Ink, Radius = 4 };
        drawing.WithChildren(Picture($"Course/guide{index + 1}").Fill(margin: 6));
        var caption = Label("", CaptionSize, Brand.Ink, TextAlign.TopLeft).Saying(() => CaptionOf(index));
        return Group("step",
            drawing.AlongTop(height: DrawingHeight),
            caption.AlongTop(top: DrawingHeight + 8, height: captionHeight));
    }

    string CaptionOf(int step) => $"{step + 1}  {I18N.Say(report.Steps[step])}";

    float HighestCaption()
    {
        var highest = 60f;
        for (var i = 0; i < report.Steps.Length; i++)
            highest = Math.Max(highest, HeightOf(CaptionOf(i), CaptionSize, StepWidth, spacing: 1.1f));
        return highest;
    }

    // --- pencil ------------------------------------------------------------------------------------------------

    /// <summary>Makes a handwritten note, with a stroke beside it.</summary>
    static SceneObject MakePencilNote(string text)
    {
        var words = Paragraph(text, 54, pencilColor, font: "hand", spacing: 1);
        words.WithChildren(new Bracket().AlongLeft(width: 18, left: -42));
        var note = Group("pencil", words.AlongTop(height: 0));
        note.Rotation = 3;
        return note;
    }

    /// <summary>A stroke of the pencil, as high as the note.</summary>
    sealed class Bracket : Graphic
    {
        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            using var curve = new SKPathBuilder();
            curve.MoveTo(rect.Right, rect.Top);
            curve.CubicTo(rect.Left, rect.Top, rect.Left, rect.Bottom, rect.Right, rect.Bottom);
            using var path = curve.Detach();
            Brush.Color = pencilColor.WithAlpha(190).Fade(alpha);
            Brush.Style = SKPaintStyle.Stroke;
            Brush.StrokeWidth = 3;
            canvas.DrawPath(path, Brush);
            Brush.Style = SKPaintStyle.Fill;
        }
    }
}
