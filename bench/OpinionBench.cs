using Engine;
using Game;
using static Timing;

/// <summary>Frame times of Public Calm: nine cities, a dragged card, and a turn.</summary>
static class OpinionBench
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        DesktopBench.LoadChapter(stage, "110004");
        Run(stage, 3);
        var board = Windows.Open<YulunDialog>();
        Run(stage, 3);
        ReportNext(stage, "the cities live", 4);
        board.Deal();
        Run(stage, 1);
        var card = board.Object.GetBelow<YulunNewsBox>().Last().Object;
        var dragged = new List<double>();
        for (var i = 0; i < 100; i++)
        {
            card.X += i < 50 ? 8 : -8;
            dragged.Add(FrameTime(stage));
        }
        ReportFrames("a card is dragged", dragged);
        while (board.Game.TopCard is not null) board.yulunNewsControlBox.PlaceTop(YulunBox.Spread);
        board.RunTurn();
        ReportNext(stage, "a turn, in which all of them move", YulunDialog.changeTime);
        stage.End();
    }
}
