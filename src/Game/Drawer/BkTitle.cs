using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A title bar with the number of cases and the local time.</summary>
sealed class BkTitle : Component
{
    const string CrimeCount = "100";

    readonly Text crimesLabel = OneLine("", Body, Ink, bold: true), txtTime = OneLine("", Body, Soft, TextAlign.Right, font: "mono");

    protected override void Frame() => txtTime.Content = Clock.SystemTime.ToString("G");

    [Template("Dialog/bkTitle")]
    static SceneObject Look()
    {
        var title = new BkTitle();
        title.crimesLabel.SetText(() => I18N.Say("^text_crim") + CrimeCount);
        var targetNames = new Target();
        return title.At(0, 0, 900, 64).WithChildren(
            Card(shadow: 20).Fill(),
            Icon("folder", 24, Accent).FromLeft(20),
            title.crimesLabel.Fill(left: 60, right: 420),
            title.txtTime.Fill(left: 420, right: 24),
            targetNames.FromTopLeft(0, 80, 260, 0));
    }
}
