/*
 * Drives the mailbox login form through a simulated desktop and checks which address and password
 * pairs open a mailbox, which warning appears otherwise, and what the form remembers. A test opens
 * a desktop, reaches the form by the dock button tool10, fills the two fields and then looks at
 * what is on screen. Open and Enter carry the common steps. The results are read from the robot
 * and from the static Home and save manager, so the desktop has to be open before either of these
 * is used.
 */
namespace Game.Tests;

/// <summary>Logging in to mailboxes, the player's own and those of others.</summary>
public class MailLoginTests
{
    /// <summary>
    /// The three warnings are the English texts as they appear on screen, so a test that compares
    /// them has to run in "en", the default language of Open.
    /// </summary>
    const string Edwin = "e.snyder@posthorn.nine", NoBox = "There is no such mailbox.", NoKey = "The password doesn't fit.", NoAddress = "That isn't an address. An address has an @ in it.";

    static Robot Open(string chapter = "110001", string language = "en", int width = 1920, int height = 1080) =>
        Desk.Open(chapter, language, player => (player.isstarttask, player.nickname) = (true, "Wren"), width, height).Wait(1);

    /// <summary>
    /// Relies on the order of the fields below the form: first the address, then the password. The
    /// wait is short so that a warning can be checked at once; a caller that expects the mailbox to
    /// open waits another 0.5 itself.
    /// </summary>
    static void Enter(Robot robot, string user, string password)
    {
        var fields = robot.See<MailLogin>().Object.GetBelow<DragInputField>().ToArray();
        fields[0].SetContent(user, true);
        fields[1].SetContent(password, true);
        robot.Click("loginBtn").Wait(0.1);
    }

    /// <summary>
    /// An empty warning stands for a login that succeeds. The password is compared exactly, so
    /// another case or a trailing blank fails. A text without an @ is refused as no address before
    /// any mailbox is looked for, and an address outside the chapter counts as unknown.
    /// </summary>
    [Theory]
    [InlineData(Edwin, "Nine1950", "")]
    [InlineData(Edwin, "nine1950", NoKey)]
    [InlineData(Edwin, "Nine1950 ", NoKey)]
    [InlineData(Edwin, "", "Both fields, please.")]
    [InlineData("tb500311", "Cuckoo21", NoAddress)]                     // a page, no mailbox
    [InlineData("Edwin Snyder", "ruvok", NoAddress)]
    [InlineData("t.conway@posthorn.nine", "Tc980512", NoBox)]           // of another chapter
    [InlineData("nobody@posthorn.nine", "x", NoBox)]
    [InlineData("Wren@nightdesk.nine", "ruvok", "")]
    [InlineData("Wren@nightdesk.nine", "ruvoc", NoKey)]
    [InlineData("Robin@nightdesk.nine", "ruvok", NoBox)]
    public void Address_and_key_must_fit(string user, string password, string warning)
    {
        using var robot = Open();
        robot.Click("tool10").Wait(0.5);
        Enter(robot, user, password);
        if (warning == "")
        {
            robot.Wait(0.5);
            Assert.Null(robot.Find<MailLogin>());
            // The player's own mailbox goes by the key HomeScene.OwnMailbox and not by the address
            // that was typed; others go by their address.
            Assert.Equal(user.StartsWith("Wren") ? HomeScene.OwnMailbox : user, robot.See<BrowserMail>().Mailbox);
            // The login must be in the automatic save already, not just in memory, or the mailbox
            // would be forgotten on loading.
            Assert.Contains(Home.browserMail!.Mailbox, gameManager.saveManager.GetAutoSaveItem()!.loginedMail.Keys);
            return;
        }
        // Comparing the whole list also fails if a second warning is on screen beside the expected
        // one.
        Assert.Equal([warning], robot.OnScreen.Where(o => o.Name == "wrong_warding").Select(o => o.Get<Engine.Text>()!.Content));
        Assert.Null(robot.Find<BrowserMail>());
        robot.Wait(20);
        Assert.NotNull(robot.Find(warning));        // until the input changes
        // In the rows with Edwin's address the field already holds this very text, so setting it
        // has to clear the warning even though nothing differs.
        robot.See<MailLogin>().Object.GetBelow<DragInputField>().First().SetContent("e.snyder@posthorn.nine", true);
        robot.Wait(0.1);
        Assert.Null(robot.Find(warning));
    }

    [Fact]
    public void The_dock_leads_from_letters_to_the_login_and_back()
    {
        using var robot = Open();
        // The two dock buttons replace each other's window: tool10 must take the open letters
        // away, and tool8 the login.
        robot.Click("tool8").Wait(0.5).Click("tool10").Wait(0.5);
        Assert.NotNull(robot.Find<MailLogin>());
        Assert.Null(robot.Find<BrowserMail>());
        robot.Click("tool8").Wait(0.5);
        Assert.Null(robot.Find<MailLogin>());
        Assert.Equal(HomeScene.OwnMailbox, robot.See<BrowserMail>().Mailbox);
    }

    /// <param name="way">How the player's own letters are opened: from the dock, or by the notice of a new letter.</param>
    [Theory]
    [InlineData("tool8"), InlineData("mail_tip")]
    public void A_player_who_reads_an_own_letter_comes_back_to_the_mailbox_as_it_was(string way)
    {
        using var robot = Open();
        robot.Click("tool10").Wait(0.5);
        Enter(robot, Edwin, "Nine1950");
        robot.Wait(0.5).Click("sent").Wait(0.3);
        // The id is taken from the list row before the click, to be compared with the open letter
        // at the end.
        var letter = robot.See<MailList>().Id;
        robot.Click(robot.See<MailList>()).Wait(0.3);
        if (way == "tool8") robot.Click(way).Wait(0.5); else Home.mailTip.Open("1500003");
        // The own mailbox may take a moment to replace Edwin's, so the test waits for it before
        // closing it. Closing the own one must not count as closing Edwin's.
        robot.Until(() => Home.browserMail is { Mailbox: HomeScene.OwnMailbox }, 5).Wait(0.5).Click(Home.browserMail!.btn_close!).Wait(0.5);

        robot.Click("tool10").Wait(0.5);
        Assert.Null(robot.Find<MailLogin>());
        // Three things have to survive the detour: the mailbox, the fact that a letter was open,
        // and which letter it was.
        Assert.Equal((Edwin, true, letter), (Home.browserMail!.Mailbox, Home.browserMail.IsReading, robot.See<MailInfo>().Id));
        // Closed on purpose, so the login comes up.
        robot.Click(Home.browserMail.btn_close!).Wait(0.5).Click("tool10").Wait(0.5).See<MailLogin>();
    }

    /// <summary>
    /// The mailbox icon on a note opens the login for the note's own address, even while another mailbox is open.
    /// </summary>
    [Fact]
    public void A_notes_address_leaves_another_open_box()
    {
        using var robot = Desk.Open("110001", "en", player => (player.isstarttask, player.nickname, player.itemlist) = (true, "Wren", ["10009"])).Wait(1);
        // Logs in without the form, so that a different mailbox is open when the icon on the note
        // is clicked.
        Windows.Open<BrowserMail>().Login("evenings@defoss.nine", "Quota142");
        robot.Wait(0.5).Click(robot.ShowNote("10009").Object.Find("note-tool10")!).Wait(0.5);
        Assert.Equal(Edwin, robot.See<MailLogin>().Object.GetBelow<DragInputField>().First().Content);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Opened_boxes_are_offered_again(string language, int width, int height)
    {
        using var robot = Open(language: language, width: width, height: height);
        robot.Click("tool10").Wait(0.5).Shot($"login-{language}-0");
        Enter(robot, Edwin, "x");
        robot.Shot($"login-{language}-1-wrong");
        // Enter overwrites both fields, so the wrong password of the attempt before leaves nothing
        // behind.
        Enter(robot, Edwin, "Nine1950");
        robot.Wait(0.5).Shot($"login-{language}-2-edwin");
        robot.Click("accountBtn").Wait(0.5);        // to log in to another mailbox
        var field = robot.See<MailLogin>().Object.GetBelow<DragInputField>().First();
        // Coming from an open mailbox, the form starts empty rather than with the address just
        // used.
        Assert.Equal("", field.Content);

        robot.Click(field).Wait(0.4).Shot($"login-{language}-3-list");
        // Edwin's mailbox is the one that is open, so the list doesn't offer it, while the
        // player's own address is there to be clicked.
        Assert.DoesNotContain(Edwin, robot.Words);
        robot.Click("Wren@nightdesk.nine").Wait(0.4);
        Assert.Null(robot.Find("account"));
        // No password is entered here, so choosing the address from the list has to fill it in as
        // well.
        robot.Click("loginBtn").Wait(0.5);
        Assert.Equal(HomeScene.OwnMailbox, Home.browserMail!.Mailbox);
    }

    [Fact]
    public void Another_address_has_another_password()
    {
        // Seeds the last login and the list of opened mailboxes directly, so the form comes up
        // filled in without a login before it.
        using var robot = Desk.Open(state: player => (player.isstarttask, player.lastMailName, player.lastMailPwd, player.loginedMail) = (true, Edwin, "Nine1950", new() { [Edwin] = "Nine1950" })).Wait(1);
        robot.Click("tool10").Wait(0.5);
        var fields = robot.See<MailLogin>().Object.GetBelow<DragInputField>().ToArray();
        // Sets the address alone and checks what the password field makes of it. The field array
        // is fetched once, so the form must stay open throughout.
        void Says(string address, string password)
        {
            fields[0].SetContent(address, true);
            Assert.Equal(password, fields[1].pw);
        }
        Assert.Equal("Nine1950", fields[1].pw);
        // A remembered password belongs to its address: it goes from "Nine1950" to "" for the
        // unknown address and comes back with Edwin's.
        Says("evenings@defoss.nine", "");
        Says(Edwin, "Nine1950");
        // A password the player entered isn't the remembered one, so changing the address must
        // leave it alone.
        fields[1].SetContent("Quota142", true);     // the password may be entered first
        Says("evenings@defoss.nine", "Quota142");
    }

    [Fact]
    public void Only_a_password_that_fits_is_remembered()
    {
        using var robot = Open();
        robot.Click("tool10").Wait(0.5);
        Enter(robot, Edwin, "Nine1950");
        robot.Wait(0.5).Click("accountBtn").Wait(0.5);
        // This attempt fails, so it must not replace Edwin's login as the last one, which the form
        // shows again after being closed and reopened.
        Enter(robot, "evenings@defoss.nine", "wrong");
        robot.See(NoKey, 0.1);
        robot.Click("btn_close").Wait(0.5).Click("tool10").Wait(0.5);
        Assert.Equal([Edwin, "Nine1950"], robot.See<MailLogin>().Object.GetBelow<DragInputField>().Select(field => field.Content));
    }

    [Fact]
    public void Address_and_password_come_from_the_icons_of_their_notes()
    {
        using var robot = Desk.Open(state: player => { player.isstarttask = true; player.itemlist.AddRange(["10009", "10010"]); }).Wait(1);
        robot.Click("tool6").Wait(1.5);
        // The icon of note 10009 brings the address and that of 10010 the password. The second
        // click has to keep what the first one filled in, or the login by the Return key below
        // would fail.
        foreach (var clue in new[] { "10009", "10010" })
            robot.Click(Home.notebook.noteitemlist[clue].Object.Find("iconGroup")!.Children[^1]).Wait(0.6);
        robot.Press(Engine.Key.Enter).Wait(0.6);
        Assert.Equal(Edwin, robot.See<BrowserMail>().Mailbox);
    }

    [Fact]
    public void Return_goes_to_the_call_and_not_to_the_form_behind()
    {
        using var robot = Open();
        robot.Click("tool10").Wait(0.5);
        var fields = robot.See<MailLogin>().Object.GetBelow<DragInputField>().ToArray();
        // The form is filled with a pair that fits, so a Return key that reached it would open the
        // mailbox and the checks below would notice.
        fields[0].SetContent(Edwin, true);
        fields[1].SetContent("Nine1950", true);
        Home.ShowVideoTip("3700006");
        robot.Wait(0.3).Press(Engine.Key.Enter).Wait(0.6);
        Assert.Null(robot.Find<BrowserMail>());
        // Clicks through the call until it is over; after that the panel of the failed task takes
        // its place in front of the same filled form.
        robot.Until(() => { robot.ClickAt(new(960, 1040)); return !Home.isshowvideo; });
        TaskFailed.Show("phone");
        robot.Wait(1).Press(Engine.Key.Enter).Wait(0.6);
        Assert.Null(robot.Find<BrowserMail>());
    }
}
