using Engine;

namespace Game;

/// <summary>A folder on TwoDrive: behind a word lies a recording, which plays beside its transcript.</summary>
public sealed partial class TwoDrive : Component
{
    const float Warning = 2;

    Drive drive = null!;

    TwoDriveListDialog? transcript { get => field.IfAlive(); set; }

    /// <summary>The word is the text of a clue, letter by letter.</summary>
    void OpenFile()
    {
        var word = inputObj.Content.Trim();
        if (word == "") { inputObj.Explain(); return; }
        if (word == Clue.Text(Clue.Row(drive.OpenID)!))
        {
            (fileIndex.Active, fileInfo.Active) = (false, true);
            return;
        }
        if (wrongWarning.Active) return;
        wrongWarning.Active = true;
        inputObj.ShowWrong(true);
        Delay(Warning, () =>
        {
            wrongWarning.Active = false;
            inputObj.ShowWrong(false);
        });
    }

    /// <summary>Opens the transcript with the first press; it plays from there, too.</summary>
    void PlayRadio()
    {
        if (transcript is { IsClosing: false }) { playback.PlayOrPause(); return; }
        transcript = Windows.Open<TwoDriveListDialog>(window => window.Init(this, drive.Recording, playback));
        playback.Play();
    }

    /// <summary>The transcript has been closed.</summary>
    internal void CloseList() => playback.Stop();

    /// <summary>Nobody listens to a page that isn't shown.</summary>
    protected override void Disabled() => playback.Stop();
}
