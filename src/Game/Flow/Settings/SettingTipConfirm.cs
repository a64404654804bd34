using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>Explains what underlining takes away, and lets the player agree after three seconds.</summary>
public sealed class SettingTipConfirm : Component
{
    const float WaitTime = 3, ScaleTime = 0.15f;

    SceneObject content = null!;
    Button sureButton = null!;
    Text sureText = null!;
    Action sureCallback = null!;
    float secondsLeft;

    protected override void Enabled()
    {
        secondsLeft = WaitTime;
        sureButton.Interactable = false;
        Object.Interactable = true;
        content.KillTweens();
        content.Scale = default;
        content.ScaleTo(1, ScaleTime).With(Eases.Linear);
    }

    protected override void Frame()
    {
        if (sureButton.Interactable) return;
        secondsLeft -= Clock.Delta;
        sureButton.Interactable = secondsLeft <= 0;
        var words = I18N.Say("^tip_lan5");
        sureText.Content = secondsLeft > 0 ? I18N.JoinSentences($"({MathF.Ceiling(secondsLeft)})", words) : words;
    }

    void Agree()
    {
        gameManager.IsShowRedTip = true;
        sureCallback();
        Hide();
    }

    void Hide()
    {
        Object.Interactable = false;
        content.KillTweens();
        content.ScaleTo(0, ScaleTime).With(Eases.Linear).Then(() => Object.Active = false);
    }

    /// <summary>Makes the question whether phrases should be underlined, with what speaks for and against it.</summary>
    /// <param name="sureCallback">Called when the player agrees.</param>
    public static SettingTipConfirm Create(Action sureCallback)
    {
        var window = new SettingTipConfirm { sureCallback = sureCallback };
        window.sureButton = Button("", window.Agree).At(0, 0, 252, 52);      // its caption counts down, see Frame
        window.sureText = window.sureButton.Caption();
        SceneObject Words(string key, float size, SKColor color)
        {
            var words = Paragraph(key, size, color, TextAlign.Top);
            words.Object.Width = 520;
            return words;
        }
        var refuse = MainButton("^tip_lan4", window.Hide).At(0, 0, 252, 52);
        var answers = Row(16, refuse, window.sureButton).At(0, 0, 520, 52);
        var card = Card(shadow: 28);
        card.Object.With(new LayoutGroup { Spacing = 26, Left = 48, Right = 48, Top = 40, Bottom = 40 });
        window.content = card.WithChildren(
            Words("^tip_lan1", Title, Ink),
            Words("^tip_lan2", Body, Soft),
            Words("^tip_lan3", Body, Soft),
            answers).At(0, 0, 616, 0);
        window.Object.Fill().With(new Panel { Color = SKColors.Black.WithAlpha(130) }).With(new QuestionKeys(refuse, window.sureButton) { EscapeAnswer = refuse }).WithChildren(window.content);
        return window.Hide<SettingTipConfirm>();
    }
}
