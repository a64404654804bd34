using Data;
using Engine;

namespace Game;

// The call queue: one call at a time, none into a chat or a phone conversation, and time between them. What brings nothing is said while the player works.
partial class HomeScene
{
    /// <summary>Seconds that whoever wants to speak leaves the player, and that a letter or busy hands keep somebody waiting at most.</summary>
    const float Pause = 3, Longest = 30;

    /// <summary>Since then somebody wants to speak, and nothing else is to be heard.</summary>
    double waits = Clock.Now;
    double Waited => Clock.Now - waits;

    /// <summary>A call is on screen.</summary>
    public bool isshowvideo => call is { Alive: true };
    VideoDialog? call;

    /// <summary>The remark that is being said, or waits for a free corner.</summary>
    internal Remark? Remark { get => field is { Alive: true, IsSpeaking: true } ? field : null; set; }

    /// <summary>Something else is to be heard: a call, a talk, a tape, a board, a contest with a clock.</summary>
    internal bool IsListening => IsTaken || CallsAreHeld || DockIsLocked;

    /// <summary>The player talks or listens in some window: the calls of the story are held back until that is over.</summary>
    public bool CallsAreHeld => Windows.HoldingCalls.Any();

    /// <summary>A letter lies open in front. Whoever has something to say about it waits until it is put away.</summary>
    internal bool IsReading => browserMail is { IsReading: true } client && client == Windows.Front && Waited < Longest;

    /// <summary>What has followed and can't happen yet.</summary>
    internal Due due { get; private set; } = null!;

    /// <summary>The calls that wait, oldest first.</summary>
    internal Consequence[] needshowvideolist => Array.FindAll(due.Waiting, follows => follows.IsCall);

    /// <summary>A call of the story, not its notice: it plays now, or as soon as the screen is free. Each is heard once.</summary>
    public void ShowVideoTip(string id) => Await(new(Outcome.Ring, id));

    /// <summary>Somebody rings as soon as the player has time.</summary>
    public void CallSoon(string call) => Await(new(Outcome.Call, call));

    /// <summary>The same with a call that has a name and no number; content says `talk` and that name.</summary>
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
        Outcome.Call => Waited > Pause && (IsRemark(next) ? IsFree : HasTime),
        _ => true,
    };

    /// <summary>True if the call comes unasked and nothing follows from it: it is then said while the player works, and nothing waits for it.</summary>
    internal static bool IsRemark(Consequence call) => call.Kind == Outcome.Call && Talks.Find(call.Value) is { } talk && IsRemark(talk);

    internal static bool IsRemark(Talk talk) => talk is { Aside: true, Bright: true, Begin: null, End: { } end, After: [] }
        && end.All(follows => follows.Kind is Outcome.Played or Outcome.Log);

    /// <summary>Begins the call, which stays due until all is said, or drops it if there is nothing to say any more.</summary>
    void PlayNext(Consequence next, bool isRemark = false)
    {
        due.Hold([next]);
        var talk = Talks.IsHeard(next) ? null : Talks.Of(next);
        if (talk is null || Remark.IsOutdated(talk)) due.Strike(next);
        else if (isRemark) Object.Add(Remark = Remark.Look(talk, next));
        else Ring(talk, next.Kind is Outcome.Ring or Outcome.Call ? "videoDialog" + next.Value : next.Value, next);
    }

    /// <summary>Somebody calls at once, whoever has the desk.</summary>
    internal void Ring(Talk? talk, string name, Consequence? due = null)
    {
        if (talk is null) Log.Write($"call {name} does not exist");
        else call = VideoDialog.Open(talk, name, middle, due);
    }

    /// <summary>Nobody speaks, and the player holds and files nothing and reads no letter.</summary>
    bool IsFree => Remark is null && !eventsystem.AnyHeld && !Evidence.IsFiling && !IsReading && !mailTip.IsSwitching;

    /// <summary>The hands rest, too.</summary>
    internal bool HasTime => IsFree && (Clock.Now - eventsystem.LastPressed > Pause || Waited > Longest);

    /// <summary>The case is about to be closed: whoever speaks is heard to the end, and whoever still has something to say comes at once.</summary>
    /// <param name="isAsked">Whoever only remarks something can do so after the question.</param>
    internal Routine HearAll(bool isAsked = false)
    {
        due.Hurry();
        if (!isAsked) Remark?.Stop();
        Consequence? Next() => Array.Find(needshowvideolist, call => !isAsked || !IsRemark(call));
        while (isshowvideo || Evidence.IsFiling || Next() is not null && !IsTaken)
        {
            if (Next() is { } next)
            {
                foreach (var window in Windows.HoldingCalls.ToArray()) window.Close();
                if (!isshowvideo && !Evidence.IsFiling) PlayNext(next);
            }
            yield return null;
        }
    }
}
