using Engine;

namespace Game;

/// <summary>The founders' room: a door that opens for one voice, behind it four folders, and in them the reports.</summary>
sealed class DevelopmentPanel : Component
{
    // The three pages of the room; one is visible.
    SceneObject lockPage = null!, folderPage = null!;
    ResultListPanel reportPage = null!;

    Text title = null!;

    HoutaiPanel system = null!;

    internal static SceneObject Make(HoutaiPanel system, TotalPanel total)
    {
        var panel = new DevelopmentPanel { system = system, folderPage = Group("folderpanel").Fill(), title = HoutaiPanel.Title("^houtai04") };
        var entry = VoiceLock.Make(system, system.Content.Entry, SaveOpen, () => panel.Delay(1, panel.RefreshPanel));
        panel.lockPage = Group("lock",
            Picture("Canvas/halo").At(0, 290, 640, 640),
            Picture("Desktop/lampkin").At(0, 286, 136, 167),
            new Panel { Color = Wellnigh.Brand.Sheet, Radius = 16, Shadow = 30 }.At(0, -90, 960, 600).WithChildren(entry.At(0, -16))).Fill();
        panel.reportPage = ResultListPanel.Make(system);
        var folders = system.Content.Folders;
        foreach (var (i, folder) in folders.Index())
            panel.folderPage.Add(FolderItem.Make(system, i, panel.ShowItems).At((i - (folders.Length - 1) / 2f) * FolderItem.Spacing, -40));
        return HoutaiPanel.MakeRoom("developmentpanel", panel.title, () => panel.Back(total), panel.lockPage, panel.folderPage, panel.reportPage).With(panel);
    }

    protected override void Enabled() => RefreshPanel();

    /// <summary>Shows the folders, or the lock in front of them.</summary>
    void RefreshPanel()
    {
        lockPage.Active = !playerdata.isvoiceopen;
        folderPage.Active = playerdata.isvoiceopen;
        reportPage.Object.Active = false;
        title.SetText("^houtai04");
    }

    /// <summary>Saves that the door is open.</summary>
    static void SaveOpen()
    {
        playerdata.isvoiceopen = true;
        gameManager.saveManager.SavePlayerData();
    }

    void ShowItems(int folder)
    {
        folderPage.Active = false;
        title.SetText(system.Content.Folders[folder].Name, playerdata.nickname);
        reportPage.ShowItems(system.Content.Folders[folder]);
    }

    /// <summary>Returns from a folder's reports to the folders, or from there to the corridor.</summary>
    void Back(TotalPanel total)
    {
        if (reportPage.Object.Active) RefreshPanel(); else total.ShowCorridor();
    }
}
