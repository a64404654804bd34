using Data;
using Engine;

namespace Game;

/// <summary>
/// Somebody says something while the player works: a call that comes unasked and brings nothing. It goes on by itself and takes nothing from the hands.
/// Whatever else is to be heard ends it. What was left unsaid stands in the log.
/// </summary>
sealed partial class Remark : Component, IClick
{
    /// <summary>A click that comes sooner was meant for what lies below.</summary>
    const float Seen = 0.8f;

    const float Breath = 0.8f, MusicBelow = 0.15f;

    Talk talk = null!;
    Consequence due = null!;
    int said;
    float left;         // seconds of the line
    double came;        // to its corner
    (CustomDialog? Front, bool Evidence)? inUse;
    ITyping? typing;    // the field that has the keys, and keeps them whoever clicks her on

    static HomeScene Home => gameManager.homeScene!;
    static AudioChannel Voice => gameManager.soundManager.Aside;

    internal string Call => talk.Id;

    protected override void Created()
    {
        gameManager.musicManager.LowerVol(MusicBelow, this);
        GoOn();
    }

    protected override void Destroyed()
    {
        Voice.Stop();
        gameManager.musicManager.ResumeVol(this);
    }

    protected override void Frame()
    {
        if (Home.Remark != this) return;        // it only fades
        if (Home.IsListening) { End(); return; }
        var now = (Windows.Front, Home.Evidence.Shown > 0);
        if (inUse != now) FindPlace();
        inUse = now;
        // Neither a click nor a drag that has begun below ends on it.
        var input = Home.eventsystem;
        if (!input.Held) typing = input.Focus;
        Object.TakesPointer = input.Held ? Object.TakesPointer && input.Dragged is null : Clock.Now - came > Seen;
        if ((left -= Clock.Delta) < 0) GoOn();
    }

    void IClick.Click(PointerEvent e)
    {
        if (typing is Component { Alive: true }) Home.eventsystem.SetFocus(typing);
        GoOn();
        if (Home.Remark != this) Echo.Catch();
    }

    void GoOn()
    {
        if (said == talk.Lines.Length) { End(); return; }
        var line = talk.Lines[said++];
        var clip = gameManager.soundManager.GetEventSound(line.Clip, talk.Bank);
        Voice.Play(clip);
        left = MathF.Max(clip?.Length ?? 0, I18N.ReadingTime(line.Text)) + Breath;
        Show(line, clip);
    }

    /// <summary>All is said, or nobody listens any more: what follows from it does so now.</summary>
    void End()
    {
        Home.Remark = null;
        Object.TakesPointer = false;
        Voice.Stop();
        Object.FadeTo(0, 0.2f).Then(Object.Destroy);
        playerdata.videotiplist.Add(talk.Id);
        VideoDialog.Log(talk, [.. talk.Lines.Select(line => line.Text)]);
        gameManager.reasoningManager?.Introduce(talk.Id);
        Home.due.Happen(Home.due.Hold(talk.After ?? [], insteadOf: due));
        gameManager.saveManager.SavePlayerData();
    }
}
