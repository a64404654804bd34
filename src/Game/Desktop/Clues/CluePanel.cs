using System.Numerics;
using Engine;

namespace Game;

/// <summary>The small panel beside a pressed clue, with one button that takes the clue. A press elsewhere closes it.</summary>
sealed partial class CluePanel : Component, IPointerDown, IClick, IKey
{
    const float GrowTime = 0.3f, OwnedNoticeTime = 1.5f;

    /// <summary>Kept free between the panel and the edge of the screen.</summary>
    public const float ScreenMargin = 12;

    Action onClosed = null!;
    bool isClosing;

    /// <summary>Opens the panel on behalf of a clue.</summary>
    /// <param name="place">Lower left corner of the panel, from the middle of the screen, for the size that is passed.</param>
    public static CluePanel Offer(Component clue, string itemid, Func<Vector2, Vector2> place, Action take, Action closed)
    {
        var owned = Clue.IsOwned(itemid) || Clue.IsDownloading(itemid);
        var panel = Clue.IsDownloading(itemid) ? Make("^file_load01", "download") : owned ? Make("^getitem", "check")
            : Clue.NeedsDownload(itemid) ? Make("^file_load04", "download") : Make("^highlighttip01", "add");
        panel.onClosed = closed;
        panel.btn_add.Interactable = !owned;
        panel.btn_add.Clicked += () =>
        {
            if (panel.isClosing) return;
            take();
            panel.Close();
        };
        clue.Object.Add(panel);
        Stage.Current.Input.Expect(panel.Object);
        panel.Open(place(panel.Object.Size * Zoom(clue.Object)));
        if (owned) panel.Delay(OwnedNoticeTime, panel.Close);
        return panel;
    }

    /// <summary>Closes every open offer: a window opens over it, or the clue can't be taken any more.</summary>
    public static void CloseAll()
    {
        foreach (var offer in Stage.Current.Scene.GetBelow<CluePanel>().ToArray()) offer.Close();
    }

    // A click on the rim counts for the button. The clue behind the panel doesn't get the press.
    void IPointerDown.PointerDown(PointerEvent e) { }
    void IClick.Click(PointerEvent e) => btn_add.Press();

    void Open(Vector2 at)
    {
        // While the panel grows no second clue can be pressed.
        gameManager.iscancollect = false;
        Place(at);
        Object.Alpha = 0;
        Object.Scale = new(0.6f);
        Object.FadeTo(1, GrowTime).With(Eases.OutCirc);
        Object.ScaleTo(1, GrowTime).With(Eases.OutCirc).Then(() => gameManager.iscancollect = true);
    }

    /// <summary>Scale of the clue on the screen: more than 1 on an enlarged page.</summary>
    static float Zoom(SceneObject clue) => clue.ScreenMatrix.ScaleX / Stage.Current.Zoom;

    /// <summary>Keeps the whole panel on the screen.</summary>
    void Place(Vector2 at)
    {
        var edge = Stage.Current.Root.Size / 2 - new Vector2(ScreenMargin);
        Object.WorldPosition = Vector2.Clamp(at, -edge, edge - Object.Size * Zoom(Object.Parent!));
    }

    public void Close()
    {
        if (isClosing) return;
        isClosing = true;
        gameManager.iscancollect = true;
        backdrop.Object.Active = false;
        Object.TakesPointer = false;
        onClosed();
        Object.FadeTo(0, GrowTime / 2);
        Object.ScaleTo(0.6f, GrowTime / 2).Then(Object.Destroy);
    }

    /// <summary>Escape closes the panel, not the window below it; return and space take the clue.</summary>
    bool IKey.Takes(Key key) => key is Key.Escape or Key.Enter or Key.Space && !isClosing;
    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape) Close(); else btn_add.Press();
    }

    protected override void Destroyed()
    {
        if (!isClosing) gameManager.iscancollect = true;
    }

    /// <summary>Covers everything below the panel. A press closes the panel and is then passed to the object below the pointer; the wheel closes it and scrolls the page.</summary>
    sealed class Backdrop : Component, IPointerDown, IWheel
    {
        public required CluePanel Panel { get; init; }

        public void PointerDown(PointerEvent e)
        {
            Panel.Close();
            Stage.Current.Input.PressAgain();
        }

        public void Wheel(PointerEvent e)
        {
            Panel.Close();
            e.Bubbles = true;
        }
    }
}
