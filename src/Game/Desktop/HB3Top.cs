using System.Globalization;
using static Game.Theme;

namespace Game;

/// <summary>The bar at the top, with the story's date and time and the button of the pause menu.</summary>
public sealed class HB3Top : Component
{
    const long Minute = 60_000;

    /// <summary>The format of letters and posts, so that dates can be compared.</summary>
    const string DateFormat = "yyyy-MM-dd";

    // Texts of the clock.
    readonly Text weekday = ClockText(Soft), date = ClockText(Soft), time = ClockText(Ink, bold: true);
    public Text crtWeek => weekday;
    public Text crtDate => date;
    public Text crtTime => time;

    internal string Weekday => weekday.Content;
    internal string Time => time.Content;

    internal HB3Top()
    {
        var pauseButton = IconButton("pause", gameManager.saveManager.ShowPausePanel, HomeScene.BarHeight - 8).Name("btn_pause");
        pauseButton.Object.With(new MenuSounds());
        var clock = Row(16, weekday, date, time, pauseButton);
        Object.With(new Panel { Color = Ground.WithAlpha(225) });
        this.Name("top").AlongTop(height: HomeScene.BarHeight).WithChildren(
            clock.FromRight(12, 0, HomeScene.BarHeight),
            Rule().AlongBottom(height: 1));
    }

    static Text ClockText(SKColor color, bool bold = false)
    {
        var text = OneLine("", Small, color, bold: bold);
        text.Fit = Fit.Both;
        return text;
    }

    /// <summary>The story's time since the case began, in milliseconds. The save calls it endTime.</summary>
    static long ElapsedTime { get => playerdata.endTime; set => playerdata.endTime = value; }

    protected override void Created() => I18N.OnLanguageChanged += Refresh;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Refresh;
    void Refresh(LanguageCode _) => Show();

    /// <summary>Starts the clock, with the sound of the computer.</summary>
    protected override void Started()
    {
        Delay(1, () => gameManager.soundManager.PlaySound(Sounds.ComputerStarts));
        Repeat(first: 0, every: 60, PassMinute);      // the first one at once: opening the desktop takes a minute of the story
    }

    /// <summary>
    /// Advances the story's clock by a minute. It stands still once the case is closed: the result shows how long the case took.
    /// </summary>
    void PassMinute()
    {
        var isCaseClosed = PendingConsequences.IsResultPending;
        if (!isCaseClosed) ElapsedTime += Minute;
        Show();
    }

    /// <summary>Advances the story's clock to this time, unless it is later already.</summary>
    internal void AdvanceTo(DateTime now)
    {
        var newTime = new DateTimeOffset(now, TimeSpan.Zero).ToUnixTimeMilliseconds();
        var newStart = newTime - ElapsedTime;       // the clock shows the start plus the elapsed time
        playerdata.startTime = Math.Max(playerdata.startTime, newStart);
        var oldDate = date.Content;
        Show();
        // The log shows only times, which would seem to run backwards on a new day without its date.
        var isNewDay = date.Content != oldDate;
        if (isNewDay) Home.logPanel.Add(date.Content);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>The story's time: when the case began, plus the time played. The player's time zone doesn't matter.</summary>
    internal static DateTime Now => DateTimeOffset.FromUnixTimeMilliseconds(playerdata.startTime + ElapsedTime).DateTime;

    /// <summary>When the case began.</summary>
    static DateTime Start => DateTimeOffset.FromUnixTimeMilliseconds(Chapter.Current.Date).DateTime;

    /// <summary>True on the day on which the case began.</summary>
    internal static bool IsFirstDay => Now.Date == Start.Date;

    /// <summary>Date on which the case began, in the format of letters.</summary>
    internal static string FirstDay => Start.ToString(DateFormat, CultureInfo.InvariantCulture);

    /// <summary>Shows the current date and time.</summary>
    void Show()
    {
        var now = Now;
        date.SetText(now.ToString(DateFormat, CultureInfo.InvariantCulture));
        time.SetText(now.ToString("HH:mm", CultureInfo.InvariantCulture));
        weekday.SetText("^week_" + now.DayOfWeek);
    }
}
