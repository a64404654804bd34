using static Game.Scenery;

namespace Game;

/// <summary>The film after Public Calm, without words: the windows on the desk go dark, and lamps turn to the player.</summary>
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

    // A house with the face of a lamp and a shutter in each window, from the middle outwards.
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

        var places = FindWindowPlaces();
        faces = [.. places.Select(MakeFace)];
        shutters = [.. places.Select(_ => Block(new(0xF20B0C14)).At(0, 26, 244, 204))];
        var litWindows = places.Zip(faces, PutIntoWindow);
        var closedWindows = places.Zip(shutters, PutIntoWindow);
        house = new([Piece("Animation/end_windows"), .. litWindows, .. closedWindows]);
        this.Fill().WithChildren(desk, dusk.Hide(), house.Hide(), black);
    }

    /// <summary>Makes a window with a picture, like those on the player's desk.</summary>
    static SceneObject MakeWindow(string picture, float x, float y, float width)
    {
        const float barHeight = 30;
        var image = Picture(picture, Framing.Cover);
        var frame = new Panel { Color = Theme.Panel, Border = Theme.Line, Radius = 8, Shadow = 24, TakesPointer = false };
        frame.Object.ClipChildren(cornerRadius: 8);
        return frame.InDrawing(x, y, width, width * 0.62f + barHeight).WithChildren(
            Icon("close", 14, Theme.Soft).FromTopRight(10, 8),
            image.Fill(left: 1, top: barHeight, right: 1, bottom: 1));
    }

    /// <summary>Returns the places of all windows in the house, from the middle outwards.</summary>
    static (int Column, int Row)[] FindWindowPlaces()
    {
        const int middleColumn = 4, middleRow = 1;
        var places = Enumerable.Range(0, Columns * Rows).Select(i => (Column: i % Columns, Row: i / Columns));
        return [.. places.OrderBy(DistanceFromMiddle)];

        // Neighbouring rows count as a little farther apart than neighbouring columns.
        static float DistanceFromMiddle((int Column, int Row) place) =>
            MathF.Pow(place.Column - middleColumn, 2) + 1.4f * MathF.Pow(place.Row - middleRow, 2);
    }

    /// <summary>Makes the face of a lamp that looks to the side.</summary>
    static SceneObject MakeFace((int Column, int Row) place)
    {
        SceneObject face = Picture("Animation/end_face").At(0, 0, 60, 36);
        // From -2, far to the left, to 2, far to the right. It varies from lamp to lamp, but none looks straight ahead.
        var direction = (place.Column * 7 + place.Row * 3) % 5 - 2;
        if (direction == 0) direction = 2;
        face.X = direction * 11;
        face.Y = -5 * ((place.Column + place.Row) % 3);        // not all at the same height
        face.Scale = new(0.8f, 0.94f);
        return face;
    }

    /// <summary>Places a piece over the lamp's face in a window, from which its own position counts.</summary>
    static SceneObject PutIntoWindow((int Column, int Row) place, SceneObject piece) =>
        Group("window", piece).InDrawing(x: place.Column * ColumnWidth, y: (place.Row + 1) * RowHeight);

    protected override void Started()
    {
        // The following waits are timed to this music.
        gameManager.musicManager.PlayMusicLoop(Tracks.NineLamps, startsDucked: false);
        Object.Add(new ClickPass(skip: End));
        Run(Play());
        Delay(FilmTime, End);
    }

    Routine Play()
    {
        black.FadeTo(0, 2);
        yield return 4;
        yield return SwitchOffDesk();
        yield return desk.FadeToPlace(dusk, black, time: 1.2f);
        yield return LightCities();
        yield return dusk.FadeToPlace(house, black, time: 1.2f, HouseZoom);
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
            window.ScaleTo(x: 1, y: 0.012f, time: 0.16f).Then(() => window.ScaleTo(x: 0, y: 0.012f, time: 0.14f));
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
            var pause = 1.6f / (1 + 0.45f * i);
            yield return pause;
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
            Chapter.ResetClock();       // marks the film as seen
            gameManager.soundManager.Stop();
            Chapter.Open();
        });
    }
}
