namespace Data;

// Enums for numbers in the tables that say what kind a row is, such
// as "#1" or "4.0". The content builder and the game both use them.

/// <summary>What a page of the browser shows: a site with a template of its own, a profile on Toothbook, or an article.</summary>
public enum PageKind { Site, Profile, Article }

/// <summary>What a fictional person's account is for.</summary>
public enum AccountKind { Profile = 1, Mailbox, Chat }

/// <summary>A line of a chat with the player. A card opens a window.</summary>
public enum LineKind { Text, Picture, Sticker, Card }

/// <summary>The kinds of machines that can be broken into.</summary>
public enum TargetKind { Telephone, Server }

public enum ServerFileKind { Folder, File }

/// <summary>The sources of news in the opinion game.</summary>
public enum NewsSource { Everyday, Vorla = 4, Cities = 6, PublicCalm = 8 }

public static class RowKind
{
    /// <summary>Removes the ".0" with which a table may store a number: "1234.0".</summary>
    public static string WithoutPointZero(this string number) => number.Replace(".0", "");

    /// <summary>The enum value of a number from a table, such as "#1" or "4.0"; null if the enum doesn't have it.</summary>
    public static T? ToEnum<T>(this string word) where T : struct, Enum =>
        Enum.TryParse<T>(word.TrimStart('#').WithoutPointZero(), out var kind) && Enum.IsDefined(kind) ? kind : null;
}
