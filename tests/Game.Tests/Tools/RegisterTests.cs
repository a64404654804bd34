/*
 * Asks the register for people, mostly through its window, and checks the record, the refusal or
 * the reason that comes back. Open prepares a desk with the given clues, tool9 opens the window,
 * and Ask fills in name and fact and starts the search. While playerdata.getSql is unset,
 * introductory cards come first, so a test either sets it before the click on tool9 or clicks
 * through create_btn and start_Btn. Ask does not wait for the answer; the calls after it do.
 */
namespace Game.Tests;

/// <summary>The Civil Register answers to a name and one fact of the same person.</summary>
public class RegisterTests
{
    /// <summary>
    /// The callback changes the player while Desk.Open prepares the desk, so the clues are there
    /// before the first click. Without arguments the chapter is 110001, in English and with no
    /// added clues.
    /// </summary>
    static Robot Open(string chapter = "110001", string language = "en", int width = 1920, int height = 1080, params string[] clues) =>
        Desk.Open(chapter, language, player =>
        {
            player.isstarttask = true;
            player.itemlist.AddRange(clues);
        }, width, height).Wait(1);

    /// <summary>
    /// The search form must be open. The first field takes the name and the second the fact, and
    /// both are set directly, without dragging notes, so any text can be tried.
    /// </summary>
    static void Ask(Robot robot, string name, string fact)
    {
        var fields = robot.See<SqlDialog>().Object.GetBelow<DragInputField>().ToArray();
        fields[0].SetContent(name, true);
        fields[1].SetContent(fact, true);
        robot.Click("sql_searchBox");
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void A_person_is_found_and_the_record_taken(string language, int width, int height)
    {
        using var robot = Open("110001", language, width, height, "10001", "10007");
        robot.Click("tool9").Wait(1.2).Shot($"register-{language}-0-map");
        robot.Click("create_btn").Wait(0.5).Shot($"register-{language}-1-intro").Click("start_Btn").Wait(0.5).Shot($"register-{language}-2-empty");
        var fields = robot.See<SqlDialog>().Object.GetBelow<DragInputField>().ToArray();
        // The name comes from the clue in the player's language, so the test also holds for the
        // Chinese game.
        fields[0].SetContent(I18N.instance.getValue(Tables.Clues["10001"].message), true);
        robot.Wait(0.3).Shot($"register-{language}-3-half").Click("sql_searchBox").Wait(0.5);
        Assert.NotNull(robot.Find("sql_searchBox"));        // the fact is still missing
        fields[1].SetContent("1950-03-11", true);
        robot.Wait(0.3).Shot($"register-{language}-4-ready").Click("sql_searchBox").Wait(2.5).Shot($"register-{language}-5-run");

        robot.Click(robot.See("sqlitem", 6)).Wait(0.5).Shot($"register-{language}-6-found");
        // Clicking the record is what files it: 10009 must reach the player's list within three
        // seconds.
        robot.Until(() => playerdata.itemlist.Contains("10009"), 3).Wait(3).Shot($"register-{language}-7-taken");
        robot.Click("searchAgain").Wait(0.3);
        // After a record was taken both fields are empty, whereas a search without result keeps
        // the name.
        Assert.All(robot.See<SqlDialog>().Object.GetBelow<DragInputField>(), field => Assert.Equal("", field.Content));
        // The date that has just found one person is now asked with another name. Each half is
        // known, but the pair must fail.
        Ask(robot, "Lisa Snyder", "1950-03-11");
        robot.See("^search_failed", 3);
        robot.Wait(0.5).Shot($"register-{language}-8-nobody").Click("btn_close").Wait(0.5);

        robot.Click("tool9").Wait(0.5);         // the cards explain the register only once
        Assert.NotNull(robot.Find("sql_searchBox"));
    }

    [Fact]
    public void An_answer_that_was_not_taken_stands_there_again()
    {
        using var robot = Open(clues: ["10001", "10007"]);
        playerdata.getSql = true;
        robot.Click("tool9").Wait(1);
        Ask(robot, "Edwin Snyder", "1950-03-11");
        robot.See("^sql_take", 9);
        // The window was closed with the record untaken. It must be there at once when reopened,
        // without a new search, and after it is taken the text changes to ^sql_known.
        robot.Click("btn_close").Wait(0.5).Click("tool9").Click(robot.See("sqlitem", 2)).Until(() => Clue.IsOwned("10009"), 5).Wait(3).See("^sql_known");
        // With the record taken, nothing is left to keep, so the next visit begins with the search
        // form.
        robot.Click(robot.See<SqlDialog>().btn_close!).Wait(0.5).Click("tool9").See("sql_searchBox", 2);
    }

    [Fact]
    public void A_search_without_result_keeps_the_name_and_shows_no_older_answer()
    {
        using var robot = Open(clues: ["10001", "10007"]);
        playerdata.getSql = true;
        robot.Click("tool9").Wait(1);
        Ask(robot, "Edwin Snyder", "1950-03-11");
        robot.See("^sql_take", 9);
        robot.Click("searchAgain").Wait(0.5);
        // This date belongs to Lisa Snyder, so name and fact each exist but do not fit together.
        Ask(robot, "Edwin Snyder", "1987-06-09");
        robot.See("^sql_other", 9);
        robot.Click("searchAgain").Wait(0.5).Shot("register-name-stays");
        // Only the fact is cleared, so the player can try another one for the same name.
        Assert.Equal(["Edwin Snyder", ""], robot.See<SqlDialog>().Object.GetBelow<DragInputField>().Select(field => field.Content));
        // The first search did find a record. Reopening must show the form and not that older
        // answer.
        robot.Click("btn_close").Wait(0.5).Click("tool9").Wait(0.5).See("sql_searchBox");
    }

    [Fact]
    public void A_note_dropped_on_the_wrong_field_is_refused_with_the_reason_and_changes_neither()
    {
        using var robot = Open(clues: ["10001", "10005", "10007"]);
        playerdata.getSql = true;
        robot.Click("tool9").Wait(1);
        var fields = robot.See<SqlDialog>().Object.GetBelow<DragInputField>().ToArray();
        robot.DragNote("10001", fields[0].Object);
        robot.DragNote("10005", fields[1].Object);
        // The callbacks run during the drag, because the reason must be visible while the note is
        // over the wrong field.
        robot.DragNote("10007", fields[0].Object, () => { robot.See("^sql_notname", 0); robot.Shot("register-misfit"); });
        robot.DragNote("10001", fields[1].Object, () => robot.See("^sql_notfact", 0));
        // The contents are those of the first two drops: 10001 gave the name and 10005 the fact,
        // and the two refused notes left no trace.
        Assert.Equal(["Edwin Snyder", "tb500311"], fields.Select(field => field.Content));
    }

    [Fact]
    public void A_record_gives_all_that_the_cracker_wants()
    {
        using var robot = Open(clues: ["10001", "10005"]);
        robot.Click("tool9").Wait(1.2).Click("create_btn").Wait(0.5).Click("start_Btn").Wait(0.5);
        Ask(robot, "Edwin Snyder", "tb500311");
        // One click on the record must file both clues, though the player started with neither.
        robot.Click(robot.See("sqlitem", 9)).Until(() => Clue.IsOwned("10007") && Clue.IsOwned("10009"), 5);
    }

    /// <summary>
    /// The last two rows ask for the same fact under different names and expect different reasons,
    /// so the reason depends on the pair and not on the fact alone.
    /// </summary>
    [Theory]
    [InlineData("NinePM", "10009", "^sql_noname")]
    [InlineData("Edwin Snyder", "10004", "^sql_nofact")]
    [InlineData("Edwin Snyder", "10019", "^sql_other")]
    [InlineData("Kapil Modi", "10019", "^sql_needless")]
    public void A_search_without_result_says_why(string name, string fact, string why)
    {
        using var robot = Open();
        playerdata.getSql = true;
        robot.Click("tool9").Wait(1);
        // The fact is read from the clue's own text, so the rows need only its id.
        Ask(robot, name, Clue.Text(Clue.Row(fact)!));
        robot.See(why, 9);
    }

    [Fact]
    public void After_three_questions_in_vain_letters_come_loose_here_too()
    {
        using var robot = Open();
        playerdata.getSql = true;
        robot.Click("tool9").Wait(1);
        for (var asked = 1; asked <= 3; asked++)
        {
            // Checked before each question, so the sign may come only after the third failure. The
            // same wrong pair is asked each time, which means that repeated questions count too.
            Assert.Null(robot.Find("warningSign"));
            Ask(robot, "Lisa Snyder", "1950-03-11");
            robot.See("^search_failed", 4);
            robot.Wait(0.3);
            // The third answer is left standing, because the sign is looked for beside it.
            if (asked < 3) robot.Click("searchAgain").Wait(0.5);
        }
        robot.Shot("register-letters-0").Click("warningSign").Wait(0.2).Shot("register-letters-1").Click("btn_warning").See<GameDialog>(2);
        robot.Wait(0.8).Shot("register-letters-2");
    }

    /// <summary>
    /// The first row shows that case is ignored and that the name returned is the register's
    /// spelling, not the player's. A null means that no record fits.
    /// </summary>
    [Theory]
    [InlineData("LISA SNYDER", "l.snyder@posthorn.nine", "Lisa Snyder")]
    [InlineData("Lisa Snyder", "LISA.LINE4", "Lisa Snyder")]
    [InlineData("Lisa Snyder", "1987-06-09", "Lisa Snyder")]
    [InlineData("Lisa Snyder", "0419-0404", "Lisa Snyder")]
    [InlineData("Lisa Snyder", "tram driver", null)]            // not a fact that the register searches
    [InlineData("Lisa Snyder", "", null)]
    [InlineData("Thomas Conway", "1998-05-12", null)]           // of another chapter
    public void Name_and_fact_must_fit(string name, string fact, string? found)
    {
        using var robot = Open();
        // Asks the manager without opening the window; Open is needed only for the loaded tables
        // and the chapter. SingleOrDefault throws if two records fit, so a match must also be the
        // only one.
        Assert.Equal(found, gameManager.sqlManager.FindPerson(name, fact).SingleOrDefault()?[0]);
    }
}
