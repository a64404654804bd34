namespace Data;

/// <summary>Maximum lengths of names in lists. The game cuts longer ones off; the content builder reports them.</summary>
public static class ListedName
{
    /// <summary>Senders and recipients in a mailbox.</summary>
    public const int MaxInMailbox = 16;

    /// <summary>Titles of browser tabs.</summary>
    public const int MaxOnTab = 8;

    /// <summary>Titles of tabs that the game opens by itself. A page of content with the same title would be replaced.</summary>
    public static readonly string[] OwnTabs =
        ["^browser_home", "^browser_search", "^browser_tb_search_img", "toothbook_login", "searchFailed", "vurodev"];

    /// <summary>Text keys for titles that only distinguish tabs. Their length isn't limited.</summary>
    public static readonly IReadOnlyDictionary<string, string> TabTexts = new Dictionary<string, string>
    {
        ["toothbook_login"] = "^browser_tb_login",
        ["imeet"] = "^tab_imeet",
        ["searchFailed"] = "^tab_gone",
        ["twoDriveNews"] = "^tab_drive",
        ["RodaZorez"] = "RodaZorez",
    };
}
