using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class SavePanel
{
    const float FullHeight = 920, EmptyHeight = 372;

    /// <summary>Folders on the player's computer in the story, shown in the corner.</summary>
    const string LoadFolder = "/filedownload8", SaveFolder = "/fileupload8";

    SceneObject card = null!, list = null!;
    ScrollView scrollRect = null!;
    Text titleLabel = null!, pathLabel = null!, purposeLabel = null!, noSavesLabel = null!;
    Button backButton = null!, confirmButton = null!, deleteButton = null!, newSaveRow = null!;
    DeleteWindow askWindow = null!, deleteWindow = null!;

    [Sample]
    static void Sample()
    {
        foreach (var name in new[] { "Wren", "阿留" }) gameManager.saveManager.CreateNewSave(name);
        gameManager.saveManager.ShowSavePanel(Load);
    }

    [Sample(":save")]
    static void SampleSave()
    {
        gameManager.saveManager.CreateNewSave("Wren");
        gameManager.saveManager.ShowSavePanel(Save);
    }

    [Template("Dialog/savePanel")]
    static SceneObject Look()
    {
        var panel = new SavePanel();
        panel.Build();
        return panel;
    }

    void Build()
    {
        purposeLabel = Label("", Small, Soft, wrap: false);
        noSavesLabel = Label("^home12", Body, Soft, TextAlign.Center);
        newSaveRow = SaveItem.MakeNew(() => Select(null));
        list = Column(10, newSaveRow);
        (card, titleLabel, pathLabel, scrollRect) = MakeCard(list);
        confirmButton = MainButton("", Confirm);
        backButton = Button("", Close);
        deleteButton = QuietButton("^home07", () => AskFirst("^home11", DeleteItem, deleteWindow), "dustbin");
        askWindow = Kit.Confirm(yes: "^btn_yes", no: "^btn_cancel");
        deleteWindow = Kit.Confirm(yes: "^btn_yes", no: "^btn_cancel", danger: true);

        card.WithChildren(
            purposeLabel.AlongTop(top: 84, height: 28, sides: 48),
            noSavesLabel.Fill(left: 48, top: 132, right: 48, bottom: 128),
            deleteButton.Name("btn_delete").FromBottomLeft(40, 40, 180, 56),
            backButton.Name("btn_back").FromBottomRight(48 + 264 + 16, 40, 220, 56),
            confirmButton.Name("btn_sure").FromBottomRight(48, 40, 264, 56));
        Object.Alpha = 0;
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = SKColors.Black.WithAlpha(170) }).WithChildren(card, askWindow, deleteWindow);
    }

    /// <summary>Makes the card with the list of saves.</summary>
    internal static (SceneObject Card, Text Title, Text Path, ScrollView List) MakeCard(SceneObject list)
    {
        list.Get<LayoutGroup>()!.Right = 14;    // room for the scroll bar
        var title = Label("^home_btnread", 34, bold: true, wrap: false);
        var path = OneLine(LoadFolder, Small, Soft, TextAlign.Right, font: "mono");
        path.WithChildren(Icon("folder", 20, Soft).FromRight(-28));
        var scroll = Scroll(list);
        return (Card(shadow: 32).WithChildren(
            title.AlongTop(top: 34, height: 48, left: 48, right: 400),
            path.AlongTop(top: 46, height: 28, left: 600, right: 76),
            scroll.Fill(left: 48, top: 132, right: 34, bottom: 128)).At(0, 0, 1240, FullHeight), title, path, scroll);
    }

    protected override void Started() => Object.FadeTo(1, purpose == ChapterEnd ? 0.8f : 0.15f);

    void ShowPurpose()
    {
        var loads = purpose == Load;
        var (title, about, confirm, back) = purpose switch
        {
            Load => ("^home_btnread", "^save_about_load", "^home08", "^menu_back"),
            ChapterEnd => ("^save_keep", "^save_chapterend", "^save_andgo", "^save_next"),
            _ => ("^home_btntsave", "^save_about", "^home10", "^menu_back"),
        };
        titleLabel.SetText(title);
        purposeLabel.SetText(about);
        confirmButton.Caption().SetText(confirm);
        backButton.Caption().SetText(back);
        pathLabel.SetText(loads ? LoadFolder : SaveFolder);
        // In the story the player's computer is off by then, so a folder on it would look wrong.
        pathLabel.Object.Active = purpose != ChapterEnd;
        // The city behind the panel stays visible.
        if (purpose == ChapterEnd) Object.Get<Panel>()!.Color = SKColors.Black.WithAlpha(70);
        newSaveRow.Object.Active = !loads;
        var hasNoSaves = list.Children.Count == 1;      // only the row that writes a new save
        if (!loads && hasNoSaves) card.Height = EmptyHeight;     // ShowSaved makes it grow
    }

    void ShowSelection()
    {
        foreach (var row in Rows) row.SetSelected(row == selectedRow);
        newSaveRow.IsHighlighted = selectedRow is null;
        confirmButton.Interactable = !isBusy && (purpose != Load || selectedRow is not null);
        deleteButton.Object.Active = selectedRow is { IsAuto: false };
        deleteButton.Interactable = !isBusy;
        backButton.Interactable = !isBusy;
        noSavesLabel.Object.Active = purpose == Load && list.Children.Count(o => o.Alive && o.Active) == 0;
    }

    void SetBusy(bool on)
    {
        isBusy = on;
        ShowSelection();
    }

    void AskFirst(string question, Action onYes, DeleteWindow? window = null)
    {
        window ??= askWindow;
        window.confirmCallback = () =>
        {
            window.Hide();
            onYes();
        };
        window.Show(I18N.Say(question));
    }
}
