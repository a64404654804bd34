namespace Game;

/// <summary>The board of the duel: a network whose points the player takes over, until one leads to the old computer.</summary>
sealed partial class DuikangDialog : Component
{
    const int TotalSeconds = 90, InitialPoints = 5, PointsPerTake = 2;

    static readonly string[] explanation = ["^duel_cio1", "^duel_cio2", "^duel_cio3", "^duel_cio4"];
    static readonly string[] foundLines = ["^duel_found1", "^duel_found2", "^duel_found3", "^duel_found4", "^duel_found5"];
    static readonly string[] attackMessages =
        ["^attack_label01", "^attack_label02", "^attack_label03", "^attack_label04", "^attack_label05", "^attack_label06"];

    /// <summary>Indexes of the points that are still hidden.</summary>
    readonly List<int> hiddenPoints = [.. Enumerable.Range(0, pointPlaces.Length)];

    /// <summary>Index of the point that leads to the old computer.</summary>
    int keyPointIndex;

    Coroutine? messageRoutine;
    Coroutine? logRoutine;

    /// <summary>True while Vididu types what she has found.</summary>
    bool isReporting;

    /// <summary>True once the player has clicked while Vididu types: then her lines appear at once.</summary>
    bool isHurried;

    public CountDown TimeLeft { get; } = CountDown.MakeLong(Brand, unit: "");

    /// <summary>True while the duel runs: Van sends calls, and points can be taken.</summary>
    public bool IsUnderWay { get; private set; } = true;

    /// <summary>The same as <see cref="IsUnderWay"/>.</summary>
    public bool iscansendhack => IsUnderWay;

    /// <summary>True once the player has taken the point that leads to the old computer.</summary>
    public bool IsComputerFound { get; private set; }

    /// <summary>True when the player wants to enter the old computer.</summary>
    public bool IsComputerEntered { get; private set; }

    protected override void Started()
    {
        TimeLeft.SetTime(TotalSeconds);
        TimeLeft.Ticked += ShowTakenCities;
        for (var i = 0; i < InitialPoints; i++) RevealPoint(isNew: false);
        keyPointIndex = hiddenPoints[RandomSource.Shared.Next(hiddenPoints.Count)];     // never one of the first points
    }

    /// <summary>Shows a random hidden point.</summary>
    void RevealPoint(bool isNew)
    {
        if (hiddenPoints.Count == 0) return;
        var point = hiddenPoints[RandomSource.Shared.Next(hiddenPoints.Count)];
        hiddenPoints.Remove(point);
        duikangPoints[point].Reveal(isNew);
    }

    /// <summary>Lets Vididu explain the duel in writing, then starts the clock.</summary>
    /// <param name="again">True after a loss: the explanation is shown at once.</param>
    public Routine StartSaySomething(bool again = false)
    {
        yield return 1;
        yield return allyBox.ScaleTo(1, 0.2f);
        var secondsPerPixel = again ? 0 : 0.002f;
        foreach (var line in explanation) yield return TypeLine(line, secondsPerPixel);
        yield return cover.FadeTo(0, 1);
        cover.Active = false;
        yield return clockBox.ScaleTo(1, 0.2f);
        TimeLeft.RestartTime();
        messageRoutine = Run(ChangeCityMessages());
        logRoutine = Run(ChangeLog());
        logBox.FadeTo(1, 0.5f);
    }

    /// <summary>Called when the player has taken a point: it wins the duel or reveals more points.</summary>
    public void Check(int point)
    {
        if (!IsUnderWay) return;
        if (point == keyPointIndex) Run(ShowWin());
        else
            for (var i = 0; i < PointsPerTake; i++) RevealPoint(isNew: true);
    }

    /// <summary>Shows the old computer, which the player can enter when Vididu has said all she knows about it.</summary>
    Routine ShowWin()
    {
        Stop();
        IsComputerFound = true;
        gameManager.soundManager.PlaySound(Sounds.ResultAppears);
        RestoreCities();
        litRoom.FadeTo(1, 2);
        LockPoints();
        var keyPoint = duikangPoints[keyPointIndex];
        keyPoint.ShowVanSql(OnComputerClicked);      // shows the old computer
        isReporting = true;
        yield return Announce("^duel_won", Bright, visiblePoint: keyPoint);
        foreach (var line in foundLines) yield return TypeLine(line, secondsPerPixel: 0.005f);
        isReporting = false;
        keyPoint.CanClick();        // lights up the old computer
    }

    /// <summary>While Vididu types, a click shows the rest of her lines at once; afterwards it enters.</summary>
    void OnComputerClicked()
    {
        if (isReporting) isHurried = true;
        else IsComputerEntered = true;
    }

    /// <summary>Ends the duel when time is up: the points can't be taken any more.</summary>
    public Routine LockOut()
    {
        Stop();
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        LockPoints();
        yield return Announce("^duel_lost", Theme.Danger);
        yield return 0.3f;
        gameManager.CloseCurtain();
        yield return GameManager.CurtainTime;
    }

    void LockPoints()
    {
        foreach (var point in duikangPoints) point.Lock();
    }

    void Stop()
    {
        IsUnderWay = false;
        TimeLeft.PauseTime();
        messageRoutine?.Stop();
        logRoutine?.Stop();
    }
}
