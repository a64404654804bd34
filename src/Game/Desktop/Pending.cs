namespace Game;

// Members that the desktop needs of panels still being built; each goes when the real one is there.
partial class MailTip
{
    public void SetMail(string mailbox, string id) { }
}
partial class BrowserMail
{
    public string userMail = "";
}
