using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

/// <summary>A bar at the top that tells the player something and goes away.</summary>
public sealed class Tippanel : Component
{
    const float Hidden = 120, Shown = -32;

    Text txt_tip = null!;
    SceneObject bar = null!, img_redframe = null!;

    /// <summary>Tells it above everything, in any scene.</summary>
    public static void Tell(string tip)
    {
        var lasting = Stage.Current.Lasting;
        var panel = lasting.GetBelow<Tippanel>().FirstOrDefault() ?? Templates.Create<Tippanel>(lasting);
        panel.Object.ToFront();
        panel.SetTip(tip);
    }

    /// <summary>Shows the tip for three seconds, or as long as a long one takes to read.</summary>
    public void SetTip(string tip)
    {
        SetLongTip(tip, false);
        Delay(Math.Max(3, txt_tip.Layout.Plain.Length * 0.06f), HideTip);
    }

    /// <summary>Shows the tip until it is hidden; with danger, the screen gets a red frame a second later.</summary>
    public void SetLongTip(string tip, bool isdanger)
    {
        StopTimers();          // of an earlier tip
        txt_tip.Say(tip);
        Object.Active = true;
        bar.KillTweens();
        bar.MoveYTo(Shown, 0.25f);
        if (isdanger) Delay(1, SetDanger);
    }

    public void SetDanger() => img_redframe.Active = true;

    public void HideTip()
    {
        StopTimers();
        img_redframe.Active = false;
        bar.KillTweens();
        bar.MoveYTo(Hidden, 0.25f);
    }

    [Sample(After = 1)]
    static void Sample() => Tell("^error_save_failed");

    [Template("Dialog/tippanel")]
    static SceneObject Look()
    {
        var panel = new Tippanel();
        panel.txt_tip = new Text { Fit = Fit.Both, MaxWidth = 900, Style = new() { Size = Body, Color = Ink, LineSpacing = 1.1f } };
        panel.txt_tip.Object.With(new I18NText());
        var bar = new Panel { Color = Raised.Mix(Danger, 0.12f), Radius = Corner, Border = Danger.WithAlpha(170), Shadow = 24, TakesPointer = false };
        bar.Object.With(new LayoutGroup { Flow = Flow.Right, Hugs = true, Spacing = 14, Left = 22, Right = 28, Top = 18, Bottom = 18, Across = 0.5f });
        bar.Holds(Icon("warning", 26, new SKColor(0xFFFF8B8E)), panel.txt_tip);
        panel.bar = bar.Name("bar").Pin(0.5f, 1).At(0, Hidden);
        panel.img_redframe = new Panel { Color = Clear, Border = Danger, BorderWidth = 6, TakesPointer = false }.Fill().Hide();
        return panel.Fill().Holds(panel.img_redframe, panel.bar);
    }
}
