using static Game.Scenery;

namespace Game;

/// <summary>The film of Quiet Hours: firelight on a wall with a photograph; then the same wall in the morning.</summary>
public sealed class Event3Video : Component
{
    const float PhotoZoom = 2.2f;

    readonly SceneObject black = FillScreen(SKColors.Black), flash = Flash();
    readonly SceneObject[] fireLight = [.. Enumerable.Range(1, 3).Select(i => Piece($"Animation/event3_fire{i}"))];
    readonly SceneObject sparks = Piece("Animation/event3_sparks", 1280, 1600, Width);
    readonly SceneObject photograph = MakePhotograph("fire");
    readonly Scenery night, morning;
    float fireStrength = 1;

    [Template("Animation/event3video"), Sample(After = 12)]
    Event3Video()
    {
        photograph.Alpha = 0;
        flash.Alpha = 0;
        var unlitPhotograph = MakePhotograph("fire");
        unlitPhotograph.Get<Image>()!.Color = new(0xFF2A1210);
        var lamp = Piece("Canvas/deng2_on", 1280, 742, 200);
        night = new(Piece("Animation/event3_wall_night"), unlitPhotograph, photograph)
        {
            Foreground = [.. fireLight, sparks],
            ZoomCenter = 400,
        };
        morning = new(Piece("Animation/event3_wall_morning"), MakePhotograph("morning"), lamp) { Foreground = [flash] };
        this.Fill().WithChildren(night, morning.Hide(), black);
    }

    /// <param name="light">What the photograph is lit by.</param>
    static SceneObject MakePhotograph(string light) => Piece("Animation/event3_frame_" + light, 1280, 440, 430);

    protected override void Started()
    {
        gameManager.musicManager.PlayMusic(Tracks.Desktop);
        Run(FlickerFire());
        Run(Play());
    }

    /// <summary>Zooms in on the photograph while the fire grows, then cuts to the morning.</summary>
    Routine Play()
    {
        night.Prepare(PhotoZoom);
        morning.Prepare(zoom: 1);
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

    Routine FlickerFire()
    {
        while (true)
        {
            yield return VaryFireLight(leastLight: 0.2f, time: 0.18f);
            yield return VaryFireLight(leastLight: 0.1f, time: 0.15f);
        }
    }

    /// <summary>Changes the firelight by a random amount. The front layer is the brightest.</summary>
    Routine VaryFireLight(float leastLight, float time)
    {
        const float randomPart = 0.1f, layerDifference = 0.1f;
        var light = leastLight + randomPart * RandomSource.Shared.NextSingle();
        foreach (var (i, layer) in fireLight.Index())
        {
            var lightOfLayer = light + layerDifference * i;
            layer.FadeTo(0.1f + fireStrength * lightOfLayer, time);
        }
        yield return time;
    }
}
