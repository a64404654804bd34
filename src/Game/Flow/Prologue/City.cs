using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: the city turns off its lights, quarter by quarter, until one window is left.</summary>
public sealed class City : PrologueCanvas
{
    readonly SceneObject[] quarters = [.. Enumerable.Range(1, 4).Select(i => Piece($"Canvas/windows-lit{i}"))];

    [Template("Canvas/Canvas01")]
    City() => this.Fill().WithChildren(
        new Scenery([Piece("Canvas/windows"), .. quarters, Piece("Canvas/windows-last")]));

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
}
