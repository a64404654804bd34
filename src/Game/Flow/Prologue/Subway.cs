using Engine;
using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: a man waits on a bench while trains pass. After the second one he is gone.</summary>
public sealed class Subway : PrologueCanvas
{
    const float SceneTime = 9.5f, TrainWidth = 3600;

    SceneObject passingTrain = null!, passenger = null!, caption = null!, caption2 = null!;

    protected override void Started()
    {
        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfTrains);
        Run(Trains());
        ShowBetween(caption, 1, 4);
        ShowBetween(caption2, 6, 9);
        Delay(SceneTime, () => OpenNext("Canvas04"));
    }

    /// <summary>A train passes for two seconds, then none for two seconds. The second one takes the passenger along.</summary>
    Routine Trains()
    {
        for (var train = 1; ; train++)
        {
            passingTrain.Active = true;
            passingTrain.X = -TrainWidth / 2;
            passingTrain.MoveXTo(Width + TrainWidth / 2, 2).With(Eases.Linear);
            yield return 1;     // now it hides the bench
            if (train == 2) passenger.Active = false;
            yield return 1;
            passingTrain.Active = false;
            yield return 2;
        }
    }

    [Template("Canvas/Canvas03")]
    static SceneObject Look()
    {
        var subway = new Subway
        {
            passingTrain = Piece("Canvas/train", 0, 560, TrainWidth), passenger = Piece("Canvas/passenger"),
            caption = Subtitle("^prologue_subway1"), caption2 = Subtitle("^prologue_subway2"),
        };
        return subway.Fill().WithChildren(
            // "*" stands for the language.
            new Scenery(Piece("Canvas/subway"), Piece("Canvas/subway_ad*", 1280, 430, 2520), subway.passenger, subway.passingTrain), subway.caption, subway.caption2);
    }
}
