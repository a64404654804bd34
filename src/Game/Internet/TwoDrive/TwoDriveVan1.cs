using static Game.Theme;
using static Game.TwoDrive;

namespace Game;

/// <summary>A folder that Van shares. Once downloaded, its files can be opened for the rest of the chapter.</summary>
public sealed class TwoDriveVan1 : Component
{
    const float FileInterval = 0.3f;

    readonly TwoDriveVanLoadList[] files;
    readonly Button downloadButton;
    readonly Text thanks = OneLine("^c5_van_loaded", Body, Brand.Soft);
    readonly Text fileText = Paragraph("", Title, Brand.Ink, font: "serif");
    bool loading;

    [Template("Browser/" + SiteName.TwoDriveVan)]
    TwoDriveVan1()
    {
        const float margin = 40;
        files = [MakeFile(1), MakeFile(2), MakeFile(3), MakeFile(4)];
        downloadButton = MainButton("^c5_van_load", Load, "download", Brand);
        var note = Paragraph("^c5_van_note", 24, Brand.Soft);
        var list = new SceneObject("loadList").With(new LayoutGroup()).WithChildren(files.Select(file => file.Object));
        FillFolderPage(this, "^c5_van_title", Group("files",
            note.FromTopLeft(margin, 8, TableWidth, 0),
            list.FromTopLeft(margin, 84, TableWidth, 0),
            downloadButton.Name("btnLoad").FromTopLeft(margin, 420, 260, 60),
            thanks.Name("thanks").FromTopLeft(324, 434, 500, 32),
            fileText.Name("inside").FromTopLeft(margin, 520, TableWidth, 0)));
    }

    TwoDriveVanLoadList MakeFile(int number) => new($"^c5_van_file{number}", clicked: () => OpenFile(number));

    /// <summary>True from the moment when the player starts the download.</summary>
    internal static bool IsDownloaded
    {
        get => playerdata.twodriveVanType == 1;
        private set => playerdata.twodriveVanType = value ? 1 : 0;
    }

    protected override void Started() => ShowState();

    void ShowState()
    {
        var isComplete = IsDownloaded && !loading;
        downloadButton.Interactable = !isComplete;
        thanks.Object.Active = isComplete;
    }

    /// <summary>Shows what a file contains. Downloads all files instead if the player hasn't done so.</summary>
    void OpenFile(int file)
    {
        if (!IsDownloaded) Load();
        else if (!loading) fileText.SetText($"^c5_van_inside{file}");
    }

    void Load()
    {
        if (loading) return;
        loading = true;
        IsDownloaded = true;        // from now on, so that quitting doesn't lose the download
        gameManager.saveManager.SavePlayerData();
        // Unlike a coroutine, delayed calls also run while another tab is selected.
        for (var i = 0; i < files.Length; i++) Delay(i * FileInterval, files[i].StartLoading);
        var lastStart = (files.Length - 1) * FileInterval;
        Delay(lastStart + TwoDriveVanLoadList.LoadTime, FinishLoading);
    }

    void FinishLoading()
    {
        loading = false;
        ShowState();
    }
}
