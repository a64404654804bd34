/*
 * Plays the pursuit from the pictures through two moving crowds to the house, and checks what is
 * remembered when the player leaves early. Open prepares the desk and clicks tool13, btn_sure
 * starts the pursuit, and btn_question opens the panel with a crowd. There Choose stops the right
 * or a wrong face under the lens, and Passed measures whether the crowd still moves at its usual
 * speed. Progress shows in the static playerdata, where surveillanceRecord gets its entry after
 * the second crowd.
 */
using Engine;

namespace Game.Tests;

/// <summary>Following Mason Toney through the city with the pictures of him.</summary>
public class TrackingTests
{
    const string Ferry = "10105", Pass = "10109", Lane = "10111", Mason = "3600002";

    /// <summary>
    /// The ids in videotiplist count as remarks already made, which keeps them from interrupting; a
    /// test that wants the remark about the two pictures removes 3700048 again. The click on tool13
    /// comes last and without a wait, so callers must allow the window time to open.
    /// </summary>
    static Robot Open(string language = "en", int width = 1920, int height = 1080, params string[] clues) =>
        Desk.Open("110002", language, player =>
        {
            player.isstarttask = true;
            player.itemlist.AddRange(clues);
            player.videotiplist.AddRange(["3700123", "3700124", "3700125", "3700048"]);
        }, width, height).Wait(1.5).Click("tool13");

    /// <summary>Stops the crowd when this face is under the lens.</summary>
    static void Choose(Robot robot, string face)
    {
        // A face grows as it passes the lens, and a scale above 1.3 means that it is under it.
        // Space follows at once, since the crowd moves on. After 12 seconds the test fails with
        // the given words.
        robot.Until(() => robot.OnScreen.Any(o => o.Name == face && o.Scale.X > 1.3f), 12, face + " under the lens").Press(Key.Space);
    }

    const float Pace = 300;

    /// <summary>Distance that the faces move in a second.</summary>
    static float Passed(Robot robot)
    {
        // Faces move to the left, so the old X minus the new one is positive: from 900 to 600
        // gives 300. Max passes over a face that was set back to the right in the meantime.
        var faces = robot.See<ShenzhuizongPanel>().Object.GetBelow<ShenzhuizongItem>().Select(face => face.Object).ToArray();
        // ToArray fixes the positions before the wait. A lazy query would read X only afterwards,
        // and every distance would be 0.
        var before = faces.Select(face => face.X).ToArray();
        robot.Wait(1);
        return faces.Zip(before, (face, x) => x - face.X).Max();
    }

    [Fact]
    public void He_can_be_followed_during_a_remark()
    {
        using var robot = Open(clues: [Ferry, Pass]);
        playerdata.videotiplist.Remove("3700048");
        robot.Until(() => Home.Remark is not null, 6, "her word about the two pictures").Click("tool6").Wait(1.5).Shot("tracking-remark");
        var button = robot.See("btn_sure");
        robot.ClickAt(new(button.ScreenRect.Left + 20, button.ScreenRect.MidY)).Wait(0.2);
        // The active second step proves that the click reached the button although the remark and
        // the notebook were open.
        Assert.True(Windows.Find<ZhuizongDialog>()!.Object.Find("step2")!.Active);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Two_pictures_lead_to_a_house_with_a_lamp(string language, int width, int height)
    {
        using var robot = Open(language, width, height, Ferry, Pass);
        void Look(string what) => robot.Shot($"tracking-{language}-{what}");
        robot.Wait(4);
        Look("1-pictures");
        robot.Click("btn_sure").Wait(3);
        Look("2-city");
        robot.Wait(8);
        Look("3-hunt");
        // The two rounds try different mistakes before the right choice: at the first stop a
        // stranger is chosen, at the second Space is pressed while the lens is empty.
        for (var stop = 1; stop <= 2; stop++)
        {
            robot.See("btn_question", 60);
            robot.Wait(2);
            Look($"4-lost{stop}");
            robot.Click("btn_question").Wait(2);
            // Each crowd must hold exactly one right face, or Choose could not tell him from the
            // strangers.
            Assert.Single(robot.See<ShenzhuizongPanel>().Object.GetBelow<ShenzhuizongItem>(), face => face.isright);
            if (stop == 2)
            {
                // No face is larger than normal, so nobody is near the lens. The answer must come
                // almost at once, as there is nobody to compare.
                robot.Until(() => !robot.OnScreen.Any(o => o.Get<ShenzhuizongItem>() is not null && o.Scale.X > 1), 3, "an empty lens").Press(Key.Space).See("^tracking_gone", 0.1);
                Assert.True(robot.Wait(0.1).Shot("tracking-nod").See<Lens>().Object.Scale.X > 1);
                Assert.Equal(Pace, Passed(robot), 2f);
                // Leaving before he is chosen counts for nothing: the panel closes, and the same
                // crowd has to be opened again.
                robot.Press(Key.Escape).Wait(0.1);
                Assert.Null(robot.Find<ShenzhuizongPanel>());
                robot.Click("btn_question").Wait(2);
            }
            else
            {
                Choose(robot, "face");
                robot.Wait(1);
                Look("5-comparing");
                robot.Wait(2.6);
                Look("6-stranger");
                Assert.NotNull(robot.Find("^zhuizong21"));
                robot.Until(() => robot.Find("^zhuizong17") is not null, 5);
                Assert.Equal(Pace, Passed(robot), 2f);      // a miss doesn't slow down the crowd
            }
            // The 3.6 seconds match the 1 + 2.6 that the stranger's comparison was given above.
            Choose(robot, "face_right");
            robot.Wait(3.6);
            Look($"7-found{stop}");
            // He counts as found, however the radar is closed.
            if (stop == 1) robot.Click("btn_sure"); else robot.Press(Key.Escape);
            robot.Wait(4);
            Look($"8-on{stop}");
        }
        robot.Until(() => playerdata.surveillanceRecord.ContainsKey(Mason), 20).Wait(3);
        Look("9-house");
        var find = robot.See("find" + Lane).ScreenRect;
        robot.See("^tracking_keep");
        // Clicks three units inside the lower left corner, so the whole area of the find must
        // react and not just its middle.
        robot.ClickAt(new(find.Left + 3, find.Bottom - 3)).WaitForNote(Lane);

        robot.Wait(2);
        Assert.Null(robot.Find("^tracking_keep"));
        Home.Evidence.Hide();
        robot.Wait(0.5).Click("btn_close").Wait(1).Click("tool13").Wait(4).Click("btn_sure").Wait(3);
        Look("10-again");
        // The find stays in the house after it was taken; only the reminder to keep it is gone.
        Assert.NotNull(robot.Find("find" + Lane));
        robot.Click("btn_close").Wait(1);
        Assert.Null(robot.Find<ZhuizongDialog>());
    }

    /// <summary>
    /// The two rows are two ways of leaving: closing the window by its button, or, for the empty
    /// string, opening homego anew with the window still open.
    /// </summary>
    [Theory]
    [InlineData("btn_close"), InlineData("")]
    public void A_player_who_comes_back_goes_on_at_the_second_crowd(string cross)
    {
        using var robot = Open(clues: [Ferry, Pass]);
        robot.Wait(4).Click("btn_sure").See("btn_question", 60);
        robot.Wait(2).Click("btn_question").Wait(2);
        Choose(robot, "face_right");
        // Escape comes half a second after the choice, while the faces are still being compared.
        // The choice must count all the same.
        robot.Wait(0.5).Press(Key.Escape).Wait(1);
        if (cross != "") robot.Click(cross).Wait(1); else robot.Open("homego").Wait(1.5);

        robot.Click("tool13").Wait(4).Click("btn_sure").See("btn_question", 8);
        robot.Wait(3).Shot("tracking-second").Click("btn_question").Wait(2);
        // Crowds are counted from 0, so 1 is the second one and the first need not be repeated.
        Assert.Equal(1, robot.See<ShenzhuizongPanel>().face);
        Choose(robot, "face_right");
        // The record must be written within a second of the choice, before the comparison is over,
        // so that leaving early loses nothing.
        robot.Until(() => playerdata.surveillanceRecord.ContainsKey(Mason), 1).Press(Key.Escape).See("find" + Lane, 40);
    }

    [Fact]
    public void Without_a_picture_nobody_can_be_traced()
    {
        using var robot = Open();
        Assert.NotNull(robot.See("^surveillance18", 2));
        Assert.Null(Windows.Find<ZhuizongDialog>());
        playerdata.itemlist.Add(Ferry);     // the window was left open
        // Nothing is clicked here: the open window has to notice the new picture by itself and
        // make way for the pursuit.
        robot.Wait(1.5).See<ZhuizongDialog>();
        Assert.Null(robot.Find("^surveillance18"));
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void One_picture_is_not_enough(string language, int width, int height)
    {
        // The other five clues are there to show that their number does not matter: without Pass
        // the button stays locked.
        using var robot = Open(language, width, height, [Ferry, "10095", "10102", "10103", "10106", "10107"]);
        playerdata.videotiplist.Remove("3700048");
        robot.Wait(2.5).Shot($"tracking-{language}-0-one");
        // The player must be told how to get the missing picture, in the same words that Advice
        // gives for it.
        Assert.Contains(Advice.For([Pass])!.ToString(), robot.Words);
        Assert.False(robot.See("btn_sure").Get<Button>()!.Interactable);
        robot.Wait(2);
        Assert.True(Home.Remark is null, "her word about two pictures, of which one is missing");
        playerdata.itemlist.Add(Pass);
        // With the second picture in the list the remark that was held back must come, so its
        // absence before was due to the missing picture.
        robot.Click("tool13").Until(() => Home.Remark is not null, 6, "her word about the two pictures");
    }
}
