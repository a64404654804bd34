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
    /// <param name="folder">1 inbox, 2 sent, 3 dustbin.</param>
    public void Reset(Letter mail, string mailbox, int folder)
    {
        data15 = mail;
        userMail = mailbox;
        currenttype = folder;
        Object.Active = true;
        RefreshContent();
        ToTop();
        Consequences.Trigger(StoryEvent.Opened, mail.ID.ToString());
        Contest.Find<Hunt>()?.CrackBoom(mail.ID.ToString());
    }

    bool IsLocked => data15.open == 1 && playerdata.Mailbox(userMail)?.GetValueOrDefault(data15.ID.ToString()) != 1;

    /// <summary>Rebuilds the letter, so that it shows clues taken elsewhere.</summary>
    public void RefreshContent()
    {
        ShowHead(data15, isSent: currenttype == 2);
        OpenCodeMail();
    }

    /// <summary>Rebuilds the content, or the lock if the letter is still locked.</summary>
    public void OpenCodeMail()
    {
        body.DestroyChildren();
        if (IsLocked)
        {
            Templates.Create<MailCode>(body).Name("mail_code").Init(data15, this);
            return;
        }
        if (data15.type == 3)
        {
            if (Templates.Create("Email/" + data15.info, body) is { } page) page.Name = "mailInfo1";
            return;
        }
        var passages = Passage.Of(data15);
        foreach (var (i, part) in Passages(passages, Brand, TextWidth, "Email/", spacing: 1.14f).Index())
        {
            if (passages[i].Kind != PassageKind.Link) part.Name = "mailInfo" + i;
            body.Add(part);
        }
    }
}
