using System.Numerics;
using Engine;
using static Game.Tests.Desk;

namespace Game.Tests;

/// <summary>The first evening, as new players go through it.</summary>
public class ThreeNightsTests
{
    static Robot NewStory(string language)
    {
        var robot = new Robot(language);
        GameManager.Ready();
        robot.Stage.Load("home");
        robot.Click("^menu_new").Type("Wren").Click("^newplayer_create").Click("^btn_yes");
        robot.Until(() => robot.Stage.SceneName == "homecourse").PassCard();
        FirstLoopTests.TakeCall(robot);
        return robot;
    }

    /// <summary>Does what the lesson on screen says, and nothing else.</summary>
    static void Obey(Robot robot, CoursePanel lesson)
    {
        var target = lesson.Target!;
        if (lesson.Key is "^c0_course15_1" or "^c0_course15_2")
        {
            // Pressed for a moment, the note comes along; then the lesson points at the field.
            robot.Hold(target).Until(() => lesson.Target is { } field && field != target && lesson.IsRead, 5, "the field for the note");
            robot.Release(lesson.Target!);
        }
        else if (!Spots.IsInView(target)) robot.Scroll(target.GetAbove<ScrollView>()!, target.ScreenRect.MidY > 540 ? -3 : 3);
        else robot.Click(target);
    }

    /// <summary>Talks to Dot as Gil would.</summary>
    static void Talk(Robot robot)
    {
        foreach (var good in new[] { "2400002", "2400007", "2400011" })
            if (robot.Find(I18N.instance.getValue(gameManager.dataManager.dic24[good].title)) is { } reply && reply.GetAbove<Button>() is not null) { robot.Click(reply); return; }
        robot.Press(Key.Space);
    }

    static void Learn(Robot robot, Func<bool> enough, string? shots = null)
    {
        var (said, waited) = ("", 0.0);
        for (var end = Clock.Now + 600; !enough();)
        {
            robot.Wait(0.2);
            if (Clock.Now > end) robot.See("an end of \"" + said + "\"", 0);
            if (Home.weizhuangDialog is { chatOver: false }) Talk(robot);
            else if (robot.Find<CoursePanel>() is { IsRead: true, Target: not null } lesson)
            {
                if (shots is not null && lesson.Said != said) robot.Wait(0.3).Shot($"{shots}-{lesson.Key.Replace("^c0_", "")}");
                (said, waited) = (lesson.Said, 0);
                Obey(robot, lesson);
                robot.Wait(0.8);        // to see what comes of it
            }
            else if ((waited += 0.2) > 40) robot.See("the next lesson after \"" + said + "\"", 0);
        }
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Whoever_does_what_the_lessons_say_finds_Thomas(string language)
    {
        using var robot = NewStory(language);
        Learn(robot, () => Clue.Owned("10066"), "three-" + language);
    }
}
