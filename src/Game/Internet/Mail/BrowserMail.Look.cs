/*
 * Builds the mail window and fills in the parts that tell whose mailbox and which folder is shown.
 * The constructor puts a sidebar beside an area where the list, the writing page and the reader
 * lie on top of each other; selecting a folder or opening a letter switches them on and off.
 * ShowAccount runs at the start, after a login and after a change of language. ShowHeading runs
 * whenever a folder other than the writing page is listed, and relies on the folder buttons having
 * their letters already.
 */
using static Game.Posthorn;
using static Game.Theme;

namespace Game;

partial class BrowserMail
{
    const float SideWidth = 264, Margin = 24;

    readonly MailBtn[] folderButtons;     // by the numbers of their folders
    /// <summary>
    /// One reader serves all letters: Reset gives it another one, and whether its object is active
    /// tells if a letter is open.
    /// </summary>
    readonly MailInfo reader = new();

    // In the sidebar: whose mailbox it is.
    readonly Text accountName = Label("", Body, Brand.Ink, bold: true);
    readonly Text address = OneLine(size: Small, color: Brand.Soft);
    readonly SceneObject accountFace = new("face");

    // The list of a folder's letters.
    readonly SceneObject listView;
    readonly Text title = OneLine("", 40, brand: Brand, font: "serif");
    readonly Text ownerName = OneLine(size: Small, color: Brand.Soft, align: TextAlign.Right);
    readonly SceneObject letterList = new("contentList");
    readonly SceneObject empty;
    readonly Text emptyWords = Label("", Body, Brand.Soft, TextAlign.Center);

    /// <summary>
    /// A field initializer can't call instance methods, so MakeWritingPaper has to stay static.
    /// </summary>
    readonly SceneObject writeBox = MakeWritingPaper();

    [Sample(":letter")]
    static void Letter() => Sample(Chapter.Current.Row.taskmail.Ids()[0]);

    /// <summary>Opens any letter, in the player's own mailbox.</summary>
    internal static void Sample(string letter)
    {
        // The letter must be in the mailbox before the window starts, because StartWith only
        // stores the ID, which is later looked up among the inbox rows. Since it is added as read,
        // opening it neither marks nor saves anything.
        player.AddMail(HomeScene.OwnMailbox, letter, LetterState.Read);
        Windows.Open<BrowserMail>().StartWith(letter);
    }

    /// <summary>Opens a letter whose lock asks for a word.</summary>
    internal static void SampleLocked()
    {
        var client = Windows.Open<BrowserMail>();
        // The window has to start first: its start selects a folder, which closes the reader and
        // would hide a letter set earlier.
        Samples.Wait(1);
        var idOfKey = "#" + Samples.Clue(Clue.IsPassword).ID;      // the clue whose text opens the lock
        var locked = new Letter { sender = "lock@posthorn.nine", title = "^mail_fujian", HasLock = true, reasoningID = idOfKey };
        // This letter has no row in a folder, so the reader is filled directly. The list must then
        // be hidden by hand, as ShowMailInfo does for ordinary letters.
        client.reader.Reset(locked, client.Mailbox, Inbox);
        client.listView.Active = false;
    }

    [Template("Dialog/mailDialog")]
    BrowserMail()
    {
        width = 1232;
        height = 936;
        // The order must follow the folder numbers, Write = 0 to Dustbin = 3, because the selected
        // number is used as an index into this array.
        folderButtons =
        [
            MakeFolder("^mail_write", "edit", Write),
            MakeFolder("^tab_inBox", "inbox", Inbox),
            MakeFolder("^tab_sended", "sent", Sent),
            MakeFolder("^tab_dustbin", "dustbin", Dustbin),
        ];
        empty = Group("empty",
            Picture("Email/empty").At(0, 40, 240, 200),
            emptyWords.At(0, -110, 560, 64));
        listView = MakeList();
        var mailBox = Group("mailBox",
            listView.Fill(),
            writeBox.Fill(),
            reader.Fill());
        Window(this, "^mail_name", icon: "mail", color: Brand.Ground, content:
        [
            MakeSidebar().AlongLeft(width: SideWidth),
            mailBox.Fill(left: SideWidth),
        ]);
        this.At(-240, 0);
    }

    MailBtn MakeFolder(string name, string icon, int folder) => new(name, icon, () => SelectFolder(folder));

    SceneObject MakeSidebar()
    {
        // ShowName measures with this same style, so the tight line spacing also decides whether a
        // name fits.
        accountName.Style = accountName.Style with { LineSpacing = 1 };
        var changeButton = Button("^mail_change", ChangeAccount, brand: Brand);
        var ground = new Panel { Color = Brand.Raised.Mix(Brand.Ground, 0.35f) };
        // The name's box is 264 - 76 - 12 = 176 wide and 76 high. ShowName reads both sizes from
        // it, so changing the insets changes which names are shortened.
        return ground.Name("btnGroup").WithChildren(
            Logo("posthorn").FromTopLeft(16, 20, 220, 60),
            Column(4, folderButtons.Select(button => button.Object)).FromTop(112, SideWidth - 24, 0),
            Block(Brand.Line).AlongBottom(bottom: 192, height: 1, sides: 16),
            accountFace.FromBottomLeft(16, 128, 48, 48),
            accountName.AlongBottom(bottom: 114, height: 76, left: 76, right: 12),
            address.AlongBottom(bottom: 88, height: 28, left: 16, right: 8),
            changeButton.Name("accountBtn").AlongBottom(bottom: 20, height: 48, sides: 16));
    }

    SceneObject MakeList()
    {
        letterList.With(new LayoutGroup { Spacing = 6, Stretches = true, Right = 16 });
        return Group("contentBox",
            title.AlongTop(top: 28, height: 56, left: Margin, right: 300),
            ownerName.AlongTop(top: 48, height: 28, left: 400, right: Margin + 4),
            Scroll(letterList, brand: Brand).Fill(left: Margin, top: 104, right: 8, bottom: 12),
            empty.Fill());
    }

    /// <summary>Makes the page for writing, which can't be filled in: the player only reads letters.</summary>
    static SceneObject MakeWritingPaper()
    {
        var words = Label("^mail_write_no", Title, Brand.Soft, TextAlign.Center).Serif();
        var sheet = new Panel { Color = Brand.Sheet, Radius = 6, Shadow = 14 };
        // Without clipping, the square ends of the airmail edge would stick out of the sheet's
        // rounded corners. The radius has to match the sheet's.
        sheet.Object.ClipChildren(cornerRadius: 6);
        sheet.WithChildren(
            new AirmailEdge().AlongTop(height: 8),
            MakeEmptyField("^mail_geterKey").AlongTop(top: 56, height: 56, sides: 64),
            MakeEmptyField("^mail_titleKey").AlongTop(top: 128, height: 56, sides: 64),
            words.Fill(left: 96, top: 200, right: 96, bottom: 120));
        return Group("writeBox", sheet.Fill(margin: Margin));
    }

    /// <summary>
    /// Only a panel with a label on it, so there is nothing to type into.
    /// </summary>
    static Panel MakeEmptyField(string name) =>
        Block(Brand.Ground, radius: 8).WithChildren(OneLine(name, color: Brand.Soft).Fill(left: 18, right: 18));

    /// <summary>Shows the folder's name and whose letters it has, or that it is empty.</summary>
    void ShowHeading()
    {
        var button = folderButtons[SelectedFolder];
        // Null for an empty folder, which leaves the owner's name blank and shows the words for an
        // empty folder instead.
        var first = button.mailList.FirstOrDefault();
        // The owner's name as the letters give it; the account can have another one.
        var owner = SelectedFolder == Sent ? first?.sender : first?.geter;
        // Taken from the button rather than from the folder's number, because the sent folder is
        // called drafts if all its letters are drafts.
        title.SetText(button.Name);
        ownerName.SetText(SplitSender(I18N.Say(owner ?? "")).Name);
        empty.Active = first is null;
        // The folder's number is part of the text key, such as "^mail_empty1" for the inbox, so
        // renumbering the folders would also need new keys.
        emptyWords.SetText("^mail_empty" + SelectedFolder);
    }

    void ShowAccount()
    {
        // The player's nickname is used as it was entered, while the nickname of another account
        // is a text that has to be translated.
        var name = IsOwn ? player.playerdata.nickname : I18N.Say(Account.nickname);
        ShowName(I18N.EscapeInput(name));
        address.SetText(IsOwn ? I18N.EscapeInput(OwnAddress) : Mailbox);
        // The method runs again after a login or a change of language, so the old face must go
        // before another is added.
        accountFace.DestroyChildren();
        accountFace.Add(IsOwn ? OwnFace(44, radius: 8) : Face(name, address: Mailbox, 44, radius: 8));
    }

    /// <summary>Shows whose mailbox it is. A name that needs more than two lines is shortened to one.</summary>
    void ShowName(string name)
    {
        var wrappedName = new TextLayout(name, accountName.Style, accountName.Object.Width);
        // Allows for small differences in measuring: with a box 76 high, a text of 76.5 still
        // counts as fitting, and one above 77 is shortened.
        const float tolerance = 1;
        // Set in both cases, so that a short name after a long one wraps normally again.
        accountName.Ellipsis = wrappedName.Height > accountName.Object.Height + tolerance;
        accountName.SetText(name);
    }
}
