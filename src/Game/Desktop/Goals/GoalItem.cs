namespace Game;

/// <summary>A question of the case, with the percentage of its answer that the player has found.</summary>
public sealed partial class GoalItem : Component, IClick
{
    readonly LastGoalDialog panel;
    readonly QuestionRow row;
    float uncappedPercent;      // sum of the owned clues' percentages, which can be more than 100
    GoalRise? riseNotice;

    public string goalid => row.ID.ToString();

    internal string Question => row.title;

    /// <summary>True for the question that has to be answered before the case can be handed in.</summary>
    bool DecidesCase => row.last == 1;

    /// <summary>How much of the answer the player has found: the sum, but at most 100.</summary>
    public float percent => Math.Min(uncappedPercent, 100);

    /// <summary>
    /// True if the question was closed for good or its board is solved. A question without a board needs all its clues.
    /// </summary>
    public bool IsComplete
    {
        get
        {
            var isClosed = playerdata.GetMissionItemStatus(goalid) == "1";
            var isAnswered = Board != "" ? IsBoardSolved : percent >= 100;
            return isClosed || isAnswered;
        }
    }

    /// <summary>Id of the question's board; "" for none.</summary>
    string Board => row.renwu.Ids().FirstOrDefault("");
    bool IsBoardSolved => playerdata.reasoninglist.Contains(Board);

    /// <summary>True if the question has a board that isn't solved yet.</summary>
    internal bool NeedsBoard => Board != "" && !IsBoardSolved;

    /// <summary>True if all clues are there, and the question's board isn't solved yet.</summary>
    public bool isred => !IsComplete && percent >= 100 && Board != "";
    internal bool IsBoardReady => isred;

    /// <summary>Adds the percentage of a clue. If the panel is covered, a notice shows the rise.</summary>
    public void AddPercent(float added)
    {
        // Until the notes of the save are restored, the clues aren't new to the player.
        var isClueNew = added > 0 && gameManager.homeScene is { CaseEvidence.IsRestored: true };
        var isFirstClue = isClueNew && uncappedPercent == 0;
        var oldPercent = percent;
        uncappedPercent += added;       // also raises percent, up to 100
        var hasRisen = percent > oldPercent;
        if (isClueNew && hasRisen && panel.IsCovered) ShowRiseNotice(oldPercent);
        UpdatePercent();
        if (isFirstClue && NeedsBoard && !IsBoardReady) Run(GlowPin());     // the pin opens the board
    }

    void ShowRiseNotice(float oldPercent)
    {
        riseNotice = riseNotice.IfAlive() ?? GoalRise.Show(row.title, oldPercent);
        riseNotice.RiseTo(percent);
    }

    /// <summary>Subtracts a percentage when clues are taken back.</summary>
    public void MinusPercent(float subtracted)
    {
        var wasBoardReady = IsBoardReady;
        AddPercent(-subtracted);
        if (DecidesCase && !IsComplete) gameManager.homeScene?.CaseEvidence.OfferHandIn(isReady: false);
        if (wasBoardReady && !IsBoardReady)
        {
            EndHighlight();
            gameManager.reasoningManager?.WithdrawIntroduction(Board);      // the call that says that the board is ready
        }
    }

    /// <summary>
    /// Shows the current percentage, and what follows from it: the button
    /// that hands in the case, or the call that introduces the board.
    /// </summary>
    internal void UpdatePercent()
    {
        ShowPercent();
        panel.RefreshCount();
        var hasAllClues = percent >= 100;       // a question can also be complete because it was closed for good
        if (DecidesCase && IsComplete && hasAllClues) gameManager.homeScene?.CaseEvidence.OfferHandIn(isReady: true);
        if (IsBoardReady) gameManager.reasoningManager?.QueueIntroduction(Board);
    }

    public void Click(PointerEvent e) => Open();

    /// <summary>Opens the board, even if pieces are missing. Without a board, shows advice.</summary>
    void Open()
    {
        EndHighlight();
        if (NeedsBoard) gameManager.reasoningManager?.ShowReasoningPanel(Board, IsBoardReady);
        else if (!IsComplete) panel.ShowAdvice(this);
        else Object.Pulse(1.02f);
    }

    /// <summary>Advice on the question; null if there is none.</summary>
    internal Advice? Advice
    {
        get
        {
            if (IsBoardReady) return new(() => I18N.Say("^interface04"), [Board], At: $"board {Board}");
            var missingClues = Clue.Missing.Where(IsHelpedBy).Select(clue => clue.ID.ToString());
            return Advice.For([.. missingClues, goalid]);       // some are answered by a contest, without clues
        }
    }

    /// <summary>True if the clue helps to answer this question.</summary>
    internal bool IsHelpedBy(ClueRow clue) => Clue.Goals(clue).Any(goal => goal.Goal == goalid);
}
