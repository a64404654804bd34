namespace Game;

/// <summary>Makes the prologue look filmed: noise, dark edges, and a short distortion at each new scene.</summary>
sealed class CameraFilters : Component
{
    const float CurtainTime = 0.55f, SettleTime = 0.7f, StartStrength = 0.4f;

    readonly TvNoise noise = new();
    readonly EdgeGlow darkEdges = new() { Color = new(0xFF020C0E) };
    readonly Glitch distortion = new() { IsTinted = false };

    public CameraFilters()
    {
        noise.Object.Alpha = 0.35f;
        this.Fill().WithChildren(
            noise.Fill(),
            darkEdges.Fill(top: Scenery.BarHeight, bottom: Scenery.BarHeight).Hide(),
            distortion.Fill(top: Scenery.BarHeight, bottom: Scenery.BarHeight).Hide());
    }

    /// <summary>Sets the effects for a new scene, behind the closed curtain. The title has none.</summary>
    public void StartScene(bool isTitle)
    {
        noise.Object.Active = false;
        distortion.Object.Active = false;
        darkEdges.Object.Active = !isTitle;
        StopRoutines();
        if (!isTitle) Run(DistortBriefly());
    }

    /// <summary>Distorts the picture when the curtain has opened, less and less.</summary>
    Routine DistortBriefly()
    {
        yield return CurtainTime;
        distortion.Object.Active = true;
        yield return Tween.Value(distortion, StartStrength, 0, SettleTime, strength => distortion.Strength = strength);
        distortion.Object.Active = false;
    }
}
