using System.Diagnostics;

namespace Engine;

/// <summary>Turns the clock at 45 steps a second, draws when something changed, and sleeps in between.</summary>
public static class Loop
{
    public const string FirstPicture = "First picture";

    public static void Run(Stage stage)
    {
        var watch = Stopwatch.StartNew();
        var next = 0.0;
        var shown = false;
        try
        {
            while (!stage.Quitting)
            {
                var now = watch.Elapsed.TotalSeconds;
                if (now < next) { stage.Host.Wait(next - now); continue; }
                // After a long halt (a closed lid, a moved window) the game goes on where it was.
                if (now - next > 0.25) next = now;
                stage.Step();
                next += Clock.Step;
                if (watch.Elapsed.TotalSeconds < next + Clock.Step && stage.Draw() && !shown && stage.ShowsSomething)
                {
                    shown = true;
                    Log.Tell(FirstPicture);
                }
            }
        }
        finally
        {
            stage.End();        // progress is saved however the game ends
        }
    }
}
