using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>The base of every window: it grows open, shrinks away, and comes to the front when clicked.</summary>
public abstract class CustomDialog : Component, IClickWithin
{
    internal const float GrowTime = 0.2f;

    /// <summary>The frame, which grows, and what it holds, which shows when it has grown.</summary>
    public SceneObject bk = null!, content = null!;

    /// <summary>Size of the open frame.</summary>
    public float width = 960, height = 640;

    /// <summary>False: the window keeps its place among the others when clicked.</summary>
    public bool isneedtolastSibling = true;

    /// <summary>What it takes of the screen, in pixels, once it has grown.</summary>
    internal SKRect Area => bk.ScreenMatrix.MapRect(SKRect.Create(-bk.Pivot.X * width, (bk.Pivot.Y - 1) * height, width, height));

    Button? closeButton;
    Tween? growing;

    /// <summary>It shrinks away; nobody finds it any more.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>Calls of the story wait until it lets them come, or has gone. Those that have come meanwhile ring in the next step, after what you do now.</summary>
    public bool HoldsCalls { get; set; }

    /// <summary>It would show more if it were opened now: the dock then puts a new one in its place.</summary>
    public virtual bool IsOutdated => false;

    /// <summary>Where its look puts it, and where the dock brings it back to.</summary>
    internal Vector2 Home { get; private set; }

    public Button? btn_close
    {
        get => closeButton;
        set { closeButton = value; if (value is not null) value.Clicked += Close; }
    }

    /// <summary>Prepare the window, before it grows.</summary>
    protected virtual void BeforeShowSize() { }

    /// <summary>Fill and start the window, once it has grown.</summary>
    protected virtual void AfterShowSize() { }

    /// <summary>It closes, in whatever way.</summary>
    protected virtual void Closing() { }

    /// <summary>Opens the window. To be called by whoever created it.</summary>
    public void Show()
    {
        SetHome();
        BeforeShowSize();
        gameManager.DelDrag();
        CluePanel.CloseAll();
        Stage.Current.Input.Off(this);
        Object.Active = true;
        var preparation = PreparePictures();
        growing = bk.SizeTo(width, height, GrowTime).Then(() =>
        {
            Stage.Current.Input.On = true;
            content.Active = true;
            content.With(new Appearing(0.12f, preparation));
            AfterShowSize();
        });
    }

    void SetHome()
    {
        if (Object.Parent is { } desk && desk == gameManager.homeScene?.dialogtool) Object.Y -= HomeScene.Lowered(Object, width, height);
        Home = Object.Position;
    }

    /// <summary>Its place is another now, unless the player has given it one.</summary>
    internal void GiveWay(float x)
    {
        if (Object.Position == Home) Object.Position = Home = new(x, Home.Y);
    }

    /// <summary>While the frame grows, in the size that they will have.</summary>
    Running PreparePictures()
    {
        var before = bk.SizeDelta;
        bk.SizeDelta = new(width, height);
        var preparation = Run(Image.Prepare(content));
        bk.SizeDelta = before;
        return preparation;
    }

    /// <summary>Takes the place of one that shows what was known yesterday, as large as it is at once. Whoever works in another window isn't disturbed.</summary>
    internal void TakePlaceOf(CustomDialog old)
    {
        SetHome();
        (Object.Position, Object.Index) = (Home + old.Object.Position - old.Home, old.Object.Index);
        BeforeShowSize();
        bk.SizeDelta = new(width, height);
        content.Active = true;
        Delay(0, AfterShowSize);        // it has to be started first
        old.Object.Destroy();
    }

    /// <summary>Closes the window with its sound, and silences all others.</summary>
    public void Close()
    {
        if (IsClosing) return;
        Hide();
        gameManager.soundManager.Stop();
        gameManager.soundManager.PlaySound(Sounds.WindowCloses);
    }

    /// <summary>Escape does what a click on its cross would do. False when that can't be clicked just now.</summary>
    internal virtual bool Dismiss()
    {
        if (btn_close is not { CanClick: true } cross) return false;
        cross.Press();
        return true;
    }

    /// <summary>Escape is for this window also while a contest runs or somebody is rung: the menu comes after that.</summary>
    internal virtual bool WantsEscape => false;

    /// <summary>Closes the window without a sound.</summary>
    public void Hide()
    {
        if (IsClosing) return;
        IsClosing = true;
        Closing();
        if (growing is { Running: true }) Stage.Current.Input.On = true;
        growing?.Kill();
        // All is over, but its last picture goes with the frame, which would stand there empty.
        content.Lingers = content.Active;
        content.Active = false;
        var size = content.Size;
        bk.Add(content.Pin(0.5f, 0.5f).At(0, 0, size.X, size.Y));
        content.ToBack();
        bk.SizeTo(0, 0, GrowTime).Then(Object.Destroy);
    }

    public void SetFront()
    {
        if (isneedtolastSibling) BringToFront(Object);
    }

    void IClickWithin.ClickWithin() => SetFront();

    /// <summary>Brings a window before all others, the evidence box among them. Alerts stay behind a break-in.</summary>
    internal static void BringToFront(SceneObject window)
    {
        if (gameManager.homeScene is { } home && window.Parent is { } layer
            && (layer == home.dialogtool || layer == home.middle || layer == home.otherdialogpanel && !home.Iscanopentool())) layer.ToFront();
        window.ToFront();
    }
}
