/*
 * Builds the settings panel and shows the current language and resolution in it. Look creates the
 * component and calls Build, which makes the controls, connects their events and puts them on one
 * card in labelled rows. The methods that make a stepper, a pair or a slider return its parts as a
 * tuple, because Build keeps them in fields for later changes; pairs and sliders are then arranged
 * by a Place method. Refresh writes the values into the labels and locks a stepper that can't be
 * used at the moment.
 */
using Engine;
using SkiaSharp;
using static Game.Theme;

namespace Game;

partial class Setting
{
    /// <summary>
    /// Two toggles of 216 and the gap of 8 between them fill it exactly: 216 + 8 + 216 = 440.
    /// </summary>
    const float ControlWidth = 440;

    readonly ExitQuestions exits = new();
    /// <summary>
    /// These fields and the ones below are filled by Build rather than by the constructor, so
    /// nothing may use them before Build has run.
    /// </summary>
    SceneObject card = null!, lanArrows = null!, resArrows = null!;
    Text lanLabel = null!, resLabel = null!, musicNumber = null!, soundNumber = null!;
    Toggle fullScreenToggle = null!, windowToggle = null!, underlineToggle = null!, noUnderlineToggle = null!;
    Slider musicSlider = null!, soundSlider = null!;
    Image musicIcon = null!, soundIcon = null!;
    SettingTipConfirm tipWindow = null!;

    [Sample]
    static void Sample() => gameManager.saveManager.ShowSettingPanel();

    [Template("Dialog/setting")]
    static SceneObject Look()
    {
        // Build has to follow at once, because the new component has no controls yet.
        var setting = new Setting();
        setting.Build();
        return setting;
    }

    void Build()
    {
        (lanLabel, lanArrows) = MakeStepper("lan", StepLanguage);
        (resLabel, resArrows) = MakeStepper("res", StepResolution);
        (musicSlider, musicNumber, musicIcon) = MakeVolume(SetMusicVolume, MusicChannel);
        (soundSlider, soundNumber, soundIcon) = MakeVolume(SetSoundVolume, SoundChannel);
        (fullScreenToggle, windowToggle) = MakePair("^setting_fullscreen", "^setting_window");
        (underlineToggle, noUnderlineToggle) = MakePair("^setting_on", "^setting_off");
        // Refresh locks the resolution row by windowToggle.On, so it has to run again whenever
        // that changes.
        windowToggle.Changed += _ => Refresh();
        underlineToggle.Changed += OnUnderliningChanged;

        // The window has switched underlining on before, so OnUnderliningChanged doesn't ask again.
        tipWindow = SettingTipConfirm.Create(() => underlineToggle.On = true);

        // Six rows of 64 and five gaps of 8 take 424. The card leaves 660 - 100 - 120 = 440 for
        // them, so a seventh row needs a higher card.
        var rows = Column(8,
            MakeRow("^setting_language", lanArrows),
            MakeRow("^setting_screen", PlacePair(fullScreenToggle, windowToggle)),
            MakeRow("^setting_resolution", resArrows),
            MakeRow("^setting_music", PlaceVolume(musicSlider, musicNumber, musicIcon)),
            MakeRow("^setting_sound", PlaceVolume(soundSlider, soundNumber, soundIcon)),
            MakeRow("^setting_tips", PlacePair(underlineToggle, noUnderlineToggle)));
        card = Card(shadow: 28).WithChildren(
            Label("^setting_title", Title, bold: true).AlongTop(top: 36, height: 40, sides: 56),
            rows.Fill(left: 56, top: 100, right: 56, bottom: 120),
            Row(12,
                Button("^menu_main", exits.BakMainBtn).Name("bakMainBtn").At(0, 0, 200, 52),
                Button("^menu_quit", exits.OutGameBtn).Name("outGameBtn").At(0, 0, 140, 52)).FromBottomLeft(56, 40, 0, 52),
            MainButton("^setting_confirm", ApplyAndClose).PressedByKeys().FromBottomRight(56, 40, 200, 52),
            IconButton("close", Close, 44).FromTopRight(20, 20)).At(0, 0, 920, 660);
        Object.Fill().With(new MenuSounds()).With(new Panel { Color = SKColors.Black.WithAlpha(150) }).WithChildren(card, tipWindow, exits);
    }

    /// <summary>
    /// The name is used twice, as the name of the group and as the key of the label's text.
    /// </summary>
    static SceneObject MakeRow(string name, SceneObject control) => Group(name,
        Label(name, Body, Soft, wrap: false).Fill(right: ControlWidth),
        control.FromRight(0, ControlWidth, 48)).At(0, 0, 0, 64);

    /// <summary>Makes a value between two arrows.</summary>
    static (Text, SceneObject) MakeStepper(string name, Action<int> step)
    {
        // Must stay the first child of its group, because Refresh skips one child to get at the
        // arrows.
        var label = new Text { Style = new() { Size = Body, Color = Ink, Align = TextAlign.Center, Wrap = false } };
        return (label, Group("stepper",
            label.Fill(left: 56, right: 56),
            IconButton("chevron-left", () => step(-1), 48).Name(name + "LeftBtn").Pin(0, 0.5f),
            IconButton("chevron-right", () => step(1), 48).Name(name + "RightBtn").Pin(1, 0.5f)));
    }

    static (Toggle, Toggle) MakePair(string one, string other)
    {
        // Each pair gets a group of its own, so a choice in one pair leaves the other pair alone.
        var group = new ToggleGroup();
        return (Choice(one, group), Choice(other, group));
    }

    static SceneObject PlacePair(Toggle one, Toggle other) => Row(8,
        one.At(0, 0, 216, 48),
        other.At(0, 0, 216, 48));

    /// <summary>Makes a volume slider. A click on its icon mutes the channel, another one turns it on again.</summary>
    static (Slider, Text, Image) MakeVolume(Action<float> changed, AudioChannel channel)
    {
        var number = new Text { Style = new() { Size = Body, Color = Ink, Align = TextAlign.Right, Wrap = false } };
        var icon = Icon("sound", 26, Soft);
        var slider = Slider();
        slider.Changed += value =>
        {
            // Moving the slider of a muted channel turns the sound on again, so the player hears
            // the volume being set.
            channel.Mute = false;
            changed(value);     // shows the number and the icon, too
        };
        var mute = new Button();
        mute.Clicked += () =>
        {
            channel.Mute = !channel.Mute;
            // The crossed-out state has two causes. With the slider at 0, a click mutes the
            // channel and the next one unmutes it, but the icon stays "sound-off" both times, as
            // there is still nothing to hear.
            icon.Source = channel.Mute || slider.Value == 0 ? "Icon/sound-off" : "Icon/sound";
        };
        icon.Object.With(new Area()).With(mute);
        return (slider, number, icon);
    }

    /// <summary>
    /// Of the width of 440 the slider gets 440 - 56 - 72 = 312. The number is 56 wide, which leaves
    /// 16 between it and the slider.
    /// </summary>
    static SceneObject PlaceVolume(Slider slider, Text number, Image icon) => Group("bar",
        icon.FromLeft(11),
        slider.Fill(left: 56, top: 8, right: 72, bottom: 8),
        number.FromRight(0, 56, 32));

    /// <summary>
    /// Takes everything from the current state and changes no setting, so it can be called after
    /// any change.
    /// </summary>
    void Refresh()
    {
        lanLabel.Content = CanChangeLanguage ? I18N.Choices[Language].Name : I18N.Say("^language_nochange");
        lanLabel.Color = CanChangeLanguage ? Ink : Soft;
        foreach (var arrow in lanArrows.Children.Skip(1)) arrow.Active = CanChangeLanguage;      // the first child is the label
        resLabel.Content = $"{choiceResolution.Width} × {choiceResolution.Height}";
        // A size can be chosen for a window only. In full screen the row stays readable but is
        // dimmed and takes no clicks.
        resArrows.Interactable = windowToggle.On;
        resArrows.Alpha = windowToggle.On ? 1 : 0.4f;
    }
}
