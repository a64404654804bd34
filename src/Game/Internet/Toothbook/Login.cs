namespace Game;

/// <summary>Toothbook's login page. A forgotten password can be replaced once, by mail.</summary>
public sealed partial class Login : Component, IHasFields
{
    string sentTo = "";     // the mailbox with the new password

    /// <summary>The tab from which the player came to log in.</summary>
    internal TabBrowser? OpenedFrom { get => field.IfAlive(); private set; }

    /// <summary>True if the player has to guess this chapter's password after a hint. The keypad is only for that.</summary>
    static bool MustTypePassword => Chapter.Current.PasswordHint != "";

    internal void Open(TabBrowser? from, ClueRow? withPassword)
    {
        OpenedFrom = from;
        if (withPassword is null) return;
        Show(loginForm);        // in place of the form for a forgotten password, which may be open
        password.Drop(withPassword);
    }

    protected override void Enabled() => Show(loginForm);

    public INoteTarget? FieldFor(ClueRow clue)
    {
        if (resetForm.Active) return userToReset;
        if (!loginForm.Active) return null;
        return Clue.IsPassword(clue) ? password : userName;
    }

    /// <summary>True if the login can use the note now: a password, or the name of an existing account.</summary>
    internal bool IsWaitingFor(ClueRow clue)
    {
        var isAccepted = FieldFor(clue)?.Accepts(clue) == true;
        if (!isAccepted) return false;
        return Clue.IsPassword(clue) ? loginForm.Active : FindAccount(Clue.Text(clue)) is not null;
    }

    internal static Account? FindAccount(string number) =>
        Profiles.FirstOrDefault(account => number.Equals(account.user, StringComparison.OrdinalIgnoreCase));

    static IEnumerable<Account> Profiles => Tables.Accounts.Values.Where(account => account.Kind == AccountKind.Profile);

    // --- logging in --------------------------------------------------------------------------------------------

    /// <summary>Checks the name and the password, and logs in, or says what is missing or wrong.</summary>
    void Submit()
    {
        if (userName.Content == "")
        {
            userName.ExplainInput();
            return;
        }
        if (FindAccount(userName.Content) is null)
        {
            userName.MarkWrong(loginWarning, "^email_wrong");
            return;
        }
        if (password.Content == "")
        {
            password.ExplainInput();
            if (MustTypePassword) ShowKeys();
            return;
        }
        var accounts = Chapter.Current.ToothbookAccounts.Where(IsRight).ToArray();
        if (accounts is [])
        {
            password.MarkWrong(loginWarning, "^toothbook_wrong");
            if (MustTypePassword) ShowKeys();      // so that the next attempt can be typed
            return;
        }
        OpenAsOwner(accounts);

        bool IsRight(Account account) => password.Content == account.EnteredPassword
            && userName.Content.Equals(account.user, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Closes the login, and opens the page of the account as its owner.</summary>
    /// <param name="accounts">One, unless the table has two with the same name and password.</param>
    void OpenAsOwner(Account[] accounts)
    {
        var browser = Home.Browser!;
        browser.Tabs.Single(tab => tab.Page == Object).Discard();
        foreach (var account in accounts)
        {
            var id = account.ID.ToString();
            gameManager.player.SetOpened(id);
            Consequences.Trigger(StoryEvent.Login, id);
            browser.OpenPage(Tables.Pages[account.data2ID.ToString()], asOwner: true);
        }
    }

    /// <summary>Shows the keypad, with the hint above it if the account that was entered has a password.</summary>
    void ShowKeys()
    {
        var hasPassword = FindAccount(userName.Content) is { password: not "" };
        hint.Object.Active = hasPassword;
        keypad.Object.Active = true;
        keypad.Object.ToFront();
        Stage.Current.Input.SetFocus(keypad);
    }

    // --- a new password ----------------------------------------------------------------------------------------

    void ShowResetForm()
    {
        keypad.Object.Active = false;
        userToReset.SetContent(userName.Content, isEntered: false);
        Show(resetForm);
    }

    void RequestPassword()
    {
        var user = userToReset.Content;
        if (user == "")
        {
            userToReset.ExplainInput();
            return;
        }
        var account = Tables.Accounts.Values.FirstOrDefault(one => one.user == user);
        if (account is not { Kind: AccountKind.Profile }) userToReset.MarkWrong(resetWarning, "^email_wrong");
        else if (playerdata.sendMess.ContainsKey(user)) Show(alreadySentNotice);
        else if (account.email == "") userToReset.MarkWrong(resetWarning, "^emailpasswordfail");
        else SendPassword(account);
    }

    void SendPassword(Account account)
    {
        var address = I18N.Say(account.email);
        var mail = account.findpassword.TrimStart('#');
        playerdata.sendMess[account.user] = 1;
        // The new password belongs to this account, whichever name was entered before.
        userName.SetContent(account.user, isEntered: false);
        var isMailboxOpen = Home.LetterNotice.OpenMailbox == address;
        if (isMailboxOpen)
        {
            Home.LetterNotice.DeliverQuietly(address, mail);        // the letter appears in the open mailbox
            // The story reacts only if the player sees the letter arrive there.
            Consequences.Trigger(StoryEvent.Reset, account.ID.ToString());
        }
        else gameManager.player.SendMail(address, mail, LetterState.Unread, issave: true);
        Consequences.CloseQuestions(Tables.Letters[mail].missionID);
        sentTo = address;
        ShowAddress(Masked(address));
        Show(sentNotice);
    }

    /// <summary>Replaces the last four characters before the "@" by asterisks.</summary>
    internal static string Masked(string address)
    {
        var at = address.IndexOf('@');
        return at < 4 ? address : address[..(at - 4)] + "****" + address[at..];
    }

    /// <summary>Leads to the mailbox with the new password: to its letters if it is open, otherwise to its login.</summary>
    void OpenMailbox()
    {
        const float untilWindowIsOpen = 0.3f;
        // Opens the mail login, or brings a mailbox to the front that is already open.
        Home.Dock.FrontTool(ComputerButtonBox.MailLogin);
        Delay(untilWindowIsOpen, () =>
        {
            var openMailbox = Home.browserMail;
            var showsNewPassword = openMailbox?.Mailbox == sentTo;
            if (showsNewPassword) return;
            // If another mailbox is open, the mail login replaces it. Otherwise the login is open already.
            if (openMailbox is not null) openMailbox.ChangeAccount();
            Windows.Find<MailLogin>()?.PrepareFor(sentTo);
        });
    }
}
