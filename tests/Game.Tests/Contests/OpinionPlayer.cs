using Engine;

namespace Game.Tests;

/// <summary>
/// Plays the opinion game with the pointer. Clicks twice, like a player who isn't sure that the first click counted.
/// </summary>
static class OpinionPlayer
{
    public static YulunDialog? Board => Windows.Find<YulunDialog>();

    /// <summary>The box in which a card calms its city.</summary>
    public static YulunBox CalmingBox(YulunNewsInfo card) =>
        YulunNews.EffectOf(card.News, YulunBox.Spread).Kind != "0" ? YulunBox.Spread : YulunBox.Hush;
    public static YulunBox UpsettingBox(YulunNewsInfo card) =>
        CalmingBox(card) == YulunBox.Hush ? YulunBox.Spread : YulunBox.Hush;

    public static Robot DoubleClick(this Robot robot, SceneObject what) => robot.Click(what).ClickAt(Robot.Middle(what));

    /// <summary>The button on the desktop that opens the board.</summary>
    public static SceneObject FindEntryButton(this Robot robot) =>
        robot.Until(() => robot.Find("yulunEnterBtn")?.Get<Button>() is { CanClick: true }, 20, "the way in").Find("yulunEnterBtn")!;

    public static YulunNewsBox Piece(YulunNewsInfo card) =>
        Board!.Object.GetBelow<YulunNewsBox>().First(piece => piece.Info == card);

    public static void DragTop(this Robot robot, YulunBox box) =>
        robot.Drag(Piece(Board!.Game.TopCard!), robot.See(box == YulunBox.Spread ? "yulunZbox" : "yulunFbox")).Wait(0.3);

    /// <summary>Sorts the cards of a turn into the boxes, and runs the turn.</summary>
    /// <param name="sorted">Called before the turn runs.</param>
    public static void PlayTurn(this Robot robot, Func<YulunNewsInfo, YulunBox> into, Action? sorted = null)
    {
        if (!Board!.Game.IsDealt) robot.DoubleClick(robot.See("yulunBtnCtrlDialog")).Wait(0.6);
        while (Board.Game.TopCard is { } card) robot.DragTop(into(card));
        sorted?.Invoke();
        robot.DoubleClick(robot.See("btnRun"));
        Assert.True(Board.gameRunning);
    }

    /// <summary>Plays turns until the game is over.</summary>
    /// <returns>The number of turns.</returns>
    public static int PlayToEnd(this Robot robot, Func<YulunNewsInfo, YulunBox> into)
    {
        var turns = 0;
        for (var board = Board!; !board.IsOver; turns++)
        {
            robot.PlayTurn(into);
            robot.Until(() => !board.gameRunning, 20).Wait(0.5);
        }
        return turns;
    }

    /// <summary>Reads the whole explanation on the first board, and runs the first turn.</summary>
    /// <param name="shots">Prefix of the names of the pictures.</param>
    public static void PlayTutorial(this Robot robot, Func<YulunNewsInfo, YulunBox> into, string shots)
    {
        if (playerdata.isYulunCourse01 == 0) foreach (var page in new[] { 1, 2, 3 }) Read($"course{page}");
        Assert.Equal(1, playerdata.isYulunCourse01);
        if (playerdata.isYulunCourse04 == 1) return;        // the explanation has been seen before
        if (!Board!.Game.IsDealt) robot.Click("yulunBtnCtrlDialog");
        foreach (var panel in new[] { 1, 2 }) Read($"panel{panel}");
        robot.PlayTurn(into, () => Read("panel3"));
        Assert.Equal(1, playerdata.isYulunCourse04);

        void Read(string text)
        {
            robot.See("^yulun_" + text, 10);
            robot.Wait(1.2).Shot($"{shots}-{text}");
            robot.ClickAt(new(300, 700)).ClickAt(new(300, 700)).Wait(0.5);
        }
    }
}
