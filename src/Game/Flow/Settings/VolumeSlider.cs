using static Game.Theme;

namespace Game;

/// <summary>A slider for a channel's volume, in per cent. A click on the icon mutes the channel or turns it on again.</summary>
sealed class VolumeSlider : Component
{
    readonly AudioChannel channel;
    readonly Action<float> changed;
    readonly Slider slider = Slider();
    readonly Text number = new() { Style = new() { Size = Body, Color = Ink, Align = TextAlign.Right, Wrap = false } };
    readonly Image icon = Icon("sound", 26, Soft);

    /// <summary>The volume, rounded to whole per cent.</summary>
    float Volume => MathF.Round(slider.Value, 2);

    /// <param name="changed">Called with the volume that the player has chosen.</param>
    internal VolumeSlider(AudioChannel channel, Action<float> changed)
    {
        this.channel = channel;
        this.changed = changed;
        slider.Changed += _ => Change();
        icon.Object.OnClick(ToggleMute);
        this.WithChildren(
            icon.FromLeft(11),
            slider.Fill(left: 56, top: 8, right: 72, bottom: 8),
            number.FromRight(0, 56, 32));
    }

    /// <summary>Shows the saved volume.</summary>
    internal void SetSilently(float volume)
    {
        slider.SetSilently(volume);
        Show();
    }

    void Change()
    {
        channel.Mute = false;
        Show();
        changed(Volume);
    }

    void ToggleMute()
    {
        channel.Mute = !channel.Mute;
        Show();
    }

    void Show()
    {
        number.Content = MathF.Round(Volume * 100).ToString();
        var isSilent = channel.Mute || Volume == 0;
        icon.Source = isSilent ? "Icon/sound-off" : "Icon/sound";
    }
}
