using Engine;

namespace Game;

partial class VideoDialog
{
    /// <summary>Only what needs the call on screen; all else is any <see cref="Consequences"/>.</summary>
    void Do(string action)
    {
        var (name, value) = Consequences.Split(action);
        switch (name)
        {
            case "played": playerdata.videotiplist.Add(talk.Id); break;
            case "task": homeScene.GetTask(talk.Mail, ""); break;
            case "log": AddLog(); break;
            case "music": Object.Get<Takeover>()!.Music = int.Parse(value); break;
            case "tell":
                foreach (var listener in Stage.Current.Scene.GetBelow<IListens>().ToArray()) listener.Hear(value);
                break;
            default: Consequences.Do(action); break;
        }
    }

    void AddLog()
    {
        playerdata.heard[talk.Summary] = heard;
        homeScene.logPanel.Note(talk.Summary + (Caller == VideoTip.Caller ? "" : "|" + Caller));
    }
}

/// <summary>A contest or a window that is told when a call comes to a certain word: `effect: tell pause`.</summary>
interface IListens
{
    void Hear(string word);
}
