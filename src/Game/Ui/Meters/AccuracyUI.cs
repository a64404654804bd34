using static Game.Theme;

namespace Game;

/// <summary>A meter of cells that light up one after the other, with the percentage beside it.</summary>
public sealed class AccuracyUI : Component
{
    const float SecondsPerCell = 0.02f;

    readonly Panel[] cells;
    readonly Text percentLabel;
    readonly Palette brand;
    bool isAnimated;

    internal AccuracyUI(int cellCount, Palette brand)
    {
        this.brand = brand;
        cells = [.. Enumerable.Range(0, cellCount).Select(_ => new Panel { Radius = 2, TakesPointer = false })];
        percentLabel = OneLine("", Title, brand.Ink, TextAlign.Right, bold: true);
        Object.With(new LayoutGroup { Flow = Flow.Right, Spacing = 4, CrossAlign = 0.5f });
        Object.Height = 40;
        foreach (var cell in cells) this.WithChildren(cell.At(0, 0, 6, 28));
        this.WithChildren(percentLabel.At(0, 0, 140, 40));
    }

    public float currentacc { get; private set; }

    protected override void Created() => Restart(0);

    /// <summary>Animates to a percentage. Ignored while an animation runs.</summary>
    public void FreshAcc(float acc)
    {
        if (!isAnimated) Run(Animate(Math.Min(acc, 100)));
    }

    /// <summary>Shows a percentage at once.</summary>
    public void Restart(float acc)
    {
        StopRoutines();
        isAnimated = false;
        currentacc = acc;
        LightCells(CellsFor(acc));
        ShowPercentage(acc);
    }

    /// <summary>Lights or darkens one cell after the other, up to this percentage.</summary>
    Routine Animate(float target)
    {
        isAnimated = true;
        var targetCells = CellsFor(target);
        var litCells = CellsFor(currentacc);
        while (litCells != targetCells)
        {
            LightCells(litCells);
            ShowPercentage(litCells * 100f / cells.Length);
            yield return SecondsPerCell;
            litCells += Math.Sign(targetCells - litCells);
        }
        ShowPercentage(targetCells * 100f / cells.Length);
        var isRising = target > currentacc;
        LightCells(isRising ? targetCells + 1 : targetCells);       // a rising meter also lights the cell that it has begun
        currentacc = target;
        isAnimated = false;
    }

    int CellsFor(float acc)
    {
        var evenPercentage = acc % 2 == 0 ? acc : acc - 1;
        return (int)(evenPercentage * cells.Length / 100);
    }

    void LightCells(int count)
    {
        for (var i = 0; i < cells.Length; i++) cells[i].Color = i < count ? brand.Accent : brand.Line;
    }

    void ShowPercentage(float acc) => percentLabel.Content = FormattableString.Invariant($"{acc:0.00}<size=23>%</size>");
}

partial class Kit
{
    public static AccuracyUI CellMeter(int cells = 50, Palette? brand = null) => new(cells, brand ?? Desk);
}
