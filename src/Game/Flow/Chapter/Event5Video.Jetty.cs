using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>The last scene of the film: a walker kicks a lantern from a jetty into the lake.</summary>
partial class Event5Video
{
    /// <summary>How far the walker's legs swing, in degrees.</summary>
    const float StrideAngle = 13;

    /// <summary>The hip, where the legs turn: its X in the drawing, and its height above the picture.</summary>
    const float HipX = 1490, HipHeight = 140;

    /// <summary>How far the lantern flies to the left, and the Y of the water.</summary>
    const float ThrowDistance = 540, WaterTop = 880;

    SceneObject walker = null!, nearLeg = null!, farLeg = null!, lantern = null!, halo = null!, sunkenLight = null!, rings = null!, drops = null!;

    /// <summary>Lights that go out with the lantern.</summary>
    SceneObject[] lanternLights = [];

    /// <summary>Walks along the jetty. The legs swing at the speed of the walk, so that the feet don't slide.</summary>
    Routine Walk(float time)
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

    /// <summary>Turns a leg at the hip. A foot behind the walker is raised onto its toes.</summary>
    static Tween SwingLeg(SceneObject leg, float to, float time) =>
        Tween.Value(leg, leg.Rotation, to, time, turn => (leg.Rotation, leg.Y) = (turn, HipHeight + 2 * Math.Max(0, turn)));

    Routine KickLantern()
    {
        yield return SwingLeg(nearLeg, StrideAngle + 6, 0.15f);
        SwingLeg(nearLeg, -22, 0.3f).With(Eases.InCubic).Then(() => SwingLeg(nearLeg, -3, 0.8f).With(Eases.InOutQuad));
        yield return 0.22f;
        gameManager.soundManager.PlaySound(Sounds.LanternFalls);
        foreach (var light in lanternLights)
        {
            light.KillTweens();
            light.FadeTo(0, 0.5f);
        }
        var (x, y) = (lantern.X, lantern.Y);
        lantern.MoveXTo(x - ThrowDistance, 0.7f).With(Eases.Linear);
        halo.MoveTo(x - ThrowDistance, -WaterTop, 0.7f).With(Eases.Linear);
        lantern.RotateTo(150, 0.9f).With(Eases.Linear);
        yield return lantern.MoveYTo(y + 90, 0.25f).With(Eases.OutQuad);
        yield return lantern.MoveYTo(-WaterTop, 0.45f).With(Eases.InCubic);

        // The lantern sinks, and its light fades.
        halo.Destroy();
        sunkenLight.Alpha = rings.Alpha = drops.Alpha = 1;
        lantern.MoveYTo(-WaterTop - 260, 0.8f);
        sunkenLight.MoveYTo(sunkenLight.Y - 60, 2.4f);
        sunkenLight.FadeTo(0, 2.4f).With(Eases.InCubic);
        rings.ScaleTo(1.7f, 2.4f);
        rings.FadeTo(0, 2.4f);
        drops.ScaleTo(1.2f, 0.4f);
        drops.FadeTo(0, 0.5f).With(Eases.InCubic);
    }

    Scenery MakeJetty()
    {
        const float lanternX = 1150;
        SceneObject lightOnPier = Part("pier_glow"), lightOnWater = Part("pier_glints"), lightOnNearBoot = Part("boot_lit"), lightOnFarBoot = Part("boot_lit");
        lanternLights = [lightOnPier, lightOnWater, lightOnNearBoot, lightOnFarBoot];
        lantern = Part("lantern");
        halo = Piece("Canvas/halo", lanternX, 700, 760);
        var swell = Part("pier_swell");
        swell.Oscillate(swell.X, swell.X + 26, 3.1f, (o, x) => o.X = x);
        lightOnWater.Oscillate(lightOnWater.X, lightOnWater.X - 14, 2.3f, (o, x) => o.X = x);
        FlickerFlame(lightOnPier, 0.84f, 1.1f);
        FlickerFlame(halo, 0.8f, 1.1f);

        walker = MakeWalker(lightOnNearBoot, lightOnFarBoot);
        var air = Group("air", lantern).Anchor(0, 1).At(Width / 2, -WaterTop / 2, Width, WaterTop);
        air.ClipRadius = 0;               // hides what falls below the water
        MakeSplash(lanternX - ThrowDistance);       // sunkenLight, rings and drops
        return new(Part("pier"), swell, lightOnWater, lightOnPier, sunkenLight, halo, air, rings, drops, walker);
    }

    static SceneObject Part(string name) => Piece("Animation/event5_" + name);

    /// <summary>Makes the walker, of whom only the legs and the coat are seen.</summary>
    SceneObject MakeWalker(SceneObject lightOnNearBoot, SceneObject lightOnFarBoot)
    {
        nearLeg = Leg(Part("boot_near"), lightOnNearBoot);
        farLeg = Leg(Part("boot_far"), lightOnFarBoot);
        return Group("legs", farLeg, nearLeg, Part("boot_coat")).At(1300, 0, Width, Height);

        static SceneObject Leg(params IEnumerable<SceneObject> pictures)
        {
            var leg = Group("leg", pictures).Anchor(0, 1).At(Width / 2, -Height / 2, Width, Height);
            return leg.WithPivot(HipX / Width, 1 + HipHeight / Height);     // the hip is above the picture
        }
    }

    /// <summary>Makes what is seen when the lantern falls into the water at this X. Invisible until then.</summary>
    void MakeSplash(float x)
    {
        sunkenLight = Piece("Canvas/halo", x, WaterTop + 40, 1000);
        rings = Piece("Animation/event5_splash_rings", x, WaterTop, 520);
        drops = Piece("Animation/event5_splash_drops", x, WaterTop, 520);
        sunkenLight.Scale = new(1, 0.4f);
        rings.Scale = new(0.4f);
        sunkenLight.Alpha = rings.Alpha = drops.Alpha = 0;
    }
}
