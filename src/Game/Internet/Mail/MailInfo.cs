using Data;
using Engine;
using static Game.Posthorn;

namespace Game;

/// <summary>The open letter: its head, and its text, clues, pictures and links, or its lock.</summary>
public sealed partial class MailInfo : Component
{
    public Action backCallback = () => { };

    Letter data15 = null!;
    string userMail = "";
    int currenttype;

    internal string Id => data15.ID.ToString();

    /// <param name="mailbox">The mailbox that contains the letter.</param>
    /// <param name="folder">The folder, such as <see cref="BrowserMail.Inbox"/>.</param>
    public void Reset(Letter mail, string mailbox, int folder)
    {
        data15 = mail;
        userMail = mailbox;
        currenttype = folder;
        Object.Active = true;
        RefreshContent();
        ToTop();
        Consequences.Trigger(StoryEvent.Opened, mail.ID.ToString());
        // Some letters of the hunt start a clock when they are opened.
        Contest.Find<Hunt>()?.OnLetterOpened(mail.ID.ToString());
    }

    /// <summary>True until the lock was opened, which marks the letter as read.</summary>
    bool IsLocked => data15.HasLock && playerdata.Mailbox(userMail)?.GetValueOrDefault(Id) != LetterState.Read;

    /// <summary>Rebuilds the letter, so that it shows clues taken elsewhere.</summary>
    public void RefreshContent()
    {
        ShowHead(data15, isSent: currenttype == BrowserMail.Sent);
        ShowBody();
    }

    /// <summary>Shows the content of a letter that has just been unlocked.</summary>
    public void OpenCodeMail() => ShowBody();

    /// <summary>Rebuilds the content, or the lock if the letter is still locked.</summary>
    void ShowBody()
    {
        body.DestroyChildren();
        if (IsLocked)
        {
            Templates.Create<MailCode>(body).Name("mail_code").Init(data15, this);
            return;
        }
        var isTemplate = data15.type == 3;
        if (isTemplate)
        {
            if (Templates.Create("Email/" + data15.info, body) is { } page) page.Name = "mailInfo1";
            return;
        }
        var passages = Passage.Of(data15);
        foreach (var (i, part) in Passages(passages, Brand, TextWidth, "Email/", spacing: 1.14f).Index())
        {
            if (passages[i].Kind != PassageKind.Link) part.Name = "mailInfo" + i;       // a link has a name already
            body.Add(part);
        }
    }
}
