using Engine;

namespace Game;

/// <summary>The board of the duel: a network from whose points Van rings people. The player takes over one point after the other, and each reveals two more, until one leads to the old computer.</summary>
sealed partial class DuikangDialog : Component
{
    const int countdown = 90, InitialPoints = 5, PointsPerTake = 2;

    static readonly string[] ciostartlist = ["^duel_cio1", "^duel_cio2", "^duel_cio3", "^duel_cio4"],
        ciolastlist = ["^duel_found1", "^duel_found2", "^duel_found3", "^duel_found4", "^duel_found5"],
        attacklabel01 = ["^attack_label01", "^attack_label02", "^attack_label03", "^attack_label04", "^attack_label05", "^attack_label06"];

    /// <summary>Indexes of the points that are still hidden.</summary>
    readonly List<int> leftpoints = [.. Enumerable.Range(0, pointPlaces.Length)];

    /// <summary>Index of the point that leads to the old computer.</summary>
    int currentKeypoint;

    Coroutine? labelRoutine, logRoutine;
    /// <summary>True once the player has clicked while Vididu types: then her lines appear at once.</summary>
    bool isHurried;

    public CountDown TimeLeft { get; } = CountDown.MakeLong(Brand, unit: "");

    /// <summary>True while the duel runs and calls are sent.</summary>
    public bool iscansendhack { get; private set; } = true;

    public bool IsUnderWay => iscansendhack;

    /// <summary>True once the player has taken the point that leads to the old computer.</summary>
    public bool IsFound { get; private set; }

    /// <summary>True when the player wants to enter the old computer.</summary>
    public bool IsEntered { get; private set; }

    protected override void Started()
    {
        TimeLeft.SetTime(countdown);
        TimeLeft.Ticked += ShowTakenCities;
        for (var i = 0; i < InitialPoints; i++) RevealPoint(isNew: false);
        currentKeypoint = leftpoints[Random.Shared.Next(leftpoints.Count)];     // never one of the first points
    }

    /// <summary>Shows a random hidden point.</summary>
    void RevealPoint(bool isNew)
    {
        if (leftpoints.Count == 0) return;
        var at = Random.Shared.Next(leftpoints.Count);
        duikangPoints[leftpoints[at]].Reveal(isNew);
        leftpoints.RemoveAt(at);
    }

    /// <summary>Lets Vididu explain the duel in writing, then starts the clock.</summary>
    /// <param name="again">True after a loss: the explanation is shown at once.</param>
    public Routine StartSaySomething(bool again = false)
    {
        yield return 1;
        yield return cioBox.ScaleTo(1, 0.2f);
        var secondsPerUnit = again ? 0 : 0.002f;
        foreach (var line in ciostartlist) yield return TypeLine(line, secondsPerUnit);
        yield return cover.FadeTo(0, 1);
        cover.Active = false;
        yield return timebox.ScaleTo(1, 0.2f);
        TimeLeft.RestartTime();
        labelRoutine = Run(Flicker(group1texts, attacklabel01, all: false));        // the messages above the cities
        logRoutine = Run(Flicker(group2texts, AttackLog(), all: true));
        gridline.FadeTo(1, 0.5f);       // the attack's log
    }

    /// <summary>Called when the player has taken a point: it wins the duel or reveals more points.</summary>
    public void Check(int point)
    {
        if (!IsUnderWay) return;
        if (point == currentKeypoint)
        {
            Run(ShowWin());
            return;
        }
        for (var i = 0; i < PointsPerTake; i++) RevealPoint(isNew: true);
    }

    Routine ShowWin()
    {
        Stop();
        IsFound = true;
        gameManager.soundManager.PlaySound(Sounds.BoardSolved);
        var keyPoint = duikangPoints[currentKeypoint];
        var isOpen = false;
        RestoreCities();
        litRoom.FadeTo(1, 2);
        foreach (var point in duikangPoints) point.Lock();
        // While Vididu types, a click shows the rest of her lines at once; afterwards it enters.
        keyPoint.ShowVanSql(() =>
        {
            isHurried = true;
            IsEntered = isOpen;
        });
        yield return Announce("^duel_won", Bright, visiblePoint: currentKeypoint);
        foreach (var line in ciolastlist) yield return TypeLine(line, secondsPerUnit: 0.005f);
        isOpen = true;
        keyPoint.CanClick();
    }

    /// <summary>Ends the duel when time is up: the points can't be taken any more.</summary>
    public Routine LockOut()
    {
        Stop();
        gameManager.soundManager.PlaySound(Sounds.LockStaysShut);
        foreach (var point in duikangPoints) point.Lock();
        yield return Announce("^duel_lost", Theme.Danger);
        yield return 0.3f;
        gameManager.ShowFloatBox("black");
        yield return GameManager.CurtainTime;
    }

    void Stop()
    {
        iscansendhack = false;
        TimeLeft.PauseTime();
        labelRoutine?.Stop();
        logRoutine?.Stop();
    }
}
