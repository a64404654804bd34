using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A voice message in a telephone. It plays until it ends, is paused, or the page is closed.</summary>
sealed class InvadePhoneRecord : Component
{
    internal const float Width = 320;

    Playback voice = null!;
    Waveform wave = null!;
    Text time = null!;
    Image playIcon = null!;

    /// <param name="soundID">Number of the clip among the chapter's voices.</param>
    internal static SceneObject Make(int soundID, Palette look)
    {
        var record = new InvadePhoneRecord { voice = new Playback { Clip = gameManager.soundManager.GetEventSound(soundID, Chapter.Current.Code) } };
        record.wave = new Waveform($"voice{soundID}") { Color = look.Ink.WithAlpha(90), PlayedColor = look.Ink };
        record.time = OneLine("", Small, look.Ink, TextAlign.Right, font: "mono");
        var play = IconButton("play", record.voice.PlayOrPause, 48, look.Ink, look).Name("btnRecord");
        record.playIcon = play.Object.GetBelow<Image>().First();
        return record.Object.With(record.voice).At(0, 0, Width, 56).WithChildren(
            play.FromLeft(-6),
            SeekArea.Over(record.wave.Fill(left: 50, top: 10, right: 76, bottom: 10), record.voice.PlayFrom),
            record.time.FromRight(0, 70, 30));
    }

    protected override void Frame()
    {
        playIcon.Source = voice.IsPlaying ? "Icon/pause" : "Icon/play";
        wave.PlayedShare = voice.Position / voice.Length;
        time.Content = Playback.FormatTime(voice.IsPlaying ? voice.Length - voice.Position : voice.Length);
    }
}
