using System.Globalization;
using Engine;

namespace Game;

/// <summary>The bar at the top, with the story's date and time and the button of the pause menu.</summary>
public sealed partial class HB3Top : Component
{
    const long Minute = 60_000;

    /// <summary>The story's time since the case began, in milliseconds. The save calls it endTime.</summary>
    static long ElapsedTime { get => playerdata.endTime; set => playerdata.endTime = value; }

    protected override void Created() => I18N.OnLanguageChanged += Refresh;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Refresh;
    void Refresh(LanguageCode _) => Show();

    protected override void Started()
    {
        Delay(1, () => gameManager.soundManager.PlaySound(Sounds.ComputerStarts));
        Repeat(0, 60, PassMinute);      // the first one at once: opening the desktop takes a minute of the story
    }

    void PassMinute()
    {
        // The result shows when the case was closed, however often the player quits and comes back to it.
        if (!PendingConsequences.IsResultPending) ElapsedTime += Minute;
        Show();
    }

    /// <summary>Advances the story's clock to this time, unless it is later already.</summary>
    internal void AdvanceTo(DateTime now)
    {
        var newTime = new DateTimeOffset(now, TimeSpan.Zero).ToUnixTimeMilliseconds();
        // The clock shows startTime + ElapsedTime.
        playerdata.startTime = Math.Max(playerdata.startTime, newTime - ElapsedTime);
        var oldDate = crtDate.Content;
        Show();
        // A new day starts with its date, or the times in the log would seem to run backwards.
        if (crtDate.Content != oldDate) Home.logPanel.AddLog(crtDate.Content, isadd: true);
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>
    /// The story's time: when the case began, and the time played since. It doesn't depend on the player's time zone.
    /// </summary>
    internal static DateTime Now => DateTimeOffset.FromUnixTimeMilliseconds(playerdata.startTime + ElapsedTime).DateTime;

    /// <summary>True on the day on which the case began.</summary>
    internal static bool IsFirstDay => Now.Date == DateTimeOffset.FromUnixTimeMilliseconds(Chapter.Current.Date).Date;

    /// <summary>Date on which the case began, in the format of letters.</summary>
    internal static string FirstDay =>
        DateTimeOffset.FromUnixTimeMilliseconds(Chapter.Current.Date).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <summary>Shows the current date and time.</summary>
    void Show()
    {
        var now = Now;
        // the format of letters and posts, so that dates can be compared
        crtDate.SetText(now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
        crtTime.SetText(now.ToString("HH:mm", CultureInfo.InvariantCulture));
        crtWeek.SetText("^week_" + now.DayOfWeek);
    }
}
