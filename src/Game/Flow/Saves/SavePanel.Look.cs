/*
 * Builds the save panel's look and keeps its controls in step with purpose, selectedRow and
 * isBusy, which the rest of the class changes. The constructor lays out the card once, with just
 * the row for a new save in the list. Init then adds the saves and calls ShowPurpose, which needs
 * the finished list to choose the card's height. Later changes of the selection or the busy state
 * go through ShowSelection, which works out highlights and buttons from those fields afresh.
 * AskFirst puts a question before steps that need a yes, such as overwriting or deleting.
 */
using static Game.SaveCard;
using static Game.Theme;

namespace Game;

partial class SavePanel
{
    /// <summary>Height of the card before the first save is written.</summary>
    const float EmptyHeight = 372;
    /// <summary>
    /// Also places the back button: 48 + 264 + 16 = 328 from the right edge, which leaves a gap of
    /// 16 between the two.
    /// </summary>
    const float ConfirmWidth = 264;

    readonly SaveCard card = new();
    readonly Text purposeLabel = OneLine("", Small, Soft);
    readonly Text noSavesLabel = Label("^home12", Body, Soft, TextAlign.Center);
    readonly Button newSaveRow, backButton, confirmButton, deleteButton;
    readonly DeleteWindow askWindow = Kit.Confirm(yes: "^btn_yes", no: "^btn_cancel");
    readonly DeleteWindow deleteWindow = Kit.Confirm(yes: "^btn_yes", no: "^btn_cancel", danger: true);
    readonly Panel shade = new() { Color = SKColors.Black.WithAlpha(170) };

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
    SavePanel()
    {
        newSaveRow = SaveItem.MakeNew(SelectNewSaveRow);
        // SetTextsForPurpose gives these two their labels.
        confirmButton = MainButton("", Confirm);
        backButton = Button("", Close);
        deleteButton = QuietButton("^home07", () => AskFirst("^home11", DeleteItem, deleteWindow), "dustbin");
        // Goes in before the saves and so stays the first child: ShowSaved puts a written save
        // right below it, and ShowPurpose counts on it being there.
        card.Rows.Add(newSaveRow);
        card.WithChildren(
            purposeLabel.AlongTop(top: 84, height: 28, sides: Margin),
            noSavesLabel.Fill(left: Margin, top: 132, right: Margin, bottom: 128),
            deleteButton.Name("btn_delete").FromBottomLeft(40, 40, 180, 56),
            backButton.Name("btn_back").FromBottomRight(Margin + ConfirmWidth + 16, 40, 220, 56),
            confirmButton.Name("btn_sure").FromBottomRight(Margin, 40, ConfirmWidth, 56));
        // Started fades the panel in from here.
        Object.Alpha = 0;
        Object.Fill().With(new MenuSounds()).With(shade).WithChildren(card, askWindow, deleteWindow);
    }

    /// <summary>
    /// Reads purpose, so Init has to have run by now; until then purpose is 0, the same as Load.
    /// </summary>
    protected override void Started()
    {
        var seconds = purpose == ChapterEnd ? 0.8f : 0.15f;
        Object.FadeTo(1, seconds);
    }

    /// <summary>Adapts the panel to what it is opened for, once the saves are listed.</summary>
    void ShowPurpose()
    {
        SetTextsForPurpose();
        card.FolderLabel.SetText(purpose == Load ? LoadFolder : SaveFolder);
        newSaveRow.Object.Active = HasNewSaveRow;
        // The row is a child even while it is inactive, and rows of locked saves count too, so one
        // locked save is enough to keep the card at full height.
        var hasNoSaves = card.Rows.Children.Count == 1;      // only the row that writes a new save
        if (HasNewSaveRow && hasNoSaves) card.Object.Height = EmptyHeight;      // until the first save is written
        if (purpose != ChapterEnd) return;
        // In the story the player's computer is off by then, so a folder on it would look wrong.
        card.FolderLabel.Object.Active = false;
        shade.Color = SKColors.Black.WithAlpha(70);     // the city behind the panel stays visible
    }

    void SetTextsForPurpose()
    {
        switch (purpose)
        {
            case Load:
                SetTexts(title: "^home_btnread", about: "^save_about_load", confirm: "^home08", back: "^menu_back");
                break;
            case ChapterEnd:
                SetTexts(title: "^save_keep", about: "^save_chapterend", confirm: "^save_andgo", back: "^save_next");
                break;
            default:
                SetTexts(title: "^home_btntsave", about: "^save_about", confirm: "^home10", back: "^menu_back");
                break;
        }
    }

    void SetTexts(string title, string about, string confirm, string back)
    {
        card.Title.SetText(title);
        purposeLabel.SetText(about);
        confirmButton.Caption().SetText(confirm);
        backButton.Caption().SetText(back);
    }

    void ShowSelection()
    {
        foreach (var row in Rows) row.SetSelected(row == selectedRow);
        // When loading, null means that no save could be selected; the highlight doesn't show
        // then, because this row is inactive.
        newSaveRow.IsHighlighted = selectedRow is null;
        var canConfirm = purpose != Load || selectedRow is not null;
        confirmButton.Interactable = canConfirm && !isBusy;
        // The pattern fails for null as well as for the automatic save, so the button shows just
        // for a save that DeleteItem may remove.
        deleteButton.Object.Active = selectedRow is { IsAuto: false };
        deleteButton.Interactable = !isBusy;
        backButton.Interactable = !isBusy;
        // Alive leaves out a row that DeleteItem has just destroyed but that may still be among
        // the children. Locked rows count, so the label isn't shown above them.
        var hasRows = card.Rows.Children.Any(row => row.Alive && row.Active);
        noSavesLabel.Object.Active = purpose == Load && !hasRows;
    }

    /// <summary>
    /// Select and Close return at once while the panel is busy, so callbacks have to switch this
    /// off before they call either.
    /// </summary>
    void SetBusy(bool on)
    {
        isBusy = on;
        ShowSelection();
    }

    /// <summary>
    /// The callback is replaced at each call, so one window can serve several questions. The action
    /// runs after the answer and reads selectedRow then, so the selection must still be the one
    /// that was asked about.
    /// </summary>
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
