using Data;
using Engine;

namespace Game;

/// <summary>One question of the case, with how much of the answer the player has.</summary>
public sealed partial class GoalItem : Component, IClick
{
    LastGoalDialog panel = null!;
    DATA20 data20 = null!;
    float sum;
    GoalRise? rise;

    public string goalid => data20.ID.ToString();

    internal string Question => data20.title;

    /// <summary>0 to 100.</summary>
    public float percent => Math.Min(sum, 100);

    /// <summary>The question is answered: for good, or by its board; where it has none, by its clues, as long as the player has them.</summary>
    public bool IsComplete => playerdata.GetMissionItemStatus(goalid) == "1" || (Board != "" ? BoardIsSolved : percent >= 100);

    string Board => data20.renwu.Ids().FirstOrDefault("");
    bool BoardIsSolved => playerdata.reasoninglist.Contains(Board);

    /// <summary>Only its board can answer the question.</summary>
    internal bool IsOpenQuestion => Board != "" && !BoardIsSolved;

    /// <summary>All clues are there, and the deduction board waits.</summary>
    public bool isred => !IsComplete && percent >= 100 && Board != "";

    public void AddPercent(float p)
    {
        var isNew = p > 0 && gameManager.homeScene is { notebook.IsRestored: true };
        var (isFirst, from) = (sum == 0 && isNew, percent);
        sum += p;
        if (isNew && percent > from && panel.IsCovered) (rise = rise.IfAlive() ?? GoalRise.Show(data20.title, from)).To(percent);
        UpdatePercent();
        if (isFirst && IsOpenQuestion && !isred) Run(Glow());
    }

    /// <summary>Clues are taken back.</summary>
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

    /// <summary>To the deduction board, also to see which pieces are missing. Where there is none, the panel says what can be done.</summary>
    void Open()
    {
        DeleteHighLight();
        if (IsOpenQuestion) gameManager.reasoningManager?.ShowReasoningPanel(Board, isred);
        else if (!IsComplete) panel.Answer(this);
        else Object.Nod(1.02f);
    }

    /// <summary>What the player can do about it now; null when nobody knows.</summary>
    internal Advice? Advice => isred ? new(() => I18N.Say("^interface04"), [Board], At: $"board {Board}") : Advice.For([.. Missing, goalid]);

    IEnumerable<string> Missing => Clue.Missing.Where(clue => Clue.Goals(clue).Any(goal => goal.Goal == goalid)).Select(clue => clue.ID.ToString());
}
