using static Game.Scenery;

namespace Game;

/// <summary>The last scene of the film of Lamp Night: a walker kicks a lantern from a jetty into the lake.</summary>
sealed class Jetty
{
    /// <summary>How far the walker's legs swing, in degrees.</summary>
    const float StrideAngle = 13;

    /// <summary>The hip, where the legs turn: its X in the drawing, and its height above the picture.</summary>
    const float HipX = 1490, HipHeight = 140;

    /// <summary>Where the lantern stands, how far it flies to the left, and the Y of the water.</summary>
    const float LanternX = 1150, ThrowDistance = 540, WaterTop = 880;

    // Of the walker, only the legs and the coat are seen.
    readonly SceneObject walker, nearLeg, farLeg;

    readonly SceneObject lantern = Part("lantern"), halo = Piece("Canvas/halo", LanternX, 700, 760);
    readonly SceneObject lightOnPier = Part("pier_glow"), lightOnWater = Part("pier_glints");
    readonly SceneObject lightOnNearBoot = Part("boot_lit"), lightOnFarBoot = Part("boot_lit");

    // What is seen when the lantern falls into the water.
    readonly SceneObject sunkenLight = Piece("Canvas/halo", LanternX - ThrowDistance, WaterTop + 40, 1000);
    readonly SceneObject rings = Piece("Animation/event5_splash_rings", LanternX - ThrowDistance, WaterTop, 520);
    readonly SceneObject drops = Piece("Animation/event5_splash_drops", LanternX - ThrowDistance, WaterTop, 520);

    public Scenery Place { get; }

    public Jetty()
    {
        nearLeg = MakeLeg(Part("boot_near"), lightOnNearBoot);
        farLeg = MakeLeg(Part("boot_far"), lightOnFarBoot);
        walker = Group("legs", farLeg, nearLeg, Part("boot_coat"));
        sunkenLight.Scale = new(1, 0.4f);
        rings.Scale = new(0.4f);
        ShowSplash(alpha: 0);

        lightOnPier.FlickerFlame(least: 0.84f, time: 1.1f);
        halo.FlickerFlame(least: 0.8f, time: 1.1f);
        Place = new(
            Part("pier"),
            MoveSideways(Part("pier_swell"), distance: 26, time: 3.1f),
            MoveSideways(lightOnWater, distance: -14, time: 2.3f),
            lightOnPier,
            sunkenLight,
            halo,
            MakeAir().AlongTop(height: WaterTop),
            rings,
            drops,
            walker.At(1300, 0, Width, Height));
    }

    static SceneObject Part(string name) => Piece("Animation/event5_" + name);

    static SceneObject MakeLeg(SceneObject boot, SceneObject lightOnBoot)
    {
        var leg = Group("leg", boot, lightOnBoot).InDrawing(Width / 2, Height / 2, Width, Height);
        return leg.WithPivot(HipX / Width, 1 + HipHeight / Height);     // the hip is above the picture
    }

    /// <summary>Makes the space above the water, with the lantern. It hides what falls below the water.</summary>
    SceneObject MakeAir()
    {
        var air = Group("air", lantern);
        air.ClipChildren();
        return air;
    }

    static SceneObject MoveSideways(SceneObject piece, float distance, float time) =>
        piece.Oscillate(piece.X, piece.X + distance, time, (o, x) => o.X = x);

    void ShowSplash(float alpha)
    {
        sunkenLight.Alpha = alpha;
        rings.Alpha = alpha;
        drops.Alpha = alpha;
    }

    /// <summary>Walks along the jetty. The legs swing at the speed of the walk, so that the feet don't slide.</summary>
    public Routine Walk(float time)
    {
        const int steps = 3;        // an odd number: then the near leg stays behind at the end, ready to kick
        const float behind = StrideAngle, inFront = -StrideAngle, upright = 0;
        walker.MoveXTo(60, time).With(Eases.Linear);
        for (var i = 0; i < steps; i++)
        {
            var (standing, swinging) = i % 2 == 0 ? (nearLeg, farLeg) : (farLeg, nearLeg);
            var isLastStep = i == steps - 1;
            var endAngle = isLastStep ? upright : inFront;
            SwingLeg(standing, behind, time / steps).With(Eases.Linear);
            SwingLeg(swinging, endAngle, time / steps).With(Eases.InOutQuad);
            yield return time / steps;
        }
    }

    static Tween SwingLeg(SceneObject leg, float to, float time) =>
        Tween.Value(leg, leg.Rotation, to, time, angle => TurnLeg(leg, angle));

    /// <summary>Turns a leg at the hip. A foot behind the walker is raised onto its toes.</summary>
    static void TurnLeg(SceneObject leg, float angle)
    {
        var heelHeight = 2 * Math.Max(0, angle);
        leg.Rotation = angle;
        leg.Y = HipHeight + heelHeight;
    }

    public Routine KickLantern()
    {
        const float farBehind = StrideAngle + 6, kick = -22, almostUpright = -3;
        yield return SwingLeg(nearLeg, farBehind, 0.15f);
        SwingLeg(nearLeg, kick, 0.3f).With(Eases.InCubic).Then(LowerLeg);
        yield return 0.22f;     // until the boot hits the lantern
        gameManager.soundManager.PlaySound(Sounds.LanternFalls);
        FadeLights();
        yield return ThrowLantern();
        SinkLantern();

        void LowerLeg() => SwingLeg(nearLeg, almostUpright, 0.8f).With(Eases.InOutQuad);
    }

    /// <summary>Lets the light fade that the lantern casts on its surroundings.</summary>
    void FadeLights()
    {
        foreach (var light in new[] { lightOnPier, lightOnWater, lightOnNearBoot, lightOnFarBoot })
        {
            light.KillTweens();
            light.FadeTo(0, 0.5f);
        }
    }

    /// <summary>Lets the lantern fly into the water in an arc.</summary>
    Routine ThrowLantern()
    {
        var endX = lantern.X - ThrowDistance;
        var startY = lantern.Y;
        lantern.MoveXTo(endX, 0.7f).With(Eases.Linear);
        halo.MoveTo(endX, -WaterTop, 0.7f).With(Eases.Linear);
        lantern.RotateTo(150, 0.9f).With(Eases.Linear);
        yield return lantern.MoveYTo(startY + 90, 0.25f).With(Eases.OutQuad);
        yield return lantern.MoveYTo(-WaterTop, 0.45f).With(Eases.InCubic);
    }

    void SinkLantern()
    {
        halo.Destroy();
        ShowSplash(alpha: 1);
        lantern.MoveYTo(-WaterTop - 260, 0.8f);
        sunkenLight.MoveYTo(sunkenLight.Y - 60, 2.4f);
        sunkenLight.FadeTo(0, 2.4f).With(Eases.InCubic);
        rings.ScaleTo(1.7f, 2.4f);
        rings.FadeTo(0, 2.4f);
        drops.ScaleTo(1.2f, 0.4f);
        drops.FadeTo(0, 0.5f).With(Eases.InCubic);
    }
}
