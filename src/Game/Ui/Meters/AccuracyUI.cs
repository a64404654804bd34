using System.Globalization;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A meter of cells that light up one after the other, with the percentage beside them.</summary>
public sealed class AccuracyUI : Component
{
    const float CellTime = 0.02f;

    Text txt_acc = null!;
    Panel[] accs = [];
    Palette brand = Desk;
    bool isgoing;

    public float currentacc { get; private set; }

    /// <summary>Runs to a percentage. While it runs, further calls are ignored.</summary>
    public void FreshAcc(float acc)
    {
        if (!isgoing) Run(Go(Math.Min(acc, 100)));
    }

    /// <summary>Shows a percentage at once.</summary>
    public void Restart(float acc)
    {
        StopRoutines();
        isgoing = false;
        currentacc = acc;
        Light(Cell(acc));
        Say(acc);
    }

    Routine Go(float to)
    {
        isgoing = true;
        var goal = Cell(to);
        for (var i = Cell(currentacc); i != goal; i += Math.Sign(goal - i))
        {
            Light(i);
            Say(i * 100f / accs.Length);
            yield return CellTime;
        }
        Light(to > currentacc ? goal + 1 : goal);
        currentacc = to;
        Say(goal * 100f / accs.Length);
        isgoing = false;
    }

    // Odd percentages count as the even ones below them.
    int Cell(float acc) => (int)((acc % 2 == 0 ? acc : acc - 1) * accs.Length / 100);

    void Light(int count)
    {
        for (var i = 0; i < accs.Length; i++) accs[i].Color = i < count ? brand.Accent : brand.Line;
    }

    void Say(float acc) => txt_acc.Content = acc.ToString("0.00", CultureInfo.InvariantCulture) + "<size=23>%</size>";

    internal static AccuracyUI Make(int cells, Palette brand)
    {
        var meter = new AccuracyUI { accs = new Panel[cells], brand = brand };
        for (var i = 0; i < cells; i++) meter.Holds((meter.accs[i] = new Panel { Radius = 2, TakesPointer = false }).At(0, 0, 6, 28));
        meter.txt_acc = Label("", Title, brand.Ink, TextAlign.Right, bold: true, wrap: false).At(0, 0, 140, 40);
        meter.Object.With(new LayoutGroup { Flow = Flow.Right, Spacing = 4, Across = 0.5f });
        meter.Object.Height = 40;
        return meter.Holds(meter.txt_acc);
    }

    protected override void Created() => Restart(0);
}

partial class Kit
{
    public static AccuracyUI CellMeter(int cells = 50, Palette? brand = null) => AccuracyUI.Make(cells, brand ?? Desk);
}
