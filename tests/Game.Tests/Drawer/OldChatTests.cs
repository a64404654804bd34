/*
 * Tests the older chat window and the notice that leads to a player's chats. In ChatDialog,
 * `haveReply` says whether the player may speak, and `chatTarget` which friend is open.
 */
using Engine;

namespace Game.Tests;

public class OldChatTests
{
    [Fact]
    public void A_friend_answers_when_they_have_read_and_meanwhile_there_is_nothing_to_say()
    {
        using var robot = Desk.OpenWithTask();
        var chat = Windows.Open<ChatDialog>();
        robot.Wait(0.5).Click("^oldchat_say1").Wait(0.1).Click("^oldchat_say2").Wait(0.1);
        Assert.False(chat.haveReply);
        robot.Click("friend0").Until(() => chat.haveReply, 15);      // the same friend: the talk continues
        // The second line was clicked while no reply was allowed, so it is missing here.
        Assert.Equal(["^oldchat_before", "^oldchat_say1", "^oldchat_answer"], Said(chat));

        robot.Click("^oldchat_say1").Wait(0.2).Click("friend1").Wait(8);
        Assert.Equal((1, true), (chat.chatTarget, chat.haveReply));
        // The first friend still owed an answer when the other was opened; it must not turn up in
        // this talk.
        Assert.Equal(["^oldchat_before"], Said(chat));
    }

    /// <summary>The keys of all lines in the chat.</summary>
    static IEnumerable<string> Said(ChatDialog chat)
    {
        string[] keys = ["^oldchat_before", "^oldchat_say1", "^oldchat_say2", "^oldchat_answer"];
        // Turns the shown words back into keys. A line outside the four keys makes First throw and
        // fails the test.
        return chat.Object.GetBelow<MultiplyText>()
            .Select(text => text.Object.GetBelow<Text>().First().Content)
            .Select(words => keys.First(key => I18N.Say(key) == words));
    }

    [Fact]
    public void A_notice_counts_and_opens_the_players_chats_once()
    {
        using var robot = Desk.OpenWithTask();
        var tip = Templates.Create<ChatTip>(Home.otherdialogpanel);
        tip.ShowChatTip("gil", "Gil", "^oldchat_last1", isforce: true);
        tip.Addcount();
        // Showing the notice counts as one, Addcount makes it two.
        robot.Wait(1).See("2");
        tip.OpenChat();
        tip.OpenChat();
        robot.Wait(1);
        Assert.Single(Windows.All, window => window.Get<ChatLogin>() is not null);
        robot.See<ChatBox>(10);
    }
}
