/*
 * Plays the reasoning boards as a player would: a scripted robot opens the desktop, clicks, drags
 * and types, and the tests then look at what is on screen and what was saved.
 * BoardPlayer.OpenDesktop starts every run, often with a state callback that puts the player on a
 * certain page or takes something away before the board opens. The answers to give are read from
 * the board data through BoardPlayer.Read, so most tests follow the data when it changes. Progress
 * is checked in playerdata.boardpages and playerdata.reasoninglist, and the windows through Home
 * and gameManager, which the tests reach as shared state and not through the robot.
 */
using System.Numerics;
using Data;
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Pages are counted in two ways here. In playerdata.boardpages and in Solve's from and pages they
/// count from 0, and pages is the end that is no longer played: from 2, pages 3 plays only index 2.
/// Several theories take page numbers from 1 and subtract 1 when they seed the save. A stored value
/// equal to Pages.Length means that the last page is solved, but the verdict is recorded only once
/// the id is in reasoninglist.
/// </summary>
public class BoardTests
{
    /// <summary>
    /// Plays each listed board in both languages from the dealing of the pieces to the call after
    /// the verdict, giving wrong answers first. A wrong answer that left something behind would
    /// keep the right one from being accepted, so the end of the board would not be reached.
    /// </summary>
    [Theory]
    [InlineData("4001", "en")]
    [InlineData("4001", "cn")]
    [InlineData("4003", "en")]
    [InlineData("4003", "cn")]
    [InlineData("4004", "en")]
    [InlineData("4004", "cn")]
    [InlineData("4005", "en")]
    [InlineData("4005", "cn")]
    [InlineData("4006", "en")]
    [InlineData("4006", "cn")]
    [InlineData("4007", "en")]
    [InlineData("4007", "cn")]
    [InlineData("4008", "en")]
    [InlineData("4008", "cn")]
    [InlineData("4009", "en")]
    [InlineData("4009", "cn")]
    [InlineData("4010", "en")]
    [InlineData("4010", "cn")]
    public void Wrong_answers_do_no_harm_and_the_right_ones_end_in_the_verdict_and_its_call(string id, string language)
    {
        var board = BoardPlayer.Read(id);
        using var robot = BoardPlayer.OpenDesktop(id, language);
        robot.Shot($"board-{id}-{language}-desk");
        robot.Click(Home.goalDialog.goalitemlist[board.Goal]).Wait(3).Shot($"board-{id}-{language}-dealt");
        robot.BeginPage();
        robot.Solve(id, wrongFirst: true, shots: true);
        // Both lists must hold the id while the verdict is still on screen, so that a player who
        // quits at this point has not lost the solved board.
        Assert.Contains(id, playerdata.reasoninglist);
        Assert.Contains(id, playerdata.canweizhuangcondition);
        robot.See("^board_continue");
        robot.Shot($"board-{id}-{language}-verdict");
        // The click closes the verdict. The wait leaves time for the row to be completed and the
        // call to begin, which the next three lines check together.
        robot.ClickAt(new(960, 500)).Wait(5);
        Assert.True(Home.goalDialog.goalitemlist[board.Goal].IsComplete);
        Assert.True(Home.isshowvideo);
        Assert.Null(gameManager.reasoningManager!.open);
    }

    /// <summary>
    /// Solves the pages with index 0 and 1, leaves, enters the desktop again and answers index 2.
    /// </summary>
    [Fact]
    public void A_begun_board_can_be_left_and_goes_on_where_it_was_also_in_another_evening()
    {
        using var robot = BoardPlayer.OpenDesktop("4001");
        robot.OpenBoard("4001").Solve("4001", pages: 2);
        robot.Click("btn_exit").Wait(1);
        Assert.Null(gameManager.reasoningManager!.open);
        // Home must have given up holding back calls when the board closes, or nobody could ring
        // afterwards.
        Assert.False(Home.WindowHoldsCalls);

        robot.Open("homego").Wait(3);
        robot.OpenBoard("4001").Shot("board-resumed");
        // One click on the first right piece is enough for this page. The stored value goes from 2
        // to 3, which shows that the board went on at the third page and didn't start over.
        robot.Click(BoardPlayer.Read("4001").Pages[2].Pieces.First(piece => piece.Right).Text).Click("btn_sure").Wait(5);
        Assert.Equal(3, playerdata.boardpages["4001"]);
    }

    /// <summary>
    /// Return is pressed while the mouse still holds a card. The page is judged and passed under
    /// the player's hand, and the later release must not carry the card off.
    /// </summary>
    [Fact]
    public void A_card_that_is_dragged_while_return_confirms_the_page_stays_in_its_place()
    {
        const string id = "4005";
        // Not every Place page names its places, so the first one that does is looked up. Its
        // index is also the value the save is seeded with.
        var page = Array.FindIndex(BoardPlayer.Read(id).Pages, step => step.Task == BoardTask.Place && step.Places.Length > 0);
        using var robot = BoardPlayer.OpenDesktop(id, state: player => player.boardpages[id] = page);
        robot.OpenBoard(id);
        // A clicked piece goes to a free place by itself, so clicking in the order of the places
        // fills each with its own piece and makes the answer right.
        foreach (var piece in BoardPlayer.Read(id).Pages[page].Pieces.Where(piece => piece.Place >= 0).OrderBy(piece => piece.Place))
            robot.Click(piece.Text).Wait(0.3);
        var card = robot.See<ReasoningStep>().Object.GetBelow<ReasoningDragRole>().First(card => card.Blank is not null);
        var at = Robot.Middle(card.Object);
        // The two moves away from the card turn the press into a drag before Return comes. The
        // three seconds let the page be judged while the button is still down.
        robot.Hold(at).Hover(at + new Vector2(60, 200)).Hover(at + new Vector2(60, 300)).Press(Key.Enter).Wait(3).Release(at + new Vector2(60, 300)).Wait(0.3);
        // Compares position and progress in one go. If the card had lost its blank, the expected
        // position would be null and the comparison would fail too.
        Assert.Equal((card.Blank?.Object.Position, page + 1), (card.Object.Position, playerdata.boardpages[id]));
        Assert.True(robot.See("btn_sure").Get<Button>()!.CanClick);
    }

    /// <summary>
    /// Here the answer is chosen but never confirmed, so what must survive is the choice itself and
    /// not the number of solved pages.
    /// </summary>
    [Fact]
    public void On_a_page_that_is_begun_the_cards_lie_where_they_lay()
    {
        using var robot = BoardPlayer.OpenDesktop("4009");
        var right = BoardPlayer.Read("4009").Pages[0].Pieces.Where(piece => piece.Right).Select(piece => I18N.Say(piece.Text)).ToArray();
        robot.OpenBoard("4009").Click(right[0]).Click(right[1]).Click("btn_exit").Wait(1);
        Assert.Null(gameManager.reasoningManager!.open);
        Assert.False(Home.IsTakenOver);
        robot.Click(Home.goalDialog.goalitemlist[BoardPlayer.Read("4009").Goal]).Wait(1);
        // The comparison is by order as well: the chosen answers must come up on screen in the
        // same order as in the board data, and no third one may be on.
        Assert.Equal(right[..2], robot.OnScreen.Select(o => o.Get<ReasonToggle>()).OfType<ReasonToggle>().Where(answer => answer.IsOn).Select(answer => I18N.Say(answer.Text)));
        robot.Shot("board-returned");
    }

    /// <summary>
    /// Follows one missing clue through its hint three times. Only when the letter has been open
    /// long enough does asking again mark the sentence in it.
    /// </summary>
    [Fact]
    public void A_sentence_that_a_board_misses_shines_once_its_letter_was_read_and_the_player_asks_again()
    {
        // Two clues are taken away but only 10004 is asked about, so 10002 serves as the
        // counterexample at the end.
        using var robot = BoardPlayer.OpenDesktop("4001", state: player => player.itemlist.RemoveAll(clue => clue is "10002" or "10004"));
        Ask();
        robot.Click("hint_go").Until(() => Home.browserMail is { IsReading: true }, 4, "the letter").Wait(1);
        Assert.False(robot.IsHighlighted("10004"));
        Ask();      // too soon: the letter can't have been read yet
        robot.Press(Key.Escape).Wait(1);
        Assert.False(robot.IsHighlighted("10004"));
        // The 40 seconds let the letter count as read. Without them the next question would end
        // like the one before, with nothing highlighted.
        robot.Wait(40);
        Ask();
        robot.Shot("board-4001-again").Click("hint_go").Wait(4);
        Assert.True(robot.IsHighlighted("10004"));
        Assert.False(robot.IsHighlighted("10002"));        // the player hasn't asked about this clue
        robot.Shot("board-4001-sought");

        void Ask()
        {
            // Opens the board by its row and hovers over the missing clue, which brings up its
            // hint. The click that follows keeps the hint open, so that hint_go can be reached
            // with the mouse.
            robot.Click(Home.goalDialog.goalitemlist[BoardPlayer.Read("4001").Goal]).Wait(3).Hover(robot.See("clue10004")).Wait(0.3);
            robot.See(Advice.For(["10004"])!.ToString());
            robot.Click("clue10004").Wait(0.3);
        }
    }

    /// <summary>
    /// Unlike a mere closing of the board, opening homego again builds the desktop from the saved
    /// progress, so the rest has to be solved with what was stored after two pages.
    /// </summary>
    [Theory]
    [InlineData("4004")]
    [InlineData("4006")]
    public void A_board_left_half_way_can_be_solved_on_another_evening(string id)
    {
        using var robot = BoardPlayer.OpenDesktop(id);
        robot.OpenBoard(id).Solve(id, pages: 2).Click("btn_exit").Wait(1).Open("homego").Wait(3);
        robot.OpenBoard(id).Solve(id, from: 2);
        Assert.Contains(id, playerdata.reasoninglist);
    }

    /// <summary>
    /// Leaves after every page but the last and opens the board again at 800 by 600. Each round
    /// demands the question of page i, so both a page that is lost and one that is skipped would be
    /// noticed.
    /// </summary>
    [Theory]
    [InlineData("4005", "en")]
    [InlineData("4007", "en")]
    [InlineData("4007", "cn")]
    [InlineData("4008", "en")]
    [InlineData("4009", "en")]
    [InlineData("4010", "cn")]
    public void A_player_who_leaves_on_any_page_finds_it_again_and_can_read_it_in_a_small_window(string id, string language)
    {
        using var robot = BoardPlayer.OpenDesktop(id, language, width: 800, height: 600);
        var steps = BoardPlayer.Read(id).Pages;
        for (var i = 0; i < steps.Length; i++)
        {
            robot.OpenBoard(id).See(I18N.Say(steps[i].Question));
            robot.Wait(1).Shot($"board-{id}-{language}-small{i}").Solve(id, from: i, pages: i + 1);
            // After the last page the verdict follows, so there is no page to leave.
            if (i < steps.Length - 1) robot.Click("btn_exit").Wait(1);
        }
        Assert.Contains(id, playerdata.reasoninglist);
    }

    /// <summary>
    /// Each page is opened twice: once to leave it unanswered with Escape, which must not move the
    /// progress, and once to solve it.
    /// </summary>
    [Fact]
    public void A_board_can_be_left_on_every_page_and_is_still_solved_on_another_evening()
    {
        const string id = "4008";
        var board = BoardPlayer.Read(id);
        using var robot = BoardPlayer.OpenDesktop(id);
        for (var page = 0; page < board.Pages.Length; page++)
        {
            robot.OpenBoard(id).See(board.Pages[page].Question);
            robot.Press(Key.Escape).Wait(1);
            Assert.Null(gameManager.reasoningManager!.open);
            robot.OpenBoard(id).Solve(id, from: page, pages: page + 1);
            // Between pages the desktop is built anew too. After the last page that is left to the
            // lines below, since the verdict must be closed first.
            if (page < board.Pages.Length - 1) robot.Click("btn_exit").Wait(1).Open("homego").Wait(3);
        }
        robot.ClickAt(new(960, 500)).Wait(5);
        // The row is looked at only after another start, so its completion has to come from the
        // save and not from the window that was just closed.
        robot.Open("homego").Wait(3);
        Assert.True(Home.goalDialog.goalitemlist[board.Goal].IsComplete);
    }

    /// <summary>
    /// The save says that five pages are solved while the id isn't in reasoninglist yet. Opening
    /// the board must then lead straight to the verdict, as there is no question left to show.
    /// </summary>
    [Fact]
    public void A_player_who_leaves_between_the_last_answer_and_the_verdict_finds_the_verdict()
    {
        using var robot = BoardPlayer.OpenDesktop("4003", state: player => player.boardpages["4003"] = 5);
        robot.OpenBoard("4003").Wait(4);
        Assert.Contains("4003", playerdata.reasoninglist);
        robot.ClickAt(new(960, 500)).Wait(5);
        Assert.True(Home.isshowvideo);
    }

    /// <summary>
    /// Goes through the time after the last right answer in steps of 0.2 seconds and leaves once at
    /// each of them. Whatever the moment, the board must close cleanly, must not count as solved,
    /// and must open again.
    /// </summary>
    [Theory]
    [InlineData("4001")]
    [InlineData("4004")]
    public void A_player_who_leaves_at_any_moment_after_the_last_right_answer_can_open_the_board_again_and_hears_the_verdict(string id)
    {
        using var robot = BoardPlayer.OpenDesktop(id);
        const double Read = 6;      // seconds until the results have been read
        var board = BoardPlayer.Read(id);
        for (var after = 0.1; after < 20; after += 0.2)
        {
            // Each round starts again on the last page, because the round before has stored it as
            // solved.
            playerdata.boardpages[id] = board.Pages.Length - 1;
            robot.OpenBoard(id).Wait(0.5);
            BoardPlayer.AnswerRightly(robot, board.Pages[^1]);
            // Time is counted from the moment the page is solved. Up to 6 seconds the robot just
            // waits; beyond that it presses Return twice to go on and waits for the rest. With
            // after at 7.1 that is 6 seconds, two presses and another 1.1 seconds.
            robot.Until(() => playerdata.reasoninglist.Contains(id) || playerdata.boardpages[id] == board.Pages.Length, 10, "the last page is solved").Wait(Math.Min(after, Read));
            if (after > Read) robot.Press(Key.Enter).Press(Key.Enter).Wait(after - Read);
            // The sweep ends by itself when there is no exit button any more. If that never
            // happened within 20 seconds, the search for the verdict below would find that out.
            if (robot.Find("btn_exit") is not { } exit) break;      // the verdict is shown
            robot.Click(exit).Wait(3);
            // Solved pages alone don't count as a solved board: the id may be recorded only with
            // the verdict, or a player who left early would never hear it.
            Assert.DoesNotContain(id, playerdata.reasoninglist);
            Assert.Null(gameManager.reasoningManager!.open);
        }
        robot.See("^board_continue");
        robot.ClickAt(new(960, 500)).Wait(5);
        Assert.True(Home.goalDialog.goalitemlist[board.Goal].IsComplete);
        Assert.True(Home.isshowvideo);
    }

    /// <summary>A call comes as soon as the board has closed, while the player may still be clicking.</summary>
    [Fact]
    public void Clicking_on_after_closing_a_solved_board_opens_nothing_behind_it()
    {
        using var robot = BoardPlayer.OpenDesktop("4001");
        var pressed = 0;
        robot.OpenBoard("4001").Solve("4001").See("^board_continue");
        // Fills the whole middle of the desk and counts each click that reaches it, whichever spot
        // the board would otherwise have let through.
        Home.middle.Add(new SceneObject("behind").Fill().OnClick(() => pressed++));
        while (!Home.isshowvideo) robot.ClickAt(new(960, 500)).Wait(0.4);
        // One more click falls just after the call has begun. The call is then heard to its end,
        // so that the counter covers the whole time in which windows come and go.
        robot.ClickAt(new(960, 500)).Wait(2).HearCall().Wait(1);
        Assert.Equal(0, pressed);
    }

    /// <summary>
    /// A consequence that would ring at once is set off while the board is open. It has to be put
    /// off, not dropped: nothing comes in three seconds, but the call is there one second after
    /// leaving.
    /// </summary>
    [Fact]
    public void What_went_wrong_meanwhile_is_told_after_the_board()
    {
        using var robot = BoardPlayer.OpenDesktop("4001");
        robot.OpenBoard("4001");
        Consequences.Do("comment chat");
        Assert.Null(robot.Wait(3).Find<VideoDialog>());
        robot.Click("btn_exit").Wait(1).See<VideoDialog>();
    }

    /// <summary>
    /// Escape comes right after the click on the row, with no wait between them, so the board is
    /// still on its way in. The title of the question must be readable on the desk again
    /// afterwards.
    /// </summary>
    [Fact]
    public void A_board_that_is_left_while_it_opens_gives_the_desk_back()
    {
        using var robot = BoardPlayer.OpenDesktop("4001");
        var row = Home.goalDialog.goalitemlist["2000001"];
        robot.Click(row).Press(Key.Escape).Wait(2).See(Tables.Questions["2000001"].title);
    }

    /// <summary>
    /// Runs once in a large window and once in a small one, because the message about what is
    /// missing must find room beside the clues and faces in both.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1024, 768)]
    public void With_a_piece_missing_the_board_says_where_to_look_and_cannot_be_begun(string language, int width, int height)
    {
        // The item list is arranged so that just one piece, 10017, is missing. The message looked
        // for below is made with that number.
        using var robot = BoardPlayer.OpenDesktop("4001", language, player => player.itemlist = [.. player.itemlist.Except(["10017"]), "10005", "10010"], width, height);
        robot.Click(Home.goalDialog.goalitemlist["2000001"]).Wait(6);
        Assert.Null(robot.Find("btn_begin"));
        // The sentence is cut at its number and only the part before it is searched for.
        var help = robot.See(I18N.Say("^board_missing", "1").Split('1')[0]);
        // Neither a clue nor anything in the row of faces may overlap the message. The rectangles
        // on screen are compared, so this also fails when the layout only goes wrong at one window
        // size.
        Assert.DoesNotContain(robot.OnScreen, o => (o.Name.StartsWith("clue1") || o.IsIn(robot.See("faces"))) && o.ScreenRect.IntersectsWith(help.ScreenRect));
        var hint = Advice.For(["10017"])!.ToString();
        robot.Click("clue10017").Hover(robot.See("btn_exit")).See(hint);      // the hint stays, so that it can be read
        // Following the hint has to close the board as well, or it would cover the window to which
        // the hint leads.
        robot.Shot($"board-missing-{language}").Click("hint_go").Wait(1).See<ChatLogin>();
        Assert.Null(gameManager.reasoningManager!.open);
    }

    /// <summary>
    /// Having begun a board once doesn't free it from the check of its papers. The last clue is
    /// taken away after the first visit, and the next one must show the message and no page.
    /// </summary>
    [Fact]
    public void A_board_that_was_begun_waits_for_a_paper_that_was_taken_back()
    {
        using var robot = BoardPlayer.OpenDesktop("4005");
        var board = BoardPlayer.Read("4005");
        robot.OpenBoard("4005").Click("btn_exit").Wait(1);
        Home.notebook.DeleteSpecialItem(board.Clues[^1].Clue);
        robot.Click(Home.goalDialog.goalitemlist[board.Goal]).Wait(6).See(I18N.Say("^board_missing", "1").Split('1')[0]);
        Assert.Null(robot.Find("btn_begin"));
        Assert.Null(robot.Find<ReasoningStep>());
    }

    /// <summary>
    /// Opens, replaces and closes the papers beside the question. At most two lie open at a time,
    /// and Escape closes them before it closes the board.
    /// </summary>
    [Fact]
    public void The_whole_text_behind_a_clue_can_be_read_beside_the_question()
    {
        using var robot = BoardPlayer.OpenDesktop("4001", "cn");
        robot.OpenBoard("4001").Click("clue10021").Click("clue10017").Wait(0.5).Shot("board-proofs");
        Assert.Equal(2, robot.OnScreen.Count(o => o.Name.StartsWith("proof")));
        LieBeside();
        // This is the third paper. Later one is closed and just one is left, so opening 10004 must
        // already have put 10021 away: 3 opened, 1 replaced, 1 closed.
        robot.Click(robot.See("clue10004").Find("name")!).Wait(0.5).See("proof10004");      // its name is visible below the page
        Assert.Null(robot.Find("clue10004"));
        robot.Click(robot.See("proof10017").Find("btn_close")!).Wait(0.5);
        Assert.Equal(1, robot.OnScreen.Count(o => o.Name.StartsWith("proof")));
        LieBeside();
        // The first Escape takes only the papers, the second the board. A single press that did
        // both would throw the player out of the question.
        robot.Press(Key.Escape).Wait(0.5);
        Assert.DoesNotContain(robot.OnScreen, o => o.Name.StartsWith("proof"));
        Assert.NotNull(gameManager.reasoningManager!.open);
        robot.Press(Key.Escape).Wait(1);
        Assert.Null(gameManager.reasoningManager!.open);

        void LieBeside()
        {
            // The question is made narrower by one unit on the left and on the right, so that a
            // paper that just meets its edge doesn't count as covering it.
            var question = SKRect.Inflate(robot.See("middlePanel").ScreenRect, -1, 0);
            Assert.DoesNotContain(robot.OnScreen, o => o.Name.StartsWith("proof") && o.ScreenRect.IntersectsWith(question));
        }
    }

    /// <summary>
    /// Three clues open the same log at different sentences. In each case the sentence meant must
    /// be scrolled into view, whatever the language and window size do to the line breaks.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("tc", 1280, 1024)]
    [InlineData("cn", 800, 600)]
    public void The_same_log_opens_where_it_says_what_is_meant(string language, int width, int height)
    {
        using var robot = BoardPlayer.OpenDesktop("4006", language, width: width, height: height);
        robot.OpenBoard("4006");
        foreach (var clue in new[] { "10233", "10234", "10243" })
        {
            robot.Click(robot.See("clue" + clue).Find("name")!).Wait(0.5).Shot($"board-log-{language}-{clue}");
            var log = robot.See("proof" + clue);
            // Fails if no line in the text is marked, and also if there are two, such as a mark
            // left over from the clue opened before.
            var meant = Assert.Single(log.GetBelow<PencilLine>(), line => line.IsInText);
            Assert.True(log.ScreenRect.Contains(meant.Object.ScreenRect));
        }
    }

    /// <summary>
    /// The places found in the picture must be listed beside the question with their texts, and the
    /// enlarged photo must carry the numbers 1 to 4 that go with them.
    /// </summary>
    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void What_was_found_in_a_picture_can_be_read_on_the_board_too(string language)
    {
        using var robot = BoardPlayer.OpenDesktop("4009", language, state: player => player.boardpages["4009"] = 2, width: 1600, height: 900);
        robot.OpenBoard("4009").Click("clue10465").Wait(1).Shot($"board-searched-{language}");
        var found = gameManager.dataManager.GetCloseUps("c5_house");
        // The count is fixed here so that the loops below can't pass by running over an empty
        // list.
        Assert.Equal(4, found.Length);
        foreach (var place in found) robot.See(I18N.Say(place.Text));
        robot.Click(robot.See("proof10465").GetBelow<Photo>().First().Object).Wait(1).Shot($"board-searched-{language}-near");
        for (var i = 1; i <= found.Length; i++)
            Assert.Contains(robot.See("nearPhoto").GetBelow<Text>(), text => text.Content == i.ToString());
    }

    /// <summary>
    /// An almost right answer: number of its pieces, how many pieces turn red and
    /// for how many seconds, and how many are still chosen or placed after that.
    /// </summary>
    [Theory]
    [InlineData("4001", 1, 1, 1, 1.5, 1)]
    [InlineData("4003", 1, 3, 3, 1, 0)]
    [InlineData("4003", 2, 3, 6, 1.5, 0)]
    [InlineData("4003", 3, 1, 1, 1, 0)]
    [InlineData("4003", 4, 2, 2, 1, 0)]
    [InlineData("4003", 5, 1, 1, 1, 0)]
    [InlineData("4004", 1, 1, 1, 1, 0)]
    [InlineData("4004", 2, 1, 1, 1, 0)]
    [InlineData("4004", 3, 1, 1, 1, 0)]
    [InlineData("4004", 4, 8, 8, 1.5, 8)]
    [InlineData("4005", 1, 4, 4, 1.5, 0)]
    [InlineData("4006", 2, 2, 2, 1.2, 0)]
    [InlineData("4006", 4, 1, 1, 1.5, 1)]
    [InlineData("4007", 1, 6, 6, 1, 0)]
    [InlineData("4007", 3, 1, 1, 1.5, 1)]
    [InlineData("4007", 6, 3, 3, 1.8, 0)]
    [InlineData("4008", 2, 1, 1, 1.2, 0)]
    [InlineData("4008", 3, 8, 8, 1, 0)]
    [InlineData("4008", 5, 4, 4, 1, 0)]
    [InlineData("4009", 1, 5, 5, 0.8, 0)]
    [InlineData("4009", 4, 1, 1, 1.5, 1)]
    [InlineData("4010", 1, 1, 1, 1.2, 0)]
    [InlineData("4010", 2, 2, 2, 1.2, 0)]
    [InlineData("4010", 3, 1, 4, 1.2, 1)]
    [InlineData("4010", 4, 3, 3, 1.2, 0)]
    public void A_wrong_answer_costs_what_its_page_says(string id, int page, int given, int red, double time, int left)
    {
        var step = BoardPlayer.Read(id).Pages[page - 1];
        foreach (var language in new[] { "en", "cn" })
        {
            // Each language gets a desktop of its own, which is disposed before the next one
            // opens. The page counts from 1 in the data above, so 1 is subtracted for the save.
            using var robot = BoardPlayer.OpenDesktop(id, language, player => player.boardpages[id] = page - 1);
            robot.OpenBoard(id).Wait(1);
            BoardPlayer.AnswerNearlyRight(robot, step);
            Assert.Equal(red, BoardPlayer.CountRed(robot));
            // On a page whose mistake is Drops the pieces are gone at once, though they are still
            // counted as red. On other pages they stay where they are until the time is up.
            Assert.Equal(step.Mistake == BoardMistake.Drops ? 0 : given, BoardPlayer.CountGiven(robot));
            robot.Shot($"board-{id}-{page}-{language}-red");
            // If nothing is to be left, the pieces are locked until they are cleared, so the robot
            // tries to change them meanwhile. If some stay, it keeps its hands off, as its clicks
            // would change the number that is checked.
            if (left == 0) HurryOn(time - 0.2); else robot.Wait(time - 0.2);
            Assert.Equal(step.Mistake == BoardMistake.Drops ? 0 : given, BoardPlayer.CountGiven(robot));
            // The change is caught between two looks: 0.2 seconds before the time and 0.2 after
            // it. For a time of 1.5 the pieces must still lie there at 1.3 and be settled at 1.7.
            robot.Wait(0.4);
            Assert.Equal((0, left), (BoardPlayer.CountRed(robot), BoardPlayer.CountGiven(robot)));
            robot.Wait(0.4).Shot($"board-{id}-{page}-{language}-after");
            // After the mistake the page must take the right answer, even when some of the wrong
            // pieces have stayed.
            BoardPlayer.AnswerRightly(robot, step);
            robot.Until(() => playerdata.reasoninglist.Contains(id) || playerdata.boardpages.GetValueOrDefault(id) == page, 5, "the page is solved");

            // Clicks at random for this time. Pieces that are about to be cleared can't be changed.
            void HurryOn(double seconds)
            {
                // The fixed seed makes the same clicks come in each run, so a failure can be
                // repeated.
                var (end, chance) = (Clock.Now + seconds, new Random(1));
                while (Clock.Now < end - 0.3)
                {
                    BoardPlayer.ChangeRandomPart(robot, step, chance);
                    robot.Press(Key.Enter);
                }
                // The clicking stops 0.3 seconds early, because a change may take time itself. The
                // rest is waited for exactly, so the caller's look comes at the planned moment.
                robot.Wait(end - Clock.Now);
            }
        }
    }

    /// <summary>Pages with more than one right answer.</summary>
    public static TheoryData<string, int> PagesWithSeveralAnswers()
    {
        // The index is passed on as it is, counting from 0, and the theory that uses it writes it
        // straight into the save.
        var pages = new TheoryData<string, int>();
        foreach (var (id, board) in WindowFile.ReadAll<Board>(Resources.Root))
            for (var i = 0; i < board.Pages.Length; i++)
                if (board.Pages[i].Task == BoardTask.Choose && board.Pages[i].Pieces.Count(piece => piece.Right) > 1)
                    pages.Add(id, i);
        return pages;
    }

    /// <summary>
    /// Guards against solving a page by trial: changing one piece at a time and watching the reply
    /// must not lead to the right answer.
    /// </summary>
    [Theory]
    [MemberData(nameof(PagesWithSeveralAnswers))]
    public void A_player_who_changes_one_answer_and_confirms_again_and_again_gets_nowhere(string id, int page)
    {
        // 600 tries at 0.3 seconds each make 180 seconds.
        const int inThreeMinutes = 600;
        using var robot = BoardPlayer.OpenDesktop(id, state: player => player.boardpages[id] = page);
        robot.OpenBoard(id).Wait(1);
        var (step, chance) = (BoardPlayer.Read(id).Pages[page], new Random(1));
        for (var i = 0; i < inThreeMinutes; i++)
        {
            BoardPlayer.ChangeRandomPart(robot, step, chance);
            robot.Press(Key.Enter).Wait(0.3);
            Assert.Equal(page, playerdata.boardpages[id]);
        }
    }

    /// <summary>
    /// All pieces that belong to the answer are laid down but one. Return must then do nothing: no
    /// piece turns red and none is taken back.
    /// </summary>
    [Theory]
    [InlineData("4005", 1)]
    [InlineData("4007", 1)]
    [InlineData("4008", 3)]
    [InlineData("4008", 5)]
    public void Pieces_are_judged_when_no_place_is_empty(string id, int page)
    {
        using var robot = BoardPlayer.OpenDesktop(id, state: player => player.boardpages[id] = page - 1);
        var pieces = BoardPlayer.Read(id).Pages[page - 1].Pieces.Where(piece => piece.Right || piece.Place >= 0).ToArray();
        robot.OpenBoard(id).Wait(1);
        // Leaving out the first piece keeps one place empty. On a page that takes four pieces,
        // three are given and three must still be there after Return.
        foreach (var piece in pieces[1..]) robot.Click(piece.Text).Wait(0.3);
        robot.Press(Key.Enter).Wait(0.1);
        Assert.Equal((0, pieces.Length - 1), (BoardPlayer.CountRed(robot), BoardPlayer.CountGiven(robot)));
    }

    /// <summary>One page of each kind of task, and of each kind of mistake.</summary>
    public static TheoryData<string, int> EveryKindOfPage()
    {
        var pages = new TheoryData<string, int>();
        // The kind joins the task, the mistake and whether ReasoningSidesStep handles the page.
        // DistinctBy keeps the first page of each combination, so a new combination in the board
        // data gets its own run without a change here. Unlike the list above, pages count from 1.
        var all = WindowFile.ReadAll<Board>(Resources.Root).SelectMany(board => board.Item2.Pages.Select((step, i) => (board.Item1, Page: i + 1, Kind: (step.Task, step.Mistake, ReasoningSidesStep.IsFor(step)))));
        foreach (var (id, page, _) in all.DistinctBy(page => page.Kind)) pages.Add(id, page);
        return pages;
    }

    /// <summary>
    /// Looks for spots where a piece can be seen but not taken, for instance because something else
    /// lies over it. The list of such spots must be empty.
    /// </summary>
    [Theory]
    [MemberData(nameof(EveryKindOfPage))]
    public void Every_piece_can_be_taken_wherever_it_is_seen(string id, int page)
    {
        using var robot = BoardPlayer.OpenDesktop(id, state: player => player.boardpages[id] = page - 1);
        Assert.Empty(ReachCheck.DeadSpots(robot.OpenBoard(id).Wait(1).Shot($"board-pieces-{id}-{page}")));
    }

    /// <summary>
    /// Leaves in the middle of the red phase. The save must not hold the red state, and the page
    /// must be solvable after coming back.
    /// </summary>
    [Theory]
    [MemberData(nameof(EveryKindOfPage))]
    public void A_player_who_leaves_while_an_answer_is_red_saves_nothing_and_can_go_on(string id, int page)
    {
        using var robot = BoardPlayer.OpenDesktop(id, state: player => player.boardpages[id] = page - 1);
        var step = BoardPlayer.Read(id).Pages[page - 1];
        robot.OpenBoard(id).Wait(1);
        BoardPlayer.AnswerNearlyRight(robot, step);
        // What lies there after the return depends on the page. Spelled words come back, and so do
        // chosen answers whose mistake is Stays or All, so their number is taken now, before
        // leaving. On other pages the player starts with nothing.
        var left = (step.Task, step.Mistake) is (BoardTask.Spell, _) or (BoardTask.Choose, BoardMistake.Stays or BoardMistake.All) ? BoardPlayer.CountGiven(robot) : 0;
        robot.Click("btn_exit").Wait(2).OpenBoard(id).Wait(2);
        Assert.Equal((0, left), (BoardPlayer.CountRed(robot), BoardPlayer.CountGiven(robot)));
        BoardPlayer.AnswerRightly(robot, step);
        robot.Until(() => playerdata.reasoninglist.Contains(id) || playerdata.boardpages[id] == page, 5, "the page is solved");
    }

    /// <summary>
    /// If only the wrong wheel changed its color, each wheel could be solved on its own. So both
    /// must be colored, although the first one is right.
    /// </summary>
    [Fact]
    public void A_wrong_number_doesnt_say_which_wheel_shows_it()
    {
        using var robot = BoardPlayer.OpenDesktop("4009", state: player => player.boardpages["4009"] = 2);
        robot.OpenBoard("4009").Wait(1);
        var wheels = robot.See("middlePanel").GetBelow<TimePanel>().ToArray();
        // Only the first wheel is turned to its right number. The second stays as it was dealt,
        // which makes the answer as a whole wrong.
        while (wheels[0].current != BoardPlayer.Read("4009").Pages[2].Pieces[0].Place)
            robot.Click(wheels[0].Object.Find("btn_up")!).Wait(0.6);
        robot.Click("btn_sure").Wait(0.1);
        var colors = wheels.Select(wheel => wheel.Object.GetBelow<Panel>().First().Color).ToArray();
        robot.Wait(2);
        // The colors kept from just after the confirmation are compared with those two seconds
        // later. A wheel that was never colored would show no difference and give false. The list
        // also demands that there are just two wheels.
        Assert.Equal([true, true], wheels.Zip(colors, (wheel, color) => wheel.Object.GetBelow<Panel>().First().Color != color));
    }

    /// <summary>
    /// The nearly right answer gives two of the three pieces and must be called too few. Then every
    /// piece on the page is chosen, which contains all three right ones and must still be refused.
    /// </summary>
    [Theory]
    [InlineData("en", "Too few. You need all 3 in one go.", "Too many. 3 of 3 right.")]
    [InlineData("cn", "选少了。三条都选对才算。", "选多了。选对了三条。")]
    [InlineData("tc", "選少了，一共有3個。要一次全對才行。", "選多了。3個裡對了3個。")]
    public void An_answer_tells_whether_something_is_missing_or_too_much(string language, string missing, string tooMany)
    {
        using var robot = BoardPlayer.OpenDesktop("4010", language, player => player.boardpages["4010"] = 1);
        var step = BoardPlayer.Read("4010").Pages[1];
        robot.OpenBoard("4010").Wait(1);
        BoardPlayer.AnswerNearlyRight(robot, step);
        // The wait is longer than the 1.2 seconds after which this page clears its pieces. Each
        // click below therefore chooses a piece; one that was still chosen would be taken back
        // instead.
        robot.Wait(2).See(missing);
        foreach (var piece in step.Pieces) robot.Click(piece.Text);
        robot.Click("btn_sure").Wait(2).Shot($"board-toomany-{language}").See(tooMany);
    }

    /// <summary>
    /// Ties three threads of which one is right, and expects all to fall. Then the same page is
    /// solved by clicks.
    /// </summary>
    [Fact]
    public void All_threads_fall_when_one_is_wrong()
    {
        using var robot = BoardPlayer.OpenDesktop("4003", state: player => player.boardpages["4003"] = 1);
        robot.OpenBoard("4003").Wait(1);
        var step = BoardPlayer.Read("4003").Pages[1];
        string Piece(int place) => step.Pieces.First(piece => piece.Place == place).Text;
        void Tie(int place, string text) => robot.Drag(robot.See(step.Places[place]), robot.See(text)).Wait(0.2);
        // Place 0 gets its own piece, place 1 the piece of place 2, and place 2 a piece that
        // belongs nowhere, as its Place is negative. That makes one right of three, the number in
        // the sentence below.
        Tie(0, Piece(0));
        Tie(1, Piece(2));
        Tie(2, step.Pieces.First(piece => piece.Place < 0).Text);
        robot.Wait(0.7).Shot("board-thread").See("1 of 3 right. You need all 3 in one go.");
        robot.Wait(2);
        Assert.Equal(0, BoardPlayer.CountGiven(robot));
        // Clicks connect them, too, from either side.
        robot.Click(step.Places[1]).Wait(0.2).Shot("board-thread-chosen").Click(Piece(1)).Wait(0.2);
        robot.Click(step.Places[0]).Wait(0.2).Click(Piece(0)).Wait(0.2);
        robot.Click(Piece(2)).Wait(0.2).Click(step.Places[2]);
        // No button is pressed in either round: the third thread brings the judgement by itself.
        robot.Until(() => playerdata.boardpages["4003"] == 2, 5, "the page is solved");
    }

    /// <summary>
    /// Once everything has come to rest, drawing must be skipped, or an idle window would keep the
    /// machine busy.
    /// </summary>
    [Fact]
    public void A_board_without_input_is_not_painted_again()
    {
        using var robot = BoardPlayer.OpenDesktop("4003");
        robot.Host.Prerenders = true;       // as with a real window
        // Opening a paper sets a picture in motion as well, and eight seconds let all movement end
        // before the counting begins.
        robot.OpenBoard("4003").Click("clue10098").Wait(8);
        robot.Stage.Draw(always: true);
        for (var i = 0; i < 3; i++)         // pictures that have stopped moving are drawn again until they are sharp
        {
            robot.Wait(Clock.Step);
            robot.Stage.Draw();
        }
        for (var i = 0; i < 45; i++)
        {
            robot.Wait(Clock.Step);
            // Draw tells whether it has painted. A single true in these 45 steps means that
            // something still changes although nobody does anything.
            Assert.False(robot.Stage.Draw());
        }
    }

    /// <summary>
    /// On the spelling page a full row of wrong letters can only be cleared as a whole. Neither
    /// more letters nor taking single ones back may change it.
    /// </summary>
    [Fact]
    public void A_wrong_word_stays_in_its_boxes_until_all_letters_are_sent_back()
    {
        using var robot = BoardPlayer.OpenDesktop("4004", state: player => player.boardpages["4004"] = 3);
        robot.OpenBoard("4004").Wait(1);
        Assert.Equal(3, robot.See("uncovered").GetBelow<Photo>().Count());      // also after a restart
        void Put(string letters) { foreach (var letter in letters) robot.Click("letter" + letter).Wait(0.8); }

        // Eight letters, of which only the last is wrong: the word accepted at the end has N where
        // this one has T.
        Put("HZRAPDLT");
        robot.See(BoardPlayer.Read("4004").Wrong);
        robot.Wait(1);
        Action[] tries =
        [
            () => robot.Click("letterE"),       // a ninth letter
            () => robot.Click("letterT"),
            () => robot.Drag(robot.See("letterT"), robot.See("letterE")),
            () => robot.Press(Key.Backspace),
        ];
        foreach (var attempt in tries)
        {
            // Each try must leave all eight letters in place. The look after 0.1 seconds catches
            // the button while it moves, the one after another 0.8 comes when a letter that had
            // moved would have arrived.
            attempt();
            robot.Wait(0.1);
            Assert.NotEqual(1, robot.See("btn_reset").Scale.X);     // the reset button moves, as it is the only way back
            robot.Wait(0.8);
            Assert.Equal(8, BoardPlayer.CountGiven(robot));
        }
        robot.Click("btn_reset").Wait(0.8);
        Assert.Equal(0, BoardPlayer.CountGiven(robot));
        // The right letters in reverse order. The reply is then a different one from that for a
        // wrong letter, and it has to go when the letters are sent back.
        Put("NLDPARZH");
        robot.See(I18N.Say("^board_letters"));
        robot.Wait(1).Click("btn_reset").Wait(0.8);
        Assert.Null(robot.Find(I18N.Say("^board_letters")));
        Put("HZRAPDLN");
        robot.Until(() => playerdata.reasoninglist.Contains("4004"), 10, "the word is right");
    }

    /// <summary>
    /// Letters follow each other after 0.15 seconds here, and the new word begins 0.1 seconds after
    /// the reset, while the old letters are still on their way back. If a click got lost or an old
    /// letter stayed, the word would be wrong.
    /// </summary>
    [Fact]
    public void Letters_can_be_clicked_faster_than_they_fly()
    {
        using var robot = BoardPlayer.OpenDesktop("4004", state: player => player.boardpages["4004"] = 3);
        robot.OpenBoard("4004").Wait(1);
        void Put(string letters) { foreach (var letter in letters) robot.Click("letter" + letter).Wait(0.15); }

        Put("TOE");
        robot.Click("btn_reset").Wait(0.1);
        Put(BoardPlayer.Read("4004").Pages[3].Word);
        robot.Until(() => playerdata.reasoninglist.Contains("4004"), 10, "every click counts");
    }

    /// <summary>
    /// Leaves while letters are in the air, once after half the word and once after all of it.
    /// </summary>
    [Theory]
    [InlineData(4)]
    [InlineData(8)]
    public void Letters_that_fly_while_the_player_leaves_lie_in_their_boxes_afterwards(int before)
    {
        using var robot = BoardPlayer.OpenDesktop("4004", state: player => player.boardpages["4004"] = 3);
        var word = BoardPlayer.Read("4004").Pages[3].Word;
        robot.OpenBoard("4004").Wait(1);
        void Put(string letters) { foreach (var letter in letters) robot.Click("letter" + letter); }

        Put("TOE");
        robot.Click("btn_reset").Wait(0.6);
        Put(word[..before]);
        robot.Click("btn_exit").Wait(1).OpenBoard("4004");
        // With 8 nothing is left to click, as the word has eight letters. The board must then
        // judge the full row by itself when it is opened again.
        Put(word[before..]);
        robot.Until(() => playerdata.reasoninglist.Contains("4004"), 10, "the word is judged");
    }

    /// <summary>
    /// Clicks that come faster than the wheel turns must be added up and not swallowed.
    /// </summary>
    [Theory]
    [InlineData("4006", 1)]
    [InlineData("4009", 3)]
    public void Every_click_turns_the_wheel_by_one(string id, int page)
    {
        using var robot = BoardPlayer.OpenDesktop(id, state: player => player.boardpages[id] = page - 1);
        robot.OpenBoard(id).Wait(1);
        var wheel = robot.See("middlePanel").GetBelow<TimePanel>().First();
        for (var i = 0; i < 4; i++) robot.Click(wheel.Object.Find("btn_down")!).Wait(0.08);
        // Four clicks down lead from 1 to 5, and the two steps of scrolling below lead back from 5
        // to 3.
        Assert.Equal(5, wheel.current);
        robot.Scroll(wheel.Object, 1).Scroll(wheel.Object, 1).Wait(1);
        Assert.Equal(3, wheel.current);
        // The number must also be the one that is shown: the third child of the group carries the
        // current value once the wheel rests.
        Assert.Equal("3", wheel.Object.Find("numgroup")!.Children[2].Get<Text>()!.Content);
    }

    /// <summary>
    /// Three clicks in quick succession turn a card up, down and up again in its count, so a card
    /// dealt face up ends face down. The full scale shows that the last turn has come to its end.
    /// </summary>
    [Fact]
    public void Every_click_turns_a_card_over()
    {
        using var robot = BoardPlayer.OpenDesktop("4009", state: player => player.boardpages["4009"] = 1);
        robot.OpenBoard("4009").Wait(1);
        var card = robot.See("middlePanel").GetBelow<FlipCard>().First();
        for (var i = 0; i < 3; i++) robot.ClickAt(Robot.Middle(card.Object)).Wait(0.1);
        robot.Wait(0.3).Shot("board-turned");
        Assert.Equal((false, Vector2.One), (card.IsFaceUp, card.Object.Scale));
    }

    [Fact]
    public void A_card_that_is_to_be_sorted_keeps_its_words_when_it_is_turned()
    {
        foreach (var language in new[] { "en", "cn" })
        {
            using var robot = BoardPlayer.OpenDesktop("4006", language, player => player.boardpages["4006"] = 2);
            robot.OpenBoard("4006").Wait(1);
            foreach (var card in robot.See("middlePanel").GetBelow<FlipCard>().ToArray())
                robot.ClickAt(Robot.Middle(card.Object)).Wait(0.3);
            // A time of 0 asks for the words right now, so they must be on the turned cards
            // already and not only appear later.
            Assert.All(BoardPlayer.Read("4006").Pages[2].Pieces, piece => robot.See(piece.Text, 0));
            robot.Shot("board-sorted-" + language);
        }
    }

    /// <summary>
    /// The same two places are exchanged twice, the second time after only 0.1 seconds, when the
    /// cards are still gliding. Two exchanges cancel each other, so all cards must be back in their
    /// slots; had the second drag missed, the first two would be swapped.
    /// </summary>
    [Fact]
    public void A_card_that_still_glides_can_be_taken()
    {
        using var robot = BoardPlayer.OpenDesktop("4006", state: player => player.boardpages["4006"] = 2);
        robot.OpenBoard("4006").Wait(1);
        var cards = robot.See("middlePanel").GetBelow<FlipCard>().OrderBy(card => card.Slot).ToArray();
        var places = cards.Select(card => Robot.Middle(card.Object)).ToArray();
        robot.Drag(places[0], places[1]).Wait(0.1).Drag(places[0], places[1]).Wait(0.5);
        Assert.Equal(Enumerable.Range(0, cards.Length), cards.Select(card => card.Slot));
        Assert.Equal(places, cards.Select(card => Robot.Middle(card.Object)));
    }

    /// <summary>
    /// Before each arrow Return is pressed on a slip that isn't complete yet, and the page must
    /// stay at index 3.
    /// </summary>
    [Fact]
    public void An_arrow_counts_once_and_only_the_whole_slip_can_be_confirmed()
    {
        using var robot = BoardPlayer.OpenDesktop("4007", state: player => player.boardpages["4007"] = 3);
        robot.OpenBoard("4007").Wait(1);
        var arrows = BoardPlayer.Read("4007").Pages[3].Pieces.OrderBy(piece => piece.Place).Select(piece => robot.See(piece.Text)).ToArray();
        foreach (var arrow in arrows)
        {
            robot.Press(Key.Enter).Wait(0.5);
            Assert.Equal(3, playerdata.boardpages["4007"]);
            // The place is noted before the click, because the arrow leaves it. The second click
            // goes to that old place and must not count as another arrow.
            var at = arrow.ScreenRect;
            robot.Click(arrow).ClickAt(new(at.MidX, at.MidY)).Wait(0.5);
        }
        robot.Press(Key.Enter).Until(() => playerdata.boardpages["4007"] == 4, 5, "the page is solved");
    }

    /// <summary>
    /// A player who clicks on quickly must not answer the next page by accident, so the robot keeps
    /// clicking where one of its arrows is going to appear.
    /// </summary>
    [Fact]
    public void A_second_click_on_the_way_to_the_next_question_is_no_answer()
    {
        var board = BoardPlayer.Read("4007");
        Robot Open(int page) =>
            BoardPlayer.OpenDesktop("4007", state: player => player.boardpages["4007"] = page).OpenBoard("4007").Wait(1);
        Vector2 last;
        // A separate desktop shows where the last arrow of the next page lies. As it belongs at
        // the end of the row, taking it first would be a mistake that shows.
        using (var robot = Open(3)) last = Robot.Middle(robot.See(board.Pages[3].Pieces.MaxBy(piece => piece.Place)!.Text));
        using (var robot = Open(2))
        {
            BoardPlayer.AnswerRightly(robot, board.Pages[2]);
            robot.See(board.Pages[2].Found, 5);
            // Seven clicks at 0.25 seconds cover 1.75 seconds, in which the found sentence gives
            // way to the next question.
            for (var i = 0; i < 7; i++) robot.ClickAt(last).Wait(0.25);
            robot.See(board.Pages[3].Question);
            Assert.Null(robot.Find(board.Wrong));
        }
    }

    /// <summary>
    /// After a right answer the board goes on by itself, but not when the player has opened a paper
    /// meanwhile. The old question must then stay until it is clicked.
    /// </summary>
    [Fact]
    public void A_player_who_looks_at_the_papers_after_a_right_answer_is_not_led_on()
    {
        var steps = BoardPlayer.Read("4007").Pages;
        using var robot = BoardPlayer.OpenDesktop("4007").OpenBoard("4007");
        BoardPlayer.AnswerRightly(robot, steps[0]);
        robot.See(steps[0].Found, 5);
        robot.Wait(2).Click("clue10336").Wait(0.5).Shot("board-looks").Click(robot.See("proof10336").Find("btn_close")!).Wait(2).See(steps[0].Question);
        robot.Click(steps[0].Question).See(steps[1].Question, 3);
    }

    /// <summary>
    /// Takes the way that other tests don't: cells are clicked on page index 1, arrows are dragged
    /// onto the picture on 3, and on 4 an arrow is clicked and then the answer to which it belongs.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(4)]
    public void What_can_be_dragged_can_also_be_clicked_to_its_place_and_the_other_way_round(int page)
    {
        using var robot = BoardPlayer.OpenDesktop("4007", state: player => player.boardpages["4007"] = page);
        robot.OpenBoard("4007").Wait(1);
        var step = BoardPlayer.Read("4007").Pages[page];
        if (page == 1) foreach (var cell in step.Pieces.Where(piece => piece.Right)) robot.Click(cell.Text).Wait(0.3);
        // On page index 1 this loop does nothing, as the cells were clicked above.
        foreach (var arrow in step.Pieces.OrderBy(piece => piece.Place))
            if (page == 3) robot.Drag(robot.See(arrow.Text), robot.See("picture")).Wait(0.6);
            else if (page == 4)
                robot.Click(arrow.Text).Wait(0.2).Shot("board-4007-chosen").Click(step.Talks[arrow.Place].Answer).Wait(0.3);
        robot.Press(Key.Enter).Until(() => playerdata.boardpages["4007"] == page + 1, 5, "the page is solved");
    }

    /// <summary>
    /// Escape must close only the enlarged photo, which lies on top, and leave the paper below it
    /// open.
    /// </summary>
    [Fact]
    public void A_photograph_can_be_brought_near()
    {
        using var robot = BoardPlayer.OpenDesktop("4003");
        robot.OpenBoard("4003").Click("clue10098").Wait(0.5);
        robot.Click(robot.See("proof10098").GetBelow<Photo>().First().Object).Wait(0.5).See("nearPhoto");
        robot.Shot("board-near").Press(Key.Escape).Wait(0.5).See("proof10098");
        Assert.Null(robot.Find("nearPhoto"));
    }

    /// <summary>
    /// Hearing the introduction must neither complete the row nor ring again. The hint that points
    /// at the row has to go once the board is opened.
    /// </summary>
    [Fact]
    public void The_call_that_introduces_a_board_rings_once_and_points_at_its_row()
    {
        using var robot = HearIntroduction();
        var row = Home.goalDialog.goalitemlist["2000001"];
        Assert.False(row.IsComplete);
        Assert.False(Home.isshowvideo);
        robot.Shot("board-introduced").Click(row).BeginPage();
        Assert.Null(robot.Find("^c0_course16"));
    }

    /// <summary>The player who clicks through the call may still be clicking when the board opens.</summary>
    [Theory]
    [InlineData("4001", "3700003", 0.25), InlineData("4005", "3700036", 0.9)]
    public void A_board_with_an_introduction_opens_after_its_call(string id, string call, double pace)
    {
        using var robot = BoardPlayer.OpenDesktop(id, state: player => player.videotiplist.Remove(call));
        // The first click on the row brings the call and not the board, because the state callback
        // has taken this introduction out of the list of those already heard.
        robot.Click(Home.goalDialog.goalitemlist[BoardPlayer.Read(id).Goal]).Until(() => Home.isshowvideo, 1, "the call").Wait(2);
        var picture = Robot.Middle(robot.See("picture"));
        // Goes through the call by clicking the picture, and takes the first reply as soon as it
        // is fully visible.
        while (Home.isshowvideo)
            if (robot.Find("reply0") is { Alpha: 1 } reply) robot.Click(reply); else robot.ClickAt(picture).Wait(pace);
        // Keeps clicking on the same spot for three seconds after the call. Those clicks meet the
        // opening board and must neither close it nor answer anything.
        for (var t = 0.0; t < 3; t += pace) robot.ClickAt(picture).Wait(pace);
        Assert.Equal(id, gameManager.reasoningManager!.open?.id);
        Assert.Null(robot.Find("^c0_course16"));
        robot.BeginPage();
    }

    /// <summary>Opened by the player, or by the story.</summary>
    [Theory]
    [InlineData("4001", "3700003", true), InlineData("4001", "3700003", false), InlineData("4005", "3700036", true), InlineData("4005", "3700036", false)]
    public void A_board_opens_at_once_if_the_player_has_quit_during_its_introduction(string id, string call, bool isAsked)
    {
        using var robot = BoardPlayer.OpenDesktop(id, state: player => player.videotiplist.Remove(call));
        // Looked up again each time, since the desktop is opened a second time in between and the
        // rows are then new ones.
        SceneObject Row() => Home.goalDialog.goalitemlist[BoardPlayer.Read(id).Goal].Object;
        if (isAsked) robot.Click(Row());
        // Without a click on the row, the story announces the call itself. The game is left three
        // seconds into it, so the introduction is neither unheard nor finished.
        robot.Until(() => Home.isshowvideo || Home.Remark is not null, 10, "she").Wait(3).Open("homego");
        robot.See("btn_tuili", 5);
        robot.Click(Row()).Until(() => Home.isshowvideo, 0.5, "the call").HearCall().Until(() => gameManager.reasoningManager!.open is not null, 2, "the board");
        // If the call were still waiting in the list, it would ring a second time after the board.
        Assert.DoesNotContain(playerdata.due!, follows => follows.IsCall);
    }

    /// <summary>
    /// While the call is on, the player opens another window. The board must then not push itself
    /// in front; the hint at its row appears instead, and the chosen window stays at the front.
    /// </summary>
    [Fact]
    public void A_board_does_not_open_over_what_the_player_has_turned_to_since()
    {
        using var robot = BoardPlayer.OpenDesktop("4001", state: player => player.videotiplist.Remove("3700003"));
        robot.Click(Home.goalDialog.goalitemlist["2000001"]).Until(() => Home.isshowvideo, 1, "the call").Wait(0.1).Click("tool9").HearCall().See("^c0_course16", 2);
        Assert.Equal((null, true), (gameManager.reasoningManager!.open, Windows.Front is SqlDialog));
    }

    /// <summary>
    /// The hint belongs to the desk. It disappears when another tool is opened, and after that
    /// window is closed the board's own invitation is shown.
    /// </summary>
    [Fact]
    public void A_player_who_turns_to_something_else_is_not_followed_by_the_hint()
    {
        using var robot = HearIntroduction();
        robot.Click("tool" + ComputerButtonBox.Evidence).Wait(1);
        Assert.Null(robot.Find("^c0_course16"));
        robot.Click("btn_close").Wait(1).See("^board_open");
    }

    /// <summary>
    /// Starts a desktop on which the introduction of board 4001 hasn't been heard, hears it, and
    /// returns once the hint at the row is visible. The caller owns the robot and has to dispose
    /// it.
    /// </summary>
    static Robot HearIntroduction()
    {
        var robot = BoardPlayer.OpenDesktop("4001", state: player => player.videotiplist.Remove("3700003"));
        robot.HearRemark("3700003").Wait(2).See("^c0_course16");
        return robot;
    }

    /// <summary>
    /// The board is solved in the save, but nothing says that its closing call is still to come.
    /// The call must be found from the solved board alone when the desktop opens.
    /// </summary>
    [Fact]
    public void A_player_who_leaves_the_game_before_the_closing_call_hears_it_next_time()
    {
        using var robot = BoardPlayer.OpenDesktop("4001", state: player => player.reasoninglist.Add("4001"));
        playerdata.due = null;      // as in an older save
        robot.Open("homego").Wait(9);
        Assert.Equal("3700102", robot.See<VideoDialog>().talk.Id);
    }

    /// <summary>
    /// Completing the question has no effect while its board isn't in reasoninglist. Once it is,
    /// the last question also sets isovertask.
    /// </summary>
    [Fact]
    public void Only_its_board_answers_a_question_and_the_last_one_lets_the_case_be_handed_in()
    {
        using var robot = BoardPlayer.OpenDesktop("4001");
        var goal = Tables.Questions["2000001"];
        // The question comes from tables that other tests read too, so the mark is taken back in
        // the finally block even when an assertion fails.
        goal.last = 1;
        try
        {
            Home.goalDialog.CompleteItem("2000001");
            Assert.False(Home.goalDialog.goalitemlist["2000001"].IsComplete);
            Assert.False(playerdata.isovertask);
            playerdata.reasoninglist.Add("4001");
            Home.goalDialog.CompeleteOneItem("2000001");
            Assert.True(playerdata.isovertask);
        }
        finally { goal.last = 0; }
    }
}
