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
        RunWithPictures(stage, seconds: 1);       // the mail that is on the screen disappears first
        MeasureCopying(stage, backdrop);
        MeasureCrash(stage, backdrop);
        MeasureDarkCity(stage, backdrop);
        stage.End();
    }

    static void MeasureCopying(Stage stage, HackerBk backdrop)
    {
        var upload = Windows.Open<HackerUploadDialog>();
        upload.Copied += backdrop.ShowCopied;
        ReportNext(stage, "the desk is copied", seconds: 23);
        backdrop.Run(backdrop.SoundAlarm());
        ReportNext(stage, "red light and noise", seconds: 2.4);
        upload.Hide();
    }

    static void MeasureCrash(Stage stage, HackerBk backdrop)
    {
        backdrop.OpenUselessWindows();
        var noise = new TvNoise().Fill();
        backdrop.Object.Add(noise);
        ReportNext(stage, "windows that nobody has opened, and noise", seconds: 12);
        noise.Object.Destroy();
    }

    /// <summary>Measures how the lights of the city go out one by one, and then the terminal of the repair.</summary>
    static void MeasureDarkCity(Stage stage, HackerBk backdrop)
    {
        const int steps = 20;
        const float secondsPerStep = 0.5f;
        backdrop.Darken();
        backdrop.ShowCity();
        Run(stage, seconds: 2);
        for (var i = 1; i <= steps; i++)
        {
            var shareOfLights = i / (float)steps;
            backdrop.Delay(i * secondsPerStep, () => backdrop.PutOut(shareOfLights));
        }
        ReportNext(stage, "the lights of the city go out", seconds: 12);

        backdrop.Darken();
        Windows.Open<HackerDialog>();
        Run(stage, seconds: 22);
        ReportNext(stage, "the terminal of the repair", seconds: 8);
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
        // The player has to sort all cards into boxes before a turn.
        while (board.Game.TopCard is not null) board.CardTable.PlaceTopCard(YulunBox.Spread);
        board.RunTurn();
        ReportNext(stage, "a turn, in which all cities move", YulunDialog.SecondsPerTurn);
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
        ReportNext(stage, "the host speaks, and everybody writes at once", seconds: 12);
        Run(stage, seconds: 30);        // the picture becomes small meanwhile
        ReportNext(stage, "the small picture", seconds: 6);
        stage.End();
    }

    /// <summary>Measures the hunt: moving vans, running code, and the glow at the edges of the screen.</summary>
    public static void MeasureHunt(Host host)
    {
        var stage = DesktopBench.OpenChapter(host, "110005");
        string[] cluesToVans = ["10624", "10627"];
        NewZhadanDialog.StartSample(seconds: 70, cluesToVans);       // opens the map on which the vans drive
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
