namespace Game;

/// <summary>A spark at the beginning of its wire. Hovering over it shows its route, a click starts it.</summary>
sealed class ZhadanLeader : Component, IClick, IEnter, IExit
{
    public const float Size = 26;
    const float ClickSize = 60;

    static readonly SKColor signColor = new(0xFF0A1116);

    readonly ZhadanGroup wire;
    readonly Image glow = Picture("Tools/Servers/spark");
    readonly Panel core = new() { Color = SKColors.White, Radius = 17, BorderWidth = 4, TakesPointer = false };

    public ZhadanLeader(ZhadanGroup wire)
    {
        this.wire = wire;
        glow.Color = wire.Colour;
        core.Border = wire.Colour;
        if (wire.PairIcon != "") core.WithChildren(Icon(wire.PairIcon, 24, signColor).At(0, 0));
        var sensor = new CollisionSensor();
        sensor.Entered += wire.OnSparkTouched;
        Object.With(sensor);
        // The clickable area is larger than the spark.
        this.Name("leader").WithChildren(
            new Area().At(0, 0, ClickSize, ClickSize),
            glow.At(0, 0, 84, 84),
            core.At(0, 0, 34, 34));
        ShowReady();
    }

    public void Click(PointerEvent e) => wire.Click();

    public void PointerEnter() => SetHovered(true);
    public void PointerExit() => SetHovered(false);

    /// <summary>Enlarges the spark and its partner while the pointer is over the spark, and shows the route.</summary>
    void SetHovered(bool isOver)
    {
        if (!wire.CanStart) return;
        SetEnlarged(isOver);
        if (wire.Partner is { CanStart: true } partner) partner.Spark.SetEnlarged(isOver);
        wire.ShowRoute(isOver);
    }

    void SetEnlarged(bool isEnlarged) => core.Object.ScaleTo(isEnlarged ? 1.25f : 1, 0.12f);

    /// <summary>Shows that the spark can be clicked.</summary>
    public void ShowReady()
    {
        glow.Object.KillTweens();
        glow.Object.Scale = new(0.8f);
        glow.Object.Alpha = 1;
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
        glow.Color = Theme.Danger;
        core.Color = Theme.Danger;
        core.Border = SKColors.White;
        core.Object.Alpha = 1;
        core.Object.ScaleTo(1.4f, 0.2f);
        core.Object.FadeTo(0.5f, 0.2f).Loop(backAndForth: true);
    }
}
