/*
 * Plays the sites of the in-game browser through a headless robot and fails when one can't be
 * opened, read or used. A test makes its own Robot, has a desktop and browser opened by
 * BrowserTests or Desk, goes to a site with Visit, and then clicks, types and waits in game time.
 * Shot and ShotWhole are checks too, since Shot throws for texts that are cut, too small or off
 * the screen. The tests share the running game through gameManager, playerdata and Home, so the
 * robot has to exist before any of these is used.
 */
using Engine;

namespace Game.Tests;

/// <summary>The sites of the fictional web, each in two languages, and the clues on them.</summary>
public class SiteTests
{
    /// <summary>
    /// Read from Home at each use, so that it gives the dialog of the present desktop even after
    /// robot.Open has loaded another one.
    /// </summary>
    static NewBrowserDialog Browser => Home.newbrowserDialog!;

    /// <summary>
    /// Opens a template at an address made from its name, such as campus.nine, and lets 1.5 s of
    /// game time pass so that the page can appear. Sites that need longer, such as vurodev, get a
    /// further Wait from the test.
    /// </summary>
    static void Visit(Robot robot, string template, string tab = "site")
    {
        Browser.OpenPage(template, tab, template + ".nine");
        robot.Wait(1.5);
    }

    [Fact]
    public void Every_search_result_has_its_page()
    {
        using var robot = new Robot();
        GameManager.EnsureLoaded();
        // Jump is looked up without its first character. The pages whose template is missing are
        // listed as ID and Jump, so that a failure names them.
        Assert.Empty(Tables.Pages.Values.Where(page => page.type == 0 && !Templates.Has("Browser/" + page.Jump[1..])).Select(page => $"{page.ID}: {page.Jump}"));
    }

    /// <summary>
    /// Pictures a page in steps of 740 until a step no longer moves it, which relies on the view
    /// stopping at its end. If the end is at 1000, the pictures show 0, 740 and 1000 and are called
    /// name, name-1 and name-2. The page is left at its end.
    /// </summary>
    static void ShotWhole(Robot robot, string name)
    {
        // Narrower lists and hidden pages have scroll views as well, so the last active one wider
        // than 600 counts as the page. Last throws if there is none.
        var scroll = robot.Stage.Root.GetBelow<ScrollView>().Last(view => view.Object.ActiveInTree && view.Object.Width > 600);
        // The start value of -1 differs from an offset of 0, so a page that can't scroll still
        // gets one picture.
        for (var (i, at) = (0, -1f); scroll.Offset != at; i++)
        {
            at = scroll.Offset;
            robot.Shot($"{name}{(i == 0 ? "" : "-" + i)}");
            scroll.Offset += 740;
            robot.Wait(0.1);
        }
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Sites_of_the_quiet_room(string language, int width, int height)
    {
        using var robot = BrowserTests.Open("110002", language, width: width, height: height);
        foreach (var page in new[] { "company", "campus", "reviews", "grumbly_halcourt" })
        {
            Visit(robot, page);
            ShotWhole(robot, $"site-{page}-{language}");
        }
        // The loop has left another site in front, so campus is opened again before its tabs are
        // clicked.
        Visit(robot, "campus");
        robot.Click("tab1").Wait(0.2).Shot($"site-campus-story-{language}").Click("tab2").Wait(0.2).Shot($"site-campus-do-{language}").Click("tab3").Wait(0.2).Shot($"site-campus-forum-{language}");
        robot.Click(robot.ScrollTo(robot.Stage.Root.Walk().Last(o => o.Name == "threada"))).Wait(0.2);
        ShotWhole(robot, $"site-campus-a-{language}");
        // Find sees only what is on the screen. ShotWhole has left the thread at its end, so the
        // picture has to show there before ScrollTo can bring it fully into view.
        robot.Click(robot.ScrollTo(robot.Find<HighLightPic>()!)).Wait(0.5).Shot($"site-campus-photo-{language}");
        Assert.NotNull(robot.Find<EnlargeImg>());
        robot.Press(Key.Escape);
        robot.Click(robot.ScrollTo(robot.Stage.Root.Walk().Last(o => o.Name == "btnBak"))).Wait(0.2).Click("threadb").Wait(0.2);
        ShotWhole(robot, $"site-campus-b-{language}");
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Sites_of_later_cases(string language, int width, int height)
    {
        using var robot = BrowserTests.Open("110001", language, width: width, height: height);
        foreach (var page in new[] { "hotel", "hospital", "gatherstone", "wishingloop", "grumbly_helen", "grumbly_paint", "concert", "setlist" })
        {
            Visit(robot, page);
            ShotWhole(robot, $"site-{page}-{language}");
        }
        Visit(robot, "hotel");
        // The alert is closed again because a click on something it covers would fail.
        robot.Click(robot.ScrollTo(robot.Stage.Root.Walk().Last(o => o.Name == "btnOrder"))).Wait(0.5).Shot($"site-hotel-alert-{language}").Click("btn_closenotice");

        Visit(robot, "hospital");
        void Ask(string name)
        {
            robot.See<DragInputField>().SetContent(name, true);
            robot.Click("searchBtn").Wait(0.2);
        }
        // The search accepts other capitals but not a space in front: this name gives noResult,
        // and the next one leads away from webIndex.
        Ask(" John Hanilton");
        Assert.NotNull(robot.Shot($"site-hospital-none-{language}").Find("noResult"));
        Ask("JOHN HANILTON");
        robot.Shot($"site-hospital-found-{language}");
        Assert.Null(robot.Find("webIndex"));

        Visit(robot, "wishingloop");
        robot.Click("btnXuyuanBox").Wait(0.2);
        ShotWhole(robot, $"site-wishes-{language}");
        robot.Click(robot.ScrollTo(robot.See("wishTab1"))).Wait(0.2);
        ShotWhole(robot, $"site-wishes-true-{language}");

        Visit(robot, "rodazorez", "RodaZorez");
        robot.Shot($"site-music-{language}").Click("btnPlay").Wait(30).Shot($"site-music-plays-{language}");
        // The game's music has to be silent while the song plays, and back at full volume, within
        // 0.01, 1.5 s after another tab is selected.
        Assert.Equal(0, gameManager.musicManager.GetMusicVoice());
        Browser.Tabs[0].Select();
        robot.Wait(1.5);
        Assert.Equal(1, gameManager.musicManager.GetMusicVoice(), 0.01);
        Browser.Tabs[^1].Select();
        // Coming back shows the song at its start. Content holds the text with its markup, so the
        // time stands between the brackets of two tags.
        Assert.Contains(">00:00<", robot.Wait(0.1).See("time").Get<Text>()!.Content);
    }

    [Fact]
    public void A_player_who_hears_the_song_to_its_end_has_an_achievement()
    {
        using var robot = BrowserTests.Open("110001");
        Visit(robot, "rodazorez", "RodaZorez");
        // The achievement is reported on the error stream, so this is caught in a string for the
        // test. The finally block puts the console back even if an assertion fails, or later tests
        // would write into the string.
        var (console, told) = (Console.Error, new StringWriter());
        Console.SetError(told);
        try
        {
            var song = robot.Click("btnPlay").Wait(1).See<Playback>();
            // The parent of playingLine is the whole bar. A click on its middle has to set the
            // song to half its length, give or take 1 s, and a click one pixel from its right edge
            // ends the song.
            var line = robot.See("playingLine").Parent!.ScreenRect;
            robot.ClickAt(new(line.MidX, line.MidY)).Wait(0.1);
            Assert.Equal(song.Length / 2, song.Position, 1f);
            robot.ClickAt(new(line.Right - 1, line.MidY)).Wait(1);
            Assert.Equal((false, ""), (song.IsPlaying, told.ToString()));       // the player hasn't heard all of it
            robot.Click("btnPlay").Wait(1);
            // With 5 s left, 4 s of playing must not be enough for the achievement, and 2 s more
            // take the song past its end.
            song.Position = song.Length - 5;
            robot.Wait(4);
            Assert.DoesNotContain("Achievement", told.ToString());
            robot.Wait(2);
            Assert.Contains("Achievement: song", told.ToString());
        }
        finally
        {
            Console.SetError(console);
        }
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Every_site_can_be_read(string language, int width, int height)
    {
        // The player needs clue 10001 from the start, as it is dragged into the search field of
        // vurodev below.
        using var robot = BrowserTests.Open("110001", language, player => player.itemlist.Add("10001"), width, height);
        foreach (var page in new[] { "imeethome", "imeet", "imeet_no", "imeet02", "imeet02_no", "imeet03" })
        {
            Visit(robot, page);
            robot.Shot($"site-{page}-{language}");
        }
        Visit(robot, "defoss");
        robot.Shot($"site-defoss-{language}").Click("rightBtn").Wait(0.4).Shot($"site-defoss2-{language}").Click("rightBtn").Wait(0.4).Shot($"site-defoss3-{language}");
        Visit(robot, "vurodev");
        robot.Wait(5).Shot($"site-vurodev-{language}").Wait(5).Shot($"site-vurodev2-{language}");
        robot.Click("entry1").Wait(1.3).Shot($"site-vurodev3-{language}").Click("btn_closewindow").Wait(1);
        var (field, shelf) = (robot.See("inputsearch2").Get<DragInputField>()!, robot.See("listbox"));
        field.SetContent("nine pm", true);
        Assert.False(shelf.Active);
        robot.DragNote("10001", field.Object);      // the result for the name before disappears
        // With a limit of 0, See looks at once and after one more step, then throws. The message
        // must therefore be there already and can't just come later.
        robot.Shot($"site-vurodev-wrong-{language}").Wait(1.5).See("^c1_forum_wrong", 0);
        Assert.True(shelf.Active);
        robot.Click("btn_clear").Wait(0.1);
        Assert.Equal(("", null), (field.Content, robot.Find("^c1_forum_wrong")));
        robot.Host.Clipboard = "";
        // The field is empty after btn_clear, so Enter has to bring a hint instead of a search.
        robot.Click(field.Object).Wait(5).Press(Key.Enter).Wait(0.2).Shot($"site-vurodev-empty-{language}").See("^field_notes", 0);
        field.SetContent("nine pm", true);
        robot.Wait(0.2).Click("entry0").Wait(2).Shot($"site-vurodev4-{language}");
        Visit(robot, "twoDriveHarris");
        robot.Shot($"site-drive-{language}");
        // The text is taken from the clue's own row, so the test follows when the wording changes
        // or the language is another.
        robot.See<WordField>().Text = Clue.Text(Clue.Row("10015")!);
        robot.Click("runBtn").Wait(0.2).Shot($"site-drive2-{language}").Click("btn_play").Wait(21).Shot($"site-drive3-{language}");
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void What_looks_as_if_it_led_somewhere_answers(string language, int width, int height)
    {
        using var robot = BrowserTests.Open("110001", language, width: width, height: height);
        robot.Click("txt_http").Shot($"answer-home-{language}").See("^field_notes", 0);
        // Clicks something and expects the answer within 0.1 s. The first character of the key is
        // dropped for the picture's name, so ^drive_guest gives answerdrive_guest-en. A notice
        // that came with the answer is closed, as it could cover the next thing to click.
        void Answers(string what, string answer)
        {
            robot.Click(what).Wait(0.1).Shot($"answer{answer[1..]}-{language}").See(answer, 0);
            if (robot.Find("btn_closenotice") is { } close) robot.Click(close).Wait(0.1);
        }
        Browser.OpenPage(Tables.Pages.Values.First(page => page.type == 1), asOwner: false);
        robot.Wait(5);
        Answers("related", "^social_noway");
        Answers("txt_http", "^field_notes");
        Visit(robot, "twoDriveHarris");
        Answers("dustbin", "^drive_guest");
    }

    [Fact]
    public void A_notice_on_a_profile_is_gone_when_the_player_comes_back()
    {
        using var robot = BrowserTests.Open();
        Browser.OpenPage(Tables.Pages.Values.First(page => page.type == 1), asOwner: false);
        robot.Wait(5).Click("related").Wait(0.1).See("^social_noway", 0);
        // The notice is closed and called up a second time, so that it is open when the player
        // leaves the tab.
        robot.Press(Key.Escape).Wait(0.2).Click("related").Wait(0.1);
        // Kept now, because currenttab changes as soon as another tab is selected.
        var profile = Browser.currenttab!;
        Browser.Tabs[0].Select();
        robot.Wait(0.2);
        profile.Select();
        Assert.Null(robot.Wait(0.2).Find("^social_noway"));
    }

    [Fact]
    public void What_a_word_has_opened_stays_open()
    {
        using var robot = BrowserTests.Open("110001");
        Visit(robot, "twoDriveHarris", "twoDriveNews");
        robot.Click("inputObj").Type("the Marigold").Press(Key.Enter).See("player", 2);
        Visit(robot, "vurodev", "^tab_forum");
        robot.Wait(10).See("inputsearch2").Get<DragInputField>()!.SetContent("NinePM", true);
        robot.See("listboxsearch01", 2);

        // Loading the desktop again builds a new browser. Neither word is entered after this, so
        // what they opened can only come from the saved progress.
        robot.Open("homego").Wait(3).Click("tool2").Wait(1);
        Visit(robot, "twoDriveHarris", "twoDriveNews");
        robot.See("player", 2);
        Visit(robot, "vurodev", "^tab_forum");
        robot.Wait(10).See("listboxsearch01", 2);
    }

    [Fact]
    public void Each_link_opens_its_own_drive_and_what_Van_shares_is_kept()
    {
        using var robot = BrowserTests.Open("110005");
        Visit(robot, "twoDriveKitchen", "twoDriveNews");
        Visit(robot, "twoDriveVan", "twoDriveNews");
        // Both visits use the same tab name with different templates, and two tabs are expected.
        Assert.Equal(2, Browser.Tabs.Count);
        robot.Click("btnLoad").Wait(0.8).Shot("site-van-loading");
        // The save has to hold the new state 0.8 s after the click, while the loading is still to
        // be seen, so that leaving early loses nothing.
        Assert.Equal(1, gameManager.saveManager.GetAutoSaveItem()!.twodriveVanType);
        robot.Wait(2);
        Visit(robot, "twoDriveKitchen", "twoDriveNews");
        Visit(robot, "twoDriveVan", "twoDriveNews");
        Assert.False(robot.Shot("site-van-loaded").See("btnLoad").Get<Button>()!.Interactable);
    }

    [Theory]
    [InlineData("en", "vurodevInfo"), InlineData("cn", "vurodevInfo")]
    [InlineData("en", "grumbly_halcourt"), InlineData("cn", "grumbly_halcourt")]
    [InlineData("en", "campus"), InlineData("cn", "campus")]
    public void What_people_say_may_hold_clues_and_pictures(string language, string site)
    {
        // Four parts divided by semicolons: two text keys, and two pictures marked with a P in
        // front. Only the first picture belongs to a clue, which is why the ids expected below are
        // that of c1_roster and an empty one.
        const string said = "^c1_imeet_lisa_birth;Pc1_roster;^c2_forum_c_line1;Pc2_sock";
        using var robot = BrowserTests.Open("110001", language);
        Visit(robot, site);
        // The component found on the page decides how the same comment gets there: as an article,
        // as a forum thread, or as entries of a comment list.
        if (robot.Find<AnwangInfo>() is { } article)
            article.Info(new("^c1_forum_title1", "^c1_forum_by1", "", "", [new("^c1_forum_by2", said)], "", "", ""));
        else if (robot.Find<BrowserCampus>() is { } campus)
        {
            robot.Click("tab3").Wait(0.2);
            campus.OpenThread(new("^c2_forum_c", ["^c2_forum_c_line1"], "", new ForumComment("^c2_forum_c_name1", "^c2_forum_c_time1", said, "^c2_forum_a_reply1")));
        }
        else
        {
            Data.Grumble[] both = [new("room_211", "^c3_grumbly_time2", said, 1, -1, "", false, ""), new("corner_table", "^c3_grumbly_time3", "^c3_grumbly_text3", 0, 0, "", false, "")];
            // The parent is fetched before its children are destroyed, since the entry it is found
            // by goes with them.
            var list = robot.See("readPinglunList").Parent!;
            list.DestroyChildren();
            list.WithChildren(both.Select(grumble => ReadPinglunList.Make(new("", "", "", 2, both), grumble)));
        }
        robot.Wait(0.2);
        ShotWhole(robot, $"said-{site}-{language}");
        var pictures = robot.Stage.Root.GetBelow<HighLightPic>().Where(picture => picture.Object.ActiveInTree).Select(picture => picture.itemid).ToArray();
        Assert.Equal([Clue.In("c1_roster"), ""], pictures);
        var (text, photo) = (Clue.In("^c1_imeet_lisa_birth"), Clue.In("c1_roster"));
        // Clues that the player already has are removed, so that taking them from this page has
        // something to add.
        playerdata.itemlist.RemoveAll(clue => clue == text || clue == photo);
        robot.Take(Clue.Text(Clue.Row(text)!), text);
        robot.TakePicture(photo);
    }

    [Theory]
    [InlineData("hotel", "btnOrder", "btn_closenotice")]
    [InlineData("grumbly_halcourt", "btnRegister", "btn_closenotice")]
    [InlineData("vurodev", "entry1", "btn_closewindow")]
    [InlineData("toothbook_login", "forget_password", "cancelBtn")]
    public void Escape_puts_away_what_a_page_has_opened_over_itself_and_then_the_browser(string site, string opens, string closes)
    {
        using var robot = BrowserTests.Open("110001");
        Visit(robot, site);
        // Only vurodev needs 10 s before its entries can be clicked. Other objects may have the
        // same name, so the last active one is taken.
        robot.Wait(site == "vurodev" ? 10 : 0).Click(robot.ScrollTo(robot.Stage.Root.Walk().Last(o => o.Name == opens && o.ActiveInTree))).Wait(1).See(closes, 0);
        robot.Press(Key.Escape).Wait(1);
        // The first Escape may close only what lies over the page. The browser is put away by the
        // second.
        Assert.Equal((null, false), (robot.Find(closes), Browser.isminimize));
        robot.Press(Key.Escape);
        Assert.True(Browser.isminimize);
    }

    [Fact]
    public void A_dark_site_opens_behind_its_curtain_or_at_once_for_who_looks_away()
    {
        using var robot = BrowserTests.Open();
        var browser = Home.newbrowserDialog!;
        browser.OpenPage("anwang", "anwang", "anwang.nine");
        robot.Wait(4);
        // After 4 s the curtain still hides the list. Leaving the tab and coming back has to end
        // it, so listBox is expected almost at once.
        Assert.Null(robot.Find("listBox"));
        browser.Tabs[0].Select();
        robot.Wait(0.2);
        browser.Tabs[1].Select();
        robot.Wait(0.2).See("listBox", 0.1);
        Assert.Null(robot.Find("startUP"));
        browser.Tabs[1].Page.Destroy();
    }

    [Fact]
    public void The_Quiet_House_shows_earlier_nights_and_a_hint_returns_to_the_newest()
    {
        const string clue = "10465";
        using var robot = Desk.OpenWithTask("110005").Wait(2);
        // The player gets every clue of the chapter but this one, which leaves it as the one to
        // find.
        playerdata.itemlist.AddRange(gameManager.dataManager.GetAllItems("110005").Select(row => row.ID.ToString()).Where(id => id != clue));
        Home.OpenPage("20341", asOwner: false);
        robot.Wait(3);
        robot.Stage.Root.GetBelow<HighLightPic>().First().Object.GetAbove<ScrollView>()!.ScrollToEnd();
        robot.Wait(0.5).Click("btn_earlier").Click("btn_earlier").Wait(0.5).Shot("quiethouse-earlier");
        // Two clicks lead to the earliest night, where the button is off. The clue's photograph
        // isn't shown there, so FindMark gives null until the hint has opened the newest night.
        Assert.False(robot.See("btn_earlier").Get<Button>()!.Interactable);
        Assert.Null(Clue.FindMark([clue]));
        Advice.For([clue])!.OpenPlace!();
        robot.Until(() => Clue.FindMark([clue]) is not null, 5, "the newest photograph");
    }
}
