using Data;
using Engine;
using static Game.Theme;

namespace Game;

partial class GoalItem
{
    const float BarTime = 0.3f;

    Text txt_content = null!, txt_percent = null!;
    Panel jindutiao = null!;
    SceneObject img_ok = null!, btn_tuili = null!;
    Panel img_bk = null!;
    float shown;

    internal static GoalItem Make(DATA20 goal, LastGoalDialog panel)
    {
        var item = new GoalItem { data20 = goal, panel = panel };
        item.img_bk = new Panel { Color = Accent.WithAlpha(0) };
        item.txt_content = Paragraph(goal.title, Body);
        item.txt_percent = Label("", Small, Soft, TextAlign.Right, wrap: false);
        item.img_ok = Icon("check", 22, Accent);
        var (track, bar) = Meter();
        item.jindutiao = bar;
        item.btn_tuili = Group("btn_tuili", Icon("pin", 18, Danger).Pin(0, 0.5f).At(0, 0), Label("^board_open", Small, new(0xFFFF9C9F), wrap: false).Fill(24));
        var foot = Group("foot",
            track.Pin(0, 0.5f).At(0, 0, 290, 6),
            item.txt_percent.Fill(),
            item.img_ok.Pin(1, 0.5f),
            item.btn_tuili.Pin(1, 0.5f).At(0, 0, 90, 28)).At(0, 0, 0, 28);
        item.Name("goalitem").Object.With(item.img_bk)
            .With(new LayoutGroup { Stretches = true, Spacing = 4, Left = 20, Right = 20, Top = 10, Bottom = 8 })
            .Holds(item.txt_content, foot);
        return item;
    }

    /// <summary>The bar glides, the number counts along, and the row lights up for a moment when it rises.</summary>
    void ShowPercent()
    {
        if (percent > shown && Object.ActiveInTree)
        {
            img_bk.Color = Accent.WithAlpha(46);
            img_bk.ColorTo(Accent.WithAlpha(0), 1.6f);
        }
        var (from, to) = (shown, percent);
        Tween.Value(Object, from, to, BarTime, value =>
        {
            shown = value;
            jindutiao.Object.AnchorMax = new(Math.Clamp(value / 100, 0, 1), 1);
            txt_percent.Content = $"{MathF.Round(value)}%";
        });
        txt_content.Color = IsComplete ? Ink : Ink.Mix(Soft, 0.35f);
        img_ok.Active = IsComplete;
        btn_tuili.Active = isred;
        txt_percent.Object.Active = !IsComplete && !btn_tuili.Active;
    }
}
