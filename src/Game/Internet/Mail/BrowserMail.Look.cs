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
            Group("mailBox",
                mail.listView.Fill(),
                mail.writeBox.Fill(),
                mail.reader.Fill()).Fill(left: SideWidth),
        ]).At(-240, 0);
    }

    SceneObject Sidebar()
    {
        mail_username = Label("", Body, Brand.Ink, bold: true);
        mail_username.Style = mail_username.Style with { LineSpacing = 1 };
        address = OneLine(size: Small, color: Brand.Soft);
        accountFace = new SceneObject("face");
        var change = Button("^mail_change", ChangeAccount, brand: Brand).Name("accountBtn");
        return new Panel { Color = Brand.Raised.Mix(Brand.Ground, 0.35f) }.AlongLeft(width: SideWidth).Name("btnGroup").WithChildren(
            Logo("posthorn").FromTopLeft(16, 20, 220, 60),
            Column(4, folders.Select(folder => folder.Object)).FromTop(112, SideWidth - 24, 0),
            Block(Brand.Line).AlongBottom(bottom: 192, height: 1, sides: 16),
            accountFace.FromBottomLeft(16, 128, 48, 48),
            mail_username.AlongBottom(bottom: 114, height: 76, left: 76, right: 12),
            address.AlongBottom(bottom: 88, height: 28, left: 16, right: 8),
            change.AlongBottom(bottom: 20, height: 48, sides: 16));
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
            title.AlongTop(top: 28, height: 56, left: Margin, right: 300),
            mailListName.AlongTop(top: 48, height: 28, left: 400, right: Margin + 4),
            Scroll(contentList, brand: Brand).Fill(left: Margin, top: 104, right: 8, bottom: 12),
            empty);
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
        static Panel Line(string name) =>
            Block(Brand.Ground, 8).WithChildren(OneLine(name, color: Brand.Soft).Fill(left: 18, right: 18));
        var words = Label("^mail_write_no", Title, Brand.Soft, TextAlign.Center).Serif();
        var sheet = new Panel { Color = Brand.Sheet, Radius = 6, Shadow = 14 }.WithChildren(
            new AirmailEdge().AlongTop(height: 8),
            Line("^mail_geterKey").AlongTop(top: 56, height: 56, sides: 64),
            Line("^mail_titleKey").AlongTop(top: 128, height: 56, sides: 64),
            words.Fill(left: 96, top: 200, right: 96, bottom: 120));
        sheet.Object.ClipRadius = 6;
        return Group("writeBox", sheet.Fill(margin: Margin));
    }
}
