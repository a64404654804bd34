using static Game.Theme;

namespace Game;

/// <summary>The card with the list of saves.</summary>
sealed class SaveCard : Component
{
    internal const float FullHeight = 920, Margin = 48;

    /// <summary>Folders on the player's computer in the story, shown in the corner.</summary>
    internal const string LoadFolder = "/filedownload8", SaveFolder = "/fileupload8";

    internal Text Title { get; } = OneLine("^home_btnread", 34, bold: true);
    internal Text FolderLabel { get; } = OneLine(LoadFolder, Small, Soft, TextAlign.Right, font: "mono");
    internal SceneObject Rows { get; } = Column(10);
    internal ScrollView List { get; }

    internal SaveCard()
    {
        Rows.Get<LayoutGroup>()!.Right = 14;    // room for the scroll bar
        List = Scroll(Rows);
        FolderLabel.WithChildren(Icon("folder", 20, Soft).FromRight(-28));       // beside the label, on its right
        Object.With(Card(shadow: 32)).WithChildren(
            Title.AlongTop(top: 34, height: 48, left: Margin, right: 400),
            FolderLabel.AlongTop(top: 46, height: 28, left: 600, right: 76),
            List.Fill(left: Margin, top: 132, right: 34, bottom: 128));
        this.At(0, 0, 1240, FullHeight);
    }
}
