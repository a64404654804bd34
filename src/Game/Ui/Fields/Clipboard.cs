using Engine;

namespace Game;

/// <summary>The system's clipboard. The game empties it only of text that it put there itself.</summary>
public static class Clipboard
{
    static string? own;

    public static string Text => Stage.Current.Host.Clipboard ?? "";

    public static void Copy(string text) => Stage.Current.Host.Clipboard = own = text;

    public static void Empty()
    {
        if (own is not null && Text == own) Stage.Current.Host.Clipboard = "";
        own = null;
    }
}
