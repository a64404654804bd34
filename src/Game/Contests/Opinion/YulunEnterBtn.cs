using Data;
using Engine;

namespace Game;

/// <summary>The way to Public Calm: there from the call that speaks of it until the game is won. While something else has the desk it is off.</summary>
sealed class YulunEnterBtn : EnterButton
{
    protected override bool IsWanted => !playerdata.isYulunGameOver && Named(RowName.OpinionCall).All(playerdata.videotiplist.Contains);
    protected override bool IsFree => Contest.DeskIsFree;
    protected override void Open() => new Opinion().Begin();

    [Sample("Dialog/Yulun/yulunEnterBtn", Chapter = "110004", After = Comes + 1)]
    static void Sample()
    {
        playerdata.isYulunGameOver = false;
        playerdata.itemlist.RemoveAll(Named(RowName.Backstage).Contains);     // the other way comes later
    }

    internal static YulunEnterBtn Look()
    {
        var place = new YulunEnterBtn();
        place.Draw("^yulun_enter", "yulunEnterBtn", Picture("Image/event04/c4_shield").Object, 128);
        return place.Pin(1, 0).At(-96, Foot, 240, 176);
    }
}
