using static Game.Furniture;
using static Game.Wellnigh;

namespace Game;

/// <summary>The founders' room: a door that opens for one voice, behind it four folders, and in them the reports.</summary>
sealed class DevelopmentPanel : Component
{
    const string RoomName = "^houtai04";

    readonly HoutaiPanel system;
    readonly Action leave;
    readonly Text title = RoomTitle(RoomName);

    // The three pages of the room; one is visible.
    readonly SceneObject lockPage;
    readonly SceneObject folderPage = Group("folderpanel");
    readonly ResultListPanel reportPage;

    internal DevelopmentPanel(HoutaiPanel system, Action leave)
    {
        this.system = system;
        this.leave = leave;
        lockPage = MakeLockPage();
        reportPage = new ResultListPanel(system);
        AddFolders();
        this.Furnish("developmentpanel", title, GoBack,
            lockPage.Fill(),
            folderPage.Fill(),
            reportPage.Fill().Hide());
    }

    SceneObject MakeLockPage()
    {
        var sheet = new Panel { Color = Brand.Sheet, Radius = 16, Shadow = 30 };
        var voiceLock = new VoiceLock(system, system.Content.Entry, SaveOpen, () => Delay(1, ShowFirstPage));
        return Group("lock",
            Picture("Canvas/halo").At(0, 290, 640, 640),
            Picture("Desktop/lampkin").At(0, 286, 136, 167),
            sheet.At(0, -90, 960, 600).WithChildren(voiceLock.At(0, -16, VoiceLock.Width, VoiceLock.Height)));
    }

    void AddFolders()
    {
        var count = system.Content.Folders.Length;
        for (var i = 0; i < count; i++)
        {
            var folder = new FolderItem(system, i, ShowReports);
            folderPage.Add(folder.At(OffsetInRow(i, count, FolderItem.Spacing), -40, FolderItem.Width, FolderItem.Height));
        }
    }

    protected override void Enabled() => ShowFirstPage();

    /// <summary>Shows the folders, or the lock in front of them.</summary>
    void ShowFirstPage()
    {
        lockPage.Active = !playerdata.isvoiceopen;
        folderPage.Active = playerdata.isvoiceopen;
        reportPage.Object.Active = false;
        title.SetText(RoomName);
    }

    /// <summary>Saves that the door is open.</summary>
    static void SaveOpen()
    {
        playerdata.isvoiceopen = true;
        gameManager.saveManager.SavePlayerData();
    }

    void ShowReports(int folderIndex)
    {
        var folder = system.Content.Folders[folderIndex];
        folderPage.Active = false;
        title.SetText(folder.Name, playerdata.nickname);
        reportPage.ShowReports(folder);
    }

    /// <summary>Returns from a folder's reports to the folders, or from there to the corridor.</summary>
    void GoBack()
    {
        if (reportPage.Object.Active) ShowFirstPage();
        else leave();
    }
}
