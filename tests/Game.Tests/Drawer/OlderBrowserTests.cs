/*
 * Tests two older browsers, BrowserDialog and BrowserBox, through their list of tabs. Tab 0 is the
 * start page, and whatever is opened is added behind it, so the tests count tabs to see whether an
 * action opened something. Some tests rewrite rows of the shared tables first, to know what an
 * address or an article will give.
 */
using Data;
using Engine;

namespace Game.Tests;

public class OlderBrowserTests
{
    /// <summary>
    /// A missing scheme, a missing www and full-width punctuation all lead to one form. An empty
    /// address stays empty and gets no prefix.
    /// </summary>
    [Theory]
    [InlineData("whereabouts.nine", "https://www.whereabouts.nine")]
    [InlineData("www.whereabouts.nine", "https://www.whereabouts.nine")]
    [InlineData("http：//whereabouts.nine", "https://www.whereabouts.nine")]
    [InlineData("", "")]
    public void An_address_is_the_same_however_it_was_written(string typed, string address) =>
        Assert.Equal(address, BrowserDialog.AddHttp(typed));

    [Fact]
    public void A_typed_address_opens_everybody_whose_name_is_in_it()
    {
        using var robot = Desk.OpenWithTask();
        var named = Tables.Accounts.Values.Where(account => account.type == 1 && account.nickname != "");
        // Accounts can share a shown name, so only one is kept for each; otherwise the expected
        // tabs would be unclear.
        var people = named.DistinctBy(account => I18N.Say(account.nickname)).Take(2).ToArray();
        Chapter.Current.Row.tbnum = "#" + string.Join(';', people.Select(person => person.ID));
        var names = people.Select(person => I18N.Say(person.nickname)).ToArray();
        var browser = Windows.Open<BrowserDialog>();
        robot.Wait(1);
        Go(names[0]);
        Assert.Single(browser.Tabs);        // a name alone is no address
        Go($"toothbook.nine/{names[1]}/{names[0].ToUpperInvariant()}");
        // The address names the second person first, and the first in capitals. The tabs still
        // follow the order of `tbnum`, and case does not matter.
        Assert.Equal(names, browser.Tabs.Skip(1).Select(tab => tab.contentLabel));

        browser.AddSocialPanel(people[0].ID.ToString(), owner: false);
        // This page is open already, so the count stays at the start page and two people. As the
        // owner's page the same account gets a tab of its own.
        Assert.Equal(3, browser.Tabs.Count);
        browser.AddSocialPanel(people[0].ID.ToString(), owner: true);
        Assert.Equal(4, browser.Tabs.Count);

        void Go(string address)
        {
            // Emptied first, so that the last address does not mix with the new one.
            var field = browser.Object.GetBelow<InputField>().First();
            field.Text = "";
            robot.Click(field).Type(address).Click("searchBtn").Wait(0.5);
        }
    }

    [Fact]
    public void What_is_searched_opens_in_as_many_tabs_as_one_likes()
    {
        using var robot = Desk.OpenWithTask();
        var browser = Windows.Open<BrowserDialog>();
        var word = I18N.Say(Tables.Pages.Values.First(IsPlainResult).method);
        robot.Wait(1).Click("inputpanel").Type(word).Click("btn_search").Wait(0.5);
        // Tab 1 holds the results, and a click on a title there opens tab 2.
        robot.Click(browser.Tabs[1].browserPanel.Find("txt_title")!).Wait(0.5);
        Assert.Equal(3, browser.Tabs.Count);
        // Closed from the end, because closing a tab moves those behind it to lower indexes. The
        // start page must be active again before it is closed, and closing the last tab closes the
        // browser.
        CloseTab(2);
        CloseTab(1);
        Assert.True(browser.Tabs.Single().browserPanel.Active);
        CloseTab(0);
        robot.Wait(0.3);
        Assert.Null(Windows.Find<BrowserDialog>());

        void CloseTab(int tab) => robot.Click(browser.Tabs[tab].Object.Find("btn_close")!).Wait(0.2);
        // `is "" or "#0"` is one pattern on `point`, so the `or` does not loosen the conditions
        // before it.
        static bool IsPlainResult(DATA2 page) =>
            page.eventid == 110001 && page.method != "" && page.pic == "" && page.point is "" or "#0";
    }

    [Fact]
    public void Favourites_lead_to_two_sites()
    {
        using var robot = Desk.OpenWithTask();
        var browser = Windows.Open<BrowserDialog>();
        foreach (var site in new[] { "toothbook", "imiss" }) robot.Wait(1).Click("btn_favourite").Wait(0.3).Click(site);
        Assert.Equal(4, browser.Tabs.Count);
    }

    [Fact]
    public void The_older_news_gives_what_it_has_once()
    {
        using var robot = Desk.OpenWithTask();
        var (id, clue) = (Chapter.Current.Row.newsid2.Ids()[^1], gameManager.dataManager.GetAllItems("110001")[0].ID.ToString());
        // Gives the chapter's last article a known clue to hand over.
        Tables.Articles[id].unlock = "#" + clue;
        var browser = Windows.Open<BrowserBox>();
        robot.Wait(1).Click("newsbox").Wait(0.5).Click("btn_get").Wait(3);
        Assert.True(Clue.IsOwned(clue));
        Home.Evidence.Hide();
        robot.Wait(1).Click(browser.Tabs[1].Object.Find("btn_close")!).Wait(0.2).Click("newsbox").Wait(0.5);
        // The article is opened afresh in a new tab, so the button is locked because the clue is
        // owned, not because this page was used.
        Assert.False(robot.See("btn_get").Get<Button>()!.Interactable);
    }

    [Fact]
    public void Three_words_fill_the_search()
    {
        using var robot = Desk.OpenWithTask();
        var browser = Windows.Open<BrowserBox>();
        robot.Wait(1);
        foreach (var word in new[] { "one", "two", "three", "four" }) browser.SetSearchContent(word);
        // The fourth word is dropped, and the first three stay as they were.
        robot.See("one + two + three", 0.1);
        Assert.DoesNotContain("four", robot.Words);
        robot.Click("btn_del").Wait(0.1).Click("btn_search").Wait(0.2);
        // With the words deleted, a search opens no tab.
        Assert.Single(browser.Tabs);
    }
}
