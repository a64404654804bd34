using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>A wall of news: three headlines to read, then more than anybody can.</summary>
public sealed class Scene04 : PrologueCanvas
{
    const float FirstWait = 0.5f, Read = 2, Hurry = 0.3f, Grow = 0.25f;
    const int Readable = 3;

    /// <summary>Where the headlines stand, in their order; the last one is in the middle.</summary>
    static readonly (float X, float Y)[] places =
        [(860, 330), (1690, 430), (1010, 660), (1660, 250), (980, 470), (1480, 800), (1600, 640), (900, 820), (1270, 190), (1280, 530)];

    SceneObject[] webInfo = [];
    Scenery wall = null!;

    protected override void Started()
    {
        wall.LookTo(0.1f, 10).With(Eases.Linear);
        Run(Browse());
        Delay(FirstWait + 4.5f * Read, () => GoOn("Canvas05"));
    }

    Routine Browse()
    {
        yield return FirstWait;
        for (var i = 0; i < webInfo.Length; i++)
        {
            yield return i < Readable ? Read : Hurry;
            var box = webInfo[i];
            (box.Active, box.Scale) = (true, new(0.2f));
            box.ScaleTo(1, Grow);
            if (i < webInfo.Length - 1) box.FadeTo(0.25f, 2.5f).After(i < Readable ? 1 : 0.3f);
        }
    }

    [Template("Canvas/Canvas04")]
    static SceneObject Look()
    {
        var scene = new Scene04 { webInfo = [.. places.Select((place, i) => Box($"^news_{i + 1:00}", place, isLast: i == places.Length - 1))] };
        scene.wall = new Scenery([Piece("Canvas/news"), .. scene.webInfo]) { Look = -0.1f };
        return scene.Fill().Holds(scene.wall);
    }

    static SceneObject Box(string headline, (float X, float Y) place, bool isLast)
    {
        var box = isLast ? Headline.Card(headline, 54, Theme.Lamp) : Headline.Card(headline, 38);
        return box.Anchor(0, 1).At(place.X, -place.Y).Hide();
    }
}
