using Engine;
using Game;
using static Timing;

static class OpinionBench
{
    /// <summary>Measures the frame times of Public Calm: nine cities, a dragged card, and a turn.</summary>
    public static void Measure(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110004");
        var board = Windows.Open<YulunDialog>();
        Run(stage, seconds: 3);
        ReportNext(stage, "the cities live", seconds: 4);
        board.Deal();
        Run(stage, seconds: 1);
        var card = board.Object.GetBelow<YulunNewsBox>().Last().Object;
        ReportFrames("a card is dragged", DragTimes(stage, card, step: 8));
        while (board.Game.TopCard is not null) board.yulunNewsControlBox.PlaceTop(YulunBox.Spread);
        board.RunTurn();
        ReportNext(stage, "a turn, in which all of them move", YulunDialog.changeTime);
        stage.End();
    }
}
