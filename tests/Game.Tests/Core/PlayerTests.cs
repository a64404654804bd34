/*
 * Checks what Player keeps of chapter records, mails, progress and play time. The robot field is
 * set before the constructor loads the game, and xUnit builds the class anew for each test, so no
 * state carries over in its fields.
 */
namespace Game.Tests;

public sealed class PlayerTests : IDisposable
{
    readonly Robot robot = new();
    readonly Player player;

    public PlayerTests() => player = GameManager.EnsureLoaded().player;

    public void Dispose() => robot.Dispose();

    [Fact]
    public void The_best_record_of_a_chapter_stays()
    {
        player.OpenLevel();
        Assert.Equal(("0", ""), (player.GetLevel(1), player.GetLevelTime(1)));
        // The higher count and the lower time win, each by itself: 10 in 30 leaves the 12 but
        // betters the 35. A time of "0" is no record, and "?" changes nothing.
        foreach (var (count, time, best) in new[] { ("12", "35", "12 35"), ("10", "30", "12 30"), ("15", "0", "15 30"), ("?", "?", "15 30") })
        {
            player.RefreshLevel(count, time);
            Assert.Equal(best, $"{player.GetLevel(1)} {player.GetLevelTime(1)}");
        }
    }

    [Fact]
    public void A_mail_keeps_its_state_when_it_comes_again()
    {
        player.AddMail("box", "1500001", 0);
        player.playerdata.Mailbox("box")!["1500001"] = 1;
        player.SendMail("box", "1500001", 0, true);
        Assert.True(player.playerdata.MailReadType("box", "1500001"));
        player.RemoveMail("box", "1500001");
        player.RemoveMail("none", "1500001");
        Assert.Empty(player.playerdata.MailKeylist("box"));
    }

    [Fact]
    public void The_next_chapter_starts_empty_and_is_on_the_disk_when_the_game_ends()
    {
        player.playerdata.itemlist.Add("10001");
        player.AddEventID(true);
        player.AddEventID(true);
        // Ending the game writes the save, so the file can only be read after this.
        robot.Dispose();
        var saved = SaveFile.Read(SaveManager.AutoPath)!;
        Assert.Equal((3, 0), (saved.eventid, saved.itemlist.Count));
    }

    [Fact]
    public void Only_time_at_the_desk_counts()
    {
        player.playerdata.getMask = true;
        player.TimeInterval();
        Assert.Equal(0, player.playerdata.accountTime);
    }
}
