using Data;
using Engine;

namespace Game;

/// <summary>The sign on the desktop that leads back to Wellnigh's system, as long as there are unread reports.</summary>
sealed class BackDoorBtn : EnterButton
{
    protected override bool IsWanted => Named(RowName.Backstage).Any(Clue.Owned) && !playerdata.Isallreportopen() && Windows.Find<CodeDialog>() is null;
    protected override bool IsFree => Contest.DeskIsFree && Windows.Find<HoutaiPanel>() is null;
    protected override void Open() => Windows.Bring(HoutaiPanel.Path);

    [Sample("Dialog/backDoorBtn", Chapter = "110004", After = Comes + 1)]
    static void Sample() => playerdata.itemlist.AddRange(Named(RowName.Backstage));

    internal static BackDoorBtn Look()
    {
        var place = new BackDoorBtn();
        place.Draw("^c4_back_door", "backDoorBtn", new Panel { Color = Wellnigh.Brand.Sheet, Radius = 56, TakesPointer = false }.Holds(Icon("leave", 60, Wellnigh.Brand.Accent)).Object, 112);
        return place.Pin(1, 0).At(-96, Foot, 240, 168);
    }
}
