using Data;
using Engine;

namespace Game;

/// <summary>
/// The tape machine: plays a recorded conversation and writes down what is said, line by line. It can be halted and moved. While it runs, the room is dark and nobody rings.
/// </summary>
public sealed partial class MailListDialog : CustomDialog
{
    string name = "";
    Recording recording = null!;
    float[] starts = [];
    int written;
    bool isHeard;       // the room is dark
    bool isOver;        // it was heard to the end, once

    readonly Playback tape = new();

    /// <summary>In seconds; without a voice, two for each line.</summary>
    public float Length => tape.Length;

    /// <summary>The recording runs.</summary>
    public bool IsPlaying => tape.IsPlaying;

    /// <summary>Seconds into the recording.</summary>
    public float Position => tape.Position;

    /// <summary>Plays a recording of content/recordings. One that lies open comes forward and goes on.</summary>
    public static MailListDialog Open(string name)
    {
        if (Windows.Find<MailListDialog>() is { } open)
        {
            if (open.name == name)
            {
                open.Play();
                return open;
            }
            open.Close();
        }
        return Windows.Open<MailListDialog>(window => window.Load(name));
    }

    void Load(string name)
    {
        (this.name, recording) = (name, Read(name));
        (tape.Clip, tape.Length) = (ClipOf(recording), 2 * recording.Lines.Length);
    }

    internal static Recording Read(string name) => WindowFile.Read<Recording>(Resources.Root, name);
    internal static AudioClip? ClipOf(Recording recording) => gameManager.soundManager.GetEventSound(recording.Clip, recording.Bank);

    protected override void Started()
    {
        Object.With(tape);
        starts = Starts();
        HoldsCalls = true;
        ShowNames();
    }

    protected override void AfterShowSize() => Run(Begin());

    /// <summary>Somebody may have begun to speak just as the window opened.</summary>
    Routine Begin()
    {
        yield return Until(() => !gameManager.homeScene!.isshowvideo);
        Play();
    }

    void Play()
    {
        Object.Parent!.ToFront();
        SetFront();
        tape.Play();
    }

    void Listen(bool on)
    {
        isHeard = HoldsCalls = on;
        if (on) chatBak.ShowCourse(); else chatBak.HideBlack();
    }

    /// <summary>It was heard to the end; or nobody listens any more.</summary>
    public event Action? Heard;

    protected override void Created() => tape.Over += () => Heard?.Invoke();

    protected override void Destroyed()
    {
        if (gameManager.homeScene is not null) Heard?.Invoke();
    }

    /// <summary>When each line begins: the longer a line, the longer it takes.</summary>
    float[] Starts()
    {
        const float breath = 0.4f;
        var lengths = recording.Lines.Select(line => (float)I18N.Say(line.Text).Length).ToArray();
        var each = (Length - breath * lengths.Length) / lengths.Sum();
        var at = 0f;
        return [.. lengths.Select(length => (at += length * each + breath) - length * each - breath)];
    }

    /// <summary>Halts the tape, lets it go on, or begins again after its end.</summary>
    public void Toggle() { if (IsPlaying) Pause(); else Play(); }

    public void Pause() => tape.Pause();

    /// <summary>Moves the tape. What was said before is written down.</summary>
    void Seek(float share) => tape.Position = share * Length;

    /// <summary>Also while the window still grows: then it begins there.</summary>
    internal void PlayFrom(float share)
    {
        Seek(share);
        if (content.Active && Position < Length) Play();
    }

    protected override void Frame()
    {
        if (starts.Length == 0 || !content.Active) return;
        if (isHeard != IsPlaying) Listen(IsPlaying);
        while (written < starts.Length && starts[written] <= Position) Write(written++);
        if (!isOver && Position >= Length) ShowEnd();
        ShowPosition();
    }
}
