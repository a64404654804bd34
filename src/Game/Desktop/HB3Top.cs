using System.Globalization;
using Engine;

namespace Game;

/// <summary>The bar along the top: date and time in the story, and the way to the pause menu.</summary>
public sealed partial class HB3Top : Component
{
    const long Minute = 60_000;

    protected override void Created() => I18N.OnLanguageChanged += Show;
    protected override void Destroyed() => I18N.OnLanguageChanged -= Show;

    protected override void Started()
    {
        Delay(1, () => gameManager.soundManager.PlaySound(Sounds.ComputerStarts));
        Repeat(0, 60, () =>
        {
            playerdata.endTime += Minute;
            Show(I18N.instance.gameLang);
        });
    }

    /// <summary>In the story it is later now. Whoever has played for so long that it is later still keeps that time.</summary>
    internal void Set(DateTime now)
    {
        playerdata.startTime = Math.Max(playerdata.startTime, new DateTimeOffset(now, TimeSpan.Zero).ToUnixTimeMilliseconds() - playerdata.endTime);
        var day = crtDate.Content;
        Show(I18N.instance.gameLang);
        if (crtDate.Content != day) gameManager.homeScene!.logPanel.AddLog(crtDate.Content, true);      // or its times would seem to run back
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>The story's clock: local time wherever the player lives.</summary>
    internal static DateTime Now => DateTimeOffset.FromUnixTimeMilliseconds(playerdata.startTime + playerdata.endTime).DateTime;

    /// <summary>The case has begun today.</summary>
    internal static bool IsFirstDay => Now.Date == DateTimeOffset.FromUnixTimeMilliseconds(Chapter.Current.Date).Date;

    /// <summary>The date on which the case began, as letters write it.</summary>
    internal static string FirstDay => DateTimeOffset.FromUnixTimeMilliseconds(Chapter.Current.Date).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    void Show(LanguageCode language)
    {
        var now = Now;
        // As letters and posts write it, to be compared with them.
        crtDate.Say(now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
        crtTime.Say(now.ToString("HH:mm", CultureInfo.InvariantCulture));
        crtWeek.Say("^week_" + now.DayOfWeek);
    }
}
