/*
 * Follows the way from the splash screen over consent, prologue, title and menu into the first
 * chapter, and checks what happens when it is cut short, fails or is repeated. Start begins like
 * the program does, and ToMenu waits through the prologue up to the menu. A restart is played by
 * disposing the first robot and starting a second one on its Home folder, so that what was stored
 * is all that carries over. The last tests replace the shop by a fake and check the age limit and
 * the player's id.
 */
using Engine;

namespace Game.Tests;

/// <summary>From the start of the program to a chapter, as a player does it.</summary>
public sealed class StartTests
{
    /// <summary>Starts the game in the same way as the program.</summary>
    static Robot Start(string? home = null, string language = "en", int width = 1920, int height = 1080)
    {
        var robot = new Robot(language, width, height, home);
        // A restart passes the earlier home and so keeps the language stored there. For a fresh
        // home, "cn" gives 0, "tc" 2 and whatever else 1.
        if (home is null) Preferences.Set("language", language switch { "cn" => 0, "tc" => 2, _ => 1 });
        robot.Stage.Load("splash");
        return robot;
    }

    static Robot ToMenu(Robot robot)
    {
        robot.Until(() => robot.Stage.SceneName == "start");
        // The line fades in, and Space is pressed once it is nearly opaque. After that, the menu
        // counts as reached when "floatBox" is gone too.
        robot.Until(() => robot.Find("^prologue_start") is { Alpha: > 0.9f }, atMost: 90);
        return robot.Press(Key.Space).Until(() => robot.Stage.SceneName == "home").Until(() => robot.Find("floatBox") is null);
    }

    [Fact]
    public void A_new_player_reaches_the_tutorial_and_continues_there_after_a_restart()
    {
        // Disposed by hand instead of with `using`, because the first run has to end before the
        // second one opens the same folder.
        var robot = Start();
        robot.Click("^consent_agree");
        ToMenu(robot);
        Assert.Null(robot.Find("^menu_continue"));
        // The name is typed with a space on both sides and compared without them at the end, so it
        // must be trimmed on the way.
        robot.Click("^menu_new").Type(" Mara ").Click("^newplayer_create").Click("^btn_yes");
        robot.Until(() => robot.Stage.SceneName == "homecourse").SkipTitleCard().See<HomeScene>();
        robot.Dispose();

        using var again = Start(robot.Home);
        ToMenu(again);      // consent isn't asked for twice
        again.Click("^menu_continue").Until(() => again.Stage.SceneName == "homecourse").SkipTitleCard().See<HomeScene>();
        Assert.Equal(("Mara", "110000"), (playerdata.nickname, gameManager.player.GetEventId()));
    }

    [Fact]
    public void A_player_who_refuses_leaves_and_is_asked_again()
    {
        var robot = Start();
        // Reading the linked text and coming back is no answer yet: the refusal is still offered
        // afterwards.
        robot.Click("^consent_link").Wait(0.3).Click("^consent_back").Wait(0.3).Click("^consent_refuse");
        Assert.True(robot.Stage.Quitting);
        robot.Dispose();

        using var again = Start(robot.Home);
        again.See("^consent_refuse");
    }

    [Theory]
    [InlineData("start"), InlineData("opening"), InlineData("homego")]
    public void A_film_says_at_its_beginning_that_it_can_be_skipped(string scene)
    {
        using var robot = new Robot();
        GameManager.EnsureLoaded();
        // The chapter has to fit the scene: "homego" is played in 110001, the other two films in
        // 110000.
        Chapter.GoTo(scene == "homego" ? "110001" : "110000");
        robot.Stage.Load(scene);
        robot.Wait(2.5).Shot("skip-" + scene).Press(Key.Enter).Wait(1.2);
        Assert.Null(robot.Find("jumpPass"));
    }

    [Fact]
    public void The_room_is_heard_from_the_first_picture_on_and_is_muted_with_the_effects()
    {
        // The room tone is static and may still be playing from an earlier test. Stopped here, its
        // clip must come from this start.
        SoundManager.RoomTone.Stop();
        using var robot = Start();
        robot.See<SplashScene>();
        Assert.NotNull(SoundManager.RoomTone.Clip);
        robot.See("^consent_agree", atMost: 10);
        gameManager.soundManager.SetSoundVoice(0.4f);
        gameManager.soundManager.audiosource.Mute = true;
        robot.Wait(0.1);
        // The tone takes over volume and mute from the effects. It still has its clip, so it is
        // silenced rather than stopped.
        Assert.Equal((0.4f, true, true), (SoundManager.RoomTone.Volume, SoundManager.RoomTone.Mute, SoundManager.RoomTone.Clip is not null));
    }

    [Fact]
    public void The_prologue_is_seen_through_a_camera()
    {
        using var robot = new Robot();
        robot.Stage.Load("start");
        robot.Wait(3);
        // The effects follow one another: first the noise alone, then the glow in its place, and
        // finally a short glitch that passes while the glow stays.
        Assert.Equal((true, false), (robot.Find<TvNoise>() is not null, robot.Find<EdgeGlow>() is not null));
        robot.See<EdgeGlow>();
        Assert.Null(robot.Find<TvNoise>());
        robot.See<Glitch>(1);
        robot.Until(() => robot.Find<Glitch>() is null, 1);
        Assert.NotNull(robot.Find<EdgeGlow>());
    }

    [Fact]
    public void The_prologue_tells_its_story_sentence_by_sentence()
    {
        using var robot = new Robot();
        robot.Stage.Load("start");
        foreach (var place in new[] { "street", "subway1", "subway2", "news", "phone", "door", "chair", "lamps" })
        {
            robot.See("^prologue_" + place, 20);
            // A picture has to be gone before the next is looked for, so the loop checks the order
            // as well as the presence.
            robot.Until(() => robot.Find("^prologue_" + place) is null, 6, place + " to fade");
        }
    }

    /// <summary>In each of the film's pictures, and while one changes into the next.</summary>
    [Theory]
    [InlineData(0.2), InlineData(1.5), InlineData(9.1), InlineData(15), InlineData(18), InlineData(26), InlineData(38), InlineData(44), InlineData(52), InlineData(60)]
    public void The_prologue_can_be_skipped_at_any_moment_and_then_its_music_begins_once(double moment)
    {
        using var robot = new Robot();
        robot.Stage.Load("start");
        // The first click lands on the film itself, the second on the button that skips it.
        robot.Wait(moment).ClickAt(new(400, 400)).Click("jumpPass").Wait(0.6);
        var title = robot.See<BeginCanvas>();
        Assert.Null(robot.Find<ClickPass>());
        // Nor its camera effects.
        Assert.Equal((null, null, null), (robot.Find<TvNoise>(), robot.Find<EdgeGlow>(), robot.Find<Glitch>()));
        Assert.Null(gameManager.soundManager.audiosource.Clip);     // no street noise, no wind
        robot.Wait(4).Press(Key.Space).Until(() => robot.Stage.SceneName == "home").Wait(1.5);
        var music = gameManager.musicManager.audiosource;
        Assert.NotNull(music.Clip);
        var position = music.Position;
        robot.Wait(10);
        // Ten seconds of waiting must move the music on by ten. If it were started a second time,
        // its position would fall back and the sum would not fit.
        Assert.Equal(position + 10, music.Position, 0.1);
    }

    [Theory]
    [InlineData(0.1), InlineData(2.2), InlineData(4), InlineData(9), InlineData(9, true), InlineData(15), InlineData(18.5), InlineData(21), InlineData(25), InlineData(30), InlineData(32.5)]
    public void The_opening_news_can_be_skipped_at_any_moment_even_the_first_time(double moment, bool holds = false)
    {
        using var robot = new Robot();
        GameManager.EnsureLoaded();
        Chapter.GoTo("110000");
        robot.Stage.Load("opening");
        robot.Wait(moment);
        // Holding the pointer down skips as well, without a click on the button.
        if (holds) robot.Hold(new(400, 400)).Wait(0.7).Shot("skip-held");
        else robot.ClickAt(new(400, 400)).Click("jumpPass");
        robot.Until(() => robot.Stage.SceneName == "homecourse", atMost: 1);
        robot.SkipTitleCard();
        // The news counts as seen even when it is skipped. Its filters must be off, or they would
        // lie over the room that follows.
        Assert.True(playerdata.lookupnews);
        Assert.DoesNotContain(robot.Stage.Filters, filter => filter.On);
    }

    [Fact]
    public void One_key_skips_a_known_start_to_the_title()
    {
        var robot = Start();
        // The first run has to get as far as the title, which makes the start a known one for the
        // second run.
        robot.Click("^consent_agree").Until(() => robot.Find<BeginCanvas>() is not null, atMost: 90);
        robot.Dispose();

        using var again = Start(robot.Home);
        again.Wait(1).Press(Key.Space).See<BeginCanvas>(4);
    }

    [Fact]
    public void A_missing_table_ends_the_start_and_is_named()
    {
        using var robot = Start();
        robot.See("^consent_agree");
        // The folder is exchanged while the consent is on the screen, before the tables are read.
        // The reading doesn't wait for an answer, since the message comes without one.
        gameManager.dataManager.dataFolder = "/nowhere";
        robot.Until(() => robot.Find("/nowhere/DataConfig/qoz_deploy_data0.data") is not null);
        Assert.Contains("qoz_deploy_data0.data", robot.Words);
        robot.Click("^btn_ok");
        Assert.True(robot.Stage.Quitting);
    }

    [Fact]
    public void A_picture_that_was_cut_off_is_named_before_anybody_plays()
    {
        using var robot = Start();
        robot.See("^consent_agree");
        var data = gameManager.dataManager.dataFolder = Path.Combine(robot.Home, "data");
        var faces = Path.Combine(data, "Resources", "_avatar.atlas");
        Directory.CreateDirectory(Path.GetDirectoryName(faces)!);
        File.WriteAllBytes(faces, new byte[64]);
        // The order matters: the manifest records the file with 64 bytes, and only then is it cut
        // to 40, so that the two disagree.
        Data.Manifest.Write(data);
        File.WriteAllBytes(faces, new byte[40]);
        robot.See("_avatar.atlas", 20);
        robot.Wait(1).Shot("start-cut-picture").Click("^btn_ok").Until(() => robot.Stage.Quitting, 2);
    }

    [Theory]
    [InlineData(18, 0, false)]
    [InlineData(15, 600, true)]
    public void A_young_players_time_runs_out(int age, int seconds, bool ends)
    {
        using var robot = new Robot();
        GameManager.EnsureLoaded();
        new StoreAccountManager { Service = new Shop(age, seconds) }.InitSDK();
        // For 600 seconds this waits 599.5, just short of the limit, and the two seconds below
        // lead past it to 601.5. The player of 18 has no time left at all and is still not
        // stopped.
        robot.Wait(0.5).Wait(seconds - 1);
        Assert.Null(robot.Find("^btn_ok"));
        robot.Wait(2);
        Assert.Equal(ends, robot.Find("^btn_ok") is not null);
    }

    [Theory]
    [InlineData(15, 2)]
    [InlineData(18, 1)]
    public void The_shop_knows_a_player_by_an_id_of_this_computer(int age, int logins)
    {
        using var robot = new Robot();
        GameManager.EnsureLoaded();
        Preferences.Set("UserId", "");
        // One code is taken for each login: 1001 makes the account try another id, 9002 makes it
        // ask again with the same one, and 7 is handed on as a fault. The two 500s are left for
        // the logins further down.
        var shop = new Shop(age, 600) { Answers = new([1001, 9002, 7, 500, 500]) };
        var (begins, faults) = (0, new List<string>());
        var account = new StoreAccountManager { Service = shop, successCallback = _ => begins++, failCallback = faults.Add };
        account.InitSDK();
        robot.Wait(1);
        Assert.Equal(3, shop.Users.Count);                  // the first id is refused, the second asked about twice
        Assert.NotEqual(shop.Users[0], shop.Users[1]);
        Assert.Equal(shop.Users[1], shop.Users[2]);
        Assert.Equal(["out of order", "7"], faults);        // logging out fails, which is only reported
        Assert.Equal((account.userID, 36), (Preferences.Text("UserId"), account.userID.Length));

        account.Resume();
        robot.Wait(1);
        Assert.Equal(0, begins);        // no game is open yet
        account.InitSDK();
        robot.Wait(1);
        account.Resume();
        robot.Wait(1);
        // The second InitSDK is answered with 500 and begins the game once. Resume then logs the
        // player of 15 in again, which makes two, but not the one of 18.
        Assert.Equal(logins, begins);
        Assert.Equal(shop.Users[1], shop.Users[^1]);
    }

    /// <summary>
    /// Stands in for the shop's service. It notes each user it is asked about and answers at once,
    /// within the call, with the next code of the queue or with 500 when the queue is empty.
    /// </summary>
    sealed record Shop(int Age, int RemainingTime) : IAgeLimit
    {
        public Queue<int> Answers { get; init; } = new();
        public List<string> Users { get; } = [];

        public void StartUp(string user, Action<int> answer, Action<string> error)
        {
            Users.Add(user);
            answer(Answers.TryDequeue(out var code) ? code : 500);
        }

        public void EnterGame() { }
        public void LogOut() => throw new IOException("out of order");
    }
}
