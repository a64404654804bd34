using Engine;

namespace Game;

/// <summary>The site of RodaZorez: plays a song and shows its words in time with the music.</summary>
public sealed partial class RodaZorezBrowser : Component, IChosenAgain
{
    readonly Playback song = Playback.OfMusic(Tracks.Song);

    /// <summary>Stops the song and returns to its beginning.</summary>
    void IChosenAgain.ChosenAgain()
    {
        song.Pause();
        song.Position = 0;
    }

    protected override void Frame() => ShowPosition();
}
