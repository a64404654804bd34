using Data;
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class MailListDialog
{
    internal static readonly Palette Brand = new(Ground: new(0xFF2A2833), Sheet: new(0xFF1B1A23), Line: new(0xFF4B485C), Ink: new(0xFFEFECF6), Soft: new(0xFFB0ABC4), Accent: new(0xFFC5A8FF));

    const float Edge = 32, DeckHeight = 176, FootHeight = 92, MaxBubbleWidth = 480;

    ChatBak blackBars = null!;
    SceneObject chatContent = null!;
    ScrollView scroll = null!;
    Image[] reels = null!;
    Image playIcon = null!;
    Text names = null!, time = null!;
    Slider slider = null!;
    float shownPosition = -1;

    [Sample(EachFileOf = typeof(Recording), After = 12)]
    static void Sample(string name) => Open(name);

    /// <summary>Creates the tape machine: a cassette, the transcript, and the controls below.</summary>
    [Template("Dialog/mailListDialog")]
    static SceneObject Look()
    {
        var window = new MailListDialog { width = 860, height = 740, blackBars = Letterbox() };
        window.chatContent = new SceneObject("chatContent").With(new LayoutGroup { Stretches = true, Spacing = 16, Top = 20, Bottom = 24, Right = 16 });
        window.scroll = Scroll(window.chatContent, brand: Brand);
        window.reels = [Picture("Tools/reel"), Picture("Tools/reel")];
        window.names = OneLine("", Body, new SKColor(0xFF2A2833), TextAlign.Center, font: "serif");
        window.time = OneLine("", align: TextAlign.Right, font: "mono", brand: Brand);
        window.slider = Slider(0, window.Seek, Brand);
        var play = IconButton("pause", window.Toggle, 60, Brand.Ink, Brand).Name("btn_play");
        window.playIcon = play.Object.GetBelow<Image>().First();
        return Window(window, "^recording_title", icon: "microphone", color: Brand.Ground, content:
        [
            window.Cassette().FromTop(18, 420, DeckHeight - 22),
            new Panel { Color = Brand.Sheet, Radius = 12 }.Fill(left: Edge, top: DeckHeight + 14, right: Edge, bottom: FootHeight).WithChildren(window.scroll.Fill(left: 20, top: 2, right: 6, bottom: 2)),
            play.FromBottomLeft(Edge - 8, 16), window.slider.AlongBottom(bottom: 30, height: 32, left: Edge + 66, right: 228), window.time.FromBottomRight(Edge, 28, 178, 36),
            window.blackBars,       // along the edges of the screen while the recording plays, as in a film
        ]).At(-240, 40);        // leaves room below for the card of a call that follows the recording
    }

    /// <summary>Creates the cassette with its label, and a window in which the reels turn.</summary>
    Panel Cassette() =>
        new Panel { Color = Brand.Line.Mix(SKColors.Black, 0.25f), Radius = 14, Shadow = 16, TakesPointer = false }.WithChildren(
        Block(new(0xFFF3EDE0), 6).Fill(left: 18, top: 14, right: 18, bottom: 26).WithChildren(
            Block(Brand.Accent).AlongTop(top: 40, height: 6), names.AlongTop(top: 3, height: 36, sides: 14)),
        Block(Brand.Sheet, 26).FromBottom(34, 240, 56).WithChildren(
            reels[0].At(-84, 0, 48, 48), reels[1].At(84, 0, 48, 48)));

    void ShowNames() => names.SetText(() => string.Join(" · ", recording.Names.Select(text => I18N.Say(text))));

    /// <summary>Adds a line to the transcript.</summary>
    void WriteLine(int line)
    {
        var right = line % 2 == 1;
        var said = ClueParagraph(new Passage(recording.Lines[line].Text, recording.Lines[line].Clue), Brand, spacing: 1.2f);
        said.AudoWidth(MaxBubbleWidth);     // as wide as its longest line, up to this width
        var bubble = new Panel { Color = right ? Brand.Accent.Mix(Brand.Sheet, 0.78f) : Brand.Ground, Radius = 16 };
        bubble.Object.With(new LayoutGroup { FitsAcross = true, Left = 18, Right = 18, Top = 10, Bottom = 11 });
        var row = new SceneObject("line" + line).With(new LayoutGroup { CrossAlign = right ? 1 : 0, Spacing = 4 });
        if (line < 2)       // the first two lines show who speaks on which side
        {
            var name = Label(recording.Names[line], Small, Brand.Soft, wrap: false);
            name.Fit = Fit.Both;
            row.Add(name);
        }
        row.Add(bubble.WithChildren(said));
        chatContent.Add(row);
        row.Alpha = 0;
        row.FadeTo(1, 0.2f);
        ScrollToNewLine();
    }

    /// <summary>Scrolls to the end, but not while the player may be about to press a clue.</summary>
    void ScrollToNewLine() => scroll.ScrollToNew(isPressable: HasUntakenClue, scroll.ScrollToEnd);

    void ShowEnd()
    {
        hasEnded = true;
        UntakenCluesNotice.AddTo(chatContent, Brand);
        ScrollToNewLine();
    }

    void ShowPosition()
    {
        playIcon.Source = IsPlaying ? "Icon/pause" : "Icon/play";
        if (IsPlaying) foreach (var reel in reels) reel.Object.Rotation -= 120 * Clock.Delta;
        if (shownPosition == Position) return;
        shownPosition = Position;
        slider.SetSilently(Position / Length);
        time.Content = $"{Playback.FormatTime(Position)} / {Playback.FormatTime(Length)}";
    }
}
