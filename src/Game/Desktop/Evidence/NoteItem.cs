namespace Game;

/// <summary>
/// A clue in the evidence box. A click opens what it leads to, such as a picture. Dragging
/// it sideways, or holding it if it is a text, lifts it off, so that it can be dropped on a field.
/// </summary>
public sealed partial class NoteItem : Component, IClick, IPointerDown, IPointerUp, IBeginDrag, IEnter, IExit
{
    const float HoldTime = 0.8f, FilingTime = 1, ConfirmTime = 0.6f;

    readonly ItemBox box;
    readonly NotePanel panel;
    bool opensOnRelease;        // true while the player holds down a note that opens when it is released

    readonly ClueRow clue;
    internal ClueRow ClueRow => clue;
    public ClueRow data1 => clue;
    public string itemid => clue.ID.ToString();

    // Kinds of clues, as in the column "form".
    const int MapForm = 5, BackstageForm = 8, StreamForm = 9;

    /// <summary>The action that opens the clue, and its icon; null if the clue is a text, which can only be copied.</summary>
    (string Icon, Action Open)? OpenTarget => clue switch
    {
        _ when LeadsToPage => ("tool-browser", OpenPage),
        _ when Clue.IsPicture(clue) => ("picture", () => PictureDialog.Open(clue.image)),
        { form: MapForm } => ("pin", () => SurveilanceMap.Open(clue)),
        { form: StreamForm } => ("play", () => new LiveStream().Start()),
        { form: BackstageForm } => ("leave", () => Windows.OpenOrFocus(HoutaiPanel.Path)),
        _ => null,
    };

    /// <summary>True if the note is a link to a page of the browser.</summary>
    bool LeadsToPage => clue.link == 1;

    /// <summary>Opens the page in the browser. During a break-in no tool can be opened, so the note only pulses.</summary>
    void OpenPage()
    {
        var home = gameManager.homeScene;
        if (home is null || home.IsBreakInOpen)
        {
            Object.Pulse(1.02f);
            return;
        }
        var page = clue.image[1..];        // the table has "#" before the page
        home.OpenPage(page, asOwner: false);
    }

    // --- filing ------------------------------------------------------------------------------------------------

    /// <summary>True while the note shows the progress of its filing.</summary>
    bool IsArriving => progress.Active;

    /// <summary>Shows for a second how the note is filed, and then that it has been.</summary>
    void ShowFiling()
    {
        paper.Color = Theme.Danger.Mix(Theme.Raised, 0.65f);
        paper.ColorTo(Theme.Raised, FilingTime);
        progressLamp.FillAmount = 0;
        // The lamp fills slowly at first and at the end. Beside it, a number counts up evenly until ConfirmFiling stops it.
        var percent = 0;
        Repeat(first: 0.1f, every: 0.01f, CountUp);
        Tween.Value(Object, 0, 1, FilingTime, fill => progressLamp.FillAmount = fill).With(Eases.InOutCirc).Then(ConfirmFiling);

        void CountUp()
        {
            percent = Math.Min(percent + 1, 100);
            progressText.Content = $"{I18N.Say("^notedialog01")} {percent}%";
        }
    }

    void ConfirmFiling()
    {
        StopTimers();
        progressText.SetText("^notedialog02");
        Delay(ConfirmTime, () => progress.FadeTo(0, 0.1f).Then(EndFiling));
    }

    /// <summary>
    /// Called when the progress has faded out. Scrolls back to a note in the last
    /// section, because newer notes in the sections above may have pushed it out of view.
    /// </summary>
    void EndFiling()
    {
        progress.Active = false;
        var isInLastSection = clue.sign == NotePanel.LastSection;
        if (isInLastSection && !box.HasPointer) Delay(0.2f, ScrollToNote);
    }

    public void SetCenter() => ScrollToNote();
    void ScrollToNote() => panel.CenterOnItem(this);

    internal bool IsIn(NotePanel panel) => this.panel == panel;

    /// <summary>Removes the note when its clue is taken back.</summary>
    internal void Remove()
    {
        Object.Destroy();
        panel.HideEmptySections();
    }

    // --- opening -----------------------------------------------------------------------------------------------

    /// <summary>Shows a button over the note that opens it. Releasing the pointer there opens it, too.</summary>
    void ShowOpenButton()
    {
        opensOnRelease = true;
        openOverlay.Active = true;
        openOverlay.FadeTo(1, 0.2f);
    }

    void HideOpenButton() => openOverlay.FadeTo(0, 0.1f).Then(() => openOverlay.Active = false);

    void Open()
    {
        HideOpenButton();
        OpenTarget?.Open();
    }

    /// <summary>
    /// Removes the empty line with the progress when the box is opened again, but neither before nor
    /// after a drag: notes don't move while the player may be reaching for one.
    /// </summary>
    protected override void Enabled()
    {
        ShowBorder(isHovered: false);
        if (!box.KeepsNotesInPlace) foot.Active = HasFoot;
    }

    public void PointerEnter() => ShowBorder(isHovered: true);

    public void PointerExit()
    {
        ShowBorder(isHovered: false);
        if (openOverlay.Active) HideOpenButton();
    }

    // --- dragging ----------------------------------------------------------------------------------------------

    /// <summary>Shows the button "Open" if there is something to open. Any other note is lifted off if it is held.</summary>
    public void PointerDown(PointerEvent e)
    {
        if (OpenTarget is not null)
        {
            ShowOpenButton();
            return;
        }
        ShowHolding(isHeld: true);
        Delay(HoldTime, PickUp);
    }

    /// <summary>Explains dragging: a click is too short to lift the note off.</summary>
    public void Click(PointerEvent e)
    {
        if (OpenTarget is null) ReasonBubble.Show("^note_drag");
    }

    /// <summary>Opens the clue if the press has shown the button "Open", and the pointer is still on the note.</summary>
    public void PointerUp(PointerEvent e)
    {
        StopHolding();
        var isReleasedHere = !e.IsCancelled && Object.ScreenRect.Contains(e.Pixel.X, e.Pixel.Y);
        // This release also counts as a click, which brings the evidence box to the front.
        // Because of the delay, the clue's window opens only after that, and so in front of the box.
        if (opensOnRelease && isReleasedHere) Delay(seconds: 0, Open);
        opensOnRelease = false;
    }

    /// <summary>Dragging sideways lifts the note off, unless it is a link; dragging up and down scrolls the list.</summary>
    public void BeginDrag(PointerEvent e)
    {
        StopHolding();
        opensOnRelease = false;
        var pressedAt = e.Pixel;
        var movement = Stage.Current.Input.Pixel - pressedAt;
        var isSideways = Math.Abs(movement.X) > Math.Abs(movement.Y);
        if (!isSideways || LeadsToPage)
        {
            e.Bubbles = true;       // the list gets the drag
            return;
        }
        if (OpenTarget is not null) HideOpenButton();
        PickUp();
    }

    void StopHolding()
    {
        StopTimers(PickUp);
        ShowHolding(isHeld: false);
    }

    /// <summary>Lifts the note off. The box is hidden, so that the fields behind it can be reached.</summary>
    void PickUp()
    {
        ShowHolding(isHeld: false);
        if (Stage.Current.Input is { IsLocked: false, Held: true }) DragNoteItem.PickUp(this, box);
    }
}
