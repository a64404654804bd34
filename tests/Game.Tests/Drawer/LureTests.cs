/*
 * Plays the older lures from the sending to the visit: the bar of PhishingLink, the telephone or
 * computer that is entered, and the mail form. The tests open case 110002 and follow the windows
 * by waiting, so their numbers depend on the timing of those windows. Victim is one shared object,
 * used by the link and the telephone alike, and one test writes to its `collect` before the
 * telephone opens.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Older ways to send a lure, and the telephone that opens when it works.</summary>
public class LureTests
{
    static DATA33 Victim => PhishPhone.Victim;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_lure_fills_its_bar_in_jumps_and_opens_a_telephone_or_stops_on_the_way(bool succeeds)
    {
        using var robot = Desk.OpenWithTask("110002");
        Windows.Open(new PhishingLink(succeeds, isPhone: true, Victim, PhishPhone.AddSampleApps()));
        var bar = robot.Wait(0.5).See<LinkBar>();
        if (!succeeds)
        {
            robot.See("^txt_fishdialog10", 12);
            // One jump of three is made, or two of four; each ends in its own part of the bar.
            Assert.InRange(bar.Jumps.Count, 1, 2);
            // A lure that fails stops in the first half of the 20 steps. One jump of three ends at
            // 7 at most, two of four at 10 at most.
            Assert.True(bar.loadStep == bar.Jumps[^1] && bar.loadStep <= 10);
            robot.Click("againBtn").Wait(0.5);
            Assert.Equal((true, true), (Windows.Find<PhishingDialog1>() is not null, Windows.Find<PhishingLink>() is null));
            return;
        }
        robot.See("^txt_fishdialog9", 12);
        Assert.InRange(bar.Jumps.Count, 3, 4);
        // Jump i must end in its own share of the bar. The second of three lies between 6 and 14,
        // the second of four between 5 and 10. The last jump is left out here because it has to
        // end at exactly 20.
        for (var i = 0; i < bar.Jumps.Count - 1; i++)
            Assert.InRange(bar.Jumps[i], Math.Floor(20f * i / bar.Jumps.Count), Math.Ceiling(20f * (i + 1) / bar.Jumps.Count));
        // A full bar does not open the telephone at once; it comes within the next 1.5 seconds,
        // and the link window is gone by then.
        Assert.Equal((20, false), (bar.Jumps[^1], Windows.Find<PhishPhone>() is not null));
        robot.Wait(1.5);
        Assert.Equal((true, true), (Windows.Find<PhishPhone>() is not null, Windows.Find<PhishingLink>() is null));
    }

    [Fact]
    public void Applications_lie_one_over_the_other_and_show_what_is_there()
    {
        using var robot = Desk.OpenWithTask("110002");
        var phone = Windows.Open<PhishPhone>();
        robot.Wait(0.5).Click("btn_vir").Wait(0.4).Click("^btn_yes").Wait(0.5).See<VirLink>();
        // This window closes without a press.
        robot.Until(() => Windows.Find<VirLink>() is null, 13);
        robot.Click("^img").Wait(0.2).Click("img_info").Wait(0.2).Click("back").Wait(0.2);
        // Two pages were opened, one over the other. The first step back uncovers the lower one,
        // so the telephone is still in an application; the second reaches its start screen.
        Assert.True(phone.IsInApp);
        robot.Click("back").Wait(0.2);
        Assert.False(phone.IsInApp);

        robot.Click("^call_record").Wait(0.2);
        Assert.DoesNotContain(".", robot.See("num").Get<Text>()!.Content);
        robot.Click("back").Wait(0.2).Click("^file_name05").Wait(0.2);
        Assert.Null(robot.Find("imgcontent"));      // no clue is left from the page before
        robot.Click("back").Wait(0.2).Click("^btntool09").Wait(0.2).See("fishPhoneHistoryYes");
    }

    /// <summary>
    /// Both times count from the moment the content is active. The waits up to ^close_link make
    /// 22.4 seconds, and the rest is taken from `open`: 0.2 more in the first case, 2.6 in the
    /// second. The closing is checked 0.4 seconds after `closed`, to leave some room.
    /// </summary>
    [Theory]
    [InlineData(false, 22.6, 23.4)]     // agreeing to leave closes the telephone at once
    [InlineData(true, 25, 25.6)]
    public void The_owner_notices_and_only_who_has_everything_is_done(bool stays, double open, double closed)
    {
        using var robot = Desk.OpenWithTask("110002");
        // The victim now has a single clue to collect. It is put among the player's items only if
        // `stays` is true, and IsDone must give the same answer.
        Victim.collect = "#" + gameManager.dataManager.GetAllItems("110002")[0].ID;
        if (stays) playerdata.itemlist.Add(Victim.collect.Ids()[0]);
        var phone = Windows.Open<PhishPhone>();
        robot.Until(() => phone.content.Active);
        robot.Wait(4).See("^link_type02");
        robot.Wait(12).See("^link_type03");
        robot.Wait(6.4).See("^close_link");
        robot.Wait(open - 22.4);
        Assert.NotNull(Windows.Find<PhishPhone>());
        if (!stays) robot.Click("^btn_ok");
        robot.Wait(closed - open + 0.4);
        Assert.Null(Windows.Find<PhishPhone>());
        Assert.Null(robot.Find("^close_link"));
        Assert.Equal(stays, Intrusion.IsDone(Victim));
        if (stays) return;
        robot.See<VideoDialog>(5);
        // The way to the failure may lead through videos, so each turn presses Space while one is
        // showing. "readgame" then leads back to the choice of a lure.
        robot.Until(() =>
        {
            if (Home.isshowvideo) robot.Press(Key.Space).Wait(0.3);
            return robot.Find<TaskFailed>() is not null;
        }).Wait(6).Click("readgame").Wait(1.5).See<PhishingDialog1>();
    }

    [Fact]
    public void Folders_of_a_computer_open_and_close_and_the_visit_ends_only_after_a_press()
    {
        using var robot = Desk.OpenWithTask("110002");
        Windows.Open<PishCmp>();
        robot.Wait(0.5);
        // The back button is missing at the top and present inside a folder, even an empty one, so
        // it tells where the visitor is.
        Assert.Null(robot.Find("bakBtn"));
        robot.Click("^btn_mail").Wait(0.2);        // an empty folder
        robot.Click("bakBtn").Wait(0.2).See("^file_name05");
        Assert.Null(robot.Find("bakBtn"));
        robot.Wait(25).See("^close_link");
        robot.Click("^btn_ok").Wait(1);
        Assert.Null(Windows.Find<PishCmp>());
    }

    [Fact]
    public void A_lure_by_mail_takes_three_steps()
    {
        using var robot = Desk.OpenWithTask("110002");
        var links = FishDialog1.SampleLinks();
        var form = Windows.Open(new FishDialog1(links));
        robot.Wait(0.5).Click("fishitem" + links[0].ID).Click("fishitem" + links[1].ID);
        // The second click takes the selection away from the first link; `choiceLinkID` holds the
        // same id as text.
        Assert.Equal([links[1].ID], form.Object.GetBelow<FishItem2>().Where(item => item.isSelect).Select(item => item.Link.ID));
        Assert.Equal(links[1].ID.ToString(), form.choiceLinkID);
        robot.Click("btn_go").Wait(0.5).Click("btn_send").Wait(11).See("4");
        robot.Wait(11.5).See("100%");
        robot.See("btn_checkfile");
    }
}
