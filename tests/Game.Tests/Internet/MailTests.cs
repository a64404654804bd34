/*
 * Follows letters from their delivery through the notice, the dock's red dot and the mail client
 * to the saved game. Tests send letters from the game's tables, or use Make to put one of their
 * own there, then act through the robot and compare the state kept for the letter. In a mailbox a
 * letter maps to 0 while unread, 1 once opened, and 2 for those kept from earlier cases or lying
 * in other people's mailboxes. Player data, Home and the tables are static, so a desktop has to be
 * opened first.
 */
using System.Numerics;
using Data;
using Engine;

namespace Game.Tests;

/// <summary>How letters arrive, are read, unlocked and kept.</summary>
public class MailTests
{
    /// <summary>
    /// Made is the id under which Make enters its letter, so a test can have one such letter at a
    /// time.
    /// </summary>
    const string Own = HomeScene.OwnMailbox, Task = "1500002", Loaf = "1500012", Made = "1599999";

    /// <summary>
    /// Fetched anew at each use, so it shows the current player data; it fails if the mailbox
    /// doesn't exist.
    /// </summary>
    static OrderedDictionary<string, int> Box => playerdata.Mailbox(Own)!;
    /// <summary>
    /// Looks for a visible panel in the warning colour below the mail button, so a change of that
    /// colour in the theme is followed, but another panel in the same colour would count too.
    /// </summary>
    static bool RedDot =>
        Home.computerButtonBox.btn_mail!.Object.GetBelow<Panel>().Any(dot => dot.Object.ActiveInTree && dot.Color == Theme.Danger);

    /// <summary>Opens a desktop in the middle of its task; the task letter has arrived.</summary>
    static Robot Open(Action<PlayerData>? state = null) =>
        Desk.Open(state: player => { player.isstarttask = true; state?.Invoke(player); }).Wait(1);

    /// <summary>
    /// For a desktop where the player's own client is to be opened from the dock; the notice is
    /// another way in, which opens a letter at once.
    /// </summary>
    static BrowserMail OpenClient(Robot robot)
    {
        robot.Click("tool8").Wait(0.5);
        return robot.See<BrowserMail>();
    }

    /// <summary>
    /// One string per visible row, its texts joined by "|" and in screen order, so tests can look
    /// for a title, time or preview without knowing which text holds it.
    /// </summary>
    static string[] Rows(Robot robot) => [.. robot.OnScreen.Where(o => o.Get<MailList>() is not null)
        .Select(row => string.Join('|', row.GetBelow<Text>().Select(text => text.Layout.Plain)))];

    /// <summary>Adds a letter made by the test to the tables, and to the player's mailbox.</summary>
    static void Make(DATA15 mail)
    {
        mail.ID = uint.Parse(Made);
        (mail.sender, mail.geter) = ("^mail_name", "^mail_name");
        // A title is needed because tests click the letter by it; those that give none find it
        // under ^mail_slogan.
        if (mail.title == "") mail.title = "^mail_slogan";
        // The table entry has to come before sending, since a letter whose id isn't in the tables
        // isn't delivered.
        Tables.Letters[Made] = mail;
        Home.SendMail(Made);
    }

    /// <summary>
    /// Read from the automatic save at each use, to tell what was really saved from what is just in
    /// memory.
    /// </summary>
    static PlayerData Saved => gameManager.saveManager.GetAutoSaveItem()!;

    [Fact]
    public void A_letter_arrives_once()
    {
        using var robot = Open();
        robot.Click("mailNotice").Wait(1);
        Assert.Equal(1, Box[Task]);         // the letter itself is open
        // Sending a letter again must neither reset its state nor announce it, whether it is
        // unread, read or old.
        foreach (var state in new[] { 0, 1, 2 })
        {
            Box[Task] = state;
            Home.SendMail(Task);
            robot.Wait(1);
            Assert.Equal(state, Box[Task]);
            Assert.Null(robot.Find("mailNotice"));
        }
        Home.SendMail("1234567");
        Assert.DoesNotContain("1234567", Box.Keys);

        // Delivery to a mailbox that wasn't there creates it, with the letter unread.
        Home.mailTip.Deliver("somebody", Loaf);
        Assert.Equal([(Loaf, 0)], playerdata.Mailbox("somebody")!.Select(mail => (mail.Key, mail.Value)));
    }

    /// <summary>
    /// The first row finds the clue in a letter, the second on a web page; an empty letter id
    /// selects the page.
    /// </summary>
    [Theory]
    [InlineData("110001", "1500002", "", "10003")]
    [InlineData("110000", "", "20100", "10061")]
    public void A_clue_in_a_signature_can_also_be_taken_from_the_heading(string chapter, string letter, string page, string clue)
    {
        using var robot = Desk.Open(chapter, state: player => player.isstarttask = true);
        Home.StopTimers();
        if (letter != "") Home.mailTip.Open(letter); else Home.OpenPage(page, asOwner: false);
        robot.Wait(4);
        // The clue is marked in more than one place, and the first mark on screen is taken as the
        // one in the heading. Its first child is the part that can be clicked, and it may have to
        // be scrolled into view first.
        var name = robot.OnScreen.SelectMany(o => o.GetBelow<MultiplyTextRedImage>()).First(mark => mark.itemid == clue).Object.Children[0];
        name.GetAbove<ScrollView>()!.BringIntoView(name);
        robot.Wait(1).Shot("head-" + clue).Click(name).Wait(0.5).Click("btn_add").Wait(1);
        Assert.Contains(clue, playerdata.itemlist);
    }

    /// <summary>
    /// The notice lies beside what the player is reading, also after a call, and a press always opens its letter.
    /// </summary>
    [Fact]
    public void Its_notice_stays_until_it_is_clicked_or_the_letters_are_opened()
    {
        using var robot = Open();
        var window = Windows.Open<PasswordDialog1>();
        // Moves the window so that the notice has to find a place beside it.
        window.Object.X = 500;
        robot.Wait(300).Shot("notice-beside");
        var notice = robot.See("mailNotice", 0);
        Assert.False(notice.ScreenRect.IntersectsWith(window.ScreenArea));
        Consequences.Do("comment lure");
        robot.See<VideoDialog>();
        // The notice gives way while the call lasts and must be back once it has been heard, at
        // the same object.
        Assert.Null(robot.Wait(0.5).Find("mailNotice"));
        robot.HearCall().Wait(1).Hover(notice).Wait(0.2);

        Home.mailTip.HideMail();        // as when a client opens
        var hand = Robot.Middle(notice);
        // The press begins 0.05 after the notice started to hide and lasts 0.15, so it is released
        // while the notice is going. It must still open the letter.
        robot.Wait(0.05).Hold(hand).Wait(0.15).Release(hand).Until(() => Box[Task] == 1, 3);
        Assert.Null(robot.Wait(1).Find("mailNotice"));
    }

    [Fact]
    public void Its_notice_makes_way_for_the_notes_and_returns_when_they_close()
    {
        using var robot = Open();
        var notice = robot.Wait(2).See("mailNotice", 8);
        var place = notice.ScreenRect;
        robot.Click("tool6").Wait(4);
        // The open notes take up the notice's place, so it has to move; after they are hidden it
        // must return to exactly the rectangle it had.
        Assert.NotEqual(place, notice.ScreenRect);
        Home.Evidence.Hide();
        robot.Wait(4);
        Assert.Equal(place, notice.ScreenRect);
    }

    [Fact]
    public void Its_notice_stands_still_while_the_pointer_comes_and_then_goes_on()
    {
        using var robot = Open();
        robot.Click("tool6").Wait(4);
        var notice = robot.See("mailNotice");
        robot.Click("headline");
        var covered = notice.ScreenRect;
        // Waits just until the notice has begun to move, so that the pointer sets out while it is
        // under way.
        robot.Until(() => notice.ScreenRect != covered, 3, "its move away from the article");

        var start = robot.Stage.Input.Pixel;
        // The target is worked out once, before the pointer moves. If the notice kept moving, the
        // pointer would arrive where it no longer is, and HasPointer would fail.
        var aim = Robot.Middle(notice);
        for (var share = 0f; share <= 1; share += 0.05f) robot.Hover(Vector2.Lerp(start, aim, share));
        Assert.True(notice.HasPointer());
        // With the pointer gone, the notice has to finish its move and uncover the article.
        robot.Hover(start).Wait(2);
        Assert.False(notice.ScreenRect.IntersectsWith(robot.See<NewsContentItem>().ScreenArea));
    }

    /// <summary>
    /// Picks the key of the title among the notice's texts; Single fails if there is none or more
    /// than one.
    /// </summary>
    static string Announced(Robot robot) =>
        robot.See("mailNotice").GetBelow<I18NText>().Select(text => text.Key).Single(key => key.EndsWith("_title"));

    /// <summary>A click that was meant for the notice before still opens the letter before.</summary>
    [Theory, InlineData(0.1, true), InlineData(1, false)]
    public void The_newest_letter_takes_the_notice_at_once_and_opens(double after, bool opensTheOneBefore)
    {
        using var robot = Open();
        robot.Wait(6);
        Home.SendMail(Loaf);
        robot.Wait(1).Hover(robot.See("mailNotice")).Wait(0.2);
        Home.SendMail("1500011");
        Assert.Equal("^mails_1500011_title", Announced(robot.Wait(0.1)));
        // With 0.1 the click comes about 0.2 after the new letter and still belongs to Loaf,
        // giving (1, 0). With 1 it comes after about 1.1 and opens the new letter, giving (0, 1).
        // The letter left unread gets no further notice.
        robot.Wait(after).Click("mailNotice").Wait(1);
        Assert.Equal(opensTheOneBefore ? (1, 0) : (0, 1), (Box[Loaf], Box["1500011"]));
        Assert.Null(robot.Wait(8).Find("mailNotice"));
    }

    /// <summary>The solution of the case depends on this letter.</summary>
    [Theory, InlineData("en"), InlineData("cn")]
    public void An_important_letter_is_announced_marked_and_asked_for_and_opens_for_a_click_only(string language)
    {
        const string minutes = "1500048";
        // The letters there at the start are marked read, so that the red dot below can come from
        // the minutes alone.
        using var robot = Desk.Open("110003", language, player => player.isstarttask = true).Wait(8).MarkLettersRead();
        // Taking this clue is what makes the letter arrive.
        Home.notebook.AddNewItem("10243");
        robot.Until(() => Box.ContainsKey(minutes), 8).Wait(1).Shot("minutes-announced-" + language);
        Assert.Equal(Tables.Letters[minutes].title, Announced(robot));
        robot.Wait(30);
        // Half a minute later the client hasn't opened by itself, the letter is unread and the
        // dock still marks it.
        Assert.Equal((null, 0, true), (Home.browserMail, Box[minutes], RedDot));

        Home.notebook.ShowTishiAlert();
        robot.Until(() => robot.Find("^tijiao_read") is not null, 30).Wait(0.5).Shot("minutes-asked-for-" + language).Click("^tijiao_read").Until(() => Box[minutes] == 1, 3);
    }

    [Fact]
    public void An_address_has_no_blanks()
    {
        using var robot = Open(player => player.nickname = "Max  Power");
        Assert.Equal("MaxPower@nightdesk.nine", Posthorn.OwnAddress);
    }

    [Fact]
    public void The_dock_marks_letters_that_the_client_does_not_show()
    {
        using var robot = Open();
        Assert.True(RedDot);
        OpenClient(robot);
        Assert.Null(robot.Find("mailNotice"));
        // Opening the letter clears the dot and the mark in the client, and is saved at once as
        // state 1.
        robot.Click(I18N.instance.getValue("^mails_1500002_title")).Wait(0.5);
        Assert.False(RedDot);
        Assert.Null(robot.Find("have_newMail"));
        Assert.Equal(1, Saved.Mailbox(Own)![Task]);

        // The client is open and shows the new letter in its list, so the dock needs no dot
        // although the letter is unread.
        Home.SendMail(Loaf);
        robot.Wait(0.2);
        Assert.False(RedDot);
        robot.Click("tool2").Wait(1);       // the browser covers the mailbox, and the new letter hasn't been read
        Assert.True(RedDot);
        robot.Click("tool8").Wait(1);
        Assert.False(RedDot);
        // The letter was seen in the list but not opened, so closing the client brings the dot
        // back.
        robot.See<BrowserMail>().Close();
        robot.Wait(1);
        Assert.True(RedDot);
        OpenClient(robot);
        // Now no letter is unread, so covering the client leaves the dock unmarked until another
        // letter arrives behind the browser.
        robot.Click(I18N.instance.getValue("^mails_1500012_title")).Wait(0.5).Click("tool2").Wait(1);
        Assert.False(RedDot);
        Home.SendMail("1500011");
        robot.Wait(0.2);
        Assert.True(RedDot);
    }

    /// <summary>Letters of thanks are kept after their case. Those of this case aren't there yet, even after midnight.</summary>
    [Theory]
    [InlineData("110001", 2), InlineData("110002", 4), InlineData("110003", 5)]
    public void Letters_of_earlier_cases_stay(string chapter, int old)
    {
        using var robot = Desk.Open(chapter, state: player =>
        {
            player.isstarttask = true;
            // Five hours in milliseconds, 18,000,000, which takes the clock past midnight. A count
            // of earlier letters that went by the date would then take in those of the current
            // case.
            player.endTime = 5 * 60 * 60 * 1000;
        }).Wait(1);
        robot.Click("tool8").Wait(1);
        Assert.Equal(old, playerdata.Mailbox(Own)!.Count(mail => mail.Value == 2));
    }

    [Fact]
    public void A_letter_that_comes_during_play_shows_when_it_came()
    {
        using var robot = Open();
        Home.SendMail(Loaf);
        // Noted at the moment of sending. The 130 seconds that follow carry the clock into a later
        // minute, so a row that showed the time of opening the client would fail.
        var came = HB3Top.Now.ToString("yyyy-MM-dd HH:mm");
        robot.Wait(130);
        OpenClient(robot);
        Assert.Contains(came, Rows(robot)[0]);
    }

    [Fact]
    public void New_letters_lie_on_top_and_old_ones_keep_their_order()
    {
        // The expected order is neither that of this list turned round nor a grouping by state:
        // Loaf, state 1, comes above 1500011, state 2, yet 1500114, state 1, stays below 1500115,
        // state 2.
        using var robot = Open(player => player.maillist[Own] = [new() { ["1500114"] = 1, ["1500115"] = 2, [Loaf] = 1, ["1500011"] = 2, [Task] = 0 }]);
        OpenClient(robot);
        var titles = new[] { Task, Loaf, "1500011", "1500115", "1500114" }.Select(id => I18N.instance.getValue(Tables.Letters[id].title));
        Assert.All(Rows(robot).Zip(titles), row => Assert.Contains(row.Second, row.First));

        // A new letter is in the list at once, but isn't opened by a
        // click that was meant for the letter below. Its notice opens it.
        var top = robot.See(I18N.instance.getValue(Tables.Letters[Task].title));
        // The pointer rests on the top row before the new letter pushes it down; the click then
        // lands on the same spot, where the new row now is. Six rows and no open letter show that
        // it was ignored.
        robot.Hover(top);
        var at = Robot.Middle(top);
        Make(new() { info = "N^CIO_Name" });
        robot.ClickAt(at).Wait(0.1);
        Assert.Equal((6, false), (Rows(robot).Length, robot.See<BrowserMail>().IsReading));
        robot.Wait(1).Click("mailNotice").Wait(0.2).Click("backButton");
        Assert.Contains("cio", Rows(robot)[0]);         // the preview leaves out only the letter N, which marks the kind of line
    }

    [Fact]
    public void An_open_letter_changes_its_language()
    {
        // Also a letter that the game no longer has.
        using var robot = Open(player => player.maillist[Own] = [new() { ["1234567"] = 0 }]);
        OpenClient(robot);
        robot.Click("My father").Wait(0.2);
        // The language changes while the letter is open, so its title, its text and the inbox
        // label have to be redrawn without reopening anything.
        I18N.instance.setLanguage(LanguageCode.CN);
        robot.Wait(0.1);
        Assert.NotNull(robot.Find("我父亲"));
        Assert.NotNull(robot.Find("收件箱(3)"));
        Assert.Contains("您好", robot.See("mailInfo0").GetBelow<Text>().First().Content);
    }

    /// <summary>
    /// In the first row a picture comes before a line of text, and the preview still names the
    /// attachment.
    /// </summary>
    [Theory]
    [InlineData("Pc1_loaf*;N^CIO_Name", "Attachment")]
    [InlineData("pageOfItsOwn", "Attachment")]
    public void Pictures_show_as_attachments(string info, string preview)
    {
        using var robot = Open();
        Make(new() { info = info });
        OpenClient(robot);
        Assert.Contains(preview, Rows(robot)[0]);
    }

    [Fact]
    public void The_parts_of_a_letter_come_in_order_and_give_their_clues()
    {
        using var robot = Open();
        // The parts in info, highlight and clue are separated by semicolons and matched by
        // position. The fourth part therefore carries the clues 10001 and 10002, joined by "*",
        // and the other three carry none.
        Make(new() { info = "N^CIO_Name;L^mail_name;Pc1_loaf*;N^clues_10001_message", highlight = "#0;0;0;10001*10002", clue = "0;0;0;^clues_10001_message", Jump = "#20110", type = 4 });
        OpenClient(robot);
        robot.Click(I18N.instance.getValue("^mail_slogan")).Wait(0.5);
        // The number in a part's name is its position among all parts, so the link takes up number
        // 1 and the picture is mailInfo2.
        Assert.Equal(["mailInfo0", "link", "mailInfo2", "mailInfo3"], robot.See("mailInfoScrollcontent").Children.Where(part => part.Alive).Select(part => part.Name));
        robot.Click(robot.See("mailInfo2")).Wait(0.3);
        Assert.Null(robot.Find("btn_add"));
        robot.Press(Key.Escape);        // a picture without a clue is only enlarged
        robot.Scroll(robot.See("mailInfo2"), -20);
        // One press on the add button takes both clues of the phrase, in the order in which they
        // are written.
        robot.Click(robot.See("mailInfo3").GetBelow<MultiplyTextRedImage>().First().Object.Children[0]).Wait(0.4).Click("btn_add").Wait(3);
        Assert.Equal(["10001", "10002"], playerdata.itemlist);
    }

    [Fact]
    public void A_locked_letter_opens_with_its_word_and_stays_open()
    {
        // The player holds clue 10231, the hint to this lock; without it an attempt is refused, as
        // the next test shows.
        using var robot = Open(player => player.itemlist.Add("10231"));
        Make(new() { info = "N^CIO_Name", highlight = "#0", clue = "0", open = 1, reasoningID = "#10031" });
        OpenClient(robot);
        // A locked letter hides its text in the list behind asterisks. Opening it leaves it at
        // state 0 until the password is entered.
        robot.Click("**********").Wait(0.5);
        Assert.Equal(0, Box[Made]);
        robot.Click("btn_sure").Wait(0.1);
        Assert.NotNull(robot.Find("No typing: drag a note"));
        // The password has to match in case and in full.
        foreach (var wrong in new[] { "quota142", "Quota" })
        {
            robot.See<DragInputField>().SetContent(wrong, true);
            robot.Click("btn_sure").Wait(0.1);
            Assert.NotNull(robot.Find("That isn't the password."));
        }
        robot.Shot("mail-locked");
        playerdata.itemlist.Add("10031");       // found meanwhile, so the hint to it disappears
        robot.Wait(0.1);
        Assert.Null(robot.Find("That isn't the password."));
        // Blanks around the word are ignored here, unlike in the password of the mailbox login.
        robot.See<DragInputField>().SetContent(" Quota142 ", true);
        robot.Click("btn_sure").Wait(0.1);
        Assert.Equal("cio", robot.See("mailInfo0").GetBelow<Text>().First().Content);
        Assert.Equal(1, Saved.Mailbox(Own)![Made]);

        robot.Click("backButton").Wait(0.1);
        Assert.Contains("cio", Rows(robot)[0]);
    }

    [Fact]
    public void Codes_are_tried_only_with_the_hint()
    {
        using var robot = Open();
        Make(new() { info = "N^CIO_Name", open = 1, reasoningID = "#10031" });
        // Replaces the rules of the chapter with a single one: a code tried on this letter before
        // clue 10231 is held rings the player up.
        gameManager.dataManager.Rules.Rules["110001"] = [new(StoryEvent.Code, Made, ["ring 3700009"], Before: new(FactKind.Clue, "10231"))];
        OpenClient(robot);
        robot.Click("**********").Wait(0.5);
        robot.See<DragInputField>().SetContent("Quota142", true);
        // The attempt is taken out of the field and answered by the call. Once the clue is there,
        // the same text stays in the field.
        Assert.Equal("", robot.See<DragInputField>().Content);
        Assert.True(Home.isshowvideo);
        playerdata.itemlist.Add("10231");
        robot.See<DragInputField>().SetContent("Quota142", true);
        Assert.Equal("Quota142", robot.See<DragInputField>().Content);
    }

    [Fact]
    public void Another_letter_box_makes_room_for_the_players_own()
    {
        using var robot = Open();
        // Builds the client directly instead of by the dock, which would open the player's own
        // mailbox or the login form.
        var client = Templates.Create<BrowserMail>(Home.dialogtool);
        client.Show();
        client.Login("e.snyder@posthorn.nine", "Nine1950");
        robot.Wait(0.5);
        Assert.Equal(6, Rows(robot).Length);
        // Letters in other people's mailboxes count as old from the start, so they can't light the
        // dock's dot.
        Assert.All(playerdata.Mailbox(client.Mailbox)!.Values, state => Assert.Equal(2, state));
        Assert.True(RedDot);                // the player's own letter is still unread
        robot.Click("sent").Wait(0.1).Shot("mail-edwin-sent");
        Assert.Contains("Lisa Snyder", Assert.Single(Rows(robot)));

        robot.Wait(30);                 // the first call is long over
        Home.SendMail(Loaf);
        robot.Wait(1).Click("mailNotice").Wait(0.1);
        Home.SendMail("1500013");       // a letter that arrives meanwhile isn't opened instead
        Home.CallSoon("3700102");       // a call waits until the letter is open
        // A different client object must have taken the place of Edwin's before the letter is
        // checked, since the notice leads to the player's own mailbox.
        robot.Until(() => Home.browserMail is { } own && own != client, 2).Until(() => Box[Loaf] == 1, 2);
        Assert.Equal(0, Box["1500013"]);
        robot.Wait(1);
        Assert.False(Home.isshowvideo);
        Assert.Equal(Own, Home.browserMail!.Mailbox);
        Assert.Equal(["e.snyder@posthorn.nine", Own], playerdata.MailNamelist().Order());
    }

    [Fact]
    public void The_lines_of_the_nine_minutes_appear_slowly_only_the_first_time()
    {
        using var robot = Desk.OpenWithTask("110003");
        Assert.True(HasHiddenLine());
        // Whether the lines are hidden at first depends on this clue having been seen. The window
        // is built anew for each check, because that is when the lines get their transparency.
        playerdata.seen.Add("10219");       // the clue in the letter
        Assert.False(HasHiddenLine());

        static bool HasHiddenLine() =>
            Templates.Create(WindowName.NineMinutes, Home.middle)!.GetBelow<MultiplyText>().Any(words => words.Object.Parent!.Alpha == 0);
    }
}
