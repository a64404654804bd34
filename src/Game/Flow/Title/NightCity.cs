namespace Game;

/// <summary>The city at night behind the title: windows light up and go dark, and a lamp burns in the nearest one.</summary>
public sealed class NightCity : Component
{
    const float Width = 2560, Height = 1080;
    const float Overscan = 1.02f;      // a little larger than the screen, so that the layers can move

    readonly SceneObject scene = new("scene");
    readonly List<(SceneObject Layer, float Shift)> layers = [];        // with how far the pointer shifts them
    readonly List<SceneObject> lights = [];
    readonly SceneObject lamp, glow;

    public bool StartsWithLamp { get; init; }

    /// <param name="showsTelephones">True for the ending in which all stay on the line: telephones glow instead of lamps.</param>
    public NightCity(bool showsTelephones = false)
    {
        AddLayer(shift: 2, "sky");
        AddLayer(shift: 5, "far");
        AddLayer(shift: 9, ["middle", .. LightsIn("middle", showsTelephones)]);
        AddLayer(shift: 16, ["near", .. LightsIn("near", showsTelephones)]);
        AddLayer(shift: 30, showsTelephones ? ["window", "telephone"] : ["window", "lamp", "glow"]);
        lamp = scene.Find("lamp") ?? new("lamp");       // the ending has none
        glow = scene.Find("glow") ?? new("glow");
        this.Fill().WithChildren(scene.At(0, 0, Width, Height));
    }

    /// <summary>Names of the pictures with the lit windows of a layer.</summary>
    static IEnumerable<string> LightsIn(string layer, bool showsTelephones)
    {
        const int lightCount = 9;       // each is a picture of its own, so that it can be switched alone
        if (showsTelephones) return [layer + "-telephones"];
        return Enumerable.Range(1, lightCount).Select(i => $"{layer}-light{i}");
    }

    /// <param name="shift">How far the pointer shifts the layer.</param>
    void AddLayer(float shift, params IEnumerable<string> pictures)
    {
        var layer = new SceneObject("layer").Fill();
        foreach (var name in pictures)
        {
            var image = Picture("Title/" + name);
            if (image.Sprite is not { } sprite) continue;
            layer.Add(image.Name(name).FromTopLeft(sprite.Offset.X, sprite.Offset.Y, sprite.Width, sprite.Height));
            if (name.Contains("light")) lights.Add(image);
        }
        layers.Add((layer, shift));
        scene.Add(layer);
    }

    protected override void Created()
    {
        lamp.Alpha = 0;
        glow.Alpha = 0;
        const float shareOfLitWindows = 0.6f;
        foreach (var light in lights)
        {
            var isLit = RandomSource.Shared.NextSingle() < shareOfLitWindows;
            light.Alpha = isLit ? 1 : 0;
        }
    }

    protected override void Started()
    {
        Frame();        // sets the final size at once, because every size has to be rendered
        if (StartsWithLamp) PulseGlow();
        foreach (var light in lights) Run(SwitchNowAndThen(light));
    }

    /// <summary>Turns the light in a window on and off, at random times.</summary>
    static Routine SwitchNowAndThen(SceneObject light)
    {
        while (true)
        {
            yield return 4 + RandomSource.Shared.NextSingle() * 26;     // from 4 to 30 seconds
            var isLit = light.Alpha >= 0.5f;
            yield return light.FadeTo(isLit ? 0 : 1, 0.4f);
        }
    }

    /// <summary>Lights the lamp with a flicker. Then its glow fills the room.</summary>
    public Routine LightLamp()
    {
        yield return lamp.FadeTo(0.7f, 0.08f);
        yield return lamp.FadeTo(0.15f, 0.12f);
        lamp.FadeTo(1, 0.25f);
        yield return glow.FadeTo(1, 1.4f);
        PulseGlow();
    }

    /// <summary>Varies the glow in steps too small to see, because each redraws half of the screen.</summary>
    void PulseGlow()
    {
        lamp.Alpha = 1;
        const int steps = 100;      // from dark to fully bright
        glow.Oscillate(from: 1, to: 0.8f, time: 3.2f, (o, alpha) => o.Alpha = MathF.Round(alpha * steps) / steps);
    }

    /// <summary>Fills the screen, and shifts the layers with the pointer, near ones more than far ones.</summary>
    protected override void Frame()
    {
        var screen = Object.Size;
        scene.Scale = new Vector2(CoverScale(screen));
        // From -1 at the left or lower edge of the screen to 1 at the right or upper one.
        var pointer = Vector2.Clamp(Stage.Current.Input.World / screen * 2, -Vector2.One, Vector2.One);
        foreach (var (layer, shift) in layers)
        {
            var target = pointer * -shift * new Vector2(1, 0.3f);       // less up and down
            var isThere = Vector2.DistanceSquared(layer.Position, target) <= 0.01f;
            if (!isThere) layer.Position = Vector2.Lerp(layer.Position, target, 0.06f);
        }
    }

    static float CoverScale(Vector2 screen) => Math.Max(screen.X / Width, screen.Y / Height) * Overscan;

    /// <summary>Renders the large pictures while a still screen shows, so that the title opens without a stall.</summary>
    public static Routine Prepare()
    {
        foreach (var name in new[] { "sky", "far", "middle", "near", "window", "lamp", "glow" })
        {
            yield return 0.15f;
            Sprite.Load("Title/" + name)?.Prepare(CoverScale(Stage.Current.Root.Size) * Stage.Current.Zoom);
        }
    }

    [Template("Title/city")]
    static SceneObject Look() => new NightCity { StartsWithLamp = true };
}
