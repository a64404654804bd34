using System.Numerics;
using Data;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>
/// A call: a speaking face, voiced lines typed out below it, replies at fixed points, and what follows from it.
/// All calls of the story are this window with another <see cref="Talk"/>.
/// </summary>
public sealed partial class VideoDialog : Component, IKey, IWheel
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
    double opened, began, heardAt; // the call, its line, and the end of its voice

    /// <summary>A click that comes sooner was on its way before the call was seen. Where the desk stays lit it is felt there at once, else only by what <see cref="WaitsForCalls">waits for calls</see>.</summary>
    const float Seen = 0.8f;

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
        gameManager.homeScene!.CutOff.Remove(talk.Id, out var said);
        (call.talk, call.ahead, call.due) = (talk, [.. talk.Lines[said..]], due);
        call.heard.AddRange(talk.Lines[..said].Select(line => line.Text));
        call.Object.Name = name + "(Clone)";
        parent.Add(call);
        return call;
    }

    protected override void Created()
    {
        homeScene = gameManager.homeScene!;
        opened = Clock.Now;
        Object.With(desk).TakesPointer = !IsDeskLit;
        if (!IsDeskLit || homeScene.eventsystem.Dragged is not null) gameManager.DelDrag();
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
        if (!input.Held && Clock.Now - opened > Seen) Object.TakesPointer = desk.LocksDock = true;      // a click that has begun below ends there
        if (input.Focus is InputField other)      // it was clicked just now
        {
            interrupted = other;
            input.SetFocus(this);
        }
        var clicked = talk.Press ? input.Pressed : input.Released;
        if (input.Released && line is null && Clock.Now > opened && Clock.Now - opened < Seen) PressBehind(input);
        if (!clicked || hundown || BeginsByItself || line is null && Clock.Now - opened < Seen) return;
        if (input.Hit(input.Pixel) is { } hit && IsItsOwn(hit)) GoOn(IsMeant(input.Pixel) && !IsForDesk(input));      // whoever wants something there sees that it has to wait
    }

    /// <summary>It belongs to the call, and neither to its buttons nor to what lies over it.</summary>
    bool IsItsOwn(SceneObject hit) => hit.GetAbove<VideoDialog>() == this && hit.Get<Echo>() is null && !hit.IsIn(selectGroup.Object) && !hit.IsIn(pass);

    /// <summary>
    /// The press was on its way before the call was seen, and counts if it <see cref="WaitsForCalls">waits for calls</see>: nothing else opens long after a press.
    /// The player sees nothing come of it yet, and may press again where the picture is by now.
    /// </summary>
    void PressBehind(Input input)
    {
        if (input.Moved > Echo.Near || input.HitAll(input.Pixel).FirstOrDefault(o => !o.IsIn(Object))?.GetAbove<WaitsForCalls>() is not { } button || !button.LeadsOn()) return;
        if (Object.TakesPointer) button.Object.GetAbove<IClick>()!.Click(new() { Pixel = input.Pixel });
        Echo.Ask(screen);
    }

    /// <summary>It was meant for a tool or, where the desk stays lit, for the field that takes the letters, or it drags something.</summary>
    bool IsForDesk(Input input) => homeScene.computerButtonBox.IsOnTool || IsDeskLit && !IsOnCall(input.Pixel) && (input.Moved > Echo.Near || Field?.Object.HasPointer() == true);

    /// <summary>Nobody hurries the first line of a call from the table.</summary>
    bool BeginsByItself => line is null && talk is { Aside: true, First: not < 0 };

    /// <summary>Whoever clicks or presses a key too soon, or elsewhere, is shown what the call waits for.</summary>
    void GoOn(bool isMeant)
    {
        if (selectGroup.Object.Active) selectGroup.Object.Nod();
        else if (isMeant) ClickZimu();
        else if (typing is { Running: true }) screen.Nod(1.02f);
        else
        {
            goesOn.Active = true;
            goesOn.Nod(1.25f);
        }
    }

    /// <summary>
    /// A call in the corner comes while the player works, who may click elsewhere or on what the call has just covered. No line may go by unread so:
    /// until it has been said, only a click on the call itself goes on, and that only after the line has been on screen for a moment.
    /// </summary>
    bool IsMeant(Vector2 pixel) => talk.Whole && Clock.Now - began > Seen || !talk.Aside && !talk.Whole || isSaid
        || Clock.Now - began > Seen && IsOnCall(pixel);

    /// <summary>The picture, the words and the sign to go on. The band behind these covers what the hand may still want.</summary>
    bool IsOnCall(Vector2 pixel)
    {
        var words = txt_zimu2.Object.ScreenMatrix.MapRect(SKRect.Inflate(txt_zimu2.Ink(txt_zimu2.Object.Rect), Echo.Near, Echo.Near));
        return words.Contains(pixel.X, pixel.Y) || screen.ScreenRect.Contains(pixel.X, pixel.Y) || goesOn.HasPointer();
    }

    bool IKey.KeyDown(Key key)
    {
        if (key is not (Key.Space or Key.Enter)) return false;
        if (!hundown && !BeginsByItself) GoOn(line is not null && (!talk.Whole || typing is { Running: true } || Clock.Now >= heardAt));
        return true;        // a form behind the call is not sent by it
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
            if (talk.Whole) began = Clock.Now;      // now it can be read
        }
        else if (line is { Replies.Length: > 0 } && !answered) Ask(line.Replies);
        else if (Next() is { } said) Say(said);
        else if (!hundown && console is not { Alive: true, IsNoted: false }) HangUp();
    }

    /// <summary>Van's console waits for an answer, or notes it under the last words: no click goes on.</summary>
    bool IsHeld => console is { Alive: true, IsNoted: false } && (!console.IsAnswered || ahead.Count == 0);

    /// <summary>The player has heard what comes now, after a loss or on another evening: up to the next question, or to the end.</summary>
    bool IsKnown => ahead.Count > 0 && !IsAsked && console is null
        && (ahead.Find(said => said.Replies.Length > 1 && Consequences.IsTime(said.After, said.Before))?.Text ?? talk.Id) is not "" and var known && playerdata.seen.Contains(known);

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
        (line, answered, isSaid, began) = (said, false, false, Clock.Now);
        heard.Add(said.Text);
        pass.Active = IsKnown;
        StopRoutines();
        gameManager.soundManager.Stop();
        if (said.Speaker != "") ShowFace(said.Speaker);
        Compose(said);
        vididu.SetState(said.Face, talk.Still);
        goesOn.Active = false;
        var time = said.Clip < 0 ? talk.Pace : Speak(said.Clip) is > 0 and var spoken ? spoken : I18N.SpeakingTime(said.Text);
        heardAt = Clock.Now + time;
        vididu.Lips = new(said.Clip < 0 ? null : gameManager.soundManager.Said, time);
        Run(AudioPlayFinished(time));
        txt_zimu2.Say(said.Text, playerdata.nickname);
        typing = txt_zimu2.Type(time > 0.3f ? time - 0.3f : time);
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
        if (talk.Id != "") playerdata.seen.Add(talk.Id);
        Echo.Catch();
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
