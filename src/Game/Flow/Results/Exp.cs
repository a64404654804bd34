using System.Globalization;
using static Game.Theme;

namespace Game;

/// <summary>Counts the windows that are still lit in the nine cities, while small lights rise over the roofs.</summary>
public sealed class Exp : Component
{
    /// <summary>Seconds until the animation ends. After that the screen needn't be redrawn.</summary>
    const float AnimationTime = 12;

    readonly SceneObject risingLights = Group("expImgParent");
    readonly Text number = OneLine("", Head, Lamp, font: "serif");
    int litWindowCount = 41_200;

    public Exp()
    {
        Object.With(MissionResult.MakePlate()).WithChildren(
            risingLights.FromBottomLeft(40, 92),
            number.AlongTop(top: 6, height: 50, left: 20),
            OneLine("^result_lit", Small, Ink).AlongBottom(bottom: 10, height: 28, left: 20));
    }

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
            yield return 0.18f + RandomSource.Shared.NextSingle() * 0.62f;      // from 0.18 to 0.8 seconds
            var x = RandomSource.Shared.Next(5, 70) * 3;
            SceneObject light = Block(Lamp, radius: 3).FromBottomLeft(x, 0, 7, 9);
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
            number.Content = litWindowCount.ToString("N0", CultureInfo.InvariantCulture);
            yield return 0.1f;
            litWindowCount += RandomSource.Shared.Next(5, 15);
        }
    }
}
