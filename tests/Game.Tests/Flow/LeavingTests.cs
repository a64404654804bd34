using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>The menu says what will be there again, and what begins anew.</summary>
public sealed class LeavingTests
{
    static void BreakIn(bool isPhone) => new BreakIn(Game.BreakIn.Sample(isPhone)).Begin();

    static void Hunt(int stage, bool isRead = true)
    {
        var (won, due) = (HuntState.Plan.Stages[..stage], HuntState.Plan.Stages[stage]);
        playerdata.OpenedMail = [.. won.Select(stage => stage.Letter)];
        playerdata.OpenMail = [.. playerdata.OpenedMail, .. isRead ? [due.Letter] : Array.Empty<string>()];
        foreach (var server in won.SelectMany(stage => stage.Servers)) HuntState.PutOut(server);
        Consequences.Do("contest Hunt");
    }

    public static TheoryData<string, string, string, Action> Moments => new()
    {
        { "nothing", "110002", "", () => { } },
        { "first call", "110002", "^leave_call", () => { playerdata.isstarttask = false; Home.Ring(Talks.Named("videoDialog110002"), ""); } },
        { "call", "110001", "^leave_call", () => Home.ShowVideoTip("3700102") },
        { "chat", "110001", "^leave_talk", () => Windows.Open<ChatBox>(chat => chat.Init("1400006", ChatType.Disguise, "2300012", "2400020")) },
        { "comment", "110001", "", () => Consequences.Do("comment chat") },
        { "call after a won game", "110004", "", () => Home.Ring(Talks.Named("yulunSuccessDanielVideoDialog"), "") },
        { "telephone", "110002", "^leave_phone", () => BreakIn(true) },
        { "server", "110002", "^leave_server", () => BreakIn(false) },
        { "lamps", "110005", "^leave_hunt", () => Hunt(1) },
        { "letter without a lamp", "110005", "^hunt_over_clock", () => Hunt(2) },
        { "duel", "110005", "^leave_duel", () => Consequences.Do("contest Duel") },
        { "attack", "110003", "^leave_contest", () => Consequences.Do("contest Attack") },
    };

    [Theory, MemberData(nameof(Moments))]
    public void Whoever_leaves_is_told_what_begins_again(string moment, string chapter, string anew, Action begin)
    {
        foreach (var language in new[] { "en", "cn" })
        {
            using var robot = Desk.Open(chapter, language, player => player.isstarttask = player.getMask = true);
            begin();
            robot.Wait(3);
            gameManager.saveManager.ShowPausePanel();
            robot.Wait(0.3).Click("^menu_quit").Wait(0.5).Shot($"leave-{moment}-{language}");
            var question = robot.See<DeleteWindow>().Object.GetBelow<Text>().Select(text => text.Content).First(text => text.StartsWith(I18N.Say("^menu_quit_ask")));
            Assert.Equal(anew == "" ? I18N.Say("^menu_quit_ask") : $"{I18N.Say("^menu_quit_ask")}\n\n{I18N.Say(anew, $"{playerdata.boomLastTime}")}", question);
        }
    }

    static SceneObject Yes(Robot robot) => robot.Wait(0.5).See<DeleteWindow>().okButton.Object;

    static SceneObject AtTitle(Robot robot, string line)
    {
        gameManager.player.RefreshLevel("22", "94");
        gameManager.saveManager.SavePlayerData();
        robot.Stage.Load("home");
        return robot.Wait(1).See(line);
    }

    /// <summary>How one comes to the button that leads out, and where to.</summary>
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
    public void Whoever_leaves_has_left_whatever_is_pressed_on_the_way(string to, Func<Robot, SceneObject> way)
    {
        using var robot = Desk.OpenQuiet("110001").Wait(2);
        var last = way(robot);
        var at = Robot.Middle(last);
        robot.Click(last).Wait(0.1).ClickAt(at + new Vector2(0, 80)).ClickAt(at);
        foreach (var key in new[] { Key.Escape, Key.Enter, Key.Space, Key.Escape }) robot.Press(key);
        robot.Until(() => robot.Stage.SceneName == to, 6, "the way to " + to).Wait(1.5);
        Assert.Equal((to, true), (robot.Stage.SceneName, robot.Stage.Input.On));
        Assert.Equal(to == "interval" ? 1 : 0, gameManager.panels.Children.Count);
    }

    /// <summary>Some things are kept only when somebody leaves, such as where a tape was halted.</summary>
    [Fact]
    public void Whoever_closes_the_window_keeps_what_the_menu_would_have_kept()
    {
        using var robot = Desk.OpenQuiet("110001").Wait(2);
        gameManager.saveManager.FinishSaving();
        playerdata.itemlist.Add("10001");
        robot.Host.Closed = true;
        robot.Wait(0.1);
        Assert.True(robot.Stage.Quitting);
        Assert.Contains("10001", SaveFile.Read(SaveManager.AutoPath)!.itemlist);
    }

    [Fact]
    public void What_is_typed_over_a_menu_goes_into_no_field_behind_it_until_it_has_gone()
    {
        using var robot = Desk.OpenQuiet("110001").Wait(2);
        var sent = 0;
        var field = Kit.TextField("", 60);
        field.Submitted += () => sent++;
        Home.middle.Add(field.Object.Parent!.At(0, 0, 400, 60));
        robot.Click(field.Object).Type("Edwin");
        gameManager.saveManager.ShowPausePanel();
        robot.Wait(0.5).Type("x").Press(Key.Enter);
        Assert.Equal(("Edwin", 0), (field.Text, sent));
        robot.Press(Key.Escape).Wait(1).Type(" S");
        Assert.Equal("Edwin S", field.Text);        // whoever goes back goes on
    }
}
