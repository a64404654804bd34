namespace Game;

// Members that the desktop needs of panels still being built; each goes when the real one is there.
partial class ItemBox
{
    public void HideAll() { }
    public void Show() { }
}
partial class LastGoalDialog
{
    public void ShowPanel(Action? then = null) => then?.Invoke();
    public void HidePanel(Action? then = null) => then?.Invoke();
    public void CompleteItem(string ids) { }
}
partial class MailTip
{
    public void SetMail(string mailbox, string id) { }
}
partial class BrowserMail
{
    public string userMail = "";
}
