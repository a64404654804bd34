using static Game.PublicCalm;

namespace Game;

/// <summary>Comments of the people on the cards of the running turn. They cross the north of the map, where no city is.</summary>
sealed class YulunDanmu : Component
{
    const int LaneCount = 2, FirstAvatar = 10, AvatarCount = 490;
    const float Speed = 240, LaneHeight = 56, CommentHeight = 44, AvatarSize = 36;

    /// <summary>How far from the top and the left edge the panel with the clock hides all comments.</summary>
    const float TopInset = 30, LeftInset = 60;

    /// <summary>Lower edge of the comments. Buttons at the right edge of the screen are placed below it.</summary>
    internal const float LowerEdge = TopInset + LaneCount * LaneHeight;

    readonly Danmu comments = new(LaneHeight, ShuffleLanes);

    public YulunDanmu(YulunDialog board)
    {
        Object.TakesPointer = false;
        this.Name("yulunDanmu").AlongTop(top: TopInset, height: LaneCount * LaneHeight, left: LeftInset);
        this.WithChildren(comments.Fill());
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
        const float minSeconds = 1, maxSeconds = (YulunDialog.SecondsPerTurn - 8) / YulunGame.CardsPerTurn;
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
        var face = RandomSource.Shared.Next(FirstAvatar, FirstAvatar + AvatarCount);
        var avatar = Avatar($"{face}", radius: AvatarSize / 2);
        var words = OneLine(key, Theme.Body, Brand.Ink);
        words.Fit = Fit.Both;
        var row = new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f,
            Spacing = 12, Left = 4, Right = 22, Top = 4, Bottom = 4,
        };
        var color = Brand.Sheet.WithAlpha(235);
        var bubble = new Panel { Color = color, Radius = CommentHeight / 2, Shadow = 14, TakesPointer = false };
        var comment = bubble.Name("danmu").Object.With(row).WithChildren(
            avatar.At(0, 0, AvatarSize, AvatarSize),
            words);
        comments.Launch(comment, distance => distance / Speed);
    }
}
