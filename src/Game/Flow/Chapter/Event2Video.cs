using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>The film of The Quiet Room, as a hidden camera sees it: a laundry at night with a blinking light in a pane, a singer, and the man who listens to her.</summary>
public sealed class Event2Video : Component
{
    SceneObject black = null!, controlLight = null!, washGirl = null!, imgGirl = null!, watchScreen = null!, man = null!;
    Scenery washRoom = null!;

    const float PaneZoom = 2.2f;

    protected override void Started() => Run(Play());

    Routine Play()
    {
        washRoom.Prepare(PaneZoom);
        black.FadeTo(0, 2);
        yield return 2;
        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfLaundry);     // the following waits are timed to this music
        washRoom.PanTo(-0.2f, 4);
        yield return 5;
        washRoom.ZoomTo(PaneZoom, 0.5f);
        yield return 1;
        foreach (var light in new[] { 0, 1, 0, 1 })
        {
            controlLight.FadeTo(light, 0.15f);
            yield return 0.3f;
        }
        yield return 1.7f;
        Run(FadeOutAndIn());
        yield return 2;

        (washRoom.Object.Active, washGirl.Active) = (false, true);
        yield return 1;
        imgGirl.MoveYTo(imgGirl.Y + 60, 3).With(Eases.InOutQuad);
        yield return 5;
        Run(FadeOutAndIn());
        yield return 2;

        (washGirl.Active, watchScreen.Active) = (false, true);
        yield return 4;
        man.Active = true;
        man.MoveXTo(1280, 0.3f);
    }

    Routine FadeOutAndIn()
    {
        yield return black.FadeTo(1, 2);
        yield return 0.5f;
        black.FadeTo(0, 2);
    }

    [Template("Animation/event2video"), Sample(After = 18)]
    static SceneObject Look()
    {
        var film = new Event2Video
        {
            controlLight = Piece("Animation/event2_blink", 1150, 645, 190),
            imgGirl = Piece("Animation/event2_girl", 1280, 620, 900).Stretch(0.012f, 1.8f), man = Piece("Animation/event2_man", 2700, 640, 760).Hide(),
            black = FillScreen(SkiaSharp.SKColors.Black),
        };
        film.washRoom = new Scenery(Piece("Animation/event2_laundry*", 1280, 490, 2600), film.controlLight) { Pan = 0.6f, ZoomCenter = 720 };
        film.washGirl = new Scenery(Piece("Animation/event2_laundry*", 1180, 760, 3600), film.imgGirl, FillScreen(new(0x60081428))).Hide();
        var playhead = Block(new(0xB0FFE2A8)).Anchor(0, 1).At(1642, -385, 3, 170).Object;     // on the recording that the man listens to
        Tween.Value(playhead, 1642, 1898, 6, x => playhead.X = x).With(Eases.Linear).Loop();
        film.watchScreen = new Scenery(Piece("Animation/event2_screens"), playhead, film.man).Hide();
        return film.Fill().WithChildren(film.washRoom, film.washGirl, film.watchScreen, film.black);
    }
}
