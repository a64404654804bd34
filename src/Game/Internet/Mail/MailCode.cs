using Data;
using Engine;

namespace Game;

/// <summary>The lock of a letter, which opens with a word from a clue.</summary>
public sealed partial class MailCode : Component, IHasFields
{
    Letter data15 = null!;
    MailInfo reader = null!;

    /// <summary>Finds the letter that a word unlocks.</summary>
    internal static Letter? LetterFor(ClueRow word) =>
        Tables.Letters.Values.FirstOrDefault(mail => mail.HasLock && mail.reasoningID == "#" + word.ID);

    /// <summary>Id of the clue whose text opens the lock.</summary>
    string WordClue => data15.reasoningID[1..];

    public void Init(Letter mail, MailInfo letter) => (data15, reader) = (mail, letter);

    INoteTarget IHasFields.FieldFor(ClueRow clue) => input;
    void INoteTarget.SetEnter() => input.SetEnter();
    void INoteTarget.SetExit() => input.SetExit();

    /// <summary>Tries the word in the field.</summary>
    public void Sure()
    {
        if (input.Content == "") { input.ExplainInput(); return; }
        var word = I18N.Say(Tables.Clues[WordClue].message);
        if (word == "" || input.Content.Trim() != word)
        {
            ShowWrong();
            return;
        }
        Home.browserMail!.OpenCodeMail(data15);       // marks the letter as read
        reader.OpenCodeMail();      // shows its text in place of the lock
    }

    /// <summary>Despite its name: if the story doesn't allow the word yet, warns the player and empties the field.</summary>
    public void CanSearch()
    {
        if (gameManager.IsTestMode || Consequences.For(StoryEvent.Code, data15.ID.ToString()) is not { Length: > 0 } warning)
            return;
        Consequences.Do(warning);
        input.Init();
    }
}
