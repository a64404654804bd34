using static Game.Theme;

namespace Game;

/// <summary>The site of RodaZorez: plays a song and shows its words in time with the music.</summary>
public sealed class RodaZorezBrowser : Component, IChosenAgain
{
    const float HeadHeight = 96, FootHeight = 116, TrackWidth = 688, TrackHeight = 5, MinFill = 12, LineHeight = 54;
    const int VisibleLines = 7;
    const float TurnSpeed = 200;     // degrees a second: 33 turns a minute

    internal static readonly Palette Brand = new(Ground: new(0xFF15122A), Sheet: new(0xFF211C3D), Line: new(0xFF3C3564),
        Ink: new(0xFFFFF3E2), Soft: new(0xFFB3A9CF), Accent: new(0xFFFF8B6B));

    readonly Playback song = Playback.OfMusic(Tracks.Song);
    readonly Image record = Picture("Browser/record");
    readonly SceneObject words = new("words");

    // The player at the bottom.
    readonly Image playIcon = Icon("play", 34, Brand.OnAccent);
    readonly Panel playedPart = Block(Brand.Accent, radius: TrackHeight / 2);
    readonly Text time = OneLine("", Body, Brand.Soft, TextAlign.Right, font: "mono");

    int shownLine = -2;     // none yet: -1 stands for the time before the first line

    [Template("Browser/" + SiteName.RodaZorez)]
    RodaZorezBrowser()
    {
        const float textX = 340, textWidth = 480;
        var notice = WebNotice(Brand, "^music_alert", "^music_close", radius: 20);
        var title = Paragraph("^music_song", 46, Brand.Ink, bold: true, spacing: 1.1f);
        Object.With(song).With(new Panel { Color = Brand.Ground });
        this.Name("rodazorez").WithChildren(
            Block(new(0xFF2A1F4A)).Fill(top: HeadHeight, bottom: FootHeight),
            MakeHead(showNotice: () => notice.Active = true).AlongTop(height: HeadHeight),
            record.At(-170, 14, 430, 430),
            Picture("Browser/sleeve", radius: 6).At(-350, 14, 440, 440),
            title.At(textX, 226, textWidth, 0),
            OneLine("^music_by", Small, Brand.Soft).At(textX, 170, textWidth, 28),
            MakeLyrics().At(textX, -46, textWidth, LineHeight * VisibleLines),
            MakeFoot().AlongBottom(height: FootHeight),
            notice);
    }

    /// <param name="showNotice">Called by the buttons, because the ranking and the other songs don't exist.</param>
    static SceneObject MakeHead(Action showNotice)
    {
        var rankingButton = QuietButton("^music_ranking", showNotice, brand: Brand);
        var head = Group("head",
            Picture("Logo/rodazorez").FromLeft(60, 286, 78),
            rankingButton.Name("btnPaihang").FromRight(220, 160, 48),
            QuietButton("^music_more", showNotice, brand: Brand).Name("btnGengduo").FromRight(64, 140, 48));
        return new Area().WithChildren(head.Fill());
    }

    /// <summary>Makes the window in which the lyrics move up.</summary>
    SceneObject MakeLyrics()
    {
        words.With(new LayoutGroup { Stretches = true });
        for (var i = 0; i < ThemeSong.Lines; i++)
            words.Add(OneLine(ThemeSong.TextKey(i), 28, Brand.Soft).At(0, 0, 0, LineHeight));
        return new SceneObject("sheet").ClipChildren().WithChildren(words.FromTopLeft(0, 0, 500, 0));
    }

    /// <summary>Makes the player at the bottom: the button, the song and its progress.</summary>
    SceneObject MakeFoot()
    {
        const float textX = 172;
        var track = Block(Brand.Line, radius: TrackHeight / 2).WithChildren(playedPart.FromLeft(0, MinFill, TrackHeight));
        return new Panel { Color = Brand.Sheet }.WithChildren(
            MakePlayButton().FromLeft(72, 68, 68),
            OneLine("^music_song", Body, Brand.Ink, bold: true).Pin(0, 0.5f).At(textX, 16, 500, 34),
            SeekArea.Over(track.Pin(0, 0.5f).At(textX, -18, TrackWidth, TrackHeight), song.PlayFrom),
            time.Name("time").Pin(1, 0.5f).At(-72, -16, 240, 34));
    }

    SceneObject MakePlayButton()
    {
        var ground = new Panel { Color = Brand.Accent, Radius = 34 };
        var hovered = Brand.Accent.Mix(SKColors.White, 0.25f);
        var pressed = Brand.Accent.Mix(Brand.Ground, 0.2f);
        var button = new Button { Face = ground, Colors = [Brand.Accent, hovered, pressed] };
        button.Clicked += song.PlayOrPause;
        return new SceneObject("btnPlay").With(ground).With(button).WithChildren(playIcon);
    }

    /// <summary>Stops the song and returns to its beginning.</summary>
    void IChosenAgain.ChosenAgain()
    {
        song.Pause();
        song.Position = 0;
    }

    protected override void Frame()
    {
        playIcon.Source = song.IsPlaying ? "Icon/pause" : "Icon/play";
        if (song.IsPlaying) record.Object.Rotation -= TurnSpeed * Clock.Delta;
        // At the beginning, the played part is already a short piece, so that it can be seen.
        playedPart.Object.Width = MinFill + (TrackWidth - MinFill) * song.Position / song.Length;
        time.Content = $"<color=#ffffff>{FormatTime(song.Position)}</color>/{FormatTime(song.Length)}";
        var line = ThemeSong.LineAt(song.Position);
        if (line != shownLine) ShowLine(line);
    }

    /// <summary>Highlights a line of the lyrics, dims those before it, and moves it to the middle.</summary>
    void ShowLine(int line)
    {
        shownLine = line;
        for (var i = 0; i < ThemeSong.Lines; i++) words.Children[i].Get<Text>()!.Color = ColorOf(i);
        // The first and the last lines can't be in the middle, because no others are above or below them.
        var topLine = Math.Clamp(line - VisibleLines / 2, 0, ThemeSong.Lines - VisibleLines);
        words.MoveYTo(topLine * LineHeight, 0.4f);

        SKColor ColorOf(int i)
        {
            if (i == line) return Brand.Accent;
            var isSung = i < line;
            return isSung ? Brand.Soft.WithAlpha(130) : Brand.Soft;
        }
    }

    /// <summary>Formats seconds as "01:05".</summary>
    static string FormatTime(float seconds) => $"{(int)seconds / 60:00}:{(int)seconds % 60:00}";
}
