/*
 * Plays through the settings window with a Robot, which clicks, presses keys and waits like a
 * player, and compares the outcome with the window, the stored preferences, the sound managers and
 * the scene. Open builds the robot, loads "home" and opens the settings from its menu; one case
 * reaches them from the desk's pause menu instead. The game's state lies in globals such as
 * gameManager, playerdata and Preferences, so the tests read it beside the robot.
 */
using Engine;

namespace Game.Tests;

public sealed class SettingTests
{
    static Robot Open(int width = 1920, int height = 1080)
    {
        var robot = new Robot(width: width, height: height);
        GameManager.EnsureLoaded();
        robot.Stage.Load("home");
        return robot.Click("^menu_settings").Wait(0.3);
    }

    /// <summary>
    /// An arrow moves to the neighbour by width. 1300 × 790 is not in the list, so left gives 1280
    /// and right gives 1360, although 1280 × 1024 is the taller window.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, "resLeftBtn", 1680, 1050)]
    [InlineData(1920, 1080, "resRightBtn", 2560, 1600)]
    [InlineData(1300, 790, "resLeftBtn", 1280, 1024)]      // the size was set by dragging: on to the next one of the list
    [InlineData(1300, 790, "resRightBtn", 1360, 768)]
    public void The_window_takes_the_chosen_size_and_keeps_it(int width, int height, string arrow, int newWidth, int newHeight)
    {
        using var robot = Open(width, height);
        robot.Click(arrow).See($"{newWidth} × {newHeight}");
        Assert.Equal(width, robot.Host.Width);      // not before it is confirmed
        robot.Click("^setting_confirm").Wait(0.5);
        Assert.Equal((newWidth, newHeight), (robot.Host.Width, robot.Host.Height));
        Assert.Equal((newWidth, newHeight), (Preferences.Int("window_width"), Preferences.Int("window_height")));
    }

    [Theory]
    [InlineData(2880, 1800, "resRightBtn")]
    [InlineData(800, 600, "resLeftBtn")]
    public void Beyond_the_largest_window_and_the_smallest_there_is_none(int width, int height, string arrow)
    {
        using var robot = Open(width, height);
        // At either end of the list the arrow has no effect: the label still shows the size the
        // window was opened with.
        robot.Click(arrow).Wait(0.2).See($"{width} × {height}", 1);
    }

    [Fact]
    public void Return_is_as_good_as_the_lit_button()
    {
        using var robot = Open();
        robot.Click("resLeftBtn").Wait(1).Press(Key.Enter).Wait(0.5);
        // Escape would close the panel too, so the new width below is what proves that Enter
        // confirmed the choice.
        Assert.Null(robot.Find("^setting_confirm"));
        Assert.Equal(1680, robot.Host.Width);
    }

    [Fact]
    public void Escape_closes_the_settings_and_changes_nothing()
    {
        using var robot = Open();
        robot.Click("resLeftBtn").Press(Key.Escape).Wait(0.5);
        Assert.Null(robot.Find("^setting_confirm"));
        // The arrow had already moved the choice to 1680 × 1050, but without a confirmation the
        // window keeps the size from Open.
        Assert.Equal(1920, robot.Host.Width);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void They_lead_to_the_title_and_out_of_the_game_after_a_yes(bool isOverDesk)
    {
        using var robot = isOverDesk ? Desk.OpenWithTask("110001").Wait(1).Click("btn_pause").Wait(0.5).Click("^menu_settings").Wait(0.3) : Open();
        // A mark that is looked for in the automatic save further down, to tell whether leaving
        // the desk has saved the game.
        playerdata.nickname = "Wren";
        robot.Click("outGameBtn").Wait(0.5).See(I18N.Say(isOverDesk ? "^menu_quit_ask" : "^menu_quit_title"));
        // Escape answers both questions with no. The settings must still be there after the second
        // one, and the game must not be quitting.
        robot.Press(Key.Escape).Wait(0.5).Click("bakMainBtn").Wait(0.5).Press(Key.Escape).Wait(1).See("^setting_confirm");
        Assert.False(robot.Stage.Quitting);

        robot.Click("bakMainBtn").Wait(0.5).Click(robot.See<DeleteWindow>().okButton).Until(() => robot.Stage.SceneName == "mainScene", 2).Wait(1);
        // Neither the settings nor another panel may outlive the change of scene, or it would lie
        // over the title.
        Assert.Equal((null, 0), (robot.Find<Setting>(), gameManager.panels.Children.Count));
        // At the title there is no game to save.
        Assert.Equal(isOverDesk ? "Wren" : null, gameManager.saveManager.GetAutoSaveItem()?.nickname);

        robot.Stage.Load("home");
        robot.Wait(1).Click("^menu_settings").Wait(0.5).Click("outGameBtn").Wait(0.5).Click(robot.See<DeleteWindow>().okButton);
        Assert.True(robot.Stage.Quitting);
    }

    [Fact]
    public void Full_screen_comes_and_goes()
    {
        using var robot = Open();
        robot.Click("^setting_fullscreen").Click("^setting_confirm").Wait(0.5);
        Assert.True(robot.Host.FullScreen);
        // Confirming has closed the settings, so they are opened again for the way back.
        robot.Click("^menu_settings").Click("^setting_window").Click("^setting_confirm").Wait(0.5);
        Assert.False(robot.Host.FullScreen);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_next_start_opens_the_window_as_it_was_left(bool full)
    {
        using (var robot = Open())
        {
            robot.Host.SetWindow(1000, 620, false);
            robot.Wait(0.1);
            // Remember stores the size before the switch to full screen. The robot is then
            // disposed at the end of the block, and GameWindow.Open has just the stored values to
            // go by.
            GameWindow.Remember();
            if (full) robot.Click("^setting_fullscreen").Click("^setting_confirm").Wait(0.5);
        }
        SDL.SDL3.SDL_SetHint(SDL.SDL3.SDL_HINT_VIDEO_DRIVER, "dummy");      // real windows without a display
        using var window = GameWindow.Open();
        Assert.Equal(full, window.FullScreen);
        if (!full) Assert.Equal((1000, 620), (window.Width, window.Height));
    }

    [Fact]
    public void A_volume_is_heard_at_once_and_stays()
    {
        using var robot = Open();
        var slider = robot.See("^setting_music").Parent!.GetBelow<Slider>().Single();
        slider.Value = 0.756f;
        // 0.756 is rounded to two decimals, so the preference, the music and the label agree on
        // 76. Moving the slider is enough, without a confirmation.
        Assert.Equal(0.76f, Preferences.Float("musicvol"));
        Assert.Equal(0.76f, gameManager.musicManager.GetMusicVoice());
        robot.See("76");
        slider.Value = 0;
        Assert.Equal(0, gameManager.musicManager.GetMusicVoice());

        robot.See("^setting_sound").Parent!.GetBelow<Slider>().Single().Value = 0.3f;
        Assert.Equal(0.3f, gameManager.soundManager.GetSoundVoice());
        Assert.Equal(0.3f, new SoundManager().audiosource.Volume);      // as after a restart
    }

    [Fact]
    public void A_silenced_volume_still_says_so_when_the_settings_open_again()
    {
        using var robot = Open();
        // Searches anew at each call, because the settings are closed and opened again between the
        // two uses.
        Image Icon() =>
            robot.See("^setting_music").Parent!.GetBelow<Image>().First(image => image.Source.StartsWith("Icon/sound"));
        robot.Click(Icon()).Press(Key.Escape).Wait(0.5).Click("^menu_settings").Wait(0.3);
        Assert.Equal("Icon/sound-off", Icon().Source);
    }

    [Fact]
    public void Escape_answers_the_question_first_and_then_closes_the_settings()
    {
        using var robot = Open();
        robot.Click("^setting_on").Wait(0.5).Press(Key.Escape).Wait(0.5);
        Assert.Null(robot.Find("^tip_lan1"));
        robot.See("^setting_confirm");
        // The question that was turned down must not come back with the settings, nor may the
        // hints have been switched on.
        robot.Press(Key.Escape).Wait(0.5).Click("^menu_settings").Wait(0.5);
        Assert.Null(robot.Find("^tip_lan1"));
        Assert.False(gameManager.IsShowRedTip);
    }

    [Fact]
    public void Hints_are_switched_on_after_three_seconds_of_thought()
    {
        using var robot = Open();
        // While the label counts down from "(3)", a click on it has no effect. Three seconds later
        // the same button accepts. Switching off takes neither question nor delay.
        robot.Click("^setting_on").Wait(0.5).Click("(3) Underline it").Wait(0.3);
        Assert.False(gameManager.IsShowRedTip);
        robot.Wait(3).Click("Underline it").Wait(0.3);
        Assert.True(gameManager.IsShowRedTip);
        robot.Click("^setting_off");
        Assert.False(gameManager.IsShowRedTip);
    }
}
