namespace Game;

/// <summary>Opens the game's window as the player left it last time.</summary>
static class GameWindow
{
    const string WidthKey = "window_width", HeightKey = "window_height";
    const string FullScreenKey = "window_full", MaximisedKey = "window_maximised";

    public static WindowHost Open()
    {
        var isFullScreen = Preferences.Int(FullScreenKey) == 1;
        var isMaximised = Preferences.Int(MaximisedKey) == 1;
        return new("A Light Left On", Preferences.Int(WidthKey), Preferences.Int(HeightKey), isFullScreen, isMaximised);
    }

    /// <summary>Size of the window; in full screen, the size that it will return to.</summary>
    public static (int Width, int Height) Size
    {
        get
        {
            var host = Stage.Current.Host;
            if (host.FullScreen && Preferences.Has(WidthKey)) return (Preferences.Int(WidthKey), Preferences.Int(HeightKey));
            return (host.Width, host.Height);
        }
    }

    /// <summary>Saves the window's size and state after the player has changed them.</summary>
    public static void Remember()
    {
        var host = Stage.Current.Host;
        Preferences.Set(FullScreenKey, host.FullScreen ? 1 : 0);
        if (host.FullScreen) return;        // keeps the size that the window will return to
        Preferences.Set(MaximisedKey, host.Maximised ? 1 : 0);
        if (host.Maximised) return;
        Preferences.Set(WidthKey, host.Width);
        Preferences.Set(HeightKey, host.Height);
    }
}
