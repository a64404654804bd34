using static Game.Theme;

namespace Game;

/// <summary>
/// Despite its name: any question that the player confirms or cancels, or a notice
/// with a single button. Its owner creates it once, shows it and hides it.
/// </summary>
public class DeleteWindow : Component
{
    const float FadeSeconds = 0.2f, HiddenScale = 0.2f, TextWidth = 560;

    /// <summary>Seconds before the player can say yes.</summary>
    const float SecondsUntilYes = 0.4f;

    public readonly SceneObject content;
    public readonly Text tipText;

    /// <summary>Further information between the question and the buttons.</summary>
    public readonly SceneObject details = Column(16).Hide();

    public readonly Button okButton, cancelButton;
    public Action? confirmCallback, cancelCallback;

    /// <param name="cancel">Label of the second button; null if there is only one.</param>
    /// <param name="danger">True if a yes can't be undone: the button is red.</param>
    /// <param name="enterSaysYes">True if a yes loses nothing. Otherwise Enter says no.</param>
    internal DeleteWindow(string question, string ok, string? cancel, bool danger, bool enterSaysYes = false)
    {
        var isChoice = cancel is not null;
        // The main button is the answer that Enter gives: "no" if there is one, unless a yes loses nothing.
        var isOkMain = !isChoice || enterSaysYes;
        okButton = danger ? DangerButton(ok) : MakeAnswer(ok, isOkMain);
        cancelButton = MakeAnswer(cancel ?? "", isMain: !isOkMain);     // exists in every window, but a notice doesn't show it
        tipText = Paragraph(question, Body, align: TextAlign.Top);
        content = MakeCard(isChoice, danger);

        Object.Layer = ZOrder.Question;
        Object.With(MakeKeys(isChoice, enterSaysYes));
        Object.With(new MenuSounds());
        Object.With(new Panel { Color = SKColors.Black.WithAlpha(130) });
        this.Fill().WithChildren(content);
    }

    static Button MakeAnswer(string label, bool isMain) => isMain ? MainButton(label) : Button(label);

    /// <summary>Makes the card in the middle: an icon, the text and the buttons.</summary>
    /// <param name="isChoice">False for a notice, which has only one button.</param>
    SceneObject MakeCard(bool isChoice, bool danger)
    {
        var questionIcon = danger ? "warning" : "question";
        var icon = Icon(isChoice ? questionIcon : "info", 40, danger ? Danger : Accent);
        var answers = Row(16, isChoice ? [cancelButton, okButton] : [okButton]);
        foreach (var answer in answers.Children) answer.Width = 240;
        answers.Height = 52;
        tipText.Object.Width = TextWidth;
        details.Width = TextWidth;

        const float marginX = 48, marginY = 36;
        var card = Card(shadow: 28).Name("content").WithChildren(icon, tipText, details, answers);
        card.Object.With(new LayoutGroup
        {
            Spacing = 28, Left = marginX, Right = marginX, Top = marginY, Bottom = marginY, CrossAlign = 0.5f,
        });
        card.Object.Width = TextWidth + 2 * marginX;
        return card;
    }

    /// <summary>Lets Enter give the first of these answers, and Escape say no. A notice closes with either key.</summary>
    QuestionKeys MakeKeys(bool isChoice, bool enterSaysYes)
    {
        if (!isChoice) return new(okButton) { EscapeAnswer = okButton };
        Button[] answers = enterSaysYes ? [okButton, cancelButton] : [cancelButton, okButton];
        return new(answers) { EscapeAnswer = cancelButton };
    }

    protected override void Started()
    {
        okButton.Clicked += Confirm;
        cancelButton.Clicked += () => cancelCallback?.Invoke();
    }

    protected virtual void Confirm() => confirmCallback?.Invoke();

    /// <param name="titleString">The question, already translated.</param>
    public void Show(string titleString)
    {
        tipText.Content = titleString;
        Show();
    }

    public void Show()
    {
        Object.Active = true;
        Object.Interactable = true;
        AvoidMisclicks();
        Animate(alpha: 1, scale: 1);
    }

    /// <summary>
    /// Disables the yes button for a moment, and moves the question up if the button would appear near
    /// the pointer: the player may be about to click something that was there before the question.
    /// </summary>
    void AvoidMisclicks()
    {
        var isChoice = cancelButton.Object.ActiveInTree;
        if (!isChoice) return;
        okButton.Interactable = false;
        Delay(SecondsUntilYes, () => okButton.Interactable = true);
        content.Y = 0;
        if (IsYesNearPointer()) content.Y = okButton.Object.Height + 3 * Input.Near;        // the pointer is then well below it
    }

    /// <summary>True if the pointer will be on or near the yes button when the question has grown to its full size.</summary>
    bool IsYesNearPointer()
    {
        var startScale = content.Scale;
        content.Scale = Vector2.One;        // the full size, only to measure
        Stage.Current.Arrange();
        var yesArea = okButton.Object.ScreenRect;
        content.Scale = startScale;
        var near = Input.Near * Stage.Current.Zoom;     // in pixels
        var pointer = Stage.Current.Input.Pixel;
        return SKRect.Inflate(yesArea, near, near).Contains(pointer.X, pointer.Y);
    }

    public void Hide()
    {
        Object.Interactable = false;        // prevents a second answer
        Animate(alpha: 0, HiddenScale).Then(OnHidden);
    }

    /// <summary>Hides the question at once, until it is shown for the first time.</summary>
    internal void StartHidden()
    {
        Object.Active = false;
        Object.Alpha = 0;
        content.Scale = new(HiddenScale);
    }

    Tween Animate(float alpha, float scale)
    {
        content.KillTweens();
        Object.KillTweens();
        content.ScaleTo(scale, FadeSeconds);
        return Object.FadeTo(alpha, FadeSeconds);
    }

    protected virtual void OnHidden() => Object.Active = false;
}

/// <summary>A question that is asked once: a yes closes and destroys it.</summary>
public sealed class DeleteWindowAuto : DeleteWindow
{
    [Template("Dialog/AlertWindowAuto")]
    DeleteWindowAuto() : base("^alert_disguise", "^btn_ok", cancel: null, danger: false) { }

    protected override void Confirm()
    {
        base.Confirm();
        Hide();
    }

    protected override void OnHidden() => Object.Destroy();
}

partial class Kit
{
    /// <summary>A yes-or-no question that covers its parent. Hidden until it is shown, and hidden again after a no.</summary>
    /// <param name="enterSaysYes">True if a yes loses nothing. Otherwise Enter says no.</param>
    public static DeleteWindow Confirm(
        string question = "", string yes = "^btn_yes", string? no = "^btn_no", bool danger = false, bool enterSaysYes = false)
    {
        var window = new DeleteWindow(question, yes, no, danger, enterSaysYes);
        window.cancelCallback = window.Hide;
        window.StartHidden();
        return window;
    }
}
