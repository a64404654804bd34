using Engine;
using SkiaSharp;

namespace Game;

/// <summary>While people talk in a window, it is all there is: everything else waits behind it, nobody rings, and a click anywhere goes on.</summary>
public sealed class Conversation : Component
{
    readonly SceneObject cover = new SceneObject("noclose") { Active = false }.With(new Panel { Color = SKColors.Black.WithAlpha(120) });
    readonly ChatBak chatBak = Kit.Letterbox();
    CustomDialog dialog = null!;
    bool isRecorded;

    /// <summary>Gives a window that has its frame already the means to hold a conversation.</summary>
    /// <param name="goOn">What a click does.</param>
    public static Conversation In(CustomDialog dialog, Action goOn)
    {
        var talk = new Conversation { dialog = dialog };
        // Between the parts of the content one hits the frame.
        foreach (var part in new[] { dialog.content, dialog.bk }) part.With(new ClickHandler { Clicked = () => { if (!talk.IsPointerOnClose) goOn(); } });
        foreach (var part in new[] { talk.cover, talk.chatBak.Object }) part.With(new ClickHandler { Clicked = () => { goOn(); if (IsPointerOnDock) Reason.Say("^talk_first"); } });
        dialog.Object.With(talk).Add(talk.cover.At(0, 0, 8000, 8000), talk.chatBak);
        talk.cover.ToBack();
        return talk;
    }

    /// <summary>Whoever wants to close the window doesn't want to hear more.</summary>
    bool IsPointerOnClose => Stage.Current.Input is var input && input.Hit(input.Pixel)?.IsIn(dialog.btn_close!.Object) == true;

    /// <summary>Whoever wants a tool, such as the notes, is told when it can be had.</summary>
    static bool IsPointerOnDock => Stage.Current.Input.Pixel is var at && gameManager.homeScene is { computerButtonBox.Object.ScreenRect: var dock } && dock.Contains(at.X, at.Y);

    /// <param name="isRecorded">Whoever leaves meanwhile needn't hear it again.</param>
    public void Begin(bool isRecorded = false)
    {
        this.isRecorded = isRecorded;
        SetModal(true);
        dialog.HoldsCalls = true;
        chatBak.ShowCourse();
    }

    /// <summary>The window is one among others again. Calls wait until it no longer <see cref="CustomDialog.HoldsCalls"/>.</summary>
    public void End()
    {
        SetModal(false);
        chatBak.HideBlack();
    }

    void SetModal(bool on)
    {
        dialog.Object.Layer = on ? Above.Conversation : null;
        cover.Active = on;
        dialog.btn_close!.Interactable = !on;
        if (dialog.bk.Find("img_drag") is { } handle) handle.Active = !on;
    }

    static Conversation[] ActiveTalks => [.. Windows.All.Select(window => window.Get<Conversation>()).OfType<Conversation>().Where(talk => talk.cover.Active)];

    /// <summary>Everything else lies in the dark behind it.</summary>
    public static bool IsUnderWay => ActiveTalks.Length > 0;

    /// <summary>Somebody talks, and whoever leaves now begins the talk again.</summary>
    public static bool BeginsAgain => Array.Exists(ActiveTalks, talk => !talk.isRecorded);

    /// <summary>Something has happened that can't wait: whoever talks is cut off.</summary>
    public static void CutOff()
    {
        foreach (var talk in ActiveTalks) talk.dialog.Hide();
    }

    sealed class ClickHandler : Component, IClickWithin
    {
        public required Action Clicked { get; init; }
        public void ClickWithin() => Clicked();
    }
}
