using static Game.Theme;

namespace Game;

/// <summary>The opening for a new player: the Night Desk searches for a volunteer, while there is more and more news.</summary>
public sealed class BeginingPanel : Component
{
    const string DeskNumber = "83511235", SeenPreference = "isfirstshowbeginning";

    /// <summary>Stages of the search: the status, and the share to which the bar rises within some seconds.</summary>
    static readonly (string Status, SKColor Color, float Share, float Seconds)[] stages =
    [
        ("^begining10", Accent, 0.64f, 12),
        ("^begining11", Warning, 0.88f, 6),
        ("^begining12", Lamp, 1, 7),
    ];

    readonly Text statusLabel = OneLine("", Title, Soft, TextAlign.Center, font: "mono");
    readonly Text connectionLabel = OneLine("", Body, Soft, font: "mono");
    readonly Text noiseLabel = OneLine("", Body, Soft, TextAlign.Right, font: "mono");
    readonly Meter connectionBar = Meter(4), noiseBar = Meter(4, color: Soft);
    bool isOver;

    /// <summary>True if the opening was seen to its end on this computer.</summary>
    static bool WasSeen => Preferences.Int(SeenPreference) == 1;

    [Template("Scene/opening")]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        return new BeginingPanel();
    }

    BeginingPanel()
    {
        ShowNoise(0);       // otherwise its text would be empty until FlickerNoiseBar begins
        var city = Picture("Canvas/windows", Framing.Cover);
        city.Object.Alpha = 0.3f;
        this.Fill().WithChildren(
            Scenery.FillScreen(Ground),
            city.Fill(),
            MakeSearch().At(0, 415, BeginingNewsWindow.Width, 142),     // as wide as the news below
            new BeginingNewsPanel(End),
            new TvNoise().Fill(),
            new ClickPass(skip: End, anyPressSkips: WasSeen));
    }

    /// <summary>Makes the head of the screen, with the progress of the search and the noise on the line.</summary>
    SceneObject MakeSearch() => Group("search",
        OneLine($"{I18N.Say("^begining01")} {DeskNumber}", Body, Soft, font: "mono").FromTopLeft(0, 0, 400, 32),
        statusLabel.AlongTop(top: 46, height: 44),
        connectionBar.AlongTop(top: 100, height: 4),
        connectionLabel.FromTopLeft(0, 110, 400, 32),
        noiseBar.FromTopRight(0, 14, 200, 4),
        noiseLabel.FromTopRight(216, 0, 200, 32));

    protected override void Started()
    {
        playerdata.lookupnews = true;       // the opening has been seen: it doesn't begin again with this save
        gameManager.musicManager.PlayMusicLoop(Tracks.Windows, startsDucked: false);
        Run(RunStages());
        Repeat(first: 1, every: 0.35f, FlickerNoiseBar);
    }

    Routine RunStages()
    {
        var reached = 0f;
        foreach (var (status, color, share, seconds) in stages)
        {
            statusLabel.Content = I18N.Say("^begining09") + I18N.Say(status);
            statusLabel.Color = color;
            connectionBar.Bar.Color = color;
            yield return Tween.Value(Object, reached, share, seconds, ShowConnection).With(Eases.Linear);
            reached = share;
        }
        StopTimers(FlickerNoiseBar);
    }

    void FlickerNoiseBar()
    {
        var riseTime = 0.2f + 0.15f * RandomSource.Shared.NextSingle();
        var fallTime = 0.1f + 0.05f * RandomSource.Shared.NextSingle();
        Tween.Value(Object, 0, 1, riseTime, ShowNoise).With(Eases.InBounce).Then(Fall);

        void Fall() => Tween.Value(Object, 1, 0, fallTime, ShowNoise).With(Eases.InBounce);
    }

    void ShowConnection(float share) => ShowShare(connectionBar, connectionLabel, "^begining14", share);
    void ShowNoise(float share) => ShowShare(noiseBar, noiseLabel, "^begining13", share);

    static void ShowShare(Meter bar, Text label, string name, float share)
    {
        bar.Level = share;
        label.Content = $"{I18N.Say(name)}{(int)(share * 100)}%";
    }

    /// <summary>Ends the opening. The first evening begins.</summary>
    public void End()
    {
        if (isOver) return;
        isOver = true;
        Preferences.Set(SeenPreference, 1);
        gameManager.musicManager.Stop();
        gameManager.soundManager.Stop();
        gameManager.BehindCurtain(this, Chapter.Open);
    }
}
