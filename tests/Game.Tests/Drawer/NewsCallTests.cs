/*
 * Plays one news call in steps of a second until it closes itself. Each step presses the button
 * for a repeat, a reply, or the screen to move on, and then notes any new headline. Two repeats
 * after the first showing make three rounds of four headlines.
 */
namespace Game.Tests;

public sealed class NewsCallTests
{
    [Fact]
    public void The_news_come_again_until_the_last_question_is_answered()
    {
        using var robot = Open(state: player => player.isstarttask = true);
        var call = NewsCall.Open();
        var asked = 0;
        var headlines = new List<string>();
        string Picture(int number) => call.Object.Find("img_news" + number)!.Scale.X > 0 ? "shown" : "away";
        while (call.Alive)
        {
            robot.Wait(1);
            // `asked` grows whenever the question is there, even when the comparison fails. At the
            // third question it becomes 3, and control goes on to the reply.
            if (robot.Find("^newscall_again") is { } again && asked++ < 2)
            {
                Assert.Equal("away", Picture(3));
                robot.Click(again);
            }
            else if (robot.Find("reply0") is { } reply) robot.Click(reply);
            else robot.ClickAt(new(960, 1040));
            if (!call.Alive || robot.Find("subtitle")?.Get<I18NText>()!.Key is not { } line) continue;
            var isHeadline = Tables.Articles.Values.Any(news => news.title == line);
            // A headline can stay for several steps, so it counts only when it differs from the
            // last one noted.
            if (!isHeadline || headlines.LastOrDefault() == line) continue;
            headlines.Add(line);
            robot.Wait(0.6);
            // Pictures are reused in turn: the fifth headline shows picture 0 again.
            Assert.Equal("shown", Picture((headlines.Count - 1) % 4));
        }
        Assert.Equal(3, asked);
        Assert.Equal((12, 4), (headlines.Count, headlines.Distinct().Count()));
    }
}
