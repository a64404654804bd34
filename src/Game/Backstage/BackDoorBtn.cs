/*
 * Draws a round sign near the bottom right corner and opens the backstage panel from it, provided
 * the desk is free and no such panel exists yet.
 */
using static Game.Wellnigh;

namespace Game;

/// <summary>The sign on the desktop that leads back to Wellnigh's system, as long as there are unread reports.</summary>
sealed class BackDoorBtn : EnterButton
{
    internal BackDoorBtn()
    {
        const float size = 112;
        var plate = Block(Brand.Sheet, radius: size / 2).WithChildren(Icon("leave", 60, Brand.Accent));
        Build("^c4_back_door", "backDoorBtn", plate, size);
        this.FromBottomRight(96, BottomMargin, 240, 168);
    }

    static bool IsDoorKnown => FindIds(RowName.Backstage).Any(Clue.IsOwned);

    /// <summary>
    /// One owned clue is enough. The sign stays away while the code window exists, which leads to
    /// the same panel by itself.
    /// </summary>
    protected override bool ShouldShow => IsDoorKnown && !playerdata.Isallreportopen() && Windows.Find<CodeDialog>() is null;
    protected override bool CanOpen => Contest.IsDeskFree && Windows.Find<HoutaiPanel>() is null;
    protected override void Open() => Windows.OpenOrFocus(HoutaiPanel.Path);

    [Sample("Dialog/backDoorBtn", Chapter = "110004", After = AppearTime + 1)]
    static void Sample() => playerdata.itemlist.AddRange(FindIds(RowName.Backstage));
}
