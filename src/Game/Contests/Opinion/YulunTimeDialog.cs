using Engine;
using static Game.YulunDialog;

namespace Game;

/// <summary>The panel with the clock of the game, and a lamp for each day that is left.</summary>
sealed class YulunTimeDialog : Component
{
    readonly Text txtTime = OneLine("", 40, Brand.Ink, TextAlign.Right, bold: true), txtDay = OneLine("", 18, Brand.Soft);
    readonly Panel[] dayLamps = new Panel[YulunGame.TotalDays];

    internal const float Height = 122;

    /// <summary>Called when the player wants to know how the game is won.</summary>
    public event Action? HelpClicked;

    internal static YulunTimeDialog Make()
    {
        var time = new YulunTimeDialog().Name("yulunTimeDialog");
        time.WithChildren(
            OneLine("^yulun_title", 26, Brand.Ink, bold: true, font: "serif").AlongTop(top: 18, height: 40, left: 20, right: 130),
            time.txtTime.AlongTop(top: 14, height: 44, left: 200, right: 20),
            time.txtDay.AlongTop(top: 74, height: 30, left: 20, right: 150),
            IconButton("question", () => time.HelpClicked?.Invoke(), 36, Brand.Accent, Brand).Tooltip("^yulun_ask").Name("btnHow").FromTopLeft(212, 19));
        for (var i = 0; i < YulunGame.TotalDays; i++)
        {
            var lampsToTheRight = YulunGame.TotalDays - 1 - i;
            time.dayLamps[i] = Block(Lamp, 7);
            time.WithChildren(time.dayLamps[i].FromTopRight(20 + lampsToTheRight * 18, 82, 14, 14));
        }
        return time;
    }

    /// <param name="seconds">Seconds since the midnight at which the game started.</param>
    public void ShowTime(long seconds) => txtTime.Content = TimeSpan.FromSeconds(seconds).ToString(@"hh\:mm");

    /// <summary>Shows how many days are left.</summary>
    /// <param name="turn">Number of the next turn in its day, from 1.</param>
    public void LastDay(int left, int turn)
    {
        txtDay.SetText("^yulun_label229", left.ToString(), turn.ToString());
        for (var i = 0; i < dayLamps.Length; i++) dayLamps[i].Color = i < left ? Lamp : Brand.Line;
    }
}
