using Data;
using Engine;
using static Game.Theme;
using static Game.TwoDrive;

namespace Game;

/// <summary>A folder that Van shares. Once downloaded, its files can be opened for the rest of the chapter.</summary>
public sealed class TwoDriveVan1 : Component
{
    const float FileInterval = 0.3f;

    TwoDriveVanLoadList[] loadList = null!;
    Button btnLoad = null!;
    Text thanks = null!, fileText = null!;
    bool loading;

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
        btnLoad.Interactable = !isComplete;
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
        for (var i = 0; i < loadList.Length; i++) Delay(i * FileInterval, loadList[i].StartLoading);
        Delay((loadList.Length - 1) * FileInterval + TwoDriveVanLoadList.LoadTime, () =>
        {
            loading = false;
            ShowState();
        });
    }

    [Template("Browser/" + SiteName.TwoDriveVan)]
    static SceneObject Look()
    {
        var page = new TwoDriveVan1
        {
            loadList = [.. Enumerable.Range(1, 4).Select(i => TwoDriveVanLoadList.Make($"^c5_van_file{i}"))],
            thanks = OneLine("^c5_van_loaded", Body, Brand.Soft).Name("thanks"),
            fileText = Paragraph("", Title, Brand.Ink),
        };
        foreach (var (i, file) in page.loadList.Index()) file.Object.Get<Button>()!.Clicked += () => page.OpenFile(i + 1);
        page.btnLoad = MainButton("^c5_van_load", page.Load, "download", Brand).Name("btnLoad");
        var list = new SceneObject("loadList").With(new LayoutGroup()).WithChildren(page.loadList.Select(file => file.Object));
        return FolderPage(page, "^c5_van_title", Group("files",
            Paragraph("^c5_van_note", 24, Brand.Soft).FromTopLeft(40, 8, TableWidth, 0),
            list.FromTopLeft(40, 84, TableWidth, 0),
            page.btnLoad.FromTopLeft(40, 420, 260, 60),
            page.thanks.FromTopLeft(324, 434, 500, 32),
            page.fileText.Serif().Name("inside").FromTopLeft(40, 520, TableWidth, 0)));
    }
}
