using static Game.SceneryMotion;
using static Game.Scenery;

namespace Game;

/// <summary>The film of Nine O'Clock: a telephone is answered; then a photograph of two friends, one without a face.</summary>
public sealed class Event1Video : Component
{
    /// <summary>Scale of the photograph before it drops onto the table.</summary>
    const float DropScale = 1.9f;

    /// <summary>From where the hand reaches for the receiver.</summary>
    static readonly Vector2 handDistance = new(330, 440);

    readonly SceneObject black = FillScreen(SKColors.Black), flash = Flash(), caption = Subtitle("^c1_scene_who");

    // The telephone, first from afar.
    readonly SceneObject farClockHand = MakeClockHand(1752, 290, 84), clockHand = MakeClockHand(1776, 340, 160);
    readonly SceneObject cradle = Piece("Animation/event1_cradle"), hand = Piece("Animation/event1_grip");
    readonly SceneObject cordEnd = Group("plug").InDrawing(770, 726);
    readonly SceneObject receiver;      // together with the hand and the end of the cord
    readonly Scenery farPhone, nearPhone;

    readonly SceneObject photo = Piece("Animation/event1_photo", 1280, 540, 810);
    readonly SceneObject photoWithoutFace = Piece("Animation/event1_photo_noface", 1280, 540, 810);
    readonly SceneObject photoOfKapil = Piece("Animation/event1_kapil", 1687, 60, 500);
    readonly Scenery photoTable;

    [Template("Animation/event1video"), Sample(After = 14)]
    Event1Video()
    {
        hand.Position += handDistance;
        receiver = Group("lifted", cordEnd, Piece("Animation/event1_receiver"), hand);
        farClockHand.Rotation = 24;     // four seconds before the full minute
        photo.Scale = new(DropScale);
        photo.Alpha = 0;
        photoOfKapil.Alpha = 0;
        flash.Alpha = 0;

        farPhone = new(Piece("Animation/event1_table"), Steam(880, 757, 150), farClockHand) { Pan = 0.8f };
        nearPhone = MakeNearPhone();
        var table = Piece("Board/table", 1280, 540, Width);
        photoTable = new(table, photo, photoWithoutFace.Hide(), photoOfKapil) { Foreground = [flash] };
        this.Fill().WithChildren(farPhone, nearPhone.Hide(), photoTable.Hide(), black, caption);
    }

    /// <summary>Makes the close-up of the telephone. The cord lies behind it, and the receiver in front.</summary>
    Scenery MakeNearPhone()
    {
        var cord = new Cord(cordEnd, telephone: new(850, 960));
        return new(
            Piece("Animation/event1_lift"),
            clockHand,
            cord.InDrawing(x: 0, y: 0),      // in the upper left corner, from which the cord measures both of its ends
            cradle,
            Piece("Animation/event1_lift_phone"),
            receiver.At(0, 0, Width, Height));
    }

    /// <summary>Makes the second hand of a clock with this center.</summary>
    static SceneObject MakeClockHand(float x, float y, float length)
    {
        var hand = new Polyline { Points = [new(0, -length / 4), new(0, length)], Width = length / 32, Color = new(0xFFA8402E) };
        return hand.InDrawing(x, y);
    }

    protected override void Started() => Run(Play());

    Routine Play()
    {
        gameManager.musicManager.Stop();
        yield return ShowTelephone();
        yield return ShowPhotograph();
    }

    Routine ShowTelephone()
    {
        nearPhone.StartPreparing(zoom: 1);        // in the background
        photoTable.Prepare(zoom: DropScale);
        farClockHand.RotateTo(0, 4).With(Eases.Linear);     // the clock shows nine before the close-up
        black.FadeTo(0, 2);
        yield return 3;
        nearPhone.Prepare(zoom: 1);       // finishes what StartPreparing has begun

        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfTelephone);     // the following waits are timed to this music
        farPhone.PanTo(0, 0.3f);
        yield return 1;
        farPhone.CutTo(nearPhone);
        Run(LiftReceiver());
        yield return 5.4f;
        black.FadeTo(1, 2);
        yield return 2;
    }

    Routine ShowPhotograph()
    {
        nearPhone.CutTo(photoTable);
        black.FadeTo(0, 2);
        yield return 2;
        photo.FadeTo(1, 0.3f);
        photo.ScaleTo(1, 0.5f).With(Eases.InCubic);
        yield return 3;
        flash.FadeTo(1, 1);
        yield return 1.5f;
        photo.Active = false;
        photoWithoutFace.Active = true;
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
        hand.MoveTo(hand.X - handDistance.X, hand.Y - handDistance.Y, 0.6f).With(Eases.InOutQuad).After(0.25f);
        yield return ShakeReceiver();
        yield return 0.35f;
        cradle.MoveYTo(cradle.Y + 46, 0.25f).With(Eases.OutBack);
        receiver.MoveTo(receiver.X + 380, receiver.Y + 760, 1).With(Eases.InOutQuad);
        receiver.RotateTo(-16, 1);
        yield return 0.6f;      // the receiver is still moving; the first movement below stops it where it is now
        yield return ListenWhileClockTicks();
    }

    /// <summary>Moves the receiver a little to the left and back with each tick, because the listener moves.</summary>
    Routine ListenWhileClockTicks()
    {
        var right = receiver.X;
        var left = right - 130;
        while (true)
            foreach (var side in new[] { left, right })
            {
                clockHand.Rotation -= 6;        // one second
                receiver.MoveXTo(side, 0.8f).With(Eases.InOutQuad);
                yield return 0.9f;
            }
    }

    /// <summary>Lets the receiver tremble while the telephone rings.</summary>
    Routine ShakeReceiver()
    {
        for (var i = 0; i < 7; i++)
            foreach (var angle in new[] { 0.25f, -0.25f })
            {
                receiver.Rotation = angle;
                yield return 0.045f;
            }
        receiver.Rotation = 0;
    }
}
