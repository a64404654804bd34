/*
 * Checks the hints that tell a stuck player what to do next. Had gives what the player owns now
 * and Answers the hint for each open question and missing clue; both are built anew at each
 * reading, so a value kept from before a step can be compared with one read after it. One test
 * learns from a normal play which step brings which id, then finishes the case by the hints alone.
 * The others open the desk in a prepared state, take a clue away, ask for it and follow the hint
 * to its page or letter.
 */
using Data;
using Engine;
using Xunit.Abstractions;

namespace Game.Tests;

/// <summary>Asking what is missing gives a true answer that leads on.</summary>
public sealed class AdviceTests(ITestOutputHelper output)
{
    /// <summary>
    /// The steps of each case in their intended order, shared with the walkthroughs. The range for
    /// the last case ends before FindTheBaker, which isn't played here.
    /// </summary>
    static readonly Dictionary<string, Action<Detective>[]> nights = new()
    {
        ["110001"] = NineOClockTests.Night,
        ["110002"] = QuietRoomTests.Night,
        ["110003"] = QuietHoursTests.Night,
        ["110004"] = PublicCalmTests.Night,
        // The hunt has hints of its own.
        ["110005"] = LampNightTests.Night[..Array.IndexOf(LampNightTests.Night, LampNightTests.FindTheBaker)],
    };

    /// <summary>Steps that no other step depends on.</summary>
    static readonly string[] needless = ["AskTheTattooist", "PeekAtBoards", "AskHisClass", "ReadAboutTheSwitch", "RingReception", "RingThePorter", "VisitPublicCalm", "FindNothingOfNextWeek"];

    /// <summary>
    /// False until the desk exists and the task has begun. Had and Answers read the desk, so they
    /// return nothing before that.
    /// </summary>
    static bool IsOnDesk => gameManager.homeScene is not null && playerdata.isstarttask;

    /// <summary>Everything that the player has and could have asked for.</summary>
    static HashSet<string> Had => !IsOnDesk ? [] :
    [
        .. playerdata.itemlist, .. playerdata.videotiplist, .. playerdata.reasoninglist, .. playerdata.phoneCall,
        .. playerdata.Mailbox(HomeScene.OwnMailbox)!.Where(letter => letter.Value == 1).Select(letter => letter.Key),
        .. Home.goalDialog.goalitemlist.Values.Where(row => row.IsComplete).Select(row => row.goalid),
    ];

    /// <summary>The hint for each open question, and for each clue that a board lacks.</summary>
    static Dictionary<string, Advice?> Answers => !IsOnDesk ? [] : new(
    [
        .. Home.goalDialog.Unanswered.Select(row => KeyValuePair.Create(row.goalid, row.Advice)),
        .. Home.goalDialog.Unanswered.Where(row => row.NeedsBoard).SelectMany(row => BoardPlayer.Read(Tables.Questions[row.goalid].renwu[1..]).Clues)
            .Where(piece => !Clue.IsOwned(piece.Clue)).Select(piece => KeyValuePair.Create(piece.Clue, Advice.For([piece.Clue]))),
    ]);

    /// <summary>
    /// Plays the case once as intended, and checks that a hint names each step before
    /// it is done. Then plays it in another order, by following the hints alone.
    /// </summary>
    [Theory]
    [InlineData("110001", "cn")]
    [InlineData("110002", "en")]
    [InlineData("110003", "cn")]
    [InlineData("110004", "en")]
    [InlineData("110005", "cn")]
    public void Asking_leads_through(string chapter, string language)
    {
        var steps = new Dictionary<string, Action<Detective>>();        // by what they bring
        var night = nights[chapter];
        var wrong = new List<string>();
        // The first play is over and disposed of before the second begins.
        using (var me = new Detective(language, chapter, "asks"))
            foreach (var step in night)
            {
                // Read before the step is played, because afterwards the questions it answers are
                // gone and its finds are already owned.
                var (answers, had) = (Answers, Had);
                me.Play([step]);
                // Whatever is owned now and wasn't before came from this step. TryAdd keeps the
                // first step that brought an id.
                foreach (var found in Had.Except(had)) steps.TryAdd(found, step);
                wrong.AddRange(answers.Where(answer => answer.Value is null).Select(answer => $"before {step.Method.Name} nobody knows what to do about {answer.Key}"));
                // At least one hint given before the step must name a result that this step
                // brings. The step's finds were entered just above, so they can be looked up here.
                // Steps listed as needless are passed over, and so are moments without open
                // questions or without a desk.
                if (answers.Count > 0 && !needless.Contains(step.Method.Name) && IsOnDesk && !answers.Values.Any(told => told?.Results.Any(id => steps.GetValueOrDefault(id) == step) == true))
                    wrong.Add($"before {step.Method.Name} nobody is told to do that, but: {string.Join(" | ", answers.Values.Distinct())}");
            }
        // The faults are collected, so one run reports them all.
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        using var led = new Detective(language, chapter, "led") { IsResuming = true };
        // The first step has to be played as it is: without a desk there are no answers, and the
        // loop would end at once.
        led.Play([night[0]]);
        // Ends when no question is open. The bound of 60 stops hints that would otherwise go round
        // in circles, and the check after the loop then fails.
        for (var i = 0; i < 60 && Answers is { Count: > 0 } answers; i++)
        {
            // Following the last open question, not the first, leads through the case in another
            // order than the first play.
            var (asked, told) = answers.Last();
            var step = told!.Results.Select(steps.GetValueOrDefault).FirstOrDefault(step => step is not null);
            // The hint must lead to a known step and to something not yet owned; otherwise
            // following it would bring nothing new.
            Assert.True(step is not null && told.Results.Any(id => !Had.Contains(id)), $"Asked for {asked}, \"{told}\" leads nowhere");
            // Wraps the error, so that the report also names the question and the hint that led
            // here.
            try { led.Play([step!]); }
            catch (Exception error) { throw new Xunit.Sdk.XunitException($"Asked for {asked}, one is told \"{told}\", and can't do it ({step!.Method.Name}):\n{error}"); }
        }
        Assert.Empty(Answers);
    }

    /// <summary>
    /// Follows every hint of the story to its clue. Prints a table with the seconds from "Take me there" to the highlight.
    /// </summary>
    [Theory]
    [InlineData("110001", "en")]
    [InlineData("110001", "cn")]
    [InlineData("110002", "en")]
    [InlineData("110002", "cn")]
    [InlineData("110003", "en")]
    [InlineData("110003", "cn")]
    [InlineData("110004", "en", "10369")]     // comes with another clue
    [InlineData("110004", "cn", "10369")]
    [InlineData("110005", "en", "10456")]     // is said in a call
    [InlineData("110005", "cn", "10456")]
    public void Every_hint_leads_to_its_clue_and_highlights_it_after_reading(string chapter, string language, params string[] given)
    {
        // Seconds from arriving to the highlight: the player gets time to read, but isn't left
        // searching.
        const int soonest = 2, latest = 35;
        using var robot = Desk.Open(chapter, language, player =>
        {
            player.isstarttask = player.getMask = true;
            // The player starts with every clue of the case. Each one can then be taken away by
            // itself, and nothing else is missing.
            player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Select(row => row.ID.ToString())];
            (player.videotiplist, player.due) = ([.. Desk.CallsOf(chapter)], []);
            // Signed in and with everything opened, the player meets no password on the way to a
            // clue.
            foreach (var account in Tables.Accounts.Values.Where(account => account.type == 2))
                player.loginedMail[account.user] = account.password;
            player.opened = [.. Tables.Accounts.Keys, .. WindowFile.ReadAll<Drive>(Resources.Root).Select(drive => drive.Content.Title)];
        }).Wait(4);
        foreach (var mail in Tables.Letters.Keys)
        {
            // Letters that belong to no other mailbox go to the player's own.
            var mailbox = BrowserMail.MailboxOf(mail) ?? HomeScene.OwnMailbox;
            gameManager.player.AddMail(mailbox, mail, 1);
            playerdata.Mailbox(mailbox)![mail] = 1;      // also letters that come by themselves
        }

        var wrong = new List<string>();
        foreach (var clue in gameManager.dataManager.GetAllItems(chapter).Where(clue => !Clue.IsOfLiveRoom(clue)).Select(row => row.ID.ToString()).Except([.. FindIds(RowName.Backstage), .. given]).ToArray())
        {
            // Only a clue that is missing gets a hint. It is put back at the end of the round, so
            // the next one starts from the full list again.
            playerdata.itemlist.Remove(clue);
            playerdata.seen.Add(clue);
            Ask(clue);
            // Hints that lead to something other than a page or a letter aren't timed.
            if (Advice.For([clue]) is { } told && EnumText.Parse<Place>(told.At) is (Place.Page or Place.Mail, _))
            {
                // Asks the hint anew at each call, since its words change once the clue is
                // highlighted.
                bool SaysHere() => told.ToString().Contains(I18N.Say("^goal_here"));
                // The clue is in a recording.
                for (var time = 0; time < 60 && Clue.FindMark([clue]) is null; time++) robot.Wait(1);
                var seconds = 0;
                // If no highlight comes, the count ends at 36, one above the latest time allowed,
                // and is reported below.
                for (; seconds <= latest && !Clue.IsHighlighted(clue); seconds++)
                {
                    if (SaysHere()) wrong.Add($"{clue} is called here before it is highlighted");
                    robot.Wait(1);
                }
                output.WriteLine($"{chapter} {language} {clue} {seconds} s");
                if (seconds is < soonest or > latest) wrong.Add($"{clue} is highlighted after {seconds} s: {told}");
                if (!SaysHere()) wrong.Add($"{clue} is highlighted, but the hint says: {told}");
                // Asking a second time has to scroll to the clue, which is then checked by a hit
                // on the screen.
                Ask(clue);
                robot.Wait(2);
                if (!IsInView(robot, clue)) wrong.Add($"{clue} isn't in view after asking again: {told}");
            }
            gameManager.reasoningManager!.open?.Leave();
            // Copied to an array first, so that closing windows can't disturb the list being
            // walked. The next clue starts from an empty desk.
            foreach (var window in Windows.All.Select(window => window.Get<CustomDialog>()).OfType<CustomDialog>().ToArray())
                window.Close();
            robot.Wait(1.5);
            playerdata.itemlist.Add(clue);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        // Shows the hint as the notebook would and presses its way there, if it has one. The note
        // is removed at once, so it covers nothing.
        void Ask(string clue)
        {
            var note = new AdviceNote();
            Home.Object.Add(note);
            note.Show(Advice.For([clue]));
            if (robot.Find("hint_go") is { } way) way.Get<Button>()!.Press();
            note.Object.Destroy();
        }
    }

    /// <summary>A letter comes a few seconds after its cause, and no hint names it before.</summary>
    [Theory]
    [InlineData("110003", "10243", "10219", "1500048")]
    [InlineData("110004", "10341", "1500062", "1500062")]
    [InlineData("110004", "10348", "10343", "1500063")]
    public void No_hint_leads_to_a_letter_that_is_still_on_its_way(string chapter, string brings, string asked, string letter)
    {
        using var robot = Desk.Open(chapter, "en", player =>
        {
            player.isstarttask = player.getMask = true;
            // Both the item that causes the letter and the one asked for are missing. In the
            // second case the letter itself is asked for, so its id appears twice.
            player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Select(row => row.ID.ToString()).Where(id => id != brings && id != asked)];
            (player.videotiplist, player.due) = ([.. Desk.CallsOf(chapter)], []);
        }).Wait(4);
        Home.notebook.AddNewItem(brings);
        robot.Wait(0.5);
        // Half a second after the cause the letter is still on its way: the hint says that
        // something is coming, and has no place to open.
        Assert.Equal((I18N.Say("^goal_coming"), null), (Advice.For([asked])!.ToString(), Advice.For([asked])!.OpenPlace));
        robot.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(letter), 9, "the letter").Wait(1);
        // Now that the letter has arrived, the same question leads to it, and the mail program
        // shows its title.
        Advice.For([asked])!.OpenPlace!();
        robot.Until(() => Home.browserMail is { IsReading: true }, 4, "it opens").See(I18N.Say(Tables.Letters[letter].title));
    }

    [Fact]
    public void A_player_who_has_reset_a_password_is_told_where_the_new_one_is()
    {
        using var robot = Desk.Open("110001", state: player =>
        {
            player.isstarttask = player.getMask = true;
            player.itemlist = ["10001", "10005", "10009", "10010"];
        }).Wait(2);
        // The same clue is asked for twice. Before the mail comes, the hint names the link for a
        // forgotten password; afterwards it names the mail.
        Assert.Contains(I18N.Say("^toothbook_forgot"), Advice.For(["10014"])!.ToString());
        gameManager.player.SendMail("e.snyder@posthorn.nine", "1500001", 0, true);
        Assert.Contains(I18N.Say(Tables.Letters["1500001"].title), Advice.For(["10014"])!.ToString());
    }

    /// <summary>The open page stays open, though it was found by one name and is asked for by another.</summary>
    [Fact]
    public void A_player_who_is_taken_to_MeetAgain_finds_it_as_it_was_left()
    {
        using var robot = Desk.Open("110001", state: player =>
        {
            player.isstarttask = player.getMask = true;
            player.itemlist = ["10001", "10002", "10003"];
            (player.videotiplist, player.due) = ([.. Desk.CallsOf("110001")], []);
        }).Wait(4);
        Home.OpenPage("20112", asOwner: false);
        // The search brings up a post that the page wouldn't show if it were opened afresh, so
        // seeing it again later proves that the page was kept.
        robot.Wait(3).Click("searchBtn").Wait(2).See("Posted in February");
        robot.Click("tool8").Wait(1);
        Advice.For(["10007"])!.OpenPlace!();
        robot.Wait(5).Shot("advice-meetagain").See("Posted in February");
    }

    /// <summary>"Take me there" turns to the right page of a site and scrolls to the clue, however the site was left.</summary>
    [Theory]
    [InlineData("110001", "20115", "10027")]       // the last page of a brochure
    [InlineData("110001", "20112", "10007")]       // a post on MeetAgain
    [InlineData("110002", "20150", "10099")]       // a thread of a forum
    [InlineData("110002", "20150", "10096")]       // another section
    [InlineData("110003", "20224", "10229")]       // far below
    public void A_player_who_is_taken_there_sees_it(string chapter, string page, string clue)
    {
        using var robot = Desk.Open(chapter, "en", player =>
        {
            player.isstarttask = player.getMask = true;
            // Every clue but the one asked for.
            player.itemlist = [.. gameManager.dataManager.GetAllItems(chapter).Select(row => row.ID.ToString()).Where(id => id != clue)];
            (player.videotiplist, player.due) = ([.. Desk.CallsOf(chapter)], []);
        }).Wait(4);
        playerdata.seen.Add(clue);
        Home.OpenPage(page, asOwner: false);
        robot.Wait(4);
        // Leaves the site in a different state first, so the hint has to find its own way to the
        // right page.
        Home.newbrowserDialog!.Tabs[0].Select();
        Advice.For([clue])!.OpenPlace!();
        // Scrolling and loading take time, so the clue gets up to 8 s to come into view.
        robot.Until(() => IsInView(robot, clue), 8, clue).Shot("led-to-" + clue);
    }

    /// <summary>True if the clue can be pressed where it is now.</summary>
    static bool IsInView(Robot robot, string clue) =>
        Clue.FindMark([clue]) is { } mark && robot.Stage.Input.Hit(Robot.Middle(mark.Object.Children.FirstOrDefault() ?? mark.Object))?.IsIn(mark.Object) == true;
}
