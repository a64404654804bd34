/*
 * Plays small talks, built in memory, in a video dialog and checks what is heard, shown and
 * remembered while a robot presses Space and clicks replies. Each test opens a desk, hands a Talk
 * to VideoDialog.Open and lets the robot wait before its first key, because the talk takes time to
 * reach its first line. Line makes a plain line, and "with" gives a copy of it a condition, a
 * picture, an effect or a speaker. Results come from the dialog's objects or from static game
 * state such as playerdata.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Calls written as files: who speaks, and where a reply leads.</summary>
public class TalkTests
{
    static TalkLine Line(string text, params TalkReply[] replies) => new(text, SpriteAnimation.Speak, -1, replies);

    [Theory]
    [InlineData("No", "They all say that. What do you mean? | Sure | Then stay. | It is late.")]
    [InlineData("Yes", "It is late.")]
    public void A_talk_goes_on_inside_an_answer(string reply, string expected)
    {
        // Nobody has been rung in this state, so the line with After is left out and the one with
        // Before is spoken. "Yes" has no lines of its own and leads straight to "It is late."
        using var robot = Desk.Open(state: player => player.isstarttask = true);
        var talk = new Talk("110003", [
            Line("Will you stay?", new TalkReply("No", [Line("They all say that. What do you mean?", new TalkReply("Sure", [])), Line("Then stay.")]), new("Yes", [])),
            Line("You have rung him.") with { After = new(FactKind.Rung, "3700012") }, Line("It is late.") with { Before = new(FactKind.Rung, "3700012") }]);
        VideoDialog.Open(talk, "talk", Home.middle);
        var heard = new List<string>();
        robot.Until(() => robot.Find("Will you stay?") is not null, 5).Press(Key.Space).Click(reply).Wait(0.3);
        // The loop ends when the dialog is gone or its subtitle is empty. A line can still be
        // there on the next round, so it is added only if it differs from the last one heard.
        while (robot.Find<VideoDialog>() is { } call && call.Object.Find("subtitle")!.Get<Text>()!.Content is { Length: > 0 } said)
        {
            if (heard.LastOrDefault() != said) heard.Add(said);
            robot.Press(Key.Space).Wait(0.3);
            if (robot.Find("Sure") is null) continue;
            heard.Add("Sure");
            robot.Wait(0.6).Press(Key.Space).Wait(0.3);     // nothing to choose, only a line to read
        }
        Assert.Equal(expected, string.Join(" | ", heard));
        // The answer is kept under the text of the question, as the position of the reply: "No" is
        // 0 and "Yes" is 1.
        Assert.Equal(reply == "No" ? 0 : 1, playerdata.cioAnwser["Will you stay?"]);
    }

    [Fact]
    public void A_picture_is_held_up_as_long_as_it_is_spoken_of()
    {
        using var robot = Desk.Open(state: player => player.isstarttask = true);
        VideoDialog.Open(new Talk("110003", [Line("Do you know him?", new TalkReply("No", [Line("He walked out.") with { Shows = "Call/edwin" }, Line("With one suitcase.") with { Shows = "Call/edwin" }])), Line("Good night.") with { Shows = TalkLine.Lantern }]), "talk", Home.middle);
        // The image is in the dialog even while it isn't shown, so Single finds it and
        // ActiveInTree decides whether the player sees it.
        SceneObject? Photograph() =>
            robot.Find<VideoDialog>()!.Object.GetBelow<Image>().Single(image => image.Source == "Call/edwin").Object is { ActiveInTree: true } shown ? shown : null;
        Assert.Null(Photograph());
        robot.Until(() => robot.Find("Do you know him?") is not null, 5).Press(Key.Space).Click("No");
        // Two lines inside the answer show the same picture, and "Good night." shows another:
        // held, held, gone. The check comes before Space, while the line is still up.
        foreach (var held in new[] { true, true, false })
        {
            robot.Wait(3);
            Assert.Equal(held, Photograph() is not null);
            robot.Press(Key.Space);
        }
    }

    /// <summary>
    /// Writes down the cues in the order they arrive. It has to be attached to an object under Home
    /// to hear them.
    /// </summary>
    sealed class Contest : Component, ICueListener
    {
        public readonly List<(Cue, int)> Heard = [];
        public void OnCue(Cue cue, int number) => Heard.Add((cue, number));
    }

    [Fact]
    public void A_contest_hears_the_word_of_a_line_and_of_a_reply()
    {
        using var robot = Desk.Open(state: player => player.isstarttask = true);
        var contest = new Contest();
        Home.Object.Add(new SceneObject("contest").With(contest));
        VideoDialog.Open(new Talk("110003", [Line("You paused it.", new TalkReply("Yes", [], "tell stay")) with { Effect = "tell dark 40" }]), "talk", Home.middle);
        // The line's own cue must come before any key is pressed, and the reply's cue only after
        // the click. "tell dark 40" arrives as (Dark, 40), and "tell stay", which has no number,
        // as (Stay, 0).
        robot.Until(() => contest.Heard.Count == 1, 5).Press(Key.Space).Press(Key.Space).Click("Yes");
        Assert.Equal([(Cue.Dark, 40), (Cue.Stay, 0)], contest.Heard);
    }

    [Theory]
    [InlineData("", "", "", "Rir", "Vididu Rovuvuv")]
    [InlineData("Van", "", "", "Van", "V.A.N.")]
    [InlineData("Daniel", "Daniel Orme", "", "Daniel", "Daniel Orme")]
    [InlineData("helen", "Helen Hanilton", "", "helen", "Helen Hanilton")]      // a portrait that doesn't move
    [InlineData("", "", "3700081", "Vididu", "Vididu Rovuvuv")]      // from then on she uses her own name
    [InlineData("Rir", "", "3700081", "Rir", "Vididu Rovuvuv")]
    public void A_call_shows_its_face_and_its_name(string speaker, string caller, string heard, string face, string name)
    {
        using var robot = Desk.Open(state: player => (player.isstarttask, player.videotiplist) = (true, [heard]));
        // The second line names its own speaker, so the face must change to Van for that line
        // whatever the call's speaker is.
        VideoDialog.Open(new Talk("110003", [Line("Good evening.") with { Effect = "music 7" }, Line("Now you see me.") with { Speaker = "Van" }]) { Speaker = speaker, Caller = caller, Summary = "^call_continue", End = ["log"] }, "talk", Home.middle);
        robot.Wait(5).See(name);
        Assert.EndsWith("Music/7", Path.ChangeExtension(gameManager.musicManager.audiosource.Clip!.Path, null));
        Assert.NotNull(robot.See<SpriteAnimation>().ImageSource.Sprite);
        Assert.Equal(face, robot.See<SpriteAnimation>().Object.Name);
        if (heard == "") robot.Shot($"talk-{face}");
        robot.Press(Key.Space).Wait(0.3);
        Assert.Equal("Van", robot.See<SpriteAnimation>().Object.Name);
        robot.Press(Key.Space).Wait(1);
        // After the call its name stands before the summary, although Van spoke last.
        Assert.Contains(name + ": ", robot.Words);
    }
}
