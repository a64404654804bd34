using Engine;
using static Game.Theme;

namespace Game;

/// <summary>While a turn runs: what people say about its cards crosses the country from right to left.</summary>
sealed class YulunDanmu : Component
{
    const float Crosses = 10, Lane = 56, Height = 44;
    const int Lanes = 6, FirstFace = 10, Faces = 490;

    readonly Queue<int> lanes = [];

    public YulunDanmu(YulunDialog board)
    {
        Object.Name = "yulunDanmu";
        (Object.TakesPointer, Object.Clip) = (false, 0);
        this.Top(Lanes * Lane, top: 90);        // above the figures of the city
        board.TurnStarted += () => Run(RunDanmu(board));
    }

    Routine RunDanmu(YulunDialog board)
    {
        foreach (var card in board.Game.News.ToArray())
        {
            yield return 1 + Random.Shared.NextSingle() * ((YulunDialog.changeTime - 8) / 5 - 1);
            var said = card.News.danmu.Split(';');
            SetDanmuInfo(said[Random.Shared.Next(said.Length)]);
        }
    }

    /// <summary>Each has a lane of its own; those who came first have left theirs when it is needed again.</summary>
    void SetDanmuInfo(string key)
    {
        if (lanes.Count == 0) foreach (var lane in Enumerable.Range(0, Lanes).Shuffle()) lanes.Enqueue(lane);
        var words = Label(key, Body, YulunDialog.Brand.Ink, wrap: false);
        words.Fit = Fit.Both;
        var line = new Panel { Color = YulunDialog.Brand.Sheet.WithAlpha(235), Radius = Height / 2, Shadow = 14, TakesPointer = false }
            .Holds(Avatar($"{Random.Shared.Next(FirstFace, FirstFace + Faces)}", 18).At(0, 0, 36, 36), words).Object
            .With(new LayoutGroup { Flow = Flow.Right, Hugs = true, Spacing = 12, Left = 4, Right = 22, Across = 0.5f }).Name("danmu");
        Object.Add(line);
        line.Pin(0, 1).At(Object.Width, -lanes.Dequeue() * Lane - 6, 0, Height);
        Stage.Current.Arrange();
        line.MoveXTo(-line.Width, Crosses).With(Eases.Linear).Then(line.Destroy);
    }
}
