using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Comments of the people on the cards of the running turn. They cross the north of the map, where no city is.</summary>
sealed class YulunDanmu : Component
{
    const float Speed = 240, LaneHeight = 56, CommentHeight = 44;

    /// <summary>
    /// Comments disappear behind the panel with the clock: this far from the
    /// top and the left edge, none can be seen above or beside the panel.
    /// </summary>
    const float TopInset = 30, LeftInset = 60;

    /// <summary>Lower edge of the comments. Buttons at the right edge of the screen are placed below it.</summary>
    internal const float LowerEdge = TopInset + LaneCount * LaneHeight;

    const int LaneCount = 2, FirstAvatar = 10, AvatarCount = 490;

    readonly Danmu comments = new(LaneHeight, ShuffleLanes);

    public YulunDanmu(YulunDialog board)
    {
        Object.Name = "yulunDanmu";
        Object.TakesPointer = false;
        this.AlongTop(top: TopInset, height: LaneCount * LaneHeight, left: LeftInset).WithChildren(comments.Fill());
        board.TurnStarted += () => Run(LaunchComments(board));
        board.TurnEnded += StopRoutines;
    }

    static int[] ShuffleLanes()
    {
        int[] lanes = [.. Enumerable.Range(0, LaneCount)];
        RandomSource.Shared.Shuffle(lanes);
        return lanes;
    }

    Routine LaunchComments(YulunDialog board)
    {
        // Each card gets a comment. The last one starts at least eight seconds before the end of the turn.
        const float minSeconds = 1, maxSeconds = (YulunDialog.changeTime - 8) / YulunGame.CardsPerTurn;
        foreach (var card in board.Game.Cards.ToArray())
        {
            yield return minSeconds + RandomSource.Shared.NextSingle() * (maxSeconds - minSeconds);
            var commentKeys = card.News.danmu.Split(';');
            LaunchComment(commentKeys[RandomSource.Shared.Next(commentKeys.Length)]);
        }
    }

    /// <summary>Lets a comment fly across the map, with the face of a random person.</summary>
    void LaunchComment(string key)
    {
        var words = Label(key, Body, YulunDialog.Brand.Ink, wrap: false);
        words.Fit = Fit.Both;
        var avatar = Avatar($"{RandomSource.Shared.Next(FirstAvatar, FirstAvatar + AvatarCount)}", 18).At(0, 0, 36, 36);
        var comment = new Panel { Color = YulunDialog.Brand.Sheet.WithAlpha(235), Radius = CommentHeight / 2, Shadow = 14, TakesPointer = false }.WithChildren(avatar, words).Object
            .With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = 12, Left = 4, Right = 22, Top = 4, Bottom = 4, CrossAlign = 0.5f }).Name("danmu");
        comments.Launch(comment, distance => distance / Speed);
    }
}
