/*
 * Walks the whole way from known facts to the clues in somebody's letters, using the real windows
 * in turn. The register gives a mail address, the cracker turns the facts into a password, and the
 * mailbox opens with both. Each stage adds a clue that the next one drags from the notes, so their
 * order can't change. Fill, Fields and Gets do the dragging, the finding of fields and the
 * waiting.
 */
using Engine;

namespace Game.Tests;

/// <summary>From facts about a person to the clues in their letters, as a player does it: register, cracker, mailbox.</summary>
public class LetterBoxRoadTests
{
    /// <summary>Drags a note onto a field, which then contains the note's text.</summary>
    static void Fill(Robot robot, string clue, SceneObject field)
    {
        robot.DragNote(clue, field);
        Assert.Equal(I18N.instance.getValue(Tables.Clues[clue].message), field.Get<DragInputField>()!.Content);
    }

    /// <summary>
    /// Returns the fields of an open window in the order they are found below it, which callers
    /// rely on by index. It searches anew each time and throws if the window isn't open.
    /// </summary>
    static SceneObject[] Fields<T>() where T : Component =>
        [.. Windows.Find<T>()!.Object.GetBelow<DragInputField>().Select(field => field.Object)];

    /// <summary>
    /// Having the clue isn't enough to go on: input can still be locked, and a click would be lost.
    /// So this waits for the clue, then for the lock to open, then a little longer.
    /// </summary>
    static void Gets(Robot robot, string clue) =>
        robot.Until(() => playerdata.itemlist.Contains(clue), 4, "clue " + clue).Until(() => !robot.Stage.Input.IsLocked, 5).Wait(1.5);

    [Theory]
    // chapter, language; known facts; what the register tells, the password; the letters' clues
    [InlineData("110000", "en", "10057 10059", "10067", "10063", "10065 10064 10060")]
    [InlineData("110001", "cn", "10001 10007", "10009", "10010", "10011 10006 10013")]
    [InlineData("110001", "en", "10045 10027", "", "10031", "10032")]
    public void Who_they_are_opens_their_letters(string chapter, string language, string known, string address, string password, string letters)
    {
        // Starts from a bare robot and sets the chapter up by hand. The state has to be complete
        // before "homego" opens the desk.
        using var robot = new Robot(language);
        GameManager.EnsureLoaded();
        Chapter.GoTo(chapter);
        playerdata.isstarttask = true;
        playerdata.itemlist.AddRange(known.Split(' '));
        robot.Open("homego");
        Home.courseManager?.StopTimers();      // no tutorial
        robot.Wait(2);
        var facts = known.Split(' ').ToList();

        // An empty address means that the known facts already include one, and the register is
        // passed over.
        if (address != "")
        {
            robot.Click("tool9").Click("create_btn").Wait(0.3).Click("start_Btn").Wait(0.4);
            Fill(robot, facts[0], Fields<SqlDialog>()[0]);
            Fill(robot, facts[1], Fields<SqlDialog>()[1]);
            // The search is clicked before See starts to wait, so the 7 seconds are for the result
            // to appear.
            robot.Click("sql_searchBox").Click(robot.See("sqlitem", 7));
            Gets(robot, address);
            robot.Click("btn_close").Wait(0.5);
            // From here on the address counts as a known fact, and the mailbox finds it in this
            // list.
            facts.Add(address);
        }

        robot.Click("tool5").Wait(0.7);
        Fill(robot, facts[0], robot.See("slot1").Find("Field")!);
        // Only the first fact is dragged into the cracker. The button fills in the others from the
        // notes.
        robot.Click("infoBtn").Wait(1.2).Shot($"road-{facts[0]}-1-cracker").Click("btn_go").Until(() => Windows.Find<PasswordDialog2>() is { HasEnded: true }, 9).Click("imgBk");
        Gets(robot, password);

        robot.Click("tool10").Wait(0.5);
        // The address is told from the other facts by its "@", so its place in the list doesn't
        // matter. First throws if there is none.
        Fill(robot, facts.First(fact => I18N.instance.getValue(Tables.Clues[fact].message).Contains('@')), Fields<MailLogin>()[0]);
        Fill(robot, password, Fields<MailLogin>()[1]);
        robot.Click("loginBtn").Wait(1).Shot($"road-{facts[0]}-2-letters");
        foreach (var clue in letters.Split(' '))
        {
            var letter = Tables.Letters.Values.First(mail => mail.highlight.Contains(clue));
            robot.Click(I18N.instance.getValue(letter.title)).Wait(0.4);
            // Objects without such a mark give null, hence the "?." in the search. The click goes
            // to the mark's first child.
            robot.Click(robot.OnScreen.Select(o => o.Get<MultiplyTextRedImage>()).First(mark => mark?.itemid == clue)!.Object.Children[0]).Wait(0.5);
            Gets(robot.Click("btn_add"), clue);
            // Returns to the list, where the title of the next letter can be clicked.
            robot.Click("backButton").Wait(0.3);
        }
        robot.Shot($"road-{facts[0]}-3-read");
    }
}
