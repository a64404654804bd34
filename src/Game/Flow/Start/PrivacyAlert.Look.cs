/*
 * Builds the consent scene in a static template method and holds the two animations of its window.
 * Scene creates the component first and then fills its fields, and the button callbacks reach the
 * panels through that same instance. The window starts inactive with the short panel in front, and
 * Open and Leave are registered by name so that they can be started with Play.
 */
using Engine;
using static Game.Theme;

namespace Game;

partial class PrivacyAlert
{
    Button link = null!;
    /// <summary>
    /// Assigned in Scene and not in a constructor, so nothing may use them before Scene has built
    /// the panels.
    /// </summary>
    SceneObject window = null!, shortPanel = null!, detailPanel = null!, waiting = null!;

    [Sample(":detail")]
    static void Detail()
    {
        Stage.Current.Load("load");
        Samples.Wait(1);
        Stage.Current.Root.GetBelow<PrivacyAlert>().First().ShowDetail(shown: true);
    }

    /// <summary>The start-up scene: the question, a sign that the game is loading, and the advice to use headphones.</summary>
    [Template("Scene/load"), Sample(After = 2)]
    static SceneObject Scene()
    {
        GameManager.Begin();
        var alert = new PrivacyAlert();
        alert.link = QuietButton("^consent_link", () => alert.ShowDetail(shown: true));
        alert.link.Caption().Color = Accent;
        var agree = MainButton("^consent_agree", alert.Agree);
        var refuse = Button("^consent_refuse", Stage.Current.Quit);
        var back = Button("^consent_back", () => alert.ShowDetail(shown: false));
        alert.shortPanel = Group("short",
            Icon("lamp", 48, Lamp).FromTop(40),
            Label("^consent_title", Title, align: TextAlign.Center, bold: true).AlongTop(top: 104, height: 40, sides: 48),
            Label("^consent_short", Body, Soft, TextAlign.Top).AlongTop(top: 164, height: 110, sides: 56),
            alert.link.FromTop(286, 340, 44),
            refuse.FromBottomLeft(48, 36, 284, 56),
            agree.FromBottomRight(48, 36, 284, 56)).Fill();
        alert.shortPanel.With(new QuestionKeys(agree, alert.link, refuse));
        alert.detailPanel = Group("detail",
            Scroll(new SceneObject("text").With(new LayoutGroup { Stretches = true, Right = 28 }).WithChildren(Paragraph("^consent_detail", Small, Soft, TextAlign.TopLeft))).Fill(left: 48, top: 40, right: 40, bottom: 116),
            back.FromBottom(36, 284, 56)).Fill();
        // Escape stands for the back button here; the short panel names no answer for Escape.
        alert.detailPanel.With(new QuestionKeys(back) { EscapeAnswer = back });
        // Transparent as well as inactive, so that a fade-in starts from nothing when the panel is
        // activated.
        alert.detailPanel.Alpha = 0;
        alert.detailPanel.Active = false;
        var card = Card(shadow: 28);
        alert.window = card.WithChildren(alert.shortPanel, alert.detailPanel).At(0, 0, 680, 462);
        alert.window.ClipRadius = Corner;
        alert.window.Active = false;

        alert.RegisterAnimation(OpenAnimation, alert.Open);
        alert.RegisterAnimation(LeaveAnimation, alert.Leave);

        alert.waiting = Group("LoadingProgress", Icon("lamp", 56, Lamp)).At(0, 0, 56, 56);
        alert.waiting.Alpha = 0;
        var words = Label("^start_headphones", Body, Soft, TextAlign.Center).At(0, -96, 1200, 80);
        words.Name("VoiceTextCanvasGroup").Object.Alpha = 0;
        return alert.Object.Fill().With(new MenuSounds()).WithChildren(alert.waiting, words, alert.window);
    }

    /// <summary>
    /// Alpha is zero before the window becomes active, so it doesn't flash at full strength. Only
    /// the fade is awaited; the growth from 0.92 runs beside it for the same 0.25 seconds.
    /// </summary>
    Routine Open()
    {
        window.Alpha = 0;
        window.Active = true;
        window.Scale = new(0.92f);
        window.ScaleTo(1, 0.25f);
        yield return window.FadeTo(1, 0.25f);
    }

    /// <summary>
    /// Input goes first, so that no button can be pressed during the fade, and the window is
    /// deactivated only once it is invisible.
    /// </summary>
    Routine Leave()
    {
        window.Interactable = false;
        yield return window.FadeTo(0, 0.25f);
        window.Active = false;
    }
}
