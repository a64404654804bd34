using Data;
using Engine;

namespace Game;

/// <summary>The lock before a letter: a word that stands on a clue opens it.</summary>
public sealed partial class MailCode : Component
{
    /// <summary>Without this clue nobody tries codes; a call says so.</summary>
    const string Hint = "10231", Call = "3700052";

    DATA15 data15 = null!;
    MailInfo reader = null!;

    public void Init(DATA15 mail, MailInfo letter) => (data15, reader) = (mail, letter);

    /// <summary>Tries the word in the field.</summary>
    public void Sure()
    {
        var code = I18N.Say(gameManager.dataManager.dic1[data15.reasoningID[1..]].message);
        if (code == "" || input.Content.Trim() != code)
        {
            ShowWrong();
            return;
        }
        gameManager.homeScene!.browserMail!.OpenCodeMail(data15);
        reader.OpenCodeMail();
    }

    /// <summary>The player has put something into the field.</summary>
    public void CanSearch()
    {
        if (gameManager.isbug || playerdata.itemlist.Contains(Hint)) return;
        gameManager.homeScene!.ShowVideoTip(Call);
        input.Init();
    }
}
