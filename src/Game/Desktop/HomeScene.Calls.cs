using Data;
using Engine;

namespace Game;

// The call queue: one call at a time, none into a chat or a phone conversation, and time between them. What brings nothing is said while the player works.
partial class HomeScene
{
    /// <summary>So many seconds after a call belong to the player, or only a few when nothing is taken from the hands. Nobody takes the desk from hands that are at work.</summary>
    const float Quiet = 20, Few = 4, Pause = 3, Typing = 12;
    double quietUntil, spoken = double.NegativeInfinity;

    /// <summary>A call is on screen.</summary>
    public bool isshowvideo => call is { Alive: true };
    VideoDialog? call;

    /// <summary>Somebody says something while the player works.</summary>
    internal Remark? Remark { get => field.IfAlive(); set; }

    /// <summary>Something else is to be heard: a call, a talk, a tape, a board, a contest.</summary>
    internal bool IsListening => IsTaken || CallsAreHeld || DockIsLocked || Contest.Find<Contest>() is not null;

    /// <summary>The player talks or listens in some window: the calls of the story are held back until that is over.</summary>
    public bool CallsAreHeld => Windows.HoldingCalls.Any();

    /// <summary>A letter lies open in front. Whoever has something to say about it waits until it is put away.</summary>
    internal bool IsReading => browserMail is { IsReading: true } client && client == Windows.Front && Clock.Now - eventsystem.LastUsed < Lost;

    /// <summary>Whoever hasn't moved or pressed anything for so many seconds doesn't count as reading any more.</summary>
    const float Lost = 45;

    /// <summary>What has followed and can't happen yet.</summary>
    internal Due due { get; private set; } = null!;

    /// <summary>The calls that wait, oldest first.</summary>
    internal Consequence[] needshowvideolist => Array.FindAll(due.Waiting, follows => follows.IsCall);

    /// <summary>Plays a call of the story now, or as soon as the screen is free. Each is heard once.</summary>
    public void ShowVideoTip(string id) => Await(new(Outcome.Ring, id));

    /// <summary>Somebody rings as soon as the player has time.</summary>
    public void CallSoon(string call) => Await(new(Outcome.Call, call));

    /// <summary>The same with a call that has a name and no number.</summary>
    public void StartVideoDialog(string name) => Await(new(Outcome.Talk, name));

    /// <summary>It comes as soon as it can, perhaps at once.</summary>
    internal void Await(Consequence follows)
    {
        due.Add(follows);
        if (!Clock.Stands && follows.Kind != Outcome.Call) ShowNextVideo();
    }

    /// <summary>The screen may be free: what has waited longest comes, of all that may; whoever leaves the player time comes last.</summary>
    public void ShowNextVideo()
    {
        while (!IsTaken && due.Waiting.OrderBy(next => next.Kind == Outcome.Call).FirstOrDefault(MayCome) is { } next)
            if (next.IsCall) PlayNext(next, IsRemark(next)); else due.Happen(next);
    }

    bool MayCome(Consequence next) => next.Kind switch
    {
        Outcome.Ring => !CallsAreHeld,         // during a conversation only calls without a number come
        Outcome.Call => !CallsAreHeld && Clock.Now > quietUntil && (IsRemark(next) ? IsFree && !IsListening : HasTime && Clock.Now - spoken > Quiet),
        _ => true,
    };

    /// <summary>It comes unasked, and brings neither clue nor contest: it is said while the player works.</summary>
    internal static bool IsRemark(Consequence call) => call.Kind == Outcome.Call && Talks.Find(call.Value) is { } talk && IsRemark(talk);

    /// <summary>What does more than to be noted as it begins or ends needs a call.</summary>
    internal static bool IsRemark(Talk talk) => talk is { Aside: true, Bright: true, Begin: null, End: { } end, After: { } after }
        && end.All(follows => follows.Kind is Outcome.Played or Outcome.Log) && !after.Any(follows => follows.Kind is Outcome.Clues or Outcome.Contest);

    /// <summary>Somebody speaks, and has spoken once all is said: until then the call is due.</summary>
    void PlayNext(Consequence next, bool isRemark = false)
    {
        due.Hold([next]);
        var talk = Talks.IsHeard(next) ? null : Talks.Of(next);
        if (talk is null) due.Strike(next);
        else if (isRemark) Object.Add(Remark = Remark.Look(talk, next));
        else Ring(talk, next.Kind is Outcome.Ring or Outcome.Call ? "videoDialog" + next.Value : next.Value, next);
    }

    /// <summary>Somebody calls at once, whoever has the desk.</summary>
    internal void Ring(Talk? talk, string name, Consequence? due = null)
    {
        if (talk is null) Log.Write($"call {name} does not exist");
        else call = VideoDialog.Open(talk, name, middle, due);
    }

    /// <summary>Nobody speaks, and the player files nothing and reads no letter.</summary>
    bool IsFree => Remark is null && !Evidence.IsFiling && !IsReading && !mailTip.IsSwitching;

    /// <summary>The hands rest, too; whoever has begun to type may look up how it goes on. A pointer that never rests keeps a call waiting twice as long, not for ever.</summary>
    internal bool HasTime => IsFree && !eventsystem.AnyHeld
        && (eventsystem.Focus is InputField { Text: not "" } ? Typing : Pause) is var rest
        && (Clock.Now - eventsystem.LastUsed > rest || Clock.Now - eventsystem.LastPressed > 2 * rest);

    /// <summary>The case is about to be closed: whoever speaks is heard to the end, and whoever still has something to say comes at once.</summary>
    internal Routine HearAll()
    {
        due.Hurry();
        while (isshowvideo || Remark is not null || Evidence.IsFiling || needshowvideolist.Length > 0 && !IsTaken)
        {
            if (needshowvideolist.Length > 0) foreach (var window in Windows.HoldingCalls.ToArray()) window.Close();
            if (!isshowvideo && Remark is null && !Evidence.IsFiling) PlayNext(needshowvideolist[0]);
            yield return null;
        }
    }
}
