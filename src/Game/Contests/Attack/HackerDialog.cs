using Data;
using Engine;

namespace Game;

/// <summary>
/// The desk lies in the dark, until somebody starts it by hand from a terminal, and types. What holds it is a mast of triangles: the player
/// swaps its corners until every triangle holds, and then the machine can be started again.
/// </summary>
sealed partial class HackerDialog : Component
{
    /// <summary>Seconds in which a very quick mind solves it.</summary>
    const float QuickSeconds = 60;

    const string TypistName = "^tuili400410";
    static readonly string[] greeting = ["^hacker_hello1", "^hacker_hello2"], thanks = ["^hacker_back1"], restartQuestion = ["^hacker_ask1"], countedLines = ["^hacker_last1"],
        loadingLines = ["^hacker_load1", "^hacker_load2", "^hacker_load3", "^hacker_load4", "^hacker_load5"],
        loadingResults = ["^hacker_tails1", "^hacker_tails2", "^hacker_tails3", "^hacker_tails4", "^hacker_tails5"];

    double puzzleStart;

    /// <summary>Somebody has started it, and begins to type.</summary>
    public bool IsAwake { get; private set; }

    /// <summary>The player has taken the mast in hand.</summary>
    public bool IsPuzzleStarted { get; private set; }

    /// <summary>Every triangle holds.</summary>
    public bool IsSolved { get; private set; }

    /// <summary>It can be started again.</summary>
    public bool IsRestored { get; private set; }

    protected override void Started() => Run(Play());

    Routine Play()
    {
        yield return StartAnimation();
        IsAwake = true;
        foreach (var line in greeting) yield return AddLine().Init(TypistName, line);
        yield return Spin(6, 1);
        (waitingLine = AddLine()).Say("^hacker23");
        yield return Until(() => Stage.Current.Input.WentDown && !gameManager.homeScene!.ClocksStand);       // anywhere
        RemoveWaitingLine();
        IsPuzzleStarted = true;
        yield return ShowPuzzle();
        yield return Until(() => IsSolved);
        yield return ShowBadge();
        yield return 0.5f;
        yield return Over();
        while (!IsRestored)
        {
            yield return LoadSelectGroup();
            if (answer) yield return ReLoadSystem();
        }
    }

    // --- the mast ----------------------------------------------------------------------------------------------

    /// <summary>The corner that was clicked; the next one changes places with it.</summary>
    internal HackerItem? Chosen { get; set; }

    /// <summary>Two pieces have changed places.</summary>
    public void ChangeItem(HackerItem aitem, HackerItem bitem)
    {
        foreach (var triangle in hackerTriangles)
            for (var corner = 0; corner < triangle.hackerItems.Length; corner++)
            {
                ref var item = ref triangle.hackerItems[corner];
                if (item != aitem && item != bitem) continue;
                item = item == aitem ? bitem : aitem;
                triangle.check();
            }
        if (!hackerTriangles.All(triangle => triangle.iswending)) return;
        IsSolved = true;
        foreach (var item in hackerItems) item.iscandrag = false;
        if (Clock.Now - puzzleStart < QuickSeconds) gameManager.UnlockAchievements(AchievementName.QuickHands);
    }

    // --- after it ----------------------------------------------------------------------------------------------

    Routine Over()
    {
        yield return Spin(20, 3);
        foreach (var line in thanks) yield return AddLine().Init(TypistName, line);
        yield return Spin(20, 3);
    }

    /// <summary>Asks, as often as it takes.</summary>
    Routine LoadSelectGroup()
    {
        foreach (var line in restartQuestion) yield return AddLine().Init("", line);
        yield return 0.2f;
        var row = AddChoice();
        yield return Until(() => !row.iscanclick);
    }

    Routine ReLoadSystem()
    {
        yield return AddLine().Init("", "^hacker50");
        for (var i = 0; i < loadingLines.Length; i++) yield return AddLine().Init2(loadingLines[i], I18N.Say(loadingResults[i]).Split(';'));
        foreach (var line in countedLines) yield return AddLine().Count(line, 5, LightLantern);
        IsRestored = true;
    }
}
