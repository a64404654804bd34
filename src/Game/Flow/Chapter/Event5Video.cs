using static Game.Scenery;

namespace Game;

/// <summary>The film of Lamp Night: people polish lamps, vans drive to the city, and a lantern is kicked into the lake.</summary>
public sealed class Event5Video : Component
{
    const int VanCount = 5;
    const float VanDistance = 400;
    const float LampZoom = 1.5f;

    readonly SceneObject black = FillScreen(SKColors.Black);
    readonly SceneObject kitchenLampOff = Piece("Animation/event5_kitchens_out");
    readonly SceneObject[] lamps = [.. Enumerable.Range(0, VanCount).Select(MakeVanLamp)];
    readonly SceneObject snow = Piece("Animation/event5_snow", Width / 2, 140, Width);
    readonly Scenery kitchens, vans, house;
    readonly Jetty jetty = new();

    [Template("Animation/event5video"), Sample(After = 10)]
    Event5Video()
    {
        kitchenLampOff.Alpha = 0;
        // Three people polish their lamps. A narrow screen shows one kitchen after the other.
        kitchens = new(
            Piece("Animation/event5_kitchens"),
            MakeHand("thomas", 806, 506, time: 0.9f),
            MakeHand("mirela", 1110, 516, time: 1.1f),
            MakeHand("edwin", 2106, 518, time: 1.2f),
            kitchenLampOff) { Pan = -1 };
        vans = new([Piece("Animation/event5_vans"), .. lamps]) { Pan = -1 };
        var lamplight = Piece("Canvas/halo", 1265, 560, 420).FlickerFlame(least: 0.45f, time: 1.7f);
        house = new(Piece("Animation/event5_house"), lamplight) { Foreground = [snow] };
        this.Fill().WithChildren(kitchens, vans.Hide(), house.Hide(), jetty.Place.Hide(), black);
    }

    /// <summary>Makes a hand that polishes a lamp.</summary>
    /// <param name="time">Seconds for one way.</param>
    static SceneObject MakeHand(string person, float x, float y, float time) =>
        Piece("Animation/event5_wipe_" + person, x, y, 480).Swing(-1.6f, 1.6f, time);

    static SceneObject MakeVanLamp(int van)
    {
        var lamp = Piece("Animation/event5_vans_lamp");     // belongs to the van in the middle
        var vansFromMiddle = van - VanCount / 2;
        lamp.X += vansFromMiddle * VanDistance;
        lamp.Alpha = 0;
        return lamp;
    }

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

        Run(kitchens.FadeToPlace(vans, black, time: 2));
        yield return 2.6f;
        yield return LightVans();
        yield return 0.9f;

        Run(vans.FadeToPlace(house, black, time: 2, LampZoom));
        yield return 2;
        snow.MoveYTo(snow.Y - 500, 8).With(Eases.Linear);
        house.ZoomTo(LampZoom, 5).With(Eases.InOutQuad);
        yield return 3;

        Run(house.FadeToPlace(jetty.Place, black, time: 1));
        yield return 1.1f;
        yield return jetty.Walk(1.7f);
        yield return jetty.KickLantern();
    }

    /// <summary>Moves along the vans, while a lamp lights up in one after the other.</summary>
    Routine LightVans()
    {
        vans.PanTo(1, 2.8f);
        foreach (var (i, lamp) in lamps.Index())
        {
            gameManager.soundManager.PlaySound($"film/lamp{i}");
            lamp.FadeTo(1, 0.2f);
            yield return 0.5f;
        }
    }
}
