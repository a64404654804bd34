using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Counts the windows that are still lit in the nine cities, while small lights rise over the roofs.</summary>
public sealed class Exp : Component
{
    /// <summary>Seconds until the animation ends. After that the screen needn't be redrawn.</summary>
    const float AnimationTime = 12;

    readonly SceneObject expImgParent = Group("expImgParent");
    readonly Text attentionVal = Label("", Head, Lamp, wrap: false).Serif();
    int crtVal = 41_200;        // number of lit windows

    public Exp() => Object.With(MissionResult.MakePlate())
        .WithChildren(expImgParent.Pin(0, 0).At(40, 92), attentionVal.Top(50, 20, 6), Label("^result_lit", Small, Ink, wrap: false).Bottom(28, 20, 10));

    protected override void Started()
    {
        Run(ShowExp());
        Run(UpHotVal());
    }

    Routine ShowExp()
    {
        var end = Clock.Now + AnimationTime;
        while (Clock.Now < end)
        {
            yield return 0.18f + Random.Shared.NextSingle() * 0.62f;
            var light = new Panel { Color = Lamp, Radius = 3, TakesPointer = false }.Pin(0, 0).At(Random.Shared.Next(5, 70) * 3, 0, 7, 9).Object;
            expImgParent.Add(light);
            light.MoveYTo(100, 5);
            light.FadeTo(0, 2).After(1).Then(light.Destroy);
        }
    }

    Routine UpHotVal()
    {
        var end = Clock.Now + AnimationTime;
        while (Clock.Now < end)
        {
            attentionVal.Content = crtVal.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
            yield return 0.1f;
            crtVal += Random.Shared.Next(5, 15);
        }
    }
}
