namespace Game;

/// <summary>Loads, writes and deletes saves. At the end of a chapter the story goes on when the panel closes.</summary>
public sealed partial class SavePanel : Component, IKey
{
    /// <summary>What the panel is opened for.</summary>
    public const int Load = 0, Save = 1, ChapterEnd = 2;

    /// <summary>The selected row, or null for the row that writes a new save.</summary>
    SaveItem? selectedRow;
    int purpose;           // Load, Save or ChapterEnd
    bool isBusy;          // true while a save is read or written, or the panel closes
    Action? onClosed;

    bool HasNewSaveRow => purpose != Load;
    static SaveManager saveManager => gameManager.saveManager;
    IEnumerable<SaveItem> Rows => card.Rows.Children.Where(o => o.Alive).Select(o => o.Get<SaveItem>()).OfType<SaveItem>();

    /// <summary>Lists the saves. To load one, the first is selected; otherwise the row that writes a new one.</summary>
    public void Init(int purpose, Action? onClosed = null)
    {
        this.purpose = purpose;
        this.onClosed = onClosed;
        if (purpose == Load) AddAutoSave();
        var saves = SaveManager.ManualSaves(out var lockedSaves);
        foreach (var save in saves) Add(save.Name, save.Data);
        foreach (var time in lockedSaves) card.Rows.Add(SaveItem.MakeLocked(time));
        ShowPurpose();
        if (purpose == Load) Select(Rows.FirstOrDefault());
        else SelectNewSaveRow();
    }

    void AddAutoSave()
    {
        if (saveManager.GetAutoSaveItem() is { } auto) Add(SaveManager.AutoSave, auto);
        else if (saveManager.IsSaveLocked) card.Rows.Add(SaveItem.MakeLocked(SaveManager.AutoSaveTime));
    }

    SaveItem Add(string path, PlayerData data)
    {
        var row = new SaveItem(path, data);
        row.Object.Get<Button>()!.Clicked += () => Select(row);
        card.Rows.Add(row);
        return row;
    }

    void SelectNewSaveRow() => Select(null);

    void Select(SaveItem? row)
    {
        if (isBusy) return;
        selectedRow = row;
        ShowSelection();
    }

    /// <summary>Loads the selected save, or writes the player's state into it or into a new one.</summary>
    void Confirm()
    {
        if (isBusy) return;
        if (purpose == Load) ConfirmLoading();
        else if (selectedRow is null) CreateNewSave();
        else AskFirst("^home09", Overwrite);
    }

    void ConfirmLoading()
    {
        if (selectedRow is not { } row) return;
        if (row.Data.IsFromNewerVersion) Tippanel.Show("^error_save_newer");
        else if (row.Data.IsDamaged) AskFirst("^save_ask_damaged", LoadSelected);
        else if (row.IsAuto) LoadSelected();
        else AskFirst("^save_ask", LoadSelected);
    }

    void LoadSelected()
    {
        var row = selectedRow!;
        if (saveManager.LoadData(row.path) is not { } data)
        {
            Tippanel.Show("^error_save_damaged");
            return;
        }
        SetBusy(true);
        row.ShowProgress("^home05", () =>
        {
            var hasStarted = saveManager.LoginSystem(data);
            if (!hasStarted) SetBusy(false);
        });
    }

    void CreateNewSave()
    {
        if (saveManager.CreateNewSave(playerdata.nickname) is { } name) ShowSaved(Add(name, playerdata));
    }

    /// <summary>Replaces the selected save by a new one, in a file with another name.</summary>
    void Overwrite()
    {
        var oldRow = selectedRow!;
        var newName = saveManager.SaveManualPlayerData(oldRow.path);     // writes the new file, then deletes the old one
        if (newName is null) return;        // writing has failed, and the player was told
        var isOldDeleted = !SaveManager.HasSave(oldRow.path);
        if (isOldDeleted) oldRow.Object.Destroy();
        else Tippanel.Show("^error_save_stays");
        ShowSaved(Add(newName, playerdata));
    }

    /// <summary>Moves the written save to the top, and shows the progress of writing.</summary>
    void ShowSaved(SaveItem row)
    {
        row.Object.Index = newSaveRow.Object.Index + 1;
        card.List.ScrollTo(0, 0.3f);
        card.Object.SizeTo(card.Object.Width, SaveCard.FullHeight, 0.3f);      // it is lower while there are no saves
        SetBusy(true);
        row.ShowProgress("^home06", () =>
        {
            SetBusy(false);
            if (purpose == ChapterEnd) Close();
            else Select(row);
        });
    }

    void DeleteItem()
    {
        var row = selectedRow!;
        var rowBelow = Rows.SkipWhile(other => other != row).Skip(1).FirstOrDefault();
        if (!saveManager.DeleteSave(row.path))
        {
            Tippanel.Show("^error_delete_failed");
            return;
        }
        row.Object.Destroy();
        if (rowBelow is null && HasNewSaveRow) SelectNewSaveRow();
        else Select(rowBelow ?? Rows.LastOrDefault());
    }

    bool IKey.Takes(Key key) => true;

    /// <summary>True for the question at the end of a chapter: the player may still be clicking through a call.</summary>
    bool IKey.IsIrreversible => purpose == ChapterEnd;

    void IKey.KeyDown(Key key)
    {
        if (isBusy) return;
        if (key == Key.Up) MoveSelection(-1);
        else if (key == Key.Down) MoveSelection(1);
        else if (key is Key.Enter or Key.Space) confirmButton.Press();
        else if (key == Key.Delete) deleteButton.Press();
        else if (key == Key.Escape) backButton.Press();
    }

    void MoveSelection(int by)
    {
        List<SaveItem?> all = [.. Rows];
        if (HasNewSaveRow) all.Insert(0, null);      // null is the row that writes a new save
        if (all.Count == 0) return;
        var next = all.IndexOf(selectedRow) + by;
        Select(all[Math.Clamp(next, 0, all.Count - 1)]);
        if (selectedRow is not null) card.List.BringIntoView(selectedRow);
        else card.List.ScrollToTop();
    }

    /// <summary>Closes the panel. At the end of a chapter the story goes on then.</summary>
    void Close()
    {
        if (isBusy) return;
        isBusy = true;
        onClosed?.Invoke();
        Object.FadeTo(0, 0.15f).Then(Object.Destroy);
    }
}
