namespace Game;

/// <summary>
/// The questions of the case. Their percentages are calculated anew from the owned clues whenever a desktop opens.
/// </summary>
public sealed partial class LastGoalDialog : Component
{
    const float HiddenX = 1100, SlideTime = 0.5f;

    readonly OrderedDictionary<string, GoalItem> questions = [];

    /// <summary>The questions by their ids.</summary>
    internal IReadOnlyDictionary<string, GoalItem> Questions => questions;
    public IReadOnlyDictionary<string, GoalItem> goalitemlist => questions;

    protected override void Started()
    {
        Run(Build());
        Repeat(first: 1, every: 1, HideDoneAdvice);
    }

    /// <summary>Lists the questions, and then restores the notes.</summary>
    Routine Build()
    {
        yield return 0.1f;      // the desktop appears first
        var goals = gameManager.dataManager.GetMissionItems(Chapter.Current.Code);
        playerdata.InitMissionList(goals);
        if (goals.Count > 0)
        {
            var heading = goals[0].period;
            title.SetText(heading);
        }
        foreach (var goal in goals) AddQuestion(goal);
        AddNewReports();
        // Restoring the notes adds the percentages of their clues to the questions.
        gameManager.homeScene?.CaseEvidence.RestoreNotes();
        gameManager.homeScene?.LiveEvidence?.RestoreNotes();
    }

    /// <summary>Adds a question to the list. One that a contest has answered is complete.</summary>
    void AddQuestion(QuestionRow goal)
    {
        var question = new GoalItem(goal, this);
        questions[goal.ID.ToString()] = question;
        list.Add(question);
        question.UpdatePercent();
        if (IsAnsweredByContest(question.goalid)) question.AddPercent(100);
    }

    /// <summary>True if the question was answered by a contest that the player has won.</summary>
    static bool IsAnsweredByContest(string question)
    {
        var isOfOpinionGame = FindIds(RowName.OpinionGame).Contains(question);
        var isOfLiveStream = FindIds(RowName.LiveStream).Contains(question);
        var hasWonOpinionGame = playerdata.isYulunGameOver;
        var hasWonLiveStream = playerdata.iszhiboover;
        return (isOfOpinionGame && hasWonOpinionGame) || (isOfLiveStream && hasWonLiveStream);
    }

    const float PercentPerReport = 4;
    int countedReports;         // reports whose percentages have been added

    /// <summary>Adds the percentages of newly read reports to the question about the lamp, if the case has it.</summary>
    internal void AddNewReports()
    {
        var idOfQuestion = FindId(RowName.BehindTheLamp);
        if (!questions.TryGetValue(idOfQuestion, out var question)) return;
        var newReports = playerdata.ReportsRead - countedReports;
        question.AddPercent(PercentPerReport * newReports);
        countedReports = playerdata.ReportsRead;
    }

    readonly HashSet<ClueRow> countedClues = [];

    /// <summary>Adds the clue's percentages to its questions, once.</summary>
    internal void AddPercentagesOf(ClueRow clue)
    {
        if (!countedClues.Add(clue)) return;
        foreach (var (goal, percent) in Clue.Goals(clue)) AddPercent(goal, percent);
    }

    /// <summary>Subtracts the clue's percentages from its questions when it is taken back.</summary>
    internal void SubtractPercentagesOf(ClueRow clue)
    {
        if (!countedClues.Remove(clue)) return;
        foreach (var (goal, percent) in Clue.Goals(clue)) questions.GetValueOrDefault(goal)?.MinusPercent(percent);
    }

    /// <summary>Adds a percentage to a question. Unknown ids, such as "0", are ignored.</summary>
    internal void AddPercent(string id, float percent) => questions.GetValueOrDefault(id)?.AddPercent(percent);
    public void CompletePercentItem(string id, float percent) => AddPercent(id, percent);

    /// <summary>Refreshes a question that has been answered by its board or closed for good.</summary>
    internal void RefreshQuestion(string id) => questions.GetValueOrDefault(id)?.UpdatePercent();
    public void CompeleteOneItem(string id) => RefreshQuestion(id);

    /// <summary>
    /// Closes questions for good, except those with an unsolved board. The save also remembers questions that aren't listed.
    /// </summary>
    /// <param name="ids">Separated by ";".</param>
    internal void CloseQuestions(string ids)
    {
        foreach (var id in ids.Split(';'))
        {
            var question = questions.GetValueOrDefault(id);
            if (question?.NeedsBoard == true) continue;
            playerdata.CompleteMissionItem(id);
            question?.UpdatePercent();
        }
    }
    public void CompleteItem(string ids) => CloseQuestions(ids);

    /// <summary>Shows how many questions are answered.</summary>
    internal void RefreshCount() => count.Content = $"{questions.Count - Unanswered.Length}/{questions.Count}";

    /// <summary>Questions that are still open.</summary>
    internal GoalItem[] Unanswered => [.. questions.Values.Where(question => !question.IsComplete)];

    public void ShowPanel() => SlideTo(0);
    public void HidePanel() => SlideTo(HiddenX);

    void SlideTo(float x)
    {
        content.KillTweens();
        content.MoveXTo(x, SlideTime);
    }
}
