using static Game.Scenery;

namespace Game;

/// <summary>The credits: the view moves from the stars to the lake during the theme song. The case's result follows.</summary>
public sealed class EndPanel : Component, IKey
{
    const int RowCount = 15, HouseCount = 4;
    const float FadeTime = 0.5f;

    /// <summary>Heights in the drawing: of the sky above the wallpaper, to the first mountain, and to the shore.</summary>
    const float SkyHeight = 1500, MountainTop = 1600, ShoreTop = 2405;

    /// <summary>Where the rows begin, and the height that the mountains leave for them.</summary>
    const float RowTop = 84, RowSpace = 180;

    /// <summary>Leaves room for the moon beside the rows.</summary>
    static float MaxRowWidth => Math.Min(1500, Stage.Current.Root.Size.X * 0.8f);

    readonly SceneObject background = Group("bk"), black = FillScreen(SKColors.Black);
    readonly SceneObject lamp = Piece("Desktop/110005-lamp");       // the one in the old lighthouse
    readonly SceneObject[] houseWindows = [.. Enumerable.Range(1, HouseCount).Select(MakeHouseWindow)];
    readonly SceneObject[] rows = [.. Enumerable.Range(1, RowCount).Select(MakeRow)];
    readonly Text lyrics = OneLine("", 34, Theme.Lamp, TextAlign.Center, font: "serif");
    readonly AudioClip? song = Resources.Sound($"Music/{Tracks.SongInPlayersLanguage}");
    float songPosition;     // in seconds
    int shownLine = -1;     // index of the line of the song that is shown
    bool isLeaving;

    [Template("Dialog/endPanel"), Sample(Chapter = "110005", After = 90)]
    EndPanel()
    {
        const float overlap = 2;        // so that no gap is seen between sky and lake
        lamp.Alpha = 0;
        lyrics.Object.Alpha = 0;
        var darkWindow = Piece("Desktop/110005-asleep");      // of the machine in the lighthouse, which is off
        var lake = Group("lake", [Piece("Desktop/110005"), .. houseWindows, darkWindow, lamp]);
        background.WithChildren(
            Piece("Epilogue/night"),
            lake.FromTopLeft(0, SkyHeight - overlap, Width, Height));
        Object.Layer = ZOrder.Result;
        Object.Fill().With(new Panel { Color = SKColors.Black }).WithChildren(
            background.Pin(0, 1).At(0, 0, Width, SkyHeight + Height),
            new Snow().Fill(),
            Group("zimuObj", rows).Fill(),
            Block(SKColors.Black).AlongBottom(height: BarHeight),
            PutOnLowerBar(lyrics),
            black);
    }

    static SceneObject MakeHouseWindow(int number)
    {
        SceneObject window = Picture($"Desktop/110005-lit{number}", Framing.Stretch).Fill();
        window.Alpha = 0;
        return window;
    }

    /// <summary>Makes a row of the credits: a task in a small line, and the names below. The first row is the title.</summary>
    static SceneObject MakeRow(int number)
    {
        var isLogo = number == 1;
        var row = isLogo ? GameLogo.MakeCentered() : Label(MakeCredits(number), 42, align: TextAlign.Top).Serif();
        row.Name("label").FromTop(RowTop, MaxRowWidth, 260);
        row.Alpha = 0;
        return row;
    }

    /// <summary>Returns the words of a row, with smaller lines for the tasks.</summary>
    static string MakeCredits(int number)
    {
        var lines = I18N.Say($"^credits{number:00}", playerdata.nickname).Split('\n');
        if (lines.Length == 1) return lines[0];
        // Every first line of two is a task, the second one the name.
        for (var task = 0; task < lines.Length; task += 2)
            lines[task] = $"<size=32><color=#f2b84b>{lines[task]}</color></size>";
        return string.Join('\n', lines);
    }

    protected override void Started()
    {
        var music = Tracks.SongInPlayersLanguage;
        Object.With(new Takeover { Music = music, DelaysCalls = true, PausesClocks = true, LocksDock = true });
        Object.Add(new ClickPass(skip: End));
        Run(PreparePictures(background, DrawingScale));
        Run(ShowCredits());
    }

    /// <summary>Blocks keys from everything behind the credits.</summary>
    bool IKey.Takes(Key key) => true;

    /// <summary>Shows the credits row by row. With every third row a window lights up in the houses at the lake.</summary>
    Routine ShowCredits()
    {
        black.FadeTo(0, 2);
        yield return 2;
        foreach (var (i, row) in rows.Index())
        {
            yield return 1;
            const int rowsPerHouse = 3;
            var house = i / rowsPerHouse;
            var isLastRowOfHouse = i % rowsPerHouse == rowsPerHouse - 1;
            if (isLastRowOfHouse && house < HouseCount) houseWindows[house].FadeTo(1, 3);
            yield return row.FadeTo(1, FadeTime);
            yield return 4;
            var isLast = i == RowCount - 1;
            if (!isLast) yield return row.FadeTo(0, FadeTime);
        }
    }

    // --- the song ----------------------------------------------------------------------------------------------

    /// <summary>Follows the song: scrolls with it, shows the line that is sung, and ends when it ends.</summary>
    protected override void Frame()
    {
        ScrollWithSong();
        var music = gameManager.musicManager.audiosource;
        if (isLeaving || music.Clip is null || music.Clip != song) return;
        var hasRestarted = music.Position < songPosition;
        var isOver = hasRestarted || music.Position > song.Length - FadeTime;
        if (isOver)
        {
            End();
            return;
        }
        songPosition = music.Position;
        var line = ThemeSong.LineAt(songPosition);
        if (line != shownLine) ShowLine(line);
    }

    /// <summary>Size of the drawing on this screen: it is always as wide as the screen.</summary>
    float DrawingScale => Object.Width / Width;

    /// <summary>Scrolls the background down with the song, until its last line begins.</summary>
    void ScrollWithSong()
    {
        var scale = DrawingScale;
        background.Scale = new(scale);
        // At the end the shore is just above the bar, unless the mountains would touch the names then.
        var visibleHeight = Object.Height - BarHeight;
        var distanceToShore = ShoreTop * scale - visibleHeight;
        var distanceToMountains = MountainTop * scale - RowSpace;
        var scrollDistance = Math.Clamp(distanceToShore, 0, distanceToMountains);
        var lastLineStart = ThemeSong.StartOf(ThemeSong.Lines - 1);
        background.Y = scrollDistance * MathF.Min(1, songPosition / lastLineStart);
    }

    void ShowLine(int line)
    {
        shownLine = line;
        Run(ShowLyrics(ThemeSong.TextKey(line)));
        if (line == ThemeSong.Lines - 1) gameManager.FlickerIn(lamp);
    }

    Routine ShowLyrics(string key)
    {
        yield return lyrics.Object.FadeTo(0, FadeTime / 2);
        lyrics.SetText(key);
        lyrics.Object.FadeTo(1, FadeTime / 2);
    }

    /// <summary>Ends the credits and opens the result of the case.</summary>
    void End()
    {
        if (isLeaving) return;
        isLeaving = true;
        gameManager.musicManager.Stop();
        gameManager.BehindCurtain(this, () =>
        {
            Object.Destroy();
            Consequences.Do("result");
        });
    }
}
