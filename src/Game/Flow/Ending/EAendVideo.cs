using Engine;
using SkiaSharp;
using static Game.Scenery;

namespace Game;

/// <summary>
/// The film after Public Calm, without words: the windows on the desk go dark one by one,
/// lamps light up all over the nine cities and turn to the player, and a telephone rings.
/// </summary>
public sealed class EAendVideo : Component
{
    const float FilmTime = 74, HouseZoom = 1.3f;

    /// <summary>Masts of the lamps in the nine cities, as drawn by `pictures/make/dusk.py`.</summary>
    static readonly (int X, int Y)[] masts =
        [(150, 470), (432, 520), (712, 430), (990, 505), (1275, 455), (1552, 520), (1830, 440), (2112, 400), (2400, 470)];

    /// <summary>The grid of windows that `pictures/make/facade.py` draws. Each one has a lamp in it.</summary>
    const int Columns = 9, Rows = 4, ColumnWidth = 320, RowHeight = 226;

    readonly SceneObject black = FillScreen(SKColors.Black);

    // The player's desk.
    readonly SceneObject wallpaper = Piece("Desktop/110004"), smallLamp = Piece("Canvas/deng2_on", 1880, 900, 130);
    readonly SceneObject[] windows =
    [
        MakeWindow("Social/c0_loaf", 800, 330, 380),
        MakeWindow("Social/c1_chess", 1250, 300, 420),
        MakeWindow("Social/c2_ferry", 1720, 380, 400),
        MakeWindow("Social/c3_desk", 830, 690, 400),
        MakeWindow("News/c3_news_fire", 1690, 720, 420),
        MakeWindow("News/c4_news_lamp", 1270, 680, 500),
    ];
    readonly Scenery desk;

    // The nine cities.
    readonly SceneObject[] lamps = [.. masts.Select(mast => Piece("Canvas/deng2_on", mast.X, mast.Y, 360).Hide())];
    readonly Scenery dusk;

    // A house with the face of a lamp and a shutter in each window. The
    // windows light up in the order of the shutters: from the middle outwards.
    readonly SceneObject[] faces, shutters;
    readonly Scenery house;
    bool isLeaving;

    [Template("Scene/endvideo"), Sample(Chapter = "110004", After = 66)]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        return new EAendVideo();
    }

    EAendVideo()
    {
        desk = new([wallpaper, .. windows, smallLamp.Hide()]);
        var unlitLamps = masts.Select(mast => Piece("Canvas/deng2_off", mast.X, mast.Y, 360));
        dusk = new([Piece("Animation/end_dusk"), .. unlitLamps, .. lamps]) { Pan = -1 };
        var allPlaces = Enumerable.Range(0, Columns * Rows).Select(i => (Column: i % Columns, Row: i / Columns));
        var places = allPlaces.OrderBy(DistanceFromMiddle).ToArray();
        faces = [.. places.Select(place => MakeFace(place.Column, place.Row))];
        shutters = [.. places.Select(_ => MakeShutter())];
        house = new([Piece("Animation/end_windows"), .. PutIntoWindows(faces), .. PutIntoWindows(shutters)]);
        this.Fill().WithChildren(desk, dusk.Hide(), house.Hide(), black);

        IEnumerable<SceneObject> PutIntoWindows(SceneObject[] pieces) =>
            places.Zip(pieces, (place, piece) => PutIntoWindow(place.Column, place.Row, piece));
    }

    /// <summary>Makes a window with a picture, like those on the player's desk.</summary>
    static SceneObject MakeWindow(string picture, float x, float y, float width)
    {
        const float barHeight = 30;
        var image = Picture(picture, Framing.Cover);
        var frame = new Panel { Color = Theme.Panel, Border = Theme.Line, Radius = 8, Shadow = 24, TakesPointer = false };
        frame.Object.ClipChildren(cornerRadius: 8);
        return frame.Anchor(0, 1).At(x, -y, width, width * 0.62f + barHeight).WithChildren(
            Icon("close", 14, Theme.Soft).FromTopRight(10, 8),
            image.Fill(left: 1, top: barHeight, right: 1, bottom: 1));
    }

    static float DistanceFromMiddle((int Column, int Row) place) =>
        MathF.Pow(place.Column - 4, 2) + 1.4f * MathF.Pow(place.Row - 1, 2);

    /// <summary>Makes the face of a lamp that looks to the side.</summary>
    static SceneObject MakeFace(int column, int row)
    {
        SceneObject face = Picture("Animation/end_face").At(0, 0, 60, 36);
        // Varies from lamp to lamp: to the left or to the right, but never straight ahead.
        var aside = (column * 7 + row * 3) % 5 - 2;
        if (aside == 0) aside = 2;
        face.X = aside * 11;
        face.Y = -5 * ((column + row) % 3);        // not all at the same height
        face.Scale = new(0.8f, 0.94f);
        return face;
    }

    static SceneObject MakeShutter() => Block(new(0xF20B0C14)).At(0, 26, 244, 204);

    static SceneObject PutIntoWindow(int column, int row, SceneObject piece) =>
        Group("window", piece).Anchor(0, 1).At(column * ColumnWidth, -(row + 1) * RowHeight, 0, 0);

    protected override void Started()
    {
        // The following waits are timed to this music.
        gameManager.musicManager.PlayMusicLoop(Tracks.NineLamps, startsDucked: false);
        Object.Add(ClickPass.Make(skip: End));
        Run(Play());
        Delay(FilmTime, End);
    }

    Routine Play()
    {
        black.FadeTo(0, 2);
        yield return 4;
        yield return SwitchOffDesk();
        yield return desk.FadeTo(dusk, black, 1.2f);
        yield return LightCities();
        yield return dusk.FadeTo(house, black, 1.2f, HouseZoom);
        house.ZoomTo(HouseZoom, 21).With(Eases.InOutQuad);
        yield return 1;
        yield return LightHouse();
        gameManager.musicManager.Stop();
        yield return 1.5f;
        gameManager.soundManager.PlaySound("film/turn");
        foreach (var face in faces) TurnToPlayer(face);
        yield return 3;
        gameManager.soundManager.PlaySoundLoop(Sounds.CallRings);
        yield return 4;
        black.FadeTo(1, 1);     // the telephone keeps ringing
    }

    /// <summary>Lets the windows on the player's desk go dark, until only the small lamp is left.</summary>
    Routine SwitchOffDesk()
    {
        foreach (var window in windows)
        {
            gameManager.soundManager.PlaySound("film/out");
            // It collapses to a line and then to nothing, like the picture of an old television.
            window.ScaleTo(1, 0.012f, 0.16f).Then(() => window.ScaleTo(0, 0.012f, 0.14f));
            yield return 1.35f;
        }
        yield return wallpaper.FadeTo(0, 3);
        yield return 1.5f;
        gameManager.FlickerIn(smallLamp);      // it lights up by itself
        yield return 2.5f;
    }

    /// <summary>Lights the lamps of the nine cities, from the left to the right.</summary>
    Routine LightCities()
    {
        dusk.PanTo(1, 28);
        yield return 1.5f;
        foreach (var (i, lamp) in lamps.Index())
        {
            gameManager.soundManager.PlaySound($"film/lamp{i}");
            gameManager.FlickerIn(lamp);
            yield return 2.6f;
        }
        yield return 2.5f;
    }

    /// <summary>Lights the windows of the house, slowly at first, then faster and faster.</summary>
    Routine LightHouse()
    {
        foreach (var (i, shutter) in shutters.Index())
        {
            shutter.FadeTo(0, 0.15f);
            gameManager.soundManager.PlaySound("film/lit");
            yield return 1.6f / (1 + 0.45f * i);
        }
    }

    /// <summary>Turns a lamp that looks to the side towards the player.</summary>
    static void TurnToPlayer(SceneObject face)
    {
        face.MoveTo(0, 0, 0.5f).With(Eases.InOutQuad);
        face.ScaleTo(1, 0.5f);
    }

    void End()
    {
        if (isLeaving) return;
        isLeaving = true;
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, () =>
        {
            playerdata.startTime = Chapter.Current.Date;        // marks the film as seen
            gameManager.soundManager.Stop();
            Chapter.Open();
        });
    }
}
