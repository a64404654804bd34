/*
 * Tests searching, logging in and resetting a password on the sites, along with the mailboxes that
 * belong to them. Most tests start from BrowserTests.Open with chosen clues and work on the
 * browser in Home. Several follow one chain: an account name is found on a page, the reset form
 * sends a letter to its mailbox, and the letter's password opens the page as its owner. Others
 * leave a tab or window at a bad moment, or give wrong input, and check that nothing is lost or
 * sent by mistake.
 */
using Engine;

namespace Game.Tests;

/// <summary>What a player does in the fictional web: search, read, take clues, log in as another person.</summary>
public class WebTests
{
    [Fact]
    public void A_nickname_leads_to_a_name_and_a_birthday()
    {
        using var robot = Desk.Open("110000");
        robot.AnswerCall();
        // The nickname is handed to the notebook directly, as this test begins with the search for
        // it.
        Home.notebook.AddNewItem("10068");
        robot.Wait(3);
        Home.notebook.Hide();
        robot.Wait(0.5).Click("tool2").Wait(1);
        robot.Drag(Robot.Middle(robot.ShowNote("10068")), Robot.Middle(robot.See("inputpanel")), hold: 1).Wait(2);
        robot.Click("searchitem0").Wait(2);

        robot.Take("Thomas Conway", "10057");
        robot.Take("the Brightstep Course", "10061");
        robot.TakePicture("10058");

        // From here the picture itself is searched for, and its date becomes a clue.
        robot.Click(robot.ShowNote("10058")).Wait(0.6).Click("searchInfo").Wait(4.2);
        Home.notebook.Hide();
        robot.Wait(0.5);
        robot.Take("1998-05-12", "10059");
        // The second kind of picture search must show both the image and at least one result.
        robot.Click("searchSame").Wait(3).Shot("web-where-else");
        Assert.NotNull(robot.Find("change_image"));
        Assert.NotNull(robot.Find("searchitem0"));
    }

    /// <summary>The browser icon on a note searches for the note, whether the browser is open or not.</summary>
    [Fact]
    public void A_note_finds_its_own_way_to_the_browser()
    {
        using var robot = BrowserTests.Open(state: player => player.itemlist.AddRange(["10001", "10002"]));
        // Hidden once, before the loop: the first note has to bring the browser back, and the
        // second finds it open.
        Home.newbrowserDialog!.Hide();
        robot.Wait(0.5);
        foreach (var clue in new[] { "10001", "10002" })
        {
            robot.Click(robot.ShowNote(clue).Object.Find("note-tool2")!).Wait(3);
            // The address ends with the search words, so it shows that the note's own text was
            // searched.
            Assert.EndsWith("/wd=" + Clue.Text(Clue.Row(clue)!), Home.newbrowserDialog!.currenttab!.Address);
            Home.notebook.Hide();
            robot.Wait(0.5);
        }
    }

    [Fact]
    public void A_forgotten_password_opens_an_old_mans_page()
    {
        using var robot = BrowserTests.Open(state: player => player.itemlist.AddRange(["10001", "10009", "10010"]));
        Clipboard.Copy("Edwin Snyder");
        robot.Click("inputpanel").Click("btn_paste").Wait(2).Click("searchitem0").Wait(4);
        robot.HearRemark("3700001");
        Assert.Contains("3700001", playerdata.videotiplist);
        // The text may be out of view. Then it is looked up by its key among all texts on the
        // stage and scrolled to.
        Assert.NotNull(robot.Find("^socialPanel01") ?? robot.ScrollTo(robot.Stage.Root.GetBelow<Text>().First(text => text.Object.Get<I18NText>()?.Key == "^socialPanel01").Object));
        robot.Take("tb500311", "10005");

        // The new password goes to his mailbox, once.
        robot.Click("btn_login").Wait(1.5);
        robot.DragNote("10009", "userName");       // a mailbox, no page
        robot.Click("loginBtn").Wait(0.2).See("^email_wrong");
        robot.Click("forget_password");
        // Despite its name, this field takes the account and not a password: the note holds
        // tb500311.
        robot.DragNote("10005", "passwordInput");
        robot.Click("submitBtn").Wait(0.2).Shot("web-reset");
        // Half of the name before the @ stays readable: e.snyder becomes e.sn****.
        Assert.Equal("e.sn****@posthorn.nine", robot.See("mail_info").Get<Text>()!.Content);
        robot.Click("btn_backtologin").Click("forget_password");
        robot.DragNote("10005", "passwordInput");
        robot.Click("submitBtn").Wait(0.2).Shot("web-reset-again");
        Assert.NotNull(robot.Find("stopSecondSend"));
        // Two requests were made, but the mailbox may hold the letter just once.
        Assert.Single(playerdata.MailKeylist("e.snyder@posthorn.nine"), "1500001");

        // The letter is read there.
        robot.Click("btn_backtologin").Click("tool10").Wait(0.5);
        var login = Windows.Find<MailLogin>()!;
        // The login has the address in its first field and the password in its second.
        var fields = login.Object.GetBelow<DragInputField>().ToArray();
        fields[0].SetContent("e.snyder@posthorn.nine", true);
        fields[1].SetContent("Nine1950", true);
        robot.Click(login.Object.Find("loginBtn")!).Wait(1).Click("Your new password").Wait(0.5);
        robot.Take("Cuckoo21", "10014");
        Home.browserMail!.Close();
        robot.Wait(0.5);

        // Then the player logs in as him. The login knows whose password it is.
        Assert.Equal("tb500311", robot.See("userName").Get<DragInputField>()!.Content);
        // With the account filled in and no password, the login asks for the missing field and
        // doesn't call it wrong.
        robot.Click("loginBtn").Wait(0.2).See("^field_notes");      // the password is missing
        robot.DragNote("10014", "password");
        robot.Press(Key.Enter).Wait(5).Shot("web-owner");
        robot.Take("the Marigold", "10015");
        robot.Click(robot.ScrollTo(robot.Stage.Root.GetBelow<Button>().Last(button => button.Object.Name == "link").Object)).Wait(2).Shot("web-ninepm");
        robot.Take("NinePM", "10077");
        // The login's tab must have turned into the owner's page and not stayed behind beside it.
        Assert.DoesNotContain(Home.newbrowserDialog!.Tabs, tab => tab.Page.Get<Login>() is not null);
    }

    [Fact]
    public void A_player_who_reads_the_owners_letters_sees_the_new_password_come()
    {
        using var robot = BrowserTests.Open();
        Home.browserMail?.Close();
        // The mailbox is logged in before the reset, so the letter comes while the player can see
        // it.
        Windows.Open<BrowserMail>(mail => mail.Mailbox = "e.snyder@posthorn.nine").Login("e.snyder@posthorn.nine", "Nine1950");
        Home.newbrowserDialog!.OpenPage("toothbook_login", "toothbook_login", Toothbook.LoginAddress);
        robot.Wait(1.5).Click("tool2").Wait(0.5).Click("forget_password");
        robot.See("passwordInput").Get<DragInputField>()!.SetContent("tb500311", true);
        robot.Click("submitBtn").Wait(0.5);
        robot.HearRemark("3700009");
        Assert.Contains("3700009", playerdata.videotiplist);

        // The address on the page leads to that mailbox, or to its login, whatever was opened last.
        robot.Click("tool2").Wait(0.5).Click("mail_info").Wait(1);
        // The mailbox is still open, so the link goes there without asking for a login.
        Assert.Null(Windows.Find<MailLogin>());
        Home.browserMail!.Close();
        (playerdata.lastMailName, playerdata.lastMailPwd) = ("evenings@defoss.nine", "Quota142");
        // Another mailbox was now the last one used. The link must still offer the address from
        // the page, and Enter alone has to be enough to log in.
        robot.Wait(1).Click("tool2").Wait(0.5).Click("mail_info").Wait(2).Shot("web-mailbox").Press(Key.Enter).Wait(1);
        Assert.Equal("e.snyder@posthorn.nine", Home.browserMail?.Mailbox);
    }

    [Fact]
    public void A_player_who_looks_at_another_tab_misses_nothing()
    {
        using var robot = BrowserTests.Open();
        var browser = Home.newbrowserDialog!;
        // Goes to the home tab, stays there for the given time and comes back to the newest tab.
        // Whatever the page had begun must have gone on meanwhile.
        void LookAway(double seconds)
        {
            robot.Click("btn_home").Wait(seconds);
            browser.Tabs[^1].Select();
            robot.Wait(0.2);
        }
        Home.OpenPage("20110", asOwner: false);
        // The page is left before its remark has been spoken; the remark must come all the same.
        robot.Wait(2.2).Click("btn_home");
        robot.HearRemark("3700001");
        Assert.Contains("3700001", playerdata.videotiplist);
        browser.Tabs[^1].Select();
        robot.Take("tb500311", "10005");

        Home.OpenPage("20110", asOwner: true);
        // The owner's page is left while it is still loading, after 1.9 seconds, and must be
        // complete on return.
        robot.Wait(1.9);
        LookAway(3);
        Assert.NotNull(robot.Find("btn_logout"));

        browser.OpenPage("imeethome", "imeet", "meetagain.nine");
        robot.Wait(1.5).See<DragInputField>().SetContent("Nobody", true);
        Assert.NotNull(robot.Wait(0.3).Find("noResult"));
        // The message is still there after more than five seconds and goes away when it is
        // clicked.
        Assert.Null(robot.Wait(5.5).ClickAt(Robot.Middle(robot.See("noResult"))).Wait(0.3).Find("noResult"));

        browser.OpenPage("twoDriveVan", "twoDriveNews", "twodrive.nine");
        robot.Wait(1.5).Click("btnLoad").Wait(0.4);
        // The download began 0.4 seconds ago and has to end while another tab is in front.
        LookAway(3);
        Assert.NotNull(robot.Find("thanks"));
    }

    [Fact]
    public void MeetAgain_knows_who_was_searched()
    {
        using var robot = BrowserTests.Open();
        Home.OpenPage("20112", asOwner: false);
        // The page was opened for one person, so her name already stands in the search box and a
        // plain click finds her.
        Assert.Equal("Lisa Snyder", robot.Wait(1.5).See<DragInputField>().Content);
        robot.Click("searchBtn").Wait(1).See("1950-03-11");
    }

    [Fact]
    public void A_note_beside_the_fields_of_Toothbook_finds_its_own()
    {
        using var robot = BrowserTests.Open(state: player => player.itemlist.AddRange(["10005", "10010"]));
        Home.newbrowserDialog!.OpenPage("toothbook_login", "toothbook_login", Toothbook.LoginAddress);
        robot.Wait(1.5);
        var beside = robot.See("loginBtn");
        // Both notes are dropped on the login button and not on a field; each must land in the
        // field for its kind.
        foreach (var clue in new[] { "10005", "10010" }) robot.DragNote(clue, beside);
        Assert.Equal(("tb500311", "Nine1950"), (robot.See("userName").Get<DragInputField>()!.Content, robot.See("password").Get<DragInputField>()!.pw));
    }

    /// <summary>
    /// The five cases are an empty field, an unknown account, a known account in capitals, a
    /// mailbox address and an account without a mailbox. The third shows that capitals matter:
    /// TB500311 is refused although tb500311 exists.
    /// </summary>
    [Theory]
    [InlineData("", "^field_notes")]
    [InlineData("tb000000", "^email_wrong")]
    [InlineData("TB500311", "^email_wrong")]
    [InlineData("e.snyder@posthorn.nine", "^email_wrong")]      // a mailbox, no page
    [InlineData("tb820208", "^emailpasswordfail")]              // a page without a mailbox
    public void A_password_is_reset_only_for_a_page_with_a_letter_box(string page, string answer)
    {
        using var robot = BrowserTests.Open();
        Home.newbrowserDialog!.OpenPage("toothbook_login", "toothbook_login", Toothbook.LoginAddress);
        robot.Wait(1.5).Click("forget_password");
        robot.See("passwordInput").Get<DragInputField>()!.SetContent(page, true);
        robot.Click("submitBtn").Wait(0.2);
        Assert.NotNull(robot.Find(answer));
        // Whatever the answer was, no letter may have been sent.
        Assert.Empty(playerdata.sendMess);
    }
}
