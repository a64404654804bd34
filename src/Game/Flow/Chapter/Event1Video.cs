using Engine;
using static Game.SceneryMotion;
using static Game.Scenery;

namespace Game;

/// <summary>
/// The film of Nine O'Clock: a telephone rings and is answered; then a photograph of two friends, one of them without a face.
/// </summary>
public sealed class Event1Video : Component
{
    SceneObject black = null!, flash = null!, cradle = null!, receiver = null!, hand = null!, clockHand = null!, farClockHand = null!, photo = null!, photoWithoutFace = null!, photoOfKapil = null!, caption = null!;
    Scenery farPhone = null!, nearPhone = null!, photoTable = null!;

    /// <summary>Scale of the photograph before it drops onto the table.</summary>
    const float DropScale = 1.9f;

    protected override void Started() => Run(Play());

    Routine Play()
    {
        gameManager.musicManager.Stop();
        nearPhone.StartPreparing(1);        // in the background
        photoTable.Prepare(DropScale);
        farClockHand.RotateTo(0, 4).With(Eases.Linear);     // the clock shows nine before the close-up
        black.FadeTo(0, 2);
        yield return 3;
        nearPhone.Prepare(1);       // finishes it

        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfTelephone);     // the following waits are timed to this music
        farPhone.PanTo(0, 0.3f);
        yield return 1;
        farPhone.CutTo(nearPhone);
        Run(LiftReceiver());
        yield return 5.4f;
        black.FadeTo(1, 2);
        yield return 2;

        nearPhone.CutTo(photoTable);
        black.FadeTo(0, 2);
        yield return 2;
        photo.FadeTo(1, 0.3f);
        photo.ScaleTo(1, 0.5f).With(Eases.InCubic);
        yield return 3;
        flash.FadeTo(1, 1);
        yield return 1.5f;
        (photo.Active, photoWithoutFace.Active) = (false, true);
        flash.FadeTo(0, 2);
        yield return 1;
        photoWithoutFace.MoveXTo(photoWithoutFace.X - 263, 1).With(Eases.InOutQuad);
        photoOfKapil.FadeTo(1, 1);
        photoOfKapil.MoveYTo(-520, 1.4f);
        yield return 0.8f;
        caption.FadeTo(1, 0.8f);
    }

    /// <summary>The telephone rings once more and a hand lifts the receiver. Then the clock ticks until the film ends.</summary>
    Routine LiftReceiver()
    {
        hand.MoveTo(hand.X - 330, hand.Y - 440, 0.6f).With(Eases.InOutQuad).After(0.25f);
        for (var trill = 0; trill < 14; trill++)
        {
            receiver.Rotation = trill % 2 == 0 ? 0.25f : -0.25f;
            yield return 0.045f;
        }
        receiver.Rotation = 0;
        yield return 0.35f;
        cradle.MoveYTo(cradle.Y + 46, 0.25f).With(Eases.OutBack);
        receiver.MoveTo(receiver.X + 380, receiver.Y + 760, 1).With(Eases.InOutQuad);
        receiver.RotateTo(-16, 1);
        yield return 0.6f;
        // The listener moves a little, back and forth. That begins while
        // the receiver is still moving to the right, and stops it here.
        float right = receiver.X, left = right - 130;
        for (var tick = 0; ; tick++)
        {
            clockHand.Rotation -= 6;
            receiver.MoveXTo(tick % 2 == 0 ? left : right, 0.8f).With(Eases.InOutQuad);
            yield return 0.9f;
        }
    }

    /// <summary>Makes the second hand of a clock with this center.</summary>
    static SceneObject MakeClockHand(float x, float y, float length) =>
        new Polyline { Points = [new(0, -length / 4), new(0, length)], Width = length / 32, Color = new(0xFFA8402E) }.Anchor(0, 1).At(x, -y, 0, 0);

    [Template("Animation/event1video"), Sample(After = 14)]
    static SceneObject Look()
    {
        var film = new Event1Video
        {
            cradle = Piece("Animation/event1_cradle"), hand = Piece("Animation/event1_grip"),
            clockHand = MakeClockHand(1776, 340, 160), farClockHand = MakeClockHand(1752, 290, 84),
            photo = Piece("Animation/event1_photo", 1280, 540, 810), photoWithoutFace = Piece("Animation/event1_photo_noface", 1280, 540, 810).Hide(),
            photoOfKapil = Piece("Animation/event1_kapil", 1687, 60, 500),
            black = FillScreen(SkiaSharp.SKColors.Black), flash = Flash(), caption = Subtitle("^c1_scene_who"),
        };
        film.farPhone = new Scenery(Piece("Animation/event1_table"), Steam(880, 757, 150), film.farClockHand) { Pan = 0.8f };
        var cordEnd = Group("plug").Anchor(0, 1).At(770, -726, 0, 0);
        film.receiver = Group("lifted", cordEnd, Piece("Animation/event1_receiver"), film.hand).At(0, 0, Width, Height);
        film.hand.Position += new System.Numerics.Vector2(330, 440);       // starts away from the receiver, and reaches for it
        SceneObject cord = new Cord(cordEnd, new(850, 960)).Anchor(0, 1).At(0, 0, 0, 0);
        film.nearPhone = new Scenery(Piece("Animation/event1_lift"), film.clockHand, cord, film.cradle, Piece("Animation/event1_lift_phone"), film.receiver).Hide();
        film.photoTable = new Scenery(Piece("Board/table", 1280, 540, Width), film.photo, film.photoWithoutFace, film.photoOfKapil) { Foreground = [film.flash] }.Hide();
        film.photo.Scale = new(DropScale);
        film.farClockHand.Rotation = 24;
        film.photo.Alpha = film.photoOfKapil.Alpha = film.flash.Alpha = 0;
        return film.Fill().WithChildren(film.farPhone, film.nearPhone, film.photoTable, film.black, film.caption);
    }
}
