using static Game.Theme;

namespace Game;

/// <summary>A title bar with the number of cases and the local time.</summary>
sealed class BkTitle : Component
{
    const string CrimeCount = "100";

    readonly Text timeLabel = OneLine("", Body, Soft, TextAlign.Right, font: "mono");

    [Template("Dialog/bkTitle")]
    BkTitle()
    {
        var crimes = OneLine("", Body, Ink, bold: true);
        crimes.SetText(() => I18N.Say("^text_crim") + CrimeCount);
        var wantedPersons = new Target();       // a small box with their codes
        this.At(0, 0, 900, 64).WithChildren(
            Card(shadow: 20).Fill(),
            Icon("folder", 24, Accent).FromLeft(20),
            crimes.Fill(left: 60, right: 420),
            timeLabel.Fill(left: 420, right: 24),
            wantedPersons.FromTopLeft(0, 80, 260, 0));
    }

    protected override void Frame() => timeLabel.Content = Clock.SystemTime.ToString("G");
}
