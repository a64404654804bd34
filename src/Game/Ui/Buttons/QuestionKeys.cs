namespace Game;

/// <summary>
/// Lets the player answer a question by keys: Enter gives the highlighted answer, Tab
/// and the arrow keys highlight another one. The question takes all keys, so that nothing behind it gets any.
/// </summary>
public sealed class QuestionKeys(params Button[] answers) : Component, IKey
{
    int highlighted;

    /// <summary>The answer that Escape gives; null if Escape does nothing.</summary>
    public Button? EscapeAnswer { get; init; }

    /// <summary>
    /// Called when the question appears: interrupts a drag and closes offers of clues behind the
    /// question, and highlights the first answer, which Enter gives. A single answer needs no highlight.
    /// </summary>
    protected override void Enabled()
    {
        Stage.Current.Input.CancelPress();
        CluePanel.CloseAll();
        highlighted = 0;
        foreach (var answer in answers) answer.IsHighlighted = IsChoice && answer == answers[0];
    }

    bool IKey.Takes(Key key) => true;
    bool IKey.IsIrreversible => IsChoice;
    bool IsChoice => answers.Length > 1;

    void IKey.KeyDown(Key key)
    {
        // Space only closes notices with a single answer: players press this key to continue, not to choose.
        var closesNotice = key == Key.Space && !IsChoice;
        if (key == Key.Enter || closesNotice) answers[highlighted].Press();
        else if (key == Key.Escape) EscapeAnswer?.Press();
        else if (key is Key.Tab or Key.Right or Key.Down) MoveHighlight(steps: 1);
        else if (key is Key.Left or Key.Up) MoveHighlight(steps: -1);
    }

    /// <summary>Highlights another answer. Beyond the last one, the first follows.</summary>
    void MoveHighlight(int steps)
    {
        answers[highlighted].IsHighlighted = false;
        highlighted = (highlighted + steps + answers.Length) % answers.Length;
        answers[highlighted].IsHighlighted = true;
    }
}
