using Engine;
using SkiaSharp;
using static Game.SceneryMotion;
using static Game.Scenery;

namespace Game;

/// <summary>The film of the ship's return. Three captions tell it, and the words of thanks follow.</summary>
public sealed class BoatPanel : Component, IKey
{
    const float CaptionOffset = 265;

    readonly SceneObject black = FillScreen(SKColors.Black), noise = new TvNoise().Fill();
    readonly SceneObject boat = Piece("Boat/ship", 360, 590, 760), farWaves = Piece("Boat/sea", 1280, 840, 2800), nearWaves = Piece("Boat/sea", 1180, 960, 2800);
    readonly SceneObject caption1 = MakeCaption("^boat1", 172), caption2 = MakeCaption("^boat2", 242), caption3 = MakeCaption("^boat3", 312);
    bool isLeaving;

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Marigold, DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Object.Add(ClickPass.Make(skip: End));
        Sway(farWaves, 9, 3.1f);
        Sway(nearWaves, 14, 2.6f);
        Sway(boat, 5, 3.7f);
        Tween.Run(Object, 25, share => boat.X = 360 + 560 * share).With(Eases.OutQuad);
        black.FadeTo(0, 2);
        Delay(5, () => gameManager.soundManager.PlaySound(Sounds.ShipHorn));
        Delay(8, () => Run(ShowCaptions()));
    }

    /// <summary>Blocks keys from everything behind the film.</summary>
    bool IKey.Takes(Key key) => true;

    static void Sway(SceneObject o, float distance, float time) => o.Oscillate(o.Y, o.Y + distance, time, (o, y) => o.Y = y);

    Routine ShowCaptions()
    {
        caption1.MoveXTo(-CaptionOffset, 0.5f);     // silent, because the ship's horn can still be heard
        yield return 3;
        caption2.MoveXTo(CaptionOffset, 0.5f);
        yield return 1;     // the sound comes when the caption can be read
        gameManager.soundManager.PlaySound(Sounds.Caption);
        yield return 3;
        caption3.MoveXTo(-CaptionOffset, 0.5f);
        gameManager.soundManager.PlaySound(Sounds.LastCaption);
        yield return 10;
        End();
    }

    void End()
    {
        if (isLeaving) return;
        isLeaving = true;
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, () =>
        {
            gameManager.soundManager.Stop();
            Windows.Open("Dialog/thanksPanel");
            Object.Destroy();
        });
    }

    /// <summary>Makes a caption beside the screen. The second one slides in from the right, the others from the left.</summary>
    static SceneObject MakeCaption(string key, float top)
    {
        var startX = key == "^boat2" ? 2600 : -2600;      // the second one comes from the right
        return Label(key, 36, Theme.Ink, TextAlign.Center, wrap: false).Serif().Object.Anchor(0.5f, 1).At(startX, -top, 980, 56);
    }

    [Template("Dialog/boatPanel"), Sample(Chapter = "110005", After = 22)]
    static SceneObject Look()
    {
        var film = new BoatPanel();
        var harbour = new Scenery(Piece("Boat/harbour"), film.boat, film.farWaves, film.nearWaves, Piece("Boat/pier"),
            Piece("Boat/pier_arm").WithPivot(0.75f, 0.8f).Swing(-2.5f, 2.5f, 2.3f), Steam(1582, 800, 60), Steam(1620, 800, 60), Steam(1712, 560, 60), Breath(1742, 452, -60)) { Foreground = [new Snow().Fill().Object] };
        film.noise.Alpha = 0.4f;
        film.Object.Layer = ZOrder.Result;
        return film.Object.Fill().With(new Area())       // blocks clicks on the desktop
            .WithChildren(harbour, film.noise, film.caption1, film.caption2, film.caption3, film.black);
    }
}
