using Data;
using Engine;

namespace Game;

/// <summary>The sign on the desktop that leads back to Wellnigh's system, as long as there are unread reports.</summary>
sealed class BackDoorBtn : EnterButton
{
    protected override bool ShouldShow =>
        FindIds(RowName.Backstage).Any(Clue.IsOwned) && !playerdata.Isallreportopen() && Windows.Find<CodeDialog>() is null;
    protected override bool CanOpen => Contest.IsDeskFree && Windows.Find<HoutaiPanel>() is null;
    protected override void Open() => Windows.OpenOrFocus(HoutaiPanel.Path);

    [Sample("Dialog/backDoorBtn", Chapter = "110004", After = AppearTime + 1)]
    static void Sample() => playerdata.itemlist.AddRange(FindIds(RowName.Backstage));

    internal static BackDoorBtn Look()
    {
        var place = new BackDoorBtn();
        place.Build("^c4_back_door", "backDoorBtn", new Panel { Color = Wellnigh.Brand.Sheet, Radius = 56, TakesPointer = false }.WithChildren(Icon("leave", 60, Wellnigh.Brand.Accent)).Object, 112);
        return place.FromBottomRight(96, BottomMargin, 240, 168);
    }
}
