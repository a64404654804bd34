using Data;
using Engine;

namespace Game;

/// <summary>The deduction boards of the chapter on this desktop. Goal rows open them here.</summary>
public sealed class ReasoningManager : Component
{
    readonly Dictionary<string, Board> boards = [];

    Running? pendingOpening;     // the player wants a board, and somebody speaks

    static HomeScene Home => gameManager.homeScene!;

    /// <summary>The board on screen, else null.</summary>
    public ReasoningPanel? open { get => field is { Alive: true, Object.Active: true } ? field : null; private set; }

    protected override void Created()
    {
        gameManager.reasoningManager = this;
        foreach (var id in Chapter.Current.Row.need_reason.Ids())
            if (WindowFile.Exists<Board>(Resources.Root, id)) boards[id] = WindowFile.Read<Board>(Resources.Root, id);
            else Log.Write($"board {id} does not exist");
    }

    /// <summary>Opens a board from its goal's row, as soon as nobody speaks.</summary>
    /// <param name="isover">All clues of the goal are there: the call that introduces the board comes first, if the player has not heard it.</param>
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
        else if (comesFirst) foreach (var window in Windows.HoldingCalls) window.Object.Nod(1.02f);
        else
        {
            var left = Home.Object.Children.Select(o => o.Get<ReasoningPanel>()).FirstOrDefault(left => left?.id == id);
            if (left is { MissingClues: > 0 }) { left.Object.Destroy(); left = null; }       // one of its papers has been taken back
            left?.Reopen();
            open = left ?? ReasoningPanel.Open(board, Home.Object);
        }
        if (Home.Remark is { } remark && remark.Call == board.Before) remark.End(isUnderstood: true);
        playerdata.unread.Remove(Talks.Find(board.Before)?.Summary ?? "");
    }

    /// <summary>The goal has all its clues: the call that introduces the board comes, if its last clue has not brought it.</summary>
    public void ShowReasonPreVideo(string id)
    {
        if (!boards.TryGetValue(id, out var board) || !IsUnheard(board.Before)) return;
        Home.CallSoon(board.Before);
    }

    /// <summary>The goal has lost a clue again: nobody introduces its board yet.</summary>
    internal void WithdrawPreVideo(string id)
    {
        if (boards.TryGetValue(id, out var board)) Home.due.Forget(board.Before);
    }

    /// <summary>A call is over. If it has introduced a board, its row asks to be opened, as soon as it can be seen, unless the player has done so already.</summary>
    public void Introduce(string call)
    {
        // Calls without a number introduce nothing, such as a word on a failure.
        if (pendingOpening is null && call != "" && boards.Values.FirstOrDefault(board => board.Before == call) is { } board) Run(HighlightRow(board));
    }

    /// <summary>The board that the call introduces opens after it; any other only lights up: nothing opens long after a press. What follows from the call comes first. If that is a film or a contest, or the player has turned to something else, the board waits.</summary>
    Routine OpenAfterCall(Board board, bool isOver, bool isIntroduced)
    {
        var front = Windows.Front;
        yield return Until(() => !Home.isshowvideo && !Home.Evidence.IsFiling);
        pendingOpening = null;
        if (!isIntroduced || Home.IsTaken || Windows.Front != front) { yield return HighlightRow(board); yield break; }
        ShowReasoningPanel(board.Id, isOver);
    }

    Routine HighlightRow(Board board)
    {
        yield return Until(() => open is not null || !Home.IsTaken && !Home.CallsAreHeld && Home.Evidence is { isshow: false, Shown: 0 });
        if (open is null && RowOf(board) is { isred: true } row) row.AddHighLight();
    }

    static GoalItem? RowOf(Board board) => Home.goalDialog.goalitemlist.GetValueOrDefault(board.Goal);

    /// <summary>The board that has to be solved before somebody tells this; null when there is none.</summary>
    internal Board? BoardBefore(string clue) =>
        boards.Values.FirstOrDefault(board => !playerdata.reasoninglist.Contains(board.Id) && Talks.Find(board.After)?.After?.Any(follows => follows.Kind == Outcome.Clues && follows.Value.Ids().Contains(clue)) == true);

    /// <summary>A solved board rests on it.</summary>
    internal bool IsProof(string clue) => boards.Values.Any(board => playerdata.reasoninglist.Contains(board.Id) && Array.Exists(board.Clues, paper => paper.Clue == clue));

    /// <summary>A board of this chapter.</summary>
    internal Board? Find(string id) => boards.GetValueOrDefault(id);

    /// <summary>Leads whoever needs this to its board. False when that isn't ready, or there is none.</summary>
    internal bool LeadTo(string clue)
    {
        if (BoardBefore(clue) is not { } board || RowOf(board) is not { isred: true }) return false;
        Home.Evidence.Hide();       // its row lies under the notes
        Run(HighlightRow(board));
        return true;
    }

    /// <summary>The call that follows a solved board.</summary>
    public static string Closing(Board board) => board.AfterUncalled != "" && !playerdata.phoneCall.Contains(board.Contact) ? board.AfterUncalled : board.After;

    static bool IsUnheard(string call) => call != "" && !playerdata.videotiplist.Contains(call) && Home.Remark?.Call != call;
}
