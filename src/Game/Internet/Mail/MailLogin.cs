using Data;
using Engine;

namespace Game;

/// <summary>The login window of the mail service. It offers the mailboxes that were opened before.</summary>
public sealed partial class MailLogin : CustomDialog, IHasFields
{
    DragInputField userNameInput = null!, passwordInput = null!;

    LoginFields fields = null!;

    /// <summary>The mailbox that the player wants to change for another one. It isn't offered.</summary>
    string previousMailbox = "";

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
    static bool IsKnownAddress(string address) =>
        playerdata.loginedMail.ContainsKey(address) || playerdata.itemlist.Any(clue => Clue.Row(clue) is { } note && Clue.Text(note) == address);

    static string ToMailbox(string address) => address == Posthorn.OwnAddress ? HomeScene.OwnMailbox : address;

    /// <summary>The password of a mailbox that was opened before; null for any other.</summary>
    static string? PasswordOf(string address)
    {
        var mailbox = ToMailbox(address);
        return playerdata.loginedMail.ContainsKey(mailbox) ? Tables.AccountsByUser[mailbox].password : null;
    }

    INoteTarget IHasFields.FieldFor(ClueRow clue) => fields.FieldFor(clue);

    // A press outside the list closes it, whatever else it does.
    protected override void Frame()
    {
        if (!besideList.Active || !Stage.Current.Input.WentDown) return;
        var hit = Stage.Current.Input.Hit(Stage.Current.Input.Pixel);
        if (hit?.IsIn(mailboxList) != true) Unfold(false);
    }

    internal override bool Dismiss()
    {
        if (!besideList.Active) return base.Dismiss();
        Unfold(false);
        return true;
    }

    /// <summary>Opens the mailbox, or says what is wrong.</summary>
    public void SubMail()
    {
        var (user, password) = (userNameInput.Content, passwordInput.pw);
        var (isUserMissing, isPasswordMissing) = (string.IsNullOrWhiteSpace(user), string.IsNullOrWhiteSpace(password));
        if (isUserMissing || isPasswordMissing)
        {
            // Asks for both, so it is below both.
            Refuse(isUserMissing ? userNameInput : passwordInput, wrongPassword, "^mail_missing");
            return;
        }
        var mailbox = ToMailbox(user);
        var account = Tables.AccountsByUser.GetValueOrDefault(mailbox);
        var isOfThisChapter = mailbox == HomeScene.OwnMailbox || account?.eventid.ToString() == Chapter.Current.Code;
        if (account is not { Kind: AccountKind.Mailbox } || !isOfThisChapter)
            Refuse(userNameInput, wrongUser, user.Contains('@') ? "^mail_wronguser" : "^mail_noaddress");
        else if (password != account.EnteredPassword)
            Refuse(passwordInput, wrongPassword, "^mail_wrongpassword");
        else
        {
            (playerdata.lastMailName, playerdata.lastMailPwd) = (user, password);
            Open(mailbox, password, news: account.newsid);
        }
    }

    /// <param name="news">Ids of the news that appear once the mailbox is open.</param>
    void Open(string user, string password, string news)
    {
        Consequences.Do(news.Ids().Select(id => new Data.Consequence(Data.ConsequenceKind.News, id)));
        Windows.Open<BrowserMail>().Login(user, password);
        Hide();
        gameManager.saveManager.SavePlayerData();
    }

    static void Refuse(DragInputField field, Text warning, string words)
    {
        warning.SetText(words);
        field.MarkWrong(warning);
    }

    // --- mailboxes opened before ----------------------------------------------------------------------------

    /// <summary>
    /// Lists the mailboxes below the address, to choose one. In the tutorial
    /// the list stays closed, because the player learns to fill in the fields.
    /// </summary>
    void OfferMailboxes()
    {
        mailboxList.DestroyChildren();
        // The player has just left that one.
        var others = playerdata.MailNamelist().FindAll(mailbox => mailbox != previousMailbox);
        foreach (var mailbox in others)
        {
            var address = mailbox == HomeScene.OwnMailbox ? Posthorn.OwnAddress : mailbox;
            mailboxList.Add(Row(mailbox, address, () =>
            {
                fields.Fill(address, Tables.AccountsByUser[mailbox].password);
                Unfold(false);
            }));
        }
        if (others.Count > 0 && !Chapter.Current.IsTutorial) Unfold(true);
    }
}
