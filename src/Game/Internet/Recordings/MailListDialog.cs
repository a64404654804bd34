using Data;
using Engine;

namespace Game;

/// <summary>
/// The tape machine: plays a recorded conversation and writes a transcript, line by line.
/// The recording can be paused and moved. While it plays, the desk is dark and calls wait.
/// </summary>
public sealed partial class MailListDialog : CustomDialog
{
    string name = "";
    Recording recording = null!;
    float[] lineStarts = [];
    int writtenLines;
    bool isDeskDark;
    bool hasEnded;        // the end was reached at least once

    readonly Playback tape = new();

    /// <summary>In seconds; a recording without sound takes two for each line.</summary>
    public float Length => tape.Length;

    public bool IsPlaying => tape.IsPlaying;

    /// <summary>In seconds.</summary>
    public float Position => tape.Position;

    /// <summary>
    /// Plays a recording of content/recordings. If it is already open, its window comes to the front and continues.
    /// </summary>
    public static MailListDialog Open(string name)
    {
        if (Windows.Find<MailListDialog>() is { } open)
        {
            if (open.name == name)
            {
                open.Play();        // also brings the window to the front
                return open;
            }
            open.Close();
        }
        return Windows.Open<MailListDialog>(window => window.Load(name));
    }

    void Load(string name)
    {
        (this.name, recording) = (name, Playback.Read(name));
        (tape.Clip, tape.Length) = (Playback.ClipOf(recording), 2 * recording.Lines.Length);
    }

    protected override void Started()
    {
        Object.With(tape);
        lineStarts = FindLineStarts();
        DelaysCalls = true;
        ShowNames();
    }

    protected override void AfterShowSize() => Run(PlayAfterCall());

    /// <summary>Starts to play when no call is running: one may have started while the window opened.</summary>
    Routine PlayAfterCall()
    {
        yield return Until(() => !Home.IsCallOpen);
        Play();
    }

    void Play()
    {
        Object.Parent!.ToFront();
        SetFront();
        tape.Play();
    }

    /// <summary>Shows black bars and delays calls while the recording plays.</summary>
    void DarkenDesk(bool on)
    {
        isDeskDark = DelaysCalls = on;
        if (on) blackBars.ShowCourse(); else blackBars.HideBlack();
    }

    /// <summary>Raised at the end of the recording, and when the window is closed.</summary>
    public event Action? Finished;

    protected override void Created() => tape.Finished += () => Finished?.Invoke();

    protected override void Destroyed()
    {
        if (gameManager.homeScene is not null) Finished?.Invoke();
    }

    /// <summary>Estimates when each line begins, from the length of the texts.</summary>
    float[] FindLineStarts()
    {
        const float pause = 0.4f;
        var lengths = recording.Lines.Select(line => (float)I18N.Say(line.Text).Length).ToArray();
        var perCharacter = (Length - pause * lengths.Length) / lengths.Sum();
        var starts = new float[lengths.Length];
        for (var i = 1; i < starts.Length; i++) starts[i] = starts[i - 1] + lengths[i - 1] * perCharacter + pause;
        return starts;
    }

    /// <summary>Pauses or continues. At the end, starts again.</summary>
    public void Toggle() { if (IsPlaying) Pause(); else Play(); }

    public void Pause() => tape.Pause();

    /// <summary>Moves the recording. The transcript then contains all lines up to this position.</summary>
    /// <param name="share">Position from 0 to 1.</param>
    void Seek(float share) => tape.Position = share * Length;

    /// <summary>Plays from this position. If the window is still opening, playback starts afterwards.</summary>
    /// <param name="share">Position from 0 to 1.</param>
    internal void PlayFrom(float share)
    {
        Seek(share);
        if (content.Active && Position < Length) Play();
    }

    protected override void Frame()
    {
        if (lineStarts.Length == 0 || !content.Active) return;
        if (isDeskDark != IsPlaying) DarkenDesk(IsPlaying);
        // The transcript gets each line when the recording reaches it.
        while (writtenLines < lineStarts.Length && lineStarts[writtenLines] <= Position)
        {
            WriteLine(writtenLines);
            writtenLines++;
        }
        if (!hasEnded && Position >= Length) ShowEnd();
        ShowPosition();
    }
}
