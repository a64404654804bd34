using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>
/// The film of The Quiet Room, as a hidden camera sees it: a laundry at night
/// with a blinking light in a pane, a singer, and the man who listens to her.
/// </summary>
public sealed class Event2Video : Component
{
    SceneObject black = null!, blinkingLight = null!, singerScene = null!, singer = null!, listenerScene = null!, listener = null!;
    Scenery laundry = null!;

    const float PaneZoom = 2.2f, FadeTime = 2;

    protected override void Started() => Run(Play());

    Routine Play()
    {
        laundry.Prepare(PaneZoom);
        black.FadeTo(0, 2);
        yield return 2;
        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfLaundry);     // the following waits are timed to this music
        laundry.PanTo(-0.2f, 4);
        yield return 5;
        laundry.ZoomTo(PaneZoom, 0.5f);
        yield return 1;
        foreach (var light in new[] { 0, 1, 0, 1 })
        {
            blinkingLight.FadeTo(light, 0.15f);
            yield return 0.3f;
        }
        yield return 1.7f;
        Run(FadeOutAndIn());
        yield return FadeTime;      // now the screen is black

        (laundry.Object.Active, singerScene.Active) = (false, true);
        yield return 1;
        singer.MoveYTo(singer.Y + 60, 3).With(Eases.InOutQuad);
        yield return 5;
        Run(FadeOutAndIn());
        yield return FadeTime;

        (singerScene.Active, listenerScene.Active) = (false, true);
        yield return 4;
        listener.Active = true;
        listener.MoveXTo(1280, 0.3f);
    }

    Routine FadeOutAndIn()
    {
        yield return black.FadeTo(1, FadeTime);
        yield return 0.5f;
        black.FadeTo(0, FadeTime);
    }

    [Template("Animation/event2video"), Sample(After = 18)]
    static SceneObject Look()
    {
        var film = new Event2Video
        {
            blinkingLight = Piece("Animation/event2_blink", 1150, 645, 190),
            singer = Piece("Animation/event2_girl", 1280, 620, 900).Stretch(by: 0.012f, time: 1.8f),        // she breathes
            listener = Piece("Animation/event2_man", 2700, 640, 760).Hide(),
            black = FillScreen(SkiaSharp.SKColors.Black),
        };
        // "*" stands for the language.
        film.laundry = new Scenery(Piece("Animation/event2_laundry*", 1280, 490, 2600), film.blinkingLight) { Pan = 0.6f, ZoomCenter = 720 };
        film.singerScene = new Scenery(Piece("Animation/event2_laundry*", 1180, 760, 3600), film.singer, FillScreen(new(0x60081428))).Hide();
        // On the recording that the man listens to.
        var playhead = Block(new(0xB0FFE2A8)).Anchor(0, 1).At(1642, -385, 3, 170).Object;
        Tween.Value(playhead, 1642, 1898, 6, x => playhead.X = x).With(Eases.Linear).Loop();
        film.listenerScene = new Scenery(Piece("Animation/event2_screens"), playhead, film.listener).Hide();
        return film.Fill().WithChildren(film.laundry, film.singerScene, film.listenerScene, film.black);
    }
}
