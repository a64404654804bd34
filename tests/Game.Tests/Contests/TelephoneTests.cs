/*
 * Drives the break-in into a telephone from the list of owners to the last clue. Open prepares the
 * desk, Lure sends a picture with an address, and Unlock waits for the owner to fall for it and
 * slides the lock open; GetIn joins the last two for Elsie. Tests then walk through the
 * telephone's apps, or put a single page or lock on it directly to skip the way there. Progress is
 * read from the shared playerdata, where videotiplist holds the calls that have been heard:
 * removing a number from it makes that call come during the test.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Breaking into Elsie's telephone with a lure that she would open at once.</summary>
public class TelephoneTests
{
    /// <summary>
    /// Owners are known by these numbers, which also end the names of their entries in the list,
    /// such as "fishitem3300001".
    /// </summary>
    const string Elsie = "3300001", Daniel = "3300005";

    /// <summary>
    /// Opens the desk with the clue that puts Elsie on the list, and with the calls counted as
    /// heard, so that none interrupts a test that doesn't ask for it.
    /// </summary>
    static Robot Open(string language = "en", int width = 1920, int height = 1080) =>
        Desk.Open("110002", language, player =>
        {
            player.isstarttask = true;
            player.itemlist.Add("10108");
            player.videotiplist.AddRange(["3700123", "3700049", "3700050"]);
        }, width, height).Wait(1.5);

    /// <summary>
    /// The address is typed in capitals, so each test that comes this way also shows that case
    /// doesn't matter. The robot is returned before the owner has reacted; callers wait for what
    /// follows.
    /// </summary>
    static Robot Lure(Robot robot, string picture, string address, Action<string> look, string owner = Elsie) =>
        SendPicture(robot, picture, look, owner).Type(address.ToUpperInvariant()).Press(Key.Enter).Wait(4);

    /// <summary>Until the game asks for the address.</summary>
    static Robot SendPicture(Robot robot, string picture, Action<string> look, string owner = Elsie)
    {
        // The button is looked for inside the owner's entry, as entries of other owners may have
        // one of the same name.
        robot.Click("tool12").Wait(0.6).Click(robot.See("fishitem" + owner).Find("sendBtn")!).Wait(3);
        look("1-lures");
        robot.Click(picture).Wait(0.5);
        look("2-chosen");
        robot.Click("btnStart").Wait(6);
        look("3-sent");
        // Sending takes a while, and the window for the address appears at the end of it. Typing
        // earlier would reach nothing.
        return robot.Until(() => Windows.Find<FishPhoneInvadeDialog>() is not null, 8).Wait(1.5);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void The_call_about_the_pictures_covers_none_of_them(string language, int width, int height)
    {
        using var robot = Open(language, width, height);
        // Without this number the advice on the pictures counts as unheard, and the call comes as
        // soon as they are shown.
        playerdata.videotiplist.Remove("3700050");
        robot.Click("tool12").Wait(0.6).Click(robot.See("fishitem" + Elsie).Find("sendBtn")!).Until(() => Home.isshowvideo, 8).Wait(0.2);
        // Clicks the place at once, just as the call comes in and the pictures may be moving, and
        // gives them time to settle before they are measured.
        robot.ClickAt(Robot.Middle(robot.See("c2_lure_choir"))).Wait(2.5).Shot($"phone-{language}-call");
        var caller = robot.See<VideoDialog>().Object.Find("picture")!.ScreenRect;
        Assert.All(robot.See<FishPhoneThought>().Object.GetBelow<FishPhoneThought.FishChoiceObj>(), choice => Assert.False(choice.Object.ScreenRect.IntersectsWith(caller)));
        // The condition does the work here: it presses Space to move the call on, one step per
        // try, until the call is gone.
        robot.Until(() =>
        {
            if (Home.isshowvideo) robot.Press(Key.Space).Wait(0.3);
            return !Home.isshowvideo;
        }).Wait(1).Shot($"phone-{language}-free");
        // The pictures have to be back at full size once the caller no longer needs the room.
        Assert.Equal(1, robot.Find<FishPhoneThought.FishChoiceObj>()!.Object.Parent!.Scale.X);
        Assert.Equal("c2_lure_choir", robot.See<FishPhoneThought>().Picture);       // the click as the call came has counted
    }

    [Fact]
    public void Advice_on_the_pictures_ends_when_one_is_sent()
    {
        using var robot = Open();
        playerdata.videotiplist.Remove("3700050");
        // The picture is sent without hearing the call out. That ends the call and still counts it
        // as heard, so it won't come again.
        SendPicture(robot, "c2_lure_choir", _ => { });
        Assert.False(Home.isshowvideo);
        Assert.Contains("3700050", playerdata.videotiplist);
    }

    [Fact]
    public void An_address_typed_during_the_call_about_it_can_be_sent_at_once_which_ends_the_call()
    {
        using var robot = Open();
        playerdata.videotiplist.Remove("3700049");
        SendPicture(robot, "c2_lure_headphones", _ => { }).Until(() => Home.isshowvideo, 4);
        // A wrong address is answered while the caller goes on talking, since the advice is still
        // needed. The right one makes it pointless, ends the call and marks it as heard.
        robot.Type("gannet.nine/only-yesterday").Press(Key.Enter).See("^invade_nobody", 4);
        Assert.True(Home.isshowvideo);      // the address was wrong
        robot.Type("gannet.nine/only-tonight").Press(Key.Enter).See("^fish_arrived", 4);
        Assert.False(Home.isshowvideo);
        Assert.Contains("3700049", playerdata.videotiplist);
    }

    [Fact]
    public void Once_its_owner_has_opened_the_picture_the_telephone_is_open_though_the_player_closes_the_window()
    {
        using var robot = Open();
        // The full stop and the slash are the wide ones of a Chinese keyboard, and have to count
        // like the plain ones.
        Lure(robot, "c2_lure_choir", "gannet。nine／drawn-by-tim", _ => { }).See("^fish_open", 12);
        // From the moment the picture is opened, closing this window leads into the telephone
        // instead of giving up the attempt.
        robot.Click(robot.See<FishPhoneInvadeDialog>().btn_close!.Object).See<InvadePhoneDialog>(5);
    }

    static Robot GetIn(Robot robot, Action<string> look)
    {
        Lure(robot, "c2_lure_choir", "gannet.nine/drawn-by-tim", look);
        return Unlock(robot, look);
    }

    /// <summary>
    /// Goes from the sent picture to the telephone's home page. It needs a lure that the owner will
    /// open, otherwise the wait for the telephone runs out.
    /// </summary>
    static Robot Unlock(Robot robot, Action<string> look)
    {
        look("4-buzz");
        robot.Until(() => Windows.Find<InvadePhoneDialog>() is not null, 12).Wait(1.4);
        look("5-hiding");
        robot.Wait(1.4).Click("sureBtn").Wait(0.5);
        look("6-locked");
        // The middle of the handle is read before the drag, because the handle moves with the
        // pointer. 400 to the right is far enough to open the lock.
        var handle = Robot.Middle(robot.See("btnOpen"));
        robot.Drag(handle, handle with { X = handle.X + 400 }).Wait(1);
        look("7-home");
        return robot;
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Elsie_is_no_culprit(string language, int width, int height)
    {
        using var robot = Open(language, width, height);
        void Look(string what) => robot.Shot($"phone-{language}-{what}");
        GetIn(robot, Look);
        robot.Hover(robot.See("quitBtn")).Wait(0.5).See("^invade_quit_why", 0);
        Look("8-why");
        // An app is searched for some seconds before its page can be used. The first picture is
        // taken in the middle of that, the next one after 4.5 seconds in all.
        robot.Click("app-Messages").Wait(2.5);
        Look("8-scan");
        robot.Wait(2);
        Look("9-messages");
        robot.Click("entry2").Wait(0.4);
        Look("10-friend");
        // Escape leads from an entry back to the list, like the button does, and the next entry
        // can be opened right away.
        robot.Press(Key.Escape).Wait(0.3).Click("entry1").Wait(0.3);
        Look("11-mirela");
        robot.Click("back").Wait(0.3).Click("back").Wait(0.3);

        // The same clue is under a photograph, too.
        robot.Click("app-Pictures").Wait(4.4);
        Look("12-pictures");
        robot.Click("entry1").Wait(0.3).ClickPhrase(Clue("10112")).Wait(0.5);
        Look("12-towels");
        robot.Click("btn_add").WaitForNote("10112").Wait(2).Click("back").Wait(0.3);
        for (var i = 0; i < 5; i++)
        {
            robot.Click("entry" + i).Wait(0.3);
            Look("12-photograph" + i);
            robot.Click("back").Wait(0.3);
        }
        robot.Click("back").Wait(0.3).Click("app-Music").Wait(4.4).Click("btnPlay").Wait(4);
        Look("13-music");
        robot.Click("back").Wait(0.3).Click("app-Diary").Wait(5.5);
        // 1234 is a wrong code, entered with the keys on the screen. It isn't deleted before the
        // right one is typed on the keyboard, so it must not be in the way.
        foreach (var key in "1234") robot.Click("key" + key);
        robot.Click("btnSubmit").Wait(0.5);
        Look("14-code");
        foreach (var key in new[] { Key.D0, Key.D4, Key.D1, Key.D9, Key.Enter }) robot.Press(key);
        robot.Wait(0.5);
        robot.ClickPhrase(Clue("10113")).Wait(0.5);
        Look("15-diary");
        robot.Click("btn_add").WaitForNote("10113").Wait(1);
        Look("16-done");
        robot.Click("quitBtn").Wait(1);
        Assert.Null(Windows.Find<BreakInDialog>());
        // The clues are in the order in which they were found, after the one from the start.
        // Finding 10112 under a photograph is enough; it wasn't taken from the messages.
        Assert.Equal(["10108", "10112", "10113"], playerdata.itemlist);
        // A telephone that has been searched to the end stays on the list, but can't be sent
        // another lure.
        Assert.False(robot.Click("tool12").Wait(0.6).See("fishitem" + Elsie).Find("sendBtn")!.Get<Button>()!.Interactable);
        Look("17-over");
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Daniel_opens_whatever_shows_his_prize(string language, int width, int height)
    {
        // Daniel belongs to another evening with its own clues and calls, so Open can't be used
        // here.
        using var robot = Desk.Open("110004", language, player =>
        {
            player.isstarttask = true;
            player.itemlist.AddRange(["10336", "10341", "10438"]);
            player.videotiplist.Add("3700058");
        }, width, height).Wait(1.5);
        void Look(string what) => robot.Shot($"daniel-{language}-{what}");
        void Take(string clue) => robot.Click("btn_add").WaitForNote(clue).Wait(2);

        Unlock(Lure(robot, "c4_lure_award", "calm.wellnigh.nine/award", Look, Daniel), Look);
        robot.Click("app-Music").Wait(4.4).Click("btnPlay").Wait(1).Click("back").Wait(0.3);
        // The playback belongs to the telephone and not to the music page, which is why it
        // outlives the page. It is kept in a variable to be asked again after the telephone has
        // closed.
        var song = robot.See<InvadePhoneDialog>().Object.Get<Playback>()!;
        robot.Click("app-Messages").Wait(4.5);
        Look("8-messages");
        robot.Click("entry0").Wait(0.4).ClickPhrase(Clue("10346")).Wait(0.5);
        Look("9-upstairs");
        Take("10346");
        robot.Click("back").Wait(0.3).Click("back").Wait(0.3);
        Assert.True(song.IsPlaying);        // the song goes on while the player reads
        robot.Click("app-Pictures").Wait(4.4);
        Look("9-pictures");
        for (var i = 0; i < 4; i++)
        {
            robot.Click("entry" + i).Wait(0.3);
            Look("9-photograph" + i);
            robot.Click("back").Wait(0.3);
        }
        robot.Click("back").Wait(0.3);

        robot.Click("app-Diary").Wait(5.5);
        Look("10-questions");
        // The answers are pairs of English and Chinese, in the order of the questions; the
        // language picks one of the two.
        foreach (var answer in new[] { ("patience", "耐心"), ("yellow", "黄"), ("upstairs", "楼上") })
            robot.Click(language == "en" ? answer.Item1 : answer.Item2).Click("btnNext");
        robot.Wait(1);
        Look("11-diary");
        robot.ClickPhrase(Clue("10347")).Wait(0.5);
        Take("10347");
        robot.Click("quitBtn").Wait(1);
        Assert.Null(Windows.Find<BreakInDialog>());
        // Leaving the telephone ends the song, although changing pages didn't.
        Assert.False(song.IsPlaying);
    }

    /// <summary>
    /// The words of a clue in the current language, as they can be clicked in a text. Within this
    /// class the name hides the game's own Clue, which therefore has to be written as Game.Clue.
    /// </summary>
    static string Clue(string id) => I18N.instance.getValue(Tables.Clues[id].message);

    [Fact]
    public void One_wrong_answer_of_three_leads_back_to_the_first_question_with_nothing_chosen()
    {
        using var robot = Open();
        var opened = false;
        // The last value is the index of the right answer, so "one", "two" and "three" are right
        // in turn.
        var questions = new[] { "Where?", "When?", "Who?" }.Select((ask, i) => new PhoneQuestion(ask, ["one", "two", "three"], i)).ToArray();
        var phone = Windows.Open(new InvadePhoneDialog(Elsie));
        robot.Wait(3.4).Click("sureBtn").Wait(0.5);
        // The slide lock is taken away and the questions are put in its place, which spares the
        // test a whole break-in.
        phone.Object.GetBelow<InvadeOpenLock>().Single().Object.Destroy();
        phone.ShowPage(new InvadeQADialog(questions, () => opened = true).Fill(top: 170));
        // The first answer is wrong and the other two are right. The player isn't told until the
        // third has been given, so nothing reveals which one it was.
        robot.Wait(0.3).Click("two").Click("btnNext").Click("two").Click("btnNext").Click("three").Shot("phone-en-20-questions").Click("btnNext");
        robot.See(I18N.Say("^invade_phone0451"));
        robot.Wait(0.5).Shot("phone-en-20-wrong").See("Where?");
        foreach (var answer in new[] { "one", "two", "three" })
        {
            Assert.False(opened);
            Assert.False(robot.See("btnNext").Get<Button>()!.Interactable);       // earlier answers have to be given again
            // Now index 0, 1 and 2 are chosen in turn. The check above shows that two right
            // answers don't open anything yet.
            robot.Click(answer).Click("btnNext").Wait(0.2);
        }
        Assert.True(opened);
    }

    [Theory]
    [InlineData("en", "GANNET")]
    [InlineData("cn", "塘鹅")]
    public void The_calendar_is_complete_once_the_telephone_has_joined_a_network(string language, string password)
    {
        using var robot = GetIn(Open(language), _ => { });
        robot.Click("app-Calendar").Wait(5.5);
        // A wrong pattern first. The pause after it lets the lock take a new one.
        Draw(robot, 1, 2, 3);
        robot.Wait(0.2).Shot($"phone-{language}-21-pattern").Wait(1);
        Draw(robot, 3, 1, 7, 9);        // so fast that the pointer is seen only at the corners
        robot.Wait(0.5).Shot($"phone-{language}-22-calendar");
        // This label stands for what the calendar lacks without a network. It is there now and has
        // to be gone after the telephone has joined one.
        Assert.NotNull(robot.Find("^invadecalendar_label02"));
        // The diary's code is tried as the password and refused. Unlike there, the refused text
        // stays in the field, hence the four strokes of Backspace for its four digits.
        robot.Click("back").Wait(0.3).Click("app-Settings").Wait(4.5).Click("network1").Wait(0.2).Click("network0").Wait(0.4).Type("0419").Press(Key.Enter).Wait(0.3).Shot($"phone-{language}-23-network");
        for (var i = 0; i < 4; i++) robot.Press(Key.Backspace);
        robot.Type(password).Press(Key.Enter).Wait(0.4);
        Assert.NotNull(robot.Find("^invadesetting_label06"));
        // The calendar opens without its pattern this time and fills up while it is on the screen,
        // so the check waits 3.5 seconds in all.
        robot.Shot($"phone-{language}-23-joined").Click("back").Wait(0.3).Click("app-Calendar").Wait(1.3).Shot($"phone-{language}-23-tick").Wait(2.2).Shot($"phone-{language}-24-synchronised");
        Assert.Null(robot.Find("^invadecalendar_label02"));
    }

    [Fact]
    public void A_calendar_of_the_telephone_alone_is_whole_and_a_code_may_have_a_picture_for_a_hint()
    {
        using var robot = GetIn(Open(), _ => { });
        var phone = robot.See<InvadePhoneDialog>();
        // The changed copy of the app exists for this page alone; the telephone's own entry still
        // needs a network. Showing the page directly also passes by the pattern.
        phone.ShowPage(PhonePage.For(phone, phone.FindApp(PhoneAppKind.Calendar) with { NeedsNetwork = false }));
        robot.Wait(0.5).See("Wipe the ladder afterwards.", 0);
        Assert.Null(robot.Find("^invadecalendar_label02"));
        phone.ShowLock(phone.FindApp(PhoneAppKind.Diary) with { Hint = "c2_box" });
        // The hint can be enlarged by a click. Escape then has to close the enlarged picture and
        // leave the lock, which gets the code typed next.
        robot.Wait(0.5).Shot("phone-en-29-hint").Click(phone.Object.GetBelow<HighLightPic>().Single()).Wait(0.5).See<EnlargeImg>(0);
        robot.Press(Key.Escape).Wait(0.5);
        foreach (var key in new[] { Key.D0, Key.D4, Key.D1, Key.D9, Key.Enter }) robot.Press(key);
        robot.Wait(0.5).See(I18N.Say("^c2_phone_diary1"), 0);
    }

    [Theory]
    [InlineData("en", "is the smoke alarm winking?", " Is the smoke alarm winking?. ")]
    [InlineData("cn", "这个报警器在眨眼？", "这个烟雾报警器是不是在眨眼？")]
    [InlineData("en", "", "^c2_forum_a_title")]
    public void A_word_opens_a_browser_in_which_voices_can_be_heard(string language, string wrong, string right)
    {
        using var robot = GetIn(Open(language), _ => { });
        var phone = robot.See<InvadePhoneDialog>();
        phone.ShowLock(PhonePage.SampleBrowser);
        robot.Wait(0.4).Type(wrong).Click("btn_sure").Wait(0.2).Shot($"phone-{language}-25-word");
        Assert.Equal(wrong != "", robot.Find("^invade_phone0204") is not null);     // an empty word isn't called wrong
        // A refused word stays in the field and is deleted letter by letter. For the empty word
        // there is nothing to delete.
        for (var i = 0; i < wrong.Length; i++) robot.Press(Key.Backspace);
        robot.Type(right).Press(Key.Enter).Wait(0.4).Shot($"phone-{language}-26-browser");
        robot.Click("entry0").Wait(0.3).Shot($"phone-{language}-27-page").Click("back").Wait(0.3).Click("entry1").Wait(0.3).Click("btnRecord").Wait(1.2);
        Assert.True(robot.Shot($"phone-{language}-28-voice").See<Playback>().IsPlaying);
        // The music is lowered while a voice is heard, and leaving the page must raise it again
        // though the recording hasn't been played to its end.
        Assert.True(gameManager.musicManager.IsDucked);
        robot.Click("back").Wait(0.1);
        Assert.False(gameManager.musicManager.IsDucked);
    }

    static void Draw(Robot robot, params int[] dots)
    {
        // The places are collected before the pointer goes down, and the whole pattern is drawn in
        // one stroke, in the order given.
        var places = dots.Select(dot => Robot.Middle(robot.See("dot" + dot))).ToArray();
        robot.DragAlong(places);
    }

    [Fact]
    public void A_player_who_closes_the_window_before_the_picture_is_opened_has_given_it_up()
    {
        using var robot = Open();
        Lure(robot, "c2_lure_choir", "gannet。nine／drawn-by-tim", _ => { });
        // Closes the window two seconds after sending, before the owner has opened the picture.
        // The twelve seconds that follow are as long as other tests allow for the opening, so a
        // late reaction would be noticed.
        robot.Wait(2).Click("btn_close").Wait(12);
        Assert.DoesNotContain(Windows.All, window => window.Get<CustomDialog>() is not null);
        // No contest is left behind, so the player isn't caught in an attempt that can't end.
        Assert.Null(Contest.Find<Contest>());
        Assert.False(Home.isshowvideo);
    }

    [Fact]
    public void A_lure_that_is_not_opened_ends_the_attempt_and_leads_back_to_the_list()
    {
        using var robot = Open();
        Lure(robot, "c2_lure_headphones", "gannet.nine/only-tonight", _ => { });
        robot.Click("tool12").Wait(0.4);
        Assert.Null(Windows.Find<PhishingDialog1>());       // one break-in at a time
        // The owner ignores this picture. After a while a call comes instead, and it has to be
        // heard out before the failure is shown.
        robot.Wait(2).Shot("phone-en-18-ignored").Until(() => Home.isshowvideo, 10);
        while (robot.Find<TaskFailed>() is null) robot.Press(Key.Space).Wait(0.5);
        robot.Wait(7).Shot("phone-en-18-why").See("^fish_lost");
        // Trying again leads straight to the list of owners, without a click on the desk.
        robot.Click(robot.See("readgame", 10)).Until(() => Windows.Find<PhishingDialog1>() is not null, 5).Wait(0.5);
        // The player has proved able to type an address, and needn't do it again.
        robot.Click("tool12");      // closes the list again
        // SendPicture opens the list itself, so it has to be closed before. Enter alone is enough
        // here, as the address is already filled in.
        SendPicture(robot, "c2_lure_choir", _ => { }).Shot("phone-en-18-again").Press(Key.Enter).See("^fish_open", 14);
    }

    /// <summary>Clues from another telephone or another evening aren't lost.</summary>
    [Fact]
    public void A_wrong_picture_takes_nothing_back()
    {
        using var robot = GetIn(Open(), _ => { });
        robot.Click("app-Messages").Wait(4.5).Click("entry1").Wait(0.3).ClickPhrase(Clue("10112")).Wait(0.5).Click("btn_add").WaitForNote("10112").Wait(2);
        Home.Evidence.Hide();
        // Leaving before both clues are found has to be confirmed, and the telephone can be
        // attacked again afterwards.
        robot.Wait(0.5).Click("btn_close").Wait(0.5).Shot("phone-en-19-leave").Click("^invade_leave_yes").Wait(1);
        Lure(robot, "c2_lure_headphones", "gannet.nine/only-tonight", _ => { }).Until(() => Home.isshowvideo, 10).HearCall().See("readgame", 10);
        // The second attempt fails, yet the clue from the first is kept along with the one from
        // the start.
        Assert.Equal(["10108", "10112"], playerdata.itemlist);
    }

    /// <summary>A list that was opened too early is extended.</summary>
    [Fact]
    public void The_list_grows_with_what_the_player_learns()
    {
        // Starts without the clue that Open would give, so the list has nobody on it at first.
        using var robot = Desk.Open("110002", state: player => player.isstarttask = true).Wait(1);
        robot.Click("tool12").Wait(1);
        Assert.NotNull(robot.Find("^fish_empty"));
        // The clue arrives after the list was shown empty, and Elsie has to be on it the next time
        // the player looks.
        Game.Clue.Give(["10108"], false);
        robot.Wait(2).Click("tool12").Wait(1);
        Assert.NotNull(robot.Find("fishitem3300001"));
    }
}
