using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A short notice before the first evening, beside the menu.</summary>
public sealed class NoticeAlert : Component
{
    protected override void Started()
    {
        Object.Alpha = 0;
        Object.FadeTo(1, 0.4f);
    }

    void CloseAlert()
    {
        Object.Interactable = false;
        Object.FadeTo(0, 0.2f).Then(Object.Destroy);
    }

    [Sample]
    static void Sample() => Stage.Current.Load("home");

    [Template("Dialog/noticeAlert")]
    static SceneObject Look()
    {
        var notice = new NoticeAlert();
        var card = Card(shadow: 28);
        card.Object.With(notice).With(new LayoutGroup { Spacing = 28, Left = 36, Right = 36, Top = 32, Bottom = 32 });
        var text = Paragraph("^notice_text", Small, Ink);
        text.Object.Width = 448;
        return card.WithChildren(
            Label("^notice_title", Title, bold: true).At(0, 0, 448, 40),
            text,
            Button("^btn_ok", notice.CloseAlert).Object.With(new ButtonKeys(Key.Enter, Key.Space, Key.Escape)).At(0, 0, 180, 52))
.FromTopLeft(700, 424, 520, 0);
    }
}
