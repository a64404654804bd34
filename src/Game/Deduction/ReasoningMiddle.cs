using static Game.Theme;

namespace Game;

/// <summary>The sheet in the middle of a board: the current page, and above it the findings of the solved ones.</summary>
public sealed class ReasoningMiddle : Component
{
    internal const float Breadth = 830, LeftMargin = 72, RightMargin = 48;
    const float ButtonWidth = 240, LineHeight = 36, PhotoWidth = 124, ShiftBesidePaper = 46;

    readonly Board board;
    readonly SceneObject findings = Column(6), page = Column(0), threads = Group("threads"), faces, footer;
    readonly Uncovered uncovered = new();
    readonly Text mistakeText = Paper.Label("", Body, Paper.Red, TextAlign.Left);
    readonly Text mistakeDetail = Paper.Label("", Body, align: TextAlign.Left);
    readonly Text findingText = Paper.Label("", 23, Paper.Blue, TextAlign.Left, head: true);
    readonly Button button;

    ReasoningStep? step;
    Tack? lastTack;
    int solvedCount;
    bool isAllSolved, isReadingLeft, isReadingRight;
    Tween? slide;

    public ReasoningPanel reasoningPanel { get; }

    public bool IsAllRight() => isAllSolved;

    internal ReasoningMiddle(Board board, ReasoningPanel panel)
    {
        this.board = board;
        reasoningPanel = panel;
        threads.TakesPointer = false;
        button = MainButton("^board_confirm", ContinueOrCheck, brand: Paper.SheetPalette).DisabledReason("^board_unanswered");
        // A mistake and a finding share a place: the page has either not been solved yet, or has been.
        footer = Group("foot",
            mistakeText.Fill(),
            mistakeDetail.AlongBottom(height: LineHeight),
            findingText.Fill(right: ButtonWidth + 24),
            button.FromRight(0, ButtonWidth, 56).Name("btn_sure"));
        faces = Group("faces", ReasoningPanel.MakePortraits(board, PhotoWidth, PlaceInColumn));
        SceneObject marginLine = Block(Paper.Red.WithAlpha(60));
        foreach (var part in new[] { marginLine, threads, faces }) part.With(new LayoutIgnored());

        // Places the other parts below each other.
        var layout = new LayoutGroup
        {
            Stretches = true, Spacing = 20,
            Left = LeftMargin, Right = RightMargin, Top = 40, Bottom = 28,
        };
        Object.With(Paper.Sheet(shadow: 34)).With(layout);
        this.Name("middlePanel").At(0, 0, Breadth, 0).WithChildren(
            marginLine.AlongLeft(left: LeftMargin - 18, width: 2),
            findings,
            uncovered,
            page,
            footer.At(0, 0, 0, 2 * LineHeight),
            threads.Fill(),
            faces.FromTopRight(12 + PhotoWidth / 2, 94, 0, 0));

        static Vector2 PlaceInColumn(int i, int count) => new(0, -i * 166);
    }

    /// <summary>Opens the first unsolved page; pages solved earlier are shown as findings.</summary>
    public void Begin()
    {
        var savedCount = Math.Min(playerdata.boardpages.GetValueOrDefault(board.Id), board.Pages.Length);
        while (solvedCount < savedCount)
        {
            PinFinding(board.Pages[solvedCount]);
            solvedCount++;
        }
        Object.FadeIn(0.4f);
        if (solvedCount < board.Pages.Length) OpenPage(); else Finish();
    }

    internal bool HasOpenPage => step is { Alive: true, IsSolved: false };

    /// <summary>The first unsolved page; null when all are solved.</summary>
    internal BoardPage? NextPage => solvedCount < board.Pages.Length ? board.Pages[solvedCount] : null;

    /// <summary>Shows the next page, with a thread that leads to it from the last finding.</summary>
    void OpenPage()
    {
        step = ReasoningStep.Make(board.Pages[solvedCount], this);
        ClearMessage();
        findingText.Content = "";
        page.Add(step);
        // Faces on the page replace the photographs of the board.
        var showsFaces = step.Content.Pieces.Concat(step.Content.Sides).Any(piece => piece.Face != "");
        faces.Active = !showsFaces;
        PlaceSheet(slideTime: 0);
        button.Object.Active = step.HasButton;
        button.Caption().SetText("^board_confirm");
        Refresh();
        if (lastTack is not null) Tie(lastTack, step.QuestionTack).Extend(0.3f);
        lastTack = step.QuestionTack;
    }

    /// <summary>Updates the sheet for papers beside it. One on the right covers the place of the photographs.</summary>
    internal void MakeRoomForPapers(bool left, bool right)
    {
        isReadingLeft = left;
        isReadingRight = right;
        faces.KillTweens();
        faces.TakesPointer = !right;        // the hidden photographs would cover the answers
        faces.FadeTo(right ? 0 : 1, 0.15f);
        PlaceSheet(slideTime: 0.22f);
    }

    /// <summary>Places the sheet, which is wider while photographs lie beside the answers. The text keeps its width.</summary>
    void PlaceSheet(float slideTime)
    {
        var photosMargin = faces.Active && !isReadingRight ? PhotoWidth - 14 : 0;
        var width = Breadth + photosMargin;
        var growth = width - Object.Width;
        Object.X += growth / 2;     // keeps the left edge in place, because the sheet is centered
        Object.Width = width;
        Object.Get<LayoutGroup>()!.Right = RightMargin + photosMargin;
        slide?.Kill();
        var touchesPaper = isReadingLeft && photosMargin > 0;       // the wide sheet would reach the paper on the left
        slide = Object.MoveXTo(touchesPaper ? ShiftBesidePaper : 0, slideTime);
    }

    /// <summary>Enables the button if the page can be checked; called after each change on the page.</summary>
    public void Refresh() => button.Interactable = step is { AcceptsInput: true, IsReady: true };

    /// <summary>Adds a thread between two tacks, or one with a loose end.</summary>
    internal Yarn Tie(SceneObject from, SceneObject? to, float bend = -10)
    {
        var thread = new Yarn { From = from, To = to, Bend = bend };
        threads.Add(thread.Fill());
        return thread;
    }

    /// <summary>Presses the button, for the return key. A piece that is being dragged goes back first.</summary>
    public void Confirm()
    {
        gameManager.CancelDrag();
        button.Press();
    }

    /// <summary>Goes on if a solved page is shown. Returns false while a page waits for an answer.</summary>
    internal bool TryLeaveSolvedPage()
    {
        if (!waitsForPress) return false;
        isPressed = true;
        return true;
    }

    void ContinueOrCheck()
    {
        if (!TryLeaveSolvedPage()) Check();
    }

    /// <summary>True while a solved page shows its finding, until the player continues.</summary>
    bool waitsForPress;

    /// <summary>True after a press that hasn't been handled yet.</summary>
    bool isPressed;

    // --- answers -----------------------------------------------------------------------------------------------

    /// <summary>Checks the answer. If it is right, the next page follows.</summary>
    public bool Check()
    {
        if (step is not { Alive: true, AcceptsInput: true }) return false;
        if (!step.IsRight)
        {
            ReportMistake();
            step.ShowRed();
            return false;
        }
        step.IsSolved = true;
        step.Object.Interactable = false;
        button.Object.Active = false;
        Run(FinishPage(step));
        return true;
    }

    /// <summary>Reports a wrong answer or a single wrong piece.</summary>
    public void ReportMistake()
    {
        reasoningPanel.ShowMistake();
        Paper.Play("wrong");
    }

    /// <summary>Saves the page, shows its finding until the player continues, then the next page or the verdict.</summary>
    Routine FinishPage(ReasoningStep solved)
    {
        solvedCount++;
        playerdata.boardpages[board.Id] = solvedCount;
        gameManager.saveManager.SavePlayerData();
        Paper.Play("right");
        ClearMessage();
        yield return solved.ShowRight();
        if (solved.Content.Found != "") yield return ShowFinding(solved);
        if (solvedCount == board.Pages.Length)
        {
            Finish();
            yield break;
        }
        yield return solved.Object.FadeTo(0, 0.5f);
        Remove(solved);
        PinFinding(solved.Content);
        OpenPage();
        step!.Object.FadeIn(0.5f);
    }

    /// <summary>Types the finding of a solved page. A first press completes it, the next one continues.</summary>
    Routine ShowFinding(ReasoningStep solved)
    {
        ShowContinueButton();
        findingText.SetText(solved.Content.Found);
        var typing = findingText.Type(1.5f);
        solved.Object.TakesPointer = false;
        waitsForPress = true;
        isPressed = false;
        yield return Until(() => !typing.IsRunning || isPressed);
        typing.Finish();
        isPressed = false;
        yield return Until(() => isPressed);
        waitsForPress = false;
        button.Object.Active = false;
    }

    /// <summary>Removes a solved page with its threads. The next thread then begins at the last finding.</summary>
    void Remove(ReasoningStep solved)
    {
        solved.Object.Destroy();
        var allThreads = threads.Children.Select(o => o.Get<Yarn>()).OfType<Yarn>();
        foreach (var thread in allThreads.Where(IsTiedToPage).ToArray()) thread.Object.Destroy();
        lastTack = findings.Children.LastOrDefault()?.GetBelow<Tack>().First();

        bool IsTiedToPage(Yarn yarn) => yarn.From.IsIn(solved) || yarn.To?.IsIn(solved) == true;
    }

    /// <summary>Shows the button that leads to the next question, with its number, or to the verdict.</summary>
    void ShowContinueButton()
    {
        button.Object.Active = button.Interactable = true;
        if (solvedCount < board.Pages.Length)
            button.Caption().SetText("^board_next", $"{solvedCount + 1}", $"{board.Pages.Length}");
        else button.Caption().SetText("^board_continue");
    }

    /// <summary>Shows the verdict; all pages are solved, perhaps in an earlier session.</summary>
    void Finish()
    {
        isAllSolved = true;
        button.Object.Active = false;
        reasoningPanel.GetResult();
    }

    /// <summary>Shows the pictures and the answer of a solved page above the next one.</summary>
    void PinFinding(BoardPage solved)
    {
        uncovered.Add(solved);
        var rightAnswers = solved.Pieces.Where(piece => piece.Right).ToArray();
        var onlyAnswer = rightAnswers.Length == 1 ? rightAnswers[0].Text : "";
        var words = solved.Found != "" ? solved.Found : onlyAnswer;
        if (words == "") return;
        var tack = new Tack { Stuck = true };
        findings.Add(PinnedRow("known", Paper.Paragraph(words, 20, Paper.Soft), tack, tackTop: 13));
        if (lastTack is not null) Tie(lastTack, tack, bend: -3);
        lastTack = tack;
    }

    /// <summary>Makes a text with a tack in the sheet's margin beside its first line.</summary>
    internal static SceneObject PinnedRow(string name, Text words, Tack tack, float tackTop)
    {
        tack.Object.With(new LayoutIgnored());
        return Group(name, words, tack.FromTopLeft(-LeftMargin / 2, tackTop)).With(new LayoutGroup { Stretches = true });
    }

    /// <summary>Removes the message about a wrong answer.</summary>
    internal void ClearMessage()
    {
        mistakeText.Content = mistakeDetail.Content = "";
        footer.Height = 2 * LineHeight;
    }

    /// <summary>Shows a message about a wrong answer, with a detail below it, and plays its voice clip.</summary>
    /// <param name="soundIndex">Number of the clip in the chapter's voices; negative for none.</param>
    public void SetTopContent(string key, int soundIndex)
    {
        var detail = step?.Progress ?? "";
        if (detail == "" && step is not null) detail = I18N.Say(step.Content.Wrong);
        mistakeText.Color = Paper.Red;
        mistakeText.SetText(key);
        mistakeDetail.Content = detail;
        PlaceMessage(key, detail);
        mistakeText.Type(0.6f);
        if (soundIndex < 0) return;
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlayEvent(Chapter.Current.Code, soundIndex);
    }

    /// <summary>Places a message and its detail beside the button, and makes the footer high enough for both.</summary>
    void PlaceMessage(string message, string detail)
    {
        var buttonWidth = step is { HasButton: true } ? ButtonWidth + 24 : 0;
        var detailHeight = detail == "" ? 0 : TextHeight(detail);
        footer.Height = MathF.Max(2 * LineHeight, TextHeight(message) + detailHeight);
        mistakeDetail.AlongBottom(height: detailHeight, right: buttonWidth);
        mistakeText.Fill(right: buttonWidth, bottom: detailHeight);

        float TextHeight(string words) =>
            MathF.Max(LineHeight, HeightOf(words, Body, Breadth - LeftMargin - RightMargin - buttonWidth, 1.3f));
    }
}
