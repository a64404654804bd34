using System.Numerics;
using Engine;

namespace Game;

/// <summary>The small panel below a pressed clue, with one button that takes it. A press elsewhere sends it away.</summary>
sealed partial class CluePanel : Component, IPointerDown, IClick, IKey
{
    const float Time = 0.3f, Reading = 1.5f;

    Action closed = null!;
    bool closing;

    /// <summary>Opens the panel on behalf of a clue.</summary>
    /// <param name="place">Where its lower left corner goes, from the middle of the screen, when it is of this size there.</param>
    public static CluePanel Offer(Component clue, string itemid, Func<Vector2, Vector2> place, Action take, Action closed)
    {
        var owned = Clue.Owned(itemid) || Clue.IsLoading(itemid);
        var panel = Clue.IsLoading(itemid) ? Make("^file_load01", "download") : owned ? Make("^getitem", "check")
            : Clue.Loads(itemid) ? Make("^file_load04", "download") : Make("^highlighttip01", "add");
        panel.closed = closed;
        panel.btn_add.Interactable = !owned;
        panel.btn_add.Clicked += () =>
        {
            if (panel.closing) return;
            take();
            panel.Close();
        };
        clue.Object.Add(panel);
        Stage.Current.Input.Expect(panel.Object);
        panel.Open(place(panel.Object.Size * Zoom(clue.Object)));
        if (owned) panel.Delay(Reading, panel.Close);
        return panel;
    }

    // Its rim is as good as the button, and nothing for the clue behind it.
    void IPointerDown.PointerDown(PointerEvent e) { }
    void IClick.Click(PointerEvent e) => btn_add.Press();

    void Open(Vector2 at)
    {
        // No second clue while the panel grows.
        gameManager.iscancollect = false;
        Place(at);
        Object.Alpha = 0;
        Object.Scale = new(0.6f);
        Object.FadeTo(1, Time).With(Eases.OutCirc);
        Object.ScaleTo(1, Time).With(Eases.OutCirc).Then(() => gameManager.iscancollect = true);
    }

    /// <summary>How much larger it is on what is read large.</summary>
    static float Zoom(SceneObject clue) => clue.ScreenMatrix.ScaleX / Stage.Current.Zoom;

    /// <summary>Keeps the whole panel on the screen.</summary>
    void Place(Vector2 at)
    {
        var edge = Stage.Current.Root.Size / 2 - new Vector2(12);
        Object.WorldPosition = Vector2.Clamp(at, -edge, edge - Object.Size * Zoom(Object.Parent!));
    }

    public void Close()
    {
        if (closing) return;
        closing = true;
        gameManager.iscancollect = true;
        around.Object.Active = false;
        Object.TakesPointer = false;
        closed();
        Object.FadeTo(0, Time / 2);
        Object.ScaleTo(0.6f, Time / 2).Then(Object.Destroy);
    }

    /// <summary>Escape puts away what came up last, and not the window below it.</summary>
    bool IKey.Takes(Key key) => key is Key.Escape or Key.Enter or Key.Space && !closing;
    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape) Close(); else btn_add.Press();
    }

    protected override void Destroyed()
    {
        if (!closing) gameManager.iscancollect = true;
    }

    /// <summary>Lies behind the panel and over everything else. A press sends the panel away and then counts for what it was meant for; the wheel goes on scrolling the page.</summary>
    sealed class Cover : Component, IPointerDown, IWheel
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
            e.Passes = true;
        }
    }
}
