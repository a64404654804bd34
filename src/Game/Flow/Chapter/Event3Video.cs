using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>The film of Quiet Hours: firelight on a wall and a photograph with a ribbon; then the same wall in the morning, with a small lamp.</summary>
public sealed class Event3Video : Component
{
    SceneObject black = null!, flash = null!, deadbox = null!, sparks = null!;
    Scenery light01 = null!, light02 = null!;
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
        light01.Prepare(PhotoZoom);
        light02.Prepare(1);
        sparks.MoveYTo(sparks.Y + 1500, 13).With(Eases.Linear);
        yield return 3;
        black.FadeTo(0, 3);
        yield return 1;
        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfFire);     // the following waits are timed to this music
        yield return 3.5f;
        fireStrength = 2;
        yield return 2.8f;
        light01.ZoomTo(PhotoZoom, 3).With(Eases.InOutQuad);
        yield return 0.2f;
        deadbox.FadeTo(1, 2);
        yield return 2;
        light01.CutTo(light02);
        flash.Alpha = 1;
        flash.FadeTo(0, 2);
    }

    /// <summary>Varies the firelight at random. The front layer is the brightest.</summary>
    Routine FlickerFire()
    {
        while (true)
            foreach (var (leastPercent, time) in new[] { (20, 0.18f), (10, 0.15f) })
            {
                var strength = 0.01f * (leastPercent + 10 * Random.Shared.NextSingle());
                for (var i = 0; i < fireLight.Length; i++) fireLight[i].FadeTo(fireStrength * (strength + 0.1f * i) + 0.1f, time);
                yield return time;
            }
    }

    [Template("Animation/event3video"), Sample(After = 12)]
    static SceneObject Look()
    {
        var film = new Event3Video
        {
            fireLight = [.. Enumerable.Range(1, 3).Select(i => Piece($"Animation/event3_fire{i}"))],
            deadbox = Piece("Animation/event3_frame_fire", 1280, 440, 430),
            sparks = Piece("Animation/event3_sparks", 1280, 1600, Width),
            black = FillScreen(SkiaSharp.SKColors.Black), flash = Flash(),
        };
        film.deadbox.Alpha = film.flash.Alpha = 0;
        var dark = Piece("Animation/event3_frame_fire", 1280, 440, 430);       // the unlit photograph, until the fire shows it
        dark.Get<Image>()!.Color = new(0xFF2A1210);
        film.light01 = new Scenery(Piece("Animation/event3_wall_night"), dark, film.deadbox) { Foreground = [.. film.fireLight, film.sparks], ZoomCenter = 400 };
        film.light02 = new Scenery(Piece("Animation/event3_wall_morning"), Piece("Animation/event3_frame_morning", 1280, 440, 430), Piece("Canvas/deng2_on", 1280, 742, 200)) { Foreground = [film.flash] }.Hide();
        return film.Fill().WithChildren(film.light01, film.light02, film.black);
    }
}
