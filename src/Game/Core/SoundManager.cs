using Engine;

namespace Game;

/// <summary>Plays sound effects by number.</summary>
public sealed partial class SoundManager : Component
{
    readonly AudioChannel audiosource = new() { Volume = Preferences.Float("soundvol", 1) };

    public void PlaySound(int id) => audiosource.PlayOneShot(Resources.Sound($"Sound/{id}"));
}
