using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A report: print on fine paper, with notes in pencil. Closing it marks it as read; after the last one a call comes.</summary>
sealed class ReasonPic : Component, IKey
{
    const float Breadth = 1320, Margin = 96, ColumnWidth = 720, FadeTime = 0.3f;

    internal static readonly SKColor Pencil = new(0xFF54565E), Sheet = new(0xFFFBF7EC);

    Report report = null!;
    HoutaiPanel system = null!;
    Action onClosed = () => { };
    SceneObject content = null!;

    internal static SceneObject Make(Report report, HoutaiPanel system, Action closed)
    {
        var pic = new ReasonPic { report = report, system = system, onClosed = closed };
        var height = pic.IsForm ? 1032 : 820;       // a form needs so much room that it covers the room's name
        pic.content = new Panel { Color = Sheet, Radius = 3, Shadow = 44 }.Name("report").At(0, 0, Breadth, height).Object;
        pic.content.WithChildren(
            Hole(0.28f),
            Hole(0.72f),
            pic.Head(),
            pic.Print(),
            pic.Foot(),
            IconButton("close", pic.Hide, 52, brand: Wellnigh.Brand).Name("btn_closereport").FromTopRight(20, 20));
        if (report.Pencil != "") pic.content.WithChildren(Note(report.Pencil));
        pic.content.Scale = new(0.9f);
        pic.Object.Alpha = 0;
        return pic.Name("reasonpic").Fill().Object.With(new MenuSounds()).WithChildren(new Panel { Color = Wellnigh.Brand.Ink.WithAlpha(150) }.Fill().Object.OnClick(pic.Hide), pic.content);
    }

    protected override void Started()
    {
        Object.FadeTo(1, FadeTime);
        content.ScaleTo(1, FadeTime);
    }

    bool IKey.Takes(Key key) => key == Key.Escape;
    void IKey.KeyDown(Key key) => Hide();

    void Hide()
    {
        var isClosing = !Object.Interactable;
        if (isClosing) return;
        Object.Interactable = false;
        playerdata.OpenReport(report.Number);       // marks it as read
        gameManager.homeScene!.goalDialog.AddNewReports();
        gameManager.saveManager.SavePlayerData();
        onClosed();     // shows the tick of a read report, so it comes after the mark
        content.ScaleTo(0.9f, FadeTime);
        Object.FadeTo(0, FadeTime).Then(Object.Destroy);
        if (playerdata.Isallreportopen()) system.FinishReports();
    }

    // --- print -------------------------------------------------------------------------------------------------

    /// <summary>True if the report contains drawings or questions, and not only text.</summary>
    bool IsForm => report.Steps.Length + report.Questions.Length > 0;

    SceneObject Head()
    {
        var number = OneLine("", 22, Wellnigh.Brand.Soft);
        number.SetText(() => $"{I18N.Say("^houtai120")} {report.Number}");
        return Group("head",
            Logo("wellnigh").FromTopLeft(0, 0, 176, 48),
            number.FromTopLeft(200, 12, 300, 32),
            Rule(Wellnigh.Brand.Soft).AlongBottom(height: 2)).AlongTop(top: 56, height: 70, left: Margin, right: Margin + (IsForm ? 0 : 60));
    }

    SceneObject Foot()
    {
        var readers = OneLine("", 20, Wellnigh.Brand.Soft);
        readers.SetText(() => I18N.Say("^houtai114") + I18N.Say(system.Content.Folders.First(folder => folder.Reports.Contains(report)).For));
        return readers.AlongBottom(bottom: 28, height: 32, sides: Margin).Object;
    }

    /// <summary>Makes a punched hole at the edge of the paper.</summary>
    static SceneObject Hole(float height) =>
        new Panel { Color = Wellnigh.Brand.Ink.Mix(Sheet, 0.45f), Radius = 13, TakesPointer = false }.Anchor(0, height).At(40, 0, 26, 26).Object;

    SceneObject Print()
    {
        var ink = Wellnigh.Brand.Ink;
        var title = Paragraph(report.Title, IsForm ? 48 : 60, ink, font: "serif", spacing: 1.1f);
        var column = new SceneObject("print").With(new LayoutGroup { Stretches = true, Spacing = IsForm ? 16 : 24 }).WithChildren([title, .. report.Lines.Select(Line)]);
        column.AnchorMin = column.AnchorMax = column.Pivot = new(0, 1);
        column.At(Margin, -152, IsForm ? Breadth - 2 * Margin : ColumnWidth, 0);
        if (report.Steps.Length > 0) column.WithChildren(Steps(), StruckOut(report.Crossed));
        if (report.Questions.Length > 0) column.WithChildren(AnwserReport.Make(report.Questions, content));
        return column;
    }

    /// <summary>Makes a line of text. What follows a colon is bold, except in a form.</summary>
    SceneObject Line(string text)
    {
        var line = Paragraph("", IsForm ? 24 : 32, Wellnigh.Brand.Ink, spacing: 1.2f);
        line.SetText(() =>
        {
            var words = I18N.Say(text, playerdata.nickname);
            var withoutLast = words[..Math.Max(0, words.Length - 1)];       // nothing follows a colon at the end
            // The last one, because a time may come before it: "Wake-up call at 06:30: no answer.".
            var colon = withoutLast.LastIndexOfAny(['：', ':']);
            var isTime = colon >= 0 && words[colon] == ':' && words[colon + 1] != ' ';        // 10:30
            if (IsForm || colon < 0 || isTime) return words;
            return $"<color=#4E727B>{words[..(colon + 1)]}</color><b>{words[(colon + 1)..]}</b>";
        });
        return line;
    }

    /// <summary>Shows the seven steps of the first lesson as small drawings.</summary>
    SceneObject Steps()
    {
        const float width = 267, drawingHeight = 170, minTextHeight = 60;
        var textHeight = report.Steps.Select((step, i) => HeightOf(Numbered(step, i), 20, width, 1.1f)).Append(minTextHeight).Max();
        var twoRows = 2 * (drawingHeight + textHeight + 26);
        return new SceneObject("steps").With(new LayoutGroup { Flow = Flow.Right, WrapAfter = 4, Spacing = 20, CrossAlign = 0 }).At(0, 0, 0, twoRows).WithChildren(report.Steps.Select(Step));

        SceneObject Step(string step, int i)
        {
            var drawing = new Panel { Color = new(0xFF17424D), Radius = 4 }.WithChildren(Picture($"Course/guide{i + 1}").Fill(margin: 6));
            var text = Label("", 20, Wellnigh.Brand.Ink, TextAlign.TopLeft);
            text.SetText(() => Numbered(step, i));
            return Group("step",
                drawing.AlongTop(height: drawingHeight),
                text.AlongTop(top: drawingHeight + 8, height: textHeight)).At(0, 0, width, drawingHeight + textHeight + 16);
        }

        static string Numbered(string step, int i) => $"{i + 1}  {I18N.Say(step)}";
    }

    static SceneObject StruckOut(string text)
    {
        var words = OneLine(text, 26, Wellnigh.Brand.Soft);
        return words.At(0, 0, 0, 38).Object.With(new Strike { Words = words });
    }

    /// <summary>Strikes the words out.</summary>
    sealed class Strike : Graphic
    {
        public required Text Words;

        public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
        {
            Brush.Color = Wellnigh.Brand.Ink.Fade(alpha);
            canvas.DrawRect(SKRect.Create(rect.Left, rect.MidY + 1, Words.Layout.Width, 3), Brush);
        }
    }

    // --- pencil ------------------------------------------------------------------------------------------------

    static SceneObject Note(string text)
    {
        var words = Paragraph(text, 54, Pencil, font: "hand", spacing: 1);
        var stroke = new Polyline { Color = Pencil.WithAlpha(190), Width = 3, Points = [new(0, 8), new(-14, 2), new(-20, -60), new(-18, -128), new(-4, -136)] };
        var note = Group("pencil",
            words.AlongTop(height: 0),
            stroke.FromTopLeft(-22, 0)).FromTopRight(56, 250, 390, 200);
        note.Rotation = 3;
        return note;
    }
}
