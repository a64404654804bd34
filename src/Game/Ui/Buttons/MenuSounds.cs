using Engine;

namespace Game;

/// <summary>All buttons on it and below are heard when clicked.</summary>
public sealed class MenuSounds : Component
{
    const int Click = 16;

    public static void Clicking(Button button)
    {
        if (button.Object.GetAbove<MenuSounds>() is not null) gameManager.soundManager.PlaySound(Click);
    }
}
