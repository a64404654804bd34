/*
 * Walks through the pages of one chapter in the in-game browser, takes a picture of each, and
 * checks that it exists, that its texts are translated and that they fit their width. The browser
 * is opened once per test and shows the pages one after the other. Pages whose pic is set are left
 * out.
 */
using Engine;

namespace Game.Tests;

/// <summary>Opens every page of the fictional web that a chapter's searches find.</summary>
public class PageTests
{
    [Theory]
    [InlineData("110000", "en")]
    [InlineData("110000", "cn")]
    [InlineData("110001", "en")]
    [InlineData("110001", "cn")]
    [InlineData("110002", "tc")]
    public void Every_page_is_there_and_its_words_have_room(string chapter, string language)
    {
        using var robot = BrowserTests.Open(chapter, language);
        playerdata.videotiplist = [.. Tables.Calls.Keys];      // so that no page triggers a call
        var browser = Home.newbrowserDialog!;
        foreach (var page in Tables.Pages.Values.Where(page => page.eventid.ToString() == chapter && page.pic == ""))
        {
            browser.OpenPage(page, false);
            robot.Wait(1.4).Shot($"page-{language}-{page.ID}");
            var made = browser.currenttab!.Page;
            // A page that is still showing the loading screen after the wait has no content of its
            // own.
            Assert.True(made.Get<SearchLoading>() is null, $"page {page.ID} is not there");
            foreach (var text in made.GetBelow<Text>().Where(text => text.Object.ActiveInTree && !text.Ellipsis && text.Content != ""))
            {
                Assert.DoesNotContain("Translation missing", text.Content);
                Assert.True(text.Layout.Width <= text.Object.Width + 1, $"page {page.ID}: \"{text.Content}\" is too long");
            }
            if (made.GetBelow<ScrollView>().FirstOrDefault() is not { } scroll) continue;
            scroll.ScrollToEnd();
            robot.Wait(0.1).Shot($"page-{language}-{page.ID}-end");
        }
    }
}
