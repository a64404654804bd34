using Engine;

namespace Game;

/// <summary>The window as the player left it last time.</summary>
static class GameWindow
{
    const string Wide = "window_width", High = "window_height", Full = "window_full", Large = "window_maximised";

    public static WindowHost Open() =>
        new("A Light Left On", Preferences.Int(Wide), Preferences.Int(High), Preferences.Int(Full) == 1, Preferences.Int(Large) == 1);

    /// <summary>Its size; in full screen, that of the window that comes back.</summary>
    public static (int Width, int Height) Size => Stage.Current.Host is var host && host.FullScreen && Preferences.Has(Wide)
        ? (Preferences.Int(Wide), Preferences.Int(High)) : (host.Width, host.Height);

    /// <summary>Keeps what the player makes of the window, in the settings or by its edge.</summary>
    public static void Remember()
    {
        var host = Stage.Current.Host;
        Preferences.Set(Full, host.FullScreen ? 1 : 0);
        if (host.FullScreen) return; // the size of the window that comes back stays
        Preferences.Set(Large, host.Maximised ? 1 : 0);
        if (host.Maximised) return;
        Preferences.Set(Wide, host.Width);
        Preferences.Set(High, host.Height);
    }
}
