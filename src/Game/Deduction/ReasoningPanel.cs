namespace Game;

/// <summary>
/// A deduction board over the whole screen: the evidence, the questions one after the other, the verdict.
/// Solved pages are saved. A page that was begun keeps its pieces in place while the desktop is open.
/// </summary>
public sealed partial class ReasoningPanel : Component, IClick, IKey
{
    readonly Board board;
    readonly List<ReasoningItem> reasoningItems = [];
    readonly Takeover takeover = new() { Music = Tracks.Tense, DelaysCalls = true, PausesClocks = true };
    readonly ReasoningMiddle reasoningMiddle;

    /// <summary>True once the player has had time to read the verdict. The next click or key then closes the board.</summary>
    bool anyPressCloses;

    public string id => board.Id;

    protected override void Created()
    {
        Object.With(takeover);
        gameManager.CancelDrag();      // a note that the player is dragging on the desktop goes back
        Run(Show());
    }

    /// <summary>Switches the lamp on and deals the evidence.</summary>
    Routine Show()
    {
        // The large pictures are prepared while the screen is dark, so that no delay is visible.
        var tableParts = Object.Children.Where(part => part.Active && part != blackout.Object).ToArray();
        foreach (var part in tableParts) part.Active = false;
        Object.Alpha = 0;
        yield return Object.FadeTo(1, 0.2f);
        foreach (var part in tableParts) part.Active = true;
        yield return 0.3f;
        Paper.Play("lamp");
        blackout.Object.FadeTo(0, 0.5f).Then(() => blackout.Object.Active = false);
        missingNotice.FadeTo(1, 0.2f).After(0.5f);
        buttons.FadeTo(1, 0.2f).After(0.5f);
        yield return 1;
        foreach (var item in reasoningItems) item.Deal();
        yield return 1.5f;
        if (MissingClues > 0) yield break;
        beginButton.Object.Active = true;
        beginButton.Object.FadeIn(0.5f);
    }

    /// <summary>Number of clues that the player hasn't found yet.</summary>
    internal int MissingClues => gameManager.IsTestMode ? 0 : board.Clues.Count(clue => !Clue.IsOwned(clue.Clue));

    void Begin()
    {
        beginButton.Object.Active = false;
        foreach (var item in reasoningItems) item.MoveAside();
        Paper.Play("paper");
        FadeOut(questionSheet);
        FadeOut(faces);
        reasoningMiddle.Object.Active = true;
        reasoningMiddle.Begin();

        static void FadeOut(SceneObject part) => part.FadeTo(0, 0.3f).Then(() => part.Active = false);
    }

    public void ShowMistake() => reasoningMiddle.SetTopContent(board.Wrong, board.WrongClip);

    /// <summary>Shows the verdict. If a page isn't solved yet, shows a message and returns false.</summary>
    public bool GetResult()
    {
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        if (!reasoningMiddle.IsAllRight())
        {
            ShowMistake();
            return false;
        }
        while (TryPutPapersAway()) { }      // first the enlarged pictures, then the papers
        foreach (var item in reasoningItems) item.FadeAway();
        Run(ShowVerdict());
        return true;
    }

    Routine ShowVerdict()
    {
        leaveButton.Object.Active = false;
        SaveSolved();
        Run(Image.Prepare(verdict));        // renders its pictures before it appears
        yield return 0.7f;
        reasoningMiddle.Object.FadeTo(0, 0.3f);
        yield return 0.3f;
        reasoningMiddle.Object.Active = false;
        verdict.Active = true;
        verdict.FadeIn(0.3f);
        verdict.Scale = new(1, 0);      // flat, so that it unfolds
        verdict.ScaleTo(1, 0.3f);
        yield return 0.3f;
        if (board.SolvedClip >= 0) gameManager.soundManager.PlayEvent(Chapter.Current.Code, board.SolvedClip);
        Delay(0.4f, () => portraits.ForEach(photo => photo.Reveal(1)));
        yield return verdictText.Object.FadeTo(1, 0.3f);
        yield return 1.5f;      // ignores clicks until the player has had time to read
        anyPressCloses = true;
        continueHint.Object.FadeTo(1, 0.5f);
    }

    /// <summary>Saves the board as solved and queues its call, so that quitting during the verdict loses neither.</summary>
    void SaveSolved()
    {
        AddIdTo(playerdata.reasoninglist);      // the solved boards
        AddIdTo(playerdata.canweizhuangcondition);      // some disguises and telephone contacts need a solved board
        playerdata.boardpages.Remove(id);
        Home.ShowVideoTip(ReasoningManager.ClosingCall(board));
        gameManager.saveManager.SavePlayerData();

        void AddIdTo(List<string> list)
        {
            if (!list.Contains(id)) list.Add(id);
        }
    }

    /// <summary>Closes the board after the verdict, or turns from a solved page to the next one.</summary>
    void IClick.Click(PointerEvent e)
    {
        if (anyPressCloses) Run(EndWithLight());
        else reasoningMiddle.TryLeaveSolvedPage();
    }

    /// <summary>Covers the board with light, answers the question on the desktop, and closes the board.</summary>
    Routine EndWithLight()
    {
        anyPressCloses = false;
        Home.Input.Lock(this);
        closingLight.Active = true;
        yield return closingLight.ScaleTo(5, 1.5f).With(Eases.OutQuart);
        foreach (var part in Object.Children) part.Active = part == closingLight;        // only the light remains, and fades
        gameManager.soundManager.Stop();
        Home.QuestionPanel.RefreshQuestion(board.Goal);
        yield return Close(1.2f);
    }

    /// <summary>Takes all keys, so that none reaches the desktop.</summary>
    bool IKey.Takes(Key key) => true;

    void IKey.KeyDown(Key key)
    {
        if (anyPressCloses) Run(EndWithLight());
        else if (key == Key.Escape)
        {
            if (!TryPutPapersAway()) leaveButton.Press();
        }
        else if (!reasoningMiddle.TryLeaveSolvedPage() && key == Key.Enter) reasoningMiddle.Confirm();
    }

    // --- reading -----------------------------------------------------------------------------------------------

    /// <summary>The enlarged papers, without those that are sliding out.</summary>
    IEnumerable<ProofSheet> OpenPapers =>
        showpanel.Children.Select(o => o.Get<ProofSheet>()).OfType<ProofSheet>().Where(sheet => sheet.IsOpen);

    /// <summary>Opens the papers of a clue on its side of the table. The other clues there shrink to a stack of labels.</summary>
    internal void ShowPapersOf(ReasoningItem item)
    {
        var openedBefore = OpenPapers.FirstOrDefault(sheet => sheet.Item.Side == item.Side);
        if (openedBefore is not null) PutAway(openedBefore);
        Paper.Play("paper");
        item.HideWhileRead();
        var others = reasoningItems.FindAll(other => other.Side == item.Side && other != item);
        // The label of the first is on top of the stack, that of the last at the bottom.
        for (var i = 0; i < others.Count; i++) others[i].Fold(labelsBelow: others.Count - 1 - i);
        var stackHeight = others.Count * ReasoningItem.FoldedDistance;
        showpanel.Add(new ProofSheet(item, this, foldedHeight: stackHeight));
        MakeRoomForPapers();
    }

    /// <summary>Closes the enlarged papers, and returns the evidence on their side to its place.</summary>
    internal void PutAway(ProofSheet sheet)
    {
        sheet.SlideOut();
        foreach (var item in reasoningItems.Where(item => item.Side == sheet.Item.Side)) item.ReturnToPlace();
        MakeRoomForPapers();
    }

    void MakeRoomForPapers()
    {
        var isReadingLeft = OpenPapers.Any(sheet => sheet.Item.Side < 0);
        var isReadingRight = OpenPapers.Any(sheet => sheet.Item.Side > 0);
        reasoningMiddle.MakeRoomForPapers(isReadingLeft, isReadingRight);
    }

    /// <summary>Puts away the enlarged picture or else the open papers. Returns false if nothing was open.</summary>
    bool TryPutPapersAway()
    {
        var enlargedPicture = showpanel.GetBelow<NearPhoto>().LastOrDefault(photo => photo.IsOpen);
        if (enlargedPicture is not null)
        {
            enlargedPicture.PutAway();
            return true;
        }
        var papers = OpenPapers.ToArray();
        foreach (var paper in papers) PutAway(paper);
        return papers.Length > 0;
    }

    /// <summary>Closes the board and returns to the desktop. Solved pages stay solved.</summary>
    internal void Leave()
    {
        StopRoutines();     // the board may still be opening
        reasoningMiddle.StopRoutines();     // a verdict that was about to appear is shown when the board is opened again
        gameManager.soundManager.Stop();
        Paper.Play("paper");
        Home.Input.Lock(this);
        Home.CaseEvidence.HideAll();        // the evidence box would cover the question's row
        Run(Close(0.4f));
    }

    Routine Close(float time)
    {
        takeover.Music = null;      // the music of the desktop returns
        yield return Object.FadeTo(0, time);
        Home.Input.Unlock(this);
        // A page that was begun keeps its pieces in place.
        if (reasoningMiddle.HasOpenPage) Object.Active = false; else Object.Destroy();
    }

    /// <summary>Shows the board again with the page that was begun.</summary>
    internal void Reopen()
    {
        gameManager.CancelDrag();      // a note that the player is dragging on the desktop goes back
        Object.Active = true;
        Object.ToFront();
        takeover.Music = Tracks.Tense;
        Paper.Play("lamp");
        Object.FadeTo(1, 0.3f);
    }
}
