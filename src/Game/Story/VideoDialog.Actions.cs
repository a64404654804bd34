using Data;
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
            case "log": Log(talk, heard); break;
            case "music": Object.Get<Takeover>()!.Music = int.Parse(value); break;
            case "tell":
                foreach (var listener in Stage.Current.Scene.GetBelow<IListens>().ToArray()) listener.Hear(value);
                break;
            default: Consequences.Do(action); break;
        }
    }

    /// <summary>From there it can be read again.</summary>
    internal static void Log(Talk talk, List<string> heard)
    {
        playerdata.heard[talk.Summary] = heard;
        gameManager.homeScene!.logPanel.Note(talk.Summary + (Caller(talk) == VideoTip.Caller ? "" : "|" + Caller(talk)));
    }
}

/// <summary>A contest or a window that is told when a call comes to a certain word: `effect: tell pause`.</summary>
interface IListens
{
    void Hear(string word);
}
