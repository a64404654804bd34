/*
 * Plays the opinion contest on a board opened directly as a window, without the desk's calls. A
 * turn runs from dealing with yulunBtnCtrlDialog through placing the cards in boxes to btnRun or
 * the space key; then the results appear one by one, CardRead reports each of them, and
 * gameRunning turns false at the end. The tests act through the robot's pointer and keys, and
 * compare board.Game with what the board shows. Open returns the robot together with the board,
 * and the test has to dispose of the robot.
 */
using Engine;
using static Game.Tests.OpinionPlayer;

namespace Game.Tests;

/// <summary>The opinion game on its board, played with the pointer.</summary>
public class OpinionTests
{
    /// <summary>
    /// Both course flags are set to 1 beforehand, so the tests can begin with the cards. The three
    /// seconds give the board time to appear before anything is clicked.
    /// </summary>
    static (Robot Robot, YulunDialog Board) Open(string language = "en", int width = 1920, int height = 1080)
    {
        var robot = Desk.Open("110004", language, player => (player.isstarttask, player.isYulunCourse01, player.isYulunCourse04) = (true, 1, 1), width, height);
        var board = Windows.Open<YulunDialog>();
        robot.Wait(3);
        return (robot, board);
    }

    [Fact]
    public void A_player_who_puts_every_card_where_it_calms_brings_the_article_to_number_eleven_and_Vorla_to_the_top()
    {
        var (robot, board) = Open();
        using (robot)
        {
            var back = 0;
            robot.PlayToEnd(card =>
            {
                // The chooser runs while the card still lies on the table, so the piece can be
                // examined there. The mark must be present on a card that upsets in both boxes and
                // absent from any other.
                Assert.Equal(card.UpsetsInBothBoxes, Piece(card).Object.GetBelow<I18NText>().Any(text => text.Key == "^yulun_nobox"));
                if (card.UpsetsInBothBoxes) robot.Shot($"opinion-back{back++}");
                return CalmingBox(card);
            });
            Assert.True(board.IsWon);
            // Without at least one such card, the check of the mark would only ever have compared
            // false with false.
            Assert.True(back > 0);
            robot.Shot("opinion-won");
            // PlaceOf counts from zero: 10 is number eleven and 0 is the top.
            Assert.Equal(10, board.Game.Ranking.PlaceOf(YulunRanking.ArticleHeadline));
            Assert.Equal(0, board.Game.Ranking.PlaceOf(YulunRanking.VorlaHeadline));
        }
    }

    /// <summary>
    /// The text is larger in a small window and leaves less room for the picture, but the city can still be seen.
    /// </summary>
    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Every_card_has_room_for_its_words_in_a_small_window(string language)
    {
        var (robot, board) = Open(language, 800, 600);
        using (robot)
            foreach (var news in Tables.NewsCards.Values)
            {
                // The card belongs to no game. It is made only to be measured, one for each entry
                // in the table, so cards that are rarely dealt are covered too.
                var card = new YulunNewsBox(new(news, null!), board.Object.GetBelow<YulunNewsControlBox>().First());
                board.Object.Add(card);
                // The new piece has no valid heights and rectangles until the layout has run.
                robot.Stage.Arrange();
                var parts = card.Object.Find("front")!.Children;       // a picture, a text, and for some cards their effect
                Assert.True(parts[0].Height > 50, I18N.Say(news.info));
                // With two parts, the text must end above the lower edge of the card; with three,
                // above the effect that stands below it. The news text is passed along so that a
                // failure tells which card it was.
                Assert.True(parts[1].ScreenRect.Bottom <= (parts.Count > 2 ? parts[2].ScreenRect.Top : card.Object.ScreenRect.Bottom), I18N.Say(news.info));
                card.Object.Destroy();
            }
    }

    [Fact]
    public void A_player_who_hushes_everything_has_lost_after_seven_days()
    {
        var (robot, board) = Open();
        using (robot)
        {
            // Three turns for each of the seven days make 21. Hushing never wins earlier, and the
            // game does not go on longer.
            Assert.Equal(21, robot.PlayToEnd(_ => YulunBox.Hush));
            Assert.False(board.IsWon);
        }
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void A_card_gets_posters_and_goes_from_box_to_box_and_back(string language, int width, int height)
    {
        var (robot, board) = Open(language, width, height);
        using (robot)
        {
            robot.Shot("opinion-" + language).Click("yulunBtnCtrlDialog").Wait(0.6);
            var card = board.Game.TopCard!;
            robot.Click("btnAdd").Click("btnAdd").Click("btnAdd").Click("btnDismiss").Shot("opinion-cards-" + language);
            // Three added and one dismissed leave 2 posters on the card, and 8 of the 10 are still
            // free.
            Assert.Equal((2, 8), (card.Posters, board.Game.FreePosters));

            robot.Drag(Piece(card), robot.See("yulunNewsDialog")).Wait(0.3);      // outside all boxes
            Assert.Equal(card, board.Game.TopCard);
            robot.DragTop(YulunBox.Spread);
            // Going from one box to the other, the card keeps its 2 posters, so 8 stay free.
            robot.Drag(Piece(card), robot.See("yulunFbox")).Wait(0.3);
            Assert.Equal((YulunBox.Hush, 2, 8), (card.Box, card.Posters, board.Game.FreePosters));
            // Back on the stack the card is on top again and gives its posters back, which makes
            // 10 free ones.
            robot.Drag(Piece(card), robot.See("boxChoiceBorder")).Wait(0.3);
            Assert.Equal((card, 10), (board.Game.TopCard, board.Game.FreePosters));

            while (board.Game.TopCard is not null) robot.DragTop(YulunBox.Spread);
            var below = board.Game.Placed[^2];      // only the last one can be taken out of its box
            // The stack is empty at this point. If the lower card could be dragged out, it would
            // become the top card.
            robot.Click(Piece(below).Object).Wait(0.5).Drag(Piece(below), robot.See("boxChoiceBorder")).Wait(0.3);
            Assert.Null(board.Game.TopCard);
            card = board.Game.Placed[^1];
            // A double click sends the last placed card back to the stack without dragging.
            robot.DoubleClick(Piece(card).Object).Wait(0.3);
            Assert.Equal([card], board.Game.Unplaced);
            robot.DragTop(YulunBox.Spread);
            robot.Shot("opinion-placed-" + language).Click("btnRun").Wait(7).Shot("opinion-turn-" + language);
            Assert.True(board.gameRunning);
            // Dealing in the middle of a turn must do nothing: the turn goes on and no card
            // appears on the stack.
            board.Deal();
            Assert.True(board.gameRunning);
            Assert.Null(board.Game.TopCard);
        }
    }

    [Fact]
    public void A_card_that_is_dragged_while_a_key_runs_the_turn_is_counted_once()
    {
        var (robot, board) = Open();
        using (robot)
        {
            var read = new List<YulunNewsInfo>();
            board.CardRead += read.Add;
            robot.Click("yulunBtnCtrlDialog").Wait(0.6);
            while (board.Game.TopCard is not null) robot.DragTop(YulunBox.Spread);
            // A copy of what lay in the boxes when the turn began. The checks below need it even
            // if the game's own list changes.
            YulunNewsInfo[] placed = [.. board.Game.Placed];
            var stack = Robot.Middle(robot.Wait(1.5).See("boxChoiceBorder"));
            // The card is held over the stack when the space key starts the turn, and is let go a
            // tenth of a second later. That drop comes too late: the card must stay in Spread and
            // be read once like the others.
            robot.Hold(Robot.Middle(Piece(placed[^1]).Object)).Hover(stack + new System.Numerics.Vector2(0, 50)).Hover(stack).Press(Key.Space).Wait(0.1).Release(stack);
            robot.Until(() => !board.gameRunning, 20, "the end of the turn");
            Assert.Equal(placed.Length, read.Count);
            Assert.All(placed, card => Assert.Equal(YulunBox.Spread, card.Box));
        }
    }

    [Fact]
    public void Held_the_plus_goes_on_counting_and_a_figure_sends_all_up_to_itself()
    {
        var (robot, board) = Open();
        using (robot)
        {
            robot.Click("yulunBtnCtrlDialog").Wait(0.6);
            var card = board.Game.TopCard!;
            // Presses a button for the given time. The second after the release would show a count
            // that kept running, and it separates this press from the next one.
            void Hold(string button, double seconds)
            {
                var at = Robot.Middle(robot.See(button));
                robot.Hold(at).Wait(seconds).Release(at).Wait(1);
            }
            // A short press counts once.
            Hold("btnAdd", 0.2);
            Assert.Equal(1, card.Posters);
            // The longer press adds 3 to 5 posters to the one already there, hence 4 to 6. The
            // range allows for the pace of the repetition.
            Hold("btnAdd", 0.75);
            Assert.InRange(card.Posters, 4, 6);
            robot.Click("person4");
            Assert.Equal(4, card.Posters);
            // A figure sets the number and doesn't add to it: after 4, person9 gives 9 and not 13,
            // which leaves 1 of the 10 free.
            robot.Click("person4").Click("person9");
            Assert.Equal((9, 1), (card.Posters, board.Game.FreePosters));
            // Three seconds are more than 9 posters need. The count must stop at 0 and the free
            // ones at 10.
            Hold("btnDismiss", 3);
            Assert.Equal((0, 10), (card.Posters, board.Game.FreePosters));
        }
    }

    /// <summary>Also while cards are on the table, and while the results are shown.</summary>
    [Theory, InlineData("en"), InlineData("cn")]
    public void How_it_is_played_can_be_read_again(string language)
    {
        var (robot, board) = Open(language);
        using (robot)
        {
            board.WithChildren(new YulunCourseManager(board));
            // The moments build on each other: nothing dealt yet, then cards on the table, then a
            // turn under way.
            foreach (var moment in new[] { "first", "cards", "turn" })
            {
                if (moment == "cards") robot.Click("yulunBtnCtrlDialog").Wait(0.6);
                if (moment == "turn") robot.PlayTurn(CalmingBox);
                robot.Click("btnHow");
                foreach (var page in new[] { "^yulun_course1", "^yulun_course2", "^yulun_course3" })
                {
                    // A page can be closed once it has been read to its end, so the robot waits
                    // for IsRead as well as for the right key. The last character of the key
                    // numbers the picture, as in 2 for ^yulun_course2.
                    robot.Until(() => robot.Find<CoursePanel>() is { IsRead: true } told && told.Key == page, 5, page).Shot($"opinion-how-{moment}-{page[^1]}-{language}");
                    // This click falls on the spot of the button that deals the cards, which lies
                    // under the page. The other pages are closed with a key.
                    if (moment == "first" && page == "^yulun_course2")
                        robot.ClickAt(Robot.Middle(board.Object.Find("yulunBtnCtrlDialog")!)).Wait(0.5); else
                            robot.Press(Key.Space).Wait(0.5);
                }
                Assert.Null(robot.Find<CoursePanel>());
                // The click that closes a page deals no cards.
                Assert.Equal(moment != "first", board.Game.IsDealt || board.gameRunning);
            }
        }
    }

    /// <summary>
    /// A click anywhere or a key shows the next result. A press just as a
    /// result appears doesn't, nor does the second click of a double click.
    /// </summary>
    [Fact]
    public void One_click_shows_one_result_and_after_the_last_the_turn_is_over()
    {
        var (robot, board) = Open();
        using (robot)
        {
            var read = new List<YulunNewsInfo>();
            board.CardRead += read.Add;
            robot.PlayTurn(CalmingBox);
            var news = board.Game.Cards.ToArray();
            for (var card = 1; card <= 2; card++)
            {
                // The click comes at the very moment a result appears. Half a second later the
                // count must be unchanged.
                robot.Until(() => read.Count == card).ClickAt(new(900, 60)).Wait(0.5);
                Assert.Equal(card, read.Count);        // the click was meant for the result before
            }
            // Two results have been read, and the two clicks of the double click must bring one
            // more, not two.
            robot.DoubleClick(robot.See("uyaghPeople")).Wait(1);
            Assert.Equal(news.Take(3), read);
            Assert.True(board.CityOf(read[^1]).IsSelected);
            // Two presses half a second apart are far enough from each other to count separately,
            // and they bring the remaining results.
            robot.Press(Key.Space).Wait(0.5).Press(Key.Space).Wait(1).Shot("opinion-last");
            Assert.Equal(news, read);
            // Reading the last result does not end the turn; that takes one more click.
            Assert.True(board.gameRunning);
            // The button for the next cards appears there.
            foreach (var _ in Enumerable.Range(0, 4)) robot.ClickAt(new(1020, 1014)).Wait(0.3);
            robot.Shot("opinion-hurried");
            Assert.False(board.gameRunning);
            Assert.NotNull(robot.Find("08:00"));
            // The headlines on screen, sorted from top to bottom, must have the order of the
            // ranking. Their number is what follows the prefix of the key, so ^yulun_news12 stands
            // for 12.
            Assert.Equal(board.Game.Ranking.Headlines, board.Object.GetBelow<I18NText>().Where(text => text.Key.StartsWith("^yulun_news"))
                .OrderBy(text => text.Object.ScreenRect.Top).Select(text => int.Parse(text.Key["^yulun_news".Length..])));
            Assert.False(board.Game.IsDealt);       // the next cards are dealt only when the player asks for them
            // After all the hurried clicks the board must still be able to deal and run another
            // turn.
            robot.PlayTurn(CalmingBox);
        }
    }
}
