using Engine;

namespace Game;

/// <summary>
/// Lets the player answer a question with the keys: Enter gives the first answer, Tab goes on to the next.
/// Until it is answered, nothing behind the question gets a key.
/// </summary>
public sealed class Answers(params Button[] answers) : Component, IKey
{
    int chosen;

    /// <summary>The answer that Escape gives, if any.</summary>
    public Button? Escape { get; init; }

    protected override void Enabled()
    {
        Stage.Current.Input.LetGo();
        CluePanel.CloseAll();
        chosen = 0;
        foreach (var answer in answers) answer.Marked = answer == answers[0] && IsChoice;     // what return does can be seen
    }

    bool IKey.Takes(Key key) => true;
    bool IKey.Costs => IsChoice;
    bool IsChoice => answers.Length > 1;

    void IKey.KeyDown(Key key)
    {
        if (key == Key.Enter || key == Key.Space && !IsChoice) answers[chosen].Press();
        else if (key == Key.Escape) Escape?.Press();
        else if (key == Key.Tab)
        {
            answers[chosen].Marked = false;
            chosen = (chosen + 1) % answers.Length;
            answers[chosen].Marked = true;
        }
    }
}
