using static Game.PublicCalm;

namespace Game;

/// <summary>The panel with the clock of the game, and a lamp for each day that is left.</summary>
sealed class YulunTimeDialog : Component
{
    internal const float Height = 122;

    readonly Text time = OneLine("", 40, Brand.Ink, TextAlign.Right, bold: true);
    readonly Text daysLeftText = OneLine("", 18, Brand.Soft);
    readonly Panel[] dayLamps = [.. Enumerable.Range(0, YulunGame.TotalDays).Select(_ => Block(Lamp, radius: 7))];

    /// <summary>Called when the player wants to know how the game is won.</summary>
    public event Action? HelpClicked;

    internal YulunTimeDialog()
    {
        const float lampSize = 14, lampDistance = 18;
        var title = OneLine("^yulun_title", 26, Brand.Ink, bold: true, font: "serif");
        this.Name("yulunTimeDialog").WithChildren(
            title.AlongTop(top: 18, height: 40, left: 20, right: 130),
            time.AlongTop(top: 14, height: 44, left: 200, right: 20),
            daysLeftText.AlongTop(top: 74, height: 30, left: 20, right: 150),
            HelpButton("^yulun_ask", () => HelpClicked?.Invoke()).Name("btnHow").FromTopLeft(212, 19));
        foreach (var (i, lamp) in dayLamps.Index())
        {
            var lampsToTheRight = dayLamps.Length - 1 - i;
            this.WithChildren(lamp.FromTopRight(20 + lampsToTheRight * lampDistance, 82, lampSize, lampSize));
        }
    }

    /// <param name="seconds">Seconds since the midnight at which the game started.</param>
    public void ShowTime(long seconds) => time.Content = TimeSpan.FromSeconds(seconds).ToString(@"hh\:mm");

    /// <summary>Shows how many days are left, as a number and by lit lamps.</summary>
    /// <param name="turn">Which turn of the current day comes next, from 1.</param>
    public void ShowDaysLeft(int daysLeft, int turn)
    {
        daysLeftText.SetText("^yulun_label229", daysLeft.ToString(), turn.ToString());
        foreach (var (i, lamp) in dayLamps.Index()) lamp.Color = i < daysLeft ? Lamp : Brand.Line;
    }

    public void LastDay(int left, int turn) => ShowDaysLeft(left, turn);      // old name
}
