/*
 * Plays the ending from its trigger back to the title: watched in full, skipped at many moments,
 * pressed through in haste, or broken off at the save and continued. The screens follow as Jiewei,
 * EndPanel, MissionResult, Interval and CaiDan, and then the scene "mainScene". Begin starts the
 * chain, or opens one film by itself, and Skip cuts the running film short; the tests then check
 * that the next screen comes, and comes once. The last tests look at single pieces such as names,
 * library credits and the boat.
 */
using System.Text.RegularExpressions;
using Engine;

namespace Game.Tests;

/// <summary>
/// The epilogue after the last call: nine pages, a song, the player's own figures, a save, and a café for players who stay.
/// </summary>
public sealed class EpilogueTests
{
    /// <summary>
    /// Opens the desktop at the last call with the story's flags set, and gives it two seconds
    /// before anything covers it. isSealed goes into completeHideGame, which decides between the
    /// good and the bad pages later on. Without a film the consequence starts the chain as the
    /// story does; with one, only that window is opened.
    /// </summary>
    static Robot Begin(bool isSealed, string language = "en", int width = 1920, int height = 1080, string? film = null)
    {
        var robot = Desk.Open("110005", language, player => (player.isstarttask, player.getMask, player.completeHideGame) = (true, true, isSealed), width, height).Wait(2);
        if (film is null) Consequences.Do("film Dialog/jiewei/jiewei"); else Windows.Open(film);
        return robot;
    }

    /// <summary>
    /// Does nothing for a robot that watches films, so callers must allow for the film's full
    /// length as well. Space and Escape after the button are surplus presses, which the next screen
    /// has to withstand.
    /// </summary>
    internal static void Skip(Robot robot, double moment)
    {
        if (!robot.WatchesFilms) robot.Wait(moment).ClickAt(new(400, 400)).Click("jumpPass").Press(Key.Space).Press(Key.Escape);
    }

    /// <summary>From the result to the café, without making a save.</summary>
    internal static void KeepNoSave(Robot robot)
    {
        // The long limit covers the end of the credits when they were not skipped.
        robot.See<MissionResult>(30);
        robot.Click("^result_go").See<Interval>();
        robot.Wait(2).Click("btn_back").See<CaiDan>();
    }

    [Theory]
    [InlineData(true, "en"), InlineData(false, "cn"), InlineData(false, "en", 1024, 768)]
    public void A_player_who_stays_sees_all_of_it_and_is_at_the_title(bool isSealed, string language, int width = 1920, int height = 1080)
    {
        var shot = $"{language}-{width}";
        using var robot = Begin(isSealed, language, width, height);
        robot.Wait(4.5);
        // The wait also runs after the ninth page: 4.5 + 9 * 6.15 = 59.85 seconds, by which time
        // the credits are due. Changing the length of a page means changing this step.
        for (var page = 1; page <= 9; page++, robot.Wait(6.15))
        {
            // The extra line stands on each page only for a player who hasn't sealed it.
            Assert.Equal(!isSealed, robot.Find($"^epilogue_lie{page}") is not null);
            robot.Shot($"epilogue-{shot}-{page}");
        }
        var song = gameManager.musicManager.audiosource;
        robot.See<EndPanel>();
        for (var line = 0; line < ThemeSong.Lines; line++)
        {
            // Goes by the song's own position, so pictures and words are compared with the music
            // and not with the test's clock. The clip is asked for first because the song may not
            // have begun; one second past the start, the line's words are up.
            robot.Until(() => song.Clip is not null && song.Position > ThemeSong.StartOf(line) + 1, 120, "the song");
            robot.See(ThemeSong.TextKey(line), 0.1);
            robot.Shot($"credits-{shot}-{line}");
        }
        KeepNoSave(robot);
        foreach (var page in isSealed ? new[] { "^cafe_good1", "^cafe_good2", "^cafe_post" } : ["^cafe_bad1", "^cafe_bad2", "^cafe_post"])
        {
            robot.See(page);
            // page[6..] cuts off "^cafe_", so "^cafe_good1" is saved as "good1". Together the
            // waits last the reading time plus two seconds, which brings up the next page.
            robot.Wait(3).Shot($"cafe-{shot}-{page[6..]}").Wait(I18N.ReadingTime(page + "_text") - 1);
        }
        robot.See("^cafe_answer");
        robot.Shot($"cafe-{shot}-answer").Until(() => robot.Stage.SceneName == "mainScene", 20);
        Assert.False(gameManager.soundManager.audiosourceloop.IsPlaying);
    }

    [Fact]
    public void Her_last_call_leads_there_and_it_comes_again_until_the_result_is_confirmed()
    {
        using var robot = Desk.Open("110005", state: player => player.isstarttask = player.getMask = player.isDeledVan = true);
        // Here the call itself has to start the ending, without Begin's shortcut.
        robot.HearCall().See<Jiewei>(5);
        Skip(robot, 2);
        robot.See<EndPanel>(2);
        Skip(robot, 2);
        robot.See<MissionResult>(2);
        // The result was seen but "^result_go" never clicked, so the ending doesn't count as done
        // and starts again from its first film.
        robot.Wait(2).Open("homego").See<Jiewei>(5);
    }

    [Theory]
    [InlineData(0.1), InlineData(1.5), InlineData(4), InlineData(6.8), InlineData(7), InlineData(7.3), InlineData(20), InlineData(33), InlineData(49), InlineData(56)]
    public void The_pages_can_be_skipped_at_any_moment(double moment)
    {
        using var robot = Begin(true);
        Skip(robot, moment);
        robot.See<EndPanel>(2);
        // Gives a timer left over from the skipped pages the chance to open a second set of
        // credits or bring the pages back.
        robot.Wait(10);
        Assert.Null(robot.Find<Jiewei>());
        Assert.Single(robot.OnScreen, o => o.Get<EndPanel>() is not null);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Repeated_presses_skip_one_film_and_not_the_next(bool clicks)
    {
        using var robot = Begin(true);
        robot.Wait(3).ClickAt(new(400, 400));
        // The place is noted while the button exists. Later clicks still land there after the film
        // has gone, as those of an impatient player would.
        var at = Robot.Middle(robot.See("jumpPass"));
        // Six presses, 0.3 seconds apart, reach well into the next film.
        for (var press = 0; press < 6; press++, robot.Wait(0.3))
            if (clicks) robot.ClickAt(at); else robot.Press(Key.Enter);
        robot.See<EndPanel>(1);
        robot.Wait(3);
        // The credits must have survived the surplus presses, and yet be skippable by a deliberate
        // one right after.
        Assert.Null(robot.Find<MissionResult>());
        Skip(robot, 0);
        robot.See<MissionResult>(2);
    }

    [Theory]
    [InlineData(0.1), InlineData(1), InlineData(2.5), InlineData(9), InlineData(20), InlineData(45), InlineData(80), InlineData(95), InlineData(107.5), InlineData(108.2)]
    public void The_credits_end_once_whenever_they_are_skipped(double moment)
    {
        // Opens the credits alone, so the moments count from their own beginning.
        using var robot = Begin(true, film: "Dialog/endPanel");
        Skip(robot, moment);
        robot.See<MissionResult>(2);
        robot.Wait(10);
        Assert.Null(robot.Find<EndPanel>());
        Assert.Single(robot.OnScreen, o => o.Get<MissionResult>() is not null);
    }

    [Theory]
    [InlineData(1), InlineData(5), InlineData(11), InlineData(17), InlineData(21.5), InlineData(27), InlineData(32), InlineData(37), InlineData(41), InlineData(46)]
    public void A_player_who_skips_the_café_is_at_the_title(double moment)
    {
        using var robot = Begin(false);
        // Ends the chapter directly, which leads to the save without the films; "btn_back" then
        // goes on to the café.
        Chapter.Current.End();
        robot.Wait(2).Click("btn_back").See<CaiDan>();
        Skip(robot, moment);
        // The ten seconds after the title has come would reveal a café that was only covered, or
        // that returns.
        robot.Until(() => robot.Stage.SceneName == "mainScene", 2).Wait(10);
        Assert.Null(robot.Find<CaiDan>());
    }

    [Fact]
    public void A_click_after_the_last_word_leads_to_the_title()
    {
        using var robot = Begin(false);
        Chapter.Current.End();
        robot.Wait(2).Click("btn_back").See("^cafe_answer", 90);
        // The second click must do no harm. After four seconds the last card still stands for its
        // picture, and the title follows within three more.
        robot.Wait(1).ClickAt(new(900, 500)).ClickAt(new(900, 500)).Wait(4).Shot("last-card").Until(() => robot.Stage.SceneName == "mainScene", 3);
    }

    [Theory]
    [InlineData("^menu_continue"), InlineData("^menu_load")]
    public void A_player_who_quits_at_the_save_after_Lamp_Night_finds_the_café_and_then_the_next_case_or_that_night_afresh(string way)
    {
        string home;
        // The first robot is disposed before the second begins on the same home folder, as when
        // the program is quit and started again. Only what was saved there carries over.
        using (var robot = Begin(true))
        {
            home = robot.Home;
            Chapter.Current.End();
            robot.See<Interval>();
        }
        using var again = new Robot(home: home);
        GameManager.EnsureLoaded();
        again.Stage.Load("home");
        // The café was still owed at the save, so continuing leads there before anything else.
        again.Click("^menu_continue").See<CaiDan>();
        Skip(again, 1);
        again.Until(() => again.Stage.SceneName == "mainScene", 2).Wait(1);
        again.Stage.Load("home");
        // Read once the café is over, because what the menu offers now depends on whether another
        // chapter opens after this one. The checks below hold in both cases.
        var (night, leadsOn) = (Chapter.Current.Number, Chapter.Current.OpensNextAfterEnd);
        Assert.Equal(!leadsOn, again.Wait(1).Words.Contains(I18N.Say("^menu_replay", "Lamp Night")));
        again.Shot("title-told").Click(way).Wait(0.5);
        // Starting over asks first, so that an accidental click doesn't cost the evening.
        if (way == "^menu_load") again.Click("btn_sure"); else if (!leadsOn) again.Click("^chapter_start");
        again.Until(() => again.Stage.SceneName == "homego", 10).Wait(1);
        // Continuing counts one chapter on, or stays at the same number when none follows. Either
        // way the flag and the items of the finished evening must be gone.
        Assert.Equal((leadsOn ? night + 1 : night, false, 0), (playerdata.eventid, playerdata.islast4, playerdata.itemlist.Count));
        again.SkipTitleCard().See<VideoTip>(20);      // her call comes again
    }

    /// <summary>The café still needs this flag when the chapter is over, so only the next hunt resets it.</summary>
    [Fact]
    public void A_player_who_plays_again_has_the_lighthouse_still_to_find()
    {
        using var robot = Desk.Open("110005", state: player =>
        {
            (player.isstarttask, player.getMask, player.completeHideGame) = (true, true, true);
            // TakeWhile stops at the first stage that fails the condition, so the letters from
            // there on stay unopened and the hunt has one left to deliver.
            player.OpenedMail = [.. HuntState.Plan.Stages.TakeWhile(stage => stage.Hidden == "").Select(stage => stage.Letter)];
        });
        var hunt = new Hunt();
        hunt.Begin();
        robot.Wait(2);
        // Beginning the hunt isn't enough to reset the flag; opening the current letter is.
        Assert.True(playerdata.completeHideGame);
        hunt.OnLetterOpened(HuntState.CurrentStage!.Letter);
        Assert.False(playerdata.completeHideGame);
    }

    /// <summary>
    /// The part says which field must hold the name: nameEN takes it whole, nameCN1 and nameCN2
    /// share it. Of these names only 阿留仔 is divided, into 阿 and 留仔.
    /// </summary>
    [Theory]
    [InlineData("Wren", "en", "nameEN"), InlineData("Wren", "cn", "nameEN"), InlineData("阿留仔", "cn", "nameCN1"), InlineData("让·留", "cn", "nameEN"), InlineData("留", "tc", "nameEN")]
    public void A_Chinese_name_begins_with_the_family(string name, string language, string part)
    {
        using var robot = Begin(true, language);
        playerdata.nickname = name;
        robot.Stage.Scene.Add(new JieweiPerson(name, Theme.Ink));
        robot.Wait(0.1);
        Assert.Equal(part == "nameCN1" ? name[..1] : name, robot.See(part).Get<Text>()!.Content);
        if (part == "nameCN1") Assert.Equal(name[1..], robot.See("nameCN2").Get<Text>()!.Content);
    }

    [Fact]
    public void The_credits_name_every_library_that_the_game_ships()
    {
        using var robot = Begin(true);
        // Climbs from the folder of the built tests to the first one above that has LICENSES, so
        // the test has to run inside the source tree.
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(root.FullName, "LICENSES"))) root = root.Parent!;
        // What is listed after this heading isn't shipped and needs no credit.
        var shipped = File.ReadAllText(Path.Combine(root.FullName, "LICENSES", "NOTICE.md")).Split("Only used to build")[0];
        // Rows 11 to 14: the second argument is a count, not an end.
        var credits = string.Join('\n', Enumerable.Range(11, 4).Select(row => I18N.Say($"^credits{row}")));
        // Takes the first cell of each table row whose second cell begins with a link, which
        // passes over headings and rulers.
        foreach (Match row in Regex.Matches(shipped, @"^\| (?<what>[^|]+) \| \[", RegexOptions.Multiline))
        {
            var what = row.Groups["what"].Value;
            // A cell can name several things, so each run of capitalised words is tried, and then
            // the cell as a whole.
            var names = Regex.Matches(what, @"[A-Z.][\w-]+( [A-Z\d][\w-]*)*").Select(name => name.Value).Append(what);
            // One match is enough, and a name may lack its last word: "Some Library 2" is found as
            // "Some Library". A single word has no space, LastIndexOf gives -1, and it is never
            // shortened.
            Assert.True(names.Any(name => credits.Contains(name) || name.LastIndexOf(' ') is var last and > 0 && credits.Contains(name[..last])), what);
        }
    }

    [Fact]
    public void The_Marigold_comes_in_and_somebody_says_thank_you()
    {
        using var robot = Begin(true, film: "Dialog/boatPanel");
        robot.See("^boat3");
        robot.Wait(2).Shot("boat").See("^thanks_title", 12);
        // Quitting asks first. Cancelling must leave the thanks in place, so that the way to the
        // title can still be clicked.
        robot.Click("quitgame").Wait(0.5).Shot("thanks").Click("^btn_cancel").Wait(0.5).Click("bakmain").Until(() => robot.Stage.SceneName == "mainScene", 2);
    }
}
