using Data;
using Engine;

namespace Game;

/// <summary>The deduction boards of the current chapter. The rows of its questions open them here.</summary>
public sealed class ReasoningManager : Component
{
    readonly Dictionary<string, Board> boards = [];

    Coroutine? pendingOpening;     // waits for the end of a call to open the board that the player asked for

    static HomeScene Home => gameManager.homeScene!;

    /// <summary>The board on the screen; null if there is none.</summary>
    public ReasoningPanel? open { get => field is { Alive: true, Object.Active: true } ? field : null; private set; }

    protected override void Created()
    {
        gameManager.reasoningManager = this;
        foreach (var id in Chapter.Current.Row.need_reason.Ids())
            if (WindowFile.Exists<Board>(Resources.Root, id)) boards[id] = WindowFile.Read<Board>(Resources.Root, id);
            else Log.Write($"board {id} does not exist");
    }

    /// <summary>Opens a board from the row of its question; during a call, waits for its end.</summary>
    /// <param name="isover">True if all clues of the question are found: the call that introduces the board comes first, unless the player has heard it.</param>
    public void ShowReasoningPanel(string id, bool isover)
    {
        if (open is not null || !boards.TryGetValue(id, out var board)) return;
        var comesFirst = isover && IsUnheard(board.Before);
        if (comesFirst) Home.ShowVideoTip(board.Before);
        if (Home.isshowvideo)
        {
            pendingOpening?.Stop();
            pendingOpening = Run(OpenAfterCall(board, isover, comesFirst));
        }
        else if (comesFirst) foreach (var window in Windows.HoldingCalls) window.Object.Pulse(1.02f);
        else
        {
            var left = Home.Object.Children.Select(o => o.Get<ReasoningPanel>()).FirstOrDefault(left => left?.id == id);
            if (left is { MissingClues: > 0 }) { left.Object.Destroy(); left = null; }       // one of its clues has been taken back
            left?.Reopen();
            open = left ?? ReasoningPanel.Open(board, Home.Object);
        }
        if (Home.Remark is { } remark && remark.CallId == board.Before) remark.Finish(isUnderstood: true);
        playerdata.unread.Remove(Talks.Find(board.Before)?.Summary ?? "");
    }

    /// <summary>Queues the call that introduces the board when all clues of its question are found, unless the player has heard it.</summary>
    public void ShowReasonPreVideo(string id)
    {
        if (!boards.TryGetValue(id, out var board) || !IsUnheard(board.Before)) return;
        Home.CallSoon(board.Before);
    }

    /// <summary>Cancels the call that introduces the board when its question has lost a clue again.</summary>
    internal void WithdrawPreVideo(string id)
    {
        if (boards.TryGetValue(id, out var board)) Home.due.Cancel(board.Before);
    }

    /// <summary>After a call that introduces a board, highlights the row that opens it, unless the player has asked for the board already.</summary>
    public void OnCallEnded(string call)
    {
        // Calls without an id introduce no board.
        if (call == "" || pendingOpening is not null) return;
        if (boards.Values.FirstOrDefault(board => board.Before == call) is { } board) Run(HighlightRow(board));
    }

    /// <summary>Opens the board after the call that introduces it. After any other call, or if a film, a contest or another window came up meanwhile, only highlights its row: nothing may open long after the click.</summary>
    Routine OpenAfterCall(Board board, bool isOver, bool isIntroduced)
    {
        var front = Windows.Front;
        yield return Until(() => !Home.isshowvideo && !Home.Evidence.IsFiling);
        pendingOpening = null;
        var isStillWanted = isIntroduced && !Home.IsTakenOver && Windows.Front == front;
        if (isStillWanted) ShowReasoningPanel(board.Id, isOver);
        else yield return HighlightRow(board);
    }

    Routine HighlightRow(Board board)
    {
        yield return Until(() => open is not null || IsRowVisible());
        if (open is null && RowOf(board) is { isred: true } row) row.AddHighLight();

        static bool IsRowVisible() => !Home.IsTakenOver && !Home.WindowHoldsCalls && Home.Evidence is { isshow: false, VisibleWidth: 0 };
    }

    static GoalItem? RowOf(Board board) => Home.goalDialog.goalitemlist.GetValueOrDefault(board.Goal);

    /// <summary>The unsolved board whose closing call gives this clue; null if there is none.</summary>
    internal Board? BoardLeadingTo(string clue)
    {
        return boards.Values.FirstOrDefault(board => !playerdata.reasoninglist.Contains(board.Id) && LeadsToClue(board));

        bool LeadsToClue(Board board) => Talks.Find(board.After)?.After?.Any(GivesClue) == true;
        bool GivesClue(Data.Consequence consequence) => consequence.Kind == ConsequenceKind.Clues && consequence.Value.Ids().Contains(clue);
    }

    /// <summary>True if the clue is evidence on a solved board.</summary>
    internal bool IsEvidenceOfSolved(string clue) => boards.Values.Any(board => playerdata.reasoninglist.Contains(board.Id) && Array.Exists(board.Clues, paper => paper.Clue == clue));

    /// <summary>The board of this chapter with this id; null if there is none.</summary>
    internal Board? Find(string id) => boards.GetValueOrDefault(id);

    /// <summary>Highlights the row of the board that leads to this clue. Returns false if the board isn't ready or there is none.</summary>
    internal bool GuideToBoard(string clue)
    {
        if (BoardLeadingTo(clue) is not { } board || RowOf(board) is not { isred: true }) return false;
        Home.Evidence.Hide();       // the evidence box covers the row
        Run(HighlightRow(board));
        return true;
    }

    /// <summary>The call that follows the solved board.</summary>
    public static string ClosingCall(Board board) => board.AfterUncalled != "" && !playerdata.phoneCall.Contains(board.Contact) ? board.AfterUncalled : board.After;

    static bool IsUnheard(string call) => call != "" && !playerdata.videotiplist.Contains(call) && Home.Remark?.CallId != call;
}
