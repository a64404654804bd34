/*
 * Plays the picture puzzles through a Robot that clicks, drags and waits, then checks which texts,
 * lines and windows are on the screen. Every test begins with Open, which loads the game, goes to
 * a chapter and hands the player some clues; Take then files a clue that a search has brought to
 * light. Game state such as playerdata, Home and Windows is static and shared with the game, so
 * the tests read and change it directly, but only after Open has prepared it.
 */
using Engine;

namespace Game.Tests;

/// <summary>Searching a picture shows more than a first look.</summary>
public class PictureSearchTests
{
    /// <summary>
    /// The clues go into the player's list before homego opens, so that the scene starts with them.
    /// They are appended to whatever the chapter put there, and without clues nothing is added. The
    /// caller owns the robot and disposes of it.
    /// </summary>
    internal static Robot Open(string chapter, string language, int width = 1920, int height = 1080, params string[] clues)
    {
        var robot = new Robot(language, width, height);
        GameManager.EnsureLoaded();
        Chapter.GoTo(chapter);
        playerdata.isstarttask = true;
        playerdata.itemlist.AddRange(clues);
        return robot.Open("homego").Wait(2);
    }

    /// <summary>
    /// Needs the clue's mark on the screen already. It returns only when the note has been filed
    /// and the evidence is hidden, so the caller can go on clicking in the window below.
    /// </summary>
    internal static void Take(Robot robot, string clue)
    {
        // Objects without the component give null and are passed over. If no mark carries this id,
        // First throws and the test ends here instead of clicking something else.
        robot.Click(robot.OnScreen.Select(o => o.Get<MultiplyTextRedImage>()).First(mark => mark?.itemid == clue)!.Object.Children[0]).Wait(0.5);
        robot.Click("btn_add").WaitForNote(clue).Until(() => !Home.Evidence.IsFiling, 5);
        Home.Evidence.Hide();
        robot.Wait(0.5);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void The_picture_of_the_last_loaf_tells_a_birthday(string language, int width, int height)
    {
        using var robot = Open("110000", language, width, height, "10058");
        robot.Click("tool6").Wait(1).Click(Home.notebook.noteitemlist["10058"]).Wait(0.6);
        robot.Click(Home.notebook.Object.Find("btn_close")!).Wait(0.7).Shot($"picture-{language}-0-closed");
        robot.Click("searchInfo").Wait(1.2).Shot($"picture-{language}-2-looking").Wait(3).Shot($"picture-{language}-3-found");
        // The wait has to stay short: the alpha is below 0.9 only while the line is being redrawn,
        // and a finished line would fail the check.
        robot.ClickAt(Robot.Middle(robot.See("place3"))).Wait(0.1);
        Assert.InRange(robot.See("line3").Alpha, 0, 0.9f);      // the line is drawn again
        // The full second lets line3 finish first, so that a low alpha afterwards can only come
        // from the new search.
        robot.Wait(1).Click("searchInfo").Wait(0.1);
        Assert.InRange(robot.See("line1").Alpha, 0, 0.9f);      // and so are all lines
        robot.Wait(0.6).Shot($"picture-{language}-3-again").See("^picture_all", 0);
        Take(robot, "10059");
        robot.Shot($"picture-{language}-4-taken").Click("searchSame");
        robot.See(I18N.instance.getValue(Tables.Pages["20105"].title));
        // The address must end in the picture's own search word, which shows that the page was
        // reached through the picture.
        Assert.EndsWith("/wd=image/loaf", robot.See("txt_http").Get<Text>()!.Content);
        robot.Wait(1).Shot($"picture-{language}-5-elsewhere");
    }

    [Fact]
    public void A_player_who_closes_the_picture_too_soon_finds_its_details_the_next_time()
    {
        using var robot = Open("110000", "en", clues: "10058");
        PictureDialog.Open(Clue.Row("10058")!.image);
        // The picture is closed one second into the search. The four seconds after that outlast
        // the rest of it, so a search that ran on and brought the window back would be noticed.
        robot.Wait(1).Click("searchInfo").Wait(1).Click("btn_close").Wait(4);
        Assert.Null(Windows.Find<PictureDialog>());
        PictureDialog.Open(Clue.Row("10058")!.image);
        // No click on searchInfo this time: the line must appear by itself, because the search was
        // already begun once.
        robot.Wait(1).See("line3");
    }

    [Theory]
    [InlineData("110002", "10105", "en", "It goes over empty and comes back full.")]
    [InlineData("110003", "10229", "cn", "怎么寄，包裹才不会退回来")]
    public void Later_pictures_are_found_elsewhere_too(string chapter, string clue, string language, string says)
    {
        using var robot = Open(chapter, language, clues: clue);
        PictureDialog.Open(Clue.Row(clue)!.image);
        robot.Wait(1).Click("searchSame").Wait(1.5).Shot($"same-{chapter}-0").Click("txt_title").Wait(1.5).Shot($"same-{chapter}-1");
        // All texts of the page are joined, so the sentence may stand in any one of them. A
        // sentence split over two text objects would not be found.
        Assert.Contains(says, string.Join('\n', robot.See<WebNews>().Object.GetBelow<Engine.Text>().Select(text => text.Content)));
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Picture_analysis_finds_what_the_player_points_at(string language, int width, int height)
    {
        using var robot = Open("110002", language, width, height, "10095", "10097");
        // 10095 has no picture to analyse, and the callback checks during the drag that the player
        // is told so. The tray must still accept 10097 afterwards.
        robot.Click("tool4").Wait(0.7).Shot($"scan-{language}-0-empty").DragNote("10095", robot.See("tray"), () => robot.See("^analy_nopicture"));
        robot.DragNote("10097", robot.See("tray"));
        robot.Wait(2).Shot($"scan-{language}-1-developing").See("^analy_choose", 12);

        // Takes x and y as fractions of the picture, so the same spot is hit at both window sizes.
        // With Left 100 and Width 400, x = 0.45 gives 100 + 180 = 280. The rectangle is read anew
        // at each call, and x also keeps the names of the shots apart.
        void Point(float x, float y)
        {
            var rect = robot.See<ScanDialog>().Object.GetBelow<SearchedPicture>().Single().Picture.Object.ScreenRect;
            robot.ClickAt(new(rect.Left + rect.Width * x, rect.Top + rect.Height * y)).Wait(0.3).Shot($"scan-{language}-2-{x}").Click("btn_look").Wait(2).Shot($"scan-{language}-3-{x}");
        }
        Point(0.1f, 0.2f);          // nothing to find on the wall
        robot.See("^analy_faile", 12);
        robot.Wait(0.5).Shot($"scan-{language}-4-nothing");
        // The same picture is used again without a new drag, so a failed look must leave it in
        // place.
        Point(0.45f, 0.62f);
        robot.See("^analy_success", 12);
        robot.Wait(0.5).Shot($"scan-{language}-5-found");
        Take(robot, "10098");
        // Removing the picture brings the dialog back to its first text, while the dialog itself
        // stays open.
        robot.Click("btn_close_picture").Wait(0.3);
        Assert.NotNull(robot.Find("^scandialog01"));
    }

    /// <summary>Otherwise the darkroom would be useless.</summary>
    [Theory]
    [InlineData("en"), InlineData("cn")]
    public void A_picture_for_the_analysis_shows_nothing_without_it(string language)
    {
        using var robot = Open("110002", language, clues: "10097");
        // Five seconds are more than the search needs for a picture with details, so line1 is
        // missing because nothing was drawn and not because it is still to come.
        robot.Click(robot.ShowNote("10097")).Wait(0.6).Click("searchInfo").Wait(5);
        robot.See("^picture_tiny", 0);
        robot.Shot($"picture-{language}-tiny");
        Assert.Null(robot.Find("line1"));
    }

    [Fact]
    public void The_icon_on_a_note_brings_its_picture_to_the_analysis()
    {
        using var robot = Open("110002", "en", clues: "10097");
        robot.Click("tool6").Wait(1.5).Click(Home.notebook.noteitemlist["10097"].Object.Find("iconGroup")!.Children[0]).Wait(0.5);
        // The analysis starts only after the notebook is closed, and without any drag to the tray.
        robot.Click(Home.notebook.Object.Find("btn_close")!).See("^analy_choose", 12);
        var door = robot.See<ScanDialog>().Object.GetBelow<SearchedPicture>().Single().Picture.Object.ScreenRect;
        robot.ClickAt(new(door.Left + 20, door.Top + 20)).Wait(0.3);        // first the wrong place, then the right one
        // Two points were clicked but btn_look only once. Success shows that the last point
        // counts.
        robot.ClickAt(new(door.Left + door.Width * 0.45f, door.Top + door.Height * 0.62f)).Wait(0.3).Click("btn_look").See("^analy_success", 12);
        robot.Wait(0.5).Shot("scan-gull");
        Take(robot, "10098");

        // Looks at a wrong place and closes the dialog one second later, in the middle of the
        // analysis. The looping sound must be playing then and must stop with the window.
        robot.ClickAt(new(door.Left + 20, door.MidY)).Wait(0.3).Click("btn_look").Wait(1);
        Assert.True(gameManager.soundManager.audiosourceloop.IsPlaying);
        robot.Click("btn_close").Wait(0.5);
        Assert.False(gameManager.soundManager.audiosourceloop.IsPlaying);
    }

    /// <summary>"There is something" looks like the end of the search, but the clue still has to be taken.</summary>
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("en", 1280, 800)]
    public void What_was_found_and_not_taken_lies_there_again_also_on_another_evening(string language, int width, int height)
    {
        using var robot = Open("110002", language, width, height, "10097");
        Windows.Open<ScanDialog>().StartScan("10097");
        robot.See("^analy_choose", 12);
        var picture = robot.See<ScanDialog>().Object.GetBelow<SearchedPicture>().Single().Picture.Object.ScreenRect;
        robot.ClickAt(new(picture.Left + picture.Width * 0.45f, picture.Top + picture.Height * 0.62f)).Wait(0.3).Click("btn_look").See("^talk_keep", 12);
        // Closing and reopening the dialog must bring back the find, with no second analysis.
        robot.Wait(0.5).Shot($"scan-keep-{width}").Click("btn_close").Wait(0.5).Click("tool4").See("^talk_keep", 2);

        // Opening homego again builds the evening anew, so the find has to outlive the scene and
        // not just the window.
        robot.Open("homego").Wait(3).Click("tool4").See("^talk_keep", 2);
        Take(robot, "10098");
        Assert.Null(robot.Find("^talk_keep"));
        // Once the clue is taken, the dialog starts empty again.
        robot.Click("btn_close").Wait(0.5).Click("tool4").See("^scandialog01", 2);
    }

    [Fact]
    public void A_picture_that_hides_nothing_stays_until_there_is_another_one()
    {
        using var robot = Open("110002", "cn");
        // The scan is started directly, since the player was given no clues and has no note to
        // drag.
        Windows.Open<ScanDialog>().StartScan("10116");
        robot.Wait(1).See("^analy_nothing", 12);
        // After a whole minute the message must still be there at once: no timer may clear the
        // tray, only the player's click.
        robot.Wait(60).Shot("scan-nothing-in-it").See("^analy_nothing", 0);
        robot.Click("btn_close_picture").See("^scandialog01", 1);
    }

    [Theory]
    [InlineData("en", "c2_pass_en")]
    [InlineData("cn", "c2_pass")]
    public void A_picture_with_words_is_carried_in_the_players_language(string language, string picture)
    {
        using var robot = Open("110002", language, clues: "10109");
        // PickUp begins the drag without ending it, so that the carried picture can be looked at.
        DragNoteItem.PickUp(robot.ShowNote("10109"), Home.notebook);
        // EndsWith tells the languages apart in both directions: a source ending in c2_pass_en
        // does not end in c2_pass, so the Chinese case fails if the English picture is carried.
        Assert.EndsWith(picture, robot.See<DragNoteItem>().Object.GetBelow<Image>().First().Source);
    }

    [Fact]
    public void A_picture_that_is_dropped_on_another_takes_its_place()
    {
        using var robot = Open("110002", "en", clues: "10097");
        Home.notebook.AddNewItem("10105");
        robot.Wait(3);
        Windows.Open<ScanDialog>().StartScan("10097");
        robot.See("^analy_choose", 12);
        // The note is dropped on the dialog as a whole, not on the tray, which is how the exchange
        // differs from the first drop.
        robot.DragNote("10105", robot.See<ScanDialog>().Object);
        // Single also proves that the old picture is gone and not merely covered.
        Assert.Contains("c2_ferry", robot.See<ScanDialog>().Object.GetBelow<SearchedPicture>().Single().Picture.Source);
    }
}
