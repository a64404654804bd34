/*
 * Takes one server through the cracking window. Each Step(1) adds eight characters to
 * `truepassword`, and Step(2) ends by calling the callback, which counts in `cracked`.
 */
using Engine;

namespace Game.Tests;

public class ServerCrackTests
{
    [Fact]
    public void A_server_is_cracked_step_by_step_and_its_passwords_are_kept()
    {
        using var robot = Desk.Open("110002");
        var cracked = 0;
        var server = Tables.Targets.Values.First(server => server.ip.Length > 2);
        var box = Windows.Open(new ZhadanInvadePojieBox(server, () => cracked++));
        box.Step(1);
        robot.Wait(5);
        // The letters I, L and O and the digits 0 and 1 are not used.
        Assert.Matches("^[A-HJKMNP-Z2-9]{8}$", box.truepassword);
        box.Step(1);
        robot.Wait(5);
        Assert.Equal(16, box.truepassword.Length);

        robot.Press(Key.D0);
        Assert.Equal(0, cracked);       // a key for testing the game, without effect here
        box.Step(2);
        robot.Wait(2).See("10.4.");
        robot.Wait(6);
        Assert.Equal(1, cracked);
        gameManager.isbug = true;
        robot.Press(Key.D0);
        // The same key works once `isbug` is set, adding one to the count.
        Assert.Equal(2, cracked);
    }
}
