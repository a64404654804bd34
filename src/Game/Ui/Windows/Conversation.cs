using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// Makes a window modal while people talk in it: the rest of the screen is dark, calls wait, and a click anywhere continues.
/// </summary>
public sealed class Conversation : Component
{
    readonly SceneObject cover = new SceneObject("noclose") { Active = false }.With(new Panel { Color = SKColors.Black.WithAlpha(120) });
    readonly ChatBak blackBars = Kit.Letterbox();
    CustomDialog dialog = null!;
    bool isRecorded;

    /// <summary>Adds a conversation to a window that already has its frame.</summary>
    /// <param name="goOn">Called at each click.</param>
    public static Conversation AddTo(CustomDialog dialog, Action goOn)
    {
        var conversation = new Conversation { dialog = dialog };
        // The content gets the clicks on its parts, the frame those between them.
        foreach (var part in new[] { dialog.content, dialog.bk }) part.With(new ClickHandler { Clicked = ClickWindow });
        foreach (var part in new[] { conversation.cover, conversation.blackBars.Object })
            part.With(new ClickHandler { Clicked = ClickDarkness });
        // Larger than any screen.
        dialog.Object.With(conversation).Add(conversation.cover.At(0, 0, 8000, 8000), conversation.blackBars);
        conversation.cover.ToBack();
        return conversation;

        // Called for all clicks within the window, also for those on its buttons.
        void ClickWindow()
        {
            if (!conversation.IsPointerOnClose) goOn();
        }

        // The conversation goes on even if the click was meant for a tool, and the player is told why the tool doesn't open.
        void ClickDarkness()
        {
            goOn();
            if (IsPointerOnDock) ReasonBubble.Show("^talk_first");
        }
    }

    /// <summary>True if the pointer is over the close button: a click there doesn't continue the conversation.</summary>
    bool IsPointerOnClose => Stage.Current.Input.Hit(Stage.Current.Input.Pixel)?.IsIn(dialog.btn_close!.Object) == true;

    static bool IsPointerOnDock =>
        gameManager.homeScene is { computerButtonBox.Object.ScreenRect: var dock } && dock.Contains(Stage.Current.Input.Pixel.X, Stage.Current.Input.Pixel.Y);

    /// <param name="isRecorded">False if the conversation has to start again
    /// after the player has quit; true if it is already saved as heard.</param>
    public void Begin(bool isRecorded = false)
    {
        this.isRecorded = isRecorded;
        SetModal(true);
        dialog.DelaysCalls = true;
        blackBars.ShowCourse();     // slides them in
    }

    /// <summary>
    /// Makes the window an ordinary one again. Calls wait until it no longer <see cref="CustomDialog.DelaysCalls"/>.
    /// </summary>
    public void End()
    {
        SetModal(false);
        blackBars.HideBlack();
    }

    void SetModal(bool on)
    {
        dialog.Object.Layer = on ? ZOrder.Conversation : null;
        cover.Active = on;
        dialog.btn_close!.Interactable = !on;
        if (dialog.bk.Find("img_drag") is { } handle) handle.Active = !on;
    }

    static Conversation[] ActiveConversations =>
        [.. Windows.All.Select(window => window.Get<Conversation>()).OfType<Conversation>().Where(conversation => conversation.cover.Active)];

    /// <summary>True while a conversation is going on in any window.</summary>
    public static bool IsActive => ActiveConversations.Length > 0;

    /// <summary>True if quitting now would restart a conversation from its beginning.</summary>
    public static bool RestartsIfLeft => Array.Exists(ActiveConversations, conversation => !conversation.isRecorded);

    /// <summary>Ends all conversations, for events that can't wait.</summary>
    public static void Interrupt()
    {
        foreach (var conversation in ActiveConversations) conversation.dialog.Hide();
    }

    sealed class ClickHandler : Component, IClickWithin
    {
        public required Action Clicked { get; init; }
        public void ClickWithin() => Clicked();
    }
}
