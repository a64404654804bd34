/*
 * Plays the chat site through a Robot that clicks, types and waits as a player would, then checks
 * the screen, playerdata and the autosave. Open starts a chapter with some clues in hand, Enter
 * signs in to somebody's chats, and Talk answers a disguised chat to its end, with one wrong
 * answer on request. The first tests cover signing in, forgotten passwords and reading; the later
 * ones cover talks and what follows a failure. State sits in shared objects such as playerdata,
 * Home and Windows, so each test calls Open before it changes any of them.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Crickle, the chat site: reading other people's chats, and talking in disguise.</summary>
public class ChatTests
{
    /// <summary>
    /// The clues and the condition are added only once the desk is open and its timers are stopped.
    /// Tests that need a player who knows less clear both lists afterwards.
    /// </summary>
    static Robot Open(string chapter = "110001", string language = "en", int width = 1920, int height = 1080)
    {
        var robot = Desk.Open(chapter, language, player => player.isstarttask = true, width, height).Wait(1);
        // The state after the first call of the tutorial.
        Home.StopTimers();
        playerdata.isstarttask = true;
        playerdata.itemlist.AddRange(["10023", "10064", "10065"]);
        playerdata.canweizhuangcondition.Add("4001");
        return robot;
    }

    /// <summary>
    /// Relies on the order of the fields in the login window: name first, password second. It
    /// returns 0.1 seconds after the click without judging the outcome, so the caller has to look
    /// for either the chats or an error.
    /// </summary>
    static Robot Enter(Robot robot, string user, string password)
    {
        robot.Click("tool1").Wait(0.5);
        var fields = robot.See<ChatLogin>().Object.GetBelow<DragInputField>().ToArray();
        fields[0].SetContent(user, true);
        fields[1].SetContent(password, true);
        return robot.Click("loginBtn").Wait(0.1);
    }

    /// <summary>
    /// An account that starts with ^ is the key of the expected error; anything else is text that
    /// must stand on the opened page. The rows show that spaces around a name are ignored, while
    /// the case of the password counts.
    /// </summary>
    [Theory]
    [InlineData("tb500311", "Nine1950", "Clockmender Ed")]
    [InlineData(" tb500311 ", "Nine1950", "Clockmender Ed")]
    [InlineData("hack_Guest", "palsRover", "Guest")]
    [InlineData("hack_Other", "palsRover", "^chat_nobody")]
    [InlineData("tb500311", "nine1950", "^chat_wrong")]
    [InlineData("e.snyder@posthorn.nine", "Nine1950", "^chat_nobody")]      // a mailbox, no chat
    [InlineData("tb771903", "Nine1950", "^chat_nopage")]
    public void Name_and_password_must_fit(string user, string password, string account)
    {
        using var robot = Open();
        Enter(robot, user, password);
        if (account.StartsWith('^'))
        {
            Assert.NotNull(robot.Find(account));
            // The error must not fade by itself, so it is looked for again after 20 seconds. It
            // goes as soon as the name field is set, without another login, even in the row where
            // the name set is the one already there.
            robot.Wait(20);
            Assert.NotNull(robot.Find(account));
            robot.See<ChatLogin>().Object.GetBelow<DragInputField>().First().SetContent("tb500311", true);
            robot.Wait(0.1);
            Assert.Null(robot.Find(account));
            return;
        }
        robot.See<ChatBox>(2);
        robot.Wait(0.5);
        Assert.NotNull(robot.Find(account));
        // The name is remembered without its spaces: " tb500311 " is stored as "tb500311".
        Assert.Equal(user.StartsWith("hack") ? "" : "tb500311", playerdata.lastChatName);
        Assert.False(Home.WindowHoldsCalls);
    }

    /// <summary>The player has to find out which account it is, even with a note of it.</summary>
    [Fact]
    public void Crickle_asks_for_the_name_that_belongs_to_a_password()
    {
        using var robot = Open();
        // The note is looked up by its text, since the test is about owning the very name that is
        // asked for. Only the last field, the password, is filled in below; the name stays empty,
        // and the site must answer with a hint instead of filling it in.
        playerdata.itemlist.Add(gameManager.dataManager.GetAllItems("110001").First(clue => Clue.Text(clue) == "tb500311").ID.ToString());
        robot.Click("tool1").Wait(0.5);
        robot.See<ChatLogin>().Object.GetBelow<DragInputField>().Last().SetContent("Nine1950", true);
        robot.Click("loginBtn").Wait(0.1);
        Assert.NotNull(robot.Find("^field_notes"));
    }

    /// <summary>
    /// Three starting points for the same clicks: nobody to play because both lists are empty, the
    /// list of faces, and a disguised talk opened directly. None of them may keep the login from
    /// coming to the front.
    /// </summary>
    [Theory]
    [InlineData("notice"), InlineData("list"), InlineData("talk")]
    public void A_player_without_a_disguise_can_open_the_chats_at_once(string open)
    {
        using var robot = Open();
        if (open == "notice") (playerdata.itemlist, playerdata.canweizhuangcondition) = ([], []);
        if (open == "talk")
            Windows.Open<ChatBox>(chat => chat.Init("1400006", ChatType.Disguise, "", "")); else robot.Click("tool0");
        robot.Wait(1).Click("tool2").Wait(0.5).Click("tool1").Wait(0.5);
        Assert.True(Windows.Front is ChatLogin);
        Assert.Equal(2, Windows.All.Count(window => window.Get<CustomDialog>() is not null));
    }

    /// <summary>
    /// Runs once with chats being read and once with only the login window open.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_chats_that_are_open_close_when_a_face_is_put_on_and_not_before(bool isIn)
    {
        using var robot = Open();
        if (isIn) Enter(robot, "tb500311", "Nine1950").See<ChatBox>(3); else robot.Click("tool1");
        var chats = Windows.Front;
        robot.Wait(1).Click("tool0").Wait(0.5).Click(robot.See<Weizhuang>().btn_close!).Wait(0.5);
        // Same compares the object itself, so a window that was closed and opened again would fail
        // here. Looking at the faces and closing them must leave the chats alone.
        Assert.Same(chats, Windows.Front);
        // Waits for a talk that is under way, not just for a window. After that the talk must be
        // the one and only dialog, which also rules out a second copy of it.
        robot.Click("tool0").Wait(0.5).Click("cam_list").Wait(0.2).Click("submitBtn").Until(() => Home.weizhuangDialog is { chatOver: false }, 5);
        Assert.Equal([Home.weizhuangDialog], Windows.All.Select(window => window.Get<CustomDialog>()).OfType<CustomDialog>());
    }

    [Fact]
    public void A_talk_that_is_over_makes_way_for_the_next_face()
    {
        using var robot = Open();
        Windows.Open<ChatBox>(chat => chat.Init("1400006", ChatType.Disguise, "", ""));
        robot.Wait(1).Click("tool0").Wait(0.5).See<Weizhuang>(0);
        Assert.Null(Home.weizhuangDialog);
    }

    [Theory]
    [InlineData("  tb500311 ", true)]
    [InlineData("hack_Guest", true)]
    [InlineData("kapil.cooks", true)]   // in the register
    [InlineData("tb500311.0", false)]
    [InlineData("e.snyder", false)]     // a mailbox, no chat
    public void A_player_who_forgot_a_password_gets_one_by_post_and_nothing_changes(string name, bool isKnown)
    {
        using var robot = Open();
        // Return is pressed while the name is still empty, which must not send anything.
        robot.Click("tool1").Wait(0.5).Click("keyCodeBtn").Click("forgetBtn").Wait(0.2).Press(Key.Enter);
        Assert.Null(robot.Find("^chat_forgotten_sent"));
        robot.Type(name).Click("succBtn").Wait(0.1);
        Assert.Equal(isKnown, robot.Find("^chat_forgotten_sent") is not null);
        Assert.Equal(isKnown, robot.Find("changeWrongWarning") is null);
        // The warning about an unknown name has to outlast 20 seconds.
        if (!isKnown) robot.Wait(20).See("changeWrongWarning", 0);
        robot.Click("bakBtn").Wait(0.1);
        // The old password must still open the chats, whether or not a new one was sent.
        Enter(robot, "tb500311", "Nine1950").See<ChatBox>(2);
    }

    [Fact]
    public void A_player_who_forgot_a_password_can_bring_the_name_as_a_note()
    {
        using var robot = Open();
        // The name is never typed here: the note has to be in the notebook so that it can be
        // dragged onto the field, and its text must then pass as a known account.
        Home.notebook.AddNewItem("10019");
        robot.Wait(5).Click("tool1").Wait(0.5).Click("forgetBtn").Wait(0.5);
        Home.notebook.Show();
        robot.Wait(1).DragNote("10019", "changePasswordBox");
        robot.Click("succBtn").Wait(0.1).See("^chat_forgotten_sent");
    }

    [Fact]
    public void A_login_does_not_delay_calls_and_the_chats_are_there_after_the_call()
    {
        using var robot = Open();
        robot.Click("tool1").Wait(0.5);
        // The first call comes while the login window is open and must start at once. The second
        // is requested right after signing in, and the chats must still appear when it has been
        // heard.
        Home.ShowVideoTip("3700006");
        Assert.True(Home.isshowvideo);

        robot.Until(() => { robot.ClickAt(new(960, 1040)); return !Home.isshowvideo; });
        Enter(robot, "tb500311", "Nine1950");
        Home.ShowVideoTip("3700011");
        robot.Wait(0.1).HearCall().See<ChatBox>(6);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    [InlineData("tc", 2560, 1080)]
    public void Edwins_chats_are_read(string language, int width, int height)
    {
        using var robot = Open(language: language, width: width, height: height);
        robot.Click("tool1").Wait(0.5).Shot($"chat-{language}-0-login");
        // The arrow key switches between capitals and small letters: arrow and t give "T", arrow
        // and i add "i", then 5 is typed and deleted again, which leaves "Ti".
        robot.Click("keyCodeBtn").Wait(0.2).Click("key-arrow-up").Click("keyt").Click("key-arrow-up").Click("keyi").Click("key5").Click("key-back").Wait(0.1).Shot($"chat-{language}-1-keys");
        Assert.Equal("Ti", robot.See<ChatLogin>().Object.GetBelow<DragInputField>().Last().pw);
        // Signs in with the offered account, without typing a password, and closes those chats
        // again before Edwin's are opened.
        robot.Click("keyCodeBtn").Click("choiceAccount").Wait(0.4).Click("loginBtn").Wait(2.5).Shot($"chat-{language}-2-own");
        robot.See<ChatBox>().Close();
        robot.Wait(0.5);

        Enter(robot, "tb500311", "Nine1950").Wait(1).Shot($"chat-{language}-3-turning");
        robot.See<ChatBox>();
        robot.Wait(0.5).Shot($"chat-{language}-4-end");
        // The phrase to click is taken from the clue table in the current language, so the same
        // step works for each row.
        robot.ClickPhrase(Clue.Text(Clue.Row("10017")!)).Wait(0.4).Shot($"chat-{language}-5-clue");
        robot.Click("btn_add").Wait(2);
        Assert.Contains("10017", playerdata.itemlist);
        robot.Click("btn_top").Wait(0.4).Shot($"chat-{language}-6-top");
        robot.Click("Lisa").Wait(0.3).Shot($"chat-{language}-7-lisa");
    }

    [Fact]
    public void A_picture_in_a_chat_can_be_taken_and_so_can_one_of_the_screen()
    {
        using var robot = Open();
        var data = gameManager.dataManager;
        // The tables are altered before signing in, so that the chats are built with a picture and
        // with a screen that carries clue 10097.
        data.dic23["2300011"].screen = "#10097";
        (data.dic22["2200032"].type, data.dic22["2200032"].content) = (1, "c2_pass");
        Enter(robot, "tb500311", "Nine1950").See<ChatBox>();
        // The clue of the screen arrives without pressing an add button, so the test only waits
        // for it.
        robot.Wait(0.5).Click("screenBtn").Wait(1.6).Shot("chat-en-8-screen").Until(() => playerdata.itemlist.Contains("10097"), 5).Wait(2);
        var picture = robot.See<HighLightPic>().Object;
        // The picture contains text, so each language has its own.
        Assert.EndsWith("c2_pass_en", picture.Get<Image>()!.Source);
        // A picture offers two ways to take its clue. The first is opened and then left by
        // clicking elsewhere; the second, the button that shows on hovering, is the one that must
        // deliver 10017.
        robot.Click(picture).Wait(0.5).Shot("chat-en-9-picture").See("btn_add");
        robot.ClickAt(new(40, 900)).Wait(0.5).Hover(picture).Wait(0.3).Click(picture.Find("img_add")!).Until(() => playerdata.itemlist.Contains("10017"), 3);
    }

    /// <summary>With two lit buttons it would be unclear which one is meant.</summary>
    [Fact]
    public void Return_presses_the_only_lit_button()
    {
        using var robot = Open();
        robot.Click("tool0").Wait(0.5).Click("cam_list");
        // The second button goes into the same window as the lit submit button. Return must do
        // nothing while both are there, and start the talk once the extra one is destroyed.
        SceneObject other = Kit.MainButton("^btn_ok");
        robot.See<Weizhuang>().Object.Add(other);
        robot.Wait(1.1).Press(Key.Enter).Wait(2);
        Assert.Null(Home.weizhuangDialog);
        other.Destroy();
        robot.Wait(1.1).Press(Key.Enter).Until(() => Home.weizhuangDialog is not null, 5);
    }

    // --- talks -------------------------------------------------------------------------------------------------

    /// <summary>Puts on the disguise, and answers until the talk is over.</summary>
    /// <param name="mistake">Index of the answer to get wrong; -1 for none.</param>
    static Robot Talk(Robot robot, int mistake = -1, string shots = "")
    {
        // Needs either an open talk or the window for choosing a face. A face is picked only if
        // none is chosen yet, so after a retry the previous one is used.
        if (robot.Find<ChatBox>() is null)
        {
            if (!robot.See("submitBtn").Get<Button>()!.Interactable) robot.Click("cam_list").Wait(0.2);
            robot.Click("submitBtn");
        }
        var box = robot.See<ChatBox>(3);
        // The window can exist before the talk begins. Without this wait the loop below could see
        // chatOver still true and end before the first answer.
        robot.Until(() => !box.chatOver);
        if (shots != "") robot.Wait(8).Shot(shots + "-hint");
        // The counter rises only when a reply is chosen, not when a click merely moves the talk
        // on. With mistake 0, the first round takes the first reply whose TrustType is 0, and
        // later rounds take one whose TrustType is not 0; -1 never matches a round.
        for (var answer = 0; !box.chatOver;)
        {
            robot.Wait(0.5);
            if (robot.Find("reply0") is null) { robot.ClickAt(Robot.Middle(box.Object)); continue; }
            robot.Wait(0.5);
            if (shots != "") robot.Shot($"{shots}-{answer}");
            // The first right answer, or the first wrong one.
            var number = Enumerable.Range(0, 4).First(i => Tables.LiveMessages.Values.First(line => line.title == KeyOf(robot.See($"reply{i}"))).TrustType != 0 == (answer != mistake));
            robot.Click($"reply{number}").Wait(0.7);
            if (shots != "") robot.Shot($"{shots}-{answer}-why");
            answer++;
        }
        return robot;
    }

    /// <summary>
    /// Gives the key of the text, not its translation, so a reply can be matched with the title of
    /// a line in any language.
    /// </summary>
    static string KeyOf(SceneObject reply) => reply.GetBelow<I18NText>().First().Key;

    [Theory]
    [InlineData("110000", "10066", "en", 1920, 1080)]
    [InlineData("110001", "10022", "en", 1280, 960)]
    [InlineData("110001", "10022", "cn", 1920, 1080)]
    public void A_convincing_chat_gives_the_clue(string chapter, string clue, string language, int width, int height)
    {
        using var robot = Open(chapter, language, width, height);
        var name = $"talk-{chapter}-{language}";
        robot.Click("tool0").Wait(1).Shot(name + "-choose");
        Talk(robot, shots: name).Wait(0.5).Shot(name + "-over");
        // The finished talk must already be in the autosave, without any action to save it.
        Assert.Single(gameManager.saveManager.GetAutoSaveItem()!.camChatInfo);
        Assert.False(Home.WindowHoldsCalls);
        var told = chapter == "110000" ? "^c0_course10_2" : "^talk_keep";       // on the first evening the tutorial says it
        robot.See(told, 2);
        Assert.True(robot.IsHighlighted(clue));
        if (chapter == "110001") robot.See("card", 0.1);        // instead of words

        // The talk can be read again, and its clue taken then.
        robot.See<ChatBox>().Close();
        robot.Wait(1.5);
        // The mark on the button stays while the clue from the talk has not been taken, and line
        // by line the steps below lead to it going out.
        Assert.True(robot.See("tool0").Find("mark")!.Active);
        robot.Click("tool0").Wait(0.5).Click("cam_list").Wait(0.2).Click("^search_chat").Wait(3).Shot(name + "-again");
        // Read again, the talk is over from the start and asks for no answers.
        Assert.True(robot.See<ChatBox>().chatOver);
        robot.See(told, 0);
        Assert.True(robot.IsHighlighted(clue));
        robot.ClickPhrase(Clue.Text(Clue.Row(clue)!)).Wait(0.4).Click("btn_add").Wait(2);
        Assert.Contains(clue, playerdata.itemlist);
        Assert.Null(robot.Find("^talk_keep"));
        Assert.False(robot.IsHighlighted(clue));
        Assert.False(robot.See("tool0").Find("mark")!.Active);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void A_face_is_lent_to_those_who_know_enough(string language)
    {
        using var robot = Open(language: language);
        // Removes what Open handed out. Clue 10023 alone, without any condition, is then enough
        // for a face to be offered.
        playerdata.itemlist.Clear();
        playerdata.canweizhuangcondition.Clear();
        robot.Click("tool0").Wait(0.5).Shot($"mask-{language}-nobody");
        Assert.NotNull(robot.Find("noobject"));
        Assert.Null(robot.Find("submitBtn"));
        playerdata.itemlist.Add("10023");
        robot.Click("tool0").Wait(0.5);
        Assert.NotNull(robot.Find("submitBtn"));
    }

    /// <summary>The chat fails, and the player loses a contest before the call about the chat.</summary>
    [Fact]
    public void A_failed_chat_is_not_mentioned_after_a_contest_that_is_lost_meanwhile()
    {
        using var robot = Open();
        // Answer 0 is the first one, so the talk fails at the earliest point.
        Talk(robot.Click("tool0").Wait(0.5), 0);
        var server = new BreakIn(Tables.Targets.Values.First());
        server.Begin();
        server.Lose();
        robot.Wait(1.5);
        // The call about the failed chat must be gone from the queue, not just waiting behind the
        // one about the contest.
        Assert.Empty(Home.needshowvideolist);
        robot.HearCall().Click(robot.See("readgame", 10)).Wait(5);
        // Five seconds after choosing to try again, no second failure window or call may turn up.
        Assert.Null(robot.Find<TaskFailed>());
        Assert.False(Home.isshowvideo);
    }

    [Fact]
    public void A_failed_chat_can_be_tried_again()
    {
        using var robot = Open();
        robot.Click("tool0").Wait(0.5);
        // Fails once at the first answer and once at the second. The second round starts from the
        // window that the retry button opened, so tool0 is clicked only before the loop.
        foreach (var mistake in new[] { 0, 1 })
        {
            Talk(robot, mistake).Shot($"failed-{mistake}-0");
            // Finds the last text in the chat that is the explanation of a wrong reply. The same
            // key must show up again beside the retry button.
            var why = robot.See<ChatBox>().Object.GetBelow<I18NText>().Select(text => text.Key).Last(key => Tables.LiveMessages.Values.Any(line => line.TrustType == 0 && line.judeg == key));
            Assert.Empty(playerdata.camChatInfo);
            robot.Until(() => Home.isshowvideo, 3).Wait(2);
            while (Home.isshowvideo) robot.ClickAt(new(600, 400)).Wait(0.3);
            var retry = robot.See("readgame");
            robot.Wait(0.5).Shot($"failed-{mistake}-1").See(why, 0);
            robot.Hover(retry).Wait(0.5).Shot($"failed-{mistake}-2");
            robot.Click(retry).See<Weizhuang>(5);
            Assert.Null(robot.Wait(0.5).Shot($"failed-{mistake}-3").Find<ChatBox>());
            // The same disguise, unless the player chooses another.
            Assert.True(robot.See("submitBtn").Get<Button>()!.Interactable);
        }
        // Both failures are counted, yet neither leaves a record of a talk; only the successful
        // third attempt does.
        Assert.Equal(2, playerdata.camFailedTime["chat"]);
        Talk(robot);
        Assert.Single(playerdata.camChatInfo);
    }

    [Fact]
    public void Clicking_on_before_the_choices_appear_chooses_none()
    {
        using var robot = Open();
        // Brings about the failure directly, without playing a telephone call first.
        Consequences.Do("failed phone");
        var again = new System.Numerics.Vector2(960, 710);
        // Clicks on one spot until the choices exist, then once more on that spot. The retry
        // button must still be there 1.3 seconds later, and only a click on the button itself
        // opens the telephone.
        robot.Until(() => robot.ClickAt(again).Find("readgame") is not null, 10).ClickAt(again).Wait(1.3).See("readgame", 0);
        robot.Click("readgame").Until(() => Windows.Find<PhoneCallDialog>() is not null, 5, "the telephone");
    }

    [Theory]
    [InlineData("en", 1280, 800)]
    [InlineData("cn", 1920, 1080)]
    public void A_player_who_gives_up_starts_the_chapter_again(string language, int width, int height)
    {
        using var robot = Open(language: language, width: width, height: height);
        Consequences.Do("failed chat");
        robot.Click("bakmain").Wait(0.5).Shot($"giveup-{language}");
        // Cancelling the question must leave the clues untouched.
        robot.Click("^btn_cancel").Wait(0.5);
        Assert.NotEmpty(playerdata.itemlist);
        robot.Click("bakmain").Wait(0.5).Click(robot.See<DeleteWindow>().okButton).Until(() => Stage.Current.SceneName == "home", 3);
        // Giving up empties the clues in the autosave but keeps the player in the same chapter.
        Assert.Empty(gameManager.saveManager.GetAutoSaveItem()!.itemlist);
        Assert.Equal("110001", Chapter.Current.Code);
    }
}
