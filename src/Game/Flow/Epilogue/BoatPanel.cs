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
    readonly SceneObject boat = Piece("Boat/ship", 360, 590, 760), sea01 = Piece("Boat/sea", 1280, 840, 2800), sea02 = Piece("Boat/sea", 1180, 960, 2800);
    readonly SceneObject line1 = MakeCaption("^boat1", 172), line2 = MakeCaption("^boat2", 242), line3 = MakeCaption("^boat3", 312);
    bool isLeaving;

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Marigold, HoldsCalls = true, PausesClocks = true, LocksDock = true });
        Object.Add(ClickPass.Over(End));
        Sway(sea01, 9, 3.1f);
        Sway(sea02, 14, 2.6f);
        Sway(boat, 5, 3.7f);
        Tween.Run(Object, 25, share => boat.X = 360 + 560 * share).With(Eases.OutQuad);
        black.FadeTo(0, 2);
        Delay(5, () => gameManager.soundManager.PlaySound(Sounds.ShipHorn));
        Delay(8, () => Run(Show()));
    }

    /// <summary>Blocks keys from everything behind the film.</summary>
    bool IKey.Takes(Key key) => true;

    static void Sway(SceneObject o, float distance, float time) => o.Oscillate(o.Y, o.Y + distance, time, (o, y) => o.Y = y);

    Routine Show()
    {
        line1.MoveXTo(-CaptionOffset, 0.5f);
        yield return 3;
        line2.MoveXTo(CaptionOffset, 0.5f);
        yield return 1;
        gameManager.soundManager.PlaySound(Sounds.Caption);
        yield return 3;
        line3.MoveXTo(-CaptionOffset, 0.5f);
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
        var harbour = new Scenery(Piece("Boat/harbour"), film.boat, film.sea01, film.sea02, Piece("Boat/pier"),
            Piece("Boat/pier_arm").WithPivot(0.75f, 0.8f).Swing(-2.5f, 2.5f, 2.3f), Steam(1582, 800, 60), Steam(1620, 800, 60), Steam(1712, 560, 60), Breath(1742, 452, -60)) { Foreground = [new Snow().Fill().Object] };
        film.noise.Alpha = 0.4f;
        film.Object.Layer = ZOrder.Result;
        return film.Object.Fill().With(new Area()).WithChildren(harbour, film.noise, film.line1, film.line2, film.line3, film.black);
    }
}
