using static Game.Theme;

namespace Game;

/// <summary>A voice message in a telephone. It plays until it ends, is paused, or the page is closed.</summary>
sealed class InvadePhoneRecord : Component
{
    readonly Playback voice;
    readonly Waveform wave;
    readonly Text time;
    readonly Image playIcon;

    /// <param name="soundID">Number of the clip among the chapter's voices.</param>
    internal InvadePhoneRecord(int soundID, Palette look)
    {
        voice = new Playback { Clip = gameManager.soundManager.GetEventSound(soundID, Chapter.Current.Code) };
        wave = new Waveform($"voice{soundID}") { Color = look.Ink.WithAlpha(90), PlayedColor = look.Ink };
        time = OneLine("", Small, look.Ink, TextAlign.Right, font: "mono");
        var playButton = IconButton("play", voice.PlayOrPause, 48, look.Ink, look);
        playIcon = playButton.IconImage();
        SeekArea.Over(wave, voice.PlayFrom);        // a click on the wave plays from there
        Object.With(voice);
        this.At(0, 0, 320, 56).WithChildren(
            playButton.Name("btnRecord").FromLeft(-6),
            wave.Fill(left: 50, top: 10, right: 76, bottom: 10),
            time.FromRight(0, 70, 30));
    }

    protected override void Frame()
    {
        var secondsLeft = voice.IsPlaying ? voice.Length - voice.Position : voice.Length;
        playIcon.Source = voice.IsPlaying ? "Icon/pause" : "Icon/play";
        wave.PlayedShare = voice.Position / voice.Length;
        time.Content = Playback.FormatTime(secondsLeft);
    }
}
