using static Game.Theme;

namespace Game;

partial class MissionResult
{
    // The sheet in the middle of the screen, and the wire on which the photographs hang.
    const float SheetMargin = 96, SheetWidth = 1920 - 2 * SheetMargin, SheetHeight = 1080, WireTop = 190, WireSag = 14;

    // On the left are the person who was found and the newspaper, on the right the questions.
    const float LeftColumnWidth = 400, RightColumnLeft = LeftColumnWidth + 56, RightColumnWidth = SheetWidth - RightColumnLeft;
    const float Gap = 28, CuttingTop = 660, CounterWidth = 300, ButtonsHeight = 40 + 92;
    const float FindingsGap = 24, FindingTitleHeight = 38, FindingPadding = 18;

    /// <summary>Seconds until all parts have appeared, for samples.</summary>
    const float AppearTime = 9;

    /// <summary>The questions of the chapter, each with its answer.</summary>
    readonly ListJieSuan[] questions;
    readonly SceneObject findings = Group("findings");
    readonly List<SceneObject> findingTexts = [];
    readonly SceneObject sheet = Group("sheet");
    readonly SceneObject buttons;
    readonly VanQuestion vanQuestion;
    readonly DeleteWindow playAgainWindow = Confirm("^chapter_ask", "^chapter_again", "^btn_cancel", danger: true);

    [Sample(":missed", After = AppearTime)]
    static void Missed()
    {
        Samples.OpenDesktop(Chapter.Current.Code, found: 9);
        Windows.Open<MissionResult>();
    }

    [Template("Dialog/missionresultDialog"), Sample(After = AppearTime)]
    MissionResult()
    {
        var goals = gameManager.dataManager.GetMissionItems(chapter.Code);
        questions = [.. goals.Select((goal, index) => new ListJieSuan(goal, index))];
        buttons = MakeButtons();
        vanQuestion = new VanQuestion(openLetter: OpenLastLetter, leave: EndChapter);
        playAgainWindow.confirmCallback = PlayAgain;
        AddFindings();
        FillSheet();

        Object.Layer = ZOrder.Result;
        Object.Alpha = 0;
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = Ground }).WithChildren(
            new LitCity(chapter.Code),
            sheet.At(0, 0, SheetWidth, SheetHeight),
            vanQuestion.Fill().Hide(),
            playAgainWindow);
    }

    static bool HasCutting => chapter.NewsCutting != "";

    /// <summary>Left edge of what is at the bottom. The newspaper needs the left column.</summary>
    static float FooterLeft => HasCutting ? RightColumnLeft : 0;

    void FillSheet()
    {
        // Hides the stars of the sky, which would look like full stops beside the figures.
        var headBackground = Block(Ground);
        var litWindowCounter = new Exp();
        var date = ChapterDate();
        date.SetText(() => $"{I18N.Say(chapter.DayKey)} · {I18N.Say("^result_head")}");
        sheet.WithChildren(
            headBackground.FromTop(36, SheetWidth + 40, 150),
            date.FromTopLeft(0, 44, 900, 36),
            ChapterTitle(chapter.Row.event_title).FromTopLeft(0, 76, 1000, 84),
            MakeFigures().FromTopRight(0, 52, 0, 108),
            MakeWireForPhotographs().Anchor(0.5f, 1),
            MakeQuestions().Fill(left: RightColumnLeft),
            findings.Fill(left: RightColumnLeft),
            litWindowCounter.FromBottomLeft(FooterLeft, 40, CounterWidth, 92),
            buttons.Fill());
        AddPhotograph();
        if (HasCutting) sheet.Add(MakeCutting().FromTopLeft(0, CuttingTop, LeftColumnWidth, 0));
    }

    SceneObject MakeButtons()
    {
        var againButton = Button("^chapter_again", playAgainWindow.Show);
        var leaveButton = MainButton("^result_go", LeaveOrAsk).PressedByKeys(isIrreversible: true);
        return Group("buttons",
            againButton.FromBottomLeft(FooterLeft + CounterWidth + 16, 40, 220, 60),
            leaveButton.Name("sureBtn").FromBottomRight(0, 40, 280, 60));
    }

    /// <summary>Makes a dark plate that keeps text legible over the lit city in the background.</summary>
    internal static Panel MakePlate() => Block(Ground.WithAlpha(215), Corner);

    // --- figures -----------------------------------------------------------------------------------------------

    /// <summary>Makes the time, the progress of the questions, and the number of clues.</summary>
    static SceneObject MakeFigures()
    {
        var playedMinutes = playerdata.endTime / 60000;     // endTime is a duration, in milliseconds
        var foundCount = Clue.OwnedCount;
        var clueCount = chapter.ClueCount;
        var time = MakeNumber("");
        time.SetText("^minutes", playedMinutes.ToString());
        var answered = MakeNumber($"{MathF.Floor(Completion())}%");
        var found = MakeNumber($"{foundCount} / {clueCount}");
        if (foundCount >= clueCount) found.Color = Lamp;
        return Row(56,
            MakeFigure("^result_time", time),
            MakeFigure("^result_answered", answered),
            MakeFigure("^result_found", found));
    }

    static Text MakeNumber(string text) => OneLine(text, Head, Ink, TextAlign.Right, bold: true);

    static SceneObject MakeFigure(string name, Text number) => Group("figure",
        number.AlongTop(height: 56),
        OneLine(name, Small, Soft, TextAlign.Right).AlongBottom(bottom: 10, height: 30)).At(0, 0, 170, 108);

    // --- photographs and newspaper -----------------------------------------------------------------------------

    /// <summary>Makes the wire, which is longer than the sheet is wide.</summary>
    static Polyline MakeWireForPhotographs()
    {
        const int pointsPerSide = 20, pointDistance = 90;
        var positions = Enumerable.Range(-pointsPerSide, 2 * pointsPerSide + 1).Select(i => i * pointDistance);
        var points = positions.Select(x => new Vector2(x, WireY(x)));
        return new() { Points = [.. points], Width = 3, Color = Line };
    }

    /// <summary>Y of the wire at this distance from the middle, where it sags most.</summary>
    static float WireY(float x)
    {
        const float halfWidth = SheetWidth / 2;
        var sag = WireSag * (1 - x * x / (halfWidth * halfWidth));
        return -WireTop - sag;
    }

    internal static SceneObject HangPhotograph(SceneObject photograph)
    {
        photograph.Pivot = new(0.5f, 1);
        var peg = new Panel { Color = new(0xFFC79A62), Border = new(0xFF5A3A20), Radius = 2, TakesPointer = false };
        return Group("hung", photograph.Fill().WithChildren(peg.FromTop(-14, 10, 30)));
    }

    /// <summary>Hangs the photograph of the person who was found on the left end of the wire.</summary>
    void AddPhotograph()
    {
        var photograph = Picture("Result/" + chapter.Code);
        if (photograph.Sprite is not { } sprite) return;
        var columnOffset = (LeftColumnWidth - SheetWidth) / 2;      // from the middle of the sheet to that of the left column
        var top = -WireY(columnOffset) - 8;     // a little above the wire
        var height = LeftColumnWidth * sprite.Height / sprite.Width;
        var hungPhotograph = HangPhotograph(Snapshot(photograph, tilt: -3));
        sheet.Add(hungPhotograph.FromTopLeft(0, top, LeftColumnWidth, height));
    }

    /// <summary>Makes the newspaper article about the case.</summary>
    static SceneObject MakeCutting()
    {
        var news = Tables.Articles[chapter.NewsCutting];
        var title = new ProofLine(ProofKind.Title, news.title, news.newsTime);
        var paragraphs = news.arrowid.Split(';').Select(text => new ProofLine(ProofKind.Text, text));
        var article = new ProofPaper(PaperKind.News, [title, .. paragraphs]);
        var paper = Print.Make(article, breadth: LeftColumnWidth, size: 17);
        paper.Rotation = 1.4f;
        return paper;
    }

    // --- questions and findings --------------------------------------------------------------------------------

    SceneObject MakeQuestions()
    {
        const float lowestPointOfWire = WireTop + WireSag;
        var group = Group("questions");
        AddSideBySide(group, questions, top: lowestPointOfWire - 4);        // the prints hang on the wire
        return group;
    }

    void AddFindings() => AddSideBySide(findings, [.. Findings().Select(finding => MakeFinding(finding.Title, finding.Text))]);

    /// <summary>Adds parts of equal width, which together fill the right column.</summary>
    static void AddSideBySide(SceneObject group, Component[] parts, float top = 0)
    {
        var distance = (RightColumnWidth + Gap) / parts.Length;
        var width = distance - Gap;
        foreach (var (i, part) in parts.Index()) group.Add(part.FromTopLeft(i * distance, top, width, 0));
    }

    Panel MakeFinding(string title, string text)
    {
        var isKnown = text.StartsWith('^');     // else it is "? ? ?"
        var words = Paragraph(text, 20, isKnown ? Ink : Soft);
        findingTexts.Add(words);
        return MakePlate().Name("resultitem").WithChildren(
            OneLine(title, Small, Lamp).AlongTop(top: 10, height: 26, left: 20),
            words.AlongTop(top: FindingTitleHeight, height: 0, left: 20, right: 16));
    }

    protected override void Enabled() => Stage.Current.Resized += PlaceFindings;
    protected override void Disabled() => Stage.Current.Resized -= PlaceFindings;

    /// <summary>Places the findings below the longest answer, and makes the sheet high enough for them.</summary>
    void PlaceFindings()
    {
        Stage.Current.Arrange();        // measures the texts
        var answersBottom = questions.Select(BottomOf).DefaultIfEmpty().Max();
        findings.Y = -answersBottom - FindingsGap;
        var tallestText = findingTexts.Select(text => text.Height).DefaultIfEmpty().Max();
        var plateHeight = tallestText + (FindingTitleHeight + FindingPadding);
        foreach (var plate in findings.Children) plate.Height = plateHeight;
        var findingsBottom = plateHeight - findings.Y;      // measured from the top of the sheet
        var neededHeight = Math.Max(SheetHeight, findingsBottom + FindingsGap + ButtonsHeight);
        sheet.Height = Math.Min(neededHeight, Stage.Current.Root.Height);

        // Measured from the top of the sheet, while Y counts upwards.
        static float BottomOf(ListJieSuan question) => question.Object.Height - question.Object.Y;
    }

    /// <summary>Shows the title and the figures, then each question, then the findings and buttons.</summary>
    Routine Appear()
    {
        findings.Alpha = 0;
        buttons.Active = false;
        yield return null;      // all parts have added their pictures after this frame
        yield return Image.Prepare(Object);
        yield return Object.FadeTo(1, 0.8f);
        foreach (var question in questions)
        {
            question.Object.FadeTo(1, 0.3f);
            question.UncoverFound(delay: 0);
            yield return 0.7f;
        }
        PlaceFindings();
        findings.FadeTo(1, 0.6f);
        buttons.Active = true;
        yield return buttons.FadeIn(0.4f);
    }
}
