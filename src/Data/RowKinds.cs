namespace Data;

// Words of the tables that say what a row is, such as "#1" or "4.0". Builder and game read them with the same kinds.

/// <summary>A line of a chat in which the player takes part; a card opens a window.</summary>
public enum LineKind { Text, Picture, Sticker, Card }

/// <summary>What is broken into.</summary>
public enum TargetKind { Telephone, Server }

/// <summary>What lies on a server.</summary>
public enum ServerFileKind { Folder, File }

/// <summary>Who tells the news of the opinion game.</summary>
public enum NewsSource { Everyday, Vorla = 4, Cities = 6, PublicCalm = 8 }

public static class RowKind
{
    /// <summary>What such a word means; null when it means nothing.</summary>
    public static T? Kind<T>(this string word) where T : struct, Enum =>
        Enum.TryParse<T>(word.TrimStart('#').Replace(".0", ""), out var kind) && Enum.IsDefined(kind) ? kind : null;
}
