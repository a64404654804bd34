using Data;
using Engine;

namespace Game;

/// <summary>
/// One deduction board, over the whole screen: the evidence, the questions one after the other, the verdict.
/// Solved questions stay solved, also when the player leaves in between; and on a page that is begun the cards lie where they lay.
/// </summary>
public sealed partial class ReasoningPanel : Component, IClick, IKey
{
    Board board = null!;
    readonly List<ReasoningItem> reasoningItems = [];
    readonly Takeover takeover = new() { Music = Tracks.Tense, HoldsCalls = true, StopsClocks = true };
    ReasoningMiddle reasoningMiddle = null!;

    /// <summary>The verdict is shown and the board waits for the finishing click.</summary>
    bool isover;

    public string id => board.Id;

    static HomeScene Home => gameManager.homeScene!;

    /// <summary>Puts the board on the table; calls wait meanwhile.</summary>
    internal static ReasoningPanel Open(Board board, SceneObject over)
    {
        var panel = Look(board);
        over.Add(panel);
        return panel;
    }

    protected override void Created()
    {
        Object.With(takeover);
        gameManager.DelDrag();
        Run(Show());
    }

    Routine Show()
    {
        // The large pictures are made in the dark, where nobody sees a halt.
        var table = Object.Children.Where(part => part.Active && part != img_bkmask.Object).ToArray();
        foreach (var part in table) part.Active = false;
        Object.Alpha = 0;
        yield return Object.FadeTo(1, 0.2f);
        foreach (var part in table) part.Active = true;
        yield return 0.3f;
        Paper.Play("lamp");
        img_bkmask.Object.FadeTo(0, 0.5f).Then(() => img_bkmask.Object.Active = false);
        toppanel.FadeTo(1, 0.2f).After(0.5f);
        bottompanel.FadeTo(1, 0.2f).After(0.5f);
        yield return 1;
        foreach (var item in reasoningItems) item.Deal();
        yield return 1.5f;
        if (MissingClues > 0) yield break;
        btn_begin.Object.Active = true;
        btn_begin.Object.FadeTo(1, 0.5f);
    }

    /// <summary>How many pieces the player has yet to find.</summary>
    internal int MissingClues => gameManager.isbug ? 0 : board.Clues.Count(clue => !Clue.Owned(clue.Clue));

    void Begin()
    {
        btn_begin.Object.Active = false;
        foreach (var item in reasoningItems) item.MoveAside();
        Paper.Play("paper");
        foreach (var part in new[] { img_title, faces }) part.FadeTo(0, 0.3f).Then(() => part.Active = false);
        reasoningMiddle.Object.Active = true;
        reasoningMiddle.Begin();
    }

    /// <summary>An answer was wrong.</summary>
    public void ShowMistake() => reasoningMiddle.SetTopContent(board.Wrong, board.WrongClip);

    /// <summary>The last page is solved: the verdict. False, and a word, while something is not right.</summary>
    public bool GetResult()
    {
        gameManager.soundManager.PlaySound(Sounds.BoardSolved);
        if (!reasoningMiddle.IsAllRight())
        {
            ShowMistake();
            return false;
        }
        while (PutPapersAway()) { }
        foreach (var item in reasoningItems) item.FadeAway();
        Run(ShowAllResult());
        return true;
    }

    Routine ShowAllResult()
    {
        btn_exit.Object.Active = false;
        SaveSolved();
        Run(Image.Prepare(img_result));
        yield return 0.7f;
        reasoningMiddle.Object.FadeTo(0, 0.3f);
        yield return 0.3f;
        reasoningMiddle.Object.Active = false;
        img_result.Active = true;
        img_result.FadeTo(1, 0.3f);
        img_result.ScaleTo(1, 0.3f);
        yield return 0.3f;
        if (board.SolvedClip >= 0) gameManager.soundManager.PlayEvent(Chapter.Current.Code, board.SolvedClip);
        Delay(0.4f, () => portraits.ForEach(photo => photo.Reveal(1)));
        yield return txt_result.Object.FadeTo(1, 0.3f);
        yield return 1.5f;      // whoever still clicks has read nothing yet
        isover = true;
        txt_continue.Object.FadeTo(1, 0.5f);
    }

    /// <summary>From here on the board is solved, whatever happens to the game, and somebody rings when it has gone.</summary>
    void SaveSolved()
    {
        foreach (var list in new[] { playerdata.canweizhuangcondition, playerdata.reasoninglist })
            if (!list.Contains(id)) list.Add(id);
        playerdata.boardpages.Remove(id);
        Home.ShowVideoTip(ReasoningManager.Closing(board));
        gameManager.saveManager.SavePlayerData();
    }

    void IClick.Click(PointerEvent e) => TryContinue();

    /// <summary>What was found out has been read, and any press leads on.</summary>
    bool TryContinue()
    {
        if (!isover) return reasoningMiddle.TryContinue();
        Run(ReasoningOver());
        return true;
    }

    Routine ReasoningOver()
    {
        isover = false;
        Home.eventsystem.Off(this);
        img_bklight.Active = true;
        yield return img_bklight.ScaleTo(5, 1.5f).With(Eases.OutQuart);
        foreach (var part in Object.Children) part.Active = part == img_bklight;        // the light alone fades
        gameManager.soundManager.Stop();
        Home.goalDialog.CompeleteOneItem(board.Goal);
        yield return Close(1.2f);
    }

    /// <summary>Escape puts the papers away, then the board. Enter does what the lit button does. Nothing behind the board hears of any key.</summary>
    bool IKey.Takes(Key key) => true;

    void IKey.KeyDown(Key key)
    {
        if (!isover && key == Key.Escape)
        {
            if (!PutPapersAway()) btn_exit.Press();
        }
        else if (!TryContinue() && key == Key.Enter) reasoningMiddle.Confirm();
    }

    // --- reading -----------------------------------------------------------------------------------------------

    IEnumerable<ProofSheet> OpenPapers => showpanel.Children.Select(o => o.Get<ProofSheet>()).OfType<ProofSheet>().Where(sheet => sheet.Object.TakesPointer);

    /// <summary>Lays the source of a clue on its side of the table. What lay there goes, and its neighbours slide under it.</summary>
    internal void ShowPapersOf(ReasoningItem item)
    {
        if (OpenPapers.FirstOrDefault(sheet => sheet.Item.Side == item.Side) is { } before) PutAway(before);
        Paper.Play("paper");
        item.HideWhileRead();
        var others = reasoningItems.FindAll(other => other.Side == item.Side && other != item);
        for (var i = 0; i < others.Count; i++) others[i].Fold(others.Count - 1 - i);
        showpanel.Add(ProofSheet.Make(item, this, others.Count * ReasoningItem.FoldedDistance));
        MakeRoomForPapers();
    }

    internal void PutAway(ProofSheet sheet)
    {
        sheet.PutAway();
        foreach (var item in reasoningItems) if (item.Side == sheet.Item.Side) item.ReturnToPlace();
        MakeRoomForPapers();
    }

    void MakeRoomForPapers() => reasoningMiddle.MakeRoomForPapers(OpenPapers.Any(sheet => sheet.Item.Side < 0), OpenPapers.Any(sheet => sheet.Item.Side > 0));

    /// <summary>First what was brought near. False when nothing was being read.</summary>
    bool PutPapersAway()
    {
        if (showpanel.GetBelow<NearPhoto>().LastOrDefault(photo => photo.Object.TakesPointer) is { } near)
        {
            near.PutAway();
            return true;
        }
        var papers = OpenPapers.ToArray();
        foreach (var paper in papers) PutAway(paper);
        return papers.Length > 0;
    }

    /// <summary>Back to the desk. What is solved stays solved.</summary>
    internal void Leave()
    {
        StopRoutines();     // it may still be opening
        reasoningMiddle.StopRoutines();     // nor is a verdict given that nobody sees: it comes when the board is opened again
        gameManager.soundManager.Stop();
        Paper.Play("paper");
        Home.eventsystem.Off(this);
        Home.notebook.HideAll();        // the question, and the way back here, would lie under it
        Run(Close(0.4f));
    }

    Routine Close(float time)
    {
        takeover.Music = null;
        yield return Object.FadeTo(0, time);
        Home.eventsystem.On = true;
        if (reasoningMiddle.HasOpenPage) Object.Active = false; else Object.Destroy();
    }

    /// <summary>The player comes back to a page that was begun.</summary>
    internal void Reopen()
    {
        gameManager.DelDrag();
        Object.Active = true;
        Object.ToFront();
        takeover.Music = Tracks.Tense;
        Paper.Play("lamp");
        Object.FadeTo(1, 0.3f);
    }
}
