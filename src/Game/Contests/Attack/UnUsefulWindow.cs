using static Game.Theme;

namespace Game;

/// <summary>A small window that opens during the attack, with a question or a progress bar. It can't be closed.</summary>
sealed class UnUsefulWindow : Component, IClick
{
    const float Breadth = 440, ProgressSeconds = 3;

    /// <summary>Farthest place from the middle of the screen.</summary>
    static readonly Vector2 range = new(910, 490);

    /// <summary>Friendly colours, like the advertisement of the lamp.</summary>
    static readonly Palette lampkin = new(
        Ground: new(0xFFFFF4DA), Sheet: new(0xFFFFFBF0), Line: new(0xFFE8C98C),
        Ink: new(0xFF4A3420), Soft: new(0xFF8A6A44), Accent: new(0xFFC46A12));

    static readonly string[] questions =
        ["^hacker_junk1", "^hacker_junk2", "^hacker_junk3", "^hacker_junk4", "^hacker_junk5", "^hacker_junk6"];

    /// <summary>True for a window with a progress bar, false for one with a question.</summary>
    readonly bool hasProgress;

    readonly Text words;
    readonly Meter progress = Meter(8, lampkin);
    readonly SceneObject tick = Icon("check", 26, lampkin.Accent);

    /// <param name="path">The first template is a question like the lamp, the second like the desk, the third a bar.</param>
    [Template("Dialog/Hacker/usefulwindow1"), Template("Dialog/Hacker/usefulwindow2"), Template("Dialog/Hacker/usefulwindow3")]
    [Sample(Chapter = "110003")]
    UnUsefulWindow(string path)
    {
        var isDesk = path.EndsWith('2');
        hasProgress = path.EndsWith('3');
        words = OneLine("", Title - 2, isDesk ? Ink : lampkin.Ink);
        Object.ClipChildren(cornerRadius: 8);
        if (isDesk) BuildLikeDesk(); else BuildLikeLamp();
        if (hasProgress)
        {
            tick.Scale = default;     // appears when the bar is full
            this.WithChildren(
                progress.AlongBottom(bottom: 26, height: 8, left: 112, right: 66),
                tick.FromBottomRight(22, 18));
        }
    }

    void BuildLikeDesk()
    {
        Object.With(new Panel { Color = Theme.Panel, Border = Line, Radius = 8 });
        this.At(0, 0, Breadth, 130).WithChildren(
            MakeTitleBar(Raised, Soft).AlongTop(top: 1, height: 34, sides: 1),
            words.Fill(left: 32, top: 34, right: 24));
    }

    void BuildLikeLamp()
    {
        Object.With(new Panel { Color = lampkin.Sheet, Border = lampkin.Accent.WithAlpha(120), Radius = 8 });
        this.At(0, 0, Breadth, 156).WithChildren(
            MakeTitleBar(lampkin.Line, lampkin.Soft).AlongTop(top: 1, height: 34, sides: 1),
            Picture("Desktop/lampkin").FromBottomLeft(22, 16, 70, 86),
            words.Fill(left: 112, top: 34, right: 20, bottom: hasProgress ? 26 : 0));
    }

    static Panel MakeTitleBar(SKColor color, SKColor crossColor) =>
        Block(color).WithChildren(Icon("close", 16, crossColor).FromRight(10));

    protected override void Started()
    {
        // A random place. Both numbers are from -1 to 1, and 0 is the middle of the screen.
        var x = RandomSource.Shared.NextSingle() * 2 - 1;
        var y = RandomSource.Shared.NextSingle() * 2 - 1;
        Object.At(x * range.X, y * range.Y);
        if (hasProgress) Run(FillBar());
        else words.SetText(questions[RandomSource.Shared.Next(questions.Length)]);
        Object.Scale = hasProgress ? new(1, 0) : Vector2.Zero;      // a progress bar unfolds, a question grows
        Object.Alpha = 0;
        Object.ScaleTo(1, 0.15f);
        Object.FadeTo(1, 0.15f);
    }

    Routine FillBar()
    {
        ShowProgress(0);
        yield return 0.3f;
        yield return Tween.Value(Object, 0, 1, ProgressSeconds, ShowProgress).With(Eases.Linear);
        tick.ScaleTo(1, 0.2f);
    }

    void ShowProgress(float share)
    {
        progress.Level = share;
        words.SetText(() => $"{I18N.Say("^hacker_junk_bar")}  {(int)(100 * share)}%");
    }

    /// <summary>Answers every click with a text that there is no need to close the window.</summary>
    void IClick.Click(PointerEvent e)
    {
        Object.ToFront();
        if (!hasProgress) words.SetText("^hacker_junk6");
    }

    public void HideWindow()
    {
        Object.KillTweens();
        Object.ScaleTo(x: 1, y: 0, time: 0.15f);
        Object.FadeTo(0, 0.15f).Then(Object.Destroy);
    }
}
