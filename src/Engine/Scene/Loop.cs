using System.Diagnostics;

namespace Engine;

/// <summary>The main loop: 45 steps a second, a new picture when something has changed, and sleep in between.</summary>
public static class Loop
{
    public const string FirstPicture = "First picture";

    public static void Run(Stage stage)
    {
        var watch = Stopwatch.StartNew();
        var nextStepAt = 0.0;
        var hasShownSomething = false;
        try
        {
            while (!stage.Quitting)
            {
                var now = watch.Elapsed.TotalSeconds;
                if (now < nextStepAt)
                {
                    stage.Host.Wait(nextStepAt - now);
                    continue;
                }
                var wasHalted = now - nextStepAt > 0.25;        // such as by a closed lid or a moved window
                if (wasHalted) nextStepAt = now;                // the lost steps aren't made up for
                stage.Step();
                nextStepAt += Clock.Step;
                // A late step isn't drawn, so that the next ones catch up.
                var isLate = watch.Elapsed.TotalSeconds >= nextStepAt + Clock.Step;
                var isDrawn = !isLate && stage.Draw();
                if (isDrawn && !hasShownSomething && stage.ShowsSomething)
                {
                    hasShownSomething = true;
                    Log.Print(FirstPicture);
                }
            }
        }
        finally
        {
            stage.End();        // progress is saved however the game ends
        }
    }
}
