/*
 * Drives SaveManager against real files in the user folder and reads them back, to pin down when a
 * state reaches the disk, which copy is loaded when the last one is damaged, held or of a newer
 * version, and what is set aside instead of overwritten. A test that needs a restart disposes the
 * robot and opens another with the same Home, so that the new game finds the old files. A folder
 * at the path of the .new or .bak file makes a write or a replacement fail. Tests that need an
 * older copy call Save twice, since the second save leaves the first as the .bak.
 */
using Engine;

namespace Game.Tests;

public sealed class SaveManagerTests : IDisposable
{
    readonly Robot robot = new();
    readonly Player player;
    readonly SaveManager saves;

    // The names on players' disks: a version with other names would not find their saves.
    static string Auto => Path.Combine(UserFolder.Path, "AutoSaveData.es3");
    static string Manual => Path.Combine(UserFolder.Path, "ManualSave");

    /// <summary>
    /// Saves that were moved out of the way under another name. They are sorted because GetFiles
    /// promises no order.
    /// </summary>
    static string[] Aside => [.. Directory.GetFiles(UserFolder.Path, "*.other-*").Order()];

    /// <summary>
    /// The tuple is evaluated from left to right, so the game is loaded before gameManager is read.
    /// </summary>
    public SaveManagerTests() => (player, saves) = (GameManager.EnsureLoaded().player, gameManager.saveManager);

    /// <summary>
    /// Moves the stage and the clock on after saving, so that two calls in a row give two separate
    /// writes and not one that waits for the other.
    /// </summary>
    void Save(int eventid)
    {
        player.playerdata.eventid = eventid;
        saves.SavePlayerData();
        robot.Stage.Step();
        Clock.Advance(1);
    }

    public void Dispose() => robot.Dispose();

    [Fact]
    public void A_save_soon_after_another_waits_but_is_never_dropped()
    {
        player.playerdata.eventid = 2;
        saves.SavePlayerData();
        robot.Stage.Step(0.1);
        player.playerdata.eventid = 3;
        saves.SavePlayerData();
        Assert.Equal(2, SaveFile.Read(Auto)!.eventid);

        // The state changes once more while the save waits. What counts is the state at the time
        // of writing, so 4 reaches the disk and 3 never does.
        player.playerdata.eventid = 4;
        robot.Stage.Step(0.1);
        Assert.Equal(2, SaveFile.Read(Auto)!.eventid);
        // Now 0.41 have passed since the first save and 0.31 since the second was asked for, which
        // is enough for the waiting one.
        robot.Stage.Step(0.21);
        Assert.Equal(4, SaveFile.Read(Auto)!.eventid);

        player.playerdata.eventid = 5;
        saves.SavePlayerData();
        // No step follows the last request, so only the end of the game can write the 5.
        robot.Dispose();
        Assert.Equal(5, SaveFile.Read(Auto)!.eventid);
    }

    sealed class PlayersScreen : HeadlessHost
    {
        public override bool RunsInRealTime => true;
    }

    /// <summary>With a real window the save is written in the background.</summary>
    [Fact]
    public void A_player_who_leaves_the_game_at_once_finds_the_last_save()
    {
        robot.Dispose();
        var stage = new Stage(new PlayersScreen());
        var own = GameManager.EnsureLoaded();
        for (var i = 2; i < 6; i++)
        {
            own.player.playerdata.eventid = i;
            own.saveManager.SavePlayerData();
            // Only the even rounds get a step. Save 5 is therefore still open when the stage ends,
            // and End has to bring it to the disk.
            if (i % 2 == 0) stage.Step(1);
        }
        stage.End();
        Assert.Equal(5, SaveFile.Read(Auto)!.eventid);
    }

    [Fact]
    public void A_damaged_automatic_save_falls_back_to_the_one_before()
    {
        Save(2);
        Save(3);
        // Cut off in the middle, the text is no longer valid JSON. The file must have more than
        // 500 characters for this.
        File.WriteAllText(Auto, File.ReadAllText(Auto)[..500]);
        Assert.Equal(2, saves.GetAutoSaveItem()!.eventid);
        // A backup was found, so no damaged save is reported.
        Assert.Equal("", saves.DamagedSave);

        Save(4);
        Assert.Equal(4, saves.GetAutoSaveItem()!.eventid);
        Assert.Single(Directory.GetFiles(UserFolder.Path, "*damaged*"));
    }

    /// <summary>
    /// A hold of 0.3 seconds is waited out and gives 3. One of 3 seconds outlasts the wait, and the
    /// result is null and not the older 2 from the backup, which would silently cost the player
    /// progress.
    /// </summary>
    [Theory]
    [InlineData(0.3, 3), InlineData(3, null)]
    public async Task A_save_that_another_program_holds_is_waited_for_and_never_called_damaged(double seconds, int? found)
    {
        Save(2);
        Save(3);
        var held = new FileStream(Auto, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        var letGo = Task.Delay(TimeSpan.FromSeconds(seconds)).ContinueWith(_ => held.Dispose());
        Assert.Equal(found, saves.GetAutoSaveItem()?.eventid);
        await letGo;
        Assert.Equal(3, saves.GetAutoSaveItem()!.eventid);
        Assert.Equal((false, ""), (saves.UsedBackup, saves.DamagedSave));
    }

    /// <summary>A folder blocks the path of the backup: the new save is written, but can't replace the old one.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void What_was_written_beside_a_held_save_is_there_at_the_next_start(bool isHalf)
    {
        Save(2);
        Directory.CreateDirectory(Auto + ".bak");
        Save(3);
        // State 3 lies complete in the .new file, while the save itself still holds 2.
        Assert.Equal((false, 2), (saves.TryFinishSaving(), SaveFile.Read(Auto)!.eventid));
        robot.Dispose();
        Directory.Delete(Auto + ".bak");
        // A half-written .new file must not win over the complete older save, so 2 is loaded in
        // this case.
        if (isHalf) File.WriteAllText(Auto + ".new", File.ReadAllText(Auto + ".new")[..500]);

        using var again = new Robot(home: robot.Home);
        var then = GameManager.EnsureLoaded().saveManager;
        then.LoadAutoData();
        Assert.Equal((isHalf ? 2 : 3, false, ""), (playerdata.eventid, then.UsedBackup, then.DamagedSave));
        // A save is set aside only when the content of the .new file took over.
        Assert.Equal(isHalf ? 0 : 1, Aside.Length);
        then.SavePlayerData();
        Assert.True(then.TryFinishSaving());
        Assert.False(File.Exists(Auto + ".new"));
    }

    [Fact]
    public void With_both_damaged_there_is_nothing_to_continue_and_nothing_is_overwritten()
    {
        Save(2);
        Save(3);
        robot.Dispose();
        File.WriteAllText(Auto, "first");
        File.WriteAllText(Auto + ".bak", "second");
        using var again = new Robot(home: robot.Home);
        var (player, saves) = (GameManager.EnsureLoaded().player, gameManager.saveManager);
        Assert.False(saves.IsHasAutoSave());
        Assert.True(File.Exists(saves.DamagedSave));

        // With nothing to load, LoadAutoData must leave the current player as it is.
        player.playerdata.eventid = 5;
        saves.LoadAutoData();
        Assert.Equal(5, player.playerdata.eventid);

        saves.CreateNewPlayer("Ann");
        // Two finished saves renew both the save and its backup, so the damaged texts survive only
        // if they were moved away before.
        for (var i = 0; i < 2; i++)
        {
            saves.SavePlayerData();
            saves.FinishSaving();
        }
        Assert.True(saves.IsHasAutoSave());
        Assert.Equal(["first", "second"], Directory.GetFiles(UserFolder.Path, "*damaged*").Select(File.ReadAllText).Order());
    }

    [Fact]
    public void A_write_that_fails_is_told_and_the_old_save_stays()
    {
        Save(2);
        var told = 0;
        saves.SaveFailed += _ => told++;
        Directory.CreateDirectory(Auto + ".new"); // blocks the path of the new content
        Save(3);
        // The failure is told once, however long the path stays blocked here.
        robot.Stage.Step(10);
        Assert.Equal((1, 2), (told, SaveFile.Read(Auto)!.eventid));
        Directory.Delete(Auto + ".new");
        // Nobody asks for a save again: the failed one is repeated by itself once the path is
        // free, and told stays at 1.
        robot.Stage.Step(30);
        Assert.Equal((1, 3), (told, SaveFile.Read(Auto)!.eventid));

        // A plain file where the folder of the manual saves belongs makes the next save fail at
        // once, with null as its result and a second message.
        File.WriteAllText(Manual, "no folder");
        Assert.Null(saves.CreateNewSave("Ann"));
        Assert.Equal(2, told);
    }

    [Theory]
    [InlineData("Ann")]
    [InlineData("../../etc/passwd")]
    [InlineData("C:\\a<b>|?*\"")]
    [InlineData("^home08 <b>")]
    [InlineData("守灯人 💡")]
    [InlineData("..")]
    public void Any_nickname_makes_a_file_of_its_own_and_is_kept_true(string nickname)
    {
        // The same nickname twice must give two files, so the name can't depend on the nickname
        // alone.
        var first = saves.CreateNewSave(nickname)!;
        var second = saves.CreateNewSave(nickname)!;
        Assert.Equal(new[] { first, second }.Order(), Directory.GetFiles(Manual).Select(Path.GetFileName).Order());
        Assert.DoesNotContain(first, c => "<>:\"/\\|?*".Contains(c));
        Assert.Equal(nickname, saves.LoadData(second)!.nickname);
        // The file name ends with the savetime that is stored inside. LoadData takes this bare
        // name, not a path.
        Assert.EndsWith($"_{saves.LoadData(second)!.savetime}.es3", second);
    }

    [Fact]
    public void Manual_saves_are_listed_newest_first_and_a_damaged_one_is_left_out()
    {
        var names = new List<string>();
        foreach (var nickname in new[] { "A", "B", "C", "D" })
        {
            // Inserted at the front, the names run from the newest to the oldest: D, C, B, A.
            names.Insert(0, saves.CreateNewSave(nickname)!);
            // The pause keeps two saves from having the same time, which would leave their order
            // open.
            Thread.Sleep(10);
        }
        // This is the save of C. Its text is valid JSON but holds no player, so it must be left
        // out too.
        File.WriteAllText(Path.Combine(Manual, names[1]), "{}");
        names.RemoveAt(1);
        Assert.Equal(names, saves.GetAllSavePathList());
        Assert.Equal(["D", "B", "A"], saves.GetAllSaveList().Select(save => save.nickname));

        // After the removal names[2] is the save of A. Saving over it gives a file with a new name
        // at the top of the list, and the old name is gone.
        var newer = saves.SaveManualPlayerData(names[2])!;
        Assert.Equal([newer, names[0], names[1]], saves.GetAllSavePathList());
    }

    [Fact]
    public void The_best_of_all_saves_is_merged()
    {
        player.playerdata.alllevelinfo = new() { [1] = "12", [1001] = "40" };
        saves.CreateNewSave("Ann");
        player.playerdata.alllevelinfo = new() { [1] = "15", [1001] = "45", [2] = "3" };
        Save(2);
        // For 1 the higher value wins, 15 over 12, and for 1001 the lower one, 40 over 45. Record
        // 2 is in one save only and is taken from there.
        Assert.Equal("1:15 1001:40 2:3", string.Join(" ", saves.getAllLevelInfo().Select(record => $"{record.Key}:{record.Value}")));
    }

    [Fact]
    public void A_new_player_takes_nothing_over()
    {
        player.playerdata.weizhuang["Ann"] = [];
        player.playerdata.mainChatInfo["Ann"] = ["1"];
        player.playerdata.completeHideGame = true;
        Save(5);
        saves.CreateNewPlayer("Bea");
        // The test asks for no save after CreateNewPlayer, which brings the fresh state to the
        // automatic save itself.
        var saved = saves.GetAutoSaveItem()!;
        Assert.Equal(("Bea", 1, 0, 0, false), (saved.nickname, saved.eventid, saved.weizhuang.Count, saved.mainChatInfo.Count, saved.completeHideGame));
    }

    [Fact]
    public void A_state_that_could_not_be_written_is_not_replaced_by_an_older_one()
    {
        Save(2);
        Directory.CreateDirectory(Auto + ".new");
        Save(3);
        Assert.False(saves.TryFinishSaving());
        // State 3 exists only in memory now. Loading the 2 from the disk over it would lose it for
        // good.
        saves.LoadAutoData();
        Assert.Equal(3, player.playerdata.eventid);
        Directory.Delete(Auto + ".new");
        Assert.True(saves.TryFinishSaving());
        Assert.Equal(3, SaveFile.Read(Auto)!.eventid);
    }

    /// <summary>
    /// A field that the save class doesn't know. The tests share this dictionary, so one that adds
    /// a key must copy it first. The JsonDocument is not disposed, because its RootElement can be
    /// read only as long as it lives.
    /// </summary>
    static readonly Dictionary<string, System.Text.Json.JsonElement> lamps = new() { ["lamps"] = System.Text.Json.JsonDocument.Parse("9").RootElement };

    [Theory]
    [InlineData(true), InlineData(false)]
    public void A_save_of_a_newer_version_is_refused_and_kept(bool knowsMore)
    {
        Save(2);
        // Either sign marks a newer version: an unknown field, or an eventid one past the last
        // chapter.
        SaveFile.Write(Auto, knowsMore ? new() { eventid = 2, unknown = lamps } : new() { eventid = Chapter.All.Count + 1 });
        var text = File.ReadAllText(Auto);
        robot.Dispose();
        using var again = new Robot(home: robot.Home);
        var saves = GameManager.EnsureLoaded().saveManager;
        saves.LoadAutoData();
        Assert.Equal((false, true, text), (saves.IsHasAutoSave(), saves.IsFromNewerVersion, File.ReadAllText(Auto)));

        saves.CreateNewPlayer("Ann");
        // The refused save makes room only for a new player, and its text stays the same to the
        // letter.
        Assert.Equal(text, File.ReadAllText(Assert.Single(Aside)));
        Assert.True(saves.IsHasAutoSave());
    }

    /// <summary>The save has a field that this version has removed. One with further unknown fields is newer.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_save_of_an_older_version_is_played_on(bool knowsMore)
    {
        // The list is static and shared with other tests, hence the finally block.
        SaveFile.RemovedFields.Add("lamps");
        try
        {
            player.playerdata.unknown = new(lamps);
            if (knowsMore) player.playerdata.unknown["lanterns"] = lamps["lamps"];
            Save(3);
            robot.Dispose();
            using var again = new Robot(home: robot.Home);
            var saves = GameManager.EnsureLoaded().saveManager;
            saves.LoadAutoData();
            // With lamps alone, which is listed as removed, state 3 is played on. With lanterns as
            // well the save is refused, and the new game stays at eventid 1.
            Assert.Equal((!knowsMore, knowsMore, knowsMore ? 1 : 3), (saves.IsHasAutoSave(), saves.IsFromNewerVersion, playerdata.eventid));
        }
        finally
        {
            SaveFile.RemovedFields.Remove("lamps");
        }
    }

    /// <summary>The disk is full while the player begins a new story.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void A_save_that_could_not_be_read_stays_until_another_takes_its_place(bool isNewer)
    {
        if (isNewer) player.playerdata.unknown = lamps;
        Save(3);
        robot.Dispose();
        using var again = new Robot(home: robot.Home);
        var then = GameManager.EnsureLoaded().saveManager;
        Directory.CreateDirectory(Auto + ".new");
        // A using statement accepts null, so in the newer case nothing holds the file.
        using (isNewer ? null : new FileStream(Auto, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.False(then.IsHasAutoSave());
            then.CreateNewPlayer("Ann");
        }
        Assert.Equal(3, SaveFile.Read(Auto)?.eventid);

        if (Directory.Exists(Auto + ".new")) Directory.Delete(Auto + ".new");
        Assert.True(then.TryFinishSaving());
        then.SavePlayerData();
        then.FinishSaving();
        Assert.Equal("Ann", SaveFile.Read(Auto)!.nickname);
        // Ann has been saved twice by now, so state 3 would be gone if it had only moved to the
        // backup.
        Assert.Equal(3, SaveFile.Read(Assert.Single(Aside))!.eventid);
    }

    [Fact]
    public void A_save_without_a_player_counts_as_damaged()
    {
        Save(2);
        Save(3);
        // The JSON can be parsed, but an empty player must not be loaded, so the backup with 2 is
        // used.
        File.WriteAllText(Auto, "{\"playerdata\":null}");
        Assert.Equal(2, saves.GetAutoSaveItem()!.eventid);
    }
}
