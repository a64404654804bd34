using Engine;

namespace Game;

/// <summary>A scene of the prologue: the city turns off its lights, quarter by quarter, until one window is left.</summary>
public sealed class City : PrologueCanvas
{
    SceneObject[] quarters = [];

    protected override void Started() => Run(TurnOffLights());

    Routine TurnOffLights()
    {
        yield return 1.2f;
        foreach (var quarter in quarters)
        {
            quarter.FadeTo(0, 0.5f);
            yield return 0.6f;
        }
        yield return 0.9f;
        OpenNext("Canvas02");
    }

    [Template("Canvas/Canvas01")]
    static SceneObject Look()
    {
        var city = new City { quarters = [.. Enumerable.Range(1, 4).Select(i => Scenery.Piece($"Canvas/windows-lit{i}"))] };
        return city.Fill().WithChildren(new Scenery([Scenery.Piece("Canvas/windows"), .. city.quarters, Scenery.Piece("Canvas/windows-last")]));
    }
}
