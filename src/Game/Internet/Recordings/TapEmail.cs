using TapeMachine = Game.MailListDialog;

namespace Game;

/// <summary>A recording in a letter: a button that plays it, and the progress of the tape machine.</summary>
public sealed class TapEmail : Component
{
    const float MaxWidth = 560, Height = 86;

    readonly string recording;
    readonly float recordingLength;
    readonly Meter progress;
    readonly Text time;
    TapeMachine? tapeMachine;

    /// <param name="width">Width of the letter's text.</param>
    internal TapEmail(string recording, Palette brand, float width)
    {
        const float barLeft = 232, timeWidth = 100;
        this.recording = recording;
        recordingLength = Playback.LengthOf(recording);
        progress = Meter(8, brand);
        time = OneLine(Playback.FormatTime(recordingLength), align: TextAlign.Right, font: "mono", brand: brand);
        var playButton = MainButton("^recording_play", PlayRecording, "play", brand);
        var boxWidth = MathF.Min(width, MaxWidth);
        var barWidth = boxWidth - barLeft - timeWidth;
        Object.With(new Panel { Color = brand.Ground, Radius = 14, Border = brand.Line });
        this.Name("tapEmail").At(0, 0, boxWidth, Height).WithChildren(
            playButton.Name("btn_play").FromLeft(16, 190, 54),
            SeekArea.Over(progress.FromLeft(barLeft, barWidth, 8), PlayFrom),
            time.FromRight(20, 72, 32));
    }

    /// <summary>Plays the recording in the tape machine, which opens for it.</summary>
    void PlayRecording() => tapeMachine = TapeMachine.Open(recording);

    /// <param name="share">Position in the recording, from 0 to 1.</param>
    void PlayFrom(float share)
    {
        var isMachineOpen = tapeMachine.IfAlive() is { IsClosing: false };
        if (!isMachineOpen) PlayRecording();
        tapeMachine!.PlayFrom(share);
    }

    protected override void Frame()
    {
        var openMachine = tapeMachine.IfAlive();
        var position = openMachine?.Position ?? 0;
        var length = openMachine?.Length ?? recordingLength;
        progress.Level = length > 0 ? position / length : 0;
        time.Content = Playback.FormatTime(length - position);
    }
}
