using Data;
using Engine;

namespace Game;

/// <summary>A row of small lights, one for each van. A light goes on when that van is harmless.</summary>
sealed class HuntLamps : Component
{
    const float Size = 24;

    readonly Dictionary<HuntVan, Image> lights = HuntState.Plan.Vans.ToDictionary(van => van, _ => Icon("lamp", Size));
    readonly HashSet<HuntVan> shining = [];

    public HuntLamps() => this.WithChildren(Row(12, lights.Values.Select(light => light.Object)).Fill());

    protected override void Started() => Repeat(first: 0, every: 0.5f, UpdateLights);

    void UpdateLights()
    {
        if (HuntState.IsLampBeingPutOut) return;        // the light goes on when the player has seen that
        foreach (var (van, light) in lights)
        {
            var isSafe = HuntState.IsSafe(van);
            light.Color = isSafe ? Theme.Lamp : NewZhadanDialog.Brand.Line;
            if (!isSafe) shining.Remove(van);
            var isNewlySafe = isSafe && shining.Add(van);
            if (isNewlySafe) light.Object.ScaleTo(1.5f, 0.2f).Then(() => light.Object.ScaleTo(1, 0.4f));
        }
    }
}
