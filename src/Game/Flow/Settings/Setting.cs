/*
 * Runs the settings panel, which is built once and then hidden and shown again. Each time it
 * appears, Enabled reads the current values back into the controls and restarts the fade. Language
 * and sound volume take effect as soon as they are changed, while the window's size and mode wait
 * in chosenSize and the toggles until ApplyAndClose passes them to the host. Closing in another
 * way drops them, because the next Enabled overwrites them. Refresh has to follow each change of
 * the language, the chosen size or the window toggle, since it alone writes the steppers' texts
 * and locks.
 */
using static Game.Theme;

namespace Game;

/// <summary>The settings: language, window, volumes, and underlined clues. The window changes with "Done".</summary>
public sealed class Setting : Component, IKey
{
    /// <summary>
    /// Fits a pair of toggles exactly: 216 + 8 + 216 = 440.
    /// </summary>
    const float ControlWidth = 440;

    /// <summary>
    /// Sorted from large to small, by width and then by height. StepResolution reverses the list
    /// and searches it by width, so a new size has to go in at its place in this order.
    /// </summary>
    static readonly (int Width, int Height)[] windowSizes =
    [
        (2880, 1800), (2560, 1600), (1920, 1080), (1680, 1050), (1600, 1024), (1600, 900), (1440, 900),
        (1366, 768), (1360, 768), (1280, 1024), (1280, 960), (1280, 800), (1280, 768), (1280, 720),
        (1176, 664), (1152, 864), (1024, 768), (960, 640), (800, 600),
    ];

    readonly Stepper languageStepper, sizeStepper;
    readonly VolumeSlider musicSlider, soundSlider;
    readonly Toggle fullScreenToggle, windowToggle, underlineToggle, noUnderlineToggle;
    readonly SceneObject card;
    readonly SettingTipConfirm underlineQuestion;
    readonly ExitQuestions exitQuestions = new();

    (int Width, int Height) chosenSize;
    bool isClosing;     // true while the panel fades out

    static Host Host => Stage.Current.Host;

    [Sample]
    static void Sample() => gameManager.saveManager.ShowSettingPanel();

    [Template("Dialog/setting")]
    Setting()
    {
        languageStepper = new("lan", StepLanguage);
        sizeStepper = new("res", StepResolution);
        musicSlider = new(gameManager.musicManager.audiosource, gameManager.musicManager.SetVolume);
        soundSlider = new(gameManager.soundManager.audiosource, SetSoundVolume);
        (fullScreenToggle, windowToggle) = MakePair("^setting_fullscreen", "^setting_window");
        (underlineToggle, noUnderlineToggle) = MakePair("^setting_on", "^setting_off");
        // The size can be changed only while this toggle is on, so its row has to be locked or
        // unlocked again.
        windowToggle.Changed += _ => Refresh();
        underlineToggle.Changed += OnUnderliningChanged;
        // Set silently, because a Changed event would lead to OnUnderliningChanged, which puts the
        // choice back and asks once more.
        underlineQuestion = new(onAgreed: () => underlineToggle.SetSilently(true));

        // Has to come after the controls are made, because MakeCard puts them into its rows.
        card = MakeCard();
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = SKColors.Black.WithAlpha(150) }).WithChildren(
            card.At(0, 0, 920, 660),
            underlineQuestion.Hide(),
            exitQuestions);
    }

    SceneObject MakeCard()
    {
        var title = Label("^setting_title", Title, bold: true);
        var rows = Column(8,
            MakeRow("^setting_language", languageStepper),
            MakeRow("^setting_screen", PlacePair(fullScreenToggle, windowToggle)),
            MakeRow("^setting_resolution", sizeStepper),
            MakeRow("^setting_music", musicSlider),
            MakeRow("^setting_sound", soundSlider),
            MakeRow("^setting_tips", PlacePair(underlineToggle, noUnderlineToggle)));
        var exitButtons = Row(12,
            Button("^menu_main", exitQuestions.AskToReturnToTitle).Name("bakMainBtn").At(0, 0, 200, 52),
            Button("^menu_quit", exitQuestions.AskToQuit).Name("outGameBtn").At(0, 0, 140, 52));
        return Card(shadow: 28).WithChildren(
            title.AlongTop(top: 36, height: 40, sides: 56),
            rows.Fill(left: 56, top: 100, right: 56, bottom: 120),
            exitButtons.FromBottomLeft(56, 40, 0, 52),
            MainButton("^setting_confirm", ApplyAndClose).PressedByKeys().FromBottomRight(56, 40, 200, 52),
            IconButton("close", Close, 44).FromTopRight(20, 20));
    }

    /// <summary>
    /// The name is both the group's name and the key of the text. The label ends where the control
    /// begins, as both use ControlWidth.
    /// </summary>
    static SceneObject MakeRow(string name, SceneObject control) => Group(name,
        OneLine(name, Body, Soft).Fill(right: ControlWidth),
        control.FromRight(0, ControlWidth, 48)).At(0, 0, 0, 64);

    static (Toggle, Toggle) MakePair(string one, string other)
    {
        // A new group for each pair keeps the choice of the window's mode apart from that of
        // underlining.
        var group = new ToggleGroup();
        return (Choice(one, group), Choice(other, group));
    }

    static SceneObject PlacePair(Toggle one, Toggle other) => Row(8,
        one.At(0, 0, 216, 48),
        other.At(0, 0, 216, 48));

    // --- opening and closing -----------------------------------------------------------------------------------

    // The panel outlives all scenes, so it has to be hidden when one ends.
    protected override void Created() => Stage.Current.SceneUnloading += () => Object.Active = false;

    /// <summary>
    /// The same panel is used again, so this also undoes what Close has left behind: isClosing, the
    /// blocked pointer and the faded look. Refresh comes last, because it reads chosenSize and
    /// windowToggle.
    /// </summary>
    protected override void Enabled()
    {
        isClosing = false;
        Object.TakesPointer = true;
        Object.FadeIn(0.15f);
        card.Scale = new(0.96f);
        card.ScaleTo(1, 0.15f);

        // Forgets a size that was chosen but not confirmed last time. In full screen this is the
        // remembered size of the window, not that of the display.
        chosenSize = GameWindow.Size;
        // The controls are set silently here, since showing the stored values isn't a choice by
        // the player and mustn't be handled as one.
        fullScreenToggle.SetSilently(Host.FullScreen);
        windowToggle.SetSilently(!Host.FullScreen);
        musicSlider.SetSilently(Preferences.Float(MusicManager.Preference, 1));
        soundSlider.SetSilently(Preferences.Float(SoundManager.Preference, 1));
        underlineToggle.SetSilently(gameManager.IsShowRedTip);
        noUnderlineToggle.SetSilently(!gameManager.IsShowRedTip);
        Refresh();
    }

    /// <summary>Shows the language and the size of the window.</summary>
    void Refresh()
    {
        languageStepper.Value.Content = CanChangeLanguage ? I18N.Choices[LanguageIndex].Name : I18N.Say("^language_nochange");
        languageStepper.Value.Color = CanChangeLanguage ? Ink : Soft;
        languageStepper.ShowArrows(CanChangeLanguage);
        sizeStepper.Value.Content = $"{chosenSize.Width} × {chosenSize.Height}";
        sizeStepper.Object.Interactable = windowToggle.On;
        sizeStepper.Object.Alpha = windowToggle.On ? 1 : 0.4f;
    }

    bool IKey.Takes(Key key) => true;       // blocks keys from everything behind

    void IKey.KeyDown(Key key)
    {
        // Without the test of isClosing, a second Escape during the fade would play the click
        // again and start another fade.
        if (key != Key.Escape || isClosing) return;
        gameManager.soundManager.PlaySound(MenuSounds.Click);
        Close();
    }

    /// <summary>The same as <see cref="Close"/>.</summary>
    public void BakBtn() => Close();

    /// <summary>
    /// Hides the panel but keeps it for the next time. The pointer is blocked at once, so that no
    /// button can be clicked during the 0.12 seconds of the fade.
    /// </summary>
    void Close()
    {
        isClosing = true;
        Object.TakesPointer = false;
        Object.FadeTo(0, 0.12f).Then(() => Object.Active = false);
    }

    // --- language ----------------------------------------------------------------------------------------------

    /// <summary>False within a chapter, because collected clues keep their language.</summary>
    static bool CanChangeLanguage => !GameManager.IsInChapter;

    static int LanguageIndex => Array.FindIndex(I18N.Choices, language => language.Code == I18N.instance.gameLang);

    void StepLanguage(int by)
    {
        // Adding the length keeps the left side from going below zero, where % would give a
        // negative index. With three languages, a step back from the first is (0 - 1 + 3) % 3 = 2,
        // the last.
        var next = (LanguageIndex + by + I18N.Choices.Length) % I18N.Choices.Length;     // after the last one follows the first
        Preferences.Set("language", next);      // read at the next start
        I18N.instance.setLanguage(I18N.Choices[next].Code);
        Refresh();
    }

    // --- window ------------------------------------------------------------------------------------------------

    /// <summary>Chooses the next larger or smaller size that fits the display.</summary>
    void StepResolution(int by)
    {
        // From small to large, so that a step of 1 means a larger size.
        var sizesUpwards = OfferedSizes().Reverse().ToList();
        var current = sizesUpwards.IndexOf(chosenSize);
        var isInList = current >= 0;        // otherwise the player has dragged the window to a size between two in the list
        var next = isInList ? current + by : NextToWindow();
        // Unlike the languages, the sizes don't start over at the ends: a further step stays at
        // the smallest or largest one. This also catches the -1 or the count that NextToWindow
        // gives for a window outside the list's range.
        chosenSize = sizesUpwards[Math.Clamp(next, 0, sizesUpwards.Count - 1)];
        Refresh();

        int NextToWindow()
        {
            // Compares widths only. For a window of 1500 × 900 on a display of 1920 × 1080, this
            // finds 1440 × 900, and the entry after it is 1600 × 900; the arrows lead to these
            // two.
            var nextSmaller = sizesUpwards.FindLastIndex(size => size.Width <= chosenSize.Width);
            var nextLarger = nextSmaller + 1;
            return by > 0 ? nextLarger : nextSmaller;
        }
    }

    static IEnumerable<(int Width, int Height)> OfferedSizes()
    {
        var largest = Host.Resolutions[^1];     // the largest that the display has room for
        // Both sides have to fit: a display of 1366 × 768 rules out 1280 × 1024 by its height,
        // though it is wide enough.
        return windowSizes.Where(size => size.Width <= largest.Width && size.Height <= largest.Height);
    }

    void ApplyAndClose()
    {
        // A size alone counts only for a window. If the mode changes as well, chosenSize is passed
        // along in either direction.
        var hasNewSize = windowToggle.On && chosenSize != (Host.Width, Host.Height);
        var hasNewMode = fullScreenToggle.On != Host.FullScreen;
        // With nothing new to apply, the window is left alone and "Done" just closes the panel.
        if (hasNewSize || hasNewMode)
        {
            Host.SetWindow(chosenSize.Width, chosenSize.Height, fullScreenToggle.On);
            // Reads size and mode from the host, so it has to come after SetWindow.
            GameWindow.Remember();
        }
        Close();
    }

    // --- sound and underlining ---------------------------------------------------------------------------------

    static void SetSoundVolume(float volume)
    {
        // Stored at each change, since Enabled sets the slider from this preference when the panel
        // is opened again.
        Preferences.Set(SoundManager.Preference, volume);
        gameManager.soundManager.SetSoundVoice(volume);
    }

    /// <summary>Turns underlining off, or asks before it is turned on, because it takes away some of the search.</summary>
    void OnUnderliningChanged(bool on)
    {
        // Turning it off takes effect at once, without a question.
        if (!on)
        {
            gameManager.IsShowRedTip = false;
            return;
        }
        // IsShowRedTip isn't turned on here: this branch only opens the question, and its onAgreed
        // marks the toggle after a yes. If the player declines, the toggles already show "off".
        noUnderlineToggle.On = true;        // puts the choice back until the player has confirmed
        underlineQuestion.Object.Active = true;
    }
}
