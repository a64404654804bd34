namespace Game;

/// <summary>The deduction boards of the current chapter. A click on a question on the desktop opens its board.</summary>
public sealed class ReasoningManager : Component
{
    readonly Dictionary<string, Board> boards = [];

    Coroutine? pendingOpening;     // waits for the end of a call to open the board that the player asked for

    /// <summary>The board on the screen; null if there is none.</summary>
    public ReasoningPanel? open { get => field is { Alive: true, Object.Active: true } ? field : null; private set; }

    bool IsBoardOpen => open is not null;

    protected override void Created()
    {
        gameManager.reasoningManager = this;
        foreach (var id in Chapter.Current.Row.need_reason.Ids())
        {
            if (WindowFile.Exists<Board>(Resources.Root, id)) boards[id] = WindowFile.Read<Board>(Resources.Root, id);
            else Log.Write($"board {id} does not exist");
        }
    }

    /// <summary>Opens a board when its question was clicked; after a call that is under way or comes first.</summary>
    /// <param name="hasAllClues">True if all clues of the question are found. Then the
    /// call that introduces the board comes first, unless the player has heard it.</param>
    public void ShowReasoningPanel(string id, bool hasAllClues)
    {
        if (IsBoardOpen || !boards.TryGetValue(id, out var board)) return;
        var needsIntroduction = hasAllClues && IsUnheard(board.Before);
        if (needsIntroduction) Home.ShowVideoTip(board.Before);     // opens the call at once, unless a window delays it
        var isIntroductionDelayed = needsIntroduction && !Home.IsCallOpen;
        if (Home.IsCallOpen)
        {
            pendingOpening?.Stop();
            pendingOpening = Run(OpenAfterCall(board, hasAllClues, needsIntroduction));
        }
        else if (isIntroductionDelayed)
        {
            foreach (var window in Windows.DelayingCalls) window.Object.Pulse(1.02f);       // shows what the call waits for
        }
        else OpenNow(board);
        EndIntroduction(board);
    }

    /// <summary>Ends the remark that introduces the board, and marks it as read: it isn't needed any more.</summary>
    static void EndIntroduction(Board board)
    {
        if (Home.Remark is { } remark && remark.CallId == board.Before) remark.Finish(isUnderstood: true);
        var introduction = Talks.Find(board.Before);
        if (introduction is not null) playerdata.unread.Remove(introduction.Summary);       // the summary is its name in the log
    }

    /// <summary>Shows the board again if the player has begun it, otherwise a new one.</summary>
    void OpenNow(Board board)
    {
        var hiddenBoards = Home.Object.Children.Select(o => o.Get<ReasoningPanel>());
        var begun = hiddenBoards.FirstOrDefault(panel => panel?.id == board.Id);
        var hasLostClue = begun is { MissingClues: > 0 };       // then a new board has to show which one
        if (begun is not null && !hasLostClue)
        {
            begun.Reopen();
            open = begun;
            return;
        }
        begun?.Object.Destroy();
        var panel = new ReasoningPanel(board);
        Home.Object.Add(panel);
        open = panel;
    }

    /// <summary>Queues the call that introduces the board when all its clues are found, unless it was heard.</summary>
    internal void QueueIntroduction(string id)
    {
        if (!boards.TryGetValue(id, out var board) || !IsUnheard(board.Before)) return;
        Home.CallSoon(board.Before);
    }

    /// <summary>The same as <see cref="QueueIntroduction"/>.</summary>
    public void ShowReasonPreVideo(string id) => QueueIntroduction(id);

    /// <summary>Cancels the call that introduces the board when its question has lost a clue again.</summary>
    internal void WithdrawIntroduction(string id)
    {
        if (boards.TryGetValue(id, out var board)) Home.PendingConsequences.Cancel(board.Before);
    }

    /// <summary>After a call that introduces a board, highlights its question, unless the board opens by itself then.</summary>
    public void OnCallEnded(string call)
    {
        var isBoardAboutToOpen = pendingOpening is not null;        // the player has clicked its question
        if (call == "" || isBoardAboutToOpen) return;
        var introduced = boards.Values.FirstOrDefault(board => board.Before == call);
        if (introduced is not null) Run(HighlightQuestion(introduced));
    }

    /// <summary>
    /// Opens the board after the call that introduces it. After any other call, or if a film, a contest or
    /// another window came up meanwhile, only highlights its question: nothing may open long after the click.
    /// </summary>
    Routine OpenAfterCall(Board board, bool hasAllClues, bool isIntroduced)
    {
        var front = Windows.Front;
        yield return Until(() => !Home.IsCallOpen && !Home.Evidence.IsFiling);
        pendingOpening = null;
        var isStillWanted = isIntroduced && !Home.IsTakenOver && Windows.Front == front;
        if (isStillWanted) ShowReasoningPanel(board.Id, hasAllClues);
        else yield return HighlightQuestion(board);
    }

    /// <summary>Waits until the questions on the desktop can be seen, then highlights the one that opens the board.</summary>
    Routine HighlightQuestion(Board board)
    {
        yield return Until(() => IsBoardOpen || CanSeeQuestion());
        var question = QuestionOf(board);
        if (!IsBoardOpen && question is { IsBoardReady: true }) question.Highlight();

        static bool CanSeeQuestion()
        {
            var isTalking = Home.WindowHoldsCalls;      // the player looks at that window
            var evidenceBox = Home.Evidence;        // covers the questions while it is open or sliding out
            var isEvidenceHidden = !evidenceBox.IsOpenedByPlayer && evidenceBox.VisibleWidth == 0;
            return isEvidenceHidden && !isTalking && !Home.IsTakenOver;
        }
    }

    static GoalItem? QuestionOf(Board board) => Home.QuestionPanel.Questions.GetValueOrDefault(board.Goal);

    /// <summary>The unsolved board whose closing call gives this clue; null if there is none.</summary>
    internal Board? BoardLeadingTo(string clue)
    {
        return boards.Values.FirstOrDefault(board => !IsSolved(board) && LeadsToClue(board));

        bool LeadsToClue(Board board)
        {
            var closingCall = Talks.Find(board.After);
            var consequences = closingCall?.After ?? [];
            return consequences.Any(GivesClue);
        }

        bool GivesClue(Data.Consequence consequence) =>
            consequence.Kind == ConsequenceKind.Clues && consequence.Value.Ids().Contains(clue);
    }

    static bool IsSolved(Board board) => playerdata.reasoninglist.Contains(board.Id);

    /// <summary>True if a solved board has this clue as evidence.</summary>
    internal bool IsEvidenceOfSolved(string clue) =>
        boards.Values.Where(IsSolved).Any(board => Array.Exists(board.Clues, evidence => evidence.Clue == clue));

    /// <summary>The board of this chapter with this id; null if there is none.</summary>
    internal Board? Find(string id) => boards.GetValueOrDefault(id);

    /// <summary>Highlights the question whose board leads to this clue. Returns false if none can be solved yet.</summary>
    internal bool GuideToBoard(string clue)
    {
        var board = BoardLeadingTo(clue);
        if (board is null || QuestionOf(board) is not { IsBoardReady: true }) return false;
        Home.Evidence.Hide();       // the evidence box covers the questions
        Run(HighlightQuestion(board));
        return true;
    }

    /// <summary>The call after the solved board. Some have another one for players who haven't rung a certain contact.</summary>
    public static string ClosingCall(Board board)
    {
        var hasRung = playerdata.phoneCall.Contains(board.Contact);
        return board.AfterUncalled != "" && !hasRung ? board.AfterUncalled : board.After;
    }

    static bool IsUnheard(string call) => call != "" && !playerdata.PlayedCalls.Contains(call) && Home.Remark?.CallId != call;
}
