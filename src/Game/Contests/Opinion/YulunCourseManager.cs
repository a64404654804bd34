using Engine;

namespace Game;

/// <summary>
/// Explains the opinion game once: three pictures before the first turn, and a sentence to each thing that the first cards need. Whoever sorts them wrongly
/// hears it while there is time, and what the groups do, and how it is won, can be read again.
/// </summary>
sealed class YulunCourseManager(YulunDialog board) : Component
{
    const float Begins = 5, Settles = 0.5f, Between = 0.2f;
    const int Warnings = 3;

    int warned;

    readonly CoursePanel panel = CoursePanel.Make();

    static Input Input => Stage.Current.Input;

    [Sample(Chapter = "110004", After = Begins + 2)]
    static void Sample()
    {
        playerdata.isYulunCourse01 = 0;
        new Opinion().Begin();
    }

    [Sample(":cards", Chapter = "110004")]
    static void Cards()
    {
        playerdata.isYulunCourse04 = 0;
        new Opinion().Begin();
        Samples.Wait(3);
        Windows.Find<YulunDialog>()!.Deal();
    }

    protected override void Created()
    {
        this.Fill().Holds(panel);
        board.CardsDealt += () => { if (playerdata.isYulunCourse04 != 1) Run(ShowPanels()); };
        board.TurnStarted += EndPanels;
        board.TurnEnded += () => { if (board.Game.Mistake != "" && warned < Warnings) Run(Warn()); };
        board.yulunPenziDialog.Asked += () => { if (!board.IsTold) Run(TellOfGroups()); };
        board.yulunTimeDialog.Asked += () => { if (!board.IsTold) Run(ShowPages()); };
        if (playerdata.isYulunCourse01 == 1) return;
        Input.Off(this);
        Run(Begin());
    }

    Routine Begin()
    {
        yield return Begins;
        Input.On = true;
        yield return ShowPages();
    }

    Routine ShowPages()
    {
        var cards = board.Game.IsDealt ? "boxChoiceBorder" : board.gameRunning ? "yulunTimeDialog" : "yulunBtnCtrlDialog";
        foreach (var page in new[] { Tell(cards, "^yulun_course1", "calm1"), TellOfGroups(), TellOfList() })
        {
            yield return page;
            playerdata.isYulunCourse01 = 1;
            gameManager.saveManager.SavePlayerData();
        }
    }

    Routine TellOfGroups() => Tell("yulunPenziDialog", "^yulun_course2", "calm2");
    Routine TellOfList() => Tell("yulunNewsDialog", "^yulun_course3", "calm3");

    Routine ShowPanels()
    {
        yield return Settles;
        yield return Tell("boxChoiceBorder", "^yulun_panel1");
        yield return Tell("boxShuiJun", "^yulun_panel2");
        yield return Until(() => board.Game.Top is null);       // only now there is a button to run the turn
        yield return Between;
        yield return Tell("btnRun", "^yulun_panel3");
    }

    /// <summary>Whoever has run a turn knows how, read or unread.</summary>
    void EndPanels()
    {
        StopRoutines();
        panel.Hide();
        board.IsTold = false;
        if (playerdata.isYulunCourse04 == 1) return;
        playerdata.isYulunCourse04 = 1;
        gameManager.saveManager.SavePlayerData();
    }

    /// <summary>Before the next cards are dealt.</summary>
    Routine Warn()
    {
        yield return Settles;
        if (board.IsOver) yield break;
        warned++;
        yield return Tell("yulunBtnCtrlDialog", board.Game.Mistake);
    }

    /// <summary>Until the player has read it. One thing is told at a time, and the click that ends it asks for nothing.</summary>
    Routine Tell(string thing, string text, string picture = "")
    {
        yield return Until(() => !board.IsTold);
        board.IsTold = true;
        panel.Show(new(board.Object.Find(thing)!, text, picture), isTold: true);
        yield return Until(() => panel.IsPassed);
        panel.Hide();
        yield return Until(() => !Input.Held);
        yield return Between;
        board.IsTold = false;
    }
}
