using Engine;
using Game;
using static Timing;

/// <summary>Frame times of the contests.</summary>
static class ContestBench
{
    /// <summary>Measures the frame times of the attack on the player's desktop, where the whole screen moves.</summary>
    public static void MeasureAttack(Host host)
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
            var shareOfLights = i / 20f;
            backdrop.Delay(i / 2f, () => backdrop.PutOut(shareOfLights));
        }
        ReportNext(stage, "the lights of the city go out", seconds: 12);

        backdrop.Darken();
        Windows.Open<HackerDialog>();
        Run(stage, seconds: 22);
        ReportNext(stage, "the terminal before them", seconds: 8);
        stage.End();
    }

    /// <summary>Measures the frame times of Public Calm: nine cities, a dragged card, and a turn.</summary>
    public static void MeasureOpinionGame(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110004");
        var board = Windows.Open<YulunDialog>();
        Run(stage, seconds: 3);
        ReportNext(stage, "the cities live", seconds: 4);
        board.Deal();
        Run(stage, seconds: 1);
        var card = board.Object.GetBelow<YulunNewsBox>().Last().Object;
        ReportFrames("a card is dragged", DragTimes(stage, card, step: 8));
        while (board.Game.TopCard is not null) board.yulunNewsControlBox.PlaceTop(YulunBox.Spread);
        board.RunTurn();
        ReportNext(stage, "a turn, in which all of them move", YulunDialog.changeTime);
        stage.End();
    }

    /// <summary>Measures the live show while all viewers write at once, with the large and with the small picture.</summary>
    public static void MeasureLiveShow(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        new LiveStream().Start();
        Run(stage, seconds: 3);
        LiveStream.OnAir!.GoBackOnAir();
        Run(stage, seconds: 22);
        ReportNext(stage, "he speaks, and everybody writes at once", seconds: 12);
        Run(stage, seconds: 30);
        ReportNext(stage, "the small picture", seconds: 6);
        stage.End();
    }

    /// <summary>Measures the hunt: moving vans, running code, and the glow at the edges of the screen.</summary>
    public static void MeasureHunt(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        NewZhadanDialog.StartSample(seconds: 70, "10624", "10627");
        Run(stage, seconds: 5);
        ReportNext(stage, "vans, red glow and code", seconds: 20);
        Run(stage, seconds: 32);
        ReportNext(stage, "the last ten seconds", seconds: 9);
        stage.End();
    }

    /// <summary>Measures the frame times of the duel: its network with both logs, and then the old computer.</summary>
    public static void MeasureDuel(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        var board = Windows.Open<DuikangDialog>();
        board.Run(board.StartSaySomething());
        Run(stage, seconds: 20);
        ReportNext(stage, "calls and both logs", seconds: 10);
        board.Object.Destroy();
        Windows.Open<CombatVan>();
        Run(stage, seconds: 20);
        ReportNext(stage, "the old computer waits", seconds: 6);
        stage.End();
    }
}
