/*
 * Builds the page of RodaZorez and keeps it in step with the song. Look creates the component
 * first, because Lyrics and Foot are instance methods that use its fields, and then hangs the
 * parts and the playback under one object. ShowPosition reads the state of the song and passes it
 * on to the icon, the record, the bar, the time and the lyrics. Input goes the other way: the play
 * button and the seek area act on the song alone, and the display follows from there.
 */
using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class RodaZorezBrowser
{
    const float HeadHeight = 96, FootHeight = 116, TrackWidth = 688, MinFill = 12, LineHeight = 54;
    const int VisibleLines = 7;
    const float TurnSpeed = 200;     // degrees a second: 33 turns a minute

    /// <summary>
    /// Internal, because the pages in Concert use the same palette.
    /// </summary>
    internal static readonly Palette Brand = new(Ground: new(0xFF15122A), Sheet: new(0xFF211C3D), Line: new(0xFF3C3564), Ink: new(0xFFFFF3E2), Soft: new(0xFFB3A9CF), Accent: new(0xFFFF8B6B));

    Image record = null!, playIcon = null!;
    Panel playedPart = null!;
    Text time = null!;
    SceneObject words = null!;
    /// <summary>
    /// Starts at a value that stands for no line, not even the -1 before the first, so the first
    /// ShowPosition colours the lyrics.
    /// </summary>
    int shownLine = -2;

    [Template("Browser/" + SiteName.RodaZorez)]
    static SceneObject Look()
    {
        // Foot places the icon, the fill and the time, so they must be set before it runs. The
        // words stay null until Lyrics has made them, and ShowPosition needs them all.
        var page = new RodaZorezBrowser
        {
            record = Picture("Browser/record"), playIcon = Icon("play", 34, Brand.OnAccent),
            playedPart = Block(Brand.Accent, 2.5f), time = OneLine("", Body, Brand.Soft, TextAlign.Right, font: "mono"),
        };
        var notice = WebNotice(Brand, "^music_alert", "^music_close", radius: 20);
        var backdrop = Block(new(0xFF2A1F4A)).Fill(top: HeadHeight, bottom: FootHeight);
        return page.Name("rodazorez").Object.With(page.song).With(new Panel { Color = Brand.Ground }).WithChildren(
            backdrop,
            Head(showNotice: () => notice.Active = true),
            page.record.At(-170, 14, 430, 430),
            Picture("Browser/sleeve", radius: 6).At(-350, 14, 440, 440),
            Paragraph("^music_song", 46, Brand.Ink, bold: true, spacing: 1.1f).Pin(0.5f, 0.5f).At(340, 226, 480, 0),
            OneLine("^music_by", Small, Brand.Soft).At(340, 170, 480, 28),
            page.Lyrics().At(340, -46, 480, LineHeight * VisibleLines),
            page.Foot(),
            notice);
    }

    /// <param name="showNotice">Called by the buttons, because the ranking and the other songs don't exist.</param>
    static SceneObject Head(Action showNotice)
    {
        var head = Group("head",
            Picture("Logo/rodazorez").FromLeft(60, 286, 78),
            QuietButton("^music_ranking", showNotice, brand: Brand).Name("btnPaihang").FromRight(220, 160, 48),
            QuietButton("^music_more", showNotice, brand: Brand).Name("btnGengduo").FromRight(64, 140, 48));
        return new Area().AlongTop(height: HeadHeight).WithChildren(head.Fill()).Object;
    }

    /// <summary>Creates the window in which the lyrics move up.</summary>
    SceneObject Lyrics()
    {
        static SceneObject SongLine(int i) =>
            Label(ThemeSong.TextKey(i), 28, Brand.Soft, wrap: false).At(0, 0, 0, LineHeight).Object;
        // ShowPosition takes child i for line i, so nothing else may be added here. It also
        // scrolls in steps of LineHeight, the height of each row.
        words = new SceneObject("words").With(new LayoutGroup { Stretches = true }).WithChildren(Enumerable.Range(0, ThemeSong.Lines).Select(SongLine));
        return new SceneObject("sheet") { ClipRadius = 0 }.WithChildren(words.FromTopLeft(0, 0, 500, 0));
    }

    /// <summary>Creates the player at the bottom: the button, the song and its progress.</summary>
    SceneObject Foot()
    {
        var face = new Panel { Color = Brand.Accent, Radius = 34 };
        var play = new Button { Face = face, Colors = [Brand.Accent, Brand.Accent.Mix(SKColors.White, 0.25f), Brand.Accent.Mix(Brand.Ground, 0.2f)] };
        play.Clicked += song.PlayOrPause;
        var playButton = new SceneObject("btnPlay").With(face).With(play).WithChildren(playIcon);
        // SeekArea measures this outer bar, not the fill: a press a quarter of the way along it
        // gives PlayFrom 0.25.
        var progressBar = Block(Brand.Line, 2.5f).WithChildren(playedPart.FromLeft(0, MinFill, 5));
        return new Panel { Color = Brand.Sheet }.AlongBottom(height: FootHeight).WithChildren(
            playButton.FromLeft(72, 68, 68),
            OneLine("^music_song", Body, Brand.Ink, bold: true).Pin(0, 0.5f).At(172, 16, 500, 34),
            SeekArea.Over(progressBar.Pin(0, 0.5f).At(172, -18, TrackWidth, 5), song.PlayFrom),
            time.Name("time").Pin(1, 0.5f).At(-72, -16, 240, 34)).Object;
    }

    void ShowPosition()
    {
        playIcon.Source = song.IsPlaying ? "Icon/pause" : "Icon/play";
        // Scaled by the time of the frame, so the speed doesn't depend on the frame rate. A paused
        // record keeps its angle.
        if (song.IsPlaying) record.Object.Rotation -= TurnSpeed * Clock.Delta;
        // The fill grows from MinFill to the whole track: 12 at the start, 12 + 676 / 2 = 350
        // halfway, 688 at the end.
        playedPart.Object.Width = MinFill + (TrackWidth - MinFill) * song.Position / song.Length;
        time.Content = $"<color=#ffffff>{FormatTime(song.Position)}</color>/{FormatTime(song.Length)}";

        var line = ThemeSong.LineAt(song.Position);
        // What follows recolours all lines and starts a movement, so it runs only when the line
        // changes.
        if (line == shownLine) return;
        shownLine = line;
        for (var i = 0; i < ThemeSong.Lines; i++)
        {
            var idle = i < line ? Brand.Soft.WithAlpha(130) : Brand.Soft;
            words.Children[i].Get<Text>()!.Color = i == line ? Brand.Accent : idle;
        }
        var topLine = Math.Clamp(line - VisibleLines / 2, 0, ThemeSong.Lines - VisibleLines);
        words.MoveYTo(topLine * LineHeight, 0.4f);
    }

    /// <summary>
    /// The cast comes before the division, so fractions are cut off and minutes are whole: 65.9
    /// becomes 65, shown as "01:05".
    /// </summary>
    static string FormatTime(float seconds) => $"{(int)seconds / 60:00}:{(int)seconds % 60:00}";
}
