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
    Consequence? due;
    Consequence[] after = [];

    /// <summary>All is said, and the window only fades.</summary>
    internal bool hundown { get; private set; }

    /// <summary>Whoever leaves now hears it from its first word. The first call of a case is due until the case has begun.</summary>
    internal bool BeginsAgain => due is null ? !playerdata.isstarttask : !hundown && Due.Outlives(due);

    /// <summary>What is still to be said.</summary>
    List<TalkLine> ahead = [];

    /// <summary>What has been said, as the log keeps it.</summary>
    readonly List<string> heard = [];
    bool answered;
    bool isSaid;                // and there was time to read it
    double whole;               // when all of the line stands there, if nobody hurries it

    /// <summary>Whoever presses so soon after that wanted to see the rest of the line, not the next one.</summary>
    const double Late = 0.6;

    readonly double opened = Clock.Now;

    readonly Takeover desk = new() { HoldsCalls = true, StopsClocks = true };

    bool IsDeskLit => talk is { Aside: true, Bright: true };

    Tween? typing;
    ITyping? interrupted;       // the field in which the player was typing
    BadEndDosVan? console;

    HomeScene homeScene = null!;

    /// <summary>Opens the call. Its window carries the name, as if it had a template of its own.</summary>
    internal static VideoDialog Open(Talk talk, string name, SceneObject parent, Consequence? due = null)
    {
        var call = Look(talk);
        var said = Remark.LinesHeard(talk);
        (call.talk, call.ahead, call.due) = (talk, [.. talk.Lines[said..]], due);
        call.heard.AddRange(talk.Lines[..said].Select(line => line.Text));
        call.Object.Name = name + "(Clone)";
        parent.Add(call);
        return call;
    }

    protected override void Created()
    {
        homeScene = gameManager.homeScene!;
        Object.With(desk).TakesPointer = false;
        if (homeScene.eventsystem.Dragged is not null) gameManager.DelDrag();
        interrupted = homeScene.eventsystem.Focus;
        if (Field is { Text: not "" }) typed = homeScene.eventsystem.LastUsed;
        homeScene.eventsystem.SetFocus(Field is null ? null : this);        // the keys are for the call now
        homeScene.eventsystem.On = true;
        gameManager.musicManager.LowerVol(0.15f);
        Show();
        pass.Active = IsKnown;
        foreach (var photograph in shown.Values) homeScene.Run(Image.Prepare(photograph));
        foreach (var follows in talk.Begin ?? []) Do(follows);
        if (talk.First is not < 0) Delay(talk.First ?? 2, () => { if (line is null) ClickZimu(); });
    }

    protected override void Frame()
    {
        var input = homeScene.eventsystem;
        if (!input.Held && Clock.Now - opened > Input.ReactionTime) (Object.TakesPointer, desk.LocksDock) = (true, !IsDeskLit);      // a click that was meant for the desk still reaches it, and one that has begun there ends there
        if (input.Focus is InputField other)      // it was clicked just now
        {
            interrupted = other;
            input.SetFocus(this);
        }
        if (talk.Aside && line is not null && FreeCorner.MayMove) StepAside();
        if (IsDeskLit && isSaid && !selectGroup.IsOffered && input.WentDown && input.Hit(input.Pixel)?.IsIn(Object) != true) GoOn();       // whoever uses what she speaks of has heard it
    }

    void IPointerDown.PointerDown(PointerEvent e) { if (talk.Press) GoOn(); }
    void IClick.Click(PointerEvent e) { if (!talk.Press) GoOn(); }

    bool IKey.Takes(Key key) => key is Key.Space or Key.Enter && !IsTyping && !Sends(key);        // a form behind the call is not sent by it
    void IKey.KeyDown(Key key) => GoOn();

    /// <summary>A call from the table begins by itself; nobody hurries its first line.</summary>
    void GoOn()
    {
        if (Clock.Now - whole is >= 0 and < Late) return;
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
        if (console is { Alive: true } && (!console.IsAnswered || typing is { Running: true })) console.Object.Nod();       // Van's question has to be answered first
        else if (typing is { Running: true })
        {
            typing.Finish();
            whole = double.NegativeInfinity;
        }
        else if (line is { Replies.Length: > 0 } && !answered) Ask(line.Replies);
        else if (Next() is { } said) Say(said);
        else if (!hundown && console is not { Alive: true, IsNoted: false }) HangUp();
    }

    /// <summary>Van's console waits for an answer, or notes it under the last words: no click goes on.</summary>
    bool IsHeld => console is { Alive: true, IsNoted: false } && (!console.IsAnswered || ahead.Count == 0);

    /// <summary>The player has heard all that comes now, after a loss or on another evening: up to the next question, or to the end.</summary>
    bool IsKnown
    {
        get
        {
            if (console is not null || IsAsked) return false;
            var next = ahead.FindAll(said => Consequences.IsTime(said.After, said.Before));
            var question = next.FindIndex(said => said.Replies.Length > 1);
            return next.Count > 0 && next[..(question < 0 ? next.Count : question + 1)].TrueForAll(said => playerdata.seen.Contains(said.Text));
        }
    }

    bool IsAsked => line is { Replies.Length: > 1 } && !answered;

    /// <summary>Nobody has to hear it again to get to the answer.</summary>
    void PassKnown()
    {
        if (selectGroup.Object.Active) selectGroup.HideSelect();
        while (!hundown && !IsAsked)
        {
            typing?.Finish();
            if (line is { Replies.Length: 1 } && !answered) ClickSelect(0); else ClickZimu();
        }
        if (hundown) return;
        typing!.Finish();
        Ask(line!.Replies);
    }

    TalkLine? Next()
    {
        var at = ahead.FindIndex(said => Consequences.IsTime(said.After, said.Before));
        var said = at < 0 ? null : ahead[at];
        ahead.RemoveRange(0, at + 1);
        return said;
    }

    void Say(TalkLine said)
    {
        (line, answered, isSaid) = (said, false, false);
        heard.Add(said.Text);
        pass.Active = IsKnown;
        playerdata.seen.Add(said.Text);
        StopRoutines();
        gameManager.soundManager.Stop();
        if (said.Speaker != "") ShowFace(said.Speaker);
        Compose(said);
        vididu.SetState(said.Face, talk.Still);
        goesOn.Active = false;
        var time = said.Clip < 0 ? talk.Pace : Speak(said.Clip) is > 0 and var spoken ? spoken : I18N.SpeakingTime(said.Text);
        vididu.Lips = new(said.Clip < 0 ? null : gameManager.soundManager.Said, time);
        Run(AudioPlayFinished(time));
        txt_zimu2.Say(said.Text, playerdata.nickname);
        var types = time > 0.3f ? time - 0.3f : time;
        typing = txt_zimu2.Type(types);
        whole = types > 0 ? Clock.Now + types : double.NegativeInfinity;
        if (said.Effect is { } effect) Do(effect);
    }

    float Speak(int clip) => talk.Bank == "failed"
        ? gameManager.soundManager.PlayFailed(clip / 2 + 1, clip % 2)
        : gameManager.soundManager.PlayEventFinished(talk.Bank, clip, true);

    Routine AudioPlayFinished(float time)
    {
        yield return time;
        Rest();
        yield return Until(() => !selectGroup.Object.Active && !IsHeld);       // after a short word the replies are still going
        goesOn.Active = true;
        yield return 1;
        isSaid = true;
    }

    void Rest()
    {
        if (talk.Still) vididu.Stop(); else vididu.Rest();
    }

    void ClickSelect(int chosen)
    {
        var reply = line!.Replies[chosen];
        answered = true;
        heard.Add(HeardCall.Mine + reply.Text);
        if (line.Replies.Length > 1)
        {
            playerdata.cioAnwser[line.Text] = chosen;       // it stands in a report behind the back door
            gameManager.saveManager.SavePlayerData();
        }
        if (reply.Effect is { } effect) Do(effect);
        ahead.InsertRange(0, reply.Answer);
        ClickZimu();
    }

    void HangUp()
    {
        hundown = true;
        pass.Active = false;
        StopRoutines();
        gameManager.musicManager.ResumeVol();
        gameManager.soundManager.Stop();
        Rest();
        txt_zimu2.Say("");
        goesOn.Active = false;
        gameManager.soundManager.PlaySound(Sounds.NextLine);
        foreach (var follows in talk.End ?? []) Do(follows);
        after = homeScene.due.Hold(talk.After ?? [], insteadOf: due);
        homeScene.due.Forget(talk.Id);      // nobody has to say it twice
        Run(Hide());
    }

    /// <summary>The window has gone, and the desktop is free again.</summary>
    void HideVideoDialog()
    {
        Object.Destroy();
        if (interrupted is Component { Alive: true }) homeScene.eventsystem.SetFocus(interrupted);
        gameManager.reasoningManager?.Introduce(talk.Id);
        homeScene.due.Happen(after);
        gameManager.saveManager.SavePlayerData();
    }
}
