using static Game.Scenery;

namespace Game;

/// <summary>A scene of the prologue: a man waits on a bench while trains pass. After the second one he is gone.</summary>
public sealed class Subway : PrologueCanvas
{
    const float SceneTime = 9.5f, TrainWidth = 3600;

    readonly SceneObject passingTrain = Piece("Canvas/train", 0, 560, TrainWidth), passenger = Piece("Canvas/passenger");
    readonly SceneObject caption = Subtitle("^prologue_subway1"), caption2 = Subtitle("^prologue_subway2");

    [Template("Canvas/Canvas03")]
    Subway()
    {
        var advertisement = Piece("Canvas/subway_ad*", 1280, 430, 2520);        // "*" stands for the language
        this.Fill().WithChildren(
            new Scenery(Piece("Canvas/subway"), advertisement, passenger, passingTrain),
            caption,
            caption2);
    }

    protected override void Started()
    {
        gameManager.musicManager.PlayAnimationSound(Tracks.FilmOfTrains);
        Run(Trains());
        ShowBetween(caption, from: 1, until: 4);
        ShowBetween(caption2, from: 6, until: 9);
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
}
