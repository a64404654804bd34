using Data;
using Engine;

namespace Game;

/// <summary>The open letter: its head, and a body of texts, clue texts, pictures and links, or the lock before it.</summary>
public sealed partial class MailInfo : Component
{
    public Action backCallback = () => { };

    DATA15 data15 = null!;
    string userMail = "";
    int currenttype;

    /// <param name="mailbox">The letter box that holds the letter.</param>
    /// <param name="folder">1 inbox, 2 sent, 3 dustbin.</param>
    public void Reset(DATA15 mail, string mailbox, int folder)
    {
        (data15, userMail, currenttype) = (mail, mailbox, folder);
        Object.Active = true;
        RefreshContent();
        ToTop();
    }

    /// <summary>Builds the letter anew, with what was collected elsewhere.</summary>
    public void RefreshContent()
    {
        ShowHead(data15, isSent: currenttype == 2);
        OpenCodeMail();
    }

    /// <summary>Builds the body, or the lock if nobody has opened it yet.</summary>
    public void OpenCodeMail()
    {
        body.DestroyChildren();
        if (data15.open == 1 && playerdata.Mailbox(userMail)?.GetValueOrDefault(data15.ID.ToString()) != 1)
        {
            Templates.Create<MailCode>("Browser/mail_code", body)!.Name("mail_code").Init(data15, this);
            return;
        }
        if (data15.type == 3)
        {
            if (Templates.Create("Email/" + data15.info, body) is { } page) page.Name = "mailInfo1";
            return;
        }
        string[] parts = data15.info.Split(';'), clues = data15.highlight[1..].Split(';'), phrases = data15.clue.Split(';');
        for (var i = 0; i < parts.Length; i++)
        {
            var (kind, content) = (parts[i][0], parts[i][1..]);
            if (kind == 'L' && !HomeScene.HasBrowser) continue;
            if (kind == 'L') body.Add(Link(content, () => JumpLine(data15.Jump[1..], data15.type)));
            else if (kind == 'P') body.Add(Photograph(content, clues[i]).Name("mailInfo" + i));
            else body.Add(Paragraph(content, clues[i], phrases.ElementAtOrDefault(i) ?? "").Name("mailInfo" + i));
        }
    }

    static MultiplyText Paragraph(string key, string clue, string phrase)
    {
        var text = ClueText(color: Posthorn.Ink, spacing: 1.14f);
        if (clue == "0") text.SetContent(key);
        else
        {
            var ids = clue.Split('*');
            if (ids.Length > 1) text.otheritem = ids;
            text.SetContent2(key, ids[0], I18N.instance.getValue(phrase));
        }
        return text.At(0, 0, TextWidth, 0);
    }

    /// <summary>Opens the page of the letter's links.</summary>
    /// <param name="type">1 and 2 as the page's owner, 4 as a visitor; others open nothing.</param>
    static void JumpLine(string page, int type)
    {
        if (type is 1 or 2 or 4) gameManager.homeScene!.OpenPage(page, asOwner: type != 4);
    }
}
