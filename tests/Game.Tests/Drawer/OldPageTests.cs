/*
 * Opens two kinds of page directly, without searching for them. The statement gets its clue from a
 * callback as the page opens; the older news window switches between three layouts over the same
 * six articles.
 */
using Data;
using Engine;

namespace Game.Tests;

/// <summary>Web pages that no search finds.</summary>
public class OldPageTests
{
    [Fact]
    public void A_printed_statement_is_a_clue_as_a_whole()
    {
        using var robot = BrowserTests.Open();
        // Only a clue with an image will do, as the robot takes its picture.
        var clue = gameManager.dataManager.GetAllItems("110001").First(clue => clue.image != "").ID.ToString();
        Home.newbrowserDialog!.OpenPage("web_statement", "^new_txt", "theninefold.nine", Fill);
        robot.Wait(1.5).TakePicture(clue);

        void Fill(SceneObject page) => page.Get<WebNewsStatement>()!.Init(clue);
    }

    [Fact]
    public void The_older_news_has_one_two_or_three_articles()
    {
        using var robot = Desk.Open();
        var articles = Tables.Articles.Values.Take(6).ToArray();
        var news = Windows.Open(new HB3News(articles));
        for (var layout = 1; layout <= 3; layout++)
        {
            news.SetNews(layout);
            robot.Wait(0.1);
            // The layouts share out the articles without overlap: layout 1 skips 0 and takes one,
            // layout 2 skips 1 and takes two, layout 3 skips 3 and takes three. Hidden titles are
            // filtered out.
            Assert.Equal(articles.Skip(layout * (layout - 1) / 2).Take(layout).Select(article => article.title),
                robot.OnScreen.Where(o => o.Name == "txt_newsTitle" && o.ActiveInTree).Select(o => o.Get<I18NText>()!.Key));
        }
    }
}
