using static Game.Posthorn;
using static Game.Theme;

namespace Game;

/// <summary>The login window of the mail service. It offers the mailboxes that were opened before.</summary>
public sealed class MailLogin : CustomDialog, IHasFields
{
    const float Breadth = 520, UnfoldTime = 0.2f;

    readonly DragInputField userNameInput = DropField("^mail_address", brand: Brand);
    readonly DragInputField passwordInput = DropField("^field_password", password: true, brand: Brand);
    readonly LoginFields fields;
    readonly Text wrongUser = MakeWarning();
    readonly Text wrongPassword = MakeWarning();

    /// <summary>The mailboxes to choose from. They open below the address, in front of everything else in the window.</summary>
    readonly SceneObject mailboxList = MakeMailboxList();

    /// <summary>Keeps clicks from the window while the list is open.</summary>
    readonly SceneObject besideList = new Area().Object;

    /// <summary>The mailbox that the player wants to change for another one. It isn't offered.</summary>
    string previousMailbox = "";

    [Template("Dialog/mailLogin")]
    MailLogin()
    {
        width = 680;
        height = 560;
        fields = new LoginFields(userNameInput, passwordInput, passwordOf: PasswordOf);
        userNameInput.Object.OnClick(OfferMailboxes);
        var slogan = OneLine("^mail_slogan", Small, Brand.Soft, TextAlign.Center);
        Window(this, "^mail_login", icon: "mail", color: Brand.Ground, content:
        [
            new AirmailEdge().AlongTop(height: 8),
            Logo("posthorn").At(0, 164, 308, 84),
            slogan.At(0, 104, Breadth, 28),
            userNameInput.At(0, 32, Breadth, 56),
            wrongUser.At(0, -12, Breadth - 8, 26),
            passwordInput.At(0, -60, Breadth, 56),
            wrongPassword.At(0, -104, Breadth - 8, 26),
            MainButton("^mail_btnlogin", Submit, brand: Brand).Name("loginBtn").At(0, -168, Breadth, 56),
            besideList.Fill().Hide(),
            mailboxList.At(0, 0, Breadth, 0),
        ]);
        this.At(-240, 0);
    }

    static Text MakeWarning() => OneLine(size: Small, color: Brand.Accent).Name("wrong_warding").Hide();

    protected override void Enabled() => fields.Fill(playerdata.lastMailName, playerdata.lastMailPwd);

    internal void SetPreviousMailbox(string mailbox)
    {
        previousMailbox = mailbox;
        if (ToMailbox(userNameInput.Content) == mailbox) fields.Clear();
    }

    /// <summary>Prepares the login for a mailbox with a new letter: fills in the address if the player knows it.</summary>
    internal void PrepareFor(string address)
    {
        fields.Clear();
        if (IsKnownAddress(address)) userNameInput.SetContent(address, isEntered: true);
    }

    /// <summary>True if the player has opened this mailbox, or has a note of its address.</summary>
    static bool IsKnownAddress(string address)
    {
        if (playerdata.loginedMail.ContainsKey(address)) return true;
        var notes = playerdata.itemlist.Select(Clue.Row).OfType<ClueRow>();
        return notes.Any(note => Clue.Text(note) == address);
    }

    static string ToMailbox(string address) => address == OwnAddress ? HomeScene.OwnMailbox : address;

    /// <summary>The password of a mailbox that was opened before; null for any other.</summary>
    static string? PasswordOf(string address)
    {
        var mailbox = ToMailbox(address);
        return playerdata.loginedMail.ContainsKey(mailbox) ? Tables.AccountsByUser[mailbox].password : null;
    }

    INoteTarget IHasFields.FieldFor(ClueRow clue) => fields.FieldFor(clue);

    // --- login -------------------------------------------------------------------------------------------------

    /// <summary>Opens the mailbox, or says what is wrong.</summary>
    public void Submit()
    {
        var user = userNameInput.Content;
        var password = passwordInput.Content;
        var isUserMissing = string.IsNullOrWhiteSpace(user);
        if (isUserMissing || string.IsNullOrWhiteSpace(password))
        {
            // The warning asks for the address and the password, so it stands below both fields.
            var missingField = isUserMissing ? userNameInput : passwordInput;
            missingField.MarkWrong(wrongPassword, "^mail_missing");
            return;
        }
        var mailbox = ToMailbox(user);
        if (FindAccount(mailbox) is not { } account)
        {
            var isAddress = user.Contains('@');
            userNameInput.MarkWrong(wrongUser, isAddress ? "^mail_wronguser" : "^mail_noaddress");
            return;
        }
        if (password != account.EnteredPassword)
        {
            passwordInput.MarkWrong(wrongPassword, "^mail_wrongpassword");
            return;
        }
        playerdata.lastMailName = user;
        playerdata.lastMailPwd = password;
        Open(mailbox, password, news: account.newsid);
    }

    public void SubMail() => Submit();      // old name

    /// <summary>Finds the account of a mailbox that can be opened in this chapter.</summary>
    static Account? FindAccount(string mailbox)
    {
        var account = Tables.AccountsByUser.GetValueOrDefault(mailbox);
        if (account is not { Kind: AccountKind.Mailbox }) return null;
        var isOfThisChapter = mailbox == HomeScene.OwnMailbox || account.eventid.ToString() == Chapter.Current.Code;
        return isOfThisChapter ? account : null;
    }

    /// <param name="news">Ids of the news that appear once the mailbox is open.</param>
    void Open(string user, string password, string news)
    {
        Consequences.Do(news.Ids().Select(id => new Consequence(ConsequenceKind.News, id)));
        Windows.Open<BrowserMail>().Login(user, password);
        Hide();
        gameManager.saveManager.SavePlayerData();
    }

    // --- mailboxes opened before -------------------------------------------------------------------------------

    static SceneObject MakeMailboxList()
    {
        var paper = new Panel { Color = Brand.Sheet, Radius = 8, Border = Brand.Line, Shadow = 18 };
        var layout = new LayoutGroup { Stretches = true, Left = 6, Top = 6, Right = 6, Bottom = 6, Spacing = 2 };
        var list = new SceneObject("choiceAccount").With(paper).With(layout);
        list.Pivot = new(0.5f, 1);      // unfolds downwards from its upper edge
        list.Scale = new(1, 0);     // folded
        return list;
    }

    /// <summary>Lists the mailboxes to choose one. Not in the tutorial, where the player learns to fill in the fields.</summary>
    void OfferMailboxes()
    {
        mailboxList.DestroyChildren();
        var others = playerdata.MailNamelist().FindAll(mailbox => mailbox != previousMailbox);
        foreach (var mailbox in others) mailboxList.Add(MakeMailboxRow(mailbox).At(0, 0, 0, 48));
        if (others.Count > 0 && !Chapter.Current.IsTutorial) Unfold(true);
    }

    /// <summary>Makes a row with the mailbox's address, which fills in the form when clicked.</summary>
    SceneObject MakeMailboxRow(string mailbox)
    {
        var isOwn = mailbox == HomeScene.OwnMailbox;
        var address = isOwn ? OwnAddress : mailbox;
        var ground = new Panel { Radius = 6 };
        var button = new Button { Face = ground, Colors = [Brand.Ground.WithAlpha(0), Brand.Ground, Brand.Raised] };
        button.Clicked += () =>
        {
            fields.Fill(address, Tables.AccountsByUser[mailbox].password);
            Unfold(false);
        };
        var face = isOwn ? OwnFace(36, radius: 6) : Face(name: mailbox, address: mailbox, 36, radius: 6);
        return new SceneObject("account").With(ground).With(button).WithChildren(
            face.FromLeft(8),
            OneLine(I18N.EscapeInput(address), brand: Brand).Fill(left: 56, right: 12));
    }

    /// <summary>Opens the list of mailboxes, or closes it.</summary>
    void Unfold(bool open)
    {
        besideList.Active = open;
        mailboxList.KillTweens();
        mailboxList.ScaleTo(1, open ? 1 : 0, UnfoldTime);
    }

    // A press outside the list closes it, whatever else it does.
    protected override void Frame()
    {
        var input = Stage.Current.Input;
        if (!besideList.Active || !input.WentDown) return;
        var isInList = input.Hit(input.Pixel)?.IsIn(mailboxList) == true;
        if (!isInList) Unfold(false);
    }

    internal override bool Dismiss()
    {
        if (!besideList.Active) return base.Dismiss();
        Unfold(false);
        return true;
    }
}
