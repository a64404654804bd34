using Data;
using Engine;

namespace Game.Tests;

/// <summary>The last case, from the recording to the call after it is handed in.</summary>
public sealed class LampNightTests
{
    const string Reception = "3700009", Porter = "3700012", Tom = "3700011", Out = "3700081", OutAlone = "3700082";

    // --- the afternoon -----------------------------------------------------------------------------------------

    static void HearTheRecording(Detective me)
    {
        me.AnswerCall();
        me.Robot.Until(() => Clue.IsOwned("10456"), 4, "what she asks");
        ReadHerLetter(me);
    }

    static void ReadHerLetter(Detective me)
    {
        me.Robot.Click("tool8").Wait(0.5);
        me.ReadLetter("1500090", "10457", "10458");
        me.ReadLetter("1500098");
        me.CloseLetters();
    }

    static void VisitOrz(Detective me)
    {
        me.Search("10457", "20340");
        me.Take("10460", "10459", "10646");
    }

    internal static void WinTheStream(Detective me)
    {
        me.PlayShow();
        SeeItWon(me);
    }

    /// <summary>Marks the live show as won, for tests that don't play it.</summary>
    static void SkipTheStream(Detective me)
    {
        playerdata.iszhiboover = true;
        Home.goalDialog.CompleteItem("2000023");
        Consequences.Trigger(StoryEvent.Won, $"{ContestKind.Stream}");
        SeeItWon(me);
    }

    static void SeeItWon(Detective me)
    {
        me.Robot.Wait(2);
        Assert.Contains("20:0", me.Robot.Words);
        Assert.Equal(["10456", "10457", "10458", "10460", "10459", "10646"], playerdata.itemlist);
    }

    // --- whose voice it was ------------------------------------------------------------------------------------

    static void ReadWhatSeanWrites(Detective me)
    {
        me.Robot.Click("tool8").Wait(0.8);
        me.ReadLetter("1500107", "10462", "10463", "10466", "10461");
        Assert.True(Clue.IsOwned("10645"));
        me.CloseLetters();
    }

    static void ReadAboutTheSwitch(Detective me) => me.Search("10463", "20342");

    static void LookTomUp(Detective me) => me.AskRegister("10463", "10466", "10467");

    static void FindHisPassword(Detective me) => me.CrackPassword("10463", "10468");

    static void ReadHisLetters(Detective me)
    {
        me.ReadLettersOf("10467", "10468");
        me.ReadLetter("1500092", "10472");
        me.ReadLetter("1500094", "10469");
        me.ReadLetter("1500102", "10464");
        me.ReadLetter("1500096", "10470");
        me.ReadLetter("1500093", "10473");
        me.ReadLetter("1500095", "10474", "10476");
        me.CloseLetters();
    }

    static void SeeTheHouse(Detective me)
    {
        me.Search("10458", "20341");
        me.Take("10465");
    }

    static void FindHer(Detective me)
    {
        me.Solve("4009");
        me.Robot.Until(() => me.Heard.LastOrDefault() == "3700181", 30, "the second recording");
    }

    static void RingReception(Detective me)
    {
        me.Ring(Reception, "^phonelines_3800242_content");
        me.HangUp();
    }

    /// <summary>
    /// A wrong answer costs only this phone call. Vididu doesn't comment on it, as there is no telephone where she is.
    /// </summary>
    internal static void RingThePorter(Detective me)
    {
        me.Ring(Porter, "^phonelines_3800251_content", "^phonelines_3800257_content", "^phonelines_3800261_content", "^phonelines_3800266_content");
        var heard = me.Heard.Count;
        me.HangUp();
        me.Robot.Click(me.Robot.See("readgame", 20)).Wait(1);
        Assert.Equal(heard, me.Heard.Count);
        me.Ring(Porter, "^phonelines_3800251_content", "^phonelines_3800257_content", "^phonelines_3800261_content", "^phonelines_3800265_content");
        me.HangUp();
        Assert.Contains(Porter, playerdata.phoneCall);
    }

    static void LearnWhatItWants(Detective me)
    {
        me.Solve("4010");
        Assert.Equal("3700182", me.Heard[^1]);
        me.Robot.Click("tool8").Wait(0.8);
        me.ReadLetter("1500097");
        me.CloseLetters();
    }

    // --- the evening -------------------------------------------------------------------------------------------

    /// <returns>The first question to the player.</returns>
    static string HandIn(Detective me)
    {
        Assert.Equal(22, Clue.OwnedCount);
        me.Robot.Click(me.Robot.See("btn_handin", 8)).Wait(0.5);
        var question = string.Join(' ', me.Look("asked").See<DeleteWindow>().Object.GetBelow<Text>().Select(text => text.Content));
        me.Robot.Click(me.Robot.See<DeleteWindow>().okButton);
        me.HearCalls(5);
        return question;
    }

    internal static void HandInWithThePorter(Detective me)
    {
        Assert.Contains(I18N.Say("^tijiaotip01").Split('{')[0], HandIn(me));
        Assert.Equal(Out, me.Heard[^1]);
    }

    /// <summary>The game asks before he is left out, and afterwards he can't be called.</summary>
    static void HandInWithoutHim(Detective me)
    {
        Assert.Contains(I18N.Say("^c5_submit_cody").Split('{')[0], HandIn(me));
        Assert.Equal(OutAlone, me.Heard[^1]);
        me.Robot.Click("tool15").Wait(1).Click(me.Robot.See("contact" + Porter).Find("callBtn")!).See("^c5_cody_gone", 6);
        me.Look("gone").Click("hangup").Wait(1);
        Windows.Find<PhoneCallDialog>()!.Close();
        me.Robot.Wait(1);
    }

    static void ReadWhoWaitsAtTheHarbour(Detective me)
    {
        Assert.Contains("21:3", me.Robot.Words);
        me.Robot.Click("tool8").Wait(0.8);
        me.ReadLetter("1500099");
        me.CloseLetters();
    }

    /// <summary>The button to hand in leads to the telephone. Van is on Tom's line, and asks one question.</summary>
    internal static void RingTom(Detective me)
    {
        me.Robot.Click("btn_handin").Wait(1).Click(me.Robot.See("contact" + Tom).Find("callBtn")!).Wait(0.5);
        me.Look("sure").Click(me.Robot.See<DeleteWindow>().okButton);
        me.ContinueCall("^phonelines_3800321_content", "^phonelines_3800326_content", "^phonelines_3800328_content", "^phonelines_3800333_content");
        me.HearCalls(15);
        Assert.Equal(["3700077", "3700063"], me.Heard[^2..]);
    }

    // --- five vans ---------------------------------------------------------------------------------------------

    internal static void FindTheBaker(Detective me)
    {
        FiveVansTests.Read(me, "1500086", "10602");
        me.Search("10602", "20370");
        me.Take("10620");
        me.Search("10620", "20371");
        me.Take("10622", "10621", "10586");
        FiveVansTests.Type(me, "^zhadan_label05");
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan01"]).LeaveLamp();
    }

    internal static void FindTheManWithTheCups(Detective me)
    {
        FiveVansTests.Read(me, "1500087", "10605", "10633");
        me.Search("10605", "20372");
        me.Take("10624", "10623");
        FiveVansTests.Type(me, "^zhadan_label14");
        me.Robot.LeaveLamp();
    }

    static void MakeWimLaugh(Detective me)
    {
        me.PutOnDisguise();
        me.AnswerChat();
        me.Take("10606", "10626");
        me.Robot.Click(Home.weizhuangDialog!.Object.Find("btn_close")!).Wait(0.5);
    }

    internal static void StopTheClockTower(Detective me)
    {
        me.Search("10606", "20373");
        me.Take("10627", "10628");
        FiveVansTests.Type(me, "^zhadan_label15");
        // Solved already if the player has left there.
        if (!playerdata.opened.Contains(ZhadanInvade.PipesPanel)) me.Robot.Click(me.Robot.See("btngoon", 20)).TurnPipes();
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan03"]).LeaveLamp();
    }

    internal static void LetHimSleep(Detective me)
    {
        FiveVansTests.Read(me, "1500088", "10607");
        me.HearCalls(10);
        Assert.Contains("3700064", me.Heard);
    }

    static void ReadTheLastLetter(Detective me) => FiveVansTests.Read(me, "1500089", "10610");

    internal static void HearTheKitchen(Detective me)
    {
        me.Robot.Click("tool8").Wait(0.8).Click("^mails_1500089_title").Wait(0.8);
        me.Look("kitchen");
        me.FollowLink();
        me.UnlockFolder("10626");
        me.Robot.Click("btn_play").Wait(1);
        var tape = Windows.Find<MailListDialog>()!;
        var bar = tape.Object.GetBelow<Slider>().Single().Object.ScreenRect;
        me.Robot.ClickAt(new(bar.Right - 2, bar.MidY));
        me.HearCalls(5);
        Assert.Contains("3700067", me.Heard);
        me.Take("10631", "10630");
        me.Robot.Click(tape.Object.Find("btn_close")!);
    }

    internal static void SealTheLighthouse(Detective me)
    {
        me.Search("10630", "20375");
        me.Take("10585");
        FiveVansTests.Type(me, "^zhadan_label17");
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan02"]);
        me.HearCalls(12);
        me.Robot.LeaveLamp();
        Assert.Contains("3700068", me.Heard);
    }

    /// <summary>The key is in her coat, and the coat is in that house.</summary>
    static void StandBeforeTheLighthouse(Detective me)
    {
        me.Search("10630", "20375");
        me.Take("10585");
        FiveVansTests.Type(me, "^zhadan_label17");
        me.HearCalls(3);
        Assert.Equal("3700072", me.Heard[^1]);
        me.Robot.See<ZhadanDialog>(10);     // the call leads to the last lamp
    }

    static void FollowTheFifthDriver(Detective me)
    {
        me.Search("10606", "20373");
        me.Take("10635", "10634");
        me.Track("10636", crowds: 1);
        me.Robot.Click(me.Robot.ShowNote("10636").Object).Wait(0.6).Click("searchInfo").Wait(4.2);
        me.Take("10632");
        me.Robot.Click(PictureDialog.FindByImage("c5_fence")!.Object.Find("btn_close")!).Wait(0.5);
        if (Windows.Find<ZhuizongDialog>() is { } map) me.Robot.Click(map.Object.Find("btn_close")!).Wait(1);
    }

    internal static void PutOutTheLast(Detective me)
    {
        if (!HuntState.IsLastMinute)
        {
            if (me.Robot.Find<ZhadanDialog>() is null) FiveVansTests.Type(me, "^zhadan_label22");
            me.Robot.RunSparks(LampServerPlayer.Orders["zhadan04"]);
            me.HearCalls(5);
        }
        FiveVansTests.PutOutTheLast(me);
    }

    // --- midnight ----------------------------------------------------------------------------------------------

    /// <summary>Plays the duel. Van speaks once more before it shows its board.</summary>
    internal static void PutItToBed(Detective me)
    {
        Assert.Equal("3700084", me.Heard[^1]);
        // Not repeated after leaving.
        Assert.Equal(["3700078", "3700079"], me.Heard.Where(call => call is "3700078" or "3700079"));
        if (me.Robot.Find<CombatVan>() is null)     // already there if the player has left in the duel
        {
            me.Robot.See<CountDown>(30);
            me.Robot.FindTheComputer();
        }
        me.Robot.FinishDuel();
        me.Look("lake").Press(Key.Space);
        me.HearCalls(10);
        Assert.Equal("3700083", me.Heard[^1]);
    }

    /// <summary>
    /// The epilogue up to the title: everybody is all right, or says so.
    /// Then the lake, the song, the player's own figures, and a café.
    /// </summary>
    internal static void StayUntilTheTitle(Detective me)
    {
        var isSealed = playerdata.completeHideGame;
        me.Robot.See<Jiewei>(5);
        EpilogueTests.Skip(me.Robot, 5);
        me.Robot.See<EndPanel>(70);
        EpilogueTests.Skip(me.Robot, 3);
        me.Robot.See("^result_go", 130);
        me.Robot.Wait(5).See("22 / 22");
        me.Look("result");
        Assert.Null(me.Robot.Find("? ? ?"));
        EpilogueTests.KeepNoSave(me.Robot);
        me.Robot.See(isSealed ? "^cafe_good1" : "^cafe_bad1");
        me.Robot.Wait(3);
        me.Look("café");
        EpilogueTests.Skip(me.Robot, 2);
        me.Robot.Until(() => me.Robot.Stage.SceneName == "mainScene", 150);
    }

    static readonly Action<Detective>[] vans = [FindTheBaker, FindTheManWithTheCups, MakeWimLaugh, StopTheClockTower, LetHimSleep, ReadTheLastLetter];
    static readonly Action<Detective>[] lighthouse = [HearTheKitchen, SealTheLighthouse];
    static readonly Action<Detective>[] midnight = [PutItToBed, StayUntilTheTitle];
    static readonly Action<Detective>[] grid = [FollowTheFifthDriver, PutOutTheLast];

    static readonly Action<Detective>[] afternoon = [HearTheRecording, VisitOrz];
    static readonly Action<Detective>[] voice = [ReadWhatSeanWrites, ReadAboutTheSwitch, LookTomUp, FindHisPassword, ReadHisLetters, SeeTheHouse, FindHer];
    static readonly Action<Detective>[] porter = [RingReception, RingThePorter];
    static readonly Action<Detective>[] evening = [ReadWhoWaitsAtTheHarbour, RingTom];

    internal static readonly Action<Detective>[] Night = [.. afternoon, WinTheStream, .. voice, .. porter, LearnWhatItWants, HandInWithThePorter, .. evening, .. vans, .. lighthouse, .. grid, .. midnight];

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Played_with_a_call_to_the_porter(string language)
    {
        using var me = new Detective(language, "110005", "lamps");
        me.Play(Night);
        Assert.True(playerdata.islast4);
    }

    [Fact]
    public void Played_without_a_call_to_that_house()
    {
        using var me = new Detective("cn", "110005", "lamps-alone", 1440, 1080);
        me.Play(afternoon, [SkipTheStream], voice, porter[..1], [LearnWhatItWants, HandInWithoutHim], evening, vans, [HearTheKitchen, StandBeforeTheLighthouse, PutOutTheLast], midnight);
    }

    [Fact]
    public void A_player_who_leaves_between_two_clues_of_one_phrase_can_still_take_the_other()
    {
        using var robot = Desk.Open("110005", state: player =>
        {
            player.isstarttask = player.getMask = player.iszhiboover = true;
            player.itemlist = ["10462"];
        });
        Home.SendMail("1500107");
        robot.Wait(1).Click("tool8").Wait(0.8).Click("^mails_1500107_title").Wait(0.5).Take("Sean Blanco, 1997-02-11", "10645");
    }

    /// <summary>Her question comes after her window has closed, also if the player quits before that.</summary>
    [Fact]
    public void Left_at_awkward_moments()
    {
        using var me = new Detective("en", "110005", "lamps-left") { QuitsDuring = { "3700181", "3700182", "3700081", "3700077" } };
        me.Robot.Click(me.Robot.See<VideoTip>().btn_call);
        while (!playerdata.isstarttask)
            me.Robot.Click(me.Robot.Find("reply0") is { Alpha: 1 } reply ? reply : me.Robot.See("subtitle")).Wait(0.3);
        Assert.False(Clue.IsOwned("10456"));
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        Assert.True(Clue.IsOwned("10456"));
        me.Play([ReadHerLetter, VisitOrz, SkipTheStream], voice, porter, [LearnWhatItWants]);
        me.Play([HandInWithThePorter, ReadWhoWaitsAtTheHarbour, RingTom, FindTheBaker]);       // both calls come again
        me.Restart();
        me.Play(vans[1..], grid);          // the lighthouse is left out
        me.Restart();
        me.Play([PutItToBed]);
        me.Restart();
        me.Play([StayUntilTheTitle]);
    }
}
