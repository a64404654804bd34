using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the attack on the player's desktop, where the whole screen moves.</summary>
static class AttackBench
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        DesktopBench.LoadChapter(stage, "110003");
        Run(stage, 3);
        var backdrop = Windows.Open<HackerBk>();
        backdrop.Run(backdrop.FreezeDesk());
        FrameTimes(stage, 1);       // the mail that is on the screen disappears first
        var upload = Windows.Open<HackerUploadDialog>();
        upload.Copied += backdrop.ShowCopied;
        ReportNext(stage, "the desk is copied", 23);
        backdrop.Run(backdrop.SoundAlarm());
        ReportNext(stage, "red light and noise", 2.4);
        upload.Hide();
        backdrop.Crash();
        var noise = new TvNoise().Fill();
        backdrop.Object.Add(noise);
        ReportNext(stage, "windows that nobody has opened, and noise", 12);
        noise.Object.Destroy();
        backdrop.Darken();
        backdrop.ShowCity();
        Run(stage, 2);
        for (var i = 1; i <= 20; i++)
        {
            var share = i / 20f;
            backdrop.Delay(i / 2f, () => backdrop.PutOut(share));
        }
        ReportNext(stage, "the lights of the city go out", 12);
        backdrop.Darken();
        Windows.Open<HackerDialog>();
        Run(stage, 22);
        ReportNext(stage, "the terminal before them", 8);
        stage.End();
    }
}
