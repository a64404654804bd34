namespace Game;

partial class VideoDialog
{
    /// <summary>Carries out a consequence: here if it needs the call, otherwise in <see cref="Consequences"/>.</summary>
    void Do(Consequence consequence)
    {
        switch (consequence.Kind)
        {
            case ConsequenceKind.Played: playerdata.PlayedCalls.Add(talk.Id); break;     // counts as heard
            case ConsequenceKind.Task: homeScene.StartTask(talk.Mail); break;
            case ConsequenceKind.Log: Log(talk, transcript); break;
            case ConsequenceKind.Music: takeover.Music = int.Parse(consequence.Value); break;
            case ConsequenceKind.Tell: Tell(consequence); break;
            default: Consequences.Do(consequence); break;
        }
    }

    /// <summary>Tells contests and windows that the call has reached a certain line.</summary>
    /// <param name="consequence">Its value is the name of the line's cue, with a number for some: "dark 40".</param>
    static void Tell(Consequence consequence)
    {
        if (EnumText.Parse<Cue>(consequence.Value) is not (var cue, var argument)) return;     // the content builder reports it
        var number = argument == "" ? 0 : int.Parse(argument);
        var listeners = Stage.Current.Scene.GetBelow<ICueListener>().ToArray();
        foreach (var listener in listeners) listener.OnCue(cue, number);
    }

    /// <summary>
    /// Saves the call in the log, where it can be read again. The usual caller's calls go to the
    /// end of the list, all others to the front, because her face in the dock opens the last entry.
    /// </summary>
    internal static void Log(Talk talk, List<string> heard)
    {
        var isUsualCaller = Caller(talk) == VideoTip.Caller;
        playerdata.heard.Remove(talk.Summary);
        var place = isUsualCaller ? playerdata.heard.Count : 0;
        playerdata.heard.Insert(place, talk.Summary, heard);
        playerdata.unread.Remove(talk.Summary);
        var callerSuffix = isUsualCaller ? "" : "|" + Caller(talk);      // the log shows the name after "|" as the caller
        Home.logPanel.AddNow(talk.Summary + callerSuffix);
    }
}

/// <summary>Receives the cues of a call, for contests and windows that react to a certain line: `effect: tell pulse`.</summary>
interface ICueListener
{
    void OnCue(Cue cue, int number);
}
