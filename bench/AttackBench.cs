/*
 * Plays the attack as one fixed sequence on a single stage and reports the stretches between its
 * steps. The same HackerBk stays open throughout, and each step acts on the screen the one before
 * has left, so order and seconds belong together. What Run and the first FrameTimes return is not
 * used: they only let the scene move on.
 */
using Engine;
using Game;
using static Timing;

static class AttackBench
{
    /// <summary>Measures the frame times of the attack on the player's desktop, where the whole screen moves.</summary>
    public static void Measure(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110003");
        var backdrop = Windows.Open<HackerBk>();
        backdrop.Run(backdrop.FreezeDesk());
        FrameTimes(stage, seconds: 1);       // the mail that is on the screen disappears first

        var upload = Windows.Open<HackerUploadDialog>();
        upload.Copied += backdrop.ShowCopied;
        ReportNext(stage, "the desk is copied", seconds: 23);
        backdrop.Run(backdrop.SoundAlarm());
        ReportNext(stage, "red light and noise", seconds: 2.4);
        upload.Hide();

        backdrop.Crash();
        var noise = new TvNoise().Fill();
        backdrop.Object.Add(noise);
        ReportNext(stage, "windows that nobody has opened, and noise", seconds: 12);
        noise.Object.Destroy();

        backdrop.Darken();
        backdrop.ShowCity();
        Run(stage, seconds: 2);
        for (var i = 1; i <= 20; i++)
        {
            // A copy for each round, because the lambda runs later, when the shared i has moved
            // on.
            var shareOfLights = i / 20f;
            // With i = 1 the share is 0.05 after 0.5 s, with i = 20 it is 1 after 10 s, inside the
            // 12 s measured below.
            backdrop.Delay(i / 2f, () => backdrop.PutOut(shareOfLights));
        }
        ReportNext(stage, "the lights of the city go out", seconds: 12);

        backdrop.Darken();
        Windows.Open<HackerDialog>();
        Run(stage, seconds: 22);
        ReportNext(stage, "the terminal before them", seconds: 8);
        stage.End();
    }
}
