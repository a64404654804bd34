using Engine;
using SkiaSharp;
using static Game.Scenery;

namespace Game;

/// <summary>
/// The film of Lamp Night: people polish their lamps while vans drive towards
/// the city; then a lit window, and a lantern that is kicked into the lake.
/// </summary>
public sealed partial class Event5Video : Component
{
    const float VanDistance = 400;

    const float LampZoom = 1.5f;

    SceneObject black = null!, kitchenLampOff = null!, snow = null!;
    SceneObject[] lamps = [];
    Scenery kitchens = null!, vans = null!, house = null!, jetty = null!;

    protected override void Started() => Run(Play());

    Routine Play()
    {
        kitchens.PanTo(0, 4);
        yield return black.FadeTo(0, 2).With(Eases.Linear);
        gameManager.musicManager.Stop();
        yield return 2;
        gameManager.soundManager.PlaySound(Sounds.LanternFalls);        // heard already here; the last scene shows what it was
        kitchenLampOff.FadeTo(1, 0.15f);
        yield return 1;

        Run(kitchens.FadeTo(vans, black, 2));
        yield return 2.6f;
        vans.PanTo(1, 2.8f);
        foreach (var (i, lamp) in lamps.Index())
        {
            gameManager.soundManager.PlaySound($"film/lamp{i}");
            lamp.FadeTo(1, 0.2f);
            yield return 0.5f;
        }
        yield return 0.9f;

        Run(vans.FadeTo(house, black, 2, LampZoom));
        yield return 2;
        snow.MoveYTo(snow.Y - 500, 8).With(Eases.Linear);
        house.ZoomTo(LampZoom, 5).With(Eases.InOutQuad);
        yield return 3;

        Run(house.FadeTo(jetty, black, 1));
        yield return 1.1f;
        yield return Walk(1.7f);
        yield return KickLantern();
    }

    /// <summary>
    /// Varies the brightness of a flame. The steps are too small to see, because each one redraws a large part of the screen.
    /// </summary>
    static void FlickerFlame(SceneObject light, float least, float time) =>
        light.Oscillate(1, least, time, (o, alpha) => o.Alpha = MathF.Round(alpha * 50) / 50);

    [Template("Animation/event5video"), Sample(After = 10)]
    static SceneObject Look()
    {
        var film = new Event5Video
        {
            black = FillScreen(SKColors.Black),
            kitchenLampOff = Piece("Animation/event5_kitchens_out"),
            lamps = [.. Enumerable.Range(0, 5).Select(_ => Piece("Animation/event5_vans_lamp"))],
            snow = Piece("Animation/event5_snow", Width / 2, 140, Width),
        };
        film.kitchenLampOff.Alpha = 0;
        foreach (var (i, lamp) in film.lamps.Index())
        {
            lamp.X += (i - 2) * VanDistance;
            lamp.Alpha = 0;
        }

        // Three people polish their lamps, each at a different speed.
        SceneObject[] hands = [.. new (string Name, int X, int Y, float Time)[] { ("thomas", 806, 506, 0.9f), ("mirela", 1110, 516, 1.1f), ("edwin", 2106, 518, 1.2f) }
            .Select(who => Piece("Animation/event5_wipe_" + who.Name, who.X, who.Y, 480).Swing(-1.6f, 1.6f, who.Time))];
        var lamplight = Piece("Canvas/halo", 1265, 560, 420);
        FlickerFlame(lamplight, 0.45f, 1.7f);

        // A narrow screen shows one kitchen after the other.
        film.kitchens = new Scenery([Piece("Animation/event5_kitchens"), .. hands, film.kitchenLampOff]) { Pan = -1 };
        film.vans = new Scenery([Piece("Animation/event5_vans"), .. film.lamps]) { Pan = -1 };
        film.house = new Scenery(Piece("Animation/event5_house"), lamplight) { Foreground = [film.snow] };
        film.jetty = film.MakeJetty();
        foreach (var page in new[] { film.vans, film.house, film.jetty }) page.Hide();
        return film.Fill().WithChildren(film.kitchens, film.vans, film.house, film.jetty, film.black);
    }
}
