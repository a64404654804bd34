/*
 * Guards the format of the saved player and the rules for resetting a chapter. Written sends a
 * player through SaveFile to the disk and returns the JSON found there, so names, order and null
 * values are checked as a save really holds them. Other tests read states written by hand, or
 * compare the fields before and after ClearEvent0. The last ones cover the counting of reports and
 * of unread mail.
 */
using System.Reflection;
using System.Numerics;
using System.Text.Json;
using Engine;

namespace Game.Tests;

public class PlayerDataTests
{
    /// <summary>All fields that saves have ever had, in order. Never remove a name here.</summary>
    const string order = """
        lastMailName lastMailPwd lastChatName lastChatPwd resultDayVal resultHourVal nickname eventid eventno startTime
        endTime accountTime getMask getSql danger newsHotVal missionlist chatLoginID maillist loginedMail weizhuang
        isovertask notoversubmitcount sendMess isCourseOver isCourse00 isCourse01 isCourse02 isCourse03 isCourse04
        isCourse05 isCourse06 isCourse07 isCourse08 isCourse09 isCourse10 isCourse11 isCourse12 isCourse13 isCourse14
        isCourse15 isCourse16 isTuli01 isTuli02 isTuli03 isTuli04 isTuli05 isTuli06 isTuli07 isYulunCourse01
        isYulunCourse04 isstartgetemailitem weizhuangpos delSec camChatInfo mainChatInfo fishLink surveillancelist
        phoneCall phoneRecord calledStep canweizhuangcondition videotiplist itemlist isstarttask newsidlist loglist
        reasoninglist surveillanceRecord savetime lookupnews camFailedTime logRealName alllevelinfo islast4 ishasciovoice
        ishastomblancovoice isvoiceopen isenterhoutai isopenreport isopenfolder2 isopenfolder3 isopenfolder4
        isCanPlayYulun isYulunGameOver twodriveVanType cioAnwser isshowhoutaizimu0 isshowhoutaizimu1 isshowhoutaizimu2
        isshowhoutaizimu3 isshowhoutaizimu4 isreport1open isreport2open isreport3open isreport4open isreport5open
        isreport6open isreport7open isreport8open isreport9open isreport10open isreport11open isreport12open
        isreport13open isreport14open isstartselectnored isfixredline isTriggerBoom boomLastTime boomList canPlayHideGame
        OpenedMail OpenMail completeHideGame zhadanhide isZhadanStart zhadantime temporaryhopelist hopelist
        livebroadingstep livebroadingcurrenthopeid hopestep leftshowspecials livebroadinglefttime islivecourse
        leftshowspecials0102 leftshowspecials0304 leftshowspecials05 compeletehopelist livebroadinganswerrecords
        livebroadingchatstep islookcio2300087 islookcio2300088 islookcio2300089 isDelVan livebroadingfailedcount
        livesqlbtncourse iszhiboover isDeledVan livebroadtotaltime boardpages yulun heard opened found asked told due seen sought unread
        """;

    /// <summary>
    /// Shared by the tests of this class, which xUnit runs one after another, so they don't
    /// overwrite each other's file.
    /// </summary>
    static readonly string path = Path.Combine(UserFolder.Path, "state.es3");

    /// <summary>
    /// The save is JSON within JSON: the property playerdata is a string that holds the state, so
    /// it is parsed twice.
    /// </summary>
    static JsonElement Written(PlayerData player)
    {
        SaveFile.Write(path, player);
        var container = JsonDocument.Parse(File.ReadAllText(path)).RootElement;
        return JsonDocument.Parse(container.GetProperty("playerdata").GetString()!).RootElement;
    }

    [Fact]
    public void Members_are_written_in_their_order()
    {
        var state = Written(new PlayerData());
        // The names of removed fields stay in the list above and are taken out here, so the rest
        // must still be written in the old order. Take then leaves out whatever comes after them,
        // and a new field doesn't break the test.
        var names = order.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Except(SaveFile.RemovedFields).ToArray();
        // New fields come after them.
        Assert.Equal(names, state.EnumerateObject().Select(member => member.Name).Take(names.Length));
        // In a new player only these four of the listed fields are null. Another one that becomes
        // null fails here.
        Assert.Equal(["resultDayVal", "resultHourVal", "yulun", "due"], state.EnumerateObject().Take(names.Length).Where(member => member.Value.ValueKind == JsonValueKind.Null).Select(member => member.Name));
    }

    [Fact]
    public void Maps_keep_their_order_also_after_removing_and_adding_again()
    {
        var player = new PlayerData { alllevelinfo = { [1] = "12", [1001] = "40", [2] = "3" } };
        player.maillist["box"] = [new() { ["1"] = 0, ["2"] = 1, ["3"] = 2 }];
        player.surveillancelist["Ann"] = [new Vector2(1.5f, -2)];
        // An ordinary Dictionary may put the new entry into the gap left by the removed one. Here
        // it has to go to the end, so 1, 1001, 2 becomes 1001, 2, 1.
        player.alllevelinfo.Remove(1);
        player.alllevelinfo.Add(1, "15");
        player.maillist["box"][0].Remove("2");
        player.maillist["box"][0].Add("2", 0);

        var state = Written(player);
        Assert.Equal("""{"1001":"40","2":"3","1":"15"}""", state.GetProperty("alllevelinfo").GetRawText());
        Assert.Equal("""{"box":[{"1":0,"3":2,"2":0}]}""", state.GetProperty("maillist").GetRawText());

        // Reading must keep the order as well, not only writing.
        var read = SaveFile.Read(path)!;
        Assert.Equal([1001, 2, 1], read.alllevelinfo.Keys);
        Assert.Equal(["1", "3", "2"], read.MailKeylist("box"));
        Assert.Equal(new Vector2(1.5f, -2), read.surveillancelist["Ann"][0]);
    }

    /// <summary>
    /// A field that nobody knows does no harm, and missing ones are allowed. A null list, a state
    /// that is cut off and a bare null make Read return null instead of throwing.
    /// </summary>
    [Theory]
    [InlineData("""{"eventid":3,"fromTheFuture":[1]}""", true)]
    [InlineData("""{"itemlist":null}""", false)]
    [InlineData("""{"eventid":3""", false)]
    [InlineData("null", false)]
    public void An_older_or_newer_state_is_read_and_a_broken_one_is_not(string state, bool readable)
    {
        // Builds the outer container by hand, since SaveFile.Write could not produce the broken
        // states.
        File.WriteAllText(path, JsonSerializer.Serialize(new { playerdata = state }));
        var player = SaveFile.Read(path);
        Assert.Equal(readable, player is not null);
        if (player is null) return;
        Assert.Equal(3, player.eventid);
        // The state doesn't mention these two fields, so they must have the values of a new
        // player.
        Assert.Equal("1400016", player.chatLoginID);
        Assert.Equal(-1, player.notoversubmitcount);
    }

    [Fact]
    public void A_chapter_reset_keeps_what_outlives_chapters()
    {
        var player = new PlayerData { nickname = "Ann", eventid = 4, accountTime = 60, isCourse16 = 1, isreport14open = 1, isTriggerBoom = true };
        // The values set here differ from those expected after the reset, or the test couldn't
        // tell whether ClearEvent0 did anything.
        player.boomList[2] = "0";
        player.itemlist.Add("10001");
        player.cioAnwser["^q"] = 1;
        player.ClearEvent0();
        Assert.Equal(("Ann", 4, 60L, 1, 1), (player.nickname, player.eventid, player.accountTime, player.isCourse16, player.cioAnwser.Count));
        // Not everything is emptied: this entry of boomList becomes "3300009" and islivecourse is
        // true, while the report, the flag and the items are cleared.
        Assert.Equal((0, false, "3300009", 0, true), (player.isreport14open, player.isTriggerBoom, player.boomList[2], player.itemlist.Count, player.islivecourse));
    }

    /// <summary>Fills every field, and resets the chapter.</summary>
    [Fact]
    public void A_chapter_reset_clears_every_field_but_these()
    {
        var player = new PlayerData();
        var fields = typeof(PlayerData).GetFields(BindingFlags.Public | BindingFlags.Instance).Where(field => field.Name != nameof(PlayerData.unknown)).ToArray();
        // Gives each field a value that a reset would visibly change, so a new field is covered
        // without being named here.
        foreach (var field in fields) field.SetValue(player, Filled(field.FieldType));
        // Kept as text, not as references: a list that the reset empties in place would otherwise
        // be compared with itself.
        var before = fields.ToDictionary(field => field.Name, field => Written(field.GetValue(player)));
        player.ClearEvent0();
        // The fields that are the same after the reset, in the order of their declaration. A field
        // that is no longer kept fails the test, and so does one of the older fields that is newly
        // kept. An entry may also be here because the reset gives it the very value that Filled
        // chose, such as true for a flag.
        var kept = """
            resultDayVal resultHourVal nickname eventid eventno startTime accountTime getSql danger newsHotVal weizhuang isCourseOver
            isCourse00 isCourse01 isCourse02 isCourse03 isCourse04 isCourse05 isCourse06 isCourse07 isCourse08 isCourse09 isCourse10
            isCourse11 isCourse12 isCourse13 isCourse14 isCourse15 isCourse16 isTuli01 isTuli02 isTuli03 isTuli04 isTuli05 isTuli06 isTuli07
            mainChatInfo surveillancelist savetime lookupnews alllevelinfo cioAnwser completeHideGame islivecourse
            """.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries);
        // New fields declare it themselves.
        Assert.Equal(kept, fields.Where(field => Written(field.GetValue(player)) == before[field.Name]).Select(field => field.Name).Take(kept.Length));

        // Fields are included because a type such as Vector2 has its values in them; without them
        // two different vectors would be written alike.
        static string Written(object? value) =>
            JsonSerializer.Serialize(value, new JsonSerializerOptions { IncludeFields = true });
        // The first arm that fits is taken. Numbers become 7 and a bool becomes true, since 7
        // isn't zero. An array gets five default elements. A list or map gets one entry, with its
        // parts filled in the same way: a map from int to string holds 7 with "7".
        static object Filled(Type type) => type switch
        {
            _ when type == typeof(string) => "7",
            _ when type == typeof(Data.Consequence) => new Data.Consequence(Data.ConsequenceKind.Mail, "7"),
            _ when type.IsPrimitive => Convert.ChangeType(7, type),
            { IsArray: true } => Array.CreateInstance(type.GetElementType()!, 5),
            { IsGenericType: true } when Activator.CreateInstance(type) is { } list && type.GetGenericArguments() is var parts => Add(list, [.. parts.Select(Filled)]),
            _ => Activator.CreateInstance(type)!,
        };
        static object Add(object list, object[] parts)
        {
            // Looks for the Add whose parameters are exactly the type arguments: one for a list,
            // key and value for a map.
            list.GetType().GetMethod("Add", list.GetType().GetGenericArguments())!.Invoke(list, parts);
            return list;
        }
    }

    [Fact]
    public void Fourteen_reports_make_all()
    {
        var player = new PlayerData();
        for (var id = 0; id <= 15; id++)
        {
            // Asked before the report is opened: at 14 the numbers 0 to 13 are open, which isn't
            // enough, and at 15 number 14 has been added. Number 0 is no report, so opening it
            // must not count.
            Assert.Equal(id > 14, player.Isallreportopen());
            player.OpenReport(id);
        }
    }

    [Fact]
    public void A_mailbox_counts_what_is_new()
    {
        var player = new PlayerData();
        Assert.Equal(0, player.NoReadMail("box"));
        Assert.Empty(player.MailKeylist("box"));
        // Asked again because listing the keys of an unknown mailbox must not change its count.
        Assert.Equal(0, player.NoReadMail("box"));
        // The value 0 marks a mail as unread and 1 as read, so one of the two counts as new.
        player.Mailbox("box")!.Add("1500001", 0);
        player.Mailbox("box")!.Add("1500002", 1);
        Assert.Equal((1, true), (player.NoReadMail("box"), player.MailReadType("box", "1500002")));
    }
}
