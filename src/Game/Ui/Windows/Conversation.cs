namespace Game;

/// <summary>
/// Makes a window modal while people talk in it: the rest of the screen is dark, calls wait, and a click anywhere continues.
/// </summary>
public sealed class Conversation : Component
{
    readonly CustomDialog dialog;
    readonly Action goOn;
    readonly SceneObject cover = new("noclose");
    readonly ChatBak blackBars = Kit.Letterbox();
    bool isRecorded;

    Conversation(CustomDialog dialog, Action goOn)
    {
        this.dialog = dialog;
        this.goOn = goOn;
        dialog.content.With(new ClickHandler(ClickWindow));
        dialog.bk.With(new ClickHandler(ClickWindow));      // the frame gets the clicks between the parts of the content
        cover.With(new Panel { Color = SKColors.Black.WithAlpha(120) }).With(new ClickHandler(ClickDarkness));
        blackBars.Object.With(new ClickHandler(ClickDarkness));
    }

    /// <summary>Adds a conversation to a window that already has its frame.</summary>
    /// <param name="goOn">Called at each click.</param>
    public static Conversation AddTo(CustomDialog dialog, Action goOn)
    {
        const float largerThanAnyScreen = 8000;
        var conversation = new Conversation(dialog, goOn);
        dialog.Object.With(conversation).WithChildren(
            conversation.cover.At(0, 0, largerThanAnyScreen, largerThanAnyScreen).Hide(),
            conversation.blackBars);
        conversation.cover.ToBack();        // behind the window, in front of the rest of the screen
        return conversation;
    }

    /// <summary>Handles all clicks within the window, also those on its buttons.</summary>
    void ClickWindow()
    {
        if (!IsPointerOnClose) goOn();
    }

    /// <summary>
    /// The conversation goes on even if the click was meant for a tool, and the player is told why the tool doesn't open.
    /// </summary>
    void ClickDarkness()
    {
        goOn();
        if (IsPointerOnDock) ReasonBubble.Show("^talk_first");
    }

    /// <summary>True if the pointer is over the close button: a click there doesn't continue the conversation.</summary>
    bool IsPointerOnClose
    {
        get
        {
            var input = Stage.Current.Input;
            return input.Hit(input.Pixel)?.IsIn(dialog.btn_close!.Object) == true;
        }
    }

    static bool IsPointerOnDock => gameManager.homeScene?.Dock.Object.HasPointer() == true;

    /// <param name="isRecorded">False if the conversation has to start again
    /// after the player has quit; true if it is already saved as heard.</param>
    public void Begin(bool isRecorded = false)
    {
        this.isRecorded = isRecorded;
        SetModal(on: true);
        dialog.DelaysCalls = true;
        blackBars.ShowCourse();     // slides them in
    }

    /// <summary>
    /// Makes the window an ordinary one again. Calls wait until it no longer <see cref="CustomDialog.DelaysCalls"/>.
    /// </summary>
    public void End()
    {
        SetModal(on: false);
        blackBars.HideBlack();
    }

    /// <summary>Darkens the rest of the screen, and keeps the player from closing or moving the window.</summary>
    void SetModal(bool on)
    {
        dialog.Object.Layer = on ? ZOrder.Conversation : null;
        cover.Active = on;
        dialog.btn_close!.Interactable = !on;
        var dragArea = dialog.bk.Find("img_drag");
        if (dragArea is not null) dragArea.Active = !on;
    }

    static IEnumerable<Conversation> UnderWay =>
        Windows.All.Select(window => window.Get<Conversation>()).OfType<Conversation>().Where(talk => talk.cover.Active);

    /// <summary>True while a conversation is going on in any window.</summary>
    public static bool IsActive => UnderWay.Any();

    /// <summary>True if quitting now would restart a conversation from its beginning.</summary>
    public static bool RestartsIfLeft => UnderWay.Any(talk => !talk.isRecorded);

    /// <summary>Ends all conversations, for events that can't wait.</summary>
    public static void Interrupt()
    {
        foreach (var talk in UnderWay.ToArray()) talk.dialog.Hide();
    }

    sealed class ClickHandler(Action clicked) : Component, IClickWithin
    {
        public void ClickWithin() => clicked();
    }
}
