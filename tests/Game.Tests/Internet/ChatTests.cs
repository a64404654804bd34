namespace Game.Tests;

/// <summary>Crickle: other people's chats are read, and talks are held behind a borrowed face.</summary>
public class ChatTests
{
    static Robot Open(string language = "en", int width = 1920, int height = 1080, string clue = "10023") =>
        Desk.Open("110001", language, player =>
        {
            player.isstarttask = true;
            player.itemlist.Add(clue);
        }, width, height).Wait(1);

    static Robot Enter(Robot robot, string user, string password)
    {
        robot.Click("tool1").Wait(0.5);
        var fields = robot.See<ChatLogin>().Object.GetBelow<DragInputField>().ToArray();
        fields[0].SetContent(user, true);
        fields[1].SetContent(password, true);
        return robot.Click("loginBtn");
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Edwins_record_is_read(string language, int width, int height)
    {
        using var robot = Open(language, width, height);
        robot.Click("tool1").Wait(0.5).Shot($"chat-{language}-0-login");
        robot.See<ChatLogin>().Close();
        robot.Wait(0.5);
        Enter(robot, "tb500311", "Tide1950").Wait(1).Shot($"chat-{language}-1-turning").Wait(1.5).Shot($"chat-{language}-2-record");
    }

    [Theory]
    [InlineData("en", 1920, 1080)]
    [InlineData("cn", 1280, 800)]
    public void Kapil_is_asked(string language, int width, int height)
    {
        using var robot = Open(language, width, height);
        robot.Click("tool0").Wait(0.5);
        robot.Click("cam_list").Wait(0.3).Shot($"mask-{language}-0");
        robot.Click("submitBtn").Wait(2).Shot($"mask-{language}-1").Wait(1).Shot($"mask-{language}-2-writes").Wait(2);
        robot.ClickAt(new(600, 400)).Wait(0.6).Shot($"mask-{language}-3-choice");
        robot.Click("reply1").Wait(0.6).Shot($"mask-{language}-4-down").Wait(9).Shot($"mask-{language}-5-gone").Wait(4).Shot($"mask-{language}-6-call");
        for (var i = 0; i < 8; i++) robot.ClickAt(new(600, 400)).Wait(0.5);
        robot.Wait(6).Shot($"mask-{language}-7-failed");
    }
}
