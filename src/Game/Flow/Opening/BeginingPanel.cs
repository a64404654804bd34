using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>
/// The opening for a new player: the Night Desk searches for a free line and a volunteer, while there is more and more news.
/// </summary>
public sealed class BeginingPanel : Component
{
    const string DeskNumber = "83511235", SeenPreference = "isfirstshowbeginning";

    /// <summary>Stages of the search: the status, and the share to which the bar rises within some seconds.</summary>
    static readonly (string Status, SKColor Color, float Share, float Seconds)[] stages =
        [("^begining10", Accent, 0.64f, 12), ("^begining11", Warning, 0.88f, 6), ("^begining12", Lamp, 1, 7)];

    Text statusLabel = null!, noiseLabel = null!, connectionLabel = null!;
    Meter noiseBar = null!, connectionBar = null!;
    bool isOver;

    /// <summary>True if the opening was seen to its end on this computer.</summary>
    static bool WasSeen => Preferences.Int(SeenPreference) == 1;

    protected override void Started()
    {
        playerdata.lookupnews = true;       // the opening has been seen: it doesn't begin again with this save
        gameManager.musicManager.PlayMusicLoop(Tracks.Windows, startsDucked: false);
        Run(RunStages());
        Repeat(1, 0.35f, FlickerNoiseBar);
    }

    Routine RunStages()
    {
        var reached = 0f;
        foreach (var (status, color, share, seconds) in stages)
        {
            statusLabel.Content = I18N.Say("^begining09") + I18N.Say(status);
            statusLabel.Color = color;
            connectionBar.Bar.Color = color;
            yield return Tween.Value(Object, reached, share, seconds, at => ShowShare(connectionBar, connectionLabel, "^begining14", at)).With(Eases.Linear);
            reached = share;
        }
        StopTimers(FlickerNoiseBar);
    }

    void FlickerNoiseBar()
    {
        float riseTime = 0.2f + 0.15f * RandomSource.Shared.NextSingle(), fallTime = 0.1f + 0.05f * RandomSource.Shared.NextSingle();
        void Show(float at) => ShowShare(noiseBar, noiseLabel, "^begining13", at);
        Tween.Value(Object, 0, 1, riseTime, Show).With(Eases.InBounce).Then(() => Tween.Value(Object, 1, 0, fallTime, Show).With(Eases.InBounce));
    }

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

    [Template("Scene/opening")]
    static SceneObject Look()
    {
        GameManager.EnsureLoaded();
        static Text Mono(string text, TextAlign align)
        {
            var label = Label(text, Body, Soft, align, wrap: false);
            label.Style = label.Style with { Font = "mono" };
            return label;
        }
        var panel = new BeginingPanel { statusLabel = Mono("", TextAlign.Center), noiseLabel = Mono("", TextAlign.Right), connectionLabel = Mono("", TextAlign.Left) };
        panel.noiseBar = Meter(4, color: Soft);
        panel.connectionBar = Meter(4);
        // Its text would be empty until FlickerNoiseBar begins.
        ShowShare(panel.noiseBar, panel.noiseLabel, "^begining13", 0);
        panel.statusLabel.Style = panel.statusLabel.Style with { Size = Title };
        var news = new BeginingNewsPanel { beginingPanel = panel };
        var city = Picture("Canvas/windows", Framing.Cover).Fill();
        city.Object.Alpha = 0.3f;
        return panel.Object.Fill().WithChildren(
            Scenery.FillScreen(Ground),
            city,
            Mono(I18N.Say("^begining01") + " " + DeskNumber, TextAlign.Left).At(-308, 470, 400, 32),
            panel.statusLabel.At(0, 418, 1016, 44),
            panel.connectionBar.At(0, 384, 1016, 4),
            panel.connectionLabel.At(-308, 360, 400, 32),
            panel.noiseBar.At(408, 470, 200, 4),
            panel.noiseLabel.At(192, 470, 200, 32),
            news.Look(),
            new TvNoise().Fill(),
            ClickPass.Make(skip: panel.End, anyPressSkips: WasSeen));
    }
}
