using Engine;

namespace Game;

/// <summary>A recording in a letter: a button that plays it, and the progress of the tape machine.</summary>
public sealed class TapEmail : Component
{
    string recording = "";
    float recordingLength;
    Meter progress = null!;
    Text time = null!;
    MailListDialog? tapeMachine;

    internal static SceneObject Make(string recording, Palette brand, float width)
    {
        var strip = new TapEmail { recording = recording, recordingLength = Playback.LengthOf(recording) };
        strip.time = OneLine(Playback.FormatTime(strip.recordingLength), align: TextAlign.Right, font: "mono", brand: brand);
        strip.progress = Kit.Meter(8, brand);
        const float barLeft = 232, timeWidth = 100;
        var boxWidth = MathF.Min(width, 560);
        var barWidth = boxWidth - barLeft - timeWidth;
        return strip.Name("tapEmail").Object.With(new Panel { Color = brand.Ground, Radius = 14, Border = brand.Line }).WithChildren(
            MainButton("^recording_play", strip.PlayRadio, "play", brand).Name("btn_play").FromLeft(16, 190, 54),
            SeekArea.Over(strip.progress.FromLeft(barLeft, barWidth, 8), strip.PlayFrom),
            strip.time.FromRight(20, 72, 32)).At(0, 0, boxWidth, 86);
    }

    void PlayRadio() => tapeMachine = MailListDialog.Open(recording);

    void PlayFrom(float share)
    {
        if (tapeMachine?.IfAlive() is not { IsClosing: false }) PlayRadio();
        tapeMachine!.PlayFrom(share);
    }

    protected override void Frame()
    {
        if (tapeMachine is null) return;
        var wasClosed = !tapeMachine.Alive;
        if (wasClosed)
        {
            tapeMachine = null;
            ShowProgress(share: 0, secondsLeft: recordingLength);
        }
        else ShowProgress(tapeMachine.Position / tapeMachine.Length, tapeMachine.Length - tapeMachine.Position);
    }

    void ShowProgress(float share, float secondsLeft)
    {
        progress.Level = share;
        time.Content = Playback.FormatTime(secondsLeft);
    }
}
