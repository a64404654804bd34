namespace Game;

partial class VideoDialog
{
    /// <summary>Only what needs the call on screen; all else is any <see cref="Consequences"/>.</summary>
    void Do(string action)
    {
        switch (action)
        {
            case "played": playerdata.videotiplist.Add(talk.Id); break;
            case "task": homeScene.GetTask(talk.Mail, ""); break;
            case "log": AddLog(); break;
            default: Consequences.Do(action); break;
        }
    }

    void AddLog() =>
        homeScene.logPanel.AddLog($"[{homeScene.hB3Top.crtTime.Content}]>>>>>>>>>>>>{talk.Summary}", true);
}
