namespace Game;

/// <summary>
/// Plays a sound when a button on or below its object is clicked. Buttons
/// that open or close something with a sound of its own are placed outside.
/// </summary>
public sealed class MenuSounds(int effect = MenuSounds.Click) : Component
{
    public const int Click = Sounds.MenuClick;

    public static void PlayFor(Button button)
    {
        if (button.Object.GetAbove<MenuSounds>() is { } sounds) sounds.Play();
    }

    void Play() => gameManager.soundManager.PlaySound(effect);
}
