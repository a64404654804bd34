/*
 * Plays the game through a robot that clicks, types and waits like a player, then compares the
 * rows on screen with the saves in the folder. Play opens a desk in a chapter; Title opens the
 * title screen on the home folder of an earlier robot, which stands for starting the game again.
 * Tests prepare their state in the shared playerdata and write it through gameManager.saveManager,
 * so the robot must exist before that state is touched. Where a second robot follows, the first is
 * disposed before it and only its Home path is carried over.
 */
using Engine;

namespace Game.Tests;

/// <summary>The list of saves, as a player uses it from the menu over the desktop.</summary>
public sealed class SaveTests
{
    /// <summary>
    /// The state callback sets both flags with one chained assignment. Tests that need a desk
    /// without a started task change them again after this call.
    /// </summary>
    static Robot Play(string language = "en", int width = 1920, int height = 1080, string chapter = "110001") =>
        Desk.Open(chapter, language, player => player.isstarttask = player.getMask = true, width, height).Wait(2);

    /// <summary>
    /// Asks the save manager again at each use, so an assertion after a click sees the present
    /// saves and not a list from before it.
    /// </summary>
    static List<PlayerData> Saves => gameManager.saveManager.GetAllSaveList();

    /// <summary>
    /// The cases differ in language or width, and both are part of the picture names, so no case
    /// overwrites the pictures of another.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1920, 1080)]
    [InlineData("en", 1024, 768)]
    public void Twelve_saves_with_long_names_stand_in_the_list(string language, int width, int height)
    {
        using var robot = Play(language, width, height);
        for (var i = 1; i <= 12; i++)
        {
            // The remainder runs 2, 3, 1 over and over, so the rows show three different chapters.
            playerdata.eventid = i % 3 + 1;
            playerdata.accountTime = i * 1900;
            // The same dictionary serves all rounds and only grows: saves 1 to 3 get nothing, save
            // 4 gets chapter 2, and save 12 has chapters 2 to 6.
            for (var chapter = 2; chapter <= i / 2; chapter++) playerdata.alllevelinfo[chapter] = "9";
            gameManager.saveManager.CreateNewSave(language == "cn" ? "每天晚上都忘记给窗台上那盏灯关灯的人" : "Wren Who Never Remembers To Turn The Lamp Off");
        }
        // The loop ends with eventid 12 % 3 + 1 = 1, the first night, where the menu doesn't open
        // the list for saving. This goes on to a chapter where it does.
        Chapter.GoTo("110001");
        robot.Click("btn_pause").Wait(0.5).Shot($"pause-{language}-{width}");
        robot.Click("^menu_load").Wait(0.5).Shot($"load-{language}-{width}");
        robot.Click("btn_back").Wait(0.5).Click("^menu_save").Wait(0.5).Shot($"save-{language}-{width}");
        robot.Click("btn_sure").Wait(1).Shot($"saving-{language}-{width}").Wait(2);
        // No row was chosen before btn_sure, so it adds a save instead of replacing one: 12 + 1.
        Assert.Equal(13, Saves.Count);
    }

    /// <summary>
    /// Clue 10116 marks the state after the save was made. It must vanish from the desk, yet be
    /// found in a save of its own, while the chapter result won later is carried into the loaded
    /// story.
    /// </summary>
    [Fact]
    public void An_older_save_is_loaded_and_nothing_of_the_desk_before_gets_into_it()
    {
        using var robot = Play(chapter: "110002");
        playerdata.itemlist.Add("10111");
        playerdata.alllevelinfo[2] = "21";
        gameManager.saveManager.CreateNewSave("Wren");
        playerdata.itemlist.Add("10116");
        playerdata.alllevelinfo[3] = "22";      // won after the save was made, so it stays
        // Puts the later state into the automatic save as well, so both saves differ when the
        // older one is chosen.
        gameManager.saveManager.SavePlayerData();
        var before = robot.See("btn_pause");
        robot.Click(before).Click("^menu_load").Wait(0.5).Click("^home02").Click("btn_sure").Click("^btn_yes").Wait(1);
        // Confirming doesn't exchange the state at once. The old clue is still there until the
        // loading scene takes over.
        Assert.Contains("10116", playerdata.itemlist);
        robot.Until(() => robot.Stage.SceneName == "loading").Wait(1).Shot("loading");
        robot.Until(() => gameManager.homeScene is not null).Wait(1);
        // The clue and the name come from the save, but "22" for chapter 3 was never in it:
        // chapter results are merged on loading.
        Assert.Equal(("10111", "22", "Wren"), (Assert.Single(playerdata.itemlist), playerdata.alllevelinfo[3], playerdata.nickname));
        Assert.Null(robot.Find<PausePanel>());
        Assert.Single(Saves, save => save.itemlist.Contains("10116"));        // the state before loading is kept as a save
    }

    /// <summary>Also while a clock runs, and while a letter that wasn't opened is sent again each time.</summary>
    [Theory]
    [InlineData("110001", false)]
    [InlineData("110005", true)]
    [InlineData("110005", false)]
    public void Loading_one_save_after_the_other_does_not_fill_the_list(string chapter, bool isLetterOpened)
    {
        using var robot = Play(chapter: chapter);
        // Only the case with an opened letter enters it here; in the others the letter remains
        // unopened and can come again.
        if (isLetterOpened) playerdata.OpenMail.Add(HuntState.Plan.Stages[0].Letter);
        if (chapter == "110005") Consequences.Do("contest Hunt");
        robot.Wait(2);
        gameManager.saveManager.CreateNewSave("Wren");
        // Makes the desk differ from the save just made, so that the first loading has something
        // to keep.
        gameManager.player.SetOpened("10100");
        for (var i = 0; i < 5; i++)
        {
            // The automatic row is left out, as the index counts only the player's own saves. With
            // one save the index is 0; with two it alternates between 0 and 1.
            robot.Click("btn_pause").Click("^menu_load").Wait(0.5).Click(robot.Stage.Root.GetBelow<SaveItem>().Where(row => !row.IsAuto).ElementAt(i % Saves.Count).Object);
            // The loading scene has to be awaited first, because homeScene of the old desk is
            // still set and would end the second wait at once. The long wait afterwards gives
            // clock and letter time to change the state.
            robot.Click("btn_sure").Click("^btn_yes").Until(() => robot.Stage.SceneName == "loading").Until(() => gameManager.homeScene is not null).Wait(90);
        }
        // One is the save made above, the other the state kept by the first loading. The later
        // rounds add none.
        Assert.Equal(2, Saves.Count);
    }

    /// <summary>
    /// Loading must silence two sources, the single sounds and the loop, so both are made to play
    /// before the save is chosen.
    /// </summary>
    [Fact]
    public void A_player_who_loads_a_save_while_the_telephone_rings_hears_it_no_longer()
    {
        using var robot = Play();
        gameManager.saveManager.CreateNewSave("Wren");
        (playerdata.isstarttask, playerdata.getMask) = (false, true);
        robot.Open("homego").See<VideoTip>();
        // A loop doesn't end by itself, so if it is silent later, the loading has stopped it.
        gameManager.soundManager.PlaySoundsLoop(Sounds.PictureIsAnalysed);
        robot.Wait(1).Press(Key.Escape).Click("^menu_load").Wait(0.5).Click("^home02").Click("btn_sure").Click("^btn_yes");
        robot.Until(() => robot.Stage.SceneName == "loading").Wait(0.1);
        Assert.Equal((false, false), (gameManager.soundManager.audiosource.IsPlaying, gameManager.soundManager.audiosourceloop.IsPlaying));
    }

    /// <summary>
    /// Fields that this game doesn't know mark a save as newer. Such a save can be chosen, but
    /// loading is refused with a message, and the file remains.
    /// </summary>
    [Fact]
    public void A_save_of_a_newer_game_is_listed_and_left_alone()
    {
        using var robot = Play();
        playerdata.unknown = new() { ["lamps"] = default };
        // The entry needs a real JSON value before the save is written, since a default
        // JsonElement cannot be serialised.
        playerdata.unknown["lamps"] = System.Text.Json.JsonDocument.Parse("9").RootElement;
        gameManager.saveManager.CreateNewSave("Wren");
        // Only the file shall carry the unknown field; the running story goes on without it.
        playerdata.unknown = null;
        // The refusal follows btn_sure directly, with no question to confirm in between.
        robot.Click("btn_pause").Click("^menu_load").Wait(0.5).Click("^home02").Click("btn_sure").See("^error_save_newer");
        Assert.Single(Saves);
    }

    /// <summary>
    /// Puts saves with wrong times, empty entries and an enormous size beside a good one. The list
    /// must show what is readable, mend the values and not read the enormous file whole.
    /// </summary>
    [Fact]
    public void A_strange_save_costs_only_itself()
    {
        using var robot = Play();
        void Save(string nickname, string known = "", string strange = "")
        {
            // CreateNewSave gives back a file name without its folder, so the folder is put in
            // front.
            var file = Path.Combine(SaveManager.ManualFolder, gameManager.saveManager.CreateNewSave(nickname)!);
            // The story is a JSON text inside a JSON text, so its quotation marks are escaped in
            // the file and the search text must be too. Without a search text only line breaks are
            // dropped.
            File.WriteAllText(file, File.ReadAllText(file).Replace(known == "" ? "\n" : known.Replace("\"", "\\\""), strange.Replace("\"", "\\\"")));
        }
        // Gives the saves the text ["1"], which the save named Holes needs for its replacement
        // below.
        playerdata.phoneRecord["3700101"] = ["1"];
        (playerdata.nickname, playerdata.savetime) = ("Milla", 1609459200123);       // in milliseconds
        SaveFile.Write(Path.Combine(SaveManager.ManualFolder, "Milla_1.es3"), playerdata);
        // The digits already in the file follow the inserted ones: 1609459200 would become
        // -999999991609459200.
        Save("Never", "\"savetime\":", "\"savetime\":-99999999");
        // Leaves empty entries around the "1" and adds a second number whose whole list is null.
        Save("Holes", "[\"1\"]", "[null,\"1\",null],\"3700102\":null");
        Save("Wren");
        // Sets the length without writing a story. The block closes the file before the list is
        // opened, as an open one would be a different case.
        using (var endless = File.OpenWrite(Path.Combine(SaveManager.ManualFolder, "endless_1.es3"))) endless.SetLength(300_000_000);
        // Counts only what this thread allocates, from here to the last assertion.
        var before = GC.GetAllocatedBytesForCurrentThread();

        robot.Click("btn_pause").Click("^menu_load").Wait(0.5).Shot("load-strange");
        // Sorted, so the order of the rows doesn't matter. The endless file gives no name, and
        // objects without a SaveItem drop out as null.
        Assert.Equal(["Guest", "Holes", "Milla", "Never", "Wren"], robot.OnScreen.Select(o => o.Get<SaveItem>()?.Data.nickname).OfType<string>().Distinct().Order());
        // A time in milliseconds is brought to seconds: 1609459200123 becomes 1609459200.
        Assert.Equal(1609459200, Saves.Find(save => save.nickname == "Milla")!.savetime);
        // The inner assertion shows that the number with the null list is gone, the outer one that
        // the nulls around "1" are gone.
        Assert.Equal("1", Assert.Single(Assert.Single(Saves.Find(save => save.nickname == "Holes")!.phoneRecord).Value));
        // The limit lies below the 300,000,000 bytes of the endless file, so reading it into
        // memory would break it.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200_000_000);
    }

    /// <summary>
    /// An id that the story has no entry for may stand in any of five lists. The desk must still
    /// open and its tools still work.
    /// </summary>
    [Fact]
    public void A_save_that_knows_more_than_the_story_is_played_on()
    {
        using var robot = Desk.Open(state: player =>
        {
            player.isstarttask = true;
            foreach (var list in new[] { player.newsidlist, player.itemlist, player.videotiplist, player.reasoninglist, player.phoneCall })
                list.Add("99");
        });
        robot.Wait(8).Click("tool6").Wait(1).Click("tool2").See<NewBrowserDialog>();
    }

    /// <summary>
    /// Follows one save through its life: written over, deletion cancelled in two ways, then
    /// deleted.
    /// </summary>
    [Fact]
    public void Writing_over_a_save_leaves_one_and_deleting_it_none()
    {
        using var robot = Play();
        gameManager.saveManager.CreateNewSave("Wren");
        // Tells the new contents from the old, as the number of saves is the same after writing
        // over.
        playerdata.accountTime = 7200;
        robot.Click("btn_pause").Click("^menu_save").Wait(0.5).Click("^home02").Click("btn_sure").Click("^btn_yes").Wait(3);
        Assert.Equal(7200, Assert.Single(Saves).accountTime);
        robot.Click("btn_delete").Wait(0.5).Shot("delete").Click("^btn_cancel").Wait(0.5).Press(Key.Delete).Wait(1.1).Press(Key.Enter).Wait(0.5);
        Assert.Single(Saves);       // Return alone deletes nothing
        // Left moves from the cancelling button to the deleting one, so that Return now confirms.
        robot.Press(Key.Delete).Wait(1.1).Press(Key.Left).Press(Key.Enter).Wait(0.5);
        Assert.Empty(Saves);
        robot.Press(Key.Delete).Wait(0.3);
        Assert.Null(robot.Find<DeleteWindow>());     // nothing is left to delete
    }

    /// <summary>
    /// Three failures in turn: the new file can't be written, the old one can't be deleted, and the
    /// new one is written while the old one stays. Each has its own message.
    /// </summary>
    [Fact]
    public void A_full_disk_loses_no_save()
    {
        using var robot = Play();
        gameManager.saveManager.CreateNewSave("Wren");
        var folder = SaveManager.ManualFolder;
        // The file is named after the player and the second of saving. Thirty blocked names
        // therefore cover the next thirty seconds, within which the save below must be tried.
        playerdata.nickname = "Ed";
        // A folder blocks each path to which the save could be written.
        for (var i = 0L; i < 30; i++)
            Directory.CreateDirectory(Path.Combine(folder, $"Ed_{DateTimeOffset.UtcNow.ToUnixTimeSeconds() + i}.es3.new"));
        robot.Click("btn_pause").Click("^menu_save").Wait(0.5).Click("^home02").Click("btn_sure").Click("^btn_yes").See("^error_save_failed");
        robot.Wait(0.5);
        // The old save may only go once the new one is written, so a failed write leaves it
        // untouched.
        Assert.Equal("Wren", Assert.Single(Saves).nickname);

        // A save that the system won't delete stays in the list.
        var held = Path.Combine(folder, Assert.Single(gameManager.saveManager.GetAllSavePathList()));
        File.Delete(held);
        // File.Delete fails on a folder, which makes a folder of the same name a file that can't
        // be deleted.
        Directory.CreateDirectory(held);
        robot.Wait(8).Click("btn_delete").Click("^btn_yes").See("^error_delete_failed");
        robot.Wait(0.5);
        Assert.NotNull(robot.Find<SaveItem>());

        // The new save is there, even if the old one can't be deleted.
        playerdata.nickname = "Mara";
        // The blocked names begin with Ed, so the save for Mara can be written and only deleting
        // the old one fails.
        robot.Wait(8).Click("btn_sure").Click("^btn_yes").See("^error_save_stays");
        robot.Wait(0.5).Shot("save-stays").Wait(3);
        Assert.Equal("Mara", Assert.Single(Saves).nickname);
        // The folder in place of Wren's save can't be read, so Saves has only Mara, while the
        // screen still shows the row that couldn't be removed.
        Assert.Equal(["Mara", "Wren"], robot.OnScreen.Select(o => o.Get<SaveItem>()?.Data.nickname).OfType<string>());
        robot.Click("btn_back").Wait(0.5).See("^menu_resume");
    }

    /// <summary>
    /// One manual save and the automatic one are locked while the title opens. They must be shown
    /// as held instead of missing, and the locked story must survive a new one.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1024, 768)]
    public void A_save_that_another_program_holds_is_in_the_list_all_the_same(string language, int width, int height)
    {
        string home;
        using (var robot = Play())
        {
            home = robot.Home;
            playerdata.nickname = "Wren";
            gameManager.saveManager.CreateNewSave("Wren");
            gameManager.saveManager.CreateNewSave("Wren");
            gameManager.player.SetOpened("10100");
        }
        // With FileShare.None a second attempt to open the file fails for as long as the stream is
        // open.
        FileStream Hold(string file) => new(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var manual = Hold(Directory.GetFiles(SaveManager.ManualFolder)[0]);
        // Has no using, because it is released halfway through the test, while the manual save
        // stays locked to the end.
        var auto = Hold(SaveManager.AutoPath);

        using var again = Title(home, language, width, height);
        Assert.Null(again.Find("^menu_continue"));
        again.Shot($"held-title-{language}").See("^error_save_held");
        again.Click("^menu_load").Wait(0.5).Shot($"held-{language}");
        // One manual save can be read; the two held rows are the other manual save and the
        // automatic one.
        Assert.Equal((1, 2), (again.OnScreen.Count(o => o.Get<SaveItem>() is not null), again.OnScreen.Count(o => o.Name == "heldsave")));
        again.Click("btn_back").Wait(0.5);

        // The file is free by now, and its story is kept as a save as always.
        auto.Dispose();
        again.Click("^menu_new").Type("Mara").Press(Key.Enter).Wait(0.5).Click("^btn_yes").Wait(1);
        // One is the manual save that was free, the other the former automatic story. The manual
        // save that is still locked can't be read and is missing here.
        Assert.Equal(["Wren", "Wren"], Saves.Select(save => save.nickname));
    }

    /// <summary>
    /// In the first chapter saving gives a message instead of a list, whereas loading opens the
    /// list in both cases.
    /// </summary>
    [Theory]
    [InlineData("110000", false), InlineData("110001", true)]
    public void From_the_second_chapter_on_the_menu_keeps_saves_and_it_always_loads_them(string chapter, bool keeps)
    {
        using var robot = Desk.OpenWithTask(chapter).Wait(1).Click("btn_pause").Wait(0.5).Click("^menu_save").Wait(0.5);
        Assert.Equal(keeps, robot.Find<SavePanel>() is not null);
        Assert.Equal(!keeps, robot.Find("^menu_save_itself") is not null);
        // An open list must be closed before the menu entry for loading can be clicked.
        if (keeps) robot.Press(Key.Escape).Wait(0.5);
        robot.Click("^menu_load").See<SavePanel>();
    }

    /// <summary>Nothing can be written: closing the window asks first, and closing it again leaves.</summary>
    [Theory]
    [InlineData("^btn_cancel"), InlineData("^menu_quit"), InlineData("")]
    public void Closing_the_window_asks_before_anything_is_lost(string answer)
    {
        using var robot = Play();
        // Ends any saving still under way, so the folder below meets only the save that is meant
        // to fail.
        gameManager.saveManager.FinishSaving();
        // The save is first written to this path, and a folder there makes that impossible.
        Directory.CreateDirectory(SaveManager.AutoPath + ".new");
        gameManager.saveManager.SavePlayerData();
        robot.Wait(1).See("^error_save_failed");
        robot.Host.CloseRequested = true;
        robot.Wait(0.5).Shot("close-unsaved").See(I18N.Say("^menu_quit_unsaved"));
        Assert.False(robot.Stage.Quitting);
        // The empty answer stands for closing the window a second time while the question is open.
        if (answer == "") robot.Host.CloseRequested = true; else robot.Click(answer);
        robot.Wait(0.1);
        Assert.Equal(answer != "^btn_cancel", robot.Stage.Quitting);
    }

    /// <summary>
    /// The panel is created directly instead of playing to that end. Its rows disappear, but the
    /// manual and the automatic save must remain on disk.
    /// </summary>
    [Fact]
    public void One_end_erases_all_saves_but_only_to_the_eye()
    {
        using var robot = Play();
        gameManager.saveManager.CreateNewSave("Wren");
        Templates.Create("Dialog/badend/badendSavePanel", Home.middle);
        robot.Wait(1).Shot("badend").Wait(3);
        Assert.Equal(1, robot.OnScreen.Count(o => o.Get<SaveItem>() is not null));
        robot.Wait(8);
        Assert.Null(robot.Find<SaveItem>());
        Assert.Equal((1, true), (Saves.Count, gameManager.saveManager.IsHasAutoSave()));
    }

    /// <summary>
    /// Starts the game on an existing home folder. The preference is set before the scene loads, so
    /// that the title finds the notice already seen.
    /// </summary>
    static Robot Title(string home, string language = "en", int width = 1920, int height = 1080)
    {
        var robot = new Robot(language, width, height, home);
        GameManager.EnsureLoaded();
        Preferences.Set("notice_seen", 1);
        robot.Stage.Load("home");
        return robot.Wait(1);
    }

    /// <summary>
    /// Starting a reached chapter again resets the clues but keeps the results of other chapters. A
    /// chapter that wasn't reached offers no start button.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void A_chapter_is_played_again(string language, int width, int height)
    {
        string home;
        using (var robot = Play(chapter: "110002"))
        {
            home = robot.Home;
            playerdata.itemlist.Add("10111");
            (playerdata.alllevelinfo[2], playerdata.alllevelinfo[1002]) = ("21", "48");
            (playerdata.alllevelinfo[1], playerdata.alllevelinfo[1001]) = ("11", "26");
            // The second robot knows only what is on disk, so the state must be written before
            // this one is disposed.
            gameManager.saveManager.SavePlayerData();
        }
        using var again = Title(home, language, width, height);
        again.Shot($"title-{language}-{width}").Click("^menu_chapters").Wait(0.5).Shot($"chapters-{language}-{width}");
        again.Click(Chapter.Find("110003")!.Row.event_title).Wait(0.5);
        Assert.Null(again.Find("^chapter_start"));
        again.Click(Chapter.Find("110001")!.Row.event_title).Wait(0.5).Click("^chapter_start").SkipTitleCard();
        // Chapter 110001 has eventid 2. The clue from 110002 is gone, while that chapter's result
        // "21" is still there.
        Assert.Equal((2, 0, "21"), (playerdata.eventid, playerdata.itemlist.Count, playerdata.alllevelinfo[2]));
    }

    /// <summary>The player chooses a chapter, begins a new story, or gives up.</summary>
    [Theory]
    [InlineData("110001", "en"), InlineData("110002", "cn"), InlineData("new story", "en"), InlineData("giving up", "en")]
    public void What_was_being_played_stays_under_load_whatever_takes_its_place(string other, string language)
    {
        string home;
        using (var robot = Play(chapter: "110002"))
        {
            home = robot.Home;
            playerdata.itemlist.Add("10111");
            gameManager.saveManager.SavePlayerData();
            // Giving up happens in the first run, and the title opened afterwards must still find
            // the story under load.
            if (other == "giving up")
            {
                TaskFailed.Show("chat");
                robot.Wait(8).Click("bakmain").Wait(0.5).Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "home");
            }
        }
        using var again = Title(home, language);
        if (other == "new story")
            again.Click("^menu_new").Type("Mara").Press(Key.Enter).Wait(0.5).Click("^btn_yes").Until(() => again.Stage.SceneName == "homecourse");
        else if (other != "giving up")
        {
            again.Click("^menu_chapters").Wait(0.5).See("^chapter_now");
            again.Click(Chapter.Find(other)!.Row.event_title).Wait(0.5).Shot($"chapter-{other}-{language}");
            if (other == "110002")
            {
                again.Wait(1).Press(Key.Enter).Wait(1);     // Return doesn't start the chapter over
                Assert.Equal("home", again.Stage.SceneName);
                // Return has closed the question without starting anything, so the chapter must be
                // chosen again.
                again.Click(Chapter.Find(other)!.Row.event_title).Wait(0.5);
            }
            again.Click(again.See<DeleteWindow>().okButton).Until(() => again.Stage.SceneName == "homego");
        }
        // Saving several times replaces the automatic save and its backup, so the old story can
        // only be found if it was kept as a save of its own.
        for (var i = 0; i < 3; i++)
        {
            gameManager.saveManager.SavePlayerData();
            gameManager.saveManager.FinishSaving();
        }
        Assert.Empty(playerdata.itemlist);
        Assert.Equal(["10111"], Assert.Single(Saves).itemlist);
    }

    /// <summary>
    /// Failing in a chat or on air leads to the same question. Giving up empties the clues but
    /// stays in the chapter, and the lost case is kept as a save.
    /// </summary>
    [Theory]
    [InlineData("chat", "en"), InlineData("chat", "cn"), InlineData("on air", "en")]
    public void Giving_up_costs_the_last_case_too_and_it_stays_under_load(string failed, string language)
    {
        using var robot = Play(language, chapter: "110005");
        playerdata.itemlist.Add("10458");
        if (failed == "on air")
        {
            playerdata.ResetLiveBroading(1, true);
            new LiveStream().Begin();
            robot.Wait(5);
            // Reading out this entry makes the broadcast fail, after which bakmain appears.
            LiveStream.OnAir!.ReadOut("brothers", 0);
        }
        else TaskFailed.Show(failed);
        // The way to the failure can take long, hence the higher limit for this wait.
        robot.See("bakmain", 90);
        robot.Wait(2).Click("bakmain").Wait(0.5).Shot($"giveup-{failed}-{language}").See(I18N.Say("^mission_faild_quitask"));
        robot.Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "home").Wait(1);
        Assert.Equal(("110005", 0), (Chapter.Current.Code, playerdata.itemlist.Count));
        Assert.Equal(["10458"], Assert.Single(Saves).itemlist);
    }

    /// <summary>
    /// From 110003 the player can start 110005. Leaving during its film and continuing must lead
    /// back to homego, not past it.
    /// </summary>
    [Fact]
    public void A_player_who_has_reached_quiet_hours_can_choose_what_follows()
    {
        string home;
        using (var robot = Play(chapter: "110003")) home = robot.Home;
        using var again = Title(home);
        again.Click("^menu_chapters").Wait(0.5).Shot("chapters-rest").Click(Chapter.Find("110005")!.Row.event_title).Wait(0.5).Click("^chapter_start").Until(() => again.Stage.SceneName == "homego");
        again.Wait(3).Stage.Load("home");       // during the chapter's film
        again.Wait(1).Click("^menu_continue").Until(() => again.Stage.SceneName != "home");
        Assert.Equal("homego", again.Stage.SceneName);
    }

    /// <summary>
    /// The first night starts in homecourse, with the course not yet done, unlike later chapters,
    /// which start in homego.
    /// </summary>
    [Fact]
    public void The_first_night_begins_where_it_teaches()
    {
        string home;
        using (var robot = Play()) home = robot.Home;
        using var again = Title(home);
        again.Click("^menu_chapters").Wait(0.5).Click("Three Nights").Wait(0.5).Click("^chapter_start").Until(() => again.Stage.SceneName == "homecourse").SkipTitleCard();
        Assert.Equal((1, 0), (playerdata.eventid, playerdata.isCourseOver));
    }

    /// <summary>
    /// Only the automatic save knows the chapters when a new story begins, or the player deletes the old story.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Chapters_that_were_reached_stay_open_in_a_new_story(bool deletesTheOld)
    {
        string home;
        using (var robot = Play(chapter: "110002"))
        {
            home = robot.Home;
            (playerdata.alllevelinfo[1], playerdata.alllevelinfo[2], playerdata.alllevelinfo[3]) = ("11", "21", "0");
            gameManager.saveManager.SavePlayerData();
        }
        using (var robot = Title(home))
        {
            if (!deletesTheOld)
            {
                // Starting the first night puts the old story aside as a save.
                robot.Click("^menu_chapters").Wait(0.5).Click("Three Nights").Wait(0.5).Click("^chapter_start").Until(() => robot.Stage.SceneName == "homecourse").SkipTitleCard().Wait(1.5);
                robot.Press(Key.Escape).Click("^menu_main").Wait(0.5).Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "mainScene");
                robot.Stage.Load("home");
                robot.Wait(1);
                // Deletes the story put aside, after which only the automatic save still knows
                // which chapters were reached.
                Assert.True(gameManager.saveManager.DeleteSave(Assert.Single(gameManager.saveManager.GetAllSavePathList())));
            }
            robot.Click("^menu_new").Type("Mara").Press(Key.Enter).Wait(0.5).Click("^btn_yes").Until(() => robot.Stage.SceneName == "homecourse").SkipTitleCard().Wait(1.5);
            if (deletesTheOld)
                robot.Press(Key.Escape).Click("^menu_load").Wait(0.5).Press(Key.Down).Click("btn_delete").Click("^btn_yes").Wait(1);
            Assert.Empty(Saves);
        }
        using var again = Title(home);
        // The name is new, but the results come from the old story, even the "0" of chapter 3.
        Assert.Equal(("Mara", "21", "0"), (playerdata.nickname, playerdata.alllevelinfo.GetValueOrDefault(2), playerdata.alllevelinfo.GetValueOrDefault(3)));
        again.Click("^menu_chapters").Wait(0.5).Click(Chapter.Find("110002")!.Row.event_title).Wait(0.5).See("^chapter_start");
    }
}
