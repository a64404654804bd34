/*
 * Tests the browser on the game's desk: searching with words and notes, tabs that make way for
 * others, the list of closed pages, the way back, and logins. Open brings the desk into the state
 * after the tutorial's first call and clicks the browser's icon; a few tests set up the desk
 * themselves because they need another state. Pages are opened through Browser or Home and then
 * waited for, as they take time to load. The checks compare tabs and page objects, not just
 * titles, to tell a page that was kept from one that was built again.
 */
using Engine;

namespace Game.Tests;

public class BrowserTests
{
    internal static Robot Open(string chapter = "110001", string language = "en", Action<PlayerData>? state = null, int width = 1920, int height = 1080)
    {
        // The caller's state is applied after isstarttask is set, so it can add notes or override
        // that value before the desk opens.
        var robot = Desk.Open(chapter, language, player => { player.isstarttask = true; state?.Invoke(player); }, width, height);
        robot.Wait(1);
        // The state after the first call of the tutorial.
        Home.StopTimers();
        playerdata.isstarttask = true;
        robot.Click("tool2").Wait(1);
        robot.Hover(robot.See("home"));
        return robot;
    }

    /// <summary>
    /// Asks Home at each use instead of keeping the object, because a test may close the browser
    /// and have it opened again.
    /// </summary>
    static NewBrowserDialog Browser => Home.newbrowserDialog!;
    static string[] Titles => [.. Browser.Tabs.Select(tab => I18N.Say(tab.Title))];

    /// <summary>Checks that these pages are open, after the first one.</summary>
    static void HasPages(params string[] pages) =>
        Assert.Equal(pages.Select(page => Tables.Pages[page].Jump[1..]), Browser.Tabs.Skip(1).Select(tab => tab.PageKey));

    [Fact]
    public void A_note_or_pasted_words_find_pages()
    {
        using var robot = Open(state: player => player.itemlist.Add("10001"));
        Clipboard.Copy("edwin snyder, perhaps");
        robot.Click("inputpanel").Click("btn_paste").Wait(2).Shot("browser-found");
        Assert.NotNull(robot.Find("Clockmender Ed on Toothbook"));
        // The address repeats the words just as they were pasted, including the comma.
        Assert.Equal("https://whereabouts.nine/wd=edwin snyder, perhaps", robot.See("txt_http").Get<Text>()!.Content);

        robot.Click("btn_home").Wait(0.3);
        robot.Click("tool6").Wait(1);
        var note = Robot.Middle(robot.See("noteitem(Clone)"));
        robot.Drag(note, Robot.Middle(robot.See("inputpanel")), hold: 1).Wait(2);
        Assert.Equal("Edwin Snyder", robot.See("inputpanel").GetBelow<DragInputField>().First().Content);
        // The note's search has taken over the tab of the first one: there is still a single
        // "Search".
        Assert.Equal(["Home", "Search"], Titles);
        Assert.NotNull(robot.Find("searchitem1"));
    }

    [Theory]
    [InlineData("btn_home", "inputpanel", "btn_search")]
    [InlineData("imiss", "searchBox", "searchBtn")]
    public void Pressing_the_search_button_while_a_note_is_searched_for_opens_nothing(string site, string field, string button)
    {
        // Dropping the note starts a search by itself. A player who presses the button out of
        // habit would then hit whatever the new page shows at that place, so a guard lies there
        // for a moment and catches the click.
        using var robot = Open(state: player => player.itemlist.Add("10003"));
        robot.Click(site).Wait(1.5);
        var place = Robot.Middle(robot.See(button));
        robot.Drag(Robot.Middle(robot.ShowNote("10003")), Robot.Middle(robot.See(field)), hold: 0.3).Wait(0.3).Until(() => !robot.Stage.Input.IsLocked, 5);
        var (tab, page) = (Browser.currenttab, Browser.currenttab!.Page);
        // Found out before the click, because the guard is gone again a little later, as the last
        // line checks.
        var under = robot.Stage.Input.Hit(place)!;
        robot.ClickAt(place).Wait(1);
        Assert.Equal((tab, page), (Browser.currenttab, Browser.currenttab!.Page));
        Assert.Equal(nameof(LateClickGuard), under.Name);
        robot.Wait(1);
        // The guard must not stay, or it would block this spot of the page for good.
        Assert.NotEqual(nameof(LateClickGuard), robot.Stage.Input.Hit(place)!.Name);
    }

    [Fact]
    public void What_a_call_speaks_of_can_be_read_meanwhile()
    {
        using var robot = Open();
        Browser.OpenPage(Tables.Pages["20111"], asOwner: false);
        robot.Wait(2);
        Home.ShowVideoTip("3700001");
        robot.Wait(1);
        var page = Browser.currenttab!.Page.GetBelow<ScrollView>().First();
        robot.Scroll(page.Object, -3);
        // The call must still be running, otherwise the scrolling would prove nothing about
        // reading during a call.
        Assert.True(Home.isshowvideo);
        Assert.True(page.Offset > 0);
    }

    /// <summary>A note that is dropped on a page is searched for, whichever page is in front.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_note_is_let_go_anywhere_on_a_page(bool onResults)
    {
        using var robot = Open(state: player => player.itemlist.AddRange(["10001", "10647"]));
        if (onResults) Browser.SearchFor("umbrella"); else Browser.OpenPage(Tables.Pages["20111"], asOwner: false);
        robot.Wait(2);
        var place = Robot.Middle(Browser.currenttab!.Page);
        // The first note can't be searched for and is answered with a message. The second one
        // follows on the same page and must still be accepted.
        robot.Drag(Robot.Middle(robot.ShowNote("10647")), place, hold: 0.3).See("^field_picture", 0.5);
        robot.Drag(Robot.Middle(robot.ShowNote("10001")), place, hold: 0.3).Wait(2).See("searchitem1");
        Assert.Equal("https://whereabouts.nine/wd=Edwin Snyder", robot.See("txt_http").Get<Text>()!.Content);
    }

    [Fact]
    public void What_isnt_searched_for_here_is_sent_to_the_tools_that_take_it()
    {
        using var robot = Open(state: player => player.itemlist.Add("10009"));
        // An address is not looked up. The answer names the tools that take it.
        Browser.SearchFor("e.snyder@posthorn.nine");
        robot.Wait(1);
        Assert.Contains("is for: Password cracker, Mailboxes.", robot.Words);
    }

    [Fact]
    public void A_search_in_vain_says_so_and_an_empty_one_asks_for_a_note()
    {
        using var robot = Open(state: player => player.itemlist.Add("10001"));
        robot.Click("btn_search").Wait(0.3);
        // With nothing to search for, no tab opens; the player is pointed to the notes.
        Assert.NotNull(robot.Find("^field_notes"));
        Assert.Equal(["Home"], Titles);
        // Angle brackets and braces must appear as they were typed, not be read as markup or as a
        // place to fill in.
        Browser.SearchFor("<b>{0} nobody");
        robot.Wait(2).Shot("browser-nobody");
        Assert.Contains("Nothing comes up for \"<", robot.Words);
        Assert.Null(robot.Find("^browser_nothing_tip"));
        // These words match no page either, but they are part of "Edwin Snyder" on the player's
        // note, and so the tip appears that was missing above.
        Browser.SearchFor("Snyder");        // only part of the name on a note
        robot.Wait(1).See("^browser_nothing_tip");
        robot.Click("btn_backtohome").Wait(0.2);
        Assert.NotNull(robot.Find("btn_search"));
    }

    [Fact]
    public void A_sixth_tab_takes_the_place_of_the_oldest_but_the_first_and_the_one_in_front_and_the_browser_says_which()
    {
        using var robot = Open();
        // With "Home" these would make six tabs, but five is the limit. The fifth page therefore
        // pushes out 20111, the oldest after the first tab.
        foreach (var page in new[] { "20111", "20117", "20115", "20118", "20119" })
        {
            Browser.OpenPage(Tables.Pages[page], false);
            robot.Wait(1.5);
        }
        HasPages("20117", "20115", "20118", "20119");
        Assert.StartsWith("Closed: Clock-mender", robot.Shot("browser-five").See("closed").GetBelow<Text>().First().Content);
        Assert.Equal("Home", Titles[0]);
        Assert.Equal(Browser.Tabs[^1], Browser.currenttab);
        // A closed page comes back as it was, also after going to another
        // page. That one stays open, and the next one is closed instead.
        robot.Click(Browser.Tabs[1]).Wait(0.2).Click("closed").Wait(0.5);
        // 20117 was in front when the page came back, so it is spared although it is the oldest.
        // 20115 goes instead, and 20111 returns at the end.
        HasPages("20117", "20118", "20119", "20111");
        Assert.True(Browser.currenttab is { Page.ActiveInTree: true } back && back == Browser.Tabs[^1]);
        while (Browser.Tabs.Count > 1) Browser.Tabs[^1].Object.Find("btn_close")!.Get<Button>()!.Press();
        robot.Wait(0.1);
        // The button that is still found belongs to no tab, so the first tab offers none and can't
        // be closed.
        Assert.Null(robot.Find("btn_close")!.GetAbove<TabBrowser>());
        Assert.Equal(Browser.Tabs[0], Browser.currenttab);
        Assert.NotNull(robot.Find("btn_search"));
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 960)]
    public void Every_page_that_has_made_way_or_was_closed_waits_in_a_list_as_it_was(string language, int width, int height)
    {
        using var robot = Open(language: language, width: width, height: height);
        string Heading(string page) => I18N.Say(Tables.Pages[page].title);
        // Opens the list as a side effect and returns the headings from the top row down. It needs
        // the list to be closed when it is called.
        string[] Listed() =>
            [.. robot.Click("closed").Wait(0.3).OnScreen.Where(o => o.Name == "closedpage").Select(row => row.GetBelow<Text>().First().Content)];
        Browser.OpenPage("toothbook_login", "toothbook_login", Toothbook.LoginAddress);
        // Typed in as a mark: it shows at the end whether the login comes back as the same page or
        // as a new one.
        robot.Wait(1.5).See("password").Get<DragInputField>()!.SetContent("Cuckoo21", true);
        // Two are from the same newspaper.
        foreach (var page in new[] { "20111", "20110", "20115", "20118", "20116", "20119", "20117" })
        {
            Browser.OpenPage(Tables.Pages[page], asOwner: false);
            robot.Wait(1.5);
        }
        robot.Click(Browser.Tabs[^1].Object.Find("btn_close")!).Wait(0.3);
        var all = Listed();
        robot.Shot($"browser-closed-{language}");
        // Eight pages were opened: the login and the seven of the loop. Four fit beside "Home",
        // and closing one by hand leaves three, so five are in the list.
        Assert.Equal(8 - 3, all.Length);
        // The page closed last stands at the top.
        Assert.Equal(Heading("20117"), all[0]);

        // Escape closes the list, not the browser.
        robot.Press(Key.Escape).Wait(0.3);
        Assert.Null(robot.Find("closedpage"));
        robot.See("closed", 0);

        // The bottom row is the page that made way first, the login. Its password is still filled
        // in.
        robot.Click("closed").Wait(0.3).Click(robot.OnScreen.Last(o => o.Name == "closedpage")).Wait(0.5);
        Assert.Equal("Cuckoo21", robot.See("password").Get<DragInputField>()!.pw);

        // A page that is open again is no longer in the list.
        Browser.OpenPage(Tables.Pages["20117"], asOwner: false);
        robot.Wait(1.5);
        Assert.DoesNotContain(Heading("20117"), Listed());
    }

    [Fact]
    public void The_way_back_from_an_article_leads_to_the_one_of_the_same_paper_that_it_was_opened_from()
    {
        using var robot = Open();
        // Gives both articles the same tab, so that the second opens in place of the first.
        Tables.Pages["20116"].tab = Tables.Pages["20111"].tab;
        Home.OpenPage("20111", asOwner: false);
        robot.Wait(2);
        var first = Browser.currenttab;
        Home.OpenPage("20116", asOwner: false);
        robot.Wait(2);
        Assert.Equal(2, Browser.Tabs.Count);
        robot.Click("btn_back").Wait(0.5);
        // The first article's own tab object is in front again, and the number of tabs has not
        // grown.
        Assert.Equal((first, 2), (Browser.currenttab, Browser.Tabs.Count));
    }

    /// <summary>A hint leads back to a page that the player has seen, wherever it is now.</summary>
    [Fact]
    public void A_page_is_returned_to_as_it_was_left()
    {
        const string article = "20111";
        using var robot = Open();
        // Leaves a page in the given way and returns to it. The scroll offset of 200 serves as a
        // mark: page object and offset must both be the same afterwards, and the window must not
        // be minimized.
        void Return(Action after)
        {
            var page = Browser.currenttab!.Page;
            page.GetBelow<ScrollView>().First().Offset = 200;
            after();
            Home.ReopenPage(article);
            robot.Wait(1);
            Assert.Equal((page, 200), (Browser.currenttab!.Page, page.GetBelow<ScrollView>().First().Offset));
            Assert.True(page.ActiveInTree && !Browser.isminimize);
        }
        // A page that was not opened before is simply opened.
        Home.ReopenPage(article);     // not opened before
        robot.Wait(2);
        Return(() => robot.Click("btn_home").Wait(0.3).Click("btn_min").Wait(0.5));
        Return(() => robot.Click(Browser.currenttab!.Object.Find("btn_close")!).Wait(0.3));
        // After the whole browser is closed, the test asks just for the article to be open again,
        // not for its old place.
        Browser.Close();
        robot.Wait(1);
        Home.ReopenPage(article);
        robot.Wait(2);
        HasPages(article);
    }

    [Fact]
    public void A_favourite_leads_to_its_first_page_from_anywhere()
    {
        using var robot = Open();
        Browser.homepanel.fav.Imiss();
        // Setting the content with `true` starts the search, so the form makes way for its result.
        robot.Wait(1.5).See("searchBox").Get<DragInputField>()!.SetContent("Lisa Snyder", true);
        robot.Wait(0.5);
        Assert.Null(robot.Find("searchBox"));
        robot.Click("btn_home").Wait(0.3);
        Browser.homepanel.fav.Imiss();
        // The favourite leads back to the empty form in the tab it already has, not in a second
        // one.
        robot.Wait(1.5).See("searchBox", 1);
        Assert.Equal(2, Browser.Tabs.Count);
    }

    [Fact]
    public void A_title_is_one_tab_and_another_site_replaces_it()
    {
        using var robot = Open();
        Browser.OpenPage("searchFailed", "Twin", "one.nine");
        robot.Wait(1.5);
        var first = Browser.currenttab!;
        // Titles are compared without regard to case, so "TWIN" is the same tab as "Twin" and just
        // its address changes.
        Browser.OpenPage("searchFailed", "TWIN", "http://one.nine/again");
        robot.Wait(0.1);
        Assert.Equal(first, Browser.currenttab);
        Assert.Equal("https://http://one.nine/again", robot.See("txt_http").Get<Text>()!.Content);
        Browser.OpenPage("browser_search", "twin", "two.nine");
        robot.Wait(1.5);
        // "twin" again has the same title but shows another kind of page. The old tab is
        // destroyed, not merely hidden.
        Assert.False(first.Alive);
        Assert.Equal(["Home", "twin"], Titles);
    }

    [Fact]
    public void A_page_is_open_once_whatever_its_tab_says()
    {
        using var robot = Open();
        var page = Tables.Pages["20111"];
        // The tab's text changes between the two calls. The page is still recognised, so "Two"
        // replaces "One" instead of standing beside it.
        foreach (var word in new[] { "One", "Two" })
        {
            page.tab = word;
            Browser.OpenPage(page, asOwner: false);
            robot.Wait(1.5);
        }
        Assert.Equal(["Home", "Two"], Titles);
    }

    /// <summary>Both pages have the same title on their tab.</summary>
    [Fact]
    public void A_second_page_of_a_site_takes_the_place_of_the_first_and_the_way_back_leads_there()
    {
        using var robot = Open();
        void Visit(string drive) { Browser.OpenPage(drive, "twoDriveNews", drive + ".nine"); robot.Wait(1.5); }
        Visit("twoDriveHarris");
        var first = Browser.currenttab;
        Visit("twoDriveVan");
        // "Home" and one shared tab: the second drive has taken the place of the first.
        Assert.Equal(2, Browser.Tabs.Count);
        robot.Click("btn_back").Wait(0.5);
        // The very tab that was replaced returns, so it had been set aside and not destroyed.
        Assert.Equal((first, 2), (Browser.currenttab, Browser.Tabs.Count));
    }

    [Fact]
    public void A_page_that_has_gone_says_so_and_the_window_waits_in_the_dock()
    {
        using var robot = Open();
        Browser.OpenGonePage();
        robot.Wait(4).Shot("browser-gone");
        Assert.NotNull(robot.Find("There is nothing here any more."));
        Assert.Equal(["Home", "searchFailed"], Titles);
        robot.Click("btn_min").Wait(0.5);
        Assert.Null(robot.Find("txt_http"));
        // The icon in the dock brings the window back with the page that was open in it.
        robot.Click("tool2").Wait(0.5);
        Assert.NotNull(robot.Find("There is nothing here any more."));
    }

    [Fact]
    public void A_password_that_stands_on_no_note_is_typed()
    {
        // Opened without the class's own Open, because the player must already have had a call
        // before the desk starts.
        using var robot = Desk.Open("110004", state: player => (player.isstarttask, player.videotiplist) = (true, ["3700001"]));
        Home.StopTimers();
        Home.OpenPage("20110", asOwner: false);
        Home.OpenPage("20110", asOwner: false);
        robot.Wait(2);
        Browser.OpenPage("toothbook_login", "toothbook_login", Toothbook.LoginAddress);
        robot.Wait(1.5).Click("inputCodeBtn").Click("key0").Click("key9").Click("key9").Click("key-back").Shot("login-keys");
        // The keys gave "099", and the last one took a 9 away.
        Assert.Equal("09", robot.See("password").Get<DragInputField>()!.pw);
        robot.Type("0").Type("x").Type("94").Press(Key.Backspace);      // also with the keyboard
        // From "09" typing leads to "090", the letter is ignored, "94" makes "09094", and
        // Backspace leaves "0909".
        Assert.Equal("0909", robot.See("password").Get<DragInputField>()!.pw);
        // After a click into the field the keyboard types there.
        robot.Click("inputCodeBtn").Click("password").Type("7");
        Assert.Equal("09097", robot.See("password").Get<DragInputField>()!.pw);
        robot.Click("loginBtn").Wait(0.5).Shot("login-whose");      // no name was given
        Assert.NotNull(robot.Find("^field_notes"));
        robot.See("userName").Get<DragInputField>()!.SetContent("tb771903", true);
        robot.Wait(0.1).Shot("login-no-hint");
        Assert.Null(robot.Find("^toothbook_hint"));        // the hint belongs to the other account
        // With the keypad open, typing continues in the password field.
        robot.See("userName").Get<DragInputField>()!.SetContent("tb3994002", true);
        // This account does have a hint, so it appears as soon as the name is filled in.
        robot.See("^toothbook_hint");
        robot.Type("1");
        Assert.Equal("090971", robot.See("password").Get<DragInputField>()!.pw);
    }

    /// <summary>Her password is on no note. Logging out closes the page again.</summary>
    [Fact]
    public void A_page_that_was_opened_with_its_password_stays_open_until_one_logs_out()
    {
        const string helen = "20280";
        using var robot = Open("110004");
        Browser.OpenPage(Tables.Pages["20284"], asOwner: false);
        robot.Wait(2).Click("btn_login").Wait(1.5);
        robot.See("userName").Get<DragInputField>()!.SetContent("tb3994002", true);
        // The password is typed without a click into its field: once the name is there, typing
        // goes to the password.
        robot.Type("09090241").Click("loginBtn").See("btn_logout", 6);
        Browser.Tabs[1].Select();
        robot.Wait(0.3).See("^toothbook_switch");       // she is logged in on every page of the site
        // The login is written to the automatic save, which is what the reload below depends on.
        Assert.NotEmpty(gameManager.saveManager.LoadData(SaveManager.AutoSave)!.opened);

        // Loading the scene again builds a new desk. The page must open without its password all
        // the same.
        robot.Open("homego").Wait(3).Click("tool2").Wait(1);
        Home.OpenPage(helen, asOwner: false);
        robot.See("btn_logout", 4);
        robot.Wait(4).Click("btn_logout").Wait(2);
        Home.OpenPage(helen, asOwner: false);
        // After logging out, the same page asks for the login again.
        robot.See("btn_login", 4);
    }

    [Fact]
    public void The_way_back_from_a_login_leads_to_the_page_from_which_it_was_opened()
    {
        using var robot = Desk.Open("110004", state: player => (player.isstarttask, player.itemlist) = (true, ["10334"]));
        Home.StopTimers();
        Home.OpenPage("20281", asOwner: false);
        robot.Wait(2);
        Browser.SearchFor("Helen Hanilton");
        robot.Wait(2).Click("^pages_20280_title");
        // The account's number is on the note, and the note's icon carries it into the login that
        // is in front.
        robot.Wait(2).Click("btn_login").Wait(2).Click(robot.ShowNote("10334").Object.Find("note-tool2")!).Wait(0.5);
        // Filled in, so that the player needn't look it up again.
        Assert.Equal("tb3994002", robot.See("userName").Get<DragInputField>()!.Content);
        robot.Click("btn_back").Wait(0.5).See<SocialBrowser>();
        // Two steps back: from the login to the profile, and from there to the search in which it
        // was found.
        robot.Click("btn_back").Wait(0.5).See<SearchBrowser>();
    }

    [Fact]
    public void The_way_back_from_a_login_brings_back_a_page_that_has_made_room()
    {
        using var robot = Desk.Open("110004", state: player => player.isstarttask = true);
        Home.StopTimers();
        Home.OpenPage("20280", asOwner: false);
        robot.Wait(2).Click("btn_login").Wait(2);
        var (page, login) = (Browser.Tabs[1], Browser.currenttab!);
        // With "Home", the profile and the login, two more pages fill the five tabs. The third
        // pushes out the profile, the page the login goes back to.
        foreach (var other in new[] { "20281", "20110", "20117" })
        {
            Home.OpenPage(other, asOwner: false);
            robot.Wait(2);
        }
        Assert.DoesNotContain(page, Browser.Tabs);
        robot.Click(login).Click("btn_back").Wait(0.5);
        // The profile returns as the same object at the end of the row. There are still five tabs,
        // so another one has made room for it.
        Assert.Equal((page, page, 5), (Browser.currenttab, Browser.Tabs[^1], Browser.Tabs.Count));
    }

    [Fact]
    public void The_way_back_leads_over_the_pages_that_one_came_by_as_long_as_they_are_open()
    {
        const string edwin = "20111", his = "20117", other = "20115";
        using var robot = Open();
        Browser.SearchFor("Edwin Snyder");
        foreach (var page in new[] { edwin, other, his })
        {
            robot.Wait(2);
            Home.OpenPage(page, asOwner: false);
        }
        robot.Wait(2).Click(Browser.FindTab(Tables.Pages[other].tab)!.Object.Find("btn_close")!);
        // The way was home, search, edwin, other, his. As "other" has been closed, the first step
        // goes straight to edwin, then to the search and home, where a further step changes
        // nothing.
        foreach (var page in new[] { Tables.Pages[edwin].Jump[1..], "^browser_search", "home", "home" })
        {
            robot.Click("btn_back").Wait(0.5);
            Assert.Equal(page, Browser.currenttab!.PageKey);
        }
    }

    [Fact]
    public void The_way_back_from_a_search_leads_to_the_one_before_in_the_same_tab()
    {
        using var robot = Open();
        // A search by picture has a tab of its own, apart from the one that the searches for words
        // share.
        Browser.SearchForPicture([], "Image/c5_house");
        robot.Wait(3);
        var pictureSearch = Browser.currenttab!;
        // The last words are searched for twice in a row, but count as one step on the way back.
        foreach (var words in new[] { "umbrella", "edwin snyder", "edwin snyder" })
        {
            Browser.SearchFor(words);
            robot.Wait(3);
        }
        var wordSearch = Browser.currenttab!;
        pictureSearch.Select();
        robot.Click("btn_back").Wait(3);
        // The first step changes the tab and shows its latest search. The next stays in that tab
        // and goes back to "umbrella", and the one after that leaves it.
        Assert.Equal((wordSearch, "edwin snyder"), (Browser.currenttab, robot.See<SearchBrowser>().SearchBox.Content));
        robot.Click("btn_back").Wait(3);
        Assert.Equal("umbrella", robot.See<SearchBrowser>().SearchBox.Content);
        robot.Click("btn_back").Wait(0.5);
        Assert.NotEqual(wordSearch, Browser.currenttab);
    }

    [Fact]
    public void A_player_who_has_copied_a_word_can_search_for_it_at_once()
    {
        using var robot = Open();
        Clipboard.Copy("tb500311");
        // Nothing is typed or pasted: with an empty field the button takes the word from the
        // clipboard.
        robot.Click("btn_search").Wait(2).See<SearchBrowser>();
    }

    [Fact]
    public void A_nickname_is_searched_for_although_the_site_in_front_asks_for_whole_names()
    {
        using var robot = Open(state: player => player.itemlist.Add("10077"));
        robot.Click("imiss").Wait(1.5);
        // The note's icon leads away from the site in front to the general search.
        robot.Click(robot.ShowNote("10077").Object.Find("note-tool2")!).Wait(2).See<SearchBrowser>();
    }

    [Fact]
    public void A_page_is_found_by_its_number()
    {
        using var robot = Open();
        Assert.Equal(["Clockmender Ed on Toothbook"], gameManager.dataManager.GetSearchResults("110001", "tb500311").Select(page => I18N.Say(page.title)));
        // An empty text finds nothing, instead of matching each page.
        Assert.Empty(gameManager.dataManager.GetSearchResults("110001", ""));
    }

    /// <summary>
    /// A password needn't be searched for: wherever the browser is, its icon opens the login that it belongs to.
    /// </summary>
    [Fact]
    public void A_notes_password_goes_to_the_login()
    {
        using var robot = Open(state: player => player.itemlist.Add("10014"));
        Home.mailTip.HideMail();
        // Sends the note to the browser by its icon and expects its password to be filled in,
        // wherever the browser stands at that moment.
        void Bring()
        {
            robot.Wait(3).Click(robot.ShowNote("10014").Object.Find("note-tool2")!).Wait(2);
            Assert.Equal("Cuckoo21", robot.See("password").Get<DragInputField>()!.pw);
        }
        Bring();
        // Leads away from the login, so the second call has to bring it back, and in the same tab.
        robot.Click("forget_password");
        Bring();
        Assert.Equal(2, Browser.Tabs.Count);
    }

    [Fact]
    public void A_player_who_drops_a_photograph_on_the_search_is_told_that_it_takes_words()
    {
        using var robot = Desk.Open("110002", state: player => (player.isstarttask, player.itemlist) = (true, ["10097"])).Wait(2);
        robot.Click("tool2").Wait(1);
        // The message is checked by the action that is passed along with the drag, without waiting
        // for it. Afterwards the field must still be empty.
        robot.DragNote("10097", robot.See("inputpanel"), () => robot.See("^field_picture", 0));
        Assert.Equal("", robot.See("inputpanel").Get<DragInputField>()!.Content);
    }
}
