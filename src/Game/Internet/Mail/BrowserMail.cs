using Data;
using Engine;

namespace Game;

/// <summary>The mail client: the folders of one mailbox, and the reader for a single letter.</summary>
public sealed partial class BrowserMail : CustomDialog
{
    const int Write = 0, Inbox = 1, Sent = 2, Dustbin = 3;

    /// <summary>The account whose letters are shown; the player's own unless another is logged in.</summary>
    public string userMail = HomeScene.OwnMailbox;

    /// <summary>The folder shown: write, inbox, sent, dustbin.</summary>
    public int mailReadType { get; private set; } = Inbox;

    /// <summary>A letter is open.</summary>
    internal bool IsReading => reader.Object.Active;

    MailBtn[] folders = null!;
    MailInfo reader = null!;
    string first = "";
    ClueRow? brought;

    static Player player => gameManager.player;
    static HomeScene homeScene => gameManager.homeScene!;
    static DataManager data => gameManager.dataManager;

    Account Account => data.dic14_userid[userMail];
    bool IsOwn => userMail == HomeScene.OwnMailbox;

    /// <summary>The note holds this mailbox's address or password.</summary>
    internal bool IsOf(ClueRow clue) => Clue.Text(clue) is var key && (key == userMail || key == Account.password);

    protected override void Started()
    {
        reader.backCallback = ShowList;
        homeScene.mailTip.HideMail();
        btn_close!.Clicked += () => homeScene.mailTip.userid = HomeScene.OwnMailbox;
        // The player's own mailbox begins with what was written before this case, such as thanks for earlier ones.
        var past = Mails(Account.discussid.Ids());
        if (IsOwn) past = past.Where(mail => string.CompareOrdinal(WrittenOn(mail), HB3Top.FirstDay) < 0).OrderByDescending(WrittenOn, StringComparer.Ordinal);
        foreach (var old in past.Select(mail => mail.ID.ToString()).ToArray())
        {
            // What has been read goes to its place among them, also if it lay there before the later ones came.
            if (IsOwn && player.playerdata.Mailbox(userMail)?.GetValueOrDefault(old) is 1 or 2) player.RemoveMail(userMail, old);
            player.SendMail(userMail, old, 2, false);
        }
        ShowAccount();
        Fill();
        homeScene.mailTip.userid = userMail;
        ChoiceMailGroup(mailReadType);
        OpenLetter(first);
        if (brought is { } word) PutIntoLock(word);
        I18N.OnLanguageChanged += Translate;

        static string WrittenOn(Letter mail) => I18N.Say(mail.sendTime);
    }

    protected override void Destroyed() => I18N.OnLanguageChanged -= Translate;

    /// <summary>Shows another account. Its goals are reached by looking in.</summary>
    public void Login(string mailName, string password)
    {
        userMail = mailName;
        player.playerdata.AddHaveLogedMail(mailName, password);
        ShowAccount();
        if (!IsOwn) homeScene.computerButtonBox.mailboxLeft = null;
        if (Account.missionID != "") Consequences.Do("goals " + Account.missionID[1..]);
        homeScene.mailTip.userid = mailName;
    }

    /// <summary>Shows what has come in since.</summary>
    public void Refresh()
    {
        SetFront();
        Fill();
        ChoiceMailGroup(Inbox);
    }

    /// <summary>The player's own letters take its place: whoever comes back to this mailbox finds it as it was, and needs no key.</summary>
    internal void KeepPlace()
    {
        var (mailbox, folder, letter) = (userMail, mailReadType, IsReading ? reader.Id : "");
        homeScene.computerButtonBox.mailboxLeft = () => Windows.Open<BrowserMail>(client => (client.mailReadType, client.first) = (folder, letter)).Login(mailbox, data.dic14_userid[mailbox].password);
    }

    /// <summary>Makes room for the login window.</summary>
    public void ChangeAccount()
    {
        SetFront();
        Windows.Open<MailLogin>(login => login.Leave(userMail));
        Hide();
    }

    void Translate(LanguageCode language)
    {
        ShowAccount();
        Fill();
        if (reader.Object.Active) reader.RefreshContent(); else ChoiceMailGroup(mailReadType);
    }

    // --- folders -----------------------------------------------------------------------------------------------

    /// <summary>A letter has come in: it is in the list at once. Whoever reads another one goes on reading.</summary>
    internal void Receive()
    {
        Fill();
        ListLetters();
    }

    void Fill()
    {
        folders[Inbox].AddMailData(Mails(player.playerdata.MailKeylist(userMail)));
        Letter[] written = [.. Mails(Account.inbox.Ids())];
        folders[Sent].AddMailData(written, written.Length > 0 && written.All(mail => mail.draft == 1) ? "^tab_drafts" : "^tab_sended");
        folders[Dustbin].AddMailData([]);
        ShowUnread();
    }

    // A save may hold letters that a later version of the game no longer has.
    static IEnumerable<Letter> Mails(IEnumerable<string> ids) => ids.Select(id => data.dic15.GetValueOrDefault(id)).OfType<Letter>();

    void ShowUnread() => folders[Inbox].ShowUnread(player.playerdata.NoReadMail(userMail));

    public void ChoiceMailGroup(int folder)
    {
        mailReadType = folder;
        SetFront();
        foreach (var button in folders) button.Light(button == folders[folder]);
        writeBox.Active = folder == Write;
        ListLetters();
        ShowList();
    }

    void ListLetters()
    {
        contentList.DestroyChildren();
        var folder = mailReadType;
        if (folder == Write) return;

        var mails = folders[folder].mailList;
        ShowHeading(mails.Count == 0);
        foreach (var mail in mails)
        {
            var row = Templates.Create<MailList>(contentList);
            row.ResetList(mail, userMail, folder);
            row.Clicked = () => ShowMailInfo(row, mail, folder);
            // What was delivered lies on top, the newest first; below it what had always been there.
            if (folder != Sent && row.State != 2) row.Object.ToBack();
        }
    }

    /// <summary>Back from a letter, which may have been read or unlocked.</summary>
    void ShowList()
    {
        foreach (var row in contentList.Children) if (row.Alive) row.Get<MailList>()!.Show();
        reader.Object.Active = false;
        contentBox.Active = mailReadType != Write;
    }

    // --- letters -----------------------------------------------------------------------------------------------

    /// <summary>Whose mailbox has the letter; null while it is still on its way.</summary>
    internal static string? MailboxOf(string letter) => player.playerdata.maillist.Keys.FirstOrDefault(mailbox => player.playerdata.Mailbox(mailbox)!.ContainsKey(letter))
        ?? data.dic14_userid.Values.FirstOrDefault(account => account.type == 2 && account.discussid.Ids().Contains(letter))?.user;

    /// <summary>Opens a letter in somebody else's mailbox, if the player has been there, and brings it the word that it waits for; else somebody has to log in first.</summary>
    internal static void Bring(ClueRow? word, Letter letter)
    {
        var (id, open) = (letter.ID.ToString(), homeScene.browserMail);
        var mailbox = MailboxOf(id)!;
        if (open?.userMail == mailbox)
        {
            open.Refresh();
            open.OpenLetter(id);
            if (word is not null) open.PutIntoLock(word);
        }
        else if (!player.playerdata.loginedMail.TryGetValue(mailbox, out var password)) homeScene.computerButtonBox.FrontTool(ComputerButtonBox.MailLogin);
        else
        {
            open?.Hide();
            homeScene.mailLogin?.Hide();
            Windows.Open<BrowserMail>(client => (client.first, client.brought) = (id, word)).Login(mailbox, password);
        }
    }

    void PutIntoLock(ClueRow word) => (Object.GetBelow<MailCode>().LastOrDefault() as ITakesNotes)?.Drop(word);

    /// <summary>The letter with which a client begins that has just been opened.</summary>
    public void OpenFirst(string mailid) => first = mailid;

    /// <summary>Opens a letter of the folder that is shown.</summary>
    public void OpenLetter(string mailid) =>
        contentList.Children.Where(row => row.Alive).Select(row => row.Get<MailList>()!).FirstOrDefault(row => row.Id == mailid)?.Clicked();

    /// <summary>Opens a letter. One with a lock stays unread until its code is entered.</summary>
    public void ShowMailInfo(MailList row, Letter mail, int folder)
    {
        var opens = mailReadType == Inbox && mail.open == 0 && row.State == 0;
        if (opens) MarkRead(mail);
        reader.Reset(mail, userMail, folder);
        contentBox.Active = false;
        homeScene.mailTip.Seen(mail.ID.ToString());
        if (opens) gameManager.saveManager.SavePlayerData();
    }

    /// <summary>The code of a locked letter was right: it is read from now on.</summary>
    public void OpenCodeMail(Letter mail)
    {
        MarkRead(mail);
        gameManager.saveManager.SavePlayerData();
    }

    void MarkRead(Letter mail)
    {
        player.playerdata.Mailbox(userMail)![mail.ID.ToString()] = 1;
        ShowUnread();
    }
}
