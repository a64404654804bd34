/*
 * Plays recordings in the mail client's player window and checks position, pausing and the end,
 * and how the window gets along with calls, clues and the open notes. Most tests open a recording
 * by name and set its slider to 1, which ends it at once instead of playing it through. At its end
 * a waiting call may come, and the window then tells the player about clues not yet taken.
 */
using Engine;

namespace Game.Tests;

/// <summary>Recordings in letters: playing them, and reading along.</summary>
public class RecordingTests
{
    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void The_tape_runs_halts_and_moves(string language, int width, int height)
    {
        using var robot = Desk.Open("110001", language, player => player.isstarttask = true, width, height);
        Windows.Open<BrowserMail>().Login("evenings@defoss.nine", "Quota142");
        robot.Wait(1).Click(I18N.instance.getValue(Tables.Letters["1500010"].title)).Wait(0.5).Shot($"tape-{language}-0-letter");
        // A click in the middle of the line starts the recording half way through. After 1.5
        // seconds the position must therefore lie between half the length and 1.5 beyond it.
        var line = robot.See("playingLine").Parent!.ScreenRect;
        robot.ClickAt(new(line.MidX, line.MidY)).Wait(1.5);     // works like its button
        var tape = Windows.Find<MailListDialog>()!;
        Assert.True(tape.IsPlaying);
        Assert.InRange(tape.Position, tape.Length / 2, tape.Length / 2 + 1.5);
        tape.Close();
        // The button starts from the beginning, so the 8 seconds of waiting give a position just
        // under 8, whatever was played before.
        robot.Wait(0.5).Click("btn_play").Wait(8).Shot($"tape-{language}-1-runs");
        tape = Windows.Find<MailListDialog>()!;
        Assert.InRange(tape.Position, 7, 8);

        robot.Click(tape.Object.Find("btn_play")!).Wait(2);
        // Had it run on during the two seconds, the position would be close to 10, above the upper
        // limit.
        Assert.InRange(tape.Position, 7, 9);        // it is paused
        robot.Click(tape.Object.Find("btn_play")!);
        var bar = tape.Object.GetBelow<Slider>().Single().Object.ScreenRect;
        // Two units from the right end the recording is nearly over, and the wait lets it finish.
        // The position must then stop exactly at the length.
        robot.ClickAt(new(bar.Right - 2, bar.MidY)).Wait(2).Shot($"tape-{language}-2-over");
        Assert.Equal(tape.Length, tape.Position);
        Assert.NotNull(tape.Object.Find("line11"));

        var dark = tape.Object.GetBelow<ChatBak>().Single();
        Assert.False(dark.Object.Active);       // otherwise black bars would move along with the window

        tape.Close();
        robot.Wait(1.5);
        // The music is back at full volume once the window has been gone for a while.
        Assert.Equal(1, gameManager.musicManager.audiosource.Volume);
    }

    [Fact]
    public void No_call_comes_while_it_runs_and_calls_come_after_it()
    {
        using var robot = Desk.Open("110001", "cn", player => player.isstarttask = true).Wait(1);
        var tape = MailListDialog.Open("harris");
        // A bar counts as dark if it reaches more than a unit into the 1080 high screen; bars that
        // have slid out past the upper or lower edge don't count.
        bool IsDark() =>
            tape.Object.GetBelow<ChatBak>().Single().Object.Children.Any(bar => robot.OnScreen.Contains(bar) && bar.ScreenRect is { Top: < 1079, Bottom: > 1 });
        robot.Wait(1);
        // The call is asked for while the recording runs, so it has to wait: no call yet, and the
        // screen stays dark.
        Home.ShowVideoTip("3700009");
        robot.Wait(1);
        Assert.Equal((false, true), (Home.isshowvideo, IsDark()));

        // Another window covers the recording as it ends.
        robot.Click("tool2").Wait(1);
        // Ends the recording while the browser covers it; the waiting call must come even so, and
        // the dark bars must go.
        tape.Object.GetBelow<Slider>().Single().Value = 1;
        robot.Until(() => Home.isshowvideo, 2, "the call that waited").Wait(0.5);
        Assert.False(IsDark());
        robot.HearCall();

        // A message says that the recording contains clues.
        robot.Until(() => tape.Object.GetBelow<UntakenCluesNotice>().Any(), 2, "a word on the clues in it");

        // Opening a recording whose window is already there gives back that window and not a
        // second one.
        Assert.Same(tape, MailListDialog.Open("harris"));
        robot.Wait(0.5).Click(tape.Object.Find("btn_play")!).Shot("tape-harris");
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void A_player_who_has_taken_one_thing_from_it_is_told_that_there_is_more(string language)
    {
        using var robot = Desk.Open("110001", language, player => player.isstarttask = true).Wait(1);
        var tape = MailListDialog.Open("harris");
        robot.Wait(1);
        tape.Object.GetBelow<Slider>().Single().Value = 1;
        robot.See("^talk_keep", 5);
        // The list is fixed before the first phrase is taken. Evaluated later, it would shrink as
        // IsUntaken turns false.
        var phrases = tape.Object.GetBelow<MultiplyTextRedImage>().Where(phrase => phrase.IsUntaken).ToArray();
        foreach (var phrase in phrases)
        {
            // For the first phrase the general message is on screen; after it the message that
            // there is more has to show, until the last phrase is taken.
            if (phrase != phrases[0]) robot.ScrollTo(robot.See("^talk_keep_more", 0));
            robot.Shot($"tape-{language}-more");
            robot.Take(phrase.content, phrase.itemid);
            Assert.Null(robot.Find("^talk_keep"));
        }
        // With a single phrase the message about more clues would never have been tested.
        Assert.True(phrases.Length > 1);
        Assert.Null(robot.Find("^talk_keep_more"));
    }

    /// <summary>The page, the open notes and the recording leave no other place for her.</summary>
    [Theory, InlineData("en"), InlineData("cn")]
    public void A_call_that_follows_it_does_not_cover_it(string language)
    {
        var cluesInIt = Playback.Read("kitchen").Lines.Select(line => line.Clue);
        using var robot = Desk.Open("110005", language, player =>
        {
            player.isstarttask = true;
            // Fills the notes with 20 clues but leaves out those of the recording, since the
            // message about untaken clues is awaited below.
            player.itemlist = [.. Tables.Clues.Keys.Except(cluesInIt).Take(20)];
        }).Wait(1);
        Home.OpenPage("20376", asOwner: false);
        robot.Wait(1).Click("tool6").Wait(1);
        var tape = MailListDialog.Open("kitchen");
        robot.Wait(1);
        tape.Object.GetBelow<Slider>().Single().Value = 1;
        robot.See("^talk_keep", 5);
        Consequences.Do("ring 3700067");
        var card = robot.See("subtitle").Parent!;
        robot.Wait(1).Shot("tape-call-" + language);
        // The call's card, found as the parent of its subtitle, has to find a place clear of the
        // recording although page and notes are open as well.
        Assert.False(card.ScreenRect.IntersectsWith(tape.ScreenArea));
    }

    [Fact]
    public void Escape_closes_the_recording_from_which_a_phrase_was_just_taken_and_not_the_open_notes()
    {
        using var robot = Desk.Open("110001", "en", player => player.isstarttask = true).Wait(1);
        // The notes are opened before the recording, so there are two things that Escape could
        // close.
        robot.Click("tool6").Wait(1);
        var tape = MailListDialog.Open("harris");
        robot.Wait(1);
        tape.Object.GetBelow<Slider>().Single().Value = 1;
        robot.See("^talk_keep", 5);
        var phrase = tape.Object.GetBelow<MultiplyTextRedImage>().First(phrase => phrase.IsUntaken);
        // Taking the phrase adds to the open notes, which might then get the key instead. Escape
        // has to go to the recording and leave the notes showing.
        robot.Click(robot.ScrollTo(phrase.Object.Children[0])).Wait(0.5).Click("btn_add").Wait(1).Press(Key.Escape).Wait(0.5);
        Assert.Null(Windows.Find<MailListDialog>());
        Assert.True(Home.Evidence.isshow);
    }
}
