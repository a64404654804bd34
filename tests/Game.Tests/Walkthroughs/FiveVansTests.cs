using Engine;

namespace Game.Tests;

/// <summary>
/// The whole hunt for five vans, from the call that begins it to the quiet after it, with its letters, calls and puzzles.
/// </summary>
public sealed class FiveVansTests
{
    const string Porter = "3700012";

    static Detective Begin(string language, string story, int width = 1920, int height = 1080, bool knowsPorter = false)
    {
        var me = new Detective(language, "110005", story, width, height, player =>
        {
            player.isstarttask = player.getMask = player.iszhiboover = true;
            if (knowsPorter) player.phoneCall.Add(Porter);
        });
        me.Robot.See("mailNotice");
        Home.mailTip.HideMail();
        Home.ShowVideoTip("3700063");
        me.HearCalls();
        return me;
    }

    internal static void Read(Detective me, string letter, params string[] clues)
    {
        if (me.IsResuming) me.Robot.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(letter), 30, "letter " + letter);
        else me.Robot.Click("mailNotice").Wait(0.5);
        me.ReadLetter(letter, clues);
        if (Home.browserMail is not null) me.CloseLetters();
    }

    internal static void Type(Detective me, string line)
    {
        me.Robot.Click("line").Type(I18N.Say(line)).Click("btnSearch");
        me.HearCalls(1);
    }

    /// <summary>Plays until one lamp is left.</summary>
    static void FindFourVans(Detective me)
    {
        FindThreeVans(me);
        StopTheThird(me);
        Read(me, "1500089");
    }

    /// <summary>The three vans that can be found by their surroundings.</summary>
    static void FindThreeVans(Detective me)
    {
        Read(me, "1500086");
        Type(me, "^zhadan_label05");
        me.Robot.See<ZhadanDialog>(10);
        me.Look("relay").RunSparks(LampServerPlayer.Orders["zhadan01"]).LeaveLamp();

        Read(me, "1500087");
        Type(me, "^zhadan_label14");
        me.Robot.LeaveLamp();
        Type(me, "^zhadan_label15");
        me.Robot.Click(me.Robot.See("btngoon", 20)).TurnPipes();
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan03"]).LeaveLamp();
    }

    /// <summary>The call about the third van asks what to do.</summary>
    static void StopTheThird(Detective me)
    {
        Read(me, "1500088", "10607");
        me.HearCalls(10);      // the remark about the pulse, and what came of it
    }

    static void VisitTheLighthouse(Detective me)
    {
        Type(me, "^zhadan_label17");
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan02"]);
        me.HearCalls(12);
    }

    /// <summary>If the lighthouse was found closed, the call there has already led to the grid.</summary>
    static void GoToTheGrid(Detective me)
    {
        if (me.Heard[^1] != "3700072") Type(me, "^zhadan_label22");
        me.Robot.RunSparks(LampServerPlayer.Orders["zhadan04"]);
        me.HearCalls(5);
    }

    /// <summary>Turns the last pipes in time, and the night goes on.</summary>
    internal static void PutOutTheLast(Detective me)
    {
        me.Look("minute").TurnPipes();
        me.HearCalls(8);
        Assert.Contains("3700078", me.Heard);
        Assert.True(playerdata.isDelVan && !playerdata.isZhadanStart);
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void By_the_lighthouse(string language, int width, int height)
    {
        using var me = Begin(language, "vans-by-the-lighthouse", width, height, knowsPorter: true);
        FindFourVans(me);
        VisitTheLighthouse(me);
        me.Robot.LeaveLamp();
        GoToTheGrid(me);
        Assert.Equal("3700069", me.Heard[^1]);
        PutOutTheLast(me);
    }

    [Fact]
    public void A_player_who_leaves_in_one_of_its_calls_hears_it_again()
    {
        using var me = Begin("en", "vans-left", knowsPorter: true);
        me.QuitsDuring.UnionWith(["3700064", "3700068", "3700069"]);
        FindThreeVans(me);
        StopTheThird(me);
        Assert.Equal("3700064", me.Heard[^1]);      // the call has come again, and no letter has to be read again

        Read(me, "1500089");
        VisitTheLighthouse(me);
        Assert.Equal("3700068", me.Heard[^1]);      // the call has come again, and the player needn't go back there
        Assert.True(playerdata.completeHideGame);

        GoToTheGrid(me);
        Assert.Equal("3700069", me.Heard[^1]);      // the last minute hadn't begun
        PutOutTheLast(me);
    }

    [Fact]
    public void Without_it_and_the_last_minute_is_tried_twice()
    {
        using var me = Begin("en", "vans");
        FindFourVans(me);
        Type(me, "^zhadan_label17");
        Assert.Equal("3700072", me.Heard[^1]);
        GoToTheGrid(me);
        Assert.Equal("3700070", me.Heard[^1]);

        me.Robot.Wait(50).TurnPipes(left: 1);
        me.HearCalls(15);
        Assert.Equal("3700076", me.Heard[^1]);
        me.Look("dark").Click("^btn_retry");
        me.HearCalls(5);
        Assert.Equal("3700070", me.Heard[^1]);
        me.QuitsDuring.Add("3700078");     // leaves in this call, and hears it again
        PutOutTheLast(me);
    }

    [Theory]
    [InlineData(true, Tracks.NightPorter)]
    [InlineData(false, Tracks.LampNight)]
    public void From_then_on_until_Van_sleeps_the_desk_is_quiet(bool isDelVan, int track)
    {
        using var robot = Desk.Open("110005", state: player => (player.isstarttask, player.isDelVan) = (true, isDelVan)).Wait(2);
        var music = gameManager.musicManager.audiosource.Clip;
        Assert.NotNull(music);
        Assert.Same(Resources.Sound($"Music/{track}"), music);
    }
}
