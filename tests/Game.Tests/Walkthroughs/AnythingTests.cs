/*
 * Throws 500 seeded random inputs at an open desktop, with short random waits between them, and
 * then checks that the game still responds. Each aimed input picks its target from what is on
 * screen at that moment, or any point in the window. Afterwards a pending first call is answered
 * and further calls are clicked through, because the final check of the locks only means something
 * once no call holds the screen.
 */
using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>Random players: they press everything, drag anything anywhere and never wait.</summary>
public class AnythingTests
{
    [Theory]
    [InlineData(1, "110001", "en")]
    [InlineData(2, "110001", "cn")]
    [InlineData(3, "110000", "tc")]
    [InlineData(4, "110002", "en")]
    [InlineData(5, "110003", "cn")]
    [InlineData(6, "110004", "en")]
    [InlineData(7, "110005", "cn")]
    public void The_desktop_goes_on_whatever_is_done_to_it(int seed, string chapter, string language)
    {
        var random = new Random(seed);
        using var robot = Desk.Open(chapter, language, player =>
        {
            // Counts the first call as answered already, so the random player begins at the desk.
            player.isstarttask = true;
            player.itemlist.AddRange(gameManager.dataManager.GetAllItems(chapter).Take(12).Select(clue => clue.ID.ToString()));
        });
        Vector2 Somewhere()
        {
            // Everything that reacts, except the button to the settings.
            var things = robot.OnScreen.Where(o => o.Components.Any(c => c is IClick or IPointerDown or IBeginDrag) && o.Parent?.Parent?.Name != "top").ToArray();
            // Seven times in eight this is the middle of a thing that reacts; otherwise, or when
            // nothing reacts, any point of the window.
            return things.Length > 0 && random.Next(8) > 0 ? Robot.Middle(things[random.Next(things.Length)]) : new(random.Next(robot.Host.Width), random.Next(robot.Host.Height));
        }
        for (var i = 0; i < 500; i++)
        {
            // Cases 0 to 5 have one chance in twelve each; 6 to 11 fall to the default, so half of
            // the actions are clicks.
            switch (random.Next(12))
            {
                case 0: robot.Drag(Somewhere(), Somewhere(), random.Next(2)); break;
                case 1: robot.Host.Inject(new InputEvent(InputKind.Wheel, Amount: random.Next(-5, 6))); break;
                case 2: I18N.instance.setLanguage(random.Next(2) == 0 ? LanguageCode.CN : LanguageCode.EN); break;
                case 3: robot.Host.SetWindow(random.Next(800, 2600), random.Next(600, 1200), false); break;
                case 4: robot.Press(new[] { Key.Enter, Key.Space, Key.Tab, Key.Delete, Key.Down }[random.Next(5)]); break;
                case 5: robot.Type(new string('灯', random.Next(2000)) + "\uD83D\uDCA1\n^menu_quit <b>{0}"); break;
                default: robot.ClickAt(Somewhere()); break;
            }
            // Less than 0.4 seconds, so that input can also land while the effects of the last one
            // are still running.
            robot.Wait(random.NextDouble() * 0.4);
        }
        // The random player may have reached the next case, and be in its first call.
        if (!playerdata.isstarttask && !Home.isshowvideo) robot.AnswerCall();
        // Calls may still come in; after them everything answers.
        robot.Until(() => { if (Home.isshowvideo)
            robot.ClickAt(robot.Find("reply0") is { Alpha: 1 } reply ? Robot.Middle(reply) : new(5, robot.Host.Height - 5)).Wait(robot.Find("reply0") is null ? 0.3 : 1.3); return !Home.isshowvideo && (Home.needshowvideolist.Length == 0 || Home.IsTakenOver || Home.WindowHoldsCalls || Home.IsReadingMail); }, 300);
        robot.Wait(3);
        // These lock the dock.
        Assert.True(!robot.Stage.Input.IsLocked && gameManager.iscancollect && (Home.computerButtonBox.iscanclick || Contest.Find<Opinion>() is not null || Home.Object.GetBelow<HoursLater>().Any()));
    }
}
