/*
 * Lays out four pieces in a two by two grid and passes nothing between them. The list piece puts
 * its list into a scroll view on creation and fills it on start, with one callback that makes a
 * blank row and another that writes its texts. The question piece hands the typed ids to the
 * question panel of the home scene.
 */
using static Game.Theme;

namespace Game;

/// <summary>A test window for parts of screens: a list, a camera in space, sparks, and a field for questions.</summary>
sealed class TestPieces : CustomDialog
{
    [Template("Dialog/testPieces")]
    TestPieces()
    {
        // Cells 520 wide with centres 536 apart span 1056, which leaves 28 at each side; in
        // height, 336 + 320 = 656 leaves 24 above and below.
        width = 1112;
        height = 704 + TitleBarHeight;
        Window(this, "^pieces_title", icon: "settings", content:
        [
            MakeCell(new MailInfoList()).At(-268, 168),
            MakeCell(new WireLamp()).At(268, 168),
            MakeCell(new UserGui()).At(-268, -168),
            MakeCell(new FigureCanvas()).At(268, -168),
        ]);
    }

    static Panel MakeCell(SceneObject piece) => Card(Ground).At(0, 0, 520, 320).WithChildren(piece.Fill(margin: 16));
}

/// <summary>Two letters in a list that can hold any number.</summary>
sealed class MailInfoList : Component
{
    /// <summary>
    /// Parallel arrays: one index gives both texts of a row, and the length of names sets the row
    /// count.
    /// </summary>
    static readonly string[] names = ["^maildemo_from", "^maildemo_from"], titles = ["^maildemo_task", "^maildemo_welcome"];

    public BaseLoopList List { get; } = new() { MakeCell = MakeRow, m_Spacing = 8 };

    protected override void Created()
    {
        var view = Scroll(Group("content"));
        view.Object.With(List);
        Object.Add(view.Fill());
    }

    protected override void Started()
    {
        List.Init(FillRow);
        List.ShowList(names.Length);
    }

    /// <summary>
    /// Rows count from 1, so row 1 reads index 0. The texts are found by the names that MakeRow
    /// gives them.
    /// </summary>
    static void FillRow(SceneObject cell, int row)
    {
        cell.Find("txt_mailName")!.Get<Text>()!.SetText(names[row - 1]);
        cell.Find("txt_mailTitle")!.Get<Text>()!.SetText(titles[row - 1]);
    }

    static SceneObject MakeRow() => Card(Raised).At(0, 0, 470, 72).WithChildren(
        Icon("mail", 24, Accent).FromLeft(16),
        OneLine("", Small, Soft).Name("txt_mailName").AlongTop(top: 10, height: 26, left: 56, right: 16),
        OneLine("", Body, Ink).Name("txt_mailTitle").AlongTop(top: 34, height: 30, left: 56, right: 16));
}

/// <summary>Completes questions of the case by their ids, separated by ";".</summary>
sealed class FigureCanvas : Component
{
    readonly InputField inputField = TextField("2000001;2000002");

    public FigureCanvas()
    {
        var caption = Label("^pieces_goals", Body, Soft, TextAlign.TopLeft);
        this.WithChildren(
            caption.AlongTop(height: 64),
            inputField.InFrame().AlongTop(top: 84, height: 56),
            MainButton("^btn_ok", Sure).Name("btn_sure").FromTopLeft(0, 160, 220, 52));
    }

    void Sure()
    {
        // Nothing happens if the field is empty or there is no home scene.
        if (inputField.Text != "") gameManager.homeScene?.QuestionPanel.CloseQuestions(inputField.Text);
    }
}
