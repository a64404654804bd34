/*
 * Builds a card with a single button, fades it in once started, and destroys it after fading it
 * out, so each showing needs a new instance.
 */
using static Game.Theme;

namespace Game;

/// <summary>A short notice before the first evening, beside the menu.</summary>
public sealed class NoticeAlert : Component
{
    const float TextWidth = 448, Padding = 36;

    [Sample]
    static void Sample() => Stage.Current.Load("home");

    [Template("Dialog/noticeAlert")]
    NoticeAlert()
    {
        var title = Label("^notice_title", Title, bold: true);
        var text = Paragraph("^notice_text", Small, Ink);
        var closeButton = Button("^btn_ok", CloseAlert);
        closeButton.Object.With(new QuestionKeys(closeButton) { EscapeAnswer = closeButton });
        var layout = new LayoutGroup { Spacing = 28, Left = Padding, Right = Padding, Top = 32, Bottom = 32 };
        Object.With(Card(shadow: 28)).With(layout).WithChildren(
            title.At(0, 0, TextWidth, 40),
            text.At(0, 0, TextWidth, 0),
            closeButton.At(0, 0, 180, 52));
        // The width is 448 + 2 * 36 = 520; the height of 0 leaves the layout to fit the text.
        this.FromTopLeft(700, 424, TextWidth + 2 * Padding, 0);
    }

    protected override void Started() => Object.FadeIn(0.4f);

    void CloseAlert()
    {
        // Without this, a second press during the fade would start another fade and destroy again.
        Object.Interactable = false;
        Object.FadeTo(0, 0.2f).Then(Object.Destroy);
    }
}
