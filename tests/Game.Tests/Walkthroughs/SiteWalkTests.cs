/*
 * Walks through the web pages of the first two cases in the order of the story and takes clues
 * from them with the Robot. BrowserTests.Open gives a desk with the browser open and some clues
 * already owned; the rest must be found on the way, since Take names both the words on the page
 * and the clue they give. Search is the shortcut for pages that are reached by plain words. The
 * first test also follows a recording, which holds back calls until it has been heard.
 */
using Engine;

namespace Game.Tests;

/// <summary>Goes through the sites of a case, and takes the clues that it needs.</summary>
public class SiteWalkTests
{
    static void Search(Robot robot, string words)
    {
        // The words go straight to the browser and not through the keyboard. The first result is
        // opened, so the wanted page has to rank first.
        Home.newbrowserDialog!.SearchFor(words);
        robot.Wait(2).Click("searchitem0").Wait(2);
    }

    [Fact]
    public void An_evening_desk_and_the_cook_who_refused()
    {
        using var robot = BrowserTests.Open(state: player => player.itemlist.AddRange(["10002", "10003", "10015", "10077"]));
        // The clues from a daughter and a cook.
        robot.Click("imiss").Wait(1.5);
        robot.DragNote("10003", "searchBox");
        robot.Take("1950-03-11", "10007");
        robot.Click("btnBakIndex").Wait(0.2);
        // The typed name with a full stop finds nobody, while the note 10002 dropped into the same
        // box below does.
        robot.See<DragInputField>().SetContent("Kapil Modi.", true);
        robot.Wait(0.7);
        Assert.NotNull(robot.Find("noResult"));
        robot.DragNote("10002", "searchBox");
        robot.Take("kapil.cooks", "10019");
        // Going back to the index and searching again must not pile up tabs.
        Assert.Equal(2, Home.newbrowserDialog!.Tabs.Count);

        Search(robot, "Defoss");
        robot.Click("rightBtn").Wait(0.4);
        robot.Take("Harris Tull", "10045");
        robot.Click("rightBtn").Wait(0.4);
        robot.Take("evenings@defoss.nine", "10027");

        // The forum, and the site behind it.
        Search(robot, "Vurodev");
        robot.Wait(10);
        robot.Click(robot.ShowNote("10077").Object.Find("note-tool2")!).Wait(1);        // the site asks for a name
        Home.notebook.Hide();
        robot.Wait(0.7);
        robot.Click("entry0").Wait(2);
        robot.TakePicture("10070");
        // Several objects may be called "link"; the last one in the tree is meant, and it may need
        // scrolling to.
        robot.Click(robot.ScrollTo(robot.Stage.Root.Walk().Last(o => o.Name == "link"))).Wait(2);
        robot.See<WordField>().Text = "Marigold";
        // One right word gives just a part of the drive. The note 10015 has to be added before the
        // recording can be played.
        robot.Click("runBtn").Wait(0.1).See("^drive_part");
        robot.DragNote("10015", "inputObj");
        robot.Click("runBtn").Wait(0.1).Click("btn_play").Wait(1);
        Assert.True(Home.WindowHoldsCalls);

        // Skip to its end: then it counts as heard, and a call may come.
        var tape = Windows.Find<MailListDialog>()!;
        var bar = tape.Object.GetBelow<Slider>().Single().Object.ScreenRect;
        // Two pixels inside the right end of the bar: if it ended at x = 800, the click would fall
        // at 798, near the end of the tape but still on the slider.
        robot.ClickAt(new(bar.Right - 2, bar.MidY)).Wait(3);
        robot.Take("I never asked him for money", "10047");
        // Once the tape has ended, the music is back at full volume and calls are let through
        // again. If either stayed as it was, the remark below could not be relied on.
        Assert.Equal((1f, false), (gameManager.musicManager.GetMusicVoice(), Home.WindowHoldsCalls));
        robot.Take("Wellnigh's list", "10048");
        robot.HearRemark("3700006", within: 2);
    }

    [Fact]
    public void The_house_the_box_and_the_man_who_was_told()
    {
        using var robot = BrowserTests.Open("110002", state: player => player.itemlist.AddRange(["10095", "10101"]));
        Search(robot, "Gannet House");
        robot.Click("tab3").Wait(0.2).Click(robot.ScrollTo(robot.Stage.Root.Walk().Last(o => o.Name == "threada"))).Wait(0.2);
        robot.Take("Lampkin Campus unit 0419", "10100");
        // The way back is scrolled to first, since the thread that is open may be longer than the
        // window.
        robot.Click(robot.ScrollTo(robot.Stage.Root.Walk().Last(o => o.Name == "btnBak"))).Wait(0.2).Click("threadb").Wait(0.2);
        robot.Take("we all cried in the laundry room", "10099");
        robot.Take("m.toney@posthorn.nine", "10106");

        Search(robot, "Lampkin Campus");
        robot.Take("Tom Blanco", "10094");      // a remark comes, and the player works on

        Search(robot, "Mason Toney");
        // The name alone has been searched, and the note 10101 is dropped into the page's own box
        // to get to the right person.
        robot.DragNote("10101", "searchBox");
        robot.Take("Rarer_Dovid", "10102");
        robot.Take("1983-05-16", "10103");
    }
}
