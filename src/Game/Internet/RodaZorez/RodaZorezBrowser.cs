using Engine;

namespace Game;

/// <summary>RodaZorez plays one song, and its words as they are sung.</summary>
public sealed partial class RodaZorezBrowser : Component, IChosenAgain
{
    const int Lines = 19;

    // By the bars of the score: four before the first line, then two for each.
    const float Bar = 3 * 60f / 82;
    static float Begins(int line) => Bar * (4 + 2 * line);

    readonly Playback song = Playback.OfMusic(Tracks.Song);

    /// <summary>Whoever comes back to the page hears it from the beginning.</summary>
    void IChosenAgain.ChosenAgain()
    {
        song.Pause();
        song.Position = 0;
    }

    protected override void Frame() => ShowPosition();
}
