using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>
/// The film of Quiet Hours: firelight on a wall and a photograph with
/// a ribbon; then the same wall in the morning, with a small lamp.
/// </summary>
public sealed class Event3Video : Component
{
    SceneObject black = null!, flash = null!, photograph = null!, sparks = null!;
    Scenery night = null!, morning = null!;
    SceneObject[] fireLight = [];
    float fireStrength = 1;

    const float PhotoZoom = 2.2f;

    protected override void Started()
    {
        gameManager.musicManager.PlayMusic(Tracks.Desktop);
        Run(FlickerFire());
        Run(Play());
    }

    Routine Play()
    {
        night.Prepare(PhotoZoom);
        morning.Prepare(1);
        sparks.MoveYTo(sparks.Y + 1500, 13).With(Eases.Linear);
        yield return 3;
        black.FadeTo(0, 3);
        yield return 1;
        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfFire);     // the following waits are timed to this music
        yield return 3.5f;
        fireStrength = 2;
        yield return 2.8f;
        night.ZoomTo(PhotoZoom, 3).With(Eases.InOutQuad);
        yield return 0.2f;
        photograph.FadeTo(1, 2);
        yield return 2;
        night.CutTo(morning);
        flash.Alpha = 1;
        flash.FadeTo(0, 2);
    }

    /// <summary>Varies the firelight at random. The front layer is the brightest.</summary>
    Routine FlickerFire()
    {
        while (true)
            foreach (var (leastLight, time) in new[] { (0.2f, 0.18f), (0.1f, 0.15f) })
            {
                var light = leastLight + 0.1f * RandomSource.Shared.NextSingle();
                for (var i = 0; i < fireLight.Length; i++) fireLight[i].FadeTo(0.1f + fireStrength * (light + 0.1f * i), time);
                yield return time;
            }
    }

    [Template("Animation/event3video"), Sample(After = 12)]
    static SceneObject Look()
    {
        var film = new Event3Video
        {
            fireLight = [.. Enumerable.Range(1, 3).Select(i => Piece($"Animation/event3_fire{i}"))],
            photograph = Piece("Animation/event3_frame_fire", 1280, 440, 430),
            sparks = Piece("Animation/event3_sparks", 1280, 1600, Width),
            black = FillScreen(SkiaSharp.SKColors.Black), flash = Flash(),
        };
        film.photograph.Alpha = film.flash.Alpha = 0;
        var unlitPhotograph = Piece("Animation/event3_frame_fire", 1280, 440, 430);
        unlitPhotograph.Get<Image>()!.Color = new(0xFF2A1210);
        film.night = new Scenery(Piece("Animation/event3_wall_night"), unlitPhotograph, film.photograph) { Foreground = [.. film.fireLight, film.sparks], ZoomCenter = 400 };
        film.morning = new Scenery(Piece("Animation/event3_wall_morning"), Piece("Animation/event3_frame_morning", 1280, 440, 430), Piece("Canvas/deng2_on", 1280, 742, 200)) { Foreground = [film.flash] }.Hide();
        return film.Fill().WithChildren(film.night, film.morning, film.black);
    }
}
