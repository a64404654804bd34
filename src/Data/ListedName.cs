namespace Data;

/// <summary>How many letters a name has where many stand together. The game cuts longer ones; the builder says which of ours they are.</summary>
public static class ListedName
{
    /// <summary>Of whoever wrote a letter, in the list of a mailbox.</summary>
    public const int Mailbox = 16;

    /// <summary>Of a page, on its tab in the browser.</summary>
    public const int Tab = 8;

    /// <summary>Titles of tabs that the game opens by itself. A page of content with one of them would have to make way.</summary>
    public static readonly string[] OwnTabs = ["^browser_home", "^browser_search", "^browser_tb_search_img", "toothbook_login", "searchFailed", "vurodev"];

    /// <summary>What the player reads for the titles that only tell tabs apart. These fit as they are.</summary>
    public static readonly IReadOnlyDictionary<string, string> Tabs = new Dictionary<string, string>
    {
        ["toothbook_login"] = "^browser_tb_login", ["imeet"] = "^tab_imeet", ["searchFailed"] = "^tab_gone", ["twoDriveNews"] = "^tab_drive", ["RodaZorez"] = "RodaZorez",
    };
}
