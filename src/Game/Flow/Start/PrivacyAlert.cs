/*
 * Decides at start-up whether the consent question is needed. Started reads the stored answer and
 * either plays the opening animation or goes straight to Begin; Agree stores the answer and then
 * joins the same path. Begin shows the loading sign and starts the game. The window holds a short
 * and a detailed panel, and ShowDetail swaps them through ChangePanel, which crossfades them while
 * it resizes the window.
 */
using static Game.Theme;

namespace Game;

/// <summary>The start-up scene. Asks once whether the player agrees to what is stored on this computer.</summary>
public sealed class PrivacyAlert : Component
{
    const float ChangeTime = 0.1f;
    const float ShortWidth = 680, ShortHeight = 462, DetailWidth = 940, DetailHeight = 585;
    const string OpenAnimation = "ani_showalertfast", LeaveAnimation = "ani_hidealert";

    readonly SceneObject window, shortPanel, detailPanel;

    /// <summary>Shows that the game is loading.</summary>
    readonly SceneObject waiting = Group("LoadingProgress", Icon("lamp", 56, Lamp));

    [Sample(":detail")]
    static void Detail()
    {
        Stage.Current.Load("load");
        Samples.Wait(1);
        Stage.Current.Root.GetBelow<PrivacyAlert>().First().ShowDetail(shown: true);
    }

    [Template("Scene/load"), Sample(After = 2)]
    static SceneObject Scene()
    {
        GameManager.Begin();
        return new PrivacyAlert();
    }

    PrivacyAlert()
    {
        shortPanel = MakeShortPanel();
        detailPanel = MakeDetailPanel();
        window = Card(shadow: 28).WithChildren(
            shortPanel.Fill(),
            detailPanel.Fill().Hide());
        window.ClipChildren(cornerRadius: Corner);
        // Registered in the constructor because Started and Agree play these routines by name.
        RegisterAnimation(OpenAnimation, Open);
        RegisterAnimation(LeaveAnimation, Leave);

        waiting.Alpha = 0;
        var headphonesAdvice = Label("^start_headphones", Body, Soft, TextAlign.Center);
        headphonesAdvice.Object.Alpha = 0;      // BeginGame finds it by its name and shows it
        Object.Fill().With(new MenuSounds()).WithChildren(
            waiting.At(0, 0, 56, 56),
            headphonesAdvice.Name("VoiceTextCanvasGroup").At(0, -96, 1200, 80),
            window.At(0, 0, ShortWidth, ShortHeight).Hide());
    }

    SceneObject MakeShortPanel()
    {
        var title = Label("^consent_title", Title, align: TextAlign.Center, bold: true);
        var text = Label("^consent_short", Body, Soft, TextAlign.Top);
        var detailButton = QuietButton("^consent_link", () => ShowDetail(shown: true));
        detailButton.Caption().Color = Accent;
        var agreeButton = MainButton("^consent_agree", Agree);
        // Refusing stores nothing, so the question comes again at the next start.
        var refuseButton = Button("^consent_refuse", Stage.Current.Quit);
        return Group("short",
            Icon("lamp", 48, Lamp).FromTop(40),
            title.AlongTop(top: 104, height: 40, sides: 48),
            text.AlongTop(top: 164, height: 110, sides: 56),
            detailButton.FromTop(286, 340, 44),
            refuseButton.FromBottomLeft(48, 36, 284, 56),
            agreeButton.FromBottomRight(48, 36, 284, 56)).With(new QuestionKeys(agreeButton, detailButton, refuseButton));
    }

    SceneObject MakeDetailPanel()
    {
        var text = new SceneObject("text").With(new LayoutGroup { Stretches = true, Right = 28 }).WithChildren(
            Paragraph("^consent_detail", Small, Soft));
        var backButton = Button("^consent_back", () => ShowDetail(shown: false));
        return Group("detail",
            Scroll(text).Fill(left: 48, top: 40, right: 40, bottom: 116),
            backButton.FromBottom(36, 284, 56)).With(new QuestionKeys(backButton) { EscapeAnswer = backButton });
    }

    protected override void Started()
    {
        var hasAgreed = Preferences.Text("version") != "";
        if (!hasAgreed) Play(OpenAnimation);
        else Begin();
    }

    void ShowDetail(bool shown)
    {
        if (shown) ChangePanel(shortPanel, detailPanel, DetailWidth, DetailHeight);
        else ChangePanel(detailPanel, shortPanel, ShortWidth, ShortHeight);
    }

    /// <summary>
    /// The leaving panel loses input at once and gets it back only when it has faded in again as
    /// the target. Without that last step, the short panel would stay dead after a visit to the
    /// details and back.
    /// </summary>
    void ChangePanel(SceneObject from, SceneObject to, float width, float height)
    {
        from.Interactable = false;
        // Deactivated only after the fade; doing it at once would make the panel vanish instead of
        // fading.
        from.FadeTo(0, ChangeTime).Then(() => from.Active = false);
        to.Active = true;
        window.SizeTo(width, height, ChangeTime).With(Eases.Linear);
        to.FadeIn(ChangeTime).With(Eases.Linear).Then(() => to.Interactable = true);
    }

    void Agree()
    {
        // This is the value that Started reads, so later starts skip the question.
        Preferences.Set("version", "1");
        // Begin doesn't wait for this animation: the window fades out in 0.25 seconds while the
        // loading sign is already fading in.
        Play(LeaveAnimation);
        Begin();
    }

    void Begin()
    {
        // Preparing the city waits until the sign is fully visible, 0.4 seconds later, whereas
        // BeginGame is called right away and so comes before it.
        waiting.FadeTo(1, 0.4f).Then(() => Run(NightCity.Prepare()));
        gameManager.BeginGame();
    }

    Routine Open()
    {
        window.Active = true;
        window.Scale = new(0.92f);
        window.ScaleTo(1, 0.25f);
        // Only the fade is awaited. The scale tween has the same length, so both finish together.
        yield return window.FadeIn(0.25f);
    }

    Routine Leave()
    {
        window.Interactable = false;
        yield return window.FadeTo(0, 0.25f);
        window.Active = false;
    }
}
