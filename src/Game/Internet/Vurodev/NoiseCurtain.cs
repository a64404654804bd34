using Engine;
using static Game.Theme;
using static Game.VurodevBrowser;

namespace Game;

/// <summary>
/// Covers a dark site with a curtain of static that rises once. If the
/// player selects another tab meanwhile, the site is open afterwards.
/// </summary>
sealed class NoiseCurtain : Component
{
    readonly SceneObject surface = new SceneObject("startUP").With(new Panel { Color = Brand.Ground });
    readonly SceneObject title = Logo("vurodev").At(0, 40, 504, 144).Object;
    readonly SceneObject rules = OneLine("^forum_rules", Small, Brand.Soft, TextAlign.Center, font: "mono").At(0, -70, 1100, 28).Object;
    readonly Text loading = OneLine("", Body, Brand.Accent, TextAlign.Right, font: "mono"), dots = OneLine("", Body, Brand.Accent, font: "mono");
    SceneObject content = null!;

    /// <param name="listBox">The content of the page.</param>
    public static SceneObject Cover(SceneObject page, SceneObject listBox)
    {
        var curtain = new NoiseCurtain { content = listBox.Fill().Hide() };
        curtain.title.Scale = default;
        curtain.rules.Alpha = curtain.surface.Alpha = 0;
        curtain.surface.Fill().WithChildren(
            new Noise { Flickers = true }.Fill(),
            Block(Brand.Ground.WithAlpha(205)).At(0, 0, 1180, 300),
            curtain.title,
            curtain.rules,
            curtain.loading.Pin(0.5f, 0.5f).At(-130, -200, 700, 32),
            curtain.dots.Pin(0.5f, 0.5f).At(252, -200, 60, 32));
        page.ClipRadius = 0;      // the rising curtain doesn't cover the browser's toolbar
        return page.With(new Panel { Color = Brand.Ground }).With(curtain).WithChildren(listBox, curtain.surface);
    }

    protected override void Started() => Run(StartUp());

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
        content.Active = true;
        yield return surface.MoveYTo(1000, 1);
        surface.Destroy();
    }

    protected override void Disabled()
    {
        if (surface.Alive) surface.Destroy();
        content.Active = true;
    }
}
