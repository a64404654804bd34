/*
 * Tests the typed search for a person, the list of passengers, the disguise cards and the making
 * of a false face. Parse and WeizhuangTarget.Of are called directly, while the windows are worked
 * by the robot. What the player may choose depends on the clues in `playerdata.itemlist` and on
 * the row of the current chapter, so a test sets these before it opens the window.
 */
using Engine;

namespace Game.Tests;

/// <summary>Older forms of the register and of the disguise tool.</summary>
public class OldToolTests
{
    /// <summary>
    /// A query needs quoted values, a name and a closing semicolon. Order and spaces are free. A
    /// missing `tel` gives an empty fact, but an unknown field such as `shoe` makes the whole query
    /// fail, and the result is null.
    /// </summary>
    [Theory]
    [InlineData("name='Lisa Snyder' and tel='04';", "Lisa Snyder", "04")]
    [InlineData("tel = '04' and name = 'Lisa Snyder' ;", "Lisa Snyder", "04")]
    [InlineData("name='Lisa Snyder';", "Lisa Snyder", "")]
    [InlineData("name='Lisa Snyder' and tel='04'", null, null)]
    [InlineData("name=Lisa and tel='04';", null, null)]
    [InlineData("shoe='41' and name='Lisa Snyder';", null, null)]
    [InlineData(";", null, null)]
    public void A_typed_query_needs_its_form(string query, string? name, string? fact) =>
        Assert.Equal(name is null ? null : (name, fact!), SocialWorker.Parse(query));

    [Fact]
    public void A_typed_query_finds_a_person_but_none_in_the_list_of_passengers()
    {
        using var robot = Desk.OpenWithTask();
        var person = gameManager.dataManager.GetAllSqlItem("110001")[0];
        Windows.Open<SocialWorker>();
        // Name and number are put through I18N, so the query matches the language in use.
        robot.Wait(0.5).Type($"name='{I18N.Say(person.name0)}' and tel='{I18N.Say(person.tel)}';").Press(Key.Enter);
        robot.See("^search_success", 15);
        robot.See("sqlitem");
        Windows.Find<SocialWorker>()!.Hide();
        Windows.Open<SqlEvent02Box>();
        // Enter is pressed on the empty field first, which must do no harm. The name is one that
        // the other register knows.
        robot.Wait(0.5).Press(Key.Enter).Wait(0.1).Type(I18N.Say(person.name0)).Click("btnSearch").Wait(1.7);
        Assert.Null(robot.Find("Failed"));
        // The failure appears only about two seconds after the click: not at 1.7, but at 2.0.
        robot.Wait(0.3).See("Failed", 0.1);
        // A search without success leaves the seven rows in place.
        Assert.Equal(7, robot.See("sqlList").Children.Count);
    }

    [Fact]
    public void A_card_offers_its_disguise_once_the_player_has_enough_clues()
    {
        using var robot = Desk.OpenWithTask();
        Windows.Open(new Weizhuang01(WeizhuangTarget.All[0].Disguises)).Hide();
        Assert.Null(robot.Find<WeizhuangPerson>());
        // Drops the leading mark and gives the player every clue the chapter asks for; before this
        // no card was offered.
        playerdata.itemlist.AddRange(Chapter.Current.Row.camcondition[1..].Split(';'));
        var target = WeizhuangTarget.Of(Chapter.Current.Row)[0];
        Windows.Open(new Weizhuang01(target.Disguises));
        robot.Wait(0.5).Click("choice_btn").Wait(0.5);
        Assert.Null(Windows.Find<Weizhuang01>());
        robot.See<ChatBox>(10);
    }

    [Fact]
    public void Who_has_no_name_yet_goes_by_a_false_one()
    {
        using var robot = Desk.OpenWithTask();
        var chat = Chapter.Current.Row.lyingchat[1..].Split(';')[0];
        // The fields are matched by position, and "0" means that there is none. The first person
        // has a name but no photo and gets "moren"; the second has a photo but no name and becomes
        // "A friend".
        var people = WeizhuangTarget.Of(new()
        {
            name = "#Ida;0",
            fakename = "0;A friend",
            photo = "#0;wim",
            fakephoto = "moren;0",
            lyingchat = $"#{chat};{chat}",
        });
        Assert.Equal([("Ida", "moren"), ("A friend", "wim")], people.Select(person => (person.Name, person.Photo)));
    }

    [Fact]
    public void Another_target_has_other_faces_and_nothing_to_read_yet()
    {
        using var robot = Desk.OpenWithTask();
        Windows.Open<Weizhuang02>();
        robot.Wait(0.5).Click("target1").Wait(0.2);
        // Choosing a target stores its index and shows the first of its own disguises.
        Assert.Equal((1, WeizhuangTarget.All[1].Disguises[0].ID), (playerdata.weizhuangpos, robot.See<WeizhuangPerson>().Disguise.ID));
        Assert.False(robot.See("recordBtn").Get<Button>()!.Interactable);
    }

    [Fact]
    public void Only_a_stranger_can_be_made_up()
    {
        using var robot = Desk.OpenWithTask();
        Windows.Open<CamouflageDialog>();
        robot.Wait(0.5);
        // The age can be changed only after "stranger" is chosen; a click then moves it to the
        // next value.
        Assert.False(robot.See("^forge_age1").Parent!.Get<Button>()!.Interactable);
        robot.Click("stranger").Click("^forge_age1").Wait(0.1).See("^forge_age2", 0.1);
        robot.Click("btn_sure").Wait(2).See("Franklin", 0.1);
    }
}
