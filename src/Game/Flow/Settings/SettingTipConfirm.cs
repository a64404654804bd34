/*
 * Asks for consent on a card over a dimmed backdrop. Each time the component is enabled, the agree
 * button is locked and Frame counts secondsLeft down until it unlocks. Both answers end in Close,
 * which shrinks the card and then deactivates the object; Agree first sets the flag and calls
 * onAgreed.
 */
using static Game.Theme;

namespace Game;

/// <summary>Explains what underlining takes away, and lets the player agree after three seconds.</summary>
public sealed class SettingTipConfirm : Component
{
    const float WaitTime = 3, ScaleTime = 0.15f, TextWidth = 520, ButtonWidth = 252;

    readonly Action onAgreed;
    readonly SceneObject content;
    readonly Button sureButton;
    float secondsLeft;

    /// <param name="onAgreed">Called when underlining was turned on.</param>
    internal SettingTipConfirm(Action onAgreed)
    {
        this.onAgreed = onAgreed;
        sureButton = Button("", Agree);      // its caption counts down, see Frame
        var refuseButton = MainButton("^tip_lan4", Close);
        // Two buttons of 252 and the gap of 16 make 520, which is TextWidth.
        var answers = Row(16,
            refuseButton.At(0, 0, ButtonWidth, 52),
            sureButton.At(0, 0, ButtonWidth, 52));
        var layout = new LayoutGroup { Spacing = 26, Left = 48, Right = 48, Top = 40, Bottom = 40 };
        content = Card(shadow: 28).Object.With(layout).WithChildren(
            MakeText("^tip_lan1", Title, Ink),
            MakeText("^tip_lan2", Body, Soft),
            MakeText("^tip_lan3", Body, Soft),
            answers.At(0, 0, TextWidth, 52));
        var keys = new QuestionKeys(refuseButton, sureButton) { EscapeAnswer = refuseButton };
        Object.Fill().With(new Panel { Color = SKColors.Black.WithAlpha(130) }).With(keys).WithChildren(
            content.At(0, 0, TextWidth + 2 * 48, 0));
    }

    static Text MakeText(string key, float size, SKColor color) =>
        Paragraph(key, size, color, TextAlign.Top).At(0, 0, TextWidth, 0);

    protected override void Enabled()
    {
        secondsLeft = WaitTime;
        sureButton.Interactable = false;
        Object.Interactable = true;
        // Stops a shrink left over from Close, which would compete with the growth started below.
        content.KillTweens();
        content.Scale = default;
        content.ScaleTo(1, ScaleTime).With(Eases.Linear);
    }

    protected override void Frame()
    {
        // An unlocked button ends the count, so the caption is no longer rewritten. Before that,
        // 2.4 seconds left show as (3).
        if (sureButton.Interactable) return;
        secondsLeft -= Clock.Delta;
        var mustWait = secondsLeft > 0;
        sureButton.Interactable = !mustWait;
        var words = I18N.Say("^tip_lan5");
        var countdown = $"({MathF.Ceiling(secondsLeft)})";
        sureButton.Caption().Content = mustWait ? I18N.JoinSentences(countdown, words) : words;
    }

    void Agree()
    {
        gameManager.IsShowRedTip = true;
        onAgreed();
        Close();
    }

    void Close()
    {
        // Stops a second answer while the card shrinks; Enabled turns input on again.
        Object.Interactable = false;
        content.KillTweens();
        content.ScaleTo(0, ScaleTime).With(Eases.Linear).Then(() => Object.Active = false);
    }
}
