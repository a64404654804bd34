namespace Game;

/// <summary>
/// The evidence box: a note for each clue that the player owns, filed by person. <see cref="Give"/> gives the player clues.
/// </summary>
public sealed partial class ItemBox : Component, IClickWithin, IArranges
{
    internal const float SlideTime = 0.5f;
    const float HiddenX = 1000, MailDelay = 5, FilingPause = 0.5f;

    readonly Dictionary<string, NoteItem> notes = [];
    readonly List<NoteTab> tabs = [];

    /// <summary>Number of groups of clues that are being filed: each call of <see cref="Give"/> starts one.</summary>
    int groupsBeingFiled;

    /// <summary>True while new clues are being filed.</summary>
    internal bool IsFiling => groupsBeingFiled > 0;

    /// <summary>True when the notes of the save have been restored. Clues that are filed later are new.</summary>
    internal bool IsRestored { get; private set; }

    /// <summary>True for the box of the live show and the hunt, which have their own clues.</summary>
    internal bool IsForLiveRoom { get; set; }
    public bool iszhibojianitembox => IsForLiveRoom;

    /// <summary>Raised when a new clue has been filed.</summary>
    internal event Action<string>? ClueFiled;

    /// <summary>True if the player has opened the box. It also slides in for a new clue.</summary>
    internal bool IsOpenedByPlayer { get; private set; }
    public bool isshow => IsOpenedByPlayer;

    /// <summary>True if the box is open, also if it has opened by itself; false as soon as it begins to slide away.</summary>
    internal bool IsOpen { get; private set; }

    /// <summary>True while a person's notes slide in. Until they have arrived, no other person can be chosen.</summary>
    internal bool AreNotesSliding { get; set; }
    public bool iscanchangetab => !AreNotesSliding;

    /// <summary>Notes by clue id.</summary>
    internal IReadOnlyDictionary<string, NoteItem> Notes => notes;
    public IReadOnlyDictionary<string, NoteItem> noteitemlist => notes;

    /// <summary>Tabs of the people, in the order in which they appeared.</summary>
    internal IReadOnlyList<NoteTab> Tabs => tabs;
    public IReadOnlyList<NoteTab> alltablist => tabs;

    /// <summary>The note that was filed last.</summary>
    internal NoteItem? Newest { get => field.IfAlive(); private set; }

    // --- new clues ---------------------------------------------------------------------------------------------

    /// <summary>Gives the player a clue, unless it is owned.</summary>
    public void AddNewItem(string id, bool isneedhighlight = false)
    {
        if (!Clue.IsOwned(id)) Give([id], isneedhighlight);
    }
    public void AddNewItems(string[] ids, bool isneedhighlight = false) => Give(ids, isneedhighlight);

    /// <summary>
    /// Gives the player clues. Owned ones stay as they are. Saves the clues
    /// at once, so that quitting doesn't lose them; then shows how they are filed.
    /// </summary>
    /// <param name="isRaised">True to show the box above an enlarged page, which would cover it.</param>
    internal void Give(string[] ids, bool isRaised = false)
    {
        if (isRaised) Object.Layer = ZOrder.Evidence;
        groupsBeingFiled++;     // until FileNotes is over
        var newClues = ids.Where(id => !Clue.IsOwned(id) && Clue.Row(id) is not null).Distinct().ToArray();
        foreach (var id in newClues) Record(Clue.Row(id)!);
        // A pending call may have been about to bring a clue that the player owns now.
        gameManager.homeScene?.PendingConsequences.CancelClues(Clue.IsOwned);
        if (newClues.Length > 0) gameManager.saveManager.SavePlayerData();
        SlideInFor(clue: ids[0]);
        Run(FileNotes(newClues, isRaised));
    }

    /// <summary>Adds the clue to the save and triggers its consequences.</summary>
    void Record(ClueRow clue)
    {
        var owned = Clue.IsOfLiveRoom(clue) ? Clue.OwnedInLiveRoom : playerdata.itemlist;
        owned.Add(clue.ID.ToString());
        Consequences.Do(Consequences.For(clue));
        gameManager.homeScene?.PendingConsequences.Schedule(MailDelay, Consequences.MailsFor(clue));
    }

    /// <summary>
    /// Files a note for each new clue as soon as the box has slid in. Unless the player has opened the
    /// box, the next press elsewhere closes it. The player can go on meanwhile and take more clues.
    /// </summary>
    /// <param name="isRaised">True if the box lies above an enlarged page until the notes are filed.</param>
    Routine FileNotes(string[] newClues, bool isRaised)
    {
        const float almostOpenX = Breadth / 10;     // the box slides in from the right until its x is 0
        var isStillSlidingIn = drawer.X > almostOpenX;
        if (isStillSlidingIn || MovingClue.IsAnyMoving) yield return SlideTime;
        gameManager.soundManager.PlaySound(Sounds.ClueArrives);
        foreach (var id in newClues)
        {
            if (!Clue.IsOwned(id)) continue;      // taken back meanwhile
            AddItem(id, isNew: true);
            yield return FilingPause;
        }
        if (isRaised) Object.Layer = null;
        yield return FilingPause;
        groupsBeingFiled--;     // Give has counted these clues as a group
        StayOpenForLiveRoom();
        ShowQuestionsAfterFirstClue();
        if (CanSlideAway) yield return SlideAwayAfterPress();
    }

    /// <summary>
    /// Shows the box when a clue is taken. Unless the player has opened it, it slides in with the notes of the clue's person.
    /// </summary>
    void SlideInFor(string clue)
    {
        if (IsOpenedByPlayer)
        {
            // In full view it stays behind the window with the clue, so that Escape still closes that window first.
            var isCovered = Windows.AnyInFrontOf(Object, drawer.ScreenRect);
            if (isCovered) Front();
            return;
        }
        Front();
        emptyNotice.Active = false;
        var person = Clue.Row(clue) is { } row ? Clue.PersonOf(row) : "";
        FindTab(person)?.Select(atOnce: true);
        SlideIn();
    }

    /// <summary>
    /// Keeps the box of the live show and the hunt open, as if the player had opened it, unless
    /// it was closed meanwhile. A clock runs there, and opening the box again would take time.
    /// </summary>
    void StayOpenForLiveRoom()
    {
        var isStillOpen = gameManager.homeScene?.Evidence == this && VisibleWidth > 0;
        if (IsForLiveRoom && isStillOpen) Show();
    }

    static void ShowQuestionsAfterFirstClue()
    {
        if (playerdata.HasFiledClue) return;
        playerdata.HasFiledClue = true;
        gameManager.homeScene?.ShowQuestions();
    }

    /// <summary>
    /// Closes the box after the next press elsewhere, unless the player has opened or closed it by then.
    /// If the press offers another clue, the box stays open until the player has taken or refused that one.
    /// </summary>
    Routine SlideAwayAfterPress()
    {
        var input = Stage.Current.Input;
        while (IsOpenOnlyForClue())     // waits for another press if the pointer is on the box when the first one ends
        {
            yield return Until(() => IsPressedElsewhere() || !IsOpenOnlyForClue());
            yield return Until(() => !input.Held && !CluePanel.IsAnyOpen);      // the press may have opened an offer
            if (IsOpenOnlyForClue() && !HasPointer) SlideOut();
        }

        bool IsOpenOnlyForClue() => IsOpen && CanSlideAway;
        bool IsPressedElsewhere() => input.WentDown && !HasPointer;
    }

    // --- filing ------------------------------------------------------------------------------------------------

    /// <summary>Makes the note of a clue, and the tab of its person if necessary. Then its questions count the clue.</summary>
    /// <param name="isNew">True if the clue is new; false if it is restored from the save.</param>
    public void AddItem(string id, bool isNew)
    {
        if (Clue.Row(id) is not { } clue)
        {
            Log.Write("There is no clue " + id);
            return;
        }
        if (FindOrAddTab(Clue.PersonOf(clue)) is { } tab)
        {
            Reveal(clue, tab);
            RecordRealName(clue);
            tab.Select(atOnce: !IsOpenedByPlayer);
            notes[id] = tab.notePanel.AddItem(clue, isNew);
        }
        ShowCount();
        if (isNew)
        {
            Newest = notes.GetValueOrDefault(id);
            Clue.RefreshMarks();
            ClueFiled?.Invoke(id);
        }
        gameManager.homeScene?.QuestionPanel.AddPercentagesOf(clue);
    }

    NoteTab? FindTab(string person) => tabs.Find(tab => tab.PersonId == person);

    /// <summary>Returns the tab of this person; null if the table doesn't have the person.</summary>
    NoteTab? FindOrAddTab(string person)
    {
        if (FindTab(person) is { } tab) return tab;
        return Tables.People.TryGetValue(person, out var row) ? AddTab(row) : null;
    }

    /// <summary>Shows on the tab what the clue reveals about its person: the real name or face, or the death.</summary>
    static void Reveal(ClueRow clue, NoteTab tab)
    {
        if (Clue.RevealedName(clue) is { } name) tab.RevealName(name);
        if (Clue.RevealsFace(clue)) tab.RevealFace();
        var isDead = clue.dieavatar == 1;
        if (isDead) tab.ShowAsDead();
    }

    /// <summary>Saves the real name of the clue's person, or "0" until the player knows it.</summary>
    static void RecordRealName(ClueRow clue)
    {
        var names = playerdata.logRealName;
        var person = Clue.PersonOf(clue);
        var isKnown = names.GetValueOrDefault(person, "0") != "0";
        if (!isKnown) names[person] = Clue.RevealedName(clue) ?? "0";
    }

    /// <summary>Restores the notes of all owned clues, and with them the progress of the questions.</summary>
    internal void RestoreNotes() => Run(Restore([.. IsForLiveRoom ? Clue.OwnedInLiveRoom : playerdata.itemlist]));

    public void InitItems() => RestoreNotes();

    /// <summary>
    /// Makes the notes and then the faces while the box is hidden, one per frame, so that the box opens without delay later.
    /// </summary>
    Routine Restore(string[] ids)
    {
        const float aFrame = 0.01f;
        drawer.Active = true;       // still outside the screen
        foreach (var id in ids)
        {
            var wasTakenBack = !Clue.IsOwned(id);
            if (!notes.ContainsKey(id) && !wasTakenBack) AddItem(id, isNew: false);
            yield return aFrame;
        }
        foreach (var tab in tabs.ToArray())
        {
            tab.PrepareFace();
            yield return aFrame;
        }
        if (!IsOpen) drawer.Active = false;
        IsRestored = true;
    }

    // --- open and close ----------------------------------------------------------------------------------------

    /// <summary>Opens the box for the player.</summary>
    public void Show()
    {
        if (IsOpenedByPlayer) return;
        IsOpenedByPlayer = true;
        RefreshHandInLabel();
        SlideIn();
        Front();
    }

    /// <summary>Opens the box after a note was carried away. No note moves: the pointer may be on its way to one.</summary>
    internal void ShowAfterDrag()
    {
        KeepsNotesInPlace = true;
        Show();
        KeepsNotesInPlace = false;
    }

    /// <summary>True while the box opens and all notes have to stay where they were.</summary>
    internal bool KeepsNotesInPlace { get; private set; }

    /// <summary>True if the player hasn't opened the box and no clue is being filed.</summary>
    bool CanSlideAway => !IsOpenedByPlayer && !IsFiling;

    /// <summary>Closes the box, also if it has only slid in for a clue.</summary>
    public void Hide()
    {
        if (!IsOpen) return;
        HideAll();
        gameManager.soundManager.PlaySound(Sounds.DrawerSlides);
    }

    /// <summary>Closes the box without a sound.</summary>
    public void HideAll()
    {
        IsOpenedByPlayer = false;
        SlideOut();
    }

    /// <summary>
    /// Slides the box in while the player carries a clue, and out when it is dropped. A box that the player has opened stays.
    /// </summary>
    internal void SlideForCarriedClue(bool isCarried)
    {
        if (!CanSlideAway) return;
        Front();
        if (isCarried) SlideIn();
        else SlideOut();
    }

    /// <summary>Slides the box in from the right edge.</summary>
    void SlideIn()
    {
        IsOpen = true;
        questionsButton.Object.Active = !IsForLiveRoom;
        var isShowOn = IsForLiveRoom && LiveStream.OnAir is not null;
        emptyText.SetText(isShowOn ? "^evidence_empty_show" : "^evidence_empty");
        gameManager.homeScene?.Dock.HideEvidenceButton();
        drawer.Active = true;
        drawer.KillTweens();
        drawer.MoveXTo(0, SlideTime);
    }

    /// <summary>Slides the box out to the right edge. The dock then shows the button of the box again.</summary>
    void SlideOut()
    {
        IsOpen = false;
        gameManager.homeScene?.Dock.ShowEvidenceButton();
        drawer.KillTweens();
        drawer.MoveXTo(HiddenX, SlideTime / 2).With(Eases.InCubic).Then(() =>
        {
            drawer.Active = false;
            Object.ToBack();
        });
    }

    /// <summary>Brings the box in front of all windows.</summary>
    public void Front()
    {
        Object.Parent!.ToFront();
        Object.ToFront();
    }

    void IClickWithin.ClickWithin() => Front();
}
