using Data;
using Engine;

namespace Game;

/// <summary>
/// Somebody says something while the player works: a call that comes unasked and brings nothing. It goes on by itself and takes nothing from the hands.
/// While something else is to be heard it waits, and then begins its line again, unless the player has got further meanwhile. All of it stands in the log.
/// </summary>
sealed partial class Remark : Component, IClick
{
    /// <summary>A click that comes sooner was meant for what lies below.</summary>
    const float Seen = 0.8f;

    const float Breath = 0.8f, Pause = 2, MusicBelow = 0.15f;

    Talk talk = null!;
    Consequence due = null!;
    int said;
    float left;         // seconds of the line
    double came;        // to its corner
    double cutOff;      // something else was to be heard until then
    int found;          // clues, before that
    (CustomDialog? Front, bool Evidence)? inUse;
    ITyping? typing;    // the field that has the keys, and keeps them whoever clicks her on

    static HomeScene Home => gameManager.homeScene!;
    static AudioChannel Voice => gameManager.soundManager.Aside;

    internal string Call => talk.Id;
    internal bool IsCutOff { get; private set; }

    protected override void Created() => GoOn();

    protected override void Destroyed()
    {
        Voice.Stop();
        gameManager.musicManager.ResumeVol(this);
    }

    protected override void Frame()
    {
        if (Home.Remark != this) return;        // it only fades
        if (Home.IsListening) { CutOff(); return; }
        if (IsCutOff) { Return(); return; }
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

    /// <summary>Something else is to be heard. A hint belongs to its moment, and isn't said again.</summary>
    void CutOff()
    {
        cutOff = Clock.Now;
        if (IsCutOff) return;
        if (Talks.IsHint(due)) { End(); return; }
        (IsCutOff, found, Object.TakesPointer) = (true, playerdata.itemlist.Count, false);
        Voice.Stop();
        gameManager.musicManager.ResumeVol(this);
        Object.FadeTo(0, 0.2f);
    }

    void Return()
    {
        if (playerdata.itemlist.Count > found) End();
        else if (Home.HasEars && !Home.due.BringsClues && Clock.Now - cutOff > Pause)
        {
            (IsCutOff, place, inUse) = (false, null, null);
            said--;
            GoOn();
        }
    }

    void GoOn()
    {
        if (said == talk.Lines.Length) { End(); return; }
        gameManager.musicManager.LowerVol(MusicBelow, this);
        var line = talk.Lines[said++];
        var clip = gameManager.soundManager.GetEventSound(line.Clip, talk.Bank);
        Voice.Play(clip);
        left = MathF.Max(clip?.Length ?? 0, I18N.ReadingTime(line.Text)) + Breath;
        Show(line, clip);
    }

    /// <summary>All is said, or nobody needs to hear more: what follows from it does so now.</summary>
    internal void End()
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
