using static Game.Theme;

namespace Game;

/// <summary>The small panel beside a pressed clue, with one button that takes the clue. A press elsewhere closes it.</summary>
sealed class CluePanel : Component, IPointerDown, IClick, IKey
{
    public const float Height = 60;
    const float ButtonMargin = 6, GrowTime = 0.3f, TakenNoticeTime = 1.5f;

    /// <summary>Smallest distance between the panel and the edge of the screen.</summary>
    public const float ScreenMargin = 12;

    readonly Button takeButton;
    readonly SceneObject backdrop = new Area();
    readonly Action onClosed;
    bool isClosing;

    /// <summary>Opens the panel for a clue. If the player has the clue, the panel only says so and closes by itself.</summary>
    /// <param name="mark">The phrase or picture on the page.</param>
    /// <param name="clue">Id of the clue.</param>
    /// <param name="place">Returns the position of the panel's lower left
    /// corner, from the middle of the screen, for the panel's size.</param>
    /// <param name="take">Called when the player takes the clue.</param>
    /// <param name="closed">Called when the panel closes, whether the clue was taken or not.</param>
    public static CluePanel Offer(Component mark, string clue, Func<Vector2, Vector2> place, Action take, Action closed)
    {
        var isTaken = Clue.IsOwned(clue) || Clue.IsDownloading(clue);
        var panel = new CluePanel(clue, take, closed);
        panel.takeButton.Interactable = !isTaken;
        mark.Object.Add(panel);
        Stage.Current.Input.Expect(panel.Object);       // keys count at once, although the panel has just appeared
        var sizeOnScreen = panel.Object.Size * Zoom(mark.Object);
        var lowerLeftCorner = place(sizeOnScreen);
        panel.Open(lowerLeftCorner);
        if (isTaken) panel.Delay(TakenNoticeTime, panel.Close);
        return panel;
    }

    CluePanel(string clue, Action take, Action closed)
    {
        const float iconAndMargins = 76;
        onClosed = closed;
        var (label, icon) = ButtonFor(clue);
        var text = OneLine(label, Body, bold: true);
        var buttonWidth = TextLayout.MeasureWidth(text.Content, text.Style) + iconAndMargins;
        takeButton = Button(label, () => Take(take), icon).Name("btn_add");
        backdrop.With(new Backdrop { Panel = this });
        var card = Card(radius: 12, shadow: 18).WithChildren(takeButton.Fill(margin: ButtonMargin));
        Object.With(new MenuSounds(Sounds.ClueTaken));
        Object.Layer = ZOrder.Offer;
        this.Name("buttons").FromBottomLeft(0, 0, buttonWidth + 2 * ButtonMargin, Height).WithChildren(
            backdrop.Name("img_notclick").At(0, 0, 8000, 8000),     // larger than any screen
            card.Fill());
    }

    /// <summary>What the button says: that it takes or downloads the clue, or that the player has it already.</summary>
    static (string Label, string Icon) ButtonFor(string clue)
    {
        if (Clue.IsDownloading(clue)) return ("^file_load01", "download");
        if (Clue.IsOwned(clue)) return ("^getitem", "check");
        return Clue.NeedsDownload(clue) ? ("^file_load04", "download") : ("^highlighttip01", "add");
    }

    void Take(Action take)
    {
        if (isClosing) return;
        take();
        Close();
    }

    // A click on the rim counts for the button. The clue behind the panel doesn't get the press.
    void IPointerDown.PointerDown(PointerEvent e) { }
    void IClick.Click(PointerEvent e) => takeButton.Press();

    // --- open and close ----------------------------------------------------------------------------------------

    /// <summary>Lets the panel grow beside the clue.</summary>
    void Open(Vector2 lowerLeftCorner)
    {
        gameManager.CanTakeClues = false;       // no other clue can be pressed until the panel has grown
        PlaceOnScreen(lowerLeftCorner);
        Object.Alpha = 0;
        Object.Scale = new(0.6f);
        Object.FadeTo(1, GrowTime).With(Eases.OutCirc);
        Object.ScaleTo(1, GrowTime).With(Eases.OutCirc).Then(() => gameManager.CanTakeClues = true);
    }

    /// <summary>Scale of the clue on the screen: more than 1 on an enlarged page.</summary>
    static float Zoom(SceneObject clue) => clue.ScreenMatrix.ScaleX / Stage.Current.Zoom;

    /// <summary>Places the panel's lower left corner here, or as near as possible if the panel would leave the screen.</summary>
    void PlaceOnScreen(Vector2 wantedCorner)
    {
        // Positions count from the middle of the screen.
        var upperRightOfScreen = Stage.Current.Root.Size / 2 - new Vector2(ScreenMargin);
        var lowerLeftOfScreen = -upperRightOfScreen;
        var sizeOnScreen = Object.Size * Zoom(Object.Parent!);
        Object.WorldPosition = Vector2.Clamp(wantedCorner, lowerLeftOfScreen, upperRightOfScreen - sizeOnScreen);
    }

    /// <summary>Lets the panel shrink and disappear, whether the clue was taken or not.</summary>
    public void Close()
    {
        if (isClosing) return;
        isClosing = true;
        gameManager.CanTakeClues = true;
        backdrop.Active = false;
        Object.TakesPointer = false;
        onClosed();
        Object.FadeTo(0, GrowTime / 2);
        Object.ScaleTo(0.6f, GrowTime / 2).Then(Object.Destroy);
    }

    /// <summary>True while a clue is offered.</summary>
    internal static bool IsAnyOpen => Stage.Current.Scene.GetBelow<CluePanel>().Any(panel => !panel.isClosing);

    /// <summary>Closes every open panel, because a window opens over it or the clue can't be taken any more.</summary>
    public static void CloseAll()
    {
        foreach (var panel in Stage.Current.Scene.GetBelow<CluePanel>().ToArray()) panel.Close();
    }

    protected override void Destroyed()
    {
        if (!isClosing) gameManager.CanTakeClues = true;        // the page may have closed while the panel was growing
    }

    /// <summary>Escape closes the panel, not the window below it; return and space take the clue.</summary>
    bool IKey.Takes(Key key) => !isClosing && key is Key.Escape or Key.Enter or Key.Space;
    void IKey.KeyDown(Key key)
    {
        if (key == Key.Escape) Close();
        else takeButton.Press();
    }

    /// <summary>
    /// Covers everything below the panel. A press closes the panel and is then passed
    /// to the object below the pointer; the wheel closes it and scrolls the page.
    /// </summary>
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
