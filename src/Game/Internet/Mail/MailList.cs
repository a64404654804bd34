using static Game.Posthorn;
using static Game.Theme;

namespace Game;

/// <summary>A letter in the list of a folder.</summary>
public sealed class MailList : Component
{
    const float Height = 92, FaceSize = 56, NameX = 108, SubjectX = 400;
    const string HiddenText = "**********";

    readonly Text mailName = OneLine(brand: Brand);
    readonly Text mailTime = OneLine(size: Small, color: Brand.Soft);
    readonly Text mailTitle = OneLine(brand: Brand);
    readonly Text mailInfo = OneLine(size: Small, color: Brand.Soft);
    readonly SceneObject face = new("face");
    readonly SceneObject newIcon = Block(Brand.Accent, radius: 5);
    readonly Panel ground = new() { Radius = 8 };
    readonly Button button;

    Letter Letter { get; set; } = null!;
    string mailbox = "";
    int folder;

    [Sample]
    static void Sample() => Windows.Open<BrowserMail>();

    [Template("mail_list")]
    MailList()
    {
        button = new Button { Face = ground };
        button.Clicked += () => Clicked();
        const float nameWidth = SubjectX - NameX - 20;
        Object.With(ground).With(button);
        this.At(0, 0, 0, Height).WithChildren(
            newIcon.FromLeft(12, 10, 10),
            face.FromLeft(36, FaceSize, FaceSize),
            mailName.FromTopLeft(NameX, 14, nameWidth, 34),
            mailTime.FromTopLeft(NameX, 49, nameWidth, 28),
            mailTitle.AlongTop(top: 14, height: 34, left: SubjectX, right: 20),
            mailInfo.AlongTop(top: 49, height: 28, left: SubjectX, right: 20));
    }

    public string Id => Letter.ID.ToString();
    public Action Clicked { get; set; } = () => { };

    /// <summary>A <see cref="LetterState"/>. Sent letters count as read.</summary>
    public int State => folder == BrowserMail.Sent ? LetterState.Read : playerdata.Mailbox(mailbox)![Id];

    /// <summary>Fills this new row with a letter.</summary>
    /// <param name="mailbox">The mailbox that contains the letter.</param>
    /// <param name="folder">The folder, such as <see cref="BrowserMail.Inbox"/>.</param>
    public void ShowLetter(Letter letter, string mailbox, int folder)
    {
        Letter = letter;
        this.mailbox = mailbox;
        this.folder = folder;
        var other = I18N.Say(folder == BrowserMail.Sent ? letter.geter : letter.sender);
        mailName.SetText(Shorten(SplitSender(other).Name));
        mailTitle.SetText(letter.title);
        mailTime.SetText(SentAt(letter));
        face.Add(Face(other, FaceSize, radius: 10));
        Show();
    }

    public void ResetList(Letter letter, string mailbox, int folder) => ShowLetter(letter, mailbox, folder);        // old name

    static string Shorten(string name)
    {
        const int longest = ListedName.MaxInMailbox;
        return name.Length > longest ? name[..longest] + "..." : name;
    }

    /// <summary>Updates the row: unread letters are white, and the text of a locked one is hidden.</summary>
    public void Show()
    {
        var isUnread = State == LetterState.Unread;
        var isLocked = Letter.HasLock && State != LetterState.Read;     // such a letter counts as read once it is unlocked
        newIcon.Active = isUnread;
        mailName.Style = mailName.Style with { Bold = isUnread };
        mailTitle.Style = mailTitle.Style with { Bold = isUnread };
        mailInfo.SetText(isLocked ? HiddenText : Preview(Letter));
        if (isUnread) button.SetColors(Brand.Sheet, hovered: SKColors.White, pressed: Brand.Raised);
        else button.SetColors(Brand.Sheet.WithAlpha(0), hovered: Brand.Sheet.WithAlpha(150), pressed: Brand.Raised);
        ground.Border = isUnread ? Brand.Line : null;
    }

    /// <summary>The first text of the letter; a picture or a whole page counts as an attachment.</summary>
    static string Preview(Letter mail)
    {
        var first = mail.info.Split(';')[0];
        var isText = first.Contains('^');       // such as "N^c1_letter": the kind, then the key
        return isText ? first[1..] : "^mail_fujian";
    }
}
