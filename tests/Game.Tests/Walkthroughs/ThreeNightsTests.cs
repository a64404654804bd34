/*
 * Plays the tutorial case from a new player to the desk of the next case, and tries the ways in
 * which a player may stray from it. NewStory creates the player and answers the first call. Learn
 * is the engine of most tests: it loops until a condition holds, deals with whatever window is in
 * front, and otherwise lets Obey do what the current CoursePanel asks. Tests stop Learn at some
 * point, reload the scene, click elsewhere or act at random, and then let it go on. Finish hands
 * in the case and BeginTheNext goes to the one after it.
 */
using Engine;

namespace Game.Tests;

/// <summary>The first evening, as new players go through it.</summary>
public class ThreeNightsTests
{
    static Robot NewStory(string language = "en", int width = 1920, int height = 1080)
    {
        var robot = new Robot(language, width, height);
        // The game's managers must be there before the menu is loaded and used.
        GameManager.EnsureLoaded();
        BeNew(robot);
        return robot;
    }

    static void BeNew(Robot robot)
    {
        robot.Stage.Load("home");
        robot.Click("^menu_new").Type("Wren").Click("^newplayer_create").Click("^btn_yes");
        // The new player starts in homecourse and not at the normal desk. The title card has to be
        // gone before the call can be answered.
        robot.Until(() => robot.Stage.SceneName == "homecourse").SkipTitleCard();
        robot.AnswerCall().Wait(1);       // the questions slide in
    }

    /// <summary>Does what the lesson on screen says, and nothing else.</summary>
    static void Obey(Robot robot, CoursePanel lesson)
    {
        // Callers make sure that the lesson has a target. An explanation is put away with the
        // space bar, apart from ^c0_course11_1, which goes the way of the lessons that ask for an
        // action. For those, a target out of view is scrolled towards: with its middle at y = 900,
        // below 540, the wheel goes by -3, otherwise by 3. Once in view, the middle of its visible
        // part is clicked, because the middle of the whole may be cut off.
        var target = lesson.Target!;
        if (lesson.IsExplanation && lesson.Key != "^c0_course11_1") robot.Press(Key.Space);
        else if (!Spots.IsInView(target)) robot.Scroll(target.GetAbove<ScrollView>()!, target.ScreenRect.MidY > 540 ? -3 : 3);
        else robot.ClickAt(new(Spots.VisibleRect(target).MidX, Spots.VisibleRect(target).MidY));
    }

    /// <summary>Chats with Dot, and gives the answers that fit Gil.</summary>
    static void Talk(Robot robot)
    {
        // The first good answer on offer is taken. The same words may also stand in the chat as
        // plain text, so a match counts just when it sits in a button.
        foreach (var good in new[] { "2400002", "2400007", "2400011" })
            if (robot.Find(I18N.instance.getValue(Tables.LiveMessages[good].title)) is { } reply && reply.GetAbove<Button>() is not null) { robot.Click(reply); return; }
        // With no known answer on screen, the first thing in the composer moves the chat on.
        robot.ClickAt(Robot.Middle(robot.See("composer").Children[0]));
    }

    /// <summary>
    /// The order of the cases matters: a chat, a question, a large picture or an enlarged image can
    /// lie over the lesson, so each is dealt with before the lesson is obeyed. With shots given,
    /// each new sentence is also photographed and checked for its layout. The keys of the lessons
    /// that were obeyed are gathered in said.
    /// </summary>
    static void Learn(Robot robot, Func<bool> enough, string? shots = null, HashSet<string>? said = null)
    {
        // Each idle turn adds 0.2 to waited, and a lesson sets it back to 0. After about 200 turns
        // with nothing to do, the loop gives up and names the last sentence.
        var (last, waited) = ("", 0.0);
        for (var end = Clock.Now + 600; !enough();)
        {
            robot.Wait(0.2);
            // No object has this name, so See fails at once and its message tells where the
            // lessons got stuck.
            if (Clock.Now > end) robot.See("an end of \"" + last + "\"", 0);
            if (Home.weizhuangDialog is { chatOver: false }) Talk(robot);
            else if (robot.Find<DeleteWindow>() is { } question) robot.Click(question.okButton).Wait(0.5);
            else if (robot.Find("ScalePanel") is { } large) robot.Click(large.Find("btn_close")!).Wait(0.5);
            else if (robot.Find<EnlargeImg>() is not null) robot.Press(Key.Escape).Wait(0.5);
            else if (robot.Find<CoursePanel>() is { IsRead: true, Target: not null } lesson)
            {
                // A lesson can stay for several turns while its target is scrolled into view; it
                // is photographed just once.
                if (shots is not null && lesson.Sentence != last)
                {
                    robot.Wait(0.3).Shot($"{shots}-{lesson.Key.Replace("^c0_", "")}");
                    Assert.Empty(Hidden(robot, lesson));
                    var canScroll = lesson.Target.GetAbove<ScrollView>() is not null;
                    // A target needs more than 16 pixels each way in view, unless it lies in a
                    // scroll view, where Obey can still bring it in.
                    Assert.True(canScroll || Spots.VisibleRect(lesson.Target) is { Width: > 16, Height: > 16 }, $"\"{lesson.Sentence}\" points at nothing");
                }
                (last, waited) = (lesson.Sentence, 0);
                said?.Add(lesson.Key);
                Obey(robot, lesson);
                robot.Wait(0.8);        // to see the result
            }
            else if ((waited += 0.2) > 40) robot.See("the next lesson after \"" + last + "\"", 0);
        }
    }

    /// <summary>The buttons that are covered by the lesson's card.</summary>
    static IEnumerable<string> Hidden(Robot robot, CoursePanel lesson)
    {
        // A button counts when its middle lies within the card and a click there would still reach
        // it, so buttons behind other windows are left out. Objects of 320 by 80 or more are left
        // out too. An explanation may cover anything, as it asks for no click on a button.
        var card = lesson.Object.Find("card")!;
        if (!card.Active || lesson.IsExplanation) return [];
        return robot.OnScreen.Where(o => o is { Width: < 320, Height: < 80 } && o.Get<Button>() is not null && card.ScreenRect.Contains(Robot.Middle(o).X, Robot.Middle(o).Y)
            && robot.Stage.Input.Hit(Robot.Middle(o))?.IsIn(o) == true).Select(o => $"\"{lesson.Sentence}\" hides {o}");
    }

    [Fact]
    public void A_sentence_that_is_clicked_away_keeps_the_click_from_what_it_covers()
    {
        using var robot = NewStory();
        robot.Until(() => robot.Find<CoursePanel>() is { IsExplanation: true, IsRead: true });
        var lesson = robot.See<CoursePanel>();
        var (said, at) = (lesson.Sentence, Robot.Middle(lesson.Object.Find("card")!));
        // The point lies on the lesson itself. It is used again below to click the explanations
        // away.
        Assert.True(robot.Stage.Input.Hit(at)!.IsIn(lesson.Object));
        robot.ClickAt(at).Until(() => lesson.IsRead && lesson.Sentence != said);

        // The dark part of the screen includes the dock: the browser would cover the explanation.
        robot.Until(() => lesson is { IsExplanation: true, IsRead: true });
        said = lesson.Sentence;
        robot.ClickAt(Robot.Middle(robot.See("tool" + ComputerButtonBox.Browser))).Until(() => lesson.IsRead && lesson.Sentence != said);
        // The sentence went on, but the click must not have reached the dock.
        Assert.Null(Home.newbrowserDialog);

        // The card of a lesson that asks for an action fades when the pointer comes
        // to see what is behind it, but not for a pointer that was there before.
        while (lesson.IsExplanation) robot.Until(() => lesson.IsRead).ClickAt(at).Wait(0.5);
        robot.Until(() => lesson is { IsExplanation: false, IsRead: true });
        var card = lesson.Object.Find("card")!;
        robot.Hover(card.Children[^1]);     // in its corner
        // The lesson is shown anew while the pointer already rests on its card, which is the case
        // that must not fade.
        lesson.Show(new Spot(lesson.Target!, lesson.Key));
        robot.Wait(2);
        Assert.Equal(1, card.Alpha);
        // Now the pointer moves to another place on the card, and this counts as coming to look
        // behind it.
        robot.Hover(card).Wait(0.5);
        Assert.True(card.Alpha < 0.5f);
    }

    [Fact]
    public void A_click_left_over_from_the_call_neither_puts_the_first_sentence_away_nor_keeps_it()
    {
        using var robot = NewStory();
        robot.Until(() => robot.Find<CoursePanel>() is { IsExplanation: true });
        var lesson = robot.See<CoursePanel>();
        var said = lesson.Sentence;
        // Showing the same lesson again starts its time afresh, so the click 0.6 seconds later
        // comes too early to put it away.
        lesson.Show(new Spot(lesson.Target!, lesson.Key), isExplanation: true);
        robot.Wait(0.6).ClickAt(new(900, 600)).Wait(0.5);
        Assert.Equal((said, true), (lesson.Sentence, lesson.Target is not null));
        // The second click comes when the sentence has stood for over a second, and one is enough
        // to clear the target.
        robot.ClickAt(new(900, 600)).Wait(0.1);
        Assert.Null(lesson.Target);
    }

    /// <summary>A click only closes the lesson, but a drag takes hold of the note at the first try.</summary>
    [Fact]
    public void A_note_can_be_dragged_from_under_a_lesson()
    {
        using var robot = NewStory();
        Learn(robot, () => robot.Find<CoursePanel>() is { Key: "^c0_guide4", Target: not null });
        var lesson = robot.See<CoursePanel>();
        var note = robot.ShowNote("10057");
        var nameField = robot.See<SqlDialog>().Object.GetBelow<DragInputField>().First().Object;
        // The lesson is put on the name field, so that the drag has to start and end beneath it.
        lesson.Show(new Spot(nameField, lesson.Key), isExplanation: true);
        robot.Until(() => lesson.IsRead).Drag(Robot.Middle(note), Robot.Middle(nameField));
        Assert.True(robot.See<SqlDialog>().HasName);
    }

    [Fact]
    public void What_was_read_before_a_break_is_not_told_again()
    {
        using var robot = NewStory();
        HashSet<string> before = [], after = [];
        Learn(robot, () => Home.newbrowserDialog is not null, said: before);
        // Loading the scene again stands for the break: the windows are gone, while the player's
        // progress stays.
        robot.Stage.Load("homecourse");
        robot.SkipTitleCard();
        Learn(robot, () => Home.newbrowserDialog is not null, said: after);
        Assert.Contains("^c0_guide1", before);
        // The introduction and the first guide were heard before the break, so neither may be told
        // again on the way back to the browser.
        Assert.DoesNotContain(after, text => text.StartsWith("^c0_course00") || text == "^c0_guide1");
    }

    /// <summary>The page opens again by itself, whether the player had read it or only found it.</summary>
    [Theory]
    [InlineData("^c0_course02_3")]
    [InlineData("^c0_course03_2")]
    public void After_a_break_the_lessons_go_on_at_his_page(string lastLesson)
    {
        using var robot = NewStory();
        Learn(robot, () => robot.Find<CoursePanel>() is { Target: not null } lesson && lesson.Key == lastLesson);
        robot.Stage.Load("home");
        robot.Click("^menu_continue").Until(() => robot.Stage.SceneName == "homecourse").SkipTitleCard();
        var said = new HashSet<string>();
        Learn(robot, () => Clue.IsOwned("10057"), said: said);
        // His page must be open again, so the lessons that lead up to it may not come back.
        Assert.DoesNotContain(said, text => text.StartsWith("^c0_course01") || text.StartsWith("^c0_course02"));
    }

    [Fact]
    public void Repeated_clicks_at_one_place_go_on_from_a_sentence()
    {
        using var robot = NewStory();
        var at = new System.Numerics.Vector2(960, 540);
        robot.Until(() => robot.Find<CoursePanel>() is { IsExplanation: true });
        var heard = new HashSet<string> { robot.See<CoursePanel>().Sentence };
        // Sixteen clicks, 0.43 seconds apart, with no regard to whether a sentence is ready for
        // them. The first sentence is already in the set, so more than 2 means that at least two
        // others came up.
        for (var t = 0.0; t < 8; t += 0.5)
        {
            robot.ClickAt(at).Wait(0.43);
            if (robot.Find<CoursePanel>() is { IsExplanation: true } lesson) heard.Add(lesson.Sentence);
        }
        Assert.True(heard.Count > 2, string.Join(" | ", heard));
    }

    [Fact]
    public void Quick_clicks_are_not_lost_to_a_new_lesson_and_only_one_to_an_open_lesson()
    {
        using var robot = NewStory();
        Learn(robot, () => robot.Find<CoursePanel>() is { Key: "^c0_course00_2", Target: not null });
        var lesson = robot.See<CoursePanel>();
        var browser = Robot.Middle(robot.See("tool" + ComputerButtonBox.Browser));
        // The button goes down on the browser icon before the next lesson is there and comes up
        // after it can be read. The press began first, so the lesson may not swallow it.
        robot.Until(() => lesson.IsRead).Press(Key.Space).Hold(browser).Until(() => lesson is { Key: "^c0_course00_3", IsRead: true }).Release(browser).Wait(1);
        Assert.NotNull(Home.newbrowserDialog);
        Home.newbrowserDialog.Hide();

        Learn(robot, () => lesson is { Key: "^c0_guide1", Target: not null });
        robot.Until(() => lesson.IsRead);
        // The first click is spent on closing the open lesson, and the second must open the
        // browser.
        for (var i = 0; i < 2; i++) robot.ClickAt(browser).Wait(0.3);
        Assert.NotNull(Home.newbrowserDialog);
    }

    /// <summary>A player who takes another way isn't sent back for clues already found, and gets the next lesson.</summary>
    [Fact]
    public void A_player_who_goes_another_way_is_left_alone()
    {
        using var robot = NewStory();
        Learn(robot, () => Clue.IsOwned("10068"));
        robot.Wait(3).Click("tool0").Click(robot.See<DeleteWindow>().okButton).Wait(0.5);      // no disguise is available yet
        robot.Click("tool2").Wait(1);
        robot.DragNote("10068", "inputpanel");
        robot.Wait(2).Click("searchitem0").Wait(2);

        // A clue that no lesson mentions. Then the picture and its date, before the name.
        robot.SearchPicture("c0_firstloaf").Shot("three-first-loaf").Take("a thermos on the sill", "10062");
        Windows.Find<PictureDialog>()!.Close();
        robot.Wait(1);
        robot.TakePicture("10058");
        // The notebook offers a search by picture. Its result takes about four seconds, and the
        // date is read from it.
        robot.Click("tool6").Wait(1).Click(Home.notebook.noteitemlist["10058"]).Wait(0.6).Click("searchInfo").Wait(4.2);
        Home.notebook.Hide();
        robot.Take("1998-05-12", "10059");
        Windows.Find<PictureDialog>()!.Close();
        robot.Wait(1);
        Learn(robot, () => Clue.IsOwned("10057"));

        // The player has found out the name alone, so the register is next, and then his letters.
        var said = new HashSet<string>();
        Learn(robot, () => playerdata.loginedMail.ContainsKey("t.conway@posthorn.nine"), said: said);
        robot.Wait(1).Click("^mails_1500112_title").Until(() => robot.Find<CoursePanel>() is { Key: "^c0_course14_4", Target: not null }, 12, "a word on what stands in the open letter");
        Learn(robot, () => Clue.IsOwned("10064"), said: said);
        // The letter's clue came before the one from the register, so the lessons have to lead
        // back to 10060 afterwards.
        Assert.False(Clue.IsOwned("10060"));
        Learn(robot, () => Clue.IsOwned("10060"), said: said);
        robot.Click("sent").Wait(0.5);      // no lesson here
        Learn(robot, () => Clue.IsOwned("10066"), said: said);
        // These lessons lead to things that the player had already found alone.
        Assert.DoesNotContain(said, text => text.StartsWith("^c0_course01") || text.StartsWith("^c0_course03") || text.StartsWith("^c0_course04"));
    }

    /// <summary>Random presses, closed windows and lost notes still lead to the end.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    [InlineData(14)]
    public void A_player_who_clicks_at_random_finds_Thomas_all_the_same(int seed)
    {
        // A fixed seed repeats the same choices, so a failing run can be played again.
        var random = new Random(seed);
        using var robot = NewStory();
        for (var round = 0; round < 60 && !Clue.IsOwned("10066"); round++)
        {
            // Zero to five random actions a round. They stop when the chat opens, which is left to
            // Learn.
            for (var i = random.Next(6); i > 0 && Home.weizhuangDialog is null; i--)
            {
                // Whatever takes a click, a press or a drag may be chosen, except what belongs to
                // an HB3Top.
                var things = robot.OnScreen.Where(o => o.GetAbove<HB3Top>() is null && o.Components.Any(c => c is IClick or IPointerDown or IBeginDrag)).ToArray();
                var at = Robot.Middle(things[random.Next(things.Length)]);
                // About one action in five is a drag to any point of the 1920 by 1080 screen, held
                // for 0 or 1 second first.
                if (random.Next(5) == 0)
                    robot.Drag(at, new(random.Next(1920), random.Next(1080)), random.Next(2)); else robot.ClickAt(at);
                robot.Wait(random.NextDouble());
            }
            // The lessons get eight seconds to repair the damage before the next random round.
            var until = Clock.Now + 8;
            Learn(robot, () => Clue.IsOwned("10066") || Clock.Now > until);
        }
        // If 60 rounds weren't enough, the lessons alone must now lead to the last clue.
        Learn(robot, () => Clue.IsOwned("10066"));
    }

    /// <summary>From the question whether to hand in the case to the desk of the next one.</summary>
    static void Finish(Robot robot, string language)
    {
        robot.Click(robot.See<DeleteWindow>().okButton);
        robot.HearCall();
        robot.See<MissionResult>();
        // The player must own exactly those clues of the case that serve some goal: none missing
        // and none extra. Both lists are sorted, since the order in which clues were found doesn't
        // matter.
        Assert.Equal(gameManager.dataManager.GetAllItems("110000").Where(clue => Clue.Goals(clue).Any()).Select(clue => clue.ID.ToString()).Order(), playerdata.itemlist.Order());
        robot.Wait(6).Shot($"three-{language}-result");
    }

    static void BeginTheNext(Robot robot)
    {
        robot.GoToNextCase().AnswerCall();
        robot.See("mailNotice");
        // A new desk alone wouldn't prove it: the player's own record must have moved on to the
        // next case.
        Assert.Equal("110001", gameManager.player.GetEventId());
    }

    internal static void BeNew(Detective me) => BeNew(me.Robot);
    static void FollowTheLessons(Detective me) => Learn(me.Robot, () => me.Robot.Find<DeleteWindow>() is not null);
    internal static void HandIn(Detective me) => Finish(me.Robot, "en-whole");

    /// <summary>
    /// The steps must run in this order, each from where the one before stopped. BeNew leaves the
    /// first lesson on screen, FollowTheLessons ends at the question whether to hand in, and HandIn
    /// answers it.
    /// </summary>
    internal static readonly Action<Detective>[] Night = [BeNew, FollowTheLessons, HandIn];

    [Fact]
    public void A_player_who_leaves_in_the_middle_of_a_lesson_goes_on_there()
    {
        using var robot = NewStory();
        // The clues stand in the order in which the lessons lead to them, with one break after
        // each.
        foreach (var clue in new[] { "10068", "10057", "10060", "10064", "10066" })
        {
            Learn(robot, () => Clue.IsOwned(clue));
            // A copy, so that it still shows the clues from before the break when the two are
            // compared.
            var found = playerdata.itemlist.ToArray();
            robot.Stage.Load("home");
            robot.Click("^menu_continue").Until(() => robot.Stage.SceneName == "homecourse").SkipTitleCard();
            Assert.Equal(found, playerdata.itemlist);
        }
        Learn(robot, () => robot.Find<DeleteWindow>() is not null);
        Finish(robot, "en-again");
        BeginTheNext(robot);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn", 1280, 960)]
    public void A_player_who_does_what_the_lessons_say_finds_Thomas(string language, int width = 1920, int height = 1080)
    {
        using var robot = NewStory(language, width, height);
        var said = new HashSet<string>();
        Learn(robot, () => robot.Find<DeleteWindow>() is not null, "three-" + language, said);
        // Each of the seven guides and ^c0_course02_1 must have been told. Other lessons may come
        // as well.
        Assert.Superset(Enumerable.Range(1, 7).Select(i => "^c0_guide" + i).Append("^c0_course02_1").ToHashSet(), said);
        Finish(robot, language);
        BeginTheNext(robot);
    }
}
