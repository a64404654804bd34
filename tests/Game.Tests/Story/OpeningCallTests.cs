/*
 * Plays a chapter's opening call through a robot that waits, clicks and takes shots. One test
 * walks through the lines of the chapter's own dialog file, compares each with the subtitle, takes
 * the first reply where there is one, and then checks that the task has started and is in the
 * autosave. The other lets the call ring and looks in the error output for the achievement.
 */
using System.Numerics;
using Data;
using Engine;

namespace Game.Tests;

/// <summary>The first call of a chapter: the player answers, listens, replies, and gets the task.</summary>
public class OpeningCallTests
{
    static readonly Vector2 nowhere = new(960, 1000);

    /// <param name="hurried">Clicks before each line is typed out; otherwise waits for every voice to end.</param>
    [Theory]
    [InlineData("110000", "en", true)]
    [InlineData("110000", "cn", true)]
    [InlineData("110000", "en", false)]
    [InlineData("110000", "cn", false)]
    [InlineData("110001", "en", true)]
    [InlineData("110001", "cn", true)]
    [InlineData("110001", "en", false)]
    [InlineData("110001", "cn", false)]
    [InlineData("110005", "en", true)]
    [InlineData("110005", "cn", false)]
    public void The_first_call_leads_to_the_task(string chapter, string language, bool hurried)
    {
        using var robot = Desk.Open(chapter, language, player => player.nickname = "Wren");
        var player = playerdata;
        var lines = WindowFile.Read<Talk>(Resources.Root, "videoDialog" + chapter).Lines;

        var answer = robot.See<VideoTip>(5.5).btn_call;
        robot.Wait(0.8).Shot($"{chapter}-{language}-rings");
        robot.Click(answer);
        var call = robot.See<VideoDialog>();
        var subtitle = call.Object.Find("subtitle")!.Get<Text>()!;

        var face = robot.See<SpriteAnimation>();
        robot.Until(() => subtitle.Content != "", 4, "the first line, by itself");
        for (var i = 0; i < lines.Length; i++)
        {
            var words = I18N.instance.getValue(lines[i].Text, "Wren");
            Assert.Equal(words, subtitle.Content);
            if (i == 0) robot.Wait(1).Shot($"{chapter}-{language}-speaks");
            // A fully shown line has int.MaxValue visible characters, whatever its length. The
            // face must also be back to Normal, which marks the end of the voice.
            if (!hurried)
                robot.Until(() => face.state == SpriteAnimation.Normal && subtitle.VisibleCharacters == int.MaxValue, 30, "the end of the voice");
            else if (subtitle.VisibleCharacters < words.Length) robot.ClickAt(nowhere);
            // The hurried click is made only while the line is still being typed, because a click
            // on a complete line would already lead on to the next.
            Assert.Equal(int.MaxValue, subtitle.VisibleCharacters);

            robot.Wait(0.7).ClickAt(nowhere);
            if (lines[i].Replies.Length == 0) continue;
            var reply = I18N.instance.getValue(lines[i].Replies[0].Text);
            robot.See(reply);
            robot.Wait(0.4).Shot($"{chapter}-{language}-replies{i}");
            robot.Click(reply);
            robot.Wait(1);
        }

        Assert.True(player.isstarttask);
        robot.Until(() => !call.Alive, 1, "the end of the call");
        Assert.False(Home.isshowvideo);
        robot.Wait(0.4);
        // Read from the autosave and not from the running player, so the started task must have
        // been saved without any further action.
        Assert.True(gameManager.saveManager.GetAutoSaveItem()!.isstarttask);
        Assert.True(Home.computerButtonBox.iscanclick);
        robot.Wait(8).Shot($"{chapter}-{language}-desktop");
    }

    [Theory]
    [InlineData("110000", false, true)]
    [InlineData("110000", true, false)]
    [InlineData("110001", false, false)]
    public void Not_answering_the_first_evening_for_half_an_hour_is_an_achievement(string chapter, bool answers, bool isIdle)
    {
        var (told, console) = (new StringWriter(), Console.Error);
        Console.SetError(told);
        using var robot = Desk.Open(chapter);
        bool IsTold() => told.ToString().Contains("nowork");
        var answer = robot.See<VideoTip>(5.5).btn_call;
        // Half an hour is 1800 s. The ring is seen within 5.5 s, so 1790 s more stay just below
        // the limit and the next 15 s pass it.
        robot.Wait(1790);
        Assert.False(IsTold());
        if (answers) robot.Click(answer);
        robot.Wait(15);
        // Console.Error belongs to the whole process, so it is put back before the final assertion
        // can throw.
        Console.SetError(console);
        Assert.Equal(isIdle, IsTold());
    }
}
