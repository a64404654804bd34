using static Game.Theme;

namespace Game;

/// <summary>
/// The tape machine: plays a recorded conversation and writes a transcript, line by line.
/// The recording can be paused and moved. While it plays, the desk is dark and calls wait.
/// </summary>
public sealed class MailListDialog : CustomDialog
{
    internal static readonly Palette Brand = new(Ground: new(0xFF2A2833), Sheet: new(0xFF1B1A23), Line: new(0xFF4B485C),
        Ink: new(0xFFEFECF6), Soft: new(0xFFB0ABC4), Accent: new(0xFFC5A8FF));

    const float Edge = 32, DeckHeight = 176, FootHeight = 92, MaxBubbleWidth = 480;
    const float ReelSpeed = 120;        // degrees a second

    readonly string name;
    readonly Recording recording;
    readonly Playback tape;
    readonly float[] lineStarts;        // in seconds

    // The cassette.
    readonly Image[] reels = [Picture("Tools/reel"), Picture("Tools/reel")];
    readonly Text names = OneLine("", Body, new SKColor(0xFF2A2833), TextAlign.Center, font: "serif");

    // The transcript.
    readonly SceneObject chatContent = new("chatContent");
    readonly ScrollView scroll;

    // The controls.
    readonly Image playIcon;
    readonly Slider slider;
    readonly Text time = OneLine("", align: TextAlign.Right, font: "mono", brand: Brand);

    /// <summary>Black bars along the edges of the screen while the recording plays, as in a film.</summary>
    readonly ChatBak blackBars = Letterbox();

    int writtenLines;
    float shownPosition = -1;
    bool isDeskDark;
    bool hasEnded;        // the end was reached at least once

    [Sample(EachFileOf = typeof(Recording), After = 12)]
    static void Sample(string name) => Open(name);

    [Template("Dialog/mailListDialog")]
    static SceneObject Look() => new MailListDialog(WindowFile.Names(Resources.Root, typeof(Recording)).First());

    /// <summary>Builds the tape machine: a cassette, the transcript, and the controls below.</summary>
    /// <param name="name">Name of the recording's file.</param>
    MailListDialog(string name)
    {
        const float secondsWithoutSound = 2;        // for each line
        this.name = name;
        recording = Playback.Read(name);
        tape = new Playback
        {
            Clip = Playback.ClipOf(recording),
            Length = secondsWithoutSound * recording.Lines.Length,      // counts only if there is no clip
        };
        tape.Finished += () => Finished?.Invoke();
        lineStarts = FindLineStarts();
        names.SetText(() => string.Join(" · ", recording.Names.Select(text => I18N.Say(text))));

        width = 860;
        height = 740;
        chatContent.With(new LayoutGroup { Stretches = true, Spacing = 16, Top = 20, Bottom = 24, Right = 16 });
        scroll = Scroll(chatContent, brand: Brand);
        var playButton = IconButton("pause", Toggle, 60, Brand.Ink, Brand);
        playIcon = playButton.IconImage();
        slider = Slider(0, Seek, Brand);
        var transcript = new Panel { Color = Brand.Sheet, Radius = 12 };
        transcript.WithChildren(scroll.Fill(left: 20, top: 2, right: 6, bottom: 2));
        Window(this, "^recording_title", icon: "microphone", color: Brand.Ground, content:
        [
            MakeCassette().FromTop(18, 420, DeckHeight - 22),
            transcript.Fill(left: Edge, top: DeckHeight + 14, right: Edge, bottom: FootHeight),
            playButton.Name("btn_play").FromBottomLeft(Edge - 8, 16),
            slider.AlongBottom(bottom: 30, height: 32, left: Edge + 66, right: 228),
            time.FromBottomRight(Edge, 28, 178, 36),
            blackBars,
        ]);
        this.At(-240, 40);        // leaves room below for the card of a call that follows the recording
    }

    SceneObject MakeCassette()
    {
        var label = Block(new(0xFFF3EDE0), radius: 6).WithChildren(
            Block(Brand.Accent).AlongTop(top: 40, height: 6),
            names.AlongTop(top: 3, height: 36, sides: 14));
        var reelWindow = Block(Brand.Sheet, radius: 26).WithChildren(
            reels[0].At(-84, 0, 48, 48),
            reels[1].At(84, 0, 48, 48));
        var shell = new Panel { Color = Brand.Line.Mix(SKColors.Black, 0.25f), Radius = 14, Shadow = 16, TakesPointer = false };
        return shell.WithChildren(
            label.Fill(left: 18, top: 14, right: 18, bottom: 26),
            reelWindow.FromBottom(34, 240, 56));
    }

    /// <summary>In seconds; a recording without sound takes two for each line.</summary>
    public float Length => tape.Length;

    public bool IsPlaying => tape.IsPlaying;

    /// <summary>In seconds.</summary>
    public float Position => tape.Position;

    /// <summary>Plays a recording of content/recordings. If it is open, its window comes to the front and continues.</summary>
    public static MailListDialog Open(string name)
    {
        var open = Windows.Find<MailListDialog>();
        if (open?.name == name)
        {
            open.Play();        // also brings the window to the front
            return open;
        }
        open?.Close();
        return Windows.Open(new MailListDialog(name));
    }

    protected override void Started()
    {
        Object.With(tape);
        DelaysCalls = true;
    }

    protected override void AfterShowSize() => Run(PlayAfterCall());

    /// <summary>Starts to play when no call is running: one may have started while the window opened.</summary>
    Routine PlayAfterCall()
    {
        yield return Until(() => !Home.IsCallOpen);
        Play();
    }

    void Play()
    {
        Object.Parent!.ToFront();
        SetFront();
        tape.Play();
    }

    /// <summary>Shows black bars and delays calls while the recording plays.</summary>
    void DarkenDesk(bool on)
    {
        DelaysCalls = on;
        isDeskDark = on;
        if (on) blackBars.ShowCourse();
        else blackBars.HideBlack();
    }

    /// <summary>Raised at the end of the recording, and when the window is closed.</summary>
    public event Action? Finished;

    protected override void Destroyed()
    {
        if (gameManager.homeScene is not null) Finished?.Invoke();
    }

    /// <summary>Estimates when each line begins: a longer text takes longer, and there is a pause after each.</summary>
    float[] FindLineStarts()
    {
        const float pause = 0.4f;
        var lengths = recording.Lines.Select(line => (float)I18N.Say(line.Text).Length).ToArray();
        var secondsPerCharacter = (Length - pause * lengths.Length) / lengths.Sum();
        var starts = new float[lengths.Length];     // the first line begins at once
        for (var i = 1; i < starts.Length; i++)
        {
            var previousDuration = lengths[i - 1] * secondsPerCharacter;
            starts[i] = starts[i - 1] + previousDuration + pause;
        }
        return starts;
    }

    /// <summary>Pauses or continues. At the end, starts again.</summary>
    public void Toggle()
    {
        if (IsPlaying) Pause();
        else Play();
    }

    public void Pause() => tape.Pause();

    /// <summary>Moves the recording. The transcript then contains all lines up to this position.</summary>
    /// <param name="share">Position from 0 to 1.</param>
    void Seek(float share) => tape.Position = share * Length;

    /// <summary>Plays from this position. If the window is still opening, playback starts afterwards.</summary>
    /// <param name="share">Position from 0 to 1.</param>
    internal void PlayFrom(float share)
    {
        Seek(share);
        if (content.Active && Position < Length) Play();
    }

    protected override void Frame()
    {
        if (!content.Active) return;        // the window hasn't opened yet
        if (isDeskDark != IsPlaying) DarkenDesk(IsPlaying);
        // The transcript gets each line when the recording reaches it.
        while (writtenLines < lineStarts.Length && lineStarts[writtenLines] <= Position)
        {
            WriteLine(writtenLines);
            writtenLines++;
        }
        if (!hasEnded && Position >= Length) ShowEnd();
        ShowPosition();
    }

    void ShowPosition()
    {
        playIcon.Source = IsPlaying ? "Icon/pause" : "Icon/play";
        if (IsPlaying)
            foreach (var reel in reels) reel.Object.Rotation -= ReelSpeed * Clock.Delta;
        if (shownPosition == Position) return;
        shownPosition = Position;
        slider.SetSilently(Position / Length);
        time.Content = $"{Playback.FormatTime(Position)} / {Playback.FormatTime(Length)}";
    }

    // --- transcript --------------------------------------------------------------------------------------------

    /// <summary>Adds a line to the transcript. The two speakers take turns, one on each side.</summary>
    void WriteLine(int index)
    {
        var isRight = index % 2 == 1;
        var layout = new LayoutGroup { CrossAlign = isRight ? 1 : 0, Spacing = 4 };
        var row = new SceneObject("line" + index).With(layout);
        var isFirstOfSpeaker = index < 2;       // shows who speaks on which side
        if (isFirstOfSpeaker)
        {
            var speaker = OneLine(recording.Names[index], Small, Brand.Soft);
            speaker.Fit = Fit.Both;
            row.Add(speaker);
        }
        row.Add(MakeBubble(recording.Lines[index], isRight));
        chatContent.Add(row);
        row.FadeIn(0.2f);
        ScrollToNewLine();
    }

    static Panel MakeBubble(RecordedLine line, bool isRight)
    {
        var words = ClueParagraph(new Passage(line.Text, line.Clue), Brand, spacing: 1.2f);
        words.WrapAt(MaxBubbleWidth);     // as wide as its longest line, up to this width
        var bubble = new Panel { Color = isRight ? Brand.Accent.Mix(Brand.Sheet, 0.78f) : Brand.Ground, Radius = 16 };
        bubble.Object.With(new LayoutGroup { FitsAcross = true, Left = 18, Right = 18, Top = 10, Bottom = 11 });
        return bubble.WithChildren(words);
    }

    /// <summary>Scrolls to the end, but not while the player may be about to press a clue.</summary>
    void ScrollToNewLine() => scroll.ScrollToNew(isPressable: HasUntakenClue, scroll.ScrollToEnd);

    void ShowEnd()
    {
        hasEnded = true;
        UntakenCluesNotice.AddTo(chatContent, Brand);
        ScrollToNewLine();
    }
}
