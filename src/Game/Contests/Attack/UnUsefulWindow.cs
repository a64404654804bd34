using Engine;
using static Game.Theme;

namespace Game;

/// <summary>
/// A small window that opens by itself during the attack, with a friendly question or a progress bar. The player can't close it.
/// </summary>
sealed class UnUsefulWindow : Component, IClick
{
    const float ProgressSeconds = 3, RangeX = 910, RangeY = 490;

    /// <summary>Friendly colours, like the advertisement of the lamp.</summary>
    static readonly Palette lampkin = new(new(0xFFFFF4DA), new(0xFFFFFBF0), new(0xFFE8C98C), new(0xFF4A3420), new(0xFF8A6A44), new(0xFFC46A12));

    static readonly string[] questions = ["^hacker_junk1", "^hacker_junk2", "^hacker_junk3", "^hacker_junk4", "^hacker_junk5", "^hacker_junk6"];

    /// <summary>True for a window with a progress bar, false for one with a question.</summary>
    bool hasProgress;

    Text txt_content = null!;
    Meter? img_filled;
    Image? img_ok;

    protected override void Started()
    {
        Object.At((RandomSource.Shared.NextSingle() * 2 - 1) * RangeX, (RandomSource.Shared.NextSingle() * 2 - 1) * RangeY);
        if (!hasProgress) txt_content.SetText(questions[RandomSource.Shared.Next(questions.Length)]);
        Object.Scale = hasProgress ? new(1, 0) : new(0);
        Object.Alpha = 0;
        Object.ScaleTo(1, 0.15f);
        Object.FadeTo(1, 0.15f);
        if (hasProgress) Run(FillBar());
    }

    Routine FillBar()
    {
        ShowProgress(0);
        yield return 0.3f;
        yield return Tween.Value(Object, 0, 1, ProgressSeconds, ShowProgress).With(Eases.Linear);
        img_ok!.Object.ScaleTo(1, 0.2f);
    }

    void ShowProgress(float share)
    {
        img_filled!.Level = share;
        txt_content.SetText(() => $"{I18N.Say("^hacker_junk_bar")}  {(int)(100 * share)}%");
    }

    /// <summary>Answers every click with a text that there is no need to close the window.</summary>
    void IClick.Click(PointerEvent e)
    {
        Object.ToFront();
        if (!hasProgress) txt_content.SetText("^hacker_junk6");
    }

    public void HideWindow()
    {
        Object.KillTweens();
        Object.ScaleTo(1, 0, 0.15f);
        Object.FadeTo(0, 0.15f).Then(Object.Destroy);
    }

    [Template("Dialog/Hacker/usefulwindow1"), Template("Dialog/Hacker/usefulwindow2"), Template("Dialog/Hacker/usefulwindow3"), Sample(Chapter = "110003")]
    static SceneObject Look(string path)
    {
        // The first template is a question in the lamp's colours, the
        // second one in those of the desktop, the third a progress bar.
        var isDesk = path.EndsWith('2');
        var hasProgress = path.EndsWith('3');
        var brand = isDesk ? Theme.Desk : lampkin;
        var window = new UnUsefulWindow { hasProgress = hasProgress, txt_content = Label("", Title - 2, brand.Ink, TextAlign.Left, wrap: false) };
        var bar = new Panel { Color = isDesk ? Raised : brand.Line, TakesPointer = false }.AlongTop(top: 1, height: 34, sides: 1).WithChildren(Icon("close", 16, brand.Soft).FromRight(10));
        var frame = new Panel { Color = isDesk ? Theme.Panel : brand.Sheet, Border = isDesk ? Line : brand.Accent.WithAlpha(120), Radius = 8 };
        window.Object.With(frame);
        window.Object.ClipRadius = 8;
        window.WithChildren(bar);
        if (isDesk) window.WithChildren(window.txt_content.Fill(left: 32, top: 34, right: 24));
        else window.WithChildren(
            Picture("Desktop/lampkin").FromBottomLeft(22, 16, 70, 86),
            window.txt_content.Fill(left: 112, top: 34, right: 20, bottom: hasProgress ? 26 : 0));
        if (hasProgress)
        {
            window.img_filled = Meter(8, brand);
            window.img_ok = Icon("check", 26, brand.Accent);
            window.img_ok.Object.Scale = new(0);
            window.WithChildren(
                window.img_filled.AlongBottom(bottom: 26, height: 8, left: 112, right: 66),
                window.img_ok.FromBottomRight(22, 18));
        }
        return window.At(0, 0, 440, isDesk ? 130 : 156);
    }
}
