using Data;
using Engine;

namespace Game;

/// <summary>The questions of the case. Clues raise their percentages; the progress is built anew from the owned clues whenever a desktop opens.</summary>
public sealed partial class LastGoalDialog : Component
{
    const float Hidden = 1100, SlideTime = 0.5f;

    const float PerReport = 4;
    int reports;

    readonly OrderedDictionary<string, GoalItem> rows = [];

    /// <summary>The rows by goal.</summary>
    public IReadOnlyDictionary<string, GoalItem> goalitemlist => rows;

    protected override void Started()
    {
        Run(Build());
        Repeat(1, 1, ForgetWhatIsDone);
    }

    Routine Build()
    {
        yield return 0.1f;
        var goals = gameManager.dataManager.GetMissionItems(Chapter.Current.Code);
        playerdata.InitMissionList(goals);
        if (goals.Count > 0) txt_title.Say(goals[0].period);
        foreach (var goal in goals) AddRow(goal);
        // The notes that come back add their percentages.
        gameManager.homeScene?.notebook.InitItems();
        gameManager.homeScene?.zhibojiannotebook?.InitItems();
    }

    void AddRow(DATA20 goal)
    {
        var row = GoalItem.Make(goal, this);
        rows[goal.ID.ToString()] = row;
        list.Add(row);
        row.UpdatePercent();
        if (IsWon(RowName.OpinionGame, playerdata.isYulunGameOver) || IsWon(RowName.LiveStream, playerdata.iszhiboover)) row.AddPercent(100);
        CountReports();

        bool IsWon(RowName contest, bool won) => won && Named(contest).Contains(row.goalid);
    }

    /// <summary>What stands behind the lamp is known better with every report read.</summary>
    internal void CountReports()
    {
        if (rows.GetValueOrDefault(Named(RowName.BehindTheLamp)[0]) is not { } row) return;
        row.AddPercent(PerReport * (playerdata.ReportsRead - reports));
        reports = playerdata.ReportsRead;
    }

    readonly HashSet<ClueRow> counted = [];

    /// <summary>Each clue counts once for its goals, as long as the player has it.</summary>
    internal void Count(ClueRow clue)
    {
        if (!counted.Add(clue)) return;
        foreach (var (goal, percent) in Clue.Goals(clue)) CompletePercentItem(goal, percent);
    }

    /// <summary>It is taken back.</summary>
    internal void Uncount(ClueRow clue)
    {
        if (!counted.Remove(clue)) return;
        foreach (var (goal, percent) in Clue.Goals(clue)) rows.GetValueOrDefault(goal)?.MinusPercent(percent);
    }

    /// <summary>Adds to a goal; ids without a row, such as "0", are passed over.</summary>
    public void CompletePercentItem(string id, float percent)
    {
        if (rows.TryGetValue(id, out var row)) row.AddPercent(percent);
    }

    /// <summary>Shows that a goal is reached, whatever its percentage: its board is solved, or it has been closed for good.</summary>
    public void CompeleteOneItem(string id)
    {
        if (rows.TryGetValue(id, out var row)) row.UpdatePercent();
    }

    /// <summary>Closes goals for good, such as the last one when the case is handed in, but none whose board waits. Several ids are separated by ";".</summary>
    public void CompleteItem(string ids)
    {
        foreach (var id in ids.Split(';'))
        {
            if (rows.GetValueOrDefault(id)?.IsOpenQuestion == true) continue;
            playerdata.CompleteMissionItem(id);
            CompeleteOneItem(id);
        }
    }

    internal void RefreshCount()
    {
        txt_count.Content = $"{rows.Count - Unanswered.Length}/{rows.Count}";
    }

    /// <summary>The questions that are still open.</summary>
    internal GoalItem[] Unanswered => [.. rows.Values.Where(row => !row.IsComplete)];

    public void ShowPanel(Action? then = null)
    {
        content.KillTweens();
        content.MoveXTo(0, SlideTime).Then(() => then?.Invoke());
    }

    public void HidePanel(Action? then = null)
    {
        content.KillTweens();
        content.MoveXTo(Hidden, SlideTime).Then(() => then?.Invoke());
    }
}
