using static Game.Scenery;

namespace Game;

/// <summary>The film of The Quiet Room, as a hidden camera sees it: a laundry at night, a singer, and her listener.</summary>
public sealed class Event2Video : Component
{
    const float PaneZoom = 2.2f, FadeTime = 2;
    const string LaundryPicture = "Animation/event2_laundry*";      // "*" stands for the language

    readonly SceneObject black = FillScreen(SKColors.Black);
    readonly SceneObject blinkingLight = Piece("Animation/event2_blink", 1150, 645, 190);
    readonly SceneObject singer = Piece("Animation/event2_girl", 1280, 620, 900);
    readonly SceneObject listener = Piece("Animation/event2_man", 2700, 640, 760);
    readonly Scenery laundry;
    readonly SceneObject singerScene, listenerScene;

    [Template("Animation/event2video"), Sample(After = 18)]
    Event2Video()
    {
        singer.Stretch(by: 0.012f, time: 1.8f);     // she breathes
        var wholeLaundry = Piece(LaundryPicture, 1280, 490, 2600);
        var laundryBehindSinger = Piece(LaundryPicture, 1180, 760, 3600);
        laundry = new Scenery(wholeLaundry, blinkingLight) { Pan = 0.6f, ZoomCenter = 720 };
        singerScene = new Scenery(laundryBehindSinger, singer, FillScreen(new(0x60081428)));
        listenerScene = new Scenery(Piece("Animation/event2_screens"), MakePlayhead(), listener.Hide());
        this.Fill().WithChildren(laundry, singerScene.Hide(), listenerScene.Hide(), black);
    }

    /// <summary>Makes the line that runs over the recording to which the man listens.</summary>
    static SceneObject MakePlayhead()
    {
        const float start = 1642, end = 1898;
        SceneObject playhead = Block(new(0xB0FFE2A8)).InDrawing(start, 385, 3, 170);
        Tween.Value(playhead, start, end, 6, x => playhead.X = x).With(Eases.Linear).Loop();
        return playhead;
    }

    protected override void Started() => Run(Play());

    Routine Play()
    {
        yield return ShowLaundry();
        yield return FadeToScene(laundry, singerScene);
        yield return 1;
        singer.MoveYTo(singer.Y + 60, 3).With(Eases.InOutQuad);
        yield return 5;
        yield return FadeToScene(singerScene, listenerScene);
        yield return 4;
        listener.Active = true;
        listener.MoveXTo(1280, 0.3f);
    }

    /// <summary>Moves past the laundry to a small light, which blinks twice.</summary>
    Routine ShowLaundry()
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
    }

    /// <summary>Fades to black and changes the scene. The new one fades in half a second later.</summary>
    Routine FadeToScene(SceneObject old, SceneObject next)
    {
        black.FadeTo(1, FadeTime);
        yield return FadeTime;
        old.Active = false;
        next.Active = true;
        black.FadeTo(0, FadeTime).After(0.5f);
    }
}
