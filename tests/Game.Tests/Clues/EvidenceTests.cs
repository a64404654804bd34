/*
 * Follows clues through the evidence box: how they arrive, are saved, dragged, taken back and
 * handed in. Open builds a desktop with chosen clues, and the tests then act on Home.notebook
 * directly or through the Robot. They compare three things that have to agree:
 * playerdata.itemlist, the notes and tabs in the box, and the percentages of the goals. The list
 * changes at once but the notes come in one after the other, so checks on the box need a wait
 * first. The box can be out because the player opened it, which isshow tells, or because it came
 * out for a new note, which shows in VisibleWidth alone.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>What happens to a clue after the player has taken it.</summary>
public class EvidenceTests
{
    /// <summary>
    /// Read from Home at each use, since the desktop and its box are built anew when the scene is
    /// loaded again.
    /// </summary>
    static ItemBox Box => Home.notebook!;
    /// <summary>
    /// A new dictionary at each call, so a test can keep one as a snapshot and compare it with a
    /// later one.
    /// </summary>
    static Dictionary<string, float> Percents =>
        Home.goalDialog.goalitemlist.ToDictionary(row => row.Key, row => row.Value.percent);

    /// <summary>
    /// Opens a desktop with these clues, or with all of the chapter. All calls count as heard, except those that bring clues.
    /// </summary>
    static Robot Open(string[]? clues, string chapter = "110001", string language = "en", int width = 1920, int height = 1080)
    {
        // If clues is null, All is read inside the callback, where it follows the chapter that is
        // being opened.
        var robot = Desk.Open(chapter, language, player =>
        {
            player.isstarttask = true;
            player.isstartgetemailitem = 1;
            player.itemlist.AddRange(clues ?? All);
            // Calls that bring no clue are entered as heard, so they don't break into a test. Call
            // 3700039 is left out of the list as well.
            player.videotiplist.AddRange(Tables.Calls.Values.Where(call => call.itemid.Ids().Length == 0).Select(call => call.ID.ToString()).Except(["3700039"]));
        }, width, height);
        return robot.Wait(2);
    }

    /// <summary>
    /// Depends on the current chapter, so it can be used once a desktop is being opened and not
    /// before.
    /// </summary>
    static string[] All => [.. gameManager.dataManager.GetAllItems(Chapter.Current.Code).Select(clue => clue.ID.ToString())];

    /// <summary>
    /// Throws if the box holds no such note, so a missing note fails the test at this point.
    /// </summary>
    static SceneObject Note(string clue) => Box.noteitemlist[clue];

    [Fact]
    public void A_clue_counts_once_however_often_it_is_given()
    {
        using var robot = Open([]);
        Box.AddNewItem("10001");
        robot.Wait(2);
        Box.AddNewItem("10001");
        // By now 10001 has been given three times, yet it must be in the list once and count 10
        // percent once. The two tabs belong to the two persons of the clues.
        Box.AddNewItems(["10001", "10002"]);
        robot.Wait(3);
        Assert.Equal(["10001", "10002"], playerdata.itemlist);
        Assert.Equal(10, Percents["2000002"]);
        Assert.Equal(2, Box.alltablist.Count);
    }

    /// <summary>Also when a contest ends, and the desktop's panels come back.</summary>
    [Fact]
    public void The_dock_hides_the_button_of_the_evidence_box_while_the_box_is_open()
    {
        using var robot = Open([]);
        // Stands in for a contest: it hides the desk while it exists. The box is opened meanwhile,
        // so the panels come back when the button has to stay hidden.
        var contest = new SceneObject("contest").With(new Takeover { HidesDesk = true });
        Home.Object.Add(contest);
        robot.Wait(1).Click("tool6").Wait(1);
        contest.Destroy();
        robot.Wait(2);
        Assert.True(Box.IsOpen);
        Assert.Null(robot.Find("tool6"));
        Box.Hide();
        robot.Wait(1).See("tool6");
    }

    /// <summary>Also the second of two clues, whose note appears a second later.</summary>
    [Fact]
    public void Clues_are_saved_the_moment_they_are_taken()
    {
        using var robot = Open([]);
        Box.AddNewItems(["10001", "10002"]);
        // Follows without a wait, when the second note has not yet appeared. The save has to hold
        // both clues nevertheless.
        gameManager.saveManager.FinishSaving();
        Assert.Equal(["10001", "10002"], gameManager.saveManager.GetAutoSaveItem()!.itemlist);
        // Loading the scene again shows that the box and the goals can be rebuilt from the saved
        // list.
        robot.Stage.Load("homego");
        robot.SkipTitleCard().Wait(5);
        Assert.Equal(["10001", "10002"], Box.noteitemlist.Keys);
        Assert.Equal(10, Percents["2000002"]);
    }

    /// <summary>
    /// A new note without tool icons is higher while it is being filed than afterwards.
    /// The notes below must not move, as the pointer may be on its way to one, not even after a drag.
    /// </summary>
    [Fact]
    public void No_note_moves_away_from_a_hand()
    {
        using var robot = Open(["10620"], chapter: "110005");
        robot.Wait(6);      // until the notes of this evening have arrived
        Box.Show();
        robot.Click(Box.alltablist[0]).Wait(1);
        Box.AddNewItem("10633");        // above the other note, and without tool icons
        robot.Wait(0.5);
        // Measured while the new note is still being filed and is higher than it will be in the
        // end.
        var place = Note("10620").ScreenRect.Top;
        robot.Wait(5);
        foreach (var note in Box.noteitemlist.Values) note.ShowTools();     // as when the player has learnt new uses of a note
        robot.Wait(0.5);
        Assert.Equal(place, Note("10620").ScreenRect.Top);
        // Drags the upper note out to the middle of the desk, where nothing takes it, so it
        // returns to the box.
        robot.Drag(Robot.Middle(Note("10633")), Robot.Middle(Home.Object), hold: 0).Wait(2);
        Assert.Equal((true, place), (Box.isshow, Note("10620").ScreenRect.Top));
        Box.Hide();
        robot.Wait(1).Click("tool6").Wait(1);
        // Opening the box again is the moment when the gap may close. Top grows downwards, so a
        // smaller value means that the note has moved up.
        Assert.True(Note("10620").ScreenRect.Top < place);
    }

    [Fact]
    public void The_box_that_has_come_out_for_a_clue_stays_until_the_next_press_elsewhere()
    {
        using var robot = Open([]);
        Box.AddNewItem("10001");
        robot.Wait(20).Hover(Home.Object).Wait(5).Click(Box.alltablist[0]).Wait(5);     // read, or looked up elsewhere
        // The box is fully out, but isshow is false because the player hasn't opened it.
        Assert.Equal((ItemBox.Breadth, false), (Box.VisibleWidth, Box.isshow));
        robot.Click("tool2").Wait(1);
        Assert.Equal(0, Box.VisibleWidth);
        Assert.NotNull(Home.newbrowserDialog);      // the press has counted there, too

        Box.AddNewItem("10002");
        // Escape puts away just the box that came out by itself; the browser behind it stays open.
        robot.Wait(3).Press(Key.Escape).Wait(1);
        Assert.Equal(0, Box.VisibleWidth);
        Assert.NotNull(Home.newbrowserDialog);
    }

    [Fact]
    public void The_box_stays_open_while_one_clue_after_the_other_is_taken_from_a_letter()
    {
        using var robot = Open([]);
        Home.mailTip.Open("1500002");
        robot.Wait(1.5);
        // Picks the first piece of the first two phrases in the letter, before anything is taken.
        SceneObject[] phrases = [.. robot.Stage.Root.GetBelow<MultiplyTextRedImage>().Take(2).Select(phrase => phrase.Object.Children[0])];
        robot.Click(phrases[0]).Wait(0.5).Click("btn_add").Wait(4).Click(robot.ScrollTo(phrases[1])).Wait(1);
        // The second phrase has been pressed but not yet taken, and the box must not withdraw in
        // between.
        Assert.Equal(ItemBox.Breadth, Box.VisibleWidth);
        robot.Press(Key.Escape).Wait(1);        // declines the second one
        Assert.Equal(0, Box.VisibleWidth);
    }

    [Fact]
    public void The_cross_closes_the_box_also_when_it_has_only_come_out_for_a_note()
    {
        using var robot = Open([]);
        Box.AddNewItems(["10001", "10002"]);
        robot.Wait(1.2);
        // Found while the second note is still on its way, so the box has to close in the middle
        // of its work.
        var cross = Robot.Middle(Box.Object.Find("btn_close")!);
        robot.ClickAt(cross).Wait(0.4);
        Assert.Equal(0, Box.VisibleWidth);
        robot.Wait(4);
        // The second note has arrived without bringing the box out again.
        Assert.Equal((0, 2), (Box.VisibleWidth, Box.noteitemlist.Count));
    }

    [Fact]
    public void Everything_is_as_it_was_after_leaving_and_coming_back()
    {
        Dictionary<string, float> before;
        string[] clues;
        string home;
        using (var robot = Open([]))
        {
            // One clue at a time, with a wait for its note, as in play.
            foreach (var clue in All[..12]) { Box.AddNewItem(clue); robot.Wait(2); }
            (before, clues, home) = (Percents, [.. playerdata.itemlist], robot.Home);
            Assert.Equal(12, clues.Length);
            // Makes sure that the comparison at the end isn't one between zeros.
            Assert.Contains(before.Values, percent => percent > 0);
        }
        // A second robot on the same home stands for a new start of the game. The first one has
        // been disposed of by then.
        using var again = new Robot(home: home);
        GameManager.EnsureLoaded().saveManager.LoadAutoData();
        again.Open("homego");
        again.Wait(3);
        Assert.Equal(clues, playerdata.itemlist);
        Assert.Equal(before, Percents);
        // Sorted on both sides, since just the set of notes is compared here and not their order
        // in the box.
        Assert.Equal(clues.Order(), Box.noteitemlist.Keys.Order());
    }

    [Theory]
    [InlineData(1.0)]       // held
    [InlineData(0.0)]       // pulled out sideways
    public void A_note_is_dropped_on_a_field(double hold)
    {
        using var robot = Open(["10001", "10002"]);
        var field = Kit.DropField();
        Home.middle.Add(field.At(-300, 0, 420, 56));
        // A mere click doesn't pick up the note, but brings the hint that it can be dragged.
        robot.Click("tool6").Wait(1).Click(Note("10002")).See("^note_drag", 0);
        robot.Drag(Robot.Middle(Note("10002")), Robot.Middle(field), hold).Wait(1);
        Assert.Equal("Kapil Modi", field.Content);
        Assert.True(Box.isshow);
        Assert.Null(robot.Find("dragnoteitem(Clone)"));
    }

    [Fact]
    public void A_call_takes_the_note_out_of_the_hand_and_back_into_the_box()
    {
        using var robot = Open(["10001", "10002"]);
        var field = Kit.DropField();
        Home.middle.Add(field.At(-300, 0, 420, 56));
        robot.Click("tool6").Wait(1);
        // Sends single pointer events, because Drag would also let go, and here a call has to come
        // between picking up and letting go.
        void Point(InputKind kind, SceneObject at) => robot.Host.Inject(new(kind, Robot.Middle(at).X, Robot.Middle(at).Y));
        Point(InputKind.Down, Note("10002"));
        robot.Wait(1);
        Point(InputKind.Move, field);
        robot.Wait(0.1);
        Assert.NotNull(robot.Find("dragnoteitem(Clone)"));
        // The box gets out of the way while a note is in the hand.
        Assert.False(Box.isshow);

        // Open has possibly entered this call as heard, so it is taken off the list before it is
        // shown.
        playerdata.videotiplist.Remove("3700003");
        Home.ShowVideoTip("3700003");
        robot.Wait(0.1);
        // The button comes up over the field, but the call has already ended the drag, so the
        // field has to stay empty.
        Point(InputKind.Up, field);
        robot.Wait(0.4);
        Assert.Null(robot.Find("dragnoteitem(Clone)"));
        Assert.True(Box.isshow);
        Assert.Equal("", field.Content);
    }

    [Fact]
    public void A_note_is_copied_and_a_picture_opened()
    {
        using var robot = Open(["10002", "10070"]);
        robot.Click("tool6").Wait(1);
        // The tabs stand in the order of the clues given to Open: the first holds the name, the
        // second the picture.
        robot.Click(Box.alltablist[0]).Wait(1).Click("btn_copy");
        Assert.Equal("Kapil Modi", robot.Host.Clipboard);
        robot.Click(Box.alltablist[1]).Wait(1).Click(Note("10070")).Wait(0.5);
        Assert.NotNull(Windows.Find<PictureDialog>());
    }

    [Fact]
    public void Persons_show_their_own_notes_and_get_their_true_names()
    {
        using var robot = Open(null);
        robot.Click("tool6").Wait(1);
        foreach (var tab in Box.alltablist)
        {
            robot.Wait(0.6);
            tab.Click();
            robot.Wait(1);
            // Exactly one panel may be visible, and it has to be the one of the tab just clicked.
            Assert.Equal([tab.notePanel], robot.OnScreen.Select(o => o.Get<NotePanel>()).OfType<NotePanel>());
        }
        Assert.NotNull(robot.Find("Harris Tull"));
        Assert.Null(robot.Find("Evening desk"));
    }

    [Fact]
    public void Clues_taken_back_lower_their_goals_and_can_be_found_again()
    {
        using var robot = Open(["10001", "10004"]);
        // The second clue was not owned. Asking to remove it must do no harm.
        Box.DeleteSpecialItem("10001", "10048");
        Assert.Equal(["10004"], playerdata.itemlist);
        Assert.Equal(0, Percents["2000002"]);
        // The goal of the clue that is left keeps its 15 percent; just the other one falls from 10
        // to 0.
        Assert.Equal(15, Percents["2000001"]);
        Box.AddNewItem("10001");
        robot.Wait(2);
        Assert.Equal(10, Percents["2000002"]);
    }

    [Fact]
    public void A_person_without_notes_has_no_tab_in_the_box()
    {
        using var robot = Open(["10001", "10002"]);
        robot.Click("tool6").Wait(1);
        Box.DeleteSpecialItem("10002");
        robot.Wait(0.5);
        Assert.Equal(["3100003"], Box.alltablist.Select(tab => tab.playerid));
        // The selected state has to pass to the tab that is left.
        Assert.True(Box.alltablist.Single().isselected);
        Box.AddNewItem("10002");
        robot.Wait(2);
        Assert.Equal(["3100003", "3100004"], Box.alltablist.Select(tab => tab.playerid));
    }

    [Fact]
    public void A_full_case_is_handed_in_after_a_question()
    {
        using var robot = Open(null);
        playerdata.reasoninglist.Add("4001");
        // Owning the clues isn't enough for this goal, so it is completed directly before the case
        // is handed in.
        Home.goalDialog.CompeleteOneItem("2000001");
        robot.Wait(8).MarkLettersRead().Click("tool6").Wait(1).Click("btn_submit").Wait(0.5);
        Assert.NotNull(robot.Find($"{All.Length} / {All.Length}"));
        robot.Click("Not yet").Wait(0.5);
        robot.Click("btn_submit").Wait(0.5);
        // More than one button can carry these words, so the last match on screen is pressed.
        robot.Click(robot.OnScreen.Last(o => o.Get<Button>() is not null && o.GetBelow<Text>().Any(t => t.Content == "Hand in the case"))).Wait(3);
        Assert.False(Box.isshow);
        Assert.True(Home.goalDialog.goalitemlist.Values.All(goal => goal.IsComplete));
    }

    /// <summary>In the last two chapters the case can be handed in again after the call that follows.</summary>
    [Theory]
    [InlineData("110001", false)]
    [InlineData("110004", true)]
    [InlineData("110005", true)]
    public void After_a_no_the_case_can_still_be_handed_in(string chapter, bool again)
    {
        using var robot = Open([], chapter);
        // Taken off the list of heard calls, so that they can follow the hand-in.
        playerdata.videotiplist.RemoveAll(call => call is "3700081" or "3700082");       // the calls that follow the hand-in
        Box.ShowSubmit();
        Box.Show();
        robot.Wait(1);
        // The first round says no and the second yes. The second click on btn_submit works just if
        // the no has left the button usable.
        for (var answers = 0; answers < 2; answers++)
        {
            robot.Click("btn_submit").Wait(0.5);
            var question = robot.See<DeleteWindow>();
            robot.Click(answers == 0 ? question.cancelButton : question.okButton).Wait(0.5);
        }
        Assert.Equal(again, Box.Object.Find("btn_submit")!.Get<Button>()!.Interactable);
    }

    [Fact]
    public void Removing_people_forgets_only_them()
    {
        using var robot = Open([]);
        var tables = gameManager.dataManager;
        uint[] people = [3100036, 3100037, 3100046];
        foreach (var person in people)
        {
            // Adds made-up persons with two clues each: person 3100036 gets the clues 93100036 and
            // 83100036. TryAdd leaves a row that exists already as it is.
            tables.dic31.TryAdd(person.ToString(), new DATA31 { ID = person, name = "Person " + person, photo = "edwin" });
            tables.dic1.TryAdd("9" + person, new DATA1 { ID = 90000000 + person, role = "#" + person, missionID = "#0" });
            tables.dic1.TryAdd("8" + person, new DATA1 { ID = 80000000 + person, role = "#" + person, missionID = "#0" });
        }
        Box.AddNewItems([.. people.Select(person => "9" + person)]);
        robot.Wait(1.6);
        // Clues of these people are kept in a list of their own and not among the evidence.
        Assert.Equal(people.Select(person => "9" + person), playerdata.temporaryhopelist);
        Assert.Empty(playerdata.itemlist);

        // Takes away 3100036 and 3100037 and has to spare 3100046.
        Box.DeleteHopePanel();
        robot.Wait(0.1);
        Assert.Equal(["93100046"], playerdata.temporaryhopelist);
        Assert.Equal(["3100046"], Box.alltablist.Select(tab => tab.playerid));

        // A person whose notes are left keeps one tab, and one whose notes return gets one.
        Box.AddNewItems(["83100046", "83100036"]);
        robot.Wait(1.6);
        Assert.Equal(["3100046", "3100036"], Box.alltablist.Select(tab => tab.playerid));
        // Again one of two people goes, and the tab that is left has to be selected.
        Box.DeleteBossHopePanel();
        robot.Wait(1);
        Assert.True(Box.alltablist.Single().isselected);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    [InlineData("tc", 2560, 1080)]
    public void All_clues_of_a_chapter_fit_the_box(string language, int width, int height)
    {
        using var robot = Open(null, language: language, width: width, height: height);
        robot.Click("tool6").Wait(1);
        Box.alltablist[0].Click();
        robot.Wait(2).Shot($"evidence-{language}");
        // The number of clues in the chapter has to be shown somewhere on screen.
        Assert.NotNull(robot.Find($"{All.Length}"));
        // Compares the measured text with the width of its object and allows one pixel for
        // rounding.
        foreach (var text in Box.Object.GetBelow<Text>().Where(t => t.Object.ActiveInTree))
            Assert.True(text.Layout.Width <= text.Object.Width + 1, $"\"{text.Content}\" is too wide");
    }
}
