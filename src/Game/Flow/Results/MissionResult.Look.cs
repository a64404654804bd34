using System.Numerics;
using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class MissionResult
{
    // The sheet in the middle of the screen, and the wire on which the photographs hang.
    const float SheetMargin = 96, SheetWidth = 1920 - 2 * SheetMargin, WireTop = 190, WireSag = 14;

    // On the left are the person who was found and the newspaper, on the right the questions.
    const float LeftColumnWidth = 400, RightColumnLeft = LeftColumnWidth + 56, RightColumnWidth = SheetWidth - RightColumnLeft;
    const float Gap = 28, CuttingTop = 660, ButtonsHeight = 40 + 92;
    const float FindingsGap = 24, FindingTitleHeight = 38, FindingPadding = 18;

    SceneObject sheet = null!, questions = null!, findings = null!, buttons = null!, vanPanel = null!;
    readonly List<SceneObject> findingTexts = [];
    Text eventTitle = null!, eventDate = null!, taskTime = null!, taskComplete = null!, taskPercent = null!;
    Button sureBtn = null!;
    DeleteWindow playAgainWindow = null!;

    [Sample(":missed", After = 9)]
    static void Missed()
    {
        Samples.OpenDesktop(Chapter.Current.Code, found: 9);
        Windows.Open<MissionResult>();
    }

    [Template("Dialog/missionresultDialog"), Sample(After = 9)]
    static SceneObject Look()
    {
        var result = new MissionResult
        {
            eventDate = ChapterDate(),
            eventTitle = ChapterTitle(),
            taskTime = MakeNumber(), taskComplete = MakeNumber(), taskPercent = MakeNumber(),
            questions = Group("questions"), findings = Group("findings"),
            playAgainWindow = Confirm("^chapter_ask", "^chapter_again", "^btn_cancel", danger: true),
        };
        result.Build();
        return result;
    }

    void Build()
    {
        sureBtn = MainButton("^result_go", () =>
        {
            if (chapter.EndsTooSoon) vanPanel.Active = true;
            else EndChapter();
        });
        vanPanel = MakeVanDialog();
        playAgainWindow.confirmCallback = PlayAgain;

        var hasCutting = chapter.NewsCutting != "";
        const float counterWidth = 300;
        var counterX = hasCutting ? RightColumnLeft : 0;
        buttons = Group("buttons",
            Button("^chapter_again", () => playAgainWindow.Show()).FromBottomLeft(counterX + counterWidth + 16, 40, 220, 60),
            sureBtn.PressedByKeys(isIrreversible: true).Name("sureBtn").FromBottomRight(0, 40, 280, 60));

        var figures = Row(56,
            MakeFigure("^result_time", taskTime),
            MakeFigure("^result_answered", taskComplete),
            MakeFigure("^result_found", taskPercent));
        // Hides the stars of the sky, which would look like full stops beside the figures.
        var headBackground = new Panel { Color = Ground, TakesPointer = false };
        var litWindowsCounter = new Exp();
        sheet = Group("sheet",
            headBackground.FromTop(36, SheetWidth + 40, 150),
            eventDate.FromTopLeft(0, 44, 900, 36),
            eventTitle.FromTopLeft(0, 76, 1000, 84),
            figures.FromTopRight(0, 52, 0, 108),
            MakeWire().Anchor(0.5f, 1),
            questions.Fill(left: RightColumnLeft),
            findings.Fill(left: RightColumnLeft),
            litWindowsCounter.FromBottomLeft(counterX, 40, counterWidth, 92),
            buttons.Fill()).At(0, 0, SheetWidth, 1080);
        AddPhotograph();
        if (hasCutting)
            sheet.Add(MakeCutting(Tables.Articles[chapter.NewsCutting]).FromTopLeft(0, CuttingTop, LeftColumnWidth, 0));

        Object.Layer = ZOrder.Result;
        Object.Alpha = 0;
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = Ground }).WithChildren(new LitCity(chapter.Code), sheet, vanPanel, playAgainWindow);
    }

    /// <summary>Hangs the photograph of the person who was found on the left end of the wire.</summary>
    void AddPhotograph()
    {
        var photograph = Picture("Result/" + chapter.Code);
        if (photograph.Sprite is not { } sprite) return;
        var columnOffset = (LeftColumnWidth - SheetWidth) / 2;      // from the middle of the sheet to that of the left column
        var height = LeftColumnWidth * sprite.Height / sprite.Width;
        sheet.Add(HangPhotograph(Snapshot(photograph, tilt: -3)).FromTopLeft(0, -(WireY(columnOffset) + 8), LeftColumnWidth, height));
    }

    /// <summary>Makes the wire, which is longer than the sheet is wide.</summary>
    static Polyline MakeWire() =>
        new() { Points = [.. Enumerable.Range(-20, 41).Select(i => new Vector2(i * 90, WireY(i * 90)))], Width = 3, Color = Line };

    /// <summary>Y of the wire at this distance from the middle.</summary>
    static float WireY(float x) => -WireTop - WireSag * (1 - x * x / (SheetWidth * SheetWidth / 4));

    /// <summary>Hangs a photograph on the wire with a peg.</summary>
    internal static SceneObject HangPhotograph(SceneObject photograph)
    {
        photograph.Pivot = new(0.5f, 1);
        return Group("hung", photograph.Fill().WithChildren(new Panel { Color = new(0xFFC79A62), Border = new(0xFF5A3A20), Radius = 2, TakesPointer = false }.FromTop(-14, 10, 30)));
    }

    /// <summary>Makes the panel on which Van asks the player to leave now, without reading the letter that has come.</summary>
    SceneObject MakeVanDialog()
    {
        var words = Label("", Title, align: TextAlign.Center);
        words.SetText("^result_van", playerdata.nickname);
        var face = Portraits.For("Rir");        // the drawn face of the usual caller, which Van wears in this chapter
        face.SetState(SpriteAnimation.Happy, skipsInterlude: true);
        Button check = MainButton("^result_check", OpenLastLetter), skip = Button("^result_skip");
        var picture = Group("picture",
            Picture(Chapter.Current.CallRoom, Framing.Cover).Fill(),
            face.FromBottom(0, 350, 350));
        picture.ClipRadius = Corner;
        skip.Clicked += AskAgain;
        return Group("dialog_van",
            picture.At(0, 190, 600, 380),
            words.At(0, -60, 900, 120),
            check.Name("btn_check").At(-150, -180, 280, 60),
            skip.Name("btn_skip").At(150, -180, 280, 60))
            .Fill().With(new Panel { Color = Ground }).With(new QuestionKeys(check, skip)).Hide();

        // Asks once more, with a pause against double clicks: without the letter the player loses half of the chapter.
        void AskAgain()
        {
            skip.ClearActions();
            skip.Interactable = false;
            words.SetText("^result_van_again", playerdata.nickname);
            words.Object.Alpha = 0;
            words.Object.FadeTo(1, 0.6f);
            skip.Caption().SetText("^result_leave");
            skip.Delay(1, () =>
            {
                skip.Interactable = true;
                skip.Clicked += EndChapter;
            });
        }
    }

    /// <summary>Makes a dark plate that keeps text legible over the lit city in the background.</summary>
    internal static Panel MakePlate() => new() { Color = Ground.WithAlpha(215), Radius = Corner, TakesPointer = false };

    static Text MakeNumber() => Label("", Head, Ink, TextAlign.Right, bold: true, wrap: false);

    static SceneObject MakeFigure(string name, Text number) => Group("figure",
        number.AlongTop(height: 56),
        Label(name, Small, Soft, TextAlign.Right, wrap: false).AlongBottom(bottom: 10, height: 30)).At(0, 0, 170, 108);

    /// <summary>Fills in the title and the figures, and adds the questions and the findings.</summary>
    void FillIn(int foundClues)
    {
        var chapterRow = chapter.Row;
        var clueCount = chapterRow.number;
        var playedMinutes = playerdata.endTime / 60000;     // endTime is a duration, in milliseconds
        eventDate.SetText(() => $"{I18N.Say(chapter.DayKey)} · {I18N.Say("^result_head")}");
        eventTitle.SetText(chapterRow.event_title);
        taskTime.SetText("^minutes", playedMinutes.ToString());
        taskComplete.Content = $"{MathF.Floor(Completion())}%";
        taskPercent.Content = $"{foundClues} / {clueCount}";
        if (foundClues >= clueCount) taskPercent.Color = Lamp;

        var questionWidth = (RightColumnWidth + Gap) / questionRows.Count;
        for (var i = 0; i < questionRows.Count; i++)
            questions.Add(questionRows[i].FromTopLeft(i * questionWidth, WireSag - 4 - WireTop, questionWidth - Gap, 0));

        var lines = Findings().ToList();
        var findingWidth = (RightColumnWidth + Gap) / lines.Count;
        for (var i = 0; i < lines.Count; i++)
        {
            var title = Label(lines[i].Title, Small, Lamp, wrap: false);
            var isKnown = lines[i].Text.StartsWith('^');     // else it is "? ? ?"
            var text = Paragraph(lines[i].Text, 20, isKnown ? Ink : Soft);
            findingTexts.Add(text.Object);
            var plate = MakePlate().Name("resultitem").WithChildren(
                title.AlongTop(top: 10, height: 26, left: 20),
                text.AlongTop(top: FindingTitleHeight, height: 0, left: 20, right: 16));
            findings.Add(plate.FromTopLeft(i * findingWidth, 0, findingWidth - Gap, 0));
        }
    }

    /// <summary>Makes the newspaper article about the case.</summary>
    static SceneObject MakeCutting(ArticleRow news)
    {
        var paper = Print.Make(new(PaperKind.News, [new(ProofKind.Title, news.title, news.newsTime), .. news.arrowid.Split(';').Select(text => new ProofLine(ProofKind.Text, text))]), LeftColumnWidth, 17);
        paper.Rotation = 1.4f;
        return paper;
    }

    protected override void Enabled() => Stage.Current.Resized += PlaceFindings;
    protected override void Disabled() => Stage.Current.Resized -= PlaceFindings;

    /// <summary>
    /// Places the findings below the longest answer, and the buttons below
    /// them. On a small screen lines break elsewhere, so the sheet gets longer.
    /// </summary>
    void PlaceFindings()
    {
        Stage.Current.Arrange();
        var answersBottom = questionRows.Select(row => row.Object.Height - row.Object.Y).DefaultIfEmpty().Max();
        findings.Y = -answersBottom - FindingsGap;
        var tallestText = findingTexts.Select(text => text.Height).DefaultIfEmpty().Max();
        var plateHeight = tallestText + (FindingTitleHeight + FindingPadding);
        foreach (var plate in findings.Children) plate.Height = plateHeight;
        var findingsBottom = plateHeight - findings.Y;      // measured from the top of the sheet
        var neededHeight = Math.Max(1080, findingsBottom + FindingsGap + ButtonsHeight);
        sheet.Height = Math.Min(neededHeight, Stage.Current.Root.Height);
    }

    /// <summary>Shows the title and the figures, then each question, then the findings and buttons.</summary>
    Routine Appear()
    {
        findings.Alpha = buttons.Alpha = 0;
        buttons.Active = false;
        yield return null;      // all parts have added their pictures after this frame
        yield return Image.Prepare(Object);
        yield return Object.FadeTo(1, 0.8f);
        foreach (var row in questionRows)
        {
            row.Object.FadeTo(1, 0.3f);
            row.UncoverFound(delay: 0);
            yield return 0.7f;
        }
        PlaceFindings();
        findings.FadeTo(1, 0.6f);
        buttons.Active = true;
        yield return buttons.FadeTo(1, 0.4f);
    }
}
