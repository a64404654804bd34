using Data;
using Engine;

namespace Game;

/// <summary>
/// The tape machine: plays a recorded conversation and writes down what is said, line by line. It can be halted and moved; calls wait meanwhile.
/// </summary>
public sealed partial class MailListDialog : CustomDialog
{
    const float UnderVoices = 0.15f;

    Recording recording = null!;
    AudioClip? clip;
    float[] starts = [];
    int written;

    // Its own, so that no other window's sounds cut it off.
    readonly AudioChannel tape = new();

    /// <summary>In seconds; without a voice, two for each line.</summary>
    public float Length => clip?.Length ?? 2 * recording.Lines.Length;

    /// <summary>The recording runs.</summary>
    public bool IsPlaying => tape.Clip is not null && !tape.Paused;

    /// <summary>Seconds into the recording.</summary>
    public float Position { get; private set; }

    /// <summary>Plays a recording of content/recordings.</summary>
    public static MailListDialog Open(string name)
    {
        Windows.Find<MailListDialog>()?.Close();
        return Windows.Open<MailListDialog>(window => window.recording = Read(name));
    }

    internal static Recording Read(string name) => Recording.Read(Resources.Root, name);
    internal static AudioClip? ClipOf(Recording recording) => gameManager.soundManager.GetEventSound(recording.Clip, recording.Bank);

    protected override void Started()
    {
        clip = ClipOf(recording);
        starts = Starts();
        gameManager.istaohuashow = true;
        gameManager.musicManager.LowerVol(UnderVoices);
        ShowNames();
    }

    protected override void AfterShowSize()
    {
        chatBak.ShowCourse();
        Play(0);
    }

    protected override void Destroyed()
    {
        tape.Stop();
        gameManager.musicManager.ResumeVol();
        gameManager.istaohuashow = false;
        if (gameManager.homeScene is { isshowvideo: false } home) home.ShowNextVideo();
    }

    /// <summary>When each line begins: the longer a line, the longer it takes.</summary>
    float[] Starts()
    {
        const float breath = 0.4f;
        var lengths = recording.Lines.Select(line => (float)I18N.instance.getValue(line.Text).Length).ToArray();
        var each = (Length - breath * lengths.Length) / lengths.Sum();
        var at = 0f;
        return [.. lengths.Select(length => (at += length * each + breath) - length * each - breath)];
    }

    // --- the machine -------------------------------------------------------------------------------------------

    void Play(float from)
    {
        tape.Volume = gameManager.soundManager.GetSoundVoice();
        tape.Mute = gameManager.soundManager.audiosource.Mute;
        tape.Play(clip, from: from);
        Position = from;
    }

    /// <summary>Halts the tape, lets it go on, or begins again after its end.</summary>
    public void Toggle()
    {
        if (tape.Clip is null) Play(Position >= Length - 0.1f ? 0 : Position);
        else if (tape.Paused) tape.Resume();
        else tape.Pause();
    }

    /// <summary>Moves the tape. What was said before is written down.</summary>
    void Seek(float share)
    {
        var halted = !IsPlaying;
        Play(Math.Min(share * Length, Length - 0.05f));
        if (halted) tape.Pause();
    }

    protected override void Frame()
    {
        if (starts.Length == 0 || !content.Active) return;
        if (clip is null) Position = Math.Min(Position + Clock.Delta, Length);
        else if (tape.Clip is not null) Position = tape.Position;
        else if (Position > Length - 0.5f) Position = Length;
        while (written < starts.Length && starts[written] <= Position) Write(written++);
        ShowPosition();
    }
}
