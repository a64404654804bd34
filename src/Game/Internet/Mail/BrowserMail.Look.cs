using Data;
using Engine;
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

partial class BrowserMail
{
    const float SideWidth = 264, Margin = 24;

    SceneObject listView = null!, writeBox = null!, contentList = null!, empty = null!, accountFace = null!;
    Text mail_username = null!, address = null!, title = null!, mailListName = null!, emptyWords = null!;

    [Sample(":letter")]
    static void Letter() => Sample(Chapter.Current.Row.taskmail.Ids()[0]);

    /// <summary>Opens any letter, in the player's own mailbox.</summary>
    internal static void Sample(string letter)
    {
        player.AddMail(HomeScene.OwnMailbox, letter, LetterState.Read);
        Windows.Open<BrowserMail>().StartWith(letter);
    }

    [Sample("Browser/mail_code")]
    static void Locked()
    {
        var client = Windows.Open<BrowserMail>();
        Samples.Wait(1);
        var idOfKey = "#" + Samples.Clue(Clue.IsPassword).ID;      // the clue whose text opens the lock
        var locked = new Letter { sender = "lock@posthorn.nine", title = "^mail_fujian", HasLock = true, reasoningID = idOfKey };
        client.reader.Reset(locked, client.userMail, Inbox);
        client.listView.Active = false;
    }

    [Template("Dialog/mailDialog")]
    static SceneObject Look()
    {
        var mail = new BrowserMail { width = 1232, height = 936, reader = MailInfo.Look() };
        mail.folders =
        [
            MailBtn.Look("^mail_write", "edit", () => mail.ChoiceMailGroup(Write)),
            MailBtn.Look("^tab_inBox", "inbox", () => mail.ChoiceMailGroup(Inbox)),
            MailBtn.Look("^tab_sended", "sent", () => mail.ChoiceMailGroup(Sent)),
            MailBtn.Look("^tab_dustbin", "dustbin", () => mail.ChoiceMailGroup(Dustbin)),
        ];
        mail.listView = mail.List();
        mail.writeBox = WritingPaper();
        return Window(mail, "^mail_name", icon: "mail", color: Brand.Ground, content:
        [
            mail.Sidebar(),
            Group("mailBox", mail.listView.Fill(), mail.writeBox.Fill(), mail.reader.Fill()).Fill(left: SideWidth),
        ]).At(-240, 0);
    }

    SceneObject Sidebar()
    {
        mail_username = Label("", Body, Brand.Ink, bold: true);
        mail_username.Style = mail_username.Style with { LineSpacing = 1 };
        address = OneLine(size: Small, color: Brand.Soft);
        accountFace = new SceneObject("face");
        var change = Button("^mail_change", ChangeAccount, brand: Brand).Name("accountBtn");
        return new Panel { Color = Brand.Raised.Mix(Brand.Ground, 0.35f) }.Left(SideWidth).Name("btnGroup").WithChildren(
            Logo("posthorn").Pin(0, 1).At(16, -20, 220, 60),
            Column(4, folders.Select(folder => folder.Object)).Pin(0.5f, 1).At(0, -112, SideWidth - 24, 0),
            Block(Brand.Line).Bottom(1, 16, 192, 16),
            accountFace.Pin(0, 0).At(16, 128, 48, 48), mail_username.Bottom(76, 76, 114, 12),
            address.Bottom(28, 16, 88, 8),
            change.Bottom(48, 16, 20, 16));
    }

    SceneObject List()
    {
        title = OneLine("", 40, brand: Brand, font: "serif");
        mailListName = OneLine(size: Small, color: Brand.Soft);
        mailListName.Style = mailListName.Style with { Align = TextAlign.Right };
        contentList = new SceneObject("contentList").With(new LayoutGroup { Spacing = 6, Stretches = true, Right = 16 });
        emptyWords = Label("", Body, Brand.Soft, TextAlign.Center).At(0, -110, 560, 64);
        empty = Group("empty", Picture("Email/empty").At(0, 40, 240, 200), emptyWords).Fill();
        return Group("contentBox",
            title.Top(56, Margin, 28, 300), mailListName.Top(28, 400, 48, Margin + 4),
            Scroll(contentList, brand: Brand).Fill(Margin, 104, 8, 12), empty);
    }

    void ShowHeading(bool isEmpty)
    {
        title.SetText(folders[mailReadType].Name);
        var first = folders[mailReadType].mailList.FirstOrDefault();
        var ownerInLetters = mailReadType == Sent ? first?.sender : first?.geter;       // the account can have another name
        mailListName.SetText(Posthorn.SplitSender(I18N.Say(ownerInLetters ?? "")).Name);
        empty.Active = isEmpty;
        emptyWords.SetText("^mail_empty" + mailReadType);
    }

    void ShowAccount()
    {
        var name = IsOwn ? player.playerdata.nickname : I18N.Say(Account.nickname);
        // A name that needs more than two lines is shortened to one.
        var wrappedName = new TextLayout(I18N.EscapeInput(name), mail_username.Style, mail_username.Object.Width);
        mail_username.Ellipsis = wrappedName.Height > mail_username.Object.Height + 1;
        mail_username.SetText(I18N.EscapeInput(name));
        address.SetText(IsOwn ? I18N.EscapeInput(Posthorn.OwnAddress) : userMail);
        accountFace.DestroyChildren();
        accountFace.Add(IsOwn ? Posthorn.OwnFace(44, 8) : Posthorn.Face(name, address: userMail, 44, 8));
    }

    /// <summary>Creates the page for writing, which can't be filled in: the player only reads letters.</summary>
    static SceneObject WritingPaper()
    {
        static Panel Line(string name) => Block(Brand.Ground, 8).WithChildren(OneLine(name, color: Brand.Soft).Fill(18, 0, 18));
        var words = Label("^mail_write_no", Title, Brand.Soft, TextAlign.Center).Serif();
        var sheet = new Panel { Color = Brand.Sheet, Radius = 6, Shadow = 14 }.WithChildren(
            new AirmailEdge().Top(8),
            Line("^mail_geterKey").Top(56, 64, 56, 64), Line("^mail_titleKey").Top(56, 64, 128, 64),
            words.Fill(96, 200, 96, 120));
        sheet.Object.ClipRadius = 6;
        return Group("writeBox", sheet.Fill(Margin, Margin, Margin, Margin));
    }
}
