namespace Game;

/// <summary>The page "choose": the player pins one or several answers.</summary>
sealed class ReasonToggleGroupItem : ReasoningStep
{
    const float HeadingGap = 14;

    readonly List<ReasonToggle> toggles;

    public override bool IsReady => toggles.Exists(toggle => toggle.IsOn);
    public override bool IsRight => toggles.TrueForAll(toggle => toggle.IsOn == toggle.IsTrue);
    protected override bool ClearsMistakes => Content.Mistake is not (BoardMistake.Stays or BoardMistake.All);
    protected override string ActionWord => "chosen";

    /// <summary>Says how many answers are right, unless too few are chosen: each could then be tested alone.</summary>
    public override string Progress
    {
        get
        {
            var chosen = toggles.Count(toggle => toggle.IsOn);
            var all = toggles.Count(toggle => toggle.IsTrue);
            var right = toggles.Count(toggle => toggle is { IsOn: true, IsTrue: true });
            if (chosen < all) return I18N.JoinSentences(I18N.Say("^board_toofew", $"{all}"), DescribeAllTogether(all));
            if (chosen > all && all > 1) return I18N.JoinSentences(I18N.Say("^board_toomany"), DescribeCount(right, all));
            return DescribeProgress(right, all);
        }
    }

    /// <summary>True if one answer is right: choosing another one then replaces the first.</summary>
    bool HasOneAnswer => Content.Pieces.Count(piece => piece.Right) == 1;
    protected override string Hint => HasOneAnswer ? "" : "^board_several";

    internal ReasonToggleGroupItem(BoardPage content, ReasoningMiddle sheet) : base(content, sheet)
    {
        var group = HasOneAnswer ? new ToggleGroup() : null;
        toggles = [.. content.Pieces.Select(piece => new ReasonToggle(piece.Text, piece.Right, group, Changed))];
        LayOut(toggles.Select(toggle => toggle.Object));
    }

    void Changed(ReasonToggle toggle)
    {
        Paper.Play(toggle.IsOn ? "pin" : "unpin");
        UpdateThread(toggle);
        sheet.Refresh();
    }

    void UpdateThread(ReasonToggle toggle)
    {
        toggle.Yarn?.Object.Destroy();
        toggle.Yarn = null;
        if (!toggle.IsOn) return;
        toggle.Yarn = sheet.Tie(QuestionTack, toggle.ThreadTack, bend: 14);
        toggle.Yarn.Extend();
    }

    public override void ShowRed() => ShowMistake(PlayWrongAnswer);

    /// <summary>When the chosen answers are deselected after a mistake: never, or before or after they flash.</summary>
    enum Clearing { Never, BeforeFlash, AfterFlash }

    /// <summary>Flashes the chosen answers red, and deselects them before or after that, as the board wants it.</summary>
    Routine PlayWrongAnswer()
    {
        var (clearing, flashSeconds, turns) = Content.Mistake switch
        {
            BoardMistake.Stays => (Clearing.Never, 0.3f, 6),
            BoardMistake.All => (Clearing.Never, 0.2f, 6),
            BoardMistake.Drops => (Clearing.BeforeFlash, 0.3f, 6),
            BoardMistake.Clears => (Clearing.AfterFlash, 0.2f, 6),
            BoardMistake.Wipes => (Clearing.AfterFlash, 0.2f, 4),
            BoardMistake.Locks => (Clearing.AfterFlash, 1, 1),
        };
        var flashesAll = Content.Mistake == BoardMistake.All;
        var blocksClicks = Content.Mistake == BoardMistake.Locks;
        var flashing = toggles.FindAll(toggle => toggle.IsOn || flashesAll);
        if (clearing == Clearing.BeforeFlash) Clear(flashing);
        if (blocksClicks) Home.Input.Lock(this);
        yield return Paper.Flash(red => flashing.ForEach(toggle => toggle.ShowRed(red)), flashSeconds, turns);
        if (blocksClicks) Home.Input.Unlock(this);
        if (clearing == Clearing.AfterFlash) Clear(flashing);
    }

    /// <summary>Removes the tacks and threads of these answers.</summary>
    void Clear(List<ReasonToggle> answers)
    {
        foreach (var toggle in answers)
        {
            toggle.Deselect();
            UpdateThread(toggle);
        }
        Paper.Play("unpin");
    }

    /// <summary>Keeps only the right answers. If they are the headings of the next page, they move to its places.</summary>
    public override Routine ShowRight()
    {
        StopRoutines();     // the last answer may still be flashing
        foreach (var toggle in toggles)
        {
            if (toggle.IsOn) toggle.ShowRight();
            else toggle.Object.FadeTo(0, 0.25f);
        }
        yield return 0.7f;
        var headingsOfNextPage = sheet.NextPage?.Places ?? [];
        var becomeHeadings = toggles.FindAll(toggle => toggle.IsOn && headingsOfNextPage.Contains(toggle.Text));
        if (becomeHeadings.Count > 1) yield return MoveIntoHeadings(becomeHeadings);     // a single one is wide enough already
        var hasPhotosToCompare = Content.Overlay.Length == 2;
        if (hasPhotosToCompare) yield return ComparePhotos();
    }

    /// <summary>Replaces the answers by the page's two photographs, and compares these.</summary>
    Routine ComparePhotos()
    {
        foreach (var toggle in toggles)
        {
            toggle.Object.FadeTo(0, 0.25f);
            toggle.Yarn?.Object.FadeTo(0, 0.25f);
        }
        var overlay = new Overlay(Content.Overlay);
        sheet.Object.Add(overlay.At(0, -50));
        overlay.Object.With(new LayoutIgnored());
        yield return overlay.Compare();
    }

    /// <summary>Moves the right answers to the places where the next page shows them as headings.</summary>
    Routine MoveIntoHeadings(List<ReasonToggle> headings)
    {
        Object.Get<LayoutGroup>()!.Frozen = true;
        Paper.Play("paper");
        var headingWidth = (Object.Width - HeadingGap) / headings.Count;
        var pageCenter = Object.Width / 2;
        var top = toggles[0].Object.Y - 20;
        for (var i = 0; i < headings.Count; i++)
        {
            var strip = headings[i].Object;
            headings[i].Yarn?.Object.FadeTo(0, 0.2f);
            var stepsFromMiddle = i - (headings.Count - 1) / 2f;
            var x = pageCenter + stepsFromMiddle * (headingWidth + HeadingGap);
            strip.MoveTo(x, top, 0.7f).With(Eases.InOutQuad);
            strip.SizeTo(headingWidth, strip.Height, 0.7f);
        }
        yield return 1;
    }
}

/// <summary>An answer on a strip of paper that can be chosen.</summary>
sealed class ReasonToggle : Component, IEnter, IExit
{
    static readonly SKColor underPointer = new(0xFFFFFDF7), chosen = new(0xFFFFF6DF), wrong = new(0xFFF3C9C0);

    readonly Toggle toggle;
    readonly Panel paper = Paper.Sheet(Paper.Strip, shadow: 5, radius: 2);
    readonly Text words;
    bool hovered;

    public string Text { get; }
    public bool IsTrue { get; }
    public bool IsOn => toggle.On;
    /// <summary>The tack on the answer's left. While the answer is chosen, a thread ties it to the question.</summary>
    public Tack ThreadTack { get; } = new();
    public Yarn? Yarn { get; set; }

    /// <param name="group">If not null, only one answer of the group can be chosen.</param>
    internal ReasonToggle(string text, bool isTrue, ToggleGroup? group, Action<ReasonToggle> changed)
    {
        Text = text;
        IsTrue = isTrue;
        words = Paper.Paragraph(text);
        toggle = new Toggle { Group = group, ShowState = _ => RefreshLook() };
        toggle.Changed += _ => changed(this);
        ThreadTack.Object.With(new LayoutIgnored());
        var layout = new LayoutGroup { Stretches = true, Left = 48, Right = 24, Top = 15, Bottom = 15 };
        this.Name("answer").Object.With(paper).With(toggle).With(layout).WithChildren(words, ThreadTack.FromLeft(17));
    }

    /// <summary>Sets the colours for the current state.</summary>
    void RefreshLook()
    {
        var plain = hovered ? underPointer : Paper.Strip;
        paper.Color = IsOn ? chosen : plain;
        paper.Border = IsOn ? Paper.Soft : Paper.Edge;
        ThreadTack.Stuck = IsOn;
        words.Color = Paper.Ink;      // red after a mistake
    }

    public void PointerEnter() { hovered = true; RefreshLook(); }
    public void PointerExit() { hovered = false; RefreshLook(); }

    public void ShowRed(bool red)
    {
        if (!red)
        {
            RefreshLook();
            return;
        }
        paper.Color = wrong;
        paper.Border = words.Color = Paper.Red;
    }

    /// <summary>Removes the choice without calling the change handler.</summary>
    public void Deselect() => toggle.SetSilently(false);

    public void ShowRight()
    {
        RefreshLook();
        toggle.Interactable = false;
        paper.Border = Paper.Blue;
        Object.ScaleTo(1.02f, 0.12f).Then(() => Object.ScaleTo(1, 0.2f));
    }
}
