using Engine;

namespace Game.Tests;

/// <summary>Five vans, one lamp too many in each: letters, a map, a clock, and every tool there is.</summary>
public sealed class HuntTests
{
    const string Porter = "3700012", Badge = "10476";

    static Detective Begin(string language = "en", int width = 1920, int height = 1080, bool porter = false, string story = "hunt")
    {
        var me = new Detective(language, "110005", story, width, height, player =>
        {
            player.isstarttask = player.getMask = true;
            player.itemlist = [Badge];
            player.videotiplist = [.. Desk.CallsOf("110005").Where(call => !HuntState.Plan.Stages.Any(stage => stage.Calls.Contains(call)))];
            if (porter) player.phoneCall = [Porter];
        });
        Consequences.Do("hunt");
        return me;
    }

    static NewZhadanDialog Map => Windows.Find<NewZhadanDialog>()!;

    static string Title(string letter) => I18N.Say(gameManager.dataManager.dic15[letter].title);

    static void Read(Detective me, string letter, params string[] clues)
    {
        me.Robot.Until(() => playerdata.Mailbox(HomeScene.OwnMailbox)!.ContainsKey(letter), 10, "letter " + letter);
        me.Robot.Wait(1);
        me.Robot.Click("tool8").Wait(0.8);
        me.Letter(letter, clues);
        me.CloseLetters();
    }

    static void Type(Detective me, string name)
    {
        me.Robot.Click("line").Type(name);
        me.Look(name).Click("btnSearch");
    }

    static void FirstLamp(Detective me)
    {
        Read(me, "1500086", "10602");
        me.Search("10602", "20370");
        me.Take("10620");
        me.Search("10620", "20371");
        me.Take("10622", "10621", "10586");
    }

    static void GoBehindTheFirstLamp(Detective me)
    {
        Type(me, "gasworks-7");
        me.Robot.See("^zhadan_label38");
        me.Look("no-such-line").Until(() => me.Robot.Find<NewZhadanLogin>() is null, 5);
        Type(me, "Gasworks-7");
        me.Robot.RunSparks(Electrician.Orders["zhadan01"]).LeaveLamp();
        me.Look("one");
    }

    static void TwoLamps(Detective me)
    {
        Read(me, "1500087", "10605", "10633");
        me.Search("10605", "20372");
        me.Take("10624", "10623");
        me.PutOnFace();
        me.Talk();
        me.Take("10606", "10626");
        me.Search("10606", "20373");
        me.Take("10627", "10628");
    }

    static void GoBehindTheTower(Detective me)
    {
        Type(me, "Harbour-22");
        me.Robot.LeaveLamp();
        Type(me, "Clocktower-9");
        me.Robot.Click(me.Robot.See("btngoon", 20)).Wait(0.5).TurnPipes();
        me.Robot.RunSparks(Electrician.Orders["zhadan03"]).LeaveLamp();
    }

    /// <summary>The clock runs on, and somebody must say what happens to a driver who can't stop talking.</summary>
    static void TheShyOne(Detective me, int answer = 0)
    {
        Read(me, "1500088", "10607");
        me.Robot.Until(() => Home.isshowvideo, 6, "the question").HearCall(answer);
    }

    static void FindTheFifthVan(Detective me)
    {
        Read(me, "1500089", "10606", "10626", "10610");
        me.Search("10606", "20373");
        me.Take("10635", "10634");
        me.Robot.Click("tool13").Wait(4);
        me.Look("tracking").Click("btn_sure").Click(me.Robot.See("btn_question", 60)).Wait(2);
        me.Robot.Until(() => me.Robot.OnScreen.Any(o => o.Name == "face_right" && o.Scale.X > 1.3f), 12, "his face under the lens").Press(Key.Space).Wait(3.6);
        me.Robot.Click("btn_sure").Until(() => playerdata.surveillanceRecord.Count > 0, 30).Wait(3);
        me.Look("fence").Click("^tracking_keep").Wait(0.5).Click("btn_add").Until(() => Clue.Owned("10636"), 4).Wait(2);
        me.Robot.Click(Windows.Find<ZhuizongDialog>()!.btn_close!.Object).Wait(1);
    }

    static void ReadTheSign(Detective me)
    {
        me.Robot.Click(me.Robot.Note("10636").Object).Wait(1).Click("searchInfo").Wait(4);
        me.Take("10632");
        me.Robot.Click(Windows.Find<PictureDialog>()!.Object.Find("btn_close")!).Wait(0.5);
    }

    static void HearTheKitchen(Detective me)
    {
        me.Robot.Click("tool8").Wait(0.8).Click(Title("1500089")).Wait(0.5);
        me.Follow();
        me.Carry("10626", me.Robot.See("inputObj"));
        me.Robot.Click("runBtn").Wait(1);
        me.Look("kitchen").Click("btn_play").Wait(50);
        me.Look("tape");
    }

    /// <summary>So that nobody is hurried by what has been found.</summary>
    static void GoToTheGrid(Detective me)
    {
        Type(me, "Northgrid-1");
        me.Robot.RunSparks(Electrician.Orders["zhadan04"]);
        me.Robot.Until(() => Home.isshowvideo, 20, "the last minute").HearCall().TurnPipes();
        me.Robot.Until(() => Contest.Find<Hunt>() is null, 10, "the end of the hunt");
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1440, 1080)]
    public void Every_lamp_is_found_by_what_people_say(string language, int width, int height)
    {
        using var me = Begin(language, width, height, porter: true);
        FirstLamp(me);
        GoBehindTheFirstLamp(me);
        TwoLamps(me);
        GoBehindTheTower(me);
        TheShyOne(me);
        FindTheFifthVan(me);
        ReadTheSign(me);
        HearTheKitchen(me);
        GoToTheGrid(me);
    }
}
