using static Game.Theme;

namespace Game;

/// <summary>A warning in the top bar of the screen, where it covers nothing important.</summary>
public sealed class Tippanel : Component
{
    // Positions of the bar: upwards from the upper edge of the screen.
    const float HiddenY = 120, ShownY = -2;

    readonly Text txt_tip = new() { Fit = Fit.Both, MaxWidth = 1000, Style = new() { Size = Small, Color = Ink } };
    readonly SceneObject bar;
    readonly Panel img_redframe = new() { Color = Clear, Border = Danger, BorderWidth = 6, TakesPointer = false };

    [Sample(After = 1)]
    static void Sample() => Show("^error_save_failed");

    [Template("Dialog/tippanel")]
    Tippanel()
    {
        bar = MakeBar().OnClick(HideTip);
        this.Fill().WithChildren(
            img_redframe.Fill().Hide(),
            bar.FromTop(-HiddenY));
    }

    /// <summary>Makes the bar: a warning sign, the text and a cross. The bar is as wide as they are.</summary>
    SceneObject MakeBar()
    {
        var frame = new Panel { Color = Raised.Mix(Danger, 0.12f), Radius = Corner, Border = Danger.WithAlpha(170), Shadow = 24 };
        frame.Object.With(new LayoutGroup
        {
            Flow = Flow.Right, FitsAcross = true, CrossAlign = 0.5f, Spacing = 10, Left = 14, Right = 14, Top = 8, Bottom = 8,
        });
        return frame.Name("bar").WithChildren(
            Icon("warning", 22, new SKColor(0xFFFF8B8E)),
            txt_tip,
            Icon("close", 16, Soft));
    }

    static Tippanel? Current => Stage.Current.Persistent.GetBelow<Tippanel>().FirstOrDefault();

    /// <summary>Shows a warning above everything, in any scene, until the player clicks it.</summary>
    public static void Show(string tip)
    {
        var panel = Current ?? Templates.Create<Tippanel>(Stage.Current.Persistent);
        panel.Object.ToFront();
        panel.SetLongTip(tip, isdanger: false);
    }

    /// <summary>Hides this warning if it is shown, because it is no longer true.</summary>
    internal static void Dismiss(string tip)
    {
        if (Current is { } panel && panel.txt_tip.Object.Get<I18NText>()!.Key == tip) panel.HideTip();
    }

    /// <summary>Shows a text for three seconds.</summary>
    public void SetTip(string tip)
    {
        SetLongTip(tip, isdanger: false);
        Delay(3, HideTip);
    }

    /// <summary>
    /// Shows a text until it is hidden. With <paramref name="isdanger"/>, the screen gets a red frame a second later.
    /// </summary>
    public void SetLongTip(string tip, bool isdanger)
    {
        StopTimers();          // of the previous text
        txt_tip.SetText(tip);
        Object.Active = true;
        bar.KillTweens();
        bar.MoveYTo(ShownY, 0.25f);
        if (isdanger) Delay(1, SetDanger);
    }

    public void SetDanger() => img_redframe.Object.Active = true;

    public void HideTip()
    {
        StopTimers();
        img_redframe.Object.Active = false;
        bar.KillTweens();
        bar.MoveYTo(HiddenY, 0.25f);
    }
}
