using Data;
using Engine;

namespace Game;

/// <summary>
/// Somebody says something while the player works: a call that comes unasked and brings nothing. It goes on by itself and takes nothing from the hands.
/// When something else is to be heard she stops, and goes on afterwards. Whatever has gone by unread waits in the dock, see <see cref="CallerButton"/>.
/// </summary>
sealed partial class Remark : Component, IClick
{
    const float Breath = 0.8f, MusicBelow = 0.15f;

    Talk talk = null!;
    Consequence due = null!;
    int said;
    float left;         // seconds of the line
    double came, began; // to its corner; the line, or to be over
    double looks;       // again for a corner
    bool isSpeaking = true, isGoing, isSkimmed;
    ITyping? typing;    // the field that has the keys, and keeps them whoever clicks her on

    static HomeScene Home => gameManager.homeScene!;
    static AudioChannel Voice => gameManager.soundManager.Aside;

    internal string Call => talk.Id;

    protected override void Created()
    {
        Home.CutOff.Remove(talk.Id, out said);
        GoOn();
    }

    protected override void Destroyed()
    {
        if (isSpeaking) Hush();
    }

    protected override void Frame()
    {
        if (isGoing) return;
        var input = Home.eventsystem;
        if (isSpeaking && Home.IsListening) { Stop(); return; }
        if (!isSpeaking && (Home.IsListening || Home.Remark is not null || input.LastPressed > began)) { Fold(); return; }
        if (Clock.Now >= looks && !Home.Evidence.IsSliding && !input.Held)       // she neither comes over what is carried nor flees from it
        {
            FindPlace();
            looks = Clock.Now + FreeCorner.Often;
        }
        // Neither a click nor a drag that has begun below ends on it.
        if (!input.Held) typing = input.Focus;
        Object.TakesPointer = input.Held ? Object.TakesPointer && input.Dragged is null : place is not null && Clock.Now - came > Input.ReactionTime;
        if (!isSpeaking || (left -= Clock.Delta) >= 0) return;
        if (said < talk.Lines.Length) GoOn(); else End();
    }

    void IClick.Click(PointerEvent e)
    {
        if (typing is Component { Alive: true }) Home.eventsystem.SetFocus(typing);
        isSkimmed |= Clock.Now - began < Input.ReactionTime;
        if (said < talk.Lines.Length) { GoOn(); return; }
        if (isSpeaking) End();
        Fold();
    }

    void GoOn()
    {
        gameManager.musicManager.LowerVol(MusicBelow, this);
        var line = talk.Lines[said++];
        var clip = gameManager.soundManager.GetEventSound(line.Clip, talk.Bank);
        Voice.Play(clip);
        began = Clock.Now;
        left = MathF.Max((clip?.Length ?? 0) + Breath, I18N.ReadingTime(line.Text));
        Show(line, clip);
    }

    /// <summary>Something else is to be heard. Then she says this line once more, and goes on.</summary>
    internal void Stop()
    {
        Home.CutOff[talk.Id] = said - 1;
        Home.due.Happen(due);
        Home.Remark = null;
        Hush();
        Leave();
    }

    /// <summary>All is said, or nobody needs it any more: what follows from it does so now. The last line stays until the player goes on.</summary>
    internal void End()
    {
        Home.Remark = null;
        Hush();
        began = Clock.Now;
        playerdata.videotiplist.Add(talk.Id);
        VideoDialog.Log(talk, [.. talk.Lines.Select(line => line.Text)]);
        gameManager.reasoningManager?.Introduce(talk.Id);
        Home.due.Happen(Home.due.Hold(talk.After ?? [], insteadOf: due));
        gameManager.saveManager.SavePlayerData();
    }

    void Hush()
    {
        isSpeaking = false;
        Voice.Stop();
        gameManager.musicManager.ResumeVol(this);
    }
}
