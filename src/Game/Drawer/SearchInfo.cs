/*
 * Builds a scrolling list on creation, then on start gives it the row filler and the number of
 * offers; MakeRow supplies cells with empty texts, which FillRow fills in.
 */
using static Game.Theme;

namespace Game;

/// <summary>Two advertisements below the results of a search.</summary>
sealed class SearchInfo : Component
{
    /// <summary>
    /// Comes to 168; the 2 is not derived from offers, so a third entry needs it changed too.
    /// </summary>
    internal const float Height = 2 * RowHeight;
    const float RowHeight = 84;

    static readonly (string Title, string Info)[] offers =
    [
        ("^searchinfo_title1", "^searchinfo_info1"),
        ("^searchinfo_title2", "^searchinfo_info2"),
    ];

    readonly BaseLoopList list = new() { MakeCell = MakeRow };

    protected override void Created()
    {
        var view = Scroll(Group("content"), bar: false);
        view.Object.With(list);
        Object.Add(view.Fill());
    }

    protected override void Started()
    {
        list.Init(FillRow);
        list.ShowList(offers.Length);
    }

    static void FillRow(SceneObject cell, int row)
    {
        var offer = offers[row - 1];        // rows count from 1
        // Both names must match those set in MakeRow, or the lookup finds no label to write to.
        cell.Find("txt_title")!.Get<Text>()!.SetText(offer.Title);
        cell.Find("txt_info")!.Get<Text>()!.SetText(offer.Info);
    }

    static SceneObject MakeRow() => Group("offer",
        OneLine("", Body, Whereabouts.Brand.Ink, bold: true).Name("txt_title").AlongTop(top: 8, height: 32),
        OneLine("", Small, Whereabouts.Brand.Soft).Name("txt_info").AlongTop(top: 42, height: 28)).At(0, 0, 1060, RowHeight);
}
