using Engine;
using static Game.Theme;

namespace Game;

/// <summary>Counts the windows that are still lit in the nine cities, while small lights rise over the roofs.</summary>
public sealed class Exp : Component
{
    /// <summary>Seconds until the animation ends. After that the screen needn't be redrawn.</summary>
    const float AnimationTime = 12;

    readonly SceneObject risingLights = Group("expImgParent");
    readonly Text number = Label("", Head, Lamp, wrap: false).Serif();
    int litWindows = 41_200;        // number of lit windows

    public Exp() => Object.With(MissionResult.MakePlate())
        .WithChildren(
            risingLights.FromBottomLeft(40, 92),
            number.AlongTop(top: 6, height: 50, left: 20),
            Label("^result_lit", Small, Ink, wrap: false).AlongBottom(bottom: 10, height: 28, left: 20));

    protected override void Started()
    {
        Run(RaiseLights());
        Run(CountUp());
    }

    /// <summary>Lets small lights rise from random places. Each fades before it gets to the top.</summary>
    Routine RaiseLights()
    {
        var end = Clock.Now + AnimationTime;
        while (Clock.Now < end)
        {
            yield return 0.18f + RandomSource.Shared.NextSingle() * 0.62f;
            var light = new Panel { Color = Lamp, Radius = 3, TakesPointer = false }.FromBottomLeft(RandomSource.Shared.Next(5, 70) * 3, 0, 7, 9).Object;
            risingLights.Add(light);
            light.MoveYTo(100, 5);
            light.FadeTo(0, 2).After(1).Then(light.Destroy);
        }
    }

    Routine CountUp()
    {
        var end = Clock.Now + AnimationTime;
        while (Clock.Now < end)
        {
            number.Content = litWindows.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
            yield return 0.1f;
            litWindows += RandomSource.Shared.Next(5, 15);
        }
    }
}
