using static Game.Theme;

namespace Game;

/// <summary>A message beside ORZ's stage, from the fan who has the current wish.</summary>
sealed class FansItem : Component
{
    const float AvatarSize = 40, MaxTextWidth = 340;

    readonly LayoutGroup layout = new() { Flow = Flow.Right, FitsAcross = true };

    /// <summary>The whole message. It moves within the row, which keeps its place in the list.</summary>
    readonly SceneObject slidingPart;

    internal FansItem(string avatar, Text message)
    {
        message.Fit = Fit.Both;
        message.MaxWidth = MaxTextWidth;
        var bubble = new Panel { Color = Raised.WithAlpha(242), Border = Line, Radius = 12, TakesPointer = false };
        var aroundMessage = new LayoutGroup { FitsAcross = true, Left = 14, Right = 14, Top = 8, Bottom = 9 };
        var row = new LayoutGroup { Flow = Flow.Right, FitsAcross = true, Spacing = 10 };
        slidingPart = new SceneObject("movetransform").With(row).WithChildren(
            Avatar(avatar, radius: AvatarSize / 2).At(0, 0, AvatarSize, AvatarSize),
            bubble.Object.With(aroundMessage).WithChildren(message));
        Object.With(layout);
        this.Name("fansitem").WithChildren(slidingPart);
    }

    /// <summary>Fades the message in, or shows it at once.</summary>
    internal void Init(bool atOnce) => Object.FadeIn(atOnce ? 0 : 0.2f);

    /// <summary>Moves the message out to the left, and removes it.</summary>
    internal void MoveLeft()
    {
        layout.Frozen = true;
        Object.FadeTo(0, 0.3f);
        slidingPart.MoveXTo(-500, 0.3f).Then(Object.Destroy);
    }
}
