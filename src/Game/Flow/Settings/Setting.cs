using Engine;

namespace Game;

/// <summary>
/// The settings: language, window, volumes, and whether clues are underlined. Changes of the window are applied with "Done".
/// </summary>
public sealed partial class Setting : Component, IKey
{
    static readonly (int Width, int Height)[] resolutions =
    [
        (2880, 1800), (2560, 1600), (1920, 1080), (1680, 1050), (1600, 1024), (1600, 900), (1440, 900), (1366, 768), (1360, 768), (1280, 1024),
        (1280, 960), (1280, 800), (1280, 768), (1280, 720), (1176, 664), (1152, 864), (1024, 768), (960, 640), (800, 600),
    ];

    (int Width, int Height) choiceResolution;
    bool isClosing;     // true while the panel fades out

    static Host Host => Stage.Current.Host;

    /// <summary>False within a chapter, because collected clues keep their language.</summary>
    static bool CanChangeLanguage => !GameManager.IsInChapter;

    // The panel outlives all scenes, so it has to be hidden when one ends.
    protected override void Created() => Stage.Current.SceneUnloading += () => Object.Active = false;

    protected override void Enabled()
    {
        isClosing = false;
        Object.TakesPointer = true;
        Object.Alpha = 0;
        Object.FadeTo(1, 0.15f);
        card.Scale = new(0.96f);
        card.ScaleTo(1, 0.15f);

        choiceResolution = GameWindow.Size;
        fullScreenToggle.SetSilently(Host.FullScreen);
        windowToggle.SetSilently(!Host.FullScreen);
        musicSlider.SetSilently(Preferences.Float(MusicManager.Preference, 1));
        soundSlider.SetSilently(Preferences.Float(SoundManager.Preference, 1));
        ShowVolume(musicSlider.Value, musicNumber, musicIcon, MusicChannel);
        ShowVolume(soundSlider.Value, soundNumber, soundIcon, SoundChannel);
        underlineToggle.SetSilently(gameManager.IsShowRedTip);
        noUnderlineToggle.SetSilently(!gameManager.IsShowRedTip);
        Refresh();
    }

    static int Language => Array.FindIndex(I18N.Choices, language => language.Code == I18N.instance.gameLang);

    void StepLanguage(int by)
    {
        var next = (Language + by + I18N.Choices.Length) % I18N.Choices.Length;
        Preferences.Set("language", next);      // read at the next start
        I18N.instance.setLanguage(I18N.Choices[next].Code);
        Refresh();
    }

    /// <summary>Chooses the next larger or smaller size that fits the display.</summary>
    void StepResolution(int by)
    {
        var sizesUpwards = OfferedSizes().Reverse().ToList();
        var current = sizesUpwards.IndexOf(choiceResolution);
        var isInList = current >= 0;        // otherwise the player has dragged the window to a size between two in the list
        var next = isInList ? current + by : NextToWindow();
        choiceResolution = sizesUpwards[Math.Clamp(next, 0, sizesUpwards.Count - 1)];
        Refresh();

        int NextToWindow()
        {
            var smaller = sizesUpwards.FindLastIndex(size => size.Width <= choiceResolution.Width);
            return by > 0 ? smaller + 1 : smaller;
        }
    }

    static IEnumerable<(int Width, int Height)> OfferedSizes()
    {
        var display = Host.Resolutions[^1];
        return resolutions.Where(size => size.Width <= display.Width && size.Height <= display.Height);
    }

    void ApplyAndClose()
    {
        var sizeChanges = windowToggle.On && choiceResolution != (Host.Width, Host.Height);
        if (sizeChanges || fullScreenToggle.On != Host.FullScreen)
        {
            Host.SetWindow(choiceResolution.Width, choiceResolution.Height, fullScreenToggle.On);
            GameWindow.Remember();
        }
        Close();
    }

    bool IKey.Takes(Key key) => true;       // blocks keys from everything behind

    void IKey.KeyDown(Key key)
    {
        if (key != Key.Escape || isClosing) return;
        gameManager.soundManager.PlaySound(MenuSounds.Click);
        Close();
    }

    /// <summary>The same as <see cref="Close"/>.</summary>
    public void BakBtn() => Close();

    void Close()
    {
        isClosing = true;
        Object.TakesPointer = false;
        Object.FadeTo(0, 0.12f).Then(() => Object.Active = false);
    }

    void SetMusicVolume(float value) =>
        gameManager.musicManager.SetVolume(ShowVolume(value, musicNumber, musicIcon, MusicChannel));

    void SetSoundVolume(float value)
    {
        value = ShowVolume(value, soundNumber, soundIcon, SoundChannel);
        Preferences.Set(SoundManager.Preference, value);
        gameManager.soundManager.SetSoundVoice(value);
    }

    static AudioChannel MusicChannel => gameManager.musicManager.audiosource;
    static AudioChannel SoundChannel => gameManager.soundManager.audiosource;

    /// <summary>Shows the volume, and returns it rounded to whole per cent.</summary>
    static float ShowVolume(float value, Text number, Image icon, AudioChannel channel)
    {
        value = MathF.Round(value, 2);
        number.Content = MathF.Round(value * 100).ToString();
        icon.Source = value == 0 || channel.Mute ? "Icon/sound-off" : "Icon/sound";
        return value;
    }

    /// <summary>Asks before underlining is turned on, because it takes away some of the search.</summary>
    void OnUnderliningChanged(bool on)
    {
        if (!on) gameManager.IsShowRedTip = false;
        else if (!gameManager.UnderlinesClues)
        {
            noUnderlineToggle.On = true;        // puts the choice back until the player has confirmed
            tipWindow.Object.Active = true;
        }
    }
}
