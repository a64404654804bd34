using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game;

/// <summary>A spark at the beginning of its wire. Hovering over it shows its route, a click starts it.</summary>
sealed class ZhadanLeader : Component, IClick, IEnter, IExit
{
    const float Size = 26, ClickSize = 60;

    readonly Image glow = Picture("Tools/Servers/spark");
    readonly Panel core = new() { Radius = 17, BorderWidth = 4, TakesPointer = false };
    ZhadanGroup group = null!;

    public static ZhadanLeader Make(ZhadanGroup group, Vector2 at)
    {
        var leader = new ZhadanLeader { group = group }.Name("leader");
        leader.core.Color = SKColors.White;
        leader.core.Border = leader.glow.Color = group.Colour;
        var touch = new CollisionSensor();
        touch.Entered += group.Touch;
        leader.Object.With(touch);
        // The clickable area is larger than the spark.
        leader.WithChildren(
            new Area().At(0, 0, ClickSize, ClickSize),
            leader.glow.At(0, 0, 84, 84),
            leader.core.At(0, 0, 34, 34));
        if (group.PairIcon != "") leader.core.WithChildren(Icon(group.PairIcon, 24, new(0xFF0A1116)).At(0, 0));
        leader.ShowReady();
        return leader.At(at.X, at.Y, Size, Size);
    }

    public void Click(PointerEvent e) => group.Click();

    public void PointerEnter() => SetHovered(true);
    public void PointerExit() => SetHovered(false);

    void SetHovered(bool isOver)
    {
        if (!group.isCanClick) return;
        foreach (var wire in new[] { group, group.sameTeam })
            if (wire is { isCanClick: true }) wire.leader.core.Object.ScaleTo(isOver ? 1.25f : 1, 0.12f);
        group.ShowRoute(isOver);
    }

    /// <summary>Shows that the spark can be clicked.</summary>
    public void ShowReady()
    {
        glow.Object.KillTweens();
        (glow.Object.Scale, glow.Object.Alpha) = (new(0.8f), 1);
        core.Object.ScaleTo(1, 0.12f);
    }

    public void ShowRunning()
    {
        glow.Object.ScaleTo(1.25f, 0.15f);
        core.Object.ScaleTo(0.7f, 0.15f);
    }

    /// <summary>Shows the spark in its lamp. It can't be clicked any more, but other sparks still collide with it.</summary>
    public void ShowArrived()
    {
        core.Object.FadeTo(0, 0.15f);
        glow.Object.ScaleTo(1.6f, 0.2f);
        glow.Object.FadeTo(0.55f, 0.5f);
        Object.TakesPointer = false;
    }

    public void ShowFailed()
    {
        glow.Color = core.Color = Theme.Danger;
        core.Border = SKColors.White;
        core.Object.Alpha = 1;
        core.Object.ScaleTo(1.4f, 0.2f);
        core.Object.FadeTo(0.5f, 0.2f).Loop(backAndForth: true);
    }
}
