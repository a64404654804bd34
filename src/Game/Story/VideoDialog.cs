using Data;
using Engine;

namespace Game;

/// <summary>
/// A call: a speaking face, voiced lines typed out below it, replies at fixed points, and what follows from it.
/// All calls of the story are this window with another <see cref="Talk"/>.
/// </summary>
public sealed partial class VideoDialog : Component, IPointerDown, IClick, IKey, IWheel
{
    internal Talk talk = null!;
    TalkLine? line;

    /// <summary>It was due, and is until the player has hung up. Then what follows from it is.</summary>
    Consequence? pendingCall;
    Consequence[] followUps = [];

    /// <summary>All is said, and the window only fades.</summary>
    internal bool hundown { get; private set; }

    /// <summary>Whoever leaves now hears it from its first word. The first call of a case is due until the case has begun.</summary>
    internal bool BeginsAgain => pendingCall is null ? !playerdata.isstarttask : !hundown && Due.Outlives(pendingCall);

    /// <summary>What is still to be said.</summary>
    List<TalkLine> linesAhead = [];

    /// <summary>What has been said, as the log keeps it.</summary>
    readonly List<string> transcript = [];
    bool isAnswered;
    bool isLineRead;                // and there was time to read it
    double lineCompleteAt;               // when all of the line stands there, if nobody hurries it

    /// <summary>Whoever presses so soon after that wanted to see the rest of the line, not the next one.</summary>
    const double SkipGuardSeconds = 0.6;

    readonly double openedAt = Clock.Now;

    readonly Takeover takeover = new() { HoldsCalls = true, StopsClocks = true };

    bool IsDeskLit => talk is { Aside: true, Bright: true };

    Tween? typewriter;
    ITyping? formerFocus;       // the field in which the player was typing
    BadEndDosVan? console;

    HomeScene homeScene = null!;

    /// <summary>Opens the call. Its window carries the name, as if it had a template of its own.</summary>
    internal static VideoDialog Open(Talk talk, string name, SceneObject parent, Consequence? pendingCall = null)
    {
        var call = Look(talk);
        var linesHeard = Remark.LinesHeard(talk);
        (call.talk, call.linesAhead, call.pendingCall) = (talk, [.. talk.Lines[linesHeard..]], pendingCall);
        call.transcript.AddRange(talk.Lines[..linesHeard].Select(line => line.Text));
        call.Object.Name = name + "(Clone)";
        parent.Add(call);
        return call;
    }

    protected override void Created()
    {
        homeScene = gameManager.homeScene!;
        Object.With(takeover).TakesPointer = false;
        if (homeScene.eventsystem.Dragged is not null) gameManager.DelDrag();
        formerFocus = homeScene.eventsystem.Focus;
        if (InterruptedField is { Text: not "" }) lastTyped = homeScene.eventsystem.LastUsed;
        homeScene.eventsystem.SetFocus(InterruptedField is null ? null : this);        // the keys are for the call now
        homeScene.eventsystem.On = true;
        gameManager.musicManager.LowerVol(0.15f);
        Show();
        skipButton.Active = IsNextPartKnown;
        foreach (var photograph in photographs.Values) homeScene.Run(Image.Prepare(photograph));
        foreach (var follows in talk.Begin ?? []) Do(follows);
        if (talk.First is not < 0) Delay(talk.First ?? 2, () => { if (line is null) ClickZimu(); });
    }

    protected override void Frame()
    {
        var input = homeScene.eventsystem;
        if (!input.Held && Clock.Now - openedAt > Input.ReactionTime) (Object.TakesPointer, takeover.LocksDock) = (true, !IsDeskLit);      // a click that was meant for the desk still reaches it, and one that has begun there ends there
        if (input.Focus is InputField other)      // it was clicked just now
        {
            formerFocus = other;
            input.SetFocus(this);
        }
        if (talk.Aside && line is not null && FreeCorner.MayMove) MoveToFreeCorner();
        if (IsDeskLit && isLineRead && !selectGroup.IsOffered && input.WentDown && input.Hit(input.Pixel)?.IsIn(Object) != true) Advance();       // whoever uses what she speaks of has heard it
    }

    void IPointerDown.PointerDown(PointerEvent e) { if (talk.Press) Advance(); }
    void IClick.Click(PointerEvent e) { if (!talk.Press) Advance(); }

    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter && !IsTyping && !SendsField(key);        // a form behind the call is not sent by it
    void IKey.KeyDown(Key key) => Advance();

    /// <summary>A call from the table begins by itself; nobody hurries its first line.</summary>
    void Advance()
    {
        if (Clock.Now - lineCompleteAt is >= 0 and < SkipGuardSeconds) return;
        if (!hundown && (line is not null || talk is not { Aside: true, First: not < 0 }) && !selectGroup.GoOn()) ClickZimu();
    }

    /// <summary>What the call speaks of can be read meanwhile.</summary>
    void IWheel.Wheel(PointerEvent e)
    {
        if (talk.Bright) homeScene.eventsystem.HitAll(e.Pixel).FirstOrDefault(o => !o.IsIn(Object))?.GetAbove<ScrollView>()?.Wheel(e);
    }

    /// <summary>Goes on: the whole line, then the replies to it, then the next one, then the end.</summary>
    internal void ClickZimu()
    {
        if (console is { Alive: true } && (!console.IsAnswered || typewriter is { Running: true })) console.Object.Nod();       // Van's question has to be answered first
        else if (typewriter is { Running: true })
        {
            typewriter.Finish();
            lineCompleteAt = double.NegativeInfinity;
        }
        else if (line is { Replies.Length: > 0 } && !isAnswered) OfferReplies(line.Replies);
        else if (TakeNextLine() is { } said) SayLine(said);
        else if (!hundown && console is not { Alive: true, IsNoted: false }) HangUp();
    }

    /// <summary>Van's console waits for an answer, or notes it under the last words: no click goes on.</summary>
    bool WaitsForConsole => console is { Alive: true, IsNoted: false } && (!console.IsAnswered || linesAhead.Count == 0);

    /// <summary>The player has heard all that comes now, after a loss or on another evening: up to the next question, or to the end.</summary>
    bool IsNextPartKnown
    {
        get
        {
            if (console is not null || AwaitsAnswer) return false;
            var next = linesAhead.FindAll(said => Consequences.IsTime(said.After, said.Before));
            var question = next.FindIndex(said => said.Replies.Length > 1);
            return next.Count > 0 && next[..(question < 0 ? next.Count : question + 1)].TrueForAll(said => playerdata.seen.Contains(said.Text));
        }
    }

    bool AwaitsAnswer => line is { Replies.Length: > 1 } && !isAnswered;

    /// <summary>Nobody has to hear it again to get to the answer.</summary>
    void SkipKnown()
    {
        if (selectGroup.Object.Active) selectGroup.HideSelect();
        while (!hundown && !AwaitsAnswer)
        {
            typewriter?.Finish();
            if (line is { Replies.Length: 1 } && !isAnswered) ClickSelect(0); else ClickZimu();
        }
        if (hundown) return;
        typewriter!.Finish();
        OfferReplies(line!.Replies);
    }

    TalkLine? TakeNextLine()
    {
        var at = linesAhead.FindIndex(said => Consequences.IsTime(said.After, said.Before));
        var said = at < 0 ? null : linesAhead[at];
        linesAhead.RemoveRange(0, at + 1);
        return said;
    }

    void SayLine(TalkLine said)
    {
        (line, isAnswered, isLineRead) = (said, false, false);
        transcript.Add(said.Text);
        skipButton.Active = IsNextPartKnown;
        playerdata.seen.Add(said.Text);
        StopRoutines();
        gameManager.soundManager.Stop();
        if (said.Speaker != "") ShowFace(said.Speaker);
        ComposePicture(said);
        vididu.SetState(said.Face, talk.Still);
        continueHint.Active = false;
        var time = said.Clip < 0 ? talk.Pace : PlayVoice(said.Clip) is > 0 and var spoken ? spoken : I18N.SpeakingTime(said.Text);
        vididu.Lips = new(said.Clip < 0 ? null : gameManager.soundManager.Said, time);
        Run(AudioPlayFinished(time));
        txt_zimu2.Say(said.Text, playerdata.nickname);
        var types = time > 0.3f ? time - 0.3f : time;
        typewriter = txt_zimu2.Type(types);
        lineCompleteAt = types > 0 ? Clock.Now + types : double.NegativeInfinity;
        if (said.Effect is { } effect) Do(effect);
    }

    float PlayVoice(int clip) => talk.Bank == "failed"
        ? gameManager.soundManager.PlayFailed(clip / 2 + 1, clip % 2)
        : gameManager.soundManager.PlayEventFinished(talk.Bank, clip, true);

    Routine AudioPlayFinished(float time)
    {
        yield return time;
        StopFace();
        yield return Until(() => !selectGroup.Object.Active && !WaitsForConsole);       // after a short word the replies are still going
        continueHint.Active = true;
        yield return 1;
        isLineRead = true;
    }

    void StopFace()
    {
        if (talk.Still) vididu.Stop(); else vididu.StopSpeaking();
    }

    void ClickSelect(int chosen)
    {
        var reply = line!.Replies[chosen];
        isAnswered = true;
        transcript.Add(HeardCall.OwnPrefix + reply.Text);
        if (line.Replies.Length > 1)
        {
            playerdata.cioAnwser[line.Text] = chosen;       // it stands in a report behind the back door
            gameManager.saveManager.SavePlayerData();
        }
        if (reply.Effect is { } effect) Do(effect);
        linesAhead.InsertRange(0, reply.Answer);
        ClickZimu();
    }

    void HangUp()
    {
        hundown = true;
        skipButton.Active = false;
        StopRoutines();
        gameManager.musicManager.ResumeVol();
        gameManager.soundManager.Stop();
        StopFace();
        txt_zimu2.Say("");
        continueHint.Active = false;
        gameManager.soundManager.PlaySound(Sounds.NextLine);
        foreach (var follows in talk.End ?? []) Do(follows);
        followUps = homeScene.due.Hold(talk.After ?? [], insteadOf: pendingCall);
        homeScene.due.Forget(talk.Id);      // nobody has to say it twice
        Run(Hide());
    }

    /// <summary>The window has gone, and the desktop is free again.</summary>
    void HideVideoDialog()
    {
        Object.Destroy();
        if (formerFocus is Component { Alive: true }) homeScene.eventsystem.SetFocus(formerFocus);
        gameManager.reasoningManager?.Introduce(talk.Id);
        homeScene.due.Happen(followUps);
        gameManager.saveManager.SavePlayerData();
    }
}
