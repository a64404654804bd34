using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A question that the player confirms or cancels. Its owner creates it once, shows it and hides it.</summary>
public partial class DeleteWindow : Component
{
    const float FadeSeconds = 0.2f;

    /// <summary>Seconds before the player can say yes.</summary>
    const float SecondsUntilYes = 0.4f;

    public SceneObject content = null!;
    public Text tipText = null!;

    /// <summary>Further information between the question and the buttons.</summary>
    public readonly SceneObject details = Kit.Column(16).Hide();

    public Button okButton = null!, cancelButton = null!;
    public Action? confirmCallback, cancelCallback;

    protected override void Started()
    {
        okButton.Clicked += Confirm;
        cancelButton.Clicked += () => cancelCallback?.Invoke();
    }

    protected virtual void Confirm() => confirmCallback?.Invoke();

    /// <param name="titleString">The question, already translated.</param>
    public void Show(string titleString)
    {
        tipText.Content = titleString;
        Show();
    }

    public void Show()
    {
        Object.Active = Object.Interactable = true;
        AvoidMisclicks();
        Animate(1);
    }

    /// <summary>
    /// Keeps the yes button away from the pointer, and disables it for a
    /// moment, because a click may still be meant for what was there before.
    /// </summary>
    void AvoidMisclicks()
    {
        var isChoice = cancelButton.Object.ActiveInTree;
        if (!isChoice) return;
        okButton.Interactable = false;
        Delay(SecondsUntilYes, () => okButton.Interactable = true);
        content.Y = 0;
        var near = Input.Near * Stage.Current.Zoom;
        var pointer = Stage.Current.Input.Pixel;
        var isPointerNear = SKRect.Inflate(FullSizeRect(okButton.Object), near, near).Contains(pointer.X, pointer.Y);
        if (isPointerNear) content.Y = okButton.Object.Height + 3 * Input.Near;
    }

    /// <summary>Where a part of the window is on the screen once the window has its full size.</summary>
    SKRect FullSizeRect(SceneObject part)
    {
        var startScale = content.Scale;
        content.Scale = Vector2.One;
        Stage.Current.Arrange();
        var rect = part.ScreenRect;
        content.Scale = startScale;
        return rect;
    }

    public void Hide()
    {
        Object.Interactable = false;        // prevents a second answer
        Animate(0).Then(OnHidden);
    }

    Tween Animate(float to)
    {
        content.KillTweens();
        Object.KillTweens();
        content.ScaleTo(Math.Max(to, 0.2f), FadeSeconds);
        return Object.FadeTo(to, FadeSeconds);
    }

    protected virtual void OnHidden() => Object.Active = false;
}

/// <summary>A question that is asked once: a yes closes and destroys it.</summary>
public sealed class DeleteWindowAuto : DeleteWindow
{
    protected override void Confirm()
    {
        base.Confirm();
        Hide();
    }

    protected override void OnHidden() => Object.Destroy();
}
