/*
 * Dims the window behind a box with a message and one button, which also answers the Escape key.
 * The object starts invisible and fades in once created; an answer runs the callback at once,
 * while the box is still fading out before it is destroyed.
 */
using static Game.Intrusion;

namespace Game;

/// <summary>A message that covers a window's content until the player presses OK.</summary>
sealed class InvadeAlert : Component
{
    readonly Button okButton;
    readonly Action? answered;

    internal InvadeAlert(string message, Action? answered = null)
    {
        this.answered = answered;
        okButton = MainButton("^btn_ok", Answer, brand: Brand);
        var words = Label(message, Theme.Title, Brand.Ink, TextAlign.Center);
        var box = new Panel { Color = Brand.Sheet, Border = Brand.Accent, Radius = 12, Shadow = 30 };
        box.WithChildren(
            words.Fill(left: 40, top: 24, right: 40, bottom: 92),
            okButton.Name("btnOk").FromBottom(28, 240, 52));

        Object.With(new Panel { Color = Brand.Ground.WithAlpha(200) });
        Object.With(new QuestionKeys(okButton) { EscapeAnswer = okButton });
        this.Fill().WithChildren(box.At(0, 30, 680, 220));
        Object.Alpha = 0;
    }

    protected override void Created() => Object.FadeTo(1, 0.3f);

    void Answer()
    {
        // Without this, another press during the 0.3 second fade would run the callback again.
        okButton.Interactable = false;
        Object.FadeTo(0, 0.3f).Then(Object.Destroy);
        answered?.Invoke();
    }
}
