using Engine;
using SkiaSharp;
using static Game.Scenery;

namespace Game;

/// <summary>Lamp Night: what everybody puts in the window, and what drives towards them; one who isn't in the dark, and a lantern that nobody wants any more.</summary>
public sealed class Event5Video : Component
{
    /// <summary>From one van to the next.</summary>
    const float Beside = 400;

    const float Near = 1.5f;

    SceneObject black = null!, lampOut = null!, img_leg = null!, lantern = null!, shine = null!, snow = null!;
    SceneObject[] lamps = [];
    Scenery page01 = null!, page02 = null!, page03 = null!, page04 = null!;

    protected override void Started() => Run(Play());

    Routine Play()
    {
        yield return black.FadeTo(0, 2).With(Eases.Linear);
        gameManager.musicManager.Stop();
        yield return 2;
        gameManager.soundManager.PlaySound(Sounds.LanternFalls);        // it is seen at the end
        lampOut.FadeTo(1, 0.15f);
        yield return 1;

        Run(page01.FadeTo(page02, black, 2));
        yield return 2.6f;
        foreach (var (i, lamp) in lamps.Index())
        {
            gameManager.soundManager.PlaySound($"film/lamp{i}");
            lamp.FadeTo(1, 0.2f);
            yield return 0.5f;
        }
        yield return 0.9f;

        Run(page02.FadeTo(page03, black, 2, Near));
        yield return 2;
        snow.MoveYTo(snow.Y - 500, 8).With(Eases.Linear);
        page03.ZoomTo(Near, 5).With(Eases.InOutQuad);
        yield return 3;

        Run(page03.FadeTo(page04, black, 2));
        yield return 1;
        yield return img_leg.MoveXTo(img_leg.X - 1300, 2).With(Eases.InOutQuad);
        img_leg.MoveXTo(img_leg.X - 240, 0.5f).With(Eases.InCubic);
        yield return 0.4f;
        gameManager.soundManager.PlaySound(Sounds.LanternFalls);
        shine.FadeTo(0, 0.6f);
        lantern.MoveXTo(lantern.X - 760, 1).With(Eases.Linear);
        var height = lantern.Y;
        lantern.MoveYTo(height + 170, 0.35f).With(Eases.OutQuad).Then(() => lantern.MoveYTo(height - 620, 0.7f).With(Eases.InCubic));
        lantern.RotateTo(130, 0.9f);
    }

    [Template("Animation/event5video"), Sample(After = 10)]
    static SceneObject Look()
    {
        var film = new Event5Video
        {
            black = Cover(SKColors.Black),
            lampOut = Piece("Animation/event5_kitchens_out"), lantern = Piece("Animation/event5_pier_lantern"), img_leg = Piece("Animation/event5_pier_boot"),
            shine = Piece("Canvas/halo", 1140, 650, 900),
            lamps = [.. Enumerable.Range(0, 5).Select(_ => Piece("Animation/event5_vans_lamp"))],
            snow = Piece("Animation/event5_snow", Width / 2, 140, Width),
        };
        film.lampOut.Alpha = 0;
        foreach (var (i, lamp) in film.lamps.Index())
        {
            lamp.X += (i - 2) * Beside;
            lamp.Alpha = 0;
        }
        film.img_leg.X += 1300;
        film.page01 = new Scenery(Piece("Animation/event5_kitchens"), film.lampOut);
        film.page02 = new Scenery([Piece("Animation/event5_vans"), .. film.lamps]);
        film.page03 = new Scenery(Piece("Animation/event5_house")) { Air = [film.snow] };
        film.page04 = new Scenery(Piece("Animation/event5_pier"), film.shine, film.lantern, film.img_leg);
        foreach (var page in new[] { film.page02, film.page03, film.page04 }) page.Hide();
        return film.Fill().Holds(film.page01, film.page02, film.page03, film.page04, film.black);
    }
}
