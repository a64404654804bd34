using Engine;

namespace Game;

/// <summary>The founders' room: a door that opens for one voice, behind it four folders, and in them the reports.</summary>
sealed class DevelopmentPanel : Component
{
    SceneObject img_bk = null!, folderpanel = null!;
    ResultListPanel result01 = null!;
    Text title = null!;

    HoutaiPanel system = null!;

    internal static SceneObject Make(HoutaiPanel system, TotalPanel total)
    {
        var panel = new DevelopmentPanel { system = system, folderpanel = Group("folderpanel").Fill(), title = HoutaiPanel.Title("^houtai04") };
        var entry = VoiceLock.Make(system, system.Content.Entry, SaveOpen, () => panel.Delay(1, panel.RefreshPanel));
        panel.img_bk = Group("lock", Picture("Canvas/halo").At(0, 290, 640, 640), Picture("Desktop/lampkin").At(0, 286, 136, 167), new Panel { Color = Wellnigh.Brand.Sheet, Radius = 16, Shadow = 30 }.At(0, -90, 960, 600).WithChildren(entry.At(0, -16))).Fill();
        panel.result01 = ResultListPanel.Make(system);
        var folders = system.Content.Folders;
        foreach (var (i, folder) in folders.Index())
            panel.folderpanel.Add(FolderItem.Make(system, i, panel.ShowItems).At((i - (folders.Length - 1) / 2f) * FolderItem.Spacing, -40));
        return HoutaiPanel.MakeRoom("developmentpanel", panel.title, () => panel.Back(total), panel.img_bk, panel.folderpanel, panel.result01).With(panel);
    }

    protected override void Enabled() => RefreshPanel();

    void RefreshPanel()
    {
        img_bk.Active = !playerdata.isvoiceopen;
        folderpanel.Active = playerdata.isvoiceopen;
        result01.Object.Active = false;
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
        folderpanel.Active = false;
        title.SetText(system.Content.Folders[folder].Name, playerdata.nickname);
        result01.ShowItems(system.Content.Folders[folder]);
    }

    /// <summary>Returns from a folder's reports to the folders, or from there to the corridor.</summary>
    void Back(TotalPanel total)
    {
        if (result01.Object.Active) RefreshPanel(); else total.ShowCorridor();
    }
}
