using Data;
using Engine;

namespace Game;

partial class VideoDialog
{
    /// <summary>Carries out a consequence that needs the call on screen; passes all others to <see cref="Consequences"/>.</summary>
    void Do(Consequence follows)
    {
        switch (follows.Kind)
        {
            case Outcome.Played: playerdata.videotiplist.Add(talk.Id); break;
            case Outcome.Task: homeScene.GetTask(talk.Mail, ""); break;
            case Outcome.Log: Log(talk, transcript); break;
            case Outcome.Music: Object.Get<Takeover>()!.Music = int.Parse(follows.Value); break;
            case Outcome.Tell when Data.Words.Read<Cue>(follows.Value) is var (cue, number):
                foreach (var listener in Stage.Current.Scene.GetBelow<IListens>().ToArray()) listener.Hear(cue, number == "" ? 0 : int.Parse(number));
                break;
            default: Consequences.Do(follows); break;
        }
    }

    /// <summary>Saves the call in the log, where it can be read again. The usual caller's last call has to be the last entry, because her face in the dock opens that one.</summary>
    internal static void Log(Talk talk, List<string> heard)
    {
        var isHers = Caller(talk) == VideoTip.Caller;
        playerdata.heard.Remove(talk.Summary);
        playerdata.heard.Insert(isHers ? playerdata.heard.Count : 0, talk.Summary, heard);
        playerdata.unread.Remove(talk.Summary);
        gameManager.homeScene!.logPanel.Note(talk.Summary + (isHers ? "" : "|" + Caller(talk)));
    }
}

/// <summary>Receives the cues of a call, for contests and windows that react to a certain line: `effect: tell pulse`.</summary>
interface IListens
{
    void Hear(Cue cue, int number);
}
