namespace Game;

/// <summary>The button that opens the opinion game, from the call about Public Calm until the game is won.</summary>
sealed class YulunEnterBtn : EnterButton
{
    internal YulunEnterBtn()
    {
        Build("^yulun_enter", "yulunEnterBtn", Picture("Image/event04/c4_shield"), size: 128);
        this.FromBottomRight(96, BottomMargin, 240, 176);
    }

    protected override bool ShouldShow =>
        !playerdata.isYulunGameOver && FindIds(RowName.OpinionCall).All(playerdata.PlayedCalls.Contains);
    protected override bool CanOpen => Contest.IsDeskFree;
    protected override void Open() => new Opinion().Begin();

    [Sample("Dialog/Yulun/yulunEnterBtn", Chapter = "110004", After = AppearTime + 1)]
    static void Sample()
    {
        playerdata.isYulunGameOver = false;
        // Hides the button of Wellnigh's back door, which appears later in the chapter.
        playerdata.itemlist.RemoveAll(FindIds(RowName.Backstage).Contains);
    }
}
