/*
 * Goes through the social pages, news, picture viewer and login of two chapters, one in English
 * and one in Chinese, and pictures each state. There are no assertions of its own: a failure comes
 * from the text checks in Shot, or from See and Click when something doesn't appear. The steps
 * share one browser and follow each other, so the viewer has to be closed before the login page is
 * used.
 */
using Engine;
using static Game.Tests.Desk;

namespace Game.Tests;

public class TourTests
{
    [Theory]
    [InlineData("110000", "en")]
    [InlineData("110001", "cn")]
    public void Tour(string chapter, string language)
    {
        using var robot = BrowserTests.Open(chapter, language, player => player.videotiplist.Add("3700001"));
        var b = Home.newbrowserDialog!;
        foreach (var page in gameManager.dataManager.dic2.Values.Where(p => p.eventid.ToString() == chapter && p.type == 1))
        {
            b.AddNewPanel(page, false);
            robot.Wait(1.6).Shot($"tb-{language}-{page.ID}");
            var scroll = robot.See<SocialBrowser>().scrollRect;
            // Three more pictures, each 760 further down, whatever the length of the page.
            for (var i = 1; i < 4; i++) { scroll.Offset += 760; robot.Wait(0.1).Shot($"tb-{language}-{page.ID}-{i}"); }
        }
        foreach (var page in gameManager.dataManager.dic2.Values.Where(p => p.eventid.ToString() == chapter && p.type == 2))
        {
            b.AddNewPanel(page, false);
            robot.Wait(1.6).Shot($"news-{language}-{page.ID}");
        }
        PictureDialog.Open(Clue.Row(chapter == "110000" ? "10058" : "10070")!);
        robot.Wait(0.6).Shot($"viewer-{language}");
        // The pattern matches any value and serves to name the viewer, which stays in scope for
        // Close below.
        if (robot.See<PictureDialog>() is var viewer) viewer.Object.Find("searchInfo")!.Get<Button>()!.Press();
        robot.Wait(1).Shot($"viewer-{language}-scan").Wait(3.2).Shot($"viewer-{language}-found");
        viewer.Close();
        robot.Wait(0.5);
        b.AddNewPanel("toothbook_login", "toothbook_login", Toothbook.LoginAddress);
        robot.Wait(1.6).Shot($"login-{language}");
        // Nothing has been typed, so this shows the answer to a failed login.
        if (chapter == "110001") robot.Click("loginBtn").Wait(0.2).Shot($"login-{language}-wrong");
        if (chapter == "110001") robot.Click("forget_password").Wait(0.2).Shot($"login-{language}-reset");
        b.AddNewPanel(gameManager.dataManager.dic2[chapter == "110000" ? "20100" : "20110"], true);
        robot.Wait(1.6).Shot($"tb-{language}-welcome");
        robot.Wait(2).Shot($"tb-{language}-owner");
    }
}
