namespace Game;

/// <summary>The terminal of the repair: a helper types, the player solves a mast of triangles, then restarts the desk.</summary>
sealed partial class HackerDialog : Component
{
    /// <summary>Solving the mast within this time earns an achievement.</summary>
    const float QuickSeconds = 60;

    const string TypistName = "^tuili400410";

    /// <summary>What the machine prints while the desktop restarts, and how each line ends.</summary>
    static readonly (string Line, string Endings)[] loadingLines =
    [
        ("^hacker_load1", "^hacker_tails1"), ("^hacker_load2", "^hacker_tails2"), ("^hacker_load3", "^hacker_tails3"),
        ("^hacker_load4", "^hacker_tails4"), ("^hacker_load5", "^hacker_tails5"),
    ];

    double puzzleStart;

    /// <summary>True once the terminal is on and the helper begins to type.</summary>
    public bool IsAwake { get; private set; }

    /// <summary>True once the player has clicked to begin with the mast.</summary>
    public bool IsPuzzleStarted { get; private set; }

    /// <summary>True once all triangles are solved.</summary>
    public bool IsSolved { get; private set; }

    /// <summary>True once the player has let the desktop restart.</summary>
    public bool IsRestored { get; private set; }

    protected override void Started() => Run(Play());

    Routine Play()
    {
        yield return StartAnimation();
        IsAwake = true;
        yield return TypeLine(TypistName, "^hacker_hello1");
        yield return TypeLine(TypistName, "^hacker_hello2");
        yield return ShowSpinningSign(turns: 6, seconds: 1);
        waitingLine = AddLine();
        waitingLine.Say("^hacker23");
        // A press anywhere will do.
        yield return Until(() => Stage.Current.Input.WentDown && !Home.ClocksArePaused);
        RemoveWaitingLine();
        IsPuzzleStarted = true;
        yield return ShowPuzzle();
        yield return Until(() => IsSolved);
        yield return ShowBadge();
        yield return 0.5f;
        yield return ThankPlayer();
        while (!IsRestored)
        {
            yield return AskToRestart();        // sets wantsRestart
            if (wantsRestart) yield return RestartDesk();
        }
    }

    // --- the mast ----------------------------------------------------------------------------------------------

    /// <summary>The selected piece; a click on another one swaps the two.</summary>
    internal HackerItem? Chosen { get; set; }

    /// <summary>Swaps two pieces in all triangles that they belong to, and checks whether the mast is solved.</summary>
    public void Swap(HackerItem first, HackerItem second)
    {
        foreach (var triangle in triangles)
        {
            var ownPieces = triangle.Pieces;
            for (var i = 0; i < ownPieces.Length; i++)
            {
                if (ownPieces[i] == first) ownPieces[i] = second;
                else if (ownPieces[i] == second) ownPieces[i] = first;
            }
            triangle.Check();
        }
        if (!triangles.All(triangle => triangle.IsSolved)) return;
        IsSolved = true;
        foreach (var piece in pieces) piece.CanMove = false;
        if (Clock.Now - puzzleStart < QuickSeconds) gameManager.UnlockAchievements(AchievementName.QuickHands);
    }

    // --- after the mast ----------------------------------------------------------------------------------------

    Routine ThankPlayer()
    {
        yield return ShowSpinningSign(turns: 20, seconds: 3);
        yield return TypeLine(TypistName, "^hacker_back1");
        yield return ShowSpinningSign(turns: 20, seconds: 3);
    }

    /// <summary>Asks whether to restart, and waits for the answer.</summary>
    Routine AskToRestart()
    {
        yield return TypeLine("", "^hacker_ask1");
        yield return 0.2f;
        var choice = AddChoice();
        yield return Until(() => choice.IsAnswered);
    }

    Routine RestartDesk()
    {
        yield return TypeLine("", "^hacker50");
        foreach (var (line, endings) in loadingLines) yield return PrintLine(line, endings);
        yield return AddLine().Count("^hacker_last1", seconds: 5, LightLantern);
        IsRestored = true;
    }

    public void ChangeItem(HackerItem first, HackerItem second) => Swap(first, second);      // old name
}
