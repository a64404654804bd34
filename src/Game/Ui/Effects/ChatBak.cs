namespace Game;

/// <summary>Black bars along the top and bottom of the screen during a conversation, as in a film.</summary>
public sealed class ChatBak : Component
{
    const float BarHeight = HomeScene.BarHeight, SlideSeconds = 0.3f;

    readonly SceneObject img_top = new Panel { Color = SKColors.Black };
    readonly SceneObject img_bottom = new Panel { Color = SKColors.Black };

    internal ChatBak()
    {
        Object.Layer = ZOrder.Bars;
        this.Hide().WithChildren(       // at first, both bars are just beyond the edges of the screen
            img_top.AlongTop(top: -BarHeight, height: BarHeight),
            img_bottom.AlongBottom(bottom: -BarHeight, height: BarHeight));
    }

    /// <summary>Despite its name: slides the bars in from beyond the edges of the screen.</summary>
    public void ShowCourse()
    {
        Object.Active = true;
        FitToScreen();
        Slide(offset: 0);
    }

    /// <summary>Slides the bars out and deactivates them: visible bars would move along with a dragged window.</summary>
    public void HideBlack() => Slide(offset: BarHeight).Then(() => Object.Active = false);

    /// <param name="offset">How far the bars are moved out, beyond the edges of the screen.</param>
    Tween Slide(float offset)
    {
        img_bottom.KillTweens();
        img_top.MoveYTo(offset, SlideSeconds);
        return img_bottom.MoveYTo(-offset, SlideSeconds);
    }

    /// <summary>Covers the whole screen, wherever the window of the conversation is.</summary>
    void FitToScreen()
    {
        Object.Size = Stage.Current.Root.Size;
        Object.WorldPosition = default;
    }

    /// <summary>Follows the screen, not the window, while the player drags the window.</summary>
    protected override void Frame()
    {
        var hasMovedAway = Object.WorldPosition.Length() > 0.5f;        // from the middle of the screen
        if (hasMovedAway) FitToScreen();
    }

    protected override void Enabled() => Stage.Current.Resized += FitToScreen;
    protected override void Disabled() => Stage.Current.Resized -= FitToScreen;
}

partial class Kit
{
    public static ChatBak Letterbox() => new();
}
