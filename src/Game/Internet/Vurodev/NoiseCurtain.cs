/*
 * Covers a site's content with a surface of static that plays a timed introduction and then rises
 * off the page. Cover builds the page with the content hidden and the surface above it, and
 * Started runs StartUp, which reveals the parts in turn, shows the content and destroys the
 * surface. If the component is disabled earlier, Disabled jumps to the same end state. Noise
 * supplies the static: Frame changes a seed now and then, and Draw derives its whole pattern from
 * that seed.
 */
using static Game.Theme;
using static Game.VurodevBrowser;

namespace Game;

/// <summary>Covers a dark site with a curtain of static that rises once. After a look at another tab the site is open.</summary>
sealed class NoiseCurtain : Component
{
    readonly SceneObject content;
    readonly SceneObject surface = new SceneObject("startUP").With(new Panel { Color = Brand.Ground });
    readonly SceneObject title = Logo("vurodev");
    readonly SceneObject rules = OneLine("^forum_rules", Small, Brand.Soft, TextAlign.Center, font: "mono");
    readonly Text loading = OneLine("", Body, Brand.Accent, TextAlign.Right, font: "mono");
    readonly Text dots = OneLine("", Body, Brand.Accent, font: "mono");

    /// <summary>Fills a page with its content, covered by a curtain.</summary>
    public static SceneObject Cover(SceneObject page, SceneObject content)
    {
        var curtain = new NoiseCurtain(content);
        page.ClipChildren();      // the rising curtain doesn't cover the browser's toolbar
        return page.With(new Panel { Color = Brand.Ground }).With(curtain).WithChildren(
            content.Fill().Hide(),
            curtain.surface.Fill());
    }

    NoiseCurtain(SceneObject content)
    {
        this.content = content;
        // The default is zero, so that ScaleTo in StartUp lets the title grow from nothing.
        title.Scale = default;
        rules.Alpha = 0;
        surface.Alpha = 0;
        surface.WithChildren(
            new Noise { Flickers = true }.Fill(),
            Block(Brand.Ground.WithAlpha(205)).At(0, 0, 1180, 300),
            title.At(0, 40, 504, 144),
            rules.At(0, -70, 1100, 28),
            loading.At(-130, -200, 700, 32),
            dots.At(252, -200, 60, 32));
    }

    protected override void Started() => Run(StartUp());

    /// <summary>
    /// The waits are shorter than some of the movements, so these overlap. The title starts at 0.8
    /// s, the rules at 2.6, the loading text at 4.4 and the dots at 5.2; each of the three rounds
    /// of dots takes 0.6, so the curtain rises at 7.0 s.
    /// </summary>
    Routine StartUp()
    {
        surface.FadeTo(1, 1.2f);
        yield return 0.8f;
        title.ScaleTo(1, 1.5f);
        yield return 1.8f;
        rules.FadeTo(1, 1.5f);
        yield return 1.8f;
        loading.SetText("^anwang_label01");
        loading.Type(0.8f);
        yield return 0.8f;
        for (var i = 0; i < 3; i++)
        {
            yield return 0.1f;
            dots.SetText("...");
            dots.Type(0.5f);
            yield return 0.5f;
            dots.SetText("");
        }
        // The content must be active before the surface moves, or the rising edge would uncover an
        // empty page.
        content.Active = true;
        yield return surface.MoveYTo(1000, 1);      // up and out of the page
        surface.Destroy();
    }

    protected override void Disabled()
    {
        // StartUp may have destroyed the surface already, hence the test. The content is activated
        // in either case.
        if (surface.Alive) surface.Destroy();
        content.Active = true;
    }
}

/// <summary>Draws static, as on a screen without a signal.</summary>
sealed class Noise : Graphic
{
    const float Cell = 5, AreaPerDash = 220;
    const double FlickerInterval = 0.07;

    static readonly SKColor[] colors = [.. new byte[] { 14, 30, 52, 84 }.Select(alpha => Brand.Accent.WithAlpha(alpha))];

    double next;
    int seed;

    public bool Flickers { get; init; }

    protected override void Frame()
    {
        // Without Flickers the seed stays 0, and the static stands still.
        if (!Flickers || Clock.Now < next) return;
        next = Clock.Now + FlickerInterval;
        seed++;
        Repaint();
    }

    public override void Draw(SKCanvas canvas, SKRect rect, float alpha)
    {
        // A new generator with the same seed gives the same dashes, so a repaint for another
        // reason doesn't change the picture.
        var random = new Random(seed);
        var count = (int)(rect.Width * rect.Height / AreaPerDash);
        for (var i = 0; i < count; i++)
        {
            Brush.Color = colors[random.Next(colors.Length)].Fade(alpha);
            var column = (int)(random.NextSingle() * rect.Width / Cell);
            var row = (int)(random.NextSingle() * rect.Height / Cell);
            var x = rect.Left + column * Cell;
            var y = rect.Top + row * Cell;
            // A dash is 1 to 5 cells long, since the upper bound 6 is excluded, and is cut at the
            // right edge.
            var width = Math.Min(Cell * random.Next(1, 6), rect.Right - x);
            canvas.DrawRect(SKRect.Create(x, y, width, Cell - 2), Brush);
        }
    }
}
