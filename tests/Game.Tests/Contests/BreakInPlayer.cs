using Data;
using Engine;

namespace Game.Tests;

/// <summary>Breaks into servers and telephones, and hears the calls on the way.</summary>
static class BreakInPlayer
{
    /// <summary>
    /// From the list of targets until the server's files are shown. If the server
    /// asks for its owner's voice, the first two tries are wrong, and a call helps.
    /// </summary>
    public static void EnterServer(this Detective me, string target)
    {
        var (robot, row) = (me.Robot, Tables.Targets[target]);
        me.ChooseTarget(target, 2.4);
        me.Look("server");
        robot.Type(I18N.Say(row.url)).Press(Key.Enter);
        if (row.type == 1)
        {
            robot.See("btn_sound", 30);
            me.HearCalls();
            robot.Click("btn_sound").Wait(2.8);
            me.Look("voice").Wait(1).Click("btn_sound").Wait(3.8);
            me.HearCalls();
            robot.See("slider_hor").Get<Slider>()!.Value = 0.8f;
            robot.See("slider_ver").Get<Slider>()!.Value = 0.9f;
            robot.Click("btn_sound");
        }
        robot.Until(() => Home.invadeDialog!.pojieSucc, 40).Wait(0.6);
        me.Look("inside").Click("btnOk").Wait(0.5);
    }

    /// <summary>From the list of targets until the telephone's home screen is shown.</summary>
    /// <param name="picture">The lure that its owner opens at once.</param>
    public static void EnterTelephone(this Detective me, string target, string picture)
    {
        var robot = me.Robot;
        me.ChooseTarget(target, 0.6);
        me.Look("lures").Click(picture).Wait(0.5).Click("btnStart").Until(() => Windows.Find<FishPhoneInvadeDialog>() is not null, 20).Wait(1.5);
        me.HearCalls();
        me.Look("address");
        var address = WindowFile.Read<Machine>(Resources.Root, target).Lures.GetValueOrDefault(picture) ?? I18N.Say(Tables.Targets[target].url);
        robot.Type(address).Press(Key.Enter).Until(() => Windows.Find<InvadePhoneDialog>() is not null, 20).Wait(2.8).Click("sureBtn").Wait(0.5);
        var handle = Robot.Middle(robot.See("btnOpen"));
        robot.Drag(handle, handle with { X = handle.X + 400 }).Wait(1);
    }

    static void ChooseTarget(this Detective me, string target, double opens)
    {
        me.Robot.Click("tool12").Wait(0.6).Click(me.Robot.See("fishitem" + target).Find("sendBtn")!).Wait(opens);
        me.HearCalls();
    }
}
