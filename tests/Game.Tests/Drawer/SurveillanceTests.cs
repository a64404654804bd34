/*
 * Plays the search for one person through five pictures of cameras, and checks what is recorded,
 * what a second visit shows and what happens when time runs out. Begin registers the sample person
 * and starts a search; Cameras, Select and Look then find and try the dots. Both the dialog and
 * the map read the recorded way from playerdata under the person's id, which is why two tests can
 * write it there without playing.
 */
using Engine;

namespace Game.Tests;

public sealed class SurveillanceTests : IDisposable
{
    static readonly Data.DATA36 somebody = SurveillanceDialog.SampleTarget();
    /// <summary>
    /// Must stay below somebody: static fields are set in the order in which they stand.
    /// </summary>
    static readonly string id = somebody.ID.ToString();

    readonly Robot robot = Open("110002", state: player =>
    {
        player.isstarttask = true;
        player.itemlist = ["10105"];
        player.videotiplist = [.. CallsOf("110002")];
    });

    public void Dispose() => robot.Dispose();

    void Begin()
    {
        // The person's event has to be in place before the window opens, and is the one the
        // robot's desktop was opened with.
        somebody.eventid = 110002;
        Tables.TrackedPeople[id] = somebody;
        Consequences.Do("window Dialog/surveillanceDialog");        // as a rule or a call opens it
        robot.Wait(1).Click("btn_startsearch").Wait(0.3);
    }

    SurveillanceDot[] Cameras
    {
        // Asks the stage afresh at each call. Dots that are still fading (Alpha below 1) or
        // already confirmed are left out, so the count falls while a picture is searched.
        get
        {
            var visible = robot.Stage.Root.GetBelow<SurveillanceDot>().Where(dot => dot.Object is { Alive: true, Alpha: 1 });
            return [.. visible.Where(dot => !dot.IsConfirmed)];
        }
    }

    static string Answer(string key) => I18N.Say(key);

    void Select(SurveillanceDot dot) => robot.Click(dot.Object.Find("dot" + dot.pos)!).Wait(0.3);

    void Look(SurveillanceDot dot)
    {
        Select(dot);
        robot.Click("btn_search");
        // The message tells a right corner (10) from a wrong one (09), so each search also checks
        // the dot's own flag.
        robot.See(Answer(dot.iscorrect ? "^surveillance10" : "^surveillance09"));
        robot.Press(Key.Space).Wait(0.3);
    }

    [Fact]
    public void Five_corners_lead_through_the_evening_and_can_be_seen_again()
    {
        Begin();
        for (var quarter = 0; quarter < 5; quarter++)
        {
            var cameras = Cameras;
            Assert.Equal(5, cameras.Length);        // for one picture
            Assert.Single(cameras, dot => dot.iscorrect);
            // The heights fall into five bands of 60 from -158 up, with one camera in each: Y =
            // -158 gives 0, Y = 82 gives 240 / 60 = 4. Sorting makes the order of the dots
            // irrelevant.
            Assert.Equal([0, 1, 2, 3, 4], cameras.Select(dot => (int)MathF.Floor((dot.Object.Y + 158) / 60)).Order());
            var (left, right) = SurveillanceDialog.Quarters[quarter];
            Assert.All(cameras, dot => Assert.InRange(dot.Object.X, left, right));
            if (quarter == 1)
            {
                var wrong = cameras.First(dot => !dot.iscorrect);
                var other = cameras.Last(dot => !dot.iscorrect);
                Select(wrong);
                Select(other);
                // Choosing another dot must not use up the first one. Once searched, it drops out
                // of Cameras: 5 becomes 4.
                Look(wrong);        // it can be searched after it is chosen again
                robot.Wait(1);
                Assert.Equal(4, Cameras.Length);
            }
            Look(cameras.Single(dot => dot.iscorrect));
        }
        Assert.Equal(5, playerdata.surveillancelist[id].Count);
        Assert.Equal(playerdata.surveillancelist[id], playerdata.surveillanceRecord[id]);
        // 70 seconds is longer than the whole time a search may take, so the fifth place could not
        // still be shown if the clock ran on.
        robot.Wait(70).See("^camera_place5");       // the clock has stopped
        robot.Click("btn_add").Wait(3);
        Assert.True(Clue.IsOwned("10109"));

        Windows.Find<SurveillanceDialog>()!.Close();
        robot.Wait(1);
        Begin();
        robot.See("^camera_place1");
        // The way is already complete, so the dialog plays it back from the first place and offers
        // no camera to search.
        Assert.Empty(Cameras);
        robot.See("^getitem");
        Windows.Find<SurveillanceDialog>()!.Close();
    }

    [Fact]
    public void A_note_shows_the_way_that_was_found()
    {
        var data = gameManager.dataManager;
        (data.dic1["10105"].form, data.dic1["10105"].track, data.dic36[id]) = (5, "#" + id, somebody);
        // Stands in for a finished search: both tables get the same way, made at random between
        // the two heights.
        playerdata.surveillancelist[id] = playerdata.surveillanceRecord[id] = SurveillanceImage.RandomRoute(-158, 82);
        for (var times = 0; times < 2; times++) robot.Click(robot.ShowNote("10105")).Wait(1).See("^camera_place3");
        // Asking for the note twice must not leave two maps on top of each other.
        Assert.Single(robot.Stage.Root.GetBelow<SurveilanceMap>());
    }

    [Fact]
    public void A_minute_later_the_evening_is_lost()
    {
        Begin();
        // With the 0.3 seconds in Begin this is 58.3 after the start: still in time, but late
        // within the next 3.
        robot.Wait(58);
        Assert.Null(robot.Find("^camera_late"));
        robot.See("^camera_late", 3);
        Assert.False(playerdata.surveillancelist.ContainsKey(id));
        robot.Click("^btn_ok").Wait(1);
        Assert.Null(Windows.Find<SurveillanceDialog>());
    }

    [Fact]
    public void A_way_that_only_the_tracker_followed_shows_nothing()
    {
        // The record exists but is empty, which the map has to take without drawing a dot.
        playerdata.surveillanceRecord[id] = [];
        Windows.Open(new SurveilanceMap(somebody));
        robot.Wait(1);
        Assert.Empty(robot.Stage.Root.GetBelow<SurveillanceDot>());
    }
}
