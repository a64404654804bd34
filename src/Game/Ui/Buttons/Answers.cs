using Engine;

namespace Game;

/// <summary>
/// Lets the player answer a question with the keys: Enter gives the first answer, Tab goes on to the next.
/// Until it is answered, nothing behind the question hears of any key.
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
        Stage.Current.Input.SetFocus(null);     // what is typed now answers the question
        chosen = 0;
        foreach (var answer in answers) answer.Marked = answer == answers[0] && answers.Length > 1;     // what return does can be seen
    }

    bool IKey.Takes(Key key) => true;
    bool IKey.Costs => answers.Length > 1;

    void IKey.KeyDown(Key key)
    {
        if (key is Key.Enter or Key.Space) answers[chosen].Press();
        else if (key == Key.Escape) Escape?.Press();
        else if (key == Key.Tab)
        {
            answers[chosen].Marked = false;
            chosen = (chosen + 1) % answers.Length;
            answers[chosen].Marked = true;
        }
    }
}
