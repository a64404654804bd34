using System.Numerics;
using Data;
using Engine;

namespace Game;

/// <summary>
/// The evidence box: every clue the player owns is a note in it, filed under its person.
/// <see cref="AddNewItem"/> is the way to give the player a clue.
/// </summary>
public sealed partial class ItemBox : Component, IClickWithin, IArranges
{
    internal const float SlideTime = 0.5f;
    const float Hidden = 1000, MailAfter = 5;

    readonly Dictionary<string, NoteItem> notes = [];
    readonly List<NoteTab> tabs = [];
    int adding;

    /// <summary>Clues are coming in.</summary>
    internal bool IsFiling => adding > 0;

    /// <summary>What the player had is back: whatever comes from now on is news.</summary>
    internal bool IsRestored { get; private set; }

    /// <summary>This is the box of the live stream and the hunt, which have clues of their own.</summary>
    public bool iszhibojianitembox;

    /// <summary>A new clue is the player's.</summary>
    internal event Action<string>? Filed;

    /// <summary>The player has opened the box; else it shows only while a clue comes in.</summary>
    public bool isshow { get; private set; }

    /// <summary>False while a person's notes slide in.</summary>
    public bool iscanchangetab = true;

    /// <summary>The notes by clue, and the persons in the order in which they were met.</summary>
    public IReadOnlyDictionary<string, NoteItem> noteitemlist => notes;
    public IReadOnlyList<NoteTab> alltablist => tabs;

    /// <summary>The note that was filed last.</summary>
    internal NoteItem? Newest { get => field.IfAlive(); private set; }

    static HomeScene? Home => gameManager.homeScene;

    // --- new clues ---------------------------------------------------------------------------------------------

    /// <summary>Gives the player a clue, unless it is owned.</summary>
    /// <param name="isneedhighlight">Raises the box over a page that is read large.</param>
    public void AddNewItem(string id, bool isneedhighlight = false)
    {
        if (!Clue.Owned(id)) Add([id], isneedhighlight);
    }

    /// <summary>Gives several clues at once; those that are owned stay as they are.</summary>
    public void AddNewItems(string[] ids, bool isneedhighlight = false) => Add(ids, isneedhighlight);

    /// <summary>They are the player's at once, whoever leaves now. Only their notes take a moment.</summary>
    void Add(string[] ids, bool highlight)
    {
        if (highlight) AddHighLight();
        adding++;
        var added = ids.Where(id => !Clue.Owned(id) && Clue.Row(id) is not null).Distinct().ToArray();
        foreach (var id in added) Record(Clue.Row(id)!);
        Home?.due.Forget(Clue.Owned);
        if (added.Length > 0) gameManager.saveManager.SavePlayerData();
        Run(ShowAdd(ids, added, highlight));
    }

    /// <summary>What the clue sets off starts once.</summary>
    void Record(ClueRow clue)
    {
        (Clue.IsOfLiveRoom(clue) ? playerdata.temporaryhopelist : playerdata.itemlist).Add(clue.ID.ToString());
        Consequences.Do(Consequences.Of(clue));
        Home?.due.In(MailAfter, Consequences.Mails(clue));
    }

    /// <summary>The box slides in, takes the notes, and goes again unless the player had opened it. Meanwhile the player goes on, and may take the next clue.</summary>
    Routine ShowAdd(string[] ids, string[] added, bool highlight)
    {
        // Beside an open box, the window from which the clue was taken stays in front: Escape closes that one.
        if (!isshow || Windows.Cover(Object, img_drag.ScreenRect)) Front();
        if (!isshow)
        {
            empty.Active = false;
            if (Clue.Row(ids[0]) is { } first) tabs.Find(tab => first.role.Ids().Contains(tab.playerid))?.Select(atOnce: true);
            ShowSide();
        }
        // A clue that the player dropped into the box is there.
        if (img_drag.X > Breadth / 10 || MovingClue.Flies) yield return SlideTime;
        gameManager.soundManager.PlaySound(Sounds.ClueArrives);
        foreach (var id in added)
        {
            if (!Clue.Owned(id)) continue;      // taken back meanwhile
            AddItem(id, true);
            Home?.goalDialog.Count(Clue.Row(id)!);
            yield return 0.5f;
        }
        if (highlight) DeleteHighLight();
        yield return 0.5f;

        adding--;
        // A clock runs in the show and in the hunt: notes stay open to be read and used at once, unless the player has closed them meanwhile.
        if (iszhibojianitembox && Home?.Evidence == this && Shown > 0) Show();
        if (!isshow && adding == 0) yield return Until(() => !IsNeeded || isshow || adding > 0);
        if (!isshow && adding == 0 && Shown > 0) yield return SlideAway();
        if (playerdata.isstartgetemailitem == 0)
        {
            playerdata.isstartgetemailitem = 1;
            Home?.StartTask2();
        }
    }

    // --- filing ------------------------------------------------------------------------------------------------

    /// <summary>Files a clue under its person.</summary>
    /// <param name="isadd">The clue is new, and everything that shows it looks at it again.</param>
    public void AddItem(string id, bool isadd)
    {
        if (Clue.Row(id) is not { } clue)
        {
            Log.Write("There is no clue " + id);
            return;
        }
        foreach (var person in clue.role.Ids())
        {
            var tab = tabs.Find(tab => tab.playerid == person);
            if (tab is null)
            {
                if (!gameManager.dataManager.dic31.TryGetValue(person, out var row)) continue;
                tabs.Add(tab = AddTab(row));
            }
            if (clue.changename == 1) tab.UpdateName(clue.message);
            if (clue.changename == 1 || clue.changeavatar == 1) tab.UpdateAvatar();
            if (clue.dieavatar == 1) tab.UpdateWhiteAvatar();
            tab.Select(atOnce: !isshow);
            notes[id] = tab.notePanel.AddItem(clue, isadd);
        }
        ShowCount();
        if (!isadd) return;
        Newest = notes.GetValueOrDefault(id);
        Clue.ShowAgain();
        Filed?.Invoke(id);
    }

    /// <summary>Builds tabs and notes of all owned clues, and with them the progress of the goals.</summary>
    public void InitItems() => Run(Restore([.. iszhibojianitembox ? playerdata.temporaryhopelist : playerdata.itemlist]));

    /// <summary>One note or face a frame, out of view, so that opening the box later costs nothing.</summary>
    Routine Restore(string[] ids)
    {
        img_drag.Active = true;
        foreach (var id in ids)
        {
            if (!notes.ContainsKey(id) && Clue.Owned(id)) AddItem(id, false);      // it may have been taken back meanwhile
            yield return 0.01f;
        }
        foreach (var tab in tabs.ToArray())
        {
            tab.DrawFace();
            yield return 0.01f;
        }
        if (!isshow && adding == 0) img_drag.Active = false;
        IsRestored = true;
    }

    // --- in and out of view ------------------------------------------------------------------------------------

    /// <summary>The player opens the box.</summary>
    public void Show()
    {
        if (isshow) return;
        isshow = true;
        NameSubmit();
        ShowSide();
        Front();
    }

    /// <summary>True while the box, which has come out for a clue, shouldn't slide away yet.</summary>
    bool IsNeeded => IsInUse || notes.Values.Any(note => note.IsBeingFiled);

    /// <summary>The pointer moves towards the box, or has come into it, to press something there: the box doesn't slide away from under it.</summary>
    bool IsInUse => Clock.Now - approached < Input.ReactionTime || Stage.Current.Input.Pixel != pointer && HasPointer;

    Vector2 pointer;        // where it was when the box came out
    float leftmost;         // how far to the left it has been since it last approached the box
    double approached = double.NegativeInfinity;        // when that was

    protected override void Frame()
    {
        var x = Stage.Current.Input.World.X;
        if (x > leftmost + Input.Near) (leftmost, approached) = (x, Clock.Now);
        leftmost = MathF.Min(leftmost, x);
    }

    /// <summary>The player closes the box, also when it has only come out for a clue, or picks up a note.</summary>
    public void Hide()
    {
        if (!isshow && Shown == 0) return;
        HideAll();
        gameManager.soundManager.PlaySound(Sounds.DrawerSlides);
    }

    /// <summary>The box goes without a sound.</summary>
    public void HideAll()
    {
        isshow = false;
        HideSide();
    }

    /// <summary>Comes out while the player carries a clue, and goes again.</summary>
    internal void Await(bool clue)
    {
        if (isshow || adding > 0) return;
        Front();
        if (clue) ShowSide(); else HideSide();
    }

    /// <summary>It goes by itself. Who was about to press something in it gets it back, and presses nothing behind it.</summary>
    Tween SlideAway()
    {
        reach.Active = true;
        Delay(Input.ReactionTime, () => reach.Active = false);
        return HideSide();
    }

    void ShowSide()
    {
        reach.Active = false;
        questions.Object.Active = !iszhibojianitembox;
        nothing.Say(iszhibojianitembox && LiveStream.OnAir is not null ? "^evidence_empty_show" : "^evidence_empty");
        pointer = Stage.Current.Input.Pixel;
        (leftmost, approached) = (Stage.Current.Input.World.X, double.NegativeInfinity);
        Home?.computerButtonBox.btn_note?.ShowNoteDialog();
        img_drag.Active = true;
        img_drag.KillTweens();
        img_drag.MoveXTo(0, SlideTime);
    }

    Tween HideSide()
    {
        Home?.computerButtonBox.btn_note?.HideNoteDialog();
        img_drag.KillTweens();
        return img_drag.MoveXTo(Hidden, SlideTime / 2).With(Eases.InCubic).Then(() =>
        {
            img_drag.Active = false;
            Object.ToBack();
        });
    }

    /// <summary>Brings the box before all windows.</summary>
    public void Front()
    {
        Object.Parent!.ToFront();
        Object.ToFront();
    }

    void IClickWithin.ClickWithin() => Front();

    void AddHighLight() => Object.Layer = Above.Evidence;
    void DeleteHighLight() => Object.Layer = null;
}
