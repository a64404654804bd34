using System.Globalization;
using Engine;
using static Game.Theme;

namespace Game;

/// <summary>A meter of cells that light up one after the other, with the percentage beside it.</summary>
public sealed class AccuracyUI : Component
{
    const float SecondsPerCell = 0.02f;

    readonly Panel[] cells;
    readonly Text txt_acc;
    readonly Palette brand;
    bool isgoing;

    internal AccuracyUI(int cellCount, Palette brand)
    {
        this.brand = brand;
        cells = [.. Enumerable.Range(0, cellCount).Select(_ => new Panel { Radius = 2, TakesPointer = false })];
        txt_acc = OneLine("", Title, brand.Ink, TextAlign.Right, bold: true);
        Object.With(new LayoutGroup { Flow = Flow.Right, Spacing = 4, CrossAlign = 0.5f });
        Object.Height = 40;
        foreach (var cell in cells) this.WithChildren(cell.At(0, 0, 6, 28));
        this.WithChildren(txt_acc.At(0, 0, 140, 40));
    }

    public float currentacc { get; private set; }

    protected override void Created() => Restart(0);

    /// <summary>Animates to a percentage. Ignored while an animation runs.</summary>
    public void FreshAcc(float acc)
    {
        if (!isgoing) Run(Animate(Math.Min(acc, 100)));
    }

    /// <summary>Shows a percentage at once.</summary>
    public void Restart(float acc)
    {
        StopRoutines();
        isgoing = false;
        currentacc = acc;
        LightCells(CellsFor(acc));
        ShowPercentage(acc);
    }

    Routine Animate(float target)
    {
        isgoing = true;
        var targetCells = CellsFor(target);
        for (var i = CellsFor(currentacc); i != targetCells; i += Math.Sign(targetCells - i))
        {
            LightCells(i);
            ShowPercentage(i * 100f / cells.Length);
            yield return SecondsPerCell;
        }
        var isRising = target > currentacc;
        var begunCells = isRising ? 1 : 0;      // a rising meter also lights the cell that it has begun
        LightCells(targetCells + begunCells);
        currentacc = target;
        ShowPercentage(targetCells * 100f / cells.Length);
        isgoing = false;
    }

    int CellsFor(float acc)
    {
        var shown = acc % 2 == 0 ? acc : acc - 1;       // odd percentages count as the even ones below them
        return (int)(shown * cells.Length / 100);
    }

    void LightCells(int count)
    {
        for (var i = 0; i < cells.Length; i++) cells[i].Color = i < count ? brand.Accent : brand.Line;
    }

    void ShowPercentage(float acc) => txt_acc.Content = acc.ToString("0.00", CultureInfo.InvariantCulture) + "<size=23>%</size>";
}

partial class Kit
{
    public static AccuracyUI CellMeter(int cells = 50, Palette? brand = null) => new(cells, brand ?? Desk);
}
