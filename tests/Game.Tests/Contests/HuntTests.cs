/*
 * Plays the hunt through a Detective, whose Robot clicks, types and waits on a desktop opened from
 * a prepared save. The hunt has four stages, one for each letter: reading a letter arms the clock,
 * clues lead to server names, and a name typed below the map opens what lies behind a lamp. Begin
 * can start at a later stage, and the helpers from FirstLamp to TurnThePipes play the story in
 * order, relying on clues that earlier ones took. The tests stop them at chosen moments to
 * restart, run the clock down or try another order, and compare playerdata before and after.
 */
using Engine;

namespace Game.Tests;

/// <summary>The hunt for five vans: letters, a map, a clock, and every tool there is.</summary>
public sealed class HuntTests
{
    /// <summary>
    /// The index is the stage: letters[2] belongs to stage 2, and comes when stage 1 is won.
    /// </summary>
    static readonly string[] letters = ["1500086", "1500087", "1500088", "1500089"];
    /// <summary>
    /// Badge is owned from the start. Begin adds Porter on request: with him the player gets into
    /// the lighthouse, without him her call at the door leads to the last lamp.
    /// </summary>
    const string Porter = "3700012", Badge = "10476";

    /// <summary>
    /// Opens the desktop as if the stages below "from" were won, and starts the hunt. With from: 1
    /// the first stage's clues are found, its letter is opened and its lamps are out, so the second
    /// letter is the next to come.
    /// </summary>
    static Detective Begin(string language = "en", int width = 1920, int height = 1080, bool porter = false, string story = "hunt", int from = 0)
    {
        var me = new Detective(language, "110005", story, width, height, player =>
        {
            player.isstarttask = player.getMask = true;
            if (porter) player.phoneCall = [Porter];
            // The state after the stages before this one.
            var won = HuntState.Plan.Stages[..from];
            (player.itemlist, player.temporaryhopelist) = ([Badge], [.. won.SelectMany(stage => stage.Clues)]);
            player.OpenMail = [.. won.Select(stage => stage.Letter)];
            player.OpenedMail = [.. player.OpenMail];
            foreach (var server in won.SelectMany(stage => stage.Servers)) HuntState.PutOutLamp(server);
            // Asked last, when the clues, letters and lamps of the won stages are set.
            if (HuntState.IsPulseSent) player.videotiplist = [HuntState.Plan.Calls.Pulse];
        });
        Consequences.Do("contest Hunt");
        return me;
    }

    /// <summary>
    /// Looked up on each use, so it finds the new window after a restart. Where the map may still
    /// be missing, tests first wait with a pattern that allows null.
    /// </summary>
    static NewZhadanDialog Map => Windows.Find<NewZhadanDialog>()!;

    static string Title(string letter) => I18N.Say(Tables.Letters[letter].title);

    /// <summary>
    /// Waits until the letter is in the mailbox, which doesn't mean that it is read. Tests of a
    /// lost stage take their first Have() at this point, before Read starts the clock.
    /// </summary>
    static void Expect(Detective me, string letter) =>
        me.Robot.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(letter), 10, "letter " + letter);

    /// <summary>
    /// Takes the given clues out of the letter on the way. Reading arms the lamp clock, so steps
    /// that set Map.LampClock come after it.
    /// </summary>
    static void Read(Detective me, string letter, params string[] clues)
    {
        Expect(me, letter);
        me.Robot.Wait(1);
        me.Robot.Click("tool8").Wait(0.8);
        me.ReadLetter(letter, clues);
        me.CloseLetters();
    }

    /// <summary>
    /// Replaces what stands in the line, so a wrong name needn't be deleted first, and clicks the
    /// search button. It doesn't wait for the answer; callers do that.
    /// </summary>
    static void Type(Detective me, string name)
    {
        me.Robot.Click("line").Type(name);
        me.Look(name).Click("btnSearch");
    }

    static InputField Field(Detective me) => me.Robot.See("line").GetBelow<InputField>().Single();

    /// <summary>
    /// The chain of the first stage: the letter gives 10602, its page gives 10620, and the page of
    /// that one gives 10622, 10621 and 10586. Note 10586 is later dragged into the line as the
    /// server's name.
    /// </summary>
    static void FirstLamp(Detective me)
    {
        Read(me, letters[0], "10602");
        me.Search("10602", "20370");
        me.Take("10620");
        me.Search("10620", "20371");
        me.Take("10622", "10621", "10586");
    }

    /// <summary>
    /// Tries an empty line, then a misspelled name, then the right one from note 10586, and wins
    /// the puzzle behind it. Needs FirstLamp, which took that note.
    /// </summary>
    static void GoBehindTheFirstLamp(Detective me)
    {
        me.Robot.Click("btnSearch").Wait(0.3);
        me.Look("empty");
        Type(me, "Gaswork-7");
        me.Robot.See("^hunt_nearly");
        me.Robot.Wait(10);
        me.Look("no-such-line");
        Assert.Equal("Gaswork-7", Field(me).Text);     // the word and the reason stay until the next input
        // An arrow key changes no text but counts as input, so the message must go within a
        // second.
        me.Robot.Press(Key.Right).Until(() => me.Robot.Find<NewZhadanLogin>() is null, 1);
        me.DragNote("10586", me.Robot.See("line"));
        me.Look("dropped").Click("btnSearch");
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan01"]).LeaveLamp();
        me.Look("one");
    }

    /// <summary>
    /// Collects the clues of stage 1. The page of 10605 gives 10624 and 10623; the talk in disguise
    /// gives 10606 and 10626, and the page of 10606 gives 10627 and 10628.
    /// </summary>
    static void TwoLamps(Detective me)
    {
        Read(me, letters[1], "10605", "10633");
        me.Search("10605", "20372");
        me.Take("10624", "10623");
        me.PutOnDisguise();
        me.AnswerChat();
        me.Take("10606", "10626");
        me.Search("10606", "20373");
        me.Take("10627", "10628");
    }

    /// <summary>
    /// Puts out both lamps of stage 1. Harbour-22 has no puzzle and opens straight to the way out,
    /// while Clocktower-9 asks for the pipes first and then for the sparks.
    /// </summary>
    static void GoBehindTheTower(Detective me)
    {
        me.Take("10634");       // too early to follow him, but the picture is kept
        me.Robot.Click("tool13").Wait(4);
        // The tracking window does open at this stage, but its confirm button is disabled.
        Assert.False(me.Look("too-early").Find("btn_sure")!.Get<Button>()!.Interactable);
        me.Robot.Click(Windows.Find<ZhuizongDialog>()!.btn_close!.Object).Wait(0.5);
        Type(me, "harbour-22");     // capitals don't matter
        me.Robot.LeaveLamp();
        Type(me, "Clocktower-9");
        me.Robot.Click(me.Robot.See("btngoon", 20)).Wait(0.5).TurnPipes();
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan03"]).LeaveLamp();
        // The tower brings this letter. The harbour isn't needed for it, as the test that goes
        // straight to the tower shows.
        Expect(me, letters[2]);
        me.Robot.Wait(0.5).See("^hunt_next");
        me.Look("next");
    }

    /// <summary>Answers the call about the driver who can't stop talking, while the clock runs.</summary>
    static void TheShyOne(Detective me, int answer = 0)
    {
        AskAboutTheShyOne(me);
        me.Robot.Wait(1);
        // Answer 0 leads to the pulse and on to the last letter. With answer 1 he falls silent,
        // and the stage is lost.
        me.Look("question").HearCall(answer);
    }

    /// <summary>
    /// Taking clue 10607 from the letter is what brings the question. Read isn't used here, since
    /// the call comes up while the letters are still open.
    /// </summary>
    static void AskAboutTheShyOne(Detective me)
    {
        Expect(me, letters[2]);
        me.Robot.Click("tool8").Wait(0.8).Click(Title(letters[2])).Wait(0.5).Take(Clue.Text(Clue.Row("10607")!), "10607");
        me.Robot.Until(() => Home.isshowvideo, 3, "the question");
    }

    /// <summary>
    /// Needs answer 0 to the question. The code window then comes without a click, a remark tells
    /// the result, and the last letter arrives.
    /// </summary>
    static void SendThePulse(Detective me)
    {
        me.Robot.See<ZhadanCode>(2);
        me.Robot.Wait(3);
        me.Look("pulse").Until(() => Home.Remark?.CallId == HuntState.Plan.Calls.Pulse, 8, "what became of him");
        Expect(me, letters[3]);     // the letter arrives without a click
    }

    /// <summary>
    /// Keeps the clues that aren't owned yet, in the given order. With 10606 owned, "10606" and
    /// "10610" give just "10610".
    /// </summary>
    static string[] Missing(params string[] clues) => [.. clues.Where(clue => !Clue.IsOwned(clue))];

    /// <summary>
    /// Works whether stage 1 was played or set up by Begin. Clues found early are left out of what
    /// it takes, and must still be owned after the letter is read.
    /// </summary>
    static void FindTheFifthVan(Detective me)
    {
        string[] early = [.. new[] { "10606", "10626", "10634" }.Where(Clue.IsOwned)];
        Read(me, letters[3], Missing("10606", "10626", "10610"));
        Assert.All(early, clue => Assert.True(Clue.IsOwned(clue)));        // clues that were found early are kept
        me.Search("10606", "20373");
        me.Take(Missing("10635", "10634"));
        me.Robot.Click("tool13").Wait(4);
        me.Look("tracking").Click("btn_sure").Click(me.Robot.See("btn_question", 60)).Wait(2);
        // The moment for the Space key is read from the screen: face_right grows beyond 1.3 times
        // its size when it lies under the lens.
        me.Robot.Until(() => me.Robot.OnScreen.Any(o => o.Name == "face_right" && o.Scale.X > 1.3f), 12, "his face under the lens").Press(Key.Space).Wait(3.6);
        me.Robot.Click("btn_sure").Until(() => playerdata.surveillanceRecord.Count > 0, 30).Wait(3);
        me.Look("fence").Click("^tracking_keep").WaitForNote("10636").Wait(2);
        me.Robot.Click(Windows.Find<ZhuizongDialog>()!.btn_close!.Object).Wait(1);
    }

    /// <summary>
    /// Needs note 10636 from the tracking. Searching its picture brings 10632.
    /// </summary>
    static void ReadTheSign(Detective me)
    {
        me.Robot.Click(me.Robot.ShowNote("10636").Object).Wait(1).Click("searchInfo").Wait(4);
        me.Take("10632");
        me.Robot.Click(Windows.Find<PictureDialog>()!.Object.Find("btn_close")!).Wait(0.5);
    }

    /// <summary>
    /// Needs note 10626, which is dragged onto the input to get the tape. The tape has to run to
    /// its end before her call comes, and 10630 then leads to the page with 10585.
    /// </summary>
    static void HearTheKitchen(Detective me)
    {
        me.Robot.Click("tool8").Wait(0.8).Click(Title(letters[3])).Wait(0.5);
        me.FollowLink();
        me.DragNote("10626", me.Robot.See("inputObj"));
        me.Robot.Click("runBtn").Wait(1);
        me.Look("kitchen").Click("btn_play").Until(() => Windows.Find<MailListDialog>() is { } tape && tape.Position == tape.Length, 60, "the end of the tape");
        me.Robot.Until(() => Home.isshowvideo, 5, "what she has to say about it").HearCall();
        me.Take("10631", "10630");
        Windows.Find<MailListDialog>()!.Close();
        me.Search("10630", "20375");
        me.Take("10585");
    }

    /// <summary>Needs the porter, who has the key.</summary>
    static void GoIntoTheLighthouse(Detective me)
    {
        Type(me, "Lighthouse-0");
        me.Robot.Until(() => Home.isshowvideo, 5, "she at the door").HearCall();
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan02"]).Until(() => Home.isshowvideo, 15, "his call").HearCall();
        me.Robot.See("btnOver");
        Assert.False(Map.LampClock.TimeLeft.IsRunning);     // nothing is left to do there
        me.Robot.LeaveLamp();
        // Inside, the clock stood still once the sparks were through. Outside it runs again, since
        // the stage isn't won yet.
        Assert.True(Map.LampClock.TimeLeft.IsRunning);
        Assert.True(playerdata.completeHideGame);
    }

    /// <summary>
    /// Stops when the puzzle is won, without taking the way out, so that a restart right after it
    /// tests the deed itself. HearCalls lets a call at the door pass before the sparks.
    /// </summary>
    static void Solve(Detective me, string line, string wiring)
    {
        Type(me, line);
        me.HearCalls(1);
        var order = LampServerPlayer.Orders[wiring];
        // For zhadan01 the order is 1, 3, 0, 2, 4: RunSparks sends the first four, and 4 is
        // clicked here. The wait also ends when the dialog is gone.
        me.Robot.RunSparks(order[..^1]).Click(me.Robot.See<ZhadanDialog>().wires[order[^1]].Spark.Object)
            .Until(() => me.Robot.Find<ZhadanDialog>() is not { IsOver: false }, 20, "the end of the last spark");
    }

    /// <summary>
    /// What the player does and in which stage, which call comes after a restart, and how to tell that the action counts.
    /// </summary>
    static readonly Dictionary<string, (int Stage, Action<Detective> Do, string Call, Func<bool> IsDone)> deeds = new()
    {
        ["wiring"] = (0, me => Solve(me, "Gasworks-7", "zhadan01"), "", () => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(letters[1])),
        ["decision"] = (2, me =>
        {
            AskAboutTheShyOne(me);
            // Space skips her words until the replies are there, then the first one is chosen. The
            // rest of the call isn't heard, so the choice has to count at once.
            me.Robot.Until(() => { me.Robot.Press(Key.Space); return me.Robot.Find("reply1") is not null; }).Wait(1).Click("reply0");
        }, "", () => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(letters[3])),
        ["pulse"] = (2, me => { TheShyOne(me); me.Robot.See<ZhadanCode>(2); }, "", () => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(letters[3])),
        ["silence"] = (2, me => TheShyOne(me, answer: 1), "", () => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(letters[2]) && !Clue.IsOwned("10607")),
        ["lighthouse"] = (3, me => Solve(me, "Lighthouse-0", "zhadan02"), "3700068", () => playerdata.completeHideGame && Map.LampClock.IsArmed),
        ["grid"] = (3, me => Solve(me, "Northgrid-1", "zhadan04"), "3700070", () => Windows.Find<ZhadanInvade1>() is not null),
        ["pipes"] = (3, me => { Solve(me, "Northgrid-1", "zhadan04"); me.HearCalls(6); me.Robot.TurnPipes(); }, "3700078", () => playerdata.isDelVan),
    };

    [Theory]
    [InlineData("wiring")]
    [InlineData("decision")]
    [InlineData("pulse")]
    [InlineData("silence")]
    [InlineData("lighthouse")]
    [InlineData("grid")]
    [InlineData("pipes")]
    public void A_player_who_leaves_half_a_second_after_the_deed_finds_it_done(string name)
    {
        var (stage, deed, call, isDone) = deeds[name];
        using var me = Begin(story: "hunt-deed-" + name, from: stage, porter: true);
        // The deeds of stage 2 open their letter themselves, through AskAboutTheShyOne.
        if (stage != 2) Read(me, letters[stage]);
        deed(me);
        me.Robot.Wait(0.5);
        // Calls from before the restart are dropped, so the first one in Heard is the one that the
        // restart brings.
        me.Heard.Clear();
        me.Restart();
        // FirstOrDefault gives "" when nothing was heard, which matches the deeds that list no
        // call.
        Assert.Equal(call, me.Heard.FirstOrDefault(""));
        me.Robot.Until(isDone, 5, name + " is done");
        me.Look("done");
    }

    [Fact]
    public void A_player_who_leaves_when_the_tower_has_been_cooled_finds_it_cool()
    {
        using var me = Begin(story: "hunt-cool", from: 1);
        Read(me, letters[1]);
        Type(me, "Clocktower-9");
        me.Robot.Click(me.Robot.See("btngoon", 20)).Wait(0.5).TurnPipes();
        me.Robot.Wait(0.5);
        me.Restart();
        // After the restart the same name leads straight to the sparks, without "btngoon" and the
        // pipes.
        Type(me, "Clocktower-9");
        me.Robot.See<ZhadanDialog>(8);
        me.Look("gates");

        // Now the stage is lost by the clock, and the cooling with it: the way to the pipes is
        // there again at the end.
        Map.LampClock.TimeLeft.SetTime(1);
        me.Robot.Until(() => Home.isshowvideo, 5, "the dark").HearCall().Click(me.Robot.See("readgame", 15)).Wait(1);
        Read(me, letters[1]);
        Type(me, "Clocktower-9");
        me.Robot.See("btngoon", 20);
    }

    /// <summary>Time had run out before her call. The room that the player was just about to close is open again.</summary>
    [Theory]
    [InlineData(1, "")]
    [InlineData(3, "Lighthouse-0")]
    public void Quitting_during_the_call_about_a_dark_lamp_does_not_bring_the_lamp_back(int stage, string line)
    {
        using var me = Begin(story: "hunt-dark" + stage, from: stage, porter: true);
        Expect(me, letters[stage]);
        // Taken when the letter has come but isn't read, which is the state a lost stage goes back
        // to.
        var before = Have();
        Read(me, letters[stage]);
        // In the case of stage 3, the lighthouse puzzle is won but its room not yet left when the
        // time runs out.
        if (line != "") Solve(me, line, "zhadan02");
        Map.LampClock.TimeLeft.SetTime(1);
        me.Robot.Until(() => Home.isshowvideo, 5, "the dark").Wait(0.5);
        me.Heard.Clear();
        me.Restart();
        // The dark call isn't repeated, and the clock stays unarmed until the letter has been read
        // again.
        Assert.Empty(me.Heard);
        Expect(me, letters[stage]);
        Assert.Equal(before, Have());
        Assert.False(Map.LampClock.IsArmed);
    }

    /// <summary>The remarks fit a player who is busy, and none is repeated.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Remarks_during_a_lamp_puzzle_can_be_read_there(string language, int width, int height)
    {
        using var me = Begin(language, width, height, story: "hunt-said");
        Read(me, letters[0]);
        Type(me, "Gasworks-7");
        me.Robot.See<ZhadanDialog>(10);
        var said = new List<string>();
        while (Map.LampClock.TimeLeft.SecondsLeft > 20)
        {
            me.Robot.Wait(0.5);
            // Skips the half seconds in which no remark is fully shown. Waiting for Alpha 0 at the
            // end of the round keeps one remark from being counted twice.
            if (Home.Object.Find("comment") is not { Alpha: 1 } comment) continue;
            said.Add(comment.GetBelow<Text>().Last().Content);
            if (said.Count == 1) me.Look("said");
            me.Robot.Until(() => comment.Alpha == 0, 10, "its end");
        }
        Assert.InRange(said.Count, 4, 15);
        Assert.Distinct(said);
        Assert.DoesNotContain(HuntState.Plan.Comments, comment => comment.IsHelp && said.Contains(I18N.Say(comment.Text)));
    }

    /// <summary>A call darkens the screen, also above the remark.</summary>
    [Fact]
    public void A_remark_is_not_hidden_by_a_call()
    {
        using var me = Begin(story: "hunt-said-call", from: 1);
        Read(me, letters[1]);
        var saidBefore = CountRemarks();        // usually 0, but she may speak after nine seconds
        // A call of 40 seconds is long enough for a remark to fall due, yet none may be used up
        // behind it.
        Hear("3700070", seconds: 40);
        Assert.Equal(saidBefore, CountRemarks());

        me.Robot.Until(() => Home.Object.Find("comment") is { Alpha: 1 }, 40, "her remark");
        // Here the call rings while a remark is up. The remark must still be fully visible after
        // it, and goes soon afterwards.
        Hear("3700069", seconds: 20);
        Assert.Equal(1, Home.Object.Find("comment")!.Alpha);
        me.Robot.Until(() => Home.Object.Find("comment") is { Alpha: 0 }, 10, "its end");

        // Counts remarks by their text in playerdata.seen, so one that has already gone from the
        // screen is included.
        static int CountRemarks() => HuntState.Plan.Comments.Count(comment => playerdata.seen.Contains(comment.Text));

        void Hear(string call, double seconds)
        {
            // Rings the call directly, without the event in the story that brings it.
            Home.Ring(Talks.Find(call), call);
            me.Robot.Wait(seconds).HearCall();
        }
    }

    /// <summary>The hint stays below the map until something new is found, and doesn't come while the player is busy.</summary>
    [Fact]
    public void Only_a_player_who_is_stuck_gets_a_hint_of_what_to_try()
    {
        using var me = Begin(story: "hunt-stuck", from: 1);
        bool IsHelped() =>
            HuntState.Plan.Comments.Any(comment => comment.IsHelp && me.Robot.Words.Contains(I18N.Say(comment.Text)));
        void HearNothing(double seconds)
        {
            // Looks twice a second, so 50 seconds make 100 checks, and a hint that comes and goes
            // is noticed too.
            for (; seconds > 0; seconds -= 0.5)
            {
                me.Robot.Wait(0.5);
                Assert.False(IsHelped());
            }
        }
        Read(me, letters[1], "10605", "10633");
        HearNothing(50);
        me.PutOnDisguise();
        me.AnswerChat(answers: 1);
        // The talk in disguise has had one answer and is still open. That counts as busy, so even
        // 100 seconds bring no help.
        HearNothing(100);
        me.AnswerChat();
        me.Take("10606");
        HearNothing(50);
        // The last find was 10606. After 50 quiet seconds help has to come within 12 more, and
        // still be there a minute later.
        me.Robot.Until(IsHelped, 12, "help").Wait(60);
        Assert.True(IsHelped());
        me.Look("stuck");
        // A new clue takes the hint away within half a second.
        Clue.Give(["10627"], false);
        me.Robot.Wait(0.5);
        Assert.False(IsHelped());
    }

    /// <summary>
    /// He has agreed that it may be closed. After quitting then, the player needn't wait for the rest of the progress bar.
    /// </summary>
    [Fact]
    public void The_lighthouse_is_sealed_when_he_has_rung_off()
    {
        using var me = Begin(porter: true, from: 3);
        Read(me, letters[3]);
        Type(me, "Lighthouse-0");
        me.Robot.Until(() => Home.isshowvideo, 5, "she at the door").HearCall();
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan02"]).Until(() => Home.isshowvideo, 15, "his call").HearCall();
        // The autosave is read right after his call, before the way out is taken. Both the sealed
        // room and the call must already be in the file.
        var saved = SaveFile.Read(SaveManager.AutoPath)!;
        Assert.Equal((true, true), (saved.completeHideGame, saved.videotiplist.Contains("3700068")));
        me.Robot.Stage.Load("homego");
        me.Robot.SkipTitleCard().Wait(5);
        Assert.True(playerdata.completeHideGame);
    }

    static void GoToTheGrid(Detective me)
    {
        Type(me, "Northgrid-1");
        WinTheLastMinute(me);
    }

    /// <summary>
    /// Starts when the sparks of the last lamp are about to appear. Getting them through opens the
    /// last minute, which a call explains and the pipes decide.
    /// </summary>
    static void WinTheLastMinute(Detective me)
    {
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan04"]).Wait(2);
        me.Look("open");
        HearOfTheMinute(me);
        me.Robot.Wait(1);
        me.Look("minute");
        TurnThePipes(me);
    }

    static void HearOfTheMinute(Detective me) => me.Robot.Until(() => Home.isshowvideo, 20, "the last minute").HearCall();

    /// <summary>
    /// Needs the pipes of the last minute. Once they lie right the hunt ends after a pause, with
    /// isZhadanStart cleared and isDelVan set, and then the next call comes.
    /// </summary>
    static void TurnThePipes(Detective me)
    {
        me.Robot.TurnPipes();
        me.Robot.See("^hunt_last", 4);
        me.Robot.Wait(2.5);
        me.Look("won");
        Assert.False(Home.isshowvideo);     // there is a pause first
        me.Robot.Until(() => Contest.Find<Hunt>() is null, 10, "the end of the hunt");
        Assert.Equal((false, true), (playerdata.isZhadanStart, playerdata.isDelVan));
        me.Robot.Until(() => Home.isshowvideo, 5, "what she sees from her window");
    }

    /// <summary>
    /// The whole story in order. The helpers leave behind the clues, lamps and letters that later
    /// ones need, so they can't simply be moved.
    /// </summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Every_lamp_is_found_by_what_people_say(string language, int width, int height)
    {
        using var me = Begin(language, width, height, porter: true);
        FirstLamp(me);
        GoBehindTheFirstLamp(me);
        TwoLamps(me);
        GoBehindTheTower(me);
        TheShyOne(me);
        SendThePulse(me);
        FindTheFifthVan(me);
        ReadTheSign(me);
        HearTheKitchen(me);
        GoIntoTheLighthouse(me);
        GoToTheGrid(me);
    }

    [Fact]
    public void A_player_who_goes_straight_to_the_tower_hears_of_the_lamp_that_was_left_out()
    {
        using var me = Begin("cn", story: "hunt-straight", from: 1);
        Read(me, letters[1], "10633");
        Type(me, "Clocktower-9");
        // One van in the plan has a Spared text, and Single fails if that changes. The text shows
        // when the tower is opened while the harbour's lamp is still lit.
        me.Robot.See(HuntState.Plan.Vans.Single(van => van.Spared != "").Spared, 8);
        me.Look("spared").Click(me.Robot.See("btngoon", 20)).Wait(0.5).TurnPipes();
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan03"]).LeaveLamp();
        Read(me, letters[2]);
        // The harbour can still be put out in the next stage.
        Type(me, "Harbour-22");
        me.Robot.See("^hunt_won", 5);
        me.Look("safe");
    }

    /// <summary>The wrong name can be typed over after the player has looked something up.</summary>
    [Fact]
    public void A_wrong_name_is_told_what_is_wrong_with_it()
    {
        using var me = Begin(story: "hunt-names");
        Read(me, letters[0]);
        // There are three kinds of answer. The harbour belongs to a later letter, so it is too
        // early for it even when misspelled (Harbuor, Harbur). Small slips in the name that is
        // due, like a missing s or two swapped letters, are nearly right. A wrong number or a
        // bigger slip, like Gasworks-8 or Gasgasworks-7, is plainly refused.
        foreach (var (typed, why) in new[] { ("Thomas Conway", "^zhadan_label38"), ("Harbour-22", "^hunt_early"), ("Harbor-22", "^hunt_early"), ("Harbuor-22", "^hunt_early"), ("Harbur-22", "^hunt_early"), ("gasworks 7", "^hunt_nearly"), ("Gaswork-7", "^hunt_nearly"), ("Gaswokrs-7", "^hunt_nearly"), ("Gasgasworks-7", "^zhadan_label38"), ("Gasworks-8", "^zhadan_label38"), ("Harbour-9", "^zhadan_label38") })
        {
            Type(me, typed);
            Assert.Equal(typed, Field(me).Text);
            me.Robot.See(why, 5);
            // Opens and closes the browser between two names. The next Type must still replace the
            // refused one.
            me.Look("refused").Click("tool2").Wait(1).Click(Home.newbrowserDialog!.Object.Find("btn_close")!).Wait(0.5);
        }
    }

    [Fact]
    public void New_notes_stay_open_and_in_their_place_while_the_clock_runs()
    {
        using var me = Begin(story: "hunt-notes");
        Read(me, letters[0]);
        Home.Evidence.AddNewItems(["10621", "10622"]);
        me.Robot.Wait(2);
        var note = Home.Evidence.noteitemlist["10622"].Object;
        // Measured after two seconds, when the note should have come to rest, and compared ten
        // seconds later.
        var place = note.ScreenRect;
        me.Robot.Wait(10);
        Assert.Equal((true, place), (note.ActiveInTree, note.ScreenRect));
    }

    [Fact]
    public void A_player_who_has_only_seen_the_drivers_photo_is_told_where_it_is()
    {
        using var me = Begin(story: "hunt-photo", from: 3);
        Read(me, letters[3]);
        Clue.Give(["10635"], false);
        // The photo counts as seen but isn't owned, which gives the first hint. Owning it below
        // moves the map on to the second.
        playerdata.seen.Add("10634");
        me.Robot.Wait(3).See("^hunt_fifth");
        me.Look("hint");
        Clue.Give(["10634"], false);
        me.Robot.Wait(3).See("^hunt_face");
    }

    /// <summary>The lighthouse is still mentioned beside the last van, and doesn't count as a lamp.</summary>
    [Fact]
    public void What_is_left_stands_below_the_map()
    {
        using var me = Begin(story: "hunt-left-open", from: 3, porter: true);
        // Hints about the lighthouse, in the order in which they are due: [0] shows with 10635
        // found, [1] after 10630, and [2] after the room has been left.
        var beside = HuntState.Plan.Stages[3].HiddenHints.Select(hint => hint.Text).ToArray();
        Read(me, letters[3]);
        Assert.Null(me.Robot.Find("^hunt_fifth"));
        Clue.Give(["10635"], false);
        me.Robot.Wait(3).See("^hunt_fifth");
        me.Robot.See(beside[0]);
        me.Look("kitchen");
        Clue.Give(["10630"], false);
        me.Robot.Wait(3).See(beside[1]);
        Home.Evidence.Hide();
        me.Robot.Wait(0.5);
        Type(me, "Lighthouse-0");
        me.Robot.Until(() => Home.isshowvideo, 5, "she at the door").Wait(1);
        me.Look("answers");
        Assert.Contains(I18N.Say("^hunt_answers", "Lighthouse-0"), me.Robot.Words);
        me.Robot.HearCall().RunSparks(LampServerPlayer.Orders["zhadan02"]).See("^servers_door", 5);
        me.Look("room").Until(() => Home.isshowvideo, 15, "his call").HearCall().LeaveLamp();
        me.Robot.Wait(1).See(beside[2]);
        // Leaving the lighthouse changes the second hint, but the main one still asks for the last
        // van.
        me.Robot.See("^hunt_fifth");
        me.Look("shut").Click("tool6").Wait(1);
        me.Look("shut-narrow");
    }

    /// <summary>The evidence box takes the most room from the hints, and small screens enlarge small text.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    [InlineData("en", 1440, 1080)]
    [InlineData("en", 1280, 720)]
    public void Beside_an_open_evidence_box_both_hints_can_be_read(string language, int width, int height)
    {
        using var me = Begin(language, width, height, story: "hunt-two-hints", from: 3);
        Read(me, letters[3]);
        Home.Evidence.Show();
        var last = HuntState.Plan.Stages[3];
        // Takes the longest text in the chosen language for each of the two places, whether or not
        // the story would show both together.
        var (hint, secondHint) = (Longest(last.Hints.Select(hint => hint.Text)), Longest(last.HiddenHints.Select(hint => hint.Text)));
        me.Robot.Find<ZhadanZimu>()!.ShowHint(hint, secondHint);
        me.Robot.Wait(1);
        me.Look("both");

        static string Longest(IEnumerable<string> texts) => texts.MaxBy(text => I18N.Say(text).Length)!;
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    [InlineData("tc")]
    public void The_clock_has_room_for_its_whole_message(string language)
    {
        using var robot = Desk.Open("110005", language);
        var clock = new ZhadanInvoke();
        Home.Object.Add(clock);
        clock.ShowSafe();
        var message = robot.See("^hunt_won").Get<Text>()!;
        Assert.Equal(message.Content, message.Layout.Plain);        // otherwise it is cut off by an ellipsis
    }

    /// <summary>A clue on screen counts as found, taken or not.</summary>
    [Fact]
    public void What_the_map_asks_for_is_still_to_be_done()
    {
        using var me = Begin(story: "hunt-hints", from: 1);
        // The hints follow the progress: the page of 10605 moves on from [0] to [1], the harbour's
        // lamp to [2], clue 10606 to [3] and its page to [4].
        var hints = HuntState.Plan.Stages[1].Hints.Select(hint => hint.Text).ToArray();
        me.Robot.See("^hunt_letter", 5);
        Read(me, letters[1], "10605");
        me.Robot.See(hints[0]);
        me.Search("10605", "20372");
        me.Robot.See(hints[1], 1);
        Type(me, "Harbour-22");
        me.Robot.LeaveLamp().See(hints[2], 1);
        Clue.Give(["10606"], false);
        me.Robot.See(hints[3], 3);
        me.Search("10606", "20373");
        me.Robot.See(hints[4], 1);
    }

    // --- lost --------------------------------------------------------------------------------------------------

    /// <summary>The player's progress in the hunt: clues, talks, calls, routes, letters, and the lamps that are out.</summary>
    static string Have() =>
        string.Join(' ', [.. playerdata.itemlist.Concat(playerdata.temporaryhopelist).Order(), "-", .. playerdata.camChatInfo.Keys, "-", .. playerdata.videotiplist.Order(),
        "-", .. playerdata.surveillanceRecord.Keys, "-", .. playerdata.boomList, "-", .. playerdata.OpenMail, "-", .. playerdata.OpenedMail]);

    /// <summary>
    /// One way to gain something in each stage, in the order of the letters. In stage 2 reading the
    /// letter is enough.
    /// </summary>
    static readonly Action<Detective>[] searches = [FirstLamp, TwoLamps, me => Read(me, letters[2]), FindTheFifthVan];

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_lost_lamp_costs_one_letter_s_part_and_leaves_nothing_behind(int stage)
    {
        using var me = Begin(story: "hunt" + stage, from: stage);
        Expect(me, letters[stage]);
        var before = Have();
        searches[stage](me);
        Assert.NotEqual(before, Have());

        Map.LampClock.TimeLeft.SetTime(1);
        me.Robot.Until(() => Home.isshowvideo, 5, "the dark").Wait(1);
        me.Look("dark").HearCall().See("readgame", 15);
        me.Robot.Wait(1);
        me.Look("over");
        // The finds are already taken back while "readgame" is on offer, before it is clicked.
        Assert.Equal(before, Have());
        me.Robot.Click("readgame").Wait(1);
        // The same search has to work a second time, so nothing that the lost try touched may stay
        // used up.
        searches[stage](me);
    }

    /// <summary>Time hasn't run out, so nothing is taken back.</summary>
    [Theory]
    [InlineData(300, 300)]
    [InlineData(4, 100)]
    public void A_player_who_leaves_in_the_middle_goes_on_there(int left, int next)
    {
        using var me = Begin(story: "hunt-left" + left, from: 1);
        Read(me, letters[1], "10605");
        me.Search("10605", "20372");
        me.Take("10624", "10623");
        Type(me, "Harbour-22");
        me.Robot.LeaveLamp();
        // Sets one second more than wanted, so that the next tick writes exactly the wanted number
        // into boomLastTime.
        Map.LampClock.TimeLeft.SetTime(left + 1);
        me.Robot.Until(() => playerdata.boomLastTime == left, 3, "a tick").Press(Key.Escape).Wait(0.5);
        // Escape closes the frontmost window first.
        Assert.True(Home.newbrowserDialog is { isminimize: true } && me.Robot.Find<PausePanel>() is null);
        me.Robot.Press(Key.Escape).Wait(0.5).Click("^menu_main").Wait(0.5);
        me.Look("leaving");
        Assert.Contains(I18N.Say("^leave_hunt"), me.Robot.Words);
        me.Robot.Press(Key.Escape).Press(Key.Escape).Wait(0.5);
        var before = Have();

        gameManager.saveManager.SavePlayerData();       // as the menu does
        me.Restart();
        me.Robot.Until(() => Map is { LampClock.IsArmed: true }, 5, "its clock");
        me.Robot.Wait(1);
        me.Look("back");
        Assert.Equal(before, Have());
        Assert.Equal("10624", Map.Object.GetBelow<ZhadanPos>().Single().Point.Clue);
        // On return 300 seconds are kept, while 4 are raised to 100. The range allows 10 seconds
        // for the restart: 290 to 300, or 90 to 100.
        Assert.InRange(Map.LampClock.TimeLeft.SecondsLeft, next - 10, next);
        Type(me, "Harbour-22");
        me.Robot.See("^hunt_won", 5);       // no call is needed

        // The last lamp is out, and the player quits before leaving the room behind it.
        me.Robot.Wait(1).Press(Key.Escape).Wait(0.5).Press(Key.Escape).Wait(0.5);
        // Changes the state without any puzzle or way out, so the next letter has to come from the
        // restart.
        HuntState.PutOutLamp("3300009");
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        Expect(me, letters[2]);
    }

    /// <summary>The last spark is still moving when the clock ends.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_last_spark_decides_when_the_time_is_up(bool arrives)
    {
        using var me = Begin(story: "hunt-spark" + arrives);
        Read(me, letters[0]);
        Type(me, "Gasworks-7");
        var order = LampServerPlayer.Orders["zhadan01"];
        // The last spark is sent but not waited for, so it is still on its way when the clock is
        // set to 0.
        me.Robot.RunSparks(order[..^1]).Click(me.Robot.See<ZhadanDialog>().wires[order[^1]].Spark.Object);
        Map.LampClock.TimeLeft.SetTime(0);
        me.Robot.Until(() => !Map.LampClock.TimeLeft.IsRunning, 2, "the end of the clock");
        // The clock has stopped, yet the puzzle is undecided. If the spark arrives the stage is
        // won; Fail, called by hand below, loses it.
        Assert.False(me.Robot.See<ZhadanDialog>().IsOver);
        if (arrives)
        {
            me.Robot.LeaveLamp();
            Expect(me, letters[1]);
            return;
        }
        me.Robot.See<ZhadanDialog>().Fail();
        me.Robot.Until(() => Home.isshowvideo, 2, "the dark");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_map_says_once_that_a_letter_waits(int stage)
    {
        using var me = Begin(story: "hunt-letter" + stage, from: stage);
        Expect(me, letters[stage]);
        me.Robot.Wait(1);
        me.Look("letter");
        var words = I18N.Say("^hunt_letter");
        // Single fails when the words are missing, and also when they stand in two places. Upper
        // and lower case count as the same.
        Assert.Single(me.Robot.OnScreen, o => o.Get<Text>()?.Content.Contains(words, StringComparison.OrdinalIgnoreCase) == true);
    }

    [Fact]
    public void After_a_lost_try_the_map_speaks_of_no_next_van()
    {
        using var me = Begin(story: "hunt-next");
        Read(me, letters[0]);
        Type(me, "Gasworks-7");
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan01"]).LeaveLamp().See("^hunt_next", 10);
        me.Look("next");
        Read(me, letters[1]);
        Map.LampClock.TimeLeft.SetTime(0);
        me.Robot.Until(() => Home.isshowvideo, 5, "the dark").HearCall().Click(me.Robot.See("readgame", 15)).Wait(0.5);
        // Checked right after the new try begins, and once more after a restart, because the text
        // could also come back from the save.
        SeeNoNext();
        me.Look("again");
        me.Restart();
        SeeNoNext();

        void SeeNoNext()
        {
            Expect(me, letters[1]);
            Assert.Null(me.Robot.Wait(1).Find("^hunt_next"));
            // With 0 seconds to wait, the hint about the letter has to be there already.
            me.Robot.See("^hunt_letter", 0);
        }
    }

    /// <summary>
    /// One run through the story in small steps, each going on from what the restart after the last
    /// one left. The second step takes no clue, so the third searches 10602 again and takes it
    /// then.
    /// </summary>
    static readonly Action<Detective>[] finds =
    [
        me => Read(me, letters[0], "10602"),
        me => me.Search("10602", "20370"),      // and takes no clue there
        me => { me.Search("10602", "20370"); me.Take("10620"); },
        me => { me.Search("10620", "20371"); me.Take("10622", "10621", "10586"); },
        GoBehindTheFirstLamp,
        me => Read(me, letters[1], "10605", "10633"),
        me => { me.Search("10605", "20372"); me.Take("10624", "10623"); },
        me => { me.PutOnDisguise(); me.AnswerChat(); me.Take("10606", "10626"); },
        me => { me.Search("10606", "20373"); me.Take("10627", "10628", "10634"); },
        me => { Type(me, "Harbour-22"); me.Robot.LeaveLamp(); },
        me =>
        {
            Type(me, "Clocktower-9");
            me.Robot.Click(me.Robot.See("btngoon", 20)).Wait(0.5).TurnPipes();
            me.Robot.RunSparks(LampServerPlayer.Orders["zhadan03"]).LeaveLamp();
        },
        me => Read(me, letters[2]),
        me => { TheShyOne(me); SendThePulse(me); },
        FindTheFifthVan,
        ReadTheSign,
        HearTheKitchen,
        GoIntoTheLighthouse,
    ];

    /// <summary>Clues, lamps and the text below the map are the same after a restart.</summary>
    [Fact]
    public void A_player_who_leaves_after_every_find_has_lost_nothing()
    {
        using var me = Begin(story: "hunt-finds", porter: true);
        foreach (var find in finds)
        {
            find(me);
            me.Robot.Wait(6);
            // Taken after 6 seconds of rest and before the save, so the same texts and seconds can
            // be expected after the restart.
            var (before, left) = (Said(me), playerdata.boomLastTime);
            gameManager.saveManager.SavePlayerData();       // as the menu does
            me.Restart();
            me.Robot.Wait(3);
            Assert.Equal(before, Said(me));
            // The clock may lose up to 12 seconds, and a low one may be raised: 250 left allows
            // 238 to 250, and 40 left allows 28 to 100.
            if (Map.LampClock.IsArmed) Assert.InRange(Map.LampClock.TimeLeft.SecondsLeft, left - 12, MathF.Max(100, left));
        }
        GoToTheGrid(me);
    }

    /// <summary>
    /// Adds the texts around the input line to Have(), so a changed hint shows up as well as a lost
    /// clue.
    /// </summary>
    static string Said(Detective me) =>
        $"{Have()} - {string.Join(' ', me.Robot.See("line").Parent!.GetBelow<Text>().Select(text => text.Content))}";

    [Fact]
    public void A_player_who_leaves_with_only_the_last_van_on_the_road_is_still_sent_after_its_driver()
    {
        using var me = Begin(story: "hunt-fifth", from: 3, porter: true);
        Read(me, letters[3]);
        GoIntoTheLighthouse(me);
        Clue.Give(["10634"], false);        // the picture that shows him
        me.Robot.Wait(3).See("^hunt_face");
        me.Restart();
        me.Robot.Until(() => Map is { LampClock.IsArmed: true }, 5, "its clock");
        me.Robot.Wait(1).See("^hunt_face");
        // The note has to offer the tracking tool again after the restart.
        Assert.NotNull(me.Robot.ShowNote("10634").Object.Find("note-tool13"));
        me.Look("back");
    }

    [Fact]
    public void A_call_has_the_keys_and_a_server_opens_once()
    {
        using var me = Begin(story: "hunt-keys", from: 3, porter: true);
        Read(me, letters[3]);
        me.Robot.Click("line").Type("Lighthouse-0").Press(Key.Enter).Until(() => Home.isshowvideo, 5, "she at the door").Wait(1);
        // Typed during her call, which has the keys then. If they reached the line, the name would
        // be sent a second time.
        me.Robot.Type("Lighthouse-0").Press(Key.Enter);
        me.Robot.HearCall().See<ZhadanDialog>(10);
        Assert.Single(Windows.All, window => window.Get<ZhadanInvade>() is not null);
    }

    [Fact]
    public void The_name_that_is_finished_when_it_goes_dark_opens_nothing()
    {
        using var me = Begin(story: "hunt-too-late");
        Read(me, letters[0]);
        // The name is complete but not sent. Enter comes during the dark call, and must not open
        // the login.
        me.Robot.Click("line").Type("Gasworks-7");
        Map.LampClock.TimeLeft.SetTime(1);
        me.Robot.Until(() => Home.isshowvideo, 5, "the dark").Press(Key.Enter).HearCall();
        Assert.Null(me.Robot.Find<NewZhadanLogin>());
    }

    /// <summary>A phone call fills the desktop, and would cover her call.</summary>
    [Fact]
    public void A_phone_call_is_cut_off_when_the_time_runs_out()
    {
        using var me = Begin(story: "hunt-talk", from: 1);
        Read(me, letters[1], "10605", "10633");
        me.Search("10605", "20372");
        me.Take("10624", "10623");
        me.PutOnDisguise();
        // One answer leaves the talk unfinished, so it is still open when the time runs out.
        me.AnswerChat(answers: 1);
        Map.LampClock.TimeLeft.SetTime(1);
        me.Robot.Until(() => Home.isshowvideo, 5, "the dark").Wait(2);
        me.Look("dark");
        Assert.Null(Home.weizhuangDialog);
        me.Robot.HearCall().See("readgame", 15);
    }

    /// <summary>The old letter is about to be replaced, and mustn't be opened while it disappears.</summary>
    [Fact]
    public void Opening_the_letters_right_after_a_restart_shows_the_one_that_is_due()
    {
        using var me = Begin(story: "hunt-quick");
        Read(me, letters[0]);
        me.Robot.Stage.Load("homego");
        me.Robot.SkipTitleCard().Wait(0.4).ClickAt(Robot.Middle(me.Robot.See("tool8"))).Wait(0.9);
        // If the old letter is still listed, its place is clicked. That must not spoil the reading
        // that follows, which has to arm the clock.
        if (me.Robot.Find(Title(letters[0])) is { } old) me.Robot.ClickAt(Robot.Middle(old));
        Read(me, letters[0]);
        Assert.True(Map.LampClock.IsArmed);
    }

    [Fact]
    public void Lamps_that_a_damaged_save_has_lost_are_where_the_letters_say()
    {
        using var me = Begin(story: "hunt-damaged", from: 1);
        Expect(me, letters[1]);
        // Empties the saved list of lamps. At the end it is filled again: "0" for the lamp that
        // was put out before, and four numbers for the others.
        playerdata.boomList = [];
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        Read(me, letters[1]);
        Assert.Equal(["0", "3300008", "3300009", "3300010", "3300011"], playerdata.boomList);
    }

    [Fact]
    public void A_driver_who_may_go_on_talking_falls_silent()
    {
        using var me = Begin(story: "hunt-shy", from: 2);
        playerdata.boomLastTime = 250;
        TheShyOne(me, answer: 1);
        // Read as soon as the answer is given. He falls silent a little later, and the next try
        // starts with the same seconds, unlike one that was lost by time.
        var left = playerdata.boomLastTime;
        me.Robot.Until(() => Home.isshowvideo, 8, "the dark").HearCall().Click(me.Robot.See("readgame", 15)).Wait(1);
        Assert.InRange(left, 200, 250);
        Assert.Equal(left, playerdata.boomLastTime);

        // The question was asked before, so one click leads to the answers, also after a restart.
        AskAboutTheShyOne(me);
        me.Robot.Wait(3);
        me.Look("asked-before").Click("^call_known").See("reply1", 1);
        gameManager.saveManager.SavePlayerData();
        // Goes through the title screen this time. The short way past the known question has to
        // work from there too.
        me.StartWith(me.Robot.Home);
        me.Robot.ContinueFromTitle().Until(() => Home.isshowvideo, 15, "the question, once more").Wait(1).Click("^call_known").See("reply1", 1);
        me.Robot.HearCall();
        SendThePulse(me);
        Read(me, letters[3]);
    }

    [Theory]
    [InlineData(45, 45)]
    [InlineData(29, 100)]
    [InlineData(0, 100)]        // time had run out
    public void The_letter_of_the_shy_one_carries_on_the_seconds_left(int left, int next)
    {
        using var me = Begin(story: "hunt-seconds" + left, from: 2);
        playerdata.boomLastTime = left;
        // With 0 saved, the stage is also lost by the clock once, to see that the screen in
        // between names the 100 seconds.
        if (left == 0)
        {
            Read(me, letters[2]);
            Map.LampClock.TimeLeft.SetTime(1);
            var again = me.Robot.Until(() => Home.isshowvideo, 5, "the dark").HearCall().See("readgame", 15);
            me.Robot.See(I18N.Say("^hunt_over_clock", "100"));
            me.Robot.Click(again).Wait(1);
        }
        Read(me, letters[2]);
        // 45 seconds are carried on, while 29 and 0 become 100. The lower bound leaves 10 seconds
        // for reading.
        Assert.InRange(Map.LampClock.TimeLeft.SecondsLeft, next - 10, next);
    }

    /// <summary>Van 4 is won however late, and the letter after it brings no time of its own.</summary>
    [Theory]
    [InlineData(90, 90)]
    [InlineData(3, 100)]
    public void A_player_who_puts_out_a_lamp_in_the_last_seconds_has_time_for_the_shy_one(int left, int next)
    {
        using var me = Begin(story: "hunt-last-seconds" + left, from: 1);
        Read(me, letters[1]);
        Type(me, "Clocktower-9");
        var order = LampServerPlayer.Orders["zhadan03"];
        me.Robot.Click(me.Robot.See("btngoon", 20)).Wait(0.5).TurnPipes();
        // The last spark is held back until the clock has come down to the wanted second, so the
        // lamp goes out with about that much time left.
        me.Robot.RunSparks(order[..^1]);
        Map.LampClock.TimeLeft.SetTime(left + 1);
        me.Robot.Until(() => playerdata.boomLastTime == left, 3, "a tick").Click(me.Robot.See<ZhadanDialog>().wires[order[^1]].Spark.Object).LeaveLamp();
        // 90 gives 85 to 90, and 3 gives 95 to 100: too little time is raised as soon as the lamp
        // is out.
        Assert.InRange(Map.LampClock.TimeLeft.SecondsLeft, next - 5, next);
        me.Look("time");
        TheShyOne(me);
        SendThePulse(me);
    }

    [Fact]
    public void What_was_said_below_the_map_is_not_repeated_on_the_next_map()
    {
        using var robot = Desk.Open("110005");
        // Builds a new object on each call, so two different texts show that what was said is
        // remembered outside it.
        string Help() => new ZhadanZimu(() => 1).TakeHelp();
        Assert.NotEqual(Help(), Help());
    }

    /// <summary>The player has found a picture of the fifth driver early.</summary>
    [Fact]
    public void A_player_who_leaves_before_the_last_letter_is_read_keeps_what_was_found()
    {
        using var me = Begin(story: "hunt-between", from: 3);
        Expect(me, letters[3]);
        Clue.Give(["10634"], false);
        me.Robot.Wait(3);
        // The letter has come but isn't read, so there is no try to lose, and the restart must
        // keep the early find.
        var before = Have();
        me.Restart();
        Expect(me, letters[3]);
        Assert.Equal(before, Have());
    }

    /// <summary>The clue that she would ask about is taken back.</summary>
    [Fact]
    public void A_player_who_takes_the_clue_in_the_last_second_is_not_asked_before_the_letter_has_come_again()
    {
        using var me = Begin(story: "hunt-late", from: 2);
        Read(me, letters[2]);
        Map.LampClock.TimeLeft.SetTime(1);
        me.Robot.Until(() => Home.isshowvideo, 5, "the dark");
        // Given while the dark call is up. The loss takes the clue back, so no question may come
        // in the 5 seconds after the new try begins.
        Clue.Give(["10607"], true);
        me.Robot.HearCall().Click(me.Robot.See("readgame", 15)).Wait(5);
        Assert.False(Home.isshowvideo);
        TheShyOne(me);
        SendThePulse(me);
    }

    [Fact]
    public void Without_a_key_she_stays_outside_and_the_last_minute_begins_again_as_often_as_it_is_lost()
    {
        using var me = Begin(story: "hunt-minute", from: 3);
        Read(me, letters[3]);
        Type(me, "Lighthouse-0");
        // Her call leads to the last lamp.
        me.Robot.Until(() => Home.isshowvideo, 5, "she at the door").HearCall().RunSparks(LampServerPlayer.Orders["zhadan04"]);
        HearOfTheMinute(me);
        // Waits past the whole minute without touching the pipes, so that it is lost once.
        me.Robot.Wait(61).Until(() => Home.isshowvideo, 5, "the dark").Wait(2.5);
        me.Look("dark").HearCall().See("readgame", 15);
        me.Robot.Wait(1);
        // The call is known by now, so one click skips it, and the pipes must be there within 2
        // seconds.
        me.Look("over").Click("readgame").Until(() => Home.isshowvideo, 20, "the last minute").Wait(1).Click("^call_known").See<ZhadanInvade1>(2);
        Read(me, letters[3]);       // read again: the lamps stay out
        // Reading the letter again must not set the hunt back to the search for the lamps.
        Assert.True(HuntState.IsLastMinute);
        me.Restart();          // the call about the last minute comes again
        TurnThePipes(me);
    }
}
