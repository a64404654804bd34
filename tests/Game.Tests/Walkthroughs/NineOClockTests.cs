using Engine;

namespace Game.Tests;

/// <summary>The second case, from its title card to its result, with all its clues.</summary>
public sealed class NineOClockTests
{
    static void ReadTask(Detective me) => me.ReadTask("1500002", "10001", "10002", "10004", "10003");

    static void FindEdwin(Detective me)
    {
        me.Search("10001", "20110");
        me.Take("10005");
        me.SearchPicture("c1_chess", "10008");
    }

    static void FindBirthday(Detective me)
    {
        me.Search("10003", "20112");
        me.DragNote("10003", me.Robot.See("searchBox"));
        me.Take("10007");
    }

    static void OpenLetterBox(Detective me)
    {
        me.AskRegister("10001", "10007", "10009");
        me.CrackPassword("10001", "10010");
        me.ReadLettersOf("10009", "10010");
    }

    static void ReadEdwinsLetters(Detective me)
    {
        if (me.IsResuming) me.ReadLettersOf("10009", "10010");      // other windows may cover the letters
        me.ReadLetter("1500004", "10006");
        me.ReadLetter("1500003", "10011");
        me.ReadLetter("1500005", "10013");
    }

    internal static void OpenEdwinsPage(Detective me)
    {
        me.Search("10001", "20110");
        if (!me.IsResuming || me.Robot.Find("btn_login") is not null) SignInAsEdwin(me);
        me.Take("10015");
        me.FollowLink();
        me.Take("10074", "10077");
    }

    static void SignInAsEdwin(Detective me)
    {
        me.Robot.Click("btn_login").Wait(1.5).Click("forget_password");
        me.DragNote("10005", me.Robot.See("passwordInput"));
        me.Robot.Click("submitBtn").Wait(0.5);
        me.HearCalls();
        me.ReadLettersOf("10009", "10010");
        me.ReadLetter("1500001", "10014");
        me.Robot.Click("tool2").Wait(0.5).Click("btn_backtologin").Wait(0.3);
        me.DragNote("10005", me.Robot.See("userName"));
        me.DragNote("10014", me.Robot.See("password"));
        me.Robot.Click("loginBtn").Wait(5);
    }

    static void ReadEdwinsChats(Detective me)
    {
        me.ReadChatsOf("10005", "10010");
        me.Robot.Click("screenBtn").Until(() => Clue.IsOwned("10647"), 6, "a picture of the chat").Wait(2);
        if (Home.Evidence.isshow) me.Robot.Click(Home.Evidence.Object.Find("btn_close")!).Wait(0.7);
        me.Take("10017");
        me.Robot.Click(Home.chatDialog!.Object.Find("btn_close")!).Wait(0.5);
        me.HearCalls();
    }

    static void FindKapil(Detective me)
    {
        me.ReadLettersOf("10009", "10010");
        me.Robot.Click(I18N.instance.getValue(Tables.Letters["1500014"].title)).Wait(0.5);
        me.Look("editor-link");
        me.FollowLink();
        me.Look("editor-kapil");
        me.Take("10021");
        me.Search("10002", "20113");
        me.DragNote("10002", me.Robot.See("searchBox"));
        me.Take("10019");
    }

    static void SolveBoard(Detective me) => me.Solve("4001");

    static void WriteToKapil(Detective me)
    {
        me.PutOnDisguise();
        me.AnswerChat();
        // The last click of the talk may have opened the map.
        if (me.Robot.Wait(1).Find("drawnWay(Clone)") is not null) me.Robot.Press(Key.Escape).Wait(0.5);
        me.Take("10022");
        me.Robot.Click(Home.weizhuangDialog!.Object.Find("btn_close")!).Wait(0.5);
        me.HearCalls();
    }

    static void FindDesk(Detective me)
    {
        me.Search("10011", "20115");
        me.Robot.Click("rightBtn").Wait(0.4);
        me.Take("10045");
        me.Robot.Click("rightBtn").Wait(0.4);
        me.Take("10027");
    }

    static void ReadHarrisLetters(Detective me)
    {
        me.CrackPassword("10045", "10031");
        me.ReadLettersOf("10027", "10031");
        me.ReadLetter("1500007", "10032");
        me.ReadLetter("1500008");
    }

    static void FindForum(Detective me)
    {
        me.Search("10032", "20118");
        me.Robot.Until(() => me.Robot.Find("inputsearch2") is not null, 12);
        me.Robot.Wait(2);
        me.DragNote("10077", me.Robot.See("inputsearch2"));
        me.Robot.Click("entry0").Wait(2);
        me.Take("10070");
        me.FollowLink();
        me.UnlockFolder("10015");
    }

    internal static void HearRecording(Detective me)
    {
        me.Robot.Click("btn_play").Wait(1);
        var bar = Windows.Find<MailListDialog>()!.Object.GetBelow<Slider>().Single().Object.ScreenRect;
        me.Robot.ClickAt(new(bar.Right - 2, bar.MidY)).Wait(3);
        me.Take("10047", "10048");
        me.HearCalls(9);
        if (Windows.Find<MailListDialog>() is { } tape) me.Robot.Click(tape.Object.Find("btn_close")!).Wait(0.5);
    }

    internal static void HandIn(Detective me)
    {
        me.HearCalls(5);
        me.Look("hand-in").Click("btn_handin");
        me.HearCalls(1);
        me.Robot.Click(me.Robot.See<DeleteWindow>().okButton);
        me.Robot.See<MissionResult>();
        me.Robot.See("^result_go");
        me.Robot.Wait(4);
        me.Look("result");
    }

    internal static readonly Action<Detective>[] Night =
    [
        ReadTask, FindEdwin, FindBirthday, OpenLetterBox, ReadEdwinsLetters, OpenEdwinsPage, ReadEdwinsChats, FindKapil,
        SolveBoard, WriteToKapil, FindDesk, ReadHarrisLetters, FindForum, HearRecording, HandIn,
    ];

    /// <summary>Leaves on the second page of the board, and continues there.</summary>
    static void SolveBoardInTwoEvenings(Detective me)
    {
        me.Robot.OpenBoard("4001").Solve("4001", pages: 2);
        me.Restart();
        me.Solve("4001", from: 2);
    }

    /// <summary>Leaves in the middle of the talk, and starts it again.</summary>
    static void WriteToKapilTwice(Detective me)
    {
        me.PutOnDisguise();
        me.AnswerChat(answers: 1);
        me.Restart();
        WriteToKapil(me);
    }

    static readonly string[] calls = ["3700101", "3700001", "3700009", "3700003", "3700102", "3700103", "3700006", "3700011"];

    static void IsWhole(Detective me, params string[] unheard)
    {
        Assert.Equal(gameManager.dataManager.GetAllItems("110001").Select(clue => clue.ID.ToString()).Order(), playerdata.itemlist.Order());
        Assert.Equal(me.WithoutOutdated(calls.Except(unheard)), me.Heard.Order());
        Assert.DoesNotContain("? ? ?", me.Robot.Words);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Played_in_six_sittings_with_every_clue(string language)
    {
        using var me = new Detective(language, "110001", "nine") { QuitsDuring = ["3700101", "3700003", "3700011"] };
        me.Play(Night[..8], [SolveBoardInTwoEvenings, WriteToKapilTwice], Night[10..]);
        IsWhole(me);
        Assert.Empty(me.QuitsDuring);
    }

    [Fact]
    public void Played_from_the_wrong_end_on_a_small_screen()
    {
        using var me = new Detective("en", "110001", "wrong-end", 1280, 960);
        me.AnswerCall();
        me.Robot.Click("mailNotice").Wait(0.5);
        me.ReadLetter("1500002", "10003", "10002", "10001");
        FindBirthday(me);
        OpenLetterBox(me);
        me.ReadLetter("1500005", "10013");
        me.ReadLetter("1500003", "10011");
        FindKapil(me);
        FindDesk(me);
        ReadHarrisLetters(me);
        FindEdwin(me);
        OpenEdwinsPage(me);     // while Harris's letters lie open
        FindForum(me);
        HearRecording(me);
        Assert.DoesNotContain("3700011", me.Heard);
        ReadEdwinsChats(me);
        me.ReadLettersOf("10009", "10010");
        me.ReadLetter("1500004", "10006");
        me.Robot.Click("tool8").Wait(1.5);
        me.ReadLetter("1500002", "10004");
        SolveBoard(me);
        WriteToKapil(me);
        me.HearCalls(9);
        HandIn(me);
        IsWhole(me, "3700009");
    }
}
