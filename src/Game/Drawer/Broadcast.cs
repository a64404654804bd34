using Engine;
using SkiaSharp;
using static Game.Scenery;
using static Game.Theme;

namespace Game;

/// <summary>Base of the news reports: the text runs along the bottom while the newsreader speaks. Afterwards the report can be replayed.</summary>
abstract class Broadcast : Component
{
    const float Speed = 90, StartX = 500, LineHeight = 4;

    readonly Newsreader host = new();
    readonly Text newsInfo = Label("", 36, Ink, wrap: false).Serif(), caption = OneLine("", Title, SKColors.White, TextAlign.Center, font: "serif");
    readonly Image newsImg = Picture("", Framing.Cover);
    readonly Panel loadingLine = Block(Lamp);
    readonly Panel rightBox = Card(Ground);
    readonly SceneObject ticker = Group("ticker");

    /// <summary>The buttons that appear when the report is over.</summary>
    protected readonly SceneObject endButtons = Row(16).Hide();

    /// <summary>True while the report runs.</summary>
    public bool play { get; private set; }

    protected SceneObject Build(params SceneObject[] extras)
    {
        newsInfo.Fit = Fit.Both;
        ticker.ClipRadius = 0;
        endButtons.Add(Button("^news_again", Replay, "reload").Name("play_again").At(0, 0, 260, 56));
        var captionBar = Block(Ground.WithAlpha(190)).Bottom(64).WithChildren(caption.Fill(20, 0, 20));
        var screen = Group("screen", newsImg.Fill(), captionBar).Anchor(0, 1).At(1580, -420, 808, 448);      // the place of its middle
        screen.ClipRadius = 0;
        Object.Layer = ZOrder.Result;
        return this.Fill().Object.With(new MenuSounds()).WithChildren([
            new Scenery(Piece("Animation/event4_studio"), screen, host, Piece("Animation/event4_desk")),
            ticker.Bottom(BarHeight).WithChildren(newsInfo.Pin(0, 0.5f)),
            loadingLine.Pin(0, 0).At(0, BarHeight, 0, LineHeight),
            .. extras,
            rightBox.Hide().Right(600, 40, BarHeight + 24, BarHeight + 24),
            endButtons.Pin(0.5f, 0).At(0, 24, 0, 56)]);
    }

    protected void SetNews(string title, string text, string picture)
    {
        caption.SetText(title);
        newsInfo.SetText(text);
        newsImg.Source = picture;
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
        Run(MoveLabel());
    }

    Routine MoveLabel()
    {
        newsInfo.Object.X = StartX;
        yield return 0.5f;
        Stage.Current.Arrange();        // measures the text
        var textWidth = newsInfo.Object.Width;
        var time = (textWidth + StartX) / Speed;
        newsInfo.Object.MoveXTo(-textWidth, time).With(Eases.Linear);
        loadingLine.Object.SizeTo(Object.Width, LineHeight, time).With(Eases.Linear);
        Run(AnimateHost());
        ReadingBegan(time);
        yield return time;
        EndReport();
    }

    void EndReport()
    {
        StopVideo();
        NewsEnd();
    }

    Routine AnimateHost()
    {
        while (true)
        {
            var speakingTime = host.Say(voice: null);
            yield return speakingTime;
        }
    }

    /// <summary>Stops the report and shows the buttons.</summary>
    protected void StopVideo()
    {
        play = false;
        StopRoutines();
        foreach (var moving in new[] { newsInfo.Object, loadingLine.Object }) moving.KillTweens();
        (newsInfo.Object.X, loadingLine.Object.Width) = (StartX + Object.Width, 0);        // the text is out of view
        host.StopSpeaking();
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
        if (rightBox.Object.Active) return;
        rightBox.Object.Active = true;
        var list = new SceneObject("contentPanel").With(new LayoutGroup { Stretches = true, Spacing = 14 });
        foreach (var finding in MissionResult.Findings())
        {
            list.Add(Label(finding.Title, Small, Lamp, wrap: false).At(0, 0, 0, 26));
            list.Add(Paragraph(finding.Text, Body).Name("resultitem"));
        }
        rightBox.WithChildren(list.Top(0, 28, 24, 28));
        rightBox.Object.Alpha = 0;
        rightBox.Object.FadeTo(1, 0.3f);
    }
}
