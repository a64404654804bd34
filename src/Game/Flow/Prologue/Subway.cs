using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>One waits on a bench. Trains pass, full of people with a light of their own; after the second he is gone, too.</summary>
public sealed class Subway : PrologueCanvas
{
    const float Length = 9.5f, Train = 3600;

    SceneObject shadow = null!, somebody = null!, caption = null!, caption2 = null!;

    protected override void Started()
    {
        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfTrains);
        Run(Trains());
        Say(caption, 1, 4);
        Say(caption2, 6, 9);
        Delay(Length, () => GoOn("Canvas04"));
    }

    /// <summary>Two seconds a train, two seconds none.</summary>
    Routine Trains()
    {
        for (var train = 1; ; train++)
        {
            shadow.Active = true;
            shadow.X = -Train / 2;
            shadow.MoveXTo(Width + Train / 2, 2).With(Eases.Linear);
            yield return 1;
            somebody.Active = train < 2;
            yield return 1;
            shadow.Active = false;
            yield return 2;
        }
    }

    [Template("Canvas/Canvas03")]
    static SceneObject Look()
    {
        var subway = new Subway
        {
            shadow = Piece("Canvas/train", 0, 560, Train), somebody = Piece("Canvas/passenger"),
            caption = Words("^prologue_subway1"), caption2 = Words("^prologue_subway2"),
        };
        return subway.Fill().Holds(
            new Scenery(Piece("Canvas/subway"), Piece("Canvas/subway_ad*", 1280, 430, 2520), subway.somebody, subway.shadow), subway.caption, subway.caption2);
    }
}
