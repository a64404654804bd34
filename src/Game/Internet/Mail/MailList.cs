using Data;
using Engine;

namespace Game;

/// <summary>A letter in the list of a folder.</summary>
public sealed partial class MailList : Component
{
    const string Hidden = "**********";

    Letter data15 = null!;
    string ownerMailbox = "";
    int mailType;

    public string Id => data15.ID.ToString();
    public Action Clicked { get; set; } = null!;

    /// <summary>A <see cref="LetterState"/>. Sent letters count as read.</summary>
    public int State => mailType == BrowserMail.Sent ? LetterState.Read : playerdata.Mailbox(ownerMailbox)![Id];

    /// <summary>Despite its name: fills this new row with a letter.</summary>
    /// <param name="mailbox">The mailbox that contains the letter.</param>
    /// <param name="folder">The folder, such as <see cref="BrowserMail.Inbox"/>.</param>
    public void ResetList(Letter data15, string mailbox, int folder)
    {
        this.data15 = data15;
        ownerMailbox = mailbox;
        mailType = folder;
        var other = I18N.Say(folder == BrowserMail.Sent ? data15.geter : data15.sender);
        var name = Posthorn.SplitSender(other).Name;
        mailName.SetText(name.Length > ListedName.MaxInMailbox ? name[..ListedName.MaxInMailbox] + "..." : name);
        mailTitle.SetText(data15.title);
        mailTime.SetText(Posthorn.SentAt(data15));
        face.Add(Posthorn.Face(other, FaceSize, 10));
        Show();
    }

    /// <summary>The first text of the letter; a picture or a whole page counts as an attachment.</summary>
    static string Preview(Letter mail)
    {
        var first = mail.info.Split(';')[0];
        var isText = first.Contains('^');       // such as "N^c1_letter": the kind, then the key
        return isText ? first[1..] : "^mail_fujian";
    }
}
