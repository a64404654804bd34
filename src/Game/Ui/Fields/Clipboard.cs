namespace Game;

/// <summary>Access to the system's clipboard. The game clears only text that it has copied itself.</summary>
public static class Clipboard
{
    static string? copied;

    public static string Text => Stage.Current.Host.Clipboard ?? "";

    /// <summary>True if the clipboard holds text that was copied in the game.</summary>
    public static bool IsFromGame => copied is not null && Text == copied;

    public static void Copy(string text)
    {
        copied = text;
        Stage.Current.Host.Clipboard = text;
    }

    public static void ClearOwn()
    {
        if (IsFromGame) Stage.Current.Host.Clipboard = "";
        copied = null;
    }
}
