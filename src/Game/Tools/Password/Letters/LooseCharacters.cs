using Engine;

namespace Game;

/// <summary>
/// A warning sign in the corner of the password cracker and the register, which
/// appears after three failures in a row. It leads to <see cref="GameDialog"/>.
/// </summary>
sealed class LooseCharacters : Component
{
    const int FailuresBeforeSign = 3;
    const float FadeSeconds = 0.3f;

    SceneObject sign = null!, warning = null!;
    int failures;

    /// <summary>
    /// Counts the failures in a row, and shows the warning icon that leads to the game after the third. A success hides the icon.
    /// </summary>
    internal void OnMachineFinished(bool success)
    {
        failures = success ? 0 : failures + 1;
        sign.Active = failures >= FailuresBeforeSign;
    }

    /// <summary>Fades the warning out, then opens the game.</summary>
    void LeaveForGame()
    {
        warning.Interactable = false;
        warning.FadeTo(0, FadeSeconds).Then(() =>
        {
            warning.Active = false;
            (warning.Alpha, warning.Interactable) = (1, true);
            Windows.Open<GameDialog>();
        });
    }

    [Sample("Dialog/passwordDialog:warning")]
    static void Sample() => Windows.Open<PasswordDialog1>().Delay(1, () =>
    {
        var loose = Windows.Find<PasswordDialog1>()!.Object.GetBelow<LooseCharacters>().First();
        for (var i = 0; i < FailuresBeforeSign; i++) loose.OnMachineFinished(success: false);
        loose.warning.Active = true;
    });

    /// <summary>
    /// Builds the warning sign and the page that it opens over the whole window. The page says that characters
    /// are coming loose in the machine, and has the button that leads to the game. Both are hidden at first.
    /// </summary>
    internal static LooseCharacters Make(float edge, Palette brand)
    {
        var loose = new LooseCharacters();
        loose.sign = IconButton("warning", () => loose.warning.Active = true, 44, Theme.Warning, brand).Name("warningSign").FromTopRight(edge, edge).Hide();
        loose.warning = new Panel { Color = brand.Sheet.WithAlpha(225) }.Name("warning").Fill().Hide().WithChildren(
            new Panel { Color = brand.Ground, Radius = 14, Border = Theme.Warning, Shadow = 24 }.At(0, 0, 620, 316).WithChildren(
                Icon("warning", 48, Theme.Warning).FromTop(30),
                Label("^game01", Theme.Title, brand.Ink, TextAlign.Center, bold: true).AlongTop(top: 90, height: 40, sides: 30),
                Label("^game02", Theme.Body, brand.Soft, TextAlign.Top).AlongTop(top: 138, height: 70, sides: 50),
                MainButton("^game03", loose.LeaveForGame, brand: brand).Name("btn_warning").FromBottom(30, 260, 56)));
        return loose.Fill().WithChildren(loose.sign, loose.warning);
    }
}
