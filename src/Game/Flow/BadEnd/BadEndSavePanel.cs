namespace Game;

/// <summary>Shows how all saves are erased, one after the other, if the player stays on the line. No file is touched.</summary>
public sealed class BadEndSavePanel : Component
{
    const float FirstDelay = 1.5f, EraseTime = 13, LastDelay = 3;

    readonly List<SaveItem> rows = [];
    readonly SaveCard card = new();

    /// <summary>True once the last row has been erased.</summary>
    public bool IsOver { get; private set; }

    [Sample(After = 2.8f)]
    static void Sample()
    {
        foreach (var name in new[] { "Wren", "阿留" }) gameManager.saveManager.CreateNewSave(name);
        Windows.Open("Dialog/badend/badendSavePanel");
    }

    [Template("Dialog/badend/badendSavePanel")]
    BadEndSavePanel()
    {
        Object.Alpha = 0;
        Object.Layer = ZOrder.Result;
        Object.With(new Panel { Color = SKColors.Black.WithAlpha(170) });
        this.Fill().WithChildren(card);
    }

    protected override void Started()
    {
        var saves = gameManager.saveManager;
        if (saves.GetAutoSaveItem() is { } auto) Add(SaveManager.AutoSave, auto);
        var manualSaves = saves.GetAllSavePathList().Zip(saves.GetAllSaveList());
        foreach (var (name, data) in manualSaves) Add(name, data);
        Object.FadeTo(1, 0.15f);
        Run(PretendToEraseAll());
    }

    void Add(string path, PlayerData data)
    {
        var row = new SaveItem(path, data);
        rows.Add(row);
        card.Rows.Add(row);
    }

    /// <summary>Lets the rows vanish one after the other.</summary>
    Routine PretendToEraseAll()
    {
        yield return FirstDelay;      // time to see the rows first, even a single one
        foreach (var row in rows)
        {
            row.ShowErasing();
            gameManager.soundManager.PlaySound(Sounds.SaveErased);
            var isLast = row == rows[^1];
            yield return isLast ? LastDelay : EraseTime / rows.Count;
        }
        IsOver = true;
    }
}
