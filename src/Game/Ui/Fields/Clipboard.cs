using Engine;

namespace Game;

/// <summary>The system's clipboard. The game empties it only of text that it put there itself.</summary>
public static class Clipboard
{
    static string? copied;

    public static string Text => Stage.Current.Host.Clipboard ?? "";

    /// <summary>The player has copied it here, and not elsewhere.</summary>
    public static bool IsOwn => copied is not null && Text == copied;

    public static void Copy(string text) => Stage.Current.Host.Clipboard = copied = text;

    public static void Empty()
    {
        if (IsOwn) Stage.Current.Host.Clipboard = "";
        copied = null;
    }
}
