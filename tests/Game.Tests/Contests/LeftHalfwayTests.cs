/*
 * Cuts a visit to a server or telephone short at each possible point: the first few clues are
 * taken, the place is left in one of four ways, and what the desktop says is compared before,
 * after and across a restart. Cuts builds the cases from the places table; the test runs the finds
 * up to the cut, then Leave, then Settle, and compares the texts made by Said. Settle comes before
 * those comparisons, because clues can still be downloading and calls may be waiting. Unless the
 * place is finished, a second visit takes what is left and completes its goals.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>
/// Leaving a server or a telephone half-way: what the desktop says after that stays true after a restart and on the next visit.
/// </summary>
public sealed class LeftHalfwayTests
{
    /// <summary>
    /// Clock alone can cost the player clues, and only when some are still missing; the other three
    /// ways keep what was found.
    /// </summary>
    public enum Way { Cross, Menu, Killed, Clock }

    /// <param name="Enter">From the list of targets until the server or telephone is open.</param>
    /// <param name="Finds">The clues in it, and how to take them.</param>
    sealed record Place(string Chapter, Action<Detective> Enter, params (string Clue, Action<Robot> Find)[] Finds);

    /// <summary>
    /// The order of the finds matters, because a cut at 2 plays the first two and the next visit
    /// the rest. Each find must be able to start from the opening screen or from the state the one
    /// before it leaves, which is why some end by clicking back twice. Two clues of 3300002 come
    /// from deleting a file and not from a marked phrase, so they do without Take.
    /// </summary>
    static readonly Dictionary<string, Place> places = new()
    {
        ["3300001"] = new("110002", me => me.EnterTelephone("3300001", "c2_lure_choir"),
            ("10112", robot => Take(robot.Click("app-Pictures").Wait(4.4).Click("entry1").Wait(0.3), "10112").Click("back").Wait(0.3).Click("back").Wait(0.3)),
            ("10113", robot =>
            {
                robot.Click("app-Diary").Wait(6.5);
                foreach (var key in new[] { Key.D0, Key.D4, Key.D1, Key.D9, Key.Enter }) robot.Press(key);
                Take(robot.Wait(0.5), "10113");
            })),
        ["3300002"] = new("110002", me => me.EnterServer("3300002"),
            ("10114", robot => robot.Click("file4200004").Wait(0.4).Click("btn_delete").Wait(2)),
            ("10115", robot => robot.Click("file4200005").Wait(0.4).Click("btn_delete").Wait(2)),
            ("10116", robot => Take(robot.Click("file4200007").Wait(0.4), "10116"))),
        ["3300003"] = new("110003", me => me.EnterServer("3300003"),
            ("10233", robot => Take(robot.Click("file4200051").Wait(0.4), "10233")),
            ("10234", robot => Take(robot.Click("file4200051").Wait(0.4), "10234")),
            ("10243", robot => Take(robot.Click("file4200051").Wait(0.4), "10243"))),
        ["3300005"] = new("110004", me => me.EnterTelephone("3300005", "c4_lure_award"),
            ("10346", robot => Take(robot.Click("app-Messages").Wait(4.5).Click("entry0").Wait(0.4), "10346").Click("back").Wait(0.3).Click("back").Wait(0.3)),
            ("10347", robot =>
            {
                robot.Click("app-Diary").Wait(5.5);
                foreach (var answer in new[] { "patience", "yellow", "upstairs" }) robot.Click(answer).Click("btnNext");
                Take(robot.Wait(1), "10347");
            })),
    };

    static Robot Take(Robot robot, string clue) =>
        robot.ClickPhrase(Clue.Text(Clue.Row(clue)!)).Wait(0.5).Click("btn_add").Wait(2);

    /// <summary>
    /// A place with n clues gives n + 1 cuts, from none to all, times four ways: 12 cases each for
    /// the two places with two clues and 16 each for the two with three, 56 in all.
    /// </summary>
    public static TheoryData<string, int, Way> Cuts
    {
        get
        {
            var all = new TheoryData<string, int, Way>();
            foreach (var (target, place) in places)
                for (var found = 0; found <= place.Finds.Length; found++)
                    foreach (var way in Enum.GetValues<Way>()) all.Add(target, found, way);
            return all;
        }
    }

    [Theory, MemberData(nameof(Cuts))]
    public void What_the_desk_says_is_so(string target, int found, Way way)
    {
        var place = places[target];
        string[] there = [.. place.Finds.Select(find => find.Clue)];
        using var me = new Detective("en", place.Chapter, $"halfway-{target}-{found}-{way}", state: player =>
        {
            player.isstarttask = player.getMask = true;
            // The player owns the chapter's other clues already, so the goals depend on the ones
            // in this place alone and can reach 100 at the end.
            player.itemlist = [.. gameManager.dataManager.GetAllItems(place.Chapter).Select(clue => clue.ID.ToString()).Where(id => !there.Contains(id))];
            player.videotiplist = [.. Desk.CallsOf(place.Chapter)];
        });
        me.Robot.Wait(4);
        var before = Said();
        place.Enter(me);
        foreach (var (_, find) in place.Finds[..found]) find(me.Robot);
        Leave(me, way, isDone: found == there.Length);

        // Clock with 2 of 3 found keeps nothing, Clock with 3 of 3 keeps all, and any other way
        // with 2 of 3 keeps those two.
        var isLost = way == Way.Clock && found < there.Length;
        string[] kept = isLost ? [] : there[..found];
        // Still being downloaded.
        Assert.All(kept.Where(clue => !Clue.IsOwned(clue)), clue => Assert.Equal(I18N.Say("^goal_coming"), Advice.For([clue])?.ToString()));
        Settle(me);
        Assert.Equal(kept, there.Where(playerdata.itemlist.Contains));
        var said = Said();
        // A visit that brought nothing must leave no trace in the notes, goals, letters or due
        // entries.
        if (isLost || found == 0) Assert.Equal(before, said);
        me.Restart();
        Settle(me);
        Assert.Equal(said, Said());

        // On the next visit.
        if (kept.Length == there.Length) { Assert.True(Intrusion.IsDone(Tables.Targets[target])); return; }
        place.Enter(me);
        Assert.Equal(kept, there.Where(playerdata.itemlist.Contains));
        // After a loss kept is empty, so all the clues are taken again.
        foreach (var (_, find) in place.Finds[kept.Length..]) find(me.Robot);
        me.Robot.Click("quitBtn").Wait(1);
        Settle(me);
        Assert.Equal(there, there.Where(playerdata.itemlist.Contains));
        Assert.All(there.SelectMany(clue => Clue.Goals(Clue.Row(clue)!)), goal => Assert.Equal(100, Home.goalDialog.goalitemlist[goal.Goal].percent));
    }

    /// <summary>The log of the hotel comes by letter, too.</summary>
    [Fact]
    public void A_player_who_has_all_that_lies_there_from_elsewhere_is_done_there()
    {
        // Of the three clues in 3300003 only 10234 is missing, so its button still works. Giving
        // that clue without a visit must switch it off.
        using var robot = Desk.Open("110003", state: player => (player.isstarttask, player.itemlist) = (true, ["10226", "10233", "10243"])).Wait(2).Click("tool12").Wait(1);
        Assert.True(robot.See("fishitem3300003").Find("sendBtn")!.Get<Button>()!.Interactable);
        Clue.Give(["10234"], false);
        robot.Wait(2).Click("tool2").Wait(1).Click("tool12").Wait(1);
        Assert.False(robot.See("fishitem3300003").Find("sendBtn")!.Get<Button>()!.Interactable);
    }

    static void Leave(Detective me, Way way, bool isDone)
    {
        var robot = me.Robot;
        switch (way)
        {
            case Way.Cross:
                // The evidence box may still be open, with a close button of its own.
                robot.Click(robot.See<BreakInDialog>().btn_close!).Wait(0.5);
                if (!isDone) robot.Click(robot.See<DeleteWindow>(0).okButton);
                break;
            case Way.Menu:
                // Escape is repeated until the pause panel is there, because an open window may
                // take the first presses.
                robot.Until(() => { robot.Press(Key.Escape).Wait(0.5); return robot.Find<PausePanel>() is not null; }, 9, "the menu");
                robot.Click("^menu_main").Wait(0.5);
                // Unlike Cross, this way asks for confirmation in either case; only the warning
                // about leaving depends on isDone.
                Assert.Equal(!isDone, robot.Words.Contains(I18N.Say("^invade_leave")));
                robot.Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "mainScene").Wait(2).ContinueFromTitle();
                break;
            case Way.Killed: me.Restart(); break;
            case Way.Clock:
                // The countdown is cut short, not skipped, so the normal end of the time is what
                // gets played.
                Windows.Find<BreakInDialog>()!.countDown.SetTime(1);
                robot.See("^invade_label41", 12);
                robot.Wait(8).Click("btnOk").Wait(1);
                // An unfinished visit ends in a scene that Space moves on until readgame appears;
                // a finished one needs no more than btnOk.
                if (!isDone)
                    robot.Until(() => { robot.Press(Key.Space); return robot.Find("readgame") is not null; }, 40).Wait(2).Click("readgame").Wait(1).Press(Key.Escape).Wait(0.5);
                break;
        }
    }

    static void Settle(Detective me)
    {
        me.Robot.Wait(6);
        me.HearCalls(8);
    }

    /// <summary>What the desktop says: notes, questions, hints, and the targets that are still open.</summary>
    static string Said() => string.Join('\n',
    [
        "notes " + string.Join(' ', Home.notebook.noteitemlist.Keys.Order()), "owned " + string.Join(' ', playerdata.itemlist.Order()),
        .. Home.goalDialog.goalitemlist.Values.Select(goal => $"{goal.Question} {goal.percent} {goal.IsComplete} {goal.Advice?.At}"),
        $"hand in {Home.notebook.CanSubmit} {playerdata.isovertask} {Home.goalDialog.Object.Find("btn_handin") is not null}",
        "done " + string.Join(' ', PhishingDialog1.KnownTargets().Where(Intrusion.IsDone).Select(target => target.ID)),
        "letters " + string.Join(' ', playerdata.Mailbox(HomeScene.OwnMailbox)!.Keys.Order()),
        "due " + string.Join(' ', playerdata.due!),
    ]);
}
