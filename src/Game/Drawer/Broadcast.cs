using static Game.Scenery;
using static Game.Theme;

namespace Game;

/// <summary>Base of the news reports, which can be replayed: the text runs along the bottom while a newsreader speaks.</summary>
abstract class Broadcast : Component
{
    const float PixelsPerSecond = 90, StartX = 500, LineHeight = 4;

    readonly Newsreader newsreader = new();
    readonly Text tickerText = OneLine("", 36, Ink, font: "serif");
    readonly Text caption = OneLine("", Title, SKColors.White, TextAlign.Center, font: "serif");
    readonly Image newsPicture = Picture("", Framing.Cover);
    readonly Panel progressLine = Block(Lamp);
    readonly Panel findingsPanel = Card(Ground);
    readonly SceneObject ticker = Group("ticker");

    /// <summary>The buttons that appear when the report is over.</summary>
    protected readonly SceneObject endButtons = Row(16).Hide();

    /// <summary>True while the report runs.</summary>
    public bool play { get; private set; }

    /// <summary>Builds the screen.</summary>
    /// <param name="extras">What a kind of report adds to it.</param>
    protected void Build(params SceneObject[] extras)
    {
        tickerText.Fit = Fit.Both;
        ticker.ClipChildren();
        endButtons.Add(Button("^news_again", Replay, "reload").Name("play_again").At(0, 0, 260, 56));
        Object.With(new MenuSounds());
        Object.Layer = ZOrder.Result;
        this.Fill().WithChildren(
            new Scenery(Piece("Animation/event4_studio"), MakeScreen(), newsreader, Piece("Animation/event4_desk")),
            ticker.AlongBottom(height: BarHeight).WithChildren(tickerText.Pin(0, 0.5f)),
            progressLine.FromBottomLeft(0, BarHeight, 0, LineHeight));
        this.WithChildren(extras);
        this.WithChildren(
            findingsPanel.AlongRight(right: 40, width: 600, sides: BarHeight + 24).Hide(),
            endButtons.FromBottom(24, 0, 56));
    }

    /// <summary>Makes the screen behind the newsreader, with the picture and its caption.</summary>
    SceneObject MakeScreen()
    {
        var captionBar = Block(Ground.WithAlpha(190)).WithChildren(caption.Fill(left: 20, right: 20));
        var screen = Group("screen",
            newsPicture.Fill(),
            captionBar.AlongBottom(height: 64));
        screen.ClipChildren();
        return screen.Anchor(0, 1).At(1580, -420, 808, 448);        // the place of its middle
    }

    protected void SetNews(string title, string text, string picture)
    {
        caption.SetText(title);
        tickerText.SetText(text);
        newsPicture.Source = picture;
    }

    protected override void Started()
    {
        Object.With(new Takeover { Music = Tracks.Windows, HidesDesk = true, DelaysCalls = true, PausesClocks = true });
        Begin();
    }

    /// <param name="time">Seconds until the text has run through.</param>
    protected virtual void ReadingBegan(float time) { }
    protected abstract void NewsEnd();

    void Begin()
    {
        play = true;
        Run(RunReport());
    }

    /// <summary>Moves the text along the bottom once, while the newsreader speaks.</summary>
    Routine RunReport()
    {
        tickerText.Object.X = StartX;
        yield return 0.5f;
        Stage.Current.Arrange();        // measures the text
        var textWidth = tickerText.Object.Width;
        var time = (textWidth + StartX) / PixelsPerSecond;
        tickerText.Object.MoveXTo(-textWidth, time).With(Eases.Linear);
        progressLine.Object.SizeTo(Object.Width, LineHeight, time).With(Eases.Linear);
        Run(AnimateHost());
        ReadingBegan(time);
        yield return time;
        StopVideo();
        NewsEnd();
    }

    Routine AnimateHost()
    {
        while (true)
        {
            var speakingTime = newsreader.Say(voice: null);
            yield return speakingTime;
        }
    }

    protected void StopVideo()
    {
        play = false;
        StopRoutines();
        tickerText.Object.KillTweens();
        tickerText.Object.X = StartX + Object.Width;      // out of view
        progressLine.Object.KillTweens();
        progressLine.Object.Width = 0;
        newsreader.StopSpeaking();
        endButtons.Active = true;
    }

    protected virtual void Replay()
    {
        endButtons.Active = false;
        Begin();
    }

    /// <summary>Shows what the case has revealed, unless it is shown already.</summary>
    protected void ShowFindings()
    {
        if (findingsPanel.Object.Active) return;
        findingsPanel.Object.Active = true;
        var list = new SceneObject("contentPanel").With(new LayoutGroup { Stretches = true, Spacing = 14 });
        foreach (var finding in MissionResult.Findings())
        {
            list.Add(OneLine(finding.Title, Small, Lamp).At(0, 0, 0, 26));
            list.Add(Paragraph(finding.Text, Body).Name("resultitem"));
        }
        findingsPanel.WithChildren(list.AlongTop(top: 24, height: 0, sides: 28));
        findingsPanel.Object.FadeIn(0.3f);
    }
}
