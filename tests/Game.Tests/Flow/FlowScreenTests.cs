/*
 * Leads a new player from the splash screen to the desktop and back to the menu, once for each
 * size and language, and takes a picture at each stop. There is one long path and each step needs
 * the one before it. It asserts nothing itself: a run fails when something to be seen, clicked or
 * waited for doesn't come.
 */
using Engine;

namespace Game.Tests;

/// <summary>Every screen between the start of the program and the desktop, on displays of all shapes.</summary>
public sealed class FlowScreenTests
{
    [Theory]
    [InlineData(1920, 1080, "en")]
    [InlineData(1920, 1080, "cn")]
    [InlineData(1280, 800, "en")]
    [InlineData(1280, 800, "cn")]
    [InlineData(2560, 1080, "en")]
    [InlineData(1024, 768, "tc")]
    [InlineData(1024, 768, "en")]
    [InlineData(800, 600, "en")]
    [InlineData(800, 600, "cn")]
    public void Words_fit_their_places(int width, int height, string language)
    {
        using var robot = new Robot(language, width, height);
        // The short wait lets a screen settle before its picture, which is named like
        // "flow-1280x800-cn-10-menu". The numbers keep the pictures in the order of play.
        void Look(string name) => robot.Wait(0.6).Shot($"flow-{width}x{height}-{language}-{name}");

        // Set before the splash loads, so that the stored language agrees with the robot's: 0 for
        // cn, 2 for tc and 1 for the rest.
        Preferences.Set("language", language switch { "cn" => 0, "tc" => 2, _ => 1 });
        robot.Stage.Load("splash");
        robot.Wait(2);
        Look("00-studio");
        robot.Wait(2.5);
        Look("01-game");
        robot.See("^consent_agree");
        Look("02-consent");
        robot.Click("^consent_link");
        Look("03-consent-detail");
        robot.Click("^consent_back").Click("^consent_agree").Wait(1.5);
        Look("04-headphones");
        robot.See<WarningCanvas>();
        robot.Wait(3).ClickAt(new(200, 200));
        Look("05-warning");
        // The number of pictures isn't fixed: one is taken every 2.2 seconds until the title's
        // canvas exists, and i only numbers them.
        for (var i = 1; robot.Find<BeginCanvas>() is null; i++)
            robot.Wait(2.2).Shot($"flow-{width}x{height}-{language}-05-prologue{i}");
        // The pattern also fails on null, so this waits first for the words to exist and then for
        // them to be nearly opaque.
        robot.Until(() => robot.Find("^prologue_start") is { Alpha: > 0.9f });
        Look("06-title");
        robot.Click("tipButton");
        Look("07-age");
        robot.Click("^btn_ok").Wait(0.5).Press(Key.Space).Until(() => robot.Stage.SceneName == "home").Wait(2);
        Look("10-menu");
        robot.Click("^btn_ok").Hover(robot.See("^menu_settings"));
        Look("11-hover");
        robot.Click("^menu_settings");
        Look("12-settings");
        robot.Click("bakMainBtn");
        Look("12-to-the-title");
        // Cancelling must return to the settings, where the next click finds its switch.
        robot.Click("^btn_cancel").Wait(0.5);
        robot.Click("^setting_on");
        Look("13-hints");
        robot.Click("^tip_lan4").Wait(0.5).Click("^setting_confirm").Wait(0.5).Click("^menu_quit");
        Look("14-quit");
        robot.Click("^btn_cancel").Wait(0.5).Click("^menu_new");
        Look("15-name");
        robot.Type("Vididu").Press(Key.Enter);
        Look("16-refused");
        // The refused name stays in the field, and typing would add to it.
        robot.Find<InputField>()!.Text = "";
        // The name is in the script of the language, so its width is tested in both.
        robot.Type(language == "en" ? "Wren" : "阿留").Press(Key.Enter);
        Look("17-sure");
        robot.Click("^btn_yes").Wait(2);
        Look("18-loading");
        robot.See<BeginingPanel>();
        // Seven pictures over 15.4 seconds, while the news passes by itself.
        for (var i = 1; i < 8; i++) robot.Wait(2.2).Shot($"flow-{width}x{height}-{language}-18-news{i}");
        robot.See("img_mouse");
        Look("19-chapter");
        robot.SkipTitleCard().Wait(1);
        robot.Press(Key.Escape);
        Look("20-pause");
        robot.Click("^menu_main").Wait(0.5);
        Look("21-leave");
        robot.Click("^menu_main").Until(() => robot.Stage.SceneName == "mainScene");
        // The title fades in again on the second visit, so the key has to wait for it as before.
        robot.Until(() => robot.Find("^prologue_start") is { Alpha: > 0.9f }).Press(Key.Space).Until(() => robot.Stage.SceneName == "home").Wait(2);
        Look("22-menu-again");
        robot.Click("^menu_chapters");
        Look("23-chapters");
    }
}
