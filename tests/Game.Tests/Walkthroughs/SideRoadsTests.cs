/*
 * Plays side content of several cases from the middle of the story, in English and in Chinese.
 * Each test calls In, which builds a Detective for one chapter and puts the clues and calls that
 * the scene depends on straight into the player's lists. The chapter's digits from the sixth on go
 * into the name of the run, so 110001 gives roads1. English runs at 1920 by 1080 and Chinese at
 * 1280 by 800, so both layouts get tried. The steps then click, search and drag in story order,
 * and later steps rely on windows and clues that earlier ones brought.
 */
namespace Game.Tests;

/// <summary>Finds that no case asks for and no hint names. A curious player gets there with one more click.</summary>
public class SideRoadsTests
{
    const string Vault = "3300002", Halcourt = "3300003";

    /// <summary>Starts in the middle of a case, with these clues and after these calls.</summary>
    static Detective In(string chapter, string language, string[] clues, string[] heard) =>
        new(language, chapter, "roads" + chapter[5..], language == "en" ? 1920 : 1280, language == "en" ? 1080 : 800, state: player =>
        {
            // Both flags are set by hand because these tests skip the play before the scene. The
            // tests differ just in the two lists.
            player.isstarttask = player.getMask = true;
            player.itemlist.AddRange(clues);
            player.videotiplist.AddRange(heard);
        });

    /// <summary>
    /// Looks up the text in the language of the run, so one expectation serves both.
    /// </summary>
    static string Say(string key) => I18N.instance.getValue(key);

    // --- chats -------------------------------------------------------------------------------------------------

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void A_picture_of_Saturday_reaches_the_man_who_never_saw_it(string language)
    {
        using var me = In("110001", language, ["10001", "10005", "10010"], []);
        me.ReadChatsOf("10005", "10010");
        me.Look("kapil").Click("screenBtn").Wait(1.6);
        // The clue comes some time after the click on screenBtn, and the note can't be shown
        // before it is owned.
        me.Look("screen").Until(() => Clue.IsOwned("10647"), 5).Wait(2);
        me.Robot.Click(me.Robot.ShowNote("10647")).Wait(1);
        me.Look("note").Click(PictureDialog.FindByImage("c1_saturday")!.Object.Find("btn_close")!).Wait(0.5);
        // ShowNote has left the notebook open, and the next clicks are meant for the chat behind
        // it.
        Home.notebook.Hide();
        me.Robot.Wait(0.5).Click("Lisa").Wait(0.5);
        me.Look("lisa").Click("btn_top").Wait(0.5);
        me.Look("lisa-above").Click(Home.chatDialog!.Object.Find("btn_close")!).Wait(0.5);

        Home.notebook.ShowSubmit();
        me.Robot.Wait(8);
        // The calls that follow the submit window are heard out first; the letters are read after
        // them.
        me.HearCalls(8);
        me.Robot.Click("tool8").Wait(0.8);
        me.ReadLetter("1500011");
        me.ReadLetter("1500015");
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Kapil_draws_the_way_and_the_two_places_where_they_waited(string language)
    {
        using var me = In("110001", language, ["10002", "10023"], []);
        me.PutOnDisguise();
        me.AnswerChat();
        // The card may lie outside the visible part of the chat, so it is scrolled into view
        // before the click.
        me.Look("card").Click(me.Robot.ScrollTo(me.Robot.See("card"))).Wait(1);
        me.Look("way").See<DrawnWay>();
    }

    // --- pages -------------------------------------------------------------------------------------------------

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void What_was_cleared_off_the_shelf_lies_on_its_mirror(string language)
    {
        using var me = In("110001", language, ["10032", "10077"], []);
        me.Search("10032", "20118");
        // The second search field belongs to the page that was just opened and may take up to 12
        // seconds to appear.
        me.Robot.See("inputsearch2", 12);
        me.Robot.Wait(2);
        me.DragNote("10077", me.Robot.See("inputsearch2"));
        me.Look("shelf").Click("entry1").Wait(2);
        me.Look("gone");
        me.FollowLink();
        me.Robot.Wait(10);
        me.Look("mirror").Click("entry0").Wait(2);
        me.Look("work");
        Assert.Contains(Say("^c1_forum_work_line1"), me.Robot.Words);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void Elsies_page_is_closed_since_the_day_that_her_telephone_explains(string language)
    {
        using var me = In("110002", language, ["10108"], ["3700123"]);
        me.Search("10108", "20158");
        // The lock is the whole check: it must show for a player who has heard call 3700123.
        me.Robot.See("img_lock");
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void The_hidden_page_has_one_song_and_four_files(string language)
    {
        using var me = In("110005", language, ["10457", "10467", "10468", "10542"], []);
        me.Search("10457", "20340");
        // Clue 10646 isn't among the starting clues. It has to be taken from the first page,
        // because the next search is made with it.
        me.Take("10646");
        me.Search("10646", "20378");
        Home.newbrowserDialog!.currenttab!.Close();
        Home.OpenPage("20355", asOwner: false);
        me.Robot.Wait(2.5);
        me.Look("set").Click("btn_music").Wait(2);
        // As in Unity, "(Clone)" ends the name of an object made from a prefab, so this finds a
        // song that was created and not one that was laid out with the page.
        Assert.NotNull(me.Look("song").Find("rodazorez(Clone)"));
        Home.newbrowserDialog!.Close();

        me.ReadLettersOf("10467", "10468");
        // Reading the two sets of letters must have added this news item, which is looked at in
        // the news panel at the end.
        Assert.Contains("1300168", playerdata.newsidlist);
        me.Look("band").Click(Say("^mails_1500095_title")).Wait(0.5);
        me.Look("letter");
        me.FollowLink();
        me.Look("drive").Click("^c5_van_file2").Wait(4).See("thanks");       // the button takes the clues, too
        // The same button has a second use: the first click ended in thanks, and this one shows
        // what is inside the file.
        me.Robot.Click("^c5_van_file2").See("^c5_van_inside2");
        me.Look("taken");
        Home.newbrowserDialog!.Close();
        Home.browserMail?.Close();
        me.Robot.Wait(0.5).Click(Home.newsPanel).Wait(0.5);
        me.Look("news").See(Say("^news_1300168_arrowid0"), 0.1);
    }

    // --- servers -----------------------------------------------------------------------------------------------

    static void Download(Detective me, string clue) =>
        me.Robot.ClickPhrase(Clue.Text(Clue.Row(clue)!)).Wait(0.5).Click("btn_add").Wait(1);

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void In_the_vault_there_is_time_to_look_people_up_and_for_the_one_evening_that_costs_nothing(string language)
    {
        using var me = In("110002", language, ["10108", "10111"], ["3700123", "3700125"]);
        me.EnterServer(Vault);
        // The file isn't listed at first. It is clicked further down, after the index has been
        // asked for its owner, so a file that showed too early would fail here.
        Assert.Null(me.Robot.Find("file4200009"));
        me.Robot.Click("file4200008").Wait(0.5);
        me.Look("index").Type("who").Press(Engine.Key.Enter).Wait(0.3);
        me.Look("index-nobody").Type("v.a.n.").Press(Engine.Key.Enter).Wait(0.5);
        me.Look("index-van").Click("^invade_back").Wait(0.5).Type("elsie marrow").Press(Engine.Key.Enter).Wait(0.5);
        me.Look("index-elsie").Click("file4200009").Wait(0.5);
        me.Look("class");
        // Two evenings are deleted one after the other, with two seconds for each to go.
        foreach (var evening in new[] { "4200004", "4200005" })
            me.Robot.Click("file" + evening).Wait(0.4).Click("btn_delete").Wait(2);
        me.Robot.Click("file4200007").Wait(0.5);
        // Download clicks the clue's own words in the open file and then btn_add. This one clue
        // must complete the server's task.
        Download(me, "10116");
        Assert.True(Home.invadeDialog!.selectTaskOver);
        // The countdown has run through all the detours above, and at least a minute must be left.
        Assert.InRange(Home.invadeDialog.countDown.SecondsLeft, 60, 120);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("cn")]
    public void The_hotel_has_kept_more_than_it_says_and_a_minute_is_still_enough(string language)
    {
        using var me = In("110003", language, ["10226"], ["3700144"]);
        me.EnterServer(Halcourt);
        me.Look("log").Click("file4200052").Wait(0.5);
        me.Look("locked").Click("file4200051").Wait(0.5);
        me.Take("10233", "10234");
        Download(me, "10243");
        // Reading the log, trying the locked file and taking two more clues must still leave 20
        // seconds or more.
        Assert.InRange(Home.invadeDialog!.countDown.SecondsLeft, 20, 60);
    }
}
