using Engine;
using Game;
using static Timing;

/// <summary>The attack on the player's desk, where the whole screen moves: lights grow cold, red noise, windows that nobody has opened.</summary>
static class Attacked
{
    public static void Measure(Host host)
    {
        var stage = new Stage(host);
        Desk.Load(stage, "110003");
        Run(stage, 3);
        var backdrop = Windows.Open<HackerBk>();
        backdrop.Run(backdrop.Hold());
        Frames(stage, 1);       // the letter on the screen goes first
        var upload = Windows.Open<HackerUploadDialog>();
        upload.Copied += backdrop.Copy;
        Play(stage, "the desk is copied", 23);
        backdrop.Run(backdrop.Alarm());
        Play(stage, "red light and noise", 2.4);
        upload.Hide();
        backdrop.Crash();
        var noise = new TvNoise().Fill();
        backdrop.Object.Add(noise);
        Play(stage, "windows that nobody has opened, and noise", 12);
        noise.Object.Destroy();
        backdrop.Darken();
        backdrop.ShowCity();
        Run(stage, 2);
        for (var i = 1; i <= 20; i++)
        {
            var share = i / 20f;
            backdrop.Delay(i / 2f, () => backdrop.PutOut(share));
        }
        Play(stage, "the lights of the city go out", 12);
        backdrop.Darken();
        Windows.Open<HackerDialog>();
        Run(stage, 22);
        Play(stage, "the terminal before them", 8);
        stage.End();
    }
}
