/*
 * Tests the title menu and what it leads to: naming a new player, continuing, chapters, language
 * and links, with the mouse and with keys alone. Open loads "home", if wanted on top of saves that
 * an action has prepared in an earlier session; Play is the usual way to make such a save. Results
 * are read from the screen and from the global save manager and player data.
 */
using Engine;

namespace Game.Tests;

public sealed class TitleTests
{
    /// <param name="before">Prepares the saves of an earlier evening.</param>
    static Robot Open(Action? before = null, string language = "en", int width = 1920, int height = 1080)
    {
        var robot = new Robot(language, width, height);
        GameManager.EnsureLoaded();
        if (before is not null)
        {
            before();
            // The second robot takes over the folder of the first, so the game reads the prepared
            // saves from disk as it would after a restart.
            robot = new Robot(language, width, height, robot.Home);
            GameManager.EnsureLoaded();
        }
        robot.Stage.Load("home");
        return robot.Wait(1);
    }

    static void Play(string name)
    {
        gameManager.saveManager.CreateNewPlayer(name);
        playerdata.GoToEventID(2, true);
        // Saving finishes before the method returns, so that a test can damage the file or a
        // second robot can load it.
        gameManager.saveManager.SavePlayerData();
        gameManager.saveManager.FinishSaving();
    }

    static string Save => SaveManager.AutoPath;

    /// <summary>
    /// Characters without width count as empty, like spaces, and a forbidden name is also found
    /// inside a longer one.
    /// </summary>
    [Theory]
    [InlineData("  ", "^newplayer_empty")]
    [InlineData("Vididu", "^newplayer_forbidden")]
    [InlineData("xXVididuXx", "^newplayer_forbidden")]
    [InlineData("\u200b\u200d", "^newplayer_empty")]
    [InlineData("민수", "^newplayer_letters")]
    [InlineData("A name that nobody can say in one breath", "^newplayer_long")]
    public void A_name_that_will_not_do_is_refused_with_the_reason(string name, string reason)
    {
        using var robot = Open();
        robot.Click("^menu_new").Type(name).Press(Key.Enter);
        robot.See(I18N.instance.getValue(reason, "16"));
        // The question whether the name is right must not have come up.
        Assert.Null(robot.Find("^btn_yes"));
    }

    [Fact]
    public void A_new_story_puts_the_old_one_aside()
    {
        using var robot = Open(() => Play("Wren"));
        robot.Click("^menu_new").Type("Mara").Press(Key.Enter).See("Wren");
        robot.Click("^btn_yes").Wait(1);
        // The old story moves to the list of saves, while the automatic save now belongs to the
        // new one.
        Assert.Equal("Wren", Assert.Single(gameManager.saveManager.GetAllSaveList()).nickname);
        Assert.Equal("Mara", gameManager.saveManager.GetAutoSaveItem()!.nickname);
    }

    [Fact]
    public void Keys_answer_the_question_and_reach_nothing_behind_it()
    {
        using var robot = Open();
        robot.Click("^menu_new").Type("Mara").Press(Key.Enter).See("Mara. Is that");
        // Tab moves from yes to no, so Enter declines and leads back to the name. Had Backspace
        // and "x" reached the field behind, "Mara" would have become "Marx" and the "h" below
        // would give "Marxh".
        robot.Wait(1.1).Press(Key.Backspace).Type("x").Press(Key.Tab).Press(Key.Enter).Wait(0.5);
        Assert.Null(robot.Find("^btn_yes"));
        robot.Type("h").Press(Key.Enter).See("Marah. Is that");
        robot.Wait(1.1).Press(Key.Enter).Wait(1);
        Assert.Equal("Marah", gameManager.saveManager.GetAutoSaveItem()!.nickname);
    }

    [Fact]
    public void Arrows_and_return_choose_from_the_menu()
    {
        using var robot = Open(() => Play("Wren"));
        robot.Wait(0.1).See<NoticeAlert>();
        robot.Press(Key.Down).Press(Key.Enter).Wait(0.5);       // both keys belong to the notice
        Assert.Null(robot.Find("^notice_title"));
        robot.Press(Key.Down).Press(Key.Enter).See("^newplayer_title");
        robot.Press(Key.Escape).Wait(0.5).Press(Key.Up).Press(Key.Up).Press(Key.Enter).Until(() => robot.Stage.SceneName == "homego", 10);
        robot.SkipTitleCard().Wait(1).Press(Key.Escape).Wait(1.1);
        var menu = robot.See<PausePanel>();
        // The pointer sets where the arrows start from: one step up from the settings are the
        // saves.
        robot.Hover(robot.See("^menu_settings")).Press(Key.Up).Press(Key.Enter).Wait(0.5).See<SavePanel>();
        robot.Press(Key.Escape).Wait(0.5).Press(Key.Up).Press(Key.Up).Press(Key.Enter).Wait(0.5);
        Assert.False(menu.Alive);
    }

    [Fact]
    public void Escape_goes_back_from_the_question_and_then_from_the_name()
    {
        using var robot = Open();
        robot.Click("^menu_new").Type("Mara").Press(Key.Enter).See("Mara. Is that");
        robot.Press(Key.Escape).Wait(0.5).See("^newplayer_title");
        Assert.Null(robot.Find("^btn_yes"));
        robot.Press(Key.Escape).Wait(0.5).See("^menu_new");
        Assert.Null(robot.Find("^newplayer_title"));
    }

    [Theory]
    [InlineData(true, "^error_save_backup")]
    [InlineData(false, "^error_save_damaged")]
    public void A_damaged_save_is_told_and_kept(bool hasBackup, string told)
    {
        using var robot = Open(() =>
        {
            // The damage is done in the first session, so the second one meets it while loading.
            // Saving has left a backup beside the file, which one case deletes.
            Play("Wren");
            File.WriteAllText(Save, "{ half a sa");
            if (!hasBackup) File.Delete(Save + ".bak");
        });
        robot.See(told);
        Assert.Equal(hasBackup, robot.Find("^menu_continue") is not null);
        // The unreadable text is kept under a name of its own, whether or not a backup could take
        // its place.
        Assert.Equal("{ half a sa", File.ReadAllText(Assert.Single(Directory.GetFiles(UserFolder.Path, "*.damaged-*"))));

        gameManager.saveManager.SavePlayerData();
        Assert.True(gameManager.saveManager.TryFinishSaving());
        robot.Open("home").See("^menu_new");
        Assert.Null(robot.Find(told));      // a good save has followed, so the message is gone
    }

    [Fact]
    public void A_new_language_shows_at_once_and_stays()
    {
        using var robot = Open();
        // The heading changes with the arrow, before the choice is confirmed.
        robot.Click("^menu_settings").Click("lanRightBtn").See("設定");
        robot.Click("^setting_confirm").See("新的故事");
        Assert.Equal((2, LanguageCode.TC), (Preferences.Int("language"), I18N.instance.gameLang));
    }

    /// <summary>
    /// A case marked as closed continues one chapter further, 4 with 5 and 5 with 6, and the mark
    /// is cleared. An open case 4 stays 4.
    /// </summary>
    [Theory]
    [InlineData(4, true, 5)]
    [InlineData(5, true, 6)]
    [InlineData(4, false, 4)]
    public void A_closed_case_continues_with_the_next(int chapter, bool closed, int opened)
    {
        using var robot = Open(() =>
        {
            Play("Wren");
            playerdata.GoToEventID(chapter, true);
            playerdata.islast4 = closed;
            gameManager.saveManager.SavePlayerData();
        });
        robot.Click("^menu_continue").Until(() => robot.Stage.SceneName != "home");
        Assert.Equal((opened, false), (playerdata.eventid, playerdata.islast4));
    }

    [Fact]
    public void A_chapter_that_was_reached_shows_what_there_is_to_find()
    {
        using var robot = Open(() =>
        {
            Play("Wren");
            gameManager.player.OpenLevel();
        });
        var total = Chapter.Find("110001")!.Row.number;
        robot.Click("^menu_chapters").Wait(0.5).See($"0 / {total}");
        robot.See("^chapter_open");
        Assert.Equal(2, robot.OnScreen.Count(o => o.Name == "progressBar"));        // locked chapters have none
        gameManager.player.RefreshLevel($"{total}", "94");
        // The list is closed and opened again, so that it is built with the new numbers.
        robot.Click("btnBak").Wait(0.5).Click("^menu_chapters").Wait(0.5).See($"{total} / {total}");
        robot.See("94 min");
    }

    [Fact]
    public void Only_pages_that_exist_have_a_button()
    {
        // Set before the menu is loaded, and put back in `finally`, since the field is static and
        // would reach other tests.
        Links.Videos = "https://videos.example";
        try
        {
            using var robot = Open();
            robot.Click("link-play");
            Assert.Equal("https://videos.example", robot.Host.OpenedUrl);
            Assert.Null(robot.Find("link-people"));
        }
        finally
        {
            Links.Videos = "";
        }
    }
}
