namespace Game;

/// <summary>The game's pages in the real web. An empty address has no button.</summary>
static class Links
{
    public static string Community { get; set; } = "";
    public static string Network { get; set; } = "";
    public static string Videos { get; set; } = "";
    public static string News { get; set; } = "";
    public static string ChineseNews { get; set; } = "";

    /// <summary>What a player of this language can use, each with its icon.</summary>
    public static (string Icon, string Address)[] For(LanguageCode language) => language is LanguageCode.CN or LanguageCode.TC
        ? [("people", Community), ("comment", ChineseNews)]
        : [("people", Network), ("play", Videos), ("comment", News)];
}
