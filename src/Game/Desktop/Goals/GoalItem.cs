using Data;
using Engine;

namespace Game;

/// <summary>A question of the case, with the percentage of its answer that the player has found.</summary>
public sealed partial class GoalItem : Component, IClick
{
    LastGoalDialog panel = null!;
    DATA20 data20 = null!;
    float totalPercent;
    GoalRise? riseNotice;

    public string goalid => data20.ID.ToString();

    internal string Question => data20.title;

    /// <summary>0 to 100.</summary>
    public float percent => Math.Min(totalPercent, 100);

    /// <summary>True if the question was closed for good or its board is solved. A question without a board needs all its clues.</summary>
    public bool IsComplete => playerdata.GetMissionItemStatus(goalid) == "1" || (Board != "" ? BoardIsSolved : percent >= 100);

    string Board => data20.renwu.Ids().FirstOrDefault("");
    bool BoardIsSolved => playerdata.reasoninglist.Contains(Board);

    /// <summary>True if the question has a board that isn't solved yet.</summary>
    internal bool NeedsBoard => Board != "" && !BoardIsSolved;

    /// <summary>True if all clues are there and the board is ready.</summary>
    public bool isred => !IsComplete && percent >= 100 && Board != "";

    public void AddPercent(float p)
    {
        var isNew = p > 0 && gameManager.homeScene is { notebook.IsRestored: true };
        var isFirst = totalPercent == 0 && isNew;
        var from = percent;
        totalPercent += p;
        if (isNew && percent > from && panel.IsCovered)
        {
            riseNotice = riseNotice.IfAlive() ?? GoalRise.Show(data20.title, from);
            riseNotice.RiseTo(percent);
        }
        UpdatePercent();
        if (isFirst && NeedsBoard && !isred) Run(Glow());
    }

    /// <summary>Subtracts a percentage when clues are taken back.</summary>
    public void MinusPercent(float p)
    {
        var wasRed = isred;
        AddPercent(-p);
        if (data20.last == 1 && !IsComplete) gameManager.homeScene?.notebook.ShowSubmit(false);
        if (!wasRed || isred) return;
        DeleteHighLight();
        gameManager.reasoningManager?.WithdrawPreVideo(Board);
    }

    internal void UpdatePercent()
    {
        ShowPercent();
        panel.RefreshCount();
        if (IsComplete && data20.last == 1 && percent >= 100) gameManager.homeScene?.notebook.ShowSubmit();
        if (isred) gameManager.reasoningManager?.ShowReasonPreVideo(Board);
    }

    public void Click(PointerEvent e) => Open();

    /// <summary>Opens the board, even if pieces are missing. Without a board, shows advice.</summary>
    void Open()
    {
        DeleteHighLight();
        if (NeedsBoard) gameManager.reasoningManager?.ShowReasoningPanel(Board, isred);
        else if (!IsComplete) panel.ShowAdvice(this);
        else Object.Pulse(1.02f);
    }

    /// <summary>Advice on the question; null if there is none.</summary>
    internal Advice? Advice => isred ? new(() => I18N.Say("^interface04"), [Board], At: $"board {Board}") : Advice.For([.. MissingClues, goalid]);

    IEnumerable<string> MissingClues => Clue.Missing.Where(clue => Clue.Goals(clue).Any(goal => goal.Goal == goalid)).Select(clue => clue.ID.ToString());
}
