using Engine;

namespace Game;

/// <summary>All buttons on it and below are heard when clicked. Those that open or close something with a sound of its own stand outside.</summary>
public sealed class MenuSounds(int effect = MenuSounds.Click) : Component
{
    public const int Click = Sounds.MenuClick;

    public static void Clicking(Button button)
    {
        if (button.Object.GetAbove<MenuSounds>() is { } sounds) sounds.Play();
    }

    void Play() => gameManager.soundManager.PlaySound(effect);
}
