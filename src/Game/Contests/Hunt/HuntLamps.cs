namespace Game;

/// <summary>A row of small lights, one for each van. A light goes on when that van is harmless.</summary>
sealed class HuntLamps : Component
{
    const float Size = 24;

    readonly Dictionary<HuntVan, Image> lights = HuntState.Plan.Vans.ToDictionary(van => van, _ => Icon("lamp", Size));
    readonly HashSet<HuntVan> litVans = [];

    public HuntLamps() => this.WithChildren(Row(12, lights.Values.Select(light => light.Object)).Fill());

    protected override void Started() => Repeat(first: 0, every: 0.5f, UpdateLights);

    void UpdateLights()
    {
        if (HuntState.IsLampBeingPutOut) return;        // the player watches that first; the light goes on afterwards
        foreach (var (van, light) in lights)
        {
            var isSafe = HuntState.IsSafe(van);
            light.Color = isSafe ? Theme.Lamp : NewZhadanDialog.Brand.Line;
            var wasLit = litVans.Contains(van);
            if (isSafe && !wasLit) Swell(light);
            if (isSafe) litVans.Add(van); else litVans.Remove(van);
        }
    }

    /// <summary>Lets a light that has just gone on grow for a moment.</summary>
    static void Swell(SceneObject light) => light.ScaleTo(1.5f, 0.2f).Then(() => light.ScaleTo(1, 0.4f));
}
