/*
 * Follows the start of a chapter: a film, perhaps a question about underlining, the typed title
 * card and then the desktop. Each test sets the player's state through Open, which loads the scene
 * "homego", and the state decides where in that chain the player lands. The tests then wait, skip
 * or press, and check that each step comes once and leaves nothing running behind it.
 */
using Engine;

namespace Game.Tests;

public sealed class ChapterTests
{
    /// <summary>
    /// The order matters: the change comes after GoToEventID, so that it has the last word, and
    /// before the scene loads, because the scene picks film, card or desktop by that state.
    /// </summary>
    static Robot Open(Action change)
    {
        var robot = new Robot();
        GameManager.EnsureLoaded();
        playerdata.GoToEventID(2, true);
        change();
        robot.Stage.Load("homego");
        return robot.Wait(0.1);
    }

    [Theory]
    [InlineData(2, 0.1), InlineData(2, 6), InlineData(2, 13), InlineData(2, 21.8), InlineData(2, 23.5)]
    [InlineData(4, 1), InlineData(4, 12.5), InlineData(4, 18)]
    [InlineData(3, 0.1), InlineData(3, 7.2), InlineData(3, 12), InlineData(3, 20), InlineData(3, 29.5)]
    [InlineData(5, 0.1), InlineData(5, 11), InlineData(5, 37), InlineData(5, 50), InlineData(5, 69)]
    [InlineData(6, 1), InlineData(6, 7), InlineData(6, 19.6), InlineData(6, 21)]
    public void The_film_before_the_card_can_be_skipped_at_any_moment(int chapter, double moment)
    {
        using var robot = Open(() => playerdata.GoToEventID(chapter, true));
        // Where the game first asks about underlining, the film begins only after the answer, and
        // the moment counts from there.
        if (robot.Find("^redline_no") is not null) robot.Wait(1).Click("^redline_no").See<Event4Video>();
        // Open has already waited 0.1, so a moment of 0.1 means at once.
        robot.Wait(moment - 0.1).ClickAt(new(400, 400)).Click("jumpPass");
        robot.See<EventCanvas>(1);
        // Long enough for anything left of the skipped film to show itself: a second card, its
        // scenery or its music.
        robot.Wait(12);
        Assert.Single(robot.OnScreen, o => o.Get<EventCanvas>() is not null);
        Assert.Null(robot.Find<Scenery>());
        Assert.False(gameManager.musicManager.audiosource.IsPlaying);
    }

    [Fact]
    public void The_film_leads_to_the_card_and_is_shown_once()
    {
        using var robot = Open(() => { });
        robot.See<Event1Video>();
        robot.Wait(25).SkipTitleCard();
        // The same scene is loaded again with the card done, and the film must not come back.
        robot.Stage.Load("homego");
        robot.Wait(0.1);
        Assert.Null(robot.Find<Event1Video>());
    }

    [Theory]
    [InlineData("^redline_yes", true)]
    [InlineData("^redline_no", false)]
    public void The_game_offers_to_underline_clue_phrases(string answer, bool underlined)
    {
        // Whatever the setting was before.
        using var robot = Open(() => { playerdata.GoToEventID(5, true); gameManager.IsShowRedTip = !underlined; });
        robot.Wait(1).Click(answer).See<Event4Video>();
        robot.SkipTitleCard();
        // For "no" this reads (false, false, true, false). The setting began as the opposite of
        // what is expected, so it can't pass unless the answer has changed it.
        Assert.Equal((underlined, underlined, !underlined, underlined), (gameManager.isshowredline, gameManager.IsShowRedTip, playerdata.isstartselectnored, playerdata.isfixredline));
        gameManager.IsShowRedTip = true;
        Assert.True(playerdata.isfixredline);       // switching the lines on later counts as playing with them
        robot.Stage.Load("homego");
        Assert.Null(robot.Wait(1).Find(answer));
    }

    [Fact]
    public void The_card_waits_until_it_is_typed_and_then_for_a_press()
    {
        // 1 is a mark no real chapter time would give: it must still be there while the card is
        // up, and be replaced when the card is left.
        using var robot = Open(() => playerdata.startTime = 1);
        robot.See<EventCanvas>();
        // A press while the card is being typed must not open the desktop.
        robot.Wait(5).Press(Key.Space).Wait(2);
        Assert.Null(gameManager.homeScene);
        Assert.Equal((false, 1), (playerdata.getMask, playerdata.startTime));
        robot.See("img_mouse");
        var night = gameManager.soundManager.audiosourceloop;
        Assert.True(night.IsPlaying);
        // The second press comes while the desktop is already on its way and must not bring up
        // another one.
        robot.Wait(30).Press(Key.Space).Press(Key.Space).Wait(1);
        Assert.False(night.IsPlaying);
        Assert.Single(robot.OnScreen, o => o.Get<HomeScene>() is not null);
        // The time is formatted without an offset from UTC, so the result is the same in every
        // time zone.
        Assert.Equal((true, "2021-04-15 20:15"), (playerdata.getMask, $"{DateTimeOffset.FromUnixTimeMilliseconds(playerdata.startTime):yyyy-MM-dd HH:mm}"));
        Assert.DoesNotContain(robot.Stage.Filters, filter => filter.On);
    }

    [Fact]
    public void A_player_who_has_skipped_the_film_has_the_whole_card_with_a_key_and_time_to_read_it()
    {
        using var robot = Open(() => { });
        robot.Wait(2).Click("jumpPass").See<EventCanvas>(1);
        // The title must be complete at once, and two quick presses must not carry the player past
        // it unread. Only when the mouse picture is there does a key lead on.
        robot.Wait(1.5).Press(Key.Space).Press(Key.Space).See(I18N.Say(Chapter.Current.Row.event_title), 0);
        Assert.Null(gameManager.homeScene);
        robot.See("img_mouse", 1);
        robot.Press(Key.Space).Until(() => gameManager.homeScene is not null, 1);
    }

    [Fact]
    public void The_clock_of_a_story_can_move_on_and_stays_there()
    {
        using var robot = Open(() => playerdata.isstarttask = playerdata.getMask = true);
        playerdata.endTime = 45 * 60_000;
        Consequences.Do("clock 2021-11-19 18:00");
        Assert.Equal("2021-11-19 18:00", Shown());
        // The desktop is built anew after this scene, so the time set above has to outlast the old
        // one.
        Stage.Current.Load("loading");
        robot.Wait(4).Until(() => gameManager.homeScene is not null).Wait(0.5);
        Assert.Equal("2021-11-19 18:01", Shown());      // the minute is a new one

        static string Shown() => $"{Home.hB3Top.crtDate.Content} {Home.hB3Top.crtTime.Content}";
    }

    [Fact]
    public void A_player_who_comes_back_goes_straight_to_the_desktop()
    {
        // With the task begun and the card already seen, neither film nor card is due, and the
        // start time must not be written again.
        using var robot = Open(() => (playerdata.isstarttask, playerdata.getMask, playerdata.startTime) = (true, true, 1));
        Assert.NotNull(gameManager.homeScene);
        Assert.Equal(1, playerdata.startTime);
        Assert.Null(robot.Find("Nine O'Clock"));
    }
}
