/*
 * Harms the automatic save from outside and checks which story is then played and which are kept
 * in the list. Evening writes two successive states, leaving the newest in the automatic save and
 * the one before in its .bak file. Title starts the game on that folder after a callback has
 * changed the files; other tests do the harm while the game runs. The clues tell which state was
 * opened: the newest has First and Last, the one before only First.
 */
using System.Text.Json;
using Engine;

namespace Game.Tests;

/// <summary>
/// Whatever happens to the newest save from outside: at the title the story is still there, except for its last minutes at most.
/// </summary>
public sealed class SavesInDangerTests
{
    const string First = "10111", Last = "10116";

    /// <summary>
    /// Depends on the home folder of the present robot, so it is asked for anew at each use.
    /// </summary>
    static string Auto => SaveManager.AutoPath;
    static SaveManager Saves => gameManager.saveManager;

    /// <summary>Plays Wren's evening, which is then in two saves. Only the newest one has the last clue.</summary>
    static string Evening()
    {
        // Disposed on return, so the files are free when the next robot opens the same folder.
        using var robot = Desk.Open("110002", state: player => (player.nickname, player.isstarttask, player.getMask) = ("Wren", true, true));
        playerdata.alllevelinfo[2] = "21";
        foreach (var clue in new[] { First, Last })
        {
            playerdata.itemlist.Add(clue);
            Saves.SavePlayerData();
            // Each state must be on disk before the next is added, or there would not be two saves
            // with different clues.
            Saves.FinishSaving();
        }
        return robot.Home;
    }

    /// <param name="before">Changes the files while the game is off.</param>
    static Robot Title(Action before, string language = "en", int width = 1920, int height = 1080)
    {
        // Evening runs as an argument, so its robot is gone before the new one is made.
        var robot = new Robot(language, width, height, Evening());
        // Must come after the robot, which sets the folder, and before the game loads, so that its
        // first reading meets the changed files.
        before();
        GameManager.EnsureLoaded();
        Preferences.Set("notice_seen", 1);
        robot.Stage.Load("home");
        return robot.Wait(1);
    }

    /// <summary>
    /// Replaces the text wherever it occurs and leaves the digest as it was, so that the two no
    /// longer agree.
    /// </summary>
    static void Change(string path, string text, string other) =>
        File.WriteAllText(path, File.ReadAllText(path).Replace(text, other));

    /// <summary>Removes the digest, which older saves don't have.</summary>
    static void Age(string path) =>
        File.WriteAllText(path, JsonSerializer.Serialize(new Dictionary<string, string> { ["playerdata"] = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(path))!["playerdata"] }));

    /// <summary>
    /// A whole save of another story, dated now. Its result for chapter 3 shows later whether the
    /// progress of both stories was joined.
    /// </summary>
    static PlayerData Strange(string name) =>
        new() { nickname = name, eventid = 3, isstarttask = true, savetime = DateTimeOffset.UtcNow.ToUnixTimeSeconds(), alllevelinfo = new() { [3] = "19" } };

    /// <summary>One wrong character: an unknown field, or a clue that was never found.</summary>
    [Theory]
    [InlineData("getSql", "getSqm", false), InlineData(Last, "10117", false), InlineData("getSql", "getSqm", true)]
    public void A_damaged_save_gives_way_to_the_one_before_and_stays_in_the_list(string text, string other, bool isOld)
    {
        using var robot = Title(() =>
        {
            Change(Auto, text, other);
            // Comes after the change. Without a digest only the unknown field can show the damage;
            // a wrong clue would go unnoticed, so that case isn't tried here.
            if (isOld) Age(Auto);
        });
        robot.See("^error_save_backup");
        robot.See("^menu_continue");
        // Only the first clue is there, so the backup was opened.
        Assert.Equal(("Wren", First), (playerdata.nickname, Assert.Single(playerdata.itemlist)));
        robot.Click("^menu_load").Wait(0.5).Press(Key.Down).Click("btn_sure").See(I18N.Say("^save_ask_damaged"));
        robot.Shot("load-damaged").Click("^btn_yes").Until(() => robot.Stage.SceneName == "loading");
        // The damaged save can still be loaded after a warning, and both clues in it are read.
        Assert.Equal(2, playerdata.itemlist.Count);
    }

    [Theory]
    [InlineData("en", 1920, 1080), InlineData("cn", 1024, 768)]
    public void What_can_still_be_read_is_played_when_no_save_is_whole(string language, int width, int height)
    {
        using var robot = Title(() =>
        {
            Change(Auto, "getSql", "getSqm");
            // With the backup gone as well, no whole save is left, and the damaged one has to
            // serve.
            File.Delete(Auto + ".bak");
        }, language, width, height);
        robot.Shot($"title-partly-{language}").See("^error_save_partly");
        Assert.Equal([First, Last], playerdata.itemlist);
        robot.Click("^menu_continue").Until(() => robot.Stage.SceneName != "home");
        // Playing on writes the automatic save anew, with a digest that fits it.
        Assert.False(SaveFile.Read(Auto)!.IsDamaged);
    }

    /// <summary>
    /// A missing digest alone isn't damage: neither the backup nor the emergency reading is used,
    /// and nothing is put aside in the list.
    /// </summary>
    [Fact]
    public void A_save_from_before_there_were_digests_opens()
    {
        using var robot = Title(() => Age(Auto));
        Assert.Equal([First, Last], playerdata.itemlist);
        Assert.Equal((false, false, 0), (Saves.UsedBackup, Saves.UsedDamaged, Saves.GetAllSaveList().Count));
    }

    [Theory]
    [InlineData(true, "en"), InlineData(false, "cn")]
    public void A_new_story_keeps_one_that_cannot_be_opened_just_now(bool isNewer, string language)
    {
        // Declared outside the callback, because the lock must outlast it until the test releases
        // it.
        FileStream? held = null;
        using var robot = Title(() =>
        {
            // An unknown field makes the save count as one of a newer game, which is refused
            // although it is undamaged.
            if (isNewer)
                SaveFile.Write(Auto, new() { nickname = "Wren", itemlist = [First, Last], unknown = new() { ["lamps"] = JsonDocument.Parse("9").RootElement } });
            else held = new(Auto, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        }, language);
        robot.See(isNewer ? "^error_save_newer" : "^error_save_held");
        robot.Click("^menu_new").Type("Mara").Press(Key.Enter).Wait(0.5).Shot($"new-{language}-aside").See(I18N.Say("^newplayer_aside"));
        robot.Click("^btn_yes").Until(() => robot.Stage.SceneName == "homecourse").SkipTitleCard().Wait(1);
        // The result of chapter 2 is known to the new story although the automatic save couldn't
        // be opened.
        Assert.Equal(("Mara", "21"), (playerdata.nickname, playerdata.alllevelinfo.GetValueOrDefault(2)));
        // Several savings would push the old story out of both the automatic save and its backup
        // if it weren't kept elsewhere.
        for (var i = 0; i < 3; i++)
        {
            Saves.SavePlayerData();
            Saves.FinishSaving();
        }
        // The list can't read a locked file, so the lock must end before the check.
        held?.Dispose();
        Assert.Contains(Saves.GetAllSaveList(), save => save.nickname == "Wren" && save.itemlist.Contains(Last));
        // The last undamaged save.
        Assert.Contains(Saves.GetAllSaveList(), save => save.nickname == "Wren" && save.itemlist is [First]);
    }

    /// <summary>The game was killed before a save could replace the old one. Another machine has written since, or not.</summary>
    [Theory]
    [InlineData(-60, "Wren"), InlineData(0, "Mara"), InlineData(60, "Mara")]
    public void The_later_of_two_saves_is_played_and_the_other_stays(int seconds, string played)
    {
        using var robot = Title(() =>
        {
            var left = Strange("Mara");
            // Counted from the time in the automatic save, so the cases are a minute older,
            // equally old and a minute newer.
            left.savetime = SaveFile.Read(Auto)!.savetime + seconds;
            // The game writes to .new before it replaces the automatic save. A file left there
            // looks like an interrupted saving.
            SaveFile.Write(Auto + ".new", left);
        });
        // With equal times the .new file wins, as the case with 0 shows.
        Assert.Equal(played, playerdata.nickname);
        Assert.Equal(played == "Wren" ? "Mara" : "Wren", Assert.Single(Saves.GetAllSaveList()).nickname);
        // Whichever story is played, it has the chapter results of both: "21" from Wren and "19"
        // from Mara.
        Assert.Equal(("21", "19"), (playerdata.alllevelinfo[2], playerdata.alllevelinfo[3]));
    }

    /// <summary>
    /// The running game must notice that the file is no longer the one it wrote, and put the
    /// stranger in the list before it saves its own story there.
    /// </summary>
    [Fact]
    public void A_save_that_comes_from_another_machine_meanwhile_is_not_written_over()
    {
        using var robot = Title(() => { });
        robot.Click("^menu_continue").Until(() => robot.Stage.SceneName == "homego").SkipTitleCard();
        SaveFile.Write(Auto, Strange("Mara"));
        for (var i = 0; i < 3; i++)
        {
            Saves.SavePlayerData();
            Saves.FinishSaving();
        }
        Assert.Equal("Mara", Assert.Single(Saves.GetAllSaveList()).nickname);
        Assert.Equal("Wren", SaveFile.Read(Auto)!.nickname);
    }

    /// <summary>Another copy of the game, or another machine, plays on while this one shows its title.</summary>
    [Theory]
    [InlineData("^menu_continue", false), InlineData("^menu_continue", true), InlineData("^menu_load", false), InlineData("^menu_chapters", false), InlineData("^menu_new", false), InlineData("^menu_save", false), InlineData("^menu_quit", false)]
    public void The_newest_evening_goes_on_wherever_it_was_played(string way, bool hasPlayedHere)
    {
        const string Newest = "10108";
        using var robot = Title(() => { });
        // In this case the game already holds a story in memory, so continuing must read the file
        // again instead of using that one.
        if (hasPlayedHere)
        {
            robot.Click("^menu_continue").Until(() => robot.Stage.SceneName == "homego").SkipTitleCard();
            robot.Wait(1).Click("btn_pause").Wait(0.5).Click("^menu_main").Wait(0.3).Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "mainScene");
            robot.Stage.Load("home");
            robot.Wait(1);
        }
        var other = SaveFile.Read(Auto)!;
        other.itemlist.Add(Newest);
        // Written behind the back of the running game, with one clue more than it knows.
        SaveFile.Write(Auto, other);

        robot.Click(way).Wait(0.5);
        if (way == "^menu_load") robot.Click("btn_sure");
        if (way == "^menu_chapters") robot.Click(Chapter.Find("110001")!.Row.event_title).Wait(0.5);
        if (way == "^menu_new") robot.Type("Mara").Press(Key.Enter).Wait(0.5);
        if (way == "^menu_save") robot.Click("btn_sure").Wait(3).Click("btn_back").Wait(0.5);
        else if (robot.Find<DeleteWindow>() is { } question) robot.Click(question.okButton);
        robot.Wait(8);
        // Writes the state being played, so the file below shows which story goes on. Saving by
        // hand and quitting must manage without this help.
        if (way is not ("^menu_save" or "^menu_quit")) Saves.SavePlayerData();
        Saves.FinishSaving();
        var (played, kept) = (SaveFile.Read(Auto)!, Saves.GetAllSaveList());
        // Choosing a chapter or a new story ends the evening, so the newest clue must then be in
        // the list and not in the automatic save.
        var goesOn = way is not ("^menu_chapters" or "^menu_new");
        Assert.Equal(goesOn, played.itemlist.Contains(Newest));
        if (!goesOn || way == "^menu_save") Assert.Contains(kept, save => save.itemlist.Contains(Newest));
    }

    /// <summary>What another program or machine does to the automatic save while it is played.</summary>
    public static TheoryData<string, Action> Dangers => new()
    {
        { "held for 0.5 s", () => Hold(0.5) }, { "held for 2.5 s", () => Hold(2.5) }, { "held for 5 s", () => Hold(5) },
        { "cut short", () => File.WriteAllText(Auto, File.ReadAllText(Auto)[..500]) },
        { "deleted", () => File.Delete(Auto) },
        { "exchanged", () => SaveFile.Write(Auto, Strange("Mara")) },
    };

    /// <summary>
    /// Locks the file at once and returns. A background task releases it after the delay, while the
    /// test goes on.
    /// </summary>
    static void Hold(double seconds)
    {
        var held = new FileStream(Auto, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        _ = Task.Delay(TimeSpan.FromSeconds(seconds)).ContinueWith(_ => held.Dispose());
    }

    /// <summary>
    /// Tries each danger at three moments when the evening is about to be replaced or continued:
    /// loading another save, choosing a chapter and continuing.
    /// </summary>
    [Theory, MemberData(nameof(Dangers))]
    public void Whatever_happens_to_the_save_meanwhile_the_evening_stays_under_load(string danger, Action harm)
    {
        // Waits for saving to end, then looks for a save of Wren with the last clue. The message
        // names the danger and the moment, as one case checks several.
        void Lies(string other)
        {
            Saves.FinishSaving();
            Assert.True(Saves.GetAllSaveList().Exists(save => save.nickname == "Wren" && save.itemlist.Contains(Last)), $"{danger}, {other}");
        }

        using (var robot = Desk.Open("110002", state: player => (player.nickname, player.isstarttask, player.getMask) = ("Wren", true, true)).Wait(1))
        {
            // Made before the last clue is added, so this save alone can't satisfy the check.
            Saves.CreateNewSave("Wren");
            playerdata.itemlist.Add(Last);
            Saves.SavePlayerData();
            robot.Wait(1).Click("btn_pause").Click("^menu_load").Wait(0.5).Click("^home02").Click("btn_sure").Click("^btn_yes").Wait(0.2);
            // Strikes between the confirmation and the loading scene, when the evening has to be
            // put aside.
            harm();
            robot.Until(() => robot.Stage.SceneName == "loading");
            Lies("another save is loaded");
        }
        // Title plays a new evening first, so the harm done above doesn't reach this part.
        using (var robot = Title(() => { }))
        {
            harm();
            robot.Click("^menu_chapters").Wait(0.5).Click(Chapter.Find("110002")!.Row.event_title).Wait(0.5).Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "homego");
            Lies("a chapter is chosen");
        }
        using (var robot = Title(() => { }))
        {
            harm();
            robot.Click("^menu_continue").Until(() => GameManager.IsInChapter);
            // An exchanged save is newer and is played instead, which moves the evening to the
            // list. After the other dangers the evening itself goes on with its last clue.
            if (danger == "exchanged") Lies("the newer one is played"); else Assert.Contains(Last, playerdata.itemlist);
        }
    }

    /// <summary>Nothing of the evening is lost, so no further save is made.</summary>
    [Fact]
    public void Opening_the_list_while_the_save_is_locked_does_not_fill_it()
    {
        using var robot = Desk.Open("110002", state: player => (player.nickname, player.isstarttask, player.getMask) = ("Wren", true, true)).Wait(1);
        foreach (var clue in new[] { First, Last })
        {
            playerdata.itemlist.Add(clue);
            Saves.SavePlayerData();
            Saves.FinishSaving();
        }
        // The lock lasts only until the held row is seen, so the two calls below can write again.
        using (new FileStream(Auto, FileMode.Open, FileAccess.ReadWrite, FileShare.None)) robot.Click("btn_pause").Click("^menu_load").See("heldsave", 1);
        Saves.SavePlayerData();
        Saves.FinishSaving();
        Assert.Empty(Saves.GetAllSaveList());
    }

    /// <summary>
    /// Damages one bit at a time and reads the automatic save. The answer must be the newest state
    /// or the one before, recognised by its digest.
    /// </summary>
    [Fact]
    public void No_flipped_bit_loses_a_story_or_changes_it_unseen()
    {
        using var robot = Title(() => { });
        var (whole, before) = (File.ReadAllBytes(Auto), SaveFile.Read(Auto + ".bak")!.Digest);
        var newest = SaveFile.Read(Auto)!.Digest;
        // A fixed seed flips the same bits in each run, so a failure can be repeated.
        var random = new Random(73);
        for (var i = 0; i < 3000; i++)
        {
            var bytes = whole.ToArray();
            // Shifting 1 by 0 to 7 gives a mask with a single bit; a shift of 3 gives 8, and the
            // exclusive or flips just that bit.
            bytes[random.Next(bytes.Length)] ^= (byte)(1 << random.Next(8));
            File.WriteAllBytes(Auto, bytes);
            // A flip that doesn't matter to the story may still give the newest digest. If no save
            // is found, null is in neither place and the test fails.
            Assert.Contains(Saves.GetAutoSaveItem()?.Digest, new[] { newest, before });
            // Damaged files are put aside as copies, which would otherwise pile up over 3000
            // rounds.
            foreach (var aside in Directory.GetFiles(UserFolder.Path, "*.damaged-*")) File.Delete(aside);
        }
    }
}
