using Data;
using Engine;

namespace Game;

/// <summary>A row of small lamps, one for each van. A lamp lights up when that van is harmless.</summary>
sealed class HuntLamps : Component
{
    const float Size = 24;

    readonly Dictionary<HuntVan, Image> lamps = HuntState.Plan.Vans.ToDictionary(van => van, _ => Icon("lamp", Size));
    readonly HashSet<HuntVan> shining = [];

    public HuntLamps() => this.WithChildren(Row(12, lamps.Values.Select(lamp => lamp.Object)).Fill());

    protected override void Started() => Repeat(0, 0.5f, UpdateLamps);

    void UpdateLamps()
    {
        if (HuntState.IsLampBeingPutOut) return;
        foreach (var (van, lamp) in lamps)
        {
            var isSafe = HuntState.IsSafe(van);
            lamp.Color = isSafe ? Theme.Lamp : NewZhadanDialog.Brand.Line;
            if (!isSafe) shining.Remove(van);
            else if (shining.Add(van)) lamp.Object.ScaleTo(1.5f, 0.2f).Then(() => lamp.Object.ScaleTo(1, 0.4f));
        }
    }
}
