/*
 * Plays a film in which a ship moves across a harbour while three captions slide in, then opens
 * the window with the thanks. The constructor builds the picture under a black cover, and Started
 * sets everything moving at once: the cover fades, the ship and the waves move, and ShowCaptions
 * follows after a delay. Both a skip and the end of ShowCaptions lead to End, which changes
 * windows behind the curtain.
 */
using static Game.SceneryMotion;
using static Game.Scenery;

namespace Game;

/// <summary>The film of the ship's return. Three captions tell it, and the words of thanks follow.</summary>
public sealed class BoatPanel : Component, IKey
{
    /// <summary>
    /// BoatX is both where the ship is drawn and where its journey starts, so the ship doesn't jump
    /// when the film begins.
    /// </summary>
    const float CaptionOffset = 265, HiddenCaptionX = 2600, BoatX = 360;

    readonly SceneObject black = FillScreen(SKColors.Black);
    readonly SceneObject boat = Piece("Boat/ship", BoatX, 590, 760);
    readonly SceneObject farWaves = Piece("Boat/sea", 1280, 840, 2800), nearWaves = Piece("Boat/sea", 1180, 960, 2800);
    readonly SceneObject caption1 = MakeCaption("^boat1"), caption2 = MakeCaption("^boat2"), caption3 = MakeCaption("^boat3");
    bool isLeaving;

    [Template("Dialog/boatPanel"), Sample(Chapter = "110005", After = 22)]
    BoatPanel()
    {
        var noise = new TvNoise();
        noise.Object.Alpha = 0.4f;
        Object.Layer = ZOrder.Result;
        // The order matters: the noise lies over the harbour but under the captions, and black
        // comes last to cover everything until it fades.
        Object.Fill().With(new Area()).WithChildren(        // the area blocks clicks on the desktop
            MakeHarbour(),
            noise.Fill(),
            PlaceCaption(caption1, -HiddenCaptionX, top: 172),
            PlaceCaption(caption2, HiddenCaptionX, top: 242),
            PlaceCaption(caption3, -HiddenCaptionX, top: 312),
            black);
    }

    Scenery MakeHarbour()
    {
        return new(
            Piece("Boat/harbour"),
            boat,
            farWaves,
            nearWaves,
            Piece("Boat/pier"),
            Piece("Boat/pier_arm").WithPivot(0.75f, 0.8f).Swing(-2.5f, 2.5f, 2.3f),
            Steam(1582, 800, 60),
            Steam(1620, 800, 60),
            Steam(1712, 560, 60),
            Breath(1742, 452, -60)) { Foreground = [new Snow().Fill()] };
    }

    static SceneObject MakeCaption(string key) => OneLine(key, 36, Theme.Ink, TextAlign.Center, font: "serif");

    /// <summary>Places a caption beside the screen. It slides in later.</summary>
    static SceneObject PlaceCaption(SceneObject caption, float x, float top) => caption.Anchor(0.5f, 1).At(x, -top, 980, 56);

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Marigold, DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Object.Add(new ClickPass(skip: End));
        Sway(farWaves, 9, 3.1f);
        Sway(nearWaves, 14, 2.6f);
        Sway(boat, 5, 3.7f);
        const float boatDistance = 560, boatTime = 25;
        // This changes only X, from 360 to 920, while Sway changes only Y, so the two movements
        // don't disturb each other.
        Tween.Run(Object, boatTime, share => boat.X = BoatX + boatDistance * share).With(Eases.OutQuad);
        black.FadeTo(0, 2);
        Delay(5, () => gameManager.soundManager.PlaySound(Sounds.ShipHorn));
        Delay(8, () => Run(ShowCaptions()));
    }

    /// <summary>Blocks keys from everything behind the film.</summary>
    bool IKey.Takes(Key key) => true;

    /// <summary>
    /// The current height is one end of the movement, so the object must be in its place before
    /// this call.
    /// </summary>
    static void Sway(SceneObject o, float distance, float time) => o.Oscillate(o.Y, o.Y + distance, time, (o, y) => o.Y = y);

    /// <summary>
    /// Starts 8 seconds into the film and waits 3 + 1 + 3 + 10 seconds, so End comes at about 25
    /// seconds, when the ship's journey is over. The slides aren't waited for; they run during the
    /// pauses.
    /// </summary>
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
        // A skip doesn't stop ShowCaptions, which may call this again before the object is
        // destroyed. Without the flag the thanks could open twice.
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
}
