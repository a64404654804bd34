/*
 * Plays the password cracker through its windows: facts go into numbered slots, a percentage tells
 * how much of a password they cover, and a run either fails or finds a clue. Open brings up the
 * form with chosen clues in the player's notes, Put fills a slot, and Machine reads the form's
 * state. PasswordDialog1 is the form and PasswordDialog2 the run, which has to report HasEnded
 * before its result is used. The last tests go on to the letter game, which a warning sign offers
 * after three failed runs. Windows and playerdata are static, so each test opens its own robot and
 * disposes of it.
 */
using Engine;

namespace Game.Tests;

/// <summary>The password cracker needs enough facts about one person.</summary>
public class CrackerTests
{
    /// <summary>
    /// Clues are added to the player's state as the desk is set up, before the form opens. The
    /// waits let the desk and then the window settle, so that the next click meets its target.
    /// </summary>
    static Robot Open(string language = "en", int width = 1920, int height = 1080, params string[] clues) =>
        Desk.Open("110001", language, player =>
        {
            player.isstarttask = true;
            player.itemlist.AddRange(clues);
        }, width, height).Wait(1.5).Click("tool5").Wait(0.7);

    /// <summary>
    /// Looks the form up anew at each use, because it may have been closed or replaced. It must be
    /// open, or the members read from it throw.
    /// </summary>
    static PasswordDialog1 Machine => Windows.Find<PasswordDialog1>()!;

    /// <summary>
    /// Sets the field's content directly instead of typing it, then waits so that the percentage
    /// and the messages can follow. Each slot must have exactly one DragInputField below it.
    /// </summary>
    static Robot Put(Robot robot, int slot, string text)
    {
        robot.See("slot" + slot).GetBelow<DragInputField>().Single().SetContent(text, true);
        return robot.Wait(0.4);
    }

    /// <summary>
    /// A clue's text in the current language, so that the same test can run in "en" and "cn".
    /// </summary>
    static string Text(string clue) => I18N.instance.getValue(Tables.Clues[clue].message);

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Facts_give_a_password_and_the_password_is_a_clue(string language, int width, int height)
    {
        using var robot = Open(language, width, height, "10001", "10007", "10009");
        robot.Wait(1).Shot($"cracker-{language}-0-empty");
        robot.Click("showInfoBtn").Wait(0.1).Shot($"cracker-{language}-0-info").Click("infoBox").Wait(0.1);
        Assert.Null(robot.Find("infoBox"));
        Put(robot, 1, Text("10001"));
        Put(robot, 2, "harbour").Shot($"cracker-{language}-1-half");
        // The name is worth 40, and "harbour", which is no known fact, adds nothing.
        Assert.Equal(40, Machine.percent);

        // At 40 percent the run can still be started, but it must end in failure and leave the
        // form usable.
        robot.Click("btn_go").Wait(1).Shot($"cracker-{language}-2-trying").Wait(2.2).Shot($"cracker-{language}-3-failed");
        Assert.NotNull(robot.Find("passwordFailed"));
        robot.Click("btn_close").Wait(0.4);

        // Filling in from the notes also replaces the useless "harbour" in slot 2, or the total
        // couldn't reach 100. The digits of the password are the year in the birthday 1950-03-11.
        robot.Click("infoBtn").Wait(1.2).Shot($"cracker-{language}-4-full");
        Assert.Equal((100, "Nine1950"), (Machine.percent, Machine.Password));
        robot.Click("btn_go").Wait(2.2).Shot($"cracker-{language}-5-run").Until(() => Windows.Find<PasswordDialog2>()!.HasEnded, 5).Shot($"cracker-{language}-6-found");
        // The clue arrives some time after the click, so the test waits for it before it checks
        // that both windows are gone.
        robot.Click("imgBk").Until(() => playerdata.itemlist.Contains("10010"), 3).Wait(1);
        Assert.Null(Windows.Find<PasswordDialog1>());
        Assert.Null(Windows.Find<PasswordDialog2>());
    }

    /// <summary>After reading the password the player goes on to the mailbox, or closes the window.</summary>
    [Theory]
    [InlineData("tool10"), InlineData("btn_close")]
    public void A_password_that_was_found_is_kept(string next)
    {
        using var robot = Open(clues: ["10001", "10007", "10009"]);
        Put(robot, 1, Text("10001"));
        robot.Click("infoBtn").Wait(1.2).Click("btn_go").Until(() => Windows.Find<PasswordDialog2>()!.HasEnded, 9);
        // Neither way clicks the password itself, yet the clue must be in the player's hands soon
        // after.
        robot.Click(next).Until(() => Clue.IsOwned("10010"), 4, "the password");
    }

    /// <summary>The player looks something up meanwhile, and comes back by the dock, which opens the form.</summary>
    [Fact]
    public void The_form_hides_neither_the_run_nor_what_it_finds()
    {
        using var robot = Open(clues: ["10001", "10007", "10009"]);
        Put(robot, 1, Text("10001"));
        // The run is still going when another tool is opened on top. Coming back with tool5 must
        // bring the run to the front, not the form.
        robot.Click("infoBtn").Wait(1.2).Click("btn_go").Wait(1).Click("tool2").Wait(0.5).Click("tool5").Wait(0.5);
        Assert.IsType<PasswordDialog2>(Windows.Front);
        // The same holds once the run has ended: tool5 must leave the found password within reach
        // of a click.
        robot.Until(() => Windows.Find<PasswordDialog2>()!.HasEnded, 9).Click("tool5").Wait(0.5).Click("imgBk").Until(() => Clue.IsOwned("10010"), 4, "the password");
    }

    [Fact]
    public void A_fact_counts_once_in_its_own_slot_for_its_own_person()
    {
        using var robot = Open();
        Put(robot, 2, Text("10001"));
        Assert.Equal(0, Machine.percent);                   // a name doesn't count as a birthday
        Put(robot, 1, " " + Text("10001").ToUpperInvariant() + " ");
        // The new entry takes the place of the one before it, and the same name in slot 2 adds
        // nothing, so the total is 40 and not 80.
        Put(robot, 1, Text("10001"));
        Assert.Equal(40, Machine.percent);
        Put(robot, 3, Text("10027"));                       // from another person: 50 %
        // Facts of two people aren't added up. The first person has 40 and the second 50, and the
        // machine shows the higher, not 90.
        Assert.Equal(50, Machine.percent);
        // This name belongs with the address in slot 3: 50 and 50 make 100, and the password
        // appears.
        Put(robot, 1, Text("10045"));
        Assert.Equal("Quota142", Machine.Password);
        robot.Click(robot.See("slot3").Find("clear")!).Wait(0.4);
        // Without the address half is left, and below 100 the password is empty again.
        Assert.Equal((50, ""), (Machine.percent, Machine.Password));
    }

    /// <summary>A useless entry says why, in its slot and when the others are to be filled in.</summary>
    [Theory]
    [InlineData("110001", 1, "10007", "goes in \"Birth\"", "^password_noname")]
    [InlineData("110001", 1, "10002", "in no password here", "^password_notneeded")]            // his password isn't needed
    [InlineData("110001", 1, "harbour", "on none of your notes", "^password_noname")]
    [InlineData("110002", 1, "10101", "right, but not in the password", "^password_otherfacts")]
    [InlineData("110002", 3, "10106", "in no password here", "")]
    public void Whatever_doesnt_help_says_why(string chapter, int slot, string entry, string why, string filled)
    {
        // The notes are the same for both chapters, so the reasons differ by chapter, slot and
        // entry alone.
        using var robot = Desk.Open(chapter, state: player => (player.isstarttask, player.itemlist) = (true, ["10001", "10002", "10007", "10009", "10101", "10106"])).Wait(1.5).Click("tool5").Wait(0.7);
        // An entry that is no clue's ID, such as "harbour", is put in as plain text.
        Put(robot, slot, Clue.Row(entry) is null ? entry : Text(entry));
        robot.See(why, 0.5);
        // An empty "filled" means that nothing is checked after filling in the other slots.
        if (filled != "") robot.Click("infoBtn").See(filled, 0.5);
        robot.Wait(0.5).Shot($"cracker-why-{entry}");
    }

    /// <summary>The machine names one thing, which can be done at that moment.</summary>
    [Theory]
    [InlineData("110001", new[] { "10001", "10007" }, new[] { "10001" }, "60% missing. Press \"Fill in from my notes\".")]
    [InlineData("110001", new[] { "10001", "10007" }, new[] { "10001", "10007" }, "30% missing. Ask the Register.")]
    // The register can't search for a sum of money.
    [InlineData("110001", new[] { "10001", "10004" }, new[] { "10001" }, "60% missing. Look for: Birth, Mail.")]
    [InlineData("110001", new[] { "10045" }, new[] { "10045" }, "50% missing. Look for: Mail.")]
    // Beside a wrong name.
    [InlineData("110001", new[] { "10001", "10002", "10007" }, new[] { "10002", "10007" }, "70% missing. Press \"Fill in from my notes\".")]
    [InlineData("110002", new[] { "10101" }, new[] { "10101" }, "100% missing. Look for: Birth, Account.")]
    public void While_something_is_missing_the_machine_says_what_to_do(string chapter, string[] notes, string[] put, string said)
    {
        using var robot = Desk.Open(chapter, state: player => (player.isstarttask, player.itemlist) = (true, [.. notes])).Wait(1.5).Click("tool5").Wait(0.7);
        // A clue goes into the slot of its passwordnumber. Those with a number below 1 go into
        // slot 1, because there is no slot 0.
        foreach (var clue in put) Put(robot, Math.Max(1, Clue.Row(clue)!.passwordnumber), Text(clue));
        Assert.Contains(said, robot.Words);
        // Only the advice is compared after a try. In "60% missing. Press ..." the full stop is at
        // index 11, so the rest is taken from index 13, which is where "Press" begins.
        robot.Click("btn_go").Until(() => robot.Words.Contains("of what it takes. " + said[(said.IndexOf('.') + 2)..]), 4, "the same after a try");
    }

    [Theory]
    [InlineData("10007", "1950-03-11 goes in \"Birth\".")]
    [InlineData("10002", "These facts belong to somebody else.")]
    public void A_try_with_nothing_that_counts_says_why(string name, string why)
    {
        using var robot = Open(clues: [name]);
        // Both entries go into the name's slot. One is a birthday in the wrong place, the other a
        // fact about somebody else, and the failed run must tell these apart.
        Put(robot, 1, Text(name));
        robot.Click("btn_go").See(why, 4);
    }

    [Fact]
    public void A_record_that_was_taken_meanwhile_is_not_asked_for_again()
    {
        using var robot = Open(clues: ["10001", "10007"]);
        Put(robot, 1, Text("10001"));
        Put(robot, 2, Text("10007"));
        // The address is given while the form is open and no slot is touched. The advice has to
        // change by itself from asking the Register to filling in from the notes.
        Clue.Give(["10009"], false);
        robot.Until(() => robot.Words.Contains("30% missing. Press"), 5, "the note");
    }

    [Fact]
    public void A_note_that_no_slot_takes_is_told_so_beside_them()
    {
        using var robot = Open(clues: "10002");
        // The note is dropped on the machine's button, not on a field, and the answer must still
        // appear.
        robot.Drag(Robot.Middle(robot.ShowNote("10002")), Robot.Middle(robot.See("btn_go")), hold: 0.3).See("^password_needless", 0.5);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void A_hint_says_where_a_clue_was_read_but_not_taken(string language, int width, int height)
    {
        using var robot = Open(language, width, height, "10001", "10003");
        // These clues count as read but aren't among the notes, so the hint can point back to the
        // place where 10007 was read.
        playerdata.seen.UnionWith(["10007", "10017"]);
        Put(robot, 1, Text("10001"));
        robot.Click("btn_go").Until(() => robot.Words.Contains(Advice.For(["10007"])!.ToString()), 4, "a hint").Wait(0.5).Shot("cracker-read-past-" + language);
    }

    [Fact]
    public void The_icons_of_a_note_bring_it_to_its_place_in_the_tool()
    {
        using var robot = Open(clues: ["10001", "10007"]);
        robot.Click("btn_close").Wait(0.5).Click("tool6").Wait(1.5);
        // A label is one leading character and then tool numbers separated by semicolons, in the
        // order of the icons. With "#5;9" tool 9 would have index 1, the second icon. First throws
        // if the note has no icon for that tool.
        SceneObject Icon(string clue, int tool) =>
            Home.notebook.noteitemlist[clue].Object.Find("iconGroup")!.Children[Tables.Clues[clue].label[1..].Split(';').Index().First(id => id.Item == tool.ToString()).Index];
        robot.Click(Icon("10007", 5)).Wait(1);
        // The birthday alone, in its proper slot, is worth 30.
        Assert.Equal(30, Machine.percent);
        robot.Click(Icon("10001", 9)).Wait(0.5).Click(Icon("10007", 9)).Wait(0.5);
        // The same icons serve the register: the name must end up in the first field and the
        // birthday in the second.
        Assert.Equal([Text("10001"), "1950-03-11"], Windows.Find<SqlDialog>()!.Object.GetBelow<DragInputField>().Select(field => field.Content));
    }

    /// <summary>Runs the machine with one fact, which isn't enough.</summary>
    static void Fail(Robot robot) =>
        robot.Click("btn_go").Until(() => Windows.Find<PasswordDialog2>() is { HasEnded: true }, 5).Click("btn_close").Wait(0.4);

    /// <summary>
    /// Fails three times with only the name filled in, and checks that the sign isn't there after
    /// two. It returns the robot with the letter game open but not started, and the caller must
    /// dispose of it.
    /// </summary>
    static Robot ToTheLetters(string language = "en")
    {
        var robot = Open(language);
        Put(robot, 1, Text("10001"));
        Fail(robot);
        Fail(robot);
        Assert.Null(robot.Find("warningSign"));
        Fail(robot);
        return robot.Shot($"letters-{language}-sign").Click("warningSign").Wait(0.1).Shot($"letters-{language}-0").Click("btn_warning").Wait(0.8);
    }

    /// <summary>
    /// Takes a capital from A to Z and counts on from Key.A: 'C' gives Key.A + 2.
    /// </summary>
    static Key KeyOf(char letter) => Key.A + (letter - 'A');

    [Theory]
    [InlineData("en"), InlineData("cn")]
    public void Letters_are_caught_in_the_light_and_nothing_comes_of_it(string language)
    {
        using var robot = ToTheLetters(language);
        // A copy is needed here, because comparing the live list with itself at the end would
        // prove nothing.
        var found = playerdata.itemlist.ToArray();
        robot.Click("btn_start").Until(() => robot.Find<GameTextItem>() is not null, 1);
        var early = robot.Find<GameTextItem>()!;
        robot.Press(KeyOf(early.Character));
        Assert.True(early.Alive);           // the letter isn't in the light yet
        // Eight letters caught in the light win the game. The one pressed too early doesn't count.
        for (var caught = 0; caught < 8; caught++)
        {
            robot.Until(() => Lit().Any(), 3, "a letter in the light");
            var letter = Lit().First();
            if (caught == 4) robot.Shot($"letters-{language}-1");
            robot.Press(KeyOf(letter.Character));
            Assert.False(letter.Alive);
        }
        robot.See("^game04", 0.1);
        Assert.Empty(Lit());
        robot.Wait(0.2).Shot($"letters-{language}-2").Click("btn_sure").Wait(0.5);
        Assert.Null(Windows.Find<GameDialog>());
        Assert.Equal(found, playerdata.itemlist);

        // Evaluated anew at each call, since letters move in and out of the light. Those already
        // caught are left out.
        IEnumerable<GameTextItem> Lit() => Windows.Find<GameDialog>()!.LitCharacters.Where(letter => letter.Alive);
    }

    [Fact]
    public void Ten_seconds_are_ten_seconds_and_then_no_key_counts()
    {
        using var robot = ToTheLetters();
        robot.See("10:00");
        // After 9.8 seconds the game must still run. The next 0.3 carry it past ten, so the limit
        // is checked from both sides.
        robot.Click("btn_start").Wait(9.8);
        Assert.Null(robot.Find("^game05"));
        robot.Wait(0.3).See("^game05", 0.1);
        robot.See("00:00");
        // Letters still reach the light after the end, which makes it possible to show that the
        // right key no longer catches one.
        robot.Until(() => Windows.Find<GameDialog>()!.LitCharacters.Count > 0, 3);
        var letter = Windows.Find<GameDialog>()!.LitCharacters[0];
        robot.Press(KeyOf(letter.Character));
        Assert.True(letter.Alive);
    }
}
