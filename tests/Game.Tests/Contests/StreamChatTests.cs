using Engine;

namespace Game.Tests;

/// <summary>What the player and ORZ write to each other behind his stage, and where the answers are looked up.</summary>
public sealed class StreamChatTests
{
    [Theory]
    [InlineData("en", 0, 2, 5)]
    public void A_wish_is_looked_up_and_its_answer_sent(string language, params int[] wishes)
    {
        using var me = StreamPlayer.Open(language, "stream", wishes);
        foreach (var id in wishes)
        {
            var wish = StreamPlayer.Stream.Show.Wish(id);
            me.Begin(wish.Clue);
            me.LookUp(wish, wish.RightAnswer);
            me.Answer(wish.RightAnswer);
            me.Robot.Until(() => playerdata.compeletehopelist.Contains($"{id};1"), 20).Wait(6);
            me.Look("granted");
        }
    }
}
