namespace Game;

/// <summary>Shows an enlarged copy above everything else. Escape, a click beside it or a double click closes it.</summary>
public sealed class ScalePanel : Component, IPointerDown, IClick, IKey
{
    const float Zoom = 1.5f, FadeTime = 0.2f, DoublePress = 0.2f, Margin = 56;
    const float ScrollBarWidth = 12, CloseButtonWidth = 80;

    readonly SceneObject large;
    readonly Action onClose;
    double lastPressAt = -1;
    bool closing, pressedBeside;

    /// <param name="width">Width of the copy before it is enlarged.</param>
    /// <param name="onClose">Updates the original, which then shows the clues taken from the copy.</param>
    public static ScalePanel Open(float width, Func<SceneObject> copy, Action onClose)
    {
        var panel = new ScalePanel(width, copy(), onClose);
        Home.AlertLayer.Add(panel);
        Home.AlertLayer.ToFront();
        panel.Object.FadeIn(FadeTime);
        return panel;
    }

    ScalePanel(float width, SceneObject copy, Action onClose)
    {
        large = copy;
        this.onClose = onClose;
        PrepareCopy();
        var maxWidth = Stage.Current.Root.Width - 2 * Margin - CloseButtonWidth;
        var zoom = MathF.Min(Zoom, maxWidth / width);
        large.Scale = new(zoom);
        var enlargedWidth = width * zoom;

        var layout = new LayoutGroup { Top = Margin, Bottom = Margin };
        var column = new SceneObject("content").With(layout).WithChildren(large).At(0, 0, enlargedWidth, 0);
        var view = Scroll(column).Object;
        // The view is in the middle of the screen, and as high as the screen.
        view.AnchorMin = new(0.5f, 0);
        view.AnchorMax = new(0.5f, 1);
        var viewWidth = enlargedWidth + ScrollBarWidth;

        var closeButton = IconButton("close", HidePanel, 56, SKColors.White);
        Object.Layer = ZOrder.Enlarged;
        Object.With(new Panel { Color = SKColors.Black.WithAlpha(200) });
        this.Name("ScalePanel").Fill().WithChildren(
            view.At(0, 0, viewWidth, 0),
            closeButton.Name("btn_close").FromTopRight(28, 28));
    }

    /// <summary>Hides the copy's own button to enlarge it, and lets its clues be taken from here.</summary>
    void PrepareCopy()
    {
        if (large.Find("btn_zoom") is { } button) button.Active = false;
        // While a clue that is taken here goes into the evidence box, the box has to be in front of this panel.
        foreach (var text in large.GetBelow<MultiplyText>()) text.RaisesBox = true;
        foreach (var picture in large.GetBelow<PagePicture>()) picture.RaisesBox = true;
    }

    public void PointerDown(PointerEvent e)
    {
        var sinceLastPress = Clock.Now - lastPressAt;
        if (sinceLastPress < DoublePress) HidePanel();
        lastPressAt = Clock.Now;
        // The scroll view also gets presses on plain parts of the copy, so the copy's area is checked as well.
        var isOnPanelOrView = e.PressTarget == Object || e.PressTarget?.Get<ScrollView>() is not null;
        var isOnCopy = large.ScreenRect.Contains(e.Pixel.X, e.Pixel.Y);
        // A press that closes the offer of a clue doesn't close the panel as well.
        var dismissesOffer = large.GetBelow<CluePanel>().Any();
        pressedBeside = isOnPanelOrView && !isOnCopy && !dismissesOffer;
    }

    public void Click(PointerEvent e)
    {
        if (pressedBeside) HidePanel();
    }

    bool IKey.Takes(Key key) => key == Key.Escape;
    void IKey.KeyDown(Key key) => HidePanel();

    public void HidePanel()
    {
        if (closing) return;
        closing = true;
        onClose();
        Object.FadeTo(0, FadeTime);
        Object.ScaleTo(0, FadeTime).Then(Object.Destroy);
    }
}
