using Engine;

namespace Game;

// What calls can set off, by the names that their sources use.
partial class VideoDialog
{
    static readonly Dictionary<string, Action<VideoDialog, string>> actions = new()
    {
        ["music"] = (call, id) => gameManager.musicManager.PlayMusicLoop(int.Parse(id), false),
        ["played"] = (call, _) => playerdata.videotiplist.Add(call.talk.Id),
        ["task"] = (call, _) => call.homeScene.GetTask(call.talk.Mail, ""),
        ["started"] = (call, _) => playerdata.isstarttask = true,
        ["log"] = (call, _) => call.AddLog(),
        ["goals"] = (call, ids) => call.homeScene.goalDialog.CompleteItem(ids),
        ["clues"] = (call, ids) => call.homeScene.notebook.AddNewItems(ids.Split(';'), true),
        ["mail"] = (call, id) => call.homeScene.SendMail(id),
        ["window"] = (call, path) => Templates.Create(path, call.homeScene.middle),
        ["failed"] = (call, kind) => Templates.Create("Dialog/taskFailedPanel", call.homeScene.middle),
        ["desktop"] = (call, _) => { call.homeScene.StartTask2(); call.homeScene.logPanel.Open(); },
        ["firstcase"] = (call, _) => call.homeScene.OfferFirstCase(),
    };

    void Do(string action)
    {
        if (action == "") return;
        var (name, value) = action.IndexOf(' ') is var blank and > 0 ? (action[..blank], action[(blank + 1)..]) : (action, "");
        if (actions.TryGetValue(name, out var act)) act(this, value);
        else Log.Write($"call {Object.Name}: there is no action \"{name}\"");
    }

    void AddLog() =>
        homeScene.logPanel.AddLog($"[{homeScene.hB3Top.crtTime.Content}]>>>>>>>>>>>>{talk.Summary}", true);
}
