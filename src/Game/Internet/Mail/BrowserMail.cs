namespace Game;

/// <summary>The mail client: the folders of one mailbox, and the reader for a single letter.</summary>
public sealed partial class BrowserMail : CustomDialog
{
    /// <summary>Numbers of the folders.</summary>
    internal const int Write = 0, Inbox = 1, Sent = 2, Dustbin = 3;

    /// <summary>The account whose letters are shown; the player's own unless another is logged in.</summary>
    public string Mailbox { get; set; } = HomeScene.OwnMailbox;

    /// <summary>Number of the selected folder.</summary>
    public int SelectedFolder { get; private set; } = Inbox;

    // Old names.
    public string userMail { get => Mailbox; set => Mailbox = value; }
    public int mailReadType => SelectedFolder;
    public void ChoiceMailGroup(int folder) => SelectFolder(folder);
    public void OpenCodeMail(Letter mail) => MarkUnlocked(mail);

    internal bool IsReading => reader.Object.Active;

    string letterToOpen = "";
    ClueRow? pendingWord;

    static Player player => gameManager.player;
    Account Account => Tables.AccountsByUser[Mailbox];

    /// <summary>True if this is the player's own mailbox.</summary>
    internal bool IsOwn => Mailbox == HomeScene.OwnMailbox;

    /// <summary>True if the note contains this mailbox's address or password.</summary>
    internal bool IsLoginNote(ClueRow clue)
    {
        var text = Clue.Text(clue);
        return text == Mailbox || text == Account.password;
    }

    protected override void Started()
    {
        reader.backCallback = CloseLetter;
        Home.LetterNotice.HideMail();
        // While the client is closed, the player's own mailbox counts as open.
        btn_close!.Clicked += () => Home.LetterNotice.OpenMailbox = HomeScene.OwnMailbox;
        AddOldLetters();
        ShowAccount();
        FillFolders();
        Home.LetterNotice.OpenMailbox = Mailbox;
        SelectFolder(SelectedFolder);
        OpenLetter(letterToOpen);
        if (pendingWord is { } word) DropIntoLock(word);
        I18N.OnLanguageChanged += Translate;
    }

    /// <summary>Puts the letters that this account has from the start below those that were delivered, as old ones.</summary>
    void AddOldLetters()
    {
        var past = FindLetters(Account.discussid.Ids());        // despite its name, the column lists letters
        // The player's own mailbox starts with the letters from before this case, such as thanks for earlier ones.
        if (IsOwn) past = past.Where(IsBeforeThisCase).OrderByDescending(WrittenOn, StringComparer.Ordinal);
        string[] ids = [.. past.Select(mail => mail.ID.ToString())];
        foreach (var letter in ids)
        {
            // A letter that was read before is added again, so that all are in the order of their dates.
            if (IsOwn) RemoveIfRead(letter);
            player.AddMail(Mailbox, letter, LetterState.Old);      // changes nothing if the letter is still there
        }
    }

    static string WrittenOn(Letter mail) => I18N.Say(mail.sendTime);
    static bool IsBeforeThisCase(Letter mail) => string.CompareOrdinal(WrittenOn(mail), HB3Top.FirstDay) < 0;

    void RemoveIfRead(string letter)
    {
        var state = player.playerdata.Mailbox(Mailbox)?.GetValueOrDefault(letter);
        if (state is LetterState.Read or LetterState.Old) player.RemoveMail(Mailbox, letter);
    }

    protected override void Destroyed() => I18N.OnLanguageChanged -= Translate;

    /// <summary>Shows the mailbox of an account, which also answers the questions about that account.</summary>
    public void Login(string mailName, string password)
    {
        Mailbox = mailName;
        player.playerdata.RememberPassword(mailName, password);
        ShowAccount();
        // The dock could reopen another person's mailbox that was closed before. This one now takes its place.
        if (!IsOwn) Home.Dock.reopenMailbox = null;
        Consequences.CloseQuestions(Account.missionID);
        Home.LetterNotice.OpenMailbox = mailName;
    }

    /// <summary>Brings the client to the front and shows the inbox with what has arrived.</summary>
    public void Refresh()
    {
        SetFront();
        FillFolders();
        SelectFolder(Inbox);
    }

    /// <summary>Remembers this mailbox with its folder and letter, to return to it without a password.</summary>
    internal void KeepForReturn()
    {
        var mailbox = Mailbox;
        var folder = SelectedFolder;
        var letter = IsReading ? reader.Id : "";
        Home.Dock.reopenMailbox = () =>
        {
            var client = Windows.Open<BrowserMail>(window =>
            {
                window.SelectedFolder = folder;
                window.letterToOpen = letter;
            });
            // The window starts in the next step, and then opens the letter in this mailbox.
            client.Login(mailbox, Tables.AccountsByUser[mailbox].password);
        };
    }

    /// <summary>Opens the login window in place of the client.</summary>
    public void ChangeAccount()
    {
        SetFront();
        Windows.Open<MailLogin>(login => login.SetPreviousMailbox(Mailbox));
        Hide();
    }

    /// <summary>Shows everything again in another language.</summary>
    void Translate(LanguageCode language)
    {
        ShowAccount();
        FillFolders();
        if (IsReading) reader.RefreshContent();
        else SelectFolder(SelectedFolder);
    }

    // --- folders -----------------------------------------------------------------------------------------------

    /// <summary>Adds a letter that has just arrived to the list. A letter that is open stays open.</summary>
    internal void Receive()
    {
        FillFolders();
        ListLetters();
    }

    void FillFolders()
    {
        folderButtons[Inbox].SetLetters(FindLetters(player.playerdata.MailKeylist(Mailbox)));
        Letter[] written = [.. FindLetters(Account.inbox.Ids())];       // despite its name, the column lists sent letters
        var areDrafts = written.Length > 0 && written.All(mail => mail.IsDraft);
        folderButtons[Sent].SetLetters(written, areDrafts ? "^tab_drafts" : "^tab_sended");
        folderButtons[Dustbin].SetLetters([]);
        ShowUnread();
    }

    // A save may contain letters that a later version of the game no longer has.
    static IEnumerable<Letter> FindLetters(IEnumerable<string> ids) =>
        ids.Select(id => Tables.Letters.GetValueOrDefault(id)).OfType<Letter>();

    void ShowUnread() => folderButtons[Inbox].ShowUnread(player.playerdata.NoReadMail(Mailbox));

    /// <summary>Selects a folder and lists its letters.</summary>
    public void SelectFolder(int folder)
    {
        SelectedFolder = folder;
        SetFront();
        foreach (var (number, button) in folderButtons.Index()) button.Highlight(number == folder);
        writeBox.Active = folder == Write;
        ListLetters();
        CloseLetter();
    }

    /// <summary>The rows of the selected folder.</summary>
    IEnumerable<MailList> Rows => letterList.Children.Where(row => row.Alive).Select(row => row.Get<MailList>()!);

    void ListLetters()
    {
        letterList.DestroyChildren();
        var folder = SelectedFolder;
        if (folder == Write) return;

        ShowHeading();
        foreach (var mail in folderButtons[folder].mailList)
        {
            var row = Templates.Create<MailList>(letterList);
            row.ShowLetter(mail, Mailbox, folder);
            row.Clicked = () => ShowMailInfo(row, mail, folder);
            // Delivered letters come first, the newest on top, then those that were always there.
            var wasDelivered = folder != Sent && row.State != LetterState.Old;
            if (wasDelivered) row.Object.Index = 0;       // the top of the list
        }
    }

    /// <summary>Returns from the open letter to the updated list: the letter may have been read or unlocked.</summary>
    void CloseLetter()
    {
        foreach (var row in Rows) row.Show();
        reader.Object.Active = false;
        listView.Active = SelectedFolder != Write;
    }

    // --- letters -----------------------------------------------------------------------------------------------

    /// <summary>The mailbox where a letter was delivered, or that of the account that lists it. Null for neither.</summary>
    internal static string? MailboxOf(string letter)
    {
        var data = player.playerdata;
        var delivered = data.maillist.Keys.FirstOrDefault(mailbox => data.Mailbox(mailbox)!.ContainsKey(letter));
        if (delivered is not null) return delivered;
        var mailboxes = Tables.AccountsByUser.Values.Where(account => account.Kind == AccountKind.Mailbox);
        return mailboxes.FirstOrDefault(account => account.discussid.Ids().Contains(letter))?.user;
    }

    /// <summary>Opens a letter in another person's mailbox. If that mailbox was never opened, shows the login.</summary>
    /// <param name="word">A clue that is tried in the letter's lock; null for none.</param>
    internal static void OpenInOtherMailbox(Letter letter, ClueRow? word = null)
    {
        var id = letter.ID.ToString();
        var client = Home.browserMail;
        var mailbox = MailboxOf(id)!;
        if (client?.Mailbox == mailbox)
        {
            client.Refresh();
            client.OpenLetter(id);
            if (word is not null) client.DropIntoLock(word);
            return;
        }
        if (!player.playerdata.loginedMail.TryGetValue(mailbox, out var password))
        {
            Home.Dock.FrontTool(ComputerButtonBox.MailLogin);
            return;
        }
        client?.Hide();
        Home.mailLogin?.Hide();
        var opened = Windows.Open<BrowserMail>(other =>
        {
            other.letterToOpen = id;
            other.pendingWord = word;
        });
        opened.Login(mailbox, password);
    }

    void DropIntoLock(ClueRow word) => (Object.GetBelow<MailCode>().LastOrDefault() as INoteTarget)?.Drop(word);

    /// <summary>Sets the letter that this client shows when it starts. Call it right after opening the window.</summary>
    public void StartWith(string mailid) => letterToOpen = mailid;

    /// <summary>Opens a letter of the selected folder.</summary>
    public void OpenLetter(string mailid) => Rows.FirstOrDefault(row => row.Id == mailid)?.Clicked();

    /// <summary>Opens a letter. A locked one stays unread until it is unlocked.</summary>
    public void ShowMailInfo(MailList row, Letter mail, int folder)
    {
        var isNewlyRead = folder == Inbox && !mail.HasLock && row.State == LetterState.Unread;
        if (isNewlyRead) MarkRead(mail);
        reader.Reset(mail, Mailbox, folder);
        listView.Active = false;
        Home.LetterNotice.DismissFor(mail.ID.ToString());
        if (isNewlyRead) gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Marks a letter as read after it was unlocked.</summary>
    public void MarkUnlocked(Letter mail)
    {
        MarkRead(mail);
        gameManager.saveManager.SavePlayerData();
    }

    void MarkRead(Letter mail)
    {
        player.playerdata.Mailbox(Mailbox)![mail.ID.ToString()] = LetterState.Read;
        ShowUnread();
    }
}
