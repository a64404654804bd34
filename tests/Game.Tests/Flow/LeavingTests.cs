/*
 * Checks what the player is told on leaving, that presses during the change of scene do nothing,
 * and that progress and typed text survive. The helpers at the top bring the desk into the middle
 * of a call, contest or show by setting playerdata and stepping the stage, and Moments pairs them
 * with the warning that the menu should give. Ways does the same for the routes out of a scene,
 * each returning the last button unpressed so that the test can press it. Since the helpers work
 * on the static state of the current desk, they run only after a robot has been opened.
 */
using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>The menu says what is kept after leaving, and what starts over.</summary>
public sealed class LeavingTests
{
    static void BreakIn(bool isPhone) => new BreakIn(Game.BreakIn.SampleTarget(isPhone)).Begin();

    /// <summary>
    /// Begins the hunt at the given stage, counted from zero. Hunt(2) treats stages 0 and 1 as won,
    /// with their letters opened and their lamps out, and makes stage 2 the one that is due.
    /// </summary>
    static void Hunt(int stage, bool isRead = true)
    {
        var (won, due) = (HuntState.Plan.Stages[..stage], HuntState.Plan.Stages[stage]);
        playerdata.OpenedMail = [.. won.Select(stage => stage.Letter)];
        playerdata.OpenMail = [.. playerdata.OpenedMail, .. isRead ? [due.Letter] : Array.Empty<string>()];
        // The lamps go out before the contest starts, so that it begins with the stage that is
        // due.
        foreach (var server in won.SelectMany(stage => stage.Servers)) HuntState.PutOutLamp(server);
        Consequences.Do("contest Hunt");
    }

    /// <summary>
    /// Puts the show on air at a given point. Stream(4, 5, 0, 2, 5) means step 4, chat step 5, and
    /// wishes 0, 2 and 5 granted, stored as "0;1", "2;1" and "5;1".
    /// </summary>
    static void Stream(int step, int chat, params int[] granted)
    {
        // The reset comes first, so that the values set below stand whatever it clears.
        playerdata.ResetLiveBroading(step, true);
        (playerdata.hopestep, playerdata.livebroadingcurrenthopeid, playerdata.livebroadingchatstep) = (step == 0 ? -1 : 3, step == 0 ? 0 : 10, chat);
        foreach (var wish in granted) playerdata.compeletehopelist.Add($"{wish};1");
        new LiveStream().Begin();
    }

    /// <summary>
    /// Steps the stage directly, because the helpers have no robot at hand. It counts simulated
    /// time and fails the test after atMost seconds rather than looping for ever.
    /// </summary>
    static void Until(Func<bool> isTime, double atMost = 60)
    {
        for (var t = 0.0; !isTime(); t += Clock.Step)
        {
            Assert.True(t < atMost);
            Stage.Current.Step();
        }
    }

    /// <summary>
    /// Unlike Stream, returns only when the chat box is open, so the player leaves during a talk
    /// and not while the clock runs.
    /// </summary>
    static void Talk(int step, int chat, params int[] granted)
    {
        Stream(step, chat, granted);
        Until(() => Windows.Find<LiveBroadingChatBox>() is not null);
    }

    static void AnswerWrongly()
    {
        Stream(4, 5, 0, 2, 5);
        Until(() => Windows.Find<LiveBroadingChatBox>() is not null);
        // Reads out an answer in the open chat. The show counts as lost once LostWish is set and a
        // chat box is open again.
        LiveStream.OnAir!.ReadOut("brothers", 0);
        Until(() => Windows.Find<LiveBroadingChatBox>() is not null && LiveStream.OnAir!.LostWish is not null);
    }

    static void Dig()
    {
        Consequences.Do("contest Digging");
        Until(() => Windows.Find<SaoleiDialog>() is { CanPlay: true });
        var lamp = Windows.Find<SaoleiDialog>()!;
        // Marks the cells whose PartsAround is below zero, which clears the lamp. The list is
        // copied first because marking may change the objects being searched. A cell's number is
        // the rest of its name: "cell12" gives 12.
        foreach (var part in lamp.Object.GetBelow<SaoleiItem>().Where(item => item.PartsAround < 0).ToArray())
            lamp.Mark(int.Parse(part.Object.Name["cell".Length..]));
        Until(() => lamp.IsClear, 1);
    }

    static void Restart(bool isAnswered)
    {
        // With this entry the contest leads to the desk that starts again; without it, as in the
        // moment "attack", it leads to the attack.
        playerdata.opened.Add("Dialog/Hacker/startpc");
        Consequences.Do("contest Attack");
        if (!isAnswered) return;
        Until(() => Windows.Find<StartPc>() is not null);
        // Pressing the first button sets off a call, so the player then leaves during that call.
        Windows.Find<StartPc>()!.Object.GetBelow<Button>().First().Press();
        Until(() => Home.isshowvideo);
    }

    /// <summary>
    /// Holds a name for the pictures, the chapter, the line that must follow the question, and how
    /// to get there. An empty line means that the menu asks without a warning.
    /// </summary>
    public static TheoryData<string, string, string, Action> Moments => new()
    {
        { "nothing", "110002", "", () => { } },
        { "first call", "110002", "^leave_call", () => { playerdata.isstarttask = false; Home.Ring(Talks.FindByFile("videoDialog110002"), ""); } },
        { "call", "110001", "^leave_call", () => Home.ShowVideoTip("3700102") },
        { "chat", "110001", "^leave_talk", () => Windows.Open<ChatBox>(chat => chat.Init("1400006", ChatType.Disguise, "2300012", "2400020")) },
        { "comment", "110001", "", () => Consequences.Do("comment chat") },
        { "call after a won game", "110004", "", () => Home.Ring(Talks.FindByFile("yulunSuccessDanielVideoDialog"), "") },
        { "lure", "110002", "^leave_contest", () => BreakIn(true) },
        { "door of a server", "110002", "^leave_contest", () => BreakIn(false) },
        { "lamps", "110005", "^leave_hunt", () => Hunt(1) },
        { "letter without a lamp", "110005", "^leave_hunt", () => Hunt(2) },
        { "duel", "110005", "^leave_duel", () => Consequences.Do("contest Duel") },
        { "attack", "110003", "^leave_contest", () => Consequences.Do("contest Attack") },
        { "desk that starts again", "110003", "", () => Restart(false) },
        { "call after the attack", "110003", "^leave_call", () => Restart(true) },
        { "first talk with ORZ", "110005", "^leave_talk", () => Talk(0, 0) },
        { "clock on air", "110005", "", () => Stream(4, 5, 0, 2, 5) },
        { "lost show", "110005", "", AnswerWrongly },
        { "last talk with ORZ", "110005", "", () => Talk(3, 5, 0, 2, 5, 10) },
        { "host of the game", "110004", "^leave_call", () => Consequences.Do("contest Opinion") },
        { "game that is saved", "110004", "", () => { playerdata.videotiplist.Add(Talks.FindByFile("danielvideoDialog")!.Id); Consequences.Do("contest Opinion"); } },
        { "tiny lamp", "110004", "^leave_contest", () => Consequences.Do("contest Digging") },
        { "tiny lamp that is out", "110004", "", Dig },
        { "old computer", "110005", "^leave_contest", () => { playerdata.opened.Add("Duikang/combatvan"); Consequences.Do("contest Duel"); } },
    };

    [Theory, MemberData(nameof(Moments))]
    public void A_player_who_leaves_is_told_what_begins_again(string moment, string chapter, string anew, Action begin)
    {
        // Opens a fresh desk for each language and runs begin again on it, so an action must not
        // depend on an earlier run.
        foreach (var language in new[] { "en", "cn" })
        {
            using var robot = Desk.Open(chapter, language, player => player.isstarttask = player.getMask = true);
            begin();
            robot.Wait(3);
            gameManager.saveManager.ShowPausePanel();
            robot.Wait(0.3).Click("^menu_quit").Wait(0.5).Shot($"leave-{moment}-{language}");
            // The window shows several texts. The question is the one that starts with the words
            // that are the same for all moments.
            var question = robot.See<DeleteWindow>().Object.GetBelow<Text>().Select(text => text.Content).First(text => text.StartsWith(I18N.Say("^menu_quit_ask")));
            // With a warning the text has two paragraphs, and the number from boomLastTime goes
            // into the warning if it has a place for it.
            Assert.Equal(anew == "" ? I18N.Say("^menu_quit_ask") : $"{I18N.Say("^menu_quit_ask")}\n\n{I18N.Say(anew, $"{playerdata.boomLastTime}")}", question);
        }
    }

    /// <summary>
    /// Returns the button without pressing it, as the press is what the test is about.
    /// </summary>
    static SceneObject Yes(Robot robot) => robot.Wait(0.5).See<DeleteWindow>().okButton.Object;

    static SceneObject AtTitle(Robot robot, string line)
    {
        // Gives the title screen a chapter to go back to, listed as "94 min", which one of the
        // ways clicks. It has to be saved before the title loads.
        gameManager.player.RefreshLevel("22", "94");
        gameManager.saveManager.SavePlayerData();
        robot.Stage.Load("home");
        return robot.Wait(1).See(line);
    }

    /// <summary>How to reach the button that leaves, and the scene that follows.</summary>
    public static TheoryData<string, Func<Robot, SceneObject>> Ways => new()
    {
        { "mainScene", robot => Yes(robot.Click("btn_pause").Wait(0.5).Click("^menu_main")) },
        { "home", robot => { TaskFailed.Show("invade"); return Yes(robot.Wait(8).Click("bakmain")); } },
        { "interval", robot => { Windows.Open<MissionResult>(); return robot.Wait(9).See("^result_go"); } },
        { "loading", robot => robot.Click("btn_pause").Wait(0.5).Click("^menu_load").Wait(0.5).See("btn_sure") },
        { "opening", robot => Yes(robot.Click(AtTitle(robot, "^menu_new")).Wait(0.3).Type("Mara").Press(Key.Enter)) },
        { "homego", robot => AtTitle(robot, "^menu_continue") },
        { "homego", robot => Yes(robot.Click(AtTitle(robot, "^menu_chapters")).Wait(0.5).Click("94 min")) },
    };

    [Theory, MemberData(nameof(Ways))]
    public void Presses_while_the_player_is_leaving_have_no_effect(string to, Func<Robot, SceneObject> way)
    {
        using var robot = Desk.OpenWithTask("110001").Wait(2);
        var last = way(robot);
        var at = Robot.Middle(last);
        // The first click leaves. The second lands just below and the third on the same spot, as a
        // hasty double click would, while the scene is already changing.
        robot.Click(last).Wait(0.1).ClickAt(at + new Vector2(0, 80)).ClickAt(at);
        foreach (var key in new[] { Key.Escape, Key.Enter, Key.Space, Key.Escape }) robot.Press(key);
        robot.Until(() => robot.Stage.SceneName == to, 6, "the way to " + to).Wait(1.5);
        // The lock on input must be gone after the change, or the new scene could not be used.
        Assert.Equal((to, false), (robot.Stage.SceneName, robot.Stage.Input.IsLocked));
        // The interval is entered with one panel open; elsewhere nothing that the extra presses
        // asked for may have opened.
        Assert.Equal(to == "interval" ? 1 : 0, gameManager.panels.Children.Count);
    }

    /// <summary>Some things are only saved when the player leaves, such as where a tape was paused.</summary>
    [Fact]
    public void A_player_who_closes_the_window_keeps_what_the_menu_would_have_kept()
    {
        using var robot = Desk.OpenWithTask("110001").Wait(2);
        // Earlier saving is finished first, and the clue goes straight into the list. If it is in
        // the file afterwards, closing the window put it there.
        gameManager.saveManager.FinishSaving();
        playerdata.itemlist.Add("10001");
        robot.Host.CloseRequested = true;
        robot.Wait(0.1);
        Assert.True(robot.Stage.Quitting);
        Assert.Contains("10001", SaveFile.Read(SaveManager.AutoPath)!.itemlist);
    }

    [Fact]
    public void What_is_typed_over_a_menu_goes_into_no_field_behind_it_until_it_has_gone()
    {
        using var robot = Desk.OpenWithTask("110001").Wait(2);
        // Counts submissions, because a Return that reaches the field would leave its text
        // unchanged and go unnoticed.
        var sent = 0;
        var field = Kit.TextField("", 60);
        field.Submitted += () => sent++;
        Home.middle.Add(field.Object.Parent!.At(0, 0, 400, 60));
        robot.Click(field.Object).Type("Edwin");
        gameManager.saveManager.ShowPausePanel();
        robot.Wait(0.5).Type("x").Press(Key.Enter);
        Assert.Equal(("Edwin", 0), (field.Text, sent));
        // The field isn't clicked again: it must take up typing by itself once the menu has gone.
        robot.Press(Key.Escape).Wait(1).Type(" S");
        Assert.Equal("Edwin S", field.Text);        // after going back typing continues
    }
}
