using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A message beside ORZ's stage, from the fan who has the current wish.</summary>
sealed class FansItem : Component
{
    const float AvatarSize = 40, MaxTextWidth = 340;

    internal Text Message = null!;
    SceneObject slidingPart = null!;
    readonly LayoutGroup layout = new() { Flow = Flow.Right, FitsAcross = true };

    internal static FansItem Make(string avatar)
    {
        var row = new FansItem { Message = Label("", Body) };
        (row.Message.Fit, row.Message.MaxWidth) = (Fit.Both, MaxTextWidth);
        var bubble = new Panel { Color = Raised.WithAlpha(242), Border = Line, Radius = 12, TakesPointer = false }.WithChildren(row.Message).Object
            .With(new LayoutGroup { FitsAcross = true, Left = 14, Right = 14, Top = 8, Bottom = 9 });
        row.slidingPart = new SceneObject("movetransform").With(new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = 10 })
            .WithChildren(Avatar(avatar, AvatarSize / 2).At(0, 0, AvatarSize, AvatarSize), bubble);
        row.Object.With(row.layout).Name("fansitem").Add(row.slidingPart);
        return row;
    }

    /// <summary>Fades the message in, or shows it at once.</summary>
    internal void Init(bool atOnce)
    {
        Object.Alpha = 0;
        Object.FadeTo(1, atOnce ? 0 : 0.2f);
    }

    /// <summary>Moves the message out to the left, and removes it.</summary>
    internal void MoveLeft()
    {
        layout.Frozen = true;
        Object.FadeTo(0, 0.3f);
        slidingPart.MoveXTo(-500, 0.3f).Then(Object.Destroy);
    }
}
