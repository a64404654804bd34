/*
 * Plays the calls at the end of chapter 110005 and checks their lines, their order and what opens
 * after them. Most tests put the player data into a chosen state, open the desktop and let Listen
 * click through the calls while it collects the subtitles. BeAsked stops at Van's question, so
 * that a test can answer yes or no. The longer tests use a Detective, which quits during chosen
 * calls and records in Heard those that were heard. Heard grows until it is cleared, so its order
 * and its repetitions count.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>The calls of the last night, and where each leads.</summary>
public sealed class LastCallsTests
{
    /// <summary>
    /// Tom and Cody are used as contacts of the telephone, Riddles and Closing as calls that are
    /// entered in videotiplist.
    /// </summary>
    const string Tom = "3700011", Cody = "3700012", Riddles = "3700063", Closing = "3700083";

    static Robot Open(string language = "en", Action<PlayerData>? state = null) => Desk.Open("110005", language, player =>
    {
        player.isstarttask = player.getMask = true;
        player.videotiplist = ["3700082"];
        // Runs last, so a test can override the values set above.
        state?.Invoke(player);
    }).Wait(1);

    /// <summary>Hears the calls that follow, until no more come or the duel begins, and returns their lines.</summary>
    static List<string> Listen(Robot robot, string answer = "")
    {
        var said = new List<string>();
        // Counts the rounds without a call and starts again at zero whenever one is open, so it
        // gives up after about 20 × 0.4 = 8 seconds of silence. The wait stands in the loop's step
        // because continue would skip it in the body.
        for (var quiet = 0; quiet < 20 && Contest.Find<Duel>() is null; quiet++, robot.Wait(0.4))
        {
            if (robot.Find<VideoDialog>() is not { } call) continue;
            quiet = 0;
            // The same subtitle is met in several rounds, so a line is added only if it differs
            // from the last one. Two equal lines in a row would therefore count as one.
            if (call.Object.Find("subtitle")!.Get<Text>()!.Content is { Length: > 0 } words && said.LastOrDefault() != words)
                said.Add(words);
            // The wanted answer goes first. Where it isn't offered, the first reply is taken, so a
            // test names only the choice it cares about. Replies are clicked once they are fully
            // visible, and the click that continues a line is held back while ^badend_n is there.
            if (answer != "" && robot.Find(answer) is { Alpha: 1 } reply) robot.Click(reply);
            else if (robot.Find("reply0") is { Alpha: 1 } first) robot.Click(first);
            else if (robot.Find("^badend_n") is null) robot.ClickAt(new(960, 1040));
        }
        return said;
    }

    /// <summary>Hears Van on Tom's line up to its question.</summary>
    static void BeAsked(Robot robot)
    {
        // Triggers the cut directly, which spares playing the telephone call. The question is left
        // open for the caller to answer.
        Consequences.Trigger(StoryEvent.Cut, Tom);
        robot.Until(() => Home.isshowvideo, 2, "Van");
        while (robot.Find("^badend_n") is null)
        {
            if (robot.Find("reply0") is { Alpha: 1 } reply) robot.Click(reply);
            else robot.ClickAt(new(960, 1040));
            robot.Wait(0.4);
        }
    }

    [Fact]
    public void After_a_no_Van_hangs_up_and_her_own_call_follows()
    {
        using var robot = Open();
        BeAsked(robot);
        robot.Press(Key.Space).Press(Key.Enter).ClickAt(new(960, 1040)).Wait(1);        // the inputs that continue other lines
        // The question is still there, so none of these inputs has answered it or moved on.
        Assert.Equal("One question.", robot.See("subtitle").Get<Text>()!.Content);
        robot.Shot("van-asks").Press(Key.N).Wait(2);
        var said = Listen(robot);
        Assert.Equal(["They all have somewhere to be.", "Then find my lamps. You like finding things."], said[..2]);
        Assert.Contains("It'll send you riddles. It only knows the people you found.", said);
        Assert.DoesNotContain(Riddles, playerdata.videotiplist);       // the call can come again
    }

    [Theory]
    [InlineData("en", false), InlineData("cn", true)]
    public void Staying_on_the_line_costs_nothing(string language, bool hurries)
    {
        using var robot = Open(language);
        foreach (var name in new[] { "Wren", "阿留" }) gameManager.saveManager.CreateNewSave(name);
        var files = Saves();
        Assert.Equal(2, files.Keys.Count(file => !file.Contains("Auto")));
        BeAsked(robot);
        robot.Click("^badend_y").Until(() => robot.Find<BadEndSavePanel>() is not null, 60, "the saves");
        Assert.True(Home.newsPanel.Object.Scale.X < 0.1f);
        robot.Wait(2);
        if (hurries) robot.ClickAt(new(960, 500));
        // After the click the end must come within 5 seconds, without it within 20.
        robot.Until(() => robot.Stage.SceneName == "badend", hurries ? 5 : 20, "the end").Wait(12).Shot("badend-" + language);
        Assert.Equal(files.Keys, Saves().Keys);
        // The set of files is the same as before, and the named saves must also keep their
        // content. Files with Auto in their path may be rewritten, so their hashes are not
        // compared.
        Assert.All(files.Where(file => !file.Key.Contains("Auto")), file => Assert.Equal(file.Value, Saves()[file.Key]));

        if (hurries)
        {
            robot.Click("^menu_main").Wait(0.5).Shot("badend-leave").Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "mainScene").Wait(2);
            robot.Open("homego");
        }
        else robot.Click("^badend_game").Until(() => robot.Stage.SceneName == "homego");
        robot.Until(() => gameManager.homeScene is { isshowvideo: true }, 15, "Van, who asks once more");
        Assert.NotNull(robot.Find(Home.newsPanel.Object.Name));
        // The first line heard is line9, so the call resumes there. Listen then answers no, which
        // leads on to NewZhadanDialog.
        Assert.Equal(I18N.Say("^calls_3700077_line9"), Listen(robot, "^badend_n")[0]);
        robot.See<NewZhadanDialog>(5);
    }

    /// <summary>
    /// Maps each save file to the hash of its bytes and reads the disk anew on every call, so two
    /// results can be compared as before and after. LIGHT_HOME must be set, or GetFiles throws.
    /// </summary>
    static Dictionary<string, string> Saves() =>
        Directory.GetFiles(Environment.GetEnvironmentVariable("LIGHT_HOME")!, "*.es3", SearchOption.AllDirectories)
        .ToDictionary(file => file, file => Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(File.ReadAllBytes(file))));

    /// <summary>
    /// Two states and two answers make four ends. Of the last three lines, the first depends on
    /// wasRead and the other two on the answer.
    /// </summary>
    [Theory]
    [InlineData(false, "I'm tired, too.", "They all hang up. | Then you know. | Come in.")]
    [InlineData(false, "This ends.", "They all hang up. | He said that, too. To the plug. | You want to get rid of me. Come in.")]
    [InlineData(true, "I'm tired, too.", "I have never heard what comes after. | Then you know. | Come in.")]
    [InlineData(true, "This ends.", "I have never heard what comes after. | He said that, too. To the plug. | You want to get rid of me. Come in.")]
    public void The_old_computer_wakes_and_speaks_of_what_was_done_for_her(bool wasRead, string answer, string end)
    {
        // The last pipes are solved, and then the player quits.
        using var robot = Open(state: player =>
        {
            player.isDelVan = true;
            if (wasRead) player.phoneCall.Add(Cody);
        });
        robot.Until(() => Home.isshowvideo, 3, "her").HearCall().See<FirstMachine>();
        robot.Wait(3.5).Shot("first-machine");
        var said = Listen(robot, answer);
        Assert.Equal(end, string.Join(" | ", said[^3..]));
        Assert.Equal(wasRead ? "You had the last line read to her." : "I did what I was made for.", said[0]);
        Assert.Null(robot.Find<FirstMachine>());
    }

    [Theory]
    [InlineData(true, "Van's archive never left this room."), InlineData(false, "Van's archive has got out")]
    public void The_night_ends_with_her_call_until_it_has_been_heard(bool isSealed, string archive)
    {
        using var robot = Open(state: player =>
        {
            (player.isDeledVan, player.completeHideGame) = (true, isSealed);
        });
        robot.Until(() => Home.isshowvideo, 3, "her").Wait(3);
        Assert.Equal("Vididu", robot.See<SpriteAnimation>().Object.Name);
        var said = Listen(robot);
        // Assert.Single also fails if the archive is mentioned twice, and returns the one line for
        // the comparison.
        Assert.StartsWith(archive, Assert.Single(said, line => line.Contains("archive")));
        Assert.Equal("Leave a light on.", said[^1]);
        Assert.Contains(Closing, playerdata.videotiplist);
    }

    /// <summary>Sets the state in which everything is found, and nothing handed in.</summary>
    static void FoundAll(PlayerData player)
    {
        player.isstarttask = player.getMask = player.iszhiboover = true;
        player.itemlist = [.. gameManager.dataManager.GetAllItems("110005").Select(clue => clue.ID.ToString())];
        player.reasoninglist = ["4009", "4010"];
        // The calls left out here are those that the tests still expect to come; the others count
        // as heard.
        player.videotiplist = [.. Desk.CallsOf("110005").Except(["3700063", "3700064", "3700077", "3700078", "3700079", "3700081", "3700082", Closing])];
    }

    /// <summary>A telephone whose talk is over still holds back calls until the player hangs up.</summary>
    [Fact]
    public void A_player_who_hands_in_beside_the_telephone_is_called_at_once()
    {
        using var robot = Desk.Open("110005", "en", FoundAll).Wait(2);
        // Set by hand, in place of a talk that was played to its end. Handing in must get past it,
        // or her call would not come within the five seconds.
        Windows.Open<PhoneCallDialog>().DelaysCalls = true;
        robot.Wait(1).Click("btn_handin").Wait(1).Click(robot.See<DeleteWindow>().okButton).Until(() => Home.isshowvideo, 5, "her call");
    }

    [Fact]
    public void A_second_press_on_the_button_does_not_open_the_telephone_after_her_call()
    {
        using var robot = Desk.Open("110005", "en", FoundAll).Wait(9).MarkLettersRead();
        // The second press comes 0.3 seconds after the confirmation, around the time her call
        // begins. It must have no effect later, when the call is over.
        robot.Click("btn_handin").Wait(1).Click(robot.See<DeleteWindow>().okButton).Wait(0.3).Click("btn_handin").HearCall().Wait(5);
        Assert.Null(Windows.Find<PhoneCallDialog>());
        robot.Click("^c5_to_phone").See<PhoneCallDialog>(2);
    }

    [Theory]
    [InlineData(false, "3700082"), InlineData(true, "3700081")]
    public void The_story_continues_after_quitting_in_any_of_them(bool rangCody, string isOut)
    {
        // The state decides which call follows the hand-in: 3700081 if Cody was rung, otherwise
        // 3700082.
        using var me = new Detective("en", "110005", "calls", state: player =>
        {
            FoundAll(player);
            if (rangCody) player.phoneCall.Add(Cody);
        }) { QuitsDuring = [isOut, "3700077", Riddles, "3700078", "3700079", Closing] };
        void HandIn()
        {
            me.Robot.Click("btn_handin").Wait(0.5).Click(me.Robot.See<DeleteWindow>().okButton);
            me.HearCalls(5);
        }
        HandIn();
        Assert.Equal([isOut], me.Heard);        // her call has come again

        // Handing in once more leads to the telephone.
        me.Robot.Click("^c5_to_phone").Wait(1).Click(me.Robot.See("contact" + Tom).Find("callBtn")!).Wait(0.5).Click(me.Robot.See<DeleteWindow>().okButton);
        me.ContinueCall("^phonelines_3800321_content", "^phonelines_3800328_content");
        me.HearCalls(12);
        // Heard was not cleared since the hand-in, so that call still stands first.
        Assert.Equal([isOut, "3700077", Riddles], me.Heard);

        me.Robot.See<NewZhadanDialog>(5);

        // The hunt and the duel have tests of their own.
        Contest.EndAll();
        // The state after the hunt is set by hand. It has to be saved before Restart, which goes
        // on from the save, and Heard is emptied so that only the calls after the restart are
        // compared.
        me.Heard.Clear();
        (playerdata.isZhadanStart, playerdata.isDelVan, playerdata.due) = (false, true, null);
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        Assert.Equal(["3700078", "3700079", "3700084"], me.Heard);
        me.Robot.See<DuikangDialog>();

        Contest.EndAll();
        // The same step for the duel. Mind the two similar fields: isDelVan leads to the calls
        // before the duel, isDeledVan to the closing call.
        me.Heard.Clear();
        (playerdata.isDelVan, playerdata.isDeledVan, playerdata.due) = (false, true, null);
        gameManager.saveManager.SavePlayerData();
        me.Restart();
        Assert.Equal([Closing], me.Heard);
        me.Robot.See<Jiewei>();
    }

    /// <summary>Tom has noticed Van on his line, and the player calls him again before Van speaks.</summary>
    [Fact]
    public void A_second_call_to_Tom_is_cut_off_only_once()
    {
        using var me = new Detective("en", "110005", "calls-again", state: player =>
        {
            FoundAll(player);
            player.videotiplist.Add("3700082");
        });
        // Her call 3700082 is already entered, so the button leads straight to the telephone here.
        // The window confirmed at the end belongs to the contact, not to a hand-in.
        void Ring() =>
            me.Robot.Click("btn_handin").Wait(1).Click(me.Robot.See("contact" + Tom).Find("callBtn")!).Wait(0.5).Click(me.Robot.See<DeleteWindow>().okButton);
        Ring();
        me.ContinueCall("^phonelines_3800321_content", "^phonelines_3800328_content");
        // Hanging up and ringing again at once puts the second call before Van's appearance. His
        // call must then close the telephone and stand in Heard only once.
        me.Robot.Click("hangup").Wait(0.3);
        Ring();
        me.Robot.Until(() => Home.isshowvideo, 8, "Van").Wait(4);
        Assert.Null(Windows.Find<PhoneCallDialog>());
        me.HearCalls(5);
        Assert.Equal(["3700077", Riddles], me.Heard);
    }

    /// <summary>
    /// Checks the talk data instead of playing: the lines of talks with Van as speaker are searched
    /// for the words that end the closing call.
    /// </summary>
    [Fact]
    public void Van_never_says_the_last_line() =>
        Assert.DoesNotContain(WindowFile.ReadAll<Talk>(Resources.Root).Where(talk => talk.Content.Speaker == "Van").SelectMany(talk => talk.Content.AllLines()), line => I18N.Say(line.Text).Contains("Leave a light on"));
}
