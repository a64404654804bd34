namespace Game;

/// <summary>
/// Explains the opinion game: three pictures before the first turn, then a sentence for each part of the table when the first
/// cards are dealt. It also comments on the first few mistakes, and the buttons with a question mark show the explanations again.
/// </summary>
sealed class YulunCourseManager(YulunDialog board) : Component
{
    const float StartDelay = 5, SettleDelay = 0.5f, PauseSeconds = 0.2f;
    const int MaxWarnings = 3;

    /// <summary>Names of the objects that are explained.</summary>
    const string ClockPanel = "yulunTimeDialog", GroupsPanel = "yulunPenziDialog", RankingPanel = "yulunNewsDialog",
        DealButton = "yulunBtnCtrlDialog", CardStack = "boxChoiceBorder", PosterPanel = "boxShuiJun", RunButton = "btnRun";

    int warningCount;

    readonly CoursePanel panel = new();

    static Input Input => Stage.Current.Input;
    static bool IsGameExplained { get => playerdata.isYulunCourse01 == 1; set => playerdata.isYulunCourse01 = value ? 1 : 0; }
    static bool AreCardsExplained { get => playerdata.isYulunCourse04 == 1; set => playerdata.isYulunCourse04 = value ? 1 : 0; }

    [Sample(Chapter = "110004", After = StartDelay + 2)]
    static void Sample()
    {
        IsGameExplained = false;
        new Opinion().Begin();
    }

    [Sample(":cards", Chapter = "110004")]
    static void Cards()
    {
        AreCardsExplained = false;
        new Opinion().Begin();
        Samples.Wait(3);
        Windows.Find<YulunDialog>()!.Deal();
    }

    protected override void Created()
    {
        this.Fill().WithChildren(panel);
        board.CardsDealt += OnCardsDealt;
        board.TurnStarted += EndExplanation;
        board.TurnEnded += OnTurnEnded;
        board.groupsPanel.HelpClicked += () => ExplainAgain(ExplainGroups());
        board.clockPanel.HelpClicked += () => ExplainAgain(ExplainGame());
        if (IsGameExplained) return;
        Input.Lock(this);        // nothing can be clicked until the explanation begins
        Run(ExplainAtStart());
    }

    void OnCardsDealt()
    {
        if (!AreCardsExplained) Run(ExplainCards());
    }

    void OnTurnEnded()
    {
        var hasMistake = board.Game.LastTurnMistake != "";
        if (hasMistake && warningCount < MaxWarnings) Run(ExplainMistake());
    }

    /// <summary>Runs an explanation that the player has asked for, unless another one is shown.</summary>
    void ExplainAgain(Routine explanation)
    {
        if (!board.IsExplaining) Run(explanation);
    }

    Routine ExplainAtStart()
    {
        yield return StartDelay;
        Input.Unlock(this);
        yield return ExplainGame();
    }

    /// <summary>Shows the three pictures that explain the game, each beside the part of the board that it is about.</summary>
    Routine ExplainGame()
    {
        // The first page is about the cards, which aren't always visible.
        var firstObject = DealButton;
        if (board.Game.IsDealt) firstObject = CardStack;
        else if (board.IsTurnRunning) firstObject = ClockPanel;     // a running turn hides cards and button
        yield return Explain(firstObject, "^yulun_course1", "calm1");
        IsGameExplained = true;     // already after the first page: the next session doesn't begin with it again
        gameManager.saveManager.SavePlayerData();
        yield return ExplainGroups();
        yield return Explain(RankingPanel, "^yulun_course3", "calm3");
    }

    Routine ExplainGroups() => Explain(GroupsPanel, "^yulun_course2", "calm2");

    Routine ExplainCards()
    {
        yield return SettleDelay;
        yield return Explain(CardStack, "^yulun_panel1");
        yield return Explain(PosterPanel, "^yulun_panel2");
        yield return Until(() => board.Game.TopCard is null);       // the button that runs the turn appears only now
        yield return PauseSeconds;
        yield return Explain(RunButton, "^yulun_panel3");
    }

    /// <summary>Ends the explanation of the cards for good when the player runs a turn, even if it wasn't read.</summary>
    void EndExplanation()
    {
        StopRoutines();
        panel.Hide();
        board.IsExplaining = false;
        if (AreCardsExplained) return;
        AreCardsExplained = true;
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Names the mistake of the last turn, before the next cards are dealt.</summary>
    Routine ExplainMistake()
    {
        yield return SettleDelay;
        if (board.IsOver) yield break;
        warningCount++;
        yield return Explain(DealButton, board.Game.LastTurnMistake);
    }

    /// <summary>
    /// Explains one object of the board, and waits until the player has read it. Waits for an earlier
    /// explanation to end, and until the button is released, so that the click has no other effect.
    /// </summary>
    Routine Explain(string objectName, string text, string picture = "")
    {
        yield return Until(() => !board.IsExplaining);
        board.IsExplaining = true;
        panel.Show(new(board.Object.Find(objectName)!, text, picture), isExplanation: true);
        yield return Until(() => panel.IsDismissed);
        panel.Hide();
        yield return Until(() => !Input.Held);
        yield return PauseSeconds;
        board.IsExplaining = false;
    }
}
