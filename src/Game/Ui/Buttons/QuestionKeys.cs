using Engine;

namespace Game;

/// <summary>
/// Lets the player answer a question by keys: Enter gives the highlighted answer, Tab
/// and the arrow keys highlight another one. The question takes all keys, so that nothing behind it gets any.
/// </summary>
public sealed class QuestionKeys(params Button[] answers) : Component, IKey
{
    int chosen;

    /// <summary>The answer that Escape gives; null if Escape does nothing.</summary>
    public Button? EscapeAnswer { get; init; }

    protected override void Enabled()
    {
        Stage.Current.Input.CancelPress();      // a drag can't go on behind the question
        CluePanel.CloseAll();
        chosen = 0;
        // The highlight shows which answer Enter gives. A single answer needs none.
        foreach (var answer in answers) answer.IsHighlighted = IsChoice && answer == answers[0];
    }

    bool IKey.Takes(Key key) => true;
    bool IKey.IsIrreversible => IsChoice;
    bool IsChoice => answers.Length > 1;

    void IKey.KeyDown(Key key)
    {
        // Players press space only to continue, not to choose.
        var continues = key == Key.Space && !IsChoice;
        var isAnswer = key == Key.Enter || continues;
        if (isAnswer) answers[chosen].Press();
        else if (key == Key.Escape) EscapeAnswer?.Press();
        else if (key is Key.Tab or Key.Right or Key.Down) MoveHighlight(steps: 1);
        else if (key is Key.Left or Key.Up) MoveHighlight(steps: -1);
    }

    /// <summary>Highlights another answer. Beyond the last one, the first follows.</summary>
    void MoveHighlight(int steps)
    {
        answers[chosen].IsHighlighted = false;
        chosen = (chosen + steps + answers.Length) % answers.Length;
        answers[chosen].IsHighlighted = true;
    }
}
