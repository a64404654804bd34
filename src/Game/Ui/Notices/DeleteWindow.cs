using Engine;

namespace Game;

/// <summary>Asks the player to confirm something. Its owner keeps it, shows it and hides it.</summary>
public partial class DeleteWindow : Component
{
    const float Time = 0.2f;

    public SceneObject content = null!;
    public Text tipText = null!;

    /// <summary>What one should know before the answer.</summary>
    public readonly SceneObject details = Kit.Column(16).Hide();

    public Button okButton = null!, cancelButton = null!;
    public Action? confirmCallback, cancelCallback;

    protected override void Started()
    {
        okButton.Clicked += Confirm;
        cancelButton.Clicked += () => cancelCallback?.Invoke();
    }

    protected virtual void Confirm() => confirmCallback?.Invoke();

    /// <param name="titleString">The question as it stands, already in the player's language.</param>
    public void Show(string titleString)
    {
        tipText.Content = titleString;
        Show();
    }

    public void Show()
    {
        Object.Active = Object.Interactable = true;
        Move(1);
    }

    public void Hide()
    {
        Object.Interactable = false;        // one answer is enough
        Move(0).Then(Hidden);
    }

    Tween Move(float to)
    {
        content.KillTweens();
        Object.KillTweens();
        content.ScaleTo(Math.Max(to, 0.2f), Time);
        return Object.FadeTo(to, Time);
    }

    protected virtual void Hidden() => Object.Active = false;
}

/// <summary>The same for one question: its yes closes it for good.</summary>
public sealed class DeleteWindowAuto : DeleteWindow
{
    protected override void Confirm()
    {
        base.Confirm();
        Hide();
    }

    protected override void Hidden() => Object.Destroy();
}
