using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>Nine O'Clock: a telephone is lifted; a photograph of two friends, and one of them has no face.</summary>
public sealed class Event1Video : Component
{
    SceneObject blackFloat = null!, whiteFloat = null!, hand = null!, photoDrop = null!, photoPore = null!, modi = null!, who = null!;
    Scenery scene01 = null!, scene02 = null!;

    /// <summary>How large the photograph is before it falls onto the table.</summary>
    const float Dropped = 1.9f;

    protected override void Started() => Run(Play());

    Routine Play()
    {
        gameManager.musicManager.Stop();
        scene02.Prepare(Dropped);
        blackFloat.FadeTo(0, 2);
        yield return 3;

        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfTelephone);     // in step with all that follows
        scene01.LookTo(0, 0.3f);
        yield return 2;
        hand.FadeTo(1, 0.25f);
        yield return 4.4f;
        blackFloat.FadeTo(1, 2);
        yield return 2;

        scene01.CutTo(scene02);
        blackFloat.FadeTo(0, 2);
        yield return 2;
        photoDrop.FadeTo(1, 0.3f);
        photoDrop.ScaleTo(1, 0.5f).With(Eases.InCubic);
        yield return 3;
        whiteFloat.FadeTo(1, 1);
        yield return 1.5f;
        (photoDrop.Active, photoPore.Active) = (false, true);
        whiteFloat.FadeTo(0, 2);
        yield return 1;
        photoPore.MoveXTo(photoPore.X - 330, 1).With(Eases.InOutQuad);
        modi.FadeTo(1, 1);
        modi.MoveYTo(-520, 1.4f);
        yield return 0.8f;
        who.FadeTo(1, 0.8f);
    }

    [Template("Animation/event1video"), Sample(After = 14)]
    static SceneObject Look()
    {
        var film = new Event1Video
        {
            hand = Piece("Animation/event1_table_hand"),
            photoDrop = Piece("Animation/event1_photo", 1280, 540, 870), photoPore = Piece("Animation/event1_photo_noface", 1280, 540, 870).Hide(),
            modi = Piece("Animation/event1_kapil", 1700, 60, 537),
            blackFloat = Cover(SkiaSharp.SKColors.Black), whiteFloat = Cover(SkiaSharp.SKColors.White), who = Words("^c1_scene_who"),
        };
        film.scene01 = new Scenery(Piece("Animation/event1_table"), film.hand) { Look = 0.8f };
        film.scene02 = new Scenery(Piece("Board/table", 1280, 540, Width), film.photoDrop, film.photoPore, film.modi).Hide();
        film.photoDrop.Scale = new(Dropped);
        film.hand.Alpha = film.photoDrop.Alpha = film.modi.Alpha = film.whiteFloat.Alpha = 0;
        return film.Fill().Holds(film.scene01, film.scene02, film.blackFloat, film.whiteFloat, film.who);
    }
}
