using Data;
using Engine;

namespace Game;

/// <summary>A folder on TwoDrive that a word unlocks. It contains a recording, which the tape machine plays.</summary>
public sealed partial class TwoDrive : Component, IHasPages
{
    Drive drive = null!;

    /// <summary>The tape machine, while it is open with this recording.</summary>
    MailListDialog? player { get => field.IfAlive(); set; }

    /// <summary>The word that unlocks the folder: a text of its own, or the text of a clue.</summary>
    string Password => drive.Word is ['^', ..] ? drive.Word : Clue.Row(drive.Word)?.message ?? "";

    void OpenFile()
    {
        var word = wordField.Text.Trim();
        if (I18N.instance.Matches(Password, word))
        {
            gameManager.player.SetOpened(drive.Title);
            ShowFiles();
            return;
        }
        var whole = I18N.Say(Password);
        var isPart = 2 * word.Length > whole.Length && whole.Contains(word, StringComparison.OrdinalIgnoreCase);
        wrongWarning.SetText(isPart ? "^drive_part" : "^drive_wrong");
        wordField.MarkWrong(wrongWarning);
    }

    /// <summary>Plays the recording, because its clues appear in the transcript.</summary>
    void IHasPages.ShowPageWith(string[] clues)
    {
        if (filesView.Active && player is not { IsPlaying: true }) PlayRadio();
    }

    void ShowFiles() => (lockedView.Active, filesView.Active) = (false, true);

    void PlayRadio()
    {
        if (player is { IsClosing: false }) { player.Toggle(); return; }
        player = MailListDialog.Open(drive.Recording);
        player.Finished += () => Consequences.Do(drive.After);
    }

    void PlayFrom(float share)
    {
        if (player is not { IsClosing: false }) PlayRadio();
        player!.PlayFrom(share);
    }

    protected override void Frame() => ShowPosition(player?.IsPlaying == true, player?.Position ?? 0);

    /// <summary>The recording pauses when another page is shown.</summary>
    protected override void Disabled() => player?.Pause();
}
