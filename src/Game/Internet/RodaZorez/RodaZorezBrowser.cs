using Engine;

namespace Game;

/// <summary>RodaZorez plays one song, and its words as they are sung.</summary>
public sealed partial class RodaZorezBrowser : Component, IChosenAgain
{
    readonly Playback song = Playback.OfMusic(Tracks.Song);

    /// <summary>Whoever comes back to the page hears it from the beginning.</summary>
    void IChosenAgain.ChosenAgain()
    {
        song.Pause();
        song.Position = 0;
    }

    protected override void Frame() => ShowPosition();
}
