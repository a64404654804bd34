/*
 * Plays the opinion contest from the desk with clicks, keys, waits and calls, and checks the
 * result on the board, in Home and in playerdata. Open starts the desk with a chosen list of calls
 * already heard; with Offer and Host in it, Enter leads straight to the board, otherwise a test
 * has to hear them first. LeaveAndComeBack goes to the main scene and continues from there, so
 * what is checked afterwards rests on what the game kept. Board, Home and playerdata are shared
 * state that changes underneath the tests, which is why some of them hold on to a board or a game
 * before they leave.
 */
using Engine;
using static Game.Tests.OpinionPlayer;

namespace Game.Tests;

/// <summary>The opinion game seen from the desktop: from the call that announces it to the one that comes a week later.</summary>
public class OpinionRoadTests
{
    /// <summary>
    /// Offer is the remark that has to be heard before the entry button can be found. Host stands
    /// for the call before the first board, and AWeekLater for the last call, which enters
    /// videotiplist only after a win.
    /// </summary>
    const string Offer = "3700061", Host = "3711111", AWeekLater = "3700060";

    /// <summary>
    /// The calls in heard become the whole videotiplist. If Host is among them, both course flags
    /// are set as well, and the tests that do so play turns without going through the tutorial.
    /// With no calls given, the list is empty and the flags stay as they were.
    /// </summary>
    static Robot Open(string language = "en", int width = 1920, int height = 1080, params string[] heard) =>
        Desk.Open("110004", language, player =>
    {
        player.isstarttask = player.getMask = true;
        player.nickname = "Wren";
        player.itemlist = ["10335", "10336"];
        player.videotiplist = [.. heard];
        if (heard.Contains(Host)) player.isYulunCourse01 = player.isYulunCourse04 = 1;
    }, width, height);

    static Robot Enter(Robot robot)
    {
        // A double click delivers two clicks to the button. The check after it makes sure that
        // they have opened one board and not two on top of each other.
        robot.DoubleClick(robot.FindEntryButton()).Until(() => Board is not null, 10, "the board").Wait(3);
        Assert.Single(Windows.All, window => window.Get<YulunDialog>() is not null);
        return robot;
    }

    /// <summary>
    /// Goes back to the title by way of the pause menu and its question, then continues the game.
    /// The title can be used only when mainScene is there, hence the wait for its name. Read Board
    /// again after this call, because a board taken before belongs to the game that was left.
    /// </summary>
    static void LeaveAndComeBack(Robot robot)
    {
        while (robot.Find("^menu_main") is null) robot.Press(Key.Escape).Wait(0.3);       // a letter may have to be closed first
        robot.Click("^menu_main").Wait(0.5).Click(robot.See<DeleteWindow>().okButton);
        robot.Until(() => robot.Stage.SceneName == "mainScene").Wait(1).ContinueFromTitle().Wait(1);
    }

    /// <summary>
    /// Follows the whole road once: remark, call, tutorial, lost game, second try, won game and the
    /// two calls after it. The second case also covers the other language and a 4:3 window.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Lost_once_and_won_the_second_time(string language, int width, int height)
    {
        using var robot = Open(language, width, height);
        Assert.Null(robot.Find("yulunEnterBtn"));
        robot.Until(() => Home.Remark?.CallId == Offer, 60, "who speaks of it");
        Home.notebook.Show();       // the evidence box must leave room for the button
        robot.HearRemark(Offer).Wait(6);
        // The hit test asks what really lies under the middle of the button. If the open notebook
        // covered it, the object found would not be inside the button.
        Assert.True(Home.notebook.isshow && robot.Stage.Input.Hit(Robot.Middle(robot.FindEntryButton()))!.IsIn(robot.FindEntryButton()));
        robot.Shot($"opinion-{language}-button");

        // Host has not been heard here, so the button brings the call first, and the board opens
        // when the call is over.
        robot.DoubleClick(robot.FindEntryButton()).Until(() => Home.isshowvideo, 5, "Daniel Orme").Wait(3).Shot($"opinion-{language}-daniel").HearCall();
        robot.Until(() => Board is not null, 5, "the board");
        robot.PlayTutorial(UpsettingBox, "opinion-" + language);
        for (var i = 0; i < 5; i++) robot.Wait(i == 0 ? 2 : 3).Shot($"opinion-{language}-turn{i}");
        // The tutorial leaves a turn running; it has to end before PlayToEnd can place the next
        // cards.
        robot.Until(() => !Board!.gameRunning, 20);
        robot.PlayToEnd(UpsettingBox);
        robot.Until(() => Home.isshowvideo, 5, "Daniel Orme").HearCall();
        Assert.Null(Board);
        // The button fades in. Waiting for an Alpha of 1 makes sure that the click meets a button
        // that is fully shown.
        robot.Until(() => robot.Find("readgame") is { Alpha: 1 }, 20, "another try").Shot($"opinion-{language}-lost");
        robot.DoubleClick(robot.See("readgame")).Until(() => Board is not null, 5, "another board").Wait(3);
        // A second try goes straight to the board, without the call that came before the first
        // one.
        Assert.False(Home.isshowvideo);

        robot.PlayToEnd(CalmingBox);
        Assert.True(playerdata.isYulunGameOver);
        robot.Until(() => Home.isshowvideo, 5, "Daniel Orme");
        // After a win the board stays open behind the first call and is gone when the second one
        // begins. After the defeat above it is already gone when its call has been heard.
        Assert.NotNull(Board);
        robot.Wait(3).Shot($"opinion-{language}-won").HearCall();
        robot.Until(() => Home.isshowvideo, 10, "the call of a week later");
        Assert.Null(Board);
        Assert.Null(robot.Find("yulunEnterBtn"));
        Assert.Equal("2021-11-19", Home.hB3Top.Object.GetBelow<Text>().Select(text => text.Content).First(text => text.StartsWith("2021")));
        Assert.Equal("1300134", Home.newsPanel.newslist[^1]);       // the news is a week later, too
        robot.HearCall();
        Assert.Contains(AWeekLater, playerdata.videotiplist);
    }

    /// <summary>Text of the clock, the list and the groups on the board, and the state of the cities.</summary>
    static string Seen() =>
        string.Join('\n', new[] { "yulunTimeDialog", "yulunNewsDialog", "yulunPenziDialog" }.SelectMany(panel => Board!.Object.Find(panel)!.GetBelow<Text>()
        .OrderBy(text => text.Object.ScreenRect.Top).ThenBy(text => text.Object.ScreenRect.Left).Select(text => text.Layout.Plain))) + string.Join(' ', Board!.Game.Cities.Select(city => (city.CalmPeople, city.UpsetPeople)));

    /// <summary>The cards of the turn, each with its box and its posters.</summary>
    static string Table() =>
        string.Join(' ', Board!.Game.Placed.Concat(Board.Game.Unplaced).Select(card => (card.News.ID, card.Box, card.Posters)));

    /// <summary>
    /// After a restart the game continues after the turn that was running. It only starts over if the player wants that.
    /// </summary>
    [Fact]
    public void A_player_who_leaves_in_the_middle_of_a_turn_goes_on_after_it()
    {
        using var robot = Open(heard: [Offer, Host]);
        Enter(robot);
        // Seven finished turns give the clock, the ranking and the cities values that a newly
        // started game would not show.
        for (var turn = 0; turn < 7; turn++)
        {
            robot.PlayTurn(CalmingBox);
            // The extra seconds let the figures on the board come to rest, because Seen reads what
            // is on screen. The return below waits just as long before it compares.
            robot.Until(() => !Board!.gameRunning, 20).Wait(2.5);
        }
        var seen = Seen();
        robot.Shot("opinion-left").Click("yulunBtnCtrlDialog").Wait(1);
        // Three cards are left in different states: one in Spread without posters, one in Hush
        // with two, and one still on the stack with one. A restart that lost a box, a poster or
        // the order of the cards would change the text from Table.
        robot.DragTop(YulunBox.Spread);
        robot.Click("btnAdd").Click("btnAdd").DragTop(YulunBox.Hush);
        robot.Click("btnAdd");
        var table = Table();
        robot.Press(Key.Escape).Wait(0.5).Shot("opinion-pause").See("^menu_goon");
        LeaveAndComeBack(robot);
        Enter(robot).Wait(2.5).Shot("opinion-goes-on");
        Assert.Equal((seen, table), (Seen(), Table()));
        // Table reads the game alone. This compares the pieces on the board with it, in order, so
        // a missing, doubled or misplaced piece is noticed.
        Assert.Equal(Board!.Game.Placed.Concat(Board.Game.Unplaced), Board.Object.GetBelow<YulunNewsBox>().Select(piece => piece.Info));
        robot.PlayTurn(CalmingBox);
        robot.Wait(5);
        // This is the game as it stands five seconds into a running turn. Its time and calm
        // percentage must come back after the restart, so the interrupted turn counts as played.
        var game = Board!.Game;
        LeaveAndComeBack(robot);
        Enter(robot);
        Assert.Equal((game.Time, game.CalmPercent), (Board!.Game.Time, Board.Game.CalmPercent));

        // Starting over has to be confirmed. Then the time is back at 0 and no saved game is left
        // in playerdata.
        robot.Click("btnReplay").Wait(0.6).Click(robot.See<DeleteWindow>().okButton).Wait(5);
        Assert.Equal((0, null), (Board!.Game.Time, playerdata.yulun));
    }

    /// <summary>
    /// The explanation covers neither the country nor the cards nor a running
    /// turn. Another click on the question mark, after a pause, only closes it.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1024, 768)]
    public void What_the_groups_do_can_be_read_again(string language, int width, int height)
    {
        using var robot = Open(language, width, height, [Offer, Host]);
        Enter(robot);
        // The explanation is opened once before the cards are dealt and once while they lie on the
        // table.
        foreach (var cards in new[] { false, true })
        {
            if (cards) robot.Click("yulunBtnCtrlDialog").Wait(1);
            robot.Click("btnAsk").Wait(1.5).Shot($"opinion-groups-{language}-{cards}").See("^yulun_course2");
            var mark = Robot.Middle(robot.See("btnAsk"));
            // Press and release are a second apart. If the press closed the explanation and the
            // release opened it again, it would still be found below.
            robot.Hold(mark).Wait(1).Release(mark).Wait(1);
            Assert.Null(robot.Find("^yulun_course2"));
        }
        robot.PlayTurn(CalmingBox);
        var read = 0;
        Board!.CardRead += _ => read++;
        // The turn is paused, and the click doesn't skip anything.
        robot.Wait(2.5).Click("btnAsk").Wait(30).ClickAt(new(width / 2, height / 3)).Wait(0.5);
        // The first result was read before the pause. Thirty seconds are more than the rest of the
        // turn needs, so a count of 1 shows that the turn stood still, and that the closing click
        // brought no second result.
        Assert.Equal((1, true, null), (read, Board.gameRunning, robot.Find("^yulun_course2")));
        robot.Until(() => !Board.gameRunning, 16);
        Assert.Equal(Board.Game.Cards.Count, read);
    }

    [Fact]
    public void The_board_waits_until_the_lamp_is_closed()
    {
        using var robot = Open(heard: [Offer, Host]);
        // The button is looked up while nothing covers it. The click later goes to this point on
        // the screen and must reach the lamp's window instead of the button.
        var wayIn = robot.FindEntryButton();
        Contest.Start("Digging");
        robot.Until(() => robot.Find<SaoleiDialog>() is not null, 10, "the lamp").Wait(2).Shot("opinion-lamp");
        robot.ClickAt(Robot.Middle(wayIn)).Wait(3);
        Assert.Null(Board);
        robot.See<SaoleiDialog>().Hide();
        Enter(robot);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_who_leaves_during_the_last_turn_has_won_or_lost_all_the_same(bool wins)
    {
        using var robot = Open(heard: [Offer, Host]);
        Enter(robot);
        var board = Board!;
        // PlayTurn returns while the results are still being shown, and the game already knows
        // then whether it is won or lost. The loop therefore ends with the last turn still
        // running, which is the moment to leave.
        while (board.Game is { IsWon: false, IsLost: false })
        {
            robot.Until(() => !board.gameRunning, 20).Wait(0.5);
            robot.PlayTurn(wins ? CalmingBox : UpsettingBox);
        }
        LeaveAndComeBack(robot);
        robot.Click(robot.FindEntryButton()).Until(() => Home.isshowvideo, 10, "Daniel Orme").HearCall();
        robot.Wait(6);
        // The result counts although its turn was never watched to the end, and the saved game is
        // cleared, so the finished game can't be resumed.
        Assert.Equal((wins, null), (playerdata.isYulunGameOver, playerdata.yulun));
    }

    [Fact]
    public void A_won_game_cannot_be_started_again()
    {
        using var robot = Open(heard: [Offer, Host]);
        Enter(robot);
        robot.PlayToEnd(CalmingBox);
        // Confirming a new start after a win must not undo it: both calls still come, as if the
        // button had not been touched.
        robot.Click("btnReplay").Wait(0.6).Click(robot.See<DeleteWindow>().okButton);
        robot.Until(() => Home.isshowvideo, 10, "Daniel Orme").HearCall();
        robot.Until(() => Home.isshowvideo, 10, "the call of a week later").HearCall();
        Assert.Contains(AWeekLater, playerdata.videotiplist);
    }

    [Fact]
    public void The_call_after_a_win_comes_also_after_leaving()
    {
        using var robot = Open(heard: [Offer, Host]);
        Enter(robot);
        robot.PlayToEnd(CalmingBox);
        // One second is too short for the first call to have been heard, so both calls have to
        // come after the return, one after the other.
        robot.Wait(1);
        LeaveAndComeBack(robot);
        robot.Until(() => Home.isshowvideo, 30, "Daniel Orme").HearCall();
        Assert.DoesNotContain(AWeekLater, playerdata.videotiplist);
        robot.Until(() => Home.isshowvideo, 30, "the call of a week later").HearCall();
        Assert.Contains(AWeekLater, playerdata.videotiplist);
        Assert.Null(robot.Find("yulunEnterBtn"));
        LeaveAndComeBack(robot);
        Assert.False(robot.Wait(15).Find<VideoDialog>() is not null);       // the call comes only once
    }
}
