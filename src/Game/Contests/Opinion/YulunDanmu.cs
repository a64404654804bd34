using Engine;
using static Game.Theme;

namespace Game;

/// <summary>While a turn runs: what people say about its cards crosses the north of the country, where no city is.</summary>
sealed class YulunDanmu : Component
{
    const float Speed = 240, LaneHeight = 56, CommentHeight = 44;

    /// <summary>Comments leave the screen behind the panel with the clock: so far down and in, none shows above it or beside it.</summary>
    const float Top = 30, LeftInset = 60;

    /// <summary>What lies at the right edge lies below them.</summary>
    internal const float LowerEdge = Top + LaneCount * LaneHeight;

    const int LaneCount = 2, FirstAvatar = 10, AvatarCount = 490;

    readonly Danmu comments = new(LaneHeight, () => Enumerable.Range(0, LaneCount).Shuffle());

    public YulunDanmu(YulunDialog board)
    {
        Object.Name = "yulunDanmu";
        Object.TakesPointer = false;
        this.Top(LaneCount * LaneHeight, LeftInset, Top).Holds(comments.Fill());
        board.TurnStarted += () => Run(RunDanmu(board));
        board.TurnEnded += StopRoutines;
    }

    Routine RunDanmu(YulunDialog board)
    {
        foreach (var card in board.Game.Cards.ToArray())
        {
            yield return 1 + Random.Shared.NextSingle() * ((YulunDialog.changeTime - 8) / 5 - 1);
            var said = card.News.danmu.Split(';');
            SetDanmuInfo(said[Random.Shared.Next(said.Length)]);
        }
    }

    void SetDanmuInfo(string key)
    {
        var words = Label(key, Body, YulunDialog.Brand.Ink, wrap: false);
        words.Fit = Fit.Both;
        comments.Fly(new Panel { Color = YulunDialog.Brand.Sheet.WithAlpha(235), Radius = CommentHeight / 2, Shadow = 14, TakesPointer = false }
            .Holds(Avatar($"{Random.Shared.Next(FirstAvatar, FirstAvatar + AvatarCount)}", 18).At(0, 0, 36, 36), words).Object
            .With(new LayoutGroup { Flow = Flow.Right, Hugs = true, Spacing = 12, Left = 4, Right = 22, Top = 4, Bottom = 4, Across = 0.5f }).Name("danmu"), distance => distance / Speed);
    }
}
