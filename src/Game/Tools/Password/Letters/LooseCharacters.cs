namespace Game;

/// <summary>A warning sign that appears after three failures in a row, and leads to <see cref="GameDialog"/>.</summary>
sealed class LooseCharacters : Component
{
    const int FailuresBeforeSign = 3;
    const float FadeSeconds = 0.3f;

    readonly SceneObject sign, warning;
    int failures;

    [Sample("Dialog/passwordDialog:warning")]
    static void Sample() => Windows.Open<PasswordDialog1>().Delay(1, () =>
    {
        var loose = Windows.Find<PasswordDialog1>()!.Object.GetBelow<LooseCharacters>().First();
        for (var i = 0; i < FailuresBeforeSign; i++) loose.OnMachineFinished(success: false);
        loose.warning.Active = true;
    });

    /// <param name="edge">Distance of the sign from the window's upper right corner.</param>
    internal LooseCharacters(float edge, Palette brand)
    {
        warning = MakeWarning(brand);
        sign = IconButton("warning", () => warning.Active = true, 44, Theme.Warning, brand).Name("warningSign").Object;
        this.WithChildren(
            sign.FromTopRight(edge, edge).Hide(),
            warning.Fill().Hide());
    }

    /// <summary>Makes the page that says that characters come loose in the machine, and leads to the game.</summary>
    SceneObject MakeWarning(Palette brand)
    {
        var title = OneLine("^game01", Theme.Title, brand.Ink, TextAlign.Center, bold: true);
        var text = Label("^game02", Theme.Body, brand.Soft, TextAlign.Top);
        var notice = new Panel { Color = brand.Ground, Radius = 14, Border = Theme.Warning, Shadow = 24 }.WithChildren(
            Icon("warning", 48, Theme.Warning).FromTop(30),
            title.AlongTop(top: 90, height: 40, sides: 30),
            text.AlongTop(top: 138, height: 70, sides: 50),
            MainButton("^game03", LeaveForGame, brand: brand).FromBottom(30, 260, 56).Name("btn_warning"));
        return new Panel { Color = brand.Sheet.WithAlpha(225) }.Name("warning").WithChildren(notice.At(0, 0, 620, 316)).Object;
    }

    /// <summary>Counts failures in a row. After the third, the sign appears that leads to the game.</summary>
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
            warning.Alpha = 1;
            warning.Interactable = true;
            Windows.Open<GameDialog>();
        });
    }
}
