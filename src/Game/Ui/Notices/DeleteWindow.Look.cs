using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class DeleteWindow
{
    /// <param name="cancel">Label of the second button; null if there is only one.</param>
    /// <param name="danger">True if a yes can't be undone: the button is red.</param>
    /// <param name="enterSaysYes">True if a yes loses nothing. Otherwise Enter says no.</param>
    internal T Build<T>(string title, string ok, string? cancel, bool danger, bool enterSaysYes = false) where T : DeleteWindow
    {
        var isChoice = cancel is not null;
        // Enter gives the highlighted answer: a player who presses keys
        // only to continue must not confirm anything that costs something.
        MakeButtons(ok, cancel ?? "", danger, highlightsOk: !isChoice || enterSaysYes);
        content = MakeCard(title, isChoice, danger);
        Object.Layer = ZOrder.Question;
        // Enter gives the first answer.
        Button[] keyOrder = enterSaysYes ? [okButton, cancelButton] : [cancelButton, okButton];
        Object.With(isChoice ? new QuestionKeys(keyOrder) { EscapeAnswer = cancelButton } : new QuestionKeys(okButton) { EscapeAnswer = okButton });
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = SKColors.Black.WithAlpha(130) });
        Object.Add(content);
        return (T)this;
    }

    /// <summary>Makes both buttons. A notice has the second one, too, but never shows it.</summary>
    void MakeButtons(string ok, string cancel, bool danger, bool highlightsOk)
    {
        if (danger) okButton = DangerButton(ok);
        else okButton = highlightsOk ? MainButton(ok) : Button(ok);
        cancelButton = highlightsOk ? Button(cancel) : MainButton(cancel);
    }

    /// <summary>The card in the middle: an icon, the text and the buttons.</summary>
    SceneObject MakeCard(string title, bool isChoice, bool danger)
    {
        tipText = Paragraph(title, Body, align: TextAlign.Top);
        var answers = Row(16, isChoice ? [cancelButton, okButton] : [okButton]);
        foreach (var answer in answers.Children) answer.Width = 240;
        answers.Height = 52;
        var questionIcon = danger ? "warning" : "question";
        var icon = Icon(isChoice ? questionIcon : "info", 40, danger ? Danger : Accent);
        var card = Card(shadow: 28).WithChildren(icon, tipText, details, answers);
        card.Object.With(new LayoutGroup { Spacing = 28, Left = 48, Right = 48, Top = 36, Bottom = 36, CrossAlign = 0.5f });
        tipText.Object.Width = details.Width = 560;
        card.Object.Width = 656;
        return card.Name("content");
    }

    [Template("Dialog/AlertWindowAuto")]
    static SceneObject Alert() =>
        new DeleteWindowAuto().Build<DeleteWindowAuto>("^alert_disguise", "^btn_ok", cancel: null, danger: false);
}

partial class Kit
{
    /// <summary>A yes-or-no question that covers its parent. Hidden until it is shown, and hidden again after a no.</summary>
    /// <param name="enterSaysYes">True if a yes loses nothing. Otherwise Enter says no.</param>
    public static DeleteWindow Confirm(string question = "", string yes = "^btn_yes", string? no = "^btn_no", bool danger = false, bool enterSaysYes = false)
    {
        var window = new DeleteWindow().Build<DeleteWindow>(question, yes, no, danger, enterSaysYes);
        window.cancelCallback = window.Hide;
        window.Object.Active = false;
        window.Object.Alpha = 0;
        window.content.Scale = new(0.2f);
        return window;
    }
}
