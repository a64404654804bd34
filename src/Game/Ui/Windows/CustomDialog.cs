using Engine;

namespace Game;

/// <summary>The base of every window: it grows open, shrinks away, and comes to the front when clicked.</summary>
public abstract class CustomDialog : Component, IClickWithin
{
    const float GrowTime = 0.2f;

    /// <summary>The frame, which grows, and what it holds, which shows when it has grown.</summary>
    public SceneObject bk = null!, content = null!;

    /// <summary>Size of the open frame.</summary>
    public float width = 960, height = 640;

    /// <summary>The dock's number of this tool; -1 for other windows.</summary>
    public int toolid = -1;

    /// <summary>False: the window keeps its place among the others when clicked.</summary>
    public bool isneedtolastSibling = true;

    Button? closeButton;
    Tween? growing;
    bool closing;

    public Button? btn_close
    {
        get => closeButton;
        set { closeButton = value; if (value is not null) value.Clicked += Close; }
    }

    // The tutorial switches the pointer off and on by itself.
    static bool TutorialIsOver => playerdata.isCourseOver == 1;

    /// <summary>The tutorial has come to the point from which the player may move this window.</summary>
    protected internal virtual bool IsKnown => false;

    /// <summary>Prepare the window, before it grows.</summary>
    protected virtual void BeforeShowSize() { }

    /// <summary>Fill and start the window, once it has grown.</summary>
    protected virtual void AfterShowSize() { }

    /// <summary>Opens the window. To be called by whoever created it.</summary>
    public void Show()
    {
        BeforeShowSize();
        if (TutorialIsOver)
        {
            if (gameManager.homeScene is not null) gameManager.DelDrag();
            Stage.Current.Input.Off(this);
        }
        Object.Active = true;
        growing = bk.SizeTo(width, height, GrowTime).Then(() =>
        {
            if (TutorialIsOver) Stage.Current.Input.On = true;
            content.Active = true;
            content.Alpha = 0;
            content.FadeTo(1, 0.12f);
            AfterShowSize();
        });
    }

    /// <summary>Closes the window with its sound, and silences all others.</summary>
    public void Close()
    {
        if (closing) return;
        Hide();
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(8);
    }

    /// <summary>Closes the window without a sound.</summary>
    public void Hide()
    {
        if (closing) return;
        closing = true;
        if (TutorialIsOver && growing is { Running: true }) Stage.Current.Input.On = true;
        growing?.Kill();
        content.Active = false;
        bk.SizeTo(0, 0, GrowTime).Then(Object.Destroy);
    }

    public void SetFront()
    {
        if (isneedtolastSibling) BringToFront(Object);
    }

    void IClickWithin.ClickWithin() => SetFront();

    /// <summary>Brings a window before its neighbours, and the layer of alerts before the other windows.</summary>
    internal static void BringToFront(SceneObject window)
    {
        if (window.Parent is { Name: "otherdialogpanel" } layer && gameManager.homeScene?.Iscanopentool() != true) layer.ToFront();
        window.ToFront();
    }
}
